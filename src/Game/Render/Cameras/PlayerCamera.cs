using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Follows the player's character from above. The mouse wheel or two fingers zoom. Scripts can request a close-up of another
/// character.</summary>
public sealed partial class PlayerCamera : Behaviour
{
    /// <summary>Zoom change per notch of the mouse wheel, as a part of the zoom range.</summary>
    private const float ZoomPerNotch = 0.2f;
    /// <summary>Zoom change per pixel that two fingers move apart.</summary>
    private const float ZoomPerPixel = 0.02f;

    /// <summary>Speed at which the camera reaches its new distance and height, so that it does not jump.</summary>
    private const float ZoomSpeed = 12;

    /// <summary>In metres: minimum radius of a character.</summary>
    private const float MinRadius = 1.5f;
    private const float MaxRadius = 3.5f;

    /// <summary>Initial zoom: 0 is nearest, 1 is farthest away.</summary>
    private const float DefaultZoom = 0.3f;

    /// <summary>Height above the character's feet that the camera looks at, and range of its distance. Mounts change them.</summary>
    public float yOffset = 1.15f, maxZoomDist = 30, minZoomDist = 16;

    /// <summary>Height and maximum distance for a character without a mount.</summary>
    public float firstYOffset = 1.15f, firstMaxZoomDist = 30;

    public float xAngle = 45, fov = 25, farClip = 45;
    public bool canZoom = true;
    public bool Is_fog = true;

    // Bloom settings.
    public bool haveBloom;
    public float threshold = 0.25f, intensity = 0.75f, blurSize = 1;
    public FxBloom.BlurType blurType;

    /// <summary>"" for the default shader.</summary>
    public string fastBloomShader = "";

    /// <summary>Zoom that the player has chosen. It is kept when the map changes.</summary>
    private static readonly PerRole<float?> SavedZoom = new();

    private Camera? _camera;
    private Transform? _leader;
    private Vector3 _lastLeaderPos;
    private Quaternion _followRotation;
    private float _zoom = DefaultZoom;
    private float _currentZoom = DefaultZoom;
    private float _currentHeight;
    private (bool On, float Start, float End) _fog;
    private FxDepthOfField? _focusEffect;
    private FxBloom? _bloom;

    /// <summary>Bloom intensity in the normal view.</summary>
    private float _bloomIntensity;

    private float Distance => Clamped.Lerp(minZoomDist, maxZoomDist, _currentZoom);

    /// <summary>How much farther the player can see than with the initial zoom. At least 1.</summary>
    public float VisibleAreaFactor =>
        Math.Max(1, Clamped.Lerp(minZoomDist, maxZoomDist, _zoom) / Clamped.Lerp(minZoomDist, maxZoomDist, DefaultZoom));

    /// <summary>Initializes the camera after a map was loaded and moves it behind the character.</summary>
    public void InitPlayerCamera()
    {
        // Some maps contain this component disabled.
        Enabled = true;
        if (!TryInitialize())
            return;
        _camera!.Background = Color.Black;
        FollowLeader();
    }

    /// <summary>Returns the position that the camera looks at. If there is no character, returns his last position.</summary>
    public Vector3 GetLeaderPos()
    {
        // After a revival the character has a new root object. The old one may belong to another character by now.
        if (!_leader.Exists() || _leader.Host.Tag != "Leader")
            _leader = SceneObject.FindWithTag("Leader")?.Transform;
        if (_leader != null)
            _lastLeaderPos = _leader.Position + new Vector3(0, _currentHeight, 0);
        return _lastLeaderPos;
    }

    protected override void OnStarted() => TryInitialize();

    protected override void OnUpdate()
    {
        if (IsFocused || !_camera.Exists())
            return;
        // Over a window the wheel scrolls its lists.
        if (canZoom && UIPointer.isOverScene)
            SavedZoom.Value = _zoom = Math.Clamp(_zoom - Input.Wheel * ZoomPerNotch - GetPinch() * ZoomPerPixel, 0, 1);
        var left = MathF.Exp(-ZoomSpeed * GameTime.Delta);
        _currentZoom = float.Lerp(_zoom, _currentZoom, left);
        _currentHeight = float.Lerp(yOffset, _currentHeight, left);
        SetCameraState(CameraState.Normal);
        var heroRadius = Global.Data.GameScene?.Targets.Attacked == null ? HeroRadiusWithClickArea : HeroRadius;
        var targetOffset = ComputeOffset(FindFramedEnemy(), heroRadius);
        _offset = Vector3.Lerp(targetOffset, _offset, MathF.Exp(-OffsetSpeed * GameTime.Delta));
        FollowLeader();
    }

    protected override void OnDestroyed()
    {
        QdQualityManager.OnBloomSettingChanged -= OnBloomSettingChanged;
        if (_camera == null)
            return;
        (Atmosphere.Fog, Atmosphere.FogStart, Atmosphere.FogEnd) = _fog;
        Destroy(_focusEffect);
        Destroy(_bloom);
        _camera.Subject = null;
        _camera.OpponentSphere = default;
        _camera.Clearance = 0;
        _camera.CloseUpTarget = null;
        _camera.KeptVisible.Clear();
    }

    /// <summary>Returns by how many pixels two fingers have moved apart. 0 unless they move in opposite directions.</summary>
    internal static float GetPinch()
    {
        if (Global.IsJoystickPressed || Input.Touches is not [{ Phase: TouchPhase.Moved } a, { Phase: TouchPhase.Moved } b])
            return 0;
        var first = a.Movement.Length();
        var second = b.Movement.Length();
        if (first <= 1 || second <= 1 || Vector2.Dot(a.Movement, b.Movement) >= -0.5f * first * second)
            return 0;
        return Vector2.Dot(a.Position - b.Position, a.Movement) > 0 ? first + second : -first - second;
    }

    private void FollowLeader()
    {
        var leader = GetLeaderPos();
        _camera!.Transform.Position = leader - _camera.Transform.Forward * Distance + Vector3.Transform(_offset,
            _camera.Transform.Rotation);
        // With a greater distance the ground at the upper edge of the screen is farther away, too.
        _camera.Far = farClip + Distance - _offset.Z - minZoomDist;
        _camera.Subject = _leader == null ? null : leader;
        _camera.OpponentSphere = FindOpponentSphere();
        _camera.KeptVisible.Clear();
        foreach (var (middle, radius) in Global.Data.GameScene?.Telegraphs.Circles ?? [])
            _camera.KeptVisible.Add((new Vector3(middle.X / 100f, leader.Y - _currentHeight, middle.Y / 100f), radius / 100f));
    }

    /// <summary>Returns the sphere around the opponent, selected character or interactable object. Objects like lamps are tall but narrow,
    /// so their radius is limited.</summary>
    private static (Vector3 Middle, float Radius) FindOpponentSphere()
    {
        if (Global.Data.GameScene?.Targets is not { } targets
            || (targets.Opponent ?? targets.Selected ?? targets.InteractionTarget) is not { } sprite)
            return default;
        var (middle, radius) = GetBodySphere(sprite);
        var isObject = sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsGatherNPC: true };
        return (middle, isObject ? Math.Min(radius, MinRadius) : radius);
    }

    /// <summary>Returns the centre of a character's body and its radius.</summary>
    internal static (Vector3 Middle, float Radius) GetBodySphere(GSprite sprite)
    {
        if (sprite.CurrTrans is not { } transform)
            return default;
        var height = Nameplates.GetHeight(sprite);
        return (transform.Position + Vector3.UnitY * (height / 2), Math.Clamp(height, MinRadius, MaxRadius));
    }

    /// <summary>Finds and prepares the scene camera. Returns false if there is none yet.</summary>
    private bool TryInitialize()
    {
        if (_camera.Exists())
            return true;
        _camera = Global.MainCamera.OrNull() ?? UIGlobal.MainCamera;
        if (_camera == null)
        {
            OBDebug.LogError("The player camera cannot start: there is no main camera");
            return false;
        }
        canZoom &= ConfigSettings.GetSettingMapVOByCode(Global.Data.roleData?.MapCode ?? -1) is { Zooming: >= 1 };
        if (canZoom) _zoom = _currentZoom = SavedZoom.Value ?? _zoom;
        _currentHeight = yOffset;
        _followRotation = Angles.FromEuler(xAngle, 45, 0);
        _camera.Background = Atmosphere.FogColor;
        _fog = (Is_fog, Atmosphere.FogStart, Atmosphere.FogEnd);
        _bloom = haveBloom ? _camera.Host.GetOrAddComponent<FxBloom>() : _camera.Host.GetComponent<FxBloom>();
        if (haveBloom)
            (_bloom!.threshold, _bloom.intensity, _bloom.blurSize, _bloom.blurType) = (threshold, intensity, blurSize, blurType);
        if (haveBloom && Shader.Find(fastBloomShader) is { } shader)
            _bloom!.Shader = shader;
        _bloomIntensity = _bloom.OrNull()?.intensity ?? 0;
        _focusEffect = _camera.Host.AddComponent(new FxDepthOfField { Enabled = false });
        QdQualityManager.OnBloomSettingChanged += OnBloomSettingChanged;
        if (Global.UICamera.Exists())
            Global.UICamera.Enabled = true;
        ApplyFollowView();
        return true;
    }

    private void OnBloomSettingChanged()
    {
        if (_bloom.Exists() && _focusEffect is not { Enabled: true })
            _bloom.Enabled = QdQualityManager.CameraBloomEnabled;
    }
}
