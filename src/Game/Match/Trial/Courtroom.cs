namespace Hollowmere.Game;

/// <summary>The accused in the light, under the beam of the scales. It is scenery: papers may cover it.</summary>
public sealed partial class Courtroom : MatchPanel
{
    public Courtroom() => InitializeComponent();

    public void Show(Player accused)
    {
        JudgementPlayerNameLabel.Text = l10n("GUI_TOWN_MAY_VOTE_ON_THEM", ("name", Markup.Defuse(accused.Name)));
        (IsVisible, Accused.File) = (true, Services.CharacterService.GetCharacterData(accused)?.Animations[ActorAnimation.Afraid].FileName);
    }

    public void Hide() => (IsVisible, Accused.File) = (false, null);
}
