namespace ZaVidaRideva.GameEngine.Scene;

// Routes that begin with a teleport: a scroll takes the leader to the map, and he walks the rest. Some maps can only be entered through an
// NPC.
public partial class GScene
{
    private const int NoScrollText = 5021020, NotNowText = 106026, OpenField = 0;

    /// <summary>Whether a scroll can take the leader to the map on which his route ends.</summary>
    public bool CanTeleportAhead =>
        Global.Data.AutoTravel is { IsTeleporting: false, Goal.MapID: var goal } && goal != MapCode
            && Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) > 0
        && ConfigGoodsUseLimit.Allows(ConfigGoods.TRANSFER_GOODID, goal, ConfigSettings.GetMapTypeByCode(goal));

    /// <summary>Uses a scroll to get to the destination map, where the route resumes. If the route leads to a monster, the leader arrives
    /// near it.</summary>
    public void TeleportAhead()
    {
        if (!CanTeleportAhead)
            return;
        var goal = Global.Data.AutoTravel.Goal!.MapID;
        if (Global.Data.AutoTravel.ArrivalAction is { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var kind })
            GameInstance.Game.SpriteTransportToMonster(goal, kind);
        else GameInstance.Game.SpriteGotToMap(goal);
    }

    /// <summary>Starts a route. If the map belongs to a game function, the scripts send the leader to the NPC that opens it.</summary>
    /// <param name="isNpc">Whether he is sent to this NPC.</param>
    public bool AutoFindRoadByTarget(int mapCode, Point pos, int offset, ExtActionTypes ext, int area, out bool isNpc)
    {
        isNpc = false;
        if (mapCode != MapCode)
        {
            if (ConfigSettings.GetSettingMapVOByCode(mapCode) is not { } there
                || ConfigSettings.GetSettingMapVOByCode(MapCode) is not { } here)
                return false;
            // The maps of one function are numbered in order, and an NPC on each of them leads to the next one.
            var npc = there.FunID != here.FunID || there.FunID <= 0 ? ConfigNPCs.GetNPCInfoVOByUIID(there.FunID)
                : here.Code < there.Code ? ConfigNPCs.GetNpcInfoByGotoMap(here.Code + 1) : null;
            if (npc != null)
            {
                isNpc = true;
                Global.Data.TargetNpcID = npc.ID;
                TunnelManager.Instance.UseSingle(TunnelIds.TransportNpcNeeded, TunnelData.Make(npc.ID, 1));
                return true;
            }
        }
        return AutoFindRoad(mapCode, pos, offset, ext, area, 0);
    }

    /// <summary>Starts a route to a monster, which a scroll can shorten.</summary>
    public bool AutoFindRoadAndTransfer(int mapcode, int x, int y, int offset, ExtActionTypes ext, int area, int monsterID) =>
        AutoFindRoadAndTransfer(mapcode, new Point(x, y), 0, ext, 0, isAllowTransfer: true, [monsterID]);

    public bool AutoFindRoadAndTransfer(int mapcode, Point pos, int offset, ExtActionTypes ext, int area) =>
        AutoFindRoadAndTransfer(mapcode, pos, 0, ext, 0, isAllowTransfer: false, []);

    /// <param name="extralParams">The kind of monster that the route is for, if any.</param>
    public bool AutoFindRoadAndTransfer(int mapcode, Point pos, int offset, ExtActionTypes ext, int area, bool isAllowTransfer,
        int[] extralParams)
    {
        if (!AutoFindRoadByTarget(mapcode, pos, 0, ext, 0, out var isNpc))
            return false;
        if (isNpc)
            return true;
        var monster = ext == ExtActionTypes.EXTACTION_KILLMONSTER && extralParams is [var only] ? only : 0;
        if (isAllowTransfer && mapcode != MapCode && IsTeleportAllowed(mapcode))
        {
            if (Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) > 0)
            {
                Action? startWalking = null;
                if (Global.IsShowTipByExitMapEx(mapcode))
                {
                    // End the route for now. It begins again only when the player has agreed to leave the map.
                    var arrivalAction = Global.Data.AutoTravel.ArrivalAction;
                    CancelAutoFindRoad(true);
                    startWalking = () =>
                    {
                        Global.Data.AutoTravel.Begin(arrivalAction);
                        AutoFindRoadByTarget(mapcode, pos, 0, ext, 0, out _);
                    };
                }
                Action showHint = () => ShowRouteHint(mapcode, pos, ext, 0, true);
                if (monster != 0) GameInstance.Game.SpriteTransportToMonster(mapcode, monster, startWalking, showHint);
                else GameInstance.Game.SpriteGotToMap(mapcode, startWalking, showHint);
                return true;
            }
            Super.HintMainText(LangVO.GetContent(NoScrollText));
        }
        if (monster != 0) ShowRouteHint(mapcode, pos, ext, 0, false, monster);
        return true;
    }

    /// <summary>Attacks a monster of this kind nearby instead of walking on. Returns false if none is nearby.</summary>
    public bool IsTargetMonsterNearbyToCancelFindRoad(int monsterID)
    {
        AutoFight.StopRunning(0, false);
        if (Leader == null || LeftButtonClickOnSprite == null
            || Targets.FindOfKind(monsterID, ConfigSystemParam.GetSystemParamIntByName("FindRoadArea")) is not { } enemy)
            return false;
        Targets.SetTarget(enemy);
        StartAutoFight(monsterID, false);
        return true;
    }

    private bool IsTeleportAllowed(int mapCode) =>
        ConfigSettings.GetSettingMapVOByCode(mapCode) is { } there && ConfigSettings.GetSettingMapVOByCode(MapCode) is { } here &&
        (there.FunID != here.FunID || there.MapType == OpenField && here.MapType == OpenField
            || ConfigSystemParam.SystemParamContianKeyForIntArray("WorldMapType", there.MapType, ','));

    private static void ShowRouteHint(int mapCode, Point pos, ExtActionTypes ext, params object?[] more)
    {
        UIManager.Close(UIDefine.eAutoFindRoadHint);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint, [mapCode, pos.X, pos.Y, ext, .. more]);
    }
}
