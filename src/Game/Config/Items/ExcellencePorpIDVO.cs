using System.Globalization;

namespace Dawnmere.Game;

/// <summary>One extra attribute that equipment can have.</summary>
[Table("ExcellencePorpID", "ExcellencePorp")]
public sealed class ExcellencePorpIDVO : XmlRow
{
    [Column] public int ID;
    [Column] public int PorpID; // attribute
    [Column] public double Value;
    [Column] public int JieJiUp;
    [Column] public int Star; // above 0: it counts as a star
    [Column] public int RecoAttribute;

    /// <summary>How an attribute and its value are looked up: "12,0.5".</summary>
    public static string KeyOf(int attribute, double value) => attribute + "," + value.ToString("G15", CultureInfo.InvariantCulture);
}

/// <summary>How many extra attributes new equipment gets.</summary>
[Table("StarRand", "StarRand")]
public sealed class StarRandVO : XmlRow
{
    [Column] public int ID;
    [Column("Class")] public int ClassValue; // which attributes it draws from
    [Column, Names("ExcellencePorpID")] public int[] TuiJian = []; // or the very attributes it gets
    [Column] public int IsNeedJianDing;

    /// <summary>Numbers of stars with their weights.</summary>
    [Column("Star", ByRow = true)] public List<ExAttrData> StarOdds = [];

    public int FixedAttrCount => MinAttr == MaxAttr ? MinAttr : 0;

    public int MinAttr => StarOdds.Count > 0 ? StarOdds[0].AttrID : 0;

    public int MaxAttr => StarOdds.Count > 0 ? StarOdds[^1].AttrID : 0;

    protected override void Complete(XElement element)
    {
        foreach (var item in element.GetAttributeStr("Star").Split('|'))
            if (item.Split(',') is [var count, not "0" and var weight])
                StarOdds.Add(new ExAttrData { AttrID = ConvertExt.SafeConvertToInt32(count), AttrValue = ConvertExt.SafeConvertToInt32(weight) });
    }
}
