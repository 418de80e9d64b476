using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a land: its light and air, which change softly where the leader enters another part of it. Under the earth a lamp
/// goes with him.</summary>
public sealed class LightingManager : Behaviour
{
    private const float FromBelow = 0.6f;

    private readonly record struct Look(Color Light, float Intensity, float Range, Color Ambient, Color Fog, Vector2 FogRange, bool IsLamp);

    /// <summary>Where the lamp hangs, seen from the leader's feet.</summary>
    public Vector3 pointLightLocalPos = new(0, 2, 0);

    /// <summary>Outside all parts.</summary>
    public AreaLightSettings defaultLighting = new();
    public List<AreaLightSettings> areas = [];

    /// <summary>The parts that the leader is in, the last one entered at the end.</summary>
    private readonly List<AreaLightSettings> _entered = [];

    private AreaLightSettings? _target;
    private Look _shown, _from;
    private Vector3 _place;
    private double _start;
    private bool _isChanging;

    /// <summary>Whether a lamp goes with the leader in the land that is shown.</summary>
    public static bool GetUsePointLight { get; private set; }

    /// <summary>The part that was entered last gives the light.</summary>
    public void EnterLightingArea(AreaLightSettings area)
    {
        SetLightingChange(area);
        _entered.Add(area);
    }

    /// <summary>Back to the one entered before.</summary>
    public void ExitLightingArea(AreaLightSettings area)
    {
        var counts = _entered.Count == 0 || _entered[^1] == area;
        _entered.Remove(area);
        if (counts)
            SetLightingChange(_entered.Count > 0 ? _entered[^1] : defaultLighting);
    }

    /// <summary>Changes softly to another light, also in the middle of a change.</summary>
    public void SetLightingChange(AreaLightSettings lighting)
    {
        if (lighting != _target)
            (_target, _from, _start, _isChanging) = (lighting, _shown, GameTime.Time, true);
    }

    /// <summary>Gives the light that is shown to the shaders, and to the sun.</summary>
    public void UpdateLightParameters()
    {
        if (GetUsePointLight != _shown.IsLamp)
        {
            GetUsePointLight = _shown.IsLamp;
            Global.Data.GameScene?.Leader?.UpdateFakeShadow();
        }
        Rendering.SetGlobalKeyword("_POINT_LIGHT", _shown.IsLamp);
        var color = Times(_shown.Light, _shown.Intensity);
        Rendering.SetGlobal("_PointParams", new Vector4(color.R, color.G, color.B, 9 / Math.Max(0.1f, _shown.Range * _shown.Range - 4)));
        if (Light.Main is { } light)
            (light.Kind, light.Color, light.Intensity) = (_shown.IsLamp ? LightKind.Point : LightKind.Directional, _shown.Light, _shown.Intensity);
    }

    public Vector3 GetLeaderWorldPos() => _place = SetShadowMap.LeaderOrView(_place);

    protected override void OnStarted()
    {
        _target = defaultLighting;
        Show(LookOf(defaultLighting));
        foreach (var area in areas)
            Host.AddComponent(new LightingTrigger { data = area, lightControl = this });
    }

    /// <summary>After the leader has gone his way.</summary>
    protected override void OnLateUpdate()
    {
        if (_isChanging && !CGLightSettings.IsLit)
            LightFading();
        if (_shown.IsLamp)
            Rendering.SetGlobal("_PointLightPos", new Vector4(GetLeaderWorldPos() + pointLightLocalPos, 0));
    }

    protected override void OnDestroyed()
    {
        GetUsePointLight = false;
        Rendering.SetGlobalKeyword("_POINT_LIGHT", false);
    }

    private static Look LookOf(AreaLightSettings area) => new(area.lightColor, area.lightIntensity, area.lightRange,
        Times(area.ambientColor, area.ambientIntensity), area.fogColor, area.fogRange, area.usePointLight);

    private void LightFading()
    {
        var (from, to) = (_from, LookOf(_target!));
        var part = _target!.fadeTime > 0 ? Math.Min(1, (float)(GameTime.Time - _start) / _target.fadeTime) : 1;
        _isChanging = part < 1;
        // Between sun and lamp it grows dark for a moment.
        var intensity = from.IsLamp == to.IsLamp ? float.Lerp(from.Intensity, to.Intensity, part) : float.Lerp(-from.Intensity, to.Intensity, part);
        Show(new Look(Color.Lerp(from.Light, to.Light, part), MathF.Abs(intensity), float.Lerp(from.Range, to.Range, part), Color.Lerp(from.Ambient, to.Ambient, part),
            Color.Lerp(from.Fog, to.Fog, part), Vector2.Lerp(from.FogRange, to.FogRange, part), intensity > 0 || part == 1 ? to.IsLamp : from.IsLamp));
    }

    private void Show(Look look)
    {
        if (_shown.IsLamp != look.IsLamp)
            GetComponent<SetShadowMap>()?.SetHideShadow(look.IsLamp);
        _shown = look;
        (Atmosphere.Ambient, Atmosphere.GroundAmbient) = (look.Ambient, Times(look.Ambient, FromBelow));
        (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogStart, Atmosphere.FogEnd) = (true, look.Fog, look.FogRange.X, look.FogRange.Y);
        UpdateLightParameters();
    }

    private static Color Times(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor);
}
