using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>Moves to a close-up within a second. Returns with a cut, because on the way back only roofs would be visible.</remarks>
public sealed partial class PlayerCamera
{
    public enum CameraState { Normal, CloseLook, FocusOnNPC }

    private readonly record struct View(Vector3 Position, Quaternion Rotation, float Fov, float FarClip);

    /// <summary>In metres: the space in front of the focused character that is not clipped.</summary>
    private const float FocusMargin = 1.2f;

    private View _startView;
    private View _targetView;
    private CameraState _state;

    /// <summary>Progress from the normal view (0) to the close-up (1).</summary>
    private float _focusProgress;

    /// <summary>Whether a close-up is active. The camera then does not follow the player's character.</summary>
    public bool IsFocused { get; private set; }

    /// <summary>Whether the camera has just begun to turn to a character. Clicks are ignored then, because the player did not aim at what
    /// is under the pointer now.</summary>
    public bool IsTurningAway => IsFocused && _camera!.CloseUpTarget.Exists() && _focusProgress < 0.5f;

    private FrameCoroutine? _focusTask;

    /// <summary>Moves to a close-up. While the camera is moving, the target can still be changed.</summary>
    /// <param name="character">The character to show, or null for a view of the scene. Everything in front of him is hidden, also the
    /// player's character and other nameplates, and the background is blurred.</param>
    public void FocusOnTarget(Vector3 targetPos, Quaternion rotation, float fieldOfView, float farClip, Transform? character = null)
    {
        var isApproaching = _focusTask is { IsDone: false };
        if (!TryInitialize() || _state == CameraState.FocusOnNPC && !isApproaching)
            return;
        _targetView = new View(targetPos, rotation, fieldOfView, farClip);
        _camera!.CloseUpTarget = character;
        if (isApproaching)
            return;
        // Keep hiding the objects between the camera and both characters, or a tower might reappear in front of them.
        if (character == null) _camera.Subject = null;
        _camera.OpponentSphere = character == null ? default : (GetChestPosition(character), FocusMargin);
        _startView = new View(_camera.Transform.Position, _camera.Transform.Rotation, _camera.FieldOfView, _camera.Far);
        IsFocused = true;
        _focusProgress = 0;
        _offset = Vector3.Zero;
        _focusTask = StartTask(TweenToTarget());
    }

    /// <summary>Ends the close-up and follows the player's character again at once.</summary>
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

    /// <summary>Focuses on the character's chest and hides what is in front of it.</summary>
    private void FocusOnCharacter()
    {
        var distance = _camera!.CloseUpTarget is { } character && character.Exists()
            ? Vector3.Dot(GetChestPosition(character) - _camera.Transform.Position, _camera.Transform.Forward) : 0;
        (_focusEffect!.Enabled, _focusEffect.focusDist) = (distance > 0 && QdQualityManager.CameraBloomEnabled, distance);
        _camera.Subject = null;
        _camera.OpponentSphere = default;
        _camera.Clearance = Math.Max(0, distance - FocusMargin);
    }

    private Vector3 GetChestPosition(Transform character) => character.Position + Vector3.UnitY * firstYOffset;

    private IEnumerator TweenToTarget()
    {
        for (; _focusProgress < 1; _focusProgress += GameTime.Delta)
        {
            ApplyFocusProgress();
            FadeOutBloom(Math.Min(1, 2 * _focusProgress));
            if (_focusProgress > 0.5f)
            {
                SetCameraState(CameraState.FocusOnNPC);
                FocusOnCharacter();
                SetBackgroundBlur(2 * _focusProgress - 1);
            }
            yield return WaitForEndOfFrame.Instance;
        }
        _focusProgress = 1;
        ApplyView(_targetView);
        SetCameraState(CameraState.FocusOnNPC);
        FocusOnCharacter();
        SetBackgroundBlur(1);
    }

    /// <summary>Sets the blur of the background. It grows slowly, because a sudden change looks like an error.</summary>
    private void SetBackgroundBlur(float fraction) => _focusEffect!.aperture = FxDepthOfField.DefaultAperture * fraction * fraction;

    /// <summary>Fades out the bloom on the way, because the close-up has none.</summary>
    private void FadeOutBloom(float fraction)
    {
        if (_bloom.Exists()) _bloom.intensity = _bloomIntensity * (1 - fraction);
    }

    private void ApplyFocusProgress()
    {
        var fraction = _focusProgress * _focusProgress * (3 - 2 * _focusProgress);
        (_camera!.Transform.Position, _camera.Transform.Rotation) = _camera.CloseUpTarget is { } character && character.Exists()
            ? OrbitAround(character.Position, fraction)
            : (Clamped.Lerp(_startView.Position, _targetView.Position, fraction),
            Clamped.Slerp(_startView.Rotation, _targetView.Rotation, fraction));
        _camera.FieldOfView = Clamped.Lerp(_startView.Fov, _targetView.Fov, fraction);
        _camera.Far = Math.Max(_startView.FarClip, _targetView.FarClip);
    }

    /// <summary>Returns the camera position and rotation on an arc around the character. A straight path would fly past him and show
    /// roofs.</summary>
    private (Vector3 Position, Quaternion Rotation) OrbitAround(Vector3 middle, float fraction)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, _targetView.Rotation);
        middle.Y = _targetView.Position.Y + ahead.Y * Vector3.Dot(middle - _targetView.Position, ahead);
        var far = middle - _startView.Position;
        var near = middle - _targetView.Position;
        var first = Angles.ToEuler(Angles.LookAlong(far));
        var last = Angles.ToEuler(Angles.LookAlong(near));
        var viewAngles = first + Turn(first, last) * fraction;
        // Cover most of the distance early, because farther away there are houses in front of the camera.
        var rest = (1 - fraction) * (1 - fraction);
        var offset = Vector3.Lerp(Turn(last, Angles.ToEuler(_targetView.Rotation)), Turn(first, Angles.ToEuler(_startView.Rotation)), rest);
        return (middle - Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(viewAngles)) * float.Lerp(near.Length(), far.Length(), rest),
            Angles.FromEuler(viewAngles + offset));

        static Vector3 Turn(Vector3 from, Vector3 to) =>
            new(MathF.IEEERemainder(to.X - from.X, 360), MathF.IEEERemainder(to.Y - from.Y, 360), MathF.IEEERemainder(to.Z - from.Z, 360));
    }

    private void ApplyView(View view)
    {
        (_camera!.Transform.Position, _camera.Transform.Rotation) = (view.Position, view.Rotation);
        (_camera.FieldOfView, _camera.Far) = (view.Fov, view.FarClip);
    }
}
