namespace Dawnmere.Widgets;

public enum UIOverflow { ShrinkContent, ClampContent, ResizeFreely, ResizeHeight }

public enum UITextEffect { None, Shadow, Outline }

public enum UITextAlignment { Automatic, Left, Center, Right }

public enum UICrispness { Never, OnDesktop, Always }

/// <summary>Displays text. Its glyphs are drawn for the exact size on the screen, so that they are sharp at any window size.</summary>
public partial class UILabel : UIWidget
{
    /// <summary>Font sizes between which a text is shrunk. No glyph is drawn larger than 1000 pixels.</summary>
    private const float MinShrunkSize = 4, MaxShrunkSize = 1000;

    private readonly TextLayout _layout = new();
    private bool _isTextStale = true;

    /// <summary>Whether labels draw shadows and outlines. Scripts can switch them off, but text is then hard to read on a light
    /// background.</summary>
    public static bool effectsEnabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var panel in UIPanel.list)
                foreach (var widget in panel.widgets)
                    if (widget is UILabel label)
                        label.MarkGlyphsChanged();
        }
    } = true;

    /// <summary>Supports tags if <see cref="supportEncoding"/> is on: [RRGGBB] or [RRGGBBAA] begins a colour and [-] ends it; [b] and [/b]
    /// enclose bold text. Other brackets are plain text.</summary>
    [field: Serialized] public string text { get; set { if (field != (value ??= "")) { field = value; MarkTextChanged(); } } } = "";

    [field: Serialized] public int fontSize { get; set { if (field != value) { field = Math.Max(1, value); MarkTextChanged(); } } } = 20;

    [field: Serialized] public UIFontStyle fontStyle { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>The font. Takes precedence over <see cref="bitmapFont"/>.</summary>
    [field: Serialized] public UIFont? dynamicFont { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    [field: Serialized] public UIFont? bitmapFont { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>What to do if the text does not fit: shrink it, cut it off, or resize the label.</summary>
    [field: Serialized] public UIOverflow overflowMethod { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>Maximum line width for a label that resizes freely. 0 for no limit.</summary>
    [field: Serialized] public int maxLineWidth { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>0 for no limit.</summary>
    [field: Serialized] public int maxLineCount { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    [field: Serialized] public bool supportEncoding { get; set { if (field != value) { field = value; MarkTextChanged(); } } } = true;

    [field: Serialized] public int spacingX { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    [field: Serialized] public int spacingY { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>Uses <see cref="floatSpacingX"/> and <see cref="floatSpacingY"/> instead of the whole numbers.</summary>
    [field: Serialized] public bool useFloatSpacing { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    [field: Serialized] public float floatSpacingX { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    [field: Serialized] public float floatSpacingY { get; set { if (field != value) { field = value; MarkTextChanged(); } } }

    /// <summary>Automatic aligns by the pivot.</summary>
    [field: Serialized] public UITextAlignment alignment { get; set { if (field != value) { field = value; MarkChanged(); } } }

    [field: Serialized] public UITextEffect effectStyle { get; set { if (field != value) { field = value; MarkGlyphsChanged(); } } }

    [field: Serialized] public Color effectColor { get; set { if (field != value) { field = value; MarkChanged(); } } } = Color.Black;

    /// <summary>Offset of the shadow to the right and down, or width of the outline, in units.</summary>
    [field: Serialized]
    public Vector2 effectDistance { get; set { if (field != value) { field = value; MarkGlyphsChanged(); } } } = Vector2.One;

    [field: Serialized] public bool applyGradient { get; set { if (field != value) { field = value; MarkChanged(); } } }

    [field: Serialized] public Color gradientTop { get; set { if (field != value) { field = value; MarkChanged(); } } } = Color.White;

    [field: Serialized]
    public Color gradientBottom { get; set { if (field != value) { field = value; MarkChanged(); } } } = new(0.7f, 0.7f, 0.7f);

    /// <summary>Unused. Kept because other code sets it: text is always crisp.</summary>
    [field: Serialized] public UICrispness keepCrispWhenShrunk { get; set; } = UICrispness.OnDesktop;

    /// <summary>Up to date immediately after the text has changed.</summary>
    public override int width { get { LayOut(); return base.width; } set => base.width = value; }

    public override int height { get { LayOut(); return base.height; } set => base.height = value; }

    /// <summary>Width and height of the text itself.</summary>
    public Vector2 printedSize { get { LayOut(); return new Vector2(_layout.Width, _layout.Height); } }

    internal TextLayout Layout { get { LayOut(); return _layout; } }

    private UIFont Font => dynamicFont.OrNull() ?? bitmapFont.OrNull() ?? UIFont.Default;

    private bool IsSizedByText => overflowMethod is UIOverflow.ResizeFreely or UIOverflow.ResizeHeight;

    /// <summary>Resizes the label to its text.</summary>
    public override void MakePixelPerfect()
    {
        if (IsSizedByText)
            return;
        var overflow = overflowMethod;
        overflowMethod = UIOverflow.ResizeFreely;
        LayOut();
        overflowMethod = overflow;
    }

    protected override void OnResized() => MarkTextChanged();

    private protected void MarkTextChanged()
    {
        _isTextStale = true;
        MarkGlyphsChanged();
    }

    private void LayOut()
    {
        if (!_isTextStale)
            return;
        _isTextStale = false;
        _layout.Font = Font;
        _layout.Style = fontStyle;
        _layout.ReadsTags = supportEncoding;
        _layout.Spacing = useFloatSpacing ? new Vector2(floatSpacingX, floatSpacingY) : new Vector2(spacingX, spacingY);
        _layout.Size = fontSize;
        _layout.MaxLines = maxLineCount;
        var room = base.width;
        var high = base.height;
        _layout.MaxWidth = overflowMethod == UIOverflow.ResizeFreely ? maxLineWidth : room;
        switch (overflowMethod)
        {
            case UIOverflow.ShrinkContent:
                ShrinkToFit(room, high);
                break;
            case UIOverflow.ClampContent:
                var lines = Math.Max(1, (int)((high + _layout.Spacing.Y + fontSize * 0.2f) / Math.Max(1, _layout.LinePitch)));
                _layout.MaxLines = maxLineCount > 0 ? Math.Min(maxLineCount, lines) : lines;
                _layout.LayOut(text);
                break;
            default:
                _layout.LayOut(text);
                var height = (int)MathF.Ceiling(_layout.Height);
                StoreSize(overflowMethod == UIOverflow.ResizeFreely ? (int)MathF.Ceiling(_layout.Width - 0.01f) : room, height);
                break;
        }
    }

    /// <summary>Reduces the font size until the text fits. The height may exceed the label slightly, because that is only the space between
    /// lines. Ends for any font size and label size, because both may come from a server.</summary>
    private void ShrinkToFit(float maxWidth, float maxHeight)
    {
        // A line of this size is higher than the label, so the search needs no larger one.
        var startSize = Math.Clamp(MathF.Ceiling(maxHeight * 1.1f) + 1, MinShrunkSize, MaxShrunkSize);
        _layout.Size = Math.Min(fontSize, startSize);
        while (true)
        {
            _layout.LayOut(text);
            var over = Math.Max(_layout.Width / Math.Max(1, maxWidth), (_layout.Height - _layout.Size * 0.25f) / Math.Max(1, maxHeight));
            if (!_layout.IsTruncated && over <= 1.001f || _layout.Size <= MinShrunkSize)
                return;
            // Lines break differently at each size, so text with several lines shrinks step by step. MinNumber ignores NaN.
            var nextSize = _layout.Lines.Count == 1 ? float.MinNumber(_layout.Size / over, _layout.Size - 0.25f) : _layout.Size - 1;
            _layout.Size = Math.Max(MinShrunkSize, nextSize);
        }
    }
}
