using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A text as a mesh. Its letters are rendered for the resolution of the window.</summary>
public sealed class BatchesText : BatchesMesh
{
    private const float LineHeight = 1.2f;

    /// <summary>Wide enough to make every text colour readable on grass, sand and snow.</summary>
    private const float OutlineWidth = 2.5f;

    private Vector2 _size;
    private float _renderedScale;

    /// <summary>Lays out all texts, one after another.</summary>
    public static UILabel cachedTextGenerator { get; } = new() { overflowMethod = UIOverflow.ResizeFreely };

    /// <summary>The mesh is drawn with a copy of this material. Null uses <see cref="BatchesUtil.GetDefaultMaterial"/>.</summary>
    [field: Serialized] public Material? material { get; set => SetProperty(ref field, value); }

    [field: Serialized] public string text { get; set => SetProperty(ref field, value ?? ""); } = "";

    /// <summary>The point of the text that is at the object's position.</summary>
    [field: Serialized] public UIPivot anchor { get; set => SetProperty(ref field, value); }

    [field: Serialized] public UITextAlignment alignment { get; set => SetProperty(ref field, value); }

    [field: Serialized] public UIFont? font { get; set => SetProperty(ref field, value); }

    [field: Serialized] public int fontSize { get; set => SetProperty(ref field, value); } = 14;

    [field: Serialized] public UIFontStyle fontStyle { get; set => SetProperty(ref field, value); }

    [field: Serialized] public float lineSpacing { get; set => SetProperty(ref field, value); } = 1;

    /// <summary>Whether colour tags are parsed.</summary>
    [field: Serialized] public bool richText { get; set => SetProperty(ref field, value); }

    /// <summary>Whether a second, wider copy is drawn below the text. With <see cref="shadowOffset"/> 0 it is an outline, else a shadow to
    /// the lower right, offset by this part of the font size.</summary>
    [field: Serialized] public bool useShadow { get; set => SetProperty(ref field, value); }

    [field: Serialized] public float shadowOffset { get; set => SetProperty(ref field, value); } = 0.1f;

    [field: Serialized] public Color shadowColor { get; set => SetProperty(ref field, value); } = Color.Black;

    /// <summary>How many units of the font size fit into one unit of the object's space.</summary>
    [field: Serialized] public float pixelsPerUnit { get; set => SetProperty(ref field, Math.Max(0.001f, value)); } = 100;

    /// <summary>Width and height in the object's space.</summary>
    public Vector2 size
    {
        get
        {
            Refresh();
            return _size;
        }
    }

    private protected override Material? GetMaterial(Texture texture) =>
        BatchesUtil.GetStoredSharedMaterial(material ?? BatchesUtil.GetDefaultMaterial(), "_FontTex", texture);

    // A new window size needs letters in another resolution.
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
        layout.effectStyle = useShadow ? UITextEffect.Outline : UITextEffect.None;
        layout.effectColor = shadowColor;
        layout.effectDistance = new Vector2(OutlineWidth);
        _size = new Vector2(layout.width, layout.height) / pixelsPerUnit;
        var texture = layout.AppendTo(mesh.Positions, mesh.Uv, mesh.Colors, _renderedScale);
        var corners = mesh.Positions;
        var shadow = useShadow ? mesh.Positions.Count / 2 : 0;
        var offset = new Vector3(shadowOffset, -shadowOffset, 0) * fontSize;
        for (var i = 0; i < corners.Count; i++)
        {
            corners[i] = (i < shadow ? corners[i] + offset : corners[i]) / pixelsPerUnit;
            mesh.Uv2.Add(Vector2.UnitX);
        }
        return texture;
    }
}
