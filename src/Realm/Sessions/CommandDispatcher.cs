namespace Dawnmere.Realms.Sessions;

/// <summary>Passes commands to their handlers, and closes the connection if a command is invalid.</summary>
internal sealed class CommandDispatcher(TimeProvider time)
{
    private const int MaxLogLinesPerMinute = 20;

    /// <summary>Log limits: bad packets must neither fill the disk nor crowd out our own errors.</summary>
    private readonly RateLimit _badPacketLogLimit = new(MaxLogLinesPerMinute, TimeSpan.FromMinutes(1), time),
        _errorLogLimit = new(MaxLogLinesPerMinute, TimeSpan.FromMinutes(1), time);

    private readonly Dictionary<int, (SessionState AllowedStates, Func<ClientSession, PacketBody, Task> Handle)> _handlers = [];

    /// <summary>The number of bad packets, including those that were not logged.</summary>
    public int BadPacketCount { get; private set; }

    /// <param name="allowedStates">In other states the command is a bad packet.</param>
    public void Add(TCPGameServerCmds command, SessionState allowedStates, Action<ClientSession, PacketBody> handle) =>
        Add((int)command, allowedStates, (session, body) =>
        {
            handle(session, body);
            return Task.CompletedTask;
        });

    /// <summary>Adds an asynchronous handler. Until it completes, the client may only send heartbeats or log out.</summary>
    public void Add(int command, SessionState allowedStates, Func<ClientSession, PacketBody, Task> handle) =>
        _handlers.Add(command, (allowedStates, handle));

    public async void Handle(ClientSession session, int command, byte[] body)
    {
        if (session.State == SessionState.Disconnected) return;
        try
        {
            if (_handlers.TryGetValue(command, out var handler))
            {
                if ((handler.AllowedStates & session.State) == 0)
                    throw new BadPacketException($"not allowed in state {session.State}");
                var handling = handler.Handle(session, new PacketBody(body));
                var state = session.State;
                if (!handling.IsCompleted) session.State = SessionState.AwaitingAnswer;
                await handling;
                if (session.State == SessionState.AwaitingAnswer) session.State = state;
            }
            // Clients also send commands that this server does not support. Only before the login they are suspicious.
            else if (session.Account is null)
            {
                throw new BadPacketException("unknown command before the login");
            }
        }
        catch (BadPacketException error)
        {
            session.Close();
            BadPacketCount++;
            if (_badPacketLogLimit.TryTake())
                OBDebug.LogWarning($"server: bad packet, command {command}: {error.Message} ({BadPacketCount} so far)");
        }
        catch (Exception error)
        {
            session.Close();
            if (_errorLogLimit.TryTake()) OBDebug.LogException(error);
        }
    }
}
