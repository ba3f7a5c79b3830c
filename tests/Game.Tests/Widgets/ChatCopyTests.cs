using Avalonia.Headless;
using Avalonia.Input.Platform;

namespace Hollowmere.Game.Tests;

public sealed class ChatCopyTests
{
    [AvaloniaTheory]
    [InlineData(ScreenLayout.Desktop, 4, 0, true), InlineData(ScreenLayout.Desktop, -1, 0, false)]
    [InlineData(ScreenLayout.Phone, 4, 1, true), InlineData(ScreenLayout.Phone, 4, 0.2, false)]
    [InlineData(ScreenLayout.Phone, -1, 1, false)]
    public async Task A_seats_line_is_copied_by_its_button_or_a_long_press(ScreenLayout layout, int seat, double heldSeconds, bool isCopied)
    {
        using var r = new Rehearsal(layout: layout);
        var chat = r.Show(new ChatController { Width = 420, Height = 300 });
        await r.Window.Clipboard!.SetTextAsync("before");
        chat.AddUserMessage(seat, "Maren", "I was at the mill.");
        var rightEnd = chat.TranslatePoint(new(390, 12), r.Settle().Window)!.Value;

        r.Window.MouseMove(rightEnd);
        r.Settle().Window.MouseDown(rightEnd, MouseButton.Left);
        r.Pass(heldSeconds).Window.MouseUp(rightEnd, MouseButton.Left);

        Assert.Equal(isCopied ? "Maren: I was at the mill." : "before", await r.Settle().Window.Clipboard!.TryGetTextAsync());
    }
}
