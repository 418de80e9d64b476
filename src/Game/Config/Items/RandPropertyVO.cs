namespace Dawnmere.Game;

/// <summary>The attributes that equipment of a slot, grade and quality can draw, for scripts.</summary>
[Table("RandProperty", "Item")]
public sealed class RandPropertyVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Part; // place in the equipment grid
    [Column] public int JieJi; // grade of the goods
    [Column] public int Quality; // stars
    [Column] public int Rand_PropertyID;
    [Column] public int ThreeStar_PropertyID;
}
