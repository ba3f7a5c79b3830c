using System.Net;

namespace Hollowmere.Core.Tests;

public sealed class ModerationTests : IDisposable
{
    TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Theory]
    [InlineData("reloadconfig captcha Bob", typeof(Server.CaptchaQuestion))]
    [InlineData("reloadconfig announce Hear ye", typeof(Server.SystemMessage))]
    [InlineData("message Hear ye", typeof(Server.ModeratorMessage))]
    [InlineData("whisper bob Psst", typeof(Server.ModeratorMessage))]
    [InlineData("forcenamechange Bob", typeof(Server.NameChangeRequiredMessage))]
    [InlineData("grantpromotion Bob", typeof(Server.PresentPromotionMessage))]
    [InlineData("grantpet Bob 2", typeof(Server.PurchasedPetsMessage))]
    [InlineData("grantmerit Bob 5", typeof(Server.UpdateMeritPointsMessage))]
    [InlineData("doubleglobalfreecurrencymultiplier", typeof(Server.CurrencyMultiplierMessage))]
    [InlineData("kickuser Bob", typeof(Server.DisconnectMessage))]
    [InlineData("restart 0", typeof(Server.DisconnectMessage))]
    public void A_command_reaches_whom_it_means(string command, Type expected)
    {
        var (ann, bob) = (rig.LogIn("Ann"), rig.LogIn("Bob"));
        bob.Heard.Clear();
        Command(ann, command);
        Assert.Contains(bob.Heard, expected.IsInstanceOfType);
    }

    [Theory]
    [InlineData("ban")]
    [InlineData("suspend Nobody")]
    [InlineData("grantpoints -5")]
    [InlineData("grantpet 9999")]
    [InlineData("setrole Baker")]
    [InlineData("identify 3")]
    [InlineData("reloadconfig dance")]
    [InlineData("ipban Ann")]
    public void What_makes_no_sense_fails_and_harms_nobody(string command)
    {
        Assert.True(Command(rig.LogIn("Ann"), command) is { MessageId: 24, IsSuccess: false });
        Assert.True(rig.AccountOf("Ann") is { Visitor.IsGone: false, TownPoints: 2000 });
    }

    [Fact]
    public void A_ban_and_a_demanded_password_hold_at_the_gate()
    {
        var (ann, _) = (rig.LogIn("Ann"), rig.LogIn("Bob"));
        Command(ann, "ban Bob");
        Assert.Equal(LoginStatus.Banned, rig.Connect().Ask<Server.LoginResultMessage>(TownRig.Login("Bob")).Status);
        Command(ann, "unban Bob");
        Command(ann, "reloadconfig password Bob");
        Assert.Equal(13, rig.Connect().Ask<Server.ConnectionStatusMessage>(TownRig.Login("Bob")).Status);
    }

    [Fact]
    public void An_account_that_starts_over_must_earn_Ranked()
    {
        var ann = rig.LogIn("Ann");
        Command(ann, "resetaccount");
        Assert.Equal(0, ann.Heard.OfType<Server.UserStatisticsMessage>().Last().Statistics.GamesPlayed);
        Command(ann, "reloadconfig credit");
        Assert.Equal(50, ann.Heard.OfType<Server.UserStatisticsMessage>().Last().Statistics.GamesPlayed);
    }

    [Fact]
    public void A_town_open_to_others_obeys_only_its_moderators_and_keeps_their_names()
    {
        rig.Dispose();
        rig = new(TownRig.Quick with { Address = IPAddress.Any, Moderators = ["Ann", "Cat"] });
        rig.Town.Accounts.Open("Ann", TownRig.Password);
        Assert.Equal(10, Command(rig.LogIn("Ann"), "accountinfo").MessageId);
        Assert.Equal(99, Command(rig.LogIn("Bob"), "accountinfo").MessageId);
        Assert.Equal(LoginStatus.InvalidUsernamePassword, rig.Connect().Ask<Server.LoginResultMessage>(TownRig.Login("cat")).Status);

        rig.Town.Backstage.LetsOnlyModeratorsIn = true;
        Assert.Equal(9, rig.Connect().Ask<Server.ConnectionStatusMessage>(TownRig.Login("Bob")).Status);
        rig.LogIn("Ann");
    }

    ModeratorMessageInfo Command(ServiceRig moderator, string command)
    {
        moderator.Services.ChatService.SendMessage($"/system {command}");
        rig.Settle();
        return moderator.Heard.OfType<Server.ModeratorMessage>().Last().MessageInfo;
    }
}
