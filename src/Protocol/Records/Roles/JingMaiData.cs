using ProtoBuf;

namespace Server.Data;

/// <summary>All meridians of the player.</summary>
[ProtoContract]
public partial class JingMaiData
{
    [ProtoMember(1)] public Dictionary<int, JingMaiTabData>? jingMaiDic;
}

/// <summary>A meridian with the items on its points, and its essence item.</summary>
[ProtoContract]
public partial class JingMaiTabData
{
    [ProtoMember(1)] public Dictionary<int, JingMaiItemData>? itemDic;
    [ProtoMember(2)] public GoodsData? JingYuanData;

    // Not serialized.
    public Dictionary<int, GoodsData> ChuZhanFAData = [];
}

/// <summary>A point of a meridian.</summary>
[ProtoContract]
public class JingMaiItemData
{
    [ProtoMember(1)] public Dictionary<int, int>? posGoods;
    [ProtoMember(2)] public Dictionary<int, GoodsData>? posGoodsData;

    // Computed by the panel, not serialized.
    public Dictionary<int, bool>? posRed;
    public Dictionary<string, string>? showLines;
    public bool IsAllActive;
    public int Categoriy;
    public int TabID;
    public int minLevel;
}
