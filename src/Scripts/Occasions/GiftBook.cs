using Dawnmere.Scripts.Guides;

namespace Dawnmere.Scripts.Occasions;

/// <summary>For what one gets gifts; each kind has a question and a wish of its own.</summary>
internal enum GiftKind { Day, Level, Strength, Days, Visits }

/// <summary>The gifts that the hero has, and those that wait for him, as the server tells.</summary>
internal static class GiftBook
{
    private static readonly (TCPGameServerCmds Question, TCPGameServerCmds Wish)[] Commands =
    [
        (TCPGameServerCmds.CMD_SPR_SIGN_INFO, TCPGameServerCmds.CMD_SPR_SIGN_UP),
        (TCPGameServerCmds.CMD_SPR_QUERYUPLEVELGIFTINFO, TCPGameServerCmds.CMD_SPR_GETUPLEVELGIFTAWARD),
        (TCPGameServerCmds.CMD_SPR_QUERYCOMBATGIFTINFO, TCPGameServerCmds.CMD_SPR_GETCOMBATGIFTAWARD),
        (TCPGameServerCmds.CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, TCPGameServerCmds.CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT),
        (TCPGameServerCmds.CMD_SPR_QUERYTOTALLOGININFO, TCPGameServerCmds.CMD_SPR_GETTOTALLOGINAWARD),
    ];

    private static readonly (HashSet<int> Taken, HashSet<int> Ready)[] Known = [.. Commands.Select(static _ => (new HashSet<int>(), new HashSet<int>()))];

    public static bool AnyReady => Array.Exists(Known, static kind => kind.Ready.Count > 0);

    public static bool IsTaken(GiftKind kind, int id) => Known[(int)kind].Taken.Contains(id);

    public static bool IsReady(GiftKind kind, int id) => Known[(int)kind].Ready.Contains(id);

    public static void Ask()
    {
        foreach (var (question, _) in Commands) GameInstance.Game.Send(question, $"{Global.Data.RoleID}", inWorld: true);
    }

    /// <summary>Takes all that wait.</summary>
    public static void Take()
    {
        for (var i = 0; i < Known.Length; i++)
            foreach (var id in Known[i].Ready) GameInstance.Game.Send(Commands[i].Wish, $"{Global.Data.RoleID}:{id}", inWorld: true);
    }

    public static void Hear(GiftKind kind, string taken, string ready)
    {
        Known[(int)kind] = (Read(taken), Read(ready));
        RedDots.Look();
        if (UIManager.Instance.TryGetUI<GiftPart>(out var panel)) panel.Redraw();

        static HashSet<int> Read(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(ConvertExt.SafeConvertToInt32)];
    }

    /// <summary>Another role begins.</summary>
    public static void Clear()
    {
        foreach (var (taken, ready) in Known)
        {
            taken.Clear();
            ready.Clear();
        }
    }
}
