using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Grows from nothing to its full size in the time that its effect plays.</summary>
public sealed class FxGrow : Behaviour
{
    private FxPlayController? _effect;
    private float _age;

    protected override void OnEnabled()
    {
        (_effect, _age) = (Host.GetComponentInParent<FxPlayController>(), 0);
        Transform.LocalScale = Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        _age += GameTime.Delta;
        Transform.LocalScale = Vector3.One * (_effect is { duration: > 0 and var whole } ? Math.Min(1, _age / whole) : 1);
    }
}
