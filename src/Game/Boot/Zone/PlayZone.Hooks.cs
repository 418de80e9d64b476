namespace Dawnmere.Game;

/// <remarks>Calls to the scripts. Each method calls the delegate with its name in <see cref="PlayZoneFacade"/>.</remarks>
public partial class PlayZone
{
    public static void ClosSkipWindow_Proxy() => PlayZoneFacade.ClosSkipWindow?.Invoke();

    public static void ShowSkipWindow_Proxy(GDecoration deco) => PlayZoneFacade.ShowSkipWindow?.Invoke(deco);

    public static void EndMoveXunBao_Proxy() => PlayZoneFacade.EndMoveXunBao?.Invoke();

    public static void ShowCaiJiHanderBtn_Proxy(bool show, GSprite? caiJiMonster, CaijiTypes caijiType) =>
        PlayZoneFacade.ShowCaiJiHanderBtn?.Invoke(show, caiJiMonster, caijiType);

    public static void ShowObjectRoleFace_Proxy(SpriteNotifyEventArgs e) => PlayZoneFacade.ShowObjectRoleFace?.Invoke(e);

    public static void CloseFuhuo_Proxy() => PlayZoneFacade.CloseFuhuo?.Invoke();

    public static void HideAllFace_Proxy() => PlayZoneFacade.HideAllFace?.Invoke();

    public static void InitPlayGameNetwork_Proxy() => PlayZoneFacade.InitPlayGameNetwork?.Invoke();

    public static void ShowPickUpHanderBtn_Proxy(bool show) => PlayZoneFacade.ShowPickUpHanderBtn?.Invoke(show);

    public static void SetYeWaiKuangModelShow_Proxy(bool isShow, int ID) => PlayZoneFacade.SetYeWaiKuangModelShow?.Invoke(isShow, ID);

    public static bool IsShowCaiJiHand_Proxy() => PlayZoneFacade.IsShowCaiJiHand?.Invoke() ?? false;

    public static void CloseRoleLowLifeWindow_Proxy() => PlayZoneFacade.CloseRoleLowLifeWindow?.Invoke();

    public static void ShowSystemSettingWindow_Proxy(int nStartIndex) => PlayZoneFacade.ShowSystemSettingWindow?.Invoke(nStartIndex);

    public static void OpenLowPowerPart_Proxy() => PlayZoneFacade.OpenLowPowerPart?.Invoke();

    public static void ShowMingXiangAwardBar_Proxy(long first, long second) => PlayZoneFacade.ShowMingXiangAwardBar?.Invoke(first, second);

    public static void CloseFirstWorldPart_Proxy() => PlayZoneFacade.CloseFirstWorldPart?.Invoke();

    public static void ResetGRadarMapRecordBtn_Proxy(bool isRecording) => PlayZoneFacade.ResetGRadarMapRecordBtn?.Invoke(isRecording);

    public static void DisableInputEventProc_Proxy(object? obj, EventArgs e) => PlayZoneFacade.DisableInputEventProc?.Invoke(obj, e);

    public static void StopCaiji_Proxy(bool isRecoverAction) => PlayZoneFacade.StopCaiji?.Invoke(isRecoverAction);

    public static int EscapeFunc_Proxy(int exitCount) => PlayZoneFacade.EscapeFunc?.Invoke(exitCount) ?? 0;

    public static void LoadRadarMap_Proxy() => PlayZoneFacade.LoadRadarMap?.Invoke();

    public static void LeftButtonClickOnSprite_Proxy(object? sender, SpriteNotifyEventArgs e) =>
        PlayZoneFacade.LeftButtonClickOnSprite?.Invoke(sender, e);

    public static void SpriteDeadNotify_Proxy(object? sender, SpriteNotifyEventArgs e) =>
        PlayZoneFacade.SpriteDeadNotify?.Invoke(sender, e);

    public static void AutoFightingNoDrugNotfiy_Proxy(object? sender, object? e) =>
        PlayZoneFacade.AutoFightingNoDrugNotfiy?.Invoke(sender, e);

    public static void SafeRegionNotfiy_Proxy(bool inSafeRegion) => PlayZoneFacade.SafeRegionNotfiy?.Invoke(inSafeRegion);

    public static void SafeRegionWithoutNPCNotify_Proxy(bool inSafeRegion) =>
        PlayZoneFacade.SafeRegionWithoutNPCNotify?.Invoke(inSafeRegion);

    public static void AutoFindRoadDecoNotify_Proxy(object? sender, StateNotifyEventArgs e) =>
        PlayZoneFacade.AutoFindRoadDecoNotify?.Invoke(sender, e);

    public static void AutoFightDecoNotify_Proxy(object? sender, object? e) => PlayZoneFacade.AutoFightDecoNotify?.Invoke(sender, e);

    public static void InitializeGameUIInterface_Proxy() => PlayZoneFacade.InitializeGameUIInterface?.Invoke();

    public static void CheckDownloadHint_Proxy() => PlayZoneFacade.CheckDownloadHint?.Invoke();

    public static void SVProcessLifeMagicCheckToYaoShui_Proxy() => PlayZoneFacade.SVProcessLifeMagicCheckToYaoShui?.Invoke();

    public static void ProcessEquipStrongAndBagCheck_Proxy() => PlayZoneFacade.ProcessEquipStrongAndBagCheck?.Invoke();

    public static void UpdateFaceUI_Proxy(long ticks) => PlayZoneFacade.UpdateFaceUI?.Invoke(ticks);

    public static void NotifyRoleFace_Proxy(int injuredRoleID, int attackerRoleID, bool refreshLeader) =>
        PlayZoneFacade.NotifyRoleFace?.Invoke(injuredRoleID, attackerRoleID, refreshLeader);

    public static bool BaiTanState_Proxy() => PlayZoneFacade.BaiTanState?.Invoke() ?? false;

    public static void ReLoadGame_Proxy(ReConnectType reConnType, GameTypes gameType) =>
        PlayZoneFacade.ReLoadGame?.Invoke(reConnType, gameType);

    public static void CompleteMapConversion_Proxy() => (PlayZoneFacade.CompleteMapConversion ?? MapTransition.EnterMap)();

    public static bool OnPreChangeMap_Proxy(int mapCode, int hint) => PlayZoneFacade.OnPreChangeMap?.Invoke(mapCode, hint) ?? false;

    public static void RefreshRoleFace_Proxy() => PlayZoneFacade.RefreshRoleFace?.Invoke();

    public static void OpenReconnectionWindow_Proxy() => PlayZoneFacade.OpenReconnectionWindow?.Invoke();

    public static void ShowUI_Proxy(SaverinUI id, bool isIcon, int value1, ShowUIOpenType OpenType) =>
        PlayZoneFacade.ShowUI?.Invoke(id, isIcon, value1, OpenType);
}
