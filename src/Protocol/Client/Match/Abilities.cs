namespace Hollowmere.Protocol.Client;

/// <summary>The seat 29 stands for no target, here and for the two messages below.</summary>
public sealed class NightTargetMessage(int targetPosition) : BaseMessage
{
    public int TargetPosition = targetPosition;

    public override MessageType MessageId => MessageType.NightTarget;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref TargetPosition);
}

public sealed class NightTargetSecondMessage(int targetPosition) : BaseMessage
{
    public int TargetPosition = targetPosition;

    public override MessageType MessageId => MessageType.NightTargetSecond;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref TargetPosition);
}

public sealed class DayTargetMessage(int targetPosition) : BaseMessage
{
    public int TargetPosition = targetPosition;

    public override MessageType MessageId => MessageType.DayTarget;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref TargetPosition);
}

public sealed class SendSpecialAbilityMessage(bool enabled) : BaseMessage
{
    public bool Enabled = enabled;

    public override MessageType MessageId => MessageType.SendSpecialAbility;

    protected override void Fields(ref Wire wire) => wire.Flag(ref Enabled);
}

public sealed class PirateDuelSelectionMessage(int selection) : BaseMessage
{
    public int Selection = selection;

    public override MessageType MessageId => MessageType.PirateDuelSelection;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Selection);
}

public sealed class PotionChosenMessage(PotionMasterPotionType potionType) : BaseMessage
{
    public PotionMasterPotionType potion = potionType;

    public override MessageType MessageId => MessageType.PotionChosen;

    protected override void Fields(ref Wire wire)
    {
        // None is written as a zero, so the server sees no payload.
        if (wire.Has(true)) wire.Raw(ref potion);
    }
}

public sealed class HypnotistChoiceMessage(int choice) : BaseMessage
{
    public int Choice = choice;

    public override MessageType MessageId => MessageType.HypnotistChoice;

    protected override void Fields(ref Wire wire) => wire.Number(ref Choice);
}
