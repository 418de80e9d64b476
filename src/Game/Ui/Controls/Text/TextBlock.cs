namespace Dawnmere.Game;

/// <summary>A label with the common properties of all controls. Some of them have no effect and only store their value.</summary>
public class TextBlock : Behaviour, IDisplayList
{
    /// <summary>Extra space between lines.</summary>
    public int LineHeight;

    public UILabel? Label;

    /// <summary>Extra space between letters and between lines.</summary>
    [Serialized] private System.Numerics.Vector2 _CharMargin;

    public virtual double Width { get; set { field = value; UpdateLayout(); } } = double.NaN;

    public virtual double Height { get; set { field = value; UpdateLayout(); } } = double.NaN;

    public virtual double ActualWidth => Label!.width;

    public virtual double ActualHeight => Label!.height;

    /// <summary>Lines wrap at this width if the label resizes freely.</summary>
    public double MaxWidth { set => Label!.maxLineWidth = (int)value; }

    public virtual bool Visibility { get => Label!.Host.ActiveSelf; set => Label!.Host.SetActive(value); }

    public virtual object? Tag { get; set; }

    public virtual bool IsHitTestVisible { get; set; }

    /// <summary>Setting the parent keeps the position on the screen.</summary>
    public virtual SceneObject? Parent { get => Transform.Parent?.Host; set => Transform.SetParent(value?.Transform); }

    public virtual double X
    {
        get => Transform.LocalPosition.X;
        set => Transform.LocalPosition = Transform.LocalPosition with { X = (float)value };
    }

    public virtual double Y
    {
        get => Transform.LocalPosition.Y;
        set => Transform.LocalPosition = Transform.LocalPosition with { Y = (float)value };
    }

    public virtual double Z
    {
        get => Transform.LocalPosition.Z;
        set => Transform.LocalPosition = Transform.LocalPosition with { Z = (float)value };
    }

    public string Text
    {
        get => HasLabel() ? Label!.text : "";
        set
        {
            if (HasLabel())
                Label!.text = value;
            UpdateLayout();
        }
    }

    public string text { get => Label!.text; set { Label!.text = value; UpdateLayout(); } }

    /// <summary>Same as <see cref="text"/>, because labels do not support HTML.</summary>
    public string htmlText { get => text; set => text = value; }

    public SolidColorBrush Foreground
    {
        get => new(SLColor.Color2Uint(Label!.color));
        set => Label!.color = SLColor.Uint2Color(value.Color);
    }

    /// <summary>Set as 0xAARRGGBB, where no alpha means opaque. Returned as 0xRRGGBB.</summary>
    public uint textColor { get => KyUITool.ColorToIntEx(Label!.color); set => Label!.color = KyUITool.HexToColorEx(value); }

    /// <summary>Colour of the shadow. Setting it also switches the shadow on.</summary>
    public uint fontBorder
    {
        get => KyUITool.ColorToIntEx(Label!.effectColor);
        set
        {
            Label!.effectStyle = UITextEffect.Shadow;
            Label.effectColor = KyUITool.HexToColorEx(value);
        }
    }

    public int FontSize { get => Label!.fontSize; set => Label!.fontSize = value; }

    public UIPivot Pivot { set => Label!.pivot = value; }

    public string param { get; set; } = "";
    public SolidColorBrush? Background { get; set; }
    public SolidColorBrush? CaretBrush { get; set; }
    public bool mouseEnabled { get; set; }
    public bool selectable { get; set; }
    public bool TextWrapping { get; set; }
    public bool AcceptsReturn { get; set; }
    public bool TextFontWrapping { get; set; }
    public bool wordWrap { get; set; }
    public bool multiline { get; set; }
    public bool visible { get; set; }
    public string? VerticalAlignment { get; set; }
    public string? HorizontalAlignment { get; set; }
    public int HorizontalScrollBarVisibility { get; set; }
    public int VerticalScrollBarVisibility { get; set; }
    public TextFormat? defaultTextFormat { get; set; }

    string? IDisplayList.Name { get => Name; set => Name = value ?? ""; }

    /// <summary>Applies the letter and line spacing to the label.</summary>
    public virtual void UpdateLayout()
    {
        if (!Label.Exists())
            return;
        Label.useFloatSpacing = true;
        Label.floatSpacingX = _CharMargin.X;
        Label.floatSpacingY = _CharMargin.Y + LineHeight;
    }

    public void setTextFormat(TextFormat? format)
    {
    }

    public void addEventListener(string? eventName, Delegate? handler)
    {
    }

    public void removeEventListener(string? eventName, Delegate? handler)
    {
    }

    protected override void OnCreated()
    {
        if (Label.Exists())
            Label = GetComponent<UILabel>() ?? Label;
        UpdateLayout();
    }

    private bool HasLabel()
    {
        if (Label.Exists())
            return true;
        OBDebug.LogError($"Text block {Host.Name} has no label");
        return false;
    }
}
