using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>What is on somebody for a time, and what glows on the ground because of him: a blessing, venom, a web, the circle of a coming blow. All that lasts is told here.
/// Whoever comes in the middle hears the same words as those who have seen it begin, so nobody has to think of him.</summary>
internal sealed class ActiveEffects(Actor being)
{
    /// <summary>Clients end what has less than nothing left; 0 seconds stand for a skill's own time.</summary>
    private const int Over = -1;

    /// <summary>In the order in which they began.</summary>
    private readonly List<(object What, long End, Action<ClientSession> Tell)> _words = [];

    /// <summary>Something makes it stronger or weaker. Its own player has icons for that, and hears of it in his way.</summary>
    /// <param name="by">Who has brought it.</param>
    public void Begin(BufferData state, int by)
    {
        Keep(state, by);
        being.Ground.Tell(being, CMD_SPR_NOTIFYOTHERBUFFERDATA, Describe(state, by));
    }

    /// <summary>It has come with it to this land.</summary>
    public void Keep(BufferData state, int by) =>
        Keep((nameof(BufferData), state.BufferID), state.StartTime, state.BufferSecs * 1000L, CMD_SPR_NOTIFYOTHERBUFFERDATA, Describe(state, by));

    /// <returns>What its own player hears.</returns>
    public BufferData End(int state)
    {
        var end = new BufferData { BufferID = state, StartTime = being.Ground.Clock, BufferSecs = Over };
        Forget((nameof(BufferData), state));
        being.Ground.Tell(being, CMD_SPR_NOTIFYOTHERBUFFERDATA, Describe(end, being.ID));
        return end;
    }

    /// <summary>It cannot move.</summary>
    /// <param name="skill">What holds it. Its number goes in thousandths.</param>
    public void Begin(RoleStatusIDs status, int seconds, int skill = 0) =>
        Begin(status, seconds * 1000L, CMD_SPR_ROLESTATUSCMD,
            new SC_StatusData { RoleID = being.ID, StatusID = (int)status, StartTicks = being.Ground.Clock, SlotSeconds = seconds, Tag = skill * 1000L });

    /// <summary>It can move again, before its time.</summary>
    public void Free()
    {
        ForgetPast();
        if (_words.RemoveAll(static word => word.What is RoleStatusIDs) > 0)
            being.Ground.TellAll(being, CMD_SPR_ROLESTATUSCMD, new SC_StatusData { RoleID = being.ID, StatusID = (int)RoleStatusIDs.Stunned, StartTicks = being.Ground.Clock });
    }

    /// <summary>Something shows on the ground.</summary>
    public void Begin(DecorationData mark) => Begin(mark.AutoID, mark.MaxLiveTicks, CMD_SPR_NEWDECO, mark);

    public void End(DecorationData mark)
    {
        Forget(mark.AutoID);
        being.Ground.TellAll(being, CMD_SPR_DELDECO, $"{mark.AutoID}");
    }

    /// <summary>It says what it is about to do.</summary>
    public void Begin(Skill trick) =>
        Begin(nameof(Skill), (long)trick.Delay.TotalMilliseconds, CMD_SPR_MAGICCODE, Announcement(trick));

    /// <summary>It does so only then. Whoever knows of it hears nothing new.</summary>
    public void PutOff(Skill trick, TimeSpan left) => Keep(nameof(Skill), being.Ground.Clock, (long)left.TotalMilliseconds, CMD_SPR_MAGICCODE, Announcement(trick));

    /// <summary>Somebody has put out what it was about to do.</summary>
    public void EndTrick() => Forget(nameof(Skill));

    /// <summary>Tells a newcomer what is on it now.</summary>
    public void ShowTo(ClientSession watcher)
    {
        ForgetPast();
        foreach (var (_, _, tell) in _words) tell(watcher);
    }

    private void Begin<T>(object what, long span, TCPGameServerCmds command, T record)
    {
        Keep(what, being.Ground.Clock, span, command, record);
        being.Ground.TellAll(being, command, record);
    }

    private void Keep<T>(object what, long begun, long span, TCPGameServerCmds command, T record)
    {
        ForgetPast();
        Forget(what);
        _words.Add((what, begun + span, watcher => watcher.Send(command, record)));
    }

    private void ForgetPast() => _words.RemoveAll(word => word.End <= being.Ground.Clock);

    private void Forget(object what) => _words.RemoveAll(word => word.What.Equals(what));

    private SpriteMagicCodeData Announcement(Skill trick) => new() { roleID = being.ID, mapCode = being.Ground.Land.Code, magicCode = trick.ID };

    private OtherBufferData Describe(BufferData state, int by) => new()
    { BufferID = state.BufferID, StartTime = state.StartTime, BufferSecs = state.BufferSecs, BufferVal = state.BufferVal, RoleID = being.ID, TiggerRoleID = by };
}
