using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Guards and their upgrades.</summary>
public static partial class ConfigeGuard
{
    private static readonly Table<GuardVO> RegularGuards = new(), ReviewGuards = new("GuardTapIosVerify");
    private static readonly Table<GuardUpVO> Levels = new();
    private static readonly Table<GuardStarVO> Stars = new();
    private static readonly Table<GuardSkillValueVO> SkillPoints = new();

    private static Table<GuardVO> Guards => Global.VersionCode > 0 && Context.IsAPPVerify ? ReviewGuards : RegularGuards;

    private static IEnumerable<GoodsData> Pieces => Global.Data.roleData?.GuardFragmentDataList ?? [];

    public static Dictionary<int, GuardVO> GetGuardList() => Guards.ByKey;

    public static List<GuardVO> GetGuardVOList() => [.. Guards.ByKey.Values];

    public static GuardVO? GetGuardVOByID(int id) => Guards.Find(id);

    public static GuardVO? GetGuardVOByClipID(int goodsID) => Guards.Rows.Find(guard => guard.ClipID == goodsID);

    public static GuardVO? GetGuardVOByGoodsID(int goodsID) =>
        Guards.Rows.Find(guard => guard.GuardProduct == goodsID.ToString(CultureInfo.InvariantCulture));

    public static List<GuardUpVO> GetGuardUpVOList() => Levels.Rows;

    public static int GetGuardMaxLv(int star, int quality) => Levels.Rows.Count(row => row.Star == star && row.GuardQuality == quality);

    /// <summary>Returns the level counted over all stars, or the highest level if the given one does not exist.</summary>
    public static int GetTotalLv(int star, int level, int quality)
    {
        var levels = Levels.Rows.FindAll(row => row.GuardQuality == quality);
        var index = levels.FindIndex(row => row.Level == level);
        return index < 0 ? levels.Count : index + 1;
    }

    public static int GetMaxTotalLv(int quality) => Levels.Rows.Count(row => row.GuardQuality == quality);

    public static GuardUpVO? GetGuardUpVO(int star, int level, int quality) =>
        Levels.Rows.Find(row => row.Level == level && row.GuardQuality == quality);

    public static GuardUpVO? GetMaxGuardUpVO(int quality) => Levels.Rows.Find(row => row.GuardQuality == quality && row.NeedExp == 0);

    public static GuardUpVO? GetCurrentStarGuardUpVO(int quality, int star) =>
        Levels.Rows.Find(row => row.Star == star && row.GuardQuality == quality && row.NeedExp == 0);

    public static GuardUpVO? GetGuardUpVOForUp(int star, int level, int quality) =>
        Levels.Rows.FindLast(row => row.GuardQuality == quality);

    public static int GetGuardUpNeedExp(int quality, int level) =>
        Whole(Levels.Rows.Where(row => row.GuardQuality == quality && row.Level < level).Sum(static row => (long)row.NeedExp));

    public static GuardStarVO? GetGuardStarVOByID(int id) => Stars.Find(id);

    public static GuardStarVO? GetGuardStarVO(int star, int quality) =>
        Stars.Rows.Find(row => row.Star == star && row.GuardQuality == quality);

    public static GuardStarVO? GetMaxStarGuardStarVO(int quality) =>
        Stars.Rows.Find(row => row.GuardQuality == quality && row is { StarUpNeed1: -1, StarUpNeed2: -1 });

    /// <summary>Returns the total cost of all stars below a given one.</summary>
    public static void GetGuardStarUpNeed(int quality, int star, out int money, out int clips)
    {
        var paid = Stars.Rows.FindAll(row => row.GuardQuality == quality && row.Star < star);
        (money, clips) = (Whole(paid.Sum(static row => (long)row.StarUpNeed2)), Whole(paid.Sum(static row => (long)row.StarUpNeed1)));
    }

    public static GuardSkillValueVO? GetGuardSkillValueVOByID(int id) => SkillPoints.Find(id);

    public static GuardSkillValueVO? GetGuardSkillVO(int skillPoint, int quality) =>
        SkillPoints.Rows.Find(row => row.SkillPoint == skillPoint && row.GuardQuality == quality);

    /// <summary>Number of the player's upgrade items that fit every guard of this quality.</summary>
    public static int GetCommonGoodClipByCategoriy(int quality) =>
        Pieces.Where(piece => CommonPiece(piece, quality) != null).Sum(static piece => piece.GCount);

    public static int GetTotalGoodsCountByID(int goodsID) =>
        Pieces.Where(piece => piece.GoodsID == goodsID).Sum(static piece => piece.GCount);

    public static GoodVO? GetCommonClip(int quality) =>
        Pieces.Select(piece => CommonPiece(piece, quality)).FirstOrDefault(static row => row != null);

    private static int Whole(long sum) => (int)Math.Min(sum, int.MaxValue);

    private static GoodVO? CommonPiece(GoodsData piece, int quality) =>
        ConfigGoods.GetGoodsXmlNodeByID(piece.GoodsID) is { Categoriy: (int)ItemCategories.WanNengSuiPian } row
            && row.GoodsQuality == quality ? row : null;
}
