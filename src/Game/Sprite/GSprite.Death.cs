using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How the sprite dies, and what happens to its body. Characters stay where they have died. All other sprites disappear after a
/// while.</remarks>
public partial class GSprite
{
    // In seconds: when the death of a character is reported, and when other sprites leave the map.
    private const double DeathNoticeDelay = 1, RemovalDelay = 3, GoblinRemovalDelay = 1;

    /// <summary>In m/s: a body that falls off the map begins with this speed upward.</summary>
    private const float InitialFallSpeed = 5;

    /// <summary>In cm: how far a straight path between two cells may lead into a blocked one.</summary>
    private const int CornerTolerance = 50;

    /// <summary>In seconds: how long the remains of a boss are already visible before its body disappears.</summary>
    private const float RemainsOverlap = 0.2f;

    /// <summary>Game time at which the dead sprite is on the ground; infinite while it is alive.</summary>
    private double _fallenAt = double.PositiveInfinity;

    private bool _isDeathNotified;

    private float _fallSpeed = InitialFallSpeed;

    /// <summary>Raised shortly after the sprite has died.</summary>
    public event EventHandler? SpriteDead;

    /// <summary>Whether the sprite has died and fallen to the ground.</summary>
    public bool IsDeath => GameTime.Time >= _fallenAt;

    /// <summary>Kills the sprite, whatever it was doing.</summary>
    public void ExternalDeath()
    {
        if (Action != GActions.Death) Action = GActions.Death;
        ProcessDead();
    }

    /// <summary>Reports the death of the sprite, and removes it after a while. Returns false if it is alive or still falling to the
    /// ground.</summary>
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

    /// <summary>Called when the sprite begins to die. A sprite without an animation is on the ground at once. So is the leader, because the
    /// player should not have to wait.</summary>
    private void OnDeathStarted()
    {
        _fallenAt = GameTime.Time + (IsLeader || MonsterType == MonsterTypes.GoldCopyMapGeBuLin ? 0
            : AnimationMgr.OrNull()?.ClipLength ?? AnimComponent.OrNull()?["Die"]?.Length ?? GetClipLength("Die"));
        StatusEffects.End(PoisonEffect);
        StatusEffects.End(StunEffect);
    }

    /// <summary>Revives the sprite where it lies. Listeners that were notified of its death have to undo their changes
    /// themselves.</summary>
    internal void Revive()
    {
        if (_action != GActions.Death)
            return;
        var wasNotified = _isDeathNotified;
        _fallenAt = double.PositiveInfinity;
        _isDeathNotified = false;
        _fallSpeed = InitialFallSpeed;
        _action = GActions.Stand;
        LastAction = GActions.Stand;
        UpdateFakeShadow();
        // No other state can follow death, so the sprite needs a new animation controller.
        if (AnimationController != null)
        {
            AnimationController.ExitState();
            AnimationController = new AnimationStateController(this);
        }
        else if (ChangeBodyAnimationController != null) ChangeBodyAnimationController = new ChangeBodyAnimationStateController(this);
        else ChangeAction(GActions.Death);
        // Load the guardian pet again. It was removed when its owner died.
        if (wasNotified && IsPlayer) LoadRoleRes();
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

    /// <summary>Lets a monster that died above an abyss fall off the map. A monster that has only cut a corner stays on the
    /// ground.</summary>
    public void ForceToQuickFall()
    {
        if (CurrTrans is not { } place || Global.CurrentMapData is not { } map
            || !Global.OnObstruction(Global.GetAPointIn4Direction(Coordinate, CornerTolerance, map.fixedObstruction, map.MapWidth,
            map.MapHeight, map.GridSizeX, map.GridSizeY), map))
            return;
        _fallSpeed -= DeathManaged.Gravity * GameTime.Delta;
        place.LocalPosition += Vector3.UnitY * (GameTime.Delta * _fallSpeed);
    }

    /// <summary>Leaves the body of a dead monster on the map when the sprite is removed. Some bosses leave remains in its place.</summary>
    private void LeaveBody()
    {
        if (!IsMonster || _action != GActions.Death || MonsterType == MonsterTypes.GoldCopyMapNewBomb)
            return;
        if (BodyObject.OrNull() is not { } body || ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID) is not { } row)
            return;
        var lieTime = (float)row.DeathPlayTime;
        var remains = ConfigBossYiLiu.GetBossYiLiuVOByBossID(ExtensionID);
        if (remains != null) DeathManaged.AddBody(FakeRoleID, lieTime - RemainsOverlap, Direction, CurrTrans?.Rotation);
        if (lieTime > 0)
            LeaveBody(body, lieTime, (float)row.DeathActionTime, remains == null && MonsterType != MonsterTypes.GoldCopyMapGeBuLin);
    }

    /// <summary>Lets the remains of a boss sink into the ground when the server removes them.</summary>
    internal void Sink()
    {
        if (FakeRoleType == FakeRoleTypes.DeadBody && !IsHidden && BodyObject.OrNull() is { } body)
            LeaveBody(body, MeshSize.Y / DeathManaged.speed, 0, sinks: true);
    }

    private void LeaveBody(SceneObject body, float lieTime, float restTime, bool sinks)
    {
        body.Transform.SetParent(null, keepWorld: true);
        DeathManaged.Add(body, _fallSpeed, lieTime, restTime, sinks, FakeRoleID);
        BodyObject = null;
        mManagedBody = null;
    }
}
