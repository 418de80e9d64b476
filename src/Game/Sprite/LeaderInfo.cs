using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Position of the leader, for code that does not know the map. The component belongs to his root.</summary>
public sealed class LeaderInfo : Behaviour
{
    private static Transform? _Trans;

    /// <summary>Position at the last read of <see cref="LeaderPos"/>; zero before the first.</summary>
    private static Vector3 _leaderPos;

    /// <summary>Whether the leader is busy with a skill.</summary>
    public static bool InAction;

    [NotSerialized] public bool TriggerByCancel;

    public static Vector3 LeaderPos => _Trans.Exists() ? _leaderPos = _Trans.Position : _leaderPos;

    protected override void OnStarted() => _Trans = Transform;
}
