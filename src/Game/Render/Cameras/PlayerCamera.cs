using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Follows the leader from above; the wheel or two fingers bring it nearer. Scripts may have it look at somebody closely for a while.</summary>
public sealed partial class PlayerCamera : Behaviour
{
    /// <summary>One turn of the wheel by a notch brings it nearer by this part of the way, as do so many pixels between two fingers.</summary>
    private const float ZoomPerNotch = 0.2f;
    private const float ZoomPerPixel = 0.02f;

    /// <summary>How fast it comes to its distance and height: neither a notch nor a mount is seen as a jump.</summary>
    private const float ZoomSpeed = 12;

    /// <summary>In metres: nobody takes less room than this around his middle.</summary>
    private const float MinRadius = 1.5f;

    /// <summary>Where the wheel stands until the player turns it: 0 is nearest, 1 farthest away.</summary>
    private const float DefaultZoom = 0.3f;

    /// <summary>How far above the leader's feet it looks, and how far away it may be. Mounts change them.</summary>
    public float yOffset = 1.15f, maxZoomDist = 30, minZoomDist = 16;

    /// <summary>What the two are without a mount.</summary>
    public float firstYOffset = 1.15f, firstMaxZoomDist = 30;

    public float xAngle = 45, fov = 25, farClip = 45;
    public bool canZoom = true;
    public bool Is_fog = true;

    // A shine over bright things.
    public bool haveBloom;
    public float threshold = 0.25f, intensity = 0.75f, blurSize = 1;
    public FxBloom.BlurType blurType;

    /// <summary>Empty for the usual one.</summary>
    public string fastBloomShader = "";

    /// <summary>Where the player left it. Behind the next gate it is as far away as before.</summary>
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

    /// <summary>How strong it is from afar.</summary>
    private float _bloomIntensity;

    private float Distance => Clamped.Lerp(minZoomDist, maxZoomDist, _currentZoom);

    /// <summary>How many times as much of the land the wheel shows as at first; 1 for less, too.</summary>
    public float VisibleAreaFactor => Math.Max(1, Clamped.Lerp(minZoomDist, maxZoomDist, _zoom) / Clamped.Lerp(minZoomDist, maxZoomDist, DefaultZoom));

    /// <summary>Stands behind the leader at once: the map has just been loaded.</summary>
    public void InitPlayerCamera()
    {
        // A land that brings its own keeps it switched off until the leader is there.
        Enabled = true;
        if (!TryInitialize())
            return;
        _camera!.Background = Color.Black;
        FollowLeader();
    }

    /// <summary>What it looks at: the leader, or the place where he was last.</summary>
    public Vector3 GetLeaderPos()
    {
        // He has another root after each new life, and the old one serves somebody else.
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
        // Over a window the wheel belongs to its lists.
        if (canZoom && UIPointer.isOverScene)
            SavedZoom.Value = _zoom = Math.Clamp(_zoom - Input.Wheel * ZoomPerNotch - GetPinch() * ZoomPerPixel, 0, 1);
        var left = MathF.Exp(-ZoomSpeed * GameTime.Delta);
        _currentZoom = float.Lerp(_zoom, _currentZoom, left);
        _currentHeight = float.Lerp(yOffset, _currentHeight, left);
        SetCameraState(CameraState.Normal);
        _offset = Vector3.Lerp(ComputeOffset(FindFramedEnemy(), Global.Data.GameScene?.Targets.Attacked == null ? HeroRadiusWithClickArea : HeroRadius), _offset,
            MathF.Exp(-OffsetSpeed * GameTime.Delta));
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

    /// <summary>Pixels that two fingers moved apart; 0 unless they move against each other.</summary>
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
        _camera!.Transform.Position = leader - _camera.Transform.Forward * Distance + Vector3.Transform(_offset, _camera.Transform.Rotation);
        // The farther away it is, the farther away lies the ground at the upper edge of the picture.
        _camera.Far = farClip + Distance - _offset.Z - minZoomDist;
        _camera.Subject = _leader == null ? null : leader;
        _camera.OpponentSphere = FindOpponentSphere();
        _camera.KeptVisible.Clear();
        foreach (var (middle, radius) in Global.Data.GameScene?.Telegraphs.Circles ?? [])
            _camera.KeptVisible.Add((new Vector3(middle.X / 100f, leader.Y - _currentHeight, middle.Y / 100f), radius / 100f));
    }

    /// <summary>Whom he fights, or else has chosen or could talk to. A lamp is tall, but slim: what stands beside it does not hide it.</summary>
    private static (Vector3 Middle, float Radius) FindOpponentSphere()
    {
        if (Global.Data.GameScene?.Targets is not { } targets
            || (targets.Opponent ?? targets.Selected ?? targets.InteractionTarget) is not { } somebody)
            return default;
        var (middle, radius) = GetBodySphere(somebody);
        return (middle, somebody.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(somebody.ExtensionID) is { IsGatherNPC: true }
            ? Math.Min(radius, MinRadius) : radius);
    }

    /// <summary>The middle of somebody's body, and how far it reaches.</summary>
    internal static (Vector3 Middle, float Radius) GetBodySphere(GSprite somebody)
    {
        var height = Nameplates.GetHeight(somebody);
        return somebody.CurrTrans is { } place ? (place.Position + Vector3.UnitY * (height / 2), Math.Clamp(height, MinRadius, 3.5f)) : default;
    }

    /// <summary>Takes over the scene's camera; false while there is none.</summary>
    private bool TryInitialize()
    {
        if (_camera.Exists())
            return true;
        _camera = Global.MainCamera.OrNull() ?? UIGlobal.MainCamera;
        if (_camera == null)
        {
            OBDebug.LogError("PlayerCamera中mCamera为null");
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
