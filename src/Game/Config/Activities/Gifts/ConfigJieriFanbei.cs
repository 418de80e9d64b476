using System.Globalization;

namespace Dawnmere.Game;

/// <summary>What a festival multiplies, by which factor and when. Of rows with the same type the first counts.</summary>
[Table("JieRiGifts/JieRiDuoBei", "JieRiDuoBei", Key = "TypeID")]
public sealed class ConfigJieriFanbei : XmlRow
{
    private const int ActiveState = 1;

    private static readonly Table<ActivityPeriod> Periods = new();
    private static readonly Table<ConfigJieriFanbei> Types = new();
    private static readonly Table<Festival> Festivals = new();

    [Column] public int ID;
    [Column] public string Name = "";
    [Column("TypeID")] public int TypeId;
    [Column] public int Multiplying;
    [Column] public int Effective;
    [Column, TimeFormat(TimeFormat.WeekDays)] public string Days = ""; // days on which the server activates it

    public static string? startTimeStr => Periods.Rows.FirstOrDefault()?.FromDate;

    public static string? endTimeStr => Periods.Rows.FirstOrDefault()?.ToDate;

    public static string? awardStartStr => Periods.Rows.FirstOrDefault()?.AwardStartDate;

    public static string? awardEndStr => Periods.Rows.FirstOrDefault()?.AwardEndDate;

    public static Dictionary<int, ConfigJieriFanbei> DicIDtoTpye => Types.ByKey;

    /// <summary>IDs of the festivals by type.</summary>
    public static Dictionary<int, int> DicIDtoActivity => Festivals.GetDerived(static rows =>
        rows.DistinctBy(static row => row.Type).ToDictionary(static row => row.Type, static row => row.ID));

    /// <summary>Loads the festival while the player enters the game.</summary>
    public static void InitData()
    {
        Periods.Load();
        Types.Load();
    }

    /// <summary>Loads the festival types while the player enters the game.</summary>
    public static void InitTypeData() => Festivals.Load();

    public static bool FanbeiIsEffective(int TypeID) => Types.Find(TypeID)?.Effective == ActiveState;

    public static bool LianzhiBothIsEffective(int TypeTimes, int TypeAward) => FanbeiIsEffective(TypeTimes) && FanbeiIsEffective(TypeAward);

    public static bool HasFanbei(int Type) => Festivals.Find(Type) != null;

    /// <summary>Whether the festival is active now. False if its dates cannot be parsed.</summary>
    public static bool isInFanbei() => Date(startTimeStr) is { } start && Date(endTimeStr) is { } end &&
        Global.GetCorrectDateTime() is var now && start <= now && now <= end;

    private static DateTime? Date(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;

    [Table("JieRiGifts/JieRiDuoBei", "Activities", Key = "")]
    private sealed class ActivityPeriod : XmlRow
    {
        [Column] public int ActivityType;
        [Column, TimeFormat(TimeFormat.Date), Required] public string FromDate = "";
        [Column, TimeFormat(TimeFormat.Date), Required] public string ToDate = "";
        [Column, TimeFormat(TimeFormat.Date)] public string AwardStartDate = "";
        [Column, TimeFormat(TimeFormat.Date)] public string AwardEndDate = "";
    }

    [Table("JieRiGifts/ObJieRiType", "Type", Key = "Type")]
    private sealed class Festival : XmlRow
    {
        [Column] public int ID;
        [Column] public int Type;
    }
}
