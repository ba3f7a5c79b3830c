using static Hollowmere.Core.Tests.Frames;

namespace Hollowmere.Core.Tests;

public sealed class ServerMessageTests
{
    /// <summary>
    /// Frames as the server writes them, and what they mean. Messages without fields and plain seat messages need no row.
    /// </summary>
    static readonly (string Frame, string Values)[] Examples =
    [
        ("1 1", "True"), ("2 2 10", "True 10"), ("4 2 1 'abc*' 4 9", "True True 'abc' 3 8"), ("4 1 2 'a*' 42 42", "False False 'a' 41 41"),
        ("5 2 1 3", "True False 2"), ("6 4 'hi'", "3 'hi' 3 False"), ("6 45 'hi'", "-1 'hi' 45 False"), ("6 255 8 'hi'", "7 'hi' -1 True"),
        ("7 3", "3"), ("8 3", "3"), ("9 3", "2"), ("10 3", "2"), ("13 3", "2"), ("14 3", "2"), ("16 2", "2"), ("17 '3*1'", "3 1"),
        ("18 'Zoé'", "'Zoé'"), ("19 1", "0"), ("20", "[]"),
        ("20 'abc,42,' 2 ',2,1*d,7,' 5 ',1,2'", "[('abc' 42 Online True False) ('d' 7 InGame False True)]"),
        ("21 'a,1*b,2'", "[('a' 1) ('b' 2)]"), ("22 2", "True"), ("23 '42'", "42 Offline False False"),
        ("23 '42*' 2 '*' 2", "42 Online True True"), ("24 '77'", "77"), ("26 '77*' 5 '*1'", "77 InGame False"),
        ("27 '42*1*hi*there'", "42 True 'hi*there'"), ("28 '*500*20*42'", "'' 500 20 42"), ("29 2", "2"), ("30 'abc*1'", "Locale 'abc'"),
        ("30 'abc*2'", "Failed 'abc'"), ("31 '17*abc'", "(17 'abc' True)"), ("32 3", "Accepted"), ("33 'abc*' 2", "'abc' Denied"),
        ("35 'abc*a*b'", "'abc' 'a*b'"), ("36 'a'", "'a'"), ("58 'a'", "'a'"), ("60 'a'", "'a'"), ("62 'a'", "'a'"),
        ("38 'Bob,77,' 2 ',' 2", "('Bob' 77 Online True False)"), ("37 2 1 2 1 1 2 54 101 3 2 1",
            "(True False True True False False True 0.53 1 2 1 0)"),
        ("43 '3,7'", "[3 7]"), ("44 '0'", "[0]"), ("45 '0'", "[0]"), ("49 '0'", "[0]"), ("50 '0'", "[0]"), ("53 '0'", "[0]"),
        ("54 '0'", "[0]"), ("190 '0'", "[0]"), ("245 '0'", "[0]"), ("56 '4*2,9*1'", "[4:2 9:1]"), ("87 '1*3'", "[1:3]"),
        ("46 '1,2,3,-2,5,6,7,8,9,-2,Ann'", "('Ann' 1 -2 2 3 6 5 7 [8 9 -2])"), ("47 3 5 '17'", "Success 5 17"), ("47 1", "Failed 0 0"),
        ("48 '300'", "300"), ("51 '3600'", "3600"), ("52 '1,2'", "[1 2]"), ("161 '5'", "[5]"), ("65 4", "SteamIdAlreadyLinked"),
        ("66 'Old*New'", "'Old' 'New'"), ("68 3", "InvalidOldPassword"), ("71 2 '30'", "1 30"), ("74 '10*4*1*0*2'", "(10 4 5 1 0 2)"),
        ("75 '120'", "120"), ("77 10 'a,1,2,3,4,5,6'", "(10 'a' '' False False 1 2 3 4 5 6 False)"),
        ("77 7 'a'", "(7 'a' '' False False 0 0 0 0 0 0 False)"), ("77 36 'a'", "(36 '' 'a' False False 0 0 0 0 0 0 False)"),
        ("77 24 2", "(24 '' '' False True 0 0 0 0 0 0 False)"), ("78 1 '300'", "1 300"), ("79 '12,5'", "[12 5]"), ("80 '17'", "17"),
        ("83 '1,77,0.25,3600,pack_1'", "1 77 0.25 3600 'pack_1'"), ("86 '1,0'", "[1 0]"), ("88 '12*33'", "2 3"), ("90 4 11", "3 10"),
        ("91 3", "2 ''"), ("92 5 3", "4 2 null"), ("92 5 3 8", "4 2 7"), ("95 4 7 1 3 9", "3 6 False [3 9]"), ("97 30", "30"),
        ("100 6 2", "5 1"), ("101 2 6", "1 5"), ("103 101 4 3", "100 3 3"), ("104 1 4 1", "0 3 1"), ("105 2 5 3 1", "1 4 2 1"),
        ("108 2 5 33", "[1 4 32]"), ("109 2 1 'Eve'", "1 0 'Eve'"), ("110 2 22 5 24", "[1 4] [21 23]"), ("207 2 22", "[1] [21]"),
        ("111 3", "2"), ("112 55 4", "54 3"), ("112 12", "11 0"), ("116 4 2 1", "3 True False"), ("120 3 2", "2 2"), ("122 1 3", "[0 2]"),
        ("130 2 3", "1 False null True"), ("130 2 1", "1 False null False"), ("130 2 2 'will'", "1 True 'will' False"), ("131 4", "3"),
        ("132 1 2 3 4", "(0 1 2 4 0 -1)"), ("132 1 2 3 4 5 6", "(0 1 2 4 5 6)"), ("133 4", "3"), ("134 2 'a' 13", "1 'a\r'"),
        ("135 1 2 5", "1 [1 4]"), ("141 2 3", "1 2"), ("144 2", "2"), ("146 3 8", "[2 7]"), ("148 2 2", "1 True null"),
        ("148 2 1 'note'", "1 False 'note'"), ("150 1 3 2 5", "[0:2 1:4]"), ("153", "[]"), ("165 1 201", "[0:200]"), ("168 1 3", "[0:2]"),
        ("152 2 6", "1 5"), ("159 1 2", "0 1"), ("160 3 2 5 'psst'", "3 1 4 'psst'"), ("160 2 2 'psst'", "2 1 0 'psst'"),
        ("162 100 'Later'", "99 0 0 'Later'"), ("162 8 4 '600'", "7 600 3 ''"), ("162 3", "2 0 -1 ''"), ("163 2 3", "2 2"), ("166 4", "3"),
        ("167 4", "4"), ("170 'a'", "'a'"),
        ("171 '600,' 7 3 2 11 21 '(Ann,ann1,' 2 44 5 44 9 ')'", "600 7 3 Win 10 20 [('Ann' 'ann1' 1 [4 8] Default)]"),
        // Numbers whose bytes are "(", ")" and ",", and a name beyond ASCII.
        ("171 '6,' 40 40 1 40 40 '(Zoé,z,' 1 44 44 44 41 44 40 '),(B,b,' 2 44 41 ')'",
            "6 40 40 Loss -39 39 [('Zoé' 'z' 0 [43 40 39] Default) ('B' 'b' 1 [40] Default)]"),
        ("172 1 'gg'", "0 'gg'"), ("173 1 44 2 44 4 44 3 44", "[0:Disconnected 3:Left]"), ("175 '4,2,1*12,1,0'", "[(4 2 1) (12 1 0)]"),
        ("176 'url'", "'url'"), ("181 1 1 4 2", "[(0 False) (3 True)]"), ("182 3 2", "2 True"), ("183 2", "True"), ("184 3", "2 null"),
        ("184 3 6", "2 5"), ("187 1", "True"), ("187 2", "False"), ("188 2", "NameUnavailable"), ("189 1", "True"), ("189 2", "False"),
        ("191 '0,1,2'", "0 1 2"), ("193 '12,1,1,0,5,2,1,34,1'", "(12 1 Shop 0 Eligible Pack [(Character 34 1)])"), ("194 '55'", "55"),
        ("195", "[]"), ("195 '1,x,2,3*4,,5,6'", "[(1 'x' 2 3) (4 '' 5 6)]"), ("196 '1,0,3,0,0,,'", "1 0 3 False 0 [] []"),
        ("196 '2,3,3,1,50,1*2,1|34|1*24|3|9'", "2 3 3 True 50 [1 2] [(Character 34 1) (Currency 3 9)]"), ("197 1 2 3 4", "0 1 2 3"),
        ("198 1 2 3", "0 1 2"), ("199 3", "2"), ("205 1 3 2", "0 2 1"), ("206 2 3", "False 3"), ("206 1", "True 0"),
        ("208 1 3 5 9", "1 [2 4 8]"), ("209 3", "2"), ("210 2", "Ready"), ("212 3", "2"), ("213 1 4", "True 0 3"),
        ("213 2 4 6", "False 3 5"), ("216 3 1", "Pistol SideStep"), ("217 1 7 2", "0 6 1"), ("218 1 5 9", "[1 5 9]"),
        ("224 '1,2,3,4,5,6,7,8,1,10,11,12,13,14,15,16'", "(1 2 3 4 5 6 7 8 True 10 11 12 13 14 15 16 -1 -1)"), ("225 5 2 3", "4 True 2"),
        ("226 1", "0"), ("227 5 7", "[4 6]"), ("229 13", "UsernameTaken"), ("230 13", "Banned"), ("231 '2+2?'", "'2+2?'"),
        ("232 2", "True"), ("233 'A,' 1 '*B,' 2 ',Bob'", "[('A' UNUSED '') ('B' USED 'Bob')]"), ("234 4 'abc'",
            "(REFERRAL_SUCCESS 'abc' '' '')"), ("234 3 'a,b'", "(REFERRAL_MISMATCH '' 'a' 'b')"), ("238 3 1 'Hi'", "3 1 'Hi'"),
        ("240 3", "3"), ("241 1 2", "SilentVoting 1"), ("242 'a,1*b,2'", "[('a' 1) ('b' 2)]"), ("243", "null"), ("244 'a,1'", "('a' 1)"),
    ];

    public static IEnumerable<int> Ids => Enumerable.Range(0, 256).Where(id => Server.BaseMessage.Classes[id] is not null);

    public static IEnumerable<byte[]> ExampleFrames => Examples.Select(example => Bytes(example.Frame));

    [Fact]
    public void Every_class_has_an_id_of_its_own()
    {
        // No server sends these any more.
        string[] retired = ["Resurrection", "ResurrectionSetAlive", "BroughtBackToLife", "SteamFirstLogin", "SteamLoginAccountLinked"];
        var idsWithoutClass = Enum.GetValues<Server.MessageType>().Where(id => Server.BaseMessage.Classes[(int)id] is null);
        var classes = typeof(Server.BaseMessage).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Server.BaseMessage)) && !type.IsAbstract);

        Assert.Equal(retired.Order(), idsWithoutClass.Select(id => $"{id}").Where(name => !name.StartsWith("_UNUSED")).Order());
        Assert.Empty(classes.Except(Server.BaseMessage.Classes));
    }

    [Fact]
    public void Every_message_reads_as_meant_and_writes_the_same_bytes_again()
    {
        var plain = Ids.Except(ExampleFrames.Select(frame => (int)frame[0])).Select(id =>
            Server.BaseMessage.Classes[id]!.IsSubclassOf(typeof(Server.SeatMessage)) ? (Frame: $"{id} 3", Values: "2")
                : (Frame: $"{id}", Values: ""));

        Assert.All(Examples.Concat(plain), example =>
        {
            var message = Server.BaseMessage.Parse(Bytes(example.Frame))!;
            Assert.Equal(example.Values, Values(message));
            Assert.Equal(Bytes(example.Frame + " 0"), message.Serialize());
        });
    }

    [Theory]
    [InlineData("1 2", "False")]
    [InlineData("20 'abc,42,' 2 ',2'", "[('abc' 42 Online True False)]")]
    [InlineData("23 'x*' 2", "0 Offline False False")]
    [InlineData("31 '17'", "(0 '' False)")]
    [InlineData("46 ',2,3,4,5,6,7,8,9,Ann'", "('Ann' 0 4 2 3 6 5 0 [7 8 9])")]
    [InlineData("46 '1,2,3,4,5,6,7,8,9,10,A,nn'", "('10' 1 4 2 3 6 5 0 [7 8 9])")]
    [InlineData("48 'many'", "0")]
    [InlineData("71 2", "0 0")]
    [InlineData("78 5 '300'", "5 0")]
    [InlineData("80 'x'", "-1")]
    [InlineData("88 '32*22'", "1 2")]
    [InlineData("92 5 3 8 9", "4 2 null")]
    [InlineData("93 7 7", "")]
    [InlineData("110 2 22 5", "[1] [21]")]
    [InlineData("112 12 4", "11 0")]
    [InlineData("130 2 9 'a' 13 10 'b' 13 'c'", "1 True 'a\nb\nc' False")]
    [InlineData("162 8 4", "7 0 3 ''")]
    [InlineData("162 8 4 'soon'", "7 0 3 ''")]
    [InlineData("171 '600,' 7 3 2 11 21 '(Ann,ann1,' 2 'x,' 5 ')*'", "600 7 3 Win 10 20 [('Ann' 'ann1' 1 [4] Default)]")]
    [InlineData("173 1 44 2 44 4 44 3", "[0:Disconnected 3:Left]")]
    [InlineData("175 ' 4 ,+2,-1,9'", "[(4 2 -1)]")]
    [InlineData("189 3", "True")]
    [InlineData("193 'x,1,1,0,1,2,junk'", "(0 1 Shop 0 AlreadyOwned Pack [])")]
    [InlineData("195 '1,2,3*1,x,2,3'", "[(1 'x' 2 3)]")]
    [InlineData("218 5 200", "[5 63]")]
    [InlineData("238 3 2 'Hi'", "3 2 ''")]
    public void Odd_but_tolerable_frames_are_read(string frame, string values) =>
        Assert.Equal(values, Values(Server.BaseMessage.Parse(Bytes(frame))!));

    [Fact]
    public void Malformed_frames_fail_with_a_report_that_shows_them()
    {
        string[] frames =
        [
            "4 2 1 'abc'", "4 2 1 'abc*' 4", "6 255", "20 'a,1,' 2 ',2*'", "21", "28 'a*1*2'", "30 'abc'", "33 'a*'",
            "37 1 1 1", "38 'Bob,77,' 2 ',Ā'", "43", "43 '1,'", "46 '1,2,3,4,5,6,7,8,9'", "47 3 5", "56 '4*2,4*1'", "83 '1,2,x,3,p'", "88 '1'", "90 3", "103 1 4",
            "112 27", "150 1 3 1 5", "150 1 3 2", "162 8", "171 '60'", "171 '6,' 1 1 1 1 1 '(a,b)'", "173 1 44", "175 '4,2'", "181 1",
            "189", "193 '12,1,1,0,5,2,1,34,1,1'", "194 '99999999999'", "196 '1,0,3,256,0,,'", "196 '1,0,3,0,0,,1|2'", "206 2", "234 3 'a'",
            "224 '1,2,3,4,5,6,7,8,9,10,11,12,13,14,15'", "230",
        ];

        Assert.All(frames.Select(Bytes), frame => Assert.Matches(
            $@"^Message {frame[0]}: .*\({Convert.ToHexString(frame)}\)$",
            Assert.Throws<NetworkMessageParseException>(() => Server.BaseMessage.Parse(frame)).Message));
    }

    [Theory, InlineData("90 3 1", "5A0301"), InlineData("233 'SECRET,' 1", "ReferralCodesMessage")]
    [InlineData("27 '1*1*Psst'", "FriendMessage")]
    public void A_message_shows_its_bytes_unless_they_are_secret(string frame, string shown) =>
        Assert.Equal(shown, $"{Server.BaseMessage.Parse(Bytes(frame))}");

    [Fact]
    public void A_zero_in_the_payload_is_refused_before_it_can_end_the_frame() =>
        Assert.Throws<InvalidOperationException>(new Server.UserVotedMessage { VoteCount = 0 }.Serialize);

    [Fact]
    public void Mutated_frames_are_read_or_refused_and_nothing_else()
    {
        var (random, examples) = (new Random(1), ExampleFrames.ToList());
        for (var round = 0; round < 30_000; round++)
        {
            var frame = examples[round % examples.Count].ToList();
            frame[random.Next(frame.Count)] = random.Next(2) == 0 ? (byte)random.Next(1, 256) : ",*|(-9"u8[random.Next(6)];
            if (random.Next(3) == 0 && frame.Count > 1) frame.RemoveAt(random.Next(frame.Count));
            Assert.True(Record.Exception(() => Server.BaseMessage.Parse([.. frame])) is null or NetworkMessageParseException,
                string.Join(' ', frame));
            Assert.True(
                Record.Exception(() => Client.BaseMessage.Parse([.. frame], TestKey.Private)) is null or NetworkMessageParseException);
        }
    }
}
