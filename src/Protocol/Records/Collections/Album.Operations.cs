namespace Server.Data;

public partial class TuJianInfo
{
    /// <summary>Starts the page anew.</summary>
    public bool Init(int roleId, int pageId)
    {
        nRoleID = roleId;
        nTuJianID = pageId;
        nCommitedTuJianNum = 0;
        nTuJianLevel = 0;
        return true;
    }
}

public partial class CMD_SPR_UPDATE_TUJIAN_S2C
{
    /// <summary>What <see cref="nResult"/> can be.</summary>
    public enum TuJian_Error
    {
        SUCCEED = 1,
        NO_FIND = -1000,
        NO_ENOUGH_GOOD = 1001,
        ERROR_DB = 1002,
        ERROR_FULL_MATIEL = 1003,
    }
}
