namespace Hollowmere.Stage;

/// <summary>Shows a popup larger, as far as the stage has room for it. The theme sets the scale by the layout.</summary>
public sealed class PopupSizer : Decorator
{
    /// <summary>The room that is left free all round: as wide as the proscenium, so that nothing touches the edge of the screen.</summary>
    const double Edge = 18;

    public static readonly StyledProperty<double> ScaleProperty = AvaloniaProperty.Register<PopupSizer, double>(nameof(Scale), 1);

    static PopupSizer() => AffectsArrange<PopupSizer>(ScaleProperty);

    public double Scale { get => GetValue(ScaleProperty); set => SetValue(ScaleProperty, value); }

    protected override Size ArrangeOverride(Size finalSize)
    {
        var stage = Theatre.StageSize.Deflate(new(Edge));
        var room = Math.Min(stage.Width / finalSize.Width, stage.Height / finalSize.Height);
        var scale = Math.Min(Scale, Math.Max(1, room));
        RenderTransform = scale == 1 ? null : new ScaleTransform(scale, scale);
        return base.ArrangeOverride(finalSize);
    }
}
