namespace ZaVidaRideva.GameEngine.Scene;

// Routes that a scroll can shorten. Some maps can only be entered through an NPC.
public partial class GScene
{
    private const int NoScrollText = 5021020, NotNowText = 106026;

    /// <summary>Teleports to a map and walks to a position there. Asks first if the player must confirm that he leaves the current
    /// map.</summary>
    public bool AutoFindRoadByTransToMap(int mapCode, int x, int y)
    {
        if (PlayZone.OnPreChangeMap_Proxy(mapCode, 0))
            return false;
        if (mapCode != -1 && mapCode == MapCode || !Global.IsShowTipByExitMap())
            return ContinueEnter1(mapCode, x, y);
        if (!Global.CheckShowTipByExitMap(mapCode, StartPath)) StartPath();
        return true;

        void StartPath()
        {
            if (!ContinueEnter1(mapCode, x, y)) Super.HintMainText(LangVO.GetContent(NotNowText));
        }
    }

    public bool ContinueEnter1(int mapCode, int x, int y)
    {
        if (!ConfigGoodsUseLimit.IsValid(ConfigGoods.TRANSFER_GOODID, mapCode, ConfigSettings.GetMapTypeByCode(mapCode)))
            return true;
        var pos = new Point(x, y);
        var isOnWay = AutoFindRoad(mapCode, pos, 0, ExtActionTypes.EXTACTION_NONE, 0, 0);
        if (!isOnWay || mapCode == MapCode)
            return isOnWay;
        if (Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) < 1)
        {
            Super.HintMainText(LangVO.GetContent(NoScrollText));
            return true;
        }
        GameInstance.Game.SpriteGotToMapContinue(mapCode);
        ShowRouteHint(mapCode, pos, ExtActionTypes.EXTACTION_NONE, 0, true);
        return true;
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

    private bool IsTeleportAllowed(int mapCode) =>
        ConfigSettings.GetSettingMapVOByCode(mapCode) is { } there && ConfigSettings.GetSettingMapVOByCode(MapCode) is { } here &&
        (there.FunID != here.FunID || there.MapType == OpenField && here.MapType == OpenField
            || ConfigSystemParam.SystemParamContianKeyForIntArray("WorldMapType", there.MapType, ','));
}
