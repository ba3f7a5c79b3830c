namespace Hollowmere.Game;

/// <summary>Copies a line that a seat has spoken: by a button that comes under the pointer, on the phone by a long press.</summary>
sealed class ChatCopier : UIController
{
    const double HoldSeconds = 0.6;

    readonly Button button =
        new() { Name = "CopyButton", Classes = { "round", "silent" }, Width = 26, Focusable = false, IsVisible = false };
    readonly RichLines lines;
    readonly Func<int, ChatMessage?> messageAt;
    Point pointer = new(-1, -1);
    Routine? holding;

    /// <param name="lines">It lies over these, in the same panel.</param>
    public ChatCopier(RichLines lines, Func<int, ChatMessage?> messageAt)
    {
        (this.lines, this.messageAt) = (lines, messageAt);
        button.Content = new Icon { Glyph = "copy", Size = 15 };
        Content = new Canvas { Children = { button } };
        var area = (Control)lines.Parent!;
        area.PointerMoved += (_, move) => PointAt(move.GetPosition(lines));
        // The toolkit also reports an exit when a button is pressed.
        area.PointerExited += (_, exit) => PointAt(exit.GetPosition(lines));
        lines.OnArranged.Listen(() => PointAt(pointer));
        lines.PointerPressed += (_, press) => Hold(press.GetPosition(lines));
        // Also when the finger goes on to scroll.
        lines.PointerCaptureLost += (_, _) => holding?.Stop();
        button.Click += (_, _) => Copy(Spoken(pointer), pointer);
    }

    ChatMessage? Spoken(Point point) => new Rect(lines.Bounds.Size).Contains(point)
        && lines.RowAt(point) is var (index, _) && messageAt(index) is { Position: >= 0 } line ? line : null;

    void PointAt(Point point)
    {
        if (lines.RowAt(point)?.Index != lines.RowAt(pointer)?.Index) holding?.Stop();
        pointer = point;
        button.IsVisible = Spoken(point) is not null && !IsMobilePlatform;
        if (lines.RowAt(point) is not var (_, box)) return;
        Canvas.SetLeft(button, box.Right - button.Width - 2);
        Canvas.SetTop(button, Math.Clamp(box.Center.Y - button.Width / 2, 0, Math.Max(0, lines.Bounds.Height - button.Width)));
    }

    void Hold(Point point)
    {
        PointAt(point);
        holding?.Stop();
        var line = Spoken(point);
        if (IsMobilePlatform) holding = After(HoldSeconds, () => Copy(line, point));
    }

    void Copy(ChatMessage? line, Point at)
    {
        if (line is not null) VyxClipboard.Copy(line.PlainText, lines, at);
    }
}
