using ProtoBuf;

namespace Server.Data;

/// <summary>A soul artifact.</summary>
[ProtoContract]
public class HuiQiData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int State;
    [ProtoMember(3)] public int Pos;
    [ProtoMember(4)] public int ActiveCnt;
}

/// <summary>The cabinet of soul artifacts.</summary>
[ProtoContract]
public class HuiQiInfo
{
    [ProtoMember(1)] public Dictionary<int, int>? ChuGuiDic;
    [ProtoMember(2)] public Dictionary<int, HuiQiData>? HuiQiDic;

    // Computed by the panel, not serialized.
    public Dictionary<int, int>? cupboardLvDict;
    public List<int>? usedHorcruxList;
    public int sumCupboardLevel;
}

/// <summary>Another player's cabinet of soul artifacts, with its crystals.</summary>
[ProtoContract]
public class HunQiShowData
{
    [ProtoMember(1)] public Dictionary<int, int>? ChuGuiDic;
    [ProtoMember(2)] public Dictionary<int, HuiQiData> HuiQiDic = [];
    [ProtoMember(3)] public List<JingShiData> JSBagList = [];

    // Computed by the panel, not serialized.
    public Dictionary<int, int>? cupboardLvDict;
    public List<int>? usedHorcruxList;
    public int sumCupboardLevel;
}

/// <summary>A crystal for soul artifacts.</summary>
[ProtoContract]
public class JingShiData
{
    [ProtoMember(1)] public long id;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public int ExpVal;
    [ProtoMember(4)] public int UsePos;
    [ProtoMember(5)] public int InlayPos;

    // Not serialized.
    public int level;
}
