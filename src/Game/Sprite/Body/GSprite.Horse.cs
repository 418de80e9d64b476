using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The mount of a character.</remarks>
public partial class GSprite
{
    private HorseResLoader? _horseLoader;

    /// <summary>Whether the rider needs his hands, so that his weapons are hidden.</summary>
    private bool HidesWeaponsOnHorse => ConfigHorse.GetRideWayVObyGoodsID((int)(Record?.HorseDbID ?? 0)) is { HideWeapon: 1 };

    /// <summary>Mounts the character, if it uses a mount and the map allows this.</summary>
    /// <param name="playAdmin">Whether to show the effect.</param>
    /// <param name="force">Whether to mount a hidden character as well.</param>
    public void LoadHorseResource(bool playAdmin, bool force)
    {
        if (!BodyObject.Exists())
            return;
        UnLoadHorse(playAdmin, GspriteDestory: false);
        if (ConfigSettings.GetSettingMapVOByCode(Global.Data.roleData?.MapCode ?? 0) is { IsRide: 0 }
            || Record is not { HorseDbID: >= 1 } role)
            return;
        if (SpriteType == GSpriteTypes.Other && !OtherRoleVisiable && !force)
            return;
        if (SpriteType == GSpriteTypes.Leader && Action is not (GActions.Stand or GActions.Walk or GActions.Run))
        {
            GameInstance.Game.SpriteHorse(HorseCmds.Off);
            return;
        }
        OnHorse = true;
        var data = new HorseLoadData
        {
            horseGoodsData = new GoodsData { GoodsID = (int)role.HorseDbID, Forge_level = 1 },
            leader = BodyObject,
            roleOcc = Occupation,
            roleSex = RoleSex,
            playAdmin = playAdmin,
        };
        if (SpriteType == GSpriteTypes.Other)
        {
            mVisibleHorse = GScene.VisibleHorseCount < QdQualityManager.MaxVisibleWings;
            data.fakeHorse = !mVisibleHorse;
            if (mVisibleHorse) GScene.VisibleHorseCount++;
        }
        _horseLoader = new HorseResLoader(data, OnHorseLoadCompleted);
    }

    public void OnHorseLoadCompleted(HorseLoadData data, SceneObject? mount)
    {
        if (mount == null)
        {
            if (_horseLoader is { } failed) RetryLater(() =>
            {
                if (_horseLoader == failed) _horseLoader = new HorseResLoader(data, OnHorseLoadCompleted);
            });
            return;
        }
        var isOutdated = mHorseObject.Exists() || data.leader != BodyObject || VLife <= 0 || !OnHorse;
        if (isOutdated || !data.leader.Exists() || EngineUtils.FindGameObjectByName(mount, data.guadian) is not { } saddle)
        {
            ManagedObject.RemoveObject(mount);
            return;
        }
        if (data.playAdmin && UIGlobal.RideDecoration is [not 0 and var effect, ..]) UIGlobal.TaoZhuangLoadEffect(this, effect, true, true);
        AttachPart(mount, The3DGameObject!, keepsTransform: false);
        AttachPart(data.leader, saddle, keepsTransform: false);
        // The rider does not grow with an enlarged mount.
        if (mount.Transform.ChildCount > 0) data.leader.Transform.LocalScale = Vector3.One / mount.Transform.GetChild(0).LocalScale;
        mHorseObject = mount;
        mHorseAnimator = mount.GetComponentInChildren<Animator>();
        ApplyRideSettings(data.horseGoodsData!.GoodsID);
        ChangeHorseAction(Action is GActions.Walk or GActions.Run ? GActions.Run : GActions.Stand);
        // Without the effect the character was already riding, so it does not stand in the saddle first.
        if (!data.playAdmin) AnimationMgr.OrNull()?.SetPose(RiderClip);
        PlayRunSound();
        PlaceGuardian();
    }

    /// <summary>Returns the camera that follows the leader, or null.</summary>
    public PlayerCamera? GetPlayerCameraCS() =>
        ScenePlayerCamera = ScenePlayerCamera.OrNull() ?? SceneObject.Find("scene")?.GetComponent<PlayerCamera>()
        ?? Global.MainCamera.OrNull()?.Host.GetComponentInParent<PlayerCamera>();

    public PlayerCamera? ScenePlayerCamera { get; private set; }

    /// <summary>Applies the settings of the mount: the animations of the rider, the height of his name, his weapons and the
    /// camera.</summary>
    private void ApplyRideSettings(int mount)
    {
        if (ConfigHorse.GetRideWayVObyGoodsID(mount) is not { } row)
            return;
        RoleInfoDisplayPostion = row.RoleInfoPosition;
        RoleInfoUpdated = true;
        roleRideRunActionName = GetHorseActionName(Occupation, RoleSex, row.RideRun);
        roleRideStandActionName = GetHorseActionName(Occupation, RoleSex, row.RideStand);
        if (row.HideWeapon == 1)
            foreach (var weapon in WeaponList ?? []) EngineUtils.SetActive(weapon, false);
        if (SpriteType != GSpriteTypes.Leader || row is { yOffset: <= 0, maxZoomDist: <= 0 } || GetPlayerCameraCS() is not { } camera)
            return;
        if (row.yOffset > 0) camera.yOffset = row.yOffset;
        if (row.maxZoomDist > 0) camera.maxZoomDist = row.maxZoomDist;
    }
}
