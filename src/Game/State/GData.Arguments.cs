namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>The settings tables fill these in whenever the world is entered. Distances are in centimetres.</remarks>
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

    /// <summary>What is farther away is not seen.</summary>
    public int MaxUnWatchDistance;

    public int LifeTotalWidth;
    public int HoldWidth;
    public int HoldHeight;

    // Colours as 0xAARRGGBB.
    public uint FactionBrushColor;
    public uint OtherNameBrushColor;
    public uint SnameBrushColor;
    public uint LifeBrushColor;

    /// <summary>The experience that each level takes.</summary>
    public long[]? LevelUpExperienceList;

    /// <summary>How much of it counts after each rebirth.</summary>
    public Dictionary<int, double>? LevelUpExpProportionList;

    public int ShowObstruction;
    public int ShowObsIndex;
    public int ShowCPUUsage;
    public int ShowFindWay;
    public int ShowPunish;
    public int ShowKeyPoints;

    /// <summary>The item that revives a role on the spot.</summary>
    public int AliveGoodsID = -1;

    /// <summary>Up to this level a role is revived for nothing.</summary>
    public int AliveMaxLevel = 10;

    /// <summary>The seconds after which anybody may take a goods pack.</summary>
    public int GoodsPackOvertimeTick = 60;

    /// <summary>The seconds after which a goods pack is gone.</summary>
    public int GoodsDestroytimeTick = 90;

    public int TaskMaxFocusCount = 4;

    /// <summary>How many items can be appraised in a day.</summary>
    public int[] MeiRiJianDingLimit => ConfigSystemParam.GetSystemParamIntArrayByName("JianDingLimit", ',') ?? [];

    /// <summary>What appraising an item costs.</summary>
    public Dictionary<int, int[]> JianDingCost => ConfigSystemParam.GetSystemParamIntDict1ByName("JianDingCost", '|', ',');

    /// <summary>How long a role stands still before it picks things up by itself, in milliseconds.</summary>
    public long TingDunTime => ConfigSystemParam.GetSystemParamIntByName("TingDunTime");

    /// <summary>How long picking up takes, in milliseconds.</summary>
    public long ShiQuTime => ConfigSystemParam.GetSystemParamIntByName("ShiQuTime");
}
