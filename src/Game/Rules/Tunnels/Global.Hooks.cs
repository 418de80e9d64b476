namespace ZaVidaRideva.GameEngine.Logic;

// Functions that scripts can implement.
public static partial class Global
{
    public static bool UsingGoodsByID_Proxy(int goodsID) => GlobalFacade.UsingGoodsByID?.Invoke(goodsID) ?? false;

    public static bool CanUseGoods_Proxy(int goodsID, bool errHint, bool jugeOccupation) =>
        GlobalFacade.CanUseGoods?.Invoke(goodsID, errHint, jugeOccupation) ?? false;

    public static void ShowLoginYiChang(string confirm, string message, int seconds, bool isBan) =>
        GlobalFacade.ShowLoginYiChang?.Invoke(confirm, message, seconds, isBan);

    public static void ZuDuiFuBenTeam(DPSelectedItemEventHandler handler) => GlobalFacade.ZuDuiFuBenTeam?.Invoke(handler);

    public static string GetMoneyNameByType(int type) => GlobalFacade.GetMoneyNameByType?.Invoke(type) ?? "";

    /// <summary>Does nothing. Kept for scripts.</summary>
    public static void RefreshHuoBi_Proxy(int mCostType)
    {
    }
}
