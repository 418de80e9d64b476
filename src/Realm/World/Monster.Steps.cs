namespace Dawnmere.Realms.World;

// How it gets to its prey, and where it stands there.
internal sealed partial class Monster
{
    /// <summary>How much nearer its prey may come before it steps back, and what a neighbour at its side is worth in detours.</summary>
    private const int Patience = 40, Elbows = 80;

    /// <summary>Bodies are a little wider than where they can be struck, and none stands quite still.</summary>
    private const int Sway = 25;

    /// <summary>Cells that it runs before it looks again where its prey is.</summary>
    private const int Leap = 4;

    /// <summary>It follows its prey to the end of its country, which lies where it lay yesterday.</summary>
    /// <returns>False where it stands there.</returns>
    private bool GoToTheEnd(TimeSpan now)
    {
        if (IsWalking(now))
            return true;
        var at = At(now);
        if (NextStep(at.Cell, _prey!.At(now).Cell) is not { } cell || Ground.Land.LastOnWay(at.Cell, cell, Country.Contains) is not { } last)
            return false;
        Go(at, last, HuntingSpeed, now);
        return true;
    }

    private bool IsCrowded(Position at, Position there) => at.To(there) < kind.Distance - Patience || IsTaken(at.Cell);

    private bool IsTaken((int X, int Y) cell)
    {
        foreach (var other in Ground.Beasts)
            if (other != this && other.Goal == cell)
                return true;
        return false;
    }

    /// <summary>Who has time stands in nobody, from head to tail, nor in a tent.</summary>
    /// <param name="itself">Null for one that is yet to come.</param>
    public static bool HasRoom(MapInstance ground, MonsterDefinition kind, (int X, int Y) cell, Monster? itself = null)
    {
        if (!ground.Land.HasRoom(cell, kind.Size))
            return false;
        var place = Position.Middle(cell.X, cell.Y);
        foreach (var other in ground.Beasts)
            if (other != itself && (other._den ?? other.Goal) is var (x, y) && Position.Middle(x, y).To(place) <= (kind.Size + other.Kind.Size) / 2.0 + Sway)
                return false;
        return true;
    }

    private bool HasRoom((int X, int Y) cell) => HasRoom(Ground, kind, cell, this);

    /// <summary>The whole camp has one middle. Great ones lie there, others beside each other around it.</summary>
    private (int X, int Y) FindDen()
    {
        var middle = Ground.Land.NearestFree(home.At);
        return kind.IsGreat ? middle.Cell : Ground.Land.NearestFree(middle, cell => HasRoom(cell) && Ground.Land.IsWay(middle.Cell, cell)).Cell;
    }

    /// <summary>Nobody who stands there is walked through: on its way it comes no nearer to him than it is, or than it fights.</summary>
    private bool IsInSomebodysPlace(Position from, Position to, TimeSpan now)
    {
        foreach (var hero in Ground.Heroes)
            if (hero.At(now) is var there && there.ToLine(from, to) is var near && near < kind.Distance && near < there.To(from))
                return true;
        return false;
    }

    /// <summary>Where it can strike its prey from its weapon's length: near, free, with room at its sides, and rather beside it on the picture: else their
    /// names and signs lie over each other.</summary>
    private (int X, int Y)? FindPost(Position at, Position there)
    {
        (int X, int Y)? best = null;
        var least = double.MaxValue;
        var far = kind.Reach / MapData.CellSize + 1;
        var taken = Ground.TakenAround(there.Cell, far + 1, this);
        for (var x = there.Cell.X - far; x <= there.Cell.X + far; x++)
            for (var y = there.Cell.Y - far; y <= there.Cell.Y + far; y++)
            {
                var place = Position.Middle(x, y);
                var distance = place.To(there);
                if (distance < kind.Distance || distance > kind.Reach || taken.Contains((x, y)))
                    continue;
                var cost = at.To(place) + distance * 2 + place.Depth(there);
                foreach (var other in taken)
                    if (Math.Abs(other.X - x) <= 1 && Math.Abs(other.Y - y) <= 1)
                        cost += Elbows;
                if (cost < least && Ground.Land.IsWay((x, y), there.Cell) && Country.Contains(place))
                    (best, least) = ((x, y), cost);
            }
        return best;
    }

    /// <summary>As far as it runs at once on its way there, which leads round walls; null when there is none, or too long a one.</summary>
    private (int X, int Y)? NextStep((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        if (steps <= Leap && Ground.Land.IsWay(from, to))
            return to;
        if (steps > Leap && (from.X + (to.X - from.X) * Leap / steps, from.Y + (to.Y - from.Y) * Leap / steps) is var cell
            && Ground.Land.IsWay(from, cell) && Ground.Land.IsWay(cell, to))
            return cell;
        var way = Ground.Land.Way(from, to, 2 * Country.Range / MapData.CellSize);
        return way.Count == 0 ? null : way.Take(Leap).Last(cell => Ground.Land.IsWay(from, cell));
    }

    private void Go(Position from, (int X, int Y) cell, int speed, TimeSpan now)
    {
        Walk(from, [cell], speed, now);
        Ground.Tell(this, CMD_SPR_MOVE, WayToSend(now));
    }

    /// <summary>Clients who have seen it set out reckon its way from there. From the middle of it a wall might lead them round another side, so who comes
    /// then is told all of it.</summary>
    public override SpriteNotifyOtherMoveData WayToSend(TimeSpan now) => new()
    {
        roleID = ID,
        action = 1,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        pathString = now > Begun ? [At(now).Cell.X, At(now).Cell.Y, Way[^1].X, Way[^1].Y] : null,
        moveCost = Speed * 1000 / 600,
    };
}
