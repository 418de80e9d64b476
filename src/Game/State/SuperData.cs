namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What the systems of the game share beside the record of the running game.</summary>
public partial class SuperData
{
    /// <summary>Skills on the quick keys, by occupation and slot.</summary>
    public Dictionary<int, Dictionary<int, QuickKeyItem>> MainQuickKeyItems = [];

    public QuickKeyItem?[] OtherQuickKeyItems = new QuickKeyItem?[4];

    /// <summary>What the leader wears, by item.</summary>
    public readonly Dictionary<long, GoodsData> RoleUsingGoodsDataList = [];

    /// <summary>Where the task is to be done that the player follows.</summary>
    public LeadInfo LeadInfo = new();

    /// <summary>The role whose panel the player looks at, and one to compare it with.</summary>
    public RoleData? OtherRoleData, OtherRoleData2;

    /// <summary>What others sell.</summary>
    public List<SaleGoodsData> OtherRolesSaleGoodsDataList = [];

    /// <summary>The pack that the player looks into.</summary>
    public GoodsPackListData? CurrentGoodsPackListData;

    public List<GoodsData> ViewTaskInfoGoodsDataList = [];

    /// <summary>Items that wait to be improved, joined or given.</summary>
    public GoodsData? UpgradeEquipGoodsData, QuickEnchanceEquipGoodsData, QuickForgeEquipGoodsData;

    public List<GoodsData>? YangGongGoodsDataList;

    /// <summary>The item that a chat line shows.</summary>
    public GoodsData? CurrentChatGoodsData;

    /// <summary>Who asks to join, or invites the player.</summary>
    public List<TeamUIItem> TeamUIItemQueue = [];

    public List<BangHuiUIItem> BangHuiUIItemQueue = [];

    public List<string> PersonalTextItemList = [];

    /// <summary>Who has done how much damage, as of that time.</summary>
    public List<RoleDamage> BattleScoreList = [];

    public long LastUpdateBattleScoreListTicks;

    /// <summary>The role moves to another line of its server: the connection may break meanwhile.</summary>
    public bool IsChangingLine;

    /// <summary>The list whose row is being dragged.</summary>
    public ListBox? DragingListBox;

    /// <summary>Icons that ask for a look.</summary>
    public List<SceneObject> GIconHintList = [];

    /// <summary>Where a menu was opened.</summary>
    public Point MenuItemMousePoint;

    /// <summary>The screen of the world, and where its parts hang; null outside of the world.</summary>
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
