/*
 * Turns area settings into a LightState and passes it to the atmosphere, the shaders and the main
 * light. ApplyState stores the state and calls UpdateLightParameters, which reads it from
 * _currentState. While the state is a lamp, OnLateUpdate moves the main light along with the
 * player in each frame.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Applies the light and fog settings of a map. In caves a point light follows the player.</summary>
public sealed partial class LightingManager : Behaviour
{
    private const float GroundLightFactor = 0.6f;

    private static readonly int GroundMask = Layers.Mask("Terrain", "Non-Barrier");

    /// <summary>
    /// Ambient already includes its intensity, while LightColor and Intensity stay separate because
    /// the main light takes them one by one.
    /// </summary>
    private readonly record struct LightState(Color LightColor, float Intensity, float Range, Color Ambient, Color Fog, Vector2 FogRange,
        bool IsLamp);

    /// <summary>Position of the point light relative to the player's feet.</summary>
    public Vector3 pointLightLocalPos = new(0, 2, 0);

    public AreaLightSettings defaultLighting = new();

    private LightState _currentState;
    private Vector3 _lastLeaderPosition;

    /// <summary>Whether a point light follows the player at the moment.</summary>
    public static bool GetUsePointLight { get; private set; }

    /// <summary>Passes the current light settings to the shaders and to the sun.</summary>
    public void UpdateLightParameters()
    {
        if (GetUsePointLight != _currentState.IsLamp)
        {
            // Set before the call below, because SetShadowMap.UsesRoundSpot reads it.
            GetUsePointLight = _currentState.IsLamp;
            Global.Data.GameScene?.Leader?.UpdateFakeShadow();
        }
        Rendering.SetGlobalKeyword("_POINT_LIGHT", _currentState.IsLamp);
        var color = Scale(_currentState.LightColor, _currentState.Intensity);
        // The fourth value falls as the range grows: a range of 8 gives 9 / 60 = 0.15. At a range
        // of 2 the divisor would be 0, so it is kept at 0.1 or more, which limits the value to 90.
        Rendering.SetGlobal("_PointParams",
            new Vector4(color.R, color.G, color.B, 9 / Math.Max(0.1f, _currentState.Range * _currentState.Range - 4)));
        if (Light.Main is not { } light)
            return;
        light.Kind = _currentState.IsLamp ? LightKind.Point : LightKind.Directional;
        light.Color = _currentState.LightColor;
        light.Intensity = _currentState.Intensity;
    }

    /// <summary>
    /// Remembers the result, which is returned again when there is neither a player nor ground in
    /// the centre of the view.
    /// </summary>
    public Vector3 GetLeaderWorldPos() => _lastLeaderPosition = SetShadowMap.FindLeaderOrViewCenter(_lastLeaderPosition, GroundMask);

    protected override void OnStarted()
    {
        ApplyState(CreateState(defaultLighting));
        WatchAreas();
    }

    // Late, after the player's character has moved.
    protected override void OnLateUpdate()
    {
        LightFading();
        if (!_currentState.IsLamp)
            return;
        var place = GetLeaderWorldPos() + pointLightLocalPos;
        Light.Main?.Transform.Position = place;
        Rendering.SetGlobal("_PointLightPos", new Vector4(place, 0));
    }

    protected override void OnDestroyed()
    {
        // Static and global values outlive this object, so they are reset here.
        GetUsePointLight = false;
        Rendering.SetGlobalKeyword("_POINT_LIGHT", false);
    }

    private static LightState CreateState(AreaLightSettings area) => new(area.lightColor, area.lightIntensity, area.lightRange,
        Scale(area.ambientColor, area.ambientIntensity), area.fogColor, area.fogRange, area.usePointLight);

    partial void WatchAreas();

    partial void LightFading();

    private void ApplyState(LightState state)
    {
        // Compares with the old state, so it must come before the assignment below. The initial
        // state is no lamp, so starting in sunlight does not call SetHideShadow.
        if (_currentState.IsLamp != state.IsLamp)
            GetComponent<SetShadowMap>()?.SetHideShadow(state.IsLamp);
        _currentState = state;
        (Atmosphere.Ambient, Atmosphere.GroundAmbient) = (state.Ambient, Scale(state.Ambient, GroundLightFactor));
        (Atmosphere.Fog, Atmosphere.FogColor, Atmosphere.FogStart, Atmosphere.FogEnd) = (true, state.Fog, state.FogRange.X,
            state.FogRange.Y);
        UpdateLightParameters();
    }

    /// <summary>
    /// Does not carry over the alpha of the colour.
    /// </summary>
    private static Color Scale(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor);
}
