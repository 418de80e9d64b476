using System.Collections;

namespace Dawnmere.Game;

/// <summary>Changes the render queue of each of its object's materials by a number.</summary>
public sealed class AdjustRenderQueue : Behaviour
{
    public List<int> renderQueueOffsets = [];

    protected override void OnStarted()
    {
        var materials = GetComponent<Renderer>()?.Materials ?? [];
        for (var i = 0; i < Math.Min(materials.Count, renderQueueOffsets.Count); i++)
            if (materials[i] is { } material)
                material.RenderQueue += renderQueueOffsets[i];
    }
}

/// <summary>The farther a transparent object is from the camera, the earlier it is drawn. Updated once per second.</summary>
public sealed class SetRenderQueue : Behaviour
{
    private const int Nearest = 3000;

    protected override void OnStarted() => StartTask(Requeue());

    private IEnumerator Requeue()
    {
        while (Enabled)
        {
            if (UIGlobal.MainCamera is { } camera && GetComponent<Renderer>()?.Material is { } material)
            {
                material.RenderQueue = Nearest - 2 * (int)camera.WorldToScreen(Transform.Position).Z;
                OBDebug.Log($"{Host.Name}:{material.RenderQueue}");
            }
            yield return new WaitForSeconds(1);
        }
    }
}

/// <summary>Shows the render queue of its object, for debugging a running game.</summary>
public sealed class GetRenderQueue : Behaviour
{
    [NotSerialized] public int renderQueue;

    private Renderer? _renderer;

    protected override void OnStarted() => _renderer = GetComponent<Renderer>();

    protected override void OnUpdate() => renderQueue = _renderer?.SharedMaterial?.RenderQueue ?? renderQueue;
}

/// <summary>Moves its object to the layer "Non-Barrier".</summary>
public sealed class FxLoadShaderAgain : Behaviour
{
    protected override void OnStarted() => Host.Layer = Layers.ByName("Non-Barrier");
}

// Templates contain these two components. They have no function.

public sealed class LayerCullDistanceslMgr : Behaviour;

public sealed class TBZEffectLoader : Behaviour;
