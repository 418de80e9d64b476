/*
 * Checks how items get their names, colors, stars, slots, set bonuses and limits of use from the
 * tables. The constructor adds the item, slot and attribute rows that the tests share, and each
 * test adds the further tables it needs before its first query. xUnit creates a new instance for
 * each test case, so the shared rows are added again every time. The three items cover a piece
 * with one slot, a piece with two slots and an item that cannot be worn.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Slots, stars, sets and appearance of equipment.</summary>
public sealed class EquipmentTests : RuleStage
{
    private const int Sword = 1, Ring = 2, Potion = 3;

    /// <summary>
    /// The title has spaces around it, which the expected names no longer contain. Category 11
    /// falls into the range 11 to 21 of one slot, category 6 fits two slots, and category 100 fits
    /// none.
    /// </summary>
    public EquipmentTests()
    {
        AddItemRows("ID='1' Title=' 剑 ' Categoriy='11' SuitID='2' GoodsQuality='3' GoodsColor='FF0000' ShaderID='5,6' GuaJieDian='a|b' " +
            "GuaJieTeXiao='10,-1|11,12'",
            "ID='2' Categoriy='6' GoodsQuality='1'", "ID='3' Categoriy='100'");
        AddBinaryTable(new ListEquipSlotInfoVO(),
            "<EquipSlotInfo ID='1' Type='0' CategorieMin='11' CategorieMax='21' EquipGridIndex='2'/>" +
            "<EquipSlotInfo ID='2' Type='0' CategorieMin='6' CategorieMax='6' EquipGridIndex='6'/>" +
            "<EquipSlotInfo ID='3' Type='0' CategorieMin='6' CategorieMax='6' EquipGridIndex='7'/>");
        // Rows 1 and 3 have the same attribute and value but different stars. For an attribute 3
        // of 0.1 the star of row 1 has to count, while attribute 13 brings none.
        AddXmlTable("ExcellencePorpID",
            "<ExcellencePorp ID='1' PorpID='3' Value='0.1' Star='1'/><ExcellencePorp ID='2' PorpID='13' Value='20' Star='0'/>" +
            "<ExcellencePorp ID='3' PorpID='3' Value='0.1' Star='0'/>");
    }

    [Fact]
    public void Name_and_color_of_an_item_depend_on_quality_and_stars()
    {
        var sword = new GoodsData { GoodsID = Sword, ExcellenceList = [new(), new(), new()] };
        // The star prefix comes from the number of extra attributes, here three. An item without a
        // row is named '无' instead of causing an error.
        Assert.Equal(("3星·剑", "[FF0000]剑[-]", "无"), (Global.GetGoodsNameByGoodsData(sword, false), Global.GetGoodsNameByID(Sword, true),
            Global.GetGoodsNameByGoodsData(new GoodsData { GoodsID = 99 }, true)));
        // A ZhuHongAttrList gives six stars as soon as it is present, even if it is empty. An item
        // without a row has none.
        Assert.Equal((3, 6, 0), (Global.GetGoodsStarNumByGoodsData(sword),
            Global.GetGoodsStarNumByGoodsData(new GoodsData { GoodsID = Sword, ZhuHongAttrList = [] }),
                Global.GetGoodsStarNumByGoodsData(new GoodsData { GoodsID = 99 })));
        Assert.Equal(["FFFFFF", "5AAC46", "BB1F20"], new[] { -1, 1, 9 }.Select(Global.GetGoodsQualityColor));
        // GetGoodsShaderIDsByID counts from 1 and GetGoodsShaderIDsByForge from 0 in the list
        // '5,6': 1 and 0 both give 5. Positions outside the list give 0.
        Assert.Equal((5, 5, 6, 0, 0), (Global.GetGoodsShaderIDsByID(Sword, 1), Global.GetGoodsShaderIDsByForge(Sword, 0),
            Global.GetGoodsShaderIDsByForge(Sword, 1), Global.GetGoodsShaderIDsByForge(Sword, 2), Global.GetGoodsShaderIDsByID(Sword, 0)));
    }

    /// <summary>
    /// Eight digits include the alpha value. Six digits get FF as alpha, so '00FF00' becomes opaque
    /// green.
    /// </summary>
    [Theory]
    [InlineData("#80FF0000", 0x80FF0000)]
    [InlineData("00FF00", 0xFF00FF00)]
    [InlineData("F", 0xFFFFFFFF)]
    [InlineData("", 0xFFFFFFFF)]
    public void Invalid_color_is_read_as_white(string text, uint color) => Assert.Equal(color, Global.ParseStringColor(text).Color);

    /// <summary>
    /// An ID alone is enough, and so are all seven fields, but three fields are rejected with null.
    /// The count 2.5 becomes 3.
    /// </summary>
    [Theory]
    [InlineData("1001", "1001 0 0 0")]
    [InlineData("1001,2.5,1,3,0,0,0", "1001 3 1 3")]
    [InlineData("1001,2,1", null)]
    [InlineData("sword", null)]
    public void Award_text_is_converted_to_an_item(string text, string? shown) =>
        Assert.Equal(shown, Global.GetDummyGoodsData(text) is { } item
            ? $"{item.GoodsID} {item.GCount} {item.Binding} {item.Forge_level}"
            : null);

    /// <summary>An attribute of 0.1 must match its table row, although 0.1 has no exact binary form.</summary>
    [Theory]
    [InlineData(7, 1, 1)]
    [InlineData(7, 0, 0)] // not appraised
    [InlineData(-1, 0, 0)] // preview without an attribute group
    public void Extra_attributes_count_as_stars_after_appraisal(int id, int appraisal, int starCount) =>
        Assert.Equal(starCount, Global.GetGoodsPropStarCountByGoodsData(
        new GoodsData
        {
            Id = id,
            GoodsID = Sword,
            WhetherJianDing = appraisal,
            ExcellenceList = [new ExAttrData { AttrID = 3, AttrValue = 0.1 }, new ExAttrData { AttrID = 13, AttrValue = 20 }]
        }));

    [Fact]
    public void Preview_of_new_equipment_hides_random_attributes()
    {
        // In row 1 a single star has the weight 0 and can never be drawn, so the range is 2 to 3
        // and no number is fixed. Row 2 has one possible result, which makes its 2 stars fixed.
        AddXmlTable("StarRand",
            "<StarRand ID='1' Star='1,0|2,50|3,50' Class='3'/><StarRand ID='2' Star='2,100' Class='3'/>" +
            "<StarRand ID='3' Star='1,1' Class='3' TuiJian='1,9'/><StarRand ID='4' Star='' Class='3'/>");
        AddXmlTable("StarProperty",
            "<StarProperty ID='1' Class='3' StarNum='1' Max='1,5'/><StarProperty ID='2' Class='3' StarNum='2' Max='1,5|2,5|3,5'/>");
        var randomStars = ConfigeEquipUpStar.GetEquipStarRand(1)!;
        var fixedStars = ConfigeEquipUpStar.GetEquipStarRand(2)!;
        Assert.Equal((2, 3, 0, 2), (randomStars.MinAttr, randomStars.MaxAttr, randomStars.FixedAttrCount, fixedStars.FixedAttrCount));
        // The number is random, so one draw would prove little.
        Assert.All(Enumerable.Range(0, 20), _ => Assert.InRange(randomStars.RandomStarNum(), 2, 3));
        // Two fixed stars give two entries. The entry -1:-1 stands for an attribute that is not
        // known before the item is made.
        Assert.Equal("3:0.1 -1:-1", Text(ConfigeEquipUpStar.GetExcellencePropertysID(2)));
        Assert.Equal("3:0.1", Text(ConfigeEquipUpStar.GetExcellencePropertysID(3)));
        // Null means that there is nothing to preview: ID 0 has no row, row 4 has no stars, and
        // class 0 has no properties.
        Assert.Equal((null, null, null),
            (Text(ConfigeEquipUpStar.GetExcellencePropertysID(0)), Text(ConfigeEquipUpStar.GetExcellencePropertysID(4)),
            Text(ConfigeEquipUpStar.GetExcellencePropertysByClass(0, 2))));
        // ID 1 is listed for one star and for two, but is returned once.
        Assert.Equal([1, 2, 3], ConfigeEquipUpStar.GetStarProperyAttrID(3));

        // The invariant culture keeps the point in 0.1 on machines that write a comma. Null is
        // passed on, so a missing preview differs from an empty one.
        static string? Text(List<ExAttrData>? attributes) =>
            attributes == null ? null : string.Join(' ', attributes
                .Select(static attribute => FormattableString.Invariant($"{attribute.AttrID}:{attribute.AttrValue}")));
    }

    [Fact]
    public void Equipment_slot_and_random_attributes_follow_from_the_category()
    {
        // BagIndex selects between the two slots of a ring: 0 gives position 6 and 1 gives 7. The
        // potion has no slot and gets -1.
        Assert.Equal([2, 6, 7, -1], new[] { (Sword, 0), (Ring, 0), (Ring, 1), (Potion, 0) }.Select(static item =>
            Global.GetEquipPositionMySelf(new GoodsData { GoodsID = item.Item1, BagIndex = item.Item2 })));
        Assert.Equal((2, null), (ConfigEquipSlotInfo.Instance.GetEquipSlotVOByGridIndex(6)!.ID,
            ConfigEquipSlotInfo.Instance.GetEquipSlotVOByGridIndex(9)));
        // The rows differ only in JieJi. The sword has SuitID 2 and therefore gets row 2; the
        // potion has no slot to match a Part and gets null.
        AddXmlTable("RandProperty", "<Item ID='1' Part='2' JieJi='1' Quality='3'/><Item ID='2' Part='2' JieJi='2' Quality='3'/>");
        Assert.Equal((2, null), (ConfigeEquipUpStar.GetRandPropertyByGoodsData(new GoodsData { GoodsID = Sword })!.ID,
            ConfigeEquipUpStar.GetRandPropertyByGoodsData(new GoodsData { GoodsID = Potion })));
    }

    [Fact]
    public void Description_of_a_set_lists_bonuses_and_missing_pieces()
    {
        AddXmlTable("Lang", "<Lang ID='5018008' Content='[{0}]{1}:[{2}]{3}/{4}'/>");
        AddXmlTable("ExtProp",
            "<ExtProp ExtPropIndex='13' ExtPropIndexChineseNames='生命' ExtPropIndexPercents='-1'/>" +
            "<ExtProp ExtPropIndex='14' ExtPropIndexChineseNames='加成' ExtPropIndexPercents='1'/>");
        // A property consists of the number of pieces, the attribute and its value. PropertyUp
        // names category 7 twice, and the later value 2 counts. Money with three fields is invalid
        // and costs 0, while '1,200' costs 200.
        AddXmlTable("TaoZhuang",
            "<TaoZhuang ID='1' UpTao='0' Money='1,2,3' PropertyUp='7,1|7,2'/>" +
            "<TaoZhuang ID='2' UpTao='-1' Money='1,200' PropertyUp='7,1|7,2' TaoZhuangProps='2,13,100|2,14,0.5|4,13,300'/>");
        // Three pieces are worn. The bonus for two is reached and its count is capped at 2/2,
        // while the bonus for four shows 3/4 and is grey. Each block ends with a line break, hence
        // the empty last line.
        var lines = ConfigTaoZhuang.GetDesc(2, 3).Split(Environment.NewLine);
        Assert.Equal(["[A8896B]2:[5AAC46]2/2", "[A8896B]生命:[-]  [FFE19F]100[-]", "[A8896B]加成:[-]  [FFE19F]50%[-]",
            "", "[A8896B]4:[BB1F20]3/4", "[B5B3B0]生命:[-]  [B5B3B0]300[-]", ""], lines);
        // Both rows cover category 7. The first set is row 2, whose UpTao is -1, although it comes
        // later in the table.
        Assert.Equal((2, 2.0, 0, 200, ""),
            (ConfigTaoZhuang.GetFirstTaoZHuangByCategory(7)!.ID, ConfigTaoZhuang.GetTaoZHuangVO(1)!.PartInfoDic[7].PropertyUp,
            ConfigTaoZhuang.GetTaoZHuangVO(1)!.NeedCostNum, ConfigTaoZhuang.GetTaoZHuangVO(2)!.NeedCostNum, ConfigTaoZhuang.GetDesc(3, 1)));
        Assert.Equal((0, 1), (ConfigAttribute.GetAttributePercent()[13], ConfigAttribute.GetAttributePercent()[14]));
    }

    /// <summary>The sword can be used on map types 1 and 2 and on map 100, but never on type 5 or map 7.</summary>
    [Theory]
    [InlineData(Sword, 200, 1, true)]
    [InlineData(Sword, 100, 3, true)]
    [InlineData(Sword, 200, 3, false)]
    [InlineData(Sword, 100, 5, false)]
    [InlineData(Sword, 7, 1, false)]
    [InlineData(Ring, 7, 5, true)] // row without limits
    [InlineData(Potion, 7, 5, true)] // no row
    public void Use_of_an_item_is_limited_by_map_and_map_type(int itemID, int mapCode, int mapType, bool isValid)
    {
        // Denials win over permissions: type 5 is refused even on the allowed map 100, and map 7
        // even with the allowed type 1. Otherwise one match is enough, so map 100 accepts type 3,
        // which is not in the list of types.
        AddBinaryTable(new ListGoodsUseLimitVO(),
            "<GoodsUseLimit GoodsID='1' AllowMapTypes='1,2' AllowMapIDs='100' DenialMapTypes='5' DenialMapIDs='7' DenialTextID='8'/>" +
            "<GoodsUseLimit GoodsID='2'/>");
        AddBinaryTable(new ListMessageTextVO(), "<MessageText ID='8' Text='no'/>");
        Assert.Equal(isValid, ConfigGoodsUseLimit.IsValid(itemID, mapCode, mapType));
        Assert.Equal(!isValid, Super.goodsHintDict.ContainsKey("no"));
        // The check without a message allocates no memory.
        var allocatedBytes = GC.GetAllocatedBytesForCurrentThread();
        // IsValid has already queried the table above, so a first load is not measured here. The
        // counter covers this thread only, and tests on other threads do not disturb it.
        ConfigGoodsUseLimit.Allows(itemID, mapCode, mapType);
        Assert.Equal(allocatedBytes, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Hints_for_empty_slots_belong_to_the_first_set_by_default()
    {
        // Row 1 has no Tao and is therefore found as set 1. Row 2 has the same type and is reached
        // only through set 2.
        AddXmlTable("NoEquip", "<NoEquip ID='1' Type='6' Chong='1' Pos='2'/><NoEquip ID='2' Type='6' Tao='2'/>");
        Assert.Equal((1, 2, 1, null), (ConfigNoUseEquip.GetVOByType(6, 1)!.ID, ConfigNoUseEquip.GetVOByType(6, 2)!.ID,
            ConfigNoUseEquip.GetVOByChongPos(1, 2, 1)!.ID, ConfigNoUseEquip.GetVOByChongPos(1, 3, 1)));
    }
}
