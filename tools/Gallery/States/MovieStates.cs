/*
 * Lays out many movies side by side in a grid, all stopped at the same frame, to be looked over at
 * once. The states gather file names from the services of the opened application and hand them to
 * Show, which loads and positions the movies.
 */
namespace Hollowmere.Gallery;

public static class MovieStates
{
    public static void Cast(Rehearsal r) => Show(r, columns: 6, frame: 1,
    [
        .. Enumerable.Range(0, 12).Select(id => Character(r, id).Animations[ActorAnimation.FrontIdle].FileName),
        .. Enumerable.Range(0, 6).Select(id => r.Services.PetService.GetPetData(id, 0)!.Animations[ActorAnimation.Idle].FileName),
    ]);

    /// <summary>
    /// The number of the death also serves as the character id, so each death needs a character
    /// with that id.
    /// </summary>
    public static void Deaths(Rehearsal r) => Show(r, columns: 4, frame: 20,
        [.. Enum.GetValues<DeathAnimation>().Select(death => Character(r, (int)death, death).Animations[ActorAnimation.Execute].FileName)]);

    public static void Taunts(Rehearsal r) => Show(r, columns: 4, frame: 10,
        [.. r.Open().Services.TauntService.GetTauntData().Select(taunt => taunt.Path + "/Preview")]);

    static CharacterData Character(Rehearsal r, int id, DeathAnimation death = default) =>
        r.Open().Services.CharacterService.GetCharacterData(id, 0, death)!;

    static void Show(Rehearsal r, int columns, int frame, string[] files)
    {
        var grid = r.Show(new Avalonia.Controls.Primitives.UniformGrid { Columns = columns, Margin = new(50) });
        var loaders = files.Select(file => new LWFLoader { File = file }).ToList();
        grid.Children.AddRange(loaders);
        // GoTo needs a loaded movie, so the wait covers all loaders first.
        r.Until(() => loaders.All(loader => loader.LWF.Movie is not null));
        foreach (var loader in loaders) loader.LWF.GoTo(frame);
    }
}
