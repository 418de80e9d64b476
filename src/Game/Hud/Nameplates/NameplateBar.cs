using System.Numerics;

namespace Dawnmere.Game;

/// <summary>How bars over heads look.</summary>
public static class NameplateBarStyle
{
    public const string Life = "zjm_touding_hong", Weakened = "zjm_touding_zi", Friendly = "zjm_touding_lv", Shield = "zjm_touding_huang",
        Recharging = "zjm_touding_hui";
}

/// <summary>A bar over a head. It follows a blow within a moment.</summary>
internal sealed class NameplateBar(BatchesSprite bar, BatchesSprite ground)
{
    private const float Speed = 10;

    private float _targetValue;
    private float _shownValue;

    public bool IsShown => ground.Host.ActiveSelf;

    /// <summary>True when it has come or gone.</summary>
    public bool SetValue(float? part, string? look)
    {
        var hasChanged = IsShown != (part != null);
        ground.Host.SetActive(part != null);
        if (part is not { } left)
            return hasChanged;
        _targetValue = Math.Clamp(left, 0, 1);
        if (hasChanged) _shownValue = _targetValue;
        if (look != null && bar.sprite?.Data.name != look)
            bar.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, look);
        return hasChanged;
    }

    public void Animate(bool isSeen)
    {
        bar.Enabled = ground.Enabled = isSeen;
        if (_shownValue != _targetValue)
            _shownValue = MathF.Abs(_shownValue - _targetValue) < 0.005f ? _targetValue : float.Lerp(_targetValue, _shownValue, MathF.Exp(-Speed * GameTime.Delta));
        bar.cutScale = new Vector3(_shownValue, 1, 1);
    }
}
