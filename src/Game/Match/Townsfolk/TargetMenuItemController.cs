using static Hollowmere.Game.TargetEventType;

namespace Hollowmere.Game;

/// <summary>One row of the townsfolk, with the buttons that matter now. The rest unfold beside it.</summary>
public sealed partial class TargetMenuItemController : MatchPanel
{
    const int MostVoteMarks = 4;

    static readonly (PlayerTag Tag, string Icon)[] ShownTags =
    [
        (PlayerTag.Disconnected, "tag-left"), (PlayerTag.Revealed, "ability-reveal"), (PlayerTag.Necronomicon, "tag-book"),
        (PlayerTag.GoalTarget, "tag-goal"), (PlayerTag.GuardianAngelProtection, "ability-bless"), (PlayerTag.Lover, "tag-lover"),
        (PlayerTag.VIP, "tag-vip"), (PlayerTag.Traitor, "tag-traitor"), (PlayerTag.YoungestVampire, "ability-bite"),
        (PlayerTag.Infected, "ability-infect"), (PlayerTag.Blackmailed, "ability-silence"), (PlayerTag.Hexed, "ability-hex"),
        (PlayerTag.Doused, "ability-douse"), (PlayerTag.Poisoned, "ability-poison"), (PlayerTag.TrapBeingBuilt, "ability-dismantle"),
        (PlayerTag.TrapReady, "role-trapper"), (PlayerTag.TrapSet, "ability-trap"), (PlayerTag.Rotten, "skull"),
    ];

    readonly (TargetEventType Action, Button Button)[] buttons;

    public TargetMenuItemController(Target target, Signal<TargetEvent> onTargetEvent, Action<TargetMenuItemController> activate)
    {
        InitializeComponent();
        Target = target;
        buttons =
        [
            (Vote, VoteButton), (CancelVote, CancelVoteButton), (Ability, AbilityButton), (CancelAbility, CancelAbilityButton),
            (Whisper, WhisperButton),
        ];
        foreach (var (action, button) in buttons)
        {
            button.Click += (_, _) =>
            {
                PassKeyboardOn(button);
                onTargetEvent.Raise(new(action, Player));
            };
        }
        ActivationButton.Click += (_, _) => activate(this);
    }

    public Target Target { get; }

    public bool IsSelected { set => Strip.BorderThickness = new(value ? 1 : 0); }

    /// <summary>The player has come here by Tab, not with the mouse.</summary>
    public bool HasKeyboard => ActivationButton.Classes.Contains(":focus-visible");

    Player Player => Target.Player;

    bool IsOnTrial => Match.PlayerOnTrial == Player && Player.IsAlive
        && Match.CurrentPhase is >= GameState.Phase.DefenseTransition and <= GameState.Phase.LastWords;

    public void TakeKeyboard() => ActivationButton.Focus(NavigationMethod.Tab);

    public void UpdateItem()
    {
        Strip.Classes.Set("dead", !Player.IsAlive);
        Strip.Classes.Set("chosen", Target.Offers(CancelAbility) || Target.Offers(CancelVote) || IsOnTrial);
        PositionLabel.ShowSeat(Player.Position);
        if (!Player.IsAlive) PositionLabel.Background = Palette.Brush("LockedInk");
        PlayerNameLabel.Text = NameAndRole();
        CounterLabel.Text = Player.VoteCount > MostVoteMarks ? $"{Player.VoteCount}●" : new('●', Math.Max(0, Player.VoteCount));
        ShowTags();
        ShowButtons();
        DeathDatePanel.IsVisible = !Player.IsAlive && !buttons.Any(each => each.Button.IsVisible);
        (DeathPhaseIcon.Glyph, DeathDateNumLabel.Text) =
            (Player.DeathPhase == Player.DiedByDay ? "phase-day" : "phase-night", $"{Player.DeathDate}");
    }

    /// <summary>A pressed button gives way to its opposite. Who came by Tab stays in the row; who clicked can go on typing.</summary>
    void PassKeyboardOn(Button pressed)
    {
        if (pressed.Classes.Contains(":focus-visible")) TakeKeyboard();
    }

    string NameAndRole()
    {
        var name = Markup.Defuse(Player.Name);
        if (Player.Ignored) name = $"<i>{name}</i>";
        if (Player == Match.Me) name = $"<b>{name}</b>";
        if (Target.KnownRole is not { } role) return name;
        var colours = Player.Tags.IsSet(PlayerTag.Traitor) ? Match.GetPlayerColorRole(Player.Position, Game.ActiveGameRules)! : role;
        return $"{name} <size=90%>{MatchMarkup.Coloured($"({role.Name})", colours.Color)}</size>";
    }

    void ShowTags()
    {
        var worn = ShownTags.Where(shown => Player.Tags.IsSet(shown.Tag)).ToList();
        if (worn.Select(shown => shown.Icon).SequenceEqual(TagIcons.Children.Select(icon => ((Coin)icon).Glyph))) return;
        TagIcons.Children.Clear();
        TagIcons.Children.AddRange(worn.Select(shown => new Coin
        {
            Glyph = shown.Icon, Size = 21, Background = Palette.Brush("Night"),
            [ToolTip.TipProperty] = l10n($"GUI_HUD_TAG_{(int)shown.Tag}"),
        }));
    }

    void ShowButtons()
    {
        foreach (var (action, button) in buttons) button.IsVisible = Target.Offers(action);
        var isVoting = VoteButton.IsVisible || CancelVoteButton.IsVisible;
        WhisperButton.IsVisible &= !isVoting && !AbilityButton.IsVisible && !CancelAbilityButton.IsVisible;
        if (AbilityButton.IsVisible) Label(AbilityButton, l10n(Target.VerbKey), isVoting ? Target.AbilityIcon : null);
        if (CancelAbilityButton.IsVisible)
            Label(CancelAbilityButton, l10n("GUI_HUD_UNDO"), isVoting || AbilityButton.IsVisible ? "close" : null);
    }

    /// <summary>Where two buttons share the row, one makes do with an icon.</summary>
    static void Label(Button button, string word, string? icon)
    {
        ToolTip.SetTip(button, icon is null ? null : word);
        if (icon is null) button.Content = word;
        else if ((button.Content as Icon)?.Glyph != icon) button.Content = new Icon { Glyph = icon, Size = 16 };
    }
}
