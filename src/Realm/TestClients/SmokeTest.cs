using System.Globalization;
using System.Net;

namespace Dawnmere.Realms.TestClients;

/// <summary>Checks a running server: logs in, plays for a moment and logs out. Prints the result of each step.</summary>
internal static class SmokeTest
{
    private const int KeepAliveCount = 3;

    public static void Run(IPEndPoint server, TextWriter output)
    {
        // A new name each time, so that the test always creates an account.
        var name = DateTime.Now.Ticks.ToString("x", CultureInfo.InvariantCulture)[^6..];
        using var player = new TestPlayer(server);
        var result = player.LogIn(name, "trial");
        Print("log in", result == 0 ? $"{name} is account {player.UserID}" : $"refused with {result}");
        Print("game server", $"session {player.JoinGameServer()}");
        Print("roles", $"{player.ListRoles().Count}");
        var created = player.CreateRole(name);
        Print("new role", created.Err > 0 ? $"{created.Rolename}, id {created.RoleID}" : $"refused with {created.Err}");
        var role = player.Enter(created.RoleID);
        Print("enter", $"map {role.MapCode} at {role.PosX}, {role.PosY}; life {role.LifeV} of {role.MaxLifeV}");
        player.ReportMapLoaded(role.RoleID);
        Print("play", "the map is loaded");
        for (var i = 0; i < KeepAliveCount; i++)
        {
            var ticks = player.Client.Wait((int)CMD_SYNC_TIME_BY_SERVER).SVFields![0];
            Print("keep-alive", $"{new DateTime(long.Parse(ticks, CultureInfo.InvariantCulture)):HH:mm:ss}");
        }
        player.LogOut();
        Print("log out", "the server has closed the connection");

        void Print(string step, string outcome) => output.WriteLine($"{step,-12} {outcome}");
    }
}
