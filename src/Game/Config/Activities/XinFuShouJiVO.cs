using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Items to collect and exchange on a new server. Day 1 is the server's opening day.</summary>
[ProtoContract, Table("XinFuGift/XinFuShouJi", "XinFuShouJi")]
public sealed class XinFuShouJiVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), Tuple("goods,count,binding", IsList = true)] public string ShouJiAward = ""; // items to collect
    [ProtoMember(3), Tuple("goods,count,binding")] public string DuiHuanAward = ""; // items received in exchange
    [ProtoMember(4)] public int DuiHuanCiShu; // maximum number of exchanges
    [ProtoMember(5)] public int BeginDay;
    [ProtoMember(6)] public int EndDay;
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListXinFuShouJiVO : ProtBufList<XinFuShouJiVO>;

/// <summary>A collection with parsed items, for the window.</summary>
public sealed class XFShouJiData
{
    public required XinFuShouJiVO vo;
    public GoodsData[] needGoods = [];
    public GoodsData awardGoods = new();
    public int ID;
    public int maxCount;
    public int currCount;
    public bool tiShi;
}
