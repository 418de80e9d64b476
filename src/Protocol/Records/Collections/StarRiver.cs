using ProtoBuf;

namespace Server.Data;

/// <summary>A stone of the star chart.</summary>
[ProtoContract]
public class XingHeData
{
    [ProtoMember(1)] public long DbId;
    [ProtoMember(2)] public int RoleId;
    [ProtoMember(3)] public int GoodsId;
    [ProtoMember(4)] public int UsingId;
    [ProtoMember(5)] public int TotalValues;
    [ProtoMember(6)] public int GoodsNum;

    // Not serialized.
    public int curLevel;
    public int curJieJi;
}

/// <summary>All stones of the star chart, and the latest changes.</summary>
[ProtoContract]
public class NotifyXingHeData
{
    [ProtoMember(1)] public Dictionary<int, List<XingHeData>>? XingHeDicDatas;

    // Not serialized.
    public List<XingHeData> AddXingHeDatas = [];
    public List<XingHeData> UpdateXingHeDatas = [];
    public List<XingHeData> DelXingHeDatas = [];
}

/// <summary>Level and stones of the star chart.</summary>
[ProtoContract]
public class Protocol_GetXingHeInfo
{
    [ProtoMember(1)] public int XingPanLevel;
    [ProtoMember(2)] public int XingPanValues;
    [ProtoMember(3)] public List<XingHeData>? XingHeDatas;
}

/// <summary>Request to level up a stone of the star chart by consuming others.</summary>
[ProtoContract]
public class Protocol_XingHeLevelUp_C2S
{
    [ProtoMember(1)] public long XingHeId;
    [ProtoMember(2)] public List<long>? SpendList;
}

/// <summary>Result of levelling up a stone, with the consumed stones.</summary>
[ProtoContract]
public class Protocol_XingHeLevelUp_S2C
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public XingHeData? xingHeData;
    [ProtoMember(3)] public List<XingHeData>? RealSpendList;
}

/// <summary>Result of placing a stone in the star chart, with the stone that it replaced.</summary>
[ProtoContract]
public class Protocol_XingHeXiangQian
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public long XingHeId;
    [ProtoMember(3)] public int UsingId;
    [ProtoMember(4)] public XingHeData? TiHuanData;
}

/// <summary>Result of levelling up the star chart.</summary>
[ProtoContract]
public class Protocol_XingPanLevelUp
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int XingPanLevel;
    [ProtoMember(3)] public int XingPanValues;
}
