namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Constants from the tables. They are read whenever a character enters the world. Distances are in cm.</remarks>
public partial class GData
{
    public int WalkUnitCost;
    public int RunUnitCost;
    public int[]? SpeedTickList;
    public int WalkStepWidth;
    public int RunStepWidth;

    public int MaxAttackSlotTick = 1400;
    public int MaxAttackDistance;
    public int MinAttackDistance;
    public int MaxMagicDistance;

    /// <summary>Beyond this distance the player loses his target.</summary>
    public int MaxUnWatchDistance;

    public int LifeTotalWidth;
    public int HoldWidth;
    public int HoldHeight;

    // Colours as 0xAARRGGBB.
    public uint FactionBrushColor;
    public uint OtherNameBrushColor;
    public uint SnameBrushColor;
    public uint LifeBrushColor;

    /// <summary>Experience that each level needs.</summary>
    public long[]? LevelUpExperienceList;

    /// <summary>Factor for the needed experience after each rebirth.</summary>
    public Dictionary<int, double>? LevelUpExpProportionList;

    public int ShowObstruction;
    public int ShowObsIndex;
    public int ShowCPUUsage;
    public int ShowFindWay;
    public int ShowPunish;
    public int ShowKeyPoints;

    /// <summary>The item that revives a character where he is.</summary>
    public int AliveGoodsID = -1;

    /// <summary>Up to this level reviving is free.</summary>
    public int AliveMaxLevel = 10;

    /// <summary>In seconds. After this time any player can take the loot.</summary>
    public int GoodsPackOvertimeTick = 60;

    /// <summary>In seconds. After this time the loot disappears.</summary>
    public int GoodsDestroytimeTick = 90;

    public int TaskMaxFocusCount = 4;

    /// <summary>How many items can be appraised per day.</summary>
    public int[] MeiRiJianDingLimit => ConfigSystemParam.GetSystemParamIntArrayByName("JianDingLimit", ',') ?? [];

    /// <summary>Price for appraising an item.</summary>
    public Dictionary<int, int[]> JianDingCost => ConfigSystemParam.GetSystemParamIntDict1ByName("JianDingCost", '|', ',');

    /// <summary>In ms. A character who stands still for this long picks up loot automatically.</summary>
    public long TingDunTime => ConfigSystemParam.GetSystemParamIntByName("TingDunTime");

    /// <summary>In ms. Loot that was not picked up after this time is ignored for a while.</summary>
    public long ShiQuTime => ConfigSystemParam.GetSystemParamIntByName("ShiQuTime");
}
