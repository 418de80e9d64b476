namespace Dawnmere.Widgets;

public enum UISpriteType { Simple, Sliced, Filled }

public enum UIFillDirection { Horizontal, Vertical, Radial }

/// <summary>Displays a sprite of an atlas: as it is, stretched between its borders, or filled up to an amount.</summary>
public class UISprite : UIWidget
{
    private UISpriteData? _sprite;

    [field: Serialized]
    public UIAtlas? atlas
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _sprite = null;
            MarkMaterialChanged();
        }
    }

    /// <summary>Nothing is displayed if the atlas has no sprite with this name.</summary>
    [field: Serialized]
    public string spriteName
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _sprite = null;
            MarkChanged();
        }
    } = "";

    [field: Serialized] public UISpriteType type { get; set { field = value; MarkChanged(); } }

    [field: Serialized] public UIFillDirection fillDirection { get; set { field = value; MarkChanged(); } }

    /// <summary>Visible fraction of a filled sprite. Radial sprites are filled clockwise from the top.</summary>
    [field: Serialized]
    public float fillAmount
    {
        get;
        set
        {
            value = value > 0 ? Math.Min(value, 1) : 0; // NaN, from 0 / 0, counts as 0
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    } = 1;

    /// <summary>Fills from the opposite end.</summary>
    [field: Serialized] public bool invertFill { get; set { field = value; MarkChanged(); } }

    /// <summary>Displays the sprite in greyscale, for elements that cannot be used.</summary>
    [field: Serialized]
    public bool GrayScale
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkMaterialChanged();
        }
    }

    /// <summary>The sprite in the atlas, or null if there is none with this name.</summary>
    public UISpriteData? spriteData => _sprite ??= atlas.OrNull()?.GetSprite(spriteName);

    public bool isValid => spriteData != null;

    public override Material? material
    {
        get => atlas.OrNull() is not { } from ? null : GrayScale ? GrayMaterials.Of(from.spriteMaterial) : from.spriteMaterial;
        set { }
    }

    public override Vector4 border => spriteData is { } sprite && type == UISpriteType.Sliced ? sprite.border : Vector4.Zero;

    public override int minWidth => (int)(border.X + border.Z);

    public override int minHeight => (int)(border.Y + border.W);

    public override void MakePixelPerfect()
    {
        if (type != UISpriteType.Sliced && spriteData is { } sprite)
            Resize(sprite.FullWidth, sprite.FullHeight);
    }

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        if (spriteData is not { } sprite)
            return;
        var first = verts.Count;
        var texture = atlas!.ToTexture(sprite);
        var place = sprite.Inside(drawingDimensions);
        var tint = drawingColor;
        switch (type)
        {
            case UISpriteType.Sliced when sprite.hasBorder:
                Quads.AddSliced(verts, uvs, cols, place, texture, border, atlas.MiddleToTexture(sprite), tint, VisibleMiddle());
                break;
            case UISpriteType.Filled:
                Quads.AddFilled(verts, uvs, cols, place, texture, fillDirection, fillAmount, invertFill, tint);
                break;
            default:
                Quads.Add(verts, uvs, cols, place, texture, tint);
                break;
        }
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }

    /// <summary>Returns how much of the middle, between the borders, is visible in the draw region.</summary>
    private Vector2 VisibleMiddle()
    {
        var borders = new Vector2(border.X + border.Z, border.Y + border.W);
        var shown = localSize * new Vector2(drawRegion.Z - drawRegion.X, drawRegion.W - drawRegion.Y) - borders;
        return Vector2.Clamp(shown / Vector2.Max(localSize - borders, new Vector2(1e-3f)), Vector2.Zero, Vector2.One);
    }
}
