namespace ZaVidaRideva.GameEngine.Data;

/// <summary>How often a character was in a dungeon.</summary>
public class FuBenInfoData(int roleId, int enterNum, int finishNum, int copyId, int copyType)
{
    public int RoleId = roleId;
    public int EnterNum = enterNum;
    public int FinishNum = finishNum;
    public int CopyId = copyId;
    public int CopyType = copyType;
}
