using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Pulls an effect towards a character with increasing speed, and removes it on arrival.</summary>
public sealed class EffectMoveManager : Behaviour
{
    private const float MaxDuration = 1, PullGrowth = 0.7f;

    // Aims at the chest instead of the feet.
    private static readonly Vector3 ChestOffset = new(0, 1.2f, 0);

    /// <summary>The effect to remove on arrival.</summary>
    [NotSerialized] public GDecoration? ObjMgr;

    [NotSerialized] public SceneObject? TargetObj;

    /// <summary>Strength of the pull, and the seconds since its start.</summary>
    [NotSerialized] public float detalVal = 2, theTime;

    public void SetTarget(SceneObject? obj) => (TargetObj, detalVal, theTime) = (obj, 2, 0);

    protected override void OnUpdate()
    {
        if (!TargetObj.Exists())
            return;
        var end = TargetObj.Transform.Position + ChestOffset;
        theTime += GameTime.Delta;
        detalVal += PullGrowth;
        Transform.Position = Vector3.Lerp(Transform.Position, end, theTime >= MaxDuration ? 1 : Math.Min(1, GameTime.Delta * detalVal));
        if (Vector3.Distance(Transform.Position, end) > 0.00001f)
            return;
        TargetObj = null;
        if (ObjMgr is not { } decoration)
            return;
        ObjMgr = null;
        GScene.Remove(decoration);
        decoration.Destroy();
    }
}
