namespace Dawnmere.Realms.Sessions;

/// <summary>Who answers which command, and from whom it is taken.</summary>
internal sealed class CommandDispatcher(TimeProvider time)
{
    private const int MaxLogLinesPerMinute = 20;

    /// <summary>Whoever sends nonsense on and on fills no disk with what is logged of it, and hides no fault behind it.</summary>
    private readonly RateLimit _badPacketLogLimit = new(MaxLogLinesPerMinute, TimeSpan.FromMinutes(1), time), _errorLogLimit = new(MaxLogLinesPerMinute, TimeSpan.FromMinutes(1), time);

    private readonly Dictionary<int, (SessionState Stages, Func<ClientSession, PacketBody, Task> Answer)> _handlers = [];

    /// <summary>How many packets; the log names only some.</summary>
    public int BadPacketCount { get; private set; }

    public void Add(TCPGameServerCmds command, SessionState stages, Action<ClientSession, PacketBody> answer) =>
        Add((int)command, stages, (session, body) =>
        {
            answer(session, body);
            return Task.CompletedTask;
        });

    /// <summary>For an answer that takes a while. The visitor can send nothing else until it has it.</summary>
    public void Add(int command, SessionState stages, Func<ClientSession, PacketBody, Task> answer) =>
        _handlers.Add(command, (stages, answer));

    public async void Handle(ClientSession session, int command, byte[] body)
    {
        if (session.State == SessionState.Disconnected) return;
        try
        {
            if (_handlers.TryGetValue(command, out var entry))
            {
                if ((entry.Stages & session.State) == 0) throw new BadPacketException($"not while {session.State}");
                var answer = entry.Answer(session, new PacketBody(body));
                var stage = session.State;
                if (!answer.IsCompleted) session.State = SessionState.AwaitingAnswer;
                await answer;
                if (session.State == SessionState.AwaitingAnswer) session.State = stage;
            }
            else if (session.Account is null)
            {
                throw new BadPacketException("nobody knows who sent it");
            }
        }
        catch (Exception e)
        {
            session.Close();
            if (e is BadPacketException) BadPacketCount++;
            if (!(e is BadPacketException ? _badPacketLogLimit : _errorLogLimit).TryTake()) return;
            if (e is BadPacketException) OBDebug.LogWarning($"realm: command {command} refused: {e.Message} ({BadPacketCount} up to now)");
            else OBDebug.LogException(e);
        }
    }
}
