using System.Globalization;
using System.Security.Cryptography;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>All accounts and characters of the world. They stay in memory, and <see cref="Save"/> hands what has changed to the
/// <see cref="WorldDatabase"/>. Not thread-safe: while the server runs, only its thread may change them.</summary>
internal sealed class AccountStore
{
    /// <summary>Maximum length of a character's name in a chat message, where some letters are written as two.</summary>
    private const int MaxWrittenName = 2 * RoleNames.MaxLength;

    private static readonly char[] SeparatorsAfterName = [' ', '　', ',', ':', '，', '：'];

    /// <summary>How long a character may still change after its player has left: by loot, by rewards, or by teammates who win.</summary>
    private static readonly TimeSpan ActiveTime = TimeSpan.FromMinutes(10);

    /// <summary>Teams are not restored after a longer break.</summary>
    private static readonly TimeSpan MaxBreakOfTeams = TimeSpan.FromHours(1);

    private static readonly TimeSpan OriginLifetime = TimeSpan.FromDays(1), AbandonedAccountLifetime = TimeSpan.FromDays(30);

    private readonly TimeProvider _time;
    private readonly WorldDatabase? _database;
    private readonly SavedWorld _world;
    private readonly Dictionary<string, Account> _accounts = [];
    private readonly Dictionary<string, Account> _accountsByLoginName = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Characters by the look of their names, see <see cref="Homoglyphs"/>.</summary>
    private readonly Dictionary<string, Role> _rolesByLook = [];

    /// <summary>Characters that are compared with their saved version at each <see cref="Save"/>.</summary>
    private readonly Dictionary<Role, RoleSaveState> _activeRoles = [];

    private readonly HashSet<Account> _changedAccounts = [];
    private readonly List<SavedRow> _deletedRows = [];
    private bool _hasWorldChanged;

    private AccountStore(WorldDatabase? database, TimeProvider time)
    {
        _database = database;
        _time = time;
        _world = database?.Load<SavedWorld>(WorldDatabase.World).FirstOrDefault() ?? new SavedWorld
        {
            // Dated back, because for clients the opening day begins at one in the morning. A world opened shortly after midnight would
            // lack features until then.
            Opened = time.GetLocalNow().DateTime.AddHours(-2),
            Key = RandomNumberGenerator.GetBytes(TokenSigner.KeySize),
        };
        Signer = new TokenSigner(_world.Key);
        if (time.GetUtcNow() - _world.SavedAt > MaxBreakOfTeams) _world.Teams.Clear();
        foreach (var account in database?.Load<Account>(WorldDatabase.Accounts) ?? []) Index(account);
        foreach (var role in database?.Load<Role>(WorldDatabase.Characters) ?? [])
        {
            if (!_accounts.TryGetValue(role.AccountID, out var account))
                continue;
            role.Account = account;
            account.Roles.Add(role);
            IndexName(role);
            RefundInterrupted(role);
        }
    }

    public TokenSigner Signer { get; }

    public Ports Ports => _world.Ports;

    public List<SavedTeam> Teams { get => _world.Teams; set => _world.Teams = value; }

    /// <summary>Whether the last attempt to save has failed. If the server ended now, the latest changes could be lost.</summary>
    public bool IsFailing => _database?.IsFailing == true;

    public IReadOnlyCollection<Account> Accounts => _accounts.Values;

    /// <summary>All characters, whether their players are online or not.</summary>
    public IEnumerable<Role> Roles => _accounts.Values.SelectMany(static account => account.Roles);

    /// <summary>The day on which the world was opened, in the format of the client.</summary>
    public string OpeningDay => _world.Opened.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    /// <param name="path">Null for a world that is not saved.</param>
    /// <exception cref="IOException">The file cannot be used.</exception>
    public static AccountStore Open(string? path, TimeProvider time)
    {
        var database = path == null ? null : new WorldDatabase(path, time);
        try
        {
            return new AccountStore(database, time);
        }
        catch
        {
            database?.Dispose();
            throw;
        }
    }

    public Account? Find(string? userID) => userID == null ? null : _accounts.GetValueOrDefault(userID);

    public Account? FindByLoginName(string name) => _accountsByLoginName.GetValueOrDefault(name);

    /// <summary>How many accounts were created from an IP address within a day.</summary>
    public int CountNewAccounts(string address) => _accounts.Values.Count(account => account.Origin?.Address == address);

    /// <summary>Creates an account with a password. If another player has just taken the name, returns his account. Wait for
    /// <see cref="Account.Created"/> before you use it.</summary>
    public Account AddByPassword(string name, string passwordHash, string address)
    {
        if (FindByLoginName(name) is { } account)
            return account;
        string id;
        do id = $"{Account.NumberedIDPrefix}{++_world.LastAccount}";
        while (_accounts.ContainsKey(id)); // A platform may have used it.
        return Add(new Account { ID = id, Name = name, Password = passwordHash, Origin = new SignupOrigin(address, _time.GetUtcNow()) });
    }

    /// <summary>Creates an account for a player of a platform. Wait for <see cref="Account.Created"/> before you use it.</summary>
    public Account AddByPlatform(string userID, string name) => Add(new Account { ID = userID, Name = name });

    /// <param name="owner">A character that may keep its own name.</param>
    public bool IsRoleNameTaken(string name, Role? owner = null) =>
        _rolesByLook.TryGetValue(Homoglyphs.Normalize(name), out var role) && role != owner;

    /// <summary>Finds the character whose name looks like this.</summary>
    public Role? FindRole(string name) => _rolesByLook.GetValueOrDefault(Homoglyphs.Normalize(name));

    /// <summary>Returns the character of the host, or null if the world has no characters. The host is the player with the oldest account,
    /// because he logs in before he invites others. Prefers his oldest character that is not waiting to be deleted.</summary>
    public Role? FindHostRole() =>
        Roles.MinBy(static role => (role.Account.Number, role.DeletedAt != null, role.Data.RoleID));

    /// <summary>Finds the character whose name stands at the beginning of a message. The longest name counts.</summary>
    /// <param name="speaker">The sender's own character, which is skipped.</param>
    /// <returns>The character and the text behind the name.</returns>
    public (Role Role, string Words)? FindNamed(string words, Role? speaker)
    {
        // "@Bert" means Bert, but a name may also begin with a sign, such as "~Bo~". The limit keeps the search short.
        for (var start = 0; start < Math.Min(words.Length, MaxWrittenName)
            && (start == 0 || !char.IsLetterOrDigit(words[start - 1])); start++)
            for (var end = Math.Min(words.Length, start + MaxWrittenName); end > start; end--)
                if (IsWordEnd(words, end) && FindRole(words[start..end]) is { } role && role != speaker)
                    return (role, words[end..].TrimStart(SeparatorsAfterName));
        return null;
    }

    /// <summary>Returns the new character once it is saved; null if that fails.</summary>
    public async Task<Role?> AddRole(Account account, RoleData data)
    {
        data.RoleID = ++_world.LastRole;
        var role = new Role { Data = data, Account = account };
        account.Roles.Add(role);
        IndexName(role);
        Touch(role);
        if (await Save())
            return role;
        RemoveRole(role);
        return null;
    }

    public void RenameRole(Role role, string name)
    {
        ForgetName(role);
        role.Data.RoleName = name;
        IndexName(role);
        Touch(role);
    }

    /// <summary>Removes the characters whose time until deletion is over.</summary>
    /// <returns>Their IDs.</returns>
    public List<int> RemoveDeletedRoles(Account account, DateTimeOffset now)
    {
        var deleted = account.Roles.FindAll(role => role.DeletedAt <= now);
        foreach (var role in deleted) RemoveRole(role);
        return deleted.ConvertAll(static role => role.Data.RoleID);
    }

    public void RecordLogin(Account account)
    {
        account.LastLogin = _time.GetUtcNow();
        MarkChanged(account);
    }

    /// <summary>Removes accounts that were never really used and have not been seen for a month, so that others can have their
    /// names.</summary>
    /// <param name="isNeeded">Accounts that stay in any case.</param>
    public void RemoveAbandonedAccounts(Predicate<Account> isNeeded)
    {
        var now = _time.GetUtcNow();
        foreach (var account in _accounts.Values.ToList())
        {
            if (now - account.LastLogin > AbandonedAccountLifetime && account.IsUntouched && !isNeeded(account))
            {
                Remove(account);
            }
            else if (now - account.Origin?.At > OriginLifetime)
            {
                account.Origin = null;
                MarkChanged(account);
            }
        }
    }

    /// <summary>Call after a change of <see cref="Ports"/> or <see cref="Teams"/>.</summary>
    public void MarkChanged() => _hasWorldChanged = true;

    /// <summary>Call after a change of the account itself. For its characters there is <see cref="Touch"/>.</summary>
    public void MarkChanged(Account account) => _changedAccounts.Add(account);

    /// <summary>Call when a character changes or is played. For a while each <see cref="Save"/> looks for further changes. Ignores deleted
    /// characters, which can still have an open red envelope.</summary>
    public void Touch(Role role)
    {
        if (!role.Account.Roles.Contains(role))
            return;
        if (_activeRoles.TryGetValue(role, out var active)) active.TouchedAt = _time.GetTimestamp();
        else _activeRoles.Add(role, new RoleSaveState { TouchedAt = _time.GetTimestamp() });
    }

    /// <summary>Saves everything that has changed, in one transaction. An item that passes from one character to another is saved for both,
    /// if no await separates the two changes.</summary>
    /// <returns>Whether it is on the disk. If not, it is tried again with the next call.</returns>
    public Task<bool> Save()
    {
        if (_database == null)
            return Task.FromResult(true);
        // Deletions come first: an account with the same ID may have been created since.
        List<SavedRow> rows = [.. _deletedRows, .. _changedAccounts.Select(SavedRow.Of)];
        _deletedRows.Clear();
        _changedAccounts.Clear();
        foreach (var (role, active) in _activeRoles)
        {
            var row = SavedRow.Of(role);
            if (!row.Data.AsSpan().SequenceEqual(active.Saved)) rows.Add(row);
            active.Saved = row.Data;
            if (_time.GetElapsedTime(active.TouchedAt) > ActiveTime) _activeRoles.Remove(role);
        }
        if (rows.Count > 0 || _hasWorldChanged)
        {
            _world.SavedAt = _time.GetUtcNow();
            rows.Add(SavedRow.Of(_world));
            _hasWorldChanged = false;
        }
        return _database.Write(rows);
    }

    /// <summary>Waits for the latest <see cref="Save"/>.</summary>
    public void WaitForDisk() => _database?.Write([]).Wait();

    /// <summary>Saves the latest changes and closes the file.</summary>
    public void Close()
    {
        Save();
        _database?.Dispose();
    }

    /// <summary>Gives back what a character had invested when the server ended: diamonds in envelopes, and after a crash the entry of an
    /// unfinished dungeon.</summary>
    private void RefundInterrupted(Role role)
    {
        if (role is { InEnvelopes: 0, OpenDungeon: 0 })
            return;
        role.Data.UserMoney = Bag.AddCapped(role.Data.UserMoney, role.InEnvelopes);
        role.InEnvelopes = 0;
        if (role.Data.FuBenDataDict?.GetValueOrDefault(role.OpenDungeon) is { EnterNum: > 0 } visits) visits.EnterNum--;
        role.OpenDungeon = 0;
        Touch(role);
    }

    private Account Add(Account account)
    {
        account.LastLogin = _time.GetUtcNow();
        Index(account);
        MarkChanged(account);
        account.Created = SaveNew();
        return account;

        async Task<bool> SaveNew()
        {
            var isSaved = await Save();
            if (!isSaved) Remove(account);
            return isSaved;
        }
    }

    private void Remove(Account account)
    {
        foreach (var role in account.Roles.ToList()) RemoveRole(role);
        _accounts.Remove(account.ID);
        if (account.Password != null) _accountsByLoginName.Remove(account.Name);
        _changedAccounts.Remove(account);
        _deletedRows.Add(SavedRow.Of(account) with { Data = null });
    }

    private void Index(Account account)
    {
        _accounts.Add(account.ID, account);
        if (account.Password != null) _accountsByLoginName.Add(account.Name, account);
    }

    private void RemoveRole(Role role)
    {
        role.Account.Roles.Remove(role);
        ForgetName(role);
        _activeRoles.Remove(role);
        _deletedRows.Add(SavedRow.Of(role) with { Data = null });
    }

    /// <summary>Chinese names need no space behind them.</summary>
    private static bool IsWordEnd(string words, int end) =>
        end == words.Length || !char.IsLetterOrDigit(words[end]) || IsWordAlone(words[end]) || IsWordAlone(words[end - 1]);

    private static bool IsWordAlone(char letter) => char.GetUnicodeCategory(letter) == UnicodeCategory.OtherLetter;

    private void IndexName(Role role) => _rolesByLook[Homoglyphs.Normalize(role.Data.RoleName)] = role;

    private void ForgetName(Role role) => _rolesByLook.Remove(Homoglyphs.Normalize(role.Data.RoleName));

    private sealed class RoleSaveState
    {
        public long TouchedAt { get; set; }

        /// <summary>The data that was last passed to the database; null if nothing yet.</summary>
        public byte[]? Saved { get; set; }
    }
}
