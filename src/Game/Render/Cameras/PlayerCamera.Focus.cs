using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>The close view: a second to get there. The way back would lead over roofs, without the leader, so it ends with a cut.</remarks>
public sealed partial class PlayerCamera
{
    public enum CameraState { Normal, CloseLook, FocusOnNPC }

    private readonly record struct View(Vector3 Position, Quaternion Rotation, float Fov, float FarClip);

    /// <summary>In metres: before whom it looks at so much stays as it is.</summary>
    private const float Room = 1.2f;

    private View _from, _to;
    private CameraState _state;

    /// <summary>0 is the view from afar, 1 the close one.</summary>
    private float _way;

    /// <summary>During a close view nothing follows the leader.</summary>
    public bool IsFocused { get; private set; }

    /// <summary>It has just begun to turn to a face: what comes under the pointer nobody has aimed at.</summary>
    public bool IsTurningAway => IsFocused && _camera!.Face.Exists() && _way < 0.5f;

    private FrameCoroutine? _there;

    /// <summary>Goes to a close view; while it is on its way there, to another one.</summary>
    /// <param name="face">Whom it is to show. What hides him is not drawn there, nor the leader, nor other names, and what is nearer or farther is soft.
    /// Without him all is drawn, and sharp.</param>
    public void FocusOnTarget(Vector3 targetPos, Quaternion rotation, float fieldOfView, float farClip, Transform? face = null)
    {
        var goesThere = _there is { IsDone: false };
        if (!SetUp() || _state == CameraState.FocusOnNPC && !goesThere)
            return;
        _to = new View(targetPos, rotation, fieldOfView, farClip);
        _camera!.Face = face;
        if (goesThere)
            return;
        // What has made way for the two stays away: a tower would come back before them.
        (_camera.Subject, _camera.OpponentSphere) = face == null ? (null, default) : (_camera.Subject, (ChestOf(face), Room));
        _from = new View(_camera.Transform.Position, _camera.Transform.Rotation, _camera.FieldOfView, _camera.Far);
        IsFocused = true;
        _way = 0;
        _step = Vector3.Zero;
        _there = StartTask(TweenToTarget());
    }

    /// <summary>The leader is seen again at once.</summary>
    public void ReleaseFocus()
    {
        if (!IsFocused || !SetUp())
            return;
        _there?.Stop();
        IsFocused = false;
        _state = CameraState.Normal;
        ShowFromAfar();
        Follow();
    }

    public void SetCameraState(CameraState state)
    {
        if (_state == state || !SetUp())
            return;
        _state = state;
        if (state == CameraState.Normal)
            ShowFromAfar();
        else
            ShowCloseBy();
    }

    private void ShowFromAfar()
    {
        (_camera!.FieldOfView, _camera.Far, _camera.Transform.Rotation) = (fov, farClip, _followRotation);
        (Atmosphere.Fog, Atmosphere.FogStart, Atmosphere.FogEnd) = _fog;
        (_focusEffect!.Enabled, _camera.Clearance, _camera.Face) = (false, 0, null);
        Dim(0);
        OnBloomSettingChanged();
    }

    private void ShowCloseBy()
    {
        Atmosphere.Fog = true;
        Atmosphere.FogStart = 10;
        Atmosphere.FogEnd = 200;
        if (_bloom.Exists())
            _bloom.Enabled = false;
    }

    /// <summary>From wherever it looks at a face, nothing stands before that one.</summary>
    private void ShowFace()
    {
        var distance = _camera!.Face is { } face && face.Exists() ? Vector3.Dot(ChestOf(face) - _camera.Transform.Position, _camera.Transform.Forward) : 0;
        (_focusEffect!.Enabled, _focusEffect.focusDist) = (distance > 0 && QdQualityManager.CameraBloomEnabled, distance);
        _camera.Subject = null;
        _camera.OpponentSphere = default;
        _camera.Clearance = Math.Max(0, distance - Room);
    }

    private Vector3 ChestOf(Transform somebody) => somebody.Position + Vector3.UnitY * firstYOffset;

    private IEnumerator TweenToTarget()
    {
        for (; _way < 1; _way += GameTime.Delta)
        {
            Stand();
            Dim(Math.Min(1, 2 * _way));
            if (_way > 0.5f)
            {
                SetCameraState(CameraState.FocusOnNPC);
                ShowFace();
                Soften(2 * _way - 1);
            }
            yield return WaitForEndOfFrame.Instance;
        }
        _way = 1;
        Take(_to);
        SetCameraState(CameraState.FocusOnNPC);
        ShowFace();
        Soften(1);
    }

    /// <summary>What is not in focus grows soft little by little: all at once it looks as if the picture broke.</summary>
    private void Soften(float part) => _focusEffect!.aperture = FxDepthOfField.Aperture * part * part;

    /// <summary>Bright things lose their shine on the way, before the close view goes without it.</summary>
    private void Dim(float part)
    {
        if (_bloom.Exists()) _bloom.intensity = _shine * (1 - part);
    }

    private void Stand()
    {
        var part = _way * _way * (3 - 2 * _way);
        (_camera!.Transform.Position, _camera.Transform.Rotation) = _camera.Face is { } face && face.Exists()
            ? Around(face.Position, part)
            : (Clamped.Lerp(_from.Position, _to.Position, part), Clamped.Slerp(_from.Rotation, _to.Rotation, part));
        _camera.FieldOfView = Clamped.Lerp(_from.Fov, _to.Fov, part);
        _camera.Far = Math.Max(_from.FarClip, _to.FarClip);
    }

    /// <summary>In a bow about whom it is to show: on the straight way to his face it would fly past him, and show roofs.</summary>
    private (Vector3 Position, Quaternion Rotation) Around(Vector3 face, float part)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, _to.Rotation);
        face.Y = _to.Position.Y + ahead.Y * Vector3.Dot(face - _to.Position, ahead);
        var far = face - _from.Position;
        var near = face - _to.Position;
        var first = Angles.ToEuler(Angles.Look(far));
        var last = Angles.ToEuler(Angles.Look(near));
        var sight = first + Turn(first, last) * part;
        // Soon close by, and he beside the window: farther out stand houses.
        var rest = (1 - part) * (1 - part);
        var aside = Vector3.Lerp(Turn(last, Angles.ToEuler(_to.Rotation)), Turn(first, Angles.ToEuler(_from.Rotation)), rest);
        return (face - Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(sight)) * float.Lerp(near.Length(), far.Length(), rest), Angles.FromEuler(sight + aside));

        static Vector3 Turn(Vector3 from, Vector3 to) =>
            new(MathF.IEEERemainder(to.X - from.X, 360), MathF.IEEERemainder(to.Y - from.Y, 360), MathF.IEEERemainder(to.Z - from.Z, 360));
    }

    private void Take(View view)
    {
        (_camera!.Transform.Position, _camera.Transform.Rotation) = (view.Position, view.Rotation);
        (_camera.FieldOfView, _camera.Far) = (view.Fov, view.FarClip);
    }
}
