namespace Hollowmere.Game.Tests;

public sealed class PhoneNamesTests
{
    [AvaloniaFact]
    public void The_name_waits_for_a_tap_and_only_the_chat_rises_above_the_keys()
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).WithoutScenery();
        r.OpenUnseen().Hear(MatchScript.Seats()).UntilScene(Scene.Game).Settle();
        Assert.IsNotType<TextBox>(r.Keyboard);
        var chatField = r.Find<ChatController>("ChatBox").chatInput;
        var resting = ChatFieldY();

        r.Type("PickNamesInput", "Oda").SoftKeyboard(true).Settle();
        Assert.Equal(resting, ChatFieldY());
        r.Click(chatField).Type("Hello").Settle();
        Assert.InRange(ChatFieldY(), 0, 720 * 0.34 - 36);
        r.Press(Key.Enter).Settle();
        Assert.Equal(resting, ChatFieldY());
        Assert.False(r.Keyboard is TextBox);

        double ChatFieldY() => chatField.TranslatePoint(default, r.Window)!.Value.Y;
    }
}
