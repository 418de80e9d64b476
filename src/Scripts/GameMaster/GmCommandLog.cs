namespace Dawnmere.Scripts.GameMaster;

/// <summary>Sends GM commands and keeps the latest ones with their results.</summary>
internal static class GmCommandLog
{
    private const int MaxEntries = 20;

    private static readonly PerRole<List<SentCommand>> Entries = new();
    private static readonly PerRole<int> Versions = new();

    /// <summary>Newest first, without duplicates.</summary>
    public static IReadOnlyList<SentCommand> Sent => Entries.Value;

    /// <summary>Increases with each change, so that the panel knows when to redraw.</summary>
    public static int Version => Versions.Value;

    public static void Send(string line)
    {
        if (!line.StartsWith('-')) line = "-" + line;
        Record(line, null);
        PlayZone.SendGmCommand(line);
    }

    /// <summary>Returns false if the text is not a reply to a GM command.</summary>
    public static bool TryHandleReply(string reply)
    {
        switch (reply.Split('#', 3))
        {
            case [GmProtocol.ListMark, ..]:
                Dawnmere.Game.GmTools.Commands = [.. reply.Split('#')[1..]];
                Versions.Value++;
                return true;
            case [GmProtocol.AnswerMark, var error, var line]:
                Record(line, error);
                // Other panels also send commands, but do not show the result. Show an error as a hint.
                if (error.Length > 0 && !UIManager.Instance.UIIsOpen(UIDefine.GMCommand))
                    Super.HintMainText($"{line}: {GmConsolePart.DescribeResult(error).Text}");
                return true;
            default:
                return false;
        }
    }

    private static void Record(string line, string? error)
    {
        var entries = Entries.Value;
        var index = entries.FindIndex(command => command.Text == line);
        // An answer does not move its row, because the player may be about to click it.
        if (index >= 0 && error != null) entries[index] = new SentCommand(line, error);
        else
        {
            if (index >= 0) entries.RemoveAt(index);
            entries.Insert(0, new SentCommand(line, error));
            if (entries.Count > MaxEntries) entries.RemoveAt(MaxEntries);
        }
        Versions.Value++;
    }

    /// <param name="Text">The command with its leading "-".</param>
    /// <param name="Error">See <see cref="GmProtocol"/>: empty if it worked, null until the server has answered.</param>
    public readonly record struct SentCommand(string Text, string? Error);
}
