/*
 * Fits effects into the drawing order of the user interface and attaches a light to a component.
 * RefreshTeXiao runs at start; calling it again applies the panel's current queue.
 */
namespace Dawnmere.Game;

/// <summary>Draws an effect behind the widgets of its panel.</summary>
public sealed class TeXiaoReQueue : Behaviour
{
    public void RefreshTeXiao()
    {
        if (Transform.Parent == null || Host.GetComponentInParent<UIPanel>() is not { } panel)
            return;
        // The check keeps repeated refreshes from registering this object twice.
        if (!panel.reQueueObj.Contains(Host))
            panel.reQueueObj.Add(Host);
        // Inactive children are included, so parts shown later already have the panel's queue.
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>(includeInactive: true))
            foreach (var material in renderer.Materials)
                if (material != null)
                    material.RenderQueue = panel.startingRenderQueue;
    }

    protected override void OnStarted() => RefreshTeXiao();
}

/// <summary>A soft light on the left part of a panel.</summary>
public sealed class UILightEffect : BaseComponent
{
    private SceneObject? _Effect;

    protected override void OnStarted()
    {
        base.OnStarted();
        _Effect = LoadSceneObject("Effects/UITeXiao/Prefabs/PanelEffects/Light");
        if (!_Effect.Exists())
            return;
        // Parented first, because SetLocal places the light relative to this component.
        _Effect.Transform.SetParent(Transform, keepWorld: false);
        _Effect.Transform.SetLocal(new(-159, 40, 0), System.Numerics.Quaternion.Identity, System.Numerics.Vector3.One);
        _Effect.SetActive(true);
    }
}
