namespace ZaVidaRideva.GameEngine.Scene;

// Runs the states of the auto-fight.
public partial class GScene
{
    private const int IndicatorOn = 0;
    private const int IndicatorOff = 1;
    private const int CompanionDefends = 3;
    private const int CompanionAttacks = 1;

    /// <summary>In seconds; slightly shorter than the timer that calls it.</summary>
    private const double StepInterval = 0.09;

    /// <summary>Search states that may follow each other in one step.</summary>
    private const int MaxStatesPerStep = 3;

    /// <summary>In cm: an area skill is worthwhile if another enemy is this close to the target.</summary>
    private const int CrowdRange = 100;

    private readonly Dictionary<AutoFightEnum, AutoFightBaseState> _autoFightStates = [];
    internal AutoFightBaseState? mCurrentState;
    private double _nextStep;

    public AutoFight AutoFight { get; }

    /// <summary>Kind of monster to look for, -1 for all.</summary>
    public int AutoFightTargetMonsterID { get; set; } = AnyMonster;

    public long LastFindMonsterCmdTicks { get; set; }

    public int CurrentMapMonsterNum { get; set; } = int.MaxValue;

    /// <summary>Multiplies the interval between two requests for monster positions.</summary>
    public int CurrentFintMonsterSlot { get; set; } = 1;

    /// <summary>Whether the leader is walking to loot.</summary>
    public bool EnablePickUp { get; set; }

    public void StartAutoFight(int targetMonsterID, bool isForce) => AutoFight.Start(targetMonsterID, isForce);

    /// <summary>Does the same as <see cref="AutoFight.Stop(int)"/>, under the name that scripts use. The leader always stops.</summary>
    public void CancelAutoFight(int endType, bool sendStandCmd) => AutoFight.Stop(endType);

    /// <summary>Resets the search for enemies when a fight starts.</summary>
    internal void ResetSearch(int kind)
    {
        AutoFightTargetMonsterID = kind;
        NoHintNoDrugGoBack = false;
        _hintedSkillID = NoSkill;
        LastFindMonsterCmdTicks = 0;
        CurrentMapMonsterNum = int.MaxValue;
        CurrentFintMonsterSlot = 1;
        mCurrentState = null;
    }

    public void AddAutoFightDeco()
    {
        if (Global.IsAutoFighting() || AutoFight.IsPaused)
            AutoFightDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = IndicatorOn });
    }

    public void RemoveAutoFightDeco() => AutoFightDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = IndicatorOff });

    /// <summary>Switches the leader's companion from defending to attacking, on maps that allow it.</summary>
    public static void StartHeroAutoFight(int mapCode)
    {
        if (Global.Data is { AutoFightData.HeroAutoFight: true, roleData.HeroData.AIMode: CompanionDefends }
            && ConfigSettings.GetSettingMapVOByCode(mapCode) is { IsShowShouhu: > 0 })
            GameInstance.Game.CMD_SPR_SET_HERO_AIMODE_Request(CompanionAttacks);
    }

    public void SetAutoFightState(AutoFightEnum state) => SwitchState(state)?.EnterState();

    public void SetAutoFightState(AutoFightEnum state, GGoodsPack goodsPack) => SwitchState(state)?.EnterState(goodsPack);

    public void SetAutoFightState(AutoFightEnum state, GSprite enemy) => SwitchState(state)?.EnterState(enemy);

    /// <summary>Runs one step of the auto-fight. The search states take no time, so the next state runs in the same step.</summary>
    public void UpdateState()
    {
        if (!CanAutoFight())
            return;
        if (mCurrentState == null) SetAutoFightState(AutoFightEnum.AutoFightReady);
        for (var searches = 0; searches < MaxStatesPerStep && mCurrentState is { } state; searches++)
        {
            state.Update();
            if (state is not (SeekGoodsPackState or SeekEnemyState) || mCurrentState is not (SeekEnemyState or AttackEnemyState))
                return;
        }
    }

    /// <summary>Whether a sprite is close enough to the starting point of the fight.</summary>
    public static bool IsInGuaJiRange(GSprite? sprite) => sprite != null && IsInFightRange(sprite.Coordinate);

    private static bool IsInFightRange(Point place) => Global.Data.AutoFightData is { } settings
        && (int)Global.GetTwoPointDistance(CellOf(place), CellOf(settings.FightPoint)) <= settings.GetFightRadius();

    /// <summary>Returns other attackable enemies close to this one.</summary>
    public List<GSprite> GetNumbersInEnemyRange(GSprite? enemy)
    {
        if (enemy == null)
            return [];
        return [.. ObjectsManager.SpriteList.Values.Where(sprite =>
            sprite != enemy && AreClose(sprite, enemy) && IsInFight(sprite) && CanAttackTargetByOption(true, sprite, null))];

        static bool AreClose(GSprite one, GSprite other) =>
            Math.Abs(one.cx - other.cx) <= CrowdRange && Math.Abs(one.cy - other.cy) <= CrowdRange;
    }

    private static bool IsInFight(GSprite sprite)
    {
        if (sprite is not { IsDeath: false, VLife: > 0 } || InSafeRegion(sprite))
            return false;
        return sprite.SpriteType switch
        {
            GSpriteTypes.JunQi => true,
            GSpriteTypes.Other => Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang,
            GSpriteTypes.Monster => IsWildMonster(sprite, false)
                && sprite.MonsterType is not (MonsterTypes.CityGuard or MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb),
            _ => false,
        };
    }

    public bool IsUseRangeMagic(GSprite? enemy) => GetNumbersInEnemyRange(enemy).Count > 0;

    /// <summary>Called ten times per second by a timer. Calls that follow each other too quickly are skipped.</summary>
    private void UpdateAutoFight()
    {
        if (GameTime.Time < _nextStep)
            return;
        _nextStep = GameTime.Time + StepInterval;
        AutoFight.Update();
        if (Global.IsAutoFighting() && Leader is { VLife: > 0 }) PlayZone.SVProcessLifeMagicCheckToYaoShui_Proxy();
        UpdateState();
        AutoUseLieHuoSkill();
        if (!GlobalConst.WaitChangeLine) ProcessStandTime();
    }

    private bool CanAutoFight()
    {
        if (!EnableChangMap || !Global.IsAutoFighting() || Leader is not { } leader)
            return false;
        if (leader.VLife <= 0 || Global.IsDongJieSprite(leader))
        {
            mCurrentState = null;
            return false;
        }
        if (mCurrentState == null) InitAutoFight();
        return true;
    }

    /// <summary>Creates the states for the current leader.</summary>
    public void InitAutoFight()
    {
        if (Leader is not { } leader)
            return;
        _autoFightStates[AutoFightEnum.AutoFightReady] = new AutoFightReadyState(leader);
        _autoFightStates[AutoFightEnum.SeekGoodsPack] = new SeekGoodsPackState(leader);
        _autoFightStates[AutoFightEnum.PickupGoodsPack] = new PickupGoodsPackState(leader);
        _autoFightStates[AutoFightEnum.SeekEnemy] = new SeekEnemyState(leader);
        _autoFightStates[AutoFightEnum.AttackEnemy] = new AttackEnemyState(leader);
    }

    private AutoFightBaseState? SwitchState(AutoFightEnum state) => mCurrentState = _autoFightStates.GetValueOrDefault(state);
}
