namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Further data that the systems of the game share, besides <see cref="GData"/>. Some fields are only kept for the
/// scripts.</summary>
public partial class SuperData
{
    /// <summary>Skills on the quick keys, by occupation and key.</summary>
    public Dictionary<int, Dictionary<int, QuickKeyItem>> MainQuickKeyItems = [];

    public QuickKeyItem?[] OtherQuickKeyItems = new QuickKeyItem?[4];

    /// <summary>Equipment that the leader wears, by item id.</summary>
    public readonly Dictionary<long, GoodsData> RoleUsingGoodsDataList = [];

    /// <summary>Where the arrow at the leader's feet points.</summary>
    public LeadInfo LeadInfo = new();

    /// <summary>The character that the player inspects. <see cref="OtherRoleData2"/> is compared with him.</summary>
    public RoleData? OtherRoleData, OtherRoleData2;

    /// <summary>Items that other players sell.</summary>
    public List<SaleGoodsData> OtherRolesSaleGoodsDataList = [];

    /// <summary>The loot that the player looks at.</summary>
    public GoodsPackListData? CurrentGoodsPackListData;

    public List<GoodsData> ViewTaskInfoGoodsDataList = [];

    /// <summary>Items for upgrading, enchanting and forging.</summary>
    public GoodsData? UpgradeEquipGoodsData, QuickEnchanceEquipGoodsData, QuickForgeEquipGoodsData;

    public List<GoodsData>? YangGongGoodsDataList;

    /// <summary>The item that was opened from a chat message.</summary>
    public GoodsData? CurrentChatGoodsData;

    /// <summary>Players who want to join the team, or invite the player to theirs. <see cref="BangHuiUIItemQueue"/> is for
    /// guilds.</summary>
    public List<TeamUIItem> TeamUIItemQueue = [];

    public List<BangHuiUIItem> BangHuiUIItemQueue = [];

    public List<string> PersonalTextItemList = [];

    /// <summary>Damage of each player, and when it was last updated.</summary>
    public List<RoleDamage> BattleScoreList = [];

    public long LastUpdateBattleScoreListTicks;

    /// <summary>Whether the character changes to another line, a parallel instance of the same server. The connection may break during
    /// that.</summary>
    public bool IsChangingLine;

    /// <summary>The list in which a row is being dragged.</summary>
    public ListBox? DragingListBox;

    /// <summary>Icons that are highlighted.</summary>
    public List<SceneObject> GIconHintList = [];

    /// <summary>Where a menu was opened.</summary>
    public Point MenuItemMousePoint;

    /// <summary>The world screen; null outside the world.</summary>
    public UserControl? GlobalPlayZone => PlayZone.GlobalPlayZone;

    public UserControl? PlayZoneRoot => PlayZone.GlobalPlayZone;

    public double StartConnectTicks;
    public bool FirstEnterGameServer = true, AutoUpgradeSkillLevel = true, AllowToCloseWindow;
    public int NoTitleWindowCount;
}

public static partial class Super
{
    public static SuperData GData { get; set; } = new();
}
