using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A maze with a boss on its last floor.</summary>
[ProtoContract, Table("ShiMuMiZhen/ShiMuMiZhen", "ShiMuMiZhen")]
public sealed class ShiMuMiZhenVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), TimeFormat(TimeFormat.WeekDays)] public string OpenWeek = "";
    [ProtoMember(4), TimeFormat(TimeFormat.TimeOfDay)] public string ActivityTime = ""; // opening times, separated by |
    [ProtoMember(5)] public int ExitTime; // in seconds; how long it stays open
    [ProtoMember(6)] public string MazeBackFloor = "";
    [ProtoMember(7), ForeignKey("FuBen")] public string MGFuBenID = "";
    [ProtoMember(8), ForeignKey("FuBen")] public int BOSSFuBenID;
    [ProtoMember(9)] public string Award = "";
    [ProtoMember(10)] public string NpcMiaoShu = "";
    [ProtoMember(11)] public int BossID;
    [ProtoMember(12)] public string HotExtended = "";
}

public sealed class ListShiMuMiZhenVO : ProtBufList<ShiMuMiZhenVO>;

public enum ShiMuMiZhenActivityState
{
    NoOpen,
    Wait,
    Open,
    Opening,
    Close,
}

/// <summary>The maze. The first row contains its opening times.</summary>
public sealed class ConfigShiMuMiZhen : ListTable<ConfigShiMuMiZhen, ShiMuMiZhenVO>
{
    public List<ShiMuMiZhenVO>? ListShiMuMiZhenVOCfg => Rows;

    public Dictionary<int, ShiMuMiZhenVO> DictShiMuMiZhenVOCfg => RowsById;

    public ShiMuMiZhenVO? GetShiMuMiZhenVODataById(int id) => Find(id);

    public static bool IsInShiMuMiZhenFuBen() =>
        Global.CurrentSceneUIClass is SceneUIClasses.ShiMuMiZhen or SceneUIClasses.ShiMuMiZhenBoss or SceneUIClasses.CreteTask;

    public ShiMuMiZhenActivityState GetShiMuMiZhenState()
    {
        var now = Global.GetCorrectDateTime();
        var state = ShiMuMiZhenActivityState.NoOpen;
        if (Rows is not [var row, ..] || !CellParser.ContainsDay(row.OpenWeek, now.DayOfWeek))
            return state;
        foreach (var start in OpeningTimes(row))
        {
            var end = start.AddSeconds(row.ExitTime);
            if (now < start)
                return ShiMuMiZhenActivityState.Wait;
            if (now < end)
                return ShiMuMiZhenActivityState.Opening;
            if (now > end)
                state = ShiMuMiZhenActivityState.Close;
        }
        return state;
    }

    /// <summary>Returns today's next opening time, or the last one if all are past.</summary>
    public DateTime GetActivityCloseTime()
    {
        var openings = Rows is [var row, ..] ? OpeningTimes(row) : [];
        return CellParser.NextOrDefault(openings, openings.LastOrDefault(Global.NoDate));
    }

    public string GetOpenDayOfWeek() => CellParser.DayNames(Rows?.FirstOrDefault()?.OpenWeek ?? "");

    /// <summary>Number of floors, including the boss floor.</summary>
    public int GetMaxLayer() => Rows is [var row, ..] ? row.MGFuBenID.Split(',').Length + 1 : 0;

    private static List<DateTime> OpeningTimes(ShiMuMiZhenVO row) =>
        [.. row.ActivityTime.Split('|')
            .Select(static time => CellParser.TimeToday(time, "ShiMuMiZhen ActivityTime")).OfType<DateTime>().Distinct()];
}
