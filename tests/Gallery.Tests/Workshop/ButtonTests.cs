/*
 * Clicks the buttons and sliders of the workshop and the test scenes, one case at a time, and
 * waits for what each should bring about. A case in the table prepares a fresh rehearsal with
 * Before, then its button is clicked, and Effect is asked again and again until it holds or time
 * runs out. The small methods below the tests are the vocabulary of the table: some prepare a
 * rehearsal and return it for chaining, others judge it. Many of the judging ones also turn tabs
 * or let time pass, so their order within an effect matters. A second test compares the table with
 * the controls that are really there.
 */
using Avalonia.LogicalTree;

namespace Hollowmere.Gallery.Tests;

/// <summary>Every button of the workshop and of the test scenes does its one thing.</summary>
public class ButtonTests
{
    /// <summary>
    /// The voice is looked up by this name for both PlayMusicButton and PlayEffectButton, so only
    /// the muting done beforehand tells the two cases apart.
    /// </summary>
    const string Music = "Sound/Game/NightMusic";

    /// <summary>
    /// When is needed where one button has several cases: it keeps their names apart, and the test
    /// finds its case by name. Effect must bear being called repeatedly.
    /// </summary>
    sealed record Case(string Button, Func<Rehearsal, Rehearsal> Before, Func<Rehearsal, bool> Effect, string When = "")
    {
        /// <summary>
        /// Trim takes off the space that an empty When leaves, so the names read "ShowPromoButton"
        /// and "ShowPromoButton at the gate".
        /// </summary>
        public string Name => $"{Button} {When}".Trim();
    }

    /// <summary>
    /// Each Before has to leave the rehearsal in a state where the effect does not hold yet, or the
    /// case proves nothing. That is why one sound is muted before the other is played, and why
    /// AllIdleButton is tried only after the actors were sent walking.
    /// </summary>
    static readonly Case[] Cases =
    [
        new("LoginButton", PanelAtTheGate, r => r.IsShowing(Scene.Home)),
        new("LoginToLobbyButton", PanelAtTheGate, r => r.IsShowing(Scene.Lobby) && r.Settings.GetInt("DebugPanel.GameMode") == 1
            && r.Services.LobbyService.CurrentLobby!.GameMode == r.Services.GameRulesService.GetGameRules().GameModes.Values.ElementAt(1)),
        new("CreatePartyButton", Panel, r => r.Services.FriendService.InParty),
        new("ShowPromoButton", Panel, r => Shows<PromotionPopup>(r) && r.Sees("25") && !Workshop(r).All<DebugPanelController>().Any()),
        new("ShowPromoButton", PanelAtTheGate, Warns("Must be logged in"), "at the gate"),
        new("ShowPromoButton", r => Panel(r).Type("DiscountField", "half"), Warns("must be a number"), "without a number"),
        new("ShowPanelButton", r => Panel(r).Click("ShowPromoButton"), r => r.All<DebugPanelController>().Any()),
        new("RequestPromoButton", Panel, Shows<PromotionPopup>),
        new("SetRoleButton", r => Choose(Panel(r), "RoleDropdown", "Doctor"), r => r.Account().WishedRole == RoleIds.Doctor),
        new("ResetCauldronButton", CoolingDown, r => r.Account().Brew.NextPotionAt <= r.Clock.UtcNow),

        new("RAFGrantButton", r => Testers(r).Type("RAFType", "3"), r => Shows<ReferAFriendPopupController>(r) && r.Sees("1300")),
        new("RAFGrantButton", r => Testers(r).Type("RAFType", "9"), Warns("between 1 and 8"), "out of range"),
        new("ShareAchievementButton", Testers, r => Shows<ShareAchievementPopupController>(r) && r.Sees("New in Town")),
        new("ShareWinButton", r => Choose(Testers(r), "WinningGroupsDropdown", "Mafia"),
            r => Shows<ShareWinPopupController>(r) && r.Sees(UIController.l10n("GUI_SHARE_WIN_2"))),
        new("ShareWinButton", Testers, Warns("Please select a winning group."), "without a group"),
        new("NameChangeButton", r => Testers(r).Type("RequestedNameInput", " Marlene "), r => Shows<NameChangePopupController>(r)
            && r.Services.UserService is { RequestedNewAccountName: "Marlene" } user
            && user.Inventory.OwnsItem(ItemType.AccountItem, 0)),
        new("ChangePasswordButton", Testers, Shows<ChangePasswordPopupController>),
        new("ChangePasswordButton", r => Testers(r).Unseen(() => { }), Warns("to parent to changePasswordPopup."), "on an empty stage"),
        new("UpdatePasswordButton", Testers, Shows<UpdatePasswordPopupController>),
        new("PingButton", r => Overhear(Testers(r)), Logs("heard PingMessage")),
        new("SteamLinkButton", Testers, r => Shows<SteamLinkPopupController>(r) && r.Sees("The steamer has come in")),
        new("SteamVethraLinkButton", Testers, r => Shows<SteamLinkPopupController>(r) && r.Sees("A steamer by moonlight")),
        new("HelpButton", r => Opened(r, "SteamLinkButton"), r => Logs("Help button. Checkbox is False")(r)
            && Shows<SteamLinkHelpPopupController>(r) && Shows<SteamLinkPopupController>(r)),
        new("NoButton", r => Opened(r, "SteamLinkButton").Click("DontShowThisAgainToggle"),
            r => Logs("No button. Checkbox is True")(r) && !Shows<SteamLinkPopupController>(r)),
        new("SteamPromoButton", Testers, r => Shows<XmlAssetPopup>(r) && r.Sees("To the store")),
        new("store", r => Opened(r, "SteamPromoButton").Until(() => r.Sees("To the store")).Settle(),
            r => Warns("Not on Steam platform.")(r) && !Shows<XmlAssetPopup>(r)),
        new("SteamAchievementsButton", Testers, Warns("Cannot print Steam achievements")),

        new("ServerLoginButton", r => Bring(r, WorkshopStates.ServerView), r => r.Sees("Maren") && r.Sees("2000") && r.Sees("500")),
        new("JoinLobbyButton", r => AtHome(r, "ServerTab"), r => r.IsShowing(Scene.Lobby) && r.Find<ListBox>().Items.Contains("Maren")),
        new("PurchaseProductButton", r => AtHome(r, "ServerTab"), r => r.Services.UserService.Inventory.OwnsItem(ItemType.Scroll, 6)),

        new("MuteMusic", Sound, r => r.Services.UserService.Settings.MusicMuted),
        new("MuteEffects", Sound, r => r.Services.UserService.Settings.SoundEffectsMuted),
        new("MusicVolume", Silent, r => r.Services.UserService.Settings is { MusicVolume: > 0, SoundEffectsVolume: 0 }),
        new("EffectsVolume", Silent, r => r.Services.UserService.Settings is { MusicVolume: 0, SoundEffectsVolume: > 0 }),
        new("PlayMusicButton", r => Sound(r).Click("MuteEffects"), r => Voice(r) is { Loops: true, Volume: > 0 }),
        new("PlayEffectButton", r => Sound(r).Click("MuteMusic"), r => Voice(r) is { Loops: true, Volume: > 0 }),
        new("StopMusicButton", r => Sound(r).Click("PlayMusicButton").Until(() => Voice(r) is not null), r => !Voice(r)!.IsPlaying),
        new("WaterWheelButton", Sound, r => r.Pass(6, 0.05).Sound.Played.Count(name => name.Contains("WaterWheel")) == 40),

        new("ParallelButton", Tweens, r => Image(r).RenderTransform!.Value.M31 > 250 && Fades(r, 0.5, 1, 1, 0.5, 0, 0)),
        new("SequenceButton", Tweens, r => Fades(r, 0.5, 1, 1, 1, 0.5, 0)),
        new("TweensButton", Tweens, r => Fades(r, 0.5, 1, 1, 1, 0.5, 0)),
        new("TweenInButton", Tweens, r => Fades(r, 0.5, 1, 1, 1, 1, 1)),
        new("TweenOutButton", Tweens, r => Fades(r, 0.5, 0, 0)),
        new("SubmitButton", r => Bring(r, TestSceneStates.StateMachine), r => r.Lines.Count(line => line.Text.EndsWith("enter: 0")) == 2),
        new("AllIdleButton", r => Actors(r).Click("AllWalkBackButton"), AllPlay(ActorAnimation.Idle)),
        new("AllWalkForwardButton", Actors, AllPlay(ActorAnimation.WalkingForward)),
        new("AllWalkBackButton", Actors, AllPlay(ActorAnimation.WalkingBackward)),
        new("TriggerPopupButton", r => Bring(r, TestSceneStates.Dialog), r => Shows<DialogController>(r) && r.Sees("Remember me")),
        new("Button2", r => Bring(r, TestSceneStates.Dialog).Click("TriggerPopupButton").Settle(),
            r => Logs("[TestController] No")(r) && !Shows<DialogController>(r)),
        new("SwitchButton", r => Bring(r, TestSceneStates.StartOrder), r => r.Sees("Disable") && r.Sees("Resuming")),
    ];

    /// <summary>
    /// Only the names are handed to the theory, since delegates cannot be written out as test data;
    /// the test looks the case up again.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Select(each => each.Name)];

    [AvaloniaTheory, MemberData(nameof(Names))]
    public void Does_its_one_thing(string name)
    {
        // Single throws if two cases share a name, so a second case for a button needs a When of
        // its own.
        var (button, before, effect, _) = Cases.Single(each => each.Name == name);
        using var r = before(new Rehearsal().WithoutScenery());
        r.Click(button);
        // The wait is up to 12 seconds of the rehearsal in steps of 0.1, though an effect such as
        // Fades lets further time pass by itself whenever it is asked.
        r.Until(() => effect(r), within: 12, frameSeconds: 0.1, what: name);
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void No_button_is_missing_from_the_table()
    {
        // The workshop's controls are put into a list before the test scenes are brought about,
        // and each scene's buttons are added while that scene is there.
        using var r = new Rehearsal().WithoutScenery().OpenWorkshop();
        var controls = r.Workshop!.GetLogicalDescendants().OfType<Control>().ToList();
        foreach (var state in ScreenState.All.Where(state => state.Name.StartsWith("TestScene/", StringComparison.Ordinal)))
            controls.AddRange(Bring(r, state.Bring).Find<TestScene>().Buttons);
        var offered = controls.Where(each => each is Button or Slider && each.FindLogicalAncestorOfType<Logbook>() is null);
        // The comparison goes one way: a control without a case is reported, and so is one without
        // a name, as null is not in the table. A case whose control is gone shows up only in the
        // other test, when the click is tried.
        Assert.Empty(offered.Select(each => each.Name).Except(Cases.Select(each => each.Button)));
    }

    /// <summary>
    /// Turns a state's action, which returns nothing, into a link of the chain, so that it can
    /// stand in a Before.
    /// </summary>
    static Rehearsal Bring(Rehearsal r, Action<Rehearsal> state)
    {
        state(r);
        return r;
    }

    static Rehearsal AtHome(Rehearsal r, string tab) => r.OpenWorkshop().LogIn().TurnTo(tab);

    /// <summary>
    /// Nobody is logged in here, unlike in Panel, which is what the warning "Must be logged in"
    /// depends on.
    /// </summary>
    static Rehearsal PanelAtTheGate(Rehearsal r) => Bring(r, WorkshopStates.DebugPanel);

    static Rehearsal Panel(Rehearsal r) => AtHome(r, "PanelTab");

    static Rehearsal Workshop(Rehearsal r) => r.TurnTo("PanelTab");

    static Rehearsal Testers(Rehearsal r) => AtHome(r, "TestersTab");

    /// <summary>
    /// Clicks a button of the testers' tab and turns to the game, where the popup it opens has
    /// buttons of its own to be tried.
    /// </summary>
    static Rehearsal Opened(Rehearsal r, string tester) => Testers(r).Click(tester).TurnToGame().Settle();

    static Rehearsal Sound(Rehearsal r) => Bring(r, WorkshopStates.SoundView);

    static Rehearsal Tweens(Rehearsal r) => Bring(r, TestSceneStates.Tweens).Pass(5, 0.25);

    static Rehearsal Actors(Rehearsal r) => Bring(r, TestSceneStates.Actors);

    /// <summary>
    /// With both volumes at 0, a click on one slider must raise its own volume and leave the other
    /// at 0; a slider tied to the wrong setting would be caught.
    /// </summary>
    static Rehearsal Silent(Rehearsal r)
    {
        var preferences = Sound(r).Services.UserService.Preferences;
        preferences.MusicVolume.Set(0);
        preferences.SoundEffectsVolume.Set(0);
        return r;
    }

    static Rehearsal CoolingDown(Rehearsal r)
    {
        // Five hours are far more than the test waits, so the potion can only become due through
        // the button.
        Panel(r).Account().Brew.NextPotionAt = r.Clock.UtcNow.AddHours(5);
        return r;
    }

    static Rehearsal Overhear(Rehearsal r)
    {
        // Writes each message that the town's backstage hears into the rehearsal's lines, where
        // Logs can find it: a ping becomes "heard PingMessage".
        r.Town.Backstage.OnHeard.Listen((_, message) => r.Lines.Add(new(LogLevel.Log, $"heard {message.GetType().Name}")));
        return r;
    }

    /// <summary>
    /// The dropdown is clicked first and the item looked for afterwards. First throws if no item
    /// has exactly this content.
    /// </summary>
    static Rehearsal Choose(Rehearsal r, string dropdown, string option) =>
        r.Click(dropdown).Click(r.All<ComboBoxItem>().First(item => Equals(item.Content, option)));

    /// <summary>
    /// Turns to the game before it looks, and leaves the rehearsal there. Whatever is to be read in
    /// the workshop afterwards needs a call of Workshop first.
    /// </summary>
    static bool Shows<T>(Rehearsal r) where T : Visual => r.TurnToGame().All<T>().Any();

    /// <summary>
    /// Searches the recorded lines and not the screen, so it works whichever tab is open.
    /// </summary>
    static Func<Rehearsal, bool> Logs(string text) => r => r.Lines.Exists(line => line.Text.Contains(text));

    /// <summary>Whether a text stands in the workshop's log, and no popup is shown.</summary>
    static Func<Rehearsal, bool> Warns(string text) => r => !Shows<Modal>(r) && Workshop(r).Sees(text);

    /// <summary>
    /// All 15 characters must play the animation at the same moment; 14 or 16 would not do.
    /// </summary>
    static Func<Rehearsal, bool> AllPlay(ActorAnimation animation) =>
        r => r.Find<TestSceneController>().Characters.Count(each => each.CurrentAnimation == animation) == 15;

    /// <summary>
    /// Gives null as long as no voice of that name exists, and the property patterns in the table
    /// then simply fail.
    /// </summary>
    static SilentVoice? Voice(Rehearsal r) => r.Sound.Voices.Find(voice => voice.Name == Music);

    static Picture Image(Rehearsal r) => r.Find<Picture>("Image");

    /// <summary>Whether the picture has these opacities, each a second after the one before.</summary>
    static bool Fades(Rehearsal r, params double[] opacities) =>
        opacities.All(opacity => Math.Abs(Image(r.Pass(1, 0.02)).Opacity - opacity) < 0.1);
}
