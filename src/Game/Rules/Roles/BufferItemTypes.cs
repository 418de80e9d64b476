namespace Dawnmere.Game;

/// <summary>Ids of some buffs that the client's code uses.</summary>
public enum BufferItemTypes
{
    OB_SUBDAMAGEPERCENTVALUETIMER = 11,
    OB_ADDMAXLIFEPERCENTANDVALUE = 12,
    OB_ADDATTACKANDDEFENSEEPERCENTVALUETIMER = 14,
    SV_WangDuExpBuff = 30000,
}
