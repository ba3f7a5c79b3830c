/*
 * Carries who the player is and what they own: name, account id, both currencies, the last bonus
 * win and the current multipliers. UserInformationMessage brings the whole set, and the two update
 * messages replace a single balance. The multipliers use a format of their own, built from pairs
 * of digits.
 */
namespace Hollowmere.Protocol.Server;

public sealed class UserInformationMessage() : BaseMessage(MessageType.UserInformation)
{
    public string Username = "";
    public int TownPoints;
    public int MeritPoints;
    public int AccountId;

    protected override void Fields(ref Wire wire)
    {
        // The name and the numbers are matched by position between stars.
        var pieces = wire.Split('*');
        pieces.Text(ref Username);
        pieces.Number(ref TownPoints);
        pieces.Number(ref MeritPoints);
        pieces.Number(ref AccountId);
    }
}

public sealed class UpdateTownPointsMessage() : BaseMessage(MessageType.UpdateTownPoints)
{
    public int TownPoints;

    protected override void Fields(ref Wire wire) => wire.LenientNumber(ref TownPoints);
}

public sealed class UpdateMeritPointsMessage() : BaseMessage(MessageType.UpdateMeritPoints)
{
    public int MeritPoints;

    protected override void Fields(ref Wire wire) => wire.Number(ref MeritPoints);
}

public sealed class LastBonusWinTimeMessage() : BaseMessage(MessageType.LastBonusWinTime)
{
    public int LastBonusWinTime;

    protected override void Fields(ref Wire wire) => wire.Number(ref LastBonusWinTime);
}

/// <summary>The multipliers are whole numbers from 0 to 9. Each travels as one digit behind the digit of its currency.</summary>
public sealed class CurrencyMultiplierMessage() : BaseMessage(MessageType.CurrencyMultiplier)
{
    public float TownPoints = 1;
    public float MeritPoints = 1;

    protected override void Fields(ref Wire wire)
    {
        // Town points are currency 1 and merit points 3, so factors 2 and 1 travel as "12*31".
        // When reading, the list starts empty and Each fills it.
        List<(int Currency, int Factor)> factors = wire.IsReading ? [] : [(1, (int)TownPoints), (3, (int)MeritPoints)];
        wire.Split('*').Each(factors, (ref pieces, ref entry) =>
        {
            var digits = pieces.Ascii();
            // A tuple's parts are evaluated from left to right, which puts the currency's digit
            // first.
            entry = (Digit(ref digits, entry.Currency), Digit(ref digits, entry.Factor));
        });
        // A currency that wasn't named keeps its factor of 1, and unknown ones are ignored. After
        // writing, this stores the truncated factors back, so 2.5 becomes 2.
        foreach (var (currency, factor) in factors)
        {
            if (currency == 1) TownPoints = factor;
            if (currency == 3) MeritPoints = factor;
        }
    }

    /// <summary>
    /// Works in characters, so a factor of 0 travels as '0' and not as a zero byte. Anything
    /// outside 0 to 9 throws in both directions: a factor of 12 fails when it is written.
    /// </summary>
    static int Digit(ref Wire wire, int whenWriting) =>
        wire.Byte('0' + whenWriting) - '0' is var digit and >= 0 and <= 9 ? digit : throw new FormatException("A digit was expected.");
}
