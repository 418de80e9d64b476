using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>The way of a role into the world and out of it, and what keeps its connection alive in between.</summary>
internal sealed class WorldEntryHandler(AccountStore registry, WorldHandler world, WorldSimulation life, LoginQueue room, TimeProvider time)
{
    private const int NoSuchRole = -1;

    /// <summary>Three minutes. Clients give a sign of life with each turn, from the login on.</summary>
    private const int MostSilentTurns = 60;

    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_INIT_GAME, SessionState.Choosing, Enter);
        commands.Add(CMD_SYNC_TIME, SessionState.InWorld, (visitor, body) => TellTime(visitor, body, CMD_SYNC_TIME));
        commands.Add(CMD_SYNC_TIME_BY_CLIENT, SessionState.InWorld,
            (visitor, body) => TellTime(visitor, body, CMD_SYNC_TIME_BY_CLIENT));
        commands.Add(CMD_PLAY_GAME, SessionState.InWorld, Play);
        commands.Add(CMD_SPR_CLIENTHEART, SessionState.Waiting | SessionState.Choosing | SessionState.InWorld, Beat);
        commands.Add(CMD_LOG_OUT, ~SessionState.Gone, static (visitor, _) =>
        {
            visitor.HasQuit = true;
            visitor.Close();
        });
    }

    /// <summary>A client that hears nothing for twelve seconds takes the connection for lost. One that says nothing for minutes has lost it, too: its
    /// place is free, and its friends see that it is away.</summary>
    public void KeepAlive(SessionList crowd)
    {
        foreach (var visitor in crowd.Where(static visitor => visitor.Account != null && visitor.Stage != SessionState.Gone && visitor.Listen() > MostSilentTurns)) visitor.Close();
        foreach (var visitor in crowd.Where(visitor => (visitor.Stage & SessionState.InWorld) != 0))
            visitor.Send(CMD_SYNC_TIME_BY_SERVER, $"{Now}");
    }

    /// <summary>In the unit and time zone of the dates that clients reckon with.</summary>
    private long Now => life.Date.Ticks;

    private void Enter(ClientSession visitor, PacketBody body)
    {
        var wish = body.Record<CS_CMD_INIT_GAME>();
        registry.RemoveDeletedRoles(visitor.Account!, time.GetUtcNow());
        var role = wish.UserID == visitor.Account!.ID ? visitor.Account.FindRole(wish.RoleID) : null;
        if (role is null or { DeletedAt: not null })
        {
            visitor.Send(CMD_INIT_GAME, new RoleData { RoleID = NoSuchRole });
            return;
        }
        // Whoever comes back after a broken connection has not looked at the list of roles, where others wait.
        if (room.TryEnter(visitor, () => Welcome(visitor, role))) Welcome(visitor, role);
    }

    private void Welcome(ClientSession visitor, Role role)
    {
        visitor.Role = role;
        visitor.Stage = SessionState.Loading;
        room.Find(visitor.Account!);
        world.Prepare(visitor.Account!, role);
        life.Messages.Expect(visitor);
        world.Welcome(visitor);
    }

    /// <summary>Sends the client's own time back too: so it knows how long the answer took.</summary>
    private void TellTime(ClientSession visitor, PacketBody body, TCPGameServerCmds command)
    {
        var fields = Own(visitor, body, 2);
        if (!long.TryParse(fields[1], out var ticks)) throw new BadPacketException("a time that is no number");
        visitor.Send(command, $"{fields[0]}:{ticks}:{Now}");
    }

    /// <summary>The client has loaded the map, and can be sent what is on it.</summary>
    private void Play(ClientSession visitor, PacketBody body)
    {
        Own(visitor, body, 1);
        visitor.Stage = SessionState.Playing;
        visitor.Send(CMD_PLAY_GAME, $"{visitor.Role!.Data.RoleID}");
        world.Appear(visitor);
        life.Messages.Arrive(visitor);
        world.Find(visitor)?.SendMedalState();
    }

    /// <summary>Whoever is in the world tells by it also that he has done nothing else until then.</summary>
    private void Beat(ClientSession visitor, PacketBody body)
    {
        var heart = body.Record<SCClientHeart>();
        if (visitor.Role != null && heart.RoleID != visitor.Role.Data.RoleID || heart.RandToken != visitor.SessionToken)
            throw new BadPacketException("the heart of somebody else");
        world.Find(visitor)?.SentTime(heart.Ticks, life.Now);
        visitor.Send(CMD_SPR_CLIENTHEART, heart);
    }

    /// <summary>The fields of a text that begins with the role it is about.</summary>
    private static string[] Own(ClientSession visitor, PacketBody body, int count)
    {
        var fields = body.Fields(count);
        return PacketBody.Number(fields[0]) == visitor.Role!.Data.RoleID
            ? fields
            : throw new BadPacketException("about somebody else's role");
    }
}
