namespace Hollowmere.Gallery.Tests;

/// <summary>Every state of the gallery can be brought about in both languages, logs no error, and has room for its words.</summary>
public class GalleryTests
{
    public static TheoryData<string> States => [.. ScreenState.All.Select(state => state.Name)];

    [AvaloniaTheory, MemberData(nameof(States))]
    public void In_English(string state) => Rehearse(state, languageId: 1);

    [AvaloniaTheory, MemberData(nameof(States))]
    public void In_German(string state) => Rehearse(state, languageId: 2);

    static void Rehearse(string name, int languageId)
    {
        var faults = ScreenState.All.Single(state => state.Name == name).Rehearse(languageId);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
