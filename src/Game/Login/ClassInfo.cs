namespace Dawnmere.Game;

/// <summary>Description and starting equipment of each occupation.</summary>
internal static class ClassInfo
{
    public const int Count = 3;

    private static readonly int[] StartingWeapons = [2001, 2002, 2003];

    private static readonly string[] Descriptions = ["站在最前面，\n用剑开路。", "呼唤火焰与寒冰，\n最好离远一点。", "弓不离手，\n也懂得治疗。"];

    public static string Describe(int occupation) => (uint)occupation < Count ? Global.GetLang(Descriptions[occupation]) : "";

    public static List<GoodsData> GetStartingGear(int occupation) => [new() { GoodsID = StartingWeapons[occupation], Using = 1 }];
}
