using Dawnmere.Scripts.Talks;

namespace Dawnmere.Scripts.Home;

/// <summary>Brings the hero back into the world after the connection was lost. Until then the world stands still.</summary>
internal static class Reconnection
{
    public static bool IsUnderWay => UIManager.Instance.UIIsOpen(UIDefine.eReconnection);

    /// <summary>The connection is gone; while the player waits for it, another try has failed.</summary>
    public static void Begin()
    {
        Global.Data.WaitingForMapChange = true;
        if (UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) is ReconnectionPart waiting) waiting.Fail();
        else if (!IsUnderWay) UIManager.Instance.OpenUI(UIDefine.eReconnection);
    }

    /// <summary>The server has let the role in again, and tells how it is now.</summary>
    public static void TakeRole(RoleData role)
    {
        if (!RoleManager.IsPlayable(role))
        {
            Super.BackToLogin();
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("这个角色已经不能进入游戏了。"), null);
            return;
        }
        GameInstance.Game.CurrentSession.roleData = role;
        GameInstance.Game.TimeSynchronization();
    }

    /// <summary>The clocks agree again: the scene is drawn anew, on another map if the role was taken there.</summary>
    public static void GoOn()
    {
        if (!IsUnderWay || Global.Data.GameScene is not { } scene)
            return;
        UIManager.Close(UIDefine.eReconnection);
        Talk.End();
        // What these have asked for was lost with the connection.
        foreach (var window in new[] { UIDefine.Die, UIDefine.eChouJiangPart, UIDefine.SvXunZhang }) UIManager.Close(window);
        var isSameMap = scene.MapCode == Global.Data.roleData!.MapCode;
        scene.CancelAutoFight(0, false);
        PlayZone.GlobalPlayZone!.ClearScene();
        // A map that is still loading brings the role in by itself.
        if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
            return;
        if (isSameMap) Hotfix.Main.MainGame.CompleteMapConversion();
        else Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
        foreach (var news in new[] { EventType.RefreshGoodsCount, EventType.RefreshRoleAttributeUIData, EventType.TaskBoxMiniRefresh })
            UIEventCenter.Instance.Execute(news);
    }
}
