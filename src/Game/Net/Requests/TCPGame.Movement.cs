namespace ZaVidaRideva.GameEngine.Network;

// Movement of the character, his pets and his mount. Positions are in cm.
public partial class TCPGame
{
    public void SpriteMoveTo(Point from, Point to, GActions action, int extAction) =>
        Move(RoleID, from, to, action, extAction, CurrentSession.RolePathString);

    /// <summary>Moves a pet, unless an obstacle is at its destination.</summary>
    public void ChongWuMoveTo(GSprite sprite, Point from, Point to, GActions action, int extAction)
    {
        if (to.X != -1 && Global.OnObstruction(to, Global.CurrentMapData))
            OBDebug.LogError($"the pet cannot walk to {to.X},{to.Y}: that place is blocked");
        else
            Move(sprite.RoleID, from, to, action, extAction, CurrentSession.PetPathString);
    }

    /// <summary>Reports where the character has stopped, in cm.</summary>
    public void SpriteMoveEnd(Point to, int direction) => Send(TCPGameServerCmds.CMD_SPR_MOVEEND,
        new SCMoveEnd(RoleID, MapCode, 0, to.X, to.Y, direction, 0, Now), inWorld: true);

    /// <summary>Reports that the character has left his path.</summary>
    /// <param name="index">Cell of the path at which that happened.</param>
    public void SpriteStopMove(int index) => Send(TCPGameServerCmds.CMD_SPR_STOPMOVE,
        new SpriteStopMoveData { RoleID = RoleID, Index = index, ClientTicks = Now }, inWorld: true);

    public void SpriteChangeAngleCmd(int direction, int yAngle) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_CHANGEANGLE, RoleID, direction, yAngle);

    /// <summary>Requests to move a character without a walk, for example a pet that is left behind.</summary>
    public void SpriteChangePos(int roleID, int mapCode, int x, int y, int direction) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_CHANGEPOS, roleID, mapCode, x, y, direction);

    /// <summary>Reports which targets a skill has knocked back.</summary>
    public void SpriteUpdateRolePositon(SpcPushResult result) => Send(TCPGameServerCmds.CMD_SPR_PUSH, result, inWorld: true);

    /// <summary>Mounts or dismounts, if the leader has a mount.</summary>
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
