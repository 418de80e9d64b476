using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Sends copies of an arrow off from where its owner stands, in directions around the one he faces. They are his, as this object is.</summary>
public abstract class ArrowFan : Behaviour
{
    public SceneObject? JianTouPrefab;

    /// <summary>Whose they are.</summary>
    [NotSerialized] public EffectManager? EffectMgr;
    [NotSerialized] public SceneObject? ownerObj;

    /// <summary>Copies take over whose they are and how they hit.</summary>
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
        var (place, turn) = ownerObj.Exists() ? (ownerObj.Transform.LocalPosition, ownerObj.Transform.LocalEulerAngles) : default;
        arrow.Transform.LocalPosition = place;
        arrow.Transform.LocalEulerAngles = turn + new Vector3(0, angle, 0);
        ModifyEffectManager(arrow);
        AddEffectRoot(arrow);
    }
}

/// <summary>Three at once.</summary>
public sealed class DCJManaer : ArrowFan
{
    protected override void OnStarted()
    {
        base.OnStarted();
        for (var angle = -15; angle <= 15; angle += 15)
            Shoot(angle);
    }
}

/// <summary>One after another, in no order.</summary>
public sealed class WCJManager : ArrowFan
{
    /// <summary>Seconds between two arrows.</summary>
    public float frequency = 0.1f;

    public int arrowTotal = 5;

    /// <summary>The way of each, seen from where the owner looks.</summary>
    [NotSerialized] public List<float> anglesList = RandomSortList([-30f, -15, 0, 15, 30]);

    /// <summary>How many have gone.</summary>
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
