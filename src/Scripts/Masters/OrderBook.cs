namespace Dawnmere.Scripts.Masters;

/// <summary>What the realm lets its masters order, and what they have ordered last.</summary>
internal static class OrderBook
{
    private const int Kept = 20;

    private static readonly List<Given> Last = [];

    /// <summary>Each with what it needs: "additem NAME GOODS COUNT". Only the realm knows them.</summary>
    public static string[] Known { get; private set; } = [];

    /// <summary>The newest first, each once.</summary>
    public static IReadOnlyList<Given> Orders => Last;

    /// <summary>Grows with each news.</summary>
    public static int News { get; private set; }

    public static void Give(string line)
    {
        if (!line.StartsWith('-')) line = "-" + line;
        Note(line, null);
        PlayZone.Order(line);
    }

    /// <returns>False when it is about something else.</returns>
    public static bool Hear(string answer)
    {
        switch (answer.Split('#', 3))
        {
            case [MasterAnswers.OrdersMark, ..]:
                Known = answer.Split('#')[1..];
                News++;
                return true;
            case [MasterAnswers.AnswerMark, var hindrance, var line]:
                Note(line, hindrance);
                // Other panels send orders too, and do not say what came of them.
                if (hindrance.Length > 0 && !UIManager.Instance.UIIsOpen(UIDefine.GMCommand)) Super.HintMainText($"{line}: {OrderPart.TellAnswer(hindrance).Words}");
                return true;
            default:
                return false;
        }
    }

    public static void Clear()
    {
        Last.Clear();
        Known = [];
        News++;
    }

    private static void Note(string line, string? hindrance)
    {
        var place = Last.FindIndex(order => order.Line == line);
        // An answer leaves its order where it is: the rows under the pointer must not change places.
        if (place >= 0 && hindrance != null) Last[place] = new Given(line, hindrance);
        else
        {
            if (place >= 0) Last.RemoveAt(place);
            Last.Insert(0, new Given(line, hindrance));
            if (Last.Count > Kept) Last.RemoveAt(Kept);
        }
        News++;
    }

    /// <param name="Hindrance">As <see cref="MasterAnswers"/> tells; null until the realm has answered.</param>
    public readonly record struct Given(string Line, string? Hindrance);
}
