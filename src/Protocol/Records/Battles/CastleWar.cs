using ProtoBuf;

namespace Server.Data;

/// <summary>The guild that owns the dragon tower.</summary>
[ProtoContract]
public class LinHaiChengZhanLongTaOwnerData
{
    [ProtoMember(1)] public string OwnerBHName = "";
    [ProtoMember(2)] public int OwnerBHid = -1;
    [ProtoMember(3)] public int ZoneID;
}

/// <summary>The guild whose flag stands at one place and gives it a buff.</summary>
[ProtoContract]
public class LinHaiChengZhanQiZhiBuffOwnerData
{
    [ProtoMember(1)] public int NPCID;
    [ProtoMember(2)] public int OwnerBHID;
    [ProtoMember(3)] public string? OwnerBHName;
    [ProtoMember(4)] public int ZoneID;
}

/// <summary>A guild's bid for a place in the castle war.</summary>
[ProtoContract]
public class LinHaiChengZhanRequestInfo
{
    [ProtoMember(1)] public int Site;
    [ProtoMember(2)] public int BHID;
    [ProtoMember(3)] public int BidMoney;
}

/// <summary>A guild's bid for a place in the castle war, with the guild's name.</summary>
[ProtoContract]
public class LinHaiChengZhanRequestInfoEx
{
    [ProtoMember(1)] public int Site;
    [ProtoMember(2)] public int BHID;
    [ProtoMember(3)] public int BidMoney;
    [ProtoMember(4)] public string BHName = "";
    [ProtoMember(5)] public int ZoneID;
}

/// <summary>A guild's rewards in the castle war.</summary>
[ProtoContract]
public class LinHaiChengZhanResultInfo
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public long ExpAward;
    [ProtoMember(4)] public int ZhanGongAward;
    [ProtoMember(5)] public int ReraZuviZiJin;
    [ProtoMember(6)] public int ZoneID;
    [ProtoMember(7)] public int nPoint;
}

/// <summary>The number of guild members in the castle.</summary>
[ProtoContract]
public class LinHaiChengZhanRoleCountData
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public int RoleCount;
}

/// <summary>The guild that owns the castle, with its officers.</summary>
[ProtoContract]
public class LinHaiChengZhuInfo
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public string BHName = "";
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public List<int> ZhiWuList = [];
    [ProtoMember(5)] public List<RoleData4Selector> RoleInfoList = [];
    [ProtoMember(6)] public bool isGetReward;
}
