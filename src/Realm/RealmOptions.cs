namespace Dawnmere.Realms;

/// <summary>What can be chosen when a realm starts.</summary>
public sealed record RealmOptions
{
    /// <summary>0 takes the port where the realm answered last, or any that is free.</summary>
    public int Port { get; init; }

    /// <summary>Whether it answers other machines too.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Another program has ended this realm a moment ago, and its players wait for it: it answers whom it did.</summary>
    public bool GoesOn { get; init; }

    /// <summary>The SQLite file with accounts and characters. Without one nothing is saved.</summary>
    public string? DatabaseFile { get; init; }

    /// <summary>The file of lands and monsters that the builder makes; without one there is no world to enter.</summary>
    public string? MapFile { get; init; }

    /// <summary>The package whose files clients may fetch; without one none are served.</summary>
    public string? PackageFolder { get; init; }

    /// <summary>Where they are served; 0 takes the port where they were last, or any that is free.</summary>
    public int PackagePort { get; init; }

    /// <summary>The servers that players choose from.</summary>
    public IReadOnlyList<RealmServer> Servers { get; init; } = [new(1, "晨曦湖") { IsRecommended = true }, new(2, "灯火港") { IsNew = true }];

    /// <summary>How many may play at once; whoever comes later waits. 0 for any number.</summary>
    public int Places { get; init; }

    /// <summary>With this clients sign what they ask the platform.</summary>
    public string PlatformKey { get; init; } = "";

    /// <summary>Gives each connection a key and command ids of its own, as servers on the internet do.</summary>
    public bool OwnKeys { get; init; }

    /// <summary>Accounts with a password whose roles may order things by chat, to try them out.</summary>
    public IReadOnlyCollection<string> Masters { get; init; } = [];

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>With a fixed seed, fights and finds can be repeated.</summary>
    public Random Chance { get; init; } = new();
}
