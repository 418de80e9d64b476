namespace ZaVidaRideva.GameFramework.Logic;

// Where a task sends the leader.
public static partial class Super
{

    public static bool GetTaskSourceNPCID(TaskVO row, out int mapCode, out int npcType, out int npcID)
    {
        var npc = ConfigNPCs.GetNPCVOByID(row.SourceNPC);
        mapCode = npc?.MapCode ?? -1;
        npcType = TaskTargets.Npc;
        npcID = npc?.ID ?? -1;
        return true;
    }

    public static bool GetTaskDestNPCID(TaskVO row, out int mapCode, out int npcType, out int npcID)
    {
        mapCode = -1;
        npcType = TaskTargets.Npc;
        npcID = -1;
        if (ConfigNPCs.GetNPCVOByID(row.DestNPC) is { } npc)
        {
            mapCode = Global.GetNPCOrMonsterMapCodeByID(npc.MapCode);
            npcID = npc.ID;
        }
        else
            OBDebug.LogError("SystemTasks表中ID为" + row.ID + "没有填写DestNPC");
        return true;
    }

    /// <summary>Returns where the first or second target of a task is.</summary>
    /// <param name="replaceFuBen">For a target in a dungeon, returns the NPC who ends the task instead.</param>
    public static bool GetTaskTargetID(TaskVO row, int target, out bool inFuBen, out int mapCode, out int npcType, out int npcID,
        out int targetType, bool replaceFuBen, out int toX, out int toY)
    {
        inFuBen = false;
        mapCode = -1;
        npcType = TaskTargets.Npc;
        npcID = -1;
        toX = -1;
        toY = -1;
        (targetType, var id, var targetMap, var place) = target switch
        {
            1 => (row.TargetType1, row.TargetNPC1, row.TargetMapCode1, row.TargetPos1),
            2 => (row.TargetType2, row.TargetNPC2, row.TargetMapCode2, row.TargetPos2),
            _ => (0, row.DestNPC, -1, ""),
        };
        if (id == 0)
            id = row.DestNPC;
        switch (id == -1 ? TaskTargets.Nowhere : targetType)
        {
            case TaskTargets.Nowhere:
                break;
            case TaskTargets.AnyPlace:
                npcType = -1;
                replaceFuBen = false;
                break;
            case TaskTargets.GoTo:
                mapCode = row.TargetMapCode1;
                npcType = TaskTargets.Place;
                ReadPosition(row.TargetPos1, ref toX, ref toY);
                break;
            case TaskTargets.Dungeon:
                if (ConfigFuBen.GetFuBenVOByID(id) != null)
                {
                    mapCode = id;
                    npcID = id;
                }
                break;
            default:
                FindTarget(targetType, id, targetMap, ref mapCode, ref npcType, ref npcID);
                break;
        }
        // A target without a position gets the one in the table.
        if (toX < 0 && toY < 0 && place.Length > 0)
        {
            if (mapCode < 0)
                mapCode = targetMap;
            ReadPosition(place, ref toX, ref toY);
        }
        if (replaceFuBen && IsInDungeon(mapCode))
        {
            inFuBen = true;
            GetTaskDestNPCID(row, out mapCode, out npcType, out npcID);
        }
        return true;
    }

    private static void FindTarget(int targetType, int id, int targetMap, ref int mapCode, ref int npcType, ref int npcID)
    {
        var wantsMonster = targetType is TaskTargets.Kill or TaskTargets.KillForDrop;
        // Types that are not listed here can mean an NPC or a monster.
        var wantsNpc = targetType is TaskTargets.Talk or 5 or (>= 7 and <= 10);
        if (!wantsMonster && ConfigNPCs.GetNPCVOByID(id) is { } npc)
        {
            mapCode = Global.GetNPCOrMonsterMapCodeByID(npc.MapCode);
            npcType = TaskTargets.Npc;
            npcID = npc.ID;
        }
        else if (!wantsNpc && ConfigMonsters.GetMonsterXmlNodeByID(id) is { } monster)
        {
            mapCode = Global.GetNPCOrMonsterMapCodeByID(monster.MapCode);
            npcType = TaskTargets.Monster;
            npcID = monster.ID;
            if (targetType == TaskTargets.Kill && mapCode != Global.Data.roleData?.MapCode && targetMap >= 1)
                mapCode = targetMap;
        }
    }

    private static bool IsInDungeon(int mapCode) => mapCode != -1 && Global.GetMapType(mapCode) != 0 &&
        (SceneUIClasses)ConfigSettings.GetMapTypeByCode(mapCode) is not (SceneUIClasses.NomalWeiMian or SceneUIClasses.KuaFuWeiMian);

    /// <summary>Reads "x,y". Other texts change nothing.</summary>
    private static void ReadPosition(string text, ref int x, ref int y)
    {
        if (text.Split(',') is [var first, var second])
        {
            x = Global.SafeConvertToInt32(first);
            y = Global.SafeConvertToInt32(second);
        }
    }
}
