using Dawnmere.Engine;
using Server.Data;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What lies on the map, and who takes it.</summary>
public sealed class GroundGoodsTests : MapStage
{
    private const int Ore = 4001, Coins = 5001, Friend = 8, Nobody = 0;

    private long _now;

    public GroundGoodsTests()
    {
        SetSystemParameters(("GuaJiDiTu", "200"), ("QuanDiTuShiQu", "30"), ("TingDunTime", "200"), ("ZBShiQuCategoriy", "0,29"));
        AddItemRows($"ID='{Ore}' Categoriy='200' PickUp='5' ShiQuLevel='1' GoodsQuality='1'", $"ID='{Coins}' Categoriy='501' PickUp='3' AutoUse='1' ShiQuLevel='2' GoodsQuality='1'");
        MyDateTime.TickCount = () => _now;
        MyDateTime.Init(Noon);
        Draw(1, 1, []);
        Global.Data.GoodsPackOvertimeTick = 60;
        Global.Data.AutoFightData!.CaiLiao = true;
        Global.Data.AutoFightData.JinBi = false;
    }

    /// <summary>Ore is ticked in the settings, coins are not.</summary>
    [Fact]
    public void What_is_ticked_comes_along_in_passing()
    {
        Drop(1, Ore, 5, 2);
        Drop(2, Coins, 6, 2);
        Drop(3, Ore, 7, 2, Friend);
        Drop(4, Ore, 7, 8);
        Scene.LinearMove(Hero, Cell(12, 1), GActions.Run);
        Assert.Equal([1], Play(3));
    }

    /// <summary>"Pick up" flashed at each victory.</summary>
    [Fact]
    public void The_hand_is_offered_what_does_not_come_by_itself()
    {
        Drop(1, Ore, 2, 1);
        Assert.Null(Scene.Goods.FindForPrompt(Hero));
        Drop(2, Coins, 4, 1);
        Assert.Equal(2, Scene.Goods.FindForPrompt(Hero)?.AutoID);
        Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum).Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        Assert.Equal(1, Scene.Goods.FindForPrompt(Hero)?.AutoID);
    }

    /// <summary>"Pick up" flashed as a stranger's time ran out.</summary>
    [Fact]
    public void What_was_a_strangers_comes_without_being_offered_first()
    {
        Drop(1, Ore, 2, 1, Friend);
        Scene.Goods.Refresh();
        _now += 60_000;
        Assert.Null(Scene.Goods.FindForPrompt(Hero));
        Assert.Equal([1], Play(0.1));
    }

    [Theory]
    [InlineData(2, new[] { 1, 2, 3 })] // two on one cell, and the coins beside them
    [InlineData(9, new[] { 4 })] // he goes there, though something of a friend's is nearer
    public void The_hand_takes_all_that_lies_at_his_feet_or_goes_to_it(int x, int[] expected)
    {
        Global.Data.AutoFightData!.CaiLiao = false;
        Drop(1, Ore, 2, 1);
        Drop(2, Ore, 2, 1);
        Drop(3, Coins, 2, 2);
        Drop(4, Ore, 14, 1);
        Drop(5, Ore, 10, 1, Friend);
        Hero.Coordinate = Cell(x, 1);
        Assert.True(Scene.DoClickHandlerEquip());
        Assert.Equal(expected, Play(2));
    }

    /// <summary>He read that no way leads there.</summary>
    [Fact]
    public void Whose_bag_fills_on_the_way_reads_just_that()
    {
        LangVO.ParseXMLToVO("<Config><Lang ID='100014' Content='full'/></Config>", "Lang", "test");
        Drop(1, Ore, 10, 1);
        Scene.DoClickHandlerEquip();
        Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum).Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        Assert.Empty(Play(6));
        Assert.Equal(["full"], Super.goodsHintDict.Keys);
    }

    [Fact]
    public void What_is_drawn_to_the_leader_is_asked_for_one_by_one()
    {
        SetSystemParameters(("ShiQuYanShi", "1"), ("ZBShiQuCategoriy", "0,29"));
        for (var id = 1; id <= 3; id++)
        {
            Drop(id, Coins, 8, id);
            RoleInfoManager.Instance.PickUpGoodsPack(Scene, Scene.Goods.Find(id)!);
        }
        Scene.ServerDelGoodsPack(2, Nobody);
        Assert.Equal([1, 3], Play(3));
    }

    /// <summary>The settings of the hero hold for both. With a full bag the pet stays at home.</summary>
    [Theory]
    [InlineData(true, false, "pet")]
    [InlineData(true, true, "hero")]
    [InlineData(false, false, "nobody")]
    public void Pet_and_hero_agree_who_fetches_what(bool isChosen, bool isBagFull, string taker)
    {
        Summon(3, 1);
        Global.Data.AutoFightData!.JinBi = isChosen;
        if (isBagFull) Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum).Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        Drop(1, Coins, 6, 1, Leader.RoleID);
        // The hero only reaches out, the pet has to go there.
        Assert.Equal(taker, Play(0.2).Count > 0 ? "hero" : Play(4).Count > 0 ? "pet" : "nobody");
    }

    /// <summary>Whoever had a pet got nothing of what he felled beside a friend.</summary>
    [Fact]
    public void What_friends_may_take_too_the_hero_does_not_leave_to_his_pet()
    {
        Summon(3, 1);
        Global.Data.AutoFightData!.JinBi = true;
        Drop(1, Coins, 5, 1, Leader.RoleID, $"{Leader.RoleID},{Friend}");
        Assert.Equal([1], Play(0.2));
        // What lies farther away the pet still fetches.
        Drop(2, Coins, 9, 1, Leader.RoleID, $"{Leader.RoleID},{Friend}");
        Assert.Equal([2], Play(4));
    }

    /// <summary>Its master stands there, and what he has felled lies before him.</summary>
    [Fact]
    public void The_pet_comes_home_each_time_and_stands_in_nobody()
    {
        Hero.Coordinate = Cell(5, 5);
        var pet = Summon(3, 5);
        Global.Data.AutoFightData!.JinBi = true;
        var carcass = Put(GSpriteTypes.Monster, 50, 5, 7);
        carcass.VLife = 0;
        for (var id = 1; id <= 4; id++)
        {
            var (x, y) = id % 2 == 0 ? (5, 7) : (12, 5);
            Drop(id, Coins, x, y, Leader.RoleID);
            Assert.Equal([id], Play(4));
            Play(4);
            Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, Hero.Coordinate), 170, 300);
            Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, carcass.Coordinate), 120, 900);
        }
    }

    /// <summary>It is faster than he is: it reached him, stopped and set out again at every fourth step. Then it kept his pace from the start, and never
    /// made up what it had lost there.</summary>
    [Fact]
    public void The_pet_catches_up_with_its_master_and_runs_on_without_a_stop()
    {
        var pet = Summon(2, 2);
        var stops = 0;
        Scene.LinearMove(Hero, Cell(14, 1), GActions.Run);
        for (var before = pet.Action; Hero.Action == GActions.Run; before = pet.Action)
        {
            Play(0.05);
            if (before != GActions.Stand && pet.Action == GActions.Stand) stops++;
        }
        Assert.Equal(0, stops);
        Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, Hero.Coordinate), 100, 300);
    }

    /// <summary>It lay before him until it was gone, and his hand was not offered it.</summary>
    [Fact]
    public void What_his_pet_finds_no_way_to_the_hero_takes_over_the_fence()
    {
        Draw(1, 1, [.. Enumerable.Repeat("........#", 64)]);
        Hero.Coordinate = Cell(6, 5);
        Summon(3, 5);
        Global.Data.AutoFightData!.JinBi = true;
        Drop(1, Coins, 10, 5, Leader.RoleID);
        Assert.Equal([1], Play(1));
    }

    private GSprite Summon(int x, int y)
    {
        AddBinaryTable(new ListCWInFoVO(), "<ChongWu ID='1' ChongWuGenSuiJuLi='3' LaHuiJuLi='12' ShiQuType='1' ShiQuGoods='-1' ShiQuFanWei='9' />");
        Global.Data.AutoFightData!.CWJinBi = true;
        GameInstance.Game.CurrentSession.PetPathString = [];
        Scene.PetCommond(new PetData { PetId = 80, State = 1, OwnerRoleID = Leader.RoleID, X = x * 100 + 50, Y = y * 100 + 50, MoveSpeed = 1.3 });
        Hero.Pet!.BodyObject = new SceneObject("pet");
        return Hero.Pet;
    }

    private void Drop(int id, int goods, int x, int y, int owner = Nobody, string takers = "") =>
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal
        {
            ownerRoleID = owner,
            autoID = id,
            toX = x * 100 + 50,
            toY = y * 100 + 50,
            goodsID = goods,
            teamRoleIDs = takers,
            productTicks = Global.GetCorrectLocalTime()
        });

    /// <summary>The packs that the server is asked for; it gives them at once.</summary>
    private List<int> Play(double seconds)
    {
        var asked = new List<int>();
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            Pass(0.05);
            Global.Data.PickAutoID = Nobody;
            Scene.ProcessStandTime();
            Scene.ProcessPetTrackingLeader();
            foreach (var pack in Scene.Goods.All.Where(static pack => pack.IgnoredUntil > GameTime.Time).ToList())
            {
                asked.Add(pack.AutoID);
                Scene.ServerDelGoodsPack(pack.AutoID, Leader.RoleID);
            }
        }
        return [.. asked.Order()];
    }
}
