using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Measures and draws parts of a marked-up text as labels.</summary>
public class RichTextFont(UIFont? font, int size, bool bold, bool italic, int spacingX, int spacingY) : MarkupFont
{
    private readonly UIFontStyle _style = (bold, italic) switch
    {
        (true, true) => UIFontStyle.BoldAndItalic,
        (true, false) => UIFontStyle.Bold,
        (false, true) => UIFontStyle.Italic,
        _ => UIFontStyle.Normal,
    };

    private int _size = size;

    public override int LineSpacing => (int)UITextPrinter.LineHeight(font, _size) + spacingY;

    public override float WhiteSize => field > 0 ? field : field = Measure(" .") - Measure(".");

    public void SetFontSize(int size) => _size = size;

    public override float Measure(string text) => UITextPrinter.Measure(text, font, _size, _style, new Vector2(spacingX, spacingY)).X;

    public override void Draw(string id, MarkupRect rect, Color color, string text, string link, object context) =>
        CreateLabel(id, rect, color, text, link, context);

    internal UILabel? CreateLabel(string id, MarkupRect rect, Color color, string text, string link, object context)
    {
        if (RichTextDevice.FindRoot(context) is not { } root)
            return null;
        var label = RichTextPool.Instance.GetPoolableLabel() ?? new SceneObject("label").AddComponent<UILabel>();
        label.supportEncoding = false;
        (label.dynamicFont, label.fontSize, label.fontStyle, label.color) = (font, _size, _style, color);
        (label.spacingX, label.spacingY, label.depth) = (spacingX, spacingY, RichTextHost.currentDepth);
        (label.overflowMethod, label.keepCrispWhenShrunk) = (RichTextHost.currentLabelOverflow, RichTextHost.currentLabelCrispness);
        // A small margin, so that rounding does not shrink the letters.
        if (label.overflowMethod == UIOverflow.ShrinkContent && label.keepCrispWhenShrunk != UICrispness.Never)
            label.Resize(rect.Width + Math.Max(1, rect.Width / 20), rect.Height + Math.Max(1, rect.Height / 20));
        else
            label.Resize(0, 0);
        label.text = text;
        // Dark text is on a light background, where a shadow would blur it.
        label.effectStyle = ColorCode.Luminance(color) > 0.4f ? UITextEffect.Shadow : UITextEffect.None;
        (label.effectColor, label.effectDistance) = (Color.Black, Vector2.One);
        RichTextDevice.Place(label, root, id.Length > 0 ? id : "label", rect);
        RichTextDevice.SetLink(label, root, link);
        return label;
    }
}
