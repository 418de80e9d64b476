/*
 * Checks the config classes for recipes, guilds, training, monster limits, effect icons, auctions,
 * events and prices against small tables. Tests add their rows first, set the state of Leader
 * where a rule depends on it, and then query the config class. Several tables hold broken or
 * duplicate rows on purpose, and the expected values show which row or field counts. Tables of the
 * isolated bundle go through AddIsolatedTable, which rebuilds that bundle; the other table helpers
 * are inherited from RuleStage.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Tables of crafting, guilds, dungeons and events.</summary>
public sealed class ActivityTableTests : RuleStage
{
    [Fact]
    public void Recipes_are_found_by_material_despite_an_invalid_row()
    {
        // This table must be added before GoodsMergeItems, because AddIsolatedTable carries only
        // GoodsMergeType over into the new bundle.
        AddIsolatedTable("GoodsMergeType", "<Type ID='1' SystemOpenID='50'/><Type ID='2'/>");
        // The material 1002 has two fields instead of four and is dropped, while 1001 of the same
        // row remains. Row 2 names a merge type 7 that has no row, so it adds no second recipe for
        // 1001.
        AddIsolatedTable("GoodsMergeItems",
            "<Item ID='1' MergeType='1' NewGoodsID='9' OrigGoodsIDs='1001,2,0,0|1002,1' Level='3'/>" +
            "<Item ID='2' MergeType='7' OrigGoodsIDs='1001,1,0,0'/>");
        // Row 1 has unreadable goods and must not keep row 2 from loading. In row 2 the second
        // main item has no count, so GoodsMainID1 is expected to be -1.
        AddBinaryTable(new ListGoodsMergeItems2VO(),
            "<Item ID='1' MergeType='2' NewGoodsID='' GoodsBasic='x'/>" +
            "<Item ID='2' MergeType='2' NewGoodsID='9,1' GoodsMain='5,2,1|6' GoodsBasic='500,3|500,4' GoodsSub='600,1' " +
            "Level='1,20|2,30'/>");
        var recipesByMaterial = Assert.Single(ConfigHeCheng.GetHeChengCheckTipDic());
        // The level '3' is a single number and not a range, so the recipe gets the open limits 0
        // and 999.
        Assert.Equal((1001, 1, 0, 999),
            (recipesByMaterial.Key, Assert.Single(recipesByMaterial.Value).heChengVO.ID, recipesByMaterial.Value[0].heChengVO.MinLevel,
                recipesByMaterial.Value[0].heChengVO.MaxLevel));
        Assert.Equal((null, true), (ConfigHeCheng.GetHeChengVOByOriginGoodsId(1002), ConfigHeCheng.systemOpen.ContainsKey(50)));

        var recipes = ConfigGoodsMergeItems2.Instance;
        // The level '1,20|2,30' is a lower and an upper bound, each made of rebirths and level:
        // the minimum has 1 rebirth and the maximum has level 30.
        var recipe = recipes.GetGoodsMergeItems2VODataById(2)!;
        Assert.Equal((9, 5, 2, -1, 3, 1, 30), (recipe.GoodsNewID, recipe.GoodsMainID, recipe.GoodsMainNum,
            recipe.GoodsMainID1, recipe.dicGoodsBasic[500], recipe.minZhuansheng, recipe.maxLevel));
        // Goods 500 is a basic material and leads to its recipe and type. Goods 600 is only a sub
        // material: it counts as a material, but the search by type does not find it.
        Assert.True(recipes.IsHeChengGoodsByType(2, 500, out var type, out var list));
        Assert.Equal((2, recipe), (type!.ID, Assert.Single(list!)));
        Assert.Equal((false, true), (recipes.IsHeChengGoodsByType(2, 600, out _, out _), recipes.GetIsCaiLiao(600)));
    }

    [Theory]
    [InlineData(7, 3, 0.5)] // The table ends at a difference of 2.
    [InlineData(4, 3, 0.8)]
    [InlineData(2, 6, 0.3)] // Transfers to a higher rank have a single ratio.
    public void Ratio_of_a_skill_transfer_depends_on_the_guild_ranks(int ownRank, int otherRank, double ratio)
    {
        // The first parameter serves transfers to a higher rank, where only its first value 0.3 is
        // used. The second is indexed by the rank difference: 4 to 3 gives index 1 and 0.8, and 7
        // to 3 would be index 4, so the last value 0.5 is taken.
        AddXmlTable("XueMengInfo",
            "<Param Name='ChuanGongXiShu1' Value='0.3|0.1'/><Param Name='ChuanGongXiShu2' Value='1|0.8|0.5'/>" +
            "<Param Name='XmFuBenID' Value='77'/><Param Name='HhZiJin' Value='5,6'/><Param Name='ChuanGongPinLv' Value='9'/>" +
            "<Param Name='XmRiMuBiaoJiangLi2' Value='x'/>");
        Assert.Equal((ratio, otherRank < ownRank ? 4 : 6),
            (XueMengInfoConfig.GetTransmitRadio(ownRank, otherRank), XueMengInfoConfig.GetTransmitDir(ownRank, otherRank)));
        // The level is a zero-based index into '5,6': level 1 gives 6, and level 2 is past the end
        // and gives -1.
        Assert.Equal((true, 6, -1, -1, "x"), (XueMengInfoConfig.IsInDungeons(77), XueMengInfoConfig.GetHhZiJinByLevel(1),
            XueMengInfoConfig.GetHhZiJinByLevel(2), XueMengInfoConfig.GetZhanglaoMax(),
                XueMengInfoConfig.GetXueMengDailyTaskXmRiMuBiaoJiangLi("XmRiMuBiaoJiangLi2")));
    }

    [Theory]
    [InlineData(5, 3, FamilyAffairs.YuYin, true)]
    [InlineData(5, 3, FamilyAffairs.GaiMing, false)]
    [InlineData(5, 3, (FamilyAffairs)18, false)]
    [InlineData(5, 2, FamilyAffairs.YuYin, false)] // unknown rank
    [InlineData(0, 3, FamilyAffairs.YuYin, false)] // no guild
    public void Guild_rank_has_the_permissions_of_its_row(int guildID, int rank, FamilyAffairs permission, bool isAllowed)
    {
        // Only rank 3 has a row, so rank 2 is refused everything. A permission needs the value 1
        // in its column, and a player whose guild ID is 0 is refused before the row can help him.
        AddBinaryTable(new ListHhQuanXianVO(), "<HhQuanXian JobType='3' YuYin='1' GaiMing='0'/>");
        Assert.Equal(isAllowed, ConfigHhQuanXian.Instance.HasPowerToManage(permission,
            new RoleData { HangHuiID = guildID, BHZhiWu = rank }));
    }

    [Theory]
    [InlineData(1, 1, 1500, false, 0)]
    [InlineData(2, 2, 1000, false, 0)]
    [InlineData(2, 3, 1000, true, 1)] // The highest speed causes a message.
    public void Training_room_offers_higher_speeds_until_the_highest(int rebirths, int speed, int maxExperience, bool isFastest,
        int hintCount)
    {
        // With one rebirth the 1000 experience is multiplied by 1.5. For two rebirths there is no
        // factor, so 1000 stays as it is.
        AddBinaryTable(new ListTrainingRoomVO(),
            "<TrainingRoom ID='8' JingYan='1000' ZhuanShengXiShu='1,1.5' JiaSuBeiShu='2,1,100||3,1,200' VIPJiaSu='4,5,6' " +
            "RewardPreView='1'/>");
        AddXmlTable("Lang", "<Lang ID='6015006' Content='fastest'/>");
        Leader.ChangeLifeCount = rebirths;
        Leader.NeiGongTaskData = new Protocol_TrainRoom_GetInfo { Multiple = speed };
        Assert.Equal((8, maxExperience, isFastest),
            (ConfigNeiGongTask.GetLianGongFangMapCode(), ConfigNeiGongTask.GetLianGongFangMaxJingYan(), ConfigNeiGongTask.IsJiaShuMax()));
        // The empty second entry of JiaSuBeiShu is left out, but the third keeps its position and
        // is therefore paired with the third VIPJiaSu value, 6, not with 5.
        Assert.Equal([4, 6], ConfigNeiGongTask.GetNeiGongTaskVO()!.JiaSuBeiShuLimitList.Select(static step => step.TeQuanID));
        // The click is tried only at the highest speed, where it must add exactly one hint; in the
        // other cases the hint count has to remain 0.
        if (isFastest)
            ConfigNeiGongTask.LianGongFangJiaSuOnClick();
        Assert.Equal(hintCount, Super.goodsHintDict.Count);
    }

    /// <summary>The player has fights left against monster 102, but not against 101 and 201. The others have no limit.</summary>
    [Fact]
    public void Monster_cannot_be_fought_after_its_limit_is_reached()
    {
        // Monster 101 is listed twice in one group, which must not break the loading of the table.
        // Monster 103 appears in no row and is therefore unlimited.
        AddBinaryTable(new ListActivityFatigueVO(),
            "<ActivityFatigue ID='1' MonsterGroup='101,101'/><ActivityFatigue ID='2' MonsterGroup='102'/>");
        // An empty BossID and the unreadable 'x' are skipped, so 201 is still found. Row 3 lacks
        // GongJiKaiGuan, which leaves 202 without a limit.
        AddBinaryTable(new ListPMDiaoLuoCiShuVO(),
            "<PaiMing ID='1' BossID='' GongJiKaiGuan='1'/><PaiMing ID='2' BossID='201,x' GongJiKaiGuan='1'/>" +
            "<PaiMing ID='3' BossID='202'/>");
        // Before the leader has any fatigue data, a monster with a row counts as exhausted. The
        // entry added next under key 2, the ID of its row, has 3 left and frees monster 102.
        Assert.False(ConfigActivityFatigue.Instance.CanActivityFatigueDiaLuoMonster(102));
        Leader.FatiGueInfoDic = new() { [2] = new FatiGueInfo { Value = 3 } };
        Assert.Equal([false, true, true], new[] { 101, 102, 103 }.Select(ConfigActivityFatigue.Instance.CanActivityFatigueDiaLuoMonster));
        Assert.Equal([false, true, true], new[] { 201, 202, 203 }.Select(ConfigPMDiaoLuoCiShu.Instance.CanAttackPmDiaLuoMonster));
        // The remaining count is kept under the ID of the row, not of the monster: row 2 holds
        // boss 201.
        Leader.GetRankDropData(2).CurrentV = 1;
        Assert.True(ConfigPMDiaoLuoCiShu.Instance.CanAttackPmDiaLuoMonster(201));
    }

    [Fact]
    public void Icon_of_two_effects_is_shown_once_until_both_have_ended()
    {
        // Types 9 and 5 share the icon 'b', so the icon may only vanish when neither effect is
        // running.
        AddBinaryTable(new ListJingYuanXiaoGuoIconVO(),
            "<Icon XiaoGuoType='9' Icon='b'/><Icon XiaoGuoType='4' Icon='a'/><Icon XiaoGuoType='5' Icon='b'/>");
        var icons = ConfigJingYuanXiaoGuoIcon.Instance;
        var monster = new GSprite();
        var data = new MonsterData();
        var now = Global.GetCorrectLocalTime();
        // Effect 4 comes twice and replaces its earlier entry, so three buffs remain. The monster
        // shows each icon once, while the data lists one icon for each buff, hence 'b' twice.
        foreach (var buff in new[] { 9, 4, 5, 4 })
            icons.UpdateMonsterBufferXiaoGuoType(monster, data, new MonsterBFMini { BufferID = buff, StartTime = now, BufferSecs = 5 });
        Assert.Equal("a b|a b b|3",
            $"{string.Join(' ', monster.JingMaiIDs)}|{string.Join(' ', icons.GetMonsterBufferXiaoGuoType(data).Order())}|" +
            $"{data.MBuff!.Count}");
        // Start times are in milliseconds and durations in seconds: a buff of 5 seconds that
        // started 5000 ms ago has just ended. Updating with it removes effect 4 and its icon 'a'.
        icons.UpdateMonsterBufferXiaoGuoType(monster, data, new MonsterBFMini { BufferID = 4, StartTime = now - 5000, BufferSecs = 5 });
        Assert.Equal(("b", 2), (Assert.Single(monster.JingMaiIDs), data.MBuff.Count));
        icons.UpdateMonsterBufferXiaoGuoType(monster, data, new MonsterBFMini { BufferID = 5, StartTime = now - 5000, BufferSecs = 5 });
        Assert.Equal("b", Assert.Single(monster.JingMaiIDs)); // Effect 9 has the same icon and goes on.
    }

    [Fact]
    public void Duplicate_auction_rows_have_one_valid_row()
    {
        // Two rows share the lowest Parameter1, 3, and the one at index 2 is the minimum that is
        // returned.
        AddXmlTable("AuctionDrop",
            "<AuctionDrop Event='1' Parameter1='5'/><AuctionDrop Event='1' Parameter1='3'/><AuctionDrop Event='1' Parameter1='3'/>");
        // Here the first of two rows with the same event and monster wins, so the name is 'a' and
        // the auction is open. The text '/n' in a description becomes a line break.
        AddXmlTable("AuctionHouse",
            "<AuctionHouse Event='1' MonstersID='9' Name='a' IsOpen='1'/><AuctionHouse Event='1' MonstersID='9' Name='b'/>" +
            "<AuctionHouse Event='2' MonstersID='3' Describe='a/nb'/>");
        Assert.Same(AuctionHouseDungeonsConfig.GetDatas()[1][2], AuctionHouseDungeonsConfig.GetMinData(1));
        Assert.Equal(("a", true, "a\r\nb", null),
            (AuctionHouseAwardConfig.GetData(1, 9)!.Name, AuctionHouseAwardConfig.GetAuctionIsOpen(1, 9),
            AuctionHouseAwardConfig.GetData(2)!.Desc, AuctionHouseAwardConfig.GetData(3)));
    }

    /// <summary>A mistake in the table of a seasonal event must not prevent a login.</summary>
    [Fact]
    public void Invalid_collection_row_is_ignored()
    {
        // The award of row 1 has two fields instead of three, so the whole row is left out. Row 2
        // then stands at index 0, and the count 6 comes from its second award.
        AddBinaryTable(new ListXinFuShouJiVO(),
            "<XinFuShouJi ID='1' ShouJiAward='1,2' DuiHuanAward='3,4,0' BeginDay='1' EndDay='9'/>" +
            "<XinFuShouJi ID='2' ShouJiAward='1,2,0|5,6,1' DuiHuanAward='3,4,0' BeginDay='1' EndDay='9'/>");
        Leader.KaiFuStartDay = "2026-03-04";
        Assert.Equal((2, 6), (Assert.Single(ConfigXinFuShouJi.Instance.GetAllShouJiData()).ID,
            ConfigXinFuShouJi.Instance.datas[0].needGoods[1].needCount));
    }

    [Fact]
    public void Invalid_table_from_the_server_does_not_replace_the_previous_one()
    {
        // The discount '11' lacks two fields and is dropped, which leaves one entry with 0.9.
        ConfigTouGouJuHui.PreloadTuanGouJuHuiConfigData(1,
            "<A><Activities XianGou='5' ZeKou='1,10,0.9|11' ShuaXin='3,4'/><GiftList Description='d'/></A>");
        // Neither cut-off XML nor plain text may raise an error or change the stored version, so
        // the offer read below is still that of version 1.
        ConfigTouGouJuHui.PreloadTuanGouJuHuiConfigData(2, "<A b");
        ConfigTouGouJuHui.PreloadTuanGouJuHuiConfigData(3, "sorry");
        var offer = ConfigTouGouJuHui.GetTuanGouJuHuiVO()!;
        Assert.Equal((1, 0.9f, (3, 4), "d"), (offer.version, Assert.Single(offer.ZheKouList).Percent, offer.ShuaXin[0], offer.Description));
        // A readable table replaces the old one even if it has no activities: the version moves to
        // 4 and the discount list is empty, not null.
        ConfigTouGouJuHui.PreloadTuanGouJuHuiConfigData(4, "<A><GiftList/></A>");
        Assert.Equal((4, 0), (ConfigTouGouJuHui.GetTuanGouJuHuiVO()!.version, ConfigTouGouJuHui.GetTuanGouJuHuiVO()!.ZheKouList.Count));
        AddXmlTable("ChongZhiFanLi", "<JingLing ChongZhiJinE='1,2' HuoDongKaiQi='soon'/>");
        // Text from the server takes precedence over the local table while it can be read. With
        // 'sorry' the result is the local '1', not the '7' read before.
        Assert.Equal("7", ConfigChongXiaoFanLi.GetChongXiaoFanLi("<A><JingLing ChongZhiJinE='7'/></A>")!.ChongZhiJinE[0]);
        Assert.Equal(("1", "soon"), (ConfigChongXiaoFanLi.GetChongXiaoFanLi("sorry")!.ChongZhiJinE[0],
            ConfigChongXiaoFanLi.GetChongXiaoFanLiVO()!.HuoDongKaiQi));
    }

    [Theory]
    [InlineData("desktop", 12, "6")]
    [InlineData("desktop", 12, "abc.pay", true)]
    [InlineData("other", 0, "")]
    public void Prices_are_those_of_the_current_edition(string edition, int price, string product, bool hasOwnIds = false)
    {
        if (hasOwnIds) Edition.Current.Features.Add(ChannelFeature.OwnProductIds);
        // Two types share the edition but only the second has prices, so the lookup must not stop
        // at the first. Without OwnProductIds the product is the row ID as text, with it the
        // productId column. An edition without a matching type gives 0 and an empty text.
        AddXmlTable("OB_ChongZhi",
            $"<Type TypeID='{edition}' BundleID='2'/>" +
            $"<Type TypeID='{edition}' BundleID='1'><ChongZhi ID='6' RMB='12' productId='abc.pay'/></Type>");
        Assert.Equal((price, product), (ConfigChongZhi.GetRMBByID(6), ConfigChongZhi.GetProductIdByID(6)));
        // The feature was added to the shared current edition, so a new one takes its place.
        Edition.Current = new Edition();
    }

    /// <summary>
    /// Adds a table to the isolated bundle. The bundle is written anew as a whole, so
    /// GoodsMergeType is first read from the old one, if it is there, and written again with the
    /// new table. Other tables added earlier are not carried over.
    /// </summary>
    private static void AddIsolatedTable(string table, string rows)
    {
        var files = AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME)?.Load<TextAsset>("GoodsMergeType") is { } loaded
            ? new[] { ("GoodsMergeType.xml", loaded.Bytes) }
            : [];
        // The old bundle has to go only after its bytes were read, and before the new one is
        // registered under the same name.
        AssetBundleManager.RemoveAssetBundle(Consts.ISOLATE_RES_NAME);
        AssetBundleManager.AddAssetBundle(Consts.ISOLATE_RES_NAME,
            Bundle.Open(BundleWriter.Write([.. files, (table + ".xml", System.Text.Encoding.UTF8.GetBytes($"<Rows>{rows}</Rows>"))]),
                "isolated")!);
    }
}
