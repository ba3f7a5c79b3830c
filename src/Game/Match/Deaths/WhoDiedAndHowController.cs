/*
 * Start fills the stone from the player and lets it rise; how they died fades in afterwards.
 * Mourning then drives the rest: StepAside while a paper hangs, ShowRole for the verdict, and Sink
 * before the stage is cleared. The movements share two transforms and are written as a share from
 * 0 to 1, which StandAside and Lower turn into places, sizes and opacity.
 */
namespace Hollowmere.Game;

/// <summary>The gravestone that rises from the stage floor: who died and how, and at last, when its lantern is lit, their role.</summary>
public sealed partial class WhoDiedAndHowController : MatchPanel
{
    const int MostKillerIcons = 3;

    /// <summary>Beside a paper the stone is smaller, so that its foot does not slide under the chat.</summary>
    const double Aside = 88, SizeAside = 0.83;

    readonly Player player;
    readonly ScaleTransform stoneSize = new();
    /// <summary>
    /// StandAside writes only the stone's X and Lower only its Y, so a step aside and a rise or
    /// fall can overlap without spoiling each other.
    /// </summary>
    readonly TranslateTransform stonePlace = new(), bierPlace = new();
    Routine? stepping;

    public WhoDiedAndHowController(Player player)
    {
        InitializeComponent();
        this.player = player;
        Stone.RenderTransform = new TransformGroup { Children = { stoneSize, stonePlace } };
        Bier.RenderTransform = bierPlace;
    }

    protected override void Start()
    {
        Seat.ShowSeat(player.Position);
        NameLabel.Text = player.Name;
        WhenLabel.Text = l10n(player.WasLynched ? "GUI_STONE_LYNCHED" : "GUI_STONE_DIED");
        (RoleImage.Text, RoleImage.Background, RoleImage.Mark) = ("?", Palette.Brush("Midnight"), Palette.Brush("Mist"));
        Departed.File = Services.CharacterService.GetCharacterData(player)?.Animations[ActorAnimation.Dead].FileName;
        Glow.Opacity = How.Opacity = 0;
        ShowKillers(player.DeathInfo?.How ?? []);
        Run(Rise());
    }

    public void ShowRole()
    {
        var role = player.IsRoleKnown ? player.DeadRole : null;
        var isTraitor = player.Tags.IsSet(PlayerTag.Traitor);
        // The lead line goes by whether the role is known, the rest by whether there is a role at
        // all. A traitor keeps the name and glyph of that role and changes only its colours.
        var shown = role ?? player.DeadRole;
        RoleLead.Text = l10n(role is null ? "GUI_STONE_NO_ROLE" : isTraitor ? "GUI_STONE_TRAITOR" : "GUI_STONE_ROLE",
            ("gender", Obituary.Gender(player)));
        if (shown is null) return;
        var colours = isTraitor ? Match.GetTraitorColorRole(Game.ActiveGameRules) : shown;
        RoleLabel.Text = MatchMarkup.Coloured(shown.Name, colours.OutlineColor);
        (RoleImage.Text, RoleImage.Glyph) = (null, shown.Glyph);
        (RoleImage.Background, RoleImage.Mark) = (Palette.Brush("Dusk"), colours.Brush);
        var stamp = new ScaleTransform();
        Verdict.RenderTransform = stamp;
        Run(Clock.Over(0.4, t =>
        {
            Glow.Opacity = Verdict.Opacity = t;
            stamp.ScaleX = stamp.ScaleY = 1 + Rest(t) / 2;
        }));
    }

    /// <summary>Makes room for a paper, or comes back to the middle.</summary>
    public void StepAside(bool aside)
    {
        // The present share is read back from the stone, so a step broken off halfway, at X = -44,
        // goes on from 0.5 without a jump.
        var (from, to) = (-stonePlace.X / Aside, aside ? 1 : 0);
        stepping?.Stop();
        if (from != to) stepping = Run(Clock.Over(0.4, t => StandAside(double.Lerp(from, to, Ease.Out(t)))));
    }

    /// <summary>
    /// Nothing moves until the caller runs these steps.
    /// </summary>
    public IEnumerable<Wait> Sink() => Clock.Over(0.4, t => Lower(Ease.In(t)));

    void ShowKillers(IReadOnlyList<int> how)
    {
        // Two causes are both told in full; of three, the first is told and the other two are only
        // counted.
        HowLabel.Text = player.WasLynched ? l10n("GUI_STONE_LYNCHED_HOW")
            : how.Count <= 2 ? string.Join(' ', how.Select((_, index) => Obituary.Cause(player, index)))
            : $"{Obituary.Cause(player, 0)} {l10n("GUI_ADDITIONAL_KILLERS", Obituary.Gender(player), how.Count - 1)}";
        if (player.WasLynched) HowLabel.TextAlignment = TextAlignment.Center;
        // Killers that the rules do not know are dropped before the limit is applied, so they use
        // up none of the three places.
        foreach (var killer in how.Select(Game.ActiveGameRules.Killers.GetValueOrDefault).OfType<Killer>().Take(MostKillerIcons))
            RoleIcons.Children.Add(new Coin { Size = 34, Glyph = killer.IconName, Background = killer.NameColor.ToBrush() });
    }

    void StandAside(double share)
    {
        stonePlace.X = -Aside * share;
        stoneSize.ScaleX = stoneSize.ScaleY = double.Lerp(1, SizeAside, share);
    }

    IEnumerable<Wait> Rise()
    {
        yield return Wait.For(Clock.Over(0.6, t => Lower(Rest(t))));
        // The cause of a night death is fully shown after 0.6 + 0.8 + 0.4 = 1.8 seconds, that of a
        // lynching after 1.
        yield return Wait.Seconds(player.WasLynched ? 0 : 0.8);
        yield return Wait.For(Clock.Over(0.4, t => How.Opacity = t));
    }

    /// <summary>
    /// At share 1 the stone is 640 below its place and the veil is clear; at 0 it stands and the
    /// veil is full.
    /// </summary>
    void Lower(double share) =>
        (stonePlace.Y, bierPlace.Y, Veil.Opacity) = (Math.Round(640 * share), Math.Round(240 * share), 1 - share);

    static double Rest(double share) => 1 - Ease.Out(share);
}
