using System.Xml.Linq;
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

public class RoleListValidatorTests
{
    readonly ServiceLogger logger = new Log(new Clock()).For("Rules");

    [Theory]
    [InlineData(new[] { Sheriff, Doctor, Mafioso }, "")]
    [InlineData(new[] { RandomTown, Doctor, NeutralKilling }, "")]
    [InlineData(new[] { Any, Any, Any }, "")]
    [InlineData(new[] { Sheriff, Doctor, Jester }, "GUI_RULE_SET_TWO_SIDES")]
    [InlineData(new[] { Any, Survivor, Survivor }, "GUI_RULE_SET_TWO_SIDES")]
    [InlineData(new[] { Jailor, Jailor, Mafioso }, "GUI_RULE_LIMIT_ROLE Gatekeeper 1, GUI_RULE_SET_ONE_OF_A_KIND")]
    [InlineData(new[] { Doctor, Mafioso, Framer, Forger, RandomMafia, RandomMafia }, "GUI_RULE_LIMIT_MAFIA  4, GUI_RULE_SET_SMALL_GANGS")]
    [InlineData(new[] { Executioner, Mafioso, SerialKiller }, "GUI_RULE_SET_HANGMAN")]
    [InlineData(new[] { VampireHunter, Doctor }, "GUI_RULE_SET_TWO_SIDES, GUI_RULE_SET_VAMPIRE_HUNTER")]
    public void A_custom_list_is_judged_and_each_broken_rule_told_once(int[] ids, string broken)
    {
        var document = XDocument.Parse(Shipped.Text(GameRulesService.FileName));
        foreach (var name in document.Descendants("RuleSet").Elements("Name")) name.Value = name.Attribute("l10n")!.Value;
        var service = new GameRulesService(logger);
        service.Load(document);
        var rules = service.GetGameRules();
        var validator =
            new RoleListValidator(rules.GameModes[GameModeIds.Custom].RoleListRuleSets!, key => $"{key} %role% %max%", rules, logger);
        var roles = Array.ConvertAll(ids, id => rules.Roles[id]);

        validator.Validate(roles);

        Assert.Equal(broken == "", validator.Validate(roles));
        Assert.Equal(broken, string.Join(", ", validator.BrokenRules));
    }

    [Theory]
    [InlineData("<All />", true)]
    [InlineData("<Any />", false)]
    [InlineData("<All><Limit faction='2' min='1' /></All>", true)]
    [InlineData("<All><Limit faction='1' min='1' /></All>", false)]
    [InlineData("<All><Limit faction='2' /></All>", false)]
    [InlineData("<All><RuleRole id='' /></All>", false)]
    [InlineData("<All><Unknown /></All>", false)]
    public void Rules_that_the_shipped_file_does_not_use(string rule, bool holds)
    {
        var service = new GameRulesService(logger);
        service.Load(XDocument.Parse($"<GameRules><RuleSets><RuleSet id='1'><Rules>{rule}</Rules></RuleSet></RuleSets></GameRules>"));
        var validator = new RoleListValidator([.. service.GetGameRules().RuleSets.Values], key => key, service.GetGameRules(), logger);

        Assert.Equal(holds, validator.Validate([new() { Faction = Factions.Mafia }]));
    }
}
