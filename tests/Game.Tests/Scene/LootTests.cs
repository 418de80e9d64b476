using Dawnmere.Engine;
using Server.Data;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Loot on the ground: who picks it up, and when.</summary>
public sealed class LootTests : MapTestBase
{
    private const int Ore = 4001, Coins = 5001, OtherPlayer = 8, NoOwner = 0;

    private long _now;

    public LootTests()
    {
        SetSystemParameters(("GuaJiDiTu", "200"), ("QuanDiTuShiQu", "30"), ("TingDunTime", "200"), ("ZBShiQuCategoriy", "0,29"));
        AddItemRows($"ID='{Ore}' Categoriy='200' PickUp='5' ShiQuLevel='1' GoodsQuality='1'",
            $"ID='{Coins}' Categoriy='501' PickUp='3' AutoUse='1' ShiQuLevel='2' GoodsQuality='1'");
        MyDateTime.TickCount = () => _now;
        MyDateTime.Init(Noon);
        LoadMap(1, 1, []);
        Global.Data.GoodsPackOvertimeTick = 60;
        Global.Data.AutoFightData!.CaiLiao = true;
        Global.Data.AutoFightData.JinBi = false;
    }

    /// <summary>The settings allow ore, but no coins.</summary>
    [Fact]
    public void Loot_enabled_in_the_settings_is_picked_up_in_passing()
    {
        DropLoot(1, Ore, 5, 2);
        DropLoot(2, Coins, 6, 2);
        DropLoot(3, Ore, 7, 2, OtherPlayer);
        DropLoot(4, Ore, 7, 8);
        Scene.LinearMove(LeaderSprite, Cell(12, 1), GActions.Run);
        Assert.Equal([1], Play(3));
    }

    /// <summary>Regression: the pick-up button flashed after each kill.</summary>
    [Fact]
    public void Pick_up_prompt_shows_only_loot_that_is_not_picked_up_automatically()
    {
        DropLoot(1, Ore, 2, 1);
        Assert.Null(Scene.Goods.FindForPrompt(LeaderSprite));
        DropLoot(2, Coins, 4, 1);
        Assert.Equal(2, Scene.Goods.FindForPrompt(LeaderSprite)?.AutoID);
        Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum)
            .Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        Assert.Equal(1, Scene.Goods.FindForPrompt(LeaderSprite)?.AutoID);
    }

    [Fact]
    public void Items_after_the_first_1000_on_a_map_are_ignored()
    {
        for (var id = 1; id <= 1002; id++) DropLoot(id, Ore, 2, 1);
        Assert.Equal(1000, Scene.Goods.All.Count);
        Scene.ServerDelGoodsPack(1, NoOwner);
        DropLoot(1003, Ore, 2, 1);
        Assert.NotNull(Scene.Goods.Find(1003));
    }

    /// <summary>Regression: the pick-up button flashed when the protection of another player's loot ended.</summary>
    [Fact]
    public void Loot_whose_protection_ends_is_picked_up_without_prompt()
    {
        DropLoot(1, Ore, 2, 1, OtherPlayer);
        Scene.Goods.Refresh();
        _now += 60_000;
        Assert.Null(Scene.Goods.FindForPrompt(LeaderSprite));
        Assert.Equal([1], Play(0.1));
    }

    [Theory]
    [InlineData(2, new[] { 1, 2, 3 })] // two on one cell, and coins on the next one
    [InlineData(9, new[] { 4 })] // walks to it, although loot of another player is nearer
    public void Pick_up_button_takes_all_loot_in_reach_or_walks_to_the_nearest(int x, int[] expected)
    {
        Global.Data.AutoFightData!.CaiLiao = false;
        DropLoot(1, Ore, 2, 1);
        DropLoot(2, Ore, 2, 1);
        DropLoot(3, Coins, 2, 2);
        DropLoot(4, Ore, 14, 1);
        DropLoot(5, Ore, 10, 1, OtherPlayer);
        LeaderSprite.Coordinate = Cell(x, 1);
        Assert.True(Scene.DoClickHandlerEquip());
        Assert.Equal(expected, Play(2));
    }

    /// <summary>Regression: the player saw the message that there is no path.</summary>
    [Fact]
    public void Bag_filled_on_the_way_shows_only_that_hint()
    {
        LangVO.ParseXMLToVO("<Config><Lang ID='100014' Content='full'/></Config>", "Lang", "test");
        DropLoot(1, Ore, 10, 1);
        Scene.DoClickHandlerEquip();
        Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum)
            .Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        Assert.Empty(Play(6));
        Assert.Equal(["full"], Super.goodsHintDict.Keys);
    }

    [Fact]
    public void Attracted_loot_is_requested_one_by_one()
    {
        SetSystemParameters(("ShiQuYanShi", "1"), ("ZBShiQuCategoriy", "0,29"));
        for (var id = 1; id <= 3; id++)
        {
            DropLoot(id, Coins, 8, id);
            RoleInfoManager.Instance.PickUpGoodsPack(Scene, Scene.Goods.Find(id)!);
        }
        Scene.ServerDelGoodsPack(2, NoOwner);
        Assert.Equal([1, 3], Play(3));
    }

    /// <summary>The player's settings also apply to his pet. With a full bag the pet does not go.</summary>
    [Theory]
    [InlineData(true, false, "pet")]
    [InlineData(true, true, "leader")]
    [InlineData(false, false, "none")]
    public void Loot_is_fetched_by_the_pet_or_by_the_leader(bool isChosen, bool isBagFull, string expected)
    {
        SummonPet(3, 1);
        Global.Data.AutoFightData!.JinBi = isChosen;
        if (isBagFull)
            Leader.GoodsDataList = [.. Enumerable.Range(1, Leader.BagNum)
                .Select(static id => new GoodsData { Id = id, GoodsID = Ore, GCount = 1 })];
        DropLoot(1, Coins, 6, 1, Leader.RoleID);
        // The leader picks up within a moment, and the pet has to walk there.
        Assert.Equal(expected, Play(0.2).Count > 0 ? "leader" : Play(4).Count > 0 ? "pet" : "none");
    }

    /// <summary>Regression: a player with a pet got nothing from shared kills.</summary>
    [Fact]
    public void Shared_loot_nearby_is_picked_up_by_the_leader()
    {
        SummonPet(3, 1);
        Global.Data.AutoFightData!.JinBi = true;
        DropLoot(1, Coins, 5, 1, Leader.RoleID, $"{Leader.RoleID},{OtherPlayer}");
        Assert.Equal([1], Play(0.2));
        // The pet still fetches loot that is farther away.
        DropLoot(2, Coins, 9, 1, Leader.RoleID, $"{Leader.RoleID},{OtherPlayer}");
        Assert.Equal([2], Play(4));
    }

    /// <summary>The pet also keeps away from a dead monster near the leader.</summary>
    [Fact]
    public void Pet_after_fetching_returns_beside_its_owner()
    {
        LeaderSprite.Coordinate = Cell(5, 5);
        var pet = SummonPet(3, 5);
        Global.Data.AutoFightData!.JinBi = true;
        var deadMonster = AddSprite(GSpriteTypes.Monster, 50, 5, 7);
        deadMonster.VLife = 0;
        for (var id = 1; id <= 4; id++)
        {
            var (x, y) = id % 2 == 0 ? (5, 7) : (12, 5);
            DropLoot(id, Coins, x, y, Leader.RoleID);
            Assert.Equal([id], Play(4));
            Play(4);
            Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, LeaderSprite.Coordinate), 170, 300);
            Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, deadMonster.Coordinate), 120, 900);
        }
    }

    /// <summary>The pet is faster than the leader. Regression: it reached him, stopped and started again every few steps. When it ran at
    /// his speed, it never caught up.</summary>
    [Fact]
    public void Pet_of_a_running_leader_catches_up_without_stops()
    {
        var pet = SummonPet(2, 2);
        var stops = 0;
        Scene.LinearMove(LeaderSprite, Cell(14, 1), GActions.Run);
        for (var before = pet.Action; LeaderSprite.Action == GActions.Run; before = pet.Action)
        {
            Play(0.05);
            if (before != GActions.Stand && pet.Action == GActions.Stand) stops++;
        }
        Assert.Equal(0, stops);
        Assert.InRange(Global.GetTwoPointDistance(pet.Coordinate, LeaderSprite.Coordinate), 100, 300);
    }

    /// <summary>Regression: the loot lay behind a wall until it disappeared, and no pick-up button was shown.</summary>
    [Fact]
    public void Loot_unreachable_for_the_pet_is_picked_up_by_the_leader()
    {
        LoadMap(1, 1, [.. Enumerable.Repeat("........#", 64)]);
        LeaderSprite.Coordinate = Cell(6, 5);
        SummonPet(3, 5);
        Global.Data.AutoFightData!.JinBi = true;
        DropLoot(1, Coins, 10, 5, Leader.RoleID);
        Assert.Equal([1], Play(1));
    }

    private GSprite SummonPet(int x, int y)
    {
        AddBinaryTable(new ListCWInFoVO(),
            "<ChongWu ID='1' ChongWuGenSuiJuLi='3' LaHuiJuLi='12' ShiQuType='1' ShiQuGoods='-1' ShiQuFanWei='9' />");
        Global.Data.AutoFightData!.CWJinBi = true;
        GameInstance.Game.CurrentSession.PetPathString = [];
        Scene.PetCommond(new PetData
        {
            PetId = 80,
            State = 1,
            OwnerRoleID = Leader.RoleID,
            X = x * 100 + 50,
            Y = y * 100 + 50,
            MoveSpeed = 1.3
        });
        LeaderSprite.Pet!.BodyObject = new SceneObject("pet");
        return LeaderSprite.Pet;
    }

    private void DropLoot(int id, int goodsID, int x, int y, int owner = NoOwner, string teamRoleIDs = "") =>
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal
        {
            ownerRoleID = owner,
            autoID = id,
            toX = x * 100 + 50,
            toY = y * 100 + 50,
            goodsID = goodsID,
            teamRoleIDs = teamRoleIDs,
            productTicks = Global.GetCorrectLocalTime()
        });

    /// <summary>Lets time pass, and returns the loot that the client requested. Each request is granted at once.</summary>
    private List<int> Play(double seconds)
    {
        var requested = new List<int>();
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            RunMovements(0.05);
            Global.Data.PickAutoID = NoOwner;
            Scene.ProcessStandTime();
            Scene.ProcessPetTrackingLeader();
            foreach (var pack in Scene.Goods.All.Where(static pack => pack.IgnoredUntil > GameTime.Time).ToList())
            {
                requested.Add(pack.AutoID);
                Scene.ServerDelGoodsPack(pack.AutoID, Leader.RoleID);
            }
        }
        return [.. requested.Order()];
    }
}
