using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A fortune that the fortune teller can tell.</summary>
[ProtoContract, Table("ZhanBu/BuGua", "BuGua")]
public sealed class BuGuaVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public string Params = "";
    [ProtoMember(4), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(5)] public string Text = "";
    [ProtoMember(6)] public string Name = "";
    [ProtoMember(7)] public string Level = "";
    [ProtoMember(8)] public string GuaQian = "";
    [ProtoMember(9)] public string JieGua = "";
    [ProtoMember(10)] public int FenXianCiShu;
    [ProtoMember(11)] public int TuiJian;
    [ProtoMember(12)] public int GongGao;
    [ProtoMember(13)] public int SystemOpenID;
    [ProtoMember(14)] public string HotExtended = "";
}

public sealed class ListBuGuaVO : ProtBufList<BuGuaVO>;

/// <summary>Fortunes of the fortune teller.</summary>
public sealed class ConfigBuGua : ListTable<ConfigBuGua, BuGuaVO>
{
    public List<BuGuaVO>? ListBuGuaVOCfg => Rows;

    public Dictionary<int, BuGuaVO> DictBuGuaVOCfg => RowsById;

    public BuGuaVO? GetBuGuaVODataById(int id) => Find(id);
}
