using System.Globalization;
using System.Net;

namespace Dawnmere.Realms.TestClients;

/// <summary>Shows a person, step by step, that a realm lets players in.</summary>
internal static class SmokeTest
{
    private const int KeepAlives = 3;

    public static void Run(IPEndPoint server, TextWriter output)
    {
        // Another name each time, so that the walk always begins with an account that the realm does not know.
        var name = DateTime.Now.Ticks.ToString("x", CultureInfo.InvariantCulture)[^6..];
        using var player = new TestPlayer(server);

        var result = player.LogIn(name, "trial");
        Say("log in", result == 0 ? $"{name} is account {player.UserID}" : $"refused with {result}");
        Say("game server", $"session {player.JoinGameServer()}");
        Say("roles", $"{player.ListRoles().Count}");
        var created = player.CreateRole(name);
        Say("new role", created.Err > 0 ? $"{created.Rolename}, id {created.RoleID}" : $"refused with {created.Err}");
        var role = player.Enter(created.RoleID);
        Say("enter", $"map {role.MapCode} at {role.PosX}, {role.PosY}; life {role.LifeV} of {role.MaxLifeV}");
        player.ReportMapLoaded(role.RoleID);
        Say("play", "the map is loaded");
        for (var i = 0; i < KeepAlives; i++)
        {
            var ticks = player.Client.Wait((int)CMD_SYNC_TIME_BY_SERVER).SVFields![0];
            Say("keep-alive", $"{new DateTime(long.Parse(ticks, CultureInfo.InvariantCulture)):HH:mm:ss}");
        }
        player.LogOut();
        Say("log out", "the realm has said goodbye");

        void Say(string step, string outcome) => output.WriteLine($"{step,-12} {outcome}");
    }
}
