using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Hollowmere.Protocol.Client;
using static Hollowmere.Core.Tests.Frames;

namespace Hollowmere.Core.Tests;

public sealed class ClientMessageTests
{
    const string Common = "\"type\":6,\"platform\":4,\"build_id\":9";

    static readonly (BaseMessage Message, string Frame)[] Plain =
    [
        (new ChatMessage("Zoé"), "3 'Zoé'"), (new AddRoleMessage(0), "6 1"), (new RemoveRoleMessage(2), "7 3"),
        (new PrivateMessage(1, "a"), "8 2 'a'"), (new StartGameMessage(), "9"), (new VoteTargetMessage(0), "10 1"),
        (new NightTargetMessage(29), "11 30"), (new NightTargetSecondMessage(1), "12 2"), (new SendSpecialAbilityMessage(true), "13 2"),
        (new VoteGuiltyMessage(), "14"), (new VoteInnocentMessage(), "15"), (new DayTargetMessage(1), "16 2"),
        (new SendLastWillMessage("a"), "17 'a'"), (new SendDeathNoteMessage("a"), "18 'a'"),
        (new SendAlternateRulesMessage(GameOptionEnum.SilentVoting, true), "19 1 2"),
        (new SendCustomizationSettingsMessage(new()
        {
            character = 1, house = 2, background = 3, pet = 4, lobbyIcon = 5, deathAnimation = 6, uiTheme = 7, scrolls = [8, 9, 10],
            inGameName = "Ann",
        }), "20 '1,2,3,4,5,6,7,8,9,10,Ann'"),
        (new RequestNameMessage("a"), "21 'a'"), (new SendReportMessage(3, 1, "x"), "22 4 3 'x'"), (new RepickMessage(), "23"),
        (new SystemCommandMessage(12, "eve"), "24 12 'eve'"), (new FriendAddMessage("a"), "25 'a'"),
        (new FriendConfirmMessage(4, "a"), "26 'a*4'"), (new FriendRemoveMessage(42, "eve"), "27 'eve*42'"),
        (new FriendDeclineMessage(4), "28 '4'"), (new FriendMessage("a", "b*c"), "29 'a*b*c'"), (new JoinGameMessage(10), "30 10"),
        (new PartyCreateMessage(0), "31 1"), (new PartyInviteMessage("a"), "32 'a'"),
        (new PartyResponseMessage(PartyResponse.Accept, 9), "33 2 '9'"), (new PartyLeave(), "34"), (new PartyStartMessage(6), "35 6"),
        (new PartyMessage("a"), "36 'a'"), (new AccountSettingMessage(UserSettings.Type.MusicVolume, 0.755f), "37 9 76"),
        (new AFKMessage(AFKStatus.AFK), "38 2"), (new ReturnHomeMessage(), "39"), (new RedeemCodeMessage("a"), "45 'a'"),
        (new FBAchievementShareMessage(), "46"), (new FBWinShareMessage(), "47"), (new PartyChangeHostMessage("a"), "52 'a'"),
        (new PartyKickMessage("a"), "53 'a'"), (new PartyGiveInvitePrivilegesMessage("a"), "54 'a'"),
        (new RequestRankedGameMessage(6), "60 6"), (new RankedQueueLeaveMessage(), "61"), (new RankedQueueAcceptMessage(), "62"),
        (new LeaveGameMessage(), "63"), (new SendForgedWillMessage(5, ""), "64 6"), (new RequestPlayerStatisticsMessage(), "65"),
        (new CheckUsernameMessage("  Ann "), "72 'Ann'"), (new NameChangeMessage(" a"), "73 'a'"),
        (new PurchaseProductMessage("pack_7", 2), "74 'pack_7,2'"), (new RequestCauldronStatusMessage(), "75"),
        (new CauldronCompleteMessage(), "76"), (new TauntTargetMessage(4, 1, 7), "77 5 2 8"), (new PirateDuelSelectionMessage(2), "78 2"),
        (new PotionChosenMessage(PotionMasterPotionType.Attack), "79 2"), (new PotionChosenMessage(PotionMasterPotionType.None), "79 0"),
        (new HostSetPartyConfig(0, 6), "80 1 7"), (new HypnotistChoiceMessage(12), "82 '12'"),
        (new SendJailorDeathNoteMessage("2"), "83 3"), (new CaptchaAnswerMessage("4 "), "87 '4'"), (new RequestCodesMessage(), "88"),
        (new ToggleBestFriendMessage("eve", true), "92 'eve*' 1"), (new ToggleBestFriendMessage("eve", false), "92 'eve*' 0"),
        (new BlockUserMessage("a"), "93 'a'"), (new UnblockUserMessage("a"), "94 'a'"), (new PingMessage(), "127"),
    ];

    static readonly (BaseMessage Message, string Json)[] Sealed =
    [
        (new LoginMessage("u", "p\"é", LoginType.Mobile, Platform.ANDROID, 9, null!, "k"),
            $$"""{"username":"u","password":"p\"é",{{Common}},"steam_id":"","login_key":"k"}"""),
        (new LoginMessageMobileWithFBTokenMessage("u", "p", LoginType.Mobile, Platform.ANDROID, 9, "t", "k"),
            $$"""{"username":"u","password":"p",{{Common}},"facebook_token":"t","login_key":"k"}"""),
        (new LoginSteamWithUsernameMessage(7, "u", "p", LoginType.Mobile, Platform.ANDROID, 9),
            $$"""{"steam_id":"7","username":"u","password":"p",{{Common}}}"""),
        (new LoginSteamWithIDAndAuthTicket(7, "t", LoginType.Mobile, Platform.ANDROID, 9),
            $$"""{"steam_id":"7",{{Common}},"steam_auth_ticket":"t"}"""),
        (new LoginFacebookMessage("i", "t", LoginType.Mobile, Platform.ANDROID, 9, "k"),
            $$"""{"facebook_id":"i","facebook_token":"t",{{Common}},"login_key":"k"}"""),
        (new RegisterStandardAccountMessage("u", "p", "e", "r"), """{"username":"u","password":"p","email":"e","referer":"r"}"""),
        (new RegisterAccountMessage("u", "p", "e", "r", "i", "t", RegisterAccountMessage.PlatformType.Steam),
            """{"username":"u","password":"p","email":"e","referer":"r",""" +
            """ "facebook_id":"","facebook_token":"","steam_id":"i","steam_auth_ticket":"t"}""".TrimStart()),
        (new SteamLinkAccount("u", "p", "t"), """{"username":"u","password":"p","steam_auth_ticket":"t"}"""),
        (new SteamHomeLinkAccountMessage(""), """{"steam_auth_ticket":""}"""),
        (new UpdatePasswordMessage("u", "o", "n"), """{"username":"u","old_password":"o","new_password":"n"}"""),
    ];

    [Fact]
    public void Every_class_has_an_example()
    {
        var classes = typeof(BaseMessage).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseMessage)) && !type.IsAbstract);

        Assert.Empty(classes.Except(BaseMessage.Classes.SelectMany(sameId => sameId)));
        Assert.Empty(classes.Except(Plain.Concat(Sealed).Select(example => example.Item1.GetType())));
    }

    [Fact]
    public void Plain_messages_write_their_bytes_and_are_read_again() => Assert.All(Plain, example =>
    {
        var frame = example.Message.Serialize();
        Assert.Equal(Bytes(example.Frame + " 0"), frame);
        var read = BaseMessage.Parse([.. frame.TakeWhile(one => one != 0)], TestKey.Private)!;
        Assert.Equal((example.Message.GetType(), Values(example.Message)), (read.GetType(), Values(read)));
    });

    [Fact]
    public void Sealed_messages_travel_in_a_fresh_envelope() => Assert.All(Sealed, example =>
    {
        var frame = example.Message.Serialize(TestKey.Public)[..^1];
        Assert.Matches("""^.\{"key":"[\w+/=]{344}","iv":"[\w+/=]{24}","payload":"[\w+/=]+"\}$""",
            System.Text.Encoding.UTF8.GetString(frame));
        Assert.Equal(example.Json, Open(frame));
        Assert.NotEqual(frame[^20..], example.Message.Serialize(TestKey.Public)[^21..^1]);
        var read = BaseMessage.Parse(frame, TestKey.Private)!;
        Assert.IsType(example.Message.GetType(), read);
        Assert.Equal(example.Json, Open(read.Serialize(TestKey.Public)[..^1]));
    });

    [Fact]
    public void A_zero_in_a_text_cannot_smuggle_a_second_message()
    {
        Assert.Equal(Bytes("3 'hi' 24 5 0"), new ChatMessage("hi\0\u0018\u0005").Serialize());
        Assert.Equal(Bytes("24 1 'ab' 0"), new SystemCommandMessage(1, "a\0b").Serialize());
    }

    [Fact]
    public void What_cannot_be_written_fails_at_the_sender()
    {
        Assert.Throws<ArgumentNullException>(() => new ChatMessage(null!).Serialize());
        Assert.Throws<FormatException>(() => new SendJailorDeathNoteMessage("two").Serialize());
        Assert.Throws<CryptographicException>(() => Sealed[0].Message.Serialize("AAAA"));
    }

    [Fact]
    public void A_signature_holds_only_for_its_text()
    {
        var signature = Convert.ToBase64String(TestKey.Private.SignData("text"u8, HashAlgorithmName.SHA1, RSASignaturePadding.Pkcs1));

        Assert.True(Crypto.PublicKeyVerify(TestKey.Public, "text", signature));
        Assert.False(Crypto.PublicKeyVerify(TestKey.Public, "test", signature));
    }

    static string Open(byte[] frame)
    {
        var envelope = JsonNode.Parse(frame.AsSpan(1))!;
        byte[] Member(string name) => Convert.FromBase64String((string)envelope[name]!);
        return Crypto.AESDecrypt(Member("payload"), TestKey.Private.Decrypt(Member("key"), RSAEncryptionPadding.Pkcs1), Member("iv"));
    }
}
