using System.Text.Json.Serialization;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>All that outlives a realm, as it stands in the file of roles.</summary>
internal sealed record SavedRealm
{
    /// <summary>Which realm has written this, another one after each start. Older programs know nothing of it, and leave it out.</summary>
    public Guid? Writer { get; set; }

    public DateTime Opened { get; init; }

    /// <summary>Proves that a token comes from this realm.</summary>
    public required byte[] Key { get; init; }

    public Ports Ports { get; init; } = new();

    public int LastAccount { get; set; } = 100_000;

    /// <summary>Clients keep settings by the role's number alone, so each realm counts from somewhere else, and leaves room for ten million before the pets.</summary>
    public int LastRole { get; set; } = Random.Shared.Next(200, Pet.FirstID / 1_000 - 10_000) * 1_000;

    public List<SavedTeam> Teams { get; set; } = [];

    [JsonPropertyOrder(1)]
    public List<Account> Accounts { get; init; } = [];
}

/// <summary>A team, by the IDs of its heroes. The first one is the leader.</summary>
internal sealed record SavedTeam(int ID, List<int> Members);

/// <summary>Where a realm answered last, 0 before its first time, and whether other machines too.</summary>
internal sealed class Ports
{
    public int Game { get; set; }

    public int Files { get; set; }

    public bool AreOpen { get; set; }
}

/// <summary>A player's account with its heroes.</summary>
internal sealed class Account
{
    public required string ID { get; init; }

    public required string Name { get; init; }

    /// <summary>Salted and hashed; none when a platform vouches for the player.</summary>
    public string? Password { get; init; }

    /// <summary>Until then nobody logs in with it.</summary>
    public DateTimeOffset? BannedUntil { get; set; }

    /// <summary>Null if only older programs have seen it.</summary>
    public DateTimeOffset? LastSeen { get; set; }

    /// <summary>Where it was made, for a day.</summary>
    public SignupOrigin? Origin { get; set; }

    public List<Role> Roles { get; init; } = [];

    /// <summary>What was ordered and is not paid yet.</summary>
    public List<Purchase> Orders { get; init; } = [];

    public Role? FindRole(int id) => Roles.Find(role => role.Data.RoleID == id);

    /// <summary>None of its heroes has done anything, or was there on a second day.</summary>
    [JsonIgnore]
    public bool IsUntouched => Orders.Count == 0 && BannedUntil == null && Roles.TrueForAll(static role => role.IsUntouched);
}

internal sealed record SignupOrigin(string House, DateTimeOffset At);

internal sealed class Role
{
    private int _savedWorth;

    /// <summary>Whose it is.</summary>
    [JsonIgnore]
    public Account Account { get; set; } = null!;

    /// <summary>When the role will be gone, if its player wants to be rid of it.</summary>
    public DateTimeOffset? DeletedAt { get; set; }

    /// <summary>Completed side quests.</summary>
    public List<int> SideQuests { get; init; } = [];

    /// <summary>IDs of the bosses whose cutscene the player has seen.</summary>
    [JsonPropertyName("Films")]
    public List<int> SeenCutscenes { get; init; } = [];

    /// <summary>Number of medal upgrades.</summary>
    public int MedalSteps { get; set; }

    [JsonPropertyName("Visits")]
    public DailyRewardProgress DailyRewards { get; init; } = new();

    /// <summary>The highest ID that an item of the role has ever had.</summary>
    [JsonPropertyName("LastItem")]
    public long LastItemID { get; set; }

    /// <summary>The item that summoned the pet; 0 if none.</summary>
    [JsonPropertyName("Pet")]
    public int PetItem { get; set; }

    /// <summary>The dungeon in which the role is, until its boss is defeated; 0 if none.</summary>
    [JsonPropertyName("Dungeon")]
    public int OpenDungeon { get; set; }

    /// <summary>Items that the role has won but not received: they still lie on the map, or wait for room in the bag.</summary>
    [JsonPropertyName("Waiting")]
    public List<ItemStack> QueuedItems { get; init; } = [];

    /// <summary>Rewards for kills by teammates while the role was disconnected.</summary>
    [JsonPropertyName("Missed")]
    public List<KillReward> QueuedRewards { get; init; } = [];

    /// <summary>Diamonds in envelopes that the role has given and nobody has opened yet.</summary>
    public int InEnvelopes { get; set; }

    /// <summary>The data that the client gets when the role enters the world.</summary>
    public required RoleData Data { get; init; }

    /// <summary>Since it was saved it has gained or lost something that its player would miss.</summary>
    [JsonIgnore]
    public bool HasNews => Worth != _savedWorth;

    /// <summary>It has nothing but what it began with, and nobody goes with it.</summary>
    [JsonIgnore]
    public bool IsUntouched => DeletedAt == null && LastItemID == 0 && DailyRewards is { LoginDays: <= 1, SignIns: 0 }
        && Data is { Level: <= 1, Experience: 0, CompletedMainTaskID: 0, Money1: 0, UserMoney: 0, TeamID: 0 }
        && Data.TaskDataList?.Exists(static task => task.DoingTaskVal1 + task.DoingTaskVal2 > 0) != true
        && SideQuests.Count + QueuedItems.Count + QueuedRewards.Count + InEnvelopes + MedalSteps == 0;

    /// <summary>Another number for other money, goods, levels, skills and quests. Places, lives and experience change all the time.</summary>
    private int Worth
    {
        get
        {
            var worth = new HashCode();
            foreach (var number in (ReadOnlySpan<long>)[Data.Money1, Data.UserMoney, Data.Level, Data.SkillDataListNew?.Count ?? 0, Data.CompletedMainTaskID,
                SideQuests.Count, MedalSteps, DailyRewards.SignIns, DailyRewards.ClaimedRewards.Count, QueuedItems.Count]) worth.Add(number);
            foreach (var item in Data.GoodsDataList ?? []) worth.Add((item.Id, item.GCount, item.Forge_level));
            foreach (var task in Data.TaskDataList ?? []) worth.Add((task.DoingTaskID, task.DoingTaskVal1, task.DoingTaskVal2));
            return worth.ToHashCode();
        }
    }

    /// <summary>It is written down as it is now.</summary>
    public void Save() => _savedWorth = Worth;
}

/// <summary>A role's progress in daily sign-ins and other rewards. Days are numbered as in <see cref="WorldSimulation.Today"/>.</summary>
internal sealed class DailyRewardProgress
{
    [JsonPropertyName("Count")]
    public int SignIns { get; set; }

    [JsonPropertyName("Last")]
    public int LastSignIn { get; set; }

    /// <summary>On how many days the player has logged in.</summary>
    [JsonPropertyName("Seen")]
    public int LoginDays { get; set; }

    [JsonPropertyName("LastSeen")]
    public int LastLogin { get; set; }

    /// <summary>Experience from the evening event of the day <see cref="LastEvening"/>.</summary>
    [JsonPropertyName("Learnt")]
    public long EveningExperience { get; set; }

    [JsonPropertyName("LearntOn")]
    public int LastEvening { get; set; }

    [JsonPropertyName("Presents")]
    public List<int> ClaimedRewards { get; init; } = [];
}

internal sealed class Purchase
{
    public required string Id { get; init; }

    public int Role { get; init; }

    /// <summary>In whole units of the shop's currency.</summary>
    public int Money { get; init; }
}
