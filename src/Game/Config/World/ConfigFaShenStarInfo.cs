namespace Dawnmere.Game;

/// <summary>Upgrade levels of companions and their appearance. Without a companion, equipment, skill, occupation and sex come from the
/// first row.</summary>
public sealed class ConfigFaShenStarInfo : ListTable<ConfigFaShenStarInfo, FaShenStarInfoVO>
{
    private const int First = 1;

    private static readonly UpgradePath<FaShenStarInfoVO> Steps = new(static row => (row.Level, row.StarLevel));

    public static int MAX_LEVEL => UpgradePath<FaShenStarInfoVO>.FullStar;

    public List<FaShenStarInfoVO>? ListFaShenStarInfoVOCfg => Rows;

    public Dictionary<int, FaShenStarInfoVO> DictFaShenStarInfoVOCfg => RowsById;

    public FaShenStarInfoVO? GetFaShenStarInfoVODataById(int id) => RowsById.GetValueOrDefault(id);

    public FaShenStarInfoVO? GetPre(int id) => Steps.Previous(RowsById.Values, GetFaShenStarInfoVODataById(id));

    public FaShenStarInfoVO? GetNextStart(int id) => Steps.Next(RowsById.Values, GetFaShenStarInfoVODataById(id));

    public FaShenStarInfoVO? GetNext(int id) => Steps.NextWithFullStar(RowsById.Values, GetFaShenStarInfoVODataById(id));

    /// <summary>Returns the companion's equipment.</summary>
    public static List<GoodsData> GetEquipList(int id) => Get(id) is not { } row ? [] :
    [
        .. row.FaShenMoXing.Split('|').Select(static entry => entry.Split(',')[0]).Concat(row.FaShenBeiShi.Split(','))
            .Select(static goods => LibExt.SafeToInt32(goods, 0)).Where(static goods => goods > 0)
            .Select(static goods => Global.GetFakeEquipGoodsData(goods, 0, 0)).OfType<GoodsData>(),
    ];

    public static List<GoodsData> GetEquipList(HeroData? hero) => GetEquipList(hero?.HeroID ?? First);

    public static List<GoodsData> GetEquipList(HeroDataMini? hero) => GetEquipList(hero?.HeroID ?? First);

    /// <summary>Returns the skill that the companion casts together with an owner of this occupation.</summary>
    public static int GetComSkillID(int id, int occupation) => Get(id)?.ComSkills.GetValueOrDefault(occupation) ?? 0;

    public static int GetComSkillID(int id) => GetComSkillID(id, ViceOccUtils.GetRoleOcc());

    public static int GetComSkillID(HeroData? hero) => GetComSkillID(hero?.HeroID ?? First);

    public static int GetComSkillID(HeroDataMini? hero) => GetComSkillID(hero?.HeroID ?? First);

    public static int GetOccupation(int id) => Get(id)?.Occ ?? 0;

    public static int GetOccupation(HeroData? hero) => GetOccupation(hero?.HeroID ?? First);

    public static int GetOccupation(HeroDataMini? hero) => GetOccupation(hero?.HeroID ?? First);

    public static int GetSex(int id) => Get(id)?.Sex ?? 0;

    public static int GetSex(HeroData? hero) => GetSex(hero?.HeroID ?? First);

    public static int GetSex(HeroDataMini? hero) => GetSex(hero?.HeroID ?? First);

    public static int GetLevel(HeroData? hero) => Get(hero?.HeroID ?? 0)?.StarLevel ?? 0;

    public static int GetChangeLife(HeroData? hero) => Get(hero?.HeroID ?? 0)?.Level ?? 0;

    public static string GetName(HeroDataMini? hero) => Get(hero?.HeroID ?? 0)?.FaShenName ?? "";

    private static FaShenStarInfoVO? Get(int id) => Instance.GetFaShenStarInfoVODataById(id);
}
