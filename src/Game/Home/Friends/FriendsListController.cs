using Avalonia.Collections;
using Avalonia.Controls.Presenters;
using Avalonia.Controls.Templates;
using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>All friends in their order. A row stands for a place in that order, and only the rows in sight exist.</summary>
public sealed partial class FriendsListController : UIController
{
    readonly AvaloniaList<int> places = [];
    List<Friend> sorted = [];

    public FriendsListController()
    {
        InitializeComponent();
        Rows.ItemTemplate = new FuncDataTemplate<int>((place, _) => Fill(new(place, () => OnRowClicked.Raise(sorted[place]))));
        Rows.ItemsSource = places;
        // The toolkit makes rows anew as the list moves, all but this one, and the keyboard would go with its row.
        Rows.GotFocus += (_, focus) => KeyboardNavigation.SetTabOnceActiveElement(Rows,
            Rows.GetRealizedContainers().FirstOrDefault(row => row.IsVisualAncestorOf((Visual)focus.Source!)));
        AddButton.Click += (_, _) => ShowPopup(new AddFriendPopupController());
    }

    public Signal<Friend> OnRowClicked { get; } = new();

    /// <summary>The account whose row has the golden frame.</summary>
    public int? SelectedId { get; set { field = value; FillRows(); } }

    static IFriendService Friends => Services.FriendService;

    IEnumerable<FriendListItem> RowsInSight =>
        Rows.GetRealizedContainers().OfType<ContentPresenter>().Select(container => container.Child).OfType<FriendListItem>();

    protected override void Start()
    {
        Listen(Friends.OnCountsChanged, Refresh);
        Listen(Services.LocalizationService.OnUILanguageChanged, Refresh);
        Listen(Friends.OnFriendUpdated, WarnOfInvalidStatus);
        Friends.Friends.ForEach(WarnOfInvalidStatus);
        Refresh();
    }

    void Refresh()
    {
        var steeredTo = RowsInSight.FirstOrDefault(row => row.IsKeyboardFocusWithin) is { } row
            ? sorted.ElementAtOrDefault(row.Place)?.AccountId : null;
        sorted = [.. Friends.Friends.OrderBy(friend => friend.Status.GetSortingValue())
            .ThenByDescending(Friends.GetNumberOfUnreadMessages)
            .ThenByDescending(friend => friend.BestFriend)
            .ThenBy(friend => friend.UserName, Alphabet.Order)];
        if (places.Count > sorted.Count) places.RemoveRange(sorted.Count, places.Count - sorted.Count);
        else if (places.Count < sorted.Count) places.AddRange(Enumerable.Range(places.Count, sorted.Count - places.Count));
        TitleText.Text = l10n("GUI_FRIEND_FRIEND_COUNT", ("x", sorted.Count));
        Nobody.IsVisible = sorted.Count == 0;
        FillRows();
        if (steeredTo is not null) FollowTo(sorted.FindIndex(friend => friend.AccountId == steeredTo));
    }

    /// <summary>Gives the keyboard back to the friend who had it, wherever their row is now. If they have gone, no row gets it.</summary>
    void FollowTo(int place)
    {
        if (place < 0)
        {
            TopLevel.GetTopLevel(this)?.FocusManager.Focus(null);
            return;
        }
        Rows.ScrollIntoView(place);
        RowsInSight.FirstOrDefault(row => row.Place == place)?.friendButton.Focus(NavigationMethod.Directional);
    }

    void FillRows()
    {
        foreach (var row in RowsInSight) Fill(row);
    }

    FriendListItem Fill(FriendListItem row)
    {
        if (sorted.ElementAtOrDefault(row.Place) is { } friend)
            row.Show(friend, Friends.GetNumberOfUnreadMessages(friend), friend.AccountId == SelectedId);
        return row;
    }

    void WarnOfInvalidStatus(Friend friend)
    {
        if (!Enum.IsDefined(friend.Status)) Logger.LogWarning($"Invalid status '{(int)friend.Status}' on Friend '{friend.UserName}'");
    }
}
