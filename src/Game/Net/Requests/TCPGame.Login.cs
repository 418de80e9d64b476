namespace ZaVidaRideva.GameEngine.Network;

// Requests between the login and the world, and heartbeats.
public partial class TCPGame
{
    public bool CreateRole(int sex, int occupation, string name, int zoneID, string inviteCode)
    {
        if (ActiveDisconnect)
            return false;
        Super.ShowNetWaiting("");
        return Send(TCPGameServerCmds.CMD_CREATE_ROLE, new CreateRoleData
        {
            InviteCode = inviteCode,
            nameAndPingTaiID = name,
            occup = occupation,
            sex = sex,
            systenDetailInfo = ZPWXJava.GetSystermInfo(),
            userID = CurrentSession.UserID,
            zoneID = zoneID,
            userName = CurrentSession.UserName,
        });
    }

    public void GetRoleList(int zoneID) => SendIfConnected(TCPGameServerCmds.CMD_ROLE_LIST_NEW, CurrentSession.UserID, zoneID);

    /// <summary>Marks a character for deletion. He is deleted after a while.</summary>
    public void UnRemoveRole(int roleID) => SendIfConnected(TCPGameServerCmds.CMD_PREREMOVE_ROLE, CurrentSession.UserID, roleID);

    /// <summary>Keeps a character who was marked for deletion.</summary>
    public void CancelUnRemoveRole(int roleID) => SendIfConnected(TCPGameServerCmds.CMD_UNREMOVE_ROLE, CurrentSession.UserID, roleID);

    public void ChangeName(int roleID, string name) =>
        SendIfConnected(TCPGameServerCmds.CMD_SPR_CHANGEROLENAME, CurrentSession.UserID, roleID, name);

    /// <summary>Requests everything that is needed to enter the world.</summary>
    public bool InitPlayGame()
    {
        if (ActiveDisconnect)
            return false;
        Global.Data.equipPet?.Clear();
        Global.Data.equipPet = null;
        PlatSDKMgr._bReConnect = 1;
        return Send(TCPGameServerCmds.CMD_INIT_GAME, new CS_CMD_INIT_GAME
        {
            UserID = CurrentSession.UserID,
            RoleID = RoleID,
            SystemInfo = ZPWXJava.GetSystermInfo(),
            CheckDeviceStatus = 0,
            _isBvtkVip = PlatSDKMgr.isBvtkVip,
        });
    }

    public void TimeSynchronization()
    {
        if (ActiveDisconnect)
            return;
        var now = MyDateTime.Now();
        OBDebug.Log("TimeSynchronization device time " + now.ToString("yyyy-MM-dd HH:mm:ss.fff"));
        SendIfConnected(TCPGameServerCmds.CMD_SYNC_TIME, RoleID, now.Ticks);
        SendVersion();
    }

    public void SendVersion() => Send(TCPGameServerCmds.CMD_SPR_PUSH_VERSION,
        TcpTools.Append(RoleID, Context.CodeRevision, Context.MainExeVer, Context.ResSwfVer));

    public void TimeSynchronizationByClient() => SendIfConnected(TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT, RoleID, MyDateTime.Now().Ticks);

    public void StartPlayGame() => SendIfConnected(TCPGameServerCmds.CMD_PLAY_GAME, RoleID);

    /// <summary>Tells the server that the character leaves.</summary>
    public void SpriteLogOut()
    {
        if (ConnectedState)
            Send(TCPGameServerCmds.CMD_LOG_OUT, "0");
    }

    /// <summary>Sends a heartbeat, if the character is in the world. Its answer measures the latency.</summary>
    public void SpriteHeart()
    {
        if (CurrentSession.PlayGame) SendHeartbeat();
    }

    /// <summary>Sends a heartbeat, also before the character is in the world.</summary>
    public void SendHeartbeat()
    {
        TCPPing.RecordSendCmd((int)TCPGameServerCmds.CMD_SPR_CLIENTHEART);
        Send(TCPGameServerCmds.CMD_SPR_CLIENTHEART, new SCClientHeart(RoleID, CurrentSession.RoleRandToken, Now));
    }
}
