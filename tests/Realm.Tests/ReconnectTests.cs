using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Reconnects, second logins and deleted characters.</summary>
public sealed class ReconnectTests : RealmFixture
{
    [Fact]
    public void Reconnect_replaces_the_old_connection()
    {
        var player = EnterWorld("anna", out var roleID);
        using var old = player.Client;
        Assert.True(player.JoinGameServer() > 0);
        old.WaitForClose();
        Assert.Equal(roleID, player.Enter(roleID).RoleID);
        player.ReportMapLoaded(roleID);
    }

    [Fact]
    public void Client_can_reconnect_with_its_old_token_if_the_new_one_was_lost()
    {
        var player = EnterWorld("anna", out var id);
        var token = player.SessionToken;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(player.JoinGameServer() > 0);
            player.SessionToken = token;
        }
        Assert.True(player.JoinGameServer() > 0);
        player.Enter(id);
        player.ReportMapLoaded(id);
    }

    [Fact]
    public async Task Second_login_waits_until_the_first_client_leaves()
    {
        var first = EnterWorld("anna", out var roleID);
        var second = LogIn();
        Assert.Equal(-2, await RunWhileTimeAdvances(Time, () => second.JoinGameServer()));
        Assert.Equal($"{roleID}", first.Ask(CMD_SYNC_TIME, $"{roleID}:1").SVFields![0]);

        var next = Task.Run(() => second.JoinGameServer());
        first.Client.Send((int)CMD_LOG_OUT, "0");
        Assert.True(await next > 0);
        second.Client.Dispose();
        Assert.True(LogIn().JoinGameServer() > 0);
    }

    /// <summary>The window of the first client hangs, or its machine sleeps. What it sends when it wakes up changes nothing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Second_login_replaces_a_client_that_has_been_silent_for_ten_seconds(bool isAlive)
    {
        var first = EnterWorld("anna", out var id);
        for (var i = 0; i < 12; i++)
        {
            if (isAlive && i % 3 == 0)
            {
                first.Client.Send((int)CMD_SPR_CLIENTHEART, new SCClientHeart(id, first.SessionToken, 5).toBytes());
                first.Client.Wait((int)CMD_SPR_CLIENTHEART);
            }
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        var second = LogIn();
        Assert.Equal(!isAlive, await RunWhileTimeAdvances(Time, () => second.JoinGameServer()) > 0);
        if (isAlive)
            return;
        second.Enter(id);
        second.ReportMapLoaded(id);
        const int elsewhere = -2004;
        Assert.Equal(elsewhere, first.Client.Wait((int)CMD_LOGIN_ON).GetObject<SC_CMD_LOGIN_ON>()!.errorCode);
        first.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:2:20");
        first.Client.Send((int)CMD_LOG_OUT, "0");
        Assert.Equal(elsewhere, await RunWhileTimeAdvances(Time, () => first.JoinGameServer()));
        Assert.True(second.JoinGameServer() > 0);
        Assert.Contains(second.Enter(id).GoodsDataList!, static item => item is { Id: 2, GCount: 20 });
    }

    [Fact]
    public void Deleted_character_is_removed_after_twelve_hours()
    {
        var player = OpenCharacterList();
        var id = player.CreateRole("Anna").RoleID;
        Assert.Equal([$"{id}", "43200"], player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{id}").SVFields!);
        Time.Advance(TimeSpan.FromHours(1));
        Assert.Equal(39600, player.ListRoles().Single().PreDelLeftSeconds);
        Assert.Equal(-1, player.Enter(id).RoleID);
        Assert.Equal([$"{id}"], player.Ask(CMD_UNREMOVE_ROLE, $"{player.UserID}:{id}").SVFields!);
        Assert.Equal(-1, player.ListRoles().Single().PreDelLeftSeconds);

        player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{id}");
        Time.Advance(TimeSpan.FromHours(12));
        Assert.Equal([$"{id}"], player.Client.Wait((int)CMD_REMOVE_ROLE).SVFields!);
        Assert.Empty(player.ListRoles());
        var next = player.CreateRole("Anna");
        Assert.Equal(1, next.Err);

        // This character is deleted for good, so its name is free again.
        player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{next.RoleID}");
        player.LogOut();
        Time.Advance(TimeSpan.FromHours(12));
        var bert = OpenCharacterList("bert");
        Assert.Equal(1, bert.CreateRole("Anna").Err);
    }

    [Fact]
    public void Killed_server_loses_no_character()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        Process? process = null;
        try
        {
            var file = Path.Combine(folder, "world.db");
            var address = new IPEndPoint(IPAddress.Loopback, FreePort());
            File.Move(TestMapFile.Create(), Path.Combine(folder, "realm.awb"));
            process = StartProcess(address.Port, folder);
            using var player = new TestPlayer(address);
            player.LogIn("anna", "secret");
            player.JoinGameServer();
            player.ListRoles();
            var id = player.CreateRole("Anna").RoleID;
            player.Enter(id);
            player.ReportMapLoaded(id);
            process.Kill();
            player.Client.WaitForClose();
            process.WaitForExit();

            process = StartProcess(address.Port, folder);
            Assert.True(player.JoinGameServer() > 0);
            Assert.Equal("Anna", player.Enter(id).RoleName);
            player.ReportMapLoaded(id);
            Assert.Equal(-10007, new TestPlayer(address).LogIn("anna", "guess"));
            Assert.DoesNotContain("secret", File.ReadAllText(file));
        }
        finally
        {
            // A server that is still running would keep the output of the tests open.
            process?.Kill();
            process?.WaitForExit();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>Finds a free port. The next one must be free, too, because it serves the files. Both lie below the ports that outgoing
    /// connections get.</summary>
    private static int FreePort()
    {
        while (true)
        {
            var port = Random.Shared.Next(10000, 30000);
            using TcpListener game = new(IPAddress.Loopback, port), files = new(IPAddress.Loopback, port + 1);
            try
            {
                game.Start();
                files.Start();
                return port;
            }
            catch (SocketException)
            {
                // Another program uses one of them.
            }
        }
    }

    /// <summary>Starts a server in a process of its own. Another program may use the port of a killed server for a moment, so several
    /// attempts may be necessary.</summary>
    /// <param name="folder">Contains the map file. Otherwise the server would build the maps of the game, which takes minutes.</param>
    private static Process StartProcess(int port, string folder)
    {
        const int tries = 20;
        var program = Path.Combine(AppContext.BaseDirectory, "Dawnmere.Realm.dll");
        for (var i = 0; i < tries; i++)
        {
            var process = Process.Start(new ProcessStartInfo("dotnet",
                [program, "--port", port.ToString(CultureInfo.InvariantCulture), "--world", Path.Combine(folder, "world.db"), "--maps",
                    Path.Combine(folder, "realm.awb")])
            {
                RedirectStandardOutput = true,
            })!;
            if (process.StandardOutput.ReadLine() != null)
                return process;
            process.Dispose();
            Thread.Sleep(200);
        }
        throw new TimeoutException($"the realm does not start on port {port}");
    }
}
