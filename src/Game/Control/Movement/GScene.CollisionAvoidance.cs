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

    /// <summary>Moves another player aside if he stands inside the leader or a third player, for example because both do the same quest.
    /// This happens only on this screen, and the server does not know of it. Fighting players stay, because each attack would bring them
    /// back.</summary>
    public void MakeRoom(GSprite other)
    {
        if (EnableChangMap && AttackingSprite == null && IsIdle(other) && FindOverlapping(other) is { } one
            && FindSidestep(other, one) is { } place)
            SidestepTo(other, place);
    }

    private static bool IsIdle(GSprite other) =>
        other is { Action: GActions.Stand or GActions.Collect or GActions.Zuoxia or GActions.Shuijiao, currAction: GActions.Stand }
        && other is { Opponent: null, IsRooted: false } && !StoryBoard.ContainStoryBoard(other.RoleID);

    /// <summary>Returns the cell to which a player moves aside from the sprite that he overlaps, or null if there is no room.</summary>
    private static Point? FindSidestep(GSprite other, GSprite one)
    {
        var areBothMounted = one.mHorseObject.Exists() && other.mHorseObject.Exists();
        // Each client moves players aside on its own, and all must choose the same sides: the player with the higher role id goes to the
        // right of the other one. Directions in which both players find a free cell come first.
        var isRight = other.RoleID > one.RoleID;
        var direction = (isRight ? one : other).Direction;
        // If he already stands on one side of the other player, he moves on in this direction. Not so two mounts that stand one behind the
        // other, because they would still overlap.
        var away = Global.GetDirectionByRotation((float)Global.GetCircleAngle(one.Coordinate, other.Coordinate));
        var isInRow = areBothMounted && (away - direction) % 4 == 0;
        if (!isInRow && !Global.InCircle(other.Coordinate, one.Coordinate, PlayerSpacing)
            && FindFreeCellBeside(one, other, away) is { } near && FindFreeCellBeside(other, one, away + 4) != null)
            return near;
        return FindSide(isFreeForBoth: true) ?? FindSide(isFreeForBoth: false);

        Point? FindSide(bool isFreeForBoth)
        {
            foreach (var turn in SidestepTurns)
                if (FindFreeCellBeside(one, other, TurnBy(turn, isRight)) is { } place
                    && (!isFreeForBoth || FindFreeCellBeside(other, one, TurnBy(turn, !isRight)) != null))
                    return place;
            return null;
        }

        int TurnBy(int turn, bool toRight) => direction + (toRight ? turn : 8 - turn);
    }

    /// <summary>Returns the free cell beside a sprite in this direction, or null. A mount needs twice the room.</summary>
    /// <param name="neighbor">The sprite that overlaps with it, and will move away.</param>
    private static Point? FindFreeCellBeside(GSprite sprite, GSprite neighbor, int direction)
    {
        var isMounted = sprite.mHorseObject.Exists() || neighbor.mHorseObject.Exists();
        var step = Global.GetDirectionSubPoint(direction % 8);
        var cell = CellOf(sprite.Coordinate);
        var isFree = TryStep(ref cell, step) && (!isMounted || TryStep(ref cell, step));
        return isFree && !IsOccupied(cell, neighbor, isMounted ? MountSpacing : 0) && !IsReserved(cell) ? cell : null;
    }

    /// <summary>Returns the sprite that overlaps this player: the leader, or a player with a lower role id; null if there is
    /// none.</summary>
    private GSprite? FindOverlapping(GSprite other)
    {
        if (Leader is { } leader && Overlaps(leader, IsRiding || other.mHorseObject.Exists() ? MountSpacing : PlayerSpacing))
            return leader;
        foreach (var one in ObjectsManager.SpriteList.Values)
            if (one.SpriteType == GSpriteTypes.Other && one.RoleID < other.RoleID && Overlaps(one, PlayerSpacing)) return one;
        return null;

        bool Overlaps(GSprite one, int spacing) =>
            one is { VLife: > 0, Action: not (GActions.Walk or GActions.Run) }
                && Global.InCircle(other.Coordinate, one.Coordinate, spacing);
    }

    /// <summary>Whether another player is moving to this cell.</summary>
    private static bool IsReserved(Point cell)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite.SpriteType == GSpriteTypes.Other && StoryBoard.FindStoryBoard(sprite.RoleID) is { } movement
                && EndCellOf(movement) == cell)
                return true;
        return false;
    }

    private static Point EndCellOf(StoryBoard movement) => CellOf(new Point(movement.DestX, movement.DestY));

    /// <summary>Whether another player stands at the end of the leader's path, or will stop there. If both are on their way, the player
    /// with the lower role id keeps the place.</summary>
    private static bool IsPathEndTaken(GSprite leader)
    {
        if (StoryBoard.FindStoryBoard(leader.RoleID) is not { } path)
            return false;
        foreach (var other in ObjectsManager.SpriteList.Values)
        {
            if (other.SpriteType != GSpriteTypes.Other)
                continue;
            var movement = StoryBoard.FindStoryBoard(other.RoleID);
            var place = movement == null ? CellOf(other.Coordinate) : EndCellOf(movement);
            var keepsPlace = movement == null || other.RoleID < leader.RoleID;
            if (keepsPlace && place == EndCellOf(path)) return true;
        }
        return false;
    }

    private static bool IsNextToPlayer(GSprite leader)
    {
        foreach (var other in ObjectsManager.SpriteList.Values)
            if (other.SpriteType == GSpriteTypes.Other && Global.InCircle(other.Coordinate, leader.Coordinate, 2 * PlayerSpacing))
                return true;
        return false;
    }

    /// <summary>Whether the leader's mount would overlap an NPC on this cell. If it overlaps already, it may move away but no
    /// closer.</summary>
    internal bool IsTooCloseToNpc(GSprite rider, Point cell)
    {
        if (rider != Leader || !IsRiding)
            return false;
        foreach (var npc in ObjectsManager.SpriteList.Values)
            if (BlocksMount(npc, cell) && DistanceTo(npc, CenterOf(cell)) < DistanceTo(npc, rider.Coordinate)) return true;
        return false;

        static double DistanceTo(GSprite npc, Point place) => Global.GetTwoPointDistance(npc.Coordinate, place);
    }

    /// <summary>Whether a rider is moving straight towards an NPC. Then he wants to stop in front of it and not to pass it.</summary>
    private bool IsHeadingForNpc(GSprite rider, int direction)
    {
        var cell = CellOf(rider.Coordinate);
        var step = Global.GetDirectionSubPoint(direction);
        for (var distance = 0; IsRiding && distance < NpcLookahead && TryStep(ref cell, step); distance++)
            foreach (var npc in ObjectsManager.SpriteList.Values)
                if (CellOf(npc.Coordinate) == cell && BlocksPath(npc)) return true;
        return false;
    }

    /// <summary>Blocks the cells around NPCs for the path of a mount, except at its start and end.</summary>
    private static void BlockNpcCells(byte[,] grid, Point start, Point end)
    {
        foreach (var npc in ObjectsManager.SpriteList.Values)
        {
            if (BlocksMount(npc, start) || BlocksMount(npc, end))
                continue;
            var middle = CellOf(npc.Coordinate);
            for (var x = middle.X - 1; x <= middle.X + 1; x++)
                for (var y = middle.Y - 1; y <= middle.Y + 1; y++)
                    if (IsInside(x, y, grid) && BlocksMount(npc, new Point(x, y))) grid[x, y] = 0;
        }
    }

    private static bool BlocksMount(GSprite npc, Point cell) =>
        Global.InCircle(npc.Coordinate, CenterOf(cell), MountSpacing) && BlocksPath(npc);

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

    /// <param name="spacing">In cm: NPCs occupy this radius around them.</param>
    private static bool IsOccupied(Point cell, GSprite? ignored = null, int spacing = 0)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isTooClose = sprite.SpriteType == GSpriteTypes.NPC && Global.InCircle(sprite.Coordinate, CenterOf(cell), spacing);
            if (sprite != ignored && (isTooClose || CellOf(sprite.Coordinate) == cell)) return true;
        }
        return false;
    }

    private void SidestepTo(GSprite other, Point cell)
    {
        var direction = other.Direction;
        var rotation = other.Rotation;
        var action = other.Action;
        if (AStarMove(other, CenterOf(cell), GActions.Walk, noMouseHint: true) && StoryBoard.FindStoryBoard(other.RoleID) is { } movement)
            movement.Completed += (_, _) => (other.Direction, other.Rotation, other.Action) = (direction, rotation, action);
    }
}
