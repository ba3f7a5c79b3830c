namespace Hollowmere.Game;

/// <summary>A character or a pet that faces the audience. It stirs on arrival and under the pointer, and else stands still.</summary>
public sealed class Puppet : Decorator
{
    readonly LWFLoader movie = new() { IsHitTestVisible = false };

    public Puppet() => Child = new Panel { Background = Brushes.Transparent, Children = { movie } };

    /// <summary>A random character is shown as a die until the match has chosen one; an unknown id gives the first character.</summary>
    public void ShowCharacter(int id)
    {
        var characters = Services.CharacterService;
        Show(id == UserSelections.RANDOM_SELECTION
            ? Services.CustomizationService.GetCharacterData(id)?.PreviewFile
            : FrontOf(characters.GetCharacterData(characters.IsValidCharacter(id) ? id : 0, 0, default)));
    }

    /// <summary>An id that stands for no pet leaves the place empty.</summary>
    public void ShowPet(int id) => Show(id == UserSelections.RANDOM_SELECTION
        ? Services.CustomizationService.GetPetData(id)?.PreviewFile
        : Services.PetService.IsValidPet(id) ? FrontOf(Services.PetService.GetPetData(id, 0)) : null);

    public void Stir()
    {
        if (!movie.LWF.IsPlaying) movie.LWF.Play();
    }

    protected override void OnPointerEntered(PointerEventArgs e) => Stir();

    static string? FrontOf(ActorData? actor) => actor?.Animations[ActorAnimation.FrontIdle].FileName;

    void Show(string? file)
    {
        movie.File = file;
        movie.LWF.Looping = false;
    }
}
