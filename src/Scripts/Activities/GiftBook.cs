using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Activities;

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

    private static readonly PerRole<HashSet<(GiftKind Kind, int ID)>> Taken = new(), Ready = new();

    public static bool AnyReady => Ready.Value.Count > 0;

    public static bool IsTaken(GiftKind kind, int id) => Taken.Value.Contains((kind, id));

    public static bool IsReady(GiftKind kind, int id) => Ready.Value.Contains((kind, id));

    public static void Ask()
    {
        foreach (var (question, _) in Commands) GameInstance.Game.Send(question, $"{Global.Data.RoleID}", inWorld: true);
    }

    /// <summary>Takes all that wait.</summary>
    public static void Take()
    {
        foreach (var (kind, id) in Ready.Value.Order()) GameInstance.Game.Send(Commands[(int)kind].Wish, $"{Global.Data.RoleID}:{id}", inWorld: true);
    }

    public static void Hear(GiftKind kind, string taken, string ready)
    {
        Read(Taken.Value, taken);
        Read(Ready.Value, ready);
        RedDots.Look();
        if (UIManager.Instance.TryGetUI<GiftPart>(out var panel)) panel.Redraw();

        void Read(HashSet<(GiftKind Kind, int ID)> known, string list)
        {
            known.RemoveWhere(gift => gift.Kind == kind);
            known.UnionWith(list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => (kind, ConvertExt.SafeConvertToInt32(id))));
        }
    }
}
