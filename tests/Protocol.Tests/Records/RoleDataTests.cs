using Server.Data;
using Xunit;

namespace Dawnmere.Protocol.Tests.Records;

public class RoleDataTests
{
    [Fact]
    public void Clone_is_equal_and_independent()
    {
        var role = (RoleData)Filler.Fill(typeof(RoleData));
        role.CurrentAction = 4;
        var clone = role.Clone();
        Assert.Null(Filler.FindDifference(role, clone, isReceived: false));
        Assert.Equal(0, clone.CurrentAction);

        clone.GoodsDataList![0].ExcellenceList![0].AttrValue = 77;
        clone.MoneyData![1] = 77;
        Assert.NotEqual(77, role.GoodsDataList![0].ExcellenceList![0].AttrValue);
        Assert.NotEqual(77, role.MoneyData![1]);
    }

    [Fact]
    public void Clone_keeps_zeros_despite_other_defaults()
    {
        var role = new RoleData { Level = 0, BattleWhichSide = 0, zuoqiData = new ZuoQiData { ZuoqiId = 0 } };
        Assert.Null(Filler.FindDifference(role, role.Clone(), isReceived: false));
    }

    [Fact]
    public void Only_body_slots_keep_their_upgrades()
    {
        var role = new RoleData();
        Assert.NotSame(role.GetRoleEquipPartDataDic(12), role.GetRoleEquipPartDataDic(12));
        Assert.Empty(role.roleEquipPartDataDic);
        Assert.Same(role.GetRoleEquipPartDataDic(5), role.GetRoleEquipPartDataDic(5));
    }

    [Fact]
    public void Buff_replaces_the_one_with_the_same_ID()
    {
        var role = new RoleData();
        foreach (var id in new[] { 1, 2, 3 }) role.UpdateBufferData(new BufferData { BufferID = id }, add: true);
        role.UpdateBufferData(new BufferData { BufferID = 2, BufferVal = 9 }, add: true);
        Assert.Equal([0L, 9L, 0L], role.BufferDataList!.Select(buffer => buffer.BufferVal));

        role.UpdateBufferData(new BufferData { BufferID = 2 }, add: false);
        role.UpdateBufferData(new BufferData { BufferID = 7 }, add: false);
        role.RemoveBufferDataByBufferId(3);
        Assert.Equal([1], role.BufferDataList!.Select(buffer => buffer.BufferID));
    }

    [Fact]
    public void Lookups_are_built_from_their_lists()
    {
        var role = new RoleData { TeHuiGongNengOpenList = [4] };
        Assert.Equal([4], role.GongNengOpenDict.Keys);
        role.UpdateGongNengOpen([4, 5]);
        role.UpdateGongNengOpen(null);
        Assert.Equal([4, 4, 5], role.TeHuiGongNengOpenList);
        Assert.Equal([4, 5], role.GongNengOpenDict.Keys);

        role.SkillDataListNew = [new() { SkillID = 1, UsedNum = 1 }, new() { SkillID = 1, UsedNum = 2 }];
        Assert.Equal(2, role.SkillDataDict[1].UsedNum);
        role.SkillDataListNew.Add(new() { SkillID = 3 });
        Assert.Single(role.SkillDataDict);
        role.SkillDataDict = null;
        Assert.Equal(2, role.SkillDataDict.Count);
    }

    [Fact]
    public void Missing_entries_are_created_on_first_use()
    {
        var role = new RoleData();
        Assert.Equal(0, role.GetSLXMJie(6));
        Assert.Equal(0, role.ShenLongXueMaiDataDict![6]);
        Assert.Equal(-1, role.GetZuoQiInfo(2).ID);
        Assert.Same(role.GetZuoQiInfo(2), role.ZuoqiInfoDic![2]);
        Assert.Same(role.GetRankDropData(3), role.rankDropData![3]);
        Assert.Equal(1, role.NeiGongTaskData.Multiple);
        Assert.Null(role.GetDailyTaskData(1));
        Assert.Equal(0, role.GetEquipTujianData(1));

        Assert.False(role.GetJMTabData(1, out _));
        Assert.Empty(role.JMData!.jingMaiDic!);
        role.SetJMTabData(1, new JingMaiTabData());
        Assert.True(role.GetJMTabData(1, out _));
    }

    [Fact]
    public void Meridian_is_found_by_its_essence_item()
    {
        var essence = new GoodsData { Id = 70, GoodsID = 7 };
        var data = new JingMaiData
        {
            jingMaiDic = new() { [1] = new(), [2] = new() { JingYuanData = essence }, [3] = new() { JingYuanData = new() } },
        };
        Assert.Equal(2, JingMaiData.IsEquiped(data, essence));
        Assert.Equal(-1, JingMaiData.IsEquiped(null, essence));
        Assert.True(JingMaiData.IsEquipedByGood(data, 7, out var goods, out var position));
        Assert.Equal((essence, 2), (goods, position));
        Assert.False(JingMaiData.IsEquipedByGood(data, 8, out goods, out position));
        Assert.Equal((null, -1), (goods, position));
        Assert.True(JingMaiData.IsEquiped(data, 2, out _));
        Assert.False(JingMaiData.IsEquiped(data, 3, out goods));
        Assert.Null(goods);
    }

    [Fact]
    public void Positions_in_a_stone_scheme_begin_with_one()
    {
        var stone = new GoodsData { Id = 50, GoodsID = 5 };
        var data = new MS_CZStoneInfo { GoodsUsingList = new() { [1] = [50, 0, 60] }, GoodsDataList = [stone] };
        Assert.Equal(1, MS_CZStoneInfo.IsEquiped(data, 1, stone));
        Assert.Equal(-1, MS_CZStoneInfo.IsEquiped(data, 2, stone));
        Assert.True(MS_CZStoneInfo.IsEquipedByGood(data, 1, 5, out var goods, out var position));
        Assert.Equal((stone, 1), (goods, position));
        Assert.False(MS_CZStoneInfo.IsEquipedByGood(data, 1, 6, out _, out position));
        Assert.Equal(-1, position);

        // The third position contains an unknown stone.
        var taken = Enumerable.Range(0, 5).Select(place => MS_CZStoneInfo.IsEquiped(data, place, 1, out _));
        Assert.Equal([false, true, false, true, false], taken);
    }
}
