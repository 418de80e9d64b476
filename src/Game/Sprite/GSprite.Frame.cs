using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What happens in each frame.</remarks>
public partial class GSprite
{
    /// <summary>In frames: how often NPCs are put on the ground, and how often other players make room for each other.</summary>
    private const int SlowCheckInterval = 10;

    /// <summary>Share of the remaining turn that the body makes per second, and the angle in degrees up to which it turns at
    /// once.</summary>
    private const float TurnSpeed = 15, SnapAngle = 1;

    public void OnFrameRender()
    {
        EndFlash();
        UpdateCombat();
        if (HasEffectLimit && !HidesEffects) UpdateLimitedEffects();
        StatusEffects.Update();
        if (MonsterType == MonsterTypes.CaiJi) UpdateGlint();
        AnimationController?.Update();
        NpcStateMgr?.Update();
        ChangeBodyAnimationController?.Update();
        PetAimStateController?.Update();
        if (Action != GActions.Death) UpdateBodyRotation();
        UpdateDisplacement();
        if (IsMonster && Action == GActions.Walk) StepOnGround();
        UpdateStepSpeed();
        if (SpriteType == GSpriteTypes.Leader) StepAside();
        var passed = (int)VrelTime.DeltaMills();
        if (MovingSpeedMills > 0) DecMovingSpeedMills(passed);
        // Frost ends at the latest when the sprite is no longer rooted by the server's clock.
        DecDongJieAndFaint(IsRooted ? passed : int.MaxValue);
        if (IsMonster && Action == GActions.Death) ForceToQuickFall();
        if (ProcessDead())
            return;
        if (GameTime.Frame % SlowCheckInterval != 0)
            return;
        if (SpriteType == GSpriteTypes.NPC) ForceToGround();
        else if (SpriteType == GSpriteTypes.Other) Global.Data.GameScene?.MakeRoom(this);
    }

    /// <summary>Lets a plant glint while gathering it has an effect.</summary>
    private void UpdateGlint()
    {
        if (BodyObject.OrNull()?.GetComponentInChildren<Skeleton>() is { Rig: { } rig } bones)
            bones.HiddenBone = ArrivalAction.HasNoEffect(this) ? Array.IndexOf(rig.Names, "Glint") : -1;
    }

    /// <summary>Updates the sprite's cell on the map grid.</summary>
    public void MoveOnGrid()
    {
        var x = Global.CentiMeter2Grid(cx);
        var y = Global.CentiMeter2Grid(cy);
        if ((x, y) == (OldGridX, OldGridY))
            return;
        OldGridX = x;
        OldGridY = y;
        Global.CurrentMapData?._MapGrid?.MoveObjectEx(x, y, this);
    }

    /// <summary>Reduces the remaining time of a changed speed.</summary>
    public void DecMovingSpeedMills(int milliseconds)
    {
        MovingSpeedMills -= milliseconds;
        if (MovingSpeedMills < 1)
        {
            MovingSpeedMills = 0;
            MoveSpeed = NormalMoveSpeed;
        }
    }

    /// <summary>Reduces the remaining time of frost.</summary>
    public void DecDongJieAndFaint(int milliseconds)
    {
        if (Record is not { DongJieStart: > 0 } role)
            return;
        role.DongJieMills -= milliseconds;
        if (role.DongJieMills < 1)
        {
            role.DongJieStart = 0;
            role.DongJieMills = 0;
        }
    }

    /// <summary>Shows wings and weapon effects of another player, or hides them if too many are visible.</summary>
    private void UpdateLimitedEffects()
    {
        if (!WeaponEffVisiblity) ShowOtherRoleWeaponEffect();
        else if (GScene.VisibleOtherWeaponEff > QdQualityManager.MaxVisibleWeaponEff) HideOtherRoleWeaponEffect();
        if (!WingVisiblity) ShowWings();
        else if (GScene.VisibleOtherWings > QdQualityManager.MaxVisibleWings) HideWings();
    }

    /// <summary>Turns the body, except while a monster charges.</summary>
    private void UpdateBodyRotation()
    {
        if (!LockSpriteChangeAction || !IsDisplaced) TurnTo(Rotation);
    }

    /// <summary>Turns the body a little towards a rotation. Called once per frame.</summary>
    internal void TurnTo(Quaternion aim)
    {
        if (CurrTrans is { } place && place.Rotation != aim)
            place.Rotation = Angles.Between(place.Rotation, aim) > SnapAngle
                ? Quaternion.Slerp(place.Rotation, aim, Math.Min(1, GameTime.Delta * TurnSpeed)) : aim;
    }

    /// <summary>Keeps a walking monster on the ground. <see cref="Move3D"/> measures the ground only every half metre, which is too coarse
    /// on a slope.</summary>
    private void StepOnGround()
    {
        if (CurrTrans is { } place && place.Position is var at && GetGroundPos(at.X, at.Z, SkyHeight) is var ground
            && ground != Vector3.Zero)
            place.Position = ground;
    }

    /// <summary>Puts an NPC on the ground, because it may have been created before the ground was loaded.</summary>
    public void ForceToGround()
    {
        if (CurrTrans is not { } place || place.Position is var at && (at.X, at.Y) == (_tempX, _tempY)
            || GetGroundPos(at.X, at.Z, SkyHeight) is var ground
            && ground == Vector3.Zero)
            return;
        place.Position = ground;
        _tempX = ground.X;
        _tempY = ground.Y;
    }
}
