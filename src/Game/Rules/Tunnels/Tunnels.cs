namespace Dawnmere.Game;

/// <summary>The numbered tunnels that the game itself uses, with what goes in and what comes back.</summary>
public static class Tunnels
{
    /// <summary>A route leads to a villager who takes one further: villager, 1.</summary>
    public const int RouteToNpc = 10000;

    /// <summary>The server has moved the leader within a guild's dungeon.</summary>
    public const int MovedInGuildDungeon = 10001;

    /// <summary>A being has come out of a transmission: role.</summary>
    public const int SoulTransmitEnded = 10002;

    // A map is there: first one answers, then all may.
    public const int MapLoaded = 10005, MapPreload = 10003;

    /// <summary>What belonged to a role is forgotten, or the tables have been read.</summary>
    public const int RoleDataCleared = 10006;

    /// <summary>The settings of a role that enters have been read.</summary>
    public const int RoleLoaded = 10007;

    // The leader follows somebody: role, 1; and no longer.
    public const int FollowStarted = 10008, FollowEnded = 10009;

    public const int BackToLogin = 10010;

    /// <summary>Whether a function of the game is open: function, tell why not → open.</summary>
    public const int IsOpen = 10011;

    /// <summary>The same for this map: function, tell why not → shown.</summary>
    public const int IsShownOnMap = 10012;

    public const int ClearOpenFeatures = 10013, UpdateOpenFeatures = 10014;

    /// <summary>Function → open, how its icon shows, why it is closed.</summary>
    public const int IsOpenWithHint = 10015;

    /// <summary>→ known, how far one may walk from an escorted monster.</summary>
    public const int EscortRange = 10000003;

    /// <summary>A skill that the automatic fight may choose → pass it over.</summary>
    public const int ShouldSkipSkill = 10000004;

    /// <summary>The hand attack goes on: cast the next skill.</summary>
    public const int NextSkill = 10000005;

    /// <summary>Somebody begins a transmission: role, true for the first kind.</summary>
    public const int SoulTransmitStarted = 10000006;

    // Beings on the map, each with its role.
    public const int ActionSet = 20000001, ActionChanged = 20000002, MonsterLoaded = 20000003, MonsterRenamed = 20000004;
    public const int Shown = 20000005, Destroyed = 20000006, RoleLoading = 20000007, Hidden = 20000008;

    /// <summary>A map and the leader stand: map.</summary>
    public const int SceneLoaded = 20000101;

    public const int LeaderLoaded = 20000102;

    /// <summary>A blow was shown.</summary>
    public const int Injured = 20000103;
}
