using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A bar of two sprites: the foreground covers the filled part, the background the rest. Both are stretched over the whole bar as
/// nine-slice sprites.</summary>
public class UILifeBar : UIWidget
{
    private UISpriteData? _foreground;
    private UISpriteData? _background;

    /// <summary>Whether the sprites are final. Then <see cref="SetLifeBar"/> does not change them.</summary>
    private bool _hasFinalSprites;
    private Vector4 _drawnUVs;

    /// <summary>The filled part, from 0 to 1.</summary>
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

    [field: Serialized]
    public string foregroundSpriteName
    {
        get;
        set
        {
            if (field == (value ??= ""))
                return;
            field = value;
            _foreground = null;
            ResetSprites();
        }
    } = "";

    [field: Serialized]
    public string backgroundSpriteName
    {
        get;
        set
        {
            if (field == (value ??= ""))
                return;
            field = value;
            _background = null;
            ResetSprites();
        }
    } = "";

    /// <summary>Without sprite names, the first sprite of the atlas is used for both.</summary>
    [field: Serialized]
    public UIAtlas? atlas
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _foreground = null;
            _background = null;
            _hasFinalSprites = false;
            GetForegroundSprite();
            GetBackgroundSprite();
            MarkMaterialChanged();
        }
    }

    public bool isValid => GetForegroundSprite() != null;

    /// <summary>Texture area of the sprite that was drawn last: left, bottom, right, top.</summary>
    public Vector4 drawingUVs => _drawnUVs;

    public override Material? material { get => atlas.OrNull()?.spriteMaterial; set { } }

    public override Vector4 border => Foreground?.border ?? base.border;

    public override int minWidth => Math.Max(base.minWidth, RoundToEven(border.X + border.Z));

    public override int minHeight => Math.Max(base.minHeight, RoundToEven(border.Y + border.W));

    private UISpriteData? Foreground => _foreground ??= atlas.OrNull()?.GetSprite(foregroundSpriteName);

    private UISpriteData? Background => _background ??= atlas.OrNull()?.GetSprite(backgroundSpriteName);

    public UISpriteData? GetForegroundSprite()
    {
        foregroundSpriteName = GetSpriteNameOrFirst(foregroundSpriteName);
        return Foreground;
    }

    public UISpriteData? GetBackgroundSprite()
    {
        backgroundSpriteName = GetSpriteNameOrFirst(backgroundSpriteName);
        return Background;
    }

    public void SetForegroundSprite(UISpriteData? sp)
    {
        foregroundSpriteName = (sp ?? _foreground)?.name ?? "";
        _foreground = sp;
        _hasFinalSprites = true;
        MarkChanged();
    }

    public void SetBackgroundSprite(UISpriteData? sp)
    {
        backgroundSpriteName = (sp ?? _background)?.name ?? "";
        _background = sp;
        _hasFinalSprites = true;
        MarkChanged();
    }

    /// <summary>Sets the sprites of a new bar. Does nothing if the bar was already drawn or the background does not exist.</summary>
    public void SetLifeBar(string? backName, string? foreName)
    {
        if (_hasFinalSprites && _background != null || !atlas.Exists())
            return;
        if (!string.IsNullOrEmpty(backName))
        {
            if (atlas.GetSprite(backName) is not { } back)
                return;
            SetBackgroundSprite(back);
        }
        if (!string.IsNullOrEmpty(foreName) && atlas.GetSprite(foreName) is { } fore)
            SetForegroundSprite(fore);
    }

    public override void MakePixelPerfect()
    {
        if (isValid)
            base.MakePixelPerfect();
    }

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        _hasFinalSprites = true;
        if (mainTexture == null || Foreground is not { } foreground)
            return;
        var first = verts.Count;
        var bounds = drawingDimensions;
        var edge = bounds.X + (bounds.Z - bounds.X) * fillAmount;
        Draw(foreground, bounds.X, edge, verts, uvs, cols);
        if (Background is not { } background)
            return;
        Draw(background, edge, bounds.Z, verts, uvs, cols);
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }

    /// <summary>Draws the part of a nine-slice sprite that is between two vertical lines.</summary>
    private void Draw(UISpriteData sprite, float from, float to, List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        _drawnUVs = atlas!.ToTexture(sprite);
        var inner = atlas.MiddleToTexture(sprite);
        // Both sprites use the borders of the foreground, so that they fit together.
        var bounds = drawingDimensions;
        var rim = border;
        var tint = drawingColor;
        ReadOnlySpan<float> x = [bounds.X, bounds.X + rim.X, bounds.Z - rim.Z, bounds.Z],
            y = [bounds.Y, bounds.Y + rim.Y, bounds.W - rim.W, bounds.W];
        ReadOnlySpan<float> u = [_drawnUVs.X, inner.X, inner.Z, _drawnUVs.Z], v = [_drawnUVs.Y, inner.Y, inner.W, _drawnUVs.W];
        for (var column = 0; column < 3; column++)
        {
            var left = Math.Max(x[column], from);
            var right = Math.Min(x[column + 1], to);
            if (left >= right)
                continue;
            var slope = (u[column + 1] - u[column]) / (x[column + 1] - x[column]);
            var uLeft = u[column] + (left - x[column]) * slope;
            var uRight = u[column] + (right - x[column]) * slope;
            for (var row = 0; row < 3; row++)
                if (y[row] < y[row + 1])
                    Quads.Add(verts, uvs, cols, new Vector4(left, y[row], right, y[row + 1]),
                        new Vector4(uLeft, v[row], uRight, v[row + 1]), tint);
        }
    }

    private string GetSpriteNameOrFirst(string name) => name == "" && atlas.OrNull()?.spriteList is [var first, ..] ? first.name : name;

    private void ResetSprites()
    {
        _hasFinalSprites = false;
        MarkChanged();
    }

    private static int RoundToEven(float size)
    {
        var whole = (int)MathF.Round(size);
        return whole + whole % 2;
    }
}
