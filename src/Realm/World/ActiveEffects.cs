using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>Buffs, stuns, ground effects and casts of an actor that last for a while. Sends them to players in view, and to players who
/// arrive later.</summary>
internal sealed class ActiveEffects(Actor actor)
{
    /// <summary>Sent as the duration to remove a buff.</summary>
    private const int ExpiredSeconds = -1;

    private readonly List<(object Key, long End, Action<ClientSession> Send)> _effects = [];

    /// <summary>Shows a buff to all others in view. The hero's own client gets it from <see cref="Hero.ApplyBuff"/>.</summary>
    public void Begin(BufferData buff, int casterID)
    {
        Store(buff, casterID);
        actor.Map.BroadcastToOthers(actor, CMD_SPR_NOTIFYOTHERBUFFERDATA, BuffMessage(buff, casterID));
    }

    /// <summary>Keeps a buff for players who arrive later, without sending it now.</summary>
    public void Store(BufferData buff, int casterID) =>
        Store((nameof(BufferData), buff.BufferID), buff.StartTime, buff.BufferSecs * 1000L, CMD_SPR_NOTIFYOTHERBUFFERDATA,
            BuffMessage(buff, casterID));

    /// <returns>The message for the hero's own client.</returns>
    public BufferData End(int buffID)
    {
        var end = new BufferData { BufferID = buffID, StartTime = actor.Map.Clock, BufferSecs = ExpiredSeconds };
        Remove((nameof(BufferData), buffID));
        actor.Map.BroadcastToOthers(actor, CMD_SPR_NOTIFYOTHERBUFFERDATA, BuffMessage(end, actor.ID));
        return end;
    }

    /// <summary>Shows that the actor is stunned or frozen.</summary>
    /// <param name="skill">The skill that caused it. Clients expect its ID multiplied by 1000.</param>
    public void Begin(RoleStatusIDs status, int seconds, int skill = 0) =>
        Begin(status, seconds * 1000L, CMD_SPR_ROLESTATUSCMD, new SC_StatusData
        {
            RoleID = actor.ID,
            StatusID = (int)status,
            StartTicks = actor.Map.Clock,
            SlotSeconds = seconds,
            Tag = skill * 1000L,
        });

    /// <summary>Ends a stun early, and shows that to players in view.</summary>
    public void EndStun()
    {
        RemoveExpired();
        if (_effects.RemoveAll(static effect => effect.Key is RoleStatusIDs) > 0)
            actor.Map.Broadcast(actor, CMD_SPR_ROLESTATUSCMD,
                new SC_StatusData { RoleID = actor.ID, StatusID = (int)RoleStatusIDs.Stunned, StartTicks = actor.Map.Clock });
    }

    /// <summary>Shows a ground effect.</summary>
    public void Begin(DecorationData effect) => Begin(effect.AutoID, effect.MaxLiveTicks, CMD_SPR_NEWDECO, effect);

    public void End(DecorationData effect)
    {
        Remove(effect.AutoID);
        actor.Map.Broadcast(actor, CMD_SPR_DELDECO, $"{effect.AutoID}");
    }

    /// <summary>Shows which ability the actor is casting.</summary>
    public void Begin(Skill skill) =>
        Begin(nameof(Skill), (long)skill.HitDelay.TotalMilliseconds, CMD_SPR_MAGICCODE, CastMessage(skill));

    /// <summary>Extends the cast for players who arrive later. Players in view need no message.</summary>
    public void DelayCast(Skill skill, TimeSpan left) =>
        Store(nameof(Skill), actor.Map.Clock, (long)left.TotalMilliseconds, CMD_SPR_MAGICCODE, CastMessage(skill));

    /// <summary>Ends an interrupted cast.</summary>
    public void EndCast() => Remove(nameof(Skill));

    /// <summary>Sends all current effects to a player when he begins to see the actor.</summary>
    public void SendTo(ClientSession session)
    {
        RemoveExpired();
        foreach (var (_, _, send) in _effects) send(session);
    }

    private void Begin<T>(object key, long duration, TCPGameServerCmds command, T record)
    {
        Store(key, actor.Map.Clock, duration, command, record);
        actor.Map.Broadcast(actor, command, record);
    }

    private void Store<T>(object key, long startTime, long duration, TCPGameServerCmds command, T record)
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
    {
        BufferID = buff.BufferID,
        StartTime = buff.StartTime,
        BufferSecs = buff.BufferSecs,
        BufferVal = buff.BufferVal,
        RoleID = actor.ID,
        TiggerRoleID = casterID,
    };
}
