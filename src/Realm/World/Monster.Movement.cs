namespace Dawnmere.Realms.World;

// How a monster reaches its target and where it stands in a fight.
internal sealed partial class Monster
{
    /// <summary>In cm: how much closer than the preferred distance a target may come before the monster steps back, and the detour that the
    /// monster accepts to avoid a neighbour.</summary>
    private const int StepBackMargin = 40, CrowdingCost = 80;

    /// <summary>In cm. The smallest gap to another monster that counts as enough room.</summary>
    private const int BodyMargin = 25;

    /// <summary>After this number of cells the monster checks again where its target is.</summary>
    private const int CellsPerRun = 4;

    /// <summary>Follows a target that has left the leash area up to its edge.</summary>
    /// <returns>False if the monster cannot get closer.</returns>
    private bool ChaseToLeashEdge(TimeSpan now)
    {
        if (IsWalking(now))
            return true;
        var position = PositionAt(now);
        if (NextPathCell(position.Cell, _target!.PositionAt(now).Cell) is not { } cell
            || Map.Data.LastCellOnLine(position.Cell, cell, Leash.Contains) is not { } last)
            return false;
        MoveTo(position, last, ChaseSpeed, now);
        return true;
    }

    private bool IsCrowded(Position position, Position targetPosition) =>
        position.DistanceTo(targetPosition) < definition.PreferredDistance - StepBackMargin || IsOccupied(position.Cell);

    private bool IsOccupied((int X, int Y) cell)
    {
        foreach (var other in Map.Monsters)
            if (other != this && other.Destination == cell)
                return true;
        return false;
    }

    /// <summary>Whether a monster fits there without touching others or obstacles. Only checked outside of fights.</summary>
    /// <param name="itself">Null for a new monster.</param>
    public static bool HasRoom(MapInstance map, MonsterDefinition definition, (int X, int Y) cell, Monster? itself = null)
    {
        if (!map.Data.HasRoomFor(cell, definition.Length))
            return false;
        var position = Position.CellCenter(cell.X, cell.Y);
        foreach (var other in map.Monsters)
        {
            var (x, y) = other._restCell ?? other.Destination;
            var distance = Position.CellCenter(x, y).DistanceTo(position);
            if (other != itself && distance <= (definition.Length + other.Definition.Length) / 2.0 + BodyMargin)
                return false;
        }
        return true;
    }

    private bool HasRoom((int X, int Y) cell) => HasRoom(Map, definition, cell, this);

    /// <summary>Returns the cell in the spawn area where the monster rests. Elites and bosses rest in the center, others as close to it as
    /// there is room.</summary>
    private (int X, int Y) FindRestCell()
    {
        var center = Map.Data.NearestWalkable(spawn.Position);
        if (definition.IsEliteOrBoss)
            return center.Cell;
        return Map.Data.NearestWalkable(center, cell => HasRoom(cell) && Map.Data.IsLineWalkable(center.Cell, cell)).Cell;
    }

    /// <summary>Whether the way leads through a hero: closer to him than the monster is now, and closer than its preferred
    /// distance.</summary>
    private bool WouldPassThroughHero(Position from, Position to, TimeSpan now)
    {
        foreach (var hero in Map.ConnectedHeroes)
        {
            var heroPosition = hero.PositionAt(now);
            var distance = heroPosition.DistanceToLine(from, to);
            if (distance < definition.PreferredDistance && distance < heroPosition.DistanceTo(from))
                return true;
        }
        return false;
    }

    /// <summary>Finds a free cell from which the monster can hit its target. Prefers cells without other monsters next to them, and cells
    /// beside the target on the screen, where the nameplates do not overlap.</summary>
    private (int X, int Y)? FindAttackCell(Position origin, Position targetPosition)
    {
        (int X, int Y)? best = null;
        var lowestCost = double.MaxValue;
        var range = definition.AttackRange / MapData.CellSize + 1;
        var occupied = Map.OccupiedCellsNear(targetPosition.Cell, range + 1, this);
        for (var x = targetPosition.Cell.X - range; x <= targetPosition.Cell.X + range; x++)
            for (var y = targetPosition.Cell.Y - range; y <= targetPosition.Cell.Y + range; y++)
            {
                var position = Position.CellCenter(x, y);
                var distance = position.DistanceTo(targetPosition);
                if (distance < definition.PreferredDistance || distance > definition.AttackRange || occupied.Contains((x, y)))
                    continue;
                var cost = origin.DistanceTo(position) + distance * 2 + position.ScreenDepthTo(targetPosition);
                foreach (var other in occupied)
                    if (Math.Abs(other.X - x) <= 1 && Math.Abs(other.Y - y) <= 1) cost += CrowdingCost;
                if (cost >= lowestCost || !Map.Data.IsLineWalkable((x, y), targetPosition.Cell) || !Leash.Contains(position))
                    continue;
                best = (x, y);
                lowestCost = cost;
            }
        return best;
    }

    /// <summary>Returns the farthest of the next <see cref="CellsPerRun"/> cells on the path that the monster can reach in a straight line;
    /// null if there is no path, or only a very long one.</summary>
    private (int X, int Y)? NextPathCell((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        if (steps <= CellsPerRun)
        {
            if (Map.Data.IsLineWalkable(from, to))
                return to;
        }
        else
        {
            var cell = (from.X + (to.X - from.X) * CellsPerRun / steps, from.Y + (to.Y - from.Y) * CellsPerRun / steps);
            if (Map.Data.IsLineWalkable(from, cell) && Map.Data.IsLineWalkable(cell, to))
                return cell;
        }
        var path = Map.Data.FindPath(from, to, 2 * Leash.Range / MapData.CellSize);
        return path.Count == 0 ? null : path.Take(CellsPerRun).Last(cell => Map.Data.IsLineWalkable(from, cell));
    }

    private void MoveTo(Position from, (int X, int Y) cell, int speed, TimeSpan now)
    {
        Walk(from, [cell], speed, now);
        Map.BroadcastToOthers(this, CMD_SPR_MOVE, ToMoveMessage(now));
    }

    /// <summary>Contains the path only for players who arrive after the start, because their clients might compute one around the other
    /// side of a wall.</summary>
    public override SpriteNotifyOtherMoveData ToMoveMessage(TimeSpan now) => new()
    {
        roleID = ID,
        action = 1,
        toX = Waypoints[^1].X,
        toY = Waypoints[^1].Y,
        pathString = now > SegmentStart ? [PositionAt(now).Cell.X, PositionAt(now).Cell.Y, Waypoints[^1].X, Waypoints[^1].Y] : null,
        moveCost = Speed * 1000 / NormalSpeed,
    };
}
