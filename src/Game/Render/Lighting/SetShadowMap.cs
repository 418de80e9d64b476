using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a land: gives the leader a shadow of his own, finer than what the sun throws of everybody else. Where the machine
/// cannot afford it, the round spot at his feet stays.</summary>
public sealed partial class SetShadowMap : Behaviour
{
    private const int TextureSize = 256;

    /// <summary>Metres that it reaches to each side, away from the sun, and toward it from so far above his feet: room for a rider with wings.</summary>
    private const float HalfWidth = 2.15f;
    private const float CaptureDepth = 10;
    private const float SunDistance = 3;
    private const float CenterHeight = 1.8f;

    /// <summary>This land allows it.</summary>
    public bool castShadow = true;

    /// <summary>How much of the sunlight it takes away.</summary>
    public float shadowStrength = 0.5f;

    private static readonly int LeaderMask = Layers.Mask("Leader");

    private static SetShadowMap? _current;

    private SceneObject? _shadowCaster;
    private Camera? _shadowCamera;
    private Projector? _projector;
    private RenderTexture? _shadowMap;
    private Vector3 _lastPosition;
    private bool _isHidden;

    /// <summary>Whether the leader keeps the round spot at his feet: a lamp throws no shadow.</summary>
    public static bool UsesRoundSpot =>
        LightingManager.GetUsePointLight || !(_current.Exists() ? _current!.IsShadowActive : QdQualityManager.ShadowEnabled);

    private bool IsShadowActive => !_isHidden && castShadow && QdQualityManager.ShadowEnabled;

    /// <summary>The light comes from a lamp that goes with the leader, or from the sun again.</summary>
    public void SetHideShadow(bool hide)
    {
        _isHidden = hide;
        SetShadowVisibility();
    }

    public void SetShadowVisibility()
    {
        if (IsShadowActive)
        {
            InitShadowCaster();
            CreateShadowMap();
            SetShadowCaster();
        }
        else
            ReleaseShadowMap();
        _shadowCaster.OrNull()?.SetActive(IsShadowActive);
        // The sun leaves out whom the caster draws.
        if (Light.Main is { } sun)
            sun.ShadowLayers = IsShadowActive ? sun.ShadowLayers & ~LeaderMask : sun.ShadowLayers | LeaderMask;
        OBDebug.Log($"mHideShadow | {_isHidden}|castShadow | {castShadow} | QdQualityManager.ShadowEnabled | {QdQualityManager.ShadowEnabled}");
        Global.Data.GameScene?.Leader?.UpdateFakeShadow();
    }

    public void OnShadowSettingChanged()
    {
        if (this.Exists()) SetShadowVisibility();
    }

    /// <summary>An eye that sees the leader as the sun does, and a projector that throws what it sees.</summary>
    public void InitShadowCaster()
    {
        if (_shadowCaster.Exists())
            return;
        _shadowCaster = new SceneObject("Shadow Caster");
        _shadowCamera = _shadowCaster.AddComponent(new Camera
        {
            Clear = ClearMode.Color,
            Background = Color.White,
            Orthographic = true,
            Override = new Material("Hidden/EyeDepth"),
            CullingMask = LeaderMask,
            OrthographicSize = HalfWidth,
            Near = 0,
            Far = CaptureDepth,
            Depth = float.MinValue, // before those that see the shadow
        });
        _projector = _shadowCaster.AddComponent(new Projector
        {
            Material = new Material("Hidden/ShadowProjector"),
            IgnoreLayers = ~Layers.Mask("Non-Barrier", "building", "Terrain"),
            OrthographicSize = HalfWidth,
            Near = 0,
            Far = CaptureDepth,
        });
    }

    /// <summary>The picture that it sees.</summary>
    public void CreateShadowMap()
    {
        if (!_shadowCaster.Exists())
            return;
        _shadowMap ??= RenderTexture.GetTemporary(TextureSize, TextureSize, 24, RenderFormat.OneChannel);
        (_shadowCamera!.Target, _shadowCamera.Enabled, _projector!.Material!.MainTexture) = (_shadowMap, true, _shadowMap);
    }

    /// <summary>Turns it as the sun stands.</summary>
    public void SetShadowCaster()
    {
        if (!_shadowCaster.Exists())
            return;
        if (Light.Main is { } sun) _shadowCaster.Transform.Rotation = sun.Transform.Rotation;
        _projector!.Material!.SetFloat("_ShadowStrength", shadowStrength);
    }

    public void ReleaseShadowMap()
    {
        if (_shadowMap == null)
            return;
        RenderTexture.ReleaseTemporary(_shadowMap);
        _shadowMap = null;
        if (_shadowCamera.Exists())
            (_shadowCamera.Target, _shadowCamera.Enabled) = (null, false);
        if (_projector.Exists())
            _projector.Material!.MainTexture = null;
    }

    /// <summary>Where the leader stands; without one the middle of what the camera sees.</summary>
    public Vector3 GetLeaderWorldPos() => _lastPosition = FindLeaderOrViewCenter(_lastPosition);

    /// <summary>The same, or the place where he was last.</summary>
    internal static Vector3 FindLeaderOrViewCenter(Vector3 last)
    {
        if (SceneObject.FindWithTag("Leader") is { } leader)
            return leader.Transform.Position;
        return Global.MainCamera.OrNull()?.Transform is { } eye
            && Physics.Raycast(new Ray(eye.Position, eye.Forward), 50, Layers.Everything, out var ground) ? ground.Point : last;
    }

    partial void TurnLight();

    protected override void OnCreated()
    {
        _current = this;
        TurnLight();
        QdQualityManager.OnShadowSettingChanged += OnShadowSettingChanged;
    }

    protected override void OnStarted() => SetShadowVisibility();

    /// <summary>After the leader has gone his way.</summary>
    protected override void OnLateUpdate()
    {
        if (_shadowCaster.OrNull() is { ActiveSelf: true } caster)
            caster.Transform.Position = GetLeaderWorldPos() - caster.Transform.Forward * SunDistance + Vector3.UnitY * CenterHeight;
    }

    protected override void OnPaused(bool paused)
    {
        if (paused)
            ReleaseShadowMap();
        else
            SetShadowVisibility();
    }

    protected override void OnDestroyed()
    {
        QdQualityManager.OnShadowSettingChanged -= OnShadowSettingChanged;
        if (_current == this && Light.Main is { } sun)
            sun.ShadowLayers |= LeaderMask;
        ReleaseShadowMap();
        Destroy(_projector.OrNull()?.Material);
        Destroy(_shadowCaster);
    }
}
