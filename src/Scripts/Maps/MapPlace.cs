using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

internal enum MapPlaceKind { Npc, Gate, Monster, Quest }

/// <summary>Somebody or something that the map of a land names.</summary>
/// <param name="ID">The villager, the kind of monster, the land behind a gate, or the quest that leads to what has no name of its own.</param>
/// <param name="Position">In centimetres.</param>
/// <param name="Note">A trade, a level or a step.</param>
internal sealed record MapPlace(MapPlaceKind Kind, int ID, Point Position, string Name, string Note)
{
    private const int FirstGatherableType = 1001, Shown = 1;

    /// <summary>The villagers first, then the gates, then what lives in the open, and last where quests lead beside all these.</summary>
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

    /// <summary>The quests that lead here.</summary>
    public IEnumerable<QuestMarker> Quests => QuestMarker.Current.Where(mark => mark.IsAt(Position));

    /// <summary>The sign of a quest that leads here, or that somebody waits for, and whether anything can be done for it here now.</summary>
    public (string Sign, bool IsReady) QuestMark => Quests.FirstOrDefault() is { } mark ? (mark.Sign, true) : Kind == MapPlaceKind.Npc ? QuestLog.FindMark(ID) : ("", false);

    /// <summary>Sends the hero there: to a talk, through a gate, into a fight.</summary>
    public void Travel()
    {
        // What a quest is about may have moved on since the player has clicked it.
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
        // For whom a land is too high hears of its level instead.
        else if ((Kind != MapPlaceKind.Gate || ConfigSettings.VerfyEnterMap(ID, false)) && !LockedGate.TryExplain(Position)) Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Sends the hero where the player has clicked on a map of this land, beside all that has a name.</summary>
    public static void WalkTo(Point place)
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        if (scene.AutoFindRoad(scene.MapCode, scene.FindMapClickTarget(place), ArrivalAction.None)) scene.ProcessAutoFindRoad();
        else Super.HintMainText(Global.GetLang("去不了那里。"));
    }

    /// <summary>Where one arrives who goes through a gate to a land.</summary>
    public static Point? FindEntrance(int land) =>
        Global.Data.MapTeleportsDict.Values.SelectMany(static map => map.TeleportsList ?? []).FirstOrDefault(gate => gate.ToMapID == land)?.ToMapPos;

    /// <summary>Leads the hero into the ring of a dungeon's gate. It does not take him: a visit counts, and he says himself that he wants it.</summary>
    /// <returns>Whether he has set out.</returns>
    public static bool WalkToDungeonGate(FuBenVO dungeon)
    {
        var hasSetOut = FindDungeonGate(dungeon) is var (land, at) && Global.Data.GameScene?.AutoFindRoad(land, at, ArrivalAction.StopAtGate) == true;
        if (hasSetOut) Global.Data.GameScene!.ProcessAutoFindRoad();
        return hasSetOut;
    }

    /// <summary>Where one stands in the ring of a dungeon's gate.</summary>
    public static (int Land, Point At)? FindDungeonGate(FuBenVO dungeon)
    {
        var (land, gate) = Global.Data.MapTeleportsDict.SelectMany(static map => map.Value.TeleportsList ?? [], static (map, gate) => (map.Key, gate))
            .FirstOrDefault(one => one.gate.ToMapID == dungeon.MapCode);
        return gate == null ? null : (land, PositionBeforeGate(gate, dungeon.MapCode));
    }

    /// <summary>On the side on which it lets people out.</summary>
    private static Point PositionBeforeGate(TeleportItem gate, int land)
    {
        const double inRing = 120;
        if (Global.Data.MapTeleportsDict.GetValueOrDefault(land)?.TeleportsList?.FirstOrDefault()?.ToMapPos is not { } outside
            || Global.GetTwoPointDistance(outside, gate.TeleportPos) is var far && far <= inRing)
            return gate.TeleportPos;
        return new Point((int)(gate.TeleportPos.X + (outside.X - gate.TeleportPos.X) * inRing / far), (int)(gate.TeleportPos.Y + (outside.Y - gate.TeleportPos.Y) * inRing / far));
    }

    /// <summary>Beside a gate that is still closed stands from when on it opens, beside that to a dungeon the best grade.</summary>
    private static string DescribeGate(int land)
    {
        Global.GetMapMinLevelAndZhuanSheng(land, out var level, out _);
        return Global.Data.roleData!.Level < level ? string.Format(Global.GetLang("{0}级起"), level)
            : DungeonGrades.Describe(land) is { Length: > 0 } grade ? grade : Global.GetLang("入口");
    }
}
