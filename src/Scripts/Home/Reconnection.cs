using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Brings the hero back into the game after a reconnect.</summary>
internal static class Reconnection
{
    private const string UpdatedText = "这个世界更新了。请重新启动游戏，不然任务和地图会带错路。";

    /// <summary>Called when the server has accepted the role again. Takes over its current state.</summary>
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

    /// <summary>Called when the clocks are synchronized again. Reloads the scene, because the hero may be on another map by now.</summary>
    public static void ResumeGame()
    {
        if (!GameInstance.Game.ConnectionMonitor.IsLost)
            return;
        GameInstance.Game.ConnectionMonitor.OnReconnected();
        TeamState.OnReconnected();
        CooldownManager.ReloadFromServer();
        // A dead hero is still dead after the reconnect: do not continue the fight.
        if (Global.Data.GameScene is { Leader.VLife: <= 0 } scene) scene.AutoFight.StopAfterLoot();
        else
        {
            Global.Data.GameScene?.AutoFight.Pause();
            // The hero died while the connection was lost, so the last known attacker may be the wrong one.
            if (Global.Data.roleData!.LifeV <= 0) Global.Data.strAttackName = "";
        }
        // Auto-travel no longer waits for an answer, because the disconnect has ended all questions and requests. If the hero is still on
        // the same map, he continues his path there.
        Global.Data.AutoTravel.PauseFor(TravelPause.None);
        if (Global.Data.GameScene?.MapCode == Global.Data.roleData!.MapCode) Global.Data.AutoTravel.RestartLeg();
        PlayZone.MapTransition.LeaveMap();
        foreach (var eventType in new[] { EventType.RefreshGoodsCount, EventType.RefreshRoleAttributeUIData, EventType.TaskBoxMiniRefresh })
            UIEventCenter.Instance.Execute(eventType);
        // The host may have closed the world to install an update. If so, tell the player.
        MainGame._current!.StartTask(UpdateGame.LookForNewer(static () =>
        {
            Super.HintMainText(Global.GetLang(UpdatedText));
            ChatLog.AddSystemMessage(static () => Global.GetLang(UpdatedText));
        }));
    }
}
