namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What a character does on a mount, and how it dismounts.</remarks>
public partial class GSprite
{
    private const float StandingInfoHeight = 2.2f;

    /// <summary>Names of the rider's clips, for each occupation and sex.</summary>
    public static readonly Dictionary<string, string[]> RideHorseActionNames = [];

    /// <summary>What the mount does; <see cref="GActions.MaxAction"/> without a mount.</summary>
    public GActions mHorseAction = GActions.MaxAction;

    public static string GetHorseActionName(int occ, int sex, string name)
    {
        if (!RideHorseActionNames.TryGetValue(name, out var forms))
            RideHorseActionNames[name] = forms = [.. Enumerable.Range(0, 8).Select(form => (form % 2 == 0 ? "M_T_" : "W_T_") + name)];
        return forms[Math.Clamp(sex, 0, 1) + Math.Clamp(occ, 0, 3) * 2];
    }

    /// <summary>The rider's clip for the current action of his mount.</summary>
    private string RiderClip => mHorseAction == GActions.Stand ? roleRideStandActionName : roleRideRunActionName;

    /// <summary>Lets the mount and its rider stand or run.</summary>
    public void ChangeHorseAction(GActions actions)
    {
        if (!mHorseAnimator.Exists() || !mHorseObject.Exists())
        {
            mHorseAction = GActions.MaxAction;
            return;
        }
        if (actions == mHorseAction)
            return;
        mHorseAction = actions;
        mHorseAnimator.SetBool("Stand", actions == GActions.Stand);
        mHorseAnimator.SetBool("Run", actions == GActions.Run);
        AnimationMgr.OrNull()?.SetAnimatorState(RiderClip);
        WingAnimController.OrNull()?.PlayAnim(RiderClip, actions);
    }

    /// <summary>Dismounts the character.</summary>
    /// <param name="playAdmin">Whether to show the effect.</param>
    public void UnLoadHorse(bool playAdmin, bool GspriteDestory)
    {
        OnHorse = false;
        _horseLoader?.Stop();
        _horseLoader = null;
        var lastMountAction = mHorseAction;
        if (BodyObject.Exists() && mHorseObject.Exists())
        {
            IsShowAllWeapon(true);
            EngineUtils.AddChild(The3DGameObject.OrNull(), BodyObject, takeOldTransform: false);
            ManagedObject.RemoveObject(mHorseObject);
            if (playAdmin && UIGlobal.RideDecoration is [_, > 0 and var effect, ..]) UIGlobal.TaoZhuangLoadEffect(this, effect, true, true);
        }
        mHorseAnimator = null;
        mHorseObject = null;
        mHorseAction = GActions.MaxAction;
        if (!GspriteDestory && RoleInfoDisplayPostion != StandingInfoHeight)
        {
            RoleInfoDisplayPostion = StandingInfoHeight;
            RoleInfoUpdated = true;
        }
        if (mVisibleHorse)
        {
            mVisibleHorse = false;
            GScene.VisibleHorseCount--;
        }
        PlaceGuardian();
        if (IsLeader && GetPlayerCameraCS() is { } camera)
        {
            camera.yOffset = camera.firstYOffset;
            camera.maxZoomDist = camera.firstMaxZoomDist;
        }
        // Show the current action on foot, because the mount no longer moves the character.
        if (!GspriteDestory && lastMountAction != GActions.MaxAction) ChangeAction(lastMountAction);
    }

    /// <summary>Lets the mount walk with its rider. A hit does not end the ride, but every other action does.</summary>
    private void UpdateMount(GActions value)
    {
        if (value is GActions.Walk or GActions.Run) ChangeHorseAction(GActions.Run);
        else if (value == GActions.Stand) ChangeHorseAction(GActions.Stand);
        else if (value != GActions.Injured) UnLoadHorse(playAdmin: true, GspriteDestory: false);
    }
}
