namespace Dawnmere.Game;

/// <summary>States that the client knows by number; all others are rows of the table of states alone.</summary>
public enum BufferItemTypes
{
    OB_SUBDAMAGEPERCENTVALUETIMER = 11,
    OB_ADDMAXLIFEPERCENTANDVALUE = 12,
    OB_ADDATTACKANDDEFENSEEPERCENTVALUETIMER = 14,
    SV_WangDuExpBuff = 30000,
}
