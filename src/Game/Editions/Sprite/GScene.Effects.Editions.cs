namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const float PanelEffectDuration = 2; // seconds

    /// <summary>Shows an effect on a model in a window, for two seconds.</summary>
    public static void AddUIEffectFrom3DObject(int decorationID, SceneObject? go, OnLoadFxComplete? onComplete)
    {
        if (go.Exists() && FindOwnEffect(decorationID) is { } row) LoadIntoPanel(row, go, go.Transform, effect =>
        {
            effect.GetComponent<FxPlayController>()?.SetDuration(PanelEffectDuration);
            onComplete?.Invoke(effect);
        });
    }

    /// <summary>Shows a hit of another character on the ground.</summary>
    public void AddPoolingHitDecoration(int enemyX, int enemyY, int magicCode) => ShowGroundHit(enemyX, enemyY, magicCode, isOwn: false);

    /// <summary>Attaches an effect to any object for as long as it plays.</summary>
    public void AddRoleDeco(SceneObject? hookRoot, int decorationID, bool isDestroy, Action<SceneObject?>? callback)
    {
        if (!hookRoot.Exists() || FindOwnEffect(decorationID) is not { } row)
            return;
        _ = new FxResLoader(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit, parent = hookRoot.Transform },
            (_, effect) =>
        {
            if (!effect.Exists() || !hookRoot.Exists())
            {
                ManagedObject.RemoveObject(effect);
                callback?.Invoke(null);
                return;
            }
            EngineUtils.ReplaceLayerInChildren(effect, hookRoot.Layer);
            if (!isDestroy)
            {
                ManagedObject.RemoveObject(hookRoot.Transform.Find($"{decorationID}")?.Host);
                effect.Name = $"{decorationID}";
            }
            SetEndBehavior(effect, isDestroy, null);
            callback?.Invoke(effect);
        });
    }
}
