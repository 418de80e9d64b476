/*
 * Tests the logic that data records have beyond their fields: applying changes, copying,
 * converting, merging, sorting and looking up. Each test builds small records in memory and checks
 * the results directly. The exception is the static GameConfigs.Context, which one test sets and
 * clears again. Several copy tests alter one side afterwards to show that the two do not share
 * objects.
 */
using Server.Data;
using Xunit;

namespace Dawnmere.Protocol.Tests.Records;

/// <summary>Methods of records.</summary>
public class RecordMethodTests
{
    [Fact]
    public void Companion_applies_changed_values()
    {
        var hero = new HeroData { BDSkills = "101,abc,,205", PosX = 1, LifeV = 500 };
        // Entries that are not numbers, here abc and the empty one, are skipped. The parsed list
        // is kept between reads, so the next line gets the same object twice.
        Assert.Equal([101, 205], hero.BDSkillIDs);
        Assert.Same(hero.BDSkillIDs, hero.BDSkillIDs);
        Assert.Equal(0, hero.ConvertToMini(7, "owner").LifeV);

        var change = new SC_HeroDataChg(7);
        change.SetAttr(HeroFieldsConsts.PosY, 3);
        // A second value for the same field replaces the first, so PosY becomes 4.
        change.SetAttr(HeroFieldsConsts.PosY, 4);
        change.SetAttr(HeroFieldsConsts.LifePer, 9);
        // BDSkills takes only text, so this number is ignored and the old skills remain.
        change.SetAttr(HeroFieldsConsts.BDSkill, 9);
        hero.Change(change);
        Assert.Equal((1, 4, 500, "101,abc,,205"), (hero.PosX, hero.PosY, hero.LifeV, hero.BDSkills));
        change.SetAttr(HeroFieldsConsts.BDSkill, "301");
        hero.Change(change);
        // A change of the text must also renew the list kept from earlier reads, or it would still
        // hold 101 and 205.
        Assert.Equal([301], hero.BDSkillIDs);

        var guardian = new DragonGuardData();
        Assert.Empty(guardian.BDSkillIDs);
        var guardianChange = new SC_DGDataChg();
        guardianChange.SetAttr(DGFieldsConsts.DGID, 6);
        guardianChange.SetAttr(DGFieldsConsts.BDSkill, "301,302");
        guardian.Change(guardianChange);
        Assert.Equal(6, guardian.DGID);
        Assert.Equal([301, 302], guardian.BDSkillIDs);
    }

    [Fact]
    public void Copied_item_has_its_own_attributes()
    {
        var goods = new GoodsData
        {
            Id = 1L << 40,
            BaoDianIndex = 5,
            HotfixDatas = [[1]],
            Tag = "tag",
            ExcellenceList = [new() { AttrID = 3, AttrValue = 1 }, new() { AttrID = 3, AttrValue = 2, isTuiJian = true }],
        };
        var copy = new GoodsData(goods);
        // BaoDianIndex and HotfixDatas are not taken over: the copy has -1 and null instead of 5
        // and a list.
        Assert.Equal((goods.Id, -1, null, "tag"), (copy.Id, copy.BaoDianIndex, copy.HotfixDatas, copy.Tag));
        Assert.Equal([1, 2], copy.ExcellenceList!.Select(attribute => attribute.AttrValue));
        // Both attributes have AttrID 3, so the dictionary has a single entry. It must be the
        // object in the list of the copy, not the one in goods.
        Assert.Same(copy.ExcellenceList![1], Assert.Single(copy.ExcellenceList_Dic).Value);
        Assert.Null(copy.ZhuHongAttrList);
        copy.ExcellenceList![1].AttrValue = 9;
        Assert.Equal(2, goods.ExcellenceList[1].AttrValue);
    }

    [Fact]
    public void Attributes_are_converted_to_an_array_by_index()
    {
        var sent = new EquipPropsDataFromServer
        {
            IntPropsArry = [7, 8, 9],
            IntPropsArryIdx = [0, 255, 2],
            DoublePropsArry = [12345],
            DoublePropsArryIdx = [1],
        };
        Assert.Null(sent.ToEquipPropsData_New(0).PropsArry);
        // The argument is the length of the array. Indexes 255 and 2 lie outside a length of 2 and
        // are dropped, and 12345 is divided by 10,000. A length of 0 gives null.
        Assert.Equal([7, 1.2345], sent.ToEquipPropsData_New(2).PropsArry!);
        Assert.Equal(8, sent.ToEquipPropsData_New(300).PropsArry![255]);
        sent.IntPropsArryIdx = [0, 1];
        // Three integers with two indexes do not match, so none is used, not even 7 at index 0.
        // The fractional values have their own pair of lists and still count.
        Assert.Equal([0, 1.2345, 0], sent.ToEquipPropsData_New(3).PropsArry!);
    }

    [Fact]
    public void Merged_skills_contain_one_of_each_type()
    {
        List<SkillData> skills = [new() { SkillID = 10, SkillType = 1 }, new() { SkillID = 20, SkillType = 2 }];
        SkillData.Merge(skills, [
            new() { SkillID = 21, SkillType = 2 },
            new() { SkillID = 30, SkillType = 3 },
            new() { SkillID = 31, SkillType = 3 },
        ], out var gained);
        // The list is changed in place: 21 replaces 20, which has the same type, and of the two
        // new skills with type 3 the later one wins.
        Assert.Equal([10, 21, 31], skills.Select(skill => skill.SkillID));
        // Only a type that the list did not have counts as gained, so 21 is not among them.
        Assert.Same(skills[2], Assert.Single(gained));

        SkillData.Remove(skills, 21);
        // An unknown number and a null list are both ignored.
        SkillData.Remove(skills, 99);
        SkillData.Remove(null, 1);
        Assert.Equal([10, 31], skills.Select(skill => skill.SkillID));
        // Without a target list there is nothing to merge into, but the result is still an empty
        // list and not null.
        SkillData.Merge(null, skills, out gained);
        Assert.Empty(gained);
    }

    [Fact]
    public void Highest_damage_and_online_friends_are_sorted_first()
    {
        List<RoleDamage> damages = [new(1, 5, "a", []), new(2, 9, "b", [4]), new(3, 7, "c", null)];
        damages.Sort();
        Assert.Equal([9, 7, 5], damages.Select(damage => damage.Damage));
        Assert.Equal([4], damages[0].FlagList);
        // This is role 1 with damage 5. Its flags were given as an empty list, which is turned
        // into null.
        Assert.Null(damages[2].FlagList);

        List<FriendData> friends = [new() { OnlineState = 0 }, new() { OnlineState = 1 }, new() { OnlineState = 0 }];
        friends.Sort();
        Assert.Equal([1, 0, 0], friends.Select(friend => friend.OnlineState));
    }

    [Fact]
    public void Team_copy_hides_positions()
    {
        var page = new CopySearchTeamData
        {
            FuBenID = 3,
            TeamDataList = [new() { TeamRoles = [new() { RoleName = "a", MapCode = 4 }, new() { RoleName = "b" }] }, new()],
        };
        var copy = page.SimpleClone();
        Assert.Equal(0, copy.FuBenID);
        // A team made without members gets an empty list in the copy, while a page without teams
        // keeps null, as the last check shows.
        Assert.Empty(copy.TeamDataList![1].TeamRoles!);
        var member = copy.TeamDataList[0].TeamRoles![0];
        // The name is kept, but the map 4 is cleared to 0.
        Assert.Equal(("a", 0), (member.RoleName, member.MapCode));
        member.RoleName = "c";
        Assert.Equal("a", page.TeamDataList[0].TeamRoles![0].RoleName);
        Assert.Null(new CopySearchTeamData().SimpleClone().TeamDataList);
    }

    [Fact]
    public void Ranking_deserializes_its_entries()
    {
        // 0A starts an entry and 04 is its size; 0807 sets RoleID to 7 and 1805 sets Val1 to 5.
        // The second entry has only a RoleID, so its Val1 is 0.
        var ranking = new PaiHangData { PaiHangListByte = Convert.FromHexString("0A0408071805" + "0A020808") };
        ranking.Init();
        Assert.Equal([(7, 5L), (8, 0L)], ranking.PaiHangList!.Select(entry => (entry.RoleID, entry.Val1)));
        ranking.PaiHangListByte = null;
        ranking.Init();
        // Without bytes, Init leaves the list from the first call in place.
        Assert.Equal(2, ranking.PaiHangList!.Count);
    }

    [Fact]
    public void Missing_amount_is_zero()
    {
        var money = new LongCollection { MoneyDict = null };
        Assert.Equal(0, money[2]);
        // Writing must create the missing dictionary, whereas reading above only returned 0.
        money[2] = 5;
        var copy = money.Clone();
        money[2] = 9;
        // The copy has its own dictionary, so the later 9 does not reach it.
        Assert.Equal(5, copy[2]);
    }

    /// <summary>
    /// A limit of 0 does not mean unlimited: with 0 bought, the item already counts as sold out.
    /// </summary>
    [Theory]
    [InlineData(3, 3, true)]
    [InlineData(3, 4, false)]
    [InlineData(0, 0, true)]
    public void Mall_item_is_sold_out_at_the_purchase_limit(int bought, int limit, bool isSoldOut)
    {
        var mall = new MallData { MallItemList = [new() { MallID = 1, BuyCount = bought, BuyLimit = limit }, new() { MallID = 1 }] };
        // Both items have MallID 1, and the lookup must return the first of them.
        Assert.Same(mall.MallItemList[0], mall.GetMallItem(1));
        Assert.Null(mall.GetMallItem(2));
        Assert.Equal(isSoldOut, mall.GetMallItem(1)!.isShouJin);
    }

    [Theory]
    [InlineData(null, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 0)]
    public void Edition_follows_the_server_configuration(int? songShenControl, int edition)
    {
        // A null argument means that there is no configuration at all, which gives edition 0 just
        // like the value 3.
        GameConfigs.Context = songShenControl is { } value ? new GameConfigs { SongShenControl = value } : null;
        Assert.Equal(edition, GameConfigs.IsVersionDepartment());
        // The context is static, so it is cleared for tests that run later.
        GameConfigs.Context = null;
    }

    /// <summary>
    /// Names and values alternate in a fixed order, so adding, renaming or moving a value in the
    /// text breaks this comparison.
    /// </summary>
    [Fact]
    public void Medal_text_contains_all_values_except_the_remaining_renown() => Assert.Equal(
        "RoleID, 7, MedalID, 0, LifeAdd, 0, AttackAdd, 0, DefenseAdd, 0, HitAdd, 0, Prestige, 0, Diamond, 0, "
        + "BurstType, 0, UpResultType, 0",
        new PrestigeMedalData { RoleID = 7, PrestigeLeft = 3 }.ToString());
}
