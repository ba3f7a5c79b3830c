namespace Hollowmere.Game;

/// <summary>A role's figure before the sky of its side; its icon, if it has no figure. It moves while it is in sight.</summary>
public sealed partial class RolePortrait : UIController
{
    /// <summary>The width of the card's edge. While no more than that is in sight, the figure is not, and keeps still.</summary>
    const double Rim = 20;

    readonly Role role;
    bool isInSight;

    public RolePortrait(Role role)
    {
        InitializeComponent();
        this.role = role;
        var sky = role.Faction switch { Factions.Town => "town", Factions.Mafia => "mafia", Factions.Vethra => "vethra", _ => "neutral" };
        Scenery.File = $"pictures/halls/sky-{sky}.webp";
        (NameLabel.Text, LoadingText.Text) = (role.Name, $"{l10n("GUI_LOADING")}...");
        role.ShowOn(Emblem);
        role.ShowOn(BigRoleIcon);
        EffectiveViewportChanged += (_, view) =>
        {
            isInSight = view.EffectiveViewport.Intersects(new Rect(Bounds.Size).Deflate(Rim));
            MoveIfInSight();
        };
    }

    protected override void Start()
    {
        if (string.IsNullOrWhiteSpace(role.File)) ShowIconInstead();
        else
        {
            var loading = Figure.Load($"{role.File}/TopIdle", autoPlay: false);
            After(Wait.For(loading), () =>
            {
                LoadingText.IsVisible = false;
                MoveIfInSight();
                if (loading.Exception?.InnerException is not { } failure) return;
                Logger.LogWarning($"{role} has no figure: {failure.Message}");
                ShowIconInstead();
            });
        }
    }

    void MoveIfInSight()
    {
        if (!isInSight) Figure.LWF.Stop();
        else if (!Figure.LWF.IsPlaying) Figure.LWF.Play();
    }

    void ShowIconInstead() => (BigRoleIcon.IsVisible, Emblem.IsVisible, LoadingText.IsVisible) = (true, false, false);
}
