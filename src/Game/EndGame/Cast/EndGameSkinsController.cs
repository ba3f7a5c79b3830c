/*
 * Creates the cast once and afterwards only moves it about. TakePlaces gets each new view, sends
 * everybody off and calls back those whom the view wants. The splash must come first, since it
 * fills me, pet and others; before it there is nobody to call. Each later view has its own array
 * of marks, which Call hands out in the order of others, winners first and then by seat.
 */
using Mark = Hollowmere.Game.CastMember.Mark;

namespace Hollowmere.Game;

/// <summary>
/// The player's puppet and pet in the middle of the stage, and the others around them, the winners nearest.
/// While the chat is shown, only the other winners stay.
/// </summary>
public sealed class EndGameSkinsController : UIController
{
    const double CueSeconds = 0.03, PetAside = 48;

    // The player's own mark comes first.
    static readonly Mark[] WholeCast =
    [
        new(640, 578, 1.12), .. Pairs(578, 0.92, 128, 226, 324), .. Pairs(378, 0.8, 49, 147, 245, 343),
    ];
    static readonly Mark[] UnderTheMedal = [new(640, 632, 1.6), .. Pairs(592, 0.95, 170, 272), .. Pairs(540, 0.85, 122, 222, 318)];
    /// <summary>
    /// No place is kept for the player here: the whole array goes to the other winners, and the
    /// first of them stands in the middle.
    /// </summary>
    static readonly Mark[] BetweenCurtains = [new(640, 466, 0.9), .. Pairs(462, 0.85, 84, 160), .. Pairs(398, 0.72, 44, 122)];

    readonly Outcome outcome = new(Services);
    readonly Canvas boards = new();
    readonly List<(CastMember Puppet, bool HasWon)> others = [];
    CastMember? me, pet;

    public EndGameSkinsController() => Content = boards;

    public void TakePlaces(EndGameView view)
    {
        // Exit also stops an entrance that still waits for its delay, which could otherwise bring
        // a puppet into a view that has not called it.
        foreach (var puppet in boards.Children.Cast<CastMember>()) puppet.Exit();
        if (view == EndGameView.Splash) DisplayCharacterAndPet();
        if (view == EndGameView.EndGameLobby) Call(others.Where(other => other.HasWon), BetweenCurtains, withPlacards: false);
        if (view == EndGameView.RankUp) CallWithMe(others.Where(other => other.HasWon), UnderTheMedal, withPlacards: false);
        if (view == EndGameView.GameResults) CallWithMe(others, WholeCast, withPlacards: true);
    }

    void CallWithMe(IEnumerable<(CastMember Puppet, bool HasWon)> called, Mark[] marks, bool withPlacards)
    {
        var mine = marks[0];
        me?.Enter(mine, 0, withPlacards);
        // Being 2 lower than the player, the pet gets the higher ZIndex and stands in front. At
        // scale 1.6 it is 76.8 to the right, at scale 0.672.
        pet?.Enter(new(mine.X + PetAside * mine.Scale, mine.Y + 2, 0.42 * mine.Scale), CueSeconds);
        Call(called, marks[1..], withPlacards);
    }

    static void Call(IEnumerable<(CastMember Puppet, bool HasWon)> called, Mark[] marks, bool withPlacards)
    {
        var delay = 0.0;
        // Zip ends with the shorter side: where 14 marks are left, a fifteenth puppet is not
        // called and stays hidden.
        foreach (var (other, mark) in called.Zip(marks))
        {
            other.Puppet.Enter(mark, delay, withPlacards);
            delay += CueSeconds;
        }
    }

    /// <summary>
    /// Distances are given from the middle outwards, so the first called stand nearest; 128 gives x
    /// 512, then 768.
    /// </summary>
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
            // Only the player's own puppet lies fallen when dead, and only it moves; the others
            // keep their standing preview, alive or not.
            var puppet = isMe && !player.IsAlive ? Add(character.DeathPoseFile, CastMember.Fallen, isMoving: true)
                : Add(character.PreviewFile, CastMember.Standing, isMoving: isMe);
            puppet.Introduce(member.OriginalName, outcome.ColoredRoles(member), player.HasWon, isMe);
            if (!isMe) others.Add((puppet, player.HasWon));
            else
            {
                Logger.Log($"End Game Screen loading '{character.PreviewFile}'");
                (me, pet) = (puppet, PetOf(player));
            }
        }
    }

    CastMember? PetOf(Player player)
    {
        if (Services.UserService.Settings.HidePetsEnabled || player.PetId < 0) return null;
        if (Services.CustomizationService.GetPetData(player.PetId) is not { } kind) return null;
        Logger.Log($"End Game Screen loading '{kind.PreviewFile}'");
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
