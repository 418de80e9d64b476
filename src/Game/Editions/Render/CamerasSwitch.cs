/*
 * Enables one of several registered cameras and places it, either at once or by a timed movement.
 * OnStarted registers the cameras under their CamerasType numbers; callers then store the places
 * and look points, which SwitchCamera reads at the moment of the call, so they must be set first.
 * In PushMode a coroutine moves the camera, and OnTweenToTartetComplete then either notifies the
 * caller or sets IsRotate, which lets OnUpdate do a full turn before it notifies. Disabling the
 * component switches back to the main camera.
 */
using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Raised when a camera movement or rotation has finished.</summary>
public delegate void CameraMoveCompleteNotifyHander(object sender, EventArgs e);

/// <summary>Switches between the main camera and two others: one for the player, one for the character he faces. Scripts use it for dialogs
/// and entrances.</summary>
public sealed class CamerasSwitch : Behaviour
{
    /// <summary>
    /// ScenceMode ends a running movement, NpcMode places the camera at once, and PushMode moves it
    /// gradually to the target's place. TrackMode changes the camera and the follow-up step but
    /// moves nothing itself.
    /// </summary>
    public enum CamerasMode { ScenceMode, NpcMode, PushMode, TrackMode }

    /// <summary>
    /// The numeric values are the keys in CamerasDict and the camera ids that SwitchCamera expects.
    /// </summary>
    public enum CamerasType { MainCamera, TargetCamera, SelfCamera }

    /// <summary>
    /// Only Rotate adds a step after the movement; with None and Track the callback comes as soon
    /// as the camera arrives.
    /// </summary>
    public enum TweenOfAfterPushMode { None = -1, Track, Rotate }

    private const float FarClip = 50, FullTurn = 360;

    public Camera? MainCamera, SelfCamera, TargetCamera;
    [NotSerialized] public AnimationManager? _AnimationMgr;
    [NotSerialized] public Camera? CurrentCamera;

    // Last camera movement: its duration, the time for turning to the target, and whether the camera faces its direction of movement first.
    public float PushTime = 3, LookTime = 3;
    public bool Orienttopath;

    /// <summary>Called when the movement and the rotation after it have finished.</summary>
    [NotSerialized] public CameraMoveCompleteNotifyHander? CameraMoveCompleteNotify;

    /// <summary>The camera's turn around the target: whether it is active, the angle so far, and the speed in degrees per second.</summary>
    [NotSerialized] public bool IsRotate;
    [NotSerialized] public float RotateAngle;
    public float RotateFactor = 180;

    /// <summary>
    /// World positions from the time of the last Set call; they don't follow a character who walks
    /// on.
    /// </summary>
    private (Vector3 Place, Vector3 Look) _self, _target;
    private TweenOfAfterPushMode _after = TweenOfAfterPushMode.None;
    private FrameCoroutine? _move;

    public Dictionary<int, Camera> CamerasDict { get; } = [];

    public Transform? SelfCameraTransform => SelfCamera.OrNull()?.Transform;

    public Transform? TargetCameraTransform => TargetCamera.OrNull()?.Transform;

    /// <summary>
    /// The first camera under an id stays; a later one with the same id is ignored.
    /// </summary>
    public void AddCameraToDict(int id, Camera camera) => CamerasDict.TryAdd(id, camera);

    /// <summary>Places the player's camera in front of his face. The body size determines its height.</summary>
    public void SetSelfTransform(Transform trans, Vector3 meshSize, float heightOffset, float lookScale, float distScale) =>
        _self = PlaceInFrontOf(trans, meshSize, heightOffset, lookScale, distScale);

    public void SetTargetTransform(Transform trans, Vector3 meshSize, float heightOffset, float lookScale, float distScale,
        float extSubHeight)
    {
        var (position, look) = PlaceInFrontOf(trans, meshSize, heightOffset, lookScale, distScale);
        // Lowers only the look point, so the camera keeps its place and tilts further down.
        _target = (position, look - new Vector3(0, extSubHeight, 0));
    }

    public void SetPositions(Vector3 selfCameraPos, Vector3 selfLookPos, Vector3 targetCameraPos, Vector3 targetLookPos) =>
        (_self, _target) = ((selfCameraPos, selfLookPos), (targetCameraPos, targetLookPos));

    public void SwitchCamera(CamerasMode mode, int cameraID, TweenOfAfterPushMode tweenOfAfterPushMode, float pushTime, float lookTime,
        bool orienttopath, bool addSpritesLayer, CameraMoveCompleteNotifyHander? notify)
    {
        // The main camera is left out, so this loop never turns it off.
        foreach (var (id, camera) in CamerasDict)
            if (camera.Exists() && id != (int)CamerasType.MainCamera)
                camera.Enabled = id == cameraID;
        UIManager.Instance.Suppression.Set(this, SuppressedParts.View, cameraID != (int)CamerasType.MainCamera
            && CamerasDict.ContainsKey((int)CamerasType.MainCamera));
        CurrentCamera = CamerasDict.GetValueOrDefault(cameraID) ?? CurrentCamera;
        if (!CurrentCamera.Exists())
            return;
        Global.IsMainCamera = mode == CamerasMode.ScenceMode;
        // NpcMode keeps the follow-up step, so a push that is still running ends as it was
        // requested.
        if (mode != CamerasMode.NpcMode)
            _after = mode == CamerasMode.ScenceMode ? TweenOfAfterPushMode.None : tweenOfAfterPushMode;
        if (mode is CamerasMode.ScenceMode or CamerasMode.PushMode)
        {
            // A movement stopped here doesn't reach its end, so its callback isn't called.
            _move?.Stop();
            IsRotate = false;
            RotateAngle = 0;
        }
        if (mode == CamerasMode.PushMode)
        {
            PushTime = pushTime;
            LookTime = lookTime;
            Orienttopath = orienttopath;
            CameraMoveCompleteNotify = notify;
            // The fields above must be set before this call, because the coroutine reads them.
            TweenToTarget(CurrentCamera.Transform, _target.Place, _target.Look);
        }
        else if (mode == CamerasMode.NpcMode && cameraID is (int)CamerasType.SelfCamera or (int)CamerasType.TargetCamera)
        {
            var (position, look) = cameraID == (int)CamerasType.SelfCamera ? _self : _target;
            LookatTarget(CurrentCamera.Transform, position, look);
        }
    }

    /// <summary>Shows or hides the characters on the map in the target's camera. The player's camera always shows them.</summary>
    public void AddSpriteLayer(bool addSpritesLayer)
    {
        var sprites = Layers.Mask("Sprites");
        if (TargetCamera.Exists())
            TargetCamera.CullingMask = addSpritesLayer ? TargetCamera.CullingMask | sprites : TargetCamera.CullingMask & ~sprites;
        if (SelfCamera.Exists())
            SelfCamera.CullingMask |= sprites;
    }

    public void LookatTarget(Transform tran, Vector3 cameraPos, Vector3 lookPos) =>
        (tran.Position, tran.Rotation) = (cameraPos, Angles.LookAlong(lookPos - cameraPos));

    /// <summary>Moves the camera within <see cref="PushTime"/> while it turns to the other point.</summary>
    public void TweenToTarget(Transform tran, Vector3 cameraPos, Vector3 lookPos)
    {
        // Two coroutines would otherwise write to the camera's transform in turn.
        _move?.Stop();
        _move = StartTask(MoveToTarget(tran, cameraPos, lookPos));
    }

    public void OnTweenToTartetComplete()
    {
        if (_after == TweenOfAfterPushMode.Rotate)
            IsRotate = true;
        else
            CameraMoveCompleteNotify?.Invoke(this, EventArgs.Empty);
    }

    protected override void OnStarted()
    {
        MainCamera = Global.MainCamera;
        foreach (var (type, camera, layer) in new[] { (CamerasType.MainCamera, MainCamera, ""),
            (CamerasType.SelfCamera, SelfCamera, "SelfCamera"),
            (CamerasType.TargetCamera, TargetCamera, "TargetCamera") })
        {
            if (!camera.Exists())
                continue;
            AddCameraToDict((int)type, camera);
            // The main camera needs no setup, and without one there is nothing to copy from.
            if (camera == MainCamera || !MainCamera.Exists())
                continue;
            // The copy comes first, so that the camera's own mask, range and disabled state below
            // replace the copied values.
            camera.CopyFrom(MainCamera);
            // Takes the main camera's layers without TransparentFX and adds the camera's own
            // layer.
            camera.CullingMask = MainCamera.CullingMask & ~Layers.Mask("TransparentFX") | Layers.Mask(layer);
            camera.Far = FarClip;
            camera.Enabled = false;
        }
    }

    /// <summary>Circles the target once.</summary>
    protected override void OnUpdate()
    {
        if (!IsRotate || !CurrentCamera.Exists())
            return;
        var camera = CurrentCamera.Transform;
        // Limits the last step to the rest of the circle: at 180 degrees per second a frame of 0.1
        // s turns by 18, but from 350 only by 10. The camera thus ends where it began.
        var step = Math.Min(FullTurn - RotateAngle, RotateFactor * GameTime.Delta);
        var turn = Angles.FromEuler(0, -step, 0);
        // Turns the offset from the look point, which keeps distance and height. The same turn
        // applied to the rotation holds the target at its place in the view.
        camera.Position = _target.Look + Vector3.Transform(camera.Position - _target.Look, turn);
        camera.Rotation = turn * camera.Rotation;
        RotateAngle += step;
        if (RotateAngle < FullTurn)
            return;
        // Cleared before the callback, so that a new movement started there isn't cancelled
        // afterwards.
        IsRotate = false;
        CameraMoveCompleteNotify?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>Restores the main camera, because nothing would update the other ones any more.</summary>
    protected override void OnDisabled()
    {
        // Without a current camera no switch has taken place, so there is nothing to restore.
        if (CurrentCamera == null)
            return;
        SwitchCamera(CamerasMode.ScenceMode, (int)CamerasType.MainCamera, TweenOfAfterPushMode.None, 0, 0, orienttopath: false,
            addSpritesLayer: false, notify: null);
        // Needed as well, because SwitchCamera returns before it sets the flag if the current
        // camera no longer exists.
        Global.IsMainCamera = true;
    }

    /// <summary>
    /// For a character at the origin facing along Z, with size.Y 2, height 0.5, lookScale 0.8 and
    /// distance 3, the camera is at (0, 2.5, 3) and looks at (0, 1.6, 0).
    /// </summary>
    private static (Vector3 Place, Vector3 Look) PlaceInFrontOf(Transform trans, Vector3 size, float height, float lookScale,
        float distance) =>
        (trans.Position + trans.Forward * distance + new Vector3(0, size.Y + height, 0),
            trans.Position + new Vector3(0, size.Y * lookScale, 0));

    /// <summary>
    /// With a PushTime of 0 the loop is skipped, and the camera jumps to its end and completes.
    /// </summary>
    private IEnumerator MoveToTarget(Transform camera, Vector3 to, Vector3 look)
    {
        var from = camera.Position;
        var facing = Orienttopath ? Angles.LookAlong(to - from) : camera.Rotation;
        for (var passed = 0f; passed < PushTime; passed += GameTime.Delta)
        {
            var part = passed / PushTime;
            // Eases in and out: a quarter of the time gives 0.16 of the way, half of it gives 0.5.
            camera.Position = Clamped.Lerp(from, to, part * part * (3 - 2 * part));
            // The direction is taken anew from each position, so the camera aims at the point
            // while it moves. The turn has its own duration, and a LookTime of 0 faces the point
            // at once.
            camera.Rotation = Clamped.Slerp(facing, Angles.LookAlong(look - camera.Position), LookTime > 0 ? passed / LookTime : 1);
            yield return null;
        }
        // The loop ends before it reaches the full way, and a LookTime above PushTime leaves the
        // turn unfinished, so the exact end is set here.
        LookatTarget(camera, to, look);
        OnTweenToTartetComplete();
    }
}
