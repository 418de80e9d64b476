namespace Dawnmere.Realms.World;

/// <summary>Somebody whom a client leads. It tells where he is, and this decides where he may be. A halted line brings all at once what he has done meanwhile,
/// so each word of it counts from when it was said. Nobody gets farther by that than he can have run, nor past what has happened to him since.</summary>
internal abstract class ClientControlledActor(int id, MapInstance ground, Position place, TimeSpan begun) : Actor(id, ground, place, begun)
{
    /// <summary>How far a client may be ahead of what the realm reckons. What it has used of that comes back with time, so
    /// that nobody gets about by being ahead again and again.</summary>
    public const int Slack = 300, SlackASecond = 180;

    /// <summary>When the realm and a client see a role further apart than this, in centimetres, one of them gives way.</summary>
    public const int MostDoubt = 100;

    /// <summary>A client that hears nothing for so long takes its line for lost.</summary>
    private static readonly TimeSpan LongestHalt = TimeSpan.FromSeconds(12);

    /// <summary>So long a blow waits for what its victim has done until it fell. Who is silent for longer is struck where he was seen last.</summary>
    public static readonly TimeSpan LongestDoubt = TimeSpan.FromSeconds(2);

    /// <summary>By how much a client's clock may be wrong.</summary>
    private static readonly TimeSpan ClockFault = TimeSpan.FromSeconds(0.1);

    private static readonly TimeSpan Moment = TimeSpan.FromSeconds(0.25);

    private TimeSpan _slackUsedAt, _told, _deed;
    private double _slackUsed;

    /// <summary>When something else than its client has moved it. Null as soon as that has said something that begins there.</summary>
    private TimeSpan? _put;

    /// <summary>When its client has said what is heard now.</summary>
    /// <param name="clock">What it tells of that itself, in milliseconds of the realm's clock; 0 for nothing.</param>
    public TimeSpan WhenSaid(long clock, TimeSpan now)
    {
        var kept = Player!.Visitor.Kept;
        var late = clock > 0 ? Math.Clamp(Ground.Clock - clock, 0, (kept < LongestHalt ? kept : LongestHalt).TotalMilliseconds) : 0;
        var said = now - TimeSpan.FromMilliseconds(late);
        if (said > _told) _told = said;
        foreach (var since in (ReadOnlySpan<TimeSpan>)[Begun, Ground.Changed, _deed])
            if (since > said) said = since;
        return said;
    }

    /// <summary>It has done something there, so it has come there: nothing that is told later begins before that. Else it would be in many places at once.</summary>
    public void HasBeenAt(Position there, int reach, TimeSpan now)
    {
        for (_deed = now; _deed > now - LongestHalt && At(_deed - Moment).To(there) <= reach;) _deed -= Moment;
    }

    /// <summary>Whether its client has told where it was then, or has had the time to.</summary>
    public bool IsKnown(TimeSpan then, TimeSpan now) => _told >= then - ClockFault || now >= then + LongestDoubt;

    /// <summary>Whether it can neither walk nor strike, as its client sees it, whose clock may be a little ahead.</summary>
    public bool IsHeld(TimeSpan said) => HeldUntil > said + Grace;

    /// <summary>Its client has not heard yet where it is. Only one that takes its line for lost never will.</summary>
    private bool IsPut(TimeSpan said) => _put is { } since && said < since + LongestHalt;

    /// <summary>Its client says that it was there: whether it may have led it there already. Who is held has gone nowhere since, and who was put somewhere
    /// begins there. From then on his client knows of that.</summary>
    public bool Believe(Position told, TimeSpan said)
    {
        var known = At(said);
        if (known.To(told) > (IsHeld(said) || IsPut(said) ? MostDoubt : Slack) || !Ground.Land.IsNear(known.Cell, told.Cell, Slack / MapData.CellSize + 1))
            return false;
        _put = null;
        return true;
    }

    /// <summary>Its client tells of something that cannot be, and hears where it is. What it has said before it could hear that is no news: else it would
    /// be drawn back again when it has set out from there.</summary>
    /// <param name="told">Where its client had it.</param>
    public void Correct(Position told, Position place, TimeSpan said, TimeSpan now)
    {
        if (!IsPut(said) || place.To(told) <= MostDoubt) PutBack(place, now);
    }

    /// <summary>Its client has it elsewhere, and is told where it is. Others have seen it on its way, and see it stop.</summary>
    public void PutBack(Position place, TimeSpan now)
    {
        var isSeenThere = !IsWalking(now) && At(now) == place;
        Put(place, now);
        if (!isSeenThere) TellPlace(place);
        Player!.Visitor.Send(CMD_SPR_CHANGEPOS, $"{ID}:{place.X}:{place.Y}:{Direction}:0");
    }

    /// <summary>Once a second: a client that has never said that it knows where it is hears it again. Else it could stand before a villager who does not see it.</summary>
    public void Remind(TimeSpan now)
    {
        if (_put is { } since && now >= since + LongestHalt) PutBack(At(now), now);
    }

    /// <summary>Something moves it of which its client does not know yet, and will hear.</summary>
    public virtual void Put(Position place, TimeSpan now)
    {
        Stand(place, Direction, now);
        _put = now;
    }

    /// <summary>Where it stood: where its client says, as far as that can be.</summary>
    public Position TruePlace(Position told, TimeSpan said)
    {
        var known = At(said);
        var used = Math.Max(0, _slackUsed - (said - _slackUsedAt).TotalSeconds * SlackASecond) + known.To(told);
        if (!Believe(told, said) || used > Slack || !Ground.Land.IsFree(told))
            return known;
        _slackUsed = used;
        _slackUsedAt = said;
        return told;
    }
}
