using Dawnmere.Protocol.Tests.Records;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>The file that all roles depend on.</summary>
public sealed class RolesFileTests : IDisposable
{
    private readonly FakeTimeProvider _time = new(DateTimeOffset.UtcNow);
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string FilePath => Path.Combine(_folder, "deep", "roles.json");

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void EverythingThatARoleCanHoldComesBack()
    {
        var role = (RoleData)Filler.Fill(typeof(RoleData));
        var victory = new KillReward(9, 40, true, new DungeonResult(7, 88, 360));
        var account = new Account { ID = "a", Name = "Anna", Roles = { new() { Data = role, QueuedItems = { new ItemStack(2001, 3, 1) }, QueuedRewards = { victory } } } };
        using (var file = new RolesFile(FilePath))
            Write(file, account);
        using (var file = new RolesFile(FilePath))
        {
            var read = file.Read()!.Accounts[0].Roles[0];
            Assert.Null(Filler.Difference(role, read.Data, received: false));
            Assert.Equal((new ItemStack(2001, 3, 1), victory), (read.QueuedItems.Single(), read.QueuedRewards.Single()));
        }
    }

    /// <summary>Clients keep a hero's settings by his number alone. His pet's is so much higher, and still below those of monsters.</summary>
    [Fact]
    public void EachRealmCountsItsRolesFromSomewhereElse()
    {
        var first = Enumerable.Range(0, 40).Select(static _ => AccountStore.Open(null, TimeProvider.System)
            .AddRole(new Account { ID = "a", Name = "Anna" }, new RoleData { RoleName = "Anna" })!.Data.RoleID).ToList();
        Assert.True(first.Distinct().Count() > 1);
        Assert.All(first, static id => Assert.InRange(id, 1, Pet.FirstID));
    }

    /// <summary>Then only what has changed is written, beside the rest.</summary>
    [Theory]
    [InlineData("ends", 7)]
    [InlineData("is killed", 7)]
    [InlineData("is killed, and then played with an older program", 5)]
    public async Task OfALargeRealmNothingIsLost(string end, int coins)
    {
        var registry = Fill(300);
        var role = registry.Roles.First();
        foreach (var sum in new[] { 5, 7 })
        {
            role.Data.Money1 = sum;
            registry.LookAround([role], isAll: false);
            registry.SaveChanges();
            await registry.Written;
        }
        Assert.InRange(new FileInfo(FilePath + ".changes").Length, 1, 20_000);
        if (end == "ends") registry.Close();
        Assert.Equal(end != "ends", File.Exists(FilePath + ".changes"));
        var next = Path.Combine(_folder, "next.json");
        File.WriteAllLines(next, File.ReadLines(FilePath).Where(line => !end.Contains("older") || !line.Contains("Writer")));
        if (end != "ends") File.Copy(FilePath + ".changes", next + ".changes");
        registry.Close();

        registry = AccountStore.Open(next, _time);
        Assert.Equal((300, coins), (registry.Roles.Count(), registry.FindRole(role.Data.RoleName)!.Data.Money1));
        registry.Close();
    }

    /// <summary>The disk is full, or the realm is killed in the midst of it.</summary>
    [Fact]
    public async Task WhileALargeRealmCannotBeWrittenAnewItsChangesAre()
    {
        var registry = Fill(300);
        registry.Change();
        registry.SaveChanges();
        await registry.Written;
        Directory.CreateDirectory(FilePath + ".new");
        foreach (var role in registry.Roles) role.Data.Money1 = 7;
        registry.LookAround(registry.Roles, isAll: false);
        registry.SaveChanges();
        await registry.Written;
        Assert.False(registry.IsFailing);
        registry.Close();
        registry = AccountStore.Open(FilePath, _time);
        Assert.All(registry.Roles, static role => Assert.Equal(7, role.Data.Money1));
        registry.Close();
    }

    /// <summary>A month later there is nothing that he would miss, and another one has his name.</summary>
    [Theory]
    [InlineData("has done nothing", false)]
    [InlineData("has learnt something")]
    [InlineData("has earned something")]
    [InlineData("has found something")]
    [InlineData("has begun a quest")]
    [InlineData("has done a quest")]
    [InlineData("has friends")]
    [InlineData("came twice")]
    [InlineData("has ordered diamonds")]
    [InlineData("is banned")]
    [InlineData("is needed")]
    [InlineData("was there last week")]
    public void OnlyWhoHasNeverDoneAnythingGoes(string who, bool stays = true)
    {
        var registry = Fill(300);
        var account = registry.AddByPassword("anna", "", "")!;
        var role = registry.AddRole(account, NewRole.Create("Anna", 0, 0, 1, "", DateTime.Now))!;
        if (who == "has learnt something") role.Data.Experience = 3;
        if (who == "has earned something") role.Data.Money1 = 3;
        if (who == "has found something") role.LastItemID = 4;
        if (who == "has begun a quest") role.Data.TaskDataList!.Add(new TaskData { DoingTaskVal1 = 1 });
        if (who == "has done a quest") role.Data.CompletedMainTaskID = 1000;
        if (who == "has friends") role.Data.TeamID = 1;
        if (who == "came twice") role.DailyRewards.LoginDays = 2;
        if (who == "has ordered diamonds") account.Orders.Add(new Purchase { Id = "1" });
        if (who == "is banned") account.BannedUntil = _time.GetUtcNow();
        foreach (var other in registry.Roles) other.Data.Level = other == role ? 1 : 2;
        _time.Advance(TimeSpan.FromDays(25));
        if (who == "was there last week") registry.See(account);
        _time.Advance(TimeSpan.FromDays(6));
        registry.ForgetStrangers(one => one.Name == "anna" && who == "is needed");
        Assert.Equal((stays, stays, stays ? 301 : 300), (registry.FindByLoginName("anna") != null, registry.IsRoleNameTaken("Anna"), registry.Roles.Count()));
        if (stays)
        {
            registry.Close();
            return;
        }
        var id = registry.AddByPassword("Anna", "", "")!.ID;
        File.Copy(FilePath, FilePath + ".killed");
        File.Copy(FilePath + ".changes", FilePath + ".killed.changes");
        registry.Close();
        registry = AccountStore.Open(FilePath + ".killed", _time);
        Assert.Equal(id, registry.FindByLoginName("anna")!.ID);
        registry.Close();
    }

    /// <summary>So many heroes that they take long to write.</summary>
    private AccountStore Fill(int heroes)
    {
        var accounts = Enumerable.Range(0, heroes).Select(static i => new Account { ID = $"{i}", Name = $"{i}", Password = "" })
            .ToDictionary(static one => one.ID, static Account? (one) => one);
        foreach (var (id, one) in accounts) one!.Roles.Add(new Role { Data = NewRole.Create($"hero {id}", 0, 0, 1, "", DateTime.Now) });
        using (var file = new RolesFile(FilePath)) file.Write(new Snapshot(new SavedRealm { Key = [1] }, accounts));
        return AccountStore.Open(FilePath, _time);
    }

    [Theory]
    [InlineData("{ \"Accounts\": [ {")]
    [InlineData("{ \"Key\": null }")]
    [InlineData("{ \"Key\": \"AQ==\", \"Accounts\": [ { \"ID\": null, \"Name\": \"Anna\" } ] }")]
    [InlineData("{ \"Key\": \"AQ==\", \"Accounts\": [ { \"ID\": \"a\", \"Name\": \"Anna\" }, { \"ID\": \"a\", \"Name\": \"Bert\" } ] }")]
    [InlineData("{ \"Key\": \"AQ==\", \"Accounts\": [ { \"ID\": \"a\", \"Name\": \"Anna\", \"Roles\": [ null ] } ] }")]
    public void AFileThatCannotBeUsedIsLeftAlone(string damaged)
    {
        using (var other = Realm.Start(new RealmOptions { RolesFile = FilePath, PackageFolder = _folder }))
            Assert.Equal(other.FilesAddress, Assert.Throws<RealmAlreadyRunningException>(() => Realm.Start(new RealmOptions { RolesFile = FilePath })).FilesAddress);
        File.WriteAllText(FilePath, damaged);
        Assert.Contains("cannot be read", Refusal());
        Assert.Equal(damaged, File.ReadAllText(FilePath));
    }

    /// <summary>Who is told of the wrong one moves all heroes away.</summary>
    [Fact]
    public void OfTwoFilesTheDamagedOneIsNamed()
    {
        Realm.Start(new RealmOptions { RolesFile = FilePath }).Stop();
        File.WriteAllText(FilePath + ".changes", "");
        Assert.Contains(FilePath + ".changes cannot be read", Refusal());
    }

    [Fact]
    public void ARoleThatWasCopiedByHandKeepsNobodyOut()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        const string Role = "{ \"Data\": { \"RoleID\": 7, \"RoleName\": \"Anna\" } }";
        File.WriteAllText(FilePath, $"{{ \"Key\": \"AQ==\", \"Accounts\": [ {{ \"ID\": \"a\", \"Name\": \"Anna\", \"Roles\": [ {Role}, {Role} ] }} ] }}");
        Realm.Start(new RealmOptions { RolesFile = FilePath }).Stop();
    }

    /// <summary>A folder in its place is as closed to everybody as a file of somebody else, and what leads nowhere as a disk that is read only: no other realm has it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhereNothingCanBeWrittenTheRealmSaysSo(bool isFolder)
    {
        if (isFolder)
        {
            Directory.CreateDirectory(FilePath + ".lock");
        }
        else
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
            File.CreateSymbolicLink(FilePath + ".lock", FilePath + ".lock");
        }
        Assert.Contains("cannot be kept", Refusal());
    }

    [Fact]
    public void ARealmAnswersWhereItDidLastUnlessSomebodyElseIsThere()
    {
        (int, string?) last;
        using (var realm = Start()) last = (realm.Address.Port, realm.FilesAddress);
        File.Copy(FilePath, FilePath + ".copy");
        using var next = Start();
        Assert.Equal(last, (next.Address.Port, next.FilesAddress));
        using var other = Start(".copy");
        Assert.NotEqual(last.Item1, other.Address.Port);

        Realm Start(string copy = "") => Realm.Start(new RealmOptions { RolesFile = FilePath + copy, PackageFolder = _folder });
    }

    [Fact]
    public void AnAccountIsWrittenDownBeforeItsTokenLeaves()
    {
        using var realm = Realm.Start(new RealmOptions { RolesFile = FilePath });
        using var player = new TestPlayer(realm.Address);
        Assert.Equal(0, player.LogIn("anna", "secret"));
        Assert.Contains(player.UserID, File.ReadAllText(FilePath));
    }

    private static void Write(RolesFile file, Account account) =>
        file.Write(new Snapshot(new SavedRealm { Key = [1] }, new Dictionary<string, Account?> { [account.ID] = account }));

    private string Refusal() =>
        Assert.Throws<IOException>(() => Realm.Start(new RealmOptions { RolesFile = FilePath })).Message;
}
