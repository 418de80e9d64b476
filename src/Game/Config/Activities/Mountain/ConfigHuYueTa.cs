using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A floor of the mountain tower.</summary>
[ProtoContract, Table("HuYueTaInfo/HuYueTa", "HuYueTa", Key = "FuBenID")]
public sealed class HuYueTaVO : XmlRow
{
    [ProtoMember(1), ForeignKey("FuBen")] public int FuBenID;
    [ProtoMember(2)] public int CengShu; // the floor
    [ProtoMember(3)] public string XiaLou = "";
    [ProtoMember(4)] public string JifenXiShu = "";
    [ProtoMember(5)] public int JiFen;
    [ProtoMember(6)] public int SiWangKouXing; // penalty for a death on this floor
    [ProtoMember(7)] public string ShuaGuaiZuoBiao = "";
    [ProtoMember(8)] public int MonstersID;
    [ProtoMember(9)] public string BaoXiangZuoBiao = "";
    [ProtoMember(10)] public int BaoXiangID;
    [ProtoMember(11)] public string BuffZuoBiao = "";
    [ProtoMember(12)] public string BuffMonstersID = "";
    [ProtoMember(13)] public string FuHuoZuoBiao = "";
    [ProtoMember(14)] public string HotExtended = "";
}

public sealed class ListHuYueTaVO : ProtBufList<HuYueTaVO>;

/// <summary>Floors of the mountain tower.</summary>
public sealed class ConfigHuYueTa : ListTable<ConfigHuYueTa, HuYueTaVO>
{
    public List<HuYueTaVO>? ListHuYueTaVOCfg => Rows;

    public Dictionary<int, HuYueTaVO> DictHuYueTaVOCfg => RowsById;

    public HuYueTaVO? GetHuYueTaVODataById(int id) => Find(id);

    public int GetSiWangKouXingByCeng(int ceng) => Rows?.Find(row => row.CengShu == ceng)?.SiWangKouXing ?? 1;
}

/// <summary>Opening hours and entry conditions of the mountain tower.</summary>
[ProtoContract, Table("HuYueTaInfo/HuYueTaInfo", "HuYueTaInfo", Key = "ActivityTime")]
public sealed class HuYueTaInfoVO : XmlRow
{
    [ProtoMember(1), TimeFormat(TimeFormat.TimeOfDay)] public string ActivityTime = ""; // "from-to"
    [ProtoMember(2), TimeFormat(TimeFormat.WeekDays)] public string OpenWeek = "";
    [ProtoMember(3)] public int ChuanSong;
    [ProtoMember(4)] public int ShiChang;
    [ProtoMember(5)] public int DingCengJinZhi;
    [ProtoMember(6)] public int BaoXiangShangXian;
    [ProtoMember(7), Range(0)] public string ShangLou = ""; // required kills for each floor
    [ProtoMember(8)] public int BuffCD;
    [ProtoMember(9)] public int MonstersCD;
    [ProtoMember(10)] public string MoBaiJiang = "";
    [ProtoMember(11)] public int JiHuoChengHao;
    [ProtoMember(12)] public string GuanJunDiaoXiang = "";
    [ProtoMember(13)] public int JiHuoBuff;
    [ProtoMember(14)] public string JiangLiYuLan = "";
    [ProtoMember(15)] public string HotExtended = "";
}

public sealed class ListHuYueTaInfoVO : ProtBufList<HuYueTaInfoVO>;

/// <summary>Opening hours of the mountain tower, in the first row.</summary>
public sealed class ConfigHuYueTaInfo : ListTable<ConfigHuYueTaInfo, HuYueTaInfoVO, string>
{
    private const string LogPrefix = "HuYueTaInfo ActivityTime";

    public List<HuYueTaInfoVO>? ListHuYueTaInfoVOCfg => Rows;

    public Dictionary<string, HuYueTaInfoVO> DictHuYueTaInfoVOCfg => RowsById;

    public HuYueTaInfoVO? GetHuYueTaInfoVODataById(string id) => Find(id);

    /// <summary>Number of kills required on the player's current floor.</summary>
    public int KillNumByCeng { get; set; }

    /// <summary>Returns 0 if the tower is closed today or not open yet, 1 if it is open, 2 if it has closed for today.</summary>
    public int GetActivityStatus()
    {
        var now = Global.GetCorrectDateTime();
        if (Rows is not [var row, ..] || !CellParser.ContainsDay(row.OpenWeek, now.DayOfWeek)
            || row.ActivityTime.Split('-') is not [var from, var to])
            return 0;
        return now >= CellParser.TimeToday(to, LogPrefix) ? 2 : now > CellParser.TimeToday(from, LogPrefix) ? 1 : 0;
    }

    public DateTime GetOpenTime() =>
        Rows is [var row, ..] ? CellParser.TimeToday(row.ActivityTime.Split('-')[0], LogPrefix) ?? Global.NoDate : Global.NoDate;

    /// <summary>Sets <see cref="KillNumByCeng"/> for a floor. Floors start at 1; others require no kills.</summary>
    public void GetKillNumByCeng(int ceng) =>
        KillNumByCeng = Global.SafeConvertToInt32(Rows?.FirstOrDefault()?.ShangLou.Split(',').ElementAtOrDefault(ceng - 1));
}
