using System.Globalization;
using System.Security.Cryptography;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>Knows every account and every role, and sees to it that they are written down.</summary>
internal sealed class AccountStore
{
    /// <summary>Two letters can look like one.</summary>
    private const int LongestWritten = 2 * RoleNames.MaxLength;

    private static readonly char[] BehindNames = [' ', '　', ',', ':', '，', '：'];

    /// <summary>For so long friends may still win something for who has gone, and it may lie there for him.</summary>
    private static readonly TimeSpan Echo = TimeSpan.FromMinutes(10);

    /// <summary>For how long it is known who comes from where, and who has come and done nothing.</summary>
    private static readonly TimeSpan Day = TimeSpan.FromDays(1), Month = TimeSpan.FromDays(30);

    private readonly TimeProvider _time;
    private readonly RolesFile? _file;
    private readonly SavedRealm _saved;
    private readonly Dictionary<string, Account> _byID = [];
    private readonly Dictionary<string, Account> _byLoginName = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Roles by the look of their names.</summary>
    private readonly Dictionary<string, Role> _byLook = [];

    /// <summary>Who plays, or has played a moment ago, and was seen there last when.</summary>
    private readonly Dictionary<Role, long> _players = [];

    /// <summary>Whom the last state does not know as they are now, by their ids. Null for who has gone.</summary>
    private readonly Dictionary<string, Account?> _changes = [];

    /// <summary>What was taken last to be written.</summary>
    private Snapshot? _last;

    /// <summary>Held while something is written.</summary>
    private readonly Lock _disk = new();

    /// <summary>How many states of all this were taken to be written, and which of them is on the disk.</summary>
    private long _taken, _written;

    private volatile bool _changed, _failing;

    private AccountStore(RolesFile? file, SavedRealm saved, TimeProvider time)
    {
        this._file = file;
        this._saved = saved;
        this._time = time;
        saved.Writer = Guid.NewGuid();
        Seal = new TokenSigner(saved.Key);
        foreach (var account in saved.Accounts)
        {
            Index(account);
            account.LastSeen ??= time.GetUtcNow();
            foreach (var role in account.Roles) role.Account = account;
            _changes.Add(account.ID, account);
        }
        foreach (var role in Roles)
        {
            IndexName(role);
            // Envelopes end with their realm. A visit to a dungeon does not count when the realm was killed meanwhile.
            role.Data.UserMoney = Bag.AddCapped(role.Data.UserMoney, role.InEnvelopes);
            role.InEnvelopes = 0;
            if (role.Data.FuBenDataDict?.GetValueOrDefault(role.OpenDungeon) is { EnterNum: > 0 } visits) visits.EnterNum--;
            role.OpenDungeon = 0;
        }
    }

    public TokenSigner Seal { get; }

    /// <summary>Where the realm answers.</summary>
    public Ports Ports => _saved.Ports;

    /// <summary>Who goes together.</summary>
    public List<SavedTeam> Teams { get => _saved.Teams; set => _saved.Teams = value; }

    /// <summary>The last time nothing could be written. Whatever happens to the realm now, what is new is lost.</summary>
    public bool IsFailing => _failing;

    public IReadOnlyList<Account> Accounts => _saved.Accounts;

    /// <summary>All heroes there are, whether somebody plays them now or not.</summary>
    public IEnumerable<Role> Roles => _saved.Accounts.SelectMany(static account => account.Roles);

    /// <summary>The day the realm was opened, in the form that clients read.</summary>
    public string OpeningDay => _saved.Opened.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    public static AccountStore Open(string? path, TimeProvider time)
    {
        RolesFile? file = null;
        try
        {
            file = path is null ? null : new RolesFile(path);
            return new AccountStore(file, file?.Read() ?? new SavedRealm
            {
                // For clients the first day begins at one in the morning. Who opens it earlier would not see all of the game until then.
                Opened = time.GetLocalNow().DateTime.AddHours(-2),
                Key = RandomNumberGenerator.GetBytes(TokenSigner.KeySize),
            }, time);
        }
        catch (Exception e)
        {
            file?.Dispose();
            if (e is UnauthorizedAccessException || file == null && e is IOException and not RealmAlreadyRunningException)
                throw new IOException($"the roles cannot be kept in {path}: {e.Message}", e);
            throw;
        }
    }

    public Account? Find(string? userID) => userID is null ? null : _byID.GetValueOrDefault(userID);

    public Account? FindByLoginName(string name) => _byLoginName.GetValueOrDefault(name);

    /// <returns>How many accounts this house has brought within a day.</returns>
    public int NewcomersFrom(string house) => _saved.Accounts.Count(account => account.Origin?.House == house);

    /// <returns>The account of this name: another one when somebody was faster; none when it could not be written down.</returns>
    public Account? AddByPassword(string name, string passwordHash, string house)
    {
        if (FindByLoginName(name) is { } account) return account;
        string id;
        do id = $"player{++_saved.LastAccount}";
        while (_byID.ContainsKey(id)); // platforms choose their own ids
        return Add(new Account { ID = id, Name = name, Password = passwordHash, Origin = new SignupOrigin(house, _time.GetUtcNow()) });
    }

    /// <returns>None when it could not be written down.</returns>
    public Account? AddByPlatform(string userID, string name) => Add(new Account { ID = userID, Name = name });

    public bool IsRoleNameTaken(string name, Role? owner = null) => _byLook.TryGetValue(Homoglyphs.Of(name), out var role) && role != owner;

    /// <returns>The one whose name looks like this.</returns>
    public Role? FindRole(string name) => _byLook.GetValueOrDefault(Homoglyphs.Of(name));

    /// <summary>Whose name do these words begin with? Of two names the longer one counts.</summary>
    /// <param name="speaker">Nobody speaks to himself.</param>
    /// <returns>Also the words behind the name.</returns>
    public (Role Role, string Words)? FindNamed(string words, Role? speaker)
    {
        // "@Bert" means him, but somebody may be called "~Bo~". Behind a long row of signs nobody is meant, and to look there for names takes long.
        for (var start = 0; start < Math.Min(words.Length, LongestWritten) && (start == 0 || !char.IsLetterOrDigit(words[start - 1])); start++)
            for (var end = Math.Min(words.Length, start + LongestWritten); end > start; end--)
                if (IsWordEnd(words, end) && FindRole(words[start..end]) is { } role && role != speaker) return (role, words[end..].TrimStart(BehindNames));
        return null;
    }

    /// <returns>None when the role could not be written down.</returns>
    public Role? AddRole(Account account, RoleData data)
    {
        data.RoleID = ++_saved.LastRole;
        var role = new Role { Data = data, Account = account };
        account.Roles.Add(role);
        IndexName(role);
        if (Save(account)) return role;
        RemoveRole(account, role);
        return null;
    }

    public void RenameRole(Role role, string name)
    {
        ForgetName(role);
        role.Data.RoleName = name;
        IndexName(role);
        Change(role.Account);
    }

    /// <summary>Removes the roles whose time is over.</summary>
    /// <returns>Their ids.</returns>
    public List<int> RemoveDeletedRoles(Account account, DateTimeOffset now)
    {
        var deleted = account.Roles.Where(role => role.DeletedAt <= now).ToList();
        foreach (var role in deleted) RemoveRole(account, role);
        return deleted.ConvertAll(role => role.Data.RoleID);
    }

    /// <summary>He has come.</summary>
    public void See(Account account)
    {
        account.LastSeen = _time.GetUtcNow();
        Change(account);
    }

    /// <summary>Whoever has never done anything, and stays away, leaves his place and his name to others.</summary>
    /// <param name="isNeeded">Who stays all the same.</param>
    public void ForgetStrangers(Predicate<Account> isNeeded)
    {
        var now = _time.GetUtcNow();
        foreach (var account in _saved.Accounts.Where(account => now - account.Origin?.At > Day))
        {
            account.Origin = null;
            Change(account);
        }
        _saved.Accounts.RemoveAll(account =>
        {
            var isOver = now - account.LastSeen > Month && account.IsUntouched && !isNeeded(account);
            if (isOver) Forget(account);
            return isOver;
        });
    }

    /// <summary>Something was changed that may be written down a little later, and belongs to nobody.</summary>
    public void Change() => _changed = true;

    public void Change(Account account)
    {
        _changes[account.ID] = account;
        _changed = true;
    }

    /// <summary>Somebody leaves. For a while it may go on changing.</summary>
    public void Miss(Role role)
    {
        _players[role] = _time.GetTimestamp();
        Change(role.Account);
    }

    /// <summary>Looks which heroes have changed, also those of who has just gone.</summary>
    /// <param name="playing">Who is there now.</param>
    /// <param name="isAll">Also places, lives and experience, which change all the time.</param>
    public void LookAround(IEnumerable<Role> playing, bool isAll)
    {
        foreach (var role in playing) _players[role] = _time.GetTimestamp();
        foreach (var (role, seen) in _players)
        {
            if (isAll || role.HasNews) Change(role.Account);
            if (_time.GetElapsedTime(seen) > Echo) _players.Remove(role);
        }
    }

    /// <summary>Writes down what has changed. A disk may take its time, so nobody waits for it.</summary>
    public void SaveChanges()
    {
        if (!_changed || _file == null) return;
        var (state, number) = Take();
        Written = WriteAfter(Written, state, number);
    }

    /// <summary>Ends when all that <see cref="SaveChanges"/> has begun to write is on the disk.</summary>
    public Task Written { get; private set; } = Task.CompletedTask;

    /// <summary>For what somebody is about to rely on: ends when it is on the disk.</summary>
    /// <returns>False when it could not be written. Then it will be tried again, with what the caller takes back.</returns>
    public bool Save(Account account)
    {
        Change(account);
        var isSaved = Save();
        if (!isSaved) Change(account);
        return isSaved;
    }

    private bool Save()
    {
        if (_file == null) return true;
        var (state, number) = Take();
        return Write(state, number);
    }

    private (Snapshot State, long Number) Take()
    {
        _changed = false;
        // What has passed from one to another is written down for both.
        foreach (var role in _players.Keys.Where(static role => role.HasNews)) _changes[role.Account.ID] = role.Account;
        foreach (var role in _changes.Values.SelectMany(static account => account?.Roles ?? [])) role.Save();
        _last = new Snapshot(_saved, _changes, _last);
        _changes.Clear();
        return (_last, ++_taken);
    }

    private async Task WriteAfter(Task before, Snapshot state, long number)
    {
        await before.ConfigureAwait(false);
        await Task.Run(() =>
        {
            if (number == Volatile.Read(ref _taken) && Write(state, number) && _file!.IsScattered) Try(() => _file.Join(state));
        }).ConfigureAwait(false);
    }

    /// <summary>A later state holds all that an earlier one does, and is never replaced by it.</summary>
    private bool Write(Snapshot state, long number)
    {
        lock (_disk)
        {
            if (number < _written) return true;
            _failing = !Try(() => _file!.Write(state));
            if (_failing) _changed = true;
            else _written = number;
            return !_failing;
        }
    }

    private static bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception e)
        {
            OBDebug.LogError("realm: the roles could not be saved:", e.Message);
            return false;
        }
    }

    /// <summary>Other programs that want these roles learn where the realm serves files.</summary>
    public void PutUpSign(string? address, bool isOpen, string? obstacle) => _file?.PutUpSign(address, isOpen, obstacle);

    /// <summary>Another program that wants these roles wants friends to come, too.</summary>
    public bool IsAskedToOpen => _file?.IsAskedToOpen == true;

    public void Close()
    {
        Written.Wait();
        // What friends have won a moment ago for who has gone before.
        LookAround([], isAll: true);
        if ((!_changed || Save()) && _last != null) Try(() => _file?.End(_last));
        _file?.Dispose();
    }

    /// <summary>Written down at once: a token that outlives its account would open the next one with the same id.</summary>
    private Account? Add(Account account)
    {
        account.LastSeen = _time.GetUtcNow();
        _saved.Accounts.Add(account);
        Index(account);
        if (Save(account)) return account;
        _saved.Accounts.Remove(account);
        Forget(account);
        return null;
    }

    private void Forget(Account account)
    {
        foreach (var role in account.Roles) ForgetName(role);
        _byID.Remove(account.ID);
        if (account.Password != null) _byLoginName.Remove(account.Name);
        _changes[account.ID] = null;
        _changed = true;
    }

    private void Index(Account account)
    {
        _byID.Add(account.ID, account);
        if (account.Password != null) _byLoginName.Add(account.Name, account);
    }

    private void RemoveRole(Account account, Role role)
    {
        account.Roles.Remove(role);
        ForgetName(role);
        Change(account);
    }

    /// <summary>Chinese letters need no blank behind a name.</summary>
    private static bool IsWordEnd(string words, int end) => end == words.Length || !char.IsLetterOrDigit(words[end]) || IsWordAlone(words[end]) || IsWordAlone(words[end - 1]);

    private static bool IsWordAlone(char letter) => char.GetUnicodeCategory(letter) == UnicodeCategory.OtherLetter;

    private void IndexName(Role role) => _byLook[Homoglyphs.Of(role.Data.RoleName)] = role;

    private void ForgetName(Role role) => _byLook.Remove(Homoglyphs.Of(role.Data.RoleName));
}
