using System.Globalization;

namespace ZaVidaRideva.GameEngine.Scene;

// Villagers are there while the leader is near. Some show only during certain tasks.
public partial class GScene
{
    /// <summary>Villagers have numbers of their own above all that servers give.</summary>
    public const int FirstNpc = 2130706432;

    /// <summary>In metres. Between the two nobody comes or goes, so that a leader who stands there makes no fuss.</summary>
    private const double ComesAt = 15, GoesAt = 18;

    /// <summary>A window that is wider than this shows more of the land at its sides, and who stands there.</summary>
    private const double UsualShape = 16 / 9.0;

    /// <summary>In centimetres: a shorter way changes nothing.</summary>
    private const double SmallWay = 400;

    private const int SafeCells = 2, MainTask = 0;

    // What becomes of a villager once the leader has done the task of his row.
    private const int Gone = 0, There = 1, AtWork = 2;

    /// <summary>A task that is done by gathering.</summary>
    internal const int GatheringTask = 8;

    /// <summary>Where the leader was when the villagers around him were last looked through.</summary>
    public int LastMapCode { get; private set; } = -1;

    public Point LastPos { get; private set; }

    /// <summary>Shows the villagers around the leader, and no others.</summary>
    /// <param name="IsLimit">Only after a way worth looking.</param>
    public void RefreshNPCs(bool IsLimit)
    {
        if (Leader is not { } leader || CurrentMapData is not { } map || IsLimit && LastMapCode == MapCode && Global.GetTwoPointDistance(LastPos, leader.Coordinate) <= SmallWay)
            return;
        LastPos = leader.Coordinate;
        LastMapCode = MapCode;
        var reach = Math.Max(1, Screen.WindowWidth / UsualShape / Screen.WindowHeight) * (leader.GetPlayerCameraCS()?.Reach ?? 1);
        foreach (var npc in map.CurrMapNpcs.Values)
        {
            var row = ConfigNPCs.GetNPCVOByID(npc.NpcID);
            var isForTasks = row?.TaskList is { Length: > 0 };
            var far = Global.GetTwoPointDistance(leader.Coordinate, new Point(npc.PosX, npc.PosY)) / 100 / reach;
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

    public void UpdateNPC() => RefreshNPCs(false);

    /// <summary>Puts a villager on the map, in place of one who stands there.</summary>
    public void ServerNewNPC(NPCRole npc) => RunIfMapLoaded(() =>
    {
        if (Leader == null || ConfigNPCs.GetNPCVOByID(npc.NpcID) is not { } row)
            return;
        ObjectsManager.RemoveSamePosNPC(npc.PosX, npc.PosY);
        AddNewNPC(row, npc.PosX, npc.PosY, npc.MapCode, npc.Dir, npc.Name ?? row.SName);
    });

    public void ServerDelNPC(int npcID, int mapCode) => RunIfMapLoaded(() => DelNpc(npcID, mapCode));

    /// <summary>False for a villager of another map.</summary>
    public bool AddNewNPC(NPCInfoVO? npcInfo, int posX, int posY, int mapCode, int dir, string serverName)
    {
        if (mapCode != Global.Data.roleData?.MapCode)
            return false;
        if (npcInfo == null)
        {
            OBDebug.LogError("表里不存在该npc：");
            return false;
        }
        if (npcInfo.IsSafe > 0)
        {
            Global.SetPartialSafeRegion(CellOf(new Point(posX, posY)), SafeCells);
            JugeSafeRegion();
        }
        return AddNewNPCEx(npcInfo, posX, posY, dir, serverName);
    }

    /// <summary>Makes the being of a villager. Some are gone, or look otherwise, once the leader has come far enough in the story;
    /// false for those who are gone.</summary>
    public bool AddNewNPCEx(NPCInfoVO infoVo, double posX, double posY, int dir, string serverName)
    {
        var id = FirstNpc + infoVo.ID;
        if (ObjectsManager.FindSprite(id) != null)
            return true;
        var state = infoVo.IsGatherNPC ? GatherState(infoVo) : There;
        if (state == Gone)
            return false;
        var villager = new GSprite
        {
            SpriteType = GSpriteTypes.NPC,
            IsGatherStateModel = state == AtWork,
            NpcNameHeight = infoVo.Height,
            NPCChengHaoEffect = infoVo.ChengHaoEffect,
        };
        if (infoVo.ChengHao > 0 && ConfigGoods.GetGoodsXmlNodeByID(infoVo.ChengHao) is { } title) villager.NPCChengHao = $"{title.IconCode}";
        var name = infoVo.NameShow != 1 ? "" : infoVo.Function.Length > 0 ? $"{Global.GetLang(infoVo.Function)}\n{Global.GetLang(infoVo.SName)}" : Global.GetLang(serverName);
        LoadSprite(villager, id, infoVo.Sex, $"Role_{id}", sname: name, extensionID: infoVo.ID,
            snameColor: 0xFF000000 | Colors.GetWithUInt(Colors.NPCNameColor), equipmentBody: infoVo.Code,
            coordinate: new Point((int)posX, (int)posY), direction: dir, moveSpeed: 0);
        // Panels call him by his name alone.
        villager.VSName = serverName;
        villager.Start();
        villager.IsOpposition = false;
        if ((infoVo.IsZhuoZiCaiJiNPC || Global.GetCaiJiTaskID(infoVo.ID) > 0) && !PlayZone.IsShowCaiJiHand_Proxy()) ShowPackUpHanderAraoundCaiJi();
        villager.MoveOnGrid();
        return true;
    }

    /// <summary>While the leader is only shown the land, nobody goes.</summary>
    public bool DelNpc(int npcID, int mapCode)
    {
        if (Global.Data.roleData is not { IsFlashPlayer: <= 0 } role || mapCode != role.MapCode)
            return false;
        if (ObjectsManager.FindSprite(FirstNpc + npcID) is { } villager)
        {
            Global.RemoveObject(villager, true);
            Delsafe(npcID, mapCode);
        }
        return true;
    }

    /// <summary>Around a villager who has gone one may be fought again.</summary>
    public void Delsafe(int npcID, int mapCode)
    {
        if (mapCode != Global.Data.roleData?.MapCode || CurrentMapData?.CurrMapNpcs.GetValueOrDefault(npcID) is not { } npc)
            return;
        Global.DelPartialSafeRegion(CellOf(new Point(npc.PosX, npc.PosY)), SafeCells);
        // Another one may stand so near that they shared some ground.
        foreach (var other in CurrentMapData.CurrMapNpcs.Values)
            if (other != npc && ObjectsManager.FindSprite(FirstNpc + other.NpcID) != null && ConfigNPCs.GetNPCVOByID(other.NpcID) is { IsSafe: > 0 })
                Global.SetPartialSafeRegion(CellOf(new Point(other.PosX, other.PosY)), SafeCells);
        JugeSafeRegion();
    }

    /// <summary>For the scripts: what a villager has for the leader.</summary>
    public void ServerUpdateNPCTaskState(int npcID, int state) => RunIfMapLoaded(() =>
    {
        if (Global.GetNPCTaskState(npcID - FirstNpc) is { } known) known.TaskState = state;
    });

    /// <summary>A villager has left the map for good.</summary>
    public void RemoveNPC(int npcID)
    {
        ServerDelNPC(npcID, MapCode);
        CurrentMapData?.RemoveNPC(npcID);
    }

    private static int GatherState(NPCInfoVO villager)
    {
        if (villager.GatherCondition.Split(',') is not [var task, var state, ..])
            return There;
        var isDone = Global.Data.roleData?.CompletedMainTaskID >= int.Parse(task, CultureInfo.InvariantCulture)
            || Super.GetMainTaskVO() is { TargetType1: GatheringTask } quest && quest.TargetNPC1 == villager.ID
                && Super.FindHavingMainTask(MainTask, out var running) && running.DoingTaskVal1 > 0;
        return isDone ? int.Parse(state, CultureInfo.InvariantCulture) : There;
    }

    /// <summary>Whether the leader has one of these as his main task, or is about to get it.</summary>
    private static bool IsTaskOf(int[] tasks)
    {
        if (Super.FindHavingMainTask(MainTask, out var task) && tasks.Contains(task.DoingTaskID))
            return true;
        return ConfigTasks.GetTaskXmlNodeByID(Global.Data.roleData?.CompletedMainTaskID ?? 0) is { } done && tasks.Contains(done.NextTask);
    }
}
