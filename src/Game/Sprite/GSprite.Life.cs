using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its time on the map, from start to end.</remarks>
public partial class GSprite
{
    /// <summary>Degrees that a body turns in a second.</summary>
    private const float TurningSpeed = 720;

    private bool _started;

    /// <summary>It is on the map no more: what still comes for it goes back.</summary>
    public bool mDestroyed { get; private set; }

    public void Start()
    {
        if (_started)
            return;
        _started = InitStatus = true;
        switch (SpriteType)
        {
            case GSpriteTypes.Monster:
                LoadMonsterRoot();
                break;
            case GSpriteTypes.NPC:
                ComposeNPC();
                break;
            default:
                LoadRoleRoot();
                LoadRoleRes();
                break;
        }
        RenderManager.AddObject(this);
    }

    /// <summary>Gives back what it shows; it is on the map no more.</summary>
    public void Destroy()
    {
        if (mDestroyed)
            return;
        mDestroyed = true;
        Global.CurrentMapData?._MapGrid?.RemoveObject(this);
        RenderManager.RemoveObject(this);
        SetLockDecoVisible(0, false);
        ReleaseOutfit();
        LeaveBody();
        mManagedBody.OrNull()?.Release();
        if (mRoleRoot != null) ReleaseRoot(mRoleRoot);
        (mRoleRoot, mManagedBody, BodyObject, AnimatorComponent) = (null, null, null, null);
        SetThe3DGameObjectValue(null);
    }

    public void OnFrameRender()
    {
        WatchAction();
        ProcessDead();
        if (CurrTrans is not { } place)
            return;
        var angle = Angles.Between(place.Rotation, Rotation);
        if (angle > 0.1f) place.Rotation = Quaternion.Slerp(place.Rotation, Rotation, Math.Min(1, TurningSpeed * GameTime.Delta / angle));
    }

    /// <summary>Tells the map's grid on which cell it is.</summary>
    public void MoveOnGrid()
    {
        var (x, y) = (Global.CentiMeter2Grid(cx), Global.CentiMeter2Grid(cy));
        if ((x, y) == (OldGridX, OldGridY))
            return;
        (OldGridX, OldGridY) = (x, y);
        Global.CurrentMapData?._MapGrid?.MoveObject(x, y, this);
    }

    public bool ShowObject() => Switch(true);

    public bool HideObject() => Switch(false);

    private bool Switch(bool on)
    {
        The3DGameObject.OrNull()?.SetActive(on);
        return true;
    }
}
