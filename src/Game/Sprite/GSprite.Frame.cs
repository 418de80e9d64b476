using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What happens to it in each frame.</remarks>
public partial class GSprite
{
    /// <summary>Frames from one look at the ground to the next, or at who stands in his place.</summary>
    private const int GroundFrames = 10;

    /// <summary>A body turns by this share of what is left in each second, and the last degree at once.</summary>
    private const float Turning = 15, LastDegree = 1;

    public void OnFrameRender()
    {
        EndFlash();
        EndFight();
        if (SharesSplendour && !HidesEffects) ShareSplendour();
        StatusEffects.Update();
        if (MonsterType == MonsterTypes.CaiJi) Glint();
        AnimationController?.Update();
        NpcStateMgr?.Update();
        ChangeBodyAnimationController?.Update();
        PetAimStateController?.Update();
        if (Action != GActions.Death) Turn();
        GoOnCarried();
        if (IsMonster && Action == GActions.Walk) Tread();
        KeepPace();
        if (SpriteType == GSpriteTypes.Leader) StepAside();
        var passed = (int)VrelTime.DeltaMills();
        if (MovingSpeedMills > 0) DecMovingSpeedMills(passed);
        // What is over by the server's clock, or was left behind, holds nobody any more.
        DecDongJieAndFaint(IsRooted ? passed : int.MaxValue);
        if (IsMonster && Action == GActions.Death) ForceToQuickFall();
        if (ProcessDead())
            return;
        if (GameTime.Frame % GroundFrames != 0)
            return;
        if (SpriteType == GSpriteTypes.NPC) ForceToGround();
        else if (SpriteType == GSpriteTypes.Other) Global.Data.GameScene?.MakeRoom(this);
    }

    /// <summary>What grows glints while something comes of it.</summary>
    private void Glint()
    {
        if (BodyObject.OrNull()?.GetComponentInChildren<Skeleton>() is { Rig: { } rig } bones) bones.Hidden = ArrivalAction.HasNoEffect(this) ? Array.IndexOf(rig.Names, "Glint") : -1;
    }

    /// <summary>Tells the map's grid on which cell it is.</summary>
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

    /// <summary>A changed speed lasts so long.</summary>
    public void DecMovingSpeedMills(int mills)
    {
        MovingSpeedMills -= mills;
        if (MovingSpeedMills < 1) (MovingSpeedMills, MoveSpeed) = (0, 1);
    }

    /// <summary>Frost thaws.</summary>
    public void DecDongJieAndFaint(int mills)
    {
        if (Record is not { DongJieStart: > 0 } role)
            return;
        role.DongJieMills -= mills;
        if (role.DongJieMills < 1) (role.DongJieStart, role.DongJieMills) = (0, 0);
    }

    /// <summary>Wings and shining weapons of other players: those who lose their place make room, and others come forward.</summary>
    private void ShareSplendour()
    {
        if (!WeaponEffVisiblity) ShowOtherRoleWeaponEffect();
        else if (GScene.VisibleOtherWeaponEff > QdQualityManager.MaxVisibleWeaponEff) HideOtherRoleWeaponEffect();
        if (!WingVisiblity) ShowWings();
        else if (GScene.VisibleOtherWings > QdQualityManager.MaxVisibleWings) HideWings();
    }

    /// <summary>A monster that rushes turns to its next aim when it is there.</summary>
    private void Turn()
    {
        if (!LockSpriteChangeAction || !IsDisplaced) TurnTo(Rotation);
    }

    /// <summary>Its body goes on turning there, once a frame.</summary>
    internal void TurnTo(Quaternion aim)
    {
        if (CurrTrans is { } place && place.Rotation != aim)
            place.Rotation = Angles.Between(place.Rotation, aim) > LastDegree ? Quaternion.Slerp(place.Rotation, aim, Math.Min(1, GameTime.Delta * Turning)) : aim;
    }

    /// <summary>Its feet keep to the ground: <see cref="Move3D"/> asks for it every half metre, and a bank is a step high by then.</summary>
    private void Tread()
    {
        if (CurrTrans is { } place && place.Position is var at && GetGroundPos(at.X, at.Z, SkyHeight) is var ground && ground != Vector3.Zero) place.Position = ground;
    }

    /// <summary>Villagers may be there before the ground is.</summary>
    public void ForceToGround()
    {
        if (CurrTrans is not { } place || place.Position is var at && (at.X, at.Y) == (_tempX, _tempY) || GetGroundPos(at.X, at.Z, SkyHeight) is var ground
            && ground == Vector3.Zero)
            return;
        place.Position = ground;
        _tempX = ground.X;
        _tempY = ground.Y;
    }
}
