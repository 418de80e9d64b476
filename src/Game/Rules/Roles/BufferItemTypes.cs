namespace Dawnmere.Game;

/// <summary>Buffs that the client knows by their id. It knows all others only from the table of buffs.</summary>
public enum BufferItemTypes
{
    OB_SUBDAMAGEPERCENTVALUETIMER = 11,
    OB_ADDMAXLIFEPERCENTANDVALUE = 12,
    OB_ADDATTACKANDDEFENSEEPERCENTVALUETIMER = 14,
    SV_WangDuExpBuff = 30000,
}
