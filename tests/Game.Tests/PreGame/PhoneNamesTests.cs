/*
 * Brings up the name question and chat in the phone layout, raises the soft keyboard and measures
 * whether the field in use stays above it.
 */
namespace Hollowmere.Game.Tests;

public sealed class PhoneNamesTests
{
    [AvaloniaFact]
    public void Name_and_chat_wait_for_a_tap_and_are_both_in_sight_above_the_keys()
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).WithoutScenery();
        r.OpenUnseen().Hear(MatchScript.Seats()).UntilScene(Scene.Game).Settle();
        Assert.IsNotType<TextBox>(r.Keyboard);
        var chatField = r.Find<ChatController>("ChatBox").chatInput;
        // Measured before the keys come up, to show later that the chat returns to its place.
        var resting = TopOf(chatField);

        r.Type("PickNamesInput", "Oda").SoftKeyboard(true).Settle();
        // The keys leave 34 percent of the height of 720, about 245, so a field 68 high may start
        // no lower than about 177.
        Assert.InRange(TopOf(r.Keyboard), 0, 720 * 0.34 - 68);
        r.Click(chatField).Type("Hello").Settle();
        Assert.InRange(TopOf(chatField), 0, 720 * 0.34 - 36);
        r.Press(Key.Enter).Settle();
        Assert.Equal(resting, TopOf(chatField));
        Assert.False(r.Keyboard is TextBox);

        double TopOf(Control field) => field.TranslatePoint(default, r.Window)!.Value.Y;
    }
}
