using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Broken connections, second logins, and roles that go.</summary>
public sealed class ReconnectTests : RealmFixture
{
    [Fact]
    public void AClientThatComesBackTakesTheOldPlace()
    {
        var player = Playing("anna", out var roleID);
        using var old = player.Client;
        Assert.True(player.LogOn() > 0);
        old.WaitForEnd();
        Assert.Equal(roleID, player.Enter(roleID).RoleID);
        player.Play(roleID);
    }

    /// <summary>The client has not heard its new token: it shows the old one again, and is no stranger.</summary>
    [Fact]
    public void ALineThatBreaksAgainAtOnceIsLetInAgain()
    {
        var player = Playing("anna", out var id);
        var token = player.SessionToken;
        for (var i = 0; i < 3; i++)
        {
            Assert.True(player.LogOn() > 0);
            player.SessionToken = token;
        }
        Assert.True(player.LogOn() > 0);
        player.Enter(id);
        player.Play(id);
    }

    [Fact]
    public async Task ASecondLoginWaitsForTheFirstToLeave()
    {
        var first = Playing("anna", out var roleID);
        var second = Player();
        Assert.Equal(-2, await WhileTimePasses(Time, () => second.LogOn()));
        Assert.Equal($"{roleID}", first.Ask(CMD_SYNC_TIME, $"{roleID}:1").SVFields![0]);

        var next = Task.Run(() => second.LogOn());
        first.Client.Send((int)CMD_LOG_OUT, "0");
        Assert.True(await next > 0);
        second.Client.Dispose();
        Assert.True(Player().LogOn() > 0);
    }

    /// <summary>The window hangs, or its machine sleeps: a new one takes its place, and what the old one says when it wakes changes nothing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task WhoHasNotBeenHeardOfForTenSecondsMakesRoom(bool isAlive)
    {
        var first = Playing("anna", out var id);
        for (var i = 0; i < 12; i++)
        {
            if (isAlive && i % 3 == 0)
            {
                first.Client.Send((int)CMD_SPR_CLIENTHEART, new SCClientHeart(id, first.SessionToken, 5).toBytes());
                first.Client.Wait((int)CMD_SPR_CLIENTHEART);
            }
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        var second = Player();
        Assert.Equal(!isAlive, await WhileTimePasses(Time, () => second.LogOn()) > 0);
        if (isAlive)
            return;
        second.Enter(id);
        second.Play(id);
        const int elsewhere = -2004;
        Assert.Equal(elsewhere, first.Client.Wait((int)CMD_LOGIN_ON).GetObject<SC_CMD_LOGIN_ON>()!.errorCode);
        first.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:2:20");
        first.Client.Send((int)CMD_LOG_OUT, "0");
        Assert.Equal(elsewhere, await WhileTimePasses(Time, () => first.LogOn()));
        Assert.True(second.LogOn() > 0);
        Assert.Contains(second.Enter(id).GoodsDataList!, static item => item is { Id: 2, GCount: 20 });
    }

    [Fact]
    public void ADeletedRoleGoesAfterATime()
    {
        var player = Choosing();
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

        // Nobody comes back for this one, and somebody else wants to be called so.
        player.Ask(CMD_PREREMOVE_ROLE, $"{player.UserID}:{next.RoleID}");
        player.LogOut();
        Time.Advance(TimeSpan.FromHours(12));
        var bert = Choosing("bert");
        Assert.Equal(1, bert.CreateRole("Anna").Err);
    }

    [Fact]
    public void AKilledRealmLosesNobody()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        Process? process = null;
        try
        {
            var file = Path.Combine(folder, "world.db");
            var address = new IPEndPoint(IPAddress.Loopback, FreePort());
            File.Move(WorldTests.MakeWorld(), Path.Combine(folder, "realm.awb"));
            process = StartProcess(address.Port, folder);
            using var player = new TestPlayer(address);
            player.LogIn("anna", "secret");
            player.LogOn();
            player.ListRoles();
            var id = player.CreateRole("Anna").RoleID;
            player.Enter(id);
            player.Play(id);
            process.Kill();
            player.Client.WaitForEnd();
            process.WaitForExit();

            process = StartProcess(address.Port, folder);
            Assert.True(player.LogOn() > 0);
            Assert.Equal("Anna", player.Enter(id).RoleName);
            player.Play(id);
            Assert.Equal(-10007, new TestPlayer(address).LogIn("anna", "guess"));
            Assert.DoesNotContain("secret", File.ReadAllText(file));
        }
        finally
        {
            // One that lives on would keep whoever reads the tests' output waiting for its last word.
            process?.Kill();
            process?.WaitForExit();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>The next port serves its files. Among those that connections get it may be taken for a minute.</summary>
    private static int FreePort()
    {
        while (true)
        {
            var port = Random.Shared.Next(10000, 30000);
            using TcpListener door = new(IPAddress.Loopback, port), files = new(IPAddress.Loopback, port + 1);
            try
            {
                door.Start();
                files.Start();
                return port;
            }
            catch (SocketException)
            {
                // Another program has one of them.
            }
        }
    }

    /// <summary>The port of a realm that was killed may be another program's for a moment: then it ends at once and is started again.</summary>
    /// <param name="folder">Where its lands lie: it would make those of the game otherwise, and that takes minutes.</param>
    private static Process StartProcess(int port, string folder)
    {
        const int tries = 20;
        var program = Path.Combine(AppContext.BaseDirectory, "Dawnmere.Realm.dll");
        for (var i = 0; i < tries; i++)
        {
            var process = Process.Start(new ProcessStartInfo("dotnet",
                [program, "--port", port.ToString(CultureInfo.InvariantCulture), "--world", Path.Combine(folder, "world.db"), "--maps", Path.Combine(folder, "realm.awb")])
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
