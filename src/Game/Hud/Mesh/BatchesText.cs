using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A text as one mesh, with letters made for the pixels of the window.</summary>
public sealed class BatchesText : BatchesMesh
{
    private const float LineHeight = 1.2f;

    /// <summary>Wide enough to read any colour on grass, sand and snow.</summary>
    private const float OutlineWidth = 2.5f;

    private Vector2 _size;
    private float _renderedScale;

    /// <summary>Lays out all of them, one after another.</summary>
    public static UILabel cachedTextGenerator { get; } = new() { overflowMethod = UIOverflow.ResizeFreely };

    /// <summary>Its copies draw the mesh; <see cref="BatchesUtil.GetDefaultMaterial"/> when there is none.</summary>
    [field: Serialized] public Material? material { get; set => SetProperty(ref field, value); }

    [field: Serialized] public string text { get; set => SetProperty(ref field, value ?? ""); } = "";

    /// <summary>Which point of the text stands at its place.</summary>
    [field: Serialized] public UIPivot anchor { get; set => SetProperty(ref field, value); }

    [field: Serialized] public UITextAlignment alignment { get; set => SetProperty(ref field, value); }

    [field: Serialized] public UIFont? font { get; set => SetProperty(ref field, value); }

    [field: Serialized] public int fontSize { get; set => SetProperty(ref field, value); } = 14;

    [field: Serialized] public UIFontStyle fontStyle { get; set => SetProperty(ref field, value); }

    [field: Serialized] public float lineSpacing { get; set => SetProperty(ref field, value); } = 1;

    /// <summary>Reads tags for colours.</summary>
    [field: Serialized] public bool richText { get; set => SetProperty(ref field, value); }

    /// <summary>A second, wider copy lies under the text, so far to the right and down, in parts of the font's size. At 0 it is an outline.</summary>
    [field: Serialized] public bool useShadow { get; set => SetProperty(ref field, value); }

    [field: Serialized] public float shadowOffset { get; set => SetProperty(ref field, value); } = 0.1f;

    [field: Serialized] public Color shadowColor { get; set => SetProperty(ref field, value); } = Color.Black;

    /// <summary>How many units of the font's size are one unit of space.</summary>
    [field: Serialized] public float pixelsPerUnit { get; set => SetProperty(ref field, Math.Max(0.001f, value)); } = 100;

    /// <summary>Width and height in its own space.</summary>
    public Vector2 size
    {
        get
        {
            Refresh();
            return _size;
        }
    }

    private protected override Material? GetMaterial(Texture picture) =>
        BatchesUtil.GetStoredSharedMaterial(material ?? BatchesUtil.GetDefaultMaterial(), "_FontTex", picture);

    /// <summary>In a window of another size, letters cover other pixels.</summary>
    public override void ManualLateUpdate()
    {
        if (_renderedScale != BatchesUtil.PixelsPerUnit) MarkChanged();
        base.ManualLateUpdate();
    }

    private protected override Texture? UpdateMesh(Mesh mesh)
    {
        (_size, _renderedScale) = (Vector2.Zero, BatchesUtil.PixelsPerUnit);
        if (text.Length == 0)
            return null;
        var layout = cachedTextGenerator;
        (layout.dynamicFont, layout.fontSize, layout.fontStyle, layout.supportEncoding) = (font, fontSize, fontStyle, richText);
        (layout.useFloatSpacing, layout.floatSpacingY) = (true, (lineSpacing - 1) * LineHeight * fontSize);
        (layout.text, layout.pivot, layout.alignment, layout.color) = (text, anchor, alignment, color);
        (layout.effectStyle, layout.effectColor, layout.effectDistance) = (useShadow
            ? UITextEffect.Outline : UITextEffect.None, shadowColor, new Vector2(OutlineWidth));
        _size = new Vector2(layout.width, layout.height) / pixelsPerUnit;
        var picture = layout.AppendTo(mesh.Positions, mesh.Uv, mesh.Colors, _renderedScale);
        var corners = mesh.Positions;
        var shadow = useShadow ? mesh.Positions.Count / 2 : 0;
        var aside = new Vector3(shadowOffset, -shadowOffset, 0) * fontSize;
        for (var i = 0; i < corners.Count; i++)
        {
            corners[i] = (i < shadow ? corners[i] + aside : corners[i]) / pixelsPerUnit;
            mesh.Uv2.Add(Vector2.UnitX);
        }
        return picture;
    }
}
