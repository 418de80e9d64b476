using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>Runs a server with a fake clock, and the players that a test needs.</summary>
public abstract class RealmFixture : IDisposable
{
    private readonly List<TestPlayer> _players = [];

    private readonly string? _mapFile;
    private readonly LogCallback _log = OBDebug.EngineLog;

    /// <summary>Exceptions that the server has logged.</summary>
    private readonly List<string> _errors = [];

    private TestPlayer? _observer;

    protected RealmFixture(bool usesConnectionKeys = false, string? mapFile = null)
    {
        this._mapFile = mapFile;
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Exception || stack.Contains(nameof(TCPClient))) return;
            lock (_errors) _errors.Add(message + stack);
        };
        Time.SetLocalTimeZone(TimeZoneInfo.Utc);
        Realm = Realm.Start(new RealmOptions
        {
            Time = Time,
            Random = new Random(20260501),
            UsesConnectionKeys = usesConnectionKeys,
            MapFile = mapFile,
            GameMasters = [GameMaster, OtherGameMaster]
        });
    }

    /// <summary>Accounts that can use GM commands.</summary>
    protected const string GameMaster = "olga", OtherGameMaster = "otto";

    protected FakeTimeProvider Time { get; } = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));

    protected Realm Realm { get; }

    public void Dispose()
    {
        foreach (var player in _players) player.Dispose();
        Realm.Stop();
        if (_mapFile != null) File.Delete(_mapFile);
        OBDebug.EngineLog = _log;
        Assert.Empty(_errors);
    }

    /// <summary>Advances the clock until a blocking call returns.</summary>
    internal static async Task<T> RunWhileTimeAdvances<T>(FakeTimeProvider time, Func<T> work)
    {
        var task = Task.Run(work);
        while (await Task.WhenAny(task, Task.Delay(10)) != task) time.Advance(TimeSpan.FromMilliseconds(100));
        return await task;
    }

    protected void AdvanceSeconds(int seconds)
    {
        for (var i = 0; i < seconds; i++) Time.Advance(TimeSpan.FromSeconds(1));
    }

    /// <summary>Advances the clock at once. The server handles all earlier messages before, and updates the world once after it.</summary>
    protected void AdvanceAndUpdate(int seconds = 1)
    {
        _observer ??= OpenCharacterList("onlooker");
        foreach (var player in _players) player.WaitUntilHandled();
        _observer.ListRoles();
        Time.Advance(TimeSpan.FromSeconds(seconds));
        _observer.ListRoles();
    }

    /// <summary>Returns all messages for a player, after the server has handled all that he has sent.</summary>
    private protected static List<SVSocketConnectEventArgs> ReceiveAll(TestPlayer player)
    {
        var messages = new List<SVSocketConnectEventArgs>();
        player.Client.Send((int)CMD_SYNC_TIME, $"{player.RoleID}:1");
        player.Client.Wait((int)CMD_SYNC_TIME, messages);
        return messages;
    }

    /// <summary>Tells the server that the client has nothing more to report up to now.</summary>
    private protected static void SendHeartbeat(TestPlayer player) =>
        player.Client.Send((int)CMD_SPR_CLIENTHEART, new SCClientHeart(player.RoleID, player.SessionToken, 0).toBytes());

    /// <summary>Advances the clock by 0.1 s, and returns the messages for a player from before and after it.</summary>
    private protected List<SVSocketConnectEventArgs> AdvanceAndReceive(TestPlayer player)
    {
        foreach (var one in _players)
        {
            if (one.RoleID > 0) SendHeartbeat(one);
            one.WaitUntilHandled();
        }
        var messages = ReceiveAll(player);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        messages.AddRange(ReceiveAll(player));
        return messages;
    }

    /// <summary>Creates a player who has logged in, but is not connected to the game server yet.</summary>
    private protected TestPlayer LogIn(string name = "anna")
    {
        var player = new TestPlayer(Realm.Address);
        _players.Add(player);
        Assert.Equal(0, player.LogIn(name, "secret"));
        return player;
    }

    /// <summary>Creates a player who sees his character list, which is empty for a new account.</summary>
    private protected TestPlayer OpenCharacterList(string name = "anna")
    {
        var player = LogIn(name);
        Assert.True(player.JoinGameServer() > 0);
        player.ListRoles();
        return player;
    }

    private protected static void SendGmCommands(TestPlayer master, params string[] lines)
    {
        foreach (var line in lines)
            master.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));
    }

    /// <summary>Attacks a monster from the cell south of it until it dies.</summary>
    private protected void Kill(TestPlayer player, int id, MonsterData monster, int map = 3)
    {
        while (Attack(player, id, monster, map) > 0)
        {
        }
    }

    /// <summary>Attacks a monster once.</summary>
    /// <returns>Its remaining life.</returns>
    private protected double Attack(TestPlayer player, int id, MonsterData monster, int map = 3)
    {
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        player.Cast(map, (x, y - 1), (x, y), 100, monster.RoleID);
        player.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        return ((SpriteInjuredData)player.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleLife;
    }

    /// <summary>Summons a monster that defeats the game master's own hero.</summary>
    private protected void DefeatHero(TestPlayer master, int id)
    {
        SendGmCommands(master, $"-summon {DeadlyMonster} 1");
        while (!AdvanceAndReceive(master)
            .Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id))
        {
        }
    }

    /// <summary>Creates a player whose hero is in the world.</summary>
    private protected TestPlayer EnterWorld(string name, out int roleID, int occupation = 0)
    {
        var player = OpenCharacterList(name);
        roleID = player.CreateRole(name, occupation: occupation).RoleID;
        player.Enter(roleID);
        player.ReportMapLoaded(roleID);
        return player;
    }
}
