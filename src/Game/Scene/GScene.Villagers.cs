namespace ZaVidaRideva.GameEngine.Scene;

// Villagers are there while the leader is near. Some show only during certain tasks.
public partial class GScene
{
    /// <summary>Villagers have numbers of their own above all that servers give.</summary>
    public const int FirstNpc = 2130706432;

    /// <summary>In metres. Between the two nobody comes or goes, so that a leader who stands there makes no fuss.</summary>
    private const double ComesAt = 15, GoesAt = 18;

    /// <summary>In centimetres: a shorter way changes nothing.</summary>
    private const double SmallWay = 400;

    private const int SafeCells = 2, MainTask = 0;

    private int LastMapCode = -1;
    private Point LastPos;

    /// <summary>Shows the villagers around the leader, and no others.</summary>
    /// <param name="IsLimit">Only after a way worth looking.</param>
    public void RefreshNPCs(bool IsLimit)
    {
        if (Leader is not { } leader || CurrentMapData is not { } map || IsLimit && LastMapCode == MapCode && Global.GetTwoPointDistance(LastPos, leader.Coordinate) <= SmallWay)
            return;
        (LastPos, LastMapCode) = (leader.Coordinate, MapCode);
        foreach (var npc in map.CurrMapNpcs.Values)
        {
            var row = ConfigNPCs.GetNPCVOByID(npc.NpcID);
            var isForTasks = row?.TaskList is { Length: > 0 };
            var far = Global.GetTwoPointDistance(leader.Coordinate, new Point(npc.PosX, npc.PosY)) / 100;
            if (row == null || far > GoesAt || isForTasks && !IsTaskOf(row.TaskList!))
            {
                if (map.RemoveShowingNpc(npc.NpcID)) ServerDelNPC(npc.NpcID, npc.MapCode);
            }
            else if (far < ComesAt && map.AddShowingNpc(npc))
            {
                ServerNewNPC(npc);
                if (isForTasks) LoadNPCShowUpEffect(npc.PosX, npc.PosY);
            }
        }
    }

    /// <summary>Puts a villager on the map, in place of one who stands there.</summary>
    public void ServerNewNPC(NPCRole npc)
    {
        if (!EnableChangMap || Leader == null || npc.MapCode != MapCode || ConfigNPCs.GetNPCVOByID(npc.NpcID) is not { } row)
            return;
        ObjectsManager.RemoveSamePosNPC(npc.PosX, npc.PosY);
        if (row.IsSafe > 0) Global.SetPartialSafeRegion(CellOf(new Point(npc.PosX, npc.PosY)), SafeCells);
        var villager = new GSprite
        {
            Name = $"Role_{FirstNpc + npc.NpcID}",
            SpriteType = GSpriteTypes.NPC,
            RoleID = FirstNpc + npc.NpcID,
            ExtensionID = npc.NpcID,
            VSName = npc.Name ?? row.SName,
            Coordinate = new Point(npc.PosX, npc.PosY),
            Direction = npc.Dir,
        };
        PutOnMap(villager);
        villager.Start();
    }

    public void ServerDelNPC(int npcID, int mapCode)
    {
        if (!EnableChangMap || mapCode != MapCode || ObjectsManager.FindSprite(FirstNpc + npcID) is not { } villager)
            return;
        if (ConfigNPCs.GetNPCVOByID(npcID) is { IsSafe: > 0 }) Global.DelPartialSafeRegion(CellOf(villager.Coordinate), SafeCells);
        TakeOffMap(villager);
    }

    /// <summary>A villager has left the map for good.</summary>
    public void RemoveNPC(int npcID)
    {
        CurrentMapData?.RemoveNPC(npcID);
        ServerDelNPC(npcID, MapCode);
    }

    /// <summary>Whether the leader has one of these as his main task, or is about to get it.</summary>
    private static bool IsTaskOf(int[] tasks)
    {
        if (Super.FindHavingMainTask(MainTask, out var task) && tasks.Contains(task.DoingTaskID))
            return true;
        return ConfigTasks.GetTaskXmlNodeByID(Global.Data.roleData?.CompletedMainTaskID ?? 0) is { } done && tasks.Contains(done.NextTask);
    }
}
