/*
 * Writes a world of 50 characters with known belongings into a temporary folder, then 30 times
 * lets a server process run on it, kills it and audits what was saved. PlayAndKill drives one
 * thread per player and returns only when the server and all threads have ended; Check then
 * compares a copy of the database with what the players have recorded. The world and the players'
 * records carry over from one round to the next, so the expected amounts are counted from the
 * start of the bench, not from the last kill.
 */
using System.Diagnostics;
using System.Net;
using Dawnmere.Builder;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.World;
using Server.Data;

namespace Dawnmere.Bench;

/// <summary>Kills an open server repeatedly while players trade, give and open red envelopes, register and buy diamonds. After each kill,
/// checks that nothing in the saved world is lost or duplicated.</summary>
internal sealed class KillBench : IDisposable
{
    private const int Kills = 30, Players = 50;

    /// <summary>What each character has at the start.</summary>
    private const int Coins = 1_000_000, Diamonds = 10_000, Potions = 20;

    private const int PotionID = 1001;

    /// <summary>Seconds of play that may be lost.</summary>
    private const double MaxLoss = 3;

    /// <summary>
    /// Shared with the server process, which gets it as an argument; holds the world and the copy
    /// that is checked, until Dispose deletes it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly string _package;
    private readonly List<KillBenchPlayer> _players = [];
    /// <summary>
    /// What the players buy: the cheapest item of the chosen shop that can be stacked. It must not
    /// be the potion, because Check tells purchases from the starting potions by the item's ID.
    /// </summary>
    private readonly ShopItem _shopItem;

    private KillBench(string package)
    {
        _package = package;
        var gameData = GameData.Load(Path.Combine(package, "realm.awb"));
        var (map, shopkeeper) = gameData.Maps.Values.SelectMany(static map => map.Npcs.Select(npc => (map, npc)))
            .First(one => gameData.NpcServices.GetValueOrDefault(one.npc.ID).Shop != 0);
        var shop = gameData.NpcServices[shopkeeper.ID].Shop;
        _shopItem = gameData.ShopItems.Values
            .Where(item => item.Shop == shop && item.Stack.ItemID != PotionID && gameData.Items[item.Stack.ItemID].StackSize > 1)
            .MinBy(static item => item.Price)!;
        var place = map.NearestWalkable(shopkeeper.Position);

        var world = new SavedWorld { Key = new byte[TokenSigner.KeySize] };
        var rows = new List<SavedRow> { SavedRow.Of(world) };
        for (var i = 1; i <= Players; i++)
        {
            var account = new Account { ID = $"player{i}", Name = $"player {i}", Password = "", LastLogin = DateTimeOffset.UtcNow };
            // Two letters keep the names distinct: player 10 becomes TraderBc (10 / 8 = 1, 10 % 8
            // = 2), player 50 TraderGc.
            var data = NewRole.Create($"Trader{(char)('A' + i / 8)}{(char)('a' + i % 8)}", 0, 0, 1, "2026-01-01 00:00:00", DateTime.Now);
            (data.RoleID, data.Level, data.Money1, data.UserMoney) = (world.LastRole - i, 30, Coins, Diamonds);
            (data.MapCode, data.PosX, data.PosY) = (map.Code, place.X, place.Y);
            rows.Add(SavedRow.Of(account));
            rows.Add(SavedRow.Of(new Role { Data = data, Account = account }));
            // Signed with the key that is saved in the world's own row, so that token and database
            // belong together.
            var token = UserToken.Issue(new TokenSigner(world.Key), account.ID, DateTimeOffset.UtcNow);
            _players.Add(new KillBenchPlayer(i, account.ID, token, data.RoleID, shopkeeper.ID, _shopItem.ID));
        }
        using var database = new WorldDatabase(DatabasePath, TimeProvider.System);
        // Waits until the rows are written, since the first server starts on this database right
        // after the constructor.
        database.Write(rows).Wait();
    }

    private string DatabasePath => Path.Combine(_folder, "world.db");

    public static void Run(BenchTable table)
    {
        var package = Path.Combine(ColdTableBench.FindRoot(), "build", "tested", "StreamingAssets");
        new PackageBuilder(Path.Combine(ColdTableBench.FindRoot(), "content"), package).BuildIfNeeded();
        using var bench = new KillBench(package);
        var errors = new List<string>();
        var longestLoss = 0.0;
        for (var i = 1; i <= Kills; i++)
        {
            var killedAt = bench.PlayAndKill();
            var (found, loss) = bench.Check(killedAt);
            // An error that stays in the world is found again after each later kill, so the count
            // can exceed the number of distinct faults.
            errors.AddRange(found.Select(error => $"kill {i}: {error}"));
            longestLoss = Math.Max(longestLoss, loss);
        }
        foreach (var error in errors.Take(20)) Console.Error.WriteLine(error);
        var done = bench._players.Select(static player => player.Done).ToList();
        table.Row($"{Kills} kills while {Players} play", $"{errors.Count} errors after {done.Sum(static one => one.Purchases)} purchases, "
            + $"{done.Sum(static one => one.Sales)} sales, {done.Sum(static one => one.Gifts)} gifts, "
            + $"{done.Sum(static one => one.Opened)} opened envelopes, "
            + $"{bench._players.Sum(static player => player.Characters.Count)} new accounts, "
            + $"{bench._players.Sum(static player => player.Orders.Count)} orders", "none", errors.Count == 0);
        table.Row("play lost by a kill", $"{longestLoss:F1} s", $"at most {MaxLoss} s", longestLoss <= MaxLoss);
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <returns>When the server was killed.</returns>
    private long PlayAndKill()
    {
        // Runs this same assembly as a second process, so that the kill ends the server and leaves
        // the bench and its records alive.
        var arguments = new[] { typeof(KillBench).Assembly.Location, FloodBench.Realm, _folder, _package };
        using var server = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments)
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        // Blocks until the server prints its first line, which holds two addresses parted by a
        // space: an IP end point and a URI.
        var addresses = server.StandardOutput.ReadLine()!.Split(' ');
        var threads = _players.ConvertAll(player => new Thread(() => player.Play(IPEndPoint.Parse(addresses[0]), new Uri(addresses[1]))));
        threads.ForEach(static thread => thread.Start());
        while (_players.Exists(static player => !player.IsPlaying) && threads.TrueForAll(static thread => thread.IsAlive)) Thread.Sleep(10);
        // Once all are playing, or a thread has ended early, waits 1 to 6 seconds at random, so
        // that the kills hit different moments of play and saving.
        Thread.Sleep(Random.Shared.Next(1000, 6000));
        // Taken before the kill, as the moment from which lost play is reckoned.
        var killedAt = Stopwatch.GetTimestamp();
        server.Kill();
        server.WaitForExit();
        // The players' records must no longer change when Check reads them.
        threads.ForEach(static thread => thread.Join());
        return killedAt;
    }

    /// <summary>Checks a copy of the world that the killed server has saved.</summary>
    /// <returns>The errors found, and how many seconds of play are lost.</returns>
    private (List<string> Errors, double Loss) Check(long killedAt)
    {
        var copy = Path.Combine(_folder, "copy.db");
        // SQLite keeps recent commits in the -wal file until they are moved into the main one, so
        // both are copied. The old copy is deleted first even if there is no new log, or a log of
        // the last round would be read with a newer database. Working on a copy leaves the world
        // as the kill left it for the next server.
        foreach (var end in new[] { "", "-wal" })
        {
            File.Delete(copy + end);
            if (File.Exists(DatabasePath + end)) File.Copy(DatabasePath + end, copy + end);
        }
        var errors = new List<string>();
        var loss = 0.0;
        var store = AccountStore.Open(copy, TimeProvider.System);
        // Starts at 50 × 10,000 = 500,000 and grows below by each paid order.
        var diamonds = Players * Diamonds;
        foreach (var player in _players)
        {
            var account = store.Find(player.UserID)!;
            var data = account.FindRole(player.RoleID)!.Data;
            var goods = data.GoodsDataList!;
            var potions = goods.Where(static item => item.GoodsID == PotionID).ToList();
            // Purchases are not read from a log but derived from the goods: 15 pieces in stacks of
            // 5 are 3 purchases.
            var bought = goods.Where(item => item.GoodsID == _shopItem.Stack.ItemID)
                .Sum(static item => item.GCount) / _shopItem.Stack.Count;
            // A sold potion stays in the list of goods under another site and carries its price.
            // That is why the potion count must remain 20 however many are sold.
            var income = potions.Where(static item => item.Site == Bag.Sold).Sum(static item => item.SaleMoney1);
            // With 3 purchases at 100 and sales of 50 in all, 1,000,000 - 300 + 50 = 999,750 coins
            // must be left.
            var coins = Coins - bought * _shopItem.Price + income;
            var potionCount = potions.Sum(static item => item.GCount);
            if (potionCount != Potions) errors.Add($"{data.RoleName} has {potionCount} potions instead of {Potions}");
            if (data.Money1 != coins) errors.Add($"{data.RoleName} has {data.Money1} coins instead of {coins}");
            foreach (var (name, role) in player.Characters)
                if (store.FindByLoginName(name)?.FindRole(role) == null)
                    errors.Add($"the account {name} or its character {role} is missing");
            foreach (var (id, order) in player.Orders)
            {
                // Open only if the account still holds the order as unpaid; an order that is not
                // found there counts as paid, and its diamonds are expected.
                var isPaid = account.Orders.Find(one => one.Id == id) is not { IsPaid: false };
                if (isPaid) diamonds += order.Diamonds;
                // The reverse is no error: an order may be saved as paid before its player has
                // recorded it as settled.
                if (order.IsSettled && !isPaid) errors.Add($"the paid order {id} is open again");
            }
            // The result is the loss of the player who lost most, judged by the purchases that the
            // saved world still shows.
            loss = Math.Max(loss, player.LossAt(killedAt, bought));
        }
        // Compared only as a sum over all roles, new ones included, because a diamond that passes
        // from one character to another leaves the sum unchanged.
        if (store.Roles.Sum(static role => role.Data.UserMoney) is var sum && sum != diamonds)
            errors.Add($"there are {sum} diamonds instead of {diamonds}");
        store.Close();
        return (errors, loss);
    }
}
