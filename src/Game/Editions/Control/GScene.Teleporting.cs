namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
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
}
