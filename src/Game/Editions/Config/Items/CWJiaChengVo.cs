namespace Dawnmere.Game;

/// <summary>The bonus that a pet level gives to its owner.</summary>
public sealed class CWJiaChengVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Level;
    [Column] public string MiaoShu = "";

    /// <summary>Bonus values by attribute number.</summary>
    public readonly Dictionary<int, double> JiaChengAttDict = [];

    protected override void Complete(XElement element)
    {
        foreach (var item in element.GetAttributeStr("JiaCheng_ShuXing").Split('|'))
            if (item.Split(',') is { Length: 2 } parts)
                JiaChengAttDict.TryAdd(ConvertExt.SafeConvertToInt32(parts[0]), ConvertExt.SafeConvertToDouble(parts[1]));
    }
}
