namespace Dawnmere.Scripts;

/// <summary>Brings the role back when its connection broke. The server has kept it; only the way there is new.</summary>
internal static class Reconnection
{
    public static void Listen()
    {
        PlayZone.AddCallBack((int)TCPGameServerCmds.CMD_INIT_GAME, static e => TakeRole(e.GetObject<RoleData>()));
        PlayZone.AddCallBack((int)TCPGameServerCmds.CMD_SYNC_TIME, static e => TakeTime(e.SVFields));
    }

    public static void Try()
    {
        var server = Global.CurrentListData!;
        GameInstance.Game.ResetGameClient();
        GameInstance.Game.Connect(server.GameServerIP, server.GameServerPort);
    }

    private static void TakeRole(RoleData? role)
    {
        if (role is not { RoleID: >= 0 })
        {
            Super.BackToLogin();
            return;
        }
        GameInstance.Game.CurrentSession.roleData = role;
        GameInstance.Game.TimeSynchronization();
    }

    /// <summary>Everything is drawn anew: what happened meanwhile was told to nobody.</summary>
    private static void TakeTime(string[]? fields)
    {
        if (fields is not [_, var asked, var server, ..] || !long.TryParse(asked, out var then) || !long.TryParse(server, out var theirs))
            return;
        var now = MyDateTime.Now().Ticks;
        TimeManager.LocalTimeSubServerTime = now - (now - then) / 2 - theirs;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eReconnection))
            return;
        UIManager.Close(UIDefine.eReconnection);
        UIManager.Close(UIDefine.eNPCDialogPart);
        var (zone, role) = (PlayZone.GlobalPlayZone!, Global.Data.roleData!);
        var isSameMap = zone.scene.MapCode == role.MapCode;
        zone.ClearScene();
        if (isSameMap)
        {
            PlayZone.CompleteMapConversion_Proxy();
            return;
        }
        Global.Data.WaitingForMapChange = true;
        Super.ShowLoadingMap(LoadingType.ChangMap);
    }
}
