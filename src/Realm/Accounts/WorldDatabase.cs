using System.Buffers.Binary;
using System.Collections;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Microsoft.Data.Sqlite;
using ProtoBuf;

namespace Dawnmere.Realms.Accounts;

/// <summary>The SQLite file with the accounts and characters of a world. It has a thread of its own for writing, so that the server never
/// waits for the disk. Rows that are passed to <see cref="Write"/> together are committed together.</summary>
internal sealed class WorldDatabase : IDisposable
{
    public const string World = "world", Accounts = "accounts", Characters = "characters";

    /// <summary>Marks the file as one of this game, in its header.</summary>
    private const int ApplicationID = 0x4D657265;

    /// <summary>Offsets in the header of the database file. Each transaction raises its number by one, which shows whether a write-ahead
    /// log belongs to the file.</summary>
    private const int PageSizeOffset = 16, FormatOffset = 18, TransactionNumberOffset = 60, ApplicationIDOffset = 68;

    /// <summary>The format of database files that use a write-ahead log.</summary>
    private const byte LogFormat = 2;

    /// <summary>Header sizes in the write-ahead log, which consists of frames with one page each.</summary>
    private const int LogHeaderSize = 32, FrameHeaderSize = 24;

    /// <summary>In bytes. A larger write-ahead log is copied to the database file and emptied.</summary>
    private const int MaxLogSize = 4 << 20;

    /// <summary>An older log is emptied, too, because the file may be copied without it.</summary>
    private static readonly TimeSpan MaxLogAge = TimeSpan.FromMinutes(1);

    /// <summary>Error codes of SQLite.</summary>
    private const int Busy = 5, Locked = 6, Corrupt = 11, Full = 13, NotADatabase = 26;

    /// <summary>Extended error code: the disk has no room for the index of the write-ahead log.</summary>
    private const int NoRoomForIndex = 4874;

    private static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { AdaptProtocolRecords } },
    };

    private readonly string _path;
    private readonly TimeProvider _time;
    private readonly SqliteConnection _connection;
    private readonly Thread _writer;
    private readonly object _gate = new();

    /// <summary>The latest version of each row that is not on the disk yet; null for a deleted row.</summary>
    private Dictionary<(string Table, string ID), byte[]?> _waiting = [];

    /// <summary>Completed when the waiting rows are written. Null if nothing has been passed to <see cref="Write"/> since the last
    /// time.</summary>
    private TaskCompletionSource<bool>? _completion;

    private bool _isClosing;
    private volatile bool _isFailing;

    /// <summary>Whether <see cref="BeginLog"/> has run, which happens before the first transaction.</summary>
    private bool _hasLog;

    /// <summary>When the oldest transaction in the write-ahead log was written; null if the log is empty.</summary>
    private long? _logBegunAt;

    /// <exception cref="IOException">The file is damaged, locked or of another program, or cannot be created. It is unchanged.</exception>
    public WorldDatabase(string path, TimeProvider time)
    {
        _time = time;
        _path = WorldLock.ResolveLink(path);
        try
        {
            if (!File.Exists(_path)) Create();
            CheckFile();
            _connection = Connect(_path);
        }
        catch (Exception e)
        {
            _connection?.Dispose();
            throw Explain(e);
        }
        _writer = new Thread(WriteRows) { Name = "world database", IsBackground = true };
        _writer.Start();
    }

    /// <summary>Whether the last attempt to write has failed. The rows are kept for the next one.</summary>
    public bool IsFailing => _isFailing;

    public static byte[] Serialize<T>(T record) => JsonSerializer.SerializeToUtf8Bytes(record, Json);

    /// <summary>Reads a whole table. Only before the first <see cref="Write"/>.</summary>
    /// <exception cref="IOException">The file is damaged or locked.</exception>
    public List<T> Load<T>(string table)
    {
        try
        {
            using var command = _connection.CreateCommand();
            command.CommandText = $"SELECT data FROM {table}";
            using var reader = command.ExecuteReader();
            var records = new List<T>();
            while (reader.Read())
                records.Add(JsonSerializer.Deserialize<T>(reader.GetFieldValue<byte[]>(0), Json)
                    ?? throw new JsonException("a row is empty"));
            return records;
        }
        catch (Exception e)
        {
            throw Explain(e);
        }
    }

    /// <summary>Writes rows in one transaction, together with those that could not be written before.</summary>
    /// <returns>Whether they are on the disk. If not, they are tried again with the next call.</returns>
    public Task<bool> Write(IEnumerable<SavedRow> rows)
    {
        lock (_gate)
        {
            foreach (var row in rows) _waiting[(row.Table, row.ID)] = row.Data;
            _completion ??= new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
            Monitor.Pulse(_gate);
            return _completion.Task;
        }
    }

    /// <summary>Waits until everything passed to <see cref="Write"/> is on the disk, or has failed.</summary>
    public void Dispose()
    {
        lock (_gate)
        {
            _isClosing = true;
            Monitor.Pulse(_gate);
        }
        _writer.Join();
        _connection.Dispose();
    }

    private void WriteRows()
    {
        while (true)
        {
            Dictionary<(string Table, string ID), byte[]?> rows;
            TaskCompletionSource<bool> completion;
            lock (_gate)
            {
                while (_completion == null && !_isClosing) Monitor.Wait(_gate);
                if (_completion == null)
                    return;
                (rows, _waiting) = (_waiting, []);
                (completion, _completion) = (_completion, null);
            }
            var isWritten = TryWrite(rows);
            if (!isWritten)
                lock (_gate)
                    foreach (var (key, data) in rows) _waiting.TryAdd(key, data);
            completion.SetResult(isWritten);
        }
    }

    /// <summary>Commits the rows, if there are any. Without rows it still checks the file and the age of the log.</summary>
    private bool TryWrite(Dictionary<(string Table, string ID), byte[]?> rows)
    {
        try
        {
            // Otherwise SQLite would go on writing to the deleted file.
            if (!File.Exists(_path)) throw new FileNotFoundException($"{_path} is missing");
            if (rows.Count > 0) CommitWithRetry(rows);
            _isFailing = false;
            EmptyLongLog();
        }
        catch (Exception e)
        {
            if (!_isFailing) OBDebug.LogError("realm: the world could not be saved:", e.Message);
            _isFailing = true;
        }
        return !_isFailing;
    }

    /// <summary>Commits the rows. If the disk is full, empties the write-ahead log and tries again, because the log may take the room that
    /// the rows need.</summary>
    private void CommitWithRetry(Dictionary<(string Table, string ID), byte[]?> rows)
    {
        try
        {
            Commit(rows);
        }
        catch (SqliteException e) when (e.SqliteErrorCode == Full)
        {
            TryEmptyLog();
            Commit(rows);
        }
    }

    private void Commit(Dictionary<(string Table, string ID), byte[]?> rows)
    {
        if (!_hasLog) BeginLog();
        using var transaction = _connection.BeginTransaction();
        RaiseTransactionNumber();
        foreach (var ((table, id), data) in rows)
            if (data == null) Execute($"DELETE FROM {table} WHERE id = $id", ("$id", id));
            else
                Execute($"INSERT OR REPLACE INTO {table} (id, data) VALUES ($id, CAST($data AS TEXT))",
                    ("$id", id), ("$data", data));
        transaction.Commit();
        _logBegunAt ??= _time.GetTimestamp();
    }

    /// <summary>Raises the number in the file, so that the log does not match backups from before this start.</summary>
    private void BeginLog()
    {
        // New files and copies made with VACUUM have no write-ahead log yet.
        Execute("PRAGMA journal_mode = WAL");
        RaiseTransactionNumber();
        TryEmptyLog();
        _hasLog = true;
    }

    private void RaiseTransactionNumber() => Execute($"PRAGMA user_version = {ReadTransactionNumber(_connection) + 1}");

    /// <summary>Copies the write-ahead log to the file.</summary>
    /// <returns>False if the log stays, because another program reads the file.</returns>
    private bool TryEmptyLog() => Convert.ToInt32(Execute("PRAGMA wal_checkpoint(TRUNCATE)")) == 0;

    private void EmptyLongLog()
    {
        if (_logBegunAt is not { } begin)
            return;
        try
        {
            var isDue = _time.GetElapsedTime(begin) > MaxLogAge || new FileInfo(_path + "-wal").Length > MaxLogSize;
            if (isDue && TryEmptyLog()) _logBegunAt = null;
        }
        catch (Exception e) when (e is SqliteException or IOException)
        {
            // The disk is full. The rows are safe in the log, and the next save tries it again.
        }
    }

    /// <summary>Creates the file under another name first, so that it is complete from the beginning.</summary>
    private void Create()
    {
        if (File.Exists(_path + "-wal"))
            throw new IOException($"{_path} is missing, but {_path}-wal is there. Put the world back, or move {_path}-wal away, too.");
        var newPath = _path + ".new";
        File.Delete(newPath);
        try
        {
            // It holds password hashes. SQLite gives its other files the same mode.
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            new FileStream(newPath, options).Dispose();
            // Without row IDs the accounts need no index. A damaged index would stop all saves.
            using (var connection = Connect(newPath))
                Execute(connection, $"""
                    BEGIN;
                    PRAGMA application_id = {ApplicationID};
                    PRAGMA user_version = {Random.Shared.Next(1, int.MaxValue / 2)};
                    CREATE TABLE {World} (id INTEGER PRIMARY KEY, data TEXT NOT NULL);
                    CREATE TABLE {Accounts} (id TEXT PRIMARY KEY, data TEXT NOT NULL) WITHOUT ROWID;
                    CREATE TABLE {Characters} (id INTEGER PRIMARY KEY, data TEXT NOT NULL);
                    COMMIT;
                    """);
            File.Move(newPath, _path);
        }
        catch (Exception e)
        {
            File.Delete(newPath);
            if (e is IOException) throw new IOException($"The world cannot be saved in {_path}: {e.Message}", e);
            throw;
        }
    }

    private static SqliteConnection Connect(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWrite)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = path,
            Mode = mode,
            Pooling = false,
            DefaultTimeout = 1,
        }.ToString());
        try
        {
            connection.Open();
            // A commit returns when the disk has everything, on macOS as well.
            // The log is emptied by TryEmptyLog alone.
            Execute(connection, "PRAGMA synchronous = FULL; PRAGMA fullfsync = 1; PRAGMA wal_autocheckpoint = 0");
            return connection;
        }
        catch
        {
            // Otherwise the player could not replace a damaged file on Windows while the game runs.
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Refuses files of other programs. Also refuses a backup beside the write-ahead log of a killed server, because SQLite would
    /// mix the two.</summary>
    private void CheckFile()
    {
        var header = new byte[100];
        // Ask for write access, too, so that a read-only file is refused now. SQLite would open it, and only saving would fail.
        using (var file = new FileStream(_path, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite))
            file.ReadAtLeast(header, header.Length, throwOnEndOfStream: false);
        if (!header.AsSpan().StartsWith("SQLite format 3\0"u8) || Read(ApplicationIDOffset) != ApplicationID)
            throw new IOException($"{_path} is not a world of this game. Move it away, or choose another file.");
        if (!File.Exists(_path + "-wal"))
            return;
        // Copies made with VACUUM keep their data in other places than the log expects.
        var isRearranged = header[FormatOffset] != LogFormat && new FileInfo(_path + "-wal").Length > 0;
        var number = Read(TransactionNumberOffset);
        var firstInLog = FindFirstTransactionInLog(pageSize: header[PageSizeOffset] << 8 | header[PageSizeOffset + 1] << 16);
        // SQLite returns the number from the log, if there is one. A read-only connection changes neither file.
        using var connection = Connect(_path, SqliteOpenMode.ReadOnly);
        if (isRearranged || number < firstInLog - 1 || number > ReadTransactionNumber(connection))
            throw new IOException($"{_path} does not belong to {_path}-wal. If it is a backup, delete {_path}-wal, then start again.");

        int Read(int offset) => BinaryPrimitives.ReadInt32BigEndian(header.AsSpan(offset));
    }

    /// <summary>Returns the number of the first transaction in the write-ahead log; null if there is none. The file that belongs to the log
    /// has the number before it, or a higher one if transactions were copied from the log to the file.</summary>
    private int? FindFirstTransactionInLog(int pageSize)
    {
        using var log = new FileStream(_path + "-wal", FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var frame = new byte[FrameHeaderSize + TransactionNumberOffset + sizeof(int)];
        for (long start = LogHeaderSize; start + frame.Length <= log.Length; start += FrameHeaderSize + pageSize)
        {
            log.Position = start;
            log.ReadExactly(frame);
            // Page 1 begins with the header of the database file.
            if (BinaryPrimitives.ReadInt32BigEndian(frame) == 1)
                return BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(FrameHeaderSize + TransactionNumberOffset));
        }
        return null;
    }

    private static int ReadTransactionNumber(SqliteConnection connection) => Convert.ToInt32(Execute(connection, "PRAGMA user_version"));

    private object? Execute(string sql, params ReadOnlySpan<(string Name, object Value)> parameters) =>
        Execute(_connection, sql, parameters);

    private static object? Execute(SqliteConnection connection, string sql, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var (name, value) in parameters) command.Parameters.AddWithValue(name, value);
        return command.ExecuteScalar();
    }

    private Exception Explain(Exception problem) => problem switch
    {
        SqliteException { SqliteErrorCode: Busy or Locked } =>
            new IOException($"Another program has locked {_path}. Close it, then start again.", problem),
        SqliteException { SqliteErrorCode: Full } or SqliteException { SqliteExtendedErrorCode: NoRoomForIndex } =>
            new IOException($"The disk has no room for the world in {_path}.", problem),
        SqliteException { SqliteErrorCode: Corrupt or NotADatabase } or JsonException =>
            new IOException($"The world in {_path} is damaged. Put a backup in its place, or move it away to begin a new one.", problem),
        SqliteException or UnauthorizedAccessException =>
            new IOException($"The world cannot be saved in {_path}: {problem.Message}", problem),
        _ => problem,
    };

    /// <summary>Leaves out members of protocol records that are not sent, and those that still have the value of a new record.</summary>
    private static void AdaptProtocolRecords(JsonTypeInfo type)
    {
        if (!type.Type.IsDefined(typeof(ProtoContractAttribute), false))
            return;
        var newRecord = Activator.CreateInstance(type.Type);
        for (var i = type.Properties.Count - 1; i >= 0; i--)
        {
            var property = type.Properties[i];
            if (property.AttributeProvider is not FieldInfo field || !field.IsDefined(typeof(ProtoMemberAttribute), false))
                type.Properties.RemoveAt(i);
            // The serializer itself leaves out zeros and nulls.
            else if (field.GetValue(newRecord) is { } initial
                && !(field.FieldType.IsValueType && initial.Equals(Activator.CreateInstance(field.FieldType))))
                property.ShouldSerialize = (_, value) => value != null && !value.Equals(initial) && !(IsEmpty(value) && IsEmpty(initial));
        }

        static bool IsEmpty(object value) => value is ICollection { Count: 0 };
    }
}

/// <param name="Data">JSON; null deletes the row.</param>
internal readonly record struct SavedRow(string Table, string ID, byte[]? Data)
{
    public static SavedRow Of(Account account) => new(WorldDatabase.Accounts, account.ID, WorldDatabase.Serialize(account));

    public static SavedRow Of(Role role) => new(WorldDatabase.Characters, $"{role.Data.RoleID}", WorldDatabase.Serialize(role));

    public static SavedRow Of(SavedWorld world) => new(WorldDatabase.World, "1", WorldDatabase.Serialize(world));
}
