/*
 * Plays the client through typing, clicks and passing time: once from login to the end of a match
 * and home, and once through a line cut in the middle of a trial. The first test gathers evidence
 * as it goes (messages sent, captioned pictures, blemishes, weak references to scenes) and judges
 * most of it at the end. Moments supplies the captions: game events put them in a queue, which the
 * callback given to PlayToTheEnd empties.
 */
namespace Hollowmere.Game.Tests;

/// <summary>From the gate through a match against the practice town and home again, by typing and clicking alone.</summary>
public class WholeMatchTests
{
    /// <summary>A match in which the player has a night's work and lives to judge. When the bots change, another may be needed.</summary>
    const int Seed = 1;

    [AvaloniaFact]
    public void A_newcomer_plays_a_match_to_its_end_and_is_home_again()
    {
        using var r = new Rehearsal(Seed);
        // Overhear has to come before the first screen, or early messages would be missed. The
        // references in left are weak so that the list itself keeps no scene alive.
        var (heard, strip, blemishes, left) = (r.Overhear(), new PictureStrip(r), new HashSet<string>(), new List<WeakReference>());

        Look(r.Open().Type("UsernameField", "Maren").Type("PasswordField", Rehearsal.Password));
        Look(r.Click("LoginButton").UntilScene(Scene.Home));
        Look(r.Join(GameModeIds.Classic));
        Look(r.TakeName("Oda"));
        // Subscribes before play begins, so that the first dawn and the first death are caught.
        var (moments, frames) = (Moments(r), 0);
        Look(r.PlayToTheEnd(frameSeconds: 1, watch: () =>
        {
            // Looks on calls 0, 10, 20 and so on. As a moving look it adds nothing to left, which
            // would otherwise fill with the same scene.
            if (frames++ % 10 == 0) Look(r, isMoving: true);
            while (moments.TryDequeue(out var moment)) strip.Add(moment);
        }));
        Assert.True(r.Sees("Oda"));
        Look(r.GoHome());
        // Six still looks precede this line. The count keeps the next check from passing on a list
        // that is nearly empty.
        Assert.True(left.Count >= 5);
        // The last reference is left out because that scene is still on stage.
        r.UntilForgotten(left[..^1]);

        // The bots seldom pardon.
        r.Seat().FirstDay().Defense().Judgement().Hear(new Server.TrialNotGuiltyMessage { InnocentVoteCount = 8, GuiltyVoteCount = 5 });
        Look(r.Pass(1.5, frameSeconds: 0.5));
        strip.Add("A pardon, prompted in another match");
        strip.Save("Roads/DayAndNight");

        // Turned into text so that a failure prints the offending lines.
        Assert.Empty(r.Lines.Where(line => line.Level >= LogLevel.Warning).Select(line => line.ToString()));
        Assert.True(blemishes.Count == 0, string.Join("\n", blemishes));
        Assert.Superset(new HashSet<Type>
        {
            typeof(Client.SendLastWillMessage), typeof(Client.NightTargetMessage),
            typeof(Client.VoteTargetMessage), typeof(Client.VoteGuiltyMessage),
        }, heard.Select(message => message.GetType()).ToHashSet());
        // Other captions may come or not. "Night falls" is queued from the second night on, so the
        // match has to last that long.
        Assert.Superset(
            new HashSet<string> { "A death in the morning", "A trial", "An execution", "Night falls" }, strip.Captions.ToHashSet());

        void Look(Rehearsal screen, bool isMoving = false)
        {
            blemishes.UnionWith(screen.Blemishes(isMoving));
            if (!isMoving) left.Add(new(screen.Window.Theatre.Scenes.Scenes.Last()));
        }
    }

    [AvaloniaFact]
    public void Whoever_comes_back_finds_the_town_as_it_stands()
    {
        using var r = new Rehearsal(Seed);
        Account? player = null;
        // Keeps the account of the first visitor heard and ignores later ones. CutLine needs it,
        // so something must have been heard by the time of the trial.
        r.LogIn().Town.Backstage.OnHeard.Listen((visitor, _) => player ??= visitor.Account);
        r.Join(GameModeIds.Classic).Until(() => Match().CurrentPhase == GameState.Phase.Defense, within: 900, frameSeconds: 2);

        // The will outlasts the line, though the new client would write this one in its place on a first day.
        r.Settings.SetString(UserSettings.WILL_TEMPLATE_KEY_PREFIX + Match().Me!.CurrentRole!.Id, "I am %name%.");
        // Differs from the template set above, so finding it later shows that the sealed will came
        // back. The umlauts show that letters beyond ASCII survive the trip.
        r.Click("LastWillButton").Settle().Type("Input", "Geprüft: Müller").Click("SealButton").Settle();

        r.Town.Backstage.CutLine(player!);
        r.UntilScene(Scene.Login).Press(Key.Enter)
            .Type("UsernameField", "Maren").Type("PasswordField", Rehearsal.Password).Press(Key.Enter);
        r.UntilScene(Scene.Game);
        // The way back leads straight into the running match, not through the lobby scene.
        Assert.False(r.IsShowing(Scene.PreGame));

        var living = r.Pass(8, frameSeconds: 0.5).Find<GameSceneWorldController>().Households.Where(home => home.Player.IsAlive);
        // The query runs only here, after the eight seconds have passed. Each living player must
        // have a visible body.
        Assert.Equal(Match().Players.Count(each => each.IsAlive), living.Count(home => home.Character.IsBodyVisible));
        Assert.Empty(r.Picture("Roads/Rejoined").Errors);
        var lines = r.Find<MatchChat>().Box.Messages.Select(line => line.PlainText).ToList();
        Assert.Contains(lines, line => line.Contains("Welcome back"));
        // The will is expected in the line directly after its heading.
        Assert.Contains("Geprüft: Müller", lines[lines.FindIndex(line => line.Contains("Your will")) + 1]);

        // Asks the service each time, so that the checks after the return read the state that is
        // active then.
        GameState Match() => r.Services.GameService.ActiveGameState;
    }

    /// <summary>Fills with the caption of each moment that is worth a picture, when it is first on stage.</summary>
    static Queue<string> Moments(Rehearsal r)
    {
        var (game, due, seen) = (r.Services.GameService, new Queue<string>(), new HashSet<string>());
        game.OnDayTransition.Listen(_ => Soon(2, "Dawn"));
        game.OnPlayerDied.Listen(player => Soon(3, player.WasLynched ? "An execution" : "A death in the morning"));
        game.OnDiscussion.Listen(() => Soon(12, "Discussion"));
        game.OnVoting.Listen(_ => Soon(6, "Voting"));
        game.OnStartDefense.Listen(() => Soon(6, "A trial"));
        game.OnStartJudgement.Listen(() => Soon(8, "Judgement"));
        game.Heard<Server.TrialGuiltyMessage>().Listen(_ => Soon(2, "Last words"));
        game.OnNightTransition.Listen(night => Soon(2, night > 1 ? "Night falls" : null));
        game.OnNight.Listen(night => Soon(5, night > 1 ? "Night" : null));
        game.OnGameOver.Listen((_, _) => Soon(3, "The end"));
        return due;

        void Soon(double seconds, string? caption)
        {
            // The null test comes first, so a skipped night is not marked as seen. Night 1 gives
            // null and nothing happens, night 2 queues "Night falls" after 2 seconds, and on night
            // 3 Add returns false.
            if (caption is not null && seen.Add(caption)) r.Clock.After(seconds, () => due.Enqueue(caption));
        }
    }
}
