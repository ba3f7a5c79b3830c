using System.Reflection;

namespace Hollowmere.Gallery;

/// <summary>One screen in one state: a public static method that takes a <see cref="Rehearsal"/>, in a class such as LoginStates.</summary>
public sealed record ScreenState(string Name, Action<Rehearsal> Bring)
{
    const string Suffix = "States";

    public static IReadOnlyList<ScreenState> All { get; } =
    [
        .. from screen in typeof(ScreenState).Assembly.GetExportedTypes()
           where screen.Name.EndsWith(Suffix, StringComparison.Ordinal)
           orderby screen != typeof(WorkshopStates), screen != typeof(TestSceneStates), screen.Name
           from method in screen.GetMethods(BindingFlags.Public | BindingFlags.Static)
           where method.ReturnType == typeof(void) && method.GetParameters() is [{ ParameterType.Name: nameof(Rehearsal) }]
           select new ScreenState($"{screen.Name[..^Suffix.Length]}/{method.Name}", method.CreateDelegate<Action<Rehearsal>>()),
        .. RefusalStates.Numbered,
    ];

    /// <summary>See <see cref="RefusalStates.Series"/>.</summary>
    public bool IsOneOfASeries { get; init; }

    public bool DiffersOnThePhone =>
        Bring.Method.IsDefined(typeof(BothLayoutsAttribute)) || Bring.Method.DeclaringType!.IsDefined(typeof(BothLayoutsAttribute));

    /// <summary>Brings the state about without a display, saves its picture, and tells what was wrong with it.</summary>
    /// <param name="settings">See <see cref="Rehearsal.With"/>.</param>
    public List<string> Rehearse(int languageId = 1, ScreenLayout layout = ScreenLayout.Desktop, string[]? settings = null,
        Func<Rehearsal, IEnumerable<string>>? tryOut = null)
    {
        using var rehearsal = new Rehearsal(languageId: languageId, layout: layout).With(settings ?? []);
        var folder = (rehearsal.IsPhone ? "phone/" : "") + (languageId == 1 ? "" : $"language-{languageId}/")
            + (settings is null or [] ? "" : "with-settings/");
        try { Bring(rehearsal); }
        finally { rehearsal.Settle().Picture(folder + Name); }
        return
        [
            .. rehearsal.Errors.Select(line => line.Text), .. rehearsal.Blemishes(),
            .. rehearsal.All<Control>().SelectMany(VainRules.On).Distinct(), .. tryOut?.Invoke(rehearsal) ?? [],
        ];
    }
}
