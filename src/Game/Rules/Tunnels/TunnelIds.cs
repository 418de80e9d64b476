namespace Dawnmere.Game;

/// <summary>Numbers of tunnels: events in which the scripts can take part. Each comment names the arguments, and the answer behind
/// "→".</summary>
public static class TunnelIds
{
    /// <summary>A route needs an NPC who transports the leader: NPC, 1.</summary>
    public const int TransportNpcNeeded = 10000;

    /// <summary>The server has moved the leader within a guild dungeon.</summary>
    public const int MovedInGuildDungeon = 10001;

    /// <summary>A character has arrived after a soul transmission: character.</summary>
    public const int SoulTransmitEnded = 10002;

    /// <summary>A map was loaded.</summary>
    public const int MapLoaded = 10005;

    /// <summary>A map was loaded. This event follows <see cref="MapLoaded"/>.</summary>
    public const int MapPreload = 10003;

    /// <summary>The data of the last character must be cleared, or the tables were read.</summary>
    public const int RoleDataCleared = 10006;

    /// <summary>The settings of a character who enters the world were read.</summary>
    public const int RoleLoaded = 10007;

    /// <summary>The leader follows another character: character, 1.</summary>
    public const int FollowStarted = 10008;

    /// <summary>The leader no longer follows another character.</summary>
    public const int FollowEnded = 10009;

    public const int BackToLogin = 10010;

    /// <summary>Whether a feature is unlocked: feature, show the reason if not → unlocked.</summary>
    public const int IsOpen = 10011;

    /// <summary>Whether a feature is shown on this map: feature, show the reason if not → shown.</summary>
    public const int IsShownOnMap = 10012;

    public const int ClearOpenFeatures = 10013;
    public const int UpdateOpenFeatures = 10014;

    /// <summary>State of a feature: feature → unlocked, display of its icon, reason.</summary>
    public const int IsOpenWithHint = 10015;

    /// <summary>Whether there is an escorted monster, and how far the leader may go from it: → exists, range.</summary>
    public const int EscortRange = 10000003;

    /// <summary>Whether the auto-fight must skip a skill: skill → skip it.</summary>
    public const int ShouldSkipSkill = 10000004;

    /// <summary>The auto-attack of the player continues: cast the next skill.</summary>
    public const int NextSkill = 10000005;

    /// <summary>A character begins a soul transmission: character, whether it is the first kind.</summary>
    public const int SoulTransmitStarted = 10000006;

    // Objects on the map, each with its id.
    public const int ActionSet = 20000001;
    public const int ActionChanged = 20000002;
    public const int MonsterLoaded = 20000003;
    public const int MonsterRenamed = 20000004;
    public const int Shown = 20000005;
    public const int Destroyed = 20000006;
    public const int RoleLoading = 20000007;
    public const int Hidden = 20000008;

    /// <summary>A map and the leader were loaded: map.</summary>
    public const int SceneLoaded = 20000101;

    public const int LeaderLoaded = 20000102;

    /// <summary>A hit was shown.</summary>
    public const int Injured = 20000103;
}
