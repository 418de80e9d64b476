namespace Dawnmere.Realms.World;

/// <summary>Somebody who lives on a map. Where it is follows from its way and the time since it set out.</summary>
internal abstract class Actor(int id, MapInstance map, Position position, TimeSpan startTime = default)
{
    /// <summary>How much earlier than allowed a wish may arrive.</summary>
    protected static readonly TimeSpan EarlyTolerance = TimeSpan.FromMilliseconds(300);

    private static readonly TimeSpan OutOfCombatDelay = TimeSpan.FromSeconds(5);

    /// <summary>For so long it is known where somebody was before he went another way.</summary>
    private static readonly TimeSpan HistoryLength = TimeSpan.FromSeconds(5);

    private MoveSegment _segment = new(position, [], 0, 600, startTime, null);
    private (TimeSpan Now, Position Place, int Next)? _cachedPosition;
    private ActiveEffects? _effects;

    public int ID => id;

    public MapInstance Map => map;

    /// <summary>0 to 7, clockwise from the north.</summary>
    public int Direction { get; set; }

    /// <summary>When it has set out or come to a stand.</summary>
    protected TimeSpan SegmentStart => _segment.StartTime;

    /// <summary>Centimetres a second.</summary>
    public int Speed => _segment.Speed;

    /// <summary>The cells where it turns, in the order of its way.</summary>
    public ReadOnlySpan<(int X, int Y)> Waypoints => _segment.Waypoints;

    /// <summary>The cell where it stands or will stand.</summary>
    public (int X, int Y) Destination => _segment.Waypoints.Length > 0 ? _segment.Waypoints[^1] : _segment.Start.Cell;

    public (int X, int Y) Block { get; set; }

    public abstract int Level { get; }

    public abstract int Life { get; set; }

    public abstract int MaxLife { get; }

    public abstract CombatStats Stats { get; }

    public bool IsAlive => Life > 0;

    /// <summary>Neither dead nor gone to another map since somebody took aim at it.</summary>
    public bool IsAliveOnMap => IsAlive && map.Find(id) == this;

    /// <summary>Until then it can neither walk nor strike.</summary>
    public TimeSpan StunnedUntil { get; set; }

    /// <summary>It can walk and strike again, before its time.</summary>
    public void EndStun()
    {
        StunnedUntil = default;
        Effects.EndStun();
    }

    /// <summary>What is on it for a time, for whoever sees it.</summary>
    public ActiveEffects Effects => _effects ??= new ActiveEffects(this);

    /// <summary>Until then nobody notices or harms it.</summary>
    public TimeSpan InvulnerableUntil { get; set; }

    public virtual bool IsInvulnerable(TimeSpan now) => InvulnerableUntil > now;

    /// <summary>When somebody has hurt it, or it somebody else.</summary>
    public TimeSpan LastCombat { get; set; }

    /// <summary>Its fight is over.</summary>
    public bool IsOutOfCombat(TimeSpan now) => now - LastCombat > OutOfCombatDelay;

    /// <summary>The life that comes back in a second of rest.</summary>
    public int LifeRegen => Math.Max(1, MaxLife / 25);

    /// <summary>What raises its attack or wears it down for a while, one of each kind.</summary>
    public Dictionary<int, ActiveBuff> Buffs { get; } = [];

    /// <summary>The venom of each role that has poisoned it.</summary>
    public Dictionary<int, ActiveBuff> Poisons { get; } = [];

    /// <summary>How many times as strong as usual it is by a state.</summary>
    public double BuffMultiplier(int buffID, TimeSpan now) =>
        Buffs.TryGetValue(buffID, out var one) && one.Until > now ? 1 + one.Strength : 1;

    public bool IsWalking(TimeSpan now) => Locate(now).Next < _segment.Waypoints.Length;

    public Position PositionAt(TimeSpan now) => Locate(now).Place;

    public void StopAt(Position position, int direction, TimeSpan now)
    {
        StartSegment(new MoveSegment(position, [], 0, Speed, now, _segment));
        Direction = direction;
    }

    public void Walk(Position from, (int X, int Y)[] waypoints, int speed, TimeSpan now)
    {
        // A client goes from where he stands, not back to the middle of that cell.
        var firstWaypoint = Controller != null && waypoints.Length > 1 && map.Data.IsLineWalkable(from.Cell, waypoints[1]) ? 1 : 0;
        // Where his last step leads he looks, and whoever comes when he stands there sees him so.
        var end = Position.CellCenter(waypoints[^1].X, waypoints[^1].Y);
        if ((waypoints.Length > firstWaypoint + 1 ? Position.CellCenter(waypoints[^2].X, waypoints[^2].Y) : from) is var previous
            && previous != end)
            Direction = previous.DirectionTo(end);
        StartSegment(new MoveSegment(from, waypoints, firstWaypoint, speed, now, _segment));
    }

    private void StartSegment(MoveSegment next)
    {
        _segment = next;
        _cachedPosition = null;
        while (next.Previous != null && next.StartTime > _segment.StartTime - HistoryLength) next = next.Previous;
        next.Previous = null;
    }

    /// <summary>Whose client leads it.</summary>
    public virtual Hero? Controller => null;

    /// <summary>What is left of its way, as others see it.</summary>
    public virtual SpriteNotifyOtherMoveData ToMoveMessage(TimeSpan now) => new()
    {
        roleID = ID,
        action = 2,
        toX = Waypoints[^1].X,
        toY = Waypoints[^1].Y,
        pathString = [PositionAt(now).Cell.X, PositionAt(now).Cell.Y, .. _segment.Waypoints.Skip(Locate(now).Next)
            .SelectMany(static cell => new[] { cell.X, cell.Y })],
        moveCost = Speed * 1000 / 600,
    };

    /// <summary>Others see it stand there.</summary>
    public void BroadcastPosition(Position position) =>
        map.BroadcastToOthers(this, CMD_SPR_MOVEEND, new SCMoveEnd(id, map.Data.Code, 0, position.X, position.Y, Direction, 0, 0));

    /// <summary>Tells a newcomer all that he would know if he had been here: who it is, where it goes, and what is on it.</summary>
    public void ShowTo(Hero viewer, TimeSpan now)
    {
        if (!IsVisibleTo(viewer))
            return;
        SendAppearance(viewer.Session, now);
        if (IsWalking(now)) viewer.Session.Send(CMD_SPR_MOVE, ToMoveMessage(now));
        Effects.SendTo(viewer.Session);
    }

    /// <summary>Some are there only for those whom they concern.</summary>
    public virtual bool IsVisibleTo(Hero viewer) => true;

    /// <summary>Who it is, how it looks, and where it stands.</summary>
    protected abstract void SendAppearance(Visitors.ClientSession session, TimeSpan now);

    /// <summary>Where it is, and which corner of its way comes next. Within a step many ask for it, so the last answer is kept.</summary>
    private (TimeSpan Now, Position Place, int Next) Locate(TimeSpan now)
    {
        if (_cachedPosition is not { } known || known.Now != now)
        {
            var (position, next) = ComputePosition(now);
            // A straight way may cut the corner of a cell where nobody can stand, and who stops there stands beside it.
            _cachedPosition = known = (now, map.Data.IsWalkable(position) ? position : map.Data.NearestWalkable(position), next);
        }
        return known;
    }

    private (Position Place, int Next) ComputePosition(TimeSpan now)
    {
        var segment = _segment;
        while (segment.StartTime > now && segment.Previous != null) segment = segment.Previous;
        var from = segment.Start;
        var left = Math.Max(0, (now - segment.StartTime).TotalSeconds * segment.Speed);
        var waypoints = segment.Waypoints;
        for (var next = segment.FirstWaypoint; next < waypoints.Length; next++)
        {
            var to = Position.CellCenter(waypoints[next].X, waypoints[next].Y);
            var distance = from.DistanceTo(to);
            if (left < distance)
                return (new Position((int)(from.X + (to.X - from.X) * left / distance), (int)(from.Y + (to.Y - from.Y) * left / distance)),
                    next);
            from = to;
            left = left - distance;
        }
        return (from, waypoints.Length);
    }

    /// <summary>A way, or a place to stand, from a time on.</summary>
    private sealed class MoveSegment(Position start, (int X, int Y)[] waypoints, int firstWaypoint, int speed, TimeSpan startTime,
        MoveSegment? previous)
    {
        public Position Start => start;

        public (int X, int Y)[] Waypoints => waypoints;

        /// <summary>The corner to which it leads first.</summary>
        public int FirstWaypoint => firstWaypoint;

        public int Speed => speed;

        public TimeSpan StartTime => startTime;

        public MoveSegment? Previous { get; set; } = previous;
    }
}

internal readonly record struct ActiveBuff(double Strength, TimeSpan Until);
