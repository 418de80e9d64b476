using System.Collections;

namespace Dawnmere.Game;

/// <summary>Moves the materials of its object in the picture's order, each by its number.</summary>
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

/// <summary>Draws something transparent the earlier the farther away it is, whatever else is transparent; it looks once a second.</summary>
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

/// <summary>Shows whoever looks into a running game where its object stands in the picture's order.</summary>
public sealed class GetRenderQueue : Behaviour
{
    [NotSerialized] public int renderQueue;

    private Renderer? _renderer;

    protected override void OnStarted() => _renderer = GetComponent<Renderer>();

    protected override void OnUpdate() => renderQueue = _renderer?.SharedMaterial?.RenderQueue ?? renderQueue;
}

/// <summary>Puts its object among the ground that nobody runs into.</summary>
public sealed class FxLoadShaderAgain : Behaviour
{
    protected override void OnStarted() => Host.Layer = Layers.ByName("Non-Barrier");
}

// Templates may carry these two; nothing hangs on them.

public sealed class LayerCullDistanceslMgr : Behaviour;

public sealed class TBZEffectLoader : Behaviour;
