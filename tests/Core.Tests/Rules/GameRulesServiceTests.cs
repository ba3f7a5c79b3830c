using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

public class GameRulesServiceTests
{
    readonly List<LogLine> complaints = [];
    readonly GameRulesService service;

    public GameRulesServiceTests()
    {
        var log = new Log(new Clock());
        log.OnLine.Listen(complaints.Add);
        service = new(log.For("Rules"));
    }

    [Fact]
    public void Loading_again_refills_the_same_model_and_a_bad_reference_costs_only_itself()
    {
        var rules = service.GetGameRules();
        service.Load(XDocument.Parse(Shipped.Text(GameRulesService.FileName)));
        service.Load(XDocument.Parse("""
            <GameRules>
              <Roles>
                <Role id="4">
                  <Name>Gatekeeper</Name><Color>#123</Color><Attack with_necronomicon="3">1</Attack><Defense>2</Defense>
                  <TargetBehavior target="2">Self</TargetBehavior><DeathNote active="false" type="jailor" />
                </Role>
              </Roles>
              <RoleLists><RoleList id="odd"><RoleListRole id="99" /><RoleListRole id="4" /></RoleList></RoleLists>
            </GameRules>
            """));

        var role = Assert.Single(rules.Roles.Values);
        Assert.Empty(rules.GameTypes);
        Assert.Equal([role], rules.RoleLists["odd"]);
        Assert.EndsWith("Role List odd references undefined role 99", Assert.Single(complaints).Text);
        Assert.Equal((AttackType.Unstoppabled, DefenseType.Powerful), (role.AttackTypeWithEnhancement, role.DefenseTypeWithEnhancement));
        Assert.Equal((Role.MurderNoteAvailability.Never, DeathNoteType.Default), (role.NoteAvailable, role.NoteType));
        Assert.Equal([null, typeof(SelfTargetBehavior)], role.TargetBehaviors.Select(rule => rule?.GetType()));
    }

    [Fact]
    public void What_is_required_fails_the_load() =>
        Assert.Throws<XmlException>(() => service.Load(XDocument.Parse("<GameRules><Roles><Role id='1' /></Roles></GameRules>")));

    [Theory, InlineData(-5, null, null), InlineData(1099, 0, 1), InlineData(1100, 1, 2), InlineData(int.MaxValue, 5, null)]
    public void A_rating_has_its_tier_and_the_next(int rating, int? tier, int? next)
    {
        service.Load(XDocument.Parse(Shipped.Text(GameRulesService.FileName)));
        Assert.Equal((tier, next), (service.GetRatingTierForRating(rating)?.Id, service.GetNextRankUpTierForRating(rating)?.Id));
    }
}
