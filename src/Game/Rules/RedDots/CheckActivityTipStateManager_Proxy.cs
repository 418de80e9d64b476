namespace Dawnmere.Game;

/// <summary>Asks the scripts to update red dots.</summary>
public static class CheckActivityTipStateManager_Proxy
{
    public static void UpdateWorldBossAwardTiShiStatus() => CheckActivityTipStateManagerFacade.UpdateWorldBossAwardTiShiStatus?.Invoke();

    public static void CheckActivityTipStateForZhuanShengXiuWei(bool isActive) =>
        CheckActivityTipStateManagerFacade.CheckActivityTipStateForZhuanShengXiuWei?.Invoke(isActive);

    public static void CheckHangHuiJuanXianTipState() => CheckActivityTipStateManagerFacade.CheckHangHuiJuanXianTipState?.Invoke();
}
