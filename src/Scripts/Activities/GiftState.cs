using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Activities;

/// <summary>For what one gets gifts; each kind has a question and a wish of its own.</summary>
internal enum GiftKind { DailySignIn, Level, CombatPower, TotalSignIns, LoginDays }

/// <summary>The gifts that the hero has, and those that wait for him, as the server tells.</summary>
internal static class GiftState
{
    private static readonly (TCPGameServerCmds Question, TCPGameServerCmds Wish)[] Commands =
    [
        (TCPGameServerCmds.CMD_SPR_SIGN_INFO, TCPGameServerCmds.CMD_SPR_SIGN_UP),
        (TCPGameServerCmds.CMD_SPR_QUERYUPLEVELGIFTINFO, TCPGameServerCmds.CMD_SPR_GETUPLEVELGIFTAWARD),
        (TCPGameServerCmds.CMD_SPR_QUERYCOMBATGIFTINFO, TCPGameServerCmds.CMD_SPR_GETCOMBATGIFTAWARD),
        (TCPGameServerCmds.CMD_SPR_UPDATEEVERYDAYSERIESLOGININFO, TCPGameServerCmds.CMD_SPR_GETEVERYDAYSERIESLOGINAWARDGIFT),
        (TCPGameServerCmds.CMD_SPR_QUERYTOTALLOGININFO, TCPGameServerCmds.CMD_SPR_GETTOTALLOGINAWARD),
    ];

    private static readonly PerRole<HashSet<(GiftKind Kind, int ID)>> Claimed = new(), Claimable = new();

    public static bool HasClaimable => Claimable.Value.Count > 0;

    public static bool IsClaimed(GiftKind kind, int id) => Claimed.Value.Contains((kind, id));

    public static bool IsClaimable(GiftKind kind, int id) => Claimable.Value.Contains((kind, id));

    public static void RequestState()
    {
        foreach (var (question, _) in Commands) GameInstance.Game.Send(question, $"{Global.Data.RoleID}", inWorld: true);
    }

    /// <summary>Takes all that wait.</summary>
    public static void ClaimAll()
    {
        foreach (var (kind, id) in Claimable.Value.Order()) GameInstance.Game.Send(Commands[(int)kind].Wish, $"{Global.Data.RoleID}:{id}", inWorld: true);
    }

    public static void OnStateReceived(GiftKind kind, string taken, string ready)
    {
        Read(Claimed.Value, taken);
        Read(Claimable.Value, ready);
        RedDots.Refresh();
        if (UIManager.Instance.TryGetUI<GiftPart>(out var panel)) panel.Redraw();

        void Read(HashSet<(GiftKind Kind, int ID)> known, string list)
        {
            known.RemoveWhere(gift => gift.Kind == kind);
            known.UnionWith(list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => (kind, ConvertExt.SafeConvertToInt32(id))));
        }
    }
}
