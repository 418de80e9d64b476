using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A cave that is open at certain hours.</summary>
[ProtoContract, Table("GuMoDong/GuMoDong", "GuMoDong")]
public sealed class GuMoDongVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), TimeFormat(TimeFormat.TimeOfDay)] public string ActivityTime = ""; // "from-to" separated by |
    [ProtoMember(4)] public int WaitTime;
    [ProtoMember(5)] public int ExitTime;
    [ProtoMember(6)] public int EnergyCost;
    [ProtoMember(7)] public int EnergyAdd;
    [ProtoMember(8)] public string AddCost = "";
    [ProtoMember(9), ForeignKey("FuBen")] public string MGFuBenID = "";
    [ProtoMember(10), ForeignKey("FuBen")] public int BOSSFuBenID;
    [ProtoMember(11)] public int RoleNumber;
    [ProtoMember(12)] public int BossID;
    [ProtoMember(13)] public int BoxID;
    [ProtoMember(14)] public string HotExtended = "";
}

public sealed class ListGuMoDongVO : ProtBufList<GuMoDongVO>;

/// <summary>Caves. The first row contains the opening hours.</summary>
public sealed class ConfigGuMoDong : ListTable<ConfigGuMoDong, GuMoDongVO>
{
    public List<GuMoDongVO>? ListGuMoDongVOCfg => Rows;

    public Dictionary<int, GuMoDongVO> DictGuMoDongVOCfg => RowsById;

    public GuMoDongVO? GetGuMoDongVODataById(int id) => Find(id);

    /// <summary>Returns the cave's dungeons. The one with the boss is last.</summary>
    public List<int> GetGuMoDongMaps() => Table.GetDerived<List<int>>(static rows =>
        rows is [var row, ..] ? [.. row.MGFuBenID.Split(',').Select(ConvertExt.SafeConvertToInt32), row.BOSSFuBenID] : []);

    /// <summary>Returns today's next opening time, or the first one if all are past.</summary>
    public DateTime GetNextOpenTime()
    {
        var openings = (Rows?.FirstOrDefault()?.ActivityTime.Split('|') ?? [])
            .Select(static window => CellParser.TimeToday(window.Split('-')[0], "GuMoDong ActivityTime")).OfType<DateTime>().ToList();
        return CellParser.NextOrDefault(openings, openings.FirstOrDefault(Global.NoDate));
    }
}
