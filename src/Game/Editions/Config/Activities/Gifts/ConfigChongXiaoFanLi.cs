using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A rebate for buying and spending diamonds during an event.</summary>
[Table("ChongXiaoFanLi/ChongZhiFanLi", "JingLing", Key = "")]
public sealed class ChongXiaoFanLiVO : XmlRow
{
    private const int DateFormat = 2410021;

    [Column(IsReadByRow = true)] public List<string> ChongZhiJinE = [];
    [Column(IsReadByRow = true)] public List<string> FanZuanShuLiang = [];
    [Column(IsReadByRow = true)] public List<string> XiaoFeiZuanShi = [];
    [Column(IsReadByRow = true), TimeFormat(TimeFormat.Date)] public string HuoDongKaiQi = "";
    [Column(IsReadByRow = true), TimeFormat(TimeFormat.Date)] public string HuoDongGuanBi = "";
    [Column] public string HuoDongKaiGuan = "";
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element)
    {
        (ChongZhiJinE, FanZuanShuLiang, XiaoFeiZuanShi) = (Amounts("ChongZhiJinE"), Amounts("FanZuanShuLiang"), Amounts("XiaoFeiZuanShi"));
        (HuoDongKaiQi, HuoDongGuanBi) = (Date("HuoDongKaiQi"), Date("HuoDongGuanBi"));

        List<string> Amounts(string column) => [.. element.GetAttributeStr(column).Split(',')];

        // Formats a date for the player's language. Other texts stay as they are.
        string Date(string column) => element.GetAttributeStr(column) is var text &&
            DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                ? date.ToString(LangVO.GetContent(DateFormat), CultureInfo.InvariantCulture)
                : text;
    }
}

/// <summary>Rebates for buying and spending diamonds. The server can replace the rows of the table.</summary>
public static class ConfigChongXiaoFanLi
{
    private static readonly Table<ChongXiaoFanLiVO> Rebates = new();

    /// <summary>The rows by position, starting at 0.</summary>
    public static Dictionary<int, ChongXiaoFanLiVO> ChongXiaoFanLiDic => Rebates.Rows.Index().ToDictionary();

    /// <summary>Replaces the rows with those from the server. A text that cannot be parsed changes nothing.</summary>
    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Rebates.Fill(textContent);

    /// <summary>Returns the first row of the text, or of the table if there is no text.</summary>
    public static ChongXiaoFanLiVO? GetChongXiaoFanLi(string? textContent)
    {
        Rebates.Clear();
        if (!string.IsNullOrEmpty(textContent))
            ParseXMLToVO(textContent, "", "");
        return GetChongXiaoFanLiVO();
    }

    public static ChongXiaoFanLiVO? GetChongXiaoFanLiVO() => Rebates.Rows.FirstOrDefault();
}
