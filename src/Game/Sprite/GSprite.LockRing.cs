namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The ring of light that it stands in while the player has chosen it.</remarks>
public partial class GSprite
{
    private SceneObject? _ring;
    private int _ringCode;

    /// <summary>Shows the ring with this number of an effect, or none.</summary>
    public void SetLockDecoVisible(int code, bool visible)
    {
        if (visible && code == _ringCode)
            return;
        GiveBack(_ring);
        (_ring, _ringCode) = (null, visible ? code : 0);
        if (!visible || ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row)
            return;
        Load(new FxResLoaderData { assetName = row.ResName, parent = CurrTrans }, (_, ring) =>
        {
            if (_ringCode == code && !mDestroyed) _ring = ring;
            else GiveBack(ring);
        });
    }

    private static void GiveBack(SceneObject? effect) => effect.OrNull()?.GetComponentInParent<ManagedObject>()?.Release();
}
