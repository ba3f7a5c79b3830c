using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Core.Tests;

/// <summary>
/// People say one thing in a thousand ways. Each opening stands here with each verdict and each ending, because single lines never show
/// where two rules get in each other's way.
/// </summary>
public class OneThingInEveryWayTests
{
    static readonly Dictionary<string, (string[] Openings, string[] Good, string[] Bad, string[] Endings)> Findings = new()
    {
        ["en"] = (
            [
                "im constable, 3 {0}", "im the constable. 3 is {0}", "constable here, checked 3, {0}", "im constable. i checked 3: {0}",
                "im constable. n2 3 {0}", "im constable. 3 came back {0}", "im constable. i was at 3s, {0}", "n1: 3 {0}, im constable",
                "constable 3 {0}", "im constable and i questioned 3 last night, {0}", "im constable. Mabel - {0}",
                "im constable. 3 hes {0}", "3 is {0}. im the constable btw",
            ],
            ["inno", "not evil", "nothing sus", "ok", "no killer", "less sus", "not a bad guy", "clean af"],
            ["sus", "not innocent", "no townie", "a liar", "mafia lol", "the killer", "not ok", "suspicous"],
            [
                "", "!!", " thanks", " night 1", ". 4 is quiet", ". ill check 4 tonight", ". 4 your role?", ". we need to find the mafia",
                ", 100%",
            ]),
        ["de"] = (
            [
                "bin wachtmeister, 3 {0}", "ich bin der wachtmeister. 3 ist {0}", "wachtmeister hier, hab 3 geprüft, {0}",
                "bin wachtmeister. hab 3 geprüft: {0}", "bin wachtmeister. n2 3 {0}", "n1: 3 {0}, bin wachtmeister",
                "bin wachtmeister. 3 hab ich überprüft der ist {0}", "ich als wachtmeister sage 3 ist {0}",
                "bin wachtmeister. Mabel: {0}",
                "bin wachtmeister. kann sagen dass 3 {0} ist", "bin wachtmeister. 2. nacht 3 {0}",
            ],
            ["unschuldig", "nicht böse", "keine mafia", "unverdächtig", "sauber", "nichts verdächtiges", "kein mörder", "stadt"],
            ["verdächtig", "böse", "nicht unschuldig", "ein lügner", "mafia", "der mörder", "kein bürger", "verdechtig"],
            ["", "!!", " danke", ". 4 ist still", ". heute nacht prüfe ich 4", ". 4 deine rolle?", " und ich bin nicht böse", ", 100%"]),
    };

    static readonly Dictionary<string, (string Claim, string[] Sentences, string[] Endings)> Harmless = new()
    {
        ["en"] = ("im constable. ",
            [
                "dont hang 3", "not 3", "hang 3 and we lose", "hanging 3 is a mistake", "why hang 3", "can we not hang 3", "hang on 3",
                "i would hang 3 but hes the doctor", "wrong guy, 3 is town", "everyone vote inno on 3", "if 3 is evil i am too",
                "healed 3, no attack", "3 was attacked and i saved him", "the mafia hit 3", "3 was too strong for the killer",
                "3 hates the mafia", "3 found the cutthroat", "3 voted for the killer", "3 is being framed", "3 thinks im evil",
                "3 wants to hang me", "3 says 4 is evil", "4 told me 3 lied", "3 is witch, doctor or cutthroat", "thx doc, 3 was nice",
                "3 voted guilty", "i didnt check 3 yet", "3 youre killing me", "the killer will go for 3", "is 3 evil?",
            ],
            ["", "!!", ". 4 is quiet", " lol", ". im not lying"]),
        ["de"] = ("bin wachtmeister. ",
            [
                "hängt 3 nicht", "nicht 3", "hängt 3 und wir verlieren", "3 hängen ist dumm", "warum 3 hängen",
                "ich würd ja 3 hängen aber 3 ist doc", "3 ist unschuldig ihr idioten", "stimmt unschuldig für 3",
                "3 geheilt, kein angriff", "3 wurde angegriffen und ich hab ihn gerettet", "die mafia wollte 3 töten",
                "3 wurde vom mörder besucht", "3 sagt 4 ist böse", "3 hat gestern gesagt dass 4 lügt", "3 will mich hängen",
                "3 ist hexe, doktor oder halsabschneider", "danke doktor, 3 war nett", "ich hab 3 noch nicht geprüft", "ist 3 böse?",
                "3 hat für den mörder gestimmt", "3 hat schuldig gestimmt", "ihr hängt den falschen, 3 ist stadt",
            ],
            ["", "!!", ". 4 ist still", " lol", ". bin kein lügner"]),
    };

    [Theory, InlineData("en"), InlineData("de")]
    public void What_accuses_nobody_hangs_nobody(string language)
    {
        var (claim, sentences, endings) = Harmless[language];
        using var town = new Listener(language);
        var misheard = from lead in new[] { "", claim }
                       from sentence in sentences
                       from ending in sentence.EndsWith('?') ? [""] : endings
                       let line = lead + sentence + ending
                       let heard = town.Hear(line)
                       where heard.Contains("Suspicion") || heard.Contains("Proof")
                       select $"{line} => {heard}";
        Assert.Empty(misheard);
    }

    [Theory, InlineData("en"), InlineData("de")]
    public void A_constables_finding_is_heard(string language)
    {
        var (openings, good, bad, endings) = Findings[language];
        using var town = new Listener(language);
        var misheard = from opening in openings
                       from verdict in good.Concat(bad)
                       from ending in endings
                       let line = string.Format(opening, verdict) + ending
                       let heard = town.Hear(line)
                       where heard != (good.Contains(verdict) ? "3 Vouch" : "3 Proof")
                       select $"{line} => {heard}";
        Assert.Empty(misheard);
    }

    sealed class Listener : IDisposable
    {
        readonly MatchRig rig;

        public Listener(string language)
        {
            rig = MatchRig.Cast([Sheriff, Doctor, Godfather, Medium], setup => setup with { BotLines = BotLines.Load(language) });
            rig.Match.Village.Seats[2].Name = "Mabel Thatcher";
        }

        public string Hear(string line) => string.Join(", ", Understanding.Of(line, rig.Match.Village.Seats[0], rig.Match.Village)
            .Where(remark => remark.IsVerdict).Select(remark => $"{remark.About!.Position + 1} {remark.Gist}"));

        public void Dispose() => rig.Dispose();
    }
}
