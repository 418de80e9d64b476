using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What lies on the map, and who takes it.</summary>
public sealed class GroundGoodsTests : MapStage
{
    private const int Ore = 4001, Coins = 5001, Friend = 8, Nobody = 0;

    private long _now;

    public GroundGoodsTests()
    {
        Parameters(("GuaJiDiTu", "200"), ("QuanDiTuShiQu", "30"), ("TingDunTime", "200"), ("ZBShiQuCategoriy", "0,29"));
        Goods($"ID='{Ore}' Categoriy='200' PickUp='5' ShiQuLevel='1' GoodsQuality='1'", $"ID='{Coins}' Categoriy='501' PickUp='3' ShiQuLevel='2' GoodsQuality='1'");
        MyDateTime.TickCount = () => _now;
        MyDateTime.Init(Noon);
        Draw(1, 1, []);
        Global.Data.GoodsPackOvertimeTick = 60;
        (Global.Data.AutoFightData!.CaiLiao, Global.Data.AutoFightData.JinBi) = (true, false);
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

    [Fact]
    public void What_is_drawn_to_the_leader_is_asked_for_one_by_one()
    {
        Parameters(("ShiQuYanShi", "1"), ("ZBShiQuCategoriy", "0,29"));
        for (var id = 1; id <= 3; id++)
        {
            Drop(id, Coins, 8, id);
            RoleInfoManager.Instance.PickUpGoodsPack(Scene, Scene.Goods.Find(id)!);
        }
        Scene.ServerDelGoodsPack(2, Nobody);
        Assert.Equal([1, 3], Play(3));
    }

    private void Drop(int id, int goods, int x, int y, int owner = Nobody) =>
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { ownerRoleID = owner, autoID = id, toX = x * 100 + 50, toY = y * 100 + 50, goodsID = goods, productTicks = Global.GetCorrectLocalTime() });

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
            foreach (var pack in Scene.Goods.All.Where(static pack => pack.RestsUntil > GameTime.Time).ToList())
            {
                asked.Add(pack.AutoID);
                Scene.ServerDelGoodsPack(pack.AutoID, Leader.RoleID);
            }
        }
        return [.. asked.Order()];
    }
}
