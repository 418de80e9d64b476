using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a land: gives the leader a shadow of his own, finer than what the sun throws of everybody else. Where the machine
/// cannot afford it, the round spot at his feet stays.</summary>
public sealed partial class SetShadowMap : Behaviour
{
    private const int Pixels = 256;

    /// <summary>Metres that it reaches to each side, away from the sun, and toward it from so far above his feet: room for a rider with wings.</summary>
    private const float Aside = 2.15f;
    private const float Deep = 10;
    private const float Before = 3;
    private const float Middle = 1.8f;

    /// <summary>This land allows it.</summary>
    public bool castShadow = true;

    /// <summary>How much of the sunlight it takes away.</summary>
    public float shadowStrength = 0.5f;

    private static readonly int Leaders = Layers.Mask("Leader");

    private static SetShadowMap? _current;

    private SceneObject? _caster;
    private Camera? _eye;
    private Projector? _projector;
    private RenderTexture? _map;
    private Vector3 _place;
    private bool _hides;

    /// <summary>Whether the leader keeps the round spot at his feet: a lamp throws no shadow.</summary>
    public static bool LeavesSpot =>
        LightingManager.GetUsePointLight || !(_current.Exists() ? _current!.IsReal : QdQualityManager.ShadowEnabled);

    private bool IsReal => !_hides && castShadow && QdQualityManager.ShadowEnabled;

    /// <summary>The light comes from a lamp that goes with the leader, or from the sun again.</summary>
    public void SetHideShadow(bool hide)
    {
        _hides = hide;
        SetShadowVisibility();
    }

    public void SetShadowVisibility()
    {
        if (IsReal)
        {
            InitShadowCaster();
            CreateShadowMap();
            SetShadowCaster();
        }
        else
            ReleaseShadowMap();
        _caster.OrNull()?.SetActive(IsReal);
        // The sun leaves out whom the caster draws.
        if (Light.Main is { } sun)
            sun.ShadowLayers = IsReal ? sun.ShadowLayers & ~Leaders : sun.ShadowLayers | Leaders;
        OBDebug.Log($"mHideShadow | {_hides}|castShadow | {castShadow} | QdQualityManager.ShadowEnabled | {QdQualityManager.ShadowEnabled}");
        Global.Data.GameScene?.Leader?.UpdateFakeShadow();
    }

    public void OnShadowSettingChanged()
    {
        if (this.Exists()) SetShadowVisibility();
    }

    /// <summary>An eye that sees the leader as the sun does, and a projector that throws what it sees.</summary>
    public void InitShadowCaster()
    {
        if (_caster.Exists())
            return;
        _caster = new SceneObject("Shadow Caster");
        _eye = _caster.AddComponent(new Camera
        {
            Clear = ClearMode.Color,
            Background = Color.White,
            Orthographic = true,
            Override = new Material("Hidden/EyeDepth"),
            CullingMask = Leaders,
            OrthographicSize = Aside,
            Near = 0,
            Far = Deep,
            Depth = float.MinValue, // before those that see the shadow
        });
        _projector = _caster.AddComponent(new Projector
        {
            Material = new Material("Hidden/ShadowProjector"),
            IgnoreLayers = ~Layers.Mask("Non-Barrier", "building", "Terrain"),
            OrthographicSize = Aside,
            Near = 0,
            Far = Deep,
        });
    }

    /// <summary>The picture that it sees.</summary>
    public void CreateShadowMap()
    {
        if (!_caster.Exists())
            return;
        _map ??= RenderTexture.GetTemporary(Pixels, Pixels, 24, RenderFormat.OneChannel);
        (_eye!.Target, _eye.Enabled, _projector!.Material!.MainTexture) = (_map, true, _map);
    }

    /// <summary>Turns it as the sun stands.</summary>
    public void SetShadowCaster()
    {
        if (!_caster.Exists())
            return;
        if (Light.Main is { } sun) _caster.Transform.Rotation = sun.Transform.Rotation;
        _projector!.Material!.SetFloat("_ShadowStrength", shadowStrength);
    }

    public void ReleaseShadowMap()
    {
        if (_map == null)
            return;
        RenderTexture.ReleaseTemporary(_map);
        _map = null;
        if (_eye.Exists())
            (_eye.Target, _eye.Enabled) = (null, false);
        if (_projector.Exists())
            _projector.Material!.MainTexture = null;
    }

    /// <summary>Where the leader stands; without one the middle of what the camera sees.</summary>
    public Vector3 GetLeaderWorldPos() => _place = LeaderOrView(_place);

    /// <summary>The same, or the place where he was last.</summary>
    internal static Vector3 LeaderOrView(Vector3 last)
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
        if (_caster.OrNull() is { ActiveSelf: true } caster)
            caster.Transform.Position = GetLeaderWorldPos() - caster.Transform.Forward * Before + Vector3.UnitY * Middle;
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
            sun.ShadowLayers |= Leaders;
        ReleaseShadowMap();
        Destroy(_projector.OrNull()?.Material);
        Destroy(_caster);
    }
}
