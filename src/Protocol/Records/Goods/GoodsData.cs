using ProtoBuf;

namespace Server.Data;

/// <summary>One item: in a bag, worn, on sale, in an award or on somebody else.</summary>
[ProtoContract]
public partial class GoodsData
{
    [ProtoMember(1)] public long Id; // this very item
    [ProtoMember(2)] public int GoodsID; // the kind of item
    [ProtoMember(3)] public int Using; // above 0 when it is worn
    [ProtoMember(4)] public int Forge_level;
    [ProtoMember(5)] public int Starttime;
    [ProtoMember(6)] public int Endtime;
    [ProtoMember(7)] public int Site; // the bag it lies in
    [ProtoMember(8)] public int Quality;
    [ProtoMember(10)] public int GCount; // how many lie in the cell
    [ProtoMember(11)] public int Binding; // whether it can change hands
    [ProtoMember(13)] public int BagIndex;
    [ProtoMember(14)] public int SaleMoney1;
    [ProtoMember(15)] public int SaleYuanBao;
    [ProtoMember(16)] public int SaleYinPiao;
    [ProtoMember(19)] public int Lucky;
    [ProtoMember(20)] public int Strong;
    [ProtoMember(21)] public int ExcellenceInfo;
    [ProtoMember(22)] public int AppendPropLev;
    [ProtoMember(23)] public int WhetherJianDing; // 1 when it was appraised
    [ProtoMember(26)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(27)] public int InsureCount;
    [ProtoMember(28)] public int Forge_Exp;
    [ProtoMember(29)] public long StoreCount;
    [ProtoMember(30)] public int XiYouDu;
    [ProtoMember(31)] public int TaoZhuangID;
    [ProtoMember(32)] public List<ExAttrData>? ZhuHongAttrList; // attributes infused in red
    [ProtoMember(33)] public List<byte[]>? HotfixDatas; // read by the scripts alone

    // Kept by the client, never sent.
    public int UsingType;
    public int DiaoLuoType;
    public int isOtherGoods;
    public object? Tag;
    public int jinglianLv;
    public int needCount;
    public bool isSelect;
    public bool isZhanliUp;
    public bool isHeroZhanliUp;
    public bool isZuoQiUp;
    public bool isContinue;
    public bool isHeCheng;
    public bool isJinJjie;
    public string? BaoDianName;
    public int BaoDianType;
    public int BaoDianIndex = -1;
    public bool IsTuiJianByOneBaodian;
    public int mZhanLiZhi;
    public int JingYuanFangAn;
}

/// <summary>One extra attribute of an item.</summary>
[ProtoContract]
public class ExAttrData
{
    [ProtoMember(1)] public int AttrID;
    [ProtoMember(2)] public double AttrValue;

    // Kept by the client, never sent.
    public bool isTuiJian;
}
