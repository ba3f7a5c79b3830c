/*
 * Checks that what a player chooses, types or buys in the wardrobe and the profile reaches the
 * screen, the account in the town and the next match. The client holds choices in its own
 * Selections and sends them to the account at certain moments: on leaving, or at once during the
 * search for a match, for scrolls and for a finished name. Tests therefore change something on
 * screen and wait with Until for the account to follow. Will templates take another way and are
 * kept in the client's settings, one for each role.
 */
using Avalonia.Headless;
using Avalonia.VisualTree;
using static Hollowmere.Protocol.RoleIds;
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game.Tests;

public sealed class WardrobeTests : RehearsedTests
{
    UserSelections Selections => r.Services.UserService.Selections;

    /// <summary>
    /// Holds the page on show, in the order of the grid; an owned item on another page is missing
    /// here. Reading it lets time pass, since it settles first.
    /// </summary>
    int[] Offered => [.. r.Settle().All<CustomizationSelectionListItem>().Select(cell => cell.Id)];

    string?[] Names => [.. r.Settle().All<CustomizationSelectionListItem>().Select(cell => cell.Data?.Name)];

    string Template(int role) => r.Settings.GetString(UserSettings.WILL_TEMPLATE_KEY_PREFIX + role);

    Rehearsal Pick(int id) => r.Click(r.Cell(id));

    Rehearsal ChooseRole(int role)
    {
        var dropdown = r.Click("RoleDropdown").Settle().Find<ComboBox>();
        // The role is looked up by its caption in the current language, so a caption that is not
        // in the list gives -1 and the steps below fail.
        var position = dropdown.Items.IndexOf(l10n($"GUI_ROLE_{role}"));
        // ContainerFromIndex returns null for an entry that has not been realised, which can be so
        // outside the visible part of the list. Scrolling there first creates it.
        dropdown.ScrollIntoView(position);
        return r.Settle().Click(dropdown.ContainerFromIndex(position)!).Settle();
    }

    [AvaloniaFact]
    public void What_a_player_chooses_he_sees_at_once_and_after_a_restart_in_lobby_and_match()
    {
        r.AtHome().InWardrobe();
        Wear(r.Click("CharacterButton"), 4);
        Wear(r.Click("PetButton"), 1);
        Wear(r.Click("HouseButton"), 1);
        Wear(r.Open(ItemType.Background), 1);
        Wear(r.Open(ItemType.LobbyIcon), 2);
        Assert.Equal("pictures/lobby-icons/2.webp", ((Picture)r.Find<AccountInfoButtonController>("Badge").Content!).File);
        Wear(r.Open(ItemType.DeathAnimation), 1);
        Assert.Contains(r.All<LWFLoader>(), movie => movie.File == "lwf/characters/Herbalist/Burning");
        Wear(r.Open(ItemType.UITheme), 2);
        r.Click("ScrollsEditButton").Settle().Click(r.Cell(Jester)).Click("ActionButton").Click("CloseButton");
        // The comma is not kept, which is why Oda Thistle is expected in the match.
        r.Type("NameInput", "Oda, Thistle").Click("WillTemplatesButton").Settle();
        ChooseRole(VethraAny).Type("WillTemplateInput", "I am %name%,\nthe %role%.").Click("CloseButton").Settle();
        AssertPreview();

        // After the reload the previews are built anew, so the same check now proves that the
        // choices were stored and not merely drawn.
        ApplicationRoot.ApplicationContext.Reload();
        r.UntilScene(Scene.Login).LogIn().InWardrobe();
        AssertPreview();

        r.Click("BackButton").Settle().Join(GameModeIds.Classic);
        Assert.Contains(r.All<Picture>(), icon => icon.File == "pictures/lobby-icons/2.webp");
        r.Until(() => r.IsShowing(Scene.PreGame), within: 300, frameSeconds: 1).Pass(2, frameSeconds: 0.25);
        Assert.Equal("Oda Thistle", r.Find<TextBox>("PickNamesInput").Text);
        var game = r.Click("SubmitButton").Services.GameService;
        r.Until(() => game.ActiveGameState.CurrentPhase == GameState.Phase.FirstDay, within: 120, frameSeconds: 0.5).Settle();
        var me = game.ActiveGameState.Me!;
        Assert.Equal("Oda Thistle", me.Name);
        Assert.Equal(4, me.CharacterId);
        Assert.Equal(1, me.HouseId);
        Assert.Equal(1, me.PetId);
        Assert.Equal(1, (int)me.DeathAnimation);
        // Fifteen different characters among the players mean that no two look alike.
        Assert.Equal(15, game.ActiveGameState.Players.DistinctBy(player => player.CharacterId).Count());
        // The match deals the role, so its name is read from the player. The text itself is the
        // template saved under VethraAny, with both placeholders filled in.
        Assert.Equal($"I am Oda Thistle,\nthe {me.CurrentRole!.Name}.", r.Click("LastWillButton").Settle().Find<TextBox>("Input").Text);

        void Wear(Rehearsal opened, int id) => opened.Settle().Click(r.Cell(id)).Click("CloseButton").Settle();

        void AssertPreview()
        {
            Assert.Equal("lwf/characters/Herbalist/TopIdle", r.Find<LWFLoader>("CharacterPreview").File);
            Assert.Equal("lwf/pets/Fox/TopIdle", r.Find<LWFLoader>("PetPreview").File);
            Assert.Equal("pictures/houses/thatch-tile-day.webp", r.Find<Picture>("HousePreview").File);
            Assert.Equal("pictures/wardrobe/harvest.webp", r.Find<Picture>("BackgroundPreview").File);
            Assert.Equal("#7B4A96".ParseColor().ToArgb(), r.Services.ThemeService.PrimaryTint.ToArgb());
            Assert.Equal(["FirstScroll"], r.All<Button>().Where(button => button.Classes.Contains("slot")).Select(slot => slot.Name));
        }
    }

    [AvaloniaFact]
    public void A_preview_has_the_size_and_place_that_the_catalogue_gives_it()
    {
        // The usual place is measured first, so the expectation is relative to it and does not
        // depend on the layout's own numbers.
        var usual = PlaceOf("HousePreview");
        var catalogue = r.Services.AssetService.GetXml("XMLData/Customization.xml");
        r.Until(() => catalogue.IsCompleted).Services.LocalizationService.LocalizeXML(catalogue.Result);
        // Changing each house in the catalogue makes it unimportant which one the account has
        // chosen.
        foreach (var house in catalogue.Result.Descendants("House"))
        {
            house.SetElementValue("ScaleX", 0.5);
            house.SetElementValue("PreviewOffsetX", 200);
            house.SetElementValue("PreviewOffsetY", 10);
        }
        r.Services.CustomizationService.Load(catalogue.Result);
        r.Click("BackButton").Settle();
        // Halving the width about the centre moves the left edge in by a quarter. A picture 100
        // wide at X 40 would end up 50 wide at 40 + 25 + 200 = 265. A positive Y offset lifts it
        // by 10, and the height stays because only ScaleX was set.
        Assert.Equal(new Rect(usual.X + usual.Width / 4 + 200, usual.Y - 10, usual.Width / 2, usual.Height), PlaceOf("HousePreview"));

        Rect PlaceOf(string preview)
        {
            var picture = r.AtHome().InWardrobe().Find<Control>(preview);
            // Bounds do not reflect a render transform, so the rectangle is carried over into
            // window coordinates, scaling included.
            return new Rect(picture.Bounds.Size).TransformToAABB(picture.TransformToVisual(r.Window)!.Value);
        }
    }

    [AvaloniaTheory]
    [InlineData("back"), InlineData("LogoutEntry"), InlineData("ReloadButton"), InlineData("QuitEntry"), InlineData("cross")]
    public void However_he_leaves_nothing_chosen_or_typed_is_lost(string wayOut)
    {
        r.AtHome().InWardrobe().Click("PetButton").Settle().Click(r.Cell(UserSelections.NO_PET)).Press(Key.Escape);
        // No Enter follows, so the name is still unfinished when the wardrobe is left.
        r.Settle().Type("NameInput", "Half a na");
        // The entries in the settings ask back, and Button1 confirms. The cross closes the window
        // over an open template instead, whose text has to be in the settings at once.
        if (wayOut == "back") r.Click("BackButton");
        else if (wayOut != "cross") r.OpenSettings("Help").Click(wayOut).Settle().Click("Button1");
        else
        {
            r.Click("WillTemplatesButton").Settle().Type("WillTemplateInput", "Half a wi").Window.Close();
            Assert.Equal("Half a wi", Template(VethraRandomMafia));
        }
        // Quitting ends the application, which the test does itself by disposing the context. Even
        // then the account must receive pet and name.
        if (wayOut is "QuitEntry" or "cross") ApplicationRoot.ApplicationContext.Dispose();

        r.Until(() => r.Account().Selections is { pet: UserSelections.NO_PET, inGameName: "Half a na" });
    }

    [AvaloniaFact]
    public void While_a_match_is_sought_each_choice_is_sent_at_once()
    {
        // The wardrobe stays open in this test, so only sending at once can bring the choice to
        // the account; one held back until leaving would never arrive.
        r.AtHome().InWardrobe().Services.LobbyService.IsInRankedQueue = true;
        r.Click("PetButton").Settle().Click(r.Cell(UserSelections.NO_PET)).Until(() => r.Account().Selections.pet == UserSelections.NO_PET);
    }

    [AvaloniaFact]
    public void What_goes_into_the_pocket_and_a_name_that_was_typed_do_not_wait_for_the_way_out()
    {
        r.AtHome().InWardrobe().Click("ScrollsEditButton").Settle().Click(r.Cell(Jester)).Click("ActionButton");
        r.Until(() => r.Account().Selections.scrolls.Contains(Jester)).Click("CloseButton").Settle();
        // Enter finishes a name, and so does a click on another button, as the next step shows.
        r.Type("NameInput", "Oda\n").Until(() => r.Account().Selections.inGameName == "Oda");
        r.Type("NameInput", "Thistle").Click("WillTemplatesButton").Until(() => r.Account().Selections.inGameName == "Thistle");
    }

    [AvaloniaFact]
    public void A_character_left_to_chance_is_a_die_on_the_square_too()
    {
        r.AtHome().InWardrobe().Click("CharacterButton").Settle().Click(r.Cell(UserSelections.RANDOM_SELECTION)).Press(Key.Escape);
        r.Click("BackButton").Settle();
        Assert.Contains(r.All<LWFLoader>(), movie => movie.File == "lwf/placards/Chance/TopIdle");
    }

    [AvaloniaFact]
    public void No_look_is_sent_before_the_server_has_told_this_accounts()
    {
        var user = r.AtHome().Services.UserService;
        // With the visit forgotten, the client does not know the account's look. If leaving sent
        // one all the same, the client's own values could overwrite those in the town.
        user.ForgetVisit();
        r.InWardrobe().Click("BackButton").Settle();
        Assert.Equal(0, r.Account().Selections.character);

        // Once the town has told the look, leaving sends again: the account, which stood at 0,
        // takes over character 2 and the name.
        r.InWardrobe().Hear(new Server.SelectionSettingsMessage { Selections = new() { character = 2, inGameName = "Late" } });
        r.Click("BackButton").Until(() => r.Account().Selections is { character: 2, inGameName: "Late" });
    }

    [AvaloniaFact]
    public void A_drawer_is_pulled_out_before_it_opens_and_none_other_moves_meanwhile()
    {
        // The second click falls while the first drawer is still moving and must have no effect.
        r.AtHome().InWardrobe().Click("PetDrawer").Click("UIThemeDrawer").Settle();
        Assert.Equal(ItemType.Pet, r.All<CustomizationMenuButtonController>().Single(drawer => drawer.IsExpanded).Type);
        Assert.Empty(Offered);
        r.Click("PetDrawer").Settle();
        // Pets come with the highest id first, followed by the two choices that are not pets: none
        // and chance.
        Assert.Equal([1, 0, UserSelections.NO_PET, UserSelections.RANDOM_SELECTION], Offered);

        // Changing the view from code has to close the open choices as well, not just a click on
        // the way out.
        r.Find<HomeSceneController>().ShowView(HomeSceneController.View.Home);
        Assert.Empty(r.Settle().All<Modal>());
    }

    [AvaloniaFact]
    public void The_grid_pages_sorts_and_filters_what_is_owned()
    {
        // Character 34 is listed with a count of zero and so does not count as owned. The expected
        // ids come from the catalogue, so an owned id that is missing there must not appear
        // either.
        var owned = r.OwningEverything().Services.UserService.Inventory[ItemType.Character];
        (owned[34], owned[999]) = (0, 1);
        r.InWardrobe().Click("CharacterButton").Settle();
        var newestFirst = r.Services.CustomizationService.GetCommonData(ItemType.Character).Keys
            .Where(id => id >= 0 && id != 34).OrderDescending().ToList();
        Assert.Equal(newestFirst[..10], Offered);
        r.Click("PipRight");
        // Ten cells make a page, and the choice by chance stands at the very end, behind the
        // lowest id.
        Assert.Equal([.. newestFirst[10..], UserSelections.RANDOM_SELECTION], Offered);
        Assert.True(r.Cell(3).IsChosen);

        r.Click("FilterButton").Click("AlphabeticalButton");
        Assert.Equal("Baker, Beekeeper, Blacksmith", string.Join(", ", Names[..3]));
        r.Type("FilterTextInput", "HER");
        // The search ignores case and also looks inside names: HER is found in Grandmother,
        // Herbalist and Shepherd.
        Assert.Equal("Grandmother, Herbalist, Shepherd", string.Join(", ", Names));
        r.Type("FilterTextInput", "zz");
        Assert.Empty(Offered);
        Assert.Empty(r.All<Pager>());
        r.Click("ClearFilterButton");
        Assert.Equal(10, Offered.Length);
    }

    [AvaloniaFact]
    public void A_double_click_opens_the_choices_and_chooses_nothing()
    {
        // The first click opens the choices, so the second can land on a cell that lies under the
        // pointer by then. Character 3 has to stay chosen.
        r.OwningEverything().InWardrobe().DoubleClick(r.Find<Button>("CharacterButton"), secondsApart: 0.3);
        Assert.Equal(3, Selections.character);
        Assert.Single(r.All<CustomizationSelectionPopupController>());
    }

    [AvaloniaFact]
    public void A_house_shows_its_night_after_eight_seconds_and_its_day_after_twelve()
    {
        // The checks lie around the changes at 8 and 12 seconds, at 7.5, 10.5 and 14.5, which
        // leaves time for a fade to end.
        r.AtHome().InWardrobe().Click("HouseButton").Pass(7.5, frameSeconds: 0.1);
        // The night is the last picture in the cell, and its opacity alone tells what is seen: 0
        // shows the day, 1 the night.
        var night = r.Cell(0).GetVisualDescendants().OfType<Picture>().Last();
        Assert.Equal(0, night.Opacity);
        r.Pass(3, frameSeconds: 0.1);
        Assert.Equal(1, night.Opacity);
        Assert.True(night.IsShowing);
        r.Pass(4, frameSeconds: 0.1);
        Assert.Equal(0, night.Opacity);
    }

    [AvaloniaFact]
    public void The_pocket_holds_three_scrolls_and_closes_up_when_one_is_put_back()
    {
        // Taking away the last Sheriff scroll does not empty its slot; stock and pocket are kept
        // apart.
        r.OwningEverything().Services.UserService.Inventory[ItemType.Scroll][Sheriff] = 0;
        Assert.True(r.InWardrobe().Click("FirstScroll").Settle().Sees(l10n("GUI_SCROLL_SELECTION_SELECT_SCROLL")));
        Pick(Doctor).Click("ActionButton");
        Assert.Equal([Sheriff, Jester, Doctor], Selections.scrolls);
        // With three scrolls in the pocket a fourth is explained, and the button is missing
        // altogether.
        Assert.True(Pick(Bodyguard).Sees(l10n("GUI_SCROLL_SELECTION_MAX_EQUIPPED")));
        Assert.DoesNotContain(r.All<Button>(), button => button.Name == "ActionButton");

        Assert.True(Pick(Sheriff).Sees("is spent"));
        r.Click("ActionButton");
        Pick(Jester).Click("ActionButton");
        // Doctor moves up from the third place to the first, and -2 marks a free slot. Sheriff,
        // neither in the pocket nor in stock, leaves the grid, while Jester can be chosen again.
        Assert.Equal([Doctor, -2, -2], Selections.scrolls);
        Assert.False(Offered.Contains(Sheriff));
        Assert.True(Offered.Contains(Jester));
    }

    [AvaloniaFact]
    public void A_spent_scroll_is_pale_until_the_next_is_bought()
    {
        r.OwningEverything().Services.UserService.Inventory[ItemType.Scroll][Sheriff] = 0;
        r.InWardrobe();
        Assert.Equal((true, false), (IsPale("FirstScroll"), IsPale("SecondScroll")));
        ProductPurchaseResult result = new() { Code = ProductPurchaseResult.ResultCode.Eligible, Quantity = 1 };
        result.Items.Add(new(ItemType.Scroll, Sheriff, 1));
        // The message raises the stock from 0 to 1, and the slot has to follow while the wardrobe
        // stays open.
        r.Hear(new Server.ProductPurchaseResultMessage { Result = result });
        Assert.False(IsPale("FirstScroll"));

        bool IsPale(string slot) => r.Find<Button>(slot).Opacity < 1;
    }

    [AvaloniaFact]
    public void A_second_scroll_of_one_role_is_refused()
    {
        // The catalogue reads -1 as its first scroll.
        r.OwningEverything().Services.UserService.Selections.scrolls[0] = -1;
        r.InWardrobe().Click("FirstScroll").Settle();
        // The -1 in the pocket and scroll 0 count as the same one, so picking 0 would fill two
        // slots for one role.
        Assert.True(Pick(0).Sees($"for the same role as {r.Cell(0).Data!.Name}"));
        Assert.DoesNotContain(r.All<Button>(), button => button.Name == "ActionButton");
    }

    [AvaloniaFact]
    public void Each_role_keeps_its_template_and_only_the_second_escape_closes()
    {
        // No role has been picked yet, so the text belongs to VethraRandomMafia, with which the
        // dialog opens.
        r.AtHome().InWardrobe().Click("WillTemplatesButton").Settle().Type("For the family.");
        Assert.Equal(33 + 18 + 3, r.Find<ComboBox>().ItemCount);
        Assert.Equal("", ChooseRole(Doctor).Find<TextBox>("WillTemplateInput").Text);
        Assert.NotEmpty(r.Type("WillTemplateInput", "I healed").Press(Key.Escape).Settle().All<Modal>());
        Assert.Empty(r.Press(Key.Escape).Settle().All<Modal>());
        Assert.Equal(("For the family.", "I healed"), (Template(VethraRandomMafia), Template(Doctor)));
        // The dialog opens again at Doctor, the role edited last, with the caret behind the text,
        // so typing carries on from there.
        Assert.Equal("I healed more", r.Click("WillTemplatesButton").Settle().Type(" more").Find<TextBox>("WillTemplateInput").Text);
    }

    [AvaloniaFact]
    public void The_profile_sells_no_more_of_what_is_at_its_limit_and_offers_an_owned_name_change()
    {
        // 99 is the most that one may hold of a taunt, so its button is closed. One name change in
        // stock makes the feather open the sheet for names.
        var inventory = r.AtHome().Services.UserService.Inventory;
        (inventory[ItemType.Taunt][0], inventory[ItemType.AccountItem][Shop.NAME_CHANGE_ID]) = (99, 1);
        r.Click("ProfileButton").Settle().Click("TauntsTab").Settle();
        var buy = r.All<CustomizationProfileShopListItem>().First(row => row.Data.id == 0).FindControl<Button>("BuyButton")!;
        Assert.Equal(l10n("GUI_SHOP_ITEM_MAXED"), buy.Content);
        Assert.False(buy.IsEnabled);
        Assert.NotEmpty(r.Click("NameChangeFeatherButton").Settle().All<NameChangePopupController>());
    }

    [AvaloniaFact]
    public void Whatever_one_purchase_brings_is_counted_in_the_profile()
    {
        r.AtHome().Click("ProfileButton").Settle().Click("TauntsTab").Settle();
        // One result grants two taunts with different counts, 1 and 7, and a row for either that
        // is not refreshed would differ from the inventory.
        ProductPurchaseResult result = new() { Code = ProductPurchaseResult.ResultCode.Eligible, Quantity = 1 };
        result.Items.AddRange([new(ItemType.Taunt, 0, 1), new(ItemType.Taunt, 1, 7)]);
        r.Hear(new Server.ProductPurchaseResultMessage { Result = result });
        Assert.All(r.All<CustomizationProfileShopListItem>(), row => Assert.Equal(
            $"{r.Services.UserService.Inventory.GetOwnedCountOfItem(ItemType.Taunt, row.Data.id)}",
            row.FindControl<TextBlock>("QuantityText")!.Text));
    }

    [AvaloniaFact]
    public void The_profile_opens_from_the_menu_and_follows_a_purchase()
    {
        r.AtHome().OpenMenu().Click(r.Find<AccountInfoButtonController>()).Settle().Click("TauntsTab").Settle();
        // The row is fetched before the purchase and read after it, so this very control has to go
        // from 5 to 6. A list that was rebuilt with new rows would leave it at 5.
        var row = r.All<CustomizationProfileShopListItem>().First(each => each.Data.id == 0);
        r.Click(row.FindControl<Button>("BuyButton")!).Settle().Click("TownPointsButton");
        r.UntilSaid("GUI_CONGRATULATIONS").Press(Key.Enter).Settle();
        Assert.Equal("6", row.FindControl<TextBlock>("QuantityText")!.Text);
        // The label is compared with the account in the town, so the price must have been taken on
        // both sides.
        Assert.Equal($"{r.Account().TownPoints}", r.Find<TextBlock>("TownPointLabel").Text);
        Assert.NotEmpty(r.Click("NameChangeBuyButton").Settle().All<NameChangePopupController>());
    }
}
