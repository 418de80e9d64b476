using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On the leader's own root: where he is, for all who follow him without knowing the map.</summary>
public sealed class LeaderInfo : Behaviour
{
    private static Transform? _Trans;

    /// <summary>Zero until he has come, then where he was last.</summary>
    private static Vector3 _leaderPos;

    /// <summary>He is busy with a skill.</summary>
    public static bool InAction;

    [NotSerialized] public bool TriggerByCancel;

    public static Vector3 LeaderPos => _Trans.Exists() ? _leaderPos = _Trans.Position : _leaderPos;

    protected override void OnStarted() => _Trans = Transform;
}
