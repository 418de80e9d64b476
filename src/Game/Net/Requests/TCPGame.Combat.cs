namespace ZaVidaRideva.GameEngine.Network;

// Requests in combat.
public partial class TCPGame
{
    /// <summary>Reports an action of the character. Positions are in cm. Without an enemy, its position is -1.</summary>
    public void SpriteAction(GActions action, Point to, Point target, int yAngle, int magicCode, int enemy, int isAttack,
        double direction, int realEnemyX, int realEnemyY)
    {
        if (!CurrentSession.PlayGame)
            return;
        TCPPing.RecordSendCmd((int)TCPGameServerCmds.CMD_SPR_ACTTION);
        Send(TCPGameServerCmds.CMD_SPR_ACTTION,
            new SpriteActionData(RoleID, MapCode, (int)direction, (int)action, ToCell(to.X), ToCell(to.Y),
            ToCell(target.X), ToCell(target.Y), yAngle, Now, magicCode, enemy, isAttack, realEnemyX, realEnemyY));
    }

    /// <summary>Revives the character at a position. -1 stands for the place that the map provides.</summary>
    public void SpriteRealive(int x, int y, int direction) => SendInWorld(TCPGameServerCmds.CMD_SPR_REALIVE, RoleID, x, y, direction);

    public void SpriteAutoFight(int fightType, int extTag1) => SendInWorld(TCPGameServerCmds.CMD_SPR_AUTOFIGHT, RoleID, fightType, extTag1);

    /// <summary>Sets how the companion behaves.</summary>
    public void CMD_SPR_SET_HERO_AIMODE_Request(int mode) => SendInWorld(TCPGameServerCmds.CMD_SPR_SET_HERO_AIMODE, RoleID, mode);

    /// <summary>Asks where a kind of monster is, within a number of cells around a position.</summary>
    public void SpriteFindMonsterPosition(int centerX, int centerY, int radiusGridNum, int monsterID, int type) =>
        Send(TCPGameServerCmds.CMD_SPR_FINDMONSTER, new SCFindMonster(RoleID, centerX, centerY, radiusGridNum, monsterID, type),
            inWorld: true);

    /// <summary>Reports the end of a boss's cutscene; without a monster, that the player can see the new map. The check value comes from
    /// the server.</summary>
    public void SendEndBossAnimation(int monsterID, int toMapCode, int toX, int toY, int effectX, int effectY, long ticks, int checkCode) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_ENDBOSSANIMATION,
            CurrentSession.roleData?.RoleID, monsterID, toMapCode, toX, toY, effectX, effectY, ticks, checkCode);
}
