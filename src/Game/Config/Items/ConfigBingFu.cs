namespace Dawnmere.Game;

/// <summary>The soldier charms.</summary>
[Pending]
public static class ConfigBingFu
{
    public static GoodVO? GetTipsGoodVo(int id) => null;
}
