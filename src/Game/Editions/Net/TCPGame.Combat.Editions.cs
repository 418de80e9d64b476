namespace ZaVidaRideva.GameEngine.Network;

public partial class TCPGame
{
    /// <summary>Sets the skill for the character's basic attack.</summary>
    public void SpriteModDefSkillID(int skillID) => SendInWorld(TCPGameServerCmds.CMD_SPR_MODDEFSKILLID, RoleID, skillID);

    /// <summary>Shows an effect to all players nearby.</summary>
    public void SpritePlayDeco(int decoID, int decoType, int toBody, int toX, int toY, int shakeMap, int toX1, int toY1, int moveTicks,
        int alphaTicks) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_PLAYDECO, RoleID, decoID, decoType, toBody, toX, toY, shakeMap, toX1, toY1, moveTicks,
            alphaTicks);
}
