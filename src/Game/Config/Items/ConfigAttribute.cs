namespace Dawnmere.Game;

/// <summary>Names of the attributes, and which of them are percentages.</summary>
public static class ConfigAttribute
{
    public const string GAME_CONFIG_EXTPROP = "Config/ExtProp.xml";

    public static string[] GetAttributeName()
    {
        var names = new string[ExtPropIndexes.Max];
        Array.Fill(names, "");
        foreach (var (index, row) in Rows())
            names[index] = row.GetAttributeStr("ExtPropIndexChineseNames");
        return names;
    }

    public static int[] GetAttributePercent()
    {
        var percents = new int[ExtPropIndexes.Max];
        foreach (var (index, row) in Rows())
            percents[index] = row.GetAttributeInt("ExtPropIndexPercents", -1);
        return percents;
    }

    private static IEnumerable<(int Index, XElement Row)> Rows() =>
        XmlManager.GetXElementList(XmlManager.GetGameResXml(GAME_CONFIG_EXTPROP), "ExtProp")
            .Select(static row => (row.GetAttributeInt("ExtPropIndex", -1), row))
            .Where(static entry => entry.Item1 is >= 0 and < ExtPropIndexes.Max);
}
