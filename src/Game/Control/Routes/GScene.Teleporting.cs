namespace ZaVidaRideva.GameEngine.Scene;

// Routes that begin with a leap: a scroll takes the leader to the map, and he walks the rest. Some maps are entered through a
// villager only.
public partial class GScene
{
    private const int NoScroll = 5021020, NotNow = 106026, OpenField = 0;

    /// <summary>A scroll can take the leader to the land where his route ends.</summary>
    public bool CanLeap => Global.Data.AutoTravel is { Leaps: false, Goal.MapID: var goal } && goal != MapCode && Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) > 0
        && ConfigGoodsUseLimit.Allows(ConfigGoods.TRANSFER_GOODID, goal, ConfigSettings.GetMapTypeByCode(goal));

    /// <summary>Takes it. He walks on from where he arrives, to what he set out for; near the monster that he hunts, when it is one.</summary>
    public void LeapAhead()
    {
        if (!CanLeap)
            return;
        var goal = Global.Data.AutoTravel.Goal!.MapID;
        if (Global.Data.AutoTravel.ArrivalAction is { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var kind }) GameInstance.Game.SpriteTransportToMonster(goal, kind);
        else GameInstance.Game.SpriteGotToMap(goal);
    }

    /// <summary>Routes through the villager who opens the map where a function does; tells whether it did.</summary>
    public bool AutoFindRoadByTarget(int mapCode, Point pos, int offset, ExtActionTypes ext, int area, out bool isNpc)
    {
        isNpc = false;
        if (mapCode != MapCode)
        {
            if (ConfigSettings.GetSettingMapVOByCode(mapCode) is not { } there || ConfigSettings.GetSettingMapVOByCode(MapCode) is not { } here)
                return false;
            // The maps of one function are numbered in order, and a villager on each leads to the next.
            var guide = there.FunID != here.FunID || there.FunID <= 0 ? ConfigNPCs.GetNPCInfoVOByUIID(there.FunID)
                : here.Code < there.Code ? ConfigNPCs.GetNpcInfoByGotoMap(here.Code + 1) : null;
            if (guide != null)
            {
                isNpc = true;
                Global.Data.TargetNpcID = guide.ID;
                TunnelManager.Instance.UseSingle(Tunnels.RouteToNpc, TunnelData.Make(guide.ID, 1));
                return true;
            }
        }
        return AutoFindRoad(mapCode, pos, offset, ext, area, 0);
    }

    /// <summary>A route to a monster; a scroll shortens it.</summary>
    public bool AutoFindRoadAndTransfer(int mapcode, int x, int y, int offset, ExtActionTypes ext, int area, int monsterID) =>
        AutoFindRoadAndTransfer(mapcode, new Point(x, y), 0, ext, 0, isAllowTransfer: true, [monsterID]);

    public bool AutoFindRoadAndTransfer(int mapcode, Point pos, int offset, ExtActionTypes ext, int area) =>
        AutoFindRoadAndTransfer(mapcode, pos, 0, ext, 0, isAllowTransfer: false, []);

    /// <param name="extralParams">The monster that the route is for, if it is for one.</param>
    public bool AutoFindRoadAndTransfer(int mapcode, Point pos, int offset, ExtActionTypes ext, int area, bool isAllowTransfer, int[] extralParams)
    {
        if (!AutoFindRoadByTarget(mapcode, pos, 0, ext, 0, out var isNpc))
            return false;
        if (isNpc)
            return true;
        var monster = ext == ExtActionTypes.EXTACTION_KILLMONSTER && extralParams is [var only] ? only : 0;
        if (isAllowTransfer && mapcode != MapCode && IsLeapAllowed(mapcode))
        {
            if (Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) > 0)
            {
                Action? walk = null;
                if (Global.IsShowTipByExitMapEx(mapcode))
                {
                    // The player may still say no, and goes nowhere then.
                    var errand = Global.Data.AutoTravel.ArrivalAction;
                    CancelAutoFindRoad(true);
                    walk = () =>
                    {
                        Global.Data.AutoTravel.Begin(errand);
                        AutoFindRoadByTarget(mapcode, pos, 0, ext, 0, out _);
                    };
                }
                Action hint = () => ShowRouteHint(mapcode, pos, ext, 0, true);
                if (monster != 0) GameInstance.Game.SpriteTransportToMonster(mapcode, monster, walk, hint);
                else GameInstance.Game.SpriteGotToMap(mapcode, walk, hint);
                return true;
            }
            Super.HintMainText(LangVO.GetContent(NoScroll));
        }
        if (monster != 0) ShowRouteHint(mapcode, pos, ext, 0, false, monster);
        return true;
    }

    /// <summary>Fights a monster of a kind that is near instead of walking on to it.</summary>
    public bool IsTargetMonsterNearbyToCancelFindRoad(int monsterID)
    {
        CancelAutoFight(0, false);
        if (Leader == null || LeftButtonClickOnSprite == null || Targets.FindOfKind(monsterID, ConfigSystemParam.GetSystemParamIntByName("FindRoadArea")) is not { } foe)
            return false;
        Targets.SetTarget(foe);
        StartAutoFight(monsterID, false);
        return true;
    }

    private bool IsLeapAllowed(int mapCode) => ConfigSettings.GetSettingMapVOByCode(mapCode) is { } there && ConfigSettings.GetSettingMapVOByCode(MapCode) is { } here &&
        (there.FunID != here.FunID || there.MapType == OpenField && here.MapType == OpenField
            || ConfigSystemParam.SystemParamContianKeyForIntArray("WorldMapType", there.MapType, ','));

    private static void ShowRouteHint(int mapCode, Point pos, ExtActionTypes ext, params object?[] more)
    {
        UIManager.Close(UIDefine.eAutoFindRoadHint);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint, [mapCode, pos.X, pos.Y, ext, .. more]);
    }
}
