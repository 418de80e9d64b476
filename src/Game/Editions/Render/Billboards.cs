using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Turns its object towards a camera, by default the scene's.</summary>
public class LookAtCamera : Behaviour
{
    public Camera? cameraToLookAt;

    protected override void OnStarted()
    {
        if (this is not LookAtCamera_Y && Host.Layer == Layers.ByName("GUI"))
            cameraToLookAt = SceneObject.Find("Camera_HUDText")?.GetComponent<Camera>() ?? cameraToLookAt;
        cameraToLookAt = cameraToLookAt.OrNull() ?? UIGlobal.MainCamera;
    }

    /// <summary>Runs after the camera has moved.</summary>
    protected override void OnLateUpdate()
    {
        if (!cameraToLookAt.Exists()) OnStarted();
        if (cameraToLookAt.Exists())
            Transform.Rotation = Angles.LookAlong(Ahead(cameraToLookAt.Transform.Position - Transform.Position));
    }

    protected virtual Vector3 Ahead(Vector3 toCamera) => toCamera;
}

/// <summary>Turns its object towards a camera but keeps it upright.</summary>
public class LookAtCamera_Y : LookAtCamera
{
    protected override Vector3 Ahead(Vector3 toCamera) => toCamera with { Y = 0 };
}

public sealed class LookAtCameraYRotationOnly : LookAtCamera_Y;

/// <summary>An effect that faces the camera but stays upright.</summary>
public sealed class FxLookAtCameraYRotateOnly : FxLookAtCamera
{
    /// <summary>The camera's transform.</summary>
    public Transform? target { get => mCamTrans; set => mCamTrans = value; }

    protected override Vector3 GetDirection(Vector3 toCamera) => toCamera with { Y = 0 };
}

/// <summary>A beam from its object to an enemy. Its broad side faces the camera, and its length is the distance.</summary>
public sealed class FaceToCamrea : Behaviour
{
    public SceneObject? mainCamera, enemy;
    public bool AutoFaceToCamera = true, AutoStretch = true;

    // Parts of the beam, their initial lengths, and the initial distance.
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
