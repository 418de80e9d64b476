namespace Dawnmere.Protocol;

/// <summary>Keys of <see cref="SC_DGDataChg"/>.</summary>
public static class DGFieldsConsts
{
    public const int DGID = 1;
    public const int BDSkill = 2;
    public const int TeHuiGift = 3;
}

/// <summary>Keys of <see cref="SC_MarryDataChg"/>.</summary>
public static class MarryFieldsConsts
{
    public const int nSpouseID = 1;
    public const int nMarrytype = 2;
    public const int TotalEnAiVal = 3;
    public const int nAutoReject = 4;
    public const int sMarriageTime = 5;
    public const int nAwardBaoXiangDay = 6;
    public const int nBaoxiangAwardCnt = 7;
    public const int nEnaiDay = 8;
    public const int nTodayEnAi = 9;
    public const int spouseName = 10;
    public const int spouseOcc = 11;
    public const int level = 13;
    public const int changeLife = 14;
}

/// <summary>Keys of <see cref="SC_RCDataChg"/>. They differ from the field numbers in <see cref="RoleCommonData"/>.</summary>
public static class RCDataConsts
{
    public const int YSQT = 0;
    public const int SMSZ = 1;
    public const int WZAD = 2;
    public const int MYSD = 3;
    public const int SMSZAWARD = 4;
    public const int YSQTAWARD = 5;
    public const int ToMoShiLian = 9;
    public const int LYBoss = 10;
}

/// <summary>Keys for changed values of a monster.</summary>
public static class MonsterFieldsConsts
{
    public const int MoveData = 1;
    public const int MoveSpeed = 2;
}
