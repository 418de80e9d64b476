using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Plays only the effects of a map that are near the leader.</summary>
public sealed class MapEffectManager : Behaviour
{
    private const float ActiveRange = 25;

    private static readonly WaitForSeconds CheckInterval = new(1);

    private readonly List<(Transform Effect, Vector3 Place)> _effects = [];

    /// <summary>Removes all effects from the map.</summary>
    public void ClearMapEffect()
    {
        foreach (var (effect, _) in _effects)
            if (effect.Exists()) EngineObject.Destroy(effect.Host);
        _effects.Clear();
    }

    protected override void OnStarted()
    {
        Collect(Transform);
        StartTask(UpdateEffects());
    }

    /// <summary>Collects all effects. An object at the position zero is a group of effects.</summary>
    private void Collect(Transform group)
    {
        for (var i = 0; i < group.ChildCount; i++)
            if (group.GetChild(i) is var child && child.LocalPosition == Vector3.Zero) Collect(child);
            else _effects.Add((child, Transform.LocalPosition + child.LocalPosition));
    }

    private IEnumerator UpdateEffects()
    {
        while (Enabled)
        {
            if (Global.Data.GameScene?.Leader?.CurrTrans is { } leader)
                foreach (var (effect, place) in _effects)
                    if (effect.Exists()) EngineUtils.SetActive(effect.Host, Vector3.Distance(place, leader.Position) < ActiveRange);
            yield return CheckInterval;
        }
    }
}
