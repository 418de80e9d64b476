using System.Text.Json.Serialization;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Accounts;

/// <summary>A character with everything that is saved of it.</summary>
internal sealed class Role
{
    [JsonIgnore]
    public Account Account
    {
        get;
        set
        {
            field = value;
            AccountID = value.ID;
        }
    } = null!;

    [JsonInclude]
    public string AccountID { get; private set; } = "";

    /// <summary>When the character will be deleted; null if its player has not requested that.</summary>
    public DateTimeOffset? DeletedAt { get; set; }

    /// <summary>Completed side quests.</summary>
    public List<int> SideQuests { get; init; } = [];

    /// <summary>IDs of the bosses whose cutscene the player has seen.</summary>
    public List<int> SeenCutscenes { get; init; } = [];

    /// <summary>Number of medal upgrades.</summary>
    public int MedalSteps { get; set; }

    public DailyRewardProgress DailyRewards { get; init; } = new();

    /// <summary>The ID of the item stack that was added last; 0 if the character has only what it began with.</summary>
    public long LastItemID { get; set; }

    /// <summary>The item that summoned the pet; 0 if none.</summary>
    public int PetItem { get; set; }

    /// <summary>The dungeon in which the character is, until its boss is defeated; 0 if none.</summary>
    public int OpenDungeon { get; set; }

    /// <summary>Items that the character has won but not received: they still lie on the map, or wait for room in the bag.</summary>
    public List<ItemStack> QueuedItems { get; init; } = [];

    /// <summary>Rewards for kills that the player's client could not receive at the time.</summary>
    public List<KillReward> QueuedRewards { get; init; } = [];

    /// <summary>Diamonds that are left in red envelopes from this character.</summary>
    public int InEnvelopes { get; set; }

    /// <summary>The data that the client gets when the character enters the world.</summary>
    public required RoleData Data { get; init; }

    /// <summary>Whether the character has nothing but what it began with.</summary>
    [JsonIgnore]
    public bool IsUntouched => DeletedAt == null && LastItemID == 0 && DailyRewards is { LoginDays: <= 1, SignIns: 0 }
        && Data is { Level: <= 1, Experience: 0, CompletedMainTaskID: 0, Money1: 0, UserMoney: 0, TeamID: 0 }
        && Data.TaskDataList?.Exists(static task => task.DoingTaskVal1 + task.DoingTaskVal2 > 0) != true
        && SideQuests.Count + QueuedItems.Count + QueuedRewards.Count + InEnvelopes + MedalSteps == 0;
}

/// <summary>A character's progress in daily sign-ins and other rewards. Days are numbered as in
/// <see cref="WorldSimulation.Today"/>.</summary>
internal sealed class DailyRewardProgress
{
    public int SignIns { get; set; }

    /// <summary>The day of the last sign-in.</summary>
    public int LastSignIn { get; set; }

    /// <summary>On how many days the hero was in the world.</summary>
    public int LoginDays { get; set; }

    /// <summary>The last of these days.</summary>
    public int LastLogin { get; set; }

    /// <summary>Experience from the evening light of the day <see cref="LastEvening"/>.</summary>
    public long EveningExperience { get; set; }

    public int LastEvening { get; set; }

    public List<int> ClaimedRewards { get; init; } = [];
}
