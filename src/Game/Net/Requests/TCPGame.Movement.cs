namespace ZaVidaRideva.GameEngine.Network;

// Where the role and its companions go. Places are given in centimetres.
public partial class TCPGame
{
    public void SpriteMoveTo(Point from, Point to, GActions action, int extAction) =>
        Move(RoleID, from, to, action, extAction, CurrentSession.RolePathString);

    /// <summary>Sends a pet on its way, unless something stands where it wants to go.</summary>
    public void ChongWuMoveTo(GSprite sprite, Point from, Point to, GActions action, int extAction)
    {
        if (to.X != -1 && Global.OnObstruction(to, Global.CurrentMapData))
            OBDebug.LogError($"the pet cannot walk to {to.X},{to.Y}: that place is blocked");
        else
            Move(sprite.RoleID, from, to, action, extAction, CurrentSession.PetPathString);
    }

    /// <summary>Tells where the role has stopped, to the centimetre.</summary>
    public void SpriteMoveEnd(Point to, int direction) => Send(TCPGameServerCmds.CMD_SPR_MOVEEND,
        new SCMoveEnd(RoleID, MapCode, 0, to.X, to.Y, direction, 0, Now), inWorld: true);

    /// <summary>The role has left its path at one of its cells.</summary>
    public void SpriteStopMove(int index) => Send(TCPGameServerCmds.CMD_SPR_STOPMOVE,
        new SpriteStopMoveData { RoleID = RoleID, Index = index, ClientTicks = Now }, inWorld: true);

    public void SpriteChangeAngleCmd(int direction, int yAngle) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_CHANGEANGLE, RoleID, direction, yAngle);

    /// <summary>Asks to place a role elsewhere without a walk; pets that lag behind are brought back by it.</summary>
    public void SpriteChangePos(int roleID, int mapCode, int x, int y, int direction) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_CHANGEPOS, roleID, mapCode, x, y, direction);

    /// <summary>Tells whom a skill has thrown back.</summary>
    public void SpriteUpdateRolePositon(SpcPushResult result) => Send(TCPGameServerCmds.CMD_SPR_PUSH, result, inWorld: true);

    /// <summary>Mounts or dismounts, for those who have something to ride.</summary>
    public void SpriteHorse(HorseCmds command)
    {
        if (!CurrentSession.PlayGame || !UIGlobal.HasMount)
            return;
        if (command == HorseCmds.Off)
            UIGlobal.StopHorseTimeTic();
        Send(TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, TcpTools.Append((int)command));
    }

    private void Move(int roleID, Point from, Point to, GActions action, int extAction, List<int> path)
    {
        if (!CurrentSession.PlayGame)
            return;
        TCPPing.RecordSendCmd((int)TCPGameServerCmds.CMD_SPR_MOVE);
        Send(TCPGameServerCmds.CMD_SPR_MOVE, new SpriteMoveData(roleID, MapCode, (int)action, ToCell(to.X), ToCell(to.Y), extAction,
            ToCell(from.X), ToCell(from.Y), Now, path));
    }

    private static int ToCell(int centimetres) => Global.CentiMeter2Grid(centimetres);
}
