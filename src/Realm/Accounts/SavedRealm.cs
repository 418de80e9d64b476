using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>All that outlives a realm, as it stands in the file of roles.</summary>
internal sealed class SavedRealm
{
    public DateTime Opened { get; init; }

    /// <summary>Proves that a token comes from this realm.</summary>
    public required byte[] Key { get; init; }

    public Ports Ports { get; init; } = new();

    public int LastAccount { get; set; } = 100_000;

    /// <summary>Clients keep settings by the role's number alone, so each realm counts from somewhere else, and leaves room for ten million before the pets.</summary>
    public int LastRole { get; set; } = Random.Shared.Next(200, Pet.FirstID / 1_000 - 10_000) * 1_000;

    public List<Account> Accounts { get; init; } = [];

    public List<SavedTeam> Teams { get; set; } = [];
}

/// <summary>Heroes who go together, by their numbers. The first one leads.</summary>
internal sealed record SavedTeam(int ID, List<int> Members);

/// <summary>Where a realm answered last, 0 before its first time, and whether other machines too.</summary>
internal sealed class Ports
{
    public int Game { get; set; }

    public int Files { get; set; }

    public bool AreOpen { get; set; }
}

/// <summary>Somebody who plays.</summary>
internal sealed class Account
{
    public required string ID { get; init; }

    public required string Name { get; init; }

    /// <summary>Salted and hashed; none when a platform vouches for the player.</summary>
    public string? Password { get; init; }

    /// <summary>Until then nobody logs in with it.</summary>
    public DateTimeOffset? BannedUntil { get; set; }

    public List<Role> Roles { get; init; } = [];

    /// <summary>What was ordered and is not paid yet.</summary>
    public List<Order> Orders { get; init; } = [];

    public Role? FindRole(int id) => Roles.Find(role => role.Data.RoleID == id);
}

internal sealed class Role
{
    /// <summary>When the role will be gone, if its player wants to be rid of it.</summary>
    public DateTimeOffset? DeletedAt { get; set; }

    /// <summary>What it has done beside the story.</summary>
    public List<int> SideQuests { get; init; } = [];

    /// <summary>The bosses that it has seen enter.</summary>
    public List<int> Films { get; init; } = [];

    /// <summary>How often its medals were raised.</summary>
    public int MedalSteps { get; set; }

    public Visits Visits { get; init; } = new();

    /// <summary>The number of the last thing that has come into its bag.</summary>
    public long LastItem { get; set; }

    /// <summary>What its pet was called with, 0 without one.</summary>
    public int Pet { get; set; }

    /// <summary>The dungeon in which it stands and whose boss does, too; 0 for none.</summary>
    public int Dungeon { get; set; }

    /// <summary>What it has won and does not have yet: it still lies there, or waits for room in the bag.</summary>
    public List<Pile> Waiting { get; init; } = [];

    /// <summary>Older files list apart what still lay there. Null in others.</summary>
    public List<Pile>? Spoils { get; set; }

    /// <summary>What its friends have won with it while its line was broken.</summary>
    public List<Victory> Missed { get; init; } = [];

    /// <summary>The diamonds in envelopes that it has given and nobody has opened yet.</summary>
    public int InEnvelopes { get; set; }

    /// <summary>What the client gets when the role enters the world.</summary>
    public required RoleData Data { get; init; }
}

/// <summary>On how many days somebody has taken the day's present, when last, and what else he got.</summary>
internal sealed class Visits
{
    public int Count { get; set; }

    public int Last { get; set; }

    /// <summary>On how many days he came, and when last.</summary>
    public int Seen { get; set; }

    public int LastSeen { get; set; }

    public List<int> Presents { get; init; } = [];
}

internal sealed class Order
{
    public required string Id { get; init; }

    public int Role { get; init; }

    /// <summary>In whole units of the shop's currency.</summary>
    public int Money { get; init; }
}
