/*
 * Checks how items are counted, cooled down, worn, stacked and upgraded, and how money and
 * experience are worked out. The constructor registers one small set of item rows and system
 * parameters, and the tests then place GoodsData built by Item into the leader's lists. The rules
 * in Global and UIGlobal join the two through GoodsID: category, occupation and cooldown come from
 * the row, while count, place and expiry come from the item.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class GoodsRuleTests : RuleStage
{
    /// <summary>
    /// These IDs must match the rows added in the constructor. The category there decides the
    /// behaviour, such as 11, 19 and 20 for the weapons.
    /// </summary>
    private const int Potion = 1, Elixir = 2, Sword = 11, Broadsword = 19, Fan = 20, Helmet = 30, Ring = 40, Fashion = 50;

    public GoodsRuleTests()
    {
        SetSystemParameters(("EquipStarMax", "10"), ("ZhuanShengExpXiShu", "1,2,4"));
        AddItemRows("ID='1' Categoriy='100' CDTime='30' PubCDTime='5' ShareGroupID='3'",
            "ID='2' Categoriy='100' CDTime='60' PubCDTime='5' ShareGroupID='3'", "ID='11' Categoriy='11' ToOccupation='0'",
            "ID='19' Categoriy='19' ToOccupation='2'", "ID='20' Categoriy='20' ToOccupation='-1'", "ID='30' Categoriy='0'",
            "ID='40' Categoriy='6'", "ID='50' Categoriy='261'");
        // Cooldowns are static, so one started by an earlier test would otherwise still be running
        // here.
        Global.GoodsCoolDownDict.Clear();
    }

    /// <summary>
    /// The database ID is goodsID * 10 + worn, so a worn potion has 11 and an unworn one 10. Two
    /// unworn items of one kind share an ID. An Endtime of 0 means that the item does not expire.
    /// </summary>
    private static GoodsData Item(int goodsID, int count = 1, int worn = 0, int until = 0) =>
        new() { Id = goodsID * 10 + worn, GoodsID = goodsID, GCount = count, Using = worn, Endtime = until };

    [Fact]
    public void Item_counts_include_all_places_except_expired_items()
    {
        var now = (int)Global.GetOffsetSecond(Noon);
        // An item whose end time equals now has expired, so the stack of 100 is left out, while
        // the one ending a second later counts.
        Leader.GoodsDataList = [Item(Potion, 3), Item(Potion, 4, worn: 1), Item(Potion, 100, until: now), Item(Potion, 5, until: now + 1)];
        Leader.GuardFragmentDataList = [Item(Potion, 20, until: 1)];
        Leader.HorseDataList = [Item(Potion, 30)];
        // Unworn potions are 3 + 5 = 8, and the worn 4 make 12. The total adds 20 fragments and 30
        // horse items to reach 62; the early Endtime of the fragments does not exclude them.
        Assert.Equal((8, 12, 62), (Global.GetTotalGoodsCountByID(Potion, false, 0), Global.GetTotalGoodsCountByID(Potion, true, 0),
            Global.GetTotalGoodsCount(Potion)));
        var counts = Global.GetTotalGoodsCountDict(countUsing: false, byStar: false);
        Assert.Equal((8, 0, 0), (Global.GetTotalGoodsCount(Potion, 0, counts), Global.GetTotalGoodsCount(Potion, 99, counts),
            Global.GetTotalGoodsCount(Sword, 0, counts)));
        // Both lists hold an item with ID 10, so the list passed in decides which object is
        // returned. Without one, the first match in GoodsDataList is taken.
        Assert.Same(Leader.HorseDataList[0], Global.GetGoodsDataByDbID(Potion * 10, Leader.HorseDataList));
        Assert.Same(Leader.GoodsDataList[0], Global.GetGoodsDataByDbID(Potion * 10));
        Assert.Equal([Leader.GoodsDataList[1]], Global.GetUsingGoodsDataList()!.Values);
    }

    /// <summary>
    /// Shortening starts at 10000 and leaves negative amounts alone. This is not plain rounding to
    /// one decimal: 10050 loses the decimal, 10100 keeps a zero, and 19950 becomes a whole 2.
    /// </summary>
    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(10000, "1万")]
    [InlineData(10050, "1万")]
    [InlineData(10100, "1.0万")]
    [InlineData(12345, "1.2万")]
    [InlineData(19950, "2万")]
    [InlineData(-20000, "-20000")]
    public void Large_amounts_are_shortened_by_ten_thousands(long sum, string text) => Assert.Equal(text, Global.ConvertToValue(sum));

    /// <summary>
    /// Digits are cut, not rounded: 999999 gives 999.9K, where rounding would give 1000K. The last
    /// case exceeds the range of int, so the sum has to be a long.
    /// </summary>
    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(10000, "10K")]
    [InlineData(999999, "999.9K")]
    [InlineData(150000000, "150M")]
    [InlineData(2300000000, "2.3B")]
    public void Large_amounts_are_shortened_by_thousands_in_other_languages(long sum, string text)
    {
        // A dictionary that is not null, even an empty one, selects the notation by thousands. It
        // is static, so it is set back to null below for the tests that expect the other notation.
        Global.LangDict = [];
        Assert.Equal((text, text), (Global.ConvertToValue(sum), UIHelper.GetStringDecimal(sum)));
        Global.LangDict = null;
    }

    [Fact]
    public void Each_kind_of_money_is_read_from_its_own_field()
    {
        Leader.Money1 = 9;
        Leader.Gold = 50;
        Leader.UserMoney = 60;
        Leader.RoleCommonUseIntPamams[36] = 4;
        Leader.MoneyData![10022] = 7;
        // The type stands on both sides of the assertion only so that a failure names the money
        // concerned.
        foreach (var (type, amount) in new[]
        {
            (MoneyTypes.YinLiang, 9), (MoneyTypes.BindYuanBao, 50), (MoneyTypes.YuanBao, 60), (MoneyTypes.ShenLi, 4),
            (MoneyTypes.SVXinMoShui, 7),
            (MoneyTypes.ShengWang, -1), (MoneyTypes.JingJiDian, 0),
        })
            Assert.Equal((type, amount), (type, Global.GetMoneyValueByType(type)));
        // Bound money may be topped up with the unbound kind: 50 + 60 covers 100. It does not work
        // the other way round, so YuanBao alone fails with 60.
        Assert.Equal((true, false, true),
            (Global.IsEnoughForMoneyType(MoneyTypes.BindYuanBao, 100), Global.IsEnoughForMoneyType(MoneyTypes.YuanBao, 100),
            Global.IsEnoughForMoneyType(MoneyTypes.JingJiDian, 100)));
    }

    [Fact]
    public void Item_groups_share_a_cooldown_that_never_shortens_a_longer_one()
    {
        Leader.GoodsDataList = [Item(Potion), Item(Elixir), Item(Sword)];
        var calls = 0;
        // Kept in a variable because the event is static and the same delegate is needed to
        // unsubscribe.
        EventHandler onCooldown = (_, _) => calls++;
        Global.NotifyGoodsAddCoolDown += onCooldown;
        Global.AddGoodsCoolDown(Potion);
        // The used potion gets its own 30 seconds, the other member of group 3 gets the shared 5,
        // and the sword outside the group gets none.
        Assert.Equal((30000, 5000, false),
            (Global.GetGoodsCooldown(Potion)!.CDTicks, Global.GetGoodsCooldown(Elixir)!.CDTicks, Global.GoodsCoolDown(Sword)));
        // After 6 seconds the shared 5 are over for the elixir, but the potion still has 24 to go.
        SetClock(Noon.AddSeconds(6));
        Assert.Equal((true, false), (Global.GoodsCoolDown(Potion), Global.GoodsCoolDown(Elixir)));
        Global.AddGoodsCoolDown(Elixir);
        // Using the elixir would give the potion 5 new seconds, ending before its remaining 24, so
        // the longer cooldown stays in place.
        Assert.Equal(30000, Global.GetGoodsCooldown(Potion)!.CDTicks);
        Global.NotifyGoodsAddCoolDown -= onCooldown;
        // The event is raised once per use, not once for each item of the group.
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Weapon_state_depends_on_the_first_weapon()
    {
        // Fashion is second in its ID list and 20 is second in the category list. It is therefore
        // expected to act like Fan, which has category 20.
        ConfigShiZhuang.getShiZhuangDataDic()[1] = new ShiZhuangVO { ID = 1, GoodsIDList = [49, Fashion], Categoriy = "17,20" };
        // Items that are no weapons are skipped, and without a weapon the state is D. Order
        // matters: Fan before Sword gives Sh, but Broadsword before Fan gives D.
        foreach (var (worn, state) in new (int[], WeaponStates)[]
        {
            ([], WeaponStates.D), ([Helmet], WeaponStates.D), ([Helmet, Sword], WeaponStates.J), ([Broadsword, Fan], WeaponStates.D),
            ([Fan, Sword], WeaponStates.Sh), ([Fashion, Sword], WeaponStates.Sh),
        })
            Assert.Equal(state, Global.CalcWeaponState([.. worn.Select(static id => Item(id))]));
    }

    [Fact]
    public void Equipment_of_a_learnt_occupation_needs_its_feature()
    {
        Leader.ViceOccData = new ViceOcc { OriginalOcc = 1, ViceOcc1 = 0, ViceOcc2 = 2 };
        var openFunction = 0;
        // The function captures openFunction itself, so changing the variable in the loop changes
        // the answer without linking again.
        TunnelManager.Instance.Link(10011, data => TunnelData.Make(data.Read<int>() == openFunction));
        // Function 10301 opens the items of ViceOcc1 (0, the sword) and 10302 those of ViceOcc2
        // (2, the broadsword). The fan has occupation -1 and needs neither.
        foreach (var (function, sword, broadsword) in new[] { (0, false, false), (10301, true, false), (10302, false, true) })
        {
            openFunction = function;
            Assert.Equal((sword, broadsword, true), (CanWear(Sword), CanWear(Broadsword), CanWear(Fan)));
        }

        static bool CanWear(int id) => Global.CanUseEquip(ConfigGoods.GetGoodsXmlNodeByID(id)!, false);
    }

    [Fact]
    public void Empty_stacks_count_for_a_full_bag_but_not_for_its_free_places()
    {
        Leader.BagNum = 2;
        Leader.GoodsDataList = [Item(Potion), Item(Elixir, 0), Item(Sword, worn: 1)];
        // The potion and the empty elixir stack fill both places, while the worn sword takes none.
        // The free places leave out the empty stack: 2 - 1 = 1.
        Assert.Equal((true, 1), (Global.IsBagFull(), Global.GetBaoGuoSpaceCount()));
        // Another potion fits into the bag if its stack can hold more than one.
        foreach (var size in new[] { 1, 2 })
        {
            ConfigGoods.GetGoodsXmlNodeByID(Potion)!.GridNum = size;
            Assert.Equal((size > 1, false), (Global.CanStackInBag(Potion), Global.CanStackInBag(Sword)));
        }
        // Items in the warehouse need no place in the bag and cannot be used from here.
        Leader.GoodsDataList[0].Site = 1;
        // With the potion at Site 1 only the empty stack is left, so the bag is not full and both
        // places are free.
        Assert.Equal((false, 2, 0), (Global.IsBagFull(), Global.GetBaoGuoSpaceCount(), Global.GetTotalGoodsCount(Potion)));
        // A null list is treated as an empty bag.
        Leader.GoodsDataList = null;
        Assert.Equal((false, 2), (Global.IsBagFull(), Global.GetBaoGuoSpaceCount()));
    }

    /// <summary>
    /// Category 11 belongs to slot 0. Category 6 has two slots, and BagIndex tells them apart: 3
    /// for index 0 and 8 for index 1. Fashion has no slot, so null is returned and shown as -1.
    /// </summary>
    [Theory]
    [InlineData(Sword, 0, 0)]
    [InlineData(Ring, 0, 3)]
    [InlineData(Ring, 1, 8)]
    [InlineData(Fashion, 0, -1)]
    public void Upgrades_belong_to_the_equipment_slot(int goodsID, int bagIndex, int part)
    {
        var parts = Enumerable.Range(0, 10).ToDictionary(static part => part, static part => new RoleEquipData { nCategory = part });
        var worn = new GoodsData { GoodsID = goodsID, BagIndex = bagIndex };
        Assert.Equal(part, UIGlobal.GetRoleEquipDataByEquipType(worn, parts)?.nCategory ?? -1);
    }

    /// <summary>
    /// The rebirth count is an index into the factors 1, 2, 4 and is kept within the list: -1 uses
    /// the first (5 * 1), 1 the second (5 * 2), and 9 the last (5 * 4).
    /// </summary>
    [Theory]
    [InlineData(-1, 5)]
    [InlineData(1, 10)]
    [InlineData(9, 20)]
    public void Rebirths_multiply_experience(int rebirths, long experience)
    {
        Leader.ChangeLifeCount = rebirths;
        Assert.Equal(experience, Global.GetExpMultiByZhuanShengExpXiShu(5));
    }
}
