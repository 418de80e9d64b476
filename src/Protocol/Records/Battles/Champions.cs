using ProtoBuf;

namespace Server.Data;

/// <summary>Powers of the titan, and the players it has banned.</summary>
[ProtoContract]
public class TaiTanData
{
    [ProtoMember(1)] public Dictionary<int, int> ShenQuanInfoDic = [];
    [ProtoMember(2)] public List<ShenQuanRecData>? BanRoleDataList;
}

/// <summary>A player banned by the titan.</summary>
[ProtoContract]
public class ShenQuanRecData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
}

/// <summary>A winning streak and its rewards.</summary>
[ProtoContract]
public class LianShengInfo
{
    [ProtoMember(1)] public int lianShengNum;
    [ProtoMember(2)] public Dictionary<int, int>? awardDic;
    [ProtoMember(3)] public List<int>? roleIDs;
}

/// <summary>The champion of the tower.</summary>
[ProtoContract]
public class Protocol_Spr_HuYueTa_ChampionInfo
{
    [ProtoMember(1)] public RoleData4Selector? ChampionRoleData;
    [ProtoMember(2)] public int MoBaiNum;
    [ProtoMember(3)] public int IsMoBaied;
}
