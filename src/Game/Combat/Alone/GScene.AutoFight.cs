namespace ZaVidaRideva.GameEngine.Scene;

// The leader fights by himself: it begins and ends here, and goes from one state to the next.
public partial class GScene
{
    private const int FightBegins = 1, FightEnds = 3, MarkOn = 0, MarkOff = 1, Defending = 3, Attacking = 1;

    /// <summary>Seconds from one step to the next, a little less than the clock that calls.</summary>
    private const double StepSpan = 0.09;

    /// <summary>Seconds in which what the last foe leaves comes to the ground.</summary>
    private const double FallingSpan = 1;

    /// <summary>How many states may do nothing but look around in one step.</summary>
    private const int MostLooks = 3;

    /// <summary>Centimetres around an enemy in which others make it worth to strike at many.</summary>
    private const int Crowd = 100;

    /// <summary>Centimetres between falling and rising.</summary>
    private const int OnTheSpot = 300;

    private readonly Dictionary<AutoFightEnum, AutoFightBaseState> mAutoFightDic = [];
    private AutoFightBaseState? mCurrentState;
    private GSprite? _fighter;
    private double _nextStep;
    private double? _end;

    /// <summary>What the fight was for has been done while something had come between: an arrow was still on its way.</summary>
    private bool _isDone;
    private (Point Place, int Kind)? _fallen;

    /// <summary>The kind of monster that is looked for, -1 for all.</summary>
    public int AutoFightTargetMonsterID { get; set; } = AnyMonster;

    /// <summary>The kind that the fight began for. Where none of it is left all others are looked for, but what interrupts the fight does not make it another one.</summary>
    public int AutoFightPurpose { get; private set; } = AnyMonster;

    public long LastFindMonsterCmdTicks { get; set; }

    public int CurrentMapMonsterNum { get; set; } = int.MaxValue;

    /// <summary>How much rarer the server is asked for monsters.</summary>
    public int CurrentFintMonsterSlot { get; set; } = 1;

    /// <summary>The leader is on his way to a pack.</summary>
    public bool EnablePickUp { get; set; }

    /// <summary>Begins the automatic fight, against one kind of monster or with -1 against all. It runs once the server agrees.</summary>
    public void StartAutoFight(int targetMonsterID, bool isForce)
    {
        if (!EnableChangMap || !SystemHelpMgr.CanAutoFight() || Leader is not { VLife: > 0 } leader || OnLeaderPreMove() || Global.IsDongJieSprite(leader, isForce)
            || Global.CurrentSceneUIClass is SceneUIClasses.ShuiJingHuanJing or SceneUIClasses.MengZhanCaiJiCopy or SceneUIClasses.TianTi or SceneUIClasses.HuanYingSiYuan)
            return;
        if (Global.CurrentSceneUIClass == SceneUIClasses.LinHaiChengZhan)
        {
            Super.HintMainText(Global.GetLang("王都神殿无法自动战斗"));
            return;
        }
        CancelAutoFindRoad(true);
        if (leader.Action != GActions.Magic) StopHere(leader);
        if (Global.IsAutoFighting())
            return;
        StartHeroAutoFight(MapCode);
        (NoHintNoDrugGoBack, AutoFightTargetMonsterID, HasHintMagicNotEnoughSkillID) = (false, targetMonsterID, NoSkill);
        AutoFightPurpose = targetMonsterID;
        (LastFindMonsterCmdTicks, CurrentMapMonsterNum, CurrentFintMonsterSlot, mCurrentState, _end) = (0, int.MaxValue, 1, null, null);
        var settings = Global.Data.AutoFightData!;
        (settings.FightPoint, settings.FightStartTicks, settings.IsGoingBackOnOutOfRange) = (leader.Coordinate, Global.GetCorrectLocalTime(), false);
        GameInstance.Game.SpriteAutoFight(FightBegins, Global.GetAutoGetThingsFlag(settings));
    }

    /// <summary>What the fight was for is done: it ends when everything is picked up that has fallen.</summary>
    public void FinishAutoFight()
    {
        if (Global.IsAutoFighting()) _end ??= GameTime.Time + FallingSpan;
        else _isDone = true;
    }

    /// <summary>Nobody else is looked for any more. Ends the fight, if nothing more can fall.</summary>
    public bool IsFinished()
    {
        if (GameTime.Time >= _end) CancelAutoFight(0, true);
        return _end != null;
    }

    /// <summary>Ends the automatic fight and tells the server why.</summary>
    /// <param name="stand">The leader stops; else whoever ends it moves him on.</param>
    public void CancelAutoFight(int endType, bool stand)
    {
        (EnablePickUp, mCurrentState) = (false, null);
        if (!Global.IsAutoFighting())
            return;
        (Global.Data.AutoFightData!.Fighting, Global.Data.AutoFightData.CancelFightingNum) = (false, 0);
        RemoveAutoFightDeco();
        GameInstance.Game.SpriteAutoFight(FightEnds, endType);
        Attack.End();
        AttackingSprite = null;
        if (stand && Leader is { } leader) StopHere(leader);
    }

    /// <summary>Against whom the fight is to go on when something comes between: null when there is none, or when it is over already.</summary>
    public int? OngoingFight => Global.IsAutoFighting() && _end == null ? AutoFightPurpose : null;

    /// <summary>Something comes between. Tells against whom the fight is to go on then.</summary>
    private int? InterruptAutoFight()
    {
        var foe = OngoingFight;
        _isDone = false;
        CancelAutoFight(0, false);
        return foe;
    }

    /// <summary>Whether the fight still rests: it is not done, and the player has sent the leader nowhere else.</summary>
    private bool MayFightOn => !_isDone && !Global.HasRoute && !Global.IsAutoFighting();

    /// <summary>The leader falls, and his fight ends with him. Whoever fell before a great foe would fall again: he has to move by himself.</summary>
    private void FallFighting() => _fallen = InterruptAutoFight() is { } foe && Leader is { } leader
        && ObjectsManager.FindSprite(Global.Data.nAttackRoleID)?.MonsterType is not (MonsterTypes.Rarity or MonsterTypes.Boss) ? (leader.Coordinate, foe) : null;

    /// <summary>Who rises on the spot goes on with his fight. At the gate he has another one before him, and nobody has sent him into it.</summary>
    private void RiseFighting()
    {
        if (MayFightOn && _fallen is var (place, kind) && Leader is { } leader && Global.GetTwoPointDistance(place, leader.Coordinate) < OnTheSpot) StartAutoFight(kind, false);
        _fallen = null;
    }

    public void AddAutoFightDeco()
    {
        if (Global.IsAutoFighting()) AutoFightDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = MarkOn });
    }

    public void RemoveAutoFightDeco() => AutoFightDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = MarkOff });

    /// <summary>The leader's hero, told to defend only, fights too where heroes come along.</summary>
    public static void StartHeroAutoFight(int mapCode)
    {
        if (Global.Data is { AutoFightData.HeroAutoFight: true, roleData.HeroData.AIMode: Defending } && ConfigSettings.GetSettingMapVOByCode(mapCode) is { IsShowShouhu: > 0 })
            GameInstance.Game.CMD_SPR_SET_HERO_AIMODE_Request(Attacking);
    }

    public void SetAutoFightState(AutoFightEnum state) => Turn(state)?.EnterState();

    public void SetAutoFightState(AutoFightEnum state, GGoodsPack goodsPack) => Turn(state)?.EnterState(goodsPack);

    public void SetAutoFightState(AutoFightEnum state, GSprite enemy) => Turn(state)?.EnterState(enemy);

    /// <summary>A step of the automatic fight. Looking around takes no time, only what is found does.</summary>
    public void UpdateState()
    {
        if (!CanFightByItself())
            return;
        if (mCurrentState == null) SetAutoFightState(AutoFightEnum.AutoFightReady);
        for (var looks = 0; looks < MostLooks && mCurrentState is { } state; looks++)
        {
            state.Update();
            if (state is not (SeekGoodsPackState or SeekEnemyState) || mCurrentState is not (SeekEnemyState or AttackEnemyState))
                return;
        }
    }

    /// <summary>Whether somebody is near enough to the place where the fight began.</summary>
    public static bool IsInGuaJiRange(GSprite? sprite) => sprite != null && IsInFightRange(sprite.Coordinate);

    private static bool IsInFightRange(Point place) => Global.Data.AutoFightData is { } settings
        && (int)Global.GetTwoPointDistance(CellOf(place), CellOf(settings.FightPoint)) <= settings.GetFightRadius();

    /// <summary>Others who may be fought and stand close to an enemy.</summary>
    public List<GSprite> GetNumbersInEnemyRange(GSprite? enemy) => enemy == null ? [] : [.. ObjectsManager.SpriteList.Values.Where(sprite => sprite != enemy
        && Math.Abs(enemy.cx - sprite.cx) <= Crowd && Math.Abs(enemy.cy - sprite.cy) <= Crowd && sprite is { IsDeath: false, VLife: > 0 } && !InSafeRegion(sprite)
        && (sprite.SpriteType == GSpriteTypes.JunQi || sprite.SpriteType == GSpriteTypes.Other && Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang
            || sprite.SpriteType == GSpriteTypes.Monster && IsWild(sprite, false) && sprite.MonsterType is not (MonsterTypes.CityGuard or MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb))
        && CanAttackTargetByOption(true, sprite, null))];

    public bool IsUseRangeMagic(GSprite? enemy) => GetNumbersInEnemyRange(enemy).Count > 0;

    /// <summary>Ten times a second, however often it is called.</summary>
    private void FightByItself()
    {
        if (GameTime.Time < _nextStep)
            return;
        _nextStep = GameTime.Time + StepSpan;
        if (Global.IsAutoFighting() && Leader is { VLife: > 0 }) PlayZone.SVProcessLifeMagicCheckToYaoShui_Proxy();
        UpdateState();
        AutoUseLieHuoSkill();
        ProcessStandTime();
    }

    private bool CanFightByItself()
    {
        if (!EnableChangMap || !Global.IsAutoFighting() || Leader is not { } leader)
            return false;
        if (leader.VLife <= 0 || Global.IsDongJieSprite(leader))
        {
            mCurrentState = null;
            return false;
        }
        // A revival or another map brings another leader.
        if (_fighter != leader) InitAutoFight();
        return true;
    }

    /// <summary>Makes all states for the present leader.</summary>
    public void InitAutoFight()
    {
        if (Leader is not { } leader)
            return;
        (_fighter, mCurrentState) = (leader, null);
        mAutoFightDic[AutoFightEnum.AutoFightReady] = new AutoFightReadyState(leader);
        mAutoFightDic[AutoFightEnum.SeekGoodsPack] = new SeekGoodsPackState(leader);
        mAutoFightDic[AutoFightEnum.PickupGoodsPack] = new PickupGoodsPackState(leader);
        mAutoFightDic[AutoFightEnum.SeekEnemy] = new SeekEnemyState(leader);
        mAutoFightDic[AutoFightEnum.AttackEnemy] = new AttackEnemyState(leader);
    }

    private AutoFightBaseState? Turn(AutoFightEnum state) => mCurrentState = mAutoFightDic.GetValueOrDefault(state);
}
