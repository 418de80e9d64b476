using System.Diagnostics;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Bench;

/// <summary>What strangers leave in an open realm: accounts with as many heroes as they may have, none of whom is ever played.</summary>
internal static class AbandonedAccounts
{
    public const int Heroes = 16_000;

    private const int AtOnce = 8, Players = 45, Savings = 20;
    private const double MostTime = 20;

    public static void Make(string path)
    {
        using var file = new DatabaseFile(path);
        var accounts = Enumerable.Range(0, Heroes / AtOnce)
            .Select(static i => new Account { ID = $"player{i}", Name = $"guest {i}", Password = new string('0', 129) }).ToList();
        foreach (var (i, account) in accounts.Index())
            for (var hero = 1; hero <= AtOnce; hero++)
            {
                var data = NewRole.Create($"Nobody{i}.{hero}", 0, hero % NewRole.Occupations, 1, "2026-01-01 00:00:00", DateTime.Now);
                data.RoleID = i * AtOnce + hero;
                account.Roles.Add(new Role { Data = data });
            }
        file.Write(new Snapshot(new SavedRealm { Key = new byte[TokenSigner.KeySize] }, accounts.ToDictionary(static one => one.ID, static Account? (one) => one)));
    }

    /// <summary>How long its players wait for each saving. What the disk takes is not among it.</summary>
    public static void Measure(BenchTable table, string path)
    {
        var registry = AccountStore.Open(path, TimeProvider.System);
        var players = registry.Roles.Take(Players * AtOnce).Where(static (_, i) => i % AtOnce == 0).ToList();
        var times = new List<double>();
        for (var i = 0; i <= Savings; i++)
        {
            foreach (var role in players) role.Data.Money1++;
            var start = Stopwatch.GetTimestamp();
            registry.LookAround(players, isAll: false);
            registry.SaveChanges();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            registry.Written.Wait();
        }
        registry.Close();
        // The first time is over before anybody comes.
        var usual = times.Skip(1).Order().ElementAt(Savings / 2);
        table.Row($"to save {Players} who play beside {Heroes} heroes", $"{usual:F1} ms of the realm's time, {times[0]:F0} at its start",
            $"at most {MostTime} ms", usual <= MostTime);
    }
}
