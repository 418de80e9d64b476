using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rules of the siege on the illusion map.</summary>
[ProtoContract, Table("RongYaoHuoDong/HuanJingSBK", "HuanJingSBK")]
public sealed class HuanJingSBKVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string ActivityBeginTime = "";
    [ProtoMember(3)] public string ActivityTime = "";
    [ProtoMember(4)] public int WeekType;
    [ProtoMember(5)] public int ExitTime;
    [ProtoMember(6)] public int WaitTime;
    [ProtoMember(7)] public string BirthPos = "";
    [ProtoMember(8)] public string OccDamage = "";
    [ProtoMember(9)] public int FlagBelongOpen;
    [ProtoMember(10)] public int FightTime;
    [ProtoMember(11)] public int FightBUFF; // buff granted by the flags
    [ProtoMember(12)] public string Damage = "";
    [ProtoMember(13)] public int JianGe;
    [ProtoMember(14)] public string TianLeiPosition = "";
    [ProtoMember(15), ForeignKey("Settings")] public int SBKMapCode;
    [ProtoMember(16), ForeignKey("Settings")] public int HuangGongMapCode;
    [ProtoMember(17)] public int ActivityUserCount;
    [ProtoMember(18), TimeFormat(TimeFormat.TimeOfDay)] public string BossRealiveTime = ""; // respawn times of the bosses
    [ProtoMember(19)] public string JiFen = "";
    [ProtoMember(20)] public string ZhongJieJiFen = "";
    [ProtoMember(21)] public string LianXuKill = "";
    [ProtoMember(22)] public string PaoDian_PT = "";
    [ProtoMember(23)] public string PaoDian_HG = "";
    [ProtoMember(24)] public int PaoDianCD;
    [ProtoMember(25)] public string ChengYuanGoods = "";
    [ProtoMember(26)] public string HuiZhangGoods = "";
    [ProtoMember(27)] public int ChengYuanShiZhuang;
    [ProtoMember(28)] public string HuiZhangShiZhuang = "";
    [ProtoMember(29)] public string ChengYuanZhanShiGoods = "";
    [ProtoMember(30)] public string HuiZhangZhanShiGoods = "";
    [ProtoMember(31)] public string MoBaiAward = "";
    [ProtoMember(32)] public int ChengZhuTitle;
    [ProtoMember(33)] public int ChengZhuContent;
    [ProtoMember(34)] public int NormalTitle;
    [ProtoMember(35)] public int NormalContent;
    [ProtoMember(36)] public string LangZhongHuiFu1 = "";
    [ProtoMember(37)] public string LangZhongHuiFu2 = "";
    [ProtoMember(38)] public string HotExtended = "";

    /// <summary>Today's boss respawn times, in ascending order. Texts without seconds are skipped.</summary>
    public List<DateTime> listTime =>
        [.. BossRealiveTime.Split(',').Where(static time => time.Count(':') == 2)
            .Select(static time => CellParser.TimeToday(time, "HuanJingSBK BossRealiveTime"))
            .OfType<DateTime>().Order()];
}

public sealed class ListHuanJingSBKVO : ProtBufList<HuanJingSBKVO>;

/// <summary>The siege on the illusion map.</summary>
public sealed class ConfigHuanJingSBK : ListTable<ConfigHuanJingSBK, HuanJingSBKVO>
{
    public List<HuanJingSBKVO>? ListHuanJingSBKVOCfg => Rows;

    public Dictionary<int, HuanJingSBKVO> DictHuanJingSBKVOCfg => RowsById;

    public HuanJingSBKVO? GetHuanJingSBKVODataById(int id) => Find(id);

    /// <summary>Returns the next respawn time of the bosses, or today's first one if all are past.</summary>
    public DateTime GetNextMonsterRefreshTime()
    {
        var times = Rows?.FirstOrDefault()?.listTime ?? [];
        return CellParser.NextOrDefault(times, times.FirstOrDefault(Global.NoDate));
    }
}
