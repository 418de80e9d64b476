namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What the sprite is doing.</remarks>
public partial class GSprite
{
    internal const string SleepingTag = "0";

    // Effects of two special deaths: a goblin that escapes, and a bomb.
    private const int VanishEffect = 6014, ExplosionEffect = 6006;

    private GActions _action;

    /// <summary>Raised when the animation of an action has ended. The sprite may already be doing something else.</summary>
    public event SpriteChangeActionEventHandler? SpriteChangeAction;

    public GActions LastAction { get; set; }

    /// <summary>Server time in ms at which the current action of a character or pet began.</summary>
    public long LastActionTicks { get; private set; } = Global.GetCorrectLocalTime();

    /// <summary>While set, only death changes the action.</summary>
    public bool LockSpriteChangeAction { get; set; }

    /// <summary>Whether the sprite is an elite or a boss.</summary>
    public bool IsEliteOrBoss => MonsterType.IsEliteOrBoss();

    /// <summary>Whether the sprite counts as a boss, which the selection keys prefer to common monsters.</summary>
    public bool IsBossType => IsEliteOrBoss || MonsterType == MonsterTypes.JingJiChangRobot;

    /// <summary>The current action. A rooted sprite cannot walk, and a dead sprite does nothing else.</summary>
    public GActions Action
    {
        get => _action;
        set
        {
            if (LockSpriteChangeAction)
            {
                if (value != GActions.Death)
                    return;
            }
            else if (value is GActions.Walk or GActions.Run)
            {
                if (IsRooted)
                    return;
            }
            else if (value == GActions.Stand)
            {
                if (TagType == SleepingTag) value = GActions.Sleep;
                else LockDirection = false;
            }
            // The action that the sprite had when it came into sight is no longer shown.
            currAction = GActions.Stand;
            var before = _action;
            if (AnimationController != null) ActAsMonster(AnimationController, value);
            else if (ChangeBodyAnimationController != null) ActAsGiant(ChangeBodyAnimationController, value);
            else if (ActAsRole(value)) UseTunnel(TunnelIds.ActionSet);
            if ((_action == GActions.Death) == (before == GActions.Death))
                return;
            UpdateFakeShadow();
            if (_action == GActions.Death) OnDeathStarted();
        }
    }

    /// <summary>Whether a hit animation may interrupt this action.</summary>
    public static bool IsCanPlayInjure(GActions action) => action is GActions.Stand or GActions.Walk or GActions.Run or GActions.IdleStand;

    /// <summary>Lets a monster that was preparing its attack strike, because the server has reported its hit.</summary>
    public void CheckAttackAction()
    {
        if (IsMonster && Action == GActions.PreAttack) Action = GActions.Attack;
    }

    /// <summary>Returns the number of the current attack in its combo. An attack begins a new combo, with the number 1.</summary>
    public int GetAttackNum(int action)
    {
        if ((GActions)action != GActions.Attack)
            return AttackNum;
        if (!IsLeader) LastAttackTicks = Global.GetCorrectLocalTime();
        return AttackNum = 1;
    }

    /// <summary>Pets can only stand and walk.</summary>
    public void ChangePetAction(GActions action) =>
        PetAimStateController?.SetState(action is GActions.Walk or GActions.Run ? SpriteAnimState.Walk : SpriteAnimState.Stand);

    private void ActAsMonster(AnimationStateController body, GActions value)
    {
        if (_action == GActions.Death)
            return;
        LastAction = _action;
        _action = value;
        if (value == GActions.Death && MonsterType == MonsterTypes.GoldCopyMapGeBuLin && AttackerType == MonsterTypes.NoAttack)
        {
            AnimatorComponent.OrNull()?.Play("Dis");
            if (ConfigDecoration.GetDecorationVOByCode(VanishEffect) is { ResName.Length: > 0 } row)
                Load(new FxResLoaderData { assetName = row.ResName, parent = BodyObject.OrNull()?.Transform }, null);
            return;
        }
        body.SetState(value switch
        {
            GActions.Walk => SpriteAnimState.Walk,
            GActions.Attack => SpriteAnimState.Attack,
            GActions.Injured => SpriteAnimState.Injured,
            GActions.Death => SpriteAnimState.Death,
            GActions.ChuSheng => SpriteAnimState.Birth,
            GActions.Sleep => SpriteAnimState.Sleep,
            GActions.WakeUp => SpriteAnimState.WakeUp,
            GActions.MonsterStandUp => SpriteAnimState.StandUp,
            GActions.MonsterSitDown => SpriteAnimState.SitDown,
            _ => SpriteAnimState.Stand,
        });
    }

    private void ActAsGiant(ChangeBodyAnimationStateController body, GActions value)
    {
        if (_action == GActions.Death)
            return;
        LastAction = _action;
        _action = value;
        body.SetState(value switch
        {
            GActions.Stand => ChangeBodySpriteAnimState.Stand,
            GActions.Walk or GActions.Run => ChangeBodySpriteAnimState.Walk,
            GActions.Attack or GActions.Magic => ChangeBodySpriteAnimState.Attack,
            GActions.Injured => ChangeBodySpriteAnimState.Injured,
            GActions.Death => ChangeBodySpriteAnimState.Death,
            GActions.ChuSheng => ChangeBodySpriteAnimState.Birth,
            _ => Unknown(),
        });

        ChangeBodySpriteAnimState Unknown()
        {
            OBDebug.LogError($"Unhandled State {value}");
            return ChangeBodySpriteAnimState.Stand;
        }
    }

    /// <summary>Changes the action of a character, or of another sprite without an animation controller of its own. Returns whether to
    /// report the action to the scripts.</summary>
    private bool ActAsRole(GActions value)
    {
        if (IsLeader)
            Global.Data.StandBegainTick = value != GActions.Stand ? -1
                : LastAction == GActions.Stand && Global.Data.StandBegainTick != -1 ? Global.Data.StandBegainTick
                : Global.GetCorrectLocalTime();
        LastAction = _action;
        if (mHorseObject.Exists() && IsPlayer) UpdateMount(value);
        if (IsLeader && !mHorseObject.Exists()) UIGlobal.OnHorseTimeTic(value is GActions.Walk or GActions.Run, false);
        switch (SpriteType)
        {
            case GSpriteTypes.Pet:
                _action = value;
                LastActionTicks = Global.GetCorrectLocalTime();
                ChangePetAction(value);
                return true;
            case GSpriteTypes.Monster when MonsterType is MonsterTypes.GoldCopyMapNewBomb or MonsterTypes.GoldCopyMapBomb:
                if (value == GActions.Death && !Explode())
                    return false;
                ChangeAction(value);
                return false;
            case GSpriteTypes.Monster when value == GActions.Injured && !IsBossType:
                if (_action == GActions.Death)
                    return false;
                _action = value;
                ChangeAction(LastAction);
                return true;
            case GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.FakeRole or GSpriteTypes.Hero:
                return Begin(value);
            default:
                // All other sprites, such as NPCs and banners, can only die.
                if (value == GActions.Death) _action = value;
                return true;
        }
    }

    /// <summary>Starts an action of a character. Attacks and gestures may be repeated. A new attack waits for the previous one.</summary>
    private bool Begin(GActions value)
    {
        if (value == _action && value is not (GActions.Attack or GActions.Death or >= GActions.Wenhao and <= GActions.Tiaoxin))
        {
            if (IsLeader && value == GActions.PreAttack) ChangeAction(value);
            return true;
        }
        if (_action == GActions.Death || LastAction == GActions.Death)
            return false;
        if (value == GActions.Injured && (MagicID > 0 || mHorseObject.Exists() || AnimationMgr.OrNull() is { IsAttacking: true }))
            return false;
        if (value == GActions.Attack && _action == GActions.Attack && !CurrentAttackFinished)
        {
            WaitToContinueAttack = true;
            return false;
        }
        _action = value;
        LastActionTicks = Global.GetCorrectLocalTime();
        ChangeAction(LastAction);
        return true;
    }

    private bool Explode()
    {
        if (_action == GActions.Death)
            return false;
        _action = GActions.Death;
        if (CurrTrans is { } place && ConfigDecoration.GetDecorationVOByCode(ExplosionEffect) is { ResName.Length: > 0 } row)
            Load(new FxResLoaderData { assetName = row.ResName, localPosition = place.Position }, null);
        return true;
    }

    /// <summary>Tells the scripts about an event of this sprite.</summary>
    private void UseTunnel(int id)
    {
        if (TunnelManager.Instance.IsLinked(id)) TunnelManager.Instance.UseSingle(id, TunnelData.Make(RoleID));
    }
}
