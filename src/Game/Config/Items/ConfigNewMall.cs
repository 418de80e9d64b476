using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An offer in the shop.</summary>
[ProtoContract, Table("ShangCheng/NewMall", "Goods")]
public sealed class NewMallVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int FenYeID;
    [ProtoMember(3), ForeignKey("Goods", IsFirstOfEntry = true), Tuple(TupleAttribute.Gift), Required] public string GoodsID = "";
    [ProtoMember(4)] public int Property;
    [ProtoMember(5), Required] public int TabID; // tab of the shop window
    [ProtoMember(6)] public string Description = "";
    [ProtoMember(7)] public int ToOccupation;
    [ProtoMember(8)] public int Sex;
    [ProtoMember(9)] public int MoneyType;
    [ProtoMember(10), Range(1), Required] public int Price;
    [ProtoMember(11)] public int XeMengLev;
    [ProtoMember(12)] public int GouMaiNum;
    [ProtoMember(13)] public int LifeGouMaiNum;
    [ProtoMember(14)] public int Vip;
    [ProtoMember(15)] public int Shixiao;
    [ProtoMember(16)] public int KaiQi;
    [ProtoMember(17)] public int Jiange;
    [ProtoMember(18)] public string SmallLevel = ""; // minimum "rebirths,level" for buyers
    [ProtoMember(19)] public string MaxLevel = ""; // maximum "rebirths,level" for buyers
    [ProtoMember(20)] public float ZheKou;
    [ProtoMember(21)] public int ShouHu;
    [ProtoMember(22)] public int WeekGouMaiNum;
    [ProtoMember(23)] public int Rate;
    [ProtoMember(24)] public string DuiHuanNeed = "";
    [ProtoMember(25)] public int NotOpenShow;
    [ProtoMember(26)] public string HotExtended = "";
}

public sealed class ListNewMallVO : ProtBufList<NewMallVO>;

/// <summary>Offers in the shop.</summary>
public sealed class ConfigNewMall : ListTable<ConfigNewMall, NewMallVO>
{
    public List<NewMallVO>? ListNewMallVOCfg => Rows;

    public Dictionary<int, NewMallVO> DictNewMallVOCfg => RowsById;

    public NewMallVO? GetNewMallVODataById(int id) => Find(id);

    /// <summary>Returns the offers of one tab.</summary>
    public List<NewMallVO> Get(int tabID) => Rows?.FindAll(row => row.TabID == tabID) ?? [];
}
