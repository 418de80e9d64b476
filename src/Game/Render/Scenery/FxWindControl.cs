using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Direction and strength of the wind in grass and trees.</summary>
public sealed class FxWindControl : Behaviour
{
    private static FxWindControl? _instance;

    [Serialized] private Vector4 windDirection = new(0.7f, 0, 0.7f, 0);
    [Serialized] private float windForce = 1;

    /// <summary>Additional strength of gusts.</summary>
    [Serialized] private float gusts;

    /// <summary>The wind of the scene camera, or null if there is no camera.</summary>
    public static FxWindControl? Instance =>
        _instance.Exists() ? _instance : _instance = UIGlobal.MainCamera?.Host.GetOrAddComponent<FxWindControl>();

    public Vector4 WindDirection
    {
        get => windDirection;
        set => Rendering.SetGlobal("_WindDirection", windDirection = value);
    }

    public float WindForce
    {
        get => windForce;
        set => Rendering.SetGlobal("_WindForce", windForce = value);
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnStarted()
    {
        (WindDirection, WindForce) = (windDirection, windForce);
        Rendering.SetGlobal("_Gusts", gusts);
    }

    protected override void OnDestroyed() => Rendering.SetGlobal("_Gusts", 0);
}
