using System.Text.Json.Serialization;

namespace Dawnmere.Realms.Accounts;

/// <summary>A player's account.</summary>
internal sealed class Account
{
    public required string ID { get; init; }

    /// <summary>The name for the login. Players see the names of characters instead.</summary>
    public required string Name { get; init; }

    /// <summary>Salted hash; null if the player logs in through a platform.</summary>
    public string? Password { get; init; }

    public DateTimeOffset? BannedUntil { get; set; }

    public DateTimeOffset LastLogin { get; set; }

    /// <summary>Where the account was created; null after a day.</summary>
    public SignupOrigin? Origin { get; set; }

    /// <summary>Orders that are not completed yet.</summary>
    public List<Purchase> Orders { get; init; } = [];

    [JsonIgnore]
    public List<Role> Roles { get; } = [];

    /// <summary>Whether the new account could be saved. No token may leave the server before.</summary>
    [JsonIgnore]
    public Task<bool> Created { get; set; } = Task.FromResult(true);

    /// <summary>Whether the account has no orders and no ban, and no character that has achieved anything.</summary>
    [JsonIgnore]
    public bool IsUntouched => Orders.Count == 0 && BannedUntil == null && Roles.TrueForAll(static role => role.IsUntouched);

    public Role? FindRole(int id) => Roles.Find(role => role.Data.RoleID == id);
}

internal sealed record SignupOrigin(string Address, DateTimeOffset At);

internal sealed class Purchase
{
    public required string Id { get; init; }

    /// <summary>ID of the character that gets the diamonds.</summary>
    public int Role { get; init; }

    /// <summary>In whole units of the shop's currency.</summary>
    public int Money { get; init; }

    /// <summary>Whether the character has the diamonds already, but the shop has not been told yet.</summary>
    public bool IsPaid { get; set; }
}
