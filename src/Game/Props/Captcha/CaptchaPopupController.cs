namespace Hollowmere.Game;

/// <summary>The server's question to tell people from programs. It cannot be closed before it is answered.</summary>
public sealed partial class CaptchaPopupController : UIController
{
    public enum BlurbType { Standard, TryAgain, LastTry, Success }

    readonly ServerRequest answering;

    public CaptchaPopupController()
    {
        InitializeComponent();
        answering = new(this, SetButton);
        AnswerField.TextChanging += (_, _) => SetButton();
        SubmitButton.Click += (_, _) => Submit();
        CloseButton.Click += (_, _) => Close();
    }

    public bool IsAsking { get; private set; }

    protected override Layer PopupLayer => Layer.Deadlines;

    /// <summary>A question that replaces an unanswered one counts as another try.</summary>
    public void Ask(string question)
    {
        QuestionLabel.Text = question;
        SetBlurb(IsAsking ? BlurbType.TryAgain : BlurbType.Standard);
    }

    protected override void Start()
    {
        Listen(Services.UserService.OnCaptchaResult, HandleOnCaptchaResult);
        // At the first dawn the match asks while the pre-game scene still covers it.
        After(Wait.Until(() => IsInFront(this)), TakeKeyboard);
    }

    protected override bool HandleEnter()
    {
        if (IsAsking) Submit();
        else Close();
        return true;
    }

    protected override bool HandleEscape()
    {
        if (!IsAsking) Close();
        return true;
    }

    void Submit()
    {
        if (AnswerField.Trimmed == "") PlaySound(CommonSound.Error);
        if (!SubmitButton.IsEnabled) return;
        answering.Send(() => Services.UserService.AnswerCaptcha(AnswerField.Trimmed));
    }

    void SetButton() => SubmitButton.IsEnabled = AnswerField.Trimmed != "" && !answering.IsPending;

    void HandleOnCaptchaResult(bool status, int failureCount)
    {
        Logger.Log($"Captcha status: {status}");
        var isLastTry = failureCount + 1 == Services.UserService.CaptchaMaxTries;
        SetBlurb(status ? BlurbType.Success : isLastTry ? BlurbType.LastTry : BlurbType.TryAgain);
    }

    void SetBlurb(BlurbType type)
    {
        var (key, glyph, colour, sound) = type switch
        {
            BlurbType.Standard => ("GUI_CAPTCHA_SUMMARY", "dialog-question", "River", null),
            BlurbType.TryAgain => ("GUI_CAPTCHA_FAILED_1", "dialog-error", "Brick", CommonSound.Error),
            BlurbType.LastTry => ("GUI_CAPTCHA_FAILED_2", "dialog-warning", "Brick", CommonSound.Error),
            _ => ("GUI_CAPTCHA_SUCCESS", "dialog-tick", "Moss", CommonSound.Fanfare),
        };
        IsAsking = type != BlurbType.Success;
        BlurbLabel.Text = l10n(key);
        Kind.Glyph = glyph;
        Kind.Background = Palette.Brush(colour);
        BlurbLabel.Foreground = Palette.Brush(sound == CommonSound.Error ? "Brick" : "Ink");
        (Riddle.IsVisible, CloseButton.IsVisible) = (IsAsking, !IsAsking);
        AnswerField.Text = "";
        answering.Settle();
        SetButton();
        if (sound is not null) PlaySound(sound);
        TakeKeyboard();
    }

    void TakeKeyboard() => FocusSoon(IsAsking ? AnswerField : CloseButton);
}
