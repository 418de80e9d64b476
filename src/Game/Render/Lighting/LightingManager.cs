using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a land: its light and air. Under the earth a lamp goes with the leader.</summary>
public sealed partial class LightingManager : Behaviour
{
    private const float GroundLightFactor = 0.6f;

    private readonly record struct LightState(Color LightColor, float Intensity, float Range, Color Ambient, Color Fog, Vector2 FogRange, bool IsLamp);

    /// <summary>Where the lamp hangs, seen from the leader's feet.</summary>
    public Vector3 pointLightLocalPos = new(0, 2, 0);

    public AreaLightSettings defaultLighting = new();

    private LightState _currentState;
    private Vector3 _lastLeaderPosition;

    /// <summary>Whether a lamp goes with the leader in the land that is shown.</summary>
    public static bool GetUsePointLight { get; private set; }

    /// <summary>Gives the light that is shown to the shaders, and to the sun.</summary>
    public void UpdateLightParameters()
    {
        if (GetUsePointLight != _currentState.IsLamp)
        {
            GetUsePointLight = _currentState.IsLamp;
            Global.Data.GameScene?.Leader?.UpdateFakeShadow();
        }
        Rendering.SetGlobalKeyword("_POINT_LIGHT", _currentState.IsLamp);
        var color = Scale(_currentState.LightColor, _currentState.Intensity);
        Rendering.SetGlobal("_PointParams", new Vector4(color.R, color.G, color.B, 9 / Math.Max(0.1f, _currentState.Range * _currentState.Range - 4)));
        if (Light.Main is { } light)
            (light.Kind, light.Color, light.Intensity) = (_currentState.IsLamp
                ? LightKind.Point : LightKind.Directional, _currentState.LightColor, _currentState.Intensity);
    }

    public Vector3 GetLeaderWorldPos() => _lastLeaderPosition = SetShadowMap.FindLeaderOrViewCenter(_lastLeaderPosition);

    protected override void OnStarted()
    {
        ApplyState(CreateState(defaultLighting));
        WatchAreas();
    }

    /// <summary>After the leader has gone his way.</summary>
    protected override void OnLateUpdate()
    {
        LightFading();
        if (_currentState.IsLamp)
            Rendering.SetGlobal("_PointLightPos", new Vector4(GetLeaderWorldPos() + pointLightLocalPos, 0));
    }

    protected override void OnDestroyed()
    {
        GetUsePointLight = false;
        Rendering.SetGlobalKeyword("_POINT_LIGHT", false);
    }

    private static LightState CreateState(AreaLightSettings area) => new(area.lightColor, area.lightIntensity, area.lightRange,
        Scale(area.ambientColor, area.ambientIntensity), area.fogColor, area.fogRange, area.usePointLight);

    partial void WatchAreas();

    partial void LightFading();

    private void ApplyState(LightState look)
    {
        if (_currentState.IsLamp != look.IsLamp)
            GetComponent<SetShadowMap>()?.SetHideShadow(look.IsLamp);
        _currentState = look;
        (Atmosphere.Ambient, Atmosphere.GroundAmbient) = (look.Ambient, Scale(look.Ambient, GroundLightFactor));
        (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogStart, Atmosphere.FogEnd) = (true, look.Fog, look.FogRange.X, look.FogRange.Y);
        UpdateLightParameters();
    }

    private static Color Scale(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor);
}
