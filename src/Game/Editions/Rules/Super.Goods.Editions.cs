/*
 * Builds the path of an item's icon; a folder prefix must end with its own slash.
 */
namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    public static string GetGoodsImageURLFromIconCode(string iconCode, string prefix) => $"{prefix}Images/Goods/{iconCode}.png";
}
