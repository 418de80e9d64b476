namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The sprite's life, and its combat.</remarks>
public partial class GSprite
{
    /// <summary>Ids of the hints at the end and the beginning of combat. Their texts are empty, because an icon in the player's unit frame
    /// shows combat as well. The buff with this icon has the second id.</summary>
    private const int CombatEndText = 1017, CombatStartText = 1018;

    /// <summary>In ms: a target counts as opponent for this long after the last attack. In this time the attacker can step out of a
    /// telegraph.</summary>
    private const int OpponentTimeout = 5000;

    private long _fightState = -1, _lastInjured;

    /// <summary>Game time at which combat ends; 0 without combat, or if the server has set the state.</summary>
    private double _combatEnd;

    public event SpriteChangeActionEventHandler? SpriteInjureAction;

    public double VLife { get; set; }
    public double VLifeMax { get; set; }
    public int Hudun { get; set; }
    public int HudunMax { get; set; }
    public long NextHudunFullTick;

    /// <summary>Whether the sprite is alive and has lost life or shield.</summary>
    internal bool IsWounded => VLife > 0 && (VLife < VLifeMax || Hudun < HudunMax);

    /// <summary>A second life bar.</summary>
    public double FHVLife { get; set; }

    public double FHVLifeMax { get; set; }
    public int VPK { get; set; }

    /// <summary>The skill that the sprite casts, -1 if none.</summary>
    public int CurrentMagic { get; set; } = -1;

    /// <summary>The skill that is being cast, or 0.</summary>
    public int MagicID => Action == GActions.Magic ? CurrentMagic : 0;

    public GSkillMoveType SkillMoveType;

    /// <summary>Number of the current attack in its combo.</summary>
    public int AttackNum = 1;

    /// <summary>Whether another attack was requested before the current one was over.</summary>
    public bool WaitToContinueAttack;

    public bool CurrentAttackFinished = true;

    public int TargetType;
    public Point EnemyTarget { get; set; }

    /// <summary>The target of the last attack or cast, friend or enemy.</summary>
    public GSprite? AttackingSprite { get; set; }

    /// <summary>The living target that this sprite is fighting; null if its last attack was some seconds ago.</summary>
    public GSprite? Opponent => AttackingSprite is { VLife: > 0 } attacked
        && Global.GetCorrectLocalTime() - LastAttackTicks < OpponentTimeout ? attacked : null;

    public GSprite? CurrentTarget;

    public long LastAttackTicks;

    /// <summary>Above 0 in combat. Then the sprite stands on guard, and does not mount by itself.</summary>
    public long FightState
    {
        get => _fightState;
        set
        {
            if (value == _fightState)
                return;
            _fightState = value;
            if (Action == GActions.Stand) ChangeAction(GActions.Stand);
            if (SpriteType != GSpriteTypes.Leader)
                return;
            if (value > 0) UIGlobal.StopHorseTimeTic();
            Super.HintMainText(value > 0 ? CombatStartText : CombatEndText);
        }
    }

    /// <summary>Begins or prolongs the combat of a player's sprite, because it has dealt or taken damage.</summary>
    internal void EnterCombat()
    {
        if (!IsPlayer)
            return;
        var now = Global.GetCorrectLocalTime();
        var seconds = (int)ConfigSystemParam.GetSystemParamIntByName("TurnZhanDou");
        _combatEnd = GameTime.Time + seconds;
        if (FightState < 1) FightState = now;
        if (!IsLeader || Global.Data.roleData is not { } role)
            return;
        var buff = Global.GetBufferDataByID(CombatStartText, role);
        if (buff == null) (role.BufferDataList ??= []).Add(buff = new BufferData { BufferID = CombatStartText });
        buff.StartTime = now;
        buff.BufferSecs = seconds;
    }

    /// <summary>Shows that the sprite was hit. A monster that moves only plays a sound, because with the animation it would
    /// glide.</summary>
    internal void PlayHitReaction()
    {
        // A sprite that sits gets up, because other players see it stand from now on.
        if (Action is GActions.Zuoxia or GActions.Shuijiao) Action = GActions.Stand;
        if (VLife <= 0 || !IsCanPlayInjure(Action))
            return;
        if (StoryBoard.FindStoryBoard(RoleID) is not { NoAction: false }) Action = GActions.Injured;
        else if (IsMonster) PlayMonsterInjuredSound();
    }

    private void UpdateCombat()
    {
        if (_combatEnd > 0 && GameTime.Time > _combatEnd)
        {
            _combatEnd = 0;
            FightState = 0;
        }
    }

    public long LastInjuredTicks
    {
        get => _lastInjured;
        set
        {
            SpriteInjureAction?.Invoke(this, new SpriteChangeActionEventArgs());
            _lastInjured = value;
        }
    }
}
