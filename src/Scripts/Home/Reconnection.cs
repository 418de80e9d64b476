namespace Dawnmere.Scripts.Home;

/// <summary>Brings the hero back into the world when a lost line is there again.</summary>
internal static class Reconnection
{
    /// <summary>Against whom he fought by himself when the line was lost.</summary>
    private static int? _fight;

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
        if (!GameInstance.Game.Line.IsLost)
            return;
        GameInstance.Game.Line.Regain();
        var fight = Global.Data.GameScene?.OngoingFight;
        // On the same map he is still on his leg.
        if (Global.Data.GameScene?.MapCode == Global.Data.roleData!.MapCode) Global.Data.Route?.GoBack();
        PlayZone.Passage.Leave();
        // On another map he has another one before him.
        _fight = PlayZone.Passage.IsUnderWay ? null : fight;
        foreach (var news in new[] { EventType.RefreshGoodsCount, EventType.RefreshRoleAttributeUIData, EventType.TaskBoxMiniRefresh })
            UIEventCenter.Instance.Execute(news);
    }

    /// <summary>He is in the world again.</summary>
    public static void FightOn()
    {
        if (_fight is { } foe) Global.Data.GameScene!.StartAutoFight(foe, false);
        _fight = null;
    }
}
