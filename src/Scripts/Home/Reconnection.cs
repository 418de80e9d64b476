using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Brings the hero back into the world when a lost line is there again.</summary>
internal static class Reconnection
{
    private const string UpdatedText = "这个世界更新了。请重新启动游戏，不然任务和地图会带错路。";

    /// <summary>The server has let the role in again, and tells how it is now.</summary>
    public static void OnRoleData(RoleData role)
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
    public static void ResumeGame()
    {
        if (!GameInstance.Game.ConnectionMonitor.IsLost)
            return;
        GameInstance.Game.ConnectionMonitor.OnReconnected();
        TeamState.OnReconnected();
        CooldownManager.ReloadFromServer();
        // Who had fallen has another fight before him, wherever he wakes.
        if (Global.Data.GameScene is { Leader.VLife: <= 0 } fallen) fallen.AutoFight.StopAfterLoot();
        else
        {
            Global.Data.GameScene?.AutoFight.Pause();
            // Who lies there now fell meanwhile, and it need not be whoever struck him last before that.
            if (Global.Data.roleData!.LifeV <= 0) Global.Data.strAttackName = "";
        }
        // On the same map he is still on his leg. What he was asked or told before a gate has gone with the line.
        Global.Data.AutoTravel.PauseFor(TravelPause.None);
        if (Global.Data.GameScene?.MapCode == Global.Data.roleData!.MapCode) Global.Data.AutoTravel.RestartLeg();
        PlayZone.MapTransition.LeaveMap();
        foreach (var news in new[] { EventType.RefreshGoodsCount, EventType.RefreshRoleAttributeUIData, EventType.TaskBoxMiniRefresh })
            UIEventCenter.Instance.Execute(news);
        // Whoever has the world open may have closed it for an update.
        MainGame._current!.StartTask(UpdateGame.LookForNewer(static () =>
        {
            Super.HintMainText(Global.GetLang(UpdatedText));
            ChatLog.AddSystemMessage(static () => Global.GetLang(UpdatedText));
        }));
    }
}
