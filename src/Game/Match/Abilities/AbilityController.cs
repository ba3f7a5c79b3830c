using Avalonia.Markup.Xaml.Templates;
using static Hollowmere.Core.Role;

namespace Hollowmere.Game;

/// <summary>The menus that complete a choice of target, by the names that the rules may use. Each role gets a new one.</summary>
public sealed class AuxAbilityMenuDictionary : SerializableDictionary<string, Template>;

/// <summary>Turns choices of target into requests, asks what a role has still to decide, and confirms it in the chat.</summary>
public sealed partial class AbilityController : MatchPanel
{
    readonly MatchChat chat;
    bool specialAbilityToggled;
    int? menuRole;

    public AbilityController(MatchChat chat)
    {
        InitializeComponent();
        this.chat = chat;
        SingleTargetMenu.OnClicked.Listen(HandleSingleTargetMenuClicked);
    }

    /// <summary>The big button of the role's own deed. It belongs to this panel, but is shown with the own card.</summary>
    public SingleTargetMenuController SingleTargetMenu { get; } = new();

    public AuxAbilityMenuDictionary AuxAbilityMenus { get; } = [];

    /// <summary>A target is chosen, but the menu that completes the choice is still open.</summary>
    public bool IsAsking => Menu?.IsShown == true;

    /// <summary>What the role's menu has decided besides the target: see <see cref="ChoiceFeedback"/>.</summary>
    public string? ChoiceVariant => Menu?.ChoiceVariant;

    public bool IsDuelling => Duel?.IsShown == true;

    /// <summary>The line that tells of the move in tonight's duel, from when it is chosen until the duel has been fought.</summary>
    public string? DuelMove { get => Match.IsInDuel ? field : null; private set; }

    /// <summary>The lower edge of what is shown in the middle of the stage.</summary>
    public double ReachesDownTo => IsAsking || IsDuelling || TauntMenu.IsShown ? Middle.Bounds.Bottom : 0;

    static Player Me => Match.Me!;

    static Role MyRole => Me.CurrentRole!;

    AuxAbilityMenuController? Menu => AuxMenu.Content as AuxAbilityMenuController;

    PirateMenuController? Duel => DuelMenu.Content as PirateMenuController;

    protected override void Start()
    {
        KeepShowing(me => SingleTargetMenu.Show(Match, me, specialAbilityToggled));
        KeepShowing(_ => InitAuxTargetMenu());
        KeepShowing(_ => ShowDuel());
        Listen(Game.OnGamePhaseChanged, HandlePhaseChanged);
        Listen(Game.OnNightTransition, _ => specialAbilityToggled = false);
        Listen(Game.Heard<Server.UserDiedMessage>(), _ => Menu?.Hide());
        Listen(Game.Heard<Server.StringTableMessage>(), HideRefusedMenu);
        Listen(Game.OnUserLeftGame, LetGoOf);
        Listen(Game.OnUserDisconnected, LetGoOf);
    }

    public void Choose(Player target)
    {
        var slot = MyRole.SecondTargetingMenuInPlace && Me.AbilityTargets.Count > 0 ? 2 : 1;
        Choose(target, slot, isChange: Me.AbilityTargets.ElementAtOrDefault(slot - 1) is { } earlier && earlier != target);
    }

    public void Cancel()
    {
        Menu?.Hide();
        Game.CancelTarget(1);
        chat.Confirm(l10n("GUI_YOU_CHANGED_MIND"));
    }

    /// <summary>
    /// Takes a choice back when its target has left, if the role can only choose who is still there: it would go on, though nobody is shown
    /// as chosen.
    /// </summary>
    void LetGoOf(Player gone)
    {
        if (Match.Me is not { CurrentRole: not null }) return;
        if (!Me.AbilityTargets.Contains(gone))
        {
            Menu?.LetGoOf(gone);
            return;
        }
        var rule = MyRole.TargetBehaviors.ElementAtOrDefault(Me.AbilityTargets.IndexOf(gone));
        if (Allows(gone) || !Match.Players.Any(Allows)) return;
        Menu?.Hide();
        Game.CancelTarget(1);
        chat.Confirm(l10n("GUI_TARGET_HAS_LEFT", ("name", MatchMarkup.SeatName(gone))));

        bool Allows(Player target) => rule?.IsValidAbilityTarget(Match, Me, target) == true;
    }

    public void OfferTaunts(Player target) => TauntMenu.Show(target);

    void Choose(Player target, int slot, bool isChange)
    {
        Game.TargetPosition(slot, target.Position, preventServerTargetNotification: Menu?.SendsTarget == true);
        if (Menu is not { } menu)
        {
            Confirm(target, slot, isChange);
            return;
        }
        menu.HadPreviousTarget = isChange;
        menu.SetTarget(target);
        menu.Show();
    }

    void Confirm(Player target, int slot, bool isChange)
    {
        if (MyRole.SingleTargetMode == SingleTargetMenuMode.Toggle) chat.Confirm(ChoiceFeedback.For(new(Match, target), slot, isChange));
    }

    /// <summary>A menu lasts as long as the role, and remembers from night to night.</summary>
    void InitAuxTargetMenu()
    {
        if (menuRole == MyRole.Id) return;
        menuRole = MyRole.Id;
        AuxMenu.Content = null;
        if (string.IsNullOrEmpty(MyRole.AuxAbilityMenu)) return;
        if (AuxAbilityMenus.GetValueOrDefault(MyRole.AuxAbilityMenu)?.Build() is not AuxAbilityMenuController menu)
        {
            Logger.LogError($"The rules give role {MyRole.Id} the menu \"{MyRole.AuxAbilityMenu}\", which does not exist.");
            return;
        }
        menu.OnChanged.Listen(OnChanged.Raise);
        menu.OnChatFeedback.Listen((line, alsoLog) => chat.Confirm(line, alsoLog));
        menu.OnCanceled.Listen(Cancel);
        if (!menu.HasCustomChatFeedback) menu.OnConfirmed.Listen(target => Confirm(target, slot: 1, menu.HadPreviousTarget));
        AuxMenu.Content = menu;
    }

    /// <summary>An earlier choice holds again, and the menu would ask about the one that was refused.</summary>
    void HideRefusedMenu(Server.StringTableMessage message)
    {
        if ((Notice)message.StringTableId is Notice.ChoiceTooLate or Notice.ChoiceRefused) Menu?.Hide();
    }

    void HandlePhaseChanged()
    {
        Menu?.Hide();
        DuelMove = null;
        DuelMenu.Content = null;
    }

    /// <summary>A duel is announced at dusk, but the server takes a move only at night.</summary>
    void ShowDuel()
    {
        if (!Match.IsInDuel) Duel?.Hide();
        else if (Match.InNightAbilityPhase() && Duel is null && DuelMove is null)
            BeginDuel(Match.Players.FirstOrDefault(player => player.IsCurrentPirateDuelTarget));
    }

    void BeginDuel(Player? foe)
    {
        var duel = new PirateMenuController(foe);
        duel.OnChanged.Listen(OnChanged.Raise);
        duel.OnConfirmed.Listen(line =>
        {
            DuelMove = line;
            DuelMenu.Content = null;
            chat.Confirm(line);
            OnChanged.Raise();
        });
        DuelMenu.Content = duel;
        duel.Show();
    }

    void HandleSingleTargetMenuClicked()
    {
        if (MyRole.SingleTargetType == SingleTargetMenuTarget.SpecialAbility) ToggleSpecialAbility();
        else if (SingleTargetMenuController.TargetOf(Me) is not { } target || Me.AbilityTargets.FirstOrDefault() == target) Cancel();
        else
        {
            var isChange = Me.AbilityTargets.Count > 0;
            if (MyRole.SecondTargetingMenuInPlace) Game.CancelTarget(1);
            Choose(target, slot: 1, isChange);
        }
    }

    void ToggleSpecialAbility()
    {
        specialAbilityToggled = !specialAbilityToggled;
        Game.SendSpecialAbility(specialAbilityToggled);
        OnChanged.Raise();
        if (MyRole.SingleTargetMode == SingleTargetMenuMode.Toggle)
            chat.Confirm(l10n($"GUI_ROLE_{MyRole.Id}_TARGETING_{(specialAbilityToggled ? "X1" : "X2")}_SELF"));
    }
}
