namespace Dawnmere.Game;

/// <summary>Artifacts by occupation, and the transformations they grant.</summary>
public static class ConfigShenQi
{
    private static readonly Table<ShenQiVO>[] Artifacts = [new("ShenQi/ShenQi_0"), new("ShenQi/ShenQi_1"), new("ShenQi/ShenQi_2"),
        new("ShenQi/ShenQi_3")];
    private static readonly Table<BianShenVO> Transformations = new();

    public static ShenQiVO? GetShenQiVOByID(int id, int occupation) => Artifacts.ElementAtOrDefault(occupation)?.Find(id);

    public static Dictionary<int, ShenQiVO> GetGuardList(int occupation) => Artifacts.ElementAtOrDefault(occupation)?.ByKey ?? [];

    public static BianShenVO? GetBianShenVOByID(int id) => Transformations.Find(id);
}
