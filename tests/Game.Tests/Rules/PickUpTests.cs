/*
 * Checks the filters that decide which items are picked up or recycled, and the settings for
 * automatic fighting. The constructor registers the same option rows for both filter tables, and
 * LocalAutoFightData offers the resulting sets by pick-up type. An item passes only if the
 * switches for its own properties are on. Changes made by the player are also written to
 * SettingsStore under keys that belong to the character.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Filters for picking up and recycling items.</summary>
public sealed class PickUpTests : RuleStage
{
    private const int Warriors = 0, Mages = 1, Appraised = 1;

    /// <summary>
    /// PickUpType selects the filter set 1 and SuitID the grade switch 6, which the option rows
    /// leave off by default.
    /// </summary>
    private static readonly GoodVO Armour = new() { ID = 5, PickUpType = 1, ToOccupation = Warriors, SuitID = 6 };

    private readonly LocalAutoFightData _settings;

    public PickUpTests()
    {
        // Type 2 rows are stars and type 3 rows are grades, with the value in CanShu. MoRen is the
        // default, so star 1 and grade 5 start on, and star 2 and grade 6 start off.
        const string Options = "<ShaiXuan ID='1' PickUp='1' Type='1' CanShu='1' MoRen='1'/>"
            + "<ShaiXuan ID='2' PickUp='1' Type='2' CanShu='1' MoRen='1'/>"
            + "<ShaiXuan ID='3' PickUp='1' Type='2' CanShu='2' MoRen='0'/>"
            + "<ShaiXuan ID='4' PickUp='1' Type='3' CanShu='5' MoRen='1'/>"
            + "<ShaiXuan ID='5' PickUp='1' Type='3' CanShu='6' MoRen='0'/>";
        AddBinaryTable(new ListZiDongShiQuShaiXuanVO(), Options);
        AddBinaryTable(new ListZiDongHuiShouShaiXuanVO(), Options);
        // Created after the tables, because its filter sets take their entries and defaults from
        // them.
        _settings = new LocalAutoFightData();
    }

    [Fact]
    public void Star_filters_exist_for_each_grade()
    {
        var set = new SVSettingData(1);
        set.Init(HuiShouSettingType.NewShiQuEquip);
        // The newer setting combines grade and star as grade * 100 + star, so grades 5 and 6 with
        // stars 1 and 2 give four keys.
        Assert.Equal([501, 502, 601, 602], set.starDic.Keys.Order());
        Assert.Equal((true, false, true, false), (set.starDic[501], set.starDic[502], set.jieDic[5], set.jieDic[6]));
        set = new SVSettingData(1);
        set.Init(HuiShouSettingType.ShiQuEquip);
        // The older setting has one switch per star, valid for every grade.
        Assert.Equal([1, 2], set.starDic.Keys.Order());
    }

    [Fact]
    public void Item_is_picked_up_or_recycled_only_if_all_its_filters_are_on()
    {
        var pack = new GGoodsPack { WhetherJianDing = Appraised };
        // Only the grade switch stands in the way here, as the occupation is on by default.
        // Turning on grade 6 lets the item pass, and turning off its occupation rejects it again.
        Assert.False(_settings.GetIsPickUpData(pack, Armour)); // the filter for its grade is off
        var set = _settings.ShiQuEquipDataDic[1];
        Assert.True(set.occDic[Warriors]);
        set.jieDic[6] = true;
        Assert.True(_settings.GetIsPickUpData(pack, Armour));
        set.occDic[Warriors] = false;
        Assert.False(_settings.GetIsPickUpData(pack, Armour));

        var recycled = _settings.ZiDongHuiShouDataDic;
        Assert.False(_settings.GetIsHuiShouData(new GoodsData(), Armour, recycled, (int)HuiShouSettingType.SystemSetting));
        (recycled[1].occDic[Warriors], recycled[1].jieDic[6]) = (true, true);
        Assert.True(_settings.GetIsHuiShouData(new GoodsData(), Armour, recycled, (int)HuiShouSettingType.SystemSetting));
        // An appraised item is not recycled even with the same switches on.
        Assert.False(_settings.GetIsHuiShouData(new GoodsData { WhetherJianDing = Appraised }, Armour, recycled,
            (int)HuiShouSettingType.SystemSetting));
        // Type 9 has no filter set; the answer must be false, not an exception.
        Assert.False(_settings.GetIsHuiShouData(new GoodsData(), new GoodVO { PickUpType = 9 }, recycled,
            (int)HuiShouSettingType.SystemSetting));
    }

    [Fact]
    public void Filter_changes_of_the_player_are_stored_for_the_character()
    {
        // A change made by the program must not mark the settings as changed; only the second
        // call, made for the player, does.
        _settings.SetIsSelectByNewShiQuEquipDic(3, 1, 1, Mages, 0, false, isPlayerChange: false);
        Assert.Equal(0, _settings.IsChangeZBSQ);
        _settings.SetIsSelectByNewShiQuEquipDic(3, 1, 1, Mages, 0, false, isPlayerChange: true);
        // Only the flag of this group is raised, not the one ending in CW. The stored key starts
        // with 7, which keeps the choices of different characters apart.
        Assert.Equal((1, 0, 1), (_settings.IsChangeZBSQ, _settings.IsChangeZBSQ_CW, SettingsStore.GetInt("7ZBSQ")));
        Assert.True(_settings.GetSystemSet(40, "x"));
        _settings.SetSystemSet(40, "x");
        // A setting that was never stored counts as on. The stored 1 therefore means off.
        Assert.Equal((false, 1), (_settings.GetSystemSet(40, "x"), SettingsStore.GetInt("7x40")));
    }

    [Fact]
    public void Auto_fight_in_a_dungeon_ignores_its_radius_and_filters()
    {
        SetSystemParameters(("GuaJiDiTu", "300"));
        _settings.FightRadius = 25;
        _settings.DontAttackBigBoss = true;
        Assert.Equal((25, true), (_settings.GetFightRadius(), _settings.GetDontAttack(2)));
        // Registering the current map as a dungeon replaces the chosen radius of 25 with the
        // configured 300 and lifts the ban on attacking.
        ConfigFuBenMap.FuBenMapVODict[Leader.MapCode] = new FuBenMapVO();
        Assert.Equal((300, false), (_settings.GetFightRadius(), _settings.GetDontAttack(2)));
        // The dictionary is static; left filled, it would make this map a dungeon for later tests
        // too.
        ConfigFuBenMap.FuBenMapVODict.Clear();
    }
}
