using System.Numerics;

namespace Dawnmere.Game;

// Maps whose areas have their own lighting. It fades when the player enters another area.
public sealed partial class LightingManager
{
    public List<AreaLightSettings> areas = [];

    /// <summary>Areas that the player is in, the one entered last at the end.</summary>
    private readonly List<AreaLightSettings> _entered = [];

    private AreaLightSettings? _target;
    private LightState _startState;
    private double _fadeStart;
    private bool _isChanging;

    /// <summary>Uses the lighting of the area entered last.</summary>
    public void EnterLightingArea(AreaLightSettings area)
    {
        SetLightingChange(area);
        _entered.Add(area);
    }

    /// <summary>Leaves an area. If its lighting was in use, returns to that of the area entered before or, without one, of the
    /// map.</summary>
    public void ExitLightingArea(AreaLightSettings area)
    {
        var counts = _entered.Count == 0 || _entered[^1] == area;
        _entered.Remove(area);
        if (counts)
            SetLightingChange(_entered.Count > 0 ? _entered[^1] : defaultLighting);
    }

    /// <summary>Fades to another lighting, also while a fade is running.</summary>
    public void SetLightingChange(AreaLightSettings lighting)
    {
        if (lighting != (_target ?? defaultLighting))
            (_target, _startState, _fadeStart, _isChanging) = (lighting, _currentState, GameTime.Time, true);
    }

    partial void WatchAreas()
    {
        foreach (var area in areas)
            Host.AddComponent(new LightingTrigger { data = area, lightControl = this });
    }

    partial void LightFading()
    {
        if (!_isChanging || CGLightSettings.IsLit)
            return;
        var from = _startState;
        var to = CreateState(_target!);
        var part = _target!.fadeTime > 0 ? Math.Min(1, (float)(GameTime.Time - _fadeStart) / _target.fadeTime) : 1;
        _isChanging = part < 1;
        // A change between sun and lamp fades through darkness.
        var intensity = from.IsLamp == to.IsLamp
            ? float.Lerp(from.Intensity, to.Intensity, part)
            : float.Lerp(-from.Intensity, to.Intensity, part);
        ApplyState(new LightState(Color.Lerp(from.LightColor, to.LightColor, part), MathF.Abs(intensity),
            float.Lerp(from.Range, to.Range, part), Color.Lerp(from.Ambient, to.Ambient, part),
            Color.Lerp(from.Fog, to.Fog, part), Vector2.Lerp(from.FogRange, to.FogRange, part), intensity > 0 || part == 1
                ? to.IsLamp
                : from.IsLamp));
    }
}
