namespace Dawnmere.Game;

/// <summary>Equipment from the treasure vault.</summary>
public class MiBaoUtils_Main
{
    private const int CertainChance = 100000;

    public static MiBaoUtils_Main Instance { get; } = new();

    public bool IsMiBaoEquip(ItemCategories itemCate) => itemCate is >= ItemCategories.BaoKu_Weapon and <= ItemCategories.BaoKu_XieZi;

    public bool IsMiBaoEquip(int GoodsID) => IsMiBaoEquip((ItemCategories)Global.GetCategoriyByGoodsID(GoodsID));

    /// <summary>Returns the rarity that is certain; 0 if it is random.</summary>
    public int GetRandomXiYouDu(int id) =>
        ConfigMiBaoXiYouDu.Instance.GetMiBaoXiYouDuVODataById(id)?.SuiJiGaiLvDic.GetValueOrDefault(CertainChance) ?? 0;
}
