using ProtoBuf;

namespace Server.Data;

/// <summary>The meridians of a role, one tab each.</summary>
[ProtoContract]
public partial class JingMaiData
{
    [ProtoMember(1)] public Dictionary<int, JingMaiTabData>? jingMaiDic;
}

/// <summary>One meridian: the items on its points and the essence it carries.</summary>
[ProtoContract]
public partial class JingMaiTabData
{
    [ProtoMember(1)] public Dictionary<int, JingMaiItemData>? itemDic;
    [ProtoMember(2)] public GoodsData? JingYuanData;

    // Kept by the client, never sent.
    public Dictionary<int, GoodsData> ChuZhanFAData = [];
}

/// <summary>One point of a meridian with what the panel shows of it.</summary>
[ProtoContract]
public class JingMaiItemData
{
    [ProtoMember(1)] public Dictionary<int, int>? posGoods;
    [ProtoMember(2)] public Dictionary<int, GoodsData>? posGoodsData;

    // Kept by the client, never sent.
    public Dictionary<int, bool>? posRed;
    public Dictionary<string, string>? showLines;
    public bool IsAllActive;
    public int Categoriy;
    public int TabID;
    public int minLevel;
}
