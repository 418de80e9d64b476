using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Activities;

/// <summary>What gifts are given for. Each kind has its own pair of server commands.</summary>
internal enum GiftKind { DailySignIn, Level, CombatPower, TotalSignIns, LoginDays }

/// <summary>Which gifts the player has claimed and which he can claim, as the server reports them.</summary>
internal static class GiftState
{
    private static readonly (TCPGameServerCmds QueryCommand, TCPGameServerCmds ClaimCommand)[] Commands =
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
        foreach (var (query, _) in Commands) GameInstance.Game.Send(query, $"{Global.Data.RoleID}", inWorld: true);
    }

    /// <summary>Claims every gift that is ready.</summary>
    public static void ClaimAll()
    {
        foreach (var (kind, id) in Claimable.Value.Order())
            GameInstance.Game.Send(Commands[(int)kind].ClaimCommand, $"{Global.Data.RoleID}:{id}", inWorld: true);
    }

    public static void OnStateReceived(GiftKind kind, string claimed, string claimable)
    {
        Read(Claimed.Value, claimed);
        Read(Claimable.Value, claimable);
        RedDots.Refresh();
        if (UIManager.Instance.TryGetUI<GiftPart>(out var panel)) panel.Redraw();

        void Read(HashSet<(GiftKind Kind, int ID)> gifts, string list)
        {
            gifts.RemoveWhere(gift => gift.Kind == kind);
            gifts.UnionWith(list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => (kind, ConvertExt.SafeConvertToInt32(id))));
        }
    }
}
