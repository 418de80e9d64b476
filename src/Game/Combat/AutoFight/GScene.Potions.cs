namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>There is nothing left to drink.</summary>
public class AutoFightingNoDrugEventArgs : EventArgs
{
    /// <summary>0 for life, 1 for magic alone.</summary>
    public int DrugType { get; set; }

    public bool isAutoFight { get; set; }

    /// <summary>The settings want the leader to go home then.</summary>
    public bool autoGoBack { get; set; }

    public int state { get; set; }
    public int AutoID { get; set; }
    public int RoleID { get; set; }
}

// The leader drinks when he must, and leaves when that does not help.
public partial class GScene
{
    private const int LifeCheckInterval = 1000, PotionCooldown = 5000, BuffCheckInterval = 10000;

    /// <summary>Percent of his life up to which he rests, and how many potions he keeps for when he would fall without one.</summary>
    private const int RecoveredPercent = 90;

    private const int ReservedPotions = 3;

    /// <summary>Places in the list of scrolls that lead out of a fight.</summary>
    private const int RandomScroll = 0, TownScroll = 1;

    /// <summary>Milliseconds in which a blow still lands that was struck before he left.</summary>
    private const int LateHitTime = 500;

    private long _lastAutoUseSkillManagerTicks;

    /// <summary>Since when each of these scrolls has led him away. Whoever has got away does not need the next one before somebody strikes him anew.</summary>
    private readonly long[] _escapedAt = new long[2];

    /// <summary>It is known that there is nothing left to drink.</summary>
    public bool NoHintNoDrugGoBack { get; set; }

    public void SetNoHintNoDrugGoBack() => NoHintNoDrugGoBack = true;

    /// <summary>The leader was hurt and had nothing to drink, or too little, or the player does not let him: he gets his breath back before he begins
    /// another fight by himself.</summary>
    public bool MustRecover { get; private set; }

    /// <summary>He does so now. Before a foe whom he fights already nobody rests.</summary>
    public bool IsRecovering { get; internal set; }

    /// <summary>What is left of his life, in percent, below which he drinks. What the server keeps for the role comes before what the player has set on this machine.</summary>
    private static int PotionThreshold => Global.Data is { roleData: { } role, AutoFightData: { } settings }
        ? Threshold(role.AutoLifeV, settings.LifeLessThanXDo, settings.LifeLessThanX) : 0;

    private static int PotionCount =>
        GoodsListOf("AutoAddLifeVGoodsIDs").Sum(static potion => Global.GetTotalGoodsCountByID(potion, true, 0));

    /// <summary>He drinks by himself, and has more than he keeps: he can stand more foes at once than come by themselves.</summary>
    private static bool HasSparePotions => PotionThreshold > 0 && PotionCount > ReservedPotions;

    /// <summary>Once a second: leaves when life is low and the player wants it, else drinks what there is.</summary>
    public void ProcessAutoDrugUse()
    {
        if (!CheckLife(out var life))
            return;
        var data = Global.Data;
        var role = data.roleData!;
        var settings = data.AutoFightData!;
        var magic = Percent(role.MagicV, role.MaxMagicV);
        var noLife = false;
        var noMagic = false;
        var isKeepingReserve = life < PotionThreshold && life >= settings.LifeLessThanXQuick && PotionCount is > 0 and <= ReservedPotions;
        if (life < PotionThreshold && !isKeepingReserve)
            noLife = !DrinkPotion("AutoAddLifeVGoodsIDs", role.MaxLifeV - role.LifeV, ref data.LastAddLifeTicks);
        if (magic < Threshold(role.AutoMagicV, settings.MagicLessThanXDo, settings.MagicLessThanX))
            noMagic = !DrinkPotion("AutoAddMagicVGoodsIDs", role.MaxMagicV - role.MagicV, ref data.LastAddMagicTicks);
        var mayNotDrink = PotionThreshold == 0 && life < settings.LifeLessThanX;
        var isStillRecovering = MustRecover && life < RecoveredPercent;
        MustRecover = noLife || isKeepingReserve || mayNotDrink || isStillRecovering;
        if ((noLife || noMagic) && !NoHintNoDrugGoBack)
            AutoFightingNoDrugNotfiy?.Invoke(this, new AutoFightingNoDrugEventArgs
            { DrugType = noLife ? 0 : 1, isAutoFight = Global.IsAutoFighting(),
                autoGoBack = noLife ? settings.AutoGoBackWhenNoLifeDrugs : settings.AutoGoBackWhenNoMagicDrugs });
    }

    /// <summary>While the player leads him, he leaves a fight in the same way. True when he has to drink to live: all else is left to the player.</summary>
    public bool NeedsPotion() =>
        Targets.IsInCombat && CheckLife(out var life) && life < Math.Min(PotionThreshold, Global.Data.AutoFightData!.LifeLessThanXQuick);

    /// <summary>Ends a fight that has lasted long enough, and uses what makes it more worth while.</summary>
    public void AutoFightLegacy()
    {
        var settings = Global.Data.AutoFightData!;
        var now = Global.GetCorrectLocalTime();
        if (now - settings.FightStartTicks >= settings.MaxFightSecs * 1000L)
        {
            CancelAutoFight(settings.AutoGoBack && Global.GetMapType(MapCode) == OpenField ? 1 : 0, true);
            GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, Global.GetLang("自动战斗时间结束！"));
            return;
        }
        if (now - settings.LastCheckBufferTicks < BuffCheckInterval)
            return;
        settings.LastCheckBufferTicks = now;
        if (settings.AutoUseExpCard) AutoFightUseGoods(GoodsListOf("DoubleExpGoodsIDs"));
        if (settings.AutoUseLifeReserveDrugs) AutoFightUseGoods(GoodsListOf("LifeReserveGoodsIDs"));
        if (settings.AutoUseMagicReserveDrugs) AutoFightUseGoods(GoodsListOf("MagicReserveGoodsIDs"));
    }

    private static int[] GoodsListOf(string parameter) => ConfigSystemParam.GetSystemParamIntArrayByName(parameter, ',') ?? [];

    /// <summary>Uses the first of some goods that there is.</summary>
    public static void AutoFightUseGoods(int[] goodsIDArray)
    {
        foreach (var id in goodsIDArray)
            if (HasUsableGoods(id) && !Global.GoodsCoolDown(id) && Global.UsingGoodsByID_Proxy(id))
                return;
    }

    /// <summary>False when he has left, and also until a second has gone by.</summary>
    private bool CheckLife(out int life)
    {
        life = 0;
        var now = Global.GetFangZhiJiaSuTime();
        if (now - _lastAutoUseSkillManagerTicks < LifeCheckInterval
            || Global.Data is not { roleData: { LifeV: > 0 } role, AutoFightData: { } settings })
            return false;
        _lastAutoUseSkillManagerTicks = now;
        life = Percent(role.LifeV, role.MaxLifeV);
        var wantsTown = settings.LifeLessThanXDoHC && life < settings.LifeLessThanXHC;
        var wantsAway = settings.LifeLessThanXDoSJ && life < settings.LifeLessThanXSJ;
        var hasLeft = wantsTown && UseEscapeScroll(TownScroll) || wantsAway && UseEscapeScroll(RandomScroll);
        return !hasLeft;
    }

    /// <summary>Uses a scroll that takes the leader out of the fight.</summary>
    private bool UseEscapeScroll(int index)
    {
        var scroll = ConfigSystemParam.GetSystemParamIntArrayByName("GuaJiGoAwayGoodsIDs", ',')?.ElementAtOrDefault(index) ?? 0;
        if (Leader?.LastInjuredTicks < _escapedAt[index] || !HasUsableGoods(scroll) || Global.GoodsCoolDown(scroll)
            || !Global.CanUseGoods_Proxy(scroll, true, false))
            return false;
        CancelAutoFight(0, true);
        Global.UsingGoodsByID_Proxy(scroll);
        _escapedAt[index] = Global.GetCorrectLocalTime() + LateHitTime;
        return true;
    }

    private static int Threshold(int ofRole, bool isSet, int setting) => ofRole > 0 ? ofRole : isSet ? setting : 0;

    /// <summary>Drinks the weakest potion that gives back all that is missing, else the strongest, as the player's keys do, but no other while that one
    /// rests. False when there is none left; what rests still counts.</summary>
    /// <param name="last">When he has drunk one by himself. All of a kind rest together for him.</param>
    private static bool DrinkPotion(string parameter, long missing, ref long last)
    {
        GoodVO? best = null;
        // They are listed from the strongest on. What is of another kind comes last, for when there is nothing else.
        foreach (var potion in GoodsListOf(parameter))
        {
            if (!HasUsableGoods(potion) || ConfigGoods.GetGoodsXmlNodeByID(potion) is not { } row || !IsOldEnoughFor(row))
                continue;
            if (best == null || row.Categoriy == best.Categoriy && GivenBy(row) >= missing) best = row;
        }
        var now = Global.GetFangZhiJiaSuTime();
        if (best == null || now < last + PotionCooldown || Global.GoodsCoolDown(best.ID))
            return best != null;
        if (!Global.UsingGoodsByID_Proxy(best.ID))
            return false;
        last = now;
        return true;

        static bool IsOldEnoughFor(GoodVO row) => Global.GetUnionLevel(row.ToZhuanSheng, row.ToLevel) <= Global.GetUnionLevel(-1, -1);

        static double GivenBy(GoodVO row) => ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(row.ExecMagic));
    }

    private static bool HasUsableGoods(int goods) =>
        goods > 0 && Global.CanMapUseGoods(Global.CurrentMapData, goods) && Global.GetTotalGoodsCountByID(goods, true, 0) > 0;

    private static int Percent(long part, long whole) => whole < 1 ? 0 : (int)(part * 100.0 / whole);
}
