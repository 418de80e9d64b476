using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The levels of every skill family.</summary>
public sealed class ConfigMagicsLevel : Configbase<ConfigMagicsLevel>, IConfig
{
    private const int Occupations = 3;

    private static readonly Table<MagicsLevelVO> Levels = new();

    public ClearType XmlClearType { get; set; }

    public static List<MagicsLevelVO>? ListMagicsLevelVOCfg => Levels.IsThere ? Levels.Rows : null;

    /// <summary>Levels by skill.</summary>
    public static Dictionary<int, MagicsLevelVO> MagicsLevelDic => Levels.ByKey;

    public static MagicsLevelVO? GetMagicsLevelVOBySkillId(int id) => MagicsLevelDic.GetValueOrDefault(id);

    public static List<MagicsLevelVO>? GetMagicsLevelListByType(int type) =>
        Levels.ListsBy(static row => row.SkillType).GetValueOrDefault(type);

    /// <summary>A level for several occupations stands with the lowest.</summary>
    public static List<MagicsLevelVO>? GetGetMagicsLevelListByOcc(int occ) => !Levels.IsThere || occ is < 0 or >= Occupations
        ? null
        : Levels.ListsBy(static row => BitOperations.TrailingZeroCount(row.ToOcuupation)).GetValueOrDefault(occ) ?? [];

    public static List<MagicsLevelVO>? GetGetMagicsLevelListByOcc(int occ, int open) =>
        GetGetMagicsLevelListByOcc(occ)?.FindAll(row => row.JiNengOpen == open);

    /// <summary>The skill to use of a family: the one the leader has learnt, else the first; -1 for an unknown family.</summary>
    public static int GetMagicsIdListByType(int type)
    {
        if (GetMagicsLevelListByType(type) is not { Count: > 0 } levels)
            return -1;
        return (levels.Find(static row => Global.GetSkillDataByID(row.SkillID) != null) ?? levels[0]).SkillID;
    }

    /// <summary>The next level of the same chain, or null at its end.</summary>
    public static MagicsLevelVO? GetNext(int skillID)
    {
        if (GetMagicsLevelVOBySkillId(skillID) is not { } current)
            return null;
        return GetMagicsLevelListByType(current.SkillType)!
            .Where(row => row.SSGoods == current.SSGoods && row.SSGoodsStar == current.SSGoodsStar && Rank(row) > Rank(current))
            .MinBy(Rank);

        static int Rank(MagicsLevelVO row) => row.SkillStar * 100 + row.Level;
    }

    public void InitConfig()
    {
        XmlClearType = ClearType.ClearOnChangeScene;
        ConfigManager.AddConfig(this);
    }

    /// <summary>Drops the instance alone: the levels are needed throughout.</summary>
    public void ClearData()
    {
        ConfigManager.RemoveConfig(this);
        ClearInstance();
    }

}
