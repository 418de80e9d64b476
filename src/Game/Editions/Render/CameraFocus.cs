namespace Dawnmere.Game;

/// <summary>Keeps a camera pointed at a target, with its own field of view.</summary>
public sealed class CameraFocus : Behaviour
{
    public Transform? focusTarget;

    /// <summary>Field of view. By default that of the camera.</summary>
    [NotSerialized] public float fov;

    private Camera? _camera;

    protected override void OnCreated()
    {
        _camera = GetComponent<Camera>();
        fov = _camera?.FieldOfView ?? 0;
    }

    protected override void OnLateUpdate()
    {
        if (!focusTarget.Exists() || _camera == null)
            return;
        Transform.LookAt(focusTarget.Position);
        _camera.FieldOfView = fov;
    }
}
