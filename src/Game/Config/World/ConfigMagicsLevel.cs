using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Levels of all skill families.</summary>
public sealed class ConfigMagicsLevel : Configbase<ConfigMagicsLevel>, IConfig
{
    private const int Occupations = 3;

    private static readonly Table<MagicsLevelVO> Levels = new();

    public ClearType XmlClearType { get; set; }

    public static List<MagicsLevelVO>? ListMagicsLevelVOCfg => Levels.IsLoaded ? Levels.Rows : null;

    /// <summary>Skill levels by skill ID.</summary>
    public static Dictionary<int, MagicsLevelVO> MagicsLevelDic => Levels.ByKey;

    public static MagicsLevelVO? GetMagicsLevelVOBySkillId(int id) => MagicsLevelDic.GetValueOrDefault(id);

    public static List<MagicsLevelVO>? GetMagicsLevelListByType(int type) =>
        Levels.GroupBy(static row => row.SkillType).GetValueOrDefault(type);

    /// <summary>Returns the levels for an occupation. A level for several occupations is listed only under the lowest.</summary>
    public static List<MagicsLevelVO>? GetGetMagicsLevelListByOcc(int occ) => !Levels.IsLoaded || occ is < 0 or >= Occupations
        ? null
        : Levels.GroupBy(static row => BitOperations.TrailingZeroCount(row.ToOcuupation)).GetValueOrDefault(occ) ?? [];

    public static List<MagicsLevelVO>? GetGetMagicsLevelListByOcc(int occ, int open) =>
        GetGetMagicsLevelListByOcc(occ)?.FindAll(row => row.JiNengOpen == open);

    /// <summary>Returns the skill of a family that the player has learnt, or the first one. -1 for an unknown family.</summary>
    public static int GetMagicsIdListByType(int type)
    {
        if (GetMagicsLevelListByType(type) is not { Count: > 0 } levels)
            return -1;
        return (levels.Find(static row => Global.GetSkillDataByID(row.SkillID) != null) ?? levels[0]).SkillID;
    }

    /// <summary>Returns the next level of the skill, or null after the last one.</summary>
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

    /// <summary>Drops only the instance. The levels stay loaded, because they are always needed.</summary>
    public void ClearData()
    {
        ConfigManager.RemoveConfig(this);
        ClearInstance();
    }

}
