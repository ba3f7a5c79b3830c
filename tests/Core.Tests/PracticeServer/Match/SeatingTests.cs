using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

public sealed class SeatingTests
{
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Bots_wear_every_costume_never_beside_its_twin_and_under_a_name_that_fits(int seed)
    {
        using var rig = new MatchRig(GameModeIds.Classic, seed, new Guest("guest"));
        rig.Until<Server.StartFirstDayMessage>();
        var worn = rig[0].Heard.OfType<Server.CharactersChosenMessage>().Single().Characters;
        // The costume that is earned by bringing friends has an id out of the row, and is not for bots.
        var isMale = XDocument.Load(Path.Combine(ContentFolder.Find().Root, "baked/XMLData/Characters.xml")).Root!.Elements("Character")
            .Where((character, place) => (int)character.Element("id")! == place)
            .Select(character => (bool)character.Element("IsMale")!).ToList();

        Assert.Equal(isMale.Count, worn.Values.Distinct().Count());
        Assert.All(worn, seat => Assert.NotEqual(seat.Value, worn[(seat.Key + 1) % worn.Count]));
        Assert.All(rig[0].Heard.OfType<Server.NamesAndPositionsMessage>().Where(seat => seat.Position != rig[0].Position), bot =>
            Assert.Contains(bot.PlayerName, BotLines.Load("en")[isMale[worn[bot.Position]] ? "names.men" : "names.women"]));
    }
}
