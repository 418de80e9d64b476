/*
 * Serves announcements by ID or by a number of kills. ListTable supplies the rows and their index,
 * and the config class puts typed access on top. The search by kills is static, goes through the
 * shared Instance and parses the range in Value again at each call.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An announcement about an event in an activity.</summary>
[ProtoContract, Table("HuoDongGongGao", "GongGao")]
public sealed class HuoDongGongGaoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int HuoDongType;
    [ProtoMember(3)] public int TypeOne; // trigger; 1: a number of kills
    [ProtoMember(4)] public string Value = ""; // range "from,to" for the trigger
    [ProtoMember(5)] public int TypeTwo;
    [ProtoMember(6)] public string Icon = "";
    [ProtoMember(7)] public string Desc = "";
    [ProtoMember(8)] public string Back = "";
    [ProtoMember(9)] public int[] TouXiangXY = [];
    [ProtoMember(10)] public string HotExtended = "";
}

public sealed class ListHuoDongGongGaoVO : ProtBufList<HuoDongGongGaoVO>;

/// <summary>Announcements about activities.</summary>
public sealed class ConfigHuoDongGongGao : ListTable<ConfigHuoDongGongGao, HuoDongGongGaoVO>
{
    private const int ByKills = 1;

    public List<HuoDongGongGaoVO>? ListHuoDongGongGaoVOCfg => Rows;

    public Dictionary<int, HuoDongGongGaoVO> DictHuoDongGongGaoVOCfg => RowsById;

    public HuoDongGongGaoVO? GetHuoDongGongGaoVODataById(int id) => Find(id);

    /// <summary>
    /// Returns the first match in list order, so of two overlapping ranges the earlier row wins.
    /// Both ends count: "10,20" matches 10 and 20 but not 21. A Value without exactly two parts
    /// never matches, and the result is null if no row fits or no rows are present.
    /// </summary>
    public static HuoDongGongGaoVO? GetByTypeOneAndKillCount(int huodongType, int killCount) => Instance.Rows?.Find(row =>
        row.HuoDongType == huodongType && row.TypeOne == ByKills && row.Value.Split(',') is [var min, var max] &&
        ConvertExt.SafeConvertToInt32(min) <= killCount && killCount <= ConvertExt.SafeConvertToInt32(max));
}
