using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shoots copies of an arrow from the owner's position, in directions around the one he faces. The arrows belong to the same
/// owner.</summary>
public abstract class ArrowFan : Behaviour
{
    public SceneObject? JianTouPrefab;

    /// <summary>Names the owner of the arrows.</summary>
    [NotSerialized] public EffectManager? EffectMgr;
    [NotSerialized] public SceneObject? ownerObj;

    /// <summary>Copies owner and trigger type to the effect components of an arrow.</summary>
    public void ModifyEffectManager(SceneObject go)
    {
        if (EffectMgr != null)
            EngineUtils.SetEffectManagerParams(go, EffectMgr.OwnerName, EffectMgr.TriggerType);
    }

    public void AddEffectRoot(SceneObject go) => go.AddComponent<EffectRoot>();

    protected override void OnStarted()
    {
        EffectMgr = GetComponent<EffectManager>();
        if (EffectMgr is { OwnerName.Length: > 0 })
            ownerObj = SceneObject.Find("/" + EffectMgr.OwnerName);
    }

    protected void Shoot(float angle)
    {
        if (EffectMgr == null || SpawnManager.Instantiate(JianTouPrefab) is not { } arrow)
            return;
        var (position, angles) = ownerObj.Exists() ? (ownerObj.Transform.LocalPosition, ownerObj.Transform.LocalEulerAngles) : default;
        arrow.Transform.LocalPosition = position;
        arrow.Transform.LocalEulerAngles = angles + new Vector3(0, angle, 0);
        ModifyEffectManager(arrow);
        AddEffectRoot(arrow);
    }
}

/// <summary>Shoots three arrows at once.</summary>
public sealed class DCJManaer : ArrowFan
{
    protected override void OnStarted()
    {
        base.OnStarted();
        for (var angle = -15; angle <= 15; angle += 15)
            Shoot(angle);
    }
}

/// <summary>Shoots one arrow after another, in random order.</summary>
public sealed class WCJManager : ArrowFan
{
    /// <summary>In seconds; interval between two arrows.</summary>
    public float frequency = 0.1f;

    public int arrowTotal = 5;

    /// <summary>Directions of the arrows, relative to the owner's.</summary>
    [NotSerialized] public List<float> anglesList = RandomSortList([-30f, -15, 0, 15, 30]);

    /// <summary>Number of arrows shot so far.</summary>
    [NotSerialized] public int TotalNum;

    public static List<T> RandomSortList<T>(List<T> ListT)
    {
        var mixed = ListT.ToArray();
        Random.Shared.Shuffle(mixed);
        return [.. mixed];
    }

    public void ExecuteEffect()
    {
        if (TotalNum < arrowTotal)
            Shoot(anglesList[TotalNum++ % anglesList.Count]);
        if (TotalNum >= arrowTotal)
            CancelCall(ExecuteEffect);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        CallRepeating(ExecuteEffect, 0.01f, frequency);
    }
}
