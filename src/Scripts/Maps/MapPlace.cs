using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

internal enum MapPlaceKind { Npc, Gate, Monster, Quest }

/// <summary>A named place on the map.</summary>
/// <param name="ID">NPC ID, monster ID, target map of a gate, or quest ID, depending on the kind.</param>
/// <param name="Position">In centimetres.</param>
/// <param name="Note">For example the function of an NPC, the level of a monster or the current step of a quest.</param>
internal sealed record MapPlace(MapPlaceKind Kind, int ID, Point Position, string Name, string Note)
{
    private const int FirstGatherableType = 1001, Shown = 1;

    /// <summary>Returns NPCs, gates, monsters, and then the goals of quests that are at none of these.</summary>
    public static List<MapPlace> FindAll(int map)
    {
        var places = new List<MapPlace>();
        foreach (var mapNpc in Global.CurrentMapData?.CurrMapNpcs.Values.OrderBy(static npc => npc.NpcID) ?? Enumerable.Empty<NPCRole>())
            if (ConfigNPCs.GetNPCVOByID(mapNpc.NpcID) is { MapShow: Shown } row)
                places.Add(new MapPlace(MapPlaceKind.Npc, row.ID, new Point(mapNpc.PosX, mapNpc.PosY), Global.GetLang(row.SName),
                    Global.GetLang(row.Function)));
        foreach (var gate in Global.CurrentMapData?.CurretMapTeleport.Values.Where(static gate => gate.IsShow) ?? [])
            places.Add(new MapPlace(MapPlaceKind.Gate, gate.To, gate.Coordinate, Global.GetLang(ConfigSettings.GetMapNameByCode(gate.To)),
                DescribeGate(gate.To)));
        foreach (var (kind, at) in Global.GetMonsterSpawns(map))
            if (ConfigMonsters.GetMonsterXmlNodeByID(kind) is { MonsterType: < FirstGatherableType } row)
                places.Add(new MapPlace(MapPlaceKind.Monster, kind, at, Global.GetLang(row.SName),
                    string.Format(Global.GetLang("{0}级"), row.Level)));
        foreach (var marker in QuestMarker.Current)
            if (!places.Exists(point => marker.IsAt(point.Position)))
                places.Add(new MapPlace(MapPlaceKind.Quest, marker.Quest.Row.ID, marker.Position, Global.GetLang(marker.Quest.Row.Title),
                    marker.Quest.StepText));
        return places;
    }

    /// <summary>The quests that lead to this place.</summary>
    public IEnumerable<QuestMarker> Quests => QuestMarker.Current.Where(marker => marker.IsAt(Position));

    /// <summary>The quest mark shown at this place, and whether the player can do something for the quest here now. Empty if there is
    /// none.</summary>
    public (string Sign, bool IsReady) QuestMark
    {
        get
        {
            if (Quests.FirstOrDefault() is { } marker)
                return (marker.Sign, true);
            return Kind == MapPlaceKind.Npc ? QuestLog.FindMark(ID) : ("", false);
        }
    }

    /// <summary>Sends the hero there. He then talks to the NPC, goes through the gate, or follows the quest that leads there.</summary>
    public void Travel()
    {
        // The quest may have gone on since the place was drawn, so follow its current step.
        if (Kind == MapPlaceKind.Quest) QuestLog.SelectAndFollow(ID);
        else if (Kind == MapPlaceKind.Monster && Quests.FirstOrDefault() is { } marker) QuestLog.SelectAndFollow(marker.Quest.Row.ID);
        else if (Kind == MapPlaceKind.Gate) DungeonStatePart.TravelTo(ID, StartRoute);
        else StartRoute();
    }

    private void StartRoute()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        var gate = Global.Data.MapTeleportsDict.GetValueOrDefault(scene.MapCode)?.TeleportsList?.Find(gate => gate.ToMapID == ID);
        var hasRoute = Kind switch
        {
            MapPlaceKind.Npc => scene.AutoFindRoad(scene.MapCode, Position, ArrivalAction.TalkTo(ID)),
            MapPlaceKind.Gate when gate != null => scene.AutoFindRoad(ID, gate.ToMapPos, ArrivalAction.None),
            _ => scene.AutoFindRoad(scene.MapCode, Position, ArrivalAction.None),
        };
        if (hasRoute) scene.ProcessAutoFindRoad();
        // If the hero's level is too low, AutoFindRoad has already told the player.
        else if ((Kind != MapPlaceKind.Gate || ConfigSettings.VerfyEnterMap(ID, false)) && !LockedGate.TryExplain(Position))
            Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Sends the hero to a point on the current map that the player has clicked.</summary>
    public static void WalkTo(Point point)
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        if (scene.AutoFindRoad(scene.MapCode, scene.FindMapClickTarget(point), ArrivalAction.None)) scene.ProcessAutoFindRoad();
        else Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Where the hero arrives on a map through a gate, or null if no gate leads there.</summary>
    public static Point? FindEntrance(int targetMap) =>
        Global.Data.MapTeleportsDict.Values.SelectMany(static map => map.TeleportsList ?? [])
            .FirstOrDefault(gate => gate.ToMapID == targetMap)?.ToMapPos;

    /// <summary>Sends the hero to a dungeon's gate. He stops there, because each entry counts and the player has to confirm it.</summary>
    /// <returns>False if there is no route.</returns>
    public static bool WalkToDungeonGate(FuBenVO dungeon)
    {
        var hasRoute = FindDungeonGate(dungeon) is var (map, position)
            && Global.Data.GameScene?.AutoFindRoad(map, position, ArrivalAction.StopAtGate) == true;
        if (hasRoute) Global.Data.GameScene!.ProcessAutoFindRoad();
        return hasRoute;
    }

    /// <summary>The map and position in front of a dungeon's gate, or null if there is no gate.</summary>
    public static (int Map, Point Position)? FindDungeonGate(FuBenVO dungeon)
    {
        var (fromMap, gate) = Global.Data.MapTeleportsDict
            .SelectMany(static map => map.Value.TeleportsList ?? [], static (map, gate) => (map.Key, gate))
            .FirstOrDefault(entry => entry.gate.ToMapID == dungeon.MapCode);
        return gate == null ? null : (fromMap, PositionBeforeGate(gate, dungeon.MapCode));
    }

    /// <summary>Returns a position in front of the gate, on the side where players arrive when they leave the dungeon.</summary>
    private static Point PositionBeforeGate(TeleportItem gate, int dungeonMap)
    {
        const double stopDistance = 120;
        if (Global.Data.MapTeleportsDict.GetValueOrDefault(dungeonMap)?.TeleportsList?.FirstOrDefault()?.ToMapPos is not { } exit
            || Global.GetTwoPointDistance(exit, gate.TeleportPos) is var distance && distance <= stopDistance)
            return gate.TeleportPos;
        return new Point((int)(gate.TeleportPos.X + (exit.X - gate.TeleportPos.X) * stopDistance / distance),
            (int)(gate.TeleportPos.Y + (exit.Y - gate.TeleportPos.Y) * stopDistance / distance));
    }

    /// <summary>Note of a gate: the required level if the hero's is too low, else the player's best grade in the dungeon behind
    /// it.</summary>
    private static string DescribeGate(int map)
    {
        Global.GetMapMinLevelAndZhuanSheng(map, out var level, out _);
        if (Global.Data.roleData!.Level < level)
            return string.Format(Global.GetLang("{0}级起"), level);
        return DungeonGrades.Describe(map) is { Length: > 0 } grade ? grade : Global.GetLang("入口");
    }
}
