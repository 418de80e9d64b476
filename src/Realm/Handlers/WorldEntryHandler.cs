using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>The way of a role into the world and out of it, and what keeps its connection alive in between.</summary>
internal sealed class WorldEntryHandler(AccountStore registry, WorldHandler world, WorldSimulation simulation, LoginQueue queue, TimeProvider time)
{
    private const int NoSuchRole = -1;

    /// <summary>Three minutes. Clients give a sign of life with each turn, from the login on.</summary>
    private const int MaxSilentChecks = 60;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_INIT_GAME, SessionState.ChoosingRole, Enter);
        commands.Add(CMD_SYNC_TIME, SessionState.InWorld, (session, body) => SendTime(session, body, CMD_SYNC_TIME));
        commands.Add(CMD_SYNC_TIME_BY_CLIENT, SessionState.InWorld,
            (session, body) => SendTime(session, body, CMD_SYNC_TIME_BY_CLIENT));
        commands.Add(CMD_PLAY_GAME, SessionState.InWorld, OnMapLoaded);
        commands.Add(CMD_SPR_CLIENTHEART, SessionState.AwaitingAnswer | SessionState.ChoosingRole | SessionState.InWorld, OnHeartbeat);
        commands.Add(CMD_LOG_OUT, ~SessionState.Disconnected, static (session, _) =>
        {
            session.HasQuit = true;
            session.Close();
        });
    }

    /// <summary>A client that hears nothing for twelve seconds takes the connection for lost. One that says nothing for minutes has lost it, too: its
    /// place is free, and its friends see that it is away.</summary>
    public void KeepAlive(SessionList sessions)
    {
        foreach (var session in sessions.Where(static visitor => visitor.Account != null && visitor.State != SessionState.Disconnected && visitor.CountSilentCheck() > MaxSilentChecks))
            session.Close();
        foreach (var session in sessions.Where(visitor => (visitor.State & SessionState.InWorld) != 0))
            session.Send(CMD_SYNC_TIME_BY_SERVER, $"{Now}");
    }

    /// <summary>In the unit and time zone of the dates that clients reckon with.</summary>
    private long Now => simulation.LocalTime.Ticks;

    private void Enter(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_CMD_INIT_GAME>();
        registry.RemoveDeletedRoles(session.Account!, time.GetUtcNow());
        var role = request.UserID == session.Account!.ID ? session.Account.FindRole(request.RoleID) : null;
        if (role is null or { DeletedAt: not null })
        {
            session.Send(CMD_INIT_GAME, new RoleData { RoleID = NoSuchRole });
            return;
        }
        // Whoever comes back after a broken connection has not looked at the list of roles, where others wait.
        if (queue.TryEnter(session, () => EnterWorld(session, role))) EnterWorld(session, role);
    }

    private void EnterWorld(ClientSession session, Role role)
    {
        session.Role = role;
        session.State = SessionState.LoadingMap;
        queue.OnReconnected(session.Account!);
        world.Prepare(session.Account!, role);
        simulation.Messages.OnEntering(session);
        world.SendRole(session);
    }

    /// <summary>Sends the client's own time back too: so it knows how long the answer took.</summary>
    private void SendTime(ClientSession session, PacketBody body, TCPGameServerCmds command)
    {
        var fields = ReadOwnFields(session, body, 2);
        if (!long.TryParse(fields[1], out var ticks)) throw new BadPacketException("a time that is no number");
        session.Send(command, $"{fields[0]}:{ticks}:{Now}");
    }

    /// <summary>The client has loaded the map, and can be sent what is on it.</summary>
    private void OnMapLoaded(ClientSession session, PacketBody body)
    {
        ReadOwnFields(session, body, 1);
        session.State = SessionState.Playing;
        session.Send(CMD_PLAY_GAME, $"{session.Role!.Data.RoleID}");
        world.OnMapLoaded(session);
        simulation.Messages.OnMapLoaded(session);
        world.Find(session)?.SendMedalState();
    }

    /// <summary>Whoever is in the world tells by it also that he has done nothing else until then.</summary>
    private void OnHeartbeat(ClientSession session, PacketBody body)
    {
        var heart = body.Read<SCClientHeart>();
        if (session.Role != null && heart.RoleID != session.Role.Data.RoleID || heart.RandToken != session.SessionToken)
            throw new BadPacketException("the heart of somebody else");
        world.Find(session)?.RegisterMessage(heart.Ticks, simulation.Now);
        session.Send(CMD_SPR_CLIENTHEART, heart);
    }

    /// <summary>The fields of a text that begins with the role it is about.</summary>
    private static string[] ReadOwnFields(ClientSession session, PacketBody body, int count)
    {
        var fields = body.Fields(count);
        return PacketBody.ParseNumber(fields[0]) == session.Role!.Data.RoleID
            ? fields
            : throw new BadPacketException("about somebody else's role");
    }
}
