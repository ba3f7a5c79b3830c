namespace Hollowmere.Core;

/// <summary>A rank of ranked play. Tiers are numbered from 0, the lowest, without gaps; their colours are HTML notation.</summary>
public sealed record RatingTier(
    int Id, string Name, string Icon, int MinimumRating, int MaximumRating,
    string Color, string GradientColorTL, string GradientColorTR, string GradientColorBL, string GradientColorBR);
