namespace Hollowmere.Game;

/// <summary>Copies a line that a seat has spoken: by a button that comes under the pointer, on the phone by a long press.</summary>
sealed class ChatCopier : UIController
{
    const double HoldSeconds = 0.6;

    /// <summary>Grows over the line that a finger is held on, until it is copied.</summary>
    readonly Border progress = new() { Background = Palette.Brush("Lamp"), Opacity = 0.4, IsHitTestVisible = false, IsVisible = false };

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
        Content = new Canvas { Children = { progress, button } };
        var area = (Control)lines.Parent!;
        area.PointerMoved += (_, move) => PointAt(move.GetPosition(lines));
        // The toolkit also reports an exit when a button is pressed.
        area.PointerExited += (_, exit) => PointAt(exit.GetPosition(lines));
        lines.OnArranged.Listen(() => PointAt(pointer));
        lines.PointerPressed += (_, press) => Hold(press.GetPosition(lines));
        // The finger is lost as well when it goes on to scroll.
        lines.PointerCaptureLost += (_, _) => LetGo();
        button.Click += (_, _) => Copy(Spoken(pointer), pointer);
    }

    ChatMessage? Spoken(Point point) => new Rect(lines.Bounds.Size).Contains(point)
        && lines.RowAt(point) is var (index, _) && messageAt(index) is { Position: >= 0 } line ? line : null;

    void PointAt(Point point)
    {
        if (lines.RowAt(point)?.Index != lines.RowAt(pointer)?.Index) LetGo();
        pointer = point;
        button.IsVisible = Spoken(point) is not null && !IsMobilePlatform;
        if (lines.RowAt(point) is not var (_, box)) return;
        Canvas.SetLeft(button, box.Right - button.Width - 2);
        Canvas.SetTop(button, Math.Clamp(box.Center.Y - button.Width / 2, 0, Math.Max(0, lines.Bounds.Height - button.Width)));
    }

    void Hold(Point point)
    {
        PointAt(point);
        LetGo();
        if (!IsMobilePlatform || Spoken(point) is not { } line || lines.RowAt(point) is not var (_, box)) return;
        (progress.Width, progress.Height) = (0, box.Height);
        Canvas.SetTop(progress, box.Top);
        progress.IsVisible = true;
        holding = Run(Steps());

        IEnumerable<Wait> Steps()
        {
            // For the time of a tap there is nothing to see.
            yield return Wait.For(Clock.Over(HoldSeconds, t => progress.Width = box.Width * Math.Max(0, t - 0.3) / 0.7));
            progress.IsVisible = false;
            Copy(line, point);
        }
    }

    void LetGo()
    {
        progress.IsVisible = false;
        holding?.Stop();
    }

    void Copy(ChatMessage? line, Point at)
    {
        if (line is not null) VyxClipboard.Copy(line.PlainText, lines, at);
    }
}
