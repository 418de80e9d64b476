using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A guild's cart escort: route, cost and rewards.</summary>
[ProtoContract, Table("HangHuiYaBiao/HangHuiYaBiaoInFo", "HangHuiYaBiaoInFo")]
public sealed class HangHuiYaBiaoInFoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), TimeFormat(TimeFormat.TimeOfDay)] public string YaBiaoKaiQi = "";
    [ProtoMember(3)] public int YaSongTime;
    [ProtoMember(4)] public int YaSongCiShu;
    [ProtoMember(5)] public int YaSongFanWei; // size of the ring around the cart
    [ProtoMember(6)] public int JieShaPox;
    [ProtoMember(7)] public string MapLuJing = "";
    [ProtoMember(8)] public int PaoDianJingYan;
    [ProtoMember(9)] public int PaoDianTime;
    [ProtoMember(10)] public string ShiJianZuoBiao = "";
    [ProtoMember(11)] public int ShiJianTime;
    [ProtoMember(12)] public int ShiJianCiShu;
    [ProtoMember(13)] public int XiuLiCiShu;
    [ProtoMember(14)] public int XiuLiCD;
    [ProtoMember(15)] public int ShuoJianCD;
    [ProtoMember(16), TimeFormat(TimeFormat.WeekDays)] public string OpenWeek = "";
    [ProtoMember(17)] public string NoKaiQiTime = "";
    [ProtoMember(18)] public string HotExtended = "";

    // Only escorts between servers have these.
    public string? LuJingName, BaoDiCost;
}

public sealed class ListHangHuiYaBiaoInFoVO : ProtBufList<HangHuiYaBiaoInFoVO>;

/// <summary>A guild's cart escort between the servers of a war zone.</summary>
[ProtoContract, Table("HangHuiYaBiao/ZW_HangHuiYaBiaoInFo", "HangHuiYaBiaoInFo")]
public sealed class ZWHangHuiYaBiaoInFoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), TimeFormat(TimeFormat.WeekDays)] public string OpenWeek = "";
    [ProtoMember(3), TimeFormat(TimeFormat.TimeOfDay)] public string YaBiaoKaiQi = "";
    [ProtoMember(4)] public int YaSongTime;
    [ProtoMember(5)] public int YaSongCiShu;
    [ProtoMember(6)] public int YaSongFanWei;
    [ProtoMember(7)] public int JieShaPox;
    [ProtoMember(8)] public string MapLuJing1 = "";
    [ProtoMember(9)] public string MapLuJing2 = "";
    [ProtoMember(10)] public string LuJingName = "";
    [ProtoMember(11)] public int PaoDianJingYan;
    [ProtoMember(12)] public int PaoDianTime;
    [ProtoMember(13)] public string ShiJianZuoBiao = "";
    [ProtoMember(14)] public int ShiJianTime;
    [ProtoMember(15)] public int ShiJianCiShu;
    [ProtoMember(16)] public int XiuLiCiShu;
    [ProtoMember(17)] public int XiuLiCD;
    [ProtoMember(18)] public int ShuoJianCD;
    [ProtoMember(19)] public string NoKaiQiTime = "";
    [ProtoMember(20)] public string BaoDiCost = "";
    [ProtoMember(21)] public string HideNPC = "";
    [ProtoMember(22)] public string HotExtended = "";

    /// <summary>Converts the row to a normal escort row, which has one route instead of two.</summary>
    public HangHuiYaBiaoInFoVO Convert() => new()
    {
        ID = ID,
        YaBiaoKaiQi = YaBiaoKaiQi,
        YaSongTime = YaSongTime,
        YaSongCiShu = YaSongCiShu,
        YaSongFanWei = YaSongFanWei,
        JieShaPox = JieShaPox,
        PaoDianJingYan = PaoDianJingYan,
        PaoDianTime = PaoDianTime,
        ShiJianZuoBiao = ShiJianZuoBiao,
        ShiJianTime = ShiJianTime,
        ShiJianCiShu = ShiJianCiShu,
        XiuLiCiShu = XiuLiCiShu,
        XiuLiCD = XiuLiCD,
        ShuoJianCD = ShuoJianCD,
        OpenWeek = OpenWeek,
        NoKaiQiTime = NoKaiQiTime,
        HotExtended = HotExtended,
        LuJingName = LuJingName,
        BaoDiCost = BaoDiCost,
    };
}

public sealed class ListZWHangHuiYaBiaoInFoVO : ProtBufList<ZWHangHuiYaBiaoInFoVO>;

/// <summary>Guild cart escorts.</summary>
public sealed class ConfigHangHuiYaBiaoInFo : ListTable<ConfigHangHuiYaBiaoInFo, HangHuiYaBiaoInFoVO>
{
    public List<HangHuiYaBiaoInFoVO>? ListHangHuiYaBiaoInFoVOCfg => Rows;

    public Dictionary<int, HangHuiYaBiaoInFoVO> DictHangHuiYaBiaoInFoVOCfg => RowsById;

    /// <param name="isBattle">Whether the escort is between servers.</param>
    public HangHuiYaBiaoInFoVO? GetHangHuiYaBiaoInFoVODataById(int id, bool isBattle) =>
        isBattle ? ConfigZWHangHuiYaBiaoInFo.Instance.GetZWHangHuiYaBiaoInFoVODataById(id)?.Convert() : Find(id);
}

/// <summary>Guild cart escorts between servers.</summary>
public sealed class ConfigZWHangHuiYaBiaoInFo : ListTable<ConfigZWHangHuiYaBiaoInFo, ZWHangHuiYaBiaoInFoVO>
{
    public List<ZWHangHuiYaBiaoInFoVO>? ListZWHangHuiYaBiaoInFoVOCfg => Rows;

    public Dictionary<int, ZWHangHuiYaBiaoInFoVO> DictZWHangHuiYaBiaoInFoVOCfg => RowsById;

    public ZWHangHuiYaBiaoInFoVO? GetZWHangHuiYaBiaoInFoVODataById(int id) => Find(id);
}
