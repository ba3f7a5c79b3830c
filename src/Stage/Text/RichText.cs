using Avalonia.Controls.Documents;

namespace Hollowmere.Stage;

/// <summary>A wrapping label for <see cref="Markup"/>. Font and colour are inherited, as for any text.</summary>
public class RichText : Control
{
    public static readonly StyledProperty<string?> TextProperty = AvaloniaProperty.Register<RichText, string?>(nameof(Text));
    public static readonly StyledProperty<IBrush?> OutlineProperty = AvaloniaProperty.Register<RichText, IBrush?>(nameof(Outline));
    public static readonly StyledProperty<IBrush?> ShadowProperty = AvaloniaProperty.Register<RichText, IBrush?>(nameof(Shadow));
    public static readonly StyledProperty<double?> MinFontSizeProperty = AvaloniaProperty.Register<RichText, double?>(nameof(MinFontSize));
    public static readonly StyledProperty<int> VisibleLettersProperty =
        AvaloniaProperty.Register<RichText, int>(nameof(VisibleLetters), int.MaxValue);
    public static readonly StyledProperty<IBrush?> ForegroundProperty = TextElement.ForegroundProperty.AddOwner<RichText>();
    public static readonly StyledProperty<FontFamily> FontFamilyProperty = TextElement.FontFamilyProperty.AddOwner<RichText>();
    public static readonly StyledProperty<double> FontSizeProperty = TextElement.FontSizeProperty.AddOwner<RichText>();
    public static readonly StyledProperty<FontWeight> FontWeightProperty = TextElement.FontWeightProperty.AddOwner<RichText>();
    public static readonly StyledProperty<FontStyle> FontStyleProperty = TextElement.FontStyleProperty.AddOwner<RichText>();
    public static readonly StyledProperty<TextAlignment> TextAlignmentProperty = TextBlock.TextAlignmentProperty.AddOwner<RichText>();

    static readonly HashSet<AvaloniaProperty> Shaping =
    [
        TextProperty, MinFontSizeProperty, VisibleLettersProperty, OutlineProperty, ShadowProperty,
        ForegroundProperty, FontFamilyProperty, FontSizeProperty, FontWeightProperty, FontStyleProperty, TextAlignmentProperty,
    ];

    /// <summary>No letters shrink below it: smaller ones cannot be read.</summary>
    public const double SmallestFontSize = 12;

    static readonly Lazy<Cursor> Hand = new(() => new(StandardCursorType.Hand));

    List<Piece> pieces = [];
    RichLayout? layout;
    TextDress dress;
    double layoutWidth;
    string? pressedLink;

    public string? Text { get => GetValue(TextProperty); set => SetValue(TextProperty, value); }
    public IBrush? Outline { get => GetValue(OutlineProperty); set => SetValue(OutlineProperty, value); }
    public IBrush? Shadow { get => GetValue(ShadowProperty); set => SetValue(ShadowProperty, value); }

    /// <summary>
    /// When set, the letters shrink down to this size until the text fits the height that it is given and no word is broken, but never
    /// below <see cref="SmallestFontSize"/>.
    /// </summary>
    public double? MinFontSize { get => GetValue(MinFontSizeProperty); set => SetValue(MinFontSizeProperty, value); }

    /// <summary>Whether it is a name: where the smallest letters would still break a word, one line is cut, as in any list.</summary>
    public bool IsName { get; set { field = value; InvalidateMeasure(); } }

    /// <summary>Keeps the text's own colours and sizes, even where they are hard to read.</summary>
    public bool IsAsWritten { get; set; }

    /// <summary>How many letters are painted, to show a text letter by letter. The rest keeps its place.</summary>
    public int VisibleLetters { get => GetValue(VisibleLettersProperty); set => SetValue(VisibleLettersProperty, value); }

    public IBrush? Foreground { get => GetValue(ForegroundProperty); set => SetValue(ForegroundProperty, value); }
    public FontFamily FontFamily { get => GetValue(FontFamilyProperty); set => SetValue(FontFamilyProperty, value); }
    public double FontSize { get => GetValue(FontSizeProperty); set => SetValue(FontSizeProperty, value); }
    public FontWeight FontWeight { get => GetValue(FontWeightProperty); set => SetValue(FontWeightProperty, value); }
    public FontStyle FontStyle { get => GetValue(FontStyleProperty); set => SetValue(FontStyleProperty, value); }
    public TextAlignment TextAlignment { get => GetValue(TextAlignmentProperty); set => SetValue(TextAlignmentProperty, value); }

    public TextSpacing Spacing { get; set { field = value; Read(); } }

    /// <summary>Whether it may take several lines. If not, it ends with an ellipsis where the room ends, and explains itself.</summary>
    public bool Wraps { get; set { field = value; InvalidateMeasure(); } } = true;

    /// <summary>The finish of the letters. <see cref="Outline"/> and <see cref="Shadow"/> are added to it.</summary>
    public FontMaterial Material { get; set { field = value; InvalidateVisual(); } } = FontMaterial.Plain;

    /// <summary>Takes the place of all other colours.</summary>
    public ColorGradient? Gradient { get; set { field = value; InvalidateVisual(); } }

    /// <summary>What a click on a link does, unless somebody listens to <see cref="OnLinkClicked"/>; the program says.</summary>
    public static Action<Control, string, Point> FollowLink { get; set; } = (_, _, _) => { };

    public string PlainText => string.Concat(pieces.Select(piece => piece.Text));

    public IEnumerable<string> Links => pieces.Select(piece => piece.Look.Link).OfType<string>().Distinct();

    /// <summary>An inline picture counts as one.</summary>
    public int LetterCount => pieces.Sum(piece => piece.Length);

    /// <summary>The size that the text takes, which is more than the label's where it does not fit.</summary>
    public Size TextSize => layout?.Size ?? default;

    /// <inheritdoc cref="RichLayout.IsCut" />
    public bool IsCut => layout?.IsCut == true;

    /// <inheritdoc cref="RichLayout.BreaksWords" />
    public bool BreaksWords => layout?.BreaksWords == true;

    /// <inheritdoc cref="RichLayout.Hands" />
    public IEnumerable<(double FontSize, IBrush? Ink)> Hands => layout?.Hands ?? [];

    public Signal<string> OnLinkClicked { get; } = new();

    /// <summary>Says how a letter is moved, from the middle of its foot. Null for straight lines.</summary>
    protected virtual Func<Point, Matrix>? Bend => null;

    public string? LinkAt(Point point) => layout?.LinkAt(point);

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        if (layout is null) return;
        if (pieces.Exists(piece => piece.Look.Link is not null)) context.FillRectangle(Brushes.Transparent, new Rect(Bounds.Size));
        var material = Outline is null ? Material : Material with { OutlineColor = Outline };
        if (Shadow is not null) material = material with { UnderlayType = FontUnderlayType.Normal, UnderlayColor = Shadow };
        new Lettering(context, layout, dress.FontSize, Bend).Draw(default, material, Gradient);
    }

    protected override Size MeasureOverride(Size availableSize)
    {
        dress = new(new Typeface(FontFamily, FontStyle, FontWeight), FontSize, Foreground, TextAlignment)
        {
            Spacing = Spacing, IsOneLine = !Wraps, IsAsWritten = IsAsWritten,
        };
        var size = LayOut(availableSize.Width);
        var smallest = IsAsWritten ? MinFontSize : MinFontSize is { } wanted ? Math.Max(wanted, SmallestFontSize) : null;
        if (FontSize - smallest is { } range and >= 1 && Overflows())
        {
            // The search goes by halving, because a page may name hundreds of sizes to try.
            var (tooFew, enough) = (0, (int)range);
            while (enough - tooFew > 1)
            {
                var points = (tooFew + enough) / 2;
                ShrinkBy(points);
                (tooFew, enough) = Overflows() ? (points, enough) : (tooFew, points);
            }
            ShrinkBy(enough);
        }
        if (IsName && BreaksWords)
        {
            dress = dress with { IsOneLine = true };
            size = LayOut(availableSize.Width);
        }
        return new(Math.Ceiling(size.Width), Math.Ceiling(size.Height));

        bool Overflows() => size.Height > availableSize.Height + 0.5 || IsCut || BreaksWords;

        void ShrinkBy(int points)
        {
            dress = dress with { FontSize = FontSize - points };
            size = LayOut(availableSize.Width);
        }
    }

    protected override Size ArrangeOverride(Size finalSize)
    {
        var isFlushLeft = TextAlignment is TextAlignment.Left or TextAlignment.Start
            && pieces.TrueForAll(piece => piece.Look.Alignment is null);
        if (finalSize.Width != layoutWidth && (!isFlushLeft || finalSize.Width < TextSize.Width)) LayOut(finalSize.Width);
        return finalSize;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == TextProperty) Read();
        if (Shaping.Contains(change.Property)) InvalidateMeasure();
    }

    protected override void OnPointerMoved(PointerEventArgs e) => PointAt(LinkAt(e.GetPosition(this)));

    protected override void OnPointerExited(PointerEventArgs e) => PointAt(null);

    /// <summary>Takes a press on a link, so that what the text lies on is not pressed with it.</summary>
    protected override void OnPointerPressed(PointerPressedEventArgs e)
    {
        pressedLink = e.Properties.IsLeftButtonPressed ? LinkAt(e.GetPosition(this)) : null;
        e.Handled = pressedLink is not null;
    }

    protected override void OnPointerReleased(PointerReleasedEventArgs e)
    {
        if (pressedLink is not { } link || LinkAt(e.GetPosition(this)) != link) return;
        e.Handled = true;
        if (OnLinkClicked.HasListeners) OnLinkClicked.Raise(link);
        else FollowLink(this, link, e.GetPosition(this));
    }

    protected override void OnPointerCaptureLost(PointerCaptureLostEventArgs e) => pressedLink = null;

    void PointAt(string? link) => Cursor = link is null ? null : Hand.Value;

    void Read()
    {
        pieces = Spacing.SpaceWords(Markup.Parse(Text ?? ""));
        InvalidateMeasure();
    }

    Size LayOut(double width)
    {
        layout?.Dispose();
        layout = new RichLayout(pieces, dress, width, VisibleLetters);
        layoutWidth = width;
        InvalidateVisual();
        return layout.Size;
    }
}
