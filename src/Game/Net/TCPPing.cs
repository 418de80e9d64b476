/*
 * Notes when a heartbeat, action or move is sent, and turns the arrival of the same kind of
 * command into a latency. RecordSendCmd must therefore run before RecordRecCmd.
 */
namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Measures the latency. Times are in ms of the server's clock.</summary>
public static class TCPPing
{
    public static long MoveCmdStartTicks { get; private set; }
    public static long HeartCmdStartTicks { get; private set; }
    public static long ActionCmdStartTicks { get; private set; }

    /// <summary>Half of the last round trip.</summary>
    public static long AvgPingTicks { get; private set; }

    public static long GetPingTicks() => AvgPingTicks;

    /// <summary>
    /// Keeps one time for each kind, so a second send before the answer replaces the first.
    /// </summary>
    public static void RecordSendCmd(int command)
    {
        var now = TimeManager.GetCorrectLocalTime();
        switch ((TCPGameServerCmds)command)
        {
            case TCPGameServerCmds.CMD_SPR_CLIENTHEART: HeartCmdStartTicks = now; break;
            case TCPGameServerCmds.CMD_SPR_ACTTION: ActionCmdStartTicks = now; break;
            case TCPGameServerCmds.CMD_SPR_MOVE: MoveCmdStartTicks = now; break;
        }
    }

    public static void RecordRecCmd(int command)
    {
        // Null for other commands, which leaves the last latency unchanged.
        long? start = (TCPGameServerCmds)command switch
        {
            TCPGameServerCmds.CMD_SPR_CLIENTHEART => HeartCmdStartTicks,
            TCPGameServerCmds.CMD_SPR_ACTTION => ActionCmdStartTicks,
            TCPGameServerCmds.CMD_SPR_MOVE => MoveCmdStartTicks,
            _ => null,
        };
        // Sent at 1000 and answered at 1080 gives 40. The division drops an odd millisecond.
        if (start is { } sent) AvgPingTicks = (TimeManager.GetCorrectLocalTime() - sent) / 2;
    }
}
