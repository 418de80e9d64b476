namespace Dawnmere.Game;

/// <summary>Keeps a camera turned to something, with a lens of its own.</summary>
public sealed class CameraFocus : Behaviour
{
    public Transform? focusTarget;

    private Camera? _camera;
    private float _fov;

    protected override void OnCreated()
    {
        _camera = GetComponent<Camera>();
        _fov = _camera?.FieldOfView ?? 0;
    }

    protected override void OnLateUpdate()
    {
        if (!focusTarget.Exists() || _camera == null)
            return;
        Transform.LookAt(focusTarget.Position);
        _camera.FieldOfView = _fov;
    }
}
