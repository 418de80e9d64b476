using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Billboard: turns a part of an effect towards the camera.</summary>
public class FxLookAtCamera : ManualUpdateBehaviour
{
    /// <summary>Whether to use the camera in the same hierarchy, for effects on models in panels.</summary>
    public bool local;

    public Transform? mCamTrans;

    /// <summary>Whether to keep the camera that the template has set.</summary>
    public bool DragLockCamera;

    public override void ManualLateUpdate()
    {
        // Each map has its own camera, and the effect may survive a map change.
        if (!mCamTrans.Exists()) OnStarted();
        if (mCamTrans.Exists())
            Transform.Rotation = Angles.LookAlong(GetDirection(mCamTrans.Position - Transform.Position));
    }

    protected override void OnStarted()
    {
        if (!DragLockCamera || !mCamTrans.Exists())
            mCamTrans = (local ? Transform.Root.Host.GetComponentInChildren<Camera>() : UIGlobal.MainCamera)?.Transform;
    }

    protected virtual Vector3 GetDirection(Vector3 toCamera) => toCamera;
}
