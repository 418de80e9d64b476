using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>What the hero has to drink, and all that the player is told about it.</summary>
internal static class PotionSupply
{
    internal const int LifePotions = 100, MagicPotions = 101;

    private const int LifePotionType = 0, RecoveryPotionID = 1007;

    /// <summary>Seconds. Each step aside begins the fight anew, but that is no news.</summary>
    private const double HintInterval = 60;

    private static readonly PerRole<double?> LastHint = new();

    /// <summary>What the player has let him drink last for his life.</summary>
    private static readonly PerRole<int> LastDrunkID = new();

    /// <summary>What the hero does while he fights by himself.</summary>
    internal static string AutoFightStatus => Global.GetLang(Global.Data.GameScene is { IsRecovering: true } ? "休息中" : "自动战斗中");

    /// <summary>All of a kind that he may drink, the weakest first; when none is left, what gives back life and magic at once.</summary>
    internal static List<(GoodsData Item, double Strength)> FindPotions(int kind)
    {
        var role = Global.Data.roleData!;
        var all = new List<(GoodsData Item, double Strength)>();
        var hasOwn = false;
        foreach (var item in role.GoodsDataList ?? [])
        {
            if (item is not { Using: 0, Site: GoodsInfo.InBag } || ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is not { } row || row.ToLevel > role.Level)
                continue;
            if (row.ID == RecoveryPotionID ? hasOwn : row.Categoriy != kind)
                continue;
            if (!hasOwn && row.ID != RecoveryPotionID)
            {
                all.Clear();
                hasOwn = true;
            }
            all.Add((item, ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(row.ExecMagic))));
        }
        all.Sort(static (one, other) => one.Strength.CompareTo(other.Strength));
        return all;
    }

    /// <summary>The weakest that gives back all that is missing, or else the strongest. While that one rests a weaker one does: who has lost more would
    /// get nothing. When all rest it is the one for which he waits least, so that the button shows what comes next.</summary>
    internal static GoodsData? ChooseBest(int kind, List<(GoodsData Item, double Strength)> potions)
    {
        var role = Global.Data.roleData!;
        var missing = kind == LifePotions ? role.MaxLifeV - role.LifeV : role.MaxMagicV - role.MagicV;
        var enough = potions.FindIndex(potion => potion.Strength >= missing);
        return potions.Take(enough < 0 ? potions.Count : enough + 1).Reverse().Select(static potion => potion.Item)
            .MinBy(static potion => Global.GoodsCoolDown(potion.GoodsID) && Global.GetGoodsCooldown(potion.GoodsID) is { } rest ? rest.StartTicks + rest.CDTicks : 0);
    }

    /// <summary>While he fights by himself he drinks as the settings say. Else potions are the player's, and magic too: only what saves his life is not
    /// left to him, and nothing rare goes for it.</summary>
    public static void DrinkAutomatically()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        if (Global.IsAutoFighting()) scene.ProcessAutoDrugUse();
        else if (scene.CheckEmergency() && ChooseBest(LifePotions, FindPotions(LifePotions)) is { GoodsID: not RecoveryPotionID and var potion }) Global.UsingGoodsByID_Proxy(potion);
    }

    /// <summary>He is in a fight with less than so many percent of his life, and has a common potion.</summary>
    internal static bool NeedsPotion(GScene scene, int percent) =>
        scene.Targets.IsInCombat && Global.Data.roleData is { } role && role.LifeV * 100L < role.MaxLifeV * (long)percent
        && FindPotions(LifePotions).Exists(static potion => potion.Item.GoodsID != RecoveryPotionID);

    /// <summary>He has drunk a moment ago because the player wanted it.</summary>
    internal static bool HasJustDrunk => Global.GoodsCoolDown(LastDrunkID.Value);

    internal static void Drink(int kind)
    {
        var potion = ChooseBest(kind, FindPotions(kind))?.GoodsID ?? 0;
        if (!GoodsInfo.TryUse(potion)) Super.HintMainText(Global.GetLang("没有药水了，镇上的伊芙有卖。"));
        else if (kind == LifePotions) LastDrunkID.Value = potion;
    }

    internal static (string Name, string Words) Describe(int kind) => ConfigGoods.GetGoodsXmlNodeByID(ChooseBest(kind, FindPotions(kind))?.GoodsID ?? 0) is { } potion
        ? (Global.GetLang(potion.Title), Global.GetLang(potion.Description)) : (Global.GetLang("没有药水了"), Global.GetLang("镇上的伊芙有卖。"));

    /// <summary>Told once. From then on the hero rests between his foes, or he goes home if the settings want it.</summary>
    public static void OnOutOfPotions(GScene scene, AutoFightingNoDrugEventArgs news)
    {
        // Without magic he still has his weapon.
        if (!news.isAutoFight || news.DrugType != LifePotionType)
            return;
        scene.SetNoHintNoDrugGoBack();
        if (LastHint.Value is not { } last || GameTime.Time > last + HintInterval) Super.HintMainText(Global.GetLang("没有生命药水了，受伤时会先休息再战斗。"));
        LastHint.Value = GameTime.Time;
        if (!news.autoGoBack || GoodsInfo.FindInBag(ConfigGoods.BACK_CITY_GOODID) == null)
            return;
        scene.AutoFight.StopRunning(0, true);
        GoodsInfo.TryUse(ConfigGoods.BACK_CITY_GOODID);
    }
}
