using Dawnmere.Scripts.Net;

namespace Hotfix.Net;

/// <summary>Registers the scripts' handlers for server commands. Called by the program.</summary>
public static class PlayZone_Network
{
    public static void InitNetCommandCallbacks()
    {
        foreach (var row in ServerCommands.Table) PlayZone.AddCallBack((int)row.Number, row.Dispatch);
    }
}
