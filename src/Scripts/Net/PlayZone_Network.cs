using Dawnmere.Scripts.Net;

namespace Hotfix.Net;

/// <summary>Where the program asks who answers the server while a role is in the world.</summary>
public static class PlayZone_Network
{
    public static void InitNetCommandCallbacks()
    {
        foreach (var row in Commands.Table) PlayZone.AddCallBack((int)row.Number, row.Dispatch);
    }
}
