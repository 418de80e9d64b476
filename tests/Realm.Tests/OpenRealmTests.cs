using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Xml.Linq;
using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>A realm that answers other machines. The further addresses of this one stand for them: nobody else hears what is said there.</summary>
public sealed class OpenRealmTests : IDisposable
{
    private const string Away = "127.0.0.2";

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FakeTimeProvider _time = new(DateTimeOffset.UtcNow);

    public OpenRealmTests() => Assert.SkipWhen(OperatingSystem.IsMacOS(), "macOS gives a machine one address for itself");

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public async Task WhoeverComesIsToldTheAddressByWhichHeCame()
    {
        File.WriteAllText(Path.Combine(_folder, "version.xml"), "<Version><Info/></Version>");
        using var http = new HttpClient();
        using (var closed = Start(isOpen: false))
        {
            await Assert.ThrowsAsync<HttpRequestException>(() => http.GetStringAsync(From(closed)));
            Assert.Throws<IOException>(() => new TestPlayer(Game(closed)).LogIn("anna", "secret"));
        }
        using var realm = Start();
        var version = XElement.Parse(await http.GetStringAsync(From(realm) + "version.xml"));
        Assert.Equal((From(realm), Away), (version.Attribute("URL")!.Value, version.Element("Info")!.Attribute("serverip")!.Value));
        using var servers = await http.PostAsync(version.Element("Info")!.Attribute("serverlisturl")!.Value + "serverList", null);
        Assert.All(JsonDocument.Parse(await servers.Content.ReadAsStringAsync()).RootElement.GetProperty("ListServerData")
            .EnumerateArray(), static server => Assert.Equal(Away, server.GetProperty("strURL").GetString()));
        Assert.Equal(0, new TestPlayer(Game(realm)).LogIn("anna", "secret"));

        static string From(Realm realm) => realm.FilesAddress!.Replace("127.0.0.1", Away);
        static IPEndPoint Game(Realm realm) => new(IPAddress.Parse(Away), realm.Address.Port);
    }

    /// <summary>The host plays already when he wants friends to come.</summary>
    [Fact]
    public void AClosedRealmOpensWhileSomebodyPlaysAndGoesOnSo()
    {
        IPEndPoint game;
        using (var realm = Start(isOpen: false))
        {
            game = realm.Address;
            using var host = new TestPlayer(game);
            host.LogIn("anna", "secret");
            host.JoinGameServer();
            Assert.False(Assert.Throws<RealmAlreadyRunningException>(() => Start()).IsOpen);
            // The same port is taken at another address.
            using (var other = new TcpListener(IPAddress.Parse(Away), game.Port))
            {
                other.Start();
                Assert.Contains($"{game.Port}", Assert.Throws<IOException>(Ask).Message);
                Assert.True(Assert.Throws<RealmAlreadyRunningException>(() => Start()).HasRefusedToOpen);
                Assert.Empty(host.ListRoles());
            }
            // So a slow disk shows the sign while it is written.
            File.WriteAllText(Path.Combine(_folder, "world.db.address"), "");
            Ask();
            Comes();
            Assert.True(Assert.Throws<RealmAlreadyRunningException>(() => Start()).IsOpen);
            Assert.Empty(host.ListRoles());
        }
        using (Start(isOpen: false, goesOn: true)) Comes();
        using (var next = Start(isOpen: false)) Assert.False(next.IsOpen);
        // One that is killed cannot take its sign with it. Nobody waits for its answer.
        File.WriteAllText(Path.Combine(_folder, "world.db.address"), "http://127.0.0.1:1/");
        Ask();

        // Its clock has to go on meanwhile.
        void Ask()
        {
            var asking = Task.Run(() => Realm.AskToOpen(Path.Combine(_folder, "world.db")));
            while (!asking.IsCompleted)
            {
                _time.Advance(TimeSpan.FromSeconds(0.1));
                Thread.Sleep(10);
            }
            asking.GetAwaiter().GetResult();
        }

        void Comes()
        {
            using var friend = new TestPlayer(new IPEndPoint(IPAddress.Parse(Away), game.Port));
            Assert.Equal(0, friend.LogIn("bert", "secret"));
        }
    }

    [Fact]
    public void StrangersLeaveRoomAndTakeNoMastersName()
    {
        Assert.Contains("olga", Assert.Throws<IOException>(() => Start(masters: "olga")).Message);
        using (var own = Start(isOpen: false)) Assert.Equal(0, new TestPlayer(own.Address).LogIn("olga", "secret"));
        using var realm = Start(masters: "olga");

        var connections = Enumerable.Range(0, 101).Select(_ => Connect()).ToList();
        Assert.Equal(0, connections[100].GetStream().Read(new byte[1]));
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("olga", "secret"));
        connections.ForEach(static connection => connection.Dispose());

        TcpClient Connect()
        {
            var connection = new TcpClient(new IPEndPoint(IPAddress.Parse(Away), 0));
            connection.Connect(realm.Address);
            return connection;
        }
    }

    /// <summary>Whether it is started again meanwhile or not.</summary>
    [Fact]
    public void AHouseBringsNoMoreAccountsADayThanFriendsNeed()
    {
        using (var first = Start())
            for (var i = 0; i < 50; i++) Assert.Equal(0, new TestPlayer(first.Address).LogIn($"friend {i}", "secret"));
        using var realm = Start();
        Assert.True(new TestPlayer(realm.Address).LogIn("stranger", "secret") < 0);
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("friend 1", "secret"));
        _time.Advance(TimeSpan.FromHours(25));
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("stranger", "secret"));
    }

    private Realm Start(bool isOpen = true, bool goesOn = false, params string[] masters) =>
        Realm.Start(new RealmOptions { IsOpen = isOpen, IsTakeover = goesOn, Time = _time, PackageFolder = _folder, DatabaseFile = Path.Combine(_folder, "world.db"), GameMasters = masters });
}
