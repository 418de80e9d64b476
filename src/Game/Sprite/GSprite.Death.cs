using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How it dies, and what becomes of its body. Roles stay where they fell; all others go after a while.</remarks>
public partial class GSprite
{
    // Seconds after which the death of a role is told, and after which others leave the map.
    private const double DeathNoticeDelay = 1, RemovalDelay = 3, GoblinRemovalDelay = 1;

    /// <summary>Metres a second at which a body starts that falls out of the world: up first.</summary>
    private const float InitialFallSpeed = 5;

    /// <summary>Centimetres by which a straight way from cell to cell may lead into one that is blocked.</summary>
    private const int CornerTolerance = 50;

    /// <summary>Seconds by which what a great monster leaves is there before its body goes.</summary>
    private const float RemainsOverlap = 0.2f;

    /// <summary>When it has fallen; never, as long as it lives.</summary>
    private double _fallenAt = double.PositiveInfinity;

    private bool _isDeathNotified;

    private float _fallSpeed = InitialFallSpeed;

    /// <summary>It has died, a moment ago.</summary>
    public event EventHandler? SpriteDead;

    /// <summary>Whether the sprite has died and fallen to the ground.</summary>
    public bool IsDeath => GameTime.Time >= _fallenAt;

    /// <summary>Kills the sprite, whatever it was doing.</summary>
    public void ExternalDeath()
    {
        if (Action != GActions.Death) Action = GActions.Death;
        ProcessDead();
    }

    /// <summary>True for the dead.</summary>
    public bool ProcessDead()
    {
        if (!IsDeath)
            return false;
        var elapsed = GameTime.Time - _fallenAt;
        if (SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.FakeRole)
        {
            if (_isDeathNotified || elapsed < DeathNoticeDelay)
                return true;
            _isDeathNotified = true;
            NotifyDeath();
        }
        else if (elapsed >= FindRemovalDelay())
        {
            NotifyDeath();
            Global.RemoveObject(this, true);
        }
        return true;
    }

    /// <summary>It has begun to die. Whoever has no body to fall with lies at once, and the player need not wait for his own.</summary>
    private void OnDeathStarted()
    {
        _fallenAt = GameTime.Time + (IsLeader || MonsterType == MonsterTypes.GoldCopyMapGeBuLin ? 0
            : AnimationMgr.OrNull()?.ClipLength ?? AnimComponent.OrNull()?["Die"]?.Length ?? GetClipLength("Die"));
        StatusEffects.End(PoisonEffect);
        StatusEffects.End(StunEffect);
    }

    /// <summary>Revives the sprite where it lies. Those who were told of its death have to undo their changes themselves.</summary>
    internal void Revive()
    {
        if (_action != GActions.Death)
            return;
        var isTold = _isDeathNotified;
        _fallenAt = double.PositiveInfinity;
        _isDeathNotified = false;
        _fallSpeed = InitialFallSpeed;
        _action = GActions.Stand;
        LastAction = GActions.Stand;
        UpdateFakeShadow();
        // Death is the last thing that those do who move its body.
        if (AnimationController != null)
        {
            AnimationController.ExitState();
            AnimationController = new AnimationStateController(this);
        }
        else if (ChangeBodyAnimationController != null) ChangeBodyAnimationController = new ChangeBodyAnimationStateController(this);
        else ChangeAction(GActions.Death);
        // Its companion has gone.
        if (isTold && IsPlayer) LoadRoleRes();
    }

    private void NotifyDeath()
    {
        if (SpriteDead == null)
            return;
        VLife = 0;
        SpriteDead(this, EventArgs.Empty);
    }

    private double FindRemovalDelay() => (MonsterType, AttackerType) switch
    {
        (MonsterTypes.GoldCopyMapBomb, _) => 0,
        (MonsterTypes.GoldCopyMapGeBuLin, MonsterTypes.GoldCopyMapBomb) => RemovalDelay,
        (MonsterTypes.GoldCopyMapGeBuLin, MonsterTypes.Normal) => GoblinRemovalDelay,
        (MonsterTypes.GoldCopyMapGeBuLin, _) => 0,
        _ => RemovalDelay,
    };

    /// <summary>A monster killed over an abyss leaps, and drops out of the world. Whoever only cut a corner on his way has ground beside him, and lies there.</summary>
    public void ForceToQuickFall()
    {
        if (CurrTrans is not { } place || Global.CurrentMapData is not { } map
            || !Global.OnObstruction(Global.GetAPointIn4Direction(Coordinate, CornerTolerance, map.fixedObstruction, map.MapWidth, map.MapHeight, map.GridSizeX, map.GridSizeY), map))
            return;
        _fallSpeed -= DeathManaged.Gravity * GameTime.Delta;
        place.LocalPosition += Vector3.UnitY * (GameTime.Delta * _fallSpeed);
    }

    /// <summary>The body of a dead monster lies on after it is gone from the map. A great one leaves something else there.</summary>
    private void LeaveBody()
    {
        if (!IsMonster || _action != GActions.Death || MonsterType == MonsterTypes.GoldCopyMapNewBomb)
            return;
        if (BodyObject.OrNull() is not { } body || ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID) is not { } row)
            return;
        var lies = (float)row.DeathPlayTime;
        var remains = ConfigBossYiLiu.GetBossYiLiuVOByBossID(ExtensionID);
        if (remains != null) DeathManaged.AddBody(FakeRoleID, lies - RemainsOverlap, Direction, CurrTrans?.Rotation);
        if (lies > 0) LeaveBody(body, lies, (float)row.DeathActionTime, remains == null && MonsterType != MonsterTypes.GoldCopyMapGeBuLin);
    }

    /// <summary>What is left of a great monster has been searched, or has lain there long enough: it sinks like all the dead.</summary>
    internal void Sink()
    {
        if (FakeRoleType == FakeRoleTypes.DeadBody && !IsHidden && BodyObject.OrNull() is { } body) LeaveBody(body, MeshSize.Y / DeathManaged.speed, 0, sinks: true);
    }

    private void LeaveBody(SceneObject body, float lies, float restsFor, bool sinks)
    {
        body.Transform.SetParent(null, keepWorld: true);
        DeathManaged.Add(body, _fallSpeed, lies, restsFor, sinks, FakeRoleID);
        BodyObject = null;
        mManagedBody = null;
    }
}
