namespace ZaVidaRideva.GameEngine.Scene;

// Nobody stands in somebody else: friends make room for each other, and riders for villagers.
public partial class GScene
{
    /// <summary>Whose middles are nearer than this, in centimetres, stand in each other: people, and mounts.</summary>
    private const int Elbows = 50, Flanks = 150;

    /// <summary>Cells: so far ahead a rider looks for villagers.</summary>
    private const int Canter = 3;

    /// <summary>Eighths of a turn: right and left first, forward never.</summary>
    private static readonly int[] Sideways = [2, 6, 3, 5, 4];

    /// <summary>Friends with the same errand come to the same place, and would stand in each other. On this screen the other one takes a step aside,
    /// looks where he looked before and works or sits on; the server, and whoever else sees him, knows nothing of it. In a fight each blow would
    /// bring him back, and who sits there since before is seen first.</summary>
    public void MakeRoom(GSprite other)
    {
        var isStill = other is { Action: GActions.Stand or GActions.Collect or GActions.Zuoxia or GActions.Shuijiao, currAction: GActions.Stand }
            && other is { Opponent: null, IsRooted: false } && !StoryBoard.ContainStoryBoard(other.RoleID);
        if (!EnableChangMap || AttackingSprite != null || !isStill || InWhom(other) is not { } one)
            return;
        // A mount needs twice the room.
        var isMounted = one.mHorseObject.Exists() || other.mHorseObject.Exists();
        // Each of them sees the one with the higher number on the right of the other. Both look for a side where there is room on both screens:
        // else each might see his friend on his left.
        var isRight = other.RoleID > one.RoleID;
        var direction = (isRight ? one : other).Direction;
        // Who stands on one side already only moves on there: he rode round his friend to the other one. Of two mounts, one behind the other,
        // the second would still stand in the first.
        var away = Global.GetDirectionByRotation((float)Global.GetCircleAngle(one.Coordinate, other.Coordinate));
        var isInRow = one.mHorseObject.Exists() && other.mHorseObject.Exists() && (away - direction) % 4 == 0;
        if (!isInRow && !Global.InCircle(other.Coordinate, one.Coordinate, Elbows) && Beside(one, away) is { } near && Beside(other, away + 4) != null)
        {
            StepTo(other, near);
            return;
        }
        for (var onBoth = 1; onBoth >= 0; onBoth--)
            foreach (var turn in Sideways)
            {
                var there = SideOf(one, turn, isRight);
                if (there == null || onBoth == 1 && SideOf(other, turn, !isRight) == null)
                    continue;
                StepTo(other, there.Value);
                return;
            }

        Point? SideOf(GSprite who, int turn, bool onRight) => Beside(who, direction + (onRight ? turn : 8 - turn));

        Point? Beside(GSprite who, int way)
        {
            var step = Global.GetDirectionSubPoint(way % 8);
            var there = CellOf(who.Coordinate);
            var hasWay = TakeStep(ref there, step) && (!isMounted || TakeStep(ref there, step));
            return hasWay && !IsOccupied(there, who == one ? other : one, isMounted ? Flanks : 0) && !IsAwaited(there) ? there : null;
        }
    }

    /// <summary>In whom he stands: the leader, else another friend. Of two friends the one with the higher number makes room.</summary>
    private GSprite? InWhom(GSprite other)
    {
        if (Leader is { } leader && IsIn(leader, IsRiding || other.mHorseObject.Exists() ? Flanks : Elbows))
            return leader;
        foreach (var one in ObjectsManager.SpriteList.Values)
            if (one.SpriteType == GSpriteTypes.Other && one.RoleID < other.RoleID && IsIn(one, Elbows)) return one;
        return null;

        bool IsIn(GSprite one, int room) =>
            one is { VLife: > 0, Action: not (GActions.Walk or GActions.Run) } && Global.InCircle(other.Coordinate, one.Coordinate, room);
    }

    /// <summary>Another friend makes room there in this moment.</summary>
    private static bool IsAwaited(Point cell)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite.SpriteType == GSpriteTypes.Other && StoryBoard.FindStoryBoard(sprite.RoleID) is { } way
                && CellOf(new Point(way.DestX, way.DestY)) == cell)
                return true;
        return false;
    }

    /// <summary>There a mount would stand in a villager. Who stands so near already, for he has mounted there, only comes no nearer.</summary>
    internal bool IsTooNear(GSprite rider, Point cell)
    {
        if (rider != Leader || !IsRiding)
            return false;
        foreach (var villager in ObjectsManager.SpriteList.Values)
            if (Bars(villager, cell) && FarFrom(villager, CenterOf(cell)) < FarFrom(villager, rider.Coordinate)) return true;
        return false;

        static double FarFrom(GSprite villager, Point place) => Global.GetTwoPointDistance(villager.Coordinate, place);
    }

    /// <summary>A rider who makes straight for a villager wants to stop before him, not to pass him.</summary>
    private bool MakesForVillager(GSprite rider, int direction)
    {
        var cell = CellOf(rider.Coordinate);
        var step = Global.GetDirectionSubPoint(direction);
        for (var far = 0; IsRiding && far < Canter && TakeStep(ref cell, step); far++)
            foreach (var villager in ObjectsManager.SpriteList.Values)
                if (CellOf(villager.Coordinate) == cell && IsInTheWay(villager)) return true;
        return false;
    }

    /// <summary>He also rides round them, unless his way begins or ends there.</summary>
    private static void LeaveRoomForVillagers(byte[,] grid, Point start, Point end)
    {
        foreach (var villager in ObjectsManager.SpriteList.Values)
        {
            if (Bars(villager, start) || Bars(villager, end))
                continue;
            var middle = CellOf(villager.Coordinate);
            for (var x = middle.X - 1; x <= middle.X + 1; x++)
                for (var y = middle.Y - 1; y <= middle.Y + 1; y++)
                    if (IsInside(x, y, grid) && Bars(villager, new Point(x, y))) grid[x, y] = 0;
        }
    }

    private static bool Bars(GSprite villager, Point cell) => Global.InCircle(villager.Coordinate, CenterOf(cell), Flanks) && IsInTheWay(villager);

    /// <summary>Lamps have to be reached.</summary>
    internal static bool IsInTheWay(GSprite sprite) => sprite.SpriteType == GSpriteTypes.NPC && ArrivalAction.For(sprite).IsWithSprite;

    private static bool TakeStep(ref Point cell, Point step)
    {
        var here = cell;
        cell = new Point(here.X + step.X, here.Y + step.Y);
        return IsOneStep(here, cell);
    }

    /// <summary>Whether a neighbouring cell can be reached in one step, without walking around a corner.</summary>
    private static bool IsOneStep(Point here, Point there)
    {
        return CanWalk(there) && (CanWalk(here with { X = there.X }) || CanWalk(here with { Y = there.Y }));

        static bool CanWalk(Point cell) => GScene.CanWalk(GSpriteTypes.Other, cell);
    }

    /// <param name="but">Who may stand there.</param>
    private static bool IsOccupied(Point cell, GSprite? but = null, int room = 0)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isInRoom = sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, CenterOf(cell), room);
            if (sprite != but && (isInRoom || CellOf(sprite.Coordinate) == cell)) return true;
        }
        return false;
    }

    private void StepTo(GSprite other, Point cell)
    {
        var direction = other.Direction;
        var rotation = other.Rotation;
        var deed = other.Action;
        if (AStarMove(other, CenterOf(cell), GActions.Walk, noMouseHint: true) && StoryBoard.FindStoryBoard(other.RoleID) is { } way)
            way.Completed += (_, _) => (other.Direction, other.Rotation, other.Action) = (direction, rotation, deed);
    }
}
