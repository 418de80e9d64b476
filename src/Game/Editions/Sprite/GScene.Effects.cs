using System.Numerics;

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
}
