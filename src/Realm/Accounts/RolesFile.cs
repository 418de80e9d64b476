using System.Text.Json;

namespace Dawnmere.Realms.Accounts;

/// <summary>
/// The file that keeps accounts and roles. It is whole at any moment, whatever happens to the realm, and belongs to one
/// realm at a time. Once it is large, what has changed lies beside it, and both are joined now and then and at the end.
/// </summary>
internal sealed class RolesFile : IDisposable
{
    /// <summary>In bytes. A larger file takes longer to write than anybody likes to wait.</summary>
    private const int Small = 2 << 20;

    private const UnixFileMode Private = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private const string OpenMark = "open";

    /// <summary>Who comes back later begins another evening, and finds company anew.</summary>
    private static readonly TimeSpan LongestBreak = TimeSpan.FromHours(1);

    /// <summary>A realm looks for wishes once a second, and may be busy.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly string _path;
    private readonly FileStream _claim;

    /// <summary>What stands in the file; null before this realm has written it.</summary>
    private volatile Snapshot? _whole;

    /// <summary>Of the file, and of what lies beside it.</summary>
    private long _length, _lengthBeside;

    public RolesFile(string path)
    {
        this._path = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(this._path)!);
        try
        {
            _claim = new FileStream(LockOf(this._path), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when ((e.HResult & 0xffff) is 11 or 32 or 35) // in use, as Linux, Windows and macOS say it
        {
            var sign = ReadSign(path);
            throw new RealmAlreadyRunningException($"a game or another realm runs and keeps its roles in {path}: close it first, or choose another file", e, sign?[0],
                sign is [_, OpenMark])
            { HasRefused = sign is [_, not OpenMark] };
        }
        // Of a realm that was killed.
        File.Delete(SignOf(path));
        File.Delete(WishOf(path));
    }

    /// <summary>Lies beside the roles and tells where their realm serves files, and whether it answers other machines: if not, maybe what is in the way.</summary>
    private static string SignOf(string path) => path + ".address";

    private static string WishOf(string path) => path + ".open";

    private static string ChangesOf(string path) => path + ".changes";

    /// <summary>Held by whoever has the roles, and free at once when he is gone, however he ends.</summary>
    private static string LockOf(string path) => path + ".lock";

    /// <summary>Only who may write beside the roles can wish that their realm answers other machines. Ends when it does, or is gone.</summary>
    /// <exception cref="IOException">It stays closed.</exception>
    public static void AskToOpen(string path)
    {
        File.WriteAllBytes(WishOf(path), []);
        for (var end = DateTime.UtcNow + Patience; ; Thread.Sleep(50))
        {
            // In this order: the sign is new when the wish is gone.
            var isAnswered = !File.Exists(WishOf(path));
            var sign = ReadSign(path);
            // While a slow disk writes it, it is there and empty.
            if (!File.Exists(SignOf(path)) || isAnswered && sign is [_, OpenMark] || IsForsaken(path))
                return;
            if (isAnswered && sign is [_, var obstacle]) throw new IOException($"A world runs on this machine already, and stays closed to others: {obstacle}");
            if (DateTime.UtcNow < end) continue;
            File.Delete(WishOf(path));
            throw new IOException("A world runs on this machine already, and stays closed to others until that program ends.");
        }
    }

    /// <summary>The sign is that of a realm that was killed.</summary>
    private static bool IsForsaken(string path)
    {
        try
        {
            using var claim = new FileStream(LockOf(path), FileMode.Open, FileAccess.Read, FileShare.Read);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <summary>Somebody wishes it, and waits for the next sign.</summary>
    public bool IsAskedToOpen => File.Exists(WishOf(_path));

    /// <summary>Whoever finds the roles taken can go there.</summary>
    /// <param name="address">None for a realm without files.</param>
    /// <param name="obstacle">Why it cannot answer other machines, though somebody has wished it.</param>
    public void PutUpSign(string? address, bool isOpen, string? obstacle)
    {
        try
        {
            if (address != null) File.WriteAllText(SignOf(_path), $"{address} {(isOpen ? OpenMark : obstacle)}".TrimEnd());
        }
        finally
        {
            File.Delete(WishOf(_path));
        }
    }

    /// <summary>Null while there is none, or while it is written.</summary>
    private static string[]? ReadSign(string path)
    {
        try
        {
            return File.ReadAllText(SignOf(path)) is { Length: > 0 } sign ? sign.Split(' ', 2) : null;
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <returns>None when there is no file yet.</returns>
    public SavedRealm? Read()
    {
        if (!File.Exists(_path)) return null;
        try
        {
            var realm = Read(_path);
            var last = File.GetLastWriteTimeUtc(_path);
            // If an older program has played on since, it has not known of them.
            var beside = ChangesOf(_path);
            if (realm.Writer != null && File.Exists(beside) && Read(beside) is var changes && changes.Writer == realm.Writer)
                (realm, last) = (Join(realm, changes), File.GetLastWriteTimeUtc(beside));
            Check(realm);
            if (DateTime.UtcNow - last > LongestBreak) realm.Teams.Clear();
            return realm;
        }
        catch (JsonException e)
        {
            throw Unreadable(_path, e);
        }
    }

    private static SavedRealm Read(string path)
    {
        using var file = File.OpenRead(path);
        try
        {
            return JsonSerializer.Deserialize<SavedRealm>(file, Snapshot.Format) ?? throw new JsonException("it is empty.");
        }
        catch (JsonException e)
        {
            throw Unreadable(path, e);
        }
    }

    /// <param name="path">Only the damaged one of the two: who moves the other away, too, loses everybody.</param>
    private static IOException Unreadable(string path, JsonException problem) =>
        new($"the roles in {path} cannot be read: {problem.Message} Mend the file or move it away.", problem);

    private static SavedRealm Join(SavedRealm realm, SavedRealm changes)
    {
        var ids = changes.Accounts.Select(static account => account.ID).ToHashSet();
        // Whose name somebody else has by now, has gone.
        var names = changes.Accounts.Where(static account => account.Password != null).Select(static account => account.Name)
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        var others = realm.Accounts.Where(account => !ids.Contains(account.ID) && (account.Password == null || !names.Contains(account.Name)));
        return changes with { Accounts = [.. others, .. changes.Accounts] };
    }

    /// <summary>Takes a moment, whatever the size of the realm.</summary>
    public void Write(Snapshot state)
    {
        if (_length <= Small)
        {
            WriteWhole(state);
            File.Delete(ChangesOf(_path));
            return;
        }
        AtomicFile.Write(ChangesOf(_path), file => state.Write(file, _whole), Private);
        _lengthBeside = new FileInfo(ChangesOf(_path)).Length;
    }

    /// <summary>So much has changed that it is time to write all anew.</summary>
    public bool IsScattered => _length > Small && _lengthBeside > _length / 8;

    /// <summary>Writes all of what was written last, or a little before. That may take seconds, in which others write down what is new.</summary>
    public void Join(Snapshot state)
    {
        WriteWhole(state);
        _lengthBeside = 0;
    }

    /// <summary>Leaves one file, which older programs can read, too.</summary>
    /// <param name="state">What was written last.</param>
    public void End(Snapshot state)
    {
        if (!File.Exists(ChangesOf(_path))) return;
        Join(state);
        File.Delete(ChangesOf(_path));
    }

    private void WriteWhole(Snapshot state)
    {
        AtomicFile.Write(_path, file => state.Write(file), Private);
        // Once large it stays so: what lies beside it must never be older.
        _length = Math.Max(_length, new FileInfo(_path).Length);
        if (_length > Small)
        {
            // Changes count from this file, so its new name must be on the disk before them.
            using var file = File.OpenHandle(_path, FileMode.Open, FileAccess.ReadWrite);
            RandomAccess.FlushToDisk(file);
        }
        _whole = state;
    }

    public void Dispose()
    {
        File.Delete(SignOf(_path));
        _claim.Dispose();
    }

    /// <summary>What no realm has written, but somebody who mends the file by hand may leave behind.</summary>
    private static void Check(SavedRealm realm)
    {
        var ids = new HashSet<string>();
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        foreach (var account in realm.Accounts)
        {
            if (!ids.Add(account.ID)) throw new JsonException($"two accounts have the id {account.ID}.");
            if (account.Password != null && !names.Add(account.Name)) throw new JsonException($"two accounts are called {account.Name}.");
            if (account.Roles.Exists(role => string.IsNullOrEmpty(role?.Data?.RoleName)))
                throw new JsonException($"a role of {account.Name} has no name.");
        }
    }
}
