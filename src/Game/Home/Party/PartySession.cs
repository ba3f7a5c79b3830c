using static Hollowmere.Protocol.Server.HostSetPartyConfigsMessage;

namespace Hollowmere.Game;

/// <summary>What a party needs whichever view is shown: joining and leaving it, its game mode, and the lines of its chat.</summary>
public sealed class PartySession(UIController scene) : Listener
{
    readonly PartyChatListener partyChatListener = new();
    DialogController? leavingQuestion;
    LeavingOverlayController? leavingOverlay;

    /// <summary>The mode or the brand has changed, or the server has refused a change.</summary>
    public Signal OnConfigured { get; } = new();

    public ChatController Chat => partyChatListener.Chat;

    static IFriendService Friends => Services.FriendService;

    static IUserService User => Services.UserService;

    public void LeaveParty() => leavingQuestion = scene.Ask(l10n("GUI_LEAVE_PARTY_Q"), l10n("GUI_LEAVE_PARTY_MSG"), () =>
    {
        leavingOverlay = scene.ShowPopup(new LeavingOverlayController());
        Friends.LeaveParty();
    });

    /// <summary>A guest has none until the host has told of it.</summary>
    public void EnsureMode()
    {
        if (Friends.GameMode is not null) return;
        User.CurrentBrand = PermissionLevel.Classic;
        Friends.GameMode = DefaultModeOf((int)PermissionLevel.Classic);
    }

    protected override void Start()
    {
        Listen(Friends.OnPartyStatusChanged, HandleOnPartyStatusChanged);
        Listen(Friends.OnPartyLobbyTypeChanged, brand =>
        {
            Logger.Log($"Entered OnPartyLobbyTypeChanged. Brand: {brand}");
            if (IsBrand(brand)) User.CurrentBrand = (PermissionLevel)brand;
            OnConfigured.Raise();
        });
        Listen(Friends.OnHostSetPartyConfigs, HandleOnHostSetPartyConfigs);
        Listen(Friends.OnPartyMemberInviteUpdated, invite =>
        {
            // This is how a newcomer learns what is played.
            if (invite.Status == PartyMemberInviteStatus.Accepted && Friends is { IAmPartyHost: true, GameMode: { } mode })
                Friends.HostSetPartyConfig((int)User.CurrentBrand, mode.Id);
        });
        partyChatListener.Start(Lifetime);
        Listen(Friends.OnKickedFromParty, () => Logger.Log("I was kicked from party."));
    }

    // Not Friends.InParty, which is still false when a guest first hears of it.
    void HandleOnPartyStatusChanged(bool inParty)
    {
        if (!inParty)
        {
            leavingQuestion?.Close();
            leavingOverlay?.Close();
        }
        else if (Friends.PendingPartyInvite is { } invite)
        {
            // The game that the guest played last is none of the party's.
            Friends.GameMode = null;
            OnConfigured.Raise();
            Friends.SendPartyInviteResponse(invite, PartyResponse.Accept);
        }
    }

    void HandleOnHostSetPartyConfigs(Server.HostSetPartyConfigsMessage answer)
    {
        var (brand, modeId, result) = (answer.Brand, answer.GameMode, answer.Result);
        Logger.Log($"Host clicked: Brand({brand}) | Mode({modeId}) | Result({result})");
        var mode = Services.GameRulesService.GetGameRules().GameModes.GetValueOrDefault(modeId);
        var isUnknown = result == Agreed && modeId != 0 && mode is null;
        if (isUnknown || result is BrandRefused or ModeRefused) PlaySound(CommonSound.Error);
        else if (result == Agreed && modeId != (Friends.GameMode?.Id ?? 0))
        {
            // Of a brand that does not exist, the party keeps the looks and the game that it has.
            if (IsBrand(brand)) User.CurrentBrand = (PermissionLevel)brand;
            Friends.GameMode = modeId == 0 ? DefaultModeOf(brand) ?? Friends.GameMode : mode;
        }
        else return;
        OnConfigured.Raise();
    }

    static bool IsBrand(int brand) => (PermissionLevel)brand is PermissionLevel.Classic or PermissionLevel.Vethra;

    GameMode? DefaultModeOf(int brand)
    {
        if (IsBrand(brand))
            return Services.GameRulesService.GetGameRules().GameModes.Values.FirstOrDefault(mode => mode.DefaultForBrand == brand + 1);
        Logger.LogWarning($"No default game mode was found for brand {brand}. "
            + "Check GameRules.xml to ensure at least one mode is marked with DefaultForBrand with this brand id.");
        return null;
    }
}
