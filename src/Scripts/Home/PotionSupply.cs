using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Chooses and drinks the hero's potions, and tells the player when they run out.</summary>
internal static class PotionSupply
{
    internal const int LifePotions = 100, MagicPotions = 101;

    private const int LifePotionType = 0, RecoveryPotionID = 1007;

    /// <summary>In seconds: no hint if auto-fight has already reported missing potions within this time. It reports them after each start,
    /// also when it resumes because the player has stepped aside.</summary>
    private const double HintInterval = 60;

    private static readonly PerRole<double?> LastReport = new();

    /// <summary>Item ID of the health potion that the player has used last.</summary>
    private static readonly PerRole<int> LastDrunkID = new();

    /// <summary>Shown during auto-fight: whether the hero fights or recovers.</summary>
    internal static string AutoFightStatus => Global.GetLang(Global.Data.GameScene is { IsRecovering: true } ? "休息中" : "自动战斗中 · 按 Z 停下");

    /// <summary>Returns the usable potions of a kind in the bag, weakest first. If there are none, returns the recovery potions, which
    /// restore health and mana.</summary>
    internal static List<(GoodsData Item, double Strength)> FindPotions(int kind)
    {
        var role = Global.Data.roleData!;
        var ordinary = ConfigSystemParam.GetSystemParamIntArrayByName(
            kind == LifePotions ? "AutoAddLifeVGoodsIDs" : "AutoAddMagicVGoodsIDs") ?? [];
        var all = new List<(GoodsData Item, double Strength)>();
        var hasOrdinary = false;
        foreach (var item in role.GoodsDataList ?? [])
        {
            if (item is not { Using: 0, Site: GoodsInfo.InBag } || ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is not { } row
                || row.ToLevel > role.Level)
                continue;
            if (row.ID == RecoveryPotionID ? hasOrdinary : !ordinary.Contains(row.ID))
                continue;
            if (!hasOrdinary && row.ID != RecoveryPotionID)
            {
                all.Clear();
                hasOrdinary = true;
            }
            all.Add((item, ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(row.ExecMagic))));
        }
        all.Sort(static (one, other) => one.Strength.CompareTo(other.Strength));
        return all;
    }

    /// <summary>Returns the weakest potion that restores all that is missing, or else the strongest. If it is on cooldown, the next weaker
    /// one; if all are, the one that is ready first. Null if there are none.</summary>
    internal static GoodsData? ChooseBest(int kind, List<(GoodsData Item, double Strength)> potions)
    {
        var role = Global.Data.roleData!;
        var missing = kind == LifePotions ? role.MaxLifeV - role.LifeV : role.MaxMagicV - role.MagicV;
        var firstSufficient = potions.FindIndex(potion => potion.Strength >= missing);
        return potions.Take(firstSufficient < 0 ? potions.Count : firstSufficient + 1).Reverse().Select(static potion => potion.Item)
            .MinBy(static potion => Global.GoodsCoolDown(potion.GoodsID) && Global.GetGoodsCooldown(potion.GoodsID) is { } cooldown
                ? cooldown.StartTicks + cooldown.CDTicks : 0);
    }

    /// <summary>Drinks automatically. During auto-fight the player's settings decide what the hero drinks. Otherwise he only drinks a
    /// health potion in an emergency, and never a rare recovery potion.</summary>
    public static void DrinkAutomatically()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        if (Global.IsAutoFighting()) scene.ProcessAutoDrugUse();
        else if (scene.CheckEmergency()
            && ChooseBest(LifePotions, FindPotions(LifePotions)) is { GoodsID: not RecoveryPotionID and var potion })
            Global.UsingGoodsByID_Proxy(potion);
    }

    /// <summary>Whether the hero is in combat with less than `percent` of his health and has an ordinary health potion.</summary>
    internal static bool NeedsPotion(GScene scene, int percent) =>
        scene.Targets.IsInCombat && Global.Data.roleData is { } role && role.LifeV * 100L < role.MaxLifeV * (long)percent
        && FindPotions(LifePotions).Exists(static potion => potion.Item.GoodsID != RecoveryPotionID);

    /// <summary>Whether the health potion that the player used last is still on cooldown.</summary>
    internal static bool HasJustDrunk => Global.GoodsCoolDown(LastDrunkID.Value);

    internal static void Drink(int kind)
    {
        var potion = ChooseBest(kind, FindPotions(kind))?.GoodsID ?? 0;
        if (!GoodsInfo.TryUse(potion)) Super.HintMainText(Global.GetLang("没有药水了，镇上的伊芙有卖。"));
        else if (kind == LifePotions) LastDrunkID.Value = potion;
    }

    internal static (string Name, string Description) Describe(int kind) =>
        ConfigGoods.GetGoodsXmlNodeByID(ChooseBest(kind, FindPotions(kind))?.GoodsID ?? 0) is { } potion
        ? (Global.GetLang(potion.Title), Global.GetLang(potion.Description)) : (Global.GetLang("没有药水了"), Global.GetLang("镇上的伊芙有卖。"));

    /// <summary>Handles missing potions in auto-fight. Tells the player, and takes the hero to town with a scroll if the settings say
    /// so.</summary>
    public static void OnOutOfPotions(GScene scene, AutoFightingNoDrugEventArgs eventArgs)
    {
        // Without mana the hero can still use his weapon.
        if (!eventArgs.isAutoFight || eventArgs.DrugType != LifePotionType)
            return;
        scene.SetNoHintNoDrugGoBack();
        if (LastReport.Value is not { } lastReport || GameTime.Time > lastReport + HintInterval)
            Super.HintMainText(Global.GetLang("没有生命药水了，受伤时会先休息再战斗。"));
        LastReport.Value = GameTime.Time;
        if (!eventArgs.autoGoBack || GoodsInfo.FindInBag(ConfigGoods.BACK_CITY_GOODID) == null)
            return;
        scene.AutoFight.StopRunning(0, true);
        GoodsInfo.TryUse(ConfigGoods.BACK_CITY_GOODID);
    }
}
