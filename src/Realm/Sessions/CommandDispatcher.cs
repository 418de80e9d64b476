namespace Dawnmere.Realms.Sessions;

/// <summary>Who answers which command, and from whom it is taken.</summary>
internal sealed class CommandDispatcher(TimeProvider time)
{
    private const int MostLines = 20;

    /// <summary>Whoever sends nonsense on and on fills no disk with what is logged of it, and hides no fault behind it.</summary>
    private readonly RateLimit _refusals = new(MostLines, TimeSpan.FromMinutes(1), time), _faults = new(MostLines, TimeSpan.FromMinutes(1), time);

    private readonly Dictionary<int, (SessionState Stages, Func<ClientSession, PacketBody, Task> Answer)> _answers = [];

    /// <summary>How many packets; the log names only some.</summary>
    public int Refused { get; private set; }

    public void Add(TCPGameServerCmds command, SessionState stages, Action<ClientSession, PacketBody> answer) =>
        Add((int)command, stages, (session, body) =>
        {
            answer(session, body);
            return Task.CompletedTask;
        });

    /// <summary>For an answer that takes a while. The visitor can send nothing else until it has it.</summary>
    public void Add(int command, SessionState stages, Func<ClientSession, PacketBody, Task> answer) =>
        _answers.Add(command, (stages, answer));

    public async void Answer(ClientSession session, int command, byte[] body)
    {
        if (session.Stage == SessionState.Gone) return;
        try
        {
            if (_answers.TryGetValue(command, out var entry))
            {
                if ((entry.Stages & session.Stage) == 0) throw new BadPacketException($"not while {session.Stage}");
                var answer = entry.Answer(session, new PacketBody(body));
                var stage = session.Stage;
                if (!answer.IsCompleted) session.Stage = SessionState.Waiting;
                await answer;
                if (session.Stage == SessionState.Waiting) session.Stage = stage;
            }
            else if (session.Account is null)
            {
                throw new BadPacketException("nobody knows who sent it");
            }
        }
        catch (Exception e)
        {
            session.Close();
            if (e is BadPacketException) Refused++;
            if (!(e is BadPacketException ? _refusals : _faults).Take()) return;
            if (e is BadPacketException) OBDebug.LogWarning($"realm: command {command} refused: {e.Message} ({Refused} up to now)");
            else OBDebug.LogException(e);
        }
    }
}
