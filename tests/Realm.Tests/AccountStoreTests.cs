using Dawnmere.Protocol.Tests.Records;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.TestClients;
using Dawnmere.Realms.World;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>Accounts and characters, and the file that keeps them.</summary>
public sealed class AccountStoreTests : IDisposable
{
    private readonly FakeTimeProvider _time = new(DateTimeOffset.UtcNow);
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string FilePath => Path.Combine(_folder, "deep", "world.db");

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public async Task Everything_about_a_character_is_saved()
    {
        var data = (RoleData)Filler.Fill(typeof(RoleData));
        var victory = new KillReward(9, 40, true, new DungeonResult(7, 88, 360));
        var store = Open();
        var role = (await store.AddRole(store.AddByPassword("anna", "hash", ""), data))!;
        role.QueuedItems.Add(new ItemStack(2001, 3, 1));
        role.QueuedRewards.Add(victory);
        store.Close();
        store = Open();
        var saved = store.FindByLoginName("Anna")!.Roles.Single();
        Assert.Null(Filler.FindDifference(data, saved.Data, isReceived: false));
        Assert.Equal((new ItemStack(2001, 3, 1), victory), (saved.QueuedItems.Single(), saved.QueuedRewards.Single()));
        store.Close();
    }

    /// <summary>In some members -1 means "none" and 0 is the first of several values, so a zero must not be left out.</summary>
    [Fact]
    public async Task Zero_is_saved_where_a_new_record_has_another_value()
    {
        var store = Open();
        await store.AddRole(store.AddByPassword("anna", "hash", ""), new RoleData { RoleName = "Anna", DefaultSkillID = 0 });
        store.Close();
        store = Open();
        Assert.Equal(0, store.FindRole("Anna")!.Data.DefaultSkillID);
        store.Close();
    }

    /// <summary>Clients store settings by character ID alone. The IDs of pets are derived from it, and lie below those of
    /// monsters.</summary>
    [Fact]
    public async Task Each_world_numbers_its_characters_from_another_start()
    {
        var first = new List<int>();
        for (var i = 0; i < 40; i++)
        {
            var store = AccountStore.Open(null, TimeProvider.System);
            first.Add((await store.AddRole(store.AddByPassword("anna", "", ""), new RoleData { RoleName = "Anna" }))!.Data.RoleID);
        }
        Assert.True(first.Distinct().Count() > 1);
        Assert.All(first, static id => Assert.InRange(id, 1, Pet.FirstID));
    }

    /// <summary>Regression: after the host had deleted his first character, the world had the name of a guest.</summary>
    [Fact]
    public async Task Host_is_the_player_with_the_oldest_account()
    {
        var store = AccountStore.Open(null, _time);
        Assert.Null(store.FindHostRole());
        var host = store.AddByPassword("anna", "", "");
        // The ID of a platform may be lower than that of the host, but says nothing about the age of the account.
        await store.AddRole(store.AddByPlatform("1", "cora"), new RoleData { RoleName = "Cora" });
        await store.AddRole(store.AddByPassword("bert", "", ""), new RoleData { RoleName = "Bert" });
        Assert.Equal("Bert", store.FindHostRole()!.Data.RoleName);
        var first = (await store.AddRole(host, new RoleData { RoleName = "Anna" }))!;
        await store.AddRole(host, new RoleData { RoleName = "Anton" });
        Assert.Equal("Anna", store.FindHostRole()!.Data.RoleName);
        first.DeletedAt = _time.GetUtcNow();
        Assert.Equal("Anton", store.FindHostRole()!.Data.RoleName);
        store.RemoveDeletedRoles(host, _time.GetUtcNow());
        Assert.Equal("Anton", store.FindHostRole()!.Data.RoleName);
        // After 900,000 accounts their IDs become longer.
        Assert.True(new Account { ID = "player1000000", Name = "", Password = "" }.Number > host.Number);
    }

    /// <summary>Regression: the save of a new account did not contain the latest changes of other characters.</summary>
    [Fact]
    public async Task Coins_that_change_hands_exist_once_whenever_the_server_is_killed()
    {
        var store = Open();
        var (anna, bert) = (await AddRole(store, "Anna"), await AddRole(store, "Bert"));
        anna.Data.Money1 = 100;
        await store.Save();
        for (var i = 0; i < 5; i++)
        {
            anna.Data.Money1 -= 10;
            bert.Data.Money1 += 10;
            await store.AddByPassword($"guest{i}", "", "").Created;
            WorldFile.Copy(FilePath, FilePath + ".killed");
            var killed = AccountStore.Open(FilePath + ".killed", _time);
            Assert.Equal((100, bert.Data.Money1),
                (killed.Roles.Sum(static role => role.Data.Money1), killed.FindRole("Bert")!.Data.Money1));
            killed.Close();
        }
        store.Close();
    }

    [Fact]
    public async Task Saving_goes_on_when_the_disk_has_room_again()
    {
        var store = Open();
        var anna = await AddRole(store, "Anna");
        using (WorldFile.Block(FilePath))
        {
            anna.Data.Money1 = 7;
            Assert.False(await store.Save());
            Assert.False(await store.AddByPassword("bert", "", "").Created);
            Assert.Null(await store.AddRole(anna.Account, new RoleData { RoleName = "Cora" }));
            Assert.Equal((true, 1, false), (store.IsFailing, store.Accounts.Count, store.IsRoleNameTaken("Cora")));
        }
        Assert.True(await store.Save());
        WorldFile.Copy(FilePath, FilePath + ".killed");
        var killed = AccountStore.Open(FilePath + ".killed", _time);
        Assert.Equal((1, "Anna", 7), (killed.Accounts.Count, killed.Roles.Single().Data.RoleName, killed.Roles.Single().Data.Money1));
        killed.Close();
        store.Close();
    }

    /// <summary>On Linux an open file can be moved away, and writing to it would still succeed.</summary>
    [Fact]
    public async Task Saving_fails_while_the_file_is_missing()
    {
        var store = Open();
        var anna = await AddRole(store, "Anna");
        anna.Data.Money1 = 7;
        File.Move(FilePath, FilePath + ".moved");
        Assert.False(await store.Save());
        File.Move(FilePath + ".moved", FilePath);
        Assert.True(await store.Save());
        store.Close();
        store = Open();
        Assert.Equal(7, store.FindRole("Anna")!.Data.Money1);
        store.Close();
    }

    /// <summary>Regression: the copy of a young world was empty.</summary>
    [Fact]
    public async Task File_copied_without_its_log_lacks_at_most_a_minute()
    {
        var store = Open();
        await AddRole(store, "Anna");
        _time.Advance(TimeSpan.FromSeconds(61));
        await store.Save();
        File.Copy(FilePath, FilePath + ".copy");
        store.Close();
        var copy = AccountStore.Open(FilePath + ".copy", _time);
        Assert.NotNull(copy.FindRole("Anna"));
        copy.Close();
    }

    /// <summary>Regression: when the red envelope of a deleted character expired, the character was saved again.</summary>
    [Fact]
    public async Task Deleted_character_does_not_come_back_when_it_is_touched()
    {
        var store = Open();
        var anna = await AddRole(store, "Anna");
        anna.DeletedAt = _time.GetUtcNow();
        store.RemoveDeletedRoles(anna.Account, _time.GetUtcNow());
        store.Touch(anna);
        store.Close();
        store = Open();
        Assert.Empty(store.Roles);
        store.Close();
    }

    [Fact]
    public async Task Saving_works_while_another_program_reads_the_file()
    {
        var store = Open();
        var id = (await AddRole(store, "Anna")).Data.RoleID;
        store.Close();
        store = Open();
        using (WorldFile.Read(FilePath))
        {
            store.FindRole("Anna")!.Data.Money1 = 7;
            store.Touch(store.FindRole("Anna")!);
            Assert.True(await store.Save());
        }
        store.Close();
        store = Open();
        Assert.Equal((id, 7), (store.FindRole("Anna")!.Data.RoleID, store.FindRole("Anna")!.Data.Money1));
        store.Close();
    }

    [Theory]
    [InlineData("has done nothing", false)]
    [InlineData("has gained experience")]
    [InlineData("has earned coins")]
    [InlineData("has found an item")]
    [InlineData("has begun a quest")]
    [InlineData("has completed a quest")]
    [InlineData("is in a team")]
    [InlineData("came on two days")]
    [InlineData("has ordered diamonds")]
    [InlineData("is banned")]
    [InlineData("is a game master")]
    [InlineData("logged in last week")]
    public async Task Only_accounts_without_any_progress_are_removed_after_a_month(string state, bool stays = true)
    {
        var store = Open();
        var other = await AddRole(store, "Bert");
        other.Data.Level = 2;
        var role = await AddRole(store, "Anna");
        var account = role.Account;
        if (state == "has gained experience") role.Data.Experience = 3;
        if (state == "has earned coins") role.Data.Money1 = 3;
        if (state == "has found an item") role.LastItemID = 4;
        if (state == "has begun a quest") role.Data.TaskDataList!.Add(new TaskData { DoingTaskVal1 = 1 });
        if (state == "has completed a quest") role.Data.CompletedMainTaskID = 1000;
        if (state == "is in a team") role.Data.TeamID = 1;
        if (state == "came on two days") role.DailyRewards.LoginDays = 2;
        if (state == "has ordered diamonds") account.Orders.Add(new Purchase { Id = "1" });
        if (state == "is banned") account.BannedUntil = _time.GetUtcNow();
        _time.Advance(TimeSpan.FromDays(25));
        if (state == "logged in last week") store.RecordLogin(account);
        _time.Advance(TimeSpan.FromDays(6));
        store.RemoveAbandonedAccounts(one => one == account && state == "is a game master");
        store.Close();
        store = Open();
        Assert.Equal((stays, stays, stays ? 2 : 1),
            (store.FindByLoginName("anna") != null, store.IsRoleNameTaken("Anna"), store.Roles.Count()));
        Assert.NotEqual(other.Account.ID, store.AddByPassword("anna", "", "").ID);
        store.Close();
    }

    [Theory]
    [InlineData("another game's", "is not a world")]
    [InlineData("a text", "is not a world")]
    [InlineData("cut off", "is damaged")]
    [InlineData("overwritten", "is damaged")]
    [InlineData("not JSON", "is damaged")]
    [InlineData("locked", "Another program has locked")]
    [InlineData("an old backup", "If it is a backup, delete")]
    [InlineData("a backup of the running server", "If it is a backup, delete")]
    [InlineData("a backup made with VACUUM", "If it is a backup, delete")]
    [InlineData("a backup that is newer than the log", "If it is a backup, delete")]
    public async Task Unusable_file_is_refused_with_an_explanation_and_stays_unchanged(string state, string message)
    {
        var store = Open();
        for (var i = 0; i < 30; i++) await AddRole(store, $"Hero{(char)('a' + i)}");
        store.Close();
        var bytes = File.ReadAllBytes(FilePath);
        if (state == "another game's") bytes[70] ^= 1;
        if (state == "a text") bytes = "{}"u8.ToArray();
        if (state == "cut off") bytes = bytes[..(bytes.Length / 2)];
        if (state == "overwritten") bytes.AsSpan(4096).Fill(7);
        if (state == "not JSON") bytes.AsSpan().Replace((byte)'{', (byte)'[');
        if (state.Contains("backup"))
        {
            store = Open();
            var zoe = await AddRole(store, "Zoe");
            if (state == "a backup made with VACUUM")
            {
                WorldFile.Copy(FilePath, FilePath + ".backup");
                bytes = File.ReadAllBytes(FilePath + ".backup");
            }
            if (state == "a backup of the running server")
            {
                WorldFile.Backup(FilePath, FilePath + ".backup");
                bytes = File.ReadAllBytes(FilePath + ".backup");
                // Enough to exceed the size at which the log is copied to the file and emptied.
                zoe.Data.OtherName = new string('x', 5_000_000);
                await store.Save();
                zoe.Data.OtherName = "";
                await store.Save();
            }
            File.Copy(FilePath + "-wal", FilePath + "-wal.copy");
            if (state == "a backup that is newer than the log") await AddRole(store, "Yan");
            store.Close();
            if (state == "a backup that is newer than the log") bytes = File.ReadAllBytes(FilePath);
            File.Move(FilePath + "-wal.copy", FilePath + "-wal");
        }
        File.WriteAllBytes(FilePath, bytes);
        using var other = state == "locked" ? WorldFile.Lock(FilePath) : null;
        Assert.Contains(message, Refusal());
        other?.Dispose();
        Assert.Equal(bytes, File.ReadAllBytes(FilePath));
        // On Windows the player could not replace a file that is still open.
        if (OperatingSystem.IsLinux())
            Assert.DoesNotContain(FilePath, Directory.GetFiles("/proc/self/fd").Select(static file => new FileInfo(file).LinkTarget));
    }

    /// <summary>A new world must not be created beside the log of a world that was moved away, because no server would accept both
    /// together.</summary>
    [Fact]
    public void Log_without_its_world_is_reported()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        File.WriteAllText(FilePath + "-wal", "");
        Assert.Contains("is missing", Refusal());
        Assert.False(File.Exists(FilePath));
    }

    [Fact]
    public void Link_to_a_world_in_use_is_refused()
    {
        using var first = Realm.Start(new RealmOptions { DatabaseFile = FilePath });
        var link = Path.Combine(_folder, "link.db");
        File.CreateSymbolicLink(link, FilePath);
        Assert.Throws<RealmAlreadyRunningException>(() => Realm.Start(new RealmOptions { DatabaseFile = link }));
    }

    [Fact]
    public void Second_server_learns_where_the_first_one_is()
    {
        using var first = Realm.Start(new RealmOptions { DatabaseFile = FilePath, PackageFolder = _folder });
        Assert.Equal(first.FilesAddress,
            Assert.Throws<RealmAlreadyRunningException>(() => Realm.Start(new RealmOptions { DatabaseFile = FilePath })).FilesAddress);
    }

    [Theory]
    [InlineData(".lock")]
    [InlineData("")]
    public void Folder_in_place_of_a_file_is_reported(string file)
    {
        Directory.CreateDirectory(FilePath + file);
        Assert.Contains("cannot be saved", Refusal());
    }

    [Fact]
    public void Server_uses_its_last_ports_again_unless_they_are_taken()
    {
        (int, string?) last;
        using (var realm = Start()) last = (realm.Address.Port, realm.FilesAddress);
        File.Copy(FilePath, FilePath + ".copy");
        using var next = Start();
        Assert.Equal(last, (next.Address.Port, next.FilesAddress));
        using var other = Start(".copy");
        Assert.NotEqual(last.Item1, other.Address.Port);

        Realm Start(string copy = "") => Realm.Start(new RealmOptions { DatabaseFile = FilePath + copy, PackageFolder = _folder });
    }

    [Fact]
    public void New_account_and_character_are_on_the_disk_before_the_player_is_told()
    {
        using var realm = Realm.Start(new RealmOptions { DatabaseFile = FilePath, Time = _time });
        using var player = new TestPlayer(realm.Address);
        Assert.Equal(0, player.LogIn("anna", "secret"));
        Assert.Equal(player.UserID, Read(static store => store.FindByLoginName("anna")?.ID));
        player.JoinGameServer();
        player.ListRoles();
        var id = player.CreateRole("Anna").RoleID;
        Assert.Equal(id, Read(static store => store.FindRole("Anna")?.Data.RoleID));

        T Read<T>(Func<AccountStore, T> question)
        {
            WorldFile.Copy(FilePath, FilePath + ".killed");
            var store = AccountStore.Open(FilePath + ".killed", _time);
            var answer = question(store);
            store.Close();
            return answer;
        }
    }

    private AccountStore Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        return AccountStore.Open(FilePath, _time);
    }

    private static async Task<Role> AddRole(AccountStore store, string name) =>
        (await store.AddRole(store.AddByPassword(name, "", ""), NewRole.Create(name, 0, 0, 1, "", DateTime.Now)))!;

    private string Refusal() => Assert.Throws<IOException>(() => Realm.Start(new RealmOptions { DatabaseFile = FilePath })).Message;
}
