using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>The player's own taunts, as far as the hour allows them. One press plays one.</summary>
public sealed class TauntMenuController : AbilityMenu
{
    public TauntMenuController() : base("role-jester", columns: 3)
    {
        Foot.IsVisible = false;
        Choices.Tapped += (_, tap) =>
        {
            // A tap between two cards means neither, and no earlier pick.
            var card = (tap.Source as Visual)?.FindAncestorOfType<ListBoxItem>(includeSelf: true);
            if (card is { IsSelected: true }) Answer(HandleConfirm);
        };
    }

    public Player? CurrentTauntee { get; private set; }

    static List<TauntItem> Offers(Player target) =>
    [
        .. from owned in Services.UserService.Inventory[ItemType.Taunt]
           where owned.Value > 0 && Services.TauntService.IsValidTaunt(owned.Key)
           let data = Services.TauntService.GetTauntData(owned.Key)
           where (data.IsDayTaunt() && Match.IsInTauntableDayPhase()) || (data.IsNightTaunt() && Match.IsInTauntableNightPhase())
           select new TauntItem(target, data, owned.Value),
    ];

    public void Show(Player tauntee)
    {
        CurrentTauntee = tauntee;
        Fill(tauntee);
        Show();
        FocusChoices();
    }

    protected override void Start() => Listen(Game.OnGamePhaseChanged, () =>
    {
        if (!IsShown) return;
        if (Offers(CurrentTauntee!).Count == 0) Hide();
        else Fill(CurrentTauntee!);
    });

    protected override void HandleConfirm()
    {
        if (Picked is TauntItem taunt) Game.Taunt(taunt.target.Position, taunt.data.Id);
    }

    void Fill(Player tauntee)
    {
        var taunts = Offers(tauntee);
        Question.Text = l10n(taunts.Count > 0 ? "GUI_TAUNT_MENU_TITLE" : "GUI_TAUNT_MENU_EMPTY", ("name", MatchMarkup.ShownName(tauntee)));
        Offer(taunts, taunt => new ChoiceCard(taunt.data.Name, $"× {taunt.quantity}", picture: taunt.data.Path + "/SmallPreview.webp"));
    }
}
