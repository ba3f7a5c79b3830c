/*
 * Collects a reason and a description for one seat and leaves the rest to its listeners.
 * Submitting and cancelling both close the form first and then raise their signal. OnSubmitted
 * carries only the seat, so a listener that wants the rest reads Report, which is built afresh
 * from the controls at each call.
 */
namespace Hollowmere.Game;

/// <summary>The form for reporting a player. It sends nothing, and closes by itself either way.</summary>
public sealed partial class ReportPlayerController : UIController
{
    /// <summary>
    /// The texts are numbered from 0 to 5, and the chosen index itself goes out as the reason, so
    /// their order must not change.
    /// </summary>
    const int ReasonCount = 6;

    readonly int position;

    public ReportPlayerController(string name, int position)
    {
        InitializeComponent();
        (PlayerName.Text, this.position) = (name, position);
        ReasonDropdown.ItemsSource = Enumerable.Range(0, ReasonCount).Select(reason => l10n($"GUI_REPORT_REASON{reason}")).ToList();
        ReasonDropdown.SelectedIndex = 0;
        _ = new ChatInputValidator(DetailsInput) { AllowNewLines = true };
        SubmitButton.Click += (_, _) => Submit();
        CloseButton.Click += (_, _) => HandleEscape();
    }

    /// <summary>With the reported seat.</summary>
    public Signal<int> OnSubmitted { get; } = new();
    public Signal OnCancelled { get; } = new();

    /// <summary>As the server takes it.</summary>
    public ReportedPlayerInfo Report => new()
    {
        Position = position, PlayerName = GetPlayerName(), Reason = GetReason(), Description = GetDetails().ReplaceLineEndings("\r"),
    };

    public string GetPlayerName() => PlayerName.Text ?? "";

    public int GetReason() => ReasonDropdown.SelectedIndex;

    /// <summary>
    /// Line breaks are as the field holds them; only Report turns them into "\r".
    /// </summary>
    public string GetDetails() => DetailsInput.Text ?? "";

    protected override void Start()
    {
        if (!IsMobilePlatform) FocusSoon(DetailsInput);
    }

    protected override bool HandleEscape()
    {
        Close();
        OnCancelled.Raise();
        return true;
    }

    void Submit()
    {
        Close();
        OnSubmitted.Raise(position);
    }
}
