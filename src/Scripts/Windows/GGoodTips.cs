using Dawnmere.Scripts.Windows;

namespace Hotfix.Scripts.Tips;

/// <summary>Gives the debug panel the ID of the item that was looked at last.</summary>
public static class GGoodTips
{
    public static int GetLastGoodsID() => GoodsTooltip.LastGoodsID;
}
