using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The wind in all that grows, from one direction and with one force.</summary>
public sealed class FxWindControl : Behaviour
{
    private static FxWindControl? _instance;

    [Serialized] private Vector4 windDirection = new(0.7f, 0, 0.7f, 0);
    [Serialized] private float windForce = 1;

    /// <summary>How much stronger it is in the gusts that run over the land.</summary>
    [Serialized] private float gusts;

    /// <summary>The one on the scene's camera; null while there is none.</summary>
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
