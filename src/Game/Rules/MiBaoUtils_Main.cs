namespace Dawnmere.Game;

/// <summary>Equipment from the treasure vault.</summary>
public class MiBaoUtils_Main
{
    private const int FirstCategory = 2001, LastCategory = 2010;
    private const int Certain = 100000;

    public static MiBaoUtils_Main Instance { get; } = new();

    public bool IsMiBaoEquip(ItemCategories itemCate) => (int)itemCate is >= FirstCategory and <= LastCategory;

    public bool IsMiBaoEquip(int GoodsID) => IsMiBaoEquip((ItemCategories)Global.GetCategoriyByGoodsID(GoodsID));

    /// <summary>The one rarity that is certain, 0 when chance decides.</summary>
    public int GetRandomXiYouDu(int id) =>
        ConfigMiBaoXiYouDu.Instance.GetMiBaoXiYouDuVODataById(id)?.SuiJiGaiLvDic.GetValueOrDefault(Certain) ?? 0;
}
