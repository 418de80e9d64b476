using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A gate in a wall, north of the way to another map. It is locked while the leader may not enter that map. Another player who may
/// enter it opens the gate for both, and a leader outside can always come back in.</summary>
public sealed class LockedGate : Behaviour
{
    /// <summary>In cm: another player this close keeps the gate open.</summary>
    private const double KeepOpenRange = 600;

    /// <summary>In cells: length of one running step.</summary>
    private const int StepLength = 2;

    /// <summary>Id of the map with this gate. It is compared with the leader's map, because the scenery may be loaded before he has left
    /// another one.</summary>
    [ForeignKey("Settings")] public int Map;

    /// <summary>The map to which the way leads.</summary>
    [ForeignKey("Settings")] public int TargetMap;

    /// <summary>Number of cells between the wings, from west to east and from south to north.</summary>
    public Vector2 Passage;

    /// <summary>Opens the wings when the leader comes close.</summary>
    public Collider? DoorTrigger;

    /// <summary>The gate that is locked for the leader; null if there is none.</summary>
    private static LockedGate? _lockedGate;

    private bool _isLeaderAtGate;

    /// <summary>Whether the leader stands at a locked gate.</summary>
    public static bool IsBlockingLeader => _lockedGate.Exists() && _lockedGate!._isLeaderAtGate;

    /// <summary>Tells the player the required level if a place lies behind a locked gate.</summary>
    /// <returns>Whether it does.</returns>
    public static bool TryExplain(Point place) =>
        _lockedGate.Exists() && _lockedGate!.IsBehindGate(place) && !ConfigSettings.VerfyEnterMap(_lockedGate.TargetMap, true);

    protected override void OnUpdate()
    {
        if (Global.Data.GameScene is not { Leader: { } leader, CurrentMapData.fixedObstruction: { } ground } scene || scene.MapCode != Map)
            return;
        var minX = (int)(Transform.Position.X - Passage.X / 2);
        var south = (int)(Transform.Position.Z - Passage.Y / 2);
        var maxX = minX + (int)Passage.X;
        var north = south + (int)Passage.Y;
        var at = GScene.CellOf(leader.Coordinate);
        var isKept = IsKeptOpen();
        var isOpen = isKept || at.Y < north || ConfigSettings.VerfyEnterMap(TargetMap, false);
        _lockedGate = isOpen ? null : this;
        if (DoorTrigger.Exists())
        {
            DoorTrigger!.Enabled = isOpen;
            // The wings stay open for other players, who would otherwise seem to walk through them.
            DoorTrigger.GetComponent<FxLeaderAnimationTrigger>()?.KeepOpen(isKept);
        }
        for (var x = minX; x < maxX; x++)
            for (var y = south; y < north; y++)
                ground[x, y] = isOpen ? (byte)1 : (byte)0;
        // Tell the player why the gate is locked, once the leader has reached it. A step is two cells long, so he may stop one cell away.
        var isThere = at.Y < north + StepLength && at.X >= minX && at.X < maxX;
        if (isThere && !_isLeaderAtGate && !isOpen) ConfigSettings.VerfyEnterMap(TargetMap, true);
        _isLeaderAtGate = isThere;
    }

    /// <summary>Forgets the gate when the leader has left its map.</summary>
    protected override void OnDestroyed()
    {
        if (_lockedGate == this) _lockedGate = null;
    }

    private bool IsBehindGate(Point place) => place.Y < Transform.Position.Z * 100;

    private bool IsKeptOpen()
    {
        var row = ConfigSettings.GetSettingMapVOByCode(TargetMap);
        var here = new Point((int)(Transform.Position.X * 100), (int)(Transform.Position.Z * 100));
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other.SpriteType == GSpriteTypes.Other && row?.IsAllowByLevelLimit(0, other.VLevel) == true
                && Global.GetTwoPointDistance(other.Coordinate, here) < KeepOpenRange)
                return true;
        return false;
    }
}
