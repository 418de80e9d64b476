using Dawnmere.Realms.TestClients;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>Item duplication: random requests, broken connections and killed servers.</summary>
public sealed class ItemDupeTests : IDisposable
{
    private const int RequestCount = 600, BagSlots = 60;

    private static readonly Dictionary<int, int> Prices = new() { [1001] = 8, [1021] = 3, [30801001] = 3 };

    private readonly Random _random = new(20260501);
    private readonly FakeTimeProvider _time = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName, _mapFile = TestMapFile.Create();

    public void Dispose()
    {
        Directory.Delete(_folder, true);
        File.Delete(_mapFile);
    }

    [Fact]
    public void Random_requests_disconnects_and_restarts_create_no_items()
    {
        var file = Path.Combine(_folder, "0.db");
        var realm = Start(file);
        var player = new TestPlayer(realm.Address);
        player.LogIn("anna", "secret");
        player.JoinGameServer();
        player.ListRoles();
        var id = player.CreateRole("anna").RoleID;
        var value = CheckItems(player.Enter(id));
        var restartCount = 0;
        player.ReportMapLoaded(id);
        for (var i = 0; i < RequestCount; i++)
        {
            var (command, request) = NextRequest(id);
            player.Client.Send((int)command, request);
            if (i % 50 == 0) _time.Advance(TimeSpan.FromSeconds(1));
            if (_random.Next(15) != 0)
                continue;
            if (_random.Next(4) == 0)
            {
                // A copy of the database now is what a killed server would leave.
                var copy = Path.Combine(_folder, $"{++restartCount}.db");
                realm.WaitForDisk();
                WorldFile.Copy(file, copy);
                player.Dispose();
                realm.Stop();
                (file, realm) = (copy, Start(copy));
                player = new TestPlayer(realm.Address);
                player.LogIn("anna", "secret");
            }
            else if (_random.Next(2) == 0)
            {
                player.Client.Dispose();
            }
            player.JoinGameServer();
            Assert.InRange(CheckItems(player.Enter(id)), 0, value);
            player.ReportMapLoaded(id);
        }
        player.Dispose();
        realm.Stop();
        Assert.True(restartCount > 3);
    }

    private Realm Start(string file) => Realm.Start(new RealmOptions { Time = _time, MapFile = _mapFile, DatabaseFile = file });

    /// <summary>Checks that each slot holds one stack, and that no stack is too large.</summary>
    /// <returns>The value of all coins and items.</returns>
    private static long CheckItems(RoleData role)
    {
        Assert.Distinct(role.GoodsDataList!.Select(static item => item.Id));
        // Sold items do not belong to the hero until he buys them back.
        var goods = role.GoodsDataList!.Where(static item => item.Site != 2).ToList();
        Assert.Distinct(goods.Where(static item => item.Using == 0).Select(static item => (item.Site, item.BagIndex)));
        Assert.All(goods, static item => Assert.True(item.GCount is >= 1 and <= 99 && item.BagIndex is >= 0 and < BagSlots));
        Assert.True(role.Money1 >= 0);
        return role.Money1 + goods.Sum(static item => (long)item.GCount * Prices.GetValueOrDefault(item.GoodsID));
    }

    private (TCPGameServerCmds, string) NextRequest(int id)
    {
        var item = _random.Next(1, 12);
        var count = _random.Next(10) == 0 ? _random.Next(int.MinValue, int.MaxValue) : _random.Next(-1, 12);
        return _random.Next(9) switch
        {
            0 => (CMD_SPR_SPLIT_GOODS, $"{id}:{item}:{count}"),
            1 or 2 => (CMD_SPR_MOVE_GOODS, $"{id}:{item}:{_random.Next(-1, 3)}:{_random.Next(-2, BagSlots + 2)}"),
            3 => (CMD_SPR_RESETBAG, $"{id}"),
            4 => (CMD_SPR_NPC_SALEOUT, $"{id}:301:{item}:{count}"),
            5 => (CMD_SPR_NPC_BUY, $"{id}:301:{_random.Next(5)}:{count}"),
            6 => (CMD_SPR_MERGE_GOODS, $"{id}:303:{_random.Next(1, 4)}"),
            7 => (CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{item}:0"),
            _ => (CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{item}"),
        };
    }
}
