using Mark = Hollowmere.Game.CastMember.Mark;

namespace Hollowmere.Game;

/// <summary>The player's puppet and pet in the middle of the stage, and the others around them, the winners nearest.</summary>
public sealed class EndGameSkinsController : UIController
{
    const double CueSeconds = 0.03;

    // The player's own mark comes first.
    static readonly Mark[] WholeCast =
    [
        new(640, 586, 1.12), .. Pairs(586, 0.92, 128, 226, 324), .. Pairs(386, 0.8, 49, 147, 245, 343),
    ];
    static readonly Mark[] BetweenCurtains = [new(640, 470, 1.2), .. Pairs(446, 0.85, 86, 160), .. Pairs(392, 0.72, 50, 122)];
    static readonly Mark[] UnderMedal = [new(640, 622, 1.35), .. Pairs(566, 0.95, 170, 265)];

    readonly Outcome outcome = new(Services);
    readonly Canvas boards = new();
    readonly List<(CastMember Puppet, bool HasWon)> others = [];
    CastMember? me, pet;

    public EndGameSkinsController() => Content = boards;

    public void TakePlaces(EndGameView view)
    {
        if (view == EndGameView.Splash)
        {
            DisplayCharacterAndPet();
            return;
        }
        foreach (var puppet in boards.Children.Cast<CastMember>()) puppet.Exit();
        var isEverybody = view == EndGameView.GameResults;
        var marks = isEverybody ? WholeCast : view == EndGameView.RankUp ? UnderMedal : BetweenCurtains;
        me?.Enter(marks[0], 0, isEverybody);
        var petAside = me?.Box == CastMember.Fallen ? 70 : 48;
        pet?.Enter(new(marks[0].X + petAside * marks[0].Scale, marks[0].Y + 2, 0.42 * marks[0].Scale), CueSeconds);
        var called = others.Where(other => isEverybody || other.HasWon).Zip(marks.Skip(1));
        foreach (var (cue, (other, mark)) in called.Index()) other.Puppet.Enter(mark, cue * CueSeconds, isEverybody);
    }

    static IEnumerable<Mark> Pairs(double y, double scale, params int[] fromMiddle) =>
        fromMiddle.SelectMany(x => new Mark[] { new(640 - x, y, scale), new(640 + x, y, scale) });

    // The movies are fetched while the splash plays.
    void DisplayCharacterAndPet()
    {
        foreach (var member in outcome.Data.PartyMemberList.OrderByDescending(outcome.HasWon).ThenBy(member => member.Position))
        {
            if (outcome.PlayerOf(member) is not { } player) continue;
            if (Services.CustomizationService.GetCharacterData(player.CharacterId) is not { } character) continue;
            var isMe = outcome.IsMe(member);
            var puppet = isMe && !player.IsAlive ? Add(character.DeathPoseFile, CastMember.Fallen, isMoving: true)
                : Add(character.PreviewFile, CastMember.Standing, isMoving: isMe);
            puppet.Introduce(member.OriginalName, outcome.ColoredName(member.FinalRoleId), player.HasWon, isMe);
            if (isMe) (me, pet) = (puppet, PetOf(player));
            else others.Add((puppet, player.HasWon));
        }
    }

    CastMember? PetOf(Player player)
    {
        if (Services.UserService.Settings.HidePetsEnabled || player.PetId < 0) return null;
        if (Services.CustomizationService.GetPetData(player.PetId) is not { } kind) return null;
        var isMourning = !player.IsAlive && kind.UseEndGameMourningPose;
        return Add(isMourning ? kind.MourningPoseFile : kind.PreviewFile, CastMember.Pet, isMoving: true);
    }

    CastMember Add(string file, Size box, bool isMoving)
    {
        var puppet = new CastMember(file, box, isMoving) { IsVisible = false };
        boards.Children.Add(puppet);
        return puppet;
    }
}
