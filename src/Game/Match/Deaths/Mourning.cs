using static Hollowmere.Game.MatchPanel;

namespace Hollowmere.Game;

/// <summary>
/// Tells each death: the stone, the will, the killer's note, the role. The server waits just as long. Where it does not, the next one
/// waits its turn, if need be until the town has begun to accuse. But what comes in one breath (a player who comes back hears the whole
/// match at once, and so does a window that has stood still) is past: it is only written down, so that the stage never lags behind.
/// </summary>
public sealed class Mourning(Panel stage, MatchChat chat, HeaderMessageController header) : MatchListener
{
    const double HeadlineSeconds = Server.TellLastWillMessage.HeadlineSeconds, CauseSeconds = 4, WillCutShort = 0.75;

    /// <summary>In a frame longer than this the window has stood still, and the town has gone on.</summary>
    const double StandstillSeconds = 4;

    const string DayMusic = "Sound/Game/DayMusic";

    readonly Queue<(Player Player, IEnumerable<Wait> Telling)> waiting = [];
    Player? mourned;
    Routine? telling;
    long begunInFrame;
    bool areCausesLogged, isRoleLogged;

    protected override void Start()
    {
        Listen(Game.OnPlayerLynched, player => Begin(player, TellPlayerLynched(player)));
        Listen(Game.OnPlayerDied, player =>
        {
            if (player.DeathInfo is { WasLynched: false }) Begin(player, TellPlayerFound(player));
            else if (player != mourned && waiting.All(next => next.Player != player)) Begin(player, TellLastWillDeathNoteRole(player, 0));
        });
        Listen(Game.OnDiscussion, () =>
        {
            if (waiting.Count == 0) Finish();
        });
        Listen(Game.OnVoting, _ => FinishAll());
        Listen(Game.OnNight, _ => FinishAll());
        Listen(Game.OnGameOver, (_, _) => FinishAll());
    }

    void Begin(Player player, IEnumerable<Wait> steps)
    {
        if (begunInFrame == Clock.Frame || Clock.Delta > StandstillSeconds) FinishAll();
        waiting.Enqueue((player, steps));
        if (mourned is null) TellNext();
    }

    void TellNext()
    {
        if (!waiting.TryDequeue(out var next)) return;
        mourned = next.Player;
        begunInFrame = Clock.Frame;
        areCausesLogged = isRoleLogged = false;
        telling = Run(next.Telling);
    }

    /// <summary>Ends the mourning at once. The deaths that still wait to be told are only written down.</summary>
    void FinishAll()
    {
        Finish();
        while (waiting.Count > 0)
        {
            TellNext();
            Finish();
        }
    }

    IEnumerable<Wait> TellPlayerFound(Player player)
    {
        // On a bad line the last dead are told when the day has music of its own.
        if (Match.CurrentPhase < GameState.Phase.Discussion && !AudioController.IsMusicPlaying(DayMusic))
        {
            AudioController.StopMusic();
            AudioController.PlayMusic(DayMusic, loop: true);
        }
        chat.Tell("GUI_XDIED_LAST_NIGHT", ("name", MatchMarkup.SeatName(player)));
        yield return Wait.For(TellLastWillDeathNoteRole(player, Seconds(Timings.NoticeWhoDied)));
    }

    IEnumerable<Wait> TellPlayerLynched(Player player)
    {
        var seconds = Seconds(Timings.Execute) + (Services.CharacterService.GetCharacterData(player)?.ExtraDeathAnimationTime ?? 0);
        var farewell = l10n("GUI_LYNCH_USER_MAY_GOD_HAVE_MERCY_X", ("name", MatchMarkup.ShownName(player, "red")));
        header.ShowMessage(farewell, seconds, interrupt: true);
        yield return Wait.Seconds(seconds);
        yield return Wait.Until(() => player.DeathInfo is not null);
        yield return Wait.For(TellLastWillDeathNoteRole(player, 0));
    }

    // Will and note come in messages of their own after the death, so they are looked at only when their turn has come.
    IEnumerable<Wait> TellLastWillDeathNoteRole(Player player, double delay)
    {
        var stone = Put(new WhoDiedAndHowController(player));
        yield return Wait.Seconds(Math.Min(delay, CauseSeconds));
        LogCauses(player);
        if (delay > CauseSeconds) yield return Wait.Seconds(delay - CauseSeconds);
        yield return Wait.For(TellLastWill(player, stone));
        if (player.DeathNote != "")
        {
            Headline("GUI_FOUND_DEATH_NOTE");
            yield return Wait.Seconds(HeadlineSeconds);
            yield return Wait.For(Hang(HangingPaper.Note(player), stone, Seconds(Timings.NoticeDeathNote) - HeadlineSeconds));
        }
        stone.StepAside(false);
        stone.ShowRole();
        LogRole(player);
        yield return Wait.Seconds(Seconds(Timings.NoticeRoleReveal));
        yield return Wait.For(stone.Sink());
        Finish();
        TellNext();
    }

    IEnumerable<Wait> TellLastWill(Player player, WhoDiedAndHowController stone)
    {
        var isReadable = player is { LastWill: not "", IsRoleKnown: true, LastWillCoveredInBlood: false };
        var key = isReadable ? "GUI_FOUND_WILL"
            : !player.LastWillCoveredInBlood ? "GUI_FOUND_NO_WILL"
            : player.LastWill != "" && Match.Me?.IsJanitor == true ? "GUI_FOUND_BLOOD_COVERED_WILL_JANITOR"
            : "GUI_FOUND_BLOOD_COVERED_WILL";
        Headline(key);
        if (!isReadable) chat.Tell(key);
        yield return player.LastWillCoveredInBlood
            ? Wait.For(Hang(HangingPaper.Will(player), stone, HeadlineSeconds))
            : Wait.Seconds(HeadlineSeconds);
        if (isReadable) yield return Wait.For(Hang(HangingPaper.Will(player), stone, Seconds(Timings.NoticeLastWill) - WillCutShort));
    }

    IEnumerable<Wait> Hang(HangingPaper paper, WhoDiedAndHowController stone, double seconds)
    {
        stone.StepAside(true);
        Put(paper);
        yield return Wait.Seconds(Math.Max(0, seconds));
        paper.Lift();
    }

    void Finish()
    {
        if (mourned is not { } player) return;
        mourned = null;
        telling?.Stop();
        stage.Children.Clear();
        if (player.DeathInfo is null) return;
        LogCauses(player);
        LogRole(player);
        Game.SetPlayerInGraveyard(player, true);
    }

    void LogCauses(Player player)
    {
        if (areCausesLogged || player.WasLynched) return;
        areCausesLogged = true;
        for (var index = 0; index < player.DeathInfo!.How.Count; index++)
            chat.Log.Lines.AddMessage(Obituary.Cause(player, index), l10nStyle(Obituary.CauseKey(player, index)));
    }

    void LogRole(Player player)
    {
        if (!isRoleLogged) chat.Log.Lines.AddMessage(Obituary.Role(player));
        isRoleLogged = true;
    }

    void Headline(string key) => header.ShowMessage(l10n(key), HeadlineSeconds, interrupt: true);

    T Put<T>(T piece) where T : Control
    {
        stage.Children.Add(piece);
        return piece;
    }
}
