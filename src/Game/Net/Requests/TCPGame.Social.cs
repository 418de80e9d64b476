namespace ZaVidaRideva.GameEngine.Network;

// Chat, teams, guilds and sharing.
public partial class TCPGame
{
    public void SpriteSendChat(int index, string fromRoleName, string toRoleName, string text, string dataString, int chatType,
        int toRoleID) =>
        Send(TCPGameServerCmds.CMD_SPR_CHAT, new SpritChatData
        {
            roleID = RoleID,
            roleName = fromRoleName,
            status = 0,
            toRoleName = toRoleName,
            index = index,
            textMsg = text,
            chatType = chatType,
            DataString = dataString,
            ToRoleID = toRoleID,
        }, inWorld: true);

    /// <summary>Requests the latest chat messages.</summary>
    public void Request_CMD_SPR_QUERY_CHATLIST() =>
        Send(TCPGameServerCmds.CMD_SPR_QUERY_CHATLIST, new ChangeOccReq { Rid = CurrentSession.roleData?.RoleID ?? 0 });

    public void SpriteQueryBangHuiDetail(int bangHuiID) => SendInWorld(TCPGameServerCmds.CMD_SPR_QUERYBANGHUIDETAIL, RoleID, bangHuiID);

    /// <summary>Requests the reward for players who have registered their phone.</summary>
    public void SendGetAppPhoneBindAward()
    {
        if (!CurrentSession.PlayGame)
            return;
        Super.ShowNetWaiting();
        SendInWorld(TCPGameServerCmds.CMD_SPR_GET_APP_PHONEBIND_AWAED, RoleID);
    }

    public void SpriteCMD_NOTIFY_ADD_FBFRIEND_SUCCESS() => SendInWorld(TCPGameServerCmds.CMD_NOTIFY_ADD_FBFRIEND_SUCCESS, RoleID);

    public void UpdateShareStat() => SendInWorld(TCPGameServerCmds.CMD_SPR_UPDATESHARESTATE, RoleID);

    public void CMD_SPR_IF_FENXIANG_AWARDRequest(int shareID) => SendInWorld(TCPGameServerCmds.CMD_SPR_IF_FENXIANG_AWARD, RoleID, shareID);

    /// <summary>Reports how much a player still gains after he has played for too long.</summary>
    public void SpriteUpdateQuesselFcmRate(double rate) => SendInWorld(TCPGameServerCmds.CMD_SPR_UPDATEDEDEZERFCMRATE, RoleID, rate);
}
