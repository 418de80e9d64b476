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
    private double _start;
    private bool _isChanging;

    protected override void OnStarted()
    {
        _target = defaultLighting;
        Show(LookOf(defaultLighting));
    }

    /// <summary>After the leader has gone his way.</summary>
    protected override void OnLateUpdate()
    {
        if (SceneObject.FindWithTag("Leader") is not { } leader)
            return;
        Enter(leader.Transform.Position);
        if (_isChanging)
            Fade();
        if (_shown.IsLamp)
            Rendering.SetGlobal("_PointLightPos", new Vector4(leader.Transform.Position + pointLightLocalPos, 0));
    }

    protected override void OnDestroyed() => Rendering.SetGlobalKeyword("_POINT_LIGHT", false);

    private static Look LookOf(AreaLightSettings area) => new(area.lightColor, area.lightIntensity, area.lightRange,
        Times(area.ambientColor, area.ambientIntensity), area.fogColor, area.fogRange, area.usePointLight);

    private void Enter(Vector3 place)
    {
        _entered.RemoveAll(area => !area.Contains(place));
        foreach (var area in areas)
            if (!_entered.Contains(area) && area.Contains(place))
                _entered.Add(area);
        var target = _entered.Count > 0 ? _entered[^1] : defaultLighting;
        if (target == _target)
            return;
        (_target, _from, _start, _isChanging) = (target, _shown, GameTime.Time, true);
    }

    private void Fade()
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
        Rendering.SetGlobalKeyword("_POINT_LIGHT", look.IsLamp);
        var color = Times(look.Light, look.Intensity);
        Rendering.SetGlobal("_PointParams", new Vector4(color.R, color.G, color.B, 9 / Math.Max(0.1f, look.Range * look.Range - 4)));
        if (Light.Main is not { } light)
            return;
        (light.Kind, light.Color, light.Intensity) = (look.IsLamp ? LightKind.Point : LightKind.Directional, look.Light, look.Intensity);
    }

    private static Color Times(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor);
}
