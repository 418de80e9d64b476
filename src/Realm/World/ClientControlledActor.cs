namespace Dawnmere.Realms.World;

/// <summary>Somebody whom a client leads. It tells where he is, and this decides where he may be. A halted line brings all at once what he has done meanwhile,
/// so each word of it counts from when it was said. Nobody gets farther by that than he can have run, nor past what has happened to him since.</summary>
internal abstract class ClientControlledActor(int id, MapInstance map, Position position, TimeSpan startTime)
    : Actor(id, map, position, startTime)
{
    /// <summary>How far a client may be ahead of what the realm reckons. What it has used of that comes back with time, so
    /// that nobody gets about by being ahead again and again.</summary>
    public const int PositionTolerance = 300, ToleranceRegen = 180;

    /// <summary>When the realm and a client see a role further apart than this, in centimetres, one of them gives way.</summary>
    public const int MaxDesync = 100;

    /// <summary>A client that hears nothing for so long takes its line for lost.</summary>
    private static readonly TimeSpan ConnectionTimeout = TimeSpan.FromSeconds(12);

    /// <summary>So long a blow waits for what its victim has done until it fell. Who is silent for longer is struck where he was seen last.</summary>
    public static readonly TimeSpan MaxLagCompensation = TimeSpan.FromSeconds(2);

    /// <summary>By how much a client's clock may be wrong.</summary>
    private static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(0.1);

    private static readonly TimeSpan RewindStep = TimeSpan.FromSeconds(0.25);

    private TimeSpan _toleranceUsedAt, _lastReport, _lastConfirmed;
    private double _toleranceUsed;

    /// <summary>When something else than its client has moved it. Null as soon as that has said something that begins there.</summary>
    private TimeSpan? _serverMove;

    /// <summary>When its client has said what is heard now.</summary>
    /// <param name="clock">What it tells of that itself, in milliseconds of the realm's clock; 0 for nothing.</param>
    public TimeSpan SentTime(long clock, TimeSpan now)
    {
        var bufferedTime = Controller!.Session.Kept;
        var delay = clock > 0 ? Math.Clamp(Map.Clock - clock, 0,
            (bufferedTime < ConnectionTimeout ? bufferedTime : ConnectionTimeout).TotalMilliseconds) : 0;
        var sentAt = now - TimeSpan.FromMilliseconds(delay);
        if (sentAt > _lastReport) _lastReport = sentAt;
        foreach (var since in (ReadOnlySpan<TimeSpan>)[SegmentStart, Map.TerrainChanged, _lastConfirmed])
            if (since > sentAt) sentAt = since;
        return sentAt;
    }

    /// <summary>It has done something there, so it has come there: nothing that is told later begins before that. Else it would be in many places at once.</summary>
    public void ConfirmPresence(Position position, int reach, TimeSpan now)
    {
        for (_lastConfirmed = now; _lastConfirmed > now - ConnectionTimeout
            && PositionAt(_lastConfirmed - RewindStep).DistanceTo(position) <= reach;)
            _lastConfirmed -= RewindStep;
    }

    /// <summary>Whether its client has told where it was then, or has had the time to.</summary>
    public bool HasReportedUntil(TimeSpan then, TimeSpan now) => _lastReport >= then - ClockTolerance || now >= then + MaxLagCompensation;

    /// <summary>Whether it can neither walk nor strike, as its client sees it, whose clock may be a little ahead.</summary>
    public bool IsStunned(TimeSpan sentAt) => StunnedUntil > sentAt + EarlyTolerance;

    /// <summary>Its client has not heard yet where it is. Only one that takes its line for lost never will.</summary>
    private bool IsAwaitingServerMove(TimeSpan sentAt) => _serverMove is { } since && sentAt < since + ConnectionTimeout;

    /// <summary>Its client says that it was there: whether it may have led it there already. Who is held has gone nowhere since, and who was put somewhere
    /// begins there. From then on his client knows of that.</summary>
    public bool TryAcceptPosition(Position reported, TimeSpan sentAt)
    {
        var known = PositionAt(sentAt);
        if (known.DistanceTo(reported) > (IsStunned(sentAt) || IsAwaitingServerMove(sentAt) ? MaxDesync : PositionTolerance)
            || !Map.Data.IsReachable(known.Cell, reported.Cell, PositionTolerance / MapData.CellSize + 1))
            return false;
        _serverMove = null;
        return true;
    }

    /// <summary>Its client tells of something that cannot be, and hears where it is. What it has said before it could hear that is no news: else it would
    /// be drawn back again when it has set out from there.</summary>
    /// <param name="reported">Where its client had it.</param>
    public void Correct(Position reported, Position position, TimeSpan sentAt, TimeSpan now)
    {
        if (!IsAwaitingServerMove(sentAt) || position.DistanceTo(reported) <= MaxDesync) ForcePosition(position, now);
    }

    /// <summary>Its client has it elsewhere, and is told where it is. Others have seen it on its way, and see it stop.</summary>
    public void ForcePosition(Position position, TimeSpan now)
    {
        var isSeenThere = !IsWalking(now) && PositionAt(now) == position;
        MoveByServer(position, now);
        if (!isSeenThere) BroadcastPosition(position);
        Controller!.Session.Send(CMD_SPR_CHANGEPOS, $"{ID}:{position.X}:{position.Y}:{Direction}:0");
    }

    /// <summary>Once a second: a client that has never said that it knows where it is hears it again. Else it could stand before a villager who does not see it.</summary>
    public void RepeatServerMove(TimeSpan now)
    {
        if (_serverMove is { } since && now >= since + ConnectionTimeout) ForcePosition(PositionAt(now), now);
    }

    /// <summary>Something moves it of which its client does not know yet, and will hear.</summary>
    public virtual void MoveByServer(Position position, TimeSpan now)
    {
        StopAt(position, Direction, now);
        _serverMove = now;
    }

    /// <summary>Where it stood: where its client says, as far as that can be.</summary>
    public Position ResolvePosition(Position reported, TimeSpan sentAt)
    {
        var known = PositionAt(sentAt);
        var used = Math.Max(0, _toleranceUsed - (sentAt - _toleranceUsedAt).TotalSeconds * ToleranceRegen) + known.DistanceTo(reported);
        if (!TryAcceptPosition(reported, sentAt) || used > PositionTolerance || !Map.Data.IsWalkable(reported))
            return known;
        _toleranceUsed = used;
        _toleranceUsedAt = sentAt;
        return reported;
    }
}
