using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Draws meshes together with the topmost parts of a panel.</summary>
public sealed class test : Behaviour
{
    public UIPanel panel = null!;
    public List<SceneObject> reQueueObj = [];

    protected override void OnCreated() => panel.onDrawcallUpdated += UpdateRenderQueues;

    protected override void OnDestroyed() => panel.onDrawcallUpdated -= UpdateRenderQueues;

    private void UpdateRenderQueues()
    {
        if (panel.drawCalls is [.., var last])
            foreach (var sceneObject in reQueueObj)
                if (sceneObject.GetComponent<MeshRenderer>()?.Material is { } material) material.RenderQueue = last.renderQueue;
    }
}

/// <summary>Keeps a number of effects alive around the leader, to test how many a machine can show.</summary>
public sealed class testEffect : Behaviour
{
    private const int SpawnRange = 6;

    public int TotalMagicDecorations, maxCount;

    public int[] magicCodes = [.. Enumerable.Range(104, 9), .. Enumerable.Range(204, 10), .. Enumerable.Range(304, 10)];

    private readonly HashSet<SceneObject> _decorationInstances = [];

    /// <summary>Lowers the count when the effect ends. An effect that was used before already does that.</summary>
    public void OnLoadFxResComplete(FxResLoaderData request, SceneObject? effect)
    {
        if (!effect.Exists() || !_decorationInstances.Add(effect))
            return;
        if (effect.GetComponent<ManagedObject>() is { } managed) managed.onDisabled += _ => TotalMagicDecorations--;
    }

    protected override void OnUpdate()
    {
        if (TotalMagicDecorations >= maxCount || Global.Data.GameScene?.GetLeader()?.The3DGameObject is not { } leader)
            return;
        var code = magicCodes[Random.Shared.Next(magicCodes.Length)];
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row)
        {
            OBDebug.LogError($"没有特效号为{code}的特效");
            return;
        }
        TotalMagicDecorations++;
        var data = new FxResLoaderData
        {
            assetName = row.ResName,
            isLimited = true,
            localPosition = leader.Transform.Position + new Vector3(Step(), 0, Step()),
        };
        _ = new FxResLoader(data, OnLoadFxResComplete);

        static float Step() => (Random.Shared.NextSingle() * 2 - 1) * SpawnRange;
    }
}
