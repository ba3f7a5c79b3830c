namespace Hollowmere.Core.Tests;

public sealed class TownLoginTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void An_unknown_name_gets_an_account_whose_password_is_then_demanded()
    {
        var ann = rig.LogIn("Ann");

        Assert.Equal("Ann", ann.Last<Server.UserInformationMessage>().Username);
        Assert.Contains(0, ann.Last<Server.PurchasedCharactersMessage>().characters);
        Assert.Contains(GameModeIds.Classic, ann.Last<Server.ActiveGameModesMessage>().activeModes);
        Assert.Equal(LoginStatus.InvalidUsernamePassword,
            rig.Connect().Ask<Server.LoginResultMessage>(TownRig.Login("ann", "guess")).Status);
        Assert.True(ann.Network.IsConnected);
    }

    [Fact]
    public void A_second_login_sends_the_first_away()
    {
        List<string> events = [];
        rig.Town.OnArrived.Listen(_ => events.Add("arrived"));
        rig.Town.OnLeft.Listen(_ => events.Add("left"));
        var (first, second) = (rig.LogIn("Ann"), rig.LogIn("ANN"));

        Assert.Equal(Backstage.HasComeAnew, Assert.IsType<Server.DisconnectMessage>(first.Heard[^1]).Reason);
        Assert.False(first.Network.IsConnected);
        Assert.True(second.Network.IsConnected);
        Assert.Equal(["arrived", "left", "arrived"], events);
    }

    [Theory]
    [InlineData("Bob", "pw", "bob@example.org", "Ann", RegistrationStatus.Success)]
    [InlineData("ann", "pw", "bob@example.org", "", RegistrationStatus.UsernameTaken)]
    [InlineData("Bob*1", "pw", "bob@example.org", "", RegistrationStatus.InvalidUsernameNotAlphanumeric)]
    [InlineData("1234", "pw", "bob@example.org", "", RegistrationStatus.InvalidUsernameNumericOnly)]
    [InlineData("BobBobBobBobBobBobBob", "pw", "bob@example.org", "", RegistrationStatus.InvalidUsername)]
    [InlineData("Bob", "", "bob@example.org", "", RegistrationStatus.InvalidPassword)]
    [InlineData("Bob", "pw", "bob", "", RegistrationStatus.InvalidEmail)]
    [InlineData("Bob", "pw", "bob@example.org", "Nobody", RegistrationStatus.InvalidReferAFriend)]
    public void A_registration_is_checked(string name, string password, string email, string referer, RegistrationStatus expected)
    {
        rig.Town.Accounts.Open("Ann", "pw");

        var answer = rig.Connect()
            .Ask<Server.RegistrationResultMessage>(new Client.RegisterStandardAccountMessage(name, password, email, referer));

        Assert.Equal(expected, answer.Status);
        Assert.Equal(expected == RegistrationStatus.Success ? 2 : 1, rig.Town.Accounts.All.Count);
    }

    [Fact]
    public void A_Facebook_identity_registers_and_then_logs_in()
    {
        var client = rig.Connect();
        var login = new Client.LoginFacebookMessage("77", "token", Client.LoginType.FBMobile, Client.Platform.ANDROID, 1, "");
        var form = new Client.RegisterAccountMessage("Eve", "pw", "eve@example.org", "", "77", "token",
            Client.RegisterAccountMessage.PlatformType.Facebook);

        Assert.Equal(LoginStatus.FacebookIdNotRegistered, client.Ask<Server.LoginResultMessage>(login).Status);
        Assert.Equal(RegistrationStatus.Success, client.Ask<Server.RegistrationResultMessage>(form).Status);
        // Nobody could change a password who came without a name.
        rig.AccountOf("Eve").MustChangePassword = true;
        Assert.Equal("Eve", client.Ask<Server.UserInformationMessage>(login).Username);
    }

    [Fact]
    public void A_town_open_to_others_takes_nobody_at_their_word()
    {
        using var open = new TownRig(TownRig.Quick with { Address = System.Net.IPAddress.Any });
        var eve = open.Town.Accounts.Open("Eve", TownRig.Password);
        (eve.SteamId, eve.FacebookId) = ("123456789", "77");
        var client = open.Connect();
        var ticket = new PracticeTicket(eve.SteamId, IsBorrowed: false).Write(new(1));

        Assert.Equal(LoginStatus.SteamAuthTicketInvalid, client.Ask<Server.LoginResultMessage>(
            new Client.LoginSteamWithIDAndAuthTicket(123456789, ticket, Client.LoginType.Mobile, Client.Platform.STEAM, 1)).Status);
        Assert.Equal(LoginStatus.InvalidFacebookId, client.Ask<Server.LoginResultMessage>(
            new Client.LoginFacebookMessage("77", "token", Client.LoginType.FBMobile, Client.Platform.ANDROID, 1, "")).Status);
    }

    [Fact]
    public void A_password_or_an_account_that_cannot_be_written_is_refused()
    {
        using var folder = new TemporaryFolder();
        using var full = new TownRig(TownRig.Quick with { DataFolder = folder.Path });
        var ann = full.LogIn("Ann");
        full.AccountOf("Ann").MustChangePassword = true;
        // A folder of that name stops the writing as a full disk does.
        File.Delete(folder["accounts.json"]);
        Directory.CreateDirectory(folder["accounts.json"]);

        Assert.Equal(UpdatePasswordResultCode.GenericFailure, ann.Ask<Server.UpdatePasswordResultMessage>(
            new Client.UpdatePasswordMessage("Ann", TownRig.Password, "new")).Result);
        Assert.Equal(RegistrationStatus.Failed, ann.Ask<Server.RegistrationResultMessage>(
            new Client.RegisterStandardAccountMessage("Bob", "pw", "bob@example.org", "")).Status);

        Assert.True(full.AccountOf("Ann") is { MustChangePassword: true, Password: { } password } && password.Matches(TownRig.Password));
        Assert.Single(full.Town.Accounts.All);
        Assert.Equal(1, full.LogLines.RemoveAll(line => line.Level == LogLevel.Error));
    }

    [Fact]
    public void A_new_name_and_a_link_with_Steam_are_written_before_they_are_confirmed()
    {
        using var folder = new TemporaryFolder();
        using var town = new TownRig(TownRig.Quick with { DataFolder = folder.Path });
        var ann = town.LogIn("Ann");
        town.AccountOf("Ann").MustChangeName = true;

        Assert.Equal(NameChangeResultCode.Success, ann.Ask<Server.NameChangeResultMessage>(new Client.NameChangeMessage("Nan")).Result);
        Assert.Contains("\"Nan\"", File.ReadAllText(folder["accounts.json"]));

        var ticket = new PracticeTicket("123456789", IsBorrowed: false).Write(new(1));
        ann.Ask<Server.SuccessfulAccountCreationOrLinkingMessage>(new Client.SteamHomeLinkAccountMessage(ticket));
        Assert.Contains("\"123456789\"", File.ReadAllText(folder["accounts.json"]));
    }

    [Fact]
    public void Only_the_old_password_sets_a_new_one()
    {
        var ann = rig.LogIn("Ann");
        UpdatePasswordResultCode Change(string old) =>
            ann.Ask<Server.UpdatePasswordResultMessage>(new Client.UpdatePasswordMessage("Ann", old, "new")).Result;

        Assert.Equal(UpdatePasswordResultCode.InvalidOldPassword, Change("guess"));
        Assert.Equal(UpdatePasswordResultCode.Success, Change(TownRig.Password));
        rig.LogIn("Ann", "new");
    }

    [Fact]
    public void Accounts_and_the_key_last_over_a_restart()
    {
        using var folder = new TemporaryFolder();
        var options = TownRig.Quick with { DataFolder = folder.Path, PrivateKey = null };
        string publicKey;
        using (var before = new TownRig(options))
        {
            var ann = before.LogIn("Ann").Network;
            ann.SendMessage(new Client.AccountSettingMessage(UserSettings.Type.MusicVolume, 0.25f));
            ann.SendMessage(new Client.SendCustomizationSettingsMessage(new() { character = 3, house = 99, inGameName = "Old* Nan" }));
            before.Settle();
            before.Town.MatchRecords.Book(before.AccountOf("Ann"), before.Town.Rules.GameModes[GameModeIds.Ranked], EndGameResult.Win, 0);
            publicKey = before.Town.Profile.PublicKey;
        }
        using var after = new TownRig(options);
        var again = after.LogIn("Ann");

        var worn = again.Last<Server.SelectionSettingsMessage>().Selections;
        Assert.Equal(3, worn.character);
        Assert.Equal(0, worn.house);
        Assert.Equal("Old Nan", worn.inGameName);
        Assert.Equal(0.25f, again.Last<Server.SettingsInformationMessage>().Settings.MusicVolume);
        Assert.Contains(again.Heard,
            heard => heard is Server.RankedInfoUpdateMessage { rankedInfo: { SeasonWins: 1, SeasonRating: 1025 } });
        Assert.Equal(publicKey, after.Town.Profile.PublicKey);
        Assert.DoesNotContain(TownRig.Password, File.ReadAllText(folder["accounts.json"]));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no key")]
    [InlineData("512 bits")]
    public void A_profile_without_a_sound_key_fails_the_login_at_once(string key)
    {
        using var weak = System.Security.Cryptography.RSA.Create(512);
        if (key == "512 bits") key = Convert.ToBase64String(weak.ExportSubjectPublicKeyInfo());
        using var client = new ServiceRig(rig.Town.Profile with { PublicKey = key }, rig.Clock);
        var complaints = 0;
        client.Services.UserService.OnPublicKeyUnusable.Listen(() => complaints++);

        client.Services.UserService.Login("Ann", "pw", Client.LoginType.Mobile, 1, "", "");
        rig.Settle();

        Assert.Equal(1, complaints);
        Assert.Empty(client.Sent);
    }
}
