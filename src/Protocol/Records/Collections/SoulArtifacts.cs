using ProtoBuf;

namespace Server.Data;

/// <summary>One soul artifact.</summary>
[ProtoContract]
public class HuiQiData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int State;
    [ProtoMember(3)] public int Pos;
    [ProtoMember(4)] public int ActiveCnt;
}

/// <summary>The cabinet of soul artifacts with what the panel works out from it.</summary>
[ProtoContract]
public class HuiQiInfo
{
    [ProtoMember(1)] public Dictionary<int, int>? ChuGuiDic;
    [ProtoMember(2)] public Dictionary<int, HuiQiData>? HuiQiDic;

    // Kept by the client, never sent.
    public Dictionary<int, int>? cupboardLvDict;
    public List<int>? usedHorcruxList;
    public int sumCupboardLevel;
}

/// <summary>The cabinet of another player, with the spars in it.</summary>
[ProtoContract]
public class HunQiShowData
{
    [ProtoMember(1)] public Dictionary<int, int>? ChuGuiDic;
    [ProtoMember(2)] public Dictionary<int, HuiQiData> HuiQiDic = [];
    [ProtoMember(3)] public List<JingShiData> JSBagList = [];

    // Kept by the client, never sent.
    public Dictionary<int, int>? cupboardLvDict;
    public List<int>? usedHorcruxList;
    public int sumCupboardLevel;
}

/// <summary>One spar; it can be set into a soul artifact.</summary>
[ProtoContract]
public class JingShiData
{
    [ProtoMember(1)] public long id;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public int ExpVal;
    [ProtoMember(4)] public int UsePos;
    [ProtoMember(5)] public int InlayPos;

    // Kept by the client, never sent.
    public int level;
}
