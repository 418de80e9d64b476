namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What it is doing. Whoever moves its body decides how that looks.</remarks>
public partial class GSprite
{
    // Calls to the scripts, each with the number of the being.
    private const int ActionSetTunnel = 20000001, ActionShownTunnel = 20000002, TransmissionEndedTunnel = 10002;

    internal const string SleepingTag = "0";

    // Effects of two deaths: a goblin that gets away, a bomb.
    private const int VanishEffect = 6014, ExplosionEffect = 6006;

    private GActions _action;

    /// <summary>Something that is done once is over. It stands or walks on already.</summary>
    public event SpriteChangeActionEventHandler? SpriteChangeAction;

    public GActions LastAction { get; set; }

    /// <summary>When it began the last one, on the server's clock.</summary>
    public long LastActionTicks { get; private set; } = Global.GetCorrectLocalTime();

    /// <summary>Only death can change it.</summary>
    public bool LockSpriteChangeAction { get; set; }

    /// <summary>Whether the sprite is an elite or a boss.</summary>
    public bool IsEliteOrBoss => MonsterType.IsEliteOrBoss();

    /// <summary>Whether the sprite counts as a boss: hits do not interrupt it, and it is selected before others.</summary>
    public bool IsBossType => IsEliteOrBoss || MonsterType == MonsterTypes.JingJiChangRobot;

    /// <summary>Who is held to its place does not walk, and who is dead does nothing more.</summary>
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
            // Whoever has got up before his body came is not seen to sit.
            currAction = GActions.Stand;
            var before = _action;
            if (AnimationController != null) ActAsMonster(AnimationController, value);
            else if (ChangeBodyAnimationController != null) ActAsGiant(ChangeBodyAnimationController, value);
            else if (ActAsRole(value)) UseTunnel(ActionSetTunnel);
            if ((_action == GActions.Death) == (before == GActions.Death))
                return;
            UpdateFakeShadow();
            if (_action == GActions.Death) OnDeathStarted();
        }
    }

    /// <summary>Whether a wound shows: not while it does something else.</summary>
    public static bool IsCanPlayInjure(GActions action) => action is GActions.Stand or GActions.Walk or GActions.Run or GActions.IdleStand;

    /// <summary>The attacker of a monster that is about to strike has struck.</summary>
    public void CheckAttackAction()
    {
        if (IsMonster && Action == GActions.PreAttack) Action = GActions.Attack;
    }

    /// <summary>The number of the blow that begins, in a row of blows.</summary>
    public int GetAttackNum(int action)
    {
        if ((GActions)action != GActions.Attack)
            return AttackNum;
        if (!IsLeader) LastAttackTicks = Global.GetCorrectLocalTime();
        return AttackNum = 1;
    }

    /// <summary>Pets stand or walk, whatever they are told.</summary>
    public void ChangePetAction(GActions action) => PetAimStateController?.SetState(action is GActions.Walk or GActions.Run ? SpriteAnimState.Walk : SpriteAnimState.Stand);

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

    /// <summary>Roles, and all who have no body of another kind. False when it goes on with what it did.</summary>
    private bool ActAsRole(GActions value)
    {
        if (IsLeader)
            Global.Data.StandBegainTick = value != GActions.Stand ? -1
                : LastAction == GActions.Stand && Global.Data.StandBegainTick != -1 ? Global.Data.StandBegainTick : Global.GetCorrectLocalTime();
        LastAction = _action;
        if (mHorseObject.Exists() && IsPlayer) UpdateMount(value);
        if (IsLeader && !mHorseObject.Exists()) UIGlobal.OnHorseTimeTic(value is GActions.Walk or GActions.Run, false);
        switch (SpriteType)
        {
            case GSpriteTypes.Pet:
                (_action, LastActionTicks) = (value, Global.GetCorrectLocalTime());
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
                // Banners and carts do nothing but fall.
                if (value == GActions.Death) _action = value;
                return true;
        }
    }

    /// <summary>A role begins something. A blow or a greeting begins anew each time; a blow waits for the one before it.</summary>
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
        (_action, LastActionTicks) = (value, Global.GetCorrectLocalTime());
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

    private void UseTunnel(int tunnel)
    {
        if (TunnelManager.Instance.IsLinked(tunnel)) TunnelManager.Instance.UseSingle(tunnel, TunnelData.Make(RoleID));
    }
}
