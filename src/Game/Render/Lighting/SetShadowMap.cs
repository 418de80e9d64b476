using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Gives the player's character a shadow with a higher resolution than the sun's shadow map. Without a fast graphics card he only
/// has a round spot at his feet.</summary>
public sealed partial class SetShadowMap : Behaviour
{
    private const int TextureSize = 256;

    /// <summary>In metres: the captured space around the character, with room for a rider with wings.</summary>
    private const float HalfWidth = 2.15f;
    private const float CaptureDepth = 10;
    private const float SunDistance = 3;
    private const float CenterHeight = 1.8f;

    /// <summary>Whether the map allows this shadow.</summary>
    public bool castShadow = true;

    /// <summary>Part of the sunlight that the shadow removes.</summary>
    public float shadowStrength = 0.5f;

    private static readonly int LeaderMask = Layers.Mask("Leader");

    private static SetShadowMap? _current;

    private SceneObject? _shadowCaster;
    private Camera? _shadowCamera;
    private Projector? _projector;
    private RenderTexture? _shadowMap;
    private Vector3 _lastPosition;
    private bool _isHidden;

    /// <summary>Whether the character has a round spot at his feet instead of a real shadow.</summary>
    public static bool UsesRoundSpot =>
        LightingManager.GetUsePointLight || !(_current.Exists() ? _current!.IsShadowActive : QdQualityManager.ShadowEnabled);

    private bool IsShadowActive => !_isHidden && castShadow && QdQualityManager.ShadowEnabled;

    /// <summary>Hides the shadow while a point light replaces the sun.</summary>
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
        // The sun must not cast a second shadow of the character.
        if (Light.Main is { } sun)
            sun.ShadowLayers = IsShadowActive ? sun.ShadowLayers & ~LeaderMask : sun.ShadowLayers | LeaderMask;
        OBDebug.Log($"player shadow: hidden {_isHidden}, allowed by map {castShadow}, by quality {QdQualityManager.ShadowEnabled}");
        Global.Data.GameScene?.Leader?.UpdateFakeShadow();
    }

    public void OnShadowSettingChanged()
    {
        if (this.Exists()) SetShadowVisibility();
    }

    /// <summary>Creates a camera that sees the character from the sun's direction, and a projector that casts the shadow.</summary>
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
            Depth = float.MinValue, // render before the cameras that show the shadow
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

    /// <summary>Creates the texture that the shadow camera renders to.</summary>
    public void CreateShadowMap()
    {
        if (!_shadowCaster.Exists())
            return;
        _shadowMap ??= RenderTexture.GetTemporary(TextureSize, TextureSize, 24, RenderFormat.OneChannel);
        (_shadowCamera!.Target, _shadowCamera.Enabled, _projector!.Material!.MainTexture) = (_shadowMap, true, _shadowMap);
    }

    /// <summary>Turns the shadow in the direction of the sun.</summary>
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

    /// <summary>Returns the position of the player's character, or the centre of the view if there is none.</summary>
    public Vector3 GetLeaderWorldPos() => _lastPosition = FindLeaderOrViewCenter(_lastPosition, Layers.Everything);

    /// <summary>Returns the position of the player's character. Without one returns the point that the camera looks at, or else the last
    /// position.</summary>
    /// <param name="layers">Mask of the layers on which the point may be.</param>
    internal static Vector3 FindLeaderOrViewCenter(Vector3 last, int layers)
    {
        if (SceneObject.FindWithTag("Leader") is { } leader)
            return leader.Transform.Position;
        return Global.MainCamera.OrNull()?.Transform is { } eye
            && Physics.Raycast(new Ray(eye.Position, eye.Forward), 50, layers, out var hit) ? hit.Point : last;
    }

    partial void TurnLight();

    protected override void OnCreated()
    {
        _current = this;
        TurnLight();
        QdQualityManager.OnShadowSettingChanged += OnShadowSettingChanged;
    }

    protected override void OnStarted() => SetShadowVisibility();

    // Late, after the player's character has moved.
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
