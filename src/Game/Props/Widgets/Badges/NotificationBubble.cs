namespace Hollowmere.Game;

/// <summary>A count at the upper right corner of the panel that it is in. It shows only when there is something to count.</summary>
public sealed partial class NotificationBubble : Border
{
    public const int MaxValue = 999;

    public NotificationBubble() => InitializeComponent();

    public int Amount
    {
        get;
        set
        {
            if (value > field) this.Pop(from: 0.5);
            field = value;
            IsVisible = value > 0;
            TextField.Text = $"{Math.Clamp(value, 0, MaxValue)}";
        }
    }
}
