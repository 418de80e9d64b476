using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>The close view: a second to get there. The way back would lead over roofs, without the leader, so it ends with a cut.</remarks>
public sealed partial class PlayerCamera
{
    public enum CameraState { Normal, CloseLook, FocusOnNPC }

    private readonly record struct View(Vector3 Position, Quaternion Rotation, float Fov, float FarClip);

    /// <summary>In metres: before whom it looks at so much stays as it is.</summary>
    private const float FocusMargin = 1.2f;

    private View _startView;
    private View _targetView;
    private CameraState _state;

    /// <summary>0 is the view from afar, 1 the close one.</summary>
    private float _focusProgress;

    /// <summary>During a close view nothing follows the leader.</summary>
    public bool IsFocused { get; private set; }

    /// <summary>It has just begun to turn to a face: what comes under the pointer nobody has aimed at.</summary>
    public bool IsTurningAway => IsFocused && _camera!.CloseUpTarget.Exists() && _focusProgress < 0.5f;

    private FrameCoroutine? _focusTask;

    /// <summary>Goes to a close view; while it is on its way there, to another one.</summary>
    /// <param name="face">Whom it is to show. What hides him is not drawn there, nor the leader, nor other names, and what is nearer or farther is soft.
    /// Without him all is drawn, and sharp.</param>
    public void FocusOnTarget(Vector3 targetPos, Quaternion rotation, float fieldOfView, float farClip, Transform? face = null)
    {
        var goesThere = _focusTask is { IsDone: false };
        if (!TryInitialize() || _state == CameraState.FocusOnNPC && !goesThere)
            return;
        _targetView = new View(targetPos, rotation, fieldOfView, farClip);
        _camera!.CloseUpTarget = face;
        if (goesThere)
            return;
        // What has made way for the two stays away: a tower would come back before them.
        (_camera.Subject, _camera.OpponentSphere) = face == null ? (null, default) : (_camera.Subject, (GetChestPosition(face), FocusMargin));
        _startView = new View(_camera.Transform.Position, _camera.Transform.Rotation, _camera.FieldOfView, _camera.Far);
        IsFocused = true;
        _focusProgress = 0;
        _offset = Vector3.Zero;
        _focusTask = StartTask(TweenToTarget());
    }

    /// <summary>The leader is seen again at once.</summary>
    public void ReleaseFocus()
    {
        if (!IsFocused || !TryInitialize())
            return;
        _focusTask?.Stop();
        IsFocused = false;
        _state = CameraState.Normal;
        ApplyFollowView();
        FollowLeader();
    }

    public void SetCameraState(CameraState state)
    {
        if (_state == state || !TryInitialize())
            return;
        _state = state;
        if (state == CameraState.Normal)
            ApplyFollowView();
        else
            ApplyCloseUp();
    }

    private void ApplyFollowView()
    {
        (_camera!.FieldOfView, _camera.Far, _camera.Transform.Rotation) = (fov, farClip, _followRotation);
        (Atmosphere.Fog, Atmosphere.FogStart, Atmosphere.FogEnd) = _fog;
        (_focusEffect!.Enabled, _camera.Clearance, _camera.CloseUpTarget) = (false, 0, null);
        FadeOutBloom(0);
        OnBloomSettingChanged();
    }

    private void ApplyCloseUp()
    {
        Atmosphere.Fog = true;
        Atmosphere.FogStart = 10;
        Atmosphere.FogEnd = 200;
        if (_bloom.Exists())
            _bloom.Enabled = false;
    }

    /// <summary>From wherever it looks at a face, nothing stands before that one.</summary>
    private void FocusOnFace()
    {
        var distance = _camera!.CloseUpTarget is { } face && face.Exists()
            ? Vector3.Dot(GetChestPosition(face) - _camera.Transform.Position, _camera.Transform.Forward) : 0;
        (_focusEffect!.Enabled, _focusEffect.focusDist) = (distance > 0 && QdQualityManager.CameraBloomEnabled, distance);
        _camera.Subject = null;
        _camera.OpponentSphere = default;
        _camera.Clearance = Math.Max(0, distance - FocusMargin);
    }

    private Vector3 GetChestPosition(Transform somebody) => somebody.Position + Vector3.UnitY * firstYOffset;

    private IEnumerator TweenToTarget()
    {
        for (; _focusProgress < 1; _focusProgress += GameTime.Delta)
        {
            ApplyFocusProgress();
            FadeOutBloom(Math.Min(1, 2 * _focusProgress));
            if (_focusProgress > 0.5f)
            {
                SetCameraState(CameraState.FocusOnNPC);
                FocusOnFace();
                SetBackgroundBlur(2 * _focusProgress - 1);
            }
            yield return WaitForEndOfFrame.Instance;
        }
        _focusProgress = 1;
        ApplyView(_targetView);
        SetCameraState(CameraState.FocusOnNPC);
        FocusOnFace();
        SetBackgroundBlur(1);
    }

    /// <summary>What is not in focus grows soft little by little: all at once it looks as if the picture broke.</summary>
    private void SetBackgroundBlur(float part) => _focusEffect!.aperture = FxDepthOfField.DefaultAperture * part * part;

    /// <summary>Bright things lose their shine on the way, before the close view goes without it.</summary>
    private void FadeOutBloom(float part)
    {
        if (_bloom.Exists()) _bloom.intensity = _bloomIntensity * (1 - part);
    }

    private void ApplyFocusProgress()
    {
        var part = _focusProgress * _focusProgress * (3 - 2 * _focusProgress);
        (_camera!.Transform.Position, _camera.Transform.Rotation) = _camera.CloseUpTarget is { } face && face.Exists()
            ? OrbitAround(face.Position, part)
            : (Clamped.Lerp(_startView.Position, _targetView.Position, part), Clamped.Slerp(_startView.Rotation, _targetView.Rotation, part));
        _camera.FieldOfView = Clamped.Lerp(_startView.Fov, _targetView.Fov, part);
        _camera.Far = Math.Max(_startView.FarClip, _targetView.FarClip);
    }

    /// <summary>In a bow about whom it is to show: on the straight way to his face it would fly past him, and show roofs.</summary>
    private (Vector3 Position, Quaternion Rotation) OrbitAround(Vector3 face, float part)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, _targetView.Rotation);
        face.Y = _targetView.Position.Y + ahead.Y * Vector3.Dot(face - _targetView.Position, ahead);
        var far = face - _startView.Position;
        var near = face - _targetView.Position;
        var first = Angles.ToEuler(Angles.LookAlong(far));
        var last = Angles.ToEuler(Angles.LookAlong(near));
        var sight = first + Turn(first, last) * part;
        // Soon close by, and he beside the window: farther out stand houses.
        var rest = (1 - part) * (1 - part);
        var aside = Vector3.Lerp(Turn(last, Angles.ToEuler(_targetView.Rotation)), Turn(first, Angles.ToEuler(_startView.Rotation)), rest);
        return (face - Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(sight)) * float.Lerp(near.Length(), far.Length(), rest),
            Angles.FromEuler(sight + aside));

        static Vector3 Turn(Vector3 from, Vector3 to) =>
            new(MathF.IEEERemainder(to.X - from.X, 360), MathF.IEEERemainder(to.Y - from.Y, 360), MathF.IEEERemainder(to.Z - from.Z, 360));
    }

    private void ApplyView(View view)
    {
        (_camera!.Transform.Position, _camera.Transform.Rotation) = (view.Position, view.Rotation);
        (_camera.FieldOfView, _camera.Far) = (view.Fov, view.FarClip);
    }
}
