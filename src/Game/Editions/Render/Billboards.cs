using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Turns its object to a camera, without one to the scene's.</summary>
public class LookAtCamera : Behaviour
{
    public Camera? cameraToLookAt;

    protected override void OnStarted()
    {
        if (Host.Layer == Layers.ByName("GUI"))
            cameraToLookAt = SceneObject.Find("Camera_HUDText")?.GetComponent<Camera>() ?? cameraToLookAt;
        cameraToLookAt = cameraToLookAt.OrNull() ?? UIGlobal.MainCamera;
    }

    /// <summary>After the camera has moved.</summary>
    protected override void OnLateUpdate()
    {
        if (!cameraToLookAt.Exists()) OnStarted();
        if (cameraToLookAt.Exists())
            Transform.Rotation = Angles.LookAlong(Ahead(cameraToLookAt.Transform.Position - Transform.Position));
    }

    protected virtual Vector3 Ahead(Vector3 toCamera) => toCamera;
}

/// <summary>The same, upright.</summary>
public class LookAtCamera_Y : LookAtCamera
{
    protected override Vector3 Ahead(Vector3 toCamera) => toCamera with { Y = 0 };
}

public sealed class LookAtCameraYRotationOnly : LookAtCamera_Y;

/// <summary>An effect that shows its face to the camera and stays upright.</summary>
public sealed class FxLookAtCameraYRotateOnly : FxLookAtCamera
{
    /// <summary>The camera.</summary>
    public Transform? target { get => mCamTrans; set => mCamTrans = value; }

    protected override Vector3 GetDirection(Vector3 toCamera) => toCamera with { Y = 0 };
}

/// <summary>A beam from its object to another one, whose broad side is seen and which is as long as the way.</summary>
public sealed class FaceToCamrea : Behaviour
{
    public SceneObject? mainCamera, enemy;
    public bool AutoFaceToCamera = true, AutoStretch = true;

    // The parts, how long they were at first, and how far away the other one was.
    [NotSerialized] public List<Transform> child = [];
    [NotSerialized] public List<float> orgScaleZ = [];
    [NotSerialized] public float orgDistance;

    private Vector3 Way => enemy!.Transform.Position - Transform.Position;

    protected override void OnStarted()
    {
        if (!enemy.Exists())
            return;
        orgDistance = MathF.Max(Way.Length(), 0.001f);
        child = [.. Enumerable.Range(0, Transform.ChildCount).Select(Transform.GetChild)];
        orgScaleZ = child.ConvertAll(static part => part.LocalScale.Z);
    }

    protected override void OnLateUpdate()
    {
        if (!mainCamera.Exists() || !enemy.Exists())
            return;
        var way = Way;
        Transform.Rotation = Angles.LookAlong(way, AutoFaceToCamera ? Transform.Position - mainCamera.Transform.Position : null);
        if (!AutoStretch)
            return;
        for (var i = 0; i < child.Count; i++)
            if (child[i].Exists())
                child[i].LocalScale = child[i].LocalScale with { Z = orgScaleZ[i] * way.Length() / orgDistance };
    }
}
