namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What the systems of the game share beside the record of the running game.</summary>
[Pending]
public partial class SuperData
{
    /// <summary>Skills on the quick keys, by occupation and slot.</summary>
    public Dictionary<int, Dictionary<int, QuickKeyItem>> MainQuickKeyItems = [];

    /// <summary>What the leader wears, by item.</summary>
    public readonly Dictionary<long, GoodsData> RoleUsingGoodsDataList = [];

    /// <summary>The role whose panel the player looks at.</summary>
    public RoleData? OtherRoleData;
}

public static partial class Super
{
    public static SuperData GData { get; set; } = new();
}
