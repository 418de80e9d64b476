using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>What is saved of a world beside its accounts and characters.</summary>
internal sealed class SavedWorld
{
    /// <summary>When the world was started for the first time, in local time, dated back by two hours.</summary>
    public DateTime Opened { get; init; }

    /// <summary>Signs the tokens of this world.</summary>
    public required byte[] Key { get; init; }

    /// <summary>When anything was saved last.</summary>
    public DateTimeOffset SavedAt { get; set; }

    public Ports Ports { get; init; } = new();

    /// <summary>Number of the latest account with a password.</summary>
    public int LastAccount { get; set; } = 100_000;

    /// <summary>ID of the latest character. Each world begins with another number, because clients store settings by character ID alone. At
    /// least ten million IDs remain below those of pets.</summary>
    public int LastRole { get; set; } = Random.Shared.Next(200, Pet.FirstID / 1_000 - 10_000) * 1_000;

    public List<SavedTeam> Teams { get; set; } = [];
}

/// <param name="Members">Character IDs. The first one is the leader.</param>
internal sealed record SavedTeam(int ID, List<int> Members);

/// <summary>The ports that the server used last; 0 before the first start.</summary>
internal sealed class Ports
{
    public int Game { get; set; }

    public int Files { get; set; }

    /// <summary>Whether the server accepted players from other machines.</summary>
    public bool AreOpen { get; set; }
}
