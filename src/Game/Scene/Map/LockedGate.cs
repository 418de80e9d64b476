using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A gate in a wall, north of the way to another land. Before a hero who may not go there yet its wings stay shut, and the ground between them is closed.
/// A friend who may go opens it for both, and who is outside always comes in again.</summary>
public sealed class LockedGate : Behaviour
{
    /// <summary>In centimetres: from so near somebody else keeps it open.</summary>
    private const double Near = 600;

    /// <summary>In cells.</summary>
    private const int Stride = 2;

    /// <summary>The land that it stands in: its scenery may come before the hero has left another one.</summary>
    [ForeignKey("Settings")] public int Home;

    /// <summary>The land that the way leads to.</summary>
    [ForeignKey("Settings")] public int Land;

    /// <summary>How many cells lie between its wings, from west to east and from south to north.</summary>
    public Vector2 Passage;

    /// <summary>What opens its wings for whoever comes near.</summary>
    public Collider? Opens;

    /// <summary>The one that is shut before the hero.</summary>
    private static LockedGate? _shut;

    private bool _wasThere;

    /// <summary>Whether the hero stands before it, and it is shut.</summary>
    public static bool HoldsUp => _shut.Exists() && _shut!._wasThere;

    /// <summary>Tells from which level on one gets to a place of this land, if it lies behind a gate that is shut.</summary>
    /// <returns>Whether it does.</returns>
    public static bool TellsWhy(Point place) => _shut.Exists() && _shut!.IsBefore(place) && !ConfigSettings.VerfyEnterMap(_shut.Land, true);

    protected override void OnUpdate()
    {
        if (Global.Data.GameScene is not { Leader: { } leader, CurrentMapData.fixedObstruction: { } ground } scene || scene.MapCode != Home)
            return;
        var west = (int)(Transform.Position.X - Passage.X / 2);
        var south = (int)(Transform.Position.Z - Passage.Y / 2);
        var east = west + (int)Passage.X;
        var north = south + (int)Passage.Y;
        var at = GScene.CellOf(leader.Coordinate);
        var isKept = IsKeptOpen();
        var isOpen = isKept || at.Y < north || ConfigSettings.VerfyEnterMap(Land, false);
        _shut = isOpen ? null : this;
        if (Opens.Exists())
        {
            Opens!.Enabled = isOpen;
            // Nobody is seen to go through its wood.
            Opens.GetComponent<FxLeaderAnimationTrigger>()?.Keep(isKept);
        }
        for (var x = west; x < east; x++)
            for (var y = south; y < north; y++)
                ground[x, y] = isOpen ? (byte)1 : (byte)0;
        // Whoever comes up to it wants to know why. A stride is two cells long, so he may stand one away; who comes in by it has nothing to ask.
        var isThere = at.Y < north + Stride && at.X >= west && at.X < east;
        if (isThere && !_wasThere && !isOpen) ConfigSettings.VerfyEnterMap(Land, true);
        _wasThere = isThere;
    }

    /// <summary>Nobody keeps a land that the hero has left.</summary>
    protected override void OnDestroyed()
    {
        if (_shut == this) _shut = null;
    }

    private bool IsBefore(Point place) => place.Y < Transform.Position.Z * 100;

    private bool IsKeptOpen()
    {
        var row = ConfigSettings.GetSettingMapVOByCode(Land);
        var here = new Point((int)(Transform.Position.X * 100), (int)(Transform.Position.Z * 100));
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other.SpriteType == GSpriteTypes.Other && row?.IsAllowByLevelLimit(0, other.VLevel) == true && Global.GetTwoPointDistance(other.Coordinate, here) < Near)
                return true;
        return false;
    }
}
