using System.Globalization;

namespace ZaVidaRideva.GameEngine.Scene;

// NPCs are on the map only while the leader is near. Some appear only during certain quests.
public partial class GScene
{
    /// <summary>Lowest role id of NPCs. The server assigns only lower ones.</summary>
    public const int FirstNpcID = 2130706432;

    /// <summary>In m: NPCs appear within the first distance and disappear beyond the second one. So they do not flicker when the leader
    /// stands at the border.</summary>
    private const double NpcShowRange = 15, NpcHideRange = 18;

    /// <summary>A window with a wider aspect ratio shows more of the map at its sides, so NPCs appear earlier.</summary>
    private const double DefaultAspectRatio = 16 / 9.0;

    /// <summary>In cm: a refresh with IsLimit updates the NPCs only if the leader has moved farther than this.</summary>
    private const double NpcRefreshDistance = 400;

    private const int NpcSafeRadius = 2, MainTask = 0;

    // What happens to an NPC after the leader has done the quest in its table.
    private const int NpcRemoved = 0, NpcPresent = 1, NpcAtWork = 2;

    /// <summary>Quest type: gather something.</summary>
    internal const int GatheringTask = 8;

    /// <summary>Map and position of the leader when NPCs were last updated.</summary>
    public int LastMapCode { get; private set; } = -1;

    public Point LastPos { get; private set; }

    /// <summary>Shows the NPCs near the leader, and removes all others.</summary>
    /// <param name="IsLimit">Whether to do nothing if the leader has hardly moved.</param>
    public void RefreshNPCs(bool IsLimit)
    {
        if (Leader is not { } leader || CurrentMapData is not { } map
            || IsLimit && LastMapCode == MapCode && Global.GetTwoPointDistance(LastPos, leader.Coordinate) <= NpcRefreshDistance)
            return;
        LastPos = leader.Coordinate;
        LastMapCode = MapCode;
        var range = Math.Max(1,
            Screen.WindowWidth / DefaultAspectRatio / Screen.WindowHeight) * (leader.GetPlayerCameraCS()?.VisibleAreaFactor ?? 1);
        foreach (var npc in map.CurrMapNpcs.Values)
        {
            var row = ConfigNPCs.GetNPCVOByID(npc.NpcID);
            var isForTasks = row?.TaskList is { Length: > 0 };
            var distance = Global.GetTwoPointDistance(leader.Coordinate, new Point(npc.PosX, npc.PosY)) / 100 / range;
            if (row == null || distance > NpcHideRange || isForTasks && !IsForCurrentTask(row.TaskList!))
            {
                if (map.RemoveShowingNpc(npc.NpcID)) ServerDelNPC(npc.NpcID, npc.MapCode);
            }
            else if (distance < NpcShowRange && map.AddShowingNpc(npc))
            {
                ServerNewNPC(npc);
                if (isForTasks) LoadNPCShowUpEffect(npc.PosX, npc.PosY);
            }
        }
    }

    public void UpdateNPC() => RefreshNPCs(false);

    /// <summary>Places an NPC on the map, in place of another one at the same position.</summary>
    public void ServerNewNPC(NPCRole npc) => RunIfMapLoaded(() =>
    {
        if (Leader == null || ConfigNPCs.GetNPCVOByID(npc.NpcID) is not { } row)
            return;
        ObjectsManager.RemoveSamePosNPC(npc.PosX, npc.PosY);
        AddNewNPC(row, npc.PosX, npc.PosY, npc.MapCode, npc.Dir, npc.Name ?? row.SName);
    });

    public void ServerDelNPC(int npcID, int mapCode) => RunIfMapLoaded(() => DelNpc(npcID, mapCode));

    /// <summary>Adds an NPC with its safe zone. Returns false if it belongs to another map.</summary>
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
            Global.SetPartialSafeRegion(CellOf(new Point(posX, posY)), NpcSafeRadius);
            JugeSafeRegion();
        }
        return AddNewNPCEx(npcInfo, posX, posY, dir, serverName);
    }

    /// <summary>Creates the sprite of an NPC. Some NPCs disappear or change after a quest. Returns false if this one has
    /// disappeared.</summary>
    public bool AddNewNPCEx(NPCInfoVO infoVo, double posX, double posY, int dir, string serverName)
    {
        var id = FirstNpcID + infoVo.ID;
        if (ObjectsManager.FindSprite(id) != null)
            return true;
        var state = infoVo.IsGatherNPC ? GatherState(infoVo) : NpcPresent;
        if (state == NpcRemoved)
            return false;
        var npc = new GSprite
        {
            SpriteType = GSpriteTypes.NPC,
            IsGatherStateModel = state == NpcAtWork,
            NpcNameHeight = infoVo.Height,
            NPCChengHaoEffect = infoVo.ChengHaoEffect,
        };
        if (infoVo.ChengHao > 0 && ConfigGoods.GetGoodsXmlNodeByID(infoVo.ChengHao) is { } title) npc.NPCChengHao = $"{title.IconCode}";
        var name = infoVo.NameShow != 1 ? ""
            : infoVo.Function.Length > 0 ? $"{Global.GetLang(infoVo.Function)}\n{Global.GetLang(infoVo.SName)}"
            : Global.GetLang(serverName);
        LoadSprite(npc, id, infoVo.Sex, $"Role_{id}", sname: name, extensionID: infoVo.ID,
            snameColor: 0xFF000000 | Colors.GetWithUInt(Colors.NPCNameColor), equipmentBody: infoVo.Code,
            coordinate: new Point((int)posX, (int)posY), direction: dir, moveSpeed: 0);
        // Panels show only the name, without the function of the NPC.
        npc.VSName = serverName;
        npc.Start();
        npc.IsOpposition = false;
        if ((infoVo.IsZhuoZiCaiJiNPC || Global.GetCaiJiTaskID(infoVo.ID) > 0) && !PlayZone.IsShowCaiJiHand_Proxy())
            ShowPackUpHanderAraoundCaiJi();
        npc.MoveOnGrid();
        return true;
    }

    /// <summary>Removes an NPC from the map. Returns false if it belongs to another map, or while the player only previews the
    /// game.</summary>
    public bool DelNpc(int npcID, int mapCode)
    {
        if (Global.Data.roleData is not { IsFlashPlayer: <= 0 } role || mapCode != role.MapCode)
            return false;
        if (ObjectsManager.FindSprite(FirstNpcID + npcID) is { } npc)
        {
            Global.RemoveObject(npc, true);
            Delsafe(npcID, mapCode);
        }
        return true;
    }

    /// <summary>Removes the safe zone around an NPC.</summary>
    public void Delsafe(int npcID, int mapCode)
    {
        if (mapCode != Global.Data.roleData?.MapCode || CurrentMapData?.CurrMapNpcs.GetValueOrDefault(npcID) is not { } npc)
            return;
        Global.DelPartialSafeRegion(CellOf(new Point(npc.PosX, npc.PosY)), NpcSafeRadius);
        // Restore the safe zones of other NPCs, because they may overlap this one.
        foreach (var other in CurrentMapData.CurrMapNpcs.Values)
            if (other != npc && ObjectsManager.FindSprite(FirstNpcID + other.NpcID) != null
                && ConfigNPCs.GetNPCVOByID(other.NpcID) is { IsSafe: > 0 })
                Global.SetPartialSafeRegion(CellOf(new Point(other.PosX, other.PosY)), NpcSafeRadius);
        JugeSafeRegion();
    }

    /// <summary>For scripts: sets whether an NPC has something for the leader.</summary>
    public void ServerUpdateNPCTaskState(int npcID, int state) => RunIfMapLoaded(() =>
    {
        if (Global.GetNPCTaskState(npcID - FirstNpcID) is { } known) known.TaskState = state;
    });

    /// <summary>Removes an NPC for good.</summary>
    public void RemoveNPC(int npcID)
    {
        ServerDelNPC(npcID, MapCode);
        CurrentMapData?.RemoveNPC(npcID);
    }

    private static int GatherState(NPCInfoVO row)
    {
        if (row.GatherCondition.Split(',') is not [var task, var state, ..])
            return NpcPresent;
        var isDone = Global.Data.roleData?.CompletedMainTaskID >= int.Parse(task, CultureInfo.InvariantCulture)
            || Super.GetMainTaskVO() is { TargetType1: GatheringTask } quest && quest.TargetNPC1 == row.ID
                && Super.FindHavingMainTask(MainTask, out var running) && running.DoingTaskVal1 > 0;
        return isDone ? int.Parse(state, CultureInfo.InvariantCulture) : NpcPresent;
    }

    /// <summary>Whether one of these quests is the leader's main quest now, or will be the next one.</summary>
    private static bool IsForCurrentTask(int[] tasks)
    {
        if (Super.FindHavingMainTask(MainTask, out var task) && tasks.Contains(task.DoingTaskID))
            return true;
        return ConfigTasks.GetTaskXmlNodeByID(Global.Data.roleData?.CompletedMainTaskID ?? 0) is { } done && tasks.Contains(done.NextTask);
    }
}
