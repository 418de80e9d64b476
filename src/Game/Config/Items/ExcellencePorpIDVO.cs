using System.Globalization;

namespace Dawnmere.Game;

/// <summary>An extra attribute (affix) that equipment can have.</summary>
[Table("ExcellencePorpID", "ExcellencePorp")]
public sealed class ExcellencePorpIDVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("ExtProp"), Required] public int PorpID; // attribute
    [Column, Required] public double Value;
    [Column] public int JieJiUp;
    [Column] public int Star; // above 0: it counts as a star
    [Column] public int RecoAttribute;

    /// <summary>Returns the lookup key for an attribute and its value, such as "12,0.5".</summary>
    public static string KeyOf(int attribute, double value) => attribute + "," + value.ToString("G15", CultureInfo.InvariantCulture);
}
