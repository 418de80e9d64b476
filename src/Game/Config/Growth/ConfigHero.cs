namespace Dawnmere.Game;

/// <summary>Attributes of a companion at one level.</summary>
[Table("Hero/Hero0", "Hero", Key = "Level"), Table("Hero/Hero1", "Hero", Key = "Level"), Table("Hero/Hero2", "Hero", Key = "Level")]
public sealed class HeroVO : XmlRow
{
    [Column] public int Level;
    [Column] public string Props = "";
    [Column] public string HotExtended = "";
}

/// <summary>Companion levels, by the owner's occupation.</summary>
public static class ConfigHero
{
    private static readonly Table<HeroVO>[] Occupations = [new("Hero/Hero0"), new("Hero/Hero1"), new("Hero/Hero2")];

    /// <summary>Returns the row of a level, or the last row if the level is missing.</summary>
    public static HeroVO? Get(int occupation, int level) =>
        Occupations.ElementAtOrDefault(occupation) is { } levels ? levels.Find(level) ?? levels.Rows.LastOrDefault() : null;

    /// <summary>Returns the equipment that a companion on the map wears.</summary>
    public static List<GoodsData> GetHeroGoodsData(int heroRoleID, int ownerRoleID) =>
        Global.Data.Heros.TryGetValue(heroRoleID, out var hero) ? ConfigFaShenStarInfo.GetEquipList(hero.HeroID) : [];
}
