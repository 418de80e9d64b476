using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Sprite names of nameplate bars.</summary>
public static class NameplateBarStyle
{
    public const string Life = "zjm_touding_hong", Weakened = "zjm_touding_zi", Friendly = "zjm_touding_lv", Shield = "zjm_touding_huang",
        Recharging = "zjm_touding_hui";
}

/// <summary>A bar in a nameplate. It moves smoothly to its new value.</summary>
internal sealed class NameplateBar(BatchesSprite bar, BatchesSprite background)
{
    private const float Speed = 10;

    private float _targetValue;
    private float _shownValue;

    public bool IsShown => background.Host.ActiveSelf;

    /// <summary>Sets the value, from 0 to 1, or hides the bar. Returns whether the bar has appeared or disappeared.</summary>
    public bool SetValue(float? fraction, string? style)
    {
        var hasChanged = IsShown != (fraction != null);
        background.Host.SetActive(fraction != null);
        if (fraction is not { } left)
            return hasChanged;
        _targetValue = Math.Clamp(left, 0, 1);
        if (hasChanged) _shownValue = _targetValue;
        if (style != null && bar.sprite?.Data.name != style)
            bar.sprite = CanvasAtlasManager.Instance.GetSpriteForAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas, style);
        return hasChanged;
    }

    public void Animate(bool isVisible)
    {
        bar.Enabled = background.Enabled = isVisible;
        if (_shownValue != _targetValue)
            _shownValue = MathF.Abs(_shownValue - _targetValue) < 0.005f
                ? _targetValue : float.Lerp(_targetValue, _shownValue, MathF.Exp(-Speed * GameTime.Delta));
        bar.cutScale = new Vector3(_shownValue, 1, 1);
    }
}
