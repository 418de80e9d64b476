/*
 * Loads shields together with their upgrade stars, which are nested elements of each shield.
 * Complete parses the nested elements and copies the shield's ID and item onto each star it keeps,
 * because those two fields are not columns of the star. Lookups go from shield ID to star number
 * and give null if either is unknown.
 */
namespace Dawnmere.Game;

/// <summary>An upgrade star of a shield.</summary>
[Table("DunPai", "DunPai", Key = "")]
public sealed class DunPaiVO : XmlRow
{
    public int ID, GoodsID; // shield that the star belongs to
    [Column] public int ShengXing; // number of the star
    [Column] public string Name = "";
    [Column] public int NeedShengWang;
    [Column] public int MinAttack;
    [Column] public int MaxAttack;
    [Column] public int MinMAttack;
    [Column] public int MaxMAttack;
    [Column] public int MinDAttack;
    [Column] public int MaxDAttack;
    [Column] public int MinDefense;
    [Column] public int MaxDefense;
    [Column] public int MinMDefense;
    [Column] public int MaxMDefense;
    [Column] public int MaxLifeV;
    [Column] public float HitV;
    [Column] public float Dodge;
    [Column] public int DecreaseInjureValue;
    [Column] public float SubAttackInjurePercent;
    [Column] public int DamageThorn;
    [Column] public string HotExtended = "";
}

/// <summary>Shields with their upgrade stars.</summary>
public static class ConfigDunPai
{
    private static readonly Table<Shield> Shields = new();

    public static DunPaiVO? GetDunPaiVOByIdAndLv(int id, int level) => Shields.Find(id)?.Stars.GetValueOrDefault(level);

    /// <summary>
    /// Reads the item from star 1, so a shield without a star 1 gives 0, just like an unknown
    /// shield.
    /// </summary>
    public static int GetGoodsIDById(int id) => GetDunPaiVOByIdAndLv(id, 1)?.GoodsID ?? 0;

    [Table("DunPai", "type")]
    private sealed class Shield : XmlRow
    {
        [Column] public int ID;
        [Column, ForeignKey("Goods")] public int GoodsID;

        public readonly Dictionary<int, DunPaiVO> Stars = [];

        protected override void Complete(XElement element)
        {
            // The first star with a given number wins and a later duplicate is dropped. ID and
            // GoodsID of the shield must already be filled here.
            foreach (var star in element.ElementsList("DunPai").Select(From<DunPaiVO>))
                if (Stars.TryAdd(star.ShengXing, star))
                    (star.ID, star.GoodsID) = (ID, GoodsID);
        }
    }
}
