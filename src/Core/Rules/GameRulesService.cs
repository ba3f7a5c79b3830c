/*
 * Keeps the game's rules and answers questions about rating tiers and target behaviours. Load, in
 * another part of the class, fills the rules and has to run first; until then the tables are empty
 * and the tier queries return null. GetTargetBehavior serves the loading itself, as the role
 * reader calls it for each target.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <param name="pace">How many times faster than by the rules the server plays. The timings are read to agree with it.</param>
public sealed partial class GameRulesService(ServiceLogger logger, int pace = 1) : IGameRulesService
{
    /// <summary>The rules' name in <see cref="Shipped"/>.</summary>
    public const string FileName = "GameRules.xml";

    /// <summary>
    /// Load refills this object and does not replace it, so whoever holds the result of
    /// GetGameRules sees the new rules after a reload. Roles and modes taken from it earlier stay
    /// the old objects, however.
    /// </summary>
    readonly GameRules rules = new();

    /// <summary>The shipped rules for those who have no string table: names are English, longer texts empty.</summary>
    public static GameRules ReadShipped(ServiceLogger logger)
    {
        // The service lives only for this call, and its pace of 1 leaves the timings as the file
        // has them.
        var service = new GameRulesService(logger);
        service.Load(XDocument.Parse(Shipped.Text(FileName)));
        return service.rules;
    }

    public override GameRules GetGameRules() => rules;

    /// <summary>
    /// Both bounds belong to the tier. A rating that falls between tiers, or outside them all,
    /// gives null.
    /// </summary>
    public override RatingTier? GetRatingTierForRating(int rating) =>
        rules.RatingTiers.Values.FirstOrDefault(tier => tier.MinimumRating <= rating && rating <= tier.MaximumRating);

    /// <summary>
    /// The next tier is the one whose id is higher by 1, so after tier 3 comes tier 4, whatever
    /// their ratings. Null means that there is no such tier, or that the rating has none to start
    /// from.
    /// </summary>
    public override RatingTier? GetNextRankUpTierForRating(int rating) =>
        GetRatingTierForRating(rating) is { } tier ? rules.RatingTiers.GetValueOrDefault(tier.Id + 1) : null;

    /// <summary>
    /// Highest by id, not by rating, so the ids must rise with the ranks. Without tiers this is
    /// null.
    /// </summary>
    public override RatingTier? GetHighestPossibleRatingTier() => rules.RatingTiers.Values.MaxBy(tier => tier.Id);

    /// <summary>
    /// Every call makes a new object, so roles do not share one. The names must match in case as
    /// well, and an unknown name gives the plain TargetBehavior without a log line.
    /// </summary>
    public override TargetBehavior GetTargetBehavior(string targetBehaviorName) => targetBehaviorName switch
    {
        "AnyAlive" => new AnyAliveTargetBehavior(),
        "AnyAliveConnected" => new AnyAliveConnectedTargetBehavior(),
        "AnyAliveLimitedSelf" => new AnyAliveLimitedSelfTargetBehavior(),
        "Convert" => new ConvertTargetBehavior(),
        "DeadToAlive" => new DeadToAliveTargetBehavior(),
        "DistinctAlive" => new DistinctAliveTargetBehavior(),
        "Doctor" => new DoctorTargetBehavior(),
        "FactionAlive" => new FactionAliveTargetBehavior(),
        "GuardianAngel" => new GuardianAngelTargetBehavior(),
        "Jailor" => new JailorTargetBehavior(),
        "Jester" => new JesterTargetBehavior(),
        "Medusa" => new MedusaTargetBehavior(),
        "Necromancer" => new NecromancerTargetBehavior(),
        "NecroSecondary" => new NecroSecondaryTargetBehavior(),
        "NonFactionAlive" => new NonFactionAliveTargetBehavior(),
        "NonFactionAliveConnected" => new NonFactionAliveConnectedTargetBehavior(),
        "NonForgettableDead" => new NonForgettableDeadTargetBehavior(),
        "OtherAlive" => new OtherAliveTargetBehavior(),
        "OtherAliveConnected" => new OtherAliveConnectedTargetBehavior(),
        "Pirate" => new PirateTargetBehavior(),
        "Plaguebearer" => new PlaguebearerTargetBehavior(),
        "Retributionist" => new RetributionistTargetBehavior(),
        "RetributionistSecondary" => new RetributionistSecondaryTargetBehavior(),
        "Self" => new SelfTargetBehavior(),
        "Trapper" => new TrapperTargetBehavior(),
        "Vigilante" => new VigilanteTargetBehavior(),
        _ => new TargetBehavior(),
    };
}
