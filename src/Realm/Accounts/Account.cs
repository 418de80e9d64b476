using System.Text.Json.Serialization;

namespace Dawnmere.Realms.Accounts;

/// <summary>A player's account.</summary>
internal sealed class Account
{
    /// <summary>Prefix of the IDs of accounts with a password. <see cref="Number"/> follows it.</summary>
    public const string NumberedIDPrefix = "player";

    public required string ID { get; init; }

    /// <summary>The number in the ID of an account with a password, such as "player100001". Older accounts have lower numbers. The IDs of
    /// platforms say nothing about the age, so their accounts have the highest number.</summary>
    [JsonIgnore]
    public int Number =>
        Password != null && int.TryParse(ID.AsSpan().TrimStart(NumberedIDPrefix), out var number) ? number : int.MaxValue;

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
