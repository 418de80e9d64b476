namespace Dawnmere.Game;

/// <summary>Fashions: looks that roles put on over their equipment.</summary>
[Pending]
public static partial class ConfigShiZhuang
{
    /// <summary>The fashion of a kind that the role wears.</summary>
    public static ShiZhuangVO? GetUsingShiZhuangVOByFashionDataList(ItemCategories category) => null;
}

[Pending]
public partial class ShiZhuangVO;
