using Microsoft.Data.Sqlite;

namespace Dawnmere.Realms;

/// <summary>What tests do with the file of a saved world while a server uses it.</summary>
internal static class WorldFile
{
    /// <summary>Copies what would be left if the server was killed now.</summary>
    public static void Copy(string file, string copy)
    {
        File.Delete(copy);
        using var connection = Connect(file);
        Execute(connection, $"VACUUM INTO '{copy}'");
    }

    /// <summary>Lets nobody write to the file until the result is disposed, as if the disk was full.</summary>
    public static IDisposable Block(string file) => Begin(file, "BEGIN IMMEDIATE");

    /// <summary>Lets nobody read or write the file until the result is disposed.</summary>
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
