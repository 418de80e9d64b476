using System.Numerics;

namespace Dawnmere.Game;

/// <summary>How bars over heads look.</summary>
public static class NameplateBarStyle
{
    public const string Life = "zjm_touding_hong", Weakened = "zjm_touding_zi", Friendly = "zjm_touding_lv", Shield = "zjm_touding_huang", Returning = "zjm_touding_hui";
}

/// <summary>A bar over a head. It follows a blow within a moment.</summary>
internal sealed class NameplateBar(BatchesSprite bar, BatchesSprite ground)
{
    private const float Speed = 10;

    private float _left, _shown;

    public bool IsShown => ground.Host.ActiveSelf;

    /// <summary>True when it has come or gone.</summary>
    public bool Show(float? part, string? look)
    {
        var hasChanged = IsShown != (part != null);
        ground.Host.SetActive(part != null);
        if (part is not { } left)
            return hasChanged;
        _left = Math.Clamp(left, 0, 1);
        if (hasChanged) _shown = _left;
        if (look != null && bar.sprite?.Data.name != look) bar.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, look);
        return hasChanged;
    }

    public void Live(bool isSeen)
    {
        bar.Enabled = ground.Enabled = isSeen;
        if (_shown != _left) _shown = MathF.Abs(_shown - _left) < 0.005f ? _left : float.Lerp(_left, _shown, MathF.Exp(-Speed * GameTime.Delta));
        bar.cutScale = new Vector3(_shown, 1, 1);
    }
}
