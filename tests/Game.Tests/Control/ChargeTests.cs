using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Charges that push whoever is in the way.</summary>
public sealed class ChargeTests : MapStage
{
    private const float Pace = 0.5f;

    private readonly Func<long> _clock = MyDateTime.TickCount;
    private double _now = 1000;

    public ChargeTests()
    {
        MyDateTime.TickCount = () => (long)_now;
        MyDateTime.Init();
    }

    public override void Dispose()
    {
        MyDateTime.TickCount = _clock;
        MyDateTime.Init();
        base.Dispose();
    }

    [Theory]
    // Nobody is there.
    [InlineData("", 1, 5, null)]
    // A monster goes ahead, cell by cell.
    [InlineData("", 7, 5, 6)]
    // Behind it is a wall.
    [InlineData("....#", 7, 2, 3)]
    public void Whoever_is_in_the_way_is_pushed_while_there_is_room(string row, int level, int end, int? pushedTo)
    {
        Draw(2, 0, [row]);
        Leader.Level = level;
        var other = pushedTo == null ? null : WithBody(Put(GSpriteTypes.Monster, 9, 3, 0));
        Charge(5);
        Assert.Equal(Cell(end, 0), Hero.Coordinate);
        Assert.Equal((true, 0, GActions.Stand), (Hero.canMove, Hero.PushRoleId, Hero.Action));
        if (other != null) Assert.Equal((Cell(pushedTo!.Value, 0), true), (other.Coordinate, other.canMove));
    }

    [Theory]
    [InlineData(5, 2)]
    [InlineData(1, 5)]
    public void Only_weaker_roles_give_way(int level, int end)
    {
        Draw(2, 0, []);
        Leader.Level = 3;
        WithBody(Put(GSpriteTypes.Other, 9, 3, 0));
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = level };
        Charge(5);
        Assert.Equal(Cell(end, 0), Hero.Coordinate);
    }

    [Fact]
    public void A_charge_to_where_one_stands_is_over_at_once()
    {
        Draw(2, 0, []);
        Charge(2);
        Assert.True(Hero.canMove);
    }

    private static GSprite WithBody(GSprite sprite)
    {
        sprite.SetThe3DGameObjectValue(new SceneObject("body"));
        return sprite;
    }

    private void Charge(int toX)
    {
        var body = new SceneObject("charging");
        body.AddComponent<PushMagicLogic>().Init(Hero, Leader, toX * 100 + 50, 50, Pace, 0);
        for (var i = 0; i < 60; i++)
        {
            _now += 50;
            GameLoop.Step(0.05);
        }
    }
}
