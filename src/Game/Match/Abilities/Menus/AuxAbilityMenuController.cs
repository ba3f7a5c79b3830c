namespace Hollowmere.Game;

/// <summary>A menu that completes a choice of target. A role has the one that its <see cref="Role.AuxAbilityMenu"/> names.</summary>
public abstract class AuxAbilityMenuController(int columns, string icon = "target1")
    : AbilityMenu(Me.CurrentRole!.Icons.GetValueOrDefault(icon), columns)
{
    /// <summary>The line, and whether the chat log gets it too.</summary>
    public Signal<string, bool> OnChatFeedback { get; } = new();

    /// <summary>The player has given the ability up.</summary>
    public Signal OnCanceled { get; } = new();

    /// <summary>The first target.</summary>
    public Signal<Player> OnConfirmed { get; } = new();

    /// <summary>The menu tells the server the target itself, together with what will be done to it.</summary>
    public virtual bool SendsTarget => false;

    /// <summary>The menu words its own confirmation.</summary>
    public virtual bool HasCustomChatFeedback => false;

    /// <summary>What has been decided besides the target, as the ending of the key of its line: see <see cref="ChoiceFeedback"/>.</summary>
    public virtual string? ChoiceVariant => null;

    /// <summary>An earlier choice is given up for this one.</summary>
    public bool HadPreviousTarget { get; set; }

    /// <summary>Whom the player has chosen in the list; until then, the player.</summary>
    protected Player FirstTarget { get; private set; } = Me;

    protected (string, object?) TargetName => ("name", MatchMarkup.ShownName(FirstTarget));

    public void SetTarget(Player player)
    {
        FirstTarget = player;
        EscapeWarning.IsVisible = false;
        Fill();
    }

    /// <summary>
    /// Closes the choice of a second target who has left town while the menu was open, picked or not, unless the role may still choose
    /// them.
    /// </summary>
    public void LetGoOf(Player gone)
    {
        if (Choices.Items.OfType<ListBoxItem>().FirstOrDefault(item => item.Tag == gone) is not { } choice || Me.CanTarget(Match, gone)) return;
        choice.IsEnabled = false;
        if (Choices.SelectedItem != choice) return;
        Choices.SelectedItem = null;
        // Tab leads to the choice that was picked, or else to the first.
        KeyboardNavigation.SetTabOnceActiveElement(Choices, null);
    }

    public override void Show()
    {
        base.Show();
        Greet();
    }

    /// <summary>Builds the menu anew for <see cref="FirstTarget"/>.</summary>
    protected abstract void Fill();

    protected virtual void Greet() => FocusChoices();

    /// <summary>An Escape pressed in the chat may not be meant for the menu, so the first one only says what a second would cost.</summary>
    protected override bool HandleEscape()
    {
        if (!IsShown || IsKeyboardFocusWithin || EscapeWarning.IsVisible) return base.HandleEscape();
        EscapeWarning.IsVisible = true;
        return true;
    }

    protected override void HandleClose() => OnCanceled.Raise();

    /// <summary>
    /// Offers everybody whom the role's rule for a second target allows, but the first target only where it may be chosen twice. If that
    /// leaves nobody, there is nothing to confirm.
    /// </summary>
    protected void OfferSecondTargets()
    {
        Offer(
            Match.Players.Where(player => Me.CanTarget(Match, player)
                && (player != FirstTarget || Me.RoleHas(RoleTag.TargetCanTargetSelf))),
            player => new SecondaryTargetListItem(player));
        ConfirmButton.IsEnabled = false;
    }

    protected override void HandlePicked() => ConfirmButton.IsEnabled = Picked is not null;
}
