using static Hollowmere.Game.TargetEventType;

namespace Hollowmere.Game;

/// <summary>One row of the townsfolk or the graves, with the buttons that matter now. The rest unfold beside it.</summary>
public sealed partial class TargetMenuItemController : MatchPanel
{
    /// <summary>How many letters of name and role fit beside a button with its word. Marks take the room of some.</summary>
    const int RoomyRow = 23, LettersOfATag = 3, LettersOfATrial = 8;

    readonly (TargetEventType Action, Button Button)[] buttons;

    bool isSelected, hasShared;

    /// <param name="hasButtons">The graveyard's rows have none.</param>
    public TargetMenuItemController(Target target, ActionPanelController actionPanel, bool hasButtons)
    {
        InitializeComponent();
        (Target, HasButtons) = (target, hasButtons);
        buttons =
        [
            (Vote, VoteButton), (CancelVote, CancelVoteButton), (Ability, AbilityButton), (CancelAbility, CancelAbilityButton),
            (Whisper, WhisperButton),
        ];
        foreach (var (action, button) in buttons) button.Click += (_, _) => actionPanel.OnTargetEvent.Raise(new(action, Player));
        this.StandsFor(Player.Name);
        ActivationButton.Click += (_, _) => actionPanel.Select(isSelected ? null : this);
    }

    public Target Target { get; }

    public PlayerTagIconDictionary TagIcons { get; set; } = [];

    /// <summary>In a crowded graveyard a row keeps to one line.</summary>
    public bool IsBrief { get; set; }

    bool HasButtons { get; }

    Player Player => Target.Player;

    bool IsOnTrial => Match.PlayerOnTrial == Player && Player.IsAlive && !Match.IsAccusedPardoned
        && Match.CurrentPhase is >= GameState.Phase.DefenseTransition and <= GameState.Phase.LastWords and not GameState.Phase.Innocent;

    public void SetSelected(bool selected)
    {
        isSelected = selected;
        SelectedMark.IsVisible = selected;
        ShowName();
    }

    public void UpdateItem()
    {
        PlayerNameLabel.Classes.Set("brief", IsBrief);
        PlayerNameLabel.Wraps = !IsBrief;
        Strip.Classes.Set("dead", !Player.IsAlive);
        Strip.Classes.Set("chosen", HasButtons && (Target.Offers(CancelAbility) || Target.Offers(CancelVote)));
        Strip.Classes.Set("accused", IsOnTrial);
        PositionLabel.ShowSeat(Player.Position);
        if (!Player.IsAlive) PositionLabel.Background = Palette.Brush("LockedInk");
        (CounterLabel.IsVisible, CounterLabel.Text) = (Player.VoteCount > 0, $"{Player.VoteCount}");
        DeathDatePanel.IsVisible = !Player.IsAlive;
        (DeathPhaseIcon.Glyph, DeathDateNumLabel.Text) =
            (Player.DeathPhase == Player.DiedByDay ? "phase-day" : "phase-night", $"{Player.DeathDate}");
        ActivationButton.IsEnabled = ActionPanelController.Actions.Any(Target.Offers);
        MoreMark.IsVisible = ActivationButton.IsEnabled && !IsBrief;
        ShowName();
        ShowTags();
        var letters = Player.Name.Length + (Target.KnownRole is { } role && !IsMobilePlatform ? role.Name.Length + 3 : 0)
            + LettersOfATag * TagIconsPanel.Children.Count + (IsOnTrial ? LettersOfATrial : 0);
        var isCrowded = letters > RoomyRow;
        (OnTrialLabel.IsVisible, OnTrialCoin.IsVisible) = (IsOnTrial && !isCrowded, IsOnTrial && isCrowded);
        ShowButtons(isCrowded && !IsMobilePlatform);
    }

    /// <summary>On the phone the role has a line of its own, and in a crowded graveyard a place that no name can take.</summary>
    void ShowName()
    {
        var role = Target.KnownRole;
        var name = Markup.Defuse(Player.Name);
        if (Player.Ignored) name = $"<i>{name}</i>";
        if (Player == Match.Me) name = $"<b>{name}</b>";
        if (isSelected && IsMobilePlatform) name = $"<u>{name}</u>";
        var colours = Player.Tags.IsSet(PlayerTag.Traitor) ? Match.GetTraitorColorRole(Game.ActiveGameRules) : role;
        var known = role is null ? ""
            : MatchMarkup.Coloured(IsMobilePlatform ? role.Name : $"({role.Name.Replace(' ', '\u00A0')})", colours!.Color);
        RoleNameLabel.IsVisible = role is not null && (IsMobilePlatform || IsBrief);
        if (RoleNameLabel.IsVisible) RoleNameLabel.Text = known;
        else name = $"{name} {known}".TrimEnd();
        PlayerNameLabel.Text = name;
        PlayerNameLabel.Foreground = Palette.Brush(Player.IsAlive || !HasButtons ? "Ink" : "Faded");
    }

    void ShowTags()
    {
        var worn = TagIcons.Of(Player).ToList();
        if (worn.Select(shown => shown.Value).SequenceEqual(TagIconsPanel.Children.Select(icon => ((Coin)icon).Glyph))) return;
        TagIconsPanel.Children.Clear();
        TagIconsPanel.Children.AddRange(worn.Select(shown => new Coin
        {
            Glyph = shown.Value, Size = 19, Background = Palette.Brush("Night"),
            [ToolTip.TipProperty] = l10n($"GUI_HUD_TAG_{(int)shown.Key}"),
        }));
    }

    void ShowButtons(bool isCrowded)
    {
        foreach (var (action, button) in buttons) button.IsVisible = HasButtons && Target.Offers(action);
        var count = CountDeeds();
        WhisperButton.IsVisible &= count == 0;
        // It stands where "Vote" does: as a trial begins or has come to nothing, a press that comes a moment late was or will be for that.
        WhisperButton.IsEnabled = Match is { CurrentPhase: not GameState.Phase.DefenseTransition, IsAccusedPardoned: false };
        Label(WhisperButton, l10n("GUI_HUD_WHISPER"), isCrowded ? "setting-talk" : null, isCrowded);
        hasShared &= count > 0;
        if (count == 0) return;
        // Buttons that share the row make do with their icons, or on the phone, which has no hints, with their words. When the vote goes, the
        // other does not grow into its place, where a late click would take back the day's choice.
        hasShared = count > 1 || (hasShared && !Match.InNightAbilityPhase());
        var isCompact = hasShared && !IsMobilePlatform;
        var abilityIcon = hasShared && IsMobilePlatform ? null : Target.AbilityIcon;
        Label(AbilityButton, l10n(Target.VerbKey), abilityIcon, isCompact);
        Label(CancelAbilityButton, l10n("GUI_CANCEL"), isCompact && AbilityButton.IsVisible ? "close" : abilityIcon, isCompact);
        Label(VoteButton, l10n("GUI_HUD_VOTE"), isCompact ? "phase-voting" : null, isCompact);
        Label(CancelVoteButton, l10n("GUI_CANCEL"), isCompact ? "phase-voting" : null, isCompact);
    }

    int CountDeeds() => buttons.Count(each => each.Button.IsVisible && each.Action != Whisper);

    static void Label(Button button, string word, string? glyph, bool isCompact)
    {
        if (!button.IsVisible) return;
        button.Content ??= new StackPanel { Orientation = Orientation.Horizontal, Spacing = 4, Children = { new Icon(), new TextBlock() } };
        if (button.Content is not Panel { Children: [Icon icon, TextBlock label] }) return;
        (icon.Glyph, icon.IsVisible) = (glyph, glyph is not null);
        (label.Text, label.IsVisible) = (word, !isCompact || glyph is null);
        ToolTip.SetTip(button, isCompact ? word : null);
    }
}
