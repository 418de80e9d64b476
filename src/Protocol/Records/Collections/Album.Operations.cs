namespace Server.Data;

public partial class TuJianInfo
{
    /// <summary>Resets the progress of the album page. Always returns true.</summary>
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
    /// <summary>Values of <see cref="nResult"/>.</summary>
    public enum TuJian_Error
    {
        SUCCEED = 1,
        NO_FIND = -1000,
        NO_ENOUGH_GOOD = 1001,
        ERROR_DB = 1002,
        ERROR_FULL_MATIEL = 1003,
    }
}
