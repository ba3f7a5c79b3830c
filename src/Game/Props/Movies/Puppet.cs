namespace Hollowmere.Game;

/// <summary>A character or a pet that faces the audience. It stirs on arrival and under the pointer, and else stands still.</summary>
public sealed class Puppet : Decorator
{
    readonly LWFLoader movie = new() { IsHitTestVisible = false };

    public Puppet() => Child = new Panel { Background = Brushes.Transparent, Children = { movie } };

    static IServiceLocator Services => GlobalServiceLocator.Instance!;

    /// <summary>An id that stands for nobody, "random" for one, gives the first character.</summary>
    public void ShowCharacter(int id) =>
        Show(Services.CharacterService.GetCharacterData(Services.CharacterService.IsValidCharacter(id) ? id : 0, 0, default));

    /// <summary>An id that stands for no pet leaves the place empty.</summary>
    public void ShowPet(int id) => Show(Services.PetService.IsValidPet(id) ? Services.PetService.GetPetData(id, 0) : null);

    public void Stir()
    {
        if (!movie.LWF.IsPlaying) movie.LWF.Play();
    }

    protected override void OnPointerEntered(PointerEventArgs e) => Stir();

    void Show(ActorData? actor)
    {
        movie.File = actor?.Animations[ActorAnimation.FrontIdle].FileName;
        movie.LWF.Looping = false;
    }
}
