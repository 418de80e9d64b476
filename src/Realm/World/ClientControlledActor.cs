namespace Dawnmere.Realms.World;

/// <summary>An actor that is moved by a client. The server accepts a reported position only near the one that it has computed. After a lag
/// spike many messages arrive at once, so each one counts from the time when it was sent, with the limits of
/// <see cref="RegisterMessage"/>.</summary>
internal abstract class ClientControlledActor(int id, MapInstance map, Position position, TimeSpan startTime)
    : Actor(id, map, position, startTime)
{
    /// <summary>How far a reported position may be from the server's, in cm, and how much of this tolerance a client gets back per second.
    /// With the full tolerance for each message a client could gain speed.</summary>
    public const int PositionTolerance = 300, ToleranceRegen = 180;

    /// <summary>In cm. A difference up to this between the positions on the client and on the server is normal.</summary>
    public const int MaxDesync = 100;

    /// <summary>Clients treat a connection as lost after this silence.</summary>
    private static readonly TimeSpan ConnectionTimeout = TimeSpan.FromSeconds(12);

    /// <summary>How long a hit waits for the client to report its position at the time of the hit. After that the last known position
    /// counts.</summary>
    public static readonly TimeSpan MaxLagCompensation = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(0.1);

    private static readonly TimeSpan RewindStep = TimeSpan.FromSeconds(0.25);

    private TimeSpan _toleranceUsedAt, _lastReport, _lastConfirmed;
    private double _toleranceUsed;

    /// <summary>The time when the server last moved the actor; null after its client has confirmed the new position.</summary>
    private TimeSpan? _serverMove;

    /// <summary>Registers a message of the client. Returns when it was sent, or the time of the last event that it must not undo, if that
    /// is later.</summary>
    /// <param name="clock">The client's timestamp in ms on the server's clock; 0 if none.</param>
    public TimeSpan RegisterMessage(long clock, TimeSpan now)
    {
        var bufferedTime = Controller!.Session.BufferedTime;
        var maxDelay = bufferedTime < ConnectionTimeout ? bufferedTime : ConnectionTimeout;
        var delay = clock > 0 ? Math.Clamp(Map.Clock - clock, 0, maxDelay.TotalMilliseconds) : 0;
        var sentAt = now - TimeSpan.FromMilliseconds(delay);
        if (sentAt > _lastReport) _lastReport = sentAt;
        foreach (var since in (ReadOnlySpan<TimeSpan>)[SegmentStart, Map.TerrainChanged, _lastConfirmed])
            if (since > sentAt) sentAt = since;
        return sentAt;
    }

    /// <summary>Records that the actor has acted near a position. Later messages with an older timestamp count at the earliest from when it
    /// came near, or it could act in several places at once.</summary>
    public void RecordActionNear(Position position, int reach, TimeSpan now)
    {
        _lastConfirmed = now;
        while (_lastConfirmed > now - ConnectionTimeout && PositionAt(_lastConfirmed - RewindStep).DistanceTo(position) <= reach)
            _lastConfirmed -= RewindStep;
    }

    /// <summary>Whether all positions that the client sent until that time have arrived, or have had enough time for it.</summary>
    public bool HasReportedUntil(TimeSpan then, TimeSpan now) => _lastReport >= then - ClockTolerance || now >= then + MaxLagCompensation;

    /// <summary>Whether the actor was stunned when its client sent the message.</summary>
    public bool IsStunned(TimeSpan sentAt) => StunnedUntil > sentAt + EarlyTolerance;

    /// <summary>Whether the client may not have known yet that the server had moved the actor.</summary>
    private bool IsAwaitingServerMove(TimeSpan sentAt) => _serverMove is { } since && sentAt < since + ConnectionTimeout;

    /// <summary>Checks a position reported by the client. A stunned actor cannot have moved, and one that was moved by the server has to
    /// start there. Success also confirms a move by the server.</summary>
    public bool TryAcceptPosition(Position reported, TimeSpan sentAt)
    {
        var known = PositionAt(sentAt);
        var tolerance = IsStunned(sentAt) || IsAwaitingServerMove(sentAt) ? MaxDesync : PositionTolerance;
        if (known.DistanceTo(reported) > tolerance
            || !Map.Data.IsReachable(known.Cell, reported.Cell, PositionTolerance / MapData.CellSize + 1))
            return false;
        _serverMove = null;
        return true;
    }

    /// <summary>Answers an impossible position with the right one. Between a correction and its confirmation, positions far from it are
    /// ignored: the client sent them before it knew of the correction, and another answer would pull the actor back again when it has
    /// already moved on.</summary>
    public void Correct(Position reported, Position position, TimeSpan sentAt, TimeSpan now)
    {
        if (!IsAwaitingServerMove(sentAt) || position.DistanceTo(reported) <= MaxDesync) ForcePosition(position, now);
    }

    /// <summary>Moves the actor back on its own client, and shows other players that it stopped.</summary>
    public void ForcePosition(Position position, TimeSpan now)
    {
        var isSeenThere = !IsWalking(now) && PositionAt(now) == position;
        MoveByServer(position, now);
        if (!isSeenThere) BroadcastPosition(position);
        Controller!.Session.Send(CMD_SPR_CHANGEPOS, $"{ID}:{position.X}:{position.Y}:{Direction}:0");
    }

    /// <summary>Runs every second. Repeats a correction that the client has not confirmed, or the player could stand before an NPC that is
    /// out of range for the server.</summary>
    public void RepeatServerMove(TimeSpan now)
    {
        if (_serverMove is { } since && now >= since + ConnectionTimeout) ForcePosition(PositionAt(now), now);
    }

    /// <summary>Moves the actor on the server. The caller has to tell the client.</summary>
    public virtual void MoveByServer(Position position, TimeSpan now)
    {
        StopAt(position, Direction, now);
        _serverMove = now;
    }

    /// <summary>Returns the reported position if it is possible, else the known one.</summary>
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
