using System.Diagnostics;
using Dawnmere.Realms.Accounts;
using Server.Data;

namespace Dawnmere.Bench;

/// <summary>Many accounts such as an attack creates: each has the maximum number of characters, and none of them is ever played.</summary>
internal static class AbandonedAccounts
{
    /// <summary>Number of characters.</summary>
    public const int Heroes = 16_000;

    private const int HeroesEach = 8, Players = 200, ItemsEach = 60, Rounds = 20;

    /// <summary>In ms.</summary>
    private const double MaxOpenTime = 1000, MaxSaveTime = 20;

    public static void Make(string path)
    {
        using var database = new WorldDatabase(path, TimeProvider.System);
        var rows = new List<SavedRow> { SavedRow.Of(new SavedWorld { Key = new byte[TokenSigner.KeySize] }) };
        for (var i = 0; i < Heroes / HeroesEach; i++)
        {
            var account = new Account
            {
                ID = $"player{i}",
                Name = $"guest {i}",
                Password = new string('0', 129),
                LastLogin = DateTimeOffset.UtcNow
            };
            rows.Add(SavedRow.Of(account));
            for (var hero = 1; hero <= HeroesEach; hero++)
            {
                var data = NewRole.Create($"Nobody{i}.{hero}", 0, hero % NewRole.OccupationCount, 1, "2026-01-01 00:00:00", DateTime.Now);
                data.RoleID = i * HeroesEach + hero;
                rows.Add(SavedRow.Of(new Role { Data = data, Account = account }));
            }
        }
        database.Write(rows).Wait();
    }

    /// <summary>Measures how long it takes to open the file, and to save 200 players with full bags that change each time.</summary>
    public static void Measure(BenchTable table, string path)
    {
        Make(path);
        var start = Stopwatch.GetTimestamp();
        var store = AccountStore.Open(path, TimeProvider.System);
        var opening = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        table.Row($"open a world with {Heroes} characters", $"{opening:F0} ms", $"at most {MaxOpenTime} ms", opening <= MaxOpenTime);

        var players = store.Roles.Take(Players).ToList();
        foreach (var role in players)
            for (var i = 10; i < ItemsEach; i++)
                role.Data.GoodsDataList!.Add(new GoodsData { Id = i, GoodsID = 1000 + i, GCount = 1, BagIndex = i });
        var times = new List<double>();
        for (var i = 0; i < Rounds; i++)
        {
            foreach (var role in players)
            {
                role.Data.Money1++;
                store.Touch(role);
            }
            start = Stopwatch.GetTimestamp();
            store.Save();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            store.WaitForDisk();
        }
        store.Close();
        var eachSecond = times.Order().ElementAt(Rounds / 2) / Realms.Realm.SaveInterval.TotalSeconds;
        table.Row($"save {Players} players among {Heroes} characters",
            $"{eachSecond:F1} ms of the server thread a second, first save {times[0]:F0} ms",
            $"at most {MaxSaveTime} ms", eachSecond <= MaxSaveTime);
    }
}
