namespace Dawnmere.Game;

/// <summary>Keeps a camera turned to something, with a lens of its own.</summary>
public sealed class CameraFocus : Behaviour
{
    public Transform? focusTarget;

    /// <summary>The camera's own at first.</summary>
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
