using System.Collections;

namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Objects on the current map, by their ids.</remarks>
public partial class GData
{
    /// <summary>Maximum number of objects of each kind: players, monsters, effects or loot on the map, and the leader's items, quests or
    /// buffs. The game ignores all others, because a server could stop it with too many.</summary>
    public const int MaxObjectsOfOneKind = 1000;

    /// <summary>The scene of the current map; null outside the world.</summary>
    public GScene? GameScene;

    public int LastMapCode;

    public readonly Dictionary<int, RoleData> OtherRoles = new(500);
    public readonly Dictionary<string, RoleData> OtherRolesByName = new(500);
    public readonly Dictionary<int, MonsterData> SystemMonsters = new(500);
    public readonly Dictionary<int, BiaoCheData> BiaoChes = [];
    public readonly Dictionary<int, JunQiData> JunQis = [];
    public readonly Dictionary<int, FakeRoleData> FakeRoles = new(100);
    public readonly Dictionary<int, HeroDataMini> Heros = new(100);

    /// <summary>When each character has last said something above his head.</summary>
    public readonly Dictionary<int, long> TalkDict = [];

    /// <summary>Characters that the player treats as enemies.</summary>
    public List<int>? OtherIDList;

    /// <summary>Name of the sprite that the player has clicked or attacked last; null if none. <see cref="ViewSprite"/> is set by the
    /// scripts.</summary>
    public string? WatchSprite { get => GameScene?.Targets.WatchedName; set => GameScene?.Targets.WatchedName = value; }
    public string? ViewSprite;

    public NPCData? npcData;
    public int ClickNpcID { get; set; }

    /// <summary>The last attacker of the player.</summary>
    public int nAttackRoleID;
    public string strAttackName = "";

    /// <summary>Role id of the monster that has last drained the player's life with a special attack.</summary>
    public int LifeDrainerID;

    public int MapCodeAtDeath;
    public int PkRelifeCount;
    public int ClearPKPointCount;

    /// <summary>Whether the world stands still: during a change of map, or while the connection is lost. Scripts can set the
    /// first.</summary>
    public bool WaitingForMapChange
    {
        get => AutoTravel.Pause == TravelPause.MapChange || GameInstance.Game.ConnectionMonitor.IsLost;
        set
        {
            if (value) AutoTravel.PauseFor(TravelPause.MapChange);
            else if (AutoTravel.Pause == TravelPause.MapChange) AutoTravel.PauseFor(TravelPause.None);
        }
    }

    /// <summary>Loading-screen tips for the leader's level.</summary>
    public string[]? AutoSystemChatItemsArray;

    public int OpenUIAfterSwitchScene = -1;
    public bool ShowingGamePartMap;
    public bool IsArenaBattling;
    public bool IsYanHuangBattling;

    /// <summary>Map on which the player fights against his own demon.</summary>
    public int XinFaXinMoMapCode = -1;

    /// <summary>Data of the objects on the map, one table for each kind.</summary>
    private IDictionary[] SpriteTables => [OtherRoles, SystemMonsters, BiaoChes, JunQis, FakeRoles, Heros];

    /// <summary>Adds or replaces the data of another player on the map. Returns false, and ignores him, if there are too many. Team mates
    /// are always added.</summary>
    public bool TryAddOtherRole(RoleData role)
    {
        var isTeammate = CurrentTeamData?.TeamRoles?.Exists(member => member.RoleID == role.RoleID) == true;
        if (OtherRoles.Count >= MaxObjectsOfOneKind && !OtherRoles.ContainsKey(role.RoleID) && !isTeammate)
            return false;
        OtherRoles[role.RoleID] = role;
        OtherRolesByName[role.RoleName] = role;
        return true;
    }

    /// <summary>Adds or replaces the data of a monster on the map. Returns false, and ignores it, if there are too many.</summary>
    internal bool TryAddMonster(MonsterData monster)
    {
        if (SystemMonsters.Count >= MaxObjectsOfOneKind && !SystemMonsters.ContainsKey(monster.RoleID))
        {
            // The data of dead monsters stays, because a server could revive them.
            foreach (var (id, other) in SystemMonsters)
                if (other.LifeV <= 0 && ObjectsManager.FindSprite(id) == null) SystemMonsters.Remove(id);
            if (SystemMonsters.Count >= MaxObjectsOfOneKind)
                return false;
        }
        SystemMonsters[monster.RoleID] = monster;
        return true;
    }

    internal void RemoveSprite(int being)
    {
        if (OtherRoles.TryGetValue(being, out var role)) OtherRolesByName.Remove(role.RoleName);
        foreach (var kind in SpriteTables) kind.Remove(being);
    }

    internal void ClearSprites()
    {
        OtherRolesByName.Clear();
        foreach (var kind in SpriteTables) kind.Clear();
    }
}
