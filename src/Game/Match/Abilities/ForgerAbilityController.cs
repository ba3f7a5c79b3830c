/*
 * Fills a list of roles and a field with the stored will, and sends both only when the player
 * confirms. Until then each edit is handed to the game service without going to the server, which
 * is how text outlives a dismissal.
 */
namespace Hollowmere.Game;

/// <summary>The forger's desk: a false role and a false will. What is typed is kept, however the desk is closed.</summary>
public sealed partial class ForgerAbilityController : AbilityMenu
{
    readonly List<Role> roles;

    public ForgerAbilityController(Player target, MatchChat chat, Action<string?> confirmed)
    {
        InitializeComponent();
        var isVethra = Match.GameMode?.PermissionLevel == PermissionLevel.Vethra;
        // The dropdown shows names from this same sorted list, and Forge finds the role by the
        // selected index, so both must keep one order. Roles without a type are never offered;
        // outside Vethra games the id narrows the list further.
        roles = [.. Game.ActiveGameRules.Roles.Values
            .Where(role => !string.IsNullOrEmpty(role.Type)
                && (isVethra || role.Id is <= RoleIds.Witch or RoleIds.Hypnotist or RoleIds.Ambusher))
            .OrderBy(role => role.Name, StringComparer.OrdinalIgnoreCase)];
        (RoleDropdown.ItemsSource, RoleDropdown.SelectedIndex) = (roles.ConvertAll(role => role.Name), 0);
        (Question.Text, ForgedWillInput.Text) = (l10n("GUI_FORGER_SUBHEADER", ("name", MatchMarkup.SeatName(target))), Match.ForgedWill);
        ForgedWillInput.TextChanged += (_, _) => Game.SetForgedInformation(0, sendToServer: false, ForgedWillInput.Text ?? "");
        DismissButton.Click += (_, _) => Dismiss();
        ConfirmButton.Click += (_, _) => Forge(target, chat, confirmed);
    }

    public override void TakeKeyboard() => FocusSoon(ForgedWillInput);

    protected override bool HandleEscape()
    {
        Dismiss();
        return true;
    }

    void Forge(Player target, MatchChat chat, Action<string?> confirmed)
    {
        var role = roles[RoleDropdown.SelectedIndex];
        // Every kind of line break becomes a single carriage return before sending: "a\r\nb" goes
        // out as "a\rb".
        Game.SetForgedInformation(role.Id, sendToServer: true, (ForgedWillInput.Text ?? "").ReplaceLineEndings("\r"));
        confirmed(null);
        chat.Confirm(l10n("GUI_FORGED_WILL_SAVED"), alsoLog: false);
        chat.Confirm(l10n("GUI_FORGED_ROLE", ("role", $"<b>{role.Name}</b>"), ("target", MatchMarkup.SeatName(target))));
        OnDone.Raise();
    }
}
