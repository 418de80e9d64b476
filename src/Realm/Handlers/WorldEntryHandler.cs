using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets characters enter and leave the world, and keeps their connections alive.</summary>
internal sealed class WorldEntryHandler(AccountStore accounts, WorldHandler world, WorldSimulation simulation, LoginQueue queue,
    TimeProvider time)
{
    /// <summary>Sent instead of a character's ID.</summary>
    private const int NoSuchRole = -1;

    /// <summary>Checks without any packet until a session is closed. With one check every 3 s this is 3 minutes.</summary>
    private const int MaxSilentChecks = 60;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_INIT_GAME, SessionState.ChoosingRole, Enter);
        commands.Add(CMD_SYNC_TIME, SessionState.InWorld, (session, body) => SendTime(session, body, CMD_SYNC_TIME));
        commands.Add(CMD_SYNC_TIME_BY_CLIENT, SessionState.InWorld, (session, body) => SendTime(session, body, CMD_SYNC_TIME_BY_CLIENT));
        commands.Add(CMD_PLAY_GAME, SessionState.InWorld, OnMapLoaded);
        commands.Add(CMD_SPR_CLIENTHEART, SessionState.AwaitingAnswer | SessionState.ChoosingRole | SessionState.InWorld, OnHeartbeat);
        commands.Add(CMD_LOG_OUT, ~SessionState.Disconnected, static (session, _) =>
        {
            session.HasQuit = true;
            session.Close();
        });
    }

    /// <summary>Sends a message to all clients in the world, which give up after 12 s without any. Closes sessions that have been silent
    /// for minutes, so that their player slot becomes free and teammates see that they are offline.</summary>
    public void KeepAlive(SessionList sessions)
    {
        var loggedIn = sessions.Where(static session => session.Account != null && session.State != SessionState.Disconnected);
        foreach (var session in loggedIn)
            if (session.IncrementSilentChecks() > MaxSilentChecks) session.Close();
        foreach (var session in sessions.Where(static session => (session.State & SessionState.InWorld) != 0))
            session.Send(CMD_SYNC_TIME_BY_SERVER, $"{LocalTicks}");
    }

    /// <summary>The current time in the unit and time zone that clients use for dates.</summary>
    private long LocalTicks => simulation.LocalTime.Ticks;

    private void Enter(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_CMD_INIT_GAME>();
        accounts.RemoveDeletedRoles(session.Account!, time.GetUtcNow());
        var role = request.UserID == session.Account!.ID ? session.Account.FindRole(request.RoleID) : null;
        if (role is null or { DeletedAt: not null })
        {
            session.Send(CMD_INIT_GAME, new RoleData { RoleID = NoSuchRole });
            return;
        }
        // After a reconnect the client skips the list of characters, where players normally wait for a free slot.
        if (queue.TryEnter(session, () => EnterWorld(session, role))) EnterWorld(session, role);
    }

    private void EnterWorld(ClientSession session, Role role)
    {
        session.Role = role;
        session.State = SessionState.LoadingMap;
        // At once, because the hero may get something from another character before the next regular save.
        accounts.Touch(role);
        queue.OnReconnected(session.Account!);
        world.PrepareRole(session.Account!, role);
        simulation.Messages.OnEntering(session);
        world.SendRole(session);
    }

    /// <summary>Sends the server's time. Returns the client's own time, too, so that it can compute the latency.</summary>
    private void SendTime(ClientSession session, PacketBody body, TCPGameServerCmds command)
    {
        var fields = ReadOwnFields(session, body, 2);
        if (!long.TryParse(fields[1], out var clientTicks)) throw new BadPacketException("synchronize time: expected a number");
        session.Send(command, $"{fields[0]}:{clientTicks}:{LocalTicks}");
    }

    /// <summary>Called when the client has loaded the map.</summary>
    private void OnMapLoaded(ClientSession session, PacketBody body)
    {
        ReadOwnFields(session, body, 1);
        session.State = SessionState.Playing;
        session.Send(CMD_PLAY_GAME, $"{session.Role!.Data.RoleID}");
        world.OnMapLoaded(session);
        simulation.Messages.OnMapLoaded(session);
        world.Find(session)?.SendMedalState();
    }

    /// <summary>Returns the heartbeat to the client. Its timestamp shows that all earlier messages of the client have arrived.</summary>
    private void OnHeartbeat(ClientSession session, PacketBody body)
    {
        var heartbeat = body.Read<SCClientHeart>();
        var isOwnRole = session.Role == null || heartbeat.RoleID == session.Role.Data.RoleID;
        if (!isOwnRole || heartbeat.RandToken != session.SessionToken) throw new BadPacketException("heartbeat: wrong role or token");
        world.Find(session)?.RegisterMessage(heartbeat.Ticks, simulation.Now);
        session.Send(CMD_SPR_CLIENTHEART, heartbeat);
    }

    /// <summary>Returns the fields of a command that begins with the client's own role.</summary>
    private static string[] ReadOwnFields(ClientSession session, PacketBody body, int count)
    {
        var fields = body.Fields(count);
        return PacketBody.ParseNumber(fields[0]) == session.Role!.Data.RoleID
            ? fields
            : throw new BadPacketException($"expected role {session.Role.Data.RoleID}, got {fields[0]}");
    }
}
