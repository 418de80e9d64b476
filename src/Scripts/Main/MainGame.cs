using Dawnmere.Scripts;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.GameMaster;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;

namespace Hotfix.Main;

/// <summary>Entry point of the scripts, called by the program.</summary>
public static class MainGame
{
    private const int RouteEnded = 1, FollowingPlayer = 2;

    /// <summary>Called once when the scripts are loaded. Registers their handlers for the program's events and returns their
    /// panels.</summary>
    public static UIDataSetting Init()
    {
        RegisterHeroActions();
        RegisterWindows();
        RegisterFunctionChecks();
        // White, because green names are hard to read on grass.
        Colors.HUDNPCName = "FFFFFF";
        Colors.HUDTeleportName = "B4ECFF";
        RedDots.RegisterDots();
        return PanelRegistry.Create();
    }

    /// <summary>Handlers for what the hero does: gathering, dialogs, potions, riding.</summary>
    private static void RegisterHeroActions()
    {
        PlayZoneFacade.LeftButtonClickOnSprite = static (_, e) =>
        {
            if (ObjectsManager.FindSprite(e.RoleID) is { } sprite && Gathering.CanGather(sprite)) Gathering.Begin(sprite, hasArrived: true);
            // The lamp where a player has died can be clicked, but has no dialog. A dialog must not open over a question or the options.
            else if (e.ShowDlg && !UIManager.Instance.HasOpenQuestion && ConfigNPCs.GetNPCVOByID(e.ExtensionID) is { IsGatherNPC: false })
                NpcDialog.Open(e.ExtensionID, e.TaskID);
        };
        PlayZoneFacade.StopCaiji = static _ => Gathering.OnHit();
        PlayZoneFacade.SVProcessLifeMagicCheckToYaoShui = PotionSupply.DrinkAutomatically;
        PlayZoneFacade.AutoFightingNoDrugNotfiy = static (scene, eventArgs) =>
            PotionSupply.OnOutOfPotions((GScene)scene!, (AutoFightingNoDrugEventArgs)eventArgs!);
        PlayZoneFacade.AutoFightDecoNotify = static (_, e) =>
        {
            if (e is not StateNotifyEventArgs { state: 0 }) UIManager.Close(UIDefine.eAutoFindRoadHint);
            else if (!UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint)) UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint);
        };
        // If the player has ridden before, the hero mounts by himself after walking for a while. Not on the way to an enemy or near the
        // goal, where he would dismount at once.
        HomeUIFacade.ChatBoxMini_IsShowHorseBtnInThisMap = static () => Riding.WantsToRide;
        CommonFacade.ChatBoxMini_RefreshHorseBtnActivehandler = static (_, _) =>
        {
            if (Riding.WantsToRide && Global.Data.GameScene is { AttackController.IsActive: false } && !Riding.IsAlmostThere)
                Riding.ToggleMount();
        };
        GlobalFacade.CanUseGoods = static (goods, _, _) => GoodsInfo.FindInBag(goods) != null;
        GlobalFacade.UsingGoodsByID = GoodsInfo.TryUse;
    }

    /// <summary>Most of these handlers open or close a window.</summary>
    private static void RegisterWindows()
    {
        PlayZoneFacade.InitializeGameUIInterface = static () => UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        PlayZoneFacade.SpriteDeadNotify = static (_, e) =>
        {
            if (e.SpriteType == GSpriteTypes.Leader) UIManager.Instance.OpenUI(UIDefine.Die);
        };
        PlayZoneFacade.CloseFuhuo = static () => UIManager.Close(UIDefine.Die);
        PlayZoneFacade.AutoFindRoadDecoNotify = static (_, e) =>
        {
            if (e.state == RouteEnded) UIManager.Close(UIDefine.eAutoFindRoadHint);
            else if (e.state == FollowingPlayer && Global.Data.AutoTravel.Goal is { } goal
                && !UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint))
                UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint, goal.MapID, goal.ToPos.X, goal.ToPos.Y,
                    ExtActionTypes.EXACTION_FOLLOW);
        };
        PlayZoneFacade.ShowSkipWindow = static cutscene => UIManager.Instance.OpenUI(UIDefine.SkipPart, cutscene);
        PlayZoneFacade.ClosSkipWindow = static () => UIManager.Close(UIDefine.SkipPart);
        PlayZoneFacade.OpenReconnectionWindow = static () => UIManager.Instance.OpenUI(UIDefine.eReconnection);
        PlayZoneFacade.UpdateFaceUI = static _ => LowLifePart.UpdateVisibility();
        PlayZoneFacade.CloseRoleLowLifeWindow = static () => UIManager.Close(UIDefine.eRoleLowLifePart);
        PlayZoneFacade.OpenLowPowerPart = static () =>
        {
            if (IdlePart.CanOpen) UIManager.Instance.OpenUI(UIDefine.eLowPowerPart);
        };
        PlayZoneFacade.ShowMingXiangAwardBar = static (first, second) => UIManager.Instance.OpenUI(UIDefine.eMingXiangAward, first, second);
        // The home screen has no display for meditation, so the program must open the panel itself.
        GlobalConst.IsHideing = true;
        CommonFacade.UIEventCenterLogic_InitListener = EventSubscriptions.Subscribe;
        PlayZoneFacade.ShowSystemSettingWindow = static page => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, page);
        PlayZoneFacade.ShowUI = static (panel, _, _, _) =>
            Functions.OpenWindow(panel == SaverinUI.Setting ? UIDefine.eSystemSettingPart : (UIDefine)panel);
        PlayZoneFacade.TryRow = GmTestActions.Run;
        PlayZoneFacade.OnPreChangeMap = static (map, _) => DungeonStatePart.AskBeforeLeaving(map) || DungeonEntryPrompt.AskBeforeEntry(map);
        PlayZoneFacade.ReLoadGame = static (kind, _) => Super.BackToLogin(kind == ReConnectType.LoginWindowShowAccount);
        GlobalFacade.ShowLoginYiChang = ShowLoginRefusal;
        // No team selection by default: enter alone.
        GlobalFacade.ZuDuiFuBenTeam ??= static choose => choose(null, DPSelectedItemEventArgs.Empty);
    }

    /// <summary>Answers the program's questions about unlocked functions.</summary>
    private static void RegisterFunctionChecks()
    {
        TunnelManager.Instance.Link(TunnelIds.IsOpen, static request =>
        {
            var lockReason = Functions.LockReasonOf(request.Read<int>());
            if (lockReason != null && request.Read<bool>(1)) Super.HintMainText(lockReason);
            return TunnelData.Make(lockReason == null);
        });
        TunnelManager.Instance.Link(TunnelIds.IsShownOnMap, static request => TunnelData.Make(Functions.IsOpen(request.Read<int>())));
        TunnelManager.Instance.Link(TunnelIds.IsOpenWithHint, static request => Functions.TabStateOf(request.Read<int>()));
    }

    /// <summary>Called when a character begins to enter the world, before the scene exists.</summary>
    public static void InitUI()
    {
        PlatSDKEventListening.SingleInstance.StartLevelCDKey();
        PlatSDKMgr.EnterGameCallback();
        // Verify payments that were not confirmed when the game last ended.
        PlayZone.CheckHttpCache();
        if (OrderIDsStorage.HasOrders()) PlayZone.GlobalPlayZone?.StartPaymentVerify();
    }

    /// <summary>Shows why the account was refused at the login.</summary>
    private static void ShowLoginRefusal(string confirm, string message, int seconds, bool isBan)
    {
        if (isBan) message += "\n" + string.Format(Global.GetLang("{0}后可以再次登录"), Global.GetTimeStrBySecEx(seconds));
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), message, null, "", "", confirm);
    }
}
