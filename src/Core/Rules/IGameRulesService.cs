using System.Xml.Linq;

namespace Hollowmere.Core;

public abstract class IGameRulesService : ILoaded<XDocument>
{
    /// <summary>A change of language loads the rules anew: whoever shows their words must show them again.</summary>
    public Signal OnLoaded { get; } = new();

    /// <summary>Throws at the first thing in the document that cannot be read; what came before it stays.</summary>
    public abstract void Load(XDocument data);

    /// <summary>Always the same object: loading refills it.</summary>
    public abstract GameRules GetGameRules();

    /// <summary>The plain rule for a name that is not known.</summary>
    public abstract TargetBehavior GetTargetBehavior(string targetBehaviorName);

    public abstract RatingTier? GetRatingTierForRating(int rating);

    public abstract RatingTier? GetNextRankUpTierForRating(int rating);

    public abstract RatingTier? GetHighestPossibleRatingTier();
}
