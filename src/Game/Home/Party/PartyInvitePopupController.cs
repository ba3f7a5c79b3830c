/*
 * Moves guests between two lists and sends the invitations only when Invite runs. Start fills the
 * available list once; a click on a card or a typed name goes through Choose, and PutBack reverses
 * it. Both end in UpdateHeaders, which keeps the counts and the Invite button in step with the
 * lists. Being kicked from the party closes the popup without inviting.
 */
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.PartyMemberInviteStatus;

namespace Hollowmere.Game;

/// <summary>Friends who could come now and names that are typed go into a postbag, and are invited all at once.</summary>
public sealed partial class PartyInvitePopupController : UIController
{
    public const int MAX_INVITES = 50;

    public PartyInvitePopupController()
    {
        InitializeComponent();
        AvailableToAddList.OnItemChosen.Listen(Choose);
        SelectedToAddList.OnItemChosen.Listen(PutBack);
        UserNameInputField.TextChanged += (_, _) => ButtonAddUserManual.IsEnabled = Typed != "";
        ButtonAddUserManual.Click += (_, _) => AddTypedName();
        ButtonCancel.Click += (_, _) => Close();
        ButtonInvite.Click += (_, _) => Invite();
    }

    static IFriendService Friends => Services.FriendService;

    string Typed => UserNameInputField.Trimmed;

    bool IsFull => SelectedToAddList.Items.Count >= MAX_INVITES;

    protected override void Start()
    {
        Logger.Log("PartyInvitePopupController - rebuilding lists");
        foreach (var friend in Friends.Friends.Where(IsAvailable)) AvailableToAddList.Add(friend);
        Listen(Friends.OnKickedFromParty, Close);
        UpdateHeaders();
        ResetField();
    }

    /// <summary>
    /// Enter adds the name that is typed. If none is, it sends the invitations. Outside the name field it does neither: there it was meant
    /// for a friend's card, which has just gone into the postbag.
    /// </summary>
    protected override bool HandleEnter()
    {
        // True marks the key as handled even where nothing is done.
        if (IsMobilePlatform || !UserNameInputField.IsFocused) return true;
        if (Typed != "")
        {
            Logger.Log("Submitting new name invite.");
            PlaySound(ButtonClicks.Sound);
            AddTypedName();
        }
        else if (ButtonInvite.IsEnabled)
        {
            PlaySound(ButtonClicks.Sound);
            Invite();
        }
        return true;
    }

    void Invite()
    {
        foreach (var guest in SelectedToAddList.Items) Friends.InvitePlayerToParty(guest.UserName);
        Close();
    }

    /// <summary>
    /// A friend without an invitation gives a null status and is available. Denied, Failed, Left
    /// and Kicked allow another try; Pending, Loading, Accepted, Canceled and Locale keep the
    /// friend out of the list.
    /// </summary>
    static bool IsAvailable(Friend friend) => friend.Status is ActivityStatus.Online or ActivityStatus.Active or ActivityStatus.AFK
        && Friends.PartyMemberInvites.Find(invite => invite.Username == friend.UserName)?.Status
            is null or Denied or Failed or Left or Kicked;

    /// <summary>
    /// The limit is checked here too, because a click on a card does not pass through AddTypedName.
    /// </summary>
    void Choose(Friend friend)
    {
        if (IsFull)
        {
            PlaySound(CommonSound.Error);
            return;
        }
        Logger.Log($"PartyInvitePopup: Adding friend '{friend.UserName}' to invite list.");
        AvailableToAddList.Remove(friend);
        SelectedToAddList.Add(friend);
        UpdateHeaders();
    }

    /// <summary>
    /// A typed name that was no friend also lands among the available ones here, and can be chosen
    /// again.
    /// </summary>
    void PutBack(Friend friend)
    {
        Logger.Log($"PartyInvitePopup: Removing friend '{friend.UserName}' from invite list.");
        SelectedToAddList.Remove(friend);
        AvailableToAddList.Add(friend);
        UpdateHeaders();
    }

    void AddTypedName()
    {
        var name = Typed.ToLowerInvariant();
        // A full postbag ends the attempt before the field is emptied, so the typed name stays.
        if (name == "" || IsFull) return;
        // The lists come first: "Anna" becomes "anna" and still finds the friend Anna, whose own
        // spelling is then invited. Only a name found in neither list nor in the party becomes a
        // new Friend, made as Online.
        if (AvailableToAddList.Find(name) is { } friend) Add(friend, "existing user");
        else if (SelectedToAddList.Find(name) is not null) Refuse("GUI_PARTY_ALREADY_ADDED_TO_INVITE_LIST");
        else if (Friends.PartyMembers.Exists(member => UserName.Same(member.Username, name)))
            Refuse("GUI_PARTY_ALREADY_IN_PARTY_LIST");
        else Add(new(name, -1, ActivityStatus.Online, false), "virtual friend");

        void Add(Friend guest, string kind)
        {
            Logger.Log($"PartyInvitePopup: Adding manually entered {kind} '{name}' to invite list.");
            Choose(guest);
            ResetField();
        }
    }

    void Refuse(string key)
    {
        PlaySound(CommonSound.Error);
        this.Tell(l10n("GUI_PARTY_CANNOT_INVITE_TITLE"), l10n(key), IconType.INFORMATION);
    }

    void ResetField()
    {
        (UserNameInputField.Text, ButtonAddUserManual.IsEnabled) = ("", false);
        if (!IsMobilePlatform) FocusSoon(UserNameInputField);
    }

    /// <summary>
    /// Must run after each change to either list; the labels and the button do not watch them.
    /// </summary>
    void UpdateHeaders()
    {
        var (available, chosen) = (AvailableToAddList.Items.Count, SelectedToAddList.Items.Count);
        AvailablePlayersLabel.Text = l10n("GUI_AVAILABLE_PLAYERS", ("x", available));
        PlayersToInviteLabel.Text = l10n("GUI_INVITE_LIST", ("x", chosen), ("y", MAX_INVITES));
        (ButtonInvite.IsEnabled, NobodyLabel.IsVisible) = (chosen > 0, available == 0);
    }
}
