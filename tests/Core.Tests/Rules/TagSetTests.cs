using static Hollowmere.Core.PlayerTag;

namespace Hollowmere.Core.Tests;

public class TagSetTests
{
    [Theory]
    [InlineData(null, null, null, true)]
    [InlineData(null, new PlayerTag[0], null, false)]
    [InlineData(new[] { Dead }, new[] { Stoned, Cleaned }, new PlayerTag[0], true)]
    [InlineData(new[] { Dead, Stoned }, null, null, false)]
    [InlineData(new[] { Dead }, null, new[] { Cleaned, Stoned }, false)]
    public void A_cleaned_corpse_matches(PlayerTag[]? allOf, PlayerTag[]? anyOf, PlayerTag[]? noneOf, bool matches)
    {
        var tags = new TagSet<PlayerTag>();
        tags.Set(Dead);
        tags.Set(Cleaned);
        Assert.Equal(matches, tags.Matches(allOf, anyOf, noneOf));
    }
}
