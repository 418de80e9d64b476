using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Xml.Linq;
using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>A server that accepts other machines. Further loopback addresses stand for them, so that nothing leaves this machine.</summary>
public sealed class RemoteAccessTests : IDisposable
{
    private const string OtherAddress = "127.0.0.2";

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly FakeTimeProvider _time = new(DateTimeOffset.UtcNow);

    public RemoteAccessTests() => Assert.SkipWhen(OperatingSystem.IsMacOS(), "macOS gives a machine one address for itself");

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public async Task Client_gets_the_server_address_that_it_has_connected_to()
    {
        File.WriteAllText(Path.Combine(_folder, "version.xml"), "<Version><Info/></Version>");
        using var http = new HttpClient();
        using (var closed = Start(isOpen: false))
        {
            await Assert.ThrowsAsync<HttpRequestException>(() => http.GetStringAsync(FilesAddressOf(closed)));
            Assert.Throws<IOException>(() => new TestPlayer(GameAddressOf(closed)).LogIn("anna", "secret"));
        }
        using var realm = Start();
        var version = XElement.Parse(await http.GetStringAsync(FilesAddressOf(realm) + "version.xml"));
        Assert.Equal((FilesAddressOf(realm), OtherAddress),
            (version.Attribute("URL")!.Value, version.Element("Info")!.Attribute("serverip")!.Value));
        using var servers = await http.PostAsync(version.Element("Info")!.Attribute("serverlisturl")!.Value + "serverList", null);
        Assert.All(JsonDocument.Parse(await servers.Content.ReadAsStringAsync()).RootElement.GetProperty("ListServerData")
            .EnumerateArray(), static server => Assert.Equal(OtherAddress, server.GetProperty("strURL").GetString()));
        Assert.Equal(0, new TestPlayer(GameAddressOf(realm)).LogIn("anna", "secret"));

        static string FilesAddressOf(Realm realm) => realm.FilesAddress!.Replace("127.0.0.1", OtherAddress);
        static IPEndPoint GameAddressOf(Realm realm) => new(IPAddress.Parse(OtherAddress), realm.Address.Port);
    }

    /// <summary>The host is already playing when he wants to invite others.</summary>
    [Fact]
    public void Running_server_can_be_opened_for_other_machines()
    {
        IPEndPoint game;
        using (var realm = Start(isOpen: false))
        {
            game = realm.Address;
            using var host = new TestPlayer(game);
            host.LogIn("anna", "secret");
            host.JoinGameServer();
            Assert.False(Assert.Throws<RealmAlreadyRunningException>(() => Start()).IsOpen);
            // Another program uses the same port at the other address.
            using (var other = new TcpListener(IPAddress.Parse(OtherAddress), game.Port))
            {
                other.Start();
                Assert.Contains($"{game.Port}", Assert.Throws<IOException>(RequestOpening).Message);
                Assert.True(Assert.Throws<RealmAlreadyRunningException>(() => Start()).HasRefusedToOpen);
                Assert.Empty(host.ListRoles());
            }
            // An empty address file, as on a slow disk that is still writing it.
            File.WriteAllText(Path.Combine(_folder, "world.db.address"), "");
            RequestOpening();
            AssertFriendCanJoin();
            Assert.True(Assert.Throws<RealmAlreadyRunningException>(() => Start()).IsOpen);
            Assert.Empty(host.ListRoles());
        }
        using (Start(isOpen: false, isTakeover: true)) AssertFriendCanJoin();
        using (var next = Start(isOpen: false)) Assert.False(next.IsOpen);
        // A killed server leaves its address file. The request must not wait for an answer.
        File.WriteAllText(Path.Combine(_folder, "world.db.address"), "http://127.0.0.1:1/");
        RequestOpening();

        // The clock of the server has to run meanwhile.
        void RequestOpening()
        {
            var request = Task.Run(() => Realm.AskToOpen(Path.Combine(_folder, "world.db")));
            while (!request.IsCompleted)
            {
                _time.Advance(TimeSpan.FromSeconds(0.1));
                Thread.Sleep(10);
            }
            request.GetAwaiter().GetResult();
        }

        void AssertFriendCanJoin()
        {
            using var friend = new TestPlayer(new IPEndPoint(IPAddress.Parse(OtherAddress), game.Port));
            Assert.Equal(0, friend.LogIn("bert", "secret"));
        }
    }

    [Fact]
    public void Other_machines_can_neither_fill_the_server_nor_take_the_name_of_a_game_master()
    {
        Assert.Contains("olga", Assert.Throws<IOException>(() => Start(gameMasters: "olga")).Message);
        using (var closedRealm = Start(isOpen: false)) Assert.Equal(0, new TestPlayer(closedRealm.Address).LogIn("olga", "secret"));
        using var realm = Start(gameMasters: "olga");

        var connections = Enumerable.Range(0, 101).Select(_ => Connect()).ToList();
        Assert.Equal(0, connections[100].GetStream().Read(new byte[1]));
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("olga", "secret"));
        connections.ForEach(static connection => connection.Dispose());

        TcpClient Connect()
        {
            var connection = new TcpClient(new IPEndPoint(IPAddress.Parse(OtherAddress), 0));
            connection.Connect(realm.Address);
            return connection;
        }
    }

    /// <summary>A restart of the server does not reset the limit.</summary>
    [Fact]
    public void New_accounts_of_an_IP_address_are_limited_per_day()
    {
        using (var first = Start())
            for (var i = 0; i < 50; i++) Assert.Equal(0, new TestPlayer(first.Address).LogIn($"friend {i}", "secret"));
        using var realm = Start();
        Assert.True(new TestPlayer(realm.Address).LogIn("stranger", "secret") < 0);
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("friend 1", "secret"));
        _time.Advance(TimeSpan.FromHours(25));
        Assert.Equal(0, new TestPlayer(realm.Address).LogIn("stranger", "secret"));
    }

    private Realm Start(bool isOpen = true, bool isTakeover = false, params string[] gameMasters) =>
        Realm.Start(new RealmOptions
        {
            IsOpen = isOpen,
            IsTakeover = isTakeover,
            Time = _time,
            PackageFolder = _folder,
            DatabaseFile = Path.Combine(_folder, "world.db"),
            GameMasters = gameMasters
        });
}
