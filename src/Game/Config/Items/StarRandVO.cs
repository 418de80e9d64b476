namespace Dawnmere.Game;

/// <summary>How many extra attributes new equipment receives.</summary>
[Table("StarRand", "StarRand")]
public sealed class StarRandVO : XmlRow
{
    [Column] public int ID;
    [Column("Star", IsReadByRow = true),
        Tuple("stars,weight", IsList = true)]
    public List<ExAttrData> StarOdds = []; // numbers of stars with their weights
    [Column("Class")] public int ClassValue; // class of attributes to draw from
    [Column, ForeignKey("ExcellencePorpID")] public int[] TuiJian = []; // fixed attributes instead of random ones
    [Column] public int IsNeedJianDing;

    public int FixedAttrCount => MinAttr == MaxAttr ? MinAttr : 0;

    public int MinAttr => StarOdds.Count > 0 ? StarOdds[0].AttrID : 0;

    public int MaxAttr => StarOdds.Count > 0 ? StarOdds[^1].AttrID : 0;

    public int RandomStarNum() => WeightedRandom.Draw(StarOdds);

    protected override void Complete(XElement element) =>
        StarOdds = WeightedRandom.Parse(element.GetAttributeStr("Star")).FindAll(static odds => odds.AttrValue != 0);
}

/// <summary>The extra attributes that equipment of a class can draw for its first, second, ... star.</summary>
[Table("StarProperty", "StarProperty", Key = "Class StarNum")]
public sealed class StarPropertyVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column("Class")] public int ClassValue;
    [Column, Range(1, EquipStarConsts.StarNumberCount)] public int StarNum;
    // Attributes with their weights.
    [Column("Max", IsReadByRow = true), ForeignKey("ExcellencePorpID", IsFirstOfEntry = true),
        Tuple("attribute,weight", IsList = true)]
    public List<ExAttrData> MaxList = [];

    public int RandomAttrID(int starNum) => starNum is >= 1 and <= EquipStarConsts.StarNumberCount ? WeightedRandom.Draw(MaxList) : 0;

    protected override void Complete(XElement element) => MaxList = WeightedRandom.Parse(element.GetAttributeStr("Max"));
}

public static class EquipStarConsts
{
    public const int StarNumberMax = 5;
    public const int StarNumberCount = 6;
    public const int StarUpMin = 1;
}

/// <summary>Parses weighted lists, and draws random numbers from them.</summary>
internal static class WeightedRandom
{
    /// <summary>Parses "number,weight|number,weight".</summary>
    public static List<ExAttrData> Parse(string cell)
    {
        var odds = new List<ExAttrData>();
        foreach (var entry in cell.Split('|'))
            if (entry.Split(',') is [var number, var weight])
                odds.Add(new ExAttrData
                {
                    AttrID = ConvertExt.SafeConvertToInt32(number),
                    AttrValue = ConvertExt.SafeConvertToInt32(weight)
                });
        return odds;
    }

    /// <summary>Returns a random number according to the weights, or 0 if all weights are 0.</summary>
    public static int Draw(List<ExAttrData> odds)
    {
        var total = odds.Sum(static entry => (int)entry.AttrValue);
        if (total <= 0)
            return 0;
        var chance = Global.GetRandomNumber(0, total);
        return odds.First(entry => (chance -= (int)entry.AttrValue) < 0).AttrID;
    }
}
