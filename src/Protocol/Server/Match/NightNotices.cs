/*
 * Describes the notices that players get about the night: protection, jail, dousing, duels,
 * potions, traps and kills. Many say everything by their type or by one seat. The others list
 * their fields in wire order in Fields, which both writes and reads. Counts and small numbers
 * mostly go through PlusOne, while enums go raw, and both sides must keep to the same choice for a
 * field.
 */
namespace Hollowmere.Protocol.Server;

public sealed class GuardianAngelProtectionMessage() : SeatMessage(MessageType.GuardianAngelProtection);

public sealed class PlagueSpreadMessage() : SeatMessage(MessageType.PlagueSpread);

public sealed class BeingJailedMessage() : BaseMessage(MessageType.BeingJailed);

public sealed class JailedTargetMessage() : BaseMessage(MessageType.JailedTarget)
{
    public int Position;
    public bool HasExecutionsRemaining;
    public bool HasKilledTown;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        // Both flags have the same form, so exchanging these two lines would raise no error and
        // merely swap their meanings.
        wire.Flag(ref HasExecutionsRemaining);
        wire.Flag(ref HasKilledTown);
    }
}

public sealed class MediumTalkingToUsMessage() : BaseMessage(MessageType.MediumTalkingToUs);

public sealed class MediumCommunicatingMessage() : BaseMessage(MessageType.MediumCommunicating);

/// <summary>The type is 0 for doused, 1 for cleaned.</summary>
public sealed class GasDousedMessage() : BaseMessage(MessageType.GasDoused)
{
    public int DouseType;
    public int Position;

    protected override void Fields(ref Wire wire)
    {
        // PlusOne sends the value one higher, so doused (0) travels as 1 and cleaned (1) as 2.
        wire.PlusOne(ref DouseType);
        wire.Seat(ref Position);
    }
}

public sealed class VigilanteKilledTownMessage() : BaseMessage(MessageType.VigilanteKilledTown);

public sealed class PirateDuelMessage() : BaseMessage(MessageType.PirateDuel);

public sealed class DuelTargetMessage() : SeatMessage(MessageType.DuelTarget);

public sealed class PirateDuelOutcomeMessage() : BaseMessage(MessageType.PirateDuelOutcome)
{
    public PirateDuelAttack Attack;
    public PirateDuelDefense Defense;

    protected override void Fields(ref Wire wire)
    {
        // The enums' numeric values are what travels, so renumbering the members of either one
        // changes the protocol.
        wire.Raw(ref Attack);
        wire.Raw(ref Defense);
    }
}

public sealed class PotionMasterPotionsMessage() : BaseMessage(MessageType.PotionMasterPotions)
{
    public int NightsUntilHealAvailable;
    public int NightsUntilAttackAvailable;
    public int NightsUntilInvestigateAvailable;

    protected override void Fields(ref Wire wire)
    {
        // The three waits are told apart by their order alone: heal, attack, investigate. A wait
        // of 0 nights travels as 1, and one of 2 nights as 3.
        wire.PlusOne(ref NightsUntilHealAvailable);
        wire.PlusOne(ref NightsUntilAttackAvailable);
        wire.PlusOne(ref NightsUntilInvestigateAvailable);
    }
}

public sealed class TrapperTrapReadyMessage() : BaseMessage(MessageType.TrapperTrapReady)
{
    public TrapStatus Status;

    /// <summary>
    /// As with the duel, the enum's own number is sent, so its values must stay in step with the
    /// other side.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref Status);
}

public sealed class JuggernautKillsMessage() : BaseMessage(MessageType.JuggernautKills)
{
    public int Kills;

    /// <summary>
    /// No kills yet travels as 1, not as 0.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Kills);
}
