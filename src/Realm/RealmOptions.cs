namespace Dawnmere.Realms;

/// <summary>Options for the start of a server.</summary>
public sealed record RealmOptions
{
    /// <summary>The port of the game server; 0 for the port used last time, or any free one.</summary>
    public int Port { get; init; }

    /// <summary>Whether other machines can connect.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Whether this server takes over from another one that has just ended. Then it stays open to other machines if that one
    /// was.</summary>
    public bool IsTakeover { get; init; }

    /// <summary>The SQLite file with accounts and characters. Without one nothing is saved.</summary>
    public string? DatabaseFile { get; init; }

    /// <summary>The file with maps and tables from the builder. Without one players cannot enter the world.</summary>
    public string? MapFile { get; init; }

    /// <summary>The folder with the game's files, which clients download. Without one no files are served.</summary>
    public string? PackageFolder { get; init; }

    /// <summary>The HTTP port for the game's files; 0 for the port used last time, or any free one.</summary>
    public int PackagePort { get; init; }

    /// <summary>The server list that players see.</summary>
    public IReadOnlyList<RealmServer> Servers { get; init; } =
        [new(1, "晨曦湖") { IsRecommended = true }, new(2, "灯火港") { IsNew = true }];

    /// <summary>Maximum number of players; others wait in a queue. 0 for no limit.</summary>
    public int MaxPlayers { get; init; }

    /// <summary>The key with which clients sign requests to the platform.</summary>
    public string PlatformKey { get; init; } = "";

    /// <summary>Whether each connection gets its own encryption key and command offset.</summary>
    public bool UsesConnectionKeys { get; init; }

    /// <summary>User names of the accounts that can use GM commands. Only accounts with a password count.</summary>
    public IReadOnlyCollection<string> GameMasters { get; init; } = [];

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Decides fights and loot. With a fixed seed they can be repeated.</summary>
    public Random Random { get; init; } = new();
}
