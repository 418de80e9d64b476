namespace Dawnmere.Realms.World;

/// <summary>A hero, monster, pet, corpse or grave lamp on a map. Its position follows from its path and the time since it
/// started.</summary>
internal abstract class Actor(int id, MapInstance map, Position position, TimeSpan startTime = default)
{
    /// <summary>How early a client's request may arrive, because its clock may be ahead.</summary>
    protected static readonly TimeSpan EarlyTolerance = TimeSpan.FromMilliseconds(300);

    /// <summary>In cm/s. Clients get speeds relative to this one.</summary>
    protected const int NormalSpeed = 600;

    private static readonly TimeSpan OutOfCombatDelay = TimeSpan.FromSeconds(5);

    /// <summary>How long old path segments are kept, to find past positions.</summary>
    private static readonly TimeSpan HistoryLength = TimeSpan.FromSeconds(5);

    private MoveSegment _segment = new(position, [], 0, NormalSpeed, startTime, null);
    private (TimeSpan Now, Position Place, int Next)? _cachedPosition;
    private ActiveEffects? _effects;

    public int ID => id;

    public MapInstance Map => map;

    /// <summary>0 to 7, clockwise from north.</summary>
    public int Direction { get; set; }

    /// <summary>When the actor started or stopped moving.</summary>
    protected TimeSpan SegmentStart => _segment.StartTime;

    /// <summary>In cm/s.</summary>
    public int Speed => _segment.Speed;

    public ReadOnlySpan<(int X, int Y)> Waypoints => _segment.Waypoints;

    /// <summary>The cell where the actor stands, or where its path ends.</summary>
    public (int X, int Y) Destination => _segment.Waypoints.Length > 0 ? _segment.Waypoints[^1] : _segment.Start.Cell;

    /// <summary>The block of the map where the actor was at the last update. Players see the actors in the blocks near their own.</summary>
    public (int X, int Y) ViewBlock { get; set; }

    public abstract int Level { get; }

    public abstract int Life { get; set; }

    public abstract int MaxLife { get; }

    public abstract CombatStats Stats { get; }

    public bool IsAlive => Life > 0;

    /// <summary>False once the actor has died or left the map. Delayed hits check this.</summary>
    public bool IsAliveOnMap => IsAlive && map.Find(id) == this;

    /// <summary>The time until which the actor can neither move nor attack.</summary>
    public TimeSpan StunnedUntil { get; set; }

    /// <summary>Ends a stun early.</summary>
    public void EndStun()
    {
        StunnedUntil = default;
        Effects.EndStun();
    }

    public ActiveEffects Effects => _effects ??= new ActiveEffects(this);

    /// <summary>The time until which nothing damages the actor, and no monster begins a fight with it.</summary>
    public TimeSpan InvulnerableUntil { get; set; }

    public virtual bool IsInvulnerable(TimeSpan now) => InvulnerableUntil > now;

    /// <summary>When the actor last attacked or was attacked. Attacks that miss count, too.</summary>
    public TimeSpan LastCombat { get; set; }

    public bool IsOutOfCombat(TimeSpan now) => now - LastCombat > OutOfCombatDelay;

    /// <summary>Life per second out of combat.</summary>
    public int LifeRegen => Math.Max(1, MaxLife / 25);

    /// <summary>By buff ID. Only one of each kind is active.</summary>
    public Dictionary<int, ActiveBuff> Buffs { get; } = [];

    /// <summary>By the ID of the hero who caused the poison.</summary>
    public Dictionary<int, ActiveBuff> Poisons { get; } = [];

    /// <summary>Returns the factor by which a buff changes attack or defence; 1 without the buff.</summary>
    public double BuffMultiplier(int buffID, TimeSpan now) =>
        Buffs.TryGetValue(buffID, out var one) && one.Until > now ? 1 + one.Strength : 1;

    public bool IsWalking(TimeSpan now) => LocateOnPath(now).Next < _segment.Waypoints.Length;

    public Position PositionAt(TimeSpan now) => LocateOnPath(now).Place;

    public void StopAt(Position position, int direction, TimeSpan now)
    {
        StartSegment(new MoveSegment(position, [], 0, Speed, now, _segment));
        Direction = direction;
    }

    public void Walk(Position from, (int X, int Y)[] waypoints, int speed, TimeSpan now)
    {
        // Clients walk straight from the actor's exact position. So skip the first waypoint, the center of its cell, if the way is free.
        var firstWaypoint = Controller != null && waypoints.Length > 1 && map.Data.IsLineWalkable(from.Cell, waypoints[1]) ? 1 : 0;
        // Face the direction of the last step. Players see the actor stand like that if they arrive after the walk.
        var end = Position.CellCenter(waypoints[^1].X, waypoints[^1].Y);
        var previous = waypoints.Length > firstWaypoint + 1 ? Position.CellCenter(waypoints[^2].X, waypoints[^2].Y) : from;
        if (previous != end) Direction = previous.DirectionTo(end);
        StartSegment(new MoveSegment(from, waypoints, firstWaypoint, speed, now, _segment));
    }

    private void StartSegment(MoveSegment next)
    {
        _segment = next;
        _cachedPosition = null;
        while (next.Previous != null && next.StartTime > _segment.StartTime - HistoryLength) next = next.Previous;
        next.Previous = null;
    }

    /// <summary>The hero of the client that moves this actor; null for monsters, corpses and grave lamps.</summary>
    public virtual Hero? Controller => null;

    /// <summary>Returns the message that shows the rest of the path to other players.</summary>
    public virtual SpriteNotifyOtherMoveData ToMoveMessage(TimeSpan now) => new()
    {
        roleID = ID,
        action = 2,
        toX = Waypoints[^1].X,
        toY = Waypoints[^1].Y,
        pathString = [PositionAt(now).Cell.X, PositionAt(now).Cell.Y, .. _segment.Waypoints.Skip(LocateOnPath(now).Next)
            .SelectMany(static cell => new[] { cell.X, cell.Y })],
        moveCost = Speed * 1000 / NormalSpeed,
    };

    /// <summary>Shows other players where the actor stopped.</summary>
    public void BroadcastPosition(Position position) =>
        map.BroadcastToOthers(this, CMD_SPR_MOVEEND, new SCMoveEnd(id, map.Data.Code, 0, position.X, position.Y, Direction, 0, 0));

    /// <summary>Sends the actor with its movement and effects to a player when he begins to see it.</summary>
    public void ShowTo(Hero viewer, TimeSpan now)
    {
        if (!IsVisibleTo(viewer))
            return;
        SendAppearance(viewer.Session, now);
        if (IsWalking(now)) viewer.Session.Send(CMD_SPR_MOVE, ToMoveMessage(now));
        Effects.SendTo(viewer.Session);
    }

    /// <summary>Whether a player sees the actor. Quest objects and looted corpses are hidden from some heroes.</summary>
    public virtual bool IsVisibleTo(Hero viewer) => true;

    /// <summary>Sends the message that creates the actor on the client.</summary>
    protected abstract void SendAppearance(Sessions.ClientSession session, TimeSpan now);

    /// <summary>Returns the position and the index of the next waypoint. Cached, because many callers ask within one update.</summary>
    private (TimeSpan Now, Position Place, int Next) LocateOnPath(TimeSpan now)
    {
        if (_cachedPosition is not { } known || known.Now != now)
        {
            var (position, next) = ComputePosition(now);
            // A straight line may cut the corner of a blocked cell. Then the nearest walkable position counts.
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
            {
                var x = from.X + (to.X - from.X) * left / distance;
                var y = from.Y + (to.Y - from.Y) * left / distance;
                return (new Position((int)x, (int)y), next);
            }
            from = to;
            left -= distance;
        }
        return (from, waypoints.Length);
    }

    /// <summary>A path or a stop, beginning at a given time.</summary>
    private sealed class MoveSegment(Position start, (int X, int Y)[] waypoints, int firstWaypoint, int speed, TimeSpan startTime,
        MoveSegment? previous)
    {
        public Position Start => start;

        public (int X, int Y)[] Waypoints => waypoints;

        public int FirstWaypoint => firstWaypoint;

        public int Speed => speed;

        public TimeSpan StartTime => startTime;

        public MoveSegment? Previous { get; set; } = previous;
    }
}

internal readonly record struct ActiveBuff(double Strength, TimeSpan Until);
