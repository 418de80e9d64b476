using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Quests;

/// <summary>Where the next step of a quest is, and what the hero does there.</summary>
/// <param name="Plant">The plant to gather, if one is in sight.</param>
internal sealed record QuestGoal(int Map, Point Position, ArrivalAction ArrivalAction, GSprite? Plant = null)
{
    /// <summary>Goal type for NPCs, including lamps.</summary>
    private const int NpcGoal = 3;

    /// <summary>In centimetres: within this distance of an area the hero sees its plants.</summary>
    private const int SightRange = 1500;

    /// <summary>Returns the next step of a quest, or null if the hero's level is too low or the place is unknown.</summary>
    public static QuestGoal? Find(Quest quest)
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || !quest.IsUnlocked)
            return null;
        if (quest.Task == null || quest.IsReadyToHandIn)
            return TalkTo(quest.NpcID, quest.Row.ID);
        Super.GetTaskTargetID(quest.Row, quest.GoalNumber, out _, out var mapCode, out var kind, out var target, out _, false, out var x,
            out var y);
        if (mapCode < 0) mapCode = quest.GoalNumber == 1 ? quest.Row.TargetMapCode1 : quest.Row.TargetMapCode2;
        var position = new Point(x, y);
        if (x < 0 && kind == NpcGoal) position = Global.GetNPCPointByID(mapCode, target);
        else if (x < 0) position = Global.GetMonsterPointByID(mapCode, target, leader.Coordinate);
        if (position.X < 0)
            return null;
        var monster = kind == NpcGoal ? null : ConfigMonsters.GetMonsterXmlNodeByID(target);
        if (monster is { MonsterType: (int)MonsterTypes.CaiJi })
            return FindPlant(mapCode, position, target, mapCode == scene.MapCode, leader.Coordinate);
        // Monsters in a dungeon do not respawn, so go to one that is still alive.
        if (monster != null && mapCode == scene.MapCode && DungeonStatePart.Current is { } dungeon)
        {
            var survivor = ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == target && sprite.VLife > 0)
                .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate));
            if (survivor != null) position = survivor.Coordinate;
            // If the hero came too late to a team's dungeon, its monsters are dead. Enter it again.
            else if (DungeonStatePart.IsCleared && MapPlace.FindDungeonGate(dungeon) is var (map, gate))
                return new QuestGoal(map, gate, ArrivalAction.StopAtGate);
        }
        // For a monster on another map, even in a dungeon, go to the monster itself and not to the NPC of the quest.
        var isMonsterOnOtherMap = monster != null && mapCode != scene.MapCode;
        var arrivalAction = isMonsterOnOtherMap
            ? new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, target) : UIGlobal.GetArrivalAction(quest.Task, quest.Row.TaskClass);
        return new QuestGoal(mapCode, position, arrivalAction);
    }

    /// <summary>Returns the nearest plant of a kind, preferably one without another player, else the area where they grow.</summary>
    private static QuestGoal FindPlant(int map, Point area, int kind, bool isOnThisMap, Point hero)
    {
        var plant = ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == kind && Gathering.CanGather(sprite))
            .MinBy(sprite => (Gathering.IsOccupied(sprite), Global.GetTwoPointDistance(sprite.Coordinate, hero)));
        if (plant != null)
            return new QuestGoal(map, plant.Coordinate, ArrivalAction.None, plant);
        // If the hero is already in the area, he waits for new plants. Otherwise he starts gathering when he arrives.
        var isNear = isOnThisMap && Global.InCircle(area, hero, SightRange);
        return new QuestGoal(map, area, isNear ? ArrivalAction.None : new ArrivalAction(ExtActionTypes.EXTACTION_CAIJIMonster, kind));
    }

    /// <summary>Returns the way to an NPC on any map, or null if his place is unknown.</summary>
    public static QuestGoal? TalkTo(int npc, int quest = 0) =>
        ConfigNPCs.GetNPCVOByID(npc) is { MapCode: var map } && Global.GetNPCPointByID(map, npc) is { X: >= 0 } position
            ? new QuestGoal(map, position, ArrivalAction.TalkTo(npc, quest)) : null;
}
