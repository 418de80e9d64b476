/*
 * Keeps the group purchase that the server sent last. PreloadTuanGouJuHuiConfigData parses the
 * text into a new row, and the row's Complete splits the price steps and number pairs. The shared
 * field is replaced only at the end, so readers get either the previous offer or a finished new
 * one, and null before the first.
 */
namespace Dawnmere.Game;

/// <summary>A group purchase from the server: the more players buy, the lower the price.</summary>
public sealed class TuanGouJuHuiVO : XmlRow
{
    /// <summary>
    /// Not a column: the caller of PreloadTuanGouJuHuiConfigData supplies it with the text.
    /// </summary>
    public int version;
    [Column] public int ActivityType;
    [Column] public int XianGou;
    [Column("ZeKou", IsReadByRow = true)] public List<ZheKou> ZheKouList = [];
    [Column(IsReadByRow = true)] public List<(int, int)> ShuaXin = [];
    [Column] public string FromDate = "";
    [Column] public string ToDate = "";
    [Column] public string HotExtended = "";
    public string Description = "";

    protected override void Complete(XElement element)
    {
        // "1,10,90|11,50,80" gives two steps, 1 to 10 with 90 and 11 to 50 with 80. Entries with
        // fewer than three parts are skipped, so an empty attribute leaves the list empty.
        foreach (var entry in element.GetAttributeStr("ZeKou").Split('|'))
            if (entry.Split(',') is [var min, var max, var percent, ..])
                ZheKouList.Add(new ZheKou
                {
                    Min = ConvertExt.SafeConvertToInt32(min),
                    Max = ConvertExt.SafeConvertToInt32(max),
                    Percent = (float)CellParser.ParseDouble(percent)
                });
        // Pairs follow the same pattern: "5,10|15" gives only (5, 10).
        foreach (var entry in element.GetAttributeStr("ShuaXin").Split('|'))
            if (entry.Split(',') is [var first, var second, ..])
                ShuaXin.Add((ConvertExt.SafeConvertToInt32(first), ConvertExt.SafeConvertToInt32(second)));
    }

    /// <summary>A price and the number of buyers that it requires.</summary>
    public sealed class ZheKou
    {
        public int Min, Max;
        public float Percent;
    }
}

/// <summary>The last group purchase that could be parsed.</summary>
public static class ConfigTouGouJuHui
{
    public static TuanGouJuHuiVO? mTuanGouJuHuiVO;

    public static TuanGouJuHuiVO? GetTuanGouJuHuiVO() => mTuanGouJuHuiVO;

    public static void PreloadTuanGouJuHuiConfigData(int version, string strXML)
    {
        try
        {
            var root = XElement.Parse(strXML);
            // A root without child elements carries no offer, so the previous one stays.
            if (!root.Elements().Any())
                return;
            var offer = new TuanGouJuHuiVO { version = version };
            // Without a description the group purchase is over.
            if (root.ElementEx("Activities") is { } description)
                offer.CopyFrom(description);
            // Stands outside the Activities element, so CopyFrom does not supply it.
            offer.Description = root.ElementEx("GiftList")?.GetAttributeStr("Description") ?? "";
            // Also reached without an Activities element. The old offer is then replaced by one
            // that has a version but default values, which is how an ended purchase disappears.
            mTuanGouJuHuiVO = offer;
        }
        catch (FormatException error)
        {
            // The assignment above was not reached, so the previous offer remains in use.
            OBDebug.LogException(error);
        }
    }
}
