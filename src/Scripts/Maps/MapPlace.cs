using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

internal enum MapPlaceKind { Npc, Gate, Monster, Quest }

/// <summary>A named place on the map.</summary>
/// <param name="ID">NPC ID, monster ID, target map of a gate, or quest ID, depending on the kind.</param>
/// <param name="Position">In centimetres.</param>
/// <param name="Note">Function of an NPC, level, or current step of a quest.</param>
internal sealed record MapPlace(MapPlaceKind Kind, int ID, Point Position, string Name, string Note)
{
    private const int FirstGatherableType = 1001, Shown = 1;

    /// <summary>Returns NPCs, gates, monsters, and then the goals of quests that are at none of these.</summary>
    public static List<MapPlace> FindAll(int map)
    {
        var places = new List<MapPlace>();
        foreach (var villager in Global.CurrentMapData?.CurrMapNpcs.Values.OrderBy(static npc => npc.NpcID) ?? Enumerable.Empty<NPCRole>())
            if (ConfigNPCs.GetNPCVOByID(villager.NpcID) is { MapShow: Shown } row)
                places.Add(new MapPlace(MapPlaceKind.Npc, row.ID, new Point(villager.PosX, villager.PosY), Global.GetLang(row.SName), Global.GetLang(row.Function)));
        foreach (var gate in Global.CurrentMapData?.CurretMapTeleport.Values.Where(static gate => gate.IsShow) ?? [])
            places.Add(new MapPlace(MapPlaceKind.Gate, gate.To, gate.Coordinate, Global.GetLang(ConfigSettings.GetMapNameByCode(gate.To)), DescribeGate(gate.To)));
        foreach (var (kind, at) in Global.GetMonsterSpawns(map))
            if (ConfigMonsters.GetMonsterXmlNodeByID(kind) is { MonsterType: < FirstGatherableType } row)
                places.Add(new MapPlace(MapPlaceKind.Monster, kind, at, Global.GetLang(row.SName), string.Format(Global.GetLang("{0}级"), row.Level)));
        foreach (var mark in QuestMarker.Current)
            if (!places.Exists(place => mark.IsAt(place.Position)))
                places.Add(new MapPlace(MapPlaceKind.Quest, mark.Quest.Row.ID, mark.Position, Global.GetLang(mark.Quest.Row.Title), mark.Quest.StepText));
        return places;
    }

    /// <summary>The quests that lead to this place.</summary>
    public IEnumerable<QuestMarker> Quests => QuestMarker.Current.Where(mark => mark.IsAt(Position));

    /// <summary>The quest mark shown at this place, and whether the player can do something for the quest here now. Empty if there is
    /// none.</summary>
    public (string Sign, bool IsReady) QuestMark => Quests.FirstOrDefault() is { } mark ? (mark.Sign, true) : Kind == MapPlaceKind.Npc ? QuestLog.FindMark(ID) : ("", false);

    /// <summary>Sends the hero there, and then lets him talk, go through the gate or fight.</summary>
    public void Travel()
    {
        // The quest may have gone on since the place was drawn, so follow its current step.
        if (Kind == MapPlaceKind.Quest) QuestLog.SelectAndFollow(ID);
        else if (Kind == MapPlaceKind.Monster && Quests.FirstOrDefault() is { } mark) QuestLog.SelectAndFollow(mark.Quest.Row.ID);
        else if (Kind == MapPlaceKind.Gate) DungeonStatePart.TravelTo(ID, StartRoute);
        else StartRoute();
    }

    private void StartRoute()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        var hasSetOut = Kind switch
        {
            MapPlaceKind.Npc => scene.AutoFindRoad(scene.MapCode, Position, ArrivalAction.TalkTo(ID)),
            MapPlaceKind.Gate when Global.Data.MapTeleportsDict.GetValueOrDefault(scene.MapCode)?.TeleportsList?.Find(gate => gate.ToMapID == ID) is { } gate =>
                scene.AutoFindRoad(ID, gate.ToMapPos, ArrivalAction.None),
            _ => scene.AutoFindRoad(scene.MapCode, Position, ArrivalAction.None),
        };
        if (hasSetOut) scene.ProcessAutoFindRoad();
        // VerfyEnterMap shows its own message if the hero's level is too low.
        else if ((Kind != MapPlaceKind.Gate || ConfigSettings.VerfyEnterMap(ID, false)) && !LockedGate.TellsWhy(Position)) Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Sends the hero to a point on the current map that the player has clicked.</summary>
    public static void WalkTo(Point place)
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        if (scene.AutoFindRoad(scene.MapCode, scene.MeantOnMap(place), ArrivalAction.None)) scene.ProcessAutoFindRoad();
        else Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Where the hero arrives on a map through a gate, or null if no gate leads there.</summary>
    public static Point? FindEntrance(int land) =>
        Global.Data.MapTeleportsDict.Values.SelectMany(static map => map.TeleportsList ?? []).FirstOrDefault(gate => gate.ToMapID == land)?.ToMapPos;

    /// <summary>Sends the hero to a dungeon's gate. He stops there, because each entry counts and the player has to confirm it.</summary>
    /// <returns>False if there is no route.</returns>
    public static bool WalkToDungeonGate(FuBenVO dungeon)
    {
        var hasSetOut = FindDungeonGate(dungeon) is var (land, at) && Global.Data.GameScene?.AutoFindRoad(land, at, ArrivalAction.BeforeGate) == true;
        if (hasSetOut) Global.Data.GameScene!.ProcessAutoFindRoad();
        return hasSetOut;
    }

    /// <summary>The map and position in front of a dungeon's gate, or null if there is no gate.</summary>
    public static (int Land, Point At)? FindDungeonGate(FuBenVO dungeon)
    {
        var (land, gate) = Global.Data.MapTeleportsDict.SelectMany(static map => map.Value.TeleportsList ?? [], static (map, gate) => (map.Key, gate))
            .FirstOrDefault(one => one.gate.ToMapID == dungeon.MapCode);
        return gate == null ? null : (land, PositionBeforeGate(gate, dungeon.MapCode));
    }

    /// <summary>On the side where players leave the dungeon.</summary>
    private static Point PositionBeforeGate(TeleportItem gate, int land)
    {
        const double inRing = 120;
        if (Global.Data.MapTeleportsDict.GetValueOrDefault(land)?.TeleportsList?.FirstOrDefault()?.ToMapPos is not { } outside
            || Global.GetTwoPointDistance(outside, gate.TeleportPos) is var far && far <= inRing)
            return gate.TeleportPos;
        return new Point((int)(gate.TeleportPos.X + (outside.X - gate.TeleportPos.X) * inRing / far), (int)(gate.TeleportPos.Y + (outside.Y - gate.TeleportPos.Y) * inRing / far));
    }

    /// <summary>Note of a gate: the required level if the hero's is too low, else the player's best grade in the dungeon behind
    /// it.</summary>
    private static string DescribeGate(int land)
    {
        Global.GetMapMinLevelAndZhuanSheng(land, out var level, out _);
        return Global.Data.roleData!.Level < level ? string.Format(Global.GetLang("{0}级起"), level)
            : DungeonGrades.Describe(land) is { Length: > 0 } grade ? grade : Global.GetLang("入口");
    }
}
