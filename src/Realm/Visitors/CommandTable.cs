namespace Dawnmere.Realms.Visitors;

/// <summary>Who answers which command, and from whom it is taken.</summary>
internal sealed class CommandTable(TimeProvider time)
{
    private const int MostLines = 20;

    /// <summary>Whoever sends nonsense on and on fills no disk with what is logged of it, and hides no fault behind it.</summary>
    private readonly RateLimit refusals = new(MostLines, TimeSpan.FromMinutes(1), time), faults = new(MostLines, TimeSpan.FromMinutes(1), time);

    private readonly Dictionary<int, (Stage Stages, Func<Visitor, Body, Task> Answer)> answers = [];

    /// <summary>How many packets; the log names only some.</summary>
    public int Refused { get; private set; }

    public void Add(TCPGameServerCmds command, Stage stages, Action<Visitor, Body> answer) =>
        Add((int)command, stages, (visitor, body) =>
        {
            answer(visitor, body);
            return Task.CompletedTask;
        });

    /// <summary>For an answer that takes a while. The visitor can send nothing else until it has it.</summary>
    public void Add(int command, Stage stages, Func<Visitor, Body, Task> answer) =>
        answers.Add(command, (stages, answer));

    public async void Answer(Visitor visitor, int command, byte[] body)
    {
        if (visitor.Stage == Stage.Gone) return;
        try
        {
            if (answers.TryGetValue(command, out var entry))
            {
                if ((entry.Stages & visitor.Stage) == 0) throw new BadPacketException($"not while {visitor.Stage}");
                var answer = entry.Answer(visitor, new Body(body));
                var stage = visitor.Stage;
                if (!answer.IsCompleted) visitor.Stage = Stage.Waiting;
                await answer;
                if (visitor.Stage == Stage.Waiting) visitor.Stage = stage;
            }
            else if (visitor.Account is null)
            {
                throw new BadPacketException("nobody knows who sent it");
            }
        }
        catch (Exception e)
        {
            visitor.Close();
            if (e is BadPacketException) Refused++;
            if (!(e is BadPacketException ? refusals : faults).Take()) return;
            if (e is BadPacketException) OBDebug.LogWarning($"realm: command {command} refused: {e.Message} ({Refused} up to now)");
            else OBDebug.LogException(e);
        }
    }
}
