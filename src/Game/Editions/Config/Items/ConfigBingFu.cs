/*
 * Walks the upgrade path of the troop tally and supplies its tooltip data. Steps orders rows by
 * level and star, and the navigation methods pass it the table's rows together with the row found
 * for an ID. Tooltips need two calls: GetTipsGoodVo turns a row into a dummy item, and GetTipsTag
 * adds the stars, hint and images. GetTipsTag uses GetNext to tell whether a tally with full stars
 * can still rise.
 */
using System.Globalization;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>One upgrade level of the troop tally.</summary>
[ProtoContract, Table("BingFu", "BingFu")]
public sealed class BingFuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int Level;
    [ProtoMember(4)] public int StarLevel; // 10 is the full level
    [ProtoMember(5)] public int NeedWeiWang;
    [ProtoMember(6)] public string Property = "";
    [ProtoMember(7)] public int WeiSheLevel;
    [ProtoMember(8)] public double WeiSheShangHai;
    [ProtoMember(9)] public string Intro = "";
    [ProtoMember(10)] public int WeiSheIcon;
    [ProtoMember(11)] public string ZiYuan1 = "";
    [ProtoMember(12)] public string ZiYuan2 = "";
    [ProtoMember(13), ForeignKey("Goods")] public int BingFuIcon; // item whose icon represents it
    [ProtoMember(14)] public int XiaJiangWeiWang;
    [ProtoMember(15)] public int TipsType; // category shown in the tooltip
    [ProtoMember(16)] public int Quality; // quality shown in the tooltip
    [ProtoMember(17)] public string Name2 = "";
    [ProtoMember(18)] public string HotExtended = "";
}

public sealed class ListBingFuVO : ProtBufList<BingFuVO>;

/// <summary>The troop tally, an upgradable object that tooltips show like an item.</summary>
public sealed class ConfigBingFu : ListTable<ConfigBingFu, BingFuVO>
{
    private const int Category = 807, FirstSet = 1;
    private const int NextStarText = 5020002, NextLevelText = 5020003, NotOwnedText = 5020015, MaxLevelText = 5020016;

    /// <summary>
    /// Position on the path is the pair of level and star, so both are needed to find a neighbour.
    /// </summary>
    private static readonly UpgradePath<BingFuVO> Steps = new(static row => (row.Level, row.StarLevel));

    /// <summary>
    /// A number of stars despite its name: GetTipsTag compares it with StarLevel, not with Level.
    /// </summary>
    public static int MAX_LEVEL => UpgradePath<BingFuVO>.FullStar;

    public List<BingFuVO>? ListBingFuVOCfg => Rows;

    public Dictionary<int, BingFuVO> DictBingFuVOCfg => RowsById;

    public BingFuVO? GetBingFuVODataById(int id) => RowsById.GetValueOrDefault(id);

    /// <summary>
    /// An unknown ID is not caught here: it reaches Steps as a null row. The same holds for the two
    /// methods below.
    /// </summary>
    public BingFuVO? GetPre(int id) => Steps.Previous(RowsById.Values, GetBingFuVODataById(id));

    public BingFuVO? GetNextStart(int id) => Steps.Next(RowsById.Values, GetBingFuVODataById(id));

    public BingFuVO? GetNext(int id) => Steps.NextWithFullStar(RowsById.Values, GetBingFuVODataById(id));

    public static BingFuVO? GetByGoodID(int goodID) => Instance.Rows?.Find(row => row.BingFuIcon == goodID);

    /// <summary>
    /// The item is identified by the icon's goods ID, while its name, text, quality and properties
    /// come from the tally row.
    /// </summary>
    public static GoodVO? GetTipsGoodVo(int id) => Instance.GetBingFuVODataById(id) is { } row
        ? ConfigGoods.CreateDummy(row.BingFuIcon, row.TipsType, row.Quality, row.Name, row.Intro, row.Property, 0, 1, row.Level, -1)
        : null;

    /// <summary>Returns the tooltip's extras: two images, number of stars, note, hint for the owner, occupation and item.</summary>
    public static object?[] GetTipsTag(int id, GoodVO? good, RoleData rd, bool isSelf)
    {
        // These defaults describe a tally that is not owned. They stay in force for an unknown ID
        // and for a row of level 0.
        var stars = "0";
        var note = "";
        var hint = NotOwnedText;
        if (Instance.GetBingFuVODataById(id) is { } row && row.Level != 0)
        {
            stars = row.StarLevel.ToString(CultureInfo.InvariantCulture);
            // Below full stars the hint is about the next star. At full stars it is about the next
            // level, or about the maximum if GetNext finds nothing.
            hint = row.StarLevel < MAX_LEVEL ? NextStarText : Instance.GetNext(id) != null ? NextLevelText : MaxLevelText;
        }
        else if (ConfigNoUseEquip.GetVOByType(Category, FirstSet) is { } proposal)
            (note, good) = (proposal.Note, ConfigGoods.GetGoodsXmlNodeByID(proposal.GoodsID));
        // Readers depend on the position of each element, so keep the order. The last one is the
        // proposed item, not the caller's, if the tally is not owned and a proposal exists. For
        // another player's tally the hint is "".
        return ["bf_icon02", "bf_icon01", stars, note, isSelf ? LangVO.GetContent(hint) : "", "-100",
            ViceOccUtils.GetOtherRoleOcc(rd).ToString(CultureInfo.InvariantCulture), good];
    }
}
