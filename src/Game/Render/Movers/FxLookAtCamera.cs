using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Part of an effect that shows its face to the camera, in a window to the one that shows the window's model.</summary>
public class FxLookAtCamera : ManualUpdateBehaviour
{
    /// <summary>The camera stands in the same tree.</summary>
    public bool local;

    public Transform? mCamTrans;

    /// <summary>Keeps the camera that the template gave it.</summary>
    public bool DragLockCamera;

    public override void ManualLateUpdate()
    {
        // Each land has a camera of its own, and the effect may go on in the next one.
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
