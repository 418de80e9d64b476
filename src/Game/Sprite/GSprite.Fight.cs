namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its life, and what it does to others.</remarks>
public partial class GSprite
{
    private const int LeavesFight = 1017, EntersFight = 1018;

    /// <summary>Milliseconds from one blow to the next of somebody who steps out of what glows in between.</summary>
    private const int BetweenBlows = 5000;

    private long _fightState = -1, _lastInjured;

    public event SpriteChangeActionEventHandler? SpriteInjureAction;

    public double VLife { get; set; }
    public double VLifeMax { get; set; }
    public int Hudun { get; set; }
    public int HudunMax { get; set; }
    public long NextHudunFullTick;

    /// <summary>A second bar of life.</summary>
    public double FHVLife { get; set; }

    public double FHVLifeMax { get; set; }
    public int VPK { get; set; }

    /// <summary>The skill it casts, -1 for none.</summary>
    public int CurrentMagic { get; set; } = -1;

    /// <summary>The skill whose cast is not over yet; 0 for none.</summary>
    public int MagicID => Action == GActions.Magic ? CurrentMagic : 0;

    public GSkillMoveType SkillMoveType;

    /// <summary>Which blow of a row it strikes.</summary>
    public int AttackNum = 1;

    /// <summary>Another blow was asked for before this one was over.</summary>
    public bool WaitToContinueAttack;

    public bool CurrentAttackFinished = true;

    public int TargetType;
    public Point EnemyTarget { get; set; }

    /// <summary>Whom its last blow was for, friend or foe.</summary>
    public GSprite? AttackingSprite { get; set; }

    /// <summary>Whom another player fights. Nobody tells that he has let somebody go: he strikes him no more.</summary>
    public GSprite? Opponent => AttackingSprite is { VLife: > 0 } struck && Global.GetCorrectLocalTime() - LastAttackTicks < BetweenBlows ? struck : null;

    public GSprite? CurrentTarget;

    public long LastAttackTicks;

    /// <summary>Above 0 in a fight.</summary>
    public long FightState
    {
        get => _fightState;
        set
        {
            if (value == _fightState)
                return;
            _fightState = value;
            if (value < 1 && Action == GActions.Stand) ChangeAction(GActions.Stand);
            if (SpriteType == GSpriteTypes.Leader) Super.HintMainText(value > 0 ? EntersFight : LeavesFight);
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
