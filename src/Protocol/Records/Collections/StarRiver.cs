using ProtoBuf;

namespace Server.Data;

/// <summary>One stone of the star river.</summary>
[ProtoContract]
public class XingHeData
{
    [ProtoMember(1)] public long DbId;
    [ProtoMember(2)] public int RoleId;
    [ProtoMember(3)] public int GoodsId;
    [ProtoMember(4)] public int UsingId;
    [ProtoMember(5)] public int TotalValues;
    [ProtoMember(6)] public int GoodsNum;

    // Kept by the client, never sent.
    public int curLevel;
    public int curJieJi;
}

/// <summary>The stones of the star river and what has changed among them.</summary>
[ProtoContract]
public class NotifyXingHeData
{
    [ProtoMember(1)] public Dictionary<int, List<XingHeData>>? XingHeDicDatas;

    // Kept by the client, never sent.
    public List<XingHeData> AddXingHeDatas = [];
    public List<XingHeData> UpdateXingHeDatas = [];
    public List<XingHeData> DelXingHeDatas = [];
}

/// <summary>The star chart with its stones, as the panel asks for it.</summary>
[ProtoContract]
public class Protocol_GetXingHeInfo
{
    [ProtoMember(1)] public int XingPanLevel;
    [ProtoMember(2)] public int XingPanValues;
    [ProtoMember(3)] public List<XingHeData>? XingHeDatas;
}

/// <summary>Asks to feed a stone with others.</summary>
[ProtoContract]
public class Protocol_XingHeLevelUp_C2S
{
    [ProtoMember(1)] public long XingHeId;
    [ProtoMember(2)] public List<long>? SpendList;
}

/// <summary>The stone after that, and what was really spent.</summary>
[ProtoContract]
public class Protocol_XingHeLevelUp_S2C
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public XingHeData? xingHeData;
    [ProtoMember(3)] public List<XingHeData>? RealSpendList;
}

/// <summary>Where a stone was set, and which one it has pushed out.</summary>
[ProtoContract]
public class Protocol_XingHeXiangQian
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public long XingHeId;
    [ProtoMember(3)] public int UsingId;
    [ProtoMember(4)] public XingHeData? TiHuanData;
}

/// <summary>How the upgrade of the star chart went.</summary>
[ProtoContract]
public class Protocol_XingPanLevelUp
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int XingPanLevel;
    [ProtoMember(3)] public int XingPanValues;
}
