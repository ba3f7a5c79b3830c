namespace Hollowmere.Game;

/// <summary>A role's figure before the sky of its side; its icon, if it has no figure. It stirs under the pointer.</summary>
public sealed partial class RolePortrait : UIController
{
    readonly Role role;
    readonly bool bows;

    /// <param name="bows">Whether it stirs on arrival as well.</param>
    public RolePortrait(Role role, bool bows)
    {
        InitializeComponent();
        (this.role, this.bows) = (role, bows);
        var sky = role.Faction switch { Factions.Town => "town", Factions.Mafia => "mafia", Factions.Vethra => "vethra", _ => "neutral" };
        Scenery.File = $"pictures/halls/sky-{sky}.webp";
        (NameLabel.Text, LoadingText.Text) = (role.Name, $"{l10n("GUI_LOADING")}...");
        role.ShowOn(Emblem);
        role.ShowOn(BigRoleIcon);
    }

    protected override void Start()
    {
        if (string.IsNullOrWhiteSpace(role.File)) ShowIconInstead();
        else
        {
            var loading = Figure.Load($"{role.File}/TopIdle", autoPlay: bows);
            Figure.LWF.Looping = false;
            After(Wait.For(loading), () =>
            {
                LoadingText.IsVisible = false;
                if (loading.Exception?.InnerException is not { } failure) return;
                Logger.LogWarning($"{role} has no figure: {failure.Message}");
                ShowIconInstead();
            });
        }
    }

    protected override void OnPointerEntered(PointerEventArgs e)
    {
        if (!Figure.LWF.IsPlaying) Figure.LWF.Play();
    }

    void ShowIconInstead() => (BigRoleIcon.IsVisible, Emblem.IsVisible, LoadingText.IsVisible) = (true, false, false);
}
