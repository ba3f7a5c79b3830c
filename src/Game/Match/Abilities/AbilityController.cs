using static Hollowmere.Core.Role;

namespace Hollowmere.Game;

/// <summary>Turns choices of target into requests, asks what a role has still to decide, and confirms it in the chat.</summary>
public sealed partial class AbilityController : MatchPanel
{
    bool specialAbilityToggled;
    int? lastMemory;

    public AbilityController()
    {
        InitializeComponent();
        SingleTargetMenu.OnClicked.Listen(HandleSingleTargetMenuClicked);
    }

    public MatchChat Chat { get; set; } = null!;

    /// <summary>A target is chosen, but the menu that completes the choice is still open.</summary>
    public bool IsAsking => Menu.Content is AbilityMenu { BelongsToTarget: true };

    /// <summary>The row shows a target, but the server has not been told of it.</summary>
    public bool IsUnanswered { get; private set; }

    public bool IsDuelling => DuelMenu.Content is not null && Match.InNightAbilityPhase();

    static Player Me => Match.Me!;

    static Role MyRole => Me.CurrentRole!;

    protected override void Start()
    {
        KeepShowing(me => SingleTargetMenu.Show(Match, me, specialAbilityToggled));
        Listen(Game.OnNightTransition, _ => specialAbilityToggled = false);
        Listen(Game.OnDayTransition, _ => DuelMenu.Content = null);
        Listen(Game.OnDay, _ => CloseMenus());
        Listen(Game.OnGameOver, (_, _) => CloseMenus());
        Listen(Game.OnRoleChanged, _ => Open(null));
        Listen(Game.OnPirateDuel, () => Duel(foe: null));
        Listen(Game.OnDuelTarget, seat => Duel(Match.PlayerAt(seat)));
        // A duel is announced at dusk, but the server takes a move only at night.
        KeepShowing(_ => DuelMenu.IsVisible = IsDuelling);
    }

    public void Choose(Player target)
    {
        var slot = MyRole.SecondTargetingMenuInPlace && Me.AbilityTargets.Count > 0 ? 2 : 1;
        var isChange = Me.AbilityTargets.Count >= slot;
        // These two tell the server their target together with what they will do to it.
        Game.TargetPosition(slot, target.Position, preventServerTargetNotification: Me.IsHypnotist || Me.IsPotionMaster);

        if (Me.IsHypnotist) Ask(AbilityMenus.Hypnotist(target, lastMemory, confirmed: Remember));
        else if (Me.IsPotionMaster) Ask(AbilityMenus.PotionMaster(target, confirmed: Confirm));
        else if (Me.IsForger) Ask(new ForgerAbilityController(target, Chat, confirmed: Confirm));
        else Confirm(null);

        void Remember(int memory)
        {
            lastMemory = memory;
            Confirm(null);
        }

        void Confirm(string? variant)
        {
            IsUnanswered = false;
            if (MyRole.SingleTargetMode == SingleTargetMenuMode.Toggle)
                Chat.Confirm(ChoiceFeedback.For(new(Match, target), slot, isChange, variant));
        }
    }

    public void Cancel()
    {
        if (IsAsking) Open(null);
        IsUnanswered = false;
        Game.CancelTarget(1);
        Chat.Confirm(l10n("GUI_YOU_CHANGED_MIND"));
    }

    public void OfferTaunts(Player target)
    {
        if (IsAsking) Cancel();
        Open(TauntMenu.For(target));
    }

    void CloseMenus() => (Menu.Content, DuelMenu.Content, IsUnanswered) = (null, null, false);

    void Open(AbilityMenu? menu)
    {
        Menu.Content = menu;
        menu?.OnDone.Listen(() => Open(null));
        menu?.TakeKeyboard();
        OnChanged.Raise();
    }

    void Ask(AbilityMenu menu)
    {
        menu.BelongsToTarget = IsUnanswered = true;
        menu.OnCanceled.Listen(Cancel);
        Open(menu);
    }

    void Duel(Player? foe)
    {
        var duel = AbilityMenus.Duel(foe, tell: line => Chat.Confirm(line));
        duel.OnDone.Listen(() => DuelMenu.Content = null);
        duel.OnDone.Listen(OnChanged.Raise);
        DuelMenu.Content = duel;
    }

    void HandleSingleTargetMenuClicked()
    {
        if (MyRole.SingleTargetType == SingleTargetMenuTarget.SpecialAbility) ToggleSpecialAbility();
        else if (SingleTargetMenuController.TargetOf(Me) is not { } target || Me.AbilityTargets.FirstOrDefault() == target) Cancel();
        else
        {
            if (MyRole.SecondTargetingMenuInPlace) Game.CancelTarget(1);
            Choose(target);
        }
    }

    void ToggleSpecialAbility()
    {
        specialAbilityToggled = !specialAbilityToggled;
        Game.SendSpecialAbility(specialAbilityToggled);
        OnChanged.Raise();
        Chat.Confirm(l10n($"GUI_ROLE_{MyRole.Id}_TARGETING_{(specialAbilityToggled ? "X1" : "X2")}_SELF"));
    }
}
