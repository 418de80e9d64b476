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

/// <summary>Where the program enters this module.</summary>
public static class MainGame
{
    private const int RouteEnded = 1, FollowingPlayer = 2;

    /// <summary>Once, when the module is loaded: its panels and its answers to the program's questions.</summary>
    public static UIDataSetting Init()
    {
        PlayZoneFacade.InitializeGameUIInterface = static () => UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        PlayZoneFacade.LeftButtonClickOnSprite = static (_, e) =>
        {
            if (ObjectsManager.FindSprite(e.RoleID) is { } sprite && Gathering.CanGather(sprite)) Gathering.Begin(sprite, hasCome: true);
            // Where a hero fell there is nobody to talk to. Whoever is asked something, or looks at the options, hears nobody.
            else if (e.ShowDlg && !UIManager.Instance.HasOpenQuestion && ConfigNPCs.GetNPCVOByID(e.ExtensionID) is { IsGatherNPC: false }) NpcDialog.Open(e.ExtensionID, e.TaskID);
        };
        PlayZoneFacade.StopCaiji = static _ => Gathering.OnHit();
        // As on maps: green does not stand out from grass.
        Colors.HUDNPCName = "FFFFFF";
        Colors.HUDTeleportName = "B4ECFF";
        PlayZoneFacade.SVProcessLifeMagicCheckToYaoShui = PotionSupply.DrinkAutomatically;
        PlayZoneFacade.AutoFightingNoDrugNotfiy = static (scene, news) => PotionSupply.OnOutOfPotions((GScene)scene!, (AutoFightingNoDrugEventArgs)news!);
        PlayZoneFacade.AutoFightDecoNotify = static (_, e) =>
        {
            if (e is not StateNotifyEventArgs { state: 0 }) UIManager.Close(UIDefine.eAutoFindRoadHint);
            else if (!UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint)) UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint);
        };
        // Whoever has ridden before mounts by himself on a long way, but not on the way to a foe, nor on the last steps: there he would get off again at once.
        HomeUIFacade.ChatBoxMini_IsShowHorseBtnInThisMap = static () => Riding.WantsToRide;
        CommonFacade.ChatBoxMini_RefreshHorseBtnActivehandler = static (_, _) =>
        {
            if (Riding.WantsToRide && Global.Data.GameScene is { AttackController.IsActive: false } && !Riding.IsAlmostThere) Riding.ToggleMount();
        };
        GlobalFacade.CanUseGoods = static (goods, _, _) => GoodsInfo.FindInBag(goods) != null;
        GlobalFacade.UsingGoodsByID = GoodsInfo.TryUse;
        GlobalFacade.ShowLoginYiChang = ShowLoginRefusal;
        // Whoever has no party goes alone.
        GlobalFacade.ZuDuiFuBenTeam ??= static choose => choose(null, DPSelectedItemEventArgs.Empty);
        PlayZoneFacade.SpriteDeadNotify = static (_, e) =>
        {
            if (e.SpriteType == GSpriteTypes.Leader) UIManager.Instance.OpenUI(UIDefine.Die);
        };
        PlayZoneFacade.CloseFuhuo = static () => UIManager.Close(UIDefine.Die);
        PlayZoneFacade.AutoFindRoadDecoNotify = static (_, e) =>
        {
            if (e.state == RouteEnded) UIManager.Close(UIDefine.eAutoFindRoadHint);
            else if (e.state == FollowingPlayer && Global.Data.AutoTravel.Goal is { } goal && !UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint))
                UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint, goal.MapID, goal.ToPos.X, goal.ToPos.Y, ExtActionTypes.EXACTION_FOLLOW);
        };
        PlayZoneFacade.ShowSkipWindow = static film => UIManager.Instance.OpenUI(UIDefine.SkipPart, film);
        PlayZoneFacade.ClosSkipWindow = static () => UIManager.Close(UIDefine.SkipPart);
        PlayZoneFacade.OpenReconnectionWindow = static () => UIManager.Instance.OpenUI(UIDefine.eReconnection);
        PlayZoneFacade.UpdateFaceUI = static _ => LowLifePart.UpdateVisibility();
        PlayZoneFacade.CloseRoleLowLifeWindow = static () => UIManager.Close(UIDefine.eRoleLowLifePart);
        PlayZoneFacade.OpenLowPowerPart = static () =>
        {
            if (IdlePart.CanOpen) UIManager.Instance.OpenUI(UIDefine.eLowPowerPart);
        };
        PlayZoneFacade.ShowMingXiangAwardBar = static (first, second) => UIManager.Instance.OpenUI(UIDefine.eMingXiangAward, first, second);
        // Nothing on the home screen tells of meditation: the program may always ask for the panel.
        GlobalConst.IsHideing = true;
        CommonFacade.UIEventCenterLogic_InitListener = EventSubscriptions.Subscribe;
        PlayZoneFacade.ShowSystemSettingWindow = static page => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, page);
        PlayZoneFacade.ShowUI = static (panel, _, _, _) => Functions.OpenWindow(panel == SaverinUI.Setting ? UIDefine.eSystemSettingPart : (UIDefine)panel);
        PlayZoneFacade.TryRow = GmTestActions.Run;
        PlayZoneFacade.OnPreChangeMap = static (map, _) => DungeonStatePart.AskBeforeLeaving(map) || DungeonEntryPrompt.AskBeforeEntry(map);
        PlayZoneFacade.ReLoadGame = static (kind, _) => Super.BackToLogin(kind == ReConnectType.LoginWindowShowAccount);
        TunnelManager.Instance.Link(Tunnels.IsOpen, static asked =>
        {
            var why = Functions.LockReasonOf(asked.Read<int>());
            if (why != null && asked.Read<bool>(1)) Super.HintMainText(why);
            return TunnelData.Make(why == null);
        });
        TunnelManager.Instance.Link(Tunnels.IsShownOnMap, static asked => TunnelData.Make(Functions.IsOpen(asked.Read<int>())));
        TunnelManager.Instance.Link(Tunnels.IsOpenWithHint, static asked => Functions.TabStateOf(asked.Read<int>()));
        RedDots.RegisterDots();
        return PanelRegistry.Create();
    }

    /// <summary>A role has come into the world.</summary>
    public static void InitUI()
    {
        PlatSDKEventListening.SingleInstance.StartLevelCDKey();
        PlatSDKMgr.EnterGameCallback();
        // What was on its way when the game ended last time.
        PlayZone.CheckHttpCache();
        if (OrderIDsStorage.HasOrders()) PlayZone.GlobalPlayZone?.StartPaymentVerify();
    }

    /// <summary>The platform does not let an account in.</summary>
    private static void ShowLoginRefusal(string confirm, string message, int seconds, bool isBan)
    {
        if (isBan) message += "\n" + string.Format(Global.GetLang("{0}后可以再次登录"), Global.GetTimeStrBySecEx(seconds));
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), message, null, "", "", confirm);
    }
}
