/*
 * Stages camera changes between the main camera and two others. OnStarted registers the cameras by
 * their CamerasType number and gives the two others the main camera's settings. Callers first
 * store where a camera stands and looks, with SetSelfTransform, SetTargetTransform or
 * SetPositions, and then call SwitchCamera, which enables one registered camera and disables the
 * others. NpcMode puts that camera in its stored place at once, while PushMode starts Push, which
 * moves it there over many frames and calls the notify handler at the end.
 */
using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A move or a turn of the camera is complete.</summary>
public delegate void CameraMoveCompleteNotifyHander(object sender, EventArgs e);

/// <summary>Changes between the main camera and two others, one for the leader and one for whom he faces. Scripts stage talks and
/// entrances with it.</summary>
public sealed class CamerasSwitch : Behaviour
{
    public enum CamerasMode { ScenceMode, NpcMode, PushMode, TrackMode }

    /// <summary>
    /// The numbers are the keys of CamerasDict and the cameraID of SwitchCamera, so the order must
    /// stay.
    /// </summary>
    public enum CamerasType { MainCamera, TargetCamera, SelfCamera }

    /// <summary>
    /// SwitchCamera only tests for Rotate; None and Track both end the push at the target's place.
    /// </summary>
    public enum TweenOfAfterPushMode { None = -1, Track, Rotate }

    /// <summary>
    /// At this speed the full turn in Push takes 2 seconds.
    /// </summary>
    private const float FarClip = 50, DegreesASecond = 180;

    public Camera? MainCamera, SelfCamera, TargetCamera;
    [NotBound] public AnimationManager? _AnimationMgr;
    [NotBound] public Camera? CurrentCamera;

    /// <summary>
    /// World positions: where the camera stands and the point it faces.
    /// </summary>
    private (Vector3 Place, Vector3 Look) _self, _target;
    private FrameTask? _move;

    public Dictionary<int, Camera> CamerasDict { get; } = [];

    /// <summary>
    /// The first camera of an id stays; a later one with the same id is ignored.
    /// </summary>
    public void AddCameraToDict(int id, Camera camera) => CamerasDict.TryAdd(id, camera);

    /// <summary>Places the leader's camera before his face; the size is that of his body.</summary>
    public void SetSelfTransform(Transform trans, Vector3 meshSize, float heightOffset, float lookScale, float distScale) =>
        _self = Before(trans, meshSize, heightOffset, lookScale, distScale);

    public void SetTargetTransform(Transform trans, Vector3 meshSize, float heightOffset, float lookScale, float distScale, float extSubHeight)
    {
        var (place, look) = Before(trans, meshSize, heightOffset, lookScale, distScale);
        // Only the point looked at is lowered, so the camera keeps its place and tilts down.
        _target = (place, look - new Vector3(0, extSubHeight, 0));
    }

    public void SetPositions(Vector3 selfCameraPos, Vector3 selfLookPos, Vector3 targetCameraPos, Vector3 targetLookPos) =>
        (_self, _target) = ((selfCameraPos, selfLookPos), (targetCameraPos, targetLookPos));

    public void SwitchCamera(CamerasMode mode, int cameraID, TweenOfAfterPushMode tweenOfAfterPushMode, float pushTime, float lookTime,
        bool orienttopath, bool addSpritesLayer, CameraMoveCompleteNotifyHander? notify)
    {
        foreach (var (id, camera) in CamerasDict)
            if (camera.Exists())
                camera.Enabled = id == cameraID;
        // An id without a camera leaves CurrentCamera as it was.
        CurrentCamera = CamerasDict.GetValueOrDefault(cameraID) ?? CurrentCamera;
        if (!CurrentCamera.Exists())
            return;
        Global.IsMainCamera = mode == CamerasMode.ScenceMode;
        // Two pushes must not move cameras at the same time. A push stopped midway does not reach
        // its notify call.
        if (mode is CamerasMode.ScenceMode or CamerasMode.PushMode)
            _move?.Stop();
        if (mode == CamerasMode.PushMode)
            _move = StartTask(Push(CurrentCamera.Transform, tweenOfAfterPushMode == TweenOfAfterPushMode.Rotate, pushTime, lookTime, orienttopath, notify));
        else if (mode == CamerasMode.NpcMode && cameraID != (int)CamerasType.MainCamera)
        {
            // Every id but SelfCamera gets the target's place, also ids added through
            // AddCameraToDict.
            var (place, look) = cameraID == (int)CamerasType.SelfCamera ? _self : _target;
            LookatTarget(CurrentCamera.Transform, place, look);
        }
    }

    /// <summary>Shows or hides everybody on the map beside the target.</summary>
    public void AddSpriteLayer(bool addSpritesLayer)
    {
        var sprites = Layers.Mask("Sprites");
        if (TargetCamera.Exists())
            TargetCamera.CullingMask = addSpritesLayer ? TargetCamera.CullingMask | sprites : TargetCamera.CullingMask & ~sprites;
        // The leader's camera gets the layer whatever the argument is.
        if (SelfCamera.Exists())
            SelfCamera.CullingMask |= sprites;
    }

    public void LookatTarget(Transform tran, Vector3 cameraPos, Vector3 lookPos) =>
        (tran.Position, tran.Rotation) = (cameraPos, Angles.Look(lookPos - cameraPos));

    protected override void OnStarted()
    {
        MainCamera = Global.MainCamera;
        foreach (var (type, camera, layer) in new[] { (CamerasType.MainCamera, MainCamera, ""), (CamerasType.SelfCamera, SelfCamera, "SelfCamera"), (CamerasType.TargetCamera, TargetCamera, "TargetCamera") })
        {
            if (!camera.Exists())
                continue;
            AddCameraToDict((int)type, camera);
            // The main camera is only registered. Without one there is nothing to copy, so the
            // others keep their own settings.
            if (camera == MainCamera || !MainCamera.Exists())
                continue;
            // Must come before the next lines, which replace some of the copied values.
            camera.CopyFrom(MainCamera);
            camera.CullingMask = MainCamera.CullingMask & ~Layers.Mask("TransparentFX") | Layers.Mask(layer);
            (camera.Far, camera.Enabled) = (FarClip, false);
        }
    }

    /// <summary>
    /// Only the height of the size counts. At the origin, facing (0, 0, 1), with size.Y 1.8, height
    /// 0.2, lookScale 0.5 and distance 2, the camera stands at (0, 2, 2) and looks at (0, 0.9, 0).
    /// </summary>
    private static (Vector3 Place, Vector3 Look) Before(Transform trans, Vector3 size, float height, float lookScale, float distance) =>
        (trans.Position + trans.Forward * distance + new Vector3(0, size.Y + height, 0), trans.Position + new Vector3(0, size.Y * lookScale, 0));

    /// <summary>Moves to the target's camera place while it turns to him, and then perhaps once round him.</summary>
    private IEnumerator Push(Transform camera, bool rotates, float seconds, float turnSeconds, bool facesItsWay, CameraMoveCompleteNotifyHander? notify)
    {
        // The end place is fixed here, but the point to look at is read anew in each frame.
        var (from, to) = (camera.Position, _target.Place);
        var facing = facesItsWay ? Angles.Look(to - from) : camera.Rotation;
        // With 0 seconds the loop is skipped, which also avoids the division by zero, and the
        // camera jumps to its end place.
        for (var passed = 0f; passed < seconds; passed += GameTime.Delta)
        {
            var part = passed / seconds;
            // Starts and stops gently: a quarter of the time covers about 0.16 of the way, half
            // the time covers half.
            camera.Position = Clamped.Lerp(from, to, part * part * (3 - 2 * part));
            camera.Rotation = Clamped.Slerp(facing, Angles.Look(_target.Look - camera.Position), turnSeconds > 0 ? passed / turnSeconds : 1);
            yield return null;
        }
        // The loop ends before part reaches 1, so this sets the exact end place, and completes a
        // turn that takes longer than the move.
        LookatTarget(camera, to, _target.Look);
        for (var turned = 0f; rotates && turned < 360; turned += DegreesASecond * GameTime.Delta)
        {
            var round = Angles.FromEuler(0, -turned, 0);
            // Turning the offset about the vertical axis keeps the camera's height and its
            // distance from the target.
            LookatTarget(camera, _target.Look + Vector3.Transform(to - _target.Look, round), _target.Look);
            yield return null;
        }
        notify?.Invoke(this, EventArgs.Empty);
    }
}
