using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Opens a scene: the main camera follows an animated object and finally moves to its normal position.</summary>
public sealed class TweenCamera : Behaviour
{
    private const string CameraParentPath = "Camera001", AnimatedCameraPath = "Camera001/Camera";

    /// <summary>In seconds; duration of the final movement.</summary>
    public float time;

    /// <summary>In seconds; when the final movement starts. 0: at the end of the clip.</summary>
    public float startTime;
    public Curve curve = Curve.EaseInOut;

    /// <summary>The final position of the main camera.</summary>
    public Camera? target;

    /// <summary>The position of the main camera on the animated object.</summary>
    [NotSerialized] public Transform? modelCameraTr;

    /// <summary>The main camera uses the field of view of this one during the animation.</summary>
    public Camera? copyCamera;
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private Camera? _camera;
    private (Vector3 Position, Quaternion Rotation, float Fov) _from;
    private double? _finalMoveStart;

    protected override void OnCreated()
    {
        modelCameraTr = Transform.Find(AnimatedCameraPath);
        copyCamera ??= modelCameraTr?.Host.GetComponent<Camera>();
        var clip = GetComponent<ClipPlayer>()?.States.FirstOrDefault()?.Clip ?? GetComponent<Animator>()?.Clips.FirstOrDefault();
        clip?.AddEvent(startTime > 0 ? startTime : clip.Length, nameof(OnAnimationEnd));
    }

    protected override void OnEnabled()
    {
        _camera = Global.MainCamera.OrNull() ?? UIGlobal.MainCamera;
        if (_camera == null || Transform.Find(CameraParentPath) is not { } stand)
            return;
        _finalMoveStart = null;
        _camera.Transform.SetParent(stand, keepWorld: false);
        if (target.Exists())
            _camera.Background = target.Background;
        StartTask(ReSetMainCameraPosition());
    }

    /// <summary>Moves the main camera to the animated camera's position: now, and again after the clip has moved it.</summary>
    public IEnumerator ReSetMainCameraPosition()
    {
        for (var i = 0; i < 2 && _camera.Exists() && modelCameraTr.Exists(); i++)
        {
            _camera.Transform.SetLocal(modelCameraTr.LocalPosition, modelCameraTr.LocalRotation, modelCameraTr.LocalScale);
            yield return null;
        }
    }

    protected override void OnBeforeDestroy() => DetachCamera();

    protected override void OnDisabled() => DetachCamera();

    /// <summary>Detaches the main camera, so that it is not disabled or destroyed with the animated object.</summary>
    private void DetachCamera()
    {
        if (_finalMoveStart == null && _camera.Exists())
            _camera.Transform.SetParent(null);
    }

    protected override void OnLateUpdate()
    {
        if (!_camera.Exists())
            return;
        if (_finalMoveStart is not { } since)
        {
            if (copyCamera.Exists())
                _camera.FieldOfView = copyCamera.FieldOfView;
            return;
        }
        var part = time > 0 ? curve.Evaluate((float)(GameTime.Time - since) / time) : 1;
        if (target.Exists())
        {
            _camera.Transform.Position = Clamped.Lerp(_from.Position, target.Transform.Position, part);
            _camera.Transform.Rotation = Clamped.Slerp(_from.Rotation, target.Transform.Rotation, part);
            _camera.FieldOfView = Clamped.Lerp(_from.Fov, target.FieldOfView, part);
        }
        if (part >= 1)
            _camera = null;
    }

    public void OnAnimationEnd()
    {
        if (!_camera.Exists() || _finalMoveStart != null)
            return;
        _finalMoveStart = GameTime.Time;
        _from = (_camera.Transform.Position, _camera.Transform.Rotation, _camera.FieldOfView);
        _camera.Transform.SetParent(null);
        _camera.Host.SurvivesSceneChange = true;
        DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = -2, IDType = 0 });
    }
}
