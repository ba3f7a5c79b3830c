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

    protected override void Start()
    {
        Listen(Friends.OnPartyStatusChanged, HandleOnPartyStatusChanged);
        Listen(Friends.OnPartyLobbyTypeChanged, brand =>
        {
            Logger.Log($"Entered OnPartyLobbyTypeChanged. Brand: {brand}");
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

    // This does not ask Friends.InParty, which is still false when a guest first hears of the party.
    void HandleOnPartyStatusChanged(bool inParty)
    {
        if (!inParty)
        {
            leavingQuestion?.Close();
            leavingOverlay?.Close();
        }
        else if (Friends.PendingPartyInvite is { } invite)
        {
            OnConfigured.Raise();
            Friends.SendPartyInviteResponse(invite, PartyResponse.Accept);
        }
    }

    void HandleOnHostSetPartyConfigs(Server.HostSetPartyConfigsMessage answer)
    {
        Logger.Log($"Host clicked: Brand({answer.Brand}) | Mode({answer.GameMode}) | Result({answer.Result})");
        var isUnknown = answer is { Result: Agreed, GameMode: not 0 } && !User.ActiveGameRules.GameModes.ContainsKey(answer.GameMode);
        if (isUnknown || answer.Result is BrandRefused or ModeRefused) PlaySound(CommonSound.Error);
        OnConfigured.Raise();
    }
}
