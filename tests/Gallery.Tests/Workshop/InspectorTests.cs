/*
 * Pins down how MessageText writes messages and plain objects out as markup, and how the inspector
 * tab lists what a game has received. The first tests need no window and compare exact text, so a
 * changed space or tag in MessageText breaks them. The last one plays a login and a whole match,
 * then opens the tab and compares its rows with the messages that the network service has kept.
 */
namespace Hollowmere.Gallery.Tests;

public class InspectorTests
{
    sealed class Knot
    {
        /// <summary>
        /// A static field that holds an instance of its own type: whoever follows it comes back to
        /// the same field without end.
        /// </summary>
        public static readonly Knot Self = new();
    }

    public static TheoryData<string> Kinds => [.. Records.Keys];

    /// <summary>
    /// Expected texts by kind. An opening angle bracket inside a value becomes «, so that it is not
    /// taken for markup, and a type is named even where the value is null, as with the nullable
    /// Int32.
    /// </summary>
    static readonly Dictionary<string, (object Record, string Text)> Records = new()
    {
        ["numbers"] = (Tuple(1.5f, LoginStatus.Success),
            "<b>Item1</b> (Single) : 1.5<br><b>Item2</b> (Hollowmere.Protocol.LoginStatus) : Success<br>"),
        ["lists"] = (Tuple(new byte[] { 1, 200 }, new List<int>()),
            "<b>Item1</b> (List) : [ 1, 200 ] <br><b>Item2</b> (List) : [ <b><i>Empty</i></b> ] <br>"),
        ["absent"] = (Tuple((int?)null, new string?[] { null }),
            "<b>Item1</b> (Nullable`1[Int32]) : null<br><b>Item2</b> (List) : [ null ] <br>"),
        ["markup"] = (Tuple("<b>", new[] { "<br>" }), "<b>Item1</b> (String) : «b><br><b>Item2</b> (List) : [ «br> ] <br>"),
        ["records"] = (Tuple(new Dictionary<int, int>(), new FriendReferralAward(3, 9)),
            "<b>Item1</b> (Collections.Generic.Dictionary`2[Int32,Int32]) : <br><br>"
            + "<b>Item2</b> (Hollowmere.Protocol.FriendReferralAward) : <br>"
            + "    <b>AwardType</b> (Int32) : 3<br>    <b>TownPointsAwarded</b> (Int32) : 9<br><br>"),
    };

    [Theory, MemberData(nameof(Kinds))]
    public void Writes_fields_out(string kind) => Assert.Equal(Records[kind].Text, MessageText.GetObjectDetails(Records[kind].Record, 0));

    [Fact]
    public void A_record_that_holds_itself_ends() =>
        Assert.Equal(9, MessageText.GetObjectDetails(new Knot(), 0).Split("<b>Self").Length - 1);

    /// <summary>
    /// The first byte, 40, names the message. The same three bytes then appear as 0x28 0x3C 0x62,
    /// as 40 60 98 and as characters, where 60 is an opening angle bracket and is therefore shown
    /// as «.
    /// </summary>
    [Fact]
    public void Shows_the_bytes_three_ways() => Assert.Equal(
        "<align=center><b>ReturnToHome (40)</b></align><br><u><b>Fields</b></u><br><br><b><u>Raw Bytes (Hex)</b></u><br>0x28 0x3C 0x62"
        + "<br><br><u><b>Raw Bytes (Dec)</b></u><br>40 60 98 <br><br><u><b>Raw Bytes (String)</u></b><br>\u0028«b",
        MessageText.GetMessageDetails(Server.BaseMessage.Parse([40, 60, 98])!));

    [Fact]
    public void Writes_out_what_dictionaries_and_lists_of_records_hold()
    {
        var taunts = new Server.PurchasedTauntsMessage { taunts = { [3] = 2, [5] = 1 } };
        Assert.Equal("<b>taunts</b> : 3=2, 5=1<br>", MessageText.GetContents(taunts));
        var results = new Server.AfterGameScreenDataMessage { PlayerList = [new() { OriginalName = "<b>Oda", Roles = [4, 30] }] };
        Assert.StartsWith("PlayerList[0]\n    OriginalName (String) : «b>Oda\n", Markup.ToPlainText(MessageText.GetContents(results)));
        Assert.Contains("[ 4, 30 ]", MessageText.GetContents(results));
    }

    [Fact]
    public void Shows_also_what_the_log_keeps_back()
    {
        // Serialize ends with one byte that Parse does not expect, so it is cut off.
        var frame = new Server.PaymentWallShowExternalPageMessage { Url = "https://example.org/pay?token=7" }.Serialize()[..^1];
        Assert.Contains("Url (String) : https://example.org/pay?token=7",
            Markup.ToPlainText(MessageText.GetMessageDetails(Server.BaseMessage.Parse(frame)!)));
    }

    [AvaloniaFact]
    public void Shows_a_whole_login_and_match_from_another_tab()
    {
        using var r = new Rehearsal().WithoutScenery().OpenWorkshop().TurnTo("ServerTab").TurnToGame().LogIn();
        r.Services.UserService.Preferences.MusicVolume.Set(0.25f);
        r.Services.LobbyService.JoinGame(GameModeIds.Classic);
        // Up to two hours of the rehearsal's time may pass, in steps of 2 seconds, until the match
        // is over.
        r.Until(() => r.IsShowing(Scene.EndGame), within: 7200, frameSeconds: 2);

        // The inspector is turned to only now, so its rows must include what arrived while other
        // tabs were open.
        var list = r.TurnTo("InspectorTab").Find<ListBox>();
        var messages = list.Items.Cast<MessageInspectorListItem>().Select(row => row.Message).ToList();
        // Compares the rows one by one, so a missing, doubled or misplaced message fails.
        Assert.Equal(r.Services.NetworkService.GetReceivedMessages(), messages);
        Assert.Contains(messages, message => message is Server.LoadHomePageMessage);
        Assert.Contains(messages, message => message is Server.AfterGameScreenDataMessage);
        Assert.All(messages, message => Assert.DoesNotContain(Rehearsal.Password, MessageText.GetMessageDetails(message)));
        // They stay as the server sent them, whatever has changed since.
        Assert.All(messages, message => Assert.Equal(message.RawData, message.Serialize()[..^1]));

        // The list has followed its end, and only what is in sight has been built.
        Assert.InRange(r.All<ListBoxItem>().Count(), 5, 40);
        // A row that is out of sight has no container, so this click also relies on the list
        // having scrolled to its last message.
        r.Click(list.ContainerFromIndex(messages.Count - 1)!);
        // Double spaces in the shown text are folded into one before the comparison. Only that
        // side is folded, so the last message's details must hold no double space themselves.
        Assert.Equal(MessageText.GetMessageDetails(messages[^1]), r.Find<RichText>("MessageDetails").Text!.Replace("  ", " "));
        Assert.Empty(r.Errors);
    }

    /// <summary>
    /// Returns the pair as an object whose public fields are Item1 and Item2, the names that the
    /// expected texts begin with. The type arguments keep the declared type of a null.
    /// </summary>
    static object Tuple<T1, T2>(T1 first, T2 second) => (first, second);
}
