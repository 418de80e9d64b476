using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules of the island event.</summary>
[ProtoContract, Table("CangYue/CangYueHouDao", "CangYue")]
public sealed class CangYueHouDaoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("Settings")] public int ShiNeiMap;
    [ProtoMember(3), ForeignKey("Settings")] public int DaoNeiChuanSongMap;
    [ProtoMember(4)] public string LangZhongNpcMiaoShu = "";
    [ProtoMember(5)] public string LangZhongHuiFu1 = "";
    [ProtoMember(6)] public string LangZhongHuiFu2 = "";
    [ProtoMember(7)] public string TuZhuNpcMiaoShu = "";
    [ProtoMember(8)] public string DaoNeiChuanSongNeed = "";
    [ProtoMember(9)] public string LaoBingNpcMiaoShu = "";
    [ProtoMember(10)] public string HuiChengShi = "";
    [ProtoMember(11)] public int MonstersShuaXin;
    [ProtoMember(12)] public int ChuMoTaskNum;
    [ProtoMember(13)] public string YiJianNeed = "";
    [ProtoMember(14)] public string TaskText = "";
    [ProtoMember(15)] public string TaskText2 = "";
    [ProtoMember(16)] public string ZhanShiGoods = "";
    [ProtoMember(17)] public string NoChengHao = "";
    [ProtoMember(18)] public int YuErTongJi;
    [ProtoMember(19)] public string DiaoYuGoods = "";
    [ProtoMember(20)] public int YuGaoTime;
    [ProtoMember(21)] public string OpenTime = "";
    [ProtoMember(22)] public string Name = "";
    [ProtoMember(23), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(24)] public string XinXiXY = "";
    [ProtoMember(25)] public string XunLuXiXY = "";
    [ProtoMember(26)] public string HotExtended = "";
}

public sealed class ListCangYueHouDaoVO : ProtBufList<CangYueHouDaoVO>;

/// <summary>Rules of the island event.</summary>
public sealed class ConfigCangYueHouDao : ListTable<ConfigCangYueHouDao, CangYueHouDaoVO>
{
    public List<CangYueHouDaoVO>? ListCangYueHouDaoVOCfg => Rows;

    public Dictionary<int, CangYueHouDaoVO> DictCangYueHouDaoVOCfg => RowsById;

    public CangYueHouDaoVO? GetCangYueHouDaoVODataById(int id) => Find(id);
}
