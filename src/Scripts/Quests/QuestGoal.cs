using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Quests;

/// <summary>Where a quest goes on, and what the hero does there.</summary>
/// <param name="Plant">What he gathers there, once it is in sight.</param>
internal sealed record QuestGoal(int Map, Point Position, ArrivalAction ArrivalAction, GSprite? Plant = null)
{
    /// <summary>The kind of a goal that somebody of a map is, lamps too.</summary>
    private const int NpcGoal = 3, SightRange = 1500;

    /// <summary>Null while he is not far enough for it, or when it leads nowhere.</summary>
    public static QuestGoal? Find(Quest quest)
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || !quest.IsUnlocked)
            return null;
        if (quest.Task == null || quest.IsReadyToHandIn)
            return TalkTo(quest.NpcID, quest.Row.ID);
        Super.GetTaskTargetID(quest.Row, quest.GoalNumber, out _, out var mapCode, out var kind, out var target, out _, false, out var x, out var y);
        if (mapCode < 0) mapCode = quest.GoalNumber == 1 ? quest.Row.TargetMapCode1 : quest.Row.TargetMapCode2;
        var place = x >= 0 ? new Point(x, y) : kind == NpcGoal ? Global.GetNPCPointByID(mapCode, target) : Global.GetMonsterPointByID(mapCode, target, leader.Coordinate);
        if (place.X < 0)
            return null;
        var monster = kind == NpcGoal ? null : ConfigMonsters.GetMonsterXmlNodeByID(target);
        if (monster is { MonsterType: (int)MonsterTypes.CaiJi })
        {
            // The nearest that has grown and nobody else is at.
            if (ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == target && Gathering.CanGather(sprite))
                .MinBy(sprite => (Gathering.IsOccupied(sprite), Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate))) is { } plant)
                return new QuestGoal(mapCode, plant.Coordinate, ArrivalAction.None, plant);
            // Who comes from afar begins as soon as he is there. Where there is none the hero waits.
            var isNear = mapCode == scene.MapCode && Global.InCircle(place, leader.Coordinate, SightRange);
            return new QuestGoal(mapCode, place, isNear ? ArrivalAction.None : new ArrivalAction(ExtActionTypes.EXTACTION_CAIJIMonster, target));
        }
        // Who has fallen in a dungeon does not come back: it goes on where others of his kind still stand.
        if (monster != null && mapCode == scene.MapCode && DungeonStatePart.Current is { } dungeon)
        {
            if (ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == target && sprite.VLife > 0)
                .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate)) is { } left) place = left.Coordinate;
            // Whoever has come to friends late finds the others when he goes in anew.
            else if (DungeonStatePart.IsCleared && MapPlace.FindDungeonGate(dungeon) is var (land, gate)) return new QuestGoal(land, gate, ArrivalAction.StopAtGate);
        }
        // The way leads into a dungeon, too, to the foe himself and not to the villager who knows of him.
        var isFoeFarAway = monster != null && mapCode != scene.MapCode;
        var errand = isFoeFarAway ? new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, target) : UIGlobal.GetArrivalAction(quest.Task, quest.Row.TaskClass);
        return new QuestGoal(mapCode, place, errand);
    }

    /// <summary>A talk with a villager, wherever he lives.</summary>
    public static QuestGoal? TalkTo(int villager, int quest = 0) =>
        ConfigNPCs.GetNPCVOByID(villager) is { MapCode: var map } && Global.GetNPCPointByID(map, villager) is { X: >= 0 } place
            ? new QuestGoal(map, place, ArrivalAction.TalkTo(villager, quest)) : null;
}
