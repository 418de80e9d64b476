using Microsoft.Data.Sqlite;

namespace Dawnmere.Realms;

/// <summary>Copies or locks the file of a saved world while a server uses it.</summary>
internal static class WorldFile
{
    /// <summary>Copies the state that would remain if the server was killed now.</summary>
    public static void Copy(string file, string copy)
    {
        File.Delete(copy);
        using var connection = Connect(file);
        Execute(connection, $"VACUUM INTO '{copy}'");
    }

    /// <summary>Makes a backup as an administrator does, with the command ".backup" of SQLite.</summary>
    public static void Backup(string file, string backup)
    {
        using var connection = Connect(file);
        using var target = Connect(backup);
        connection.BackupDatabase(target);
    }

    /// <summary>Makes writing to the file fail, as on a full disk, until the result is disposed.</summary>
    public static IDisposable Block(string file) => Begin(file, "BEGIN IMMEDIATE");

    /// <summary>Keeps the file open for reading until the result is disposed, like an administrator's shell.</summary>
    public static IDisposable Read(string file) => Begin(file, "BEGIN; SELECT * FROM world");

    /// <summary>Makes reading and writing the file fail until the result is disposed.</summary>
    public static IDisposable Lock(string file) => Begin(file, "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE");

    private static SqliteConnection Begin(string file, string sql)
    {
        var connection = Connect(file);
        Execute(connection, sql);
        return connection;
    }

    private static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection($"Data Source={file};Pooling=False");
        connection.Open();
        return connection;
    }

    private static void Execute(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
