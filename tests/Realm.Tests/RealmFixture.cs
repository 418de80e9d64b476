using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>A realm with a clock of its own, and players who are at home in it.</summary>
public abstract class RealmFixture : IDisposable
{
    private readonly List<TestPlayer> _open = [];

    private readonly string? _world;
    private readonly LogCallback _log = OBDebug.EngineLog;

    /// <summary>What went wrong in the realm, which goes on after it.</summary>
    private readonly List<string> _faults = [];

    private TestPlayer? _onlooker;

    protected RealmFixture(bool ownKeys = false, string? world = null)
    {
        this._world = world;
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Exception || stack.Contains(nameof(TCPClient))) return;
            lock (_faults) _faults.Add(message + stack);
        };
        Time.SetLocalTimeZone(TimeZoneInfo.Utc);
        Realm = Realm.Start(new RealmOptions { Time = Time, Random = new Random(20260501), UsesConnectionKeys = ownKeys, MapFile = world, GameMasters = [Master, OtherMaster] });
    }

    /// <summary>Whoever is called so gets what he orders.</summary>
    protected const string Master = "olga", OtherMaster = "otto";

    protected FakeTimeProvider Time { get; } = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));

    protected Realm Realm { get; }

    public void Dispose()
    {
        foreach (var player in _open) player.Dispose();
        Realm.Stop();
        if (_world != null) File.Delete(_world);
        OBDebug.EngineLog = _log;
        Assert.Empty(_faults);
    }

    /// <summary>For what the realm answers only after a time.</summary>
    internal static async Task<T> WhileTimePasses<T>(FakeTimeProvider time, Func<T> work)
    {
        var task = Task.Run(work);
        while (await Task.WhenAny(task, Task.Delay(10)) != task) time.Advance(TimeSpan.FromMilliseconds(100));
        return await task;
    }

    protected void Pass(int seconds)
    {
        for (var i = 0; i < seconds; i++) Time.Advance(TimeSpan.FromSeconds(1));
    }

    /// <summary>Lets time pass in one go, and the realm take a step after all that it was sent and before what comes next.</summary>
    protected void Step(int seconds = 1)
    {
        _onlooker ??= Choosing("onlooker");
        foreach (var player in _open) player.WaitUntilHandled();
        _onlooker.ListRoles();
        Time.Advance(TimeSpan.FromSeconds(seconds));
        _onlooker.ListRoles();
    }

    /// <summary>All that the realm has told a player up to now, after it has heard all that he has sent.</summary>
    private protected static List<SVSocketConnectEventArgs> Settle(TestPlayer player)
    {
        var messages = new List<SVSocketConnectEventArgs>();
        player.Client.Send((int)CMD_SYNC_TIME, $"{player.RoleID}:1");
        player.Client.Wait((int)CMD_SYNC_TIME, messages);
        return messages;
    }

    /// <summary>Until now he has done nothing that he has not told.</summary>
    private protected static void ShowLife(TestPlayer player) => player.Client.Send((int)CMD_SPR_CLIENTHEART, new SCClientHeart(player.RoleID, player.SessionToken, 0).toBytes());

    /// <summary>What a player has heard a tenth of a second later.</summary>
    private protected List<SVSocketConnectEventArgs> HearOn(TestPlayer player)
    {
        foreach (var one in _open)
        {
            if (one.RoleID > 0) ShowLife(one);
            one.WaitUntilHandled();
        }
        var messages = Settle(player);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        messages.AddRange(Settle(player));
        return messages;
    }

    /// <summary>A player with an account and no connection.</summary>
    private protected TestPlayer Player(string name = "anna")
    {
        var player = new TestPlayer(Realm.Address);
        _open.Add(player);
        Assert.Equal(0, player.LogIn(name, "secret"));
        return player;
    }

    /// <summary>A player who looks at an empty list of roles.</summary>
    private protected TestPlayer Choosing(string name = "anna")
    {
        var player = Player(name);
        Assert.True(player.JoinGameServer() > 0);
        player.ListRoles();
        return player;
    }

    private protected static void Order(TestPlayer master, params string[] lines)
    {
        foreach (var line in lines) master.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = line }));
    }

    /// <summary>From the cell south of it.</summary>
    private protected void Fell(TestPlayer player, int id, MonsterData monster, int map = 3)
    {
        while (Strike(player, id, monster, map) > 0)
        {
        }
    }

    /// <returns>What is left of its life.</returns>
    private protected double Strike(TestPlayer player, int id, MonsterData monster, int map = 3)
    {
        var x = monster.PosX / 100;
        var y = monster.PosY / 100;
        player.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, map, 0, 6, x, y - 1, x, y, 0, 0, 100, monster.RoleID, 1, 0, 0).toBytes());
        player.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        return ((SpriteInjuredData)player.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleLife;
    }

    /// <summary>A master calls a foe that is too strong for him.</summary>
    private protected void Fall(TestPlayer master, int id)
    {
        const int deadlyMonster = 6;
        Order(master, $"-summon {deadlyMonster} 1");
        while (!HearOn(master).Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id))
        {
        }
    }

    /// <summary>A player with a role in the world.</summary>
    private protected TestPlayer Playing(string name, out int roleID, int occupation = 0)
    {
        var player = Choosing(name);
        roleID = player.CreateRole(name, occupation: occupation).RoleID;
        player.Enter(roleID);
        player.ReportMapLoaded(roleID);
        return player;
    }
}
