namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>Tells that no potion is left.</summary>
public class AutoFightingNoDrugEventArgs : EventArgs
{
    /// <summary>0 for life, 1 for mana only.</summary>
    public int DrugType { get; set; }

    public bool isAutoFight { get; set; }

    /// <summary>Whether the settings ask to return to town.</summary>
    public bool autoGoBack { get; set; }

    public int state { get; set; }
    public int AutoID { get; set; }
    public int RoleID { get; set; }
}

// Drinks potions, and leaves a fight when they are not enough.
public partial class GScene
{
    /// <summary>In ms.</summary>
    private const int LifeCheckInterval = 1000, PotionCooldown = 5000, BuffCheckInterval = 10000;

    /// <summary>Life in percent up to which the leader recovers.</summary>
    private const int RecoveredPercent = 90;

    /// <summary>Number of potions that are kept for emergencies.</summary>
    private const int ReservedPotions = 3;

    /// <summary>Indices in the list of escape scrolls.</summary>
    private const int RandomScroll = 0, TownScroll = 1;

    private const int OpenField = 0;

    /// <summary>Milliseconds after an escape in which hits from before may still arrive.</summary>
    private const int LateHitTime = 500;

    private long _lastLifeCheck;

    /// <summary>Server time in ms at which the last use of each scroll had taken effect. The scroll is not used again before the leader is
    /// hit anew.</summary>
    private readonly long[] _escapedAt = new long[2];

    /// <summary>Whether the player has been told that no potion is left.</summary>
    public bool NoHintNoDrugGoBack { get; set; }

    public void SetNoHintNoDrugGoBack() => NoHintNoDrugGoBack = true;

    /// <summary>Whether the leader must rest before the auto-fight attacks again, because he had too few potions or must not drink
    /// them.</summary>
    public bool MustRecover { get; private set; }

    /// <summary>Whether the leader is resting now. A fight that has begun is never interrupted for it.</summary>
    public bool IsRecovering { get; internal set; }

    /// <summary>
    /// Life in percent below which the leader drinks. The value that the server stores comes before the settings on this computer.
    /// </summary>
    private static int PotionThreshold => Global.Data is { roleData: { } role, AutoFightData: { } settings }
        ? Threshold(role.AutoLifeV, settings.LifeLessThanXDo, settings.LifeLessThanX) : 0;

    private static int PotionCount =>
        GoodsListOf("AutoAddLifeVGoodsIDs").Sum(static potion => Global.GetTotalGoodsCountByID(potion, true, 0));

    /// <summary>Whether the leader drinks potions and has more than the reserve. Then he can survive more enemies than usual.</summary>
    private static bool HasSparePotions => PotionThreshold > 0 && PotionCount > ReservedPotions;

    /// <summary>Once per second: escapes if life is low and the settings say so, else drinks potions.</summary>
    public void ProcessAutoDrugUse()
    {
        if (!TryBeginLifeCheck() || TryEscape())
            return;
        var data = Global.Data;
        var role = data.roleData!;
        var settings = data.AutoFightData!;
        var life = LifePercent;
        var magic = Percent(role.MagicV, role.MaxMagicV);
        var lacksLifePotion = false;
        var lacksMagicPotion = false;
        var isKeepingReserve = life < PotionThreshold && life >= settings.LifeLessThanXQuick && PotionCount is > 0 and <= ReservedPotions;
        if (life < PotionThreshold && !isKeepingReserve)
            lacksLifePotion = !DrinkPotion("AutoAddLifeVGoodsIDs", role.MaxLifeV - role.LifeV, ref data.LastAddLifeTicks);
        if (magic < Threshold(role.AutoMagicV, settings.MagicLessThanXDo, settings.MagicLessThanX))
            lacksMagicPotion = !DrinkPotion("AutoAddMagicVGoodsIDs", role.MaxMagicV - role.MagicV, ref data.LastAddMagicTicks);
        var isDrinkingForbidden = PotionThreshold == 0 && life < settings.LifeLessThanX;
        var isStillRecovering = MustRecover && life < RecoveredPercent;
        MustRecover = lacksLifePotion || isKeepingReserve || isDrinkingForbidden || isStillRecovering;
        if (!lacksLifePotion && !lacksMagicPotion || NoHintNoDrugGoBack)
            return;
        AutoFightingNoDrugNotfiy?.Invoke(this, new AutoFightingNoDrugEventArgs
        {
            DrugType = lacksLifePotion ? 0 : 1,
            isAutoFight = Global.IsAutoFighting(),
            autoGoBack = lacksLifePotion ? settings.AutoGoBackWhenNoLifeDrugs : settings.AutoGoBackWhenNoMagicDrugs,
        });
    }

    /// <summary>Once per second outside the auto-fight: escapes if life is low and the settings say so. Returns true if only a potion can
    /// still save the leader. Other potions are left to the player.</summary>
    public bool CheckEmergency() => Targets.IsInCombat && TryBeginLifeCheck() && !TryEscape()
        && LifePercent < Math.Min(PotionThreshold, Global.Data.AutoFightData!.LifeLessThanXQuick);

    /// <summary>Ends the auto-fight after its maximum duration. Uses experience cards and reserves of life and mana, if the settings say
    /// so.</summary>
    public void AutoFightLegacy()
    {
        var settings = Global.Data.AutoFightData!;
        var now = Global.GetCorrectLocalTime();
        if (now - settings.FightStartTicks >= settings.MaxFightSecs * 1000L)
        {
            AutoFight.StopRunning(settings.AutoGoBack && Global.GetMapType(MapCode) == OpenField ? 1 : 0, true);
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

    /// <summary>Uses the first of these items that is available.</summary>
    public static void AutoFightUseGoods(int[] goodsIDArray)
    {
        foreach (var id in goodsIDArray)
            if (HasUsableGoods(id) && !Global.GoodsCoolDown(id) && Global.UsingGoodsByID_Proxy(id))
                return;
    }

    private static int LifePercent => Global.Data.roleData is { } role ? Percent(role.LifeV, role.MaxLifeV) : 0;

    /// <summary>Returns false if the last check was less than a second ago, or the leader is dead.</summary>
    private bool TryBeginLifeCheck()
    {
        var now = Global.GetFangZhiJiaSuTime();
        if (now - _lastLifeCheck < LifeCheckInterval || Global.Data is not { roleData.LifeV: > 0, AutoFightData: not null })
            return false;
        _lastLifeCheck = now;
        return true;
    }

    /// <summary>Uses an escape scroll if life is low and the settings say so. Returns false if the leader stays in the fight.</summary>
    private bool TryEscape()
    {
        var settings = Global.Data.AutoFightData!;
        var returnsToTown = settings.LifeLessThanXDoHC && LifePercent < settings.LifeLessThanXHC;
        var teleportsAway = settings.LifeLessThanXDoSJ && LifePercent < settings.LifeLessThanXSJ;
        return returnsToTown && UseEscapeScroll(TownScroll) || teleportsAway && UseEscapeScroll(RandomScroll);
    }

    /// <summary>Uses a scroll that takes the leader out of the fight. Returns false if that is not possible, or if he has not been hit
    /// since the last use.</summary>
    private bool UseEscapeScroll(int index)
    {
        var scroll = ConfigSystemParam.GetSystemParamIntArrayByName("GuaJiGoAwayGoodsIDs", ',')?.ElementAtOrDefault(index) ?? 0;
        if (Leader?.LastInjuredTicks < _escapedAt[index] || !HasUsableGoods(scroll) || Global.GoodsCoolDown(scroll)
            || !Global.CanUseGoods_Proxy(scroll, true, false))
            return false;
        AutoFight.StopRunning(0, true);
        Global.UsingGoodsByID_Proxy(scroll);
        _escapedAt[index] = Global.GetCorrectLocalTime() + LateHitTime;
        return true;
    }

    private static int Threshold(int ofRole, bool isSet, int setting)
    {
        if (ofRole > 0)
            return ofRole;
        return isSet ? setting : 0;
    }

    /// <summary>Drinks the weakest potion that restores all that is missing, else the strongest. While that potion is on cooldown, the
    /// leader waits for it. Returns false if no potion is left.</summary>
    /// <param name="lastTime">When a potion of this kind was last used automatically. All potions of a kind share that cooldown.</param>
    private static bool DrinkPotion(string parameter, long missingAmount, ref long lastTime)
    {
        GoodVO? best = null;
        // The list begins with the strongest. Potions of another category come last and are only used if there is nothing else.
        foreach (var potion in GoodsListOf(parameter))
        {
            if (!HasUsableGoods(potion) || ConfigGoods.GetGoodsXmlNodeByID(potion) is not { } row || !IsOldEnoughFor(row))
                continue;
            if (best == null || row.Categoriy == best.Categoriy && RestoredBy(row) >= missingAmount) best = row;
        }
        var now = Global.GetFangZhiJiaSuTime();
        if (best == null || now < lastTime + PotionCooldown || Global.GoodsCoolDown(best.ID))
            return best != null;
        if (!Global.UsingGoodsByID_Proxy(best.ID))
            return false;
        lastTime = now;
        return true;

        static bool IsOldEnoughFor(GoodVO row) => Global.GetUnionLevel(row.ToZhuanSheng, row.ToLevel) <= Global.GetUnionLevel(-1, -1);

        static double RestoredBy(GoodVO row) => ConvertExt.SafeConvertToDouble(MagicInfoVO.GetMagicScriptsValue(row.ExecMagic));
    }

    private static bool HasUsableGoods(int goods) =>
        goods > 0 && Global.CanMapUseGoods(Global.CurrentMapData, goods) && Global.GetTotalGoodsCountByID(goods, true, 0) > 0;

    private static int Percent(long part, long total) => total < 1 ? 0 : (int)(part * 100.0 / total);
}
