using ProtoBuf;

namespace Server.Data;

/// <summary>A page of the player's album.</summary>
[ProtoContract]
public partial class TuJianInfo
{
    [ProtoMember(1, IsRequired = true)] public int nRoleID;
    [ProtoMember(2, IsRequired = true)] public int nTuJianID;
    [ProtoMember(3, IsRequired = true)] public int nCommitedTuJianNum;
    [ProtoMember(4, IsRequired = true)] public int nTuJianLevel;
}

/// <summary>All pages of the player's album.</summary>
[ProtoContract]
public class Proto_Get_TuJian_Info
{
    [ProtoMember(1)] public int nResult;
    [ProtoMember(2)] public Dictionary<int, TuJianInfo> TuJianDic = [];
}

/// <summary>An album page after items were added.</summary>
[ProtoContract]
public class Proto_Commit_TuJian_Info_S2C
{
    [ProtoMember(1)] public int nResult;
    [ProtoMember(2)] public TuJianInfo tuJianInfo = new();
}

/// <summary>Request to add items to several album pages.</summary>
[ProtoContract]
public class Proto_Commit_OneKey_TuJian_Info
{
    [ProtoMember(1)] public int RoleId;
    [ProtoMember(2)] public List<int> TuJianList = [];
}

/// <summary>Request to add items to an album page.</summary>
[ProtoContract]
public class CMD_SPR_COMMITGOODS_TUJIAN_C2S
{
    [ProtoMember(1)] public int nTuJianID;
    [ProtoMember(2)] public Dictionary<int, int>? DicGoods;
}

/// <summary>Changed album pages.</summary>
[ProtoContract]
public partial class CMD_SPR_UPDATE_TUJIAN_S2C
{
    [ProtoMember(1)] public int nResult;
    [ProtoMember(2)] public Dictionary<int, int>? TuJianList;
}
