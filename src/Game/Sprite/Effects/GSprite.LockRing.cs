namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The ring of light that it stands in while the player has chosen it.</remarks>
public partial class GSprite
{
    private int _ring;

    /// <summary>Shows the ring with this number of an effect, or none.</summary>
    public void SetLockDecoVisible(int code, bool visible)
    {
        if (!visible) code = 0;
        if (code == _ring)
            return;
        StatusEffects.End(_ring);
        _ring = code;
        if (code != 0) StatusEffects.Show(code, StatusEffects.Always);
    }
}
