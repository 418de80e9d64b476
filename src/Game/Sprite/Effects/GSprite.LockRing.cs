namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The ring on the ground around a target.</remarks>
public partial class GSprite
{
    private int _ringEffect;

    /// <summary>Shows the ring with this effect id, or hides the ring.</summary>
    public void SetLockDecoVisible(int code, bool visible)
    {
        if (!visible) code = 0;
        if (code == _ringEffect)
            return;
        StatusEffects.End(_ringEffect);
        _ringEffect = code;
        if (code != 0) StatusEffects.Show(code, StatusEffects.Endless, onRoot: true);
    }
}
