using Server.Data;
using Xunit;

namespace Dawnmere.Protocol.Tests.Records;

public class RoleDataTests
{
    [Fact]
    public void ACloneEqualsItsRecordAndSharesNothing()
    {
        var role = (RoleData)Filler.Fill(typeof(RoleData));
        role.CurrentAction = 4;
        var clone = role.Clone();
        Assert.Null(Filler.Difference(role, clone, received: false));
        Assert.Equal(0, clone.CurrentAction);

        clone.GoodsDataList![0].ExcellenceList![0].AttrValue = 77;
        clone.MoneyData![1] = 77;
        Assert.NotEqual(77, role.GoodsDataList![0].ExcellenceList![0].AttrValue);
        Assert.NotEqual(77, role.MoneyData![1]);
    }

    [Fact]
    public void ACloneKeepsZerosWhereANewRecordStartsOtherwise()
    {
        var role = new RoleData { Level = 0, BattleWhichSide = 0, zuoqiData = new ZuoQiData { ZuoqiId = 0 } };
        Assert.Null(Filler.Difference(role, role.Clone(), received: false));
    }

    [Fact]
    public void OnlyTheSlotsOfTheBodyAreRemembered()
    {
        var role = new RoleData();
        Assert.NotSame(role.GetRoleEquipPartDataDic(12), role.GetRoleEquipPartDataDic(12));
        Assert.Empty(role.roleEquipPartDataDic);
        Assert.Same(role.GetRoleEquipPartDataDic(5), role.GetRoleEquipPartDataDic(5));
    }

    [Fact]
    public void ABuffTakesThePlaceOfTheOneWithItsId()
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
    public void LookUpsFollowTheirLists()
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
    public void MissingEntriesAreMadeOnFirstUse()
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
    public void AMeridianIsFoundByItsEssence()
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
    public void PlacesOfAStoneSchemeCountFromOne()
    {
        var stone = new GoodsData { Id = 50, GoodsID = 5 };
        var data = new MS_CZStoneInfo { GoodsUsingList = new() { [1] = [50, 0, 60] }, GoodsDataList = [stone] };
        Assert.Equal(1, MS_CZStoneInfo.IsEquiped(data, 1, stone));
        Assert.Equal(-1, MS_CZStoneInfo.IsEquiped(data, 2, stone));
        Assert.True(MS_CZStoneInfo.IsEquipedByGood(data, 1, 5, out var goods, out var position));
        Assert.Equal((stone, 1), (goods, position));
        Assert.False(MS_CZStoneInfo.IsEquipedByGood(data, 1, 6, out _, out position));
        Assert.Equal(-1, position);

        // Place 3 is taken by a stone that is not known.
        var taken = Enumerable.Range(0, 5).Select(place => MS_CZStoneInfo.IsEquiped(data, place, 1, out _));
        Assert.Equal([false, true, false, true, false], taken);
    }
}
