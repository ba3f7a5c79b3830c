/*
 * Puts a role list and a will field on a ForgersDesk and sends both with whichever answer shuts
 * the menu. Fill loads the stored will for the current target, edits are kept locally as they are
 * typed, and HandleConfirm sends the forgery before it raises OnConfirmed and the two chat lines.
 * Closing runs the same path, so this class never raises OnCanceled.
 */
namespace Hollowmere.Game;

/// <summary>
/// A false role and a false will. However the player closes the menu, the forgery is sent; when the game does, it is kept for next time.
/// </summary>
public sealed class ForgerAbilityController : AuxAbilityMenuController
{
    readonly ForgersDesk desk = new();
    /// <summary>
    /// Same order as the dropdown's names, since ForgedRole looks the role up by the selected
    /// index.
    /// </summary>
    readonly List<Role> roles;
    /// <summary>
    /// The will as it stood at the last Fill or handled Escape; HandleEscape compares against it to
    /// notice new typing.
    /// </summary>
    string settled = "";

    public ForgerAbilityController() : base(columns: 1)
    {
        roles = [.. Game.ActiveGameRules.Roles.Values
            .Where(role => !string.IsNullOrEmpty(role.Type)
                && (Match.IsVethraGame || role.Id is <= RoleIds.Witch or RoleIds.Hypnotist or RoleIds.Ambusher))
            .OrderBy(role => role.Name, Alphabet.Order)];
        (desk.RoleDropdown.ItemsSource, desk.RoleDropdown.SelectedIndex) = (roles.ConvertAll(NameOf), 0);
        (Body.Content, ConfirmButton.Content) = (desk, l10n($"GUI_ROLE_ABILITY_VERB_{RoleIds.Forger}"));
        Input.TextChanged += (_, _) => Game.SetForgedInformation(ForgedRole.Id, sendToServer: false, Will);
    }

    TextBox Input => desk.ForgedWillInput;

    /// <summary>
    /// Line breaks are made uniform here and in Fill, so that a mere difference in their kind does
    /// not look like typing.
    /// </summary>
    string Will => (Input.Text ?? "").ReplaceLineEndings("\n");

    Role ForgedRole => roles[desk.RoleDropdown.SelectedIndex];

    protected override void Fill()
    {
        (Question.Text, desk.PlayerNameLabel.Text) = (l10n("GUI_FORGER_SUBHEADER", TargetName), FirstTarget.Name);
        Input.Text = Match.ForgedWill.ReplaceLineEndings("\n");
        Input.CaretIndex = Input.Text.Length;
        settled = Will;
    }

    protected override void Greet()
    {
        if (!IsMobilePlatform || IsTyping) FocusSoon(Input);
    }

    /// <summary>The first Escape after typing is forgiven.</summary>
    protected override bool HandleEscape()
    {
        if (IsMobilePlatform || !IsShown) return false;
        // With "a" settled and "ab" typed in the focused field, the first Escape only settles
        // "ab"; the second finds no difference and sends. If the field lacks focus, the first one
        // sends.
        if (!Input.IsFocused || Will == settled) Answer(HandleConfirm);
        settled = Will;
        return true;
    }

    protected override void HandleClose() => HandleConfirm();

    protected override void HandleConfirm()
    {
        Game.SetForgedInformation(ForgedRole.Id, sendToServer: true, Will);
        OnConfirmed.Raise(FirstTarget);
        OnChatFeedback.Raise(l10n("GUI_FORGED_WILL_SAVED"), false);
        OnChatFeedback.Raise(
            l10n("GUI_FORGED_ROLE", ("role", $"<b>{NameOf(ForgedRole)}</b>"), ("target", MatchMarkup.SeatName(FirstTarget))), true);
    }

    static string NameOf(Role role) => l10n($"GUI_ROLE_{role.Id}");
}
