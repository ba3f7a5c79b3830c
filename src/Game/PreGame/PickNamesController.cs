namespace Hollowmere.Game;

/// <summary>The form in which players choose their name for this match.</summary>
public sealed partial class PickNamesController : UIController
{
    const int LongestName = 16;

    readonly RotateTransform tilt = new();

    /// <summary>The names that the server has yet to grant or refuse, which it does in their order.</summary>
    readonly Queue<string> askedFor = [];
    (string Name, int Seat)? granted;
    Routine? swing;

    public PickNamesController()
    {
        InitializeComponent();
        NameTag.RenderTransform = tilt;
        PickNamesInput.TextChanged += (_, _) => CountLetters();
        SubmitButton.Click += (_, _) => HandleUserSubmittedName();
    }

    /// <summary>The server has granted the name that this player asked for.</summary>
    public Signal OnNameTaken { get; } = new();

    string Typed => PickNamesInput.Text ?? "";

    /// <summary>Puts the keyboard in the field, except on the phone, where the field waits for a tap.</summary>
    public void SetFocusToNameInput()
    {
        if (IsMobilePlatform) return;
        FocusSoon(PickNamesInput);
        // A field that was emptied and filled again keeps its old selection, and does not paint it until it changes.
        PickNamesInput.SelectionEnd = 0;
        PickNamesInput.SelectAll();
    }

    protected override void Start()
    {
        var (game, selections) = (Services.GameService, Services.UserService.Selections);
        Listen(game.Heard<Server.UserChosenNameMessage>(), message => HandleOnUserChosenName(message.Position, message.PlayerName));
        Listen(game.Heard<Server.InvalidNameMessage>(), message => HandleOnInvalidName(message.Reason));
        Logger.Log($"Setting pick names end time to: {game.PickNamesEndTime}");
        PickNamesTimer.ScheduleAt(game.PickNamesEndTime);
        PickNamesInput.Text = selections.inGameName;
        Player.ShowCharacter(selections.character);
        Hint.Text = l10n("GUI_PREGAME_ANY_NAME");
        CountLetters();
        Swing(degrees: 3);
    }

    protected override bool HandleEnter()
    {
        if (!PickNamesInput.IsFocused) return false;
        if (Fits(Typed)) SubmitName(Typed);
        else PlaySound(CommonSound.Error);
        return true;
    }

    static bool Fits(string name) => name.Length is > 0 and <= LongestName;

    static string Letters(string name) => name.Replace(" ", "");

    void HandleUserSubmittedName()
    {
        if (Fits(Typed.Trim())) SubmitName(Typed.Trim());
        PickNamesInput.Text = "";
        SetFocusToNameInput();
    }

    void SubmitName(string name)
    {
        PlaySound(ButtonClicks.Sound);
        askedFor.Enqueue(name.Trim());
        PickNamesInput.Text = "";
        Complaint.IsVisible = false;
        Services.GameService.PickName(name);
    }

    /// <summary>
    /// The first name to be granted tells the player's seat, and is known by its letters: the server may have dropped spare blanks.
    /// </summary>
    void HandleOnUserChosenName(int seat, string name)
    {
        if (!askedFor.TryPeek(out var asked) || (granted is { } mine ? seat != mine.Seat : Letters(name) != Letters(asked))) return;
        granted = (askedFor.Dequeue(), seat);
        Question.Text = l10n("GUI_PREGAME_GREETING", ("name", Markup.Defuse(name.Trim())));
        Hint.Text = l10n("GUI_PREGAME_NAME_IS_YOURS");
        (SubmitButton.Content, Complaint.IsVisible) = (l10n("GUI_PREGAME_CHANGE_NAME"), false);
        SubmitButton.Classes.Remove("main");
        Question.Pop(from: 0.6);
        Swing(degrees: 2);
        Player.Stir();
        OnNameTaken.Raise();
    }

    void HandleOnInvalidName(int reason)
    {
        (Complaint.Text, Complaint.IsVisible) = (l10n(MatchMarkup.Numbered("GUI_INVALID_NAME_MESSAGE", reason)), true);
        if (!askedFor.TryDequeue(out var refused) && granted is { } theirs)
        {
            // This player has asked for no other name, so the one that was granted last went to somebody else who had asked for it too.
            (refused, granted) = (theirs.Name, null);
            Question.Text = l10n("GUI_PREGAME_QUESTION");
            Hint.Text = l10n("GUI_PREGAME_ANY_NAME");
        }
        if (Typed == "") PickNamesInput.Text = refused;
        PickNamesInput.Shake();
        SetFocusToNameInput();
    }

    void CountLetters() => LetterCount.Text = l10n("GUI_PREGAME_LETTERS", ("count", Typed.Length), ("max", LongestName));

    void Swing(double degrees)
    {
        swing?.Stop();
        swing = Run(Clock.Over(1.6, t => tilt.Angle = degrees * (1 - t) * (1 - t) * Math.Sin(t * 4 * Math.PI)));
    }
}
