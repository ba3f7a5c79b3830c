namespace Hollowmere.Game;

/// <summary>The cauldron on the square: brewing when the witch has something, else empty, with the time until she has.</summary>
public sealed partial class CauldronMenuIcon : UIController
{
    public CauldronMenuIcon()
    {
        InitializeComponent();
        PointerEntered += (_, _) => Bubble();
    }

    public void Show(bool isActive, double cooldownSeconds)
    {
        Pot.File = isActive ? "pictures/home/cauldron.webp" : "pictures/home/cauldron-empty.webp";
        DailyBrewLabel.IsVisible = isActive;
        Bubbles.IsVisible = isActive;
        Waiting.IsVisible = !isActive;
        CauldronCooldownLabel.ScheduleFor(cooldownSeconds);
        Bubble();
    }

    protected override void Start() => Bubble();

    /// <summary>Plays once and not in a loop, because the square is redrawn for as long as anything moves.</summary>
    void Bubble()
    {
        if (!Bubbles.IsVisible || Bubbles.LWF.IsPlaying) return;
        Bubbles.File = "ui/home/CauldronBrewing";
        Bubbles.LWF.Play(0, 0, 0, looping: false);
    }
}
