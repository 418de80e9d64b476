using ProtoBuf;

namespace Server.Data;

/// <summary>An item or a stack of equal items.</summary>
[ProtoContract]
public partial class GoodsData
{
    [ProtoMember(1)] public long Id; // unique ID of this item
    [ProtoMember(2)] public int GoodsID; // ID of the kind of item
    [ProtoMember(3)] public int Using; // above 0 if equipped
    [ProtoMember(4)] public int Forge_level;
    [ProtoMember(5)] public int Starttime;
    [ProtoMember(6)] public int Endtime;
    [ProtoMember(7)] public int Site; // the container, such as bag or storage
    [ProtoMember(8)] public int Quality;
    [ProtoMember(10)] public int GCount; // number of items in the stack
    [ProtoMember(11)] public int Binding; // above 0 if bound to its owner
    [ProtoMember(13)] public int BagIndex;
    [ProtoMember(14)] public int SaleMoney1;
    [ProtoMember(15)] public int SaleYuanBao;
    [ProtoMember(16)] public int SaleYinPiao;
    [ProtoMember(19)] public int Lucky;
    [ProtoMember(20)] public int Strong;
    [ProtoMember(21)] public int ExcellenceInfo;
    [ProtoMember(22)] public int AppendPropLev;
    [ProtoMember(23)] public int WhetherJianDing; // 1 if identified
    [ProtoMember(26)] public List<ExAttrData>? ExcellenceList;
    [ProtoMember(27)] public int InsureCount;
    [ProtoMember(28)] public int Forge_Exp;
    [ProtoMember(29)] public long StoreCount;
    [ProtoMember(30)] public int XiYouDu;
    [ProtoMember(31)] public int TaoZhuangID;
    [ProtoMember(32)] public List<ExAttrData>? ZhuHongAttrList; // attributes from red infusion
    [ProtoMember(33)] public List<byte[]>? HotfixDatas;

    // Not serialized.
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

/// <summary>An extra attribute (affix) of an item.</summary>
[ProtoContract]
public class ExAttrData
{
    [ProtoMember(1)] public int AttrID;
    [ProtoMember(2)] public double AttrValue;

    // Not serialized.
    public bool isTuiJian;
}
