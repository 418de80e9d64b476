/*
 * Reads one bond row for scripts: ID and description are plain columns, while Complete parses the
 * two compound attributes into a list and a dictionary.
 */
namespace Dawnmere.Game;

/// <summary>A bond between soul artifacts and its bonus, for scripts.</summary>
public sealed class HQjibanVo : XmlRow
{
    [Column] public int ID;
    [Column] public string MiaoShu = "";
    [Column("HQ_jiban", IsReadByRow = true)] public List<int> bondList = [];
    [Column("Jb_Jihuo", IsReadByRow = true)] public Dictionary<int, double> attrDict = []; // attribute and value

    protected override void Complete(XElement element)
    {
        bondList = [.. element.GetAttributeStr("HQ_jiban").Split(',').Select(ConvertExt.SafeConvertToInt32)];
        // Entries with fewer than two parts are skipped, and a repeated attribute keeps its first
        // value: "3,0.5|3,0.9" gives 0.5 for 3.
        foreach (var entry in element.GetAttributeStr("Jb_Jihuo").Split('|'))
            if (entry.Split(',') is [var attribute, var value, ..])
                attrDict.TryAdd(ConvertExt.SafeConvertToInt32(attribute), CellParser.ParseDouble(value));
    }
}
