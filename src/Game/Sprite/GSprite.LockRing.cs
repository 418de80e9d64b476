namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The ring of light that it stands in while the player has chosen it.</remarks>
public partial class GSprite
{
    private const string Ring = "TargetDeco";

    public FxResLoader? TargetDecoLoader { get; private set; }
    private int _ringCode;

    /// <summary>Shows the ring with this number of an effect, or none.</summary>
    public void SetLockDecoVisible(int code, bool visible)
    {
        if (!visible) code = 0;
        if (code == _ringCode)
            return;
        _ringCode = code;
        TargetDecoLoader?.Stop();
        TargetDecoLoader = null;
        RemoveChild(Ring);
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row)
            return;
        var loader = new FxResLoader(new FxResLoaderData { assetName = row.ResName, parent = CurrTrans }, OnTargetDecoLoadComplete);
        TargetDecoLoader = loader.Stopped ? null : loader;
    }

    public void OnTargetDecoLoadComplete(FxResLoaderData data, SceneObject? ring)
    {
        TargetDecoLoader = null;
        if (ring == null)
            return;
        if (mDestroyed) ManagedObject.RemoveObject(ring);
        else AddChild(Ring, ring);
    }
}
