using Dawnmere.Scripts.Windows;

namespace Hotfix.Scripts.Tips;

/// <summary>Where whoever tries out commands learns which item he has just looked at.</summary>
public static class GGoodTips
{
    public static int GetLastGoodsID() => GoodsTooltip.LastGoodsID;
}
