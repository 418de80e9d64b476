namespace ZaVidaRideva.GameEngine.Scene;

// Collision avoidance: players do not stand inside each other, and mounts not inside NPCs.
public partial class GScene
{
    /// <summary>In cm: two sprites overlap if their centres are closer than this, without and with a mount.</summary>
    private const int PlayerSpacing = 50, MountSpacing = 150;

    /// <summary>In cells: how far ahead a rider looks for NPCs.</summary>
    private const int NpcLookahead = 3;

    /// <summary>Directions of a sidestep in eighths of a turn: right and left first, never forward.</summary>
    private static readonly int[] SidestepTurns = [2, 6, 3, 5, 4];

    /// <summary>Moves another player aside if he stands inside a friend, for example because both do the same quest. This happens only on
    /// this screen, and the server does not know of it. Players who fight stay, because each attack would bring them back.</summary>
    public void MakeRoom(GSprite other)
    {
        var isStill = other is { Action: GActions.Stand or GActions.Collect or GActions.Zuoxia or GActions.Shuijiao, currAction: GActions.Stand }
            && other is { Opponent: null, IsRooted: false } && !StoryBoard.ContainStoryBoard(other.RoleID);
        if (!EnableChangMap || AttackingSprite != null || !isStill || FindOverlapping(other) is not { } one)
            return;
        // A mount needs twice the room.
        var isMounted = one.mHorseObject.Exists() || other.mHorseObject.Exists();
        // Both players see the one with the higher role id on the right of the other. They choose a side that is free for both of them, or
        // each might see the other one on his left.
        var isRight = other.RoleID > one.RoleID;
        var direction = (isRight ? one : other).Direction;
        // A player who already stands on one side of the other only moves on in this direction. Two mounts in a row would still overlap.
        var away = Global.GetDirectionByRotation((float)Global.GetCircleAngle(one.Coordinate, other.Coordinate));
        var isInRow = one.mHorseObject.Exists() && other.mHorseObject.Exists() && (away - direction) % 4 == 0;
        if (!isInRow && !Global.InCircle(other.Coordinate, one.Coordinate, PlayerSpacing) && FindPlaceBeside(one, away) is { } near && FindPlaceBeside(other, away + 4) != null)
        {
            SidestepTo(other, near);
            return;
        }
        for (var onBoth = 1; onBoth >= 0; onBoth--)
            foreach (var turn in SidestepTurns)
            {
                var there = SideOf(one, turn, isRight);
                if (there == null || onBoth == 1 && SideOf(other, turn, !isRight) == null)
                    continue;
                SidestepTo(other, there.Value);
                return;
            }

        Point? SideOf(GSprite who, int turn, bool onRight) => FindPlaceBeside(who, direction + (onRight ? turn : 8 - turn));

        Point? FindPlaceBeside(GSprite who, int way)
        {
            var step = Global.GetDirectionSubPoint(way % 8);
            var there = CellOf(who.Coordinate);
            var hasWay = TryStep(ref there, step) && (!isMounted || TryStep(ref there, step));
            return hasWay && !IsOccupied(there, who == one ? other : one, isMounted ? MountSpacing : 0) && !IsReserved(there) ? there : null;
        }
    }

    /// <summary>Returns the sprite that overlaps this player: the leader, or a player with a lower role id; null if there is
    /// none.</summary>
    private GSprite? FindOverlapping(GSprite other)
    {
        if (Leader is { } leader && IsIn(leader, IsRiding || other.mHorseObject.Exists() ? MountSpacing : PlayerSpacing))
            return leader;
        foreach (var one in ObjectsManager.SpriteList.Values)
            if (one.SpriteType == GSpriteTypes.Other && one.RoleID < other.RoleID && IsIn(one, PlayerSpacing)) return one;
        return null;

        bool IsIn(GSprite one, int room) =>
            one is { VLife: > 0, Action: not (GActions.Walk or GActions.Run) } && Global.InCircle(other.Coordinate, one.Coordinate, room);
    }

    /// <summary>Whether another player is moving to this cell.</summary>
    private static bool IsReserved(Point cell)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite.SpriteType == GSpriteTypes.Other && StoryBoard.FindStoryBoard(sprite.RoleID) is { } way
                && CellOf(new Point(way.DestX, way.DestY)) == cell)
                return true;
        return false;
    }

    /// <summary>Whether the leader's mount would overlap an NPC on this cell. If it overlaps already, it may move away but no
    /// closer.</summary>
    internal bool IsTooCloseToNpc(GSprite rider, Point cell)
    {
        if (rider != Leader || !IsRiding)
            return false;
        foreach (var villager in ObjectsManager.SpriteList.Values)
            if (BlocksMount(villager, cell) && FarFrom(villager, CenterOf(cell)) < FarFrom(villager, rider.Coordinate)) return true;
        return false;

        static double FarFrom(GSprite villager, Point place) => Global.GetTwoPointDistance(villager.Coordinate, place);
    }

    /// <summary>Whether a rider is moving straight towards an NPC. Then he wants to stop in front of it and not to pass it.</summary>
    private bool IsHeadingForNpc(GSprite rider, int direction)
    {
        var cell = CellOf(rider.Coordinate);
        var step = Global.GetDirectionSubPoint(direction);
        for (var far = 0; IsRiding && far < NpcLookahead && TryStep(ref cell, step); far++)
            foreach (var villager in ObjectsManager.SpriteList.Values)
                if (CellOf(villager.Coordinate) == cell && BlocksPath(villager)) return true;
        return false;
    }

    /// <summary>Blocks the cells around NPCs for the path of a mount, except at its start and end.</summary>
    private static void BlockNpcCells(byte[,] grid, Point start, Point end)
    {
        foreach (var villager in ObjectsManager.SpriteList.Values)
        {
            if (BlocksMount(villager, start) || BlocksMount(villager, end))
                continue;
            var middle = CellOf(villager.Coordinate);
            for (var x = middle.X - 1; x <= middle.X + 1; x++)
                for (var y = middle.Y - 1; y <= middle.Y + 1; y++)
                    if (IsInside(x, y, grid) && BlocksMount(villager, new Point(x, y))) grid[x, y] = 0;
        }
    }

    private static bool BlocksMount(GSprite villager, Point cell) => Global.InCircle(villager.Coordinate, CenterOf(cell), MountSpacing) && BlocksPath(villager);

    /// <summary>Whether an NPC blocks the way of a mount. Objects such as lamps do not, because the leader must get close to
    /// them.</summary>
    internal static bool BlocksPath(GSprite sprite) => sprite.SpriteType == GSpriteTypes.NPC && ArrivalAction.For(sprite).StopsBesideSprite;

    private static bool TryStep(ref Point cell, Point step)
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

    /// <param name="but">This sprite is ignored.</param>
    /// <param name="room">In cm: NPCs occupy this radius around them.</param>
    private static bool IsOccupied(Point cell, GSprite? but = null, int room = 0)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isInRoom = sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, CenterOf(cell), room);
            if (sprite != but && (isInRoom || CellOf(sprite.Coordinate) == cell)) return true;
        }
        return false;
    }

    private void SidestepTo(GSprite other, Point cell)
    {
        var direction = other.Direction;
        var rotation = other.Rotation;
        var deed = other.Action;
        if (AStarMove(other, CenterOf(cell), GActions.Walk, noMouseHint: true) && StoryBoard.FindStoryBoard(other.RoleID) is { } way)
            way.Completed += (_, _) => (other.Direction, other.Rotation, other.Action) = (direction, rotation, deed);
    }
}
