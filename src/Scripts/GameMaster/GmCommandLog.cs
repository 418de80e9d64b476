namespace Dawnmere.Scripts.GameMaster;

/// <summary>What the realm lets its masters order, and what they have ordered last.</summary>
internal static class GmCommandLog
{
    private const int MaxEntries = 20;

    private static readonly PerRole<List<SentCommand>> Entries = new();
    private static readonly PerRole<int> Versions = new();

    /// <summary>The newest first, each once.</summary>
    public static IReadOnlyList<SentCommand> Sent => Entries.Value;

    /// <summary>Grows with each news.</summary>
    public static int Version => Versions.Value;

    public static void Send(string line)
    {
        if (!line.StartsWith('-')) line = "-" + line;
        Record(line, null);
        PlayZone.SendGmCommand(line);
    }

    /// <returns>False when it is about something else.</returns>
    public static bool TryHandleReply(string answer)
    {
        switch (answer.Split('#', 3))
        {
            case [GmProtocol.ListMark, ..]:
                Dawnmere.Game.GmTools.Commands = [.. answer.Split('#')[1..]];
                Versions.Value++;
                return true;
            case [GmProtocol.AnswerMark, var hindrance, var line]:
                Record(line, hindrance);
                // Other panels send orders too, and do not say what came of them.
                if (hindrance.Length > 0 && !UIManager.Instance.UIIsOpen(UIDefine.GMCommand)) Super.HintMainText($"{line}: {GmConsolePart.DescribeResult(hindrance).Words}");
                return true;
            default:
                return false;
        }
    }

    private static void Record(string line, string? hindrance)
    {
        var last = Entries.Value;
        var place = last.FindIndex(order => order.Text == line);
        // An answer leaves its order where it is: the rows under the pointer must not change places.
        if (place >= 0 && hindrance != null) last[place] = new SentCommand(line, hindrance);
        else
        {
            if (place >= 0) last.RemoveAt(place);
            last.Insert(0, new SentCommand(line, hindrance));
            if (last.Count > MaxEntries) last.RemoveAt(MaxEntries);
        }
        Versions.Value++;
    }

    /// <param name="Error">As <see cref="GmProtocol"/> tells; null until the realm has answered.</param>
    public readonly record struct SentCommand(string Text, string? Error);
}
