/*
 * Checks the register of map objects and the setters of GSprite, which filter, clamp or override
 * what they are given. Position tests count CoordinateChanged events beside the stored point,
 * because a point can change without an event. Direction and position each have an ordinary value
 * and a fixed one that wins at the next assignment, so the order of the assignments in a test
 * matters.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Beings on the map: how they are found, where they stand and look.</summary>
public sealed class BeingTests : RuleStage
{
    [Fact]
    public void Things_are_found_by_name_and_beings_by_number()
    {
        var first = new GSprite { Name = "Role_1", RoleID = 1, ExtensionID = 9 };
        var second = new GSprite { Name = "Role_1", RoleID = 2 };
        var gate = new GTeleport("") { Name = "Teleport10" };
        ObjectsManager.Add(first);
        ObjectsManager.Add(second);
        ObjectsManager.Add(gate);
        Assert.Same(first, ObjectsManager.FindSprite("Role_1"));
        // The second sprite has the name of the first, so it was not entered and its number finds
        // nothing.
        Assert.Null(ObjectsManager.FindSprite(2));
        Assert.Same(first, ObjectsManager.FindSpriteByExtensionID(9));
        ObjectsManager.ReplaceSpriteID(1, 3, "Role_1", "Role_3");
        Assert.Equal((null, first), (ObjectsManager.FindSprite("Role_1"), ObjectsManager.FindSprite(3)));
        ObjectsManager.Clear();
        Assert.Empty(ObjectsManager.ObjectDict);
    }

    [Fact]
    public void X_waits_for_y()
    {
        var being = new GSprite();
        var moves = 0;
        being.CoordinateChanged += _ => moves++;
        being.cx = 500;
        Assert.Equal(0, moves);
        being.cy = 300;
        being.Coordinate = new Point(500, 300);
        being.LockSpriteChangePosition = true;
        being.Coordinate = new Point(1, 1);
        // The locked assignment stores (1, 1) but raises no event, so the count stays at 1.
        Assert.Equal((1, new Point(1, 1)), (moves, being.Coordinate));
        being.LockSpriteChangePosition = false;
        being.IsFixedPosition = true;
        being.FixedPosition = new Point(7, 8);
        being.Coordinate = new Point(2, 2);
        being.Coordinate = new Point(3, 3);
        // The first assignment moves the being from (1, 1) to the fixed point; the second ends at
        // the same point and does not count.
        Assert.Equal((2, new Point(7, 8)), (moves, being.Coordinate));
    }

    [Fact]
    public void It_looks_where_it_may()
    {
        var being = new GSprite { Direction = 9 };
        // 9 is cut to the highest direction, 7, and 7 * 45 = 315.
        Assert.Equal((7, 315), (being.Direction, being.YAngle));
        being.YAngle = 270;
        being.YAngle = -1;
        being.Direction = 7;
        // The angle -1 is ignored, and Direction was still 7, so setting 7 again does not bring
        // back 315.
        Assert.Equal(270, being.YAngle);
        being.LockDirection = true;
        being.Direction = 1;
        being.LockDirection = false;
        being.IsFixedDirection = true;
        being.FixedDirection = 2;
        // Setting FixedDirection turns nobody by itself; the next assignment, 5, yields 2 and so 2
        // * 45 = 90.
        Assert.Equal(7, being.Direction);
        being.Direction = 5;
        Assert.Equal((2, 90), (being.Direction, being.YAngle));
    }

    [Fact]
    public void Marks_tell_of_changes_only()
    {
        var being = new GSprite { RoleInfoBasicUpdated = false, RoleInfoUpdated = false, ShowName = null, TeamIcon = FlagsTypes.TeamMember, SkillTitleID = 0 };
        // Initialisers run in written order, so both marks are cleared before the other setters
        // could raise them.
        Assert.Equal((false, false, FlagsTypes.TeamNone), (being.RoleInfoBasicUpdated, being.RoleInfoUpdated, being.TeamIcon));
        being.ShowName = "Pip";
        being.BiQiBattleRank = 3;
        Assert.Equal((true, true), (being.RoleInfoBasicUpdated, being.RoleInfoUpdated));
    }
}
