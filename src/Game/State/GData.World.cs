using System.Collections;

namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>What is on the map the player is on. Everything is found by its role id.</remarks>
public partial class GData
{
    /// <summary>The live map; there is none outside the world.</summary>
    public GScene? GameScene;

    public int LastMapCode;

    public readonly Dictionary<int, RoleData> OtherRoles = new(500);
    public readonly Dictionary<string, RoleData> OtherRolesByName = new(500);
    public readonly Dictionary<int, MonsterData> SystemMonsters = new(500);
    public readonly Dictionary<int, BiaoCheData> BiaoChes = [];
    public readonly Dictionary<int, JunQiData> JunQis = [];
    public readonly Dictionary<int, FakeRoleData> FakeRoles = new(100);
    public readonly Dictionary<int, HeroDataMini> Heros = new(100);

    /// <summary>When each role has last said something over its head.</summary>
    public readonly Dictionary<int, long> TalkDict = [];

    /// <summary>The roles that the player treats as enemies.</summary>
    public List<int>? OtherIDList;

    /// <summary>The names of the sprites that are watched and viewed.</summary>
    public string? WatchSprite { get => GameScene?.Targets.WatchedName; set => GameScene?.Targets.WatchedName = value; }
    public string? ViewSprite;

    public NPCData? npcData;
    public int ClickNpcID { get; set; }

    /// <summary>Who has hurt the player last.</summary>
    public int nAttackRoleID;
    public string strAttackName = "";

    /// <summary>Role id of the monster that has last drained the player's life with a special attack.</summary>
    public int LifeDrainerID;

    public int MapCodeAtDeath;
    public int PkRelifeCount;
    public int ClearPKPointCount;

    /// <summary>The world stands still: the player is on his way to another place, or his line is lost.</summary>
    public bool WaitingForMapChange => AutoTravel.Pause == TravelPause.MapChange || GameInstance.Game.ConnectionMonitor.IsLost;

    /// <summary>What is worth reading for him while maps load.</summary>
    public string[]? AutoSystemChatItemsArray;

    public int OpenUIAfterSwitchScene = -1;
    public bool ShowingGamePartMap;
    public bool IsArenaBattling;
    public bool IsYanHuangBattling;

    /// <summary>The map of the fight against the player's own demon.</summary>
    public int XinFaXinMoMapCode = -1;

    /// <summary>What is known of those on the map, each kind by itself.</summary>
    private IDictionary[] SpriteTables => [OtherRoles, SystemMonsters, BiaoChes, JunQis, FakeRoles, Heros];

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
