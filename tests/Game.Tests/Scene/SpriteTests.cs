using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Sprites on the map: how they are found, their position and direction.</summary>
public sealed class SpriteTests : RuleStage
{
    [Fact]
    public void Sprites_are_found_by_name_and_id()
    {
        var first = new GSprite { Name = "Role_1", RoleID = 1, ExtensionID = 9 };
        var second = new GSprite { Name = "Role_1", RoleID = 2 };
        var gate = new GTeleport("") { Name = "Teleport10" };
        ObjectsManager.Add(first);
        ObjectsManager.Add(second);
        ObjectsManager.Add(gate);
        Assert.Same(first, ObjectsManager.FindSprite("Role_1"));
        Assert.Null(ObjectsManager.FindSprite(2));
        Assert.Same(first, ObjectsManager.FindSpriteByExtensionID(9));
        ObjectsManager.ReplaceSpriteID(1, 3, "Role_1", "Role_3");
        Assert.Equal((null, first), (ObjectsManager.FindSprite("Role_1"), ObjectsManager.FindSprite(3)));
        ObjectsManager.Clear();
        Assert.Empty(ObjectsManager.ObjectDict);
    }

    [Fact]
    public void Position_changes_when_both_coordinates_are_set()
    {
        var sprite = new GSprite();
        var moves = 0;
        sprite.CoordinateChanged += _ => moves++;
        sprite.cx = 500;
        Assert.Equal(0, moves);
        sprite.cy = 300;
        sprite.Coordinate = new Point(500, 300);
        sprite.LockSpriteChangePosition = true;
        sprite.Coordinate = new Point(1, 1);
        Assert.Equal((1, new Point(1, 1)), (moves, sprite.Coordinate));
        sprite.LockSpriteChangePosition = false;
        sprite.IsFixedPosition = true;
        sprite.FixedPosition = new Point(7, 8);
        sprite.Coordinate = new Point(2, 2);
        sprite.Coordinate = new Point(3, 3);
        Assert.Equal((2, new Point(7, 8)), (moves, sprite.Coordinate));
    }

    [Fact]
    public void Locked_or_fixed_direction_does_not_change()
    {
        var sprite = new GSprite { Direction = 9 };
        Assert.Equal((7, 315), (sprite.Direction, sprite.YAngle));
        sprite.YAngle = 270;
        sprite.YAngle = -1;
        sprite.Direction = 7;
        Assert.Equal(270, sprite.YAngle);
        sprite.LockDirection = true;
        sprite.Direction = 1;
        sprite.LockDirection = false;
        sprite.IsFixedDirection = true;
        sprite.FixedDirection = 2;
        Assert.Equal(7, sprite.Direction);
        sprite.Direction = 5;
        Assert.Equal((2, 90), (sprite.Direction, sprite.YAngle));
    }

    [Fact]
    public void Update_flags_are_set_only_by_changes()
    {
        var sprite = new GSprite
        {
            RoleInfoBasicUpdated = false,
            RoleInfoUpdated = false,
            ShowName = null,
            TeamIcon = FlagsTypes.TeamMember,
            SkillTitleID = 0
        };
        Assert.Equal((false, false, FlagsTypes.TeamNone), (sprite.RoleInfoBasicUpdated, sprite.RoleInfoUpdated, sprite.TeamIcon));
        sprite.ShowName = "Pip";
        sprite.BiQiBattleRank = 3;
        Assert.Equal((true, true), (sprite.RoleInfoBasicUpdated, sprite.RoleInfoUpdated));
    }
}
