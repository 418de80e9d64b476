namespace Dawnmere.Realms.World;

/// <summary>Somebody who lives on a map. Where it is follows from its way and the time since it set out.</summary>
internal abstract class Actor(int id, MapInstance ground, Position place, TimeSpan begun = default)
{
    /// <summary>How much earlier than allowed a wish may arrive.</summary>
    protected static readonly TimeSpan Grace = TimeSpan.FromMilliseconds(300);

    private static readonly TimeSpan CalmAfterFight = TimeSpan.FromSeconds(5);

    /// <summary>For so long it is known where somebody was before he went another way.</summary>
    private static readonly TimeSpan Remembered = TimeSpan.FromSeconds(5);

    private MoveSegment _leg = new(place, [], 0, 600, begun, null);
    private (TimeSpan Now, Position Place, int Next)? _last;
    private ActiveEffects? _lasting;

    public int ID => id;

    public MapInstance Ground => ground;

    /// <summary>0 to 7, clockwise from the north.</summary>
    public int Direction { get; set; }

    /// <summary>When it has set out or come to a stand.</summary>
    protected TimeSpan Begun => _leg.Begun;

    /// <summary>Centimetres a second.</summary>
    public int Speed => _leg.Speed;

    /// <summary>The cells where it turns, in the order of its way.</summary>
    public ReadOnlySpan<(int X, int Y)> Way => _leg.Way;

    /// <summary>The cell where it stands or will stand.</summary>
    public (int X, int Y) Goal => _leg.Way.Length > 0 ? _leg.Way[^1] : _leg.Start.Cell;

    public (int X, int Y) Block { get; set; }

    public abstract int Level { get; }

    public abstract int Life { get; set; }

    public abstract int MaxLife { get; }

    public abstract CombatStats Strength { get; }

    public bool IsAlive => Life > 0;

    /// <summary>Neither dead nor gone to another map since somebody took aim at it.</summary>
    public bool IsThere => IsAlive && ground.Find(id) == this;

    /// <summary>Until then it can neither walk nor strike.</summary>
    public TimeSpan HeldUntil { get; set; }

    /// <summary>It can walk and strike again, before its time.</summary>
    public void Free()
    {
        HeldUntil = default;
        Lasting.Free();
    }

    /// <summary>What is on it for a time, for whoever sees it.</summary>
    public ActiveEffects Lasting => _lasting ??= new ActiveEffects(this);

    /// <summary>Until then nobody notices or harms it.</summary>
    public TimeSpan SafeUntil { get; set; }

    public virtual bool IsSafe(TimeSpan now) => SafeUntil > now;

    /// <summary>When somebody has hurt it, or it somebody else.</summary>
    public TimeSpan LastHurt { get; set; }

    /// <summary>Its fight is over.</summary>
    public bool IsCalm(TimeSpan now) => now - LastHurt > CalmAfterFight;

    /// <summary>The life that comes back in a second of rest.</summary>
    public int Relief => Math.Max(1, MaxLife / 25);

    /// <summary>What raises its attack or wears it down for a while, one of each kind.</summary>
    public Dictionary<int, ActiveBuff> States { get; } = [];

    /// <summary>The venom of each role that has poisoned it.</summary>
    public Dictionary<int, ActiveBuff> Venoms { get; } = [];

    /// <summary>How many times as strong as usual it is by a state.</summary>
    public double Raised(int state, TimeSpan now) => States.TryGetValue(state, out var one) && one.Until > now ? 1 + one.Share : 1;

    public bool IsWalking(TimeSpan now) => Find(now).Next < _leg.Way.Length;

    public Position At(TimeSpan now) => Find(now).Place;

    public void Stand(Position place, int direction, TimeSpan now)
    {
        Begin(new MoveSegment(place, [], 0, Speed, now, _leg));
        Direction = direction;
    }

    public void Walk(Position from, (int X, int Y)[] corners, int speed, TimeSpan now)
    {
        // A client goes from where he stands, not back to the middle of that cell.
        var first = Player != null && corners.Length > 1 && ground.Land.IsWay(from.Cell, corners[1]) ? 1 : 0;
        // Where his last step leads he looks, and whoever comes when he stands there sees him so.
        var end = Position.Middle(corners[^1].X, corners[^1].Y);
        if ((corners.Length > first + 1 ? Position.Middle(corners[^2].X, corners[^2].Y) : from) is var before && before != end) Direction = before.DirectionTo(end);
        Begin(new MoveSegment(from, corners, first, speed, now, _leg));
    }

    private void Begin(MoveSegment next)
    {
        _leg = next;
        _last = null;
        while (next.Before != null && next.Begun > _leg.Begun - Remembered) next = next.Before;
        next.Before = null;
    }

    /// <summary>Whose client leads it.</summary>
    public virtual Hero? Player => null;

    /// <summary>What is left of its way, as others see it.</summary>
    public virtual SpriteNotifyOtherMoveData WayToSend(TimeSpan now) => new()
    {
        roleID = ID,
        action = 2,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        pathString = [At(now).Cell.X, At(now).Cell.Y, .. _leg.Way.Skip(Find(now).Next).SelectMany(static cell => new[] { cell.X, cell.Y })],
        moveCost = Speed * 1000 / 600,
    };

    /// <summary>Others see it stand there.</summary>
    public void TellPlace(Position place) => ground.Tell(this, CMD_SPR_MOVEEND, new SCMoveEnd(id, ground.Land.Code, 0, place.X, place.Y, Direction, 0, 0));

    /// <summary>Tells a newcomer all that he would know if he had been here: who it is, where it goes, and what is on it.</summary>
    public void Show(Hero watcher, TimeSpan now)
    {
        if (!IsThereFor(watcher))
            return;
        Describe(watcher.Visitor, now);
        if (IsWalking(now)) watcher.Visitor.Send(CMD_SPR_MOVE, WayToSend(now));
        Lasting.ShowTo(watcher.Visitor);
    }

    /// <summary>Some are there only for those whom they concern.</summary>
    public virtual bool IsThereFor(Hero watcher) => true;

    /// <summary>Who it is, how it looks, and where it stands.</summary>
    protected abstract void Describe(Visitors.ClientSession watcher, TimeSpan now);

    /// <summary>Where it is, and which corner of its way comes next. Within a step many ask for it, so the last answer is kept.</summary>
    private (TimeSpan Now, Position Place, int Next) Find(TimeSpan now)
    {
        if (_last is not { } known || known.Now != now)
        {
            var (place, next) = Reckon(now);
            // A straight way may cut the corner of a cell where nobody can stand, and who stops there stands beside it.
            _last = known = (now, ground.Land.IsFree(place) ? place : ground.Land.NearestFree(place), next);
        }
        return known;
    }

    private (Position Place, int Next) Reckon(TimeSpan now)
    {
        var then = _leg;
        while (then.Begun > now && then.Before != null) then = then.Before;
        var from = then.Start;
        var left = Math.Max(0, (now - then.Begun).TotalSeconds * then.Speed);
        var way = then.Way;
        for (var next = then.First; next < way.Length; next++)
        {
            var to = Position.Middle(way[next].X, way[next].Y);
            var distance = from.To(to);
            if (left < distance)
                return (new Position((int)(from.X + (to.X - from.X) * left / distance), (int)(from.Y + (to.Y - from.Y) * left / distance)), next);
            from = to;
            left = left - distance;
        }
        return (from, way.Length);
    }

    /// <summary>A way, or a place to stand, from a time on.</summary>
    private sealed class MoveSegment(Position start, (int X, int Y)[] way, int first, int speed, TimeSpan begun, MoveSegment? before)
    {
        public Position Start => start;

        public (int X, int Y)[] Way => way;

        /// <summary>The corner to which it leads first.</summary>
        public int First => first;

        public int Speed => speed;

        public TimeSpan Begun => begun;

        public MoveSegment? Before { get; set; } = before;
    }
}

internal readonly record struct ActiveBuff(double Share, TimeSpan Until);
