using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Key is on somebody for a time, and what glows on the ground because of him: a blessing, venom, a web, the circle of a coming blow. All that lasts is told here.
/// Whoever comes in the middle hears the same words as those who have seen it begin, so nobody has to think of him.</summary>
internal sealed class ActiveEffects(Actor actor)
{
    /// <summary>Clients end what has less than nothing left; 0 seconds stand for a skill's own time.</summary>
    private const int ExpiredSeconds = -1;

    /// <summary>In the order in which they began.</summary>
    private readonly List<(object Key, long End, Action<ClientSession> Send)> _effects = [];

    /// <summary>Something makes it stronger or weaker. Its own player has icons for that, and hears of it in his way.</summary>
    /// <param name="casterID">Who has brought it.</param>
    public void Begin(BufferData buff, int casterID)
    {
        Record(buff, casterID);
        actor.Map.BroadcastToOthers(actor, CMD_SPR_NOTIFYOTHERBUFFERDATA, BuffMessage(buff, casterID));
    }

    /// <summary>It has come with it to this land.</summary>
    public void Record(BufferData buff, int casterID) =>
        Record((nameof(BufferData), buff.BufferID), buff.StartTime, buff.BufferSecs * 1000L, CMD_SPR_NOTIFYOTHERBUFFERDATA,
            BuffMessage(buff, casterID));

    /// <returns>Key its own player hears.</returns>
    public BufferData End(int buffID)
    {
        var end = new BufferData { BufferID = buffID, StartTime = actor.Map.Clock, BufferSecs = ExpiredSeconds };
        Remove((nameof(BufferData), buffID));
        actor.Map.BroadcastToOthers(actor, CMD_SPR_NOTIFYOTHERBUFFERDATA, BuffMessage(end, actor.ID));
        return end;
    }

    /// <summary>It cannot move.</summary>
    /// <param name="skill">Key holds it. Its number goes in thousandths.</param>
    public void Begin(RoleStatusIDs status, int seconds, int skill = 0) =>
        Begin(status, seconds * 1000L, CMD_SPR_ROLESTATUSCMD,
            new SC_StatusData { RoleID = actor.ID, StatusID = (int)status, StartTicks = actor.Map.Clock, SlotSeconds = seconds,
                Tag = skill * 1000L });

    /// <summary>It can move again, before its time.</summary>
    public void EndStun()
    {
        RemoveExpired();
        if (_effects.RemoveAll(static effect => effect.Key is RoleStatusIDs) > 0)
            actor.Map.Broadcast(actor, CMD_SPR_ROLESTATUSCMD,
                new SC_StatusData { RoleID = actor.ID, StatusID = (int)RoleStatusIDs.Stunned, StartTicks = actor.Map.Clock });
    }

    /// <summary>Something shows on the ground.</summary>
    public void Begin(DecorationData effect) => Begin(effect.AutoID, effect.MaxLiveTicks, CMD_SPR_NEWDECO, effect);

    public void End(DecorationData effect)
    {
        Remove(effect.AutoID);
        actor.Map.Broadcast(actor, CMD_SPR_DELDECO, $"{effect.AutoID}");
    }

    /// <summary>It says what it is about to do.</summary>
    public void Begin(Skill skill) =>
        Begin(nameof(Skill), (long)skill.HitDelay.TotalMilliseconds, CMD_SPR_MAGICCODE, CastMessage(skill));

    /// <summary>It does so only then. Whoever knows of it hears nothing new.</summary>
    public void DelayCast(Skill skill, TimeSpan left) =>
        Record(nameof(Skill), actor.Map.Clock, (long)left.TotalMilliseconds, CMD_SPR_MAGICCODE, CastMessage(skill));

    /// <summary>Somebody has put out what it was about to do.</summary>
    public void EndCast() => Remove(nameof(Skill));

    /// <summary>Tells a newcomer what is on it now.</summary>
    public void SendTo(ClientSession session)
    {
        RemoveExpired();
        foreach (var (_, _, send) in _effects) send(session);
    }

    private void Begin<T>(object key, long duration, TCPGameServerCmds command, T record)
    {
        Record(key, actor.Map.Clock, duration, command, record);
        actor.Map.Broadcast(actor, command, record);
    }

    private void Record<T>(object key, long startTime, long duration, TCPGameServerCmds command, T record)
    {
        RemoveExpired();
        Remove(key);
        _effects.Add((key, startTime + duration, session => session.Send(command, record)));
    }

    private void RemoveExpired() => _effects.RemoveAll(effect => effect.End <= actor.Map.Clock);

    private void Remove(object key) => _effects.RemoveAll(effect => effect.Key.Equals(key));

    private SpriteMagicCodeData CastMessage(Skill skill) =>
        new() { roleID = actor.ID, mapCode = actor.Map.Data.Code, magicCode = skill.ID };

    private OtherBufferData BuffMessage(BufferData buff, int casterID) => new()
    { BufferID = buff.BufferID, StartTime = buff.StartTime, BufferSecs = buff.BufferSecs, BufferVal = buff.BufferVal, RoleID = actor.ID,
        TiggerRoleID = casterID };
}
