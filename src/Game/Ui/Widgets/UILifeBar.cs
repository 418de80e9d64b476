using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A bar of two pictures: the foreground from the left up to the filled part, the background from there on.
/// Both are stretched over the whole bar, their borders kept.</summary>
public class UILifeBar : UIWidget
{
    private UISpriteData? _foreground;
    private UISpriteData? _background;

    /// <summary>The pictures are settled: <see cref="SetLifeBar"/> changes nothing any more.</summary>
    private bool _hasFinalSprites;
    private Vector4 _drawnUVs;

    /// <summary>The filled part, from 0 to 1.</summary>
    [field: Serialized]
    public float fillAmount
    {
        get;
        set
        {
            value = value > 0 ? Math.Min(value, 1) : 0; // a life of 0 out of 0, which is no number, shows none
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

    /// <summary>A bar without names takes the atlas's first picture for both.</summary>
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

    /// <summary>The part of the texture that the picture drawn last covers: left, bottom, right, top.</summary>
    public Vector4 drawingUVs => _drawnUVs;

    public override Material? material { get => atlas.OrNull()?.spriteMaterial; set { } }

    public override Vector4 border => Foreground?.border ?? base.border;

    public override int minWidth => Math.Max(base.minWidth, RoundToEven(border.X + border.Z));

    public override int minHeight => Math.Max(base.minHeight, RoundToEven(border.Y + border.W));

    private UISpriteData? Foreground => _foreground ??= atlas.OrNull()?.GetSprite(foregroundSpriteName);

    private UISpriteData? Background => _background ??= atlas.OrNull()?.GetSprite(backgroundSpriteName);

    public UISpriteData? GetForegroundSprite()
    {
        foregroundSpriteName = GetNameOrFirst(foregroundSpriteName);
        return Foreground;
    }

    public UISpriteData? GetBackgroundSprite()
    {
        backgroundSpriteName = GetNameOrFirst(backgroundSpriteName);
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

    /// <summary>Gives a new bar its pictures; one that shows some already keeps them. An unknown background changes nothing.</summary>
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
        var at = drawingDimensions;
        var edge = at.X + (at.Z - at.X) * fillAmount;
        Draw(foreground, at.X, edge, verts, uvs, cols);
        if (Background is not { } background)
            return;
        Draw(background, edge, at.Z, verts, uvs, cols);
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }

    /// <summary>The nine parts of a picture, as far as they lie between two upright lines.</summary>
    private void Draw(UISpriteData sprite, float from, float to, List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        _drawnUVs = atlas!.ToTexture(sprite);
        var inner = atlas.MiddleToTexture(sprite);
        // Both pictures are cut where the foreground's borders are, so that they meet at the edge.
        var at = drawingDimensions;
        var rim = border;
        var tint = drawingColor;
        ReadOnlySpan<float> x = [at.X, at.X + rim.X, at.Z - rim.Z, at.Z], y = [at.Y, at.Y + rim.Y, at.W - rim.W, at.W];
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

    private string GetNameOrFirst(string name) => name == "" && atlas.OrNull()?.spriteList is [var first, ..] ? first.name : name;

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
