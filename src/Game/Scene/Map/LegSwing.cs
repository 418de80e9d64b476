using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a small animal: the parts called "leg" swing as it goes, and where it rests the one called "head" goes down now and then, to peck or to sniff.</summary>
public sealed class LegSwing : Behaviour
{
    /// <summary>Metres from one step to the next, and degrees.</summary>
    public float Stride = 0.25f, Swing = 32, Nod = 45;

    private const float Nods = 5;

    private readonly List<Transform> _legs = [];
    private Transform? _head;
    private Vector3 _place;
    private float _way, _rest;

    protected override void OnCreated()
    {
        foreach (var part in Host.GetComponentsInChildren<Transform>(includeInactive: true))
            if (part.Name.StartsWith("leg", StringComparison.Ordinal)) _legs.Add(part);
            else if (part.Name == "head") _head = part;
    }

    protected override void OnLateUpdate()
    {
        var gone = Vector3.Distance(Transform.Position, _place);
        _place = Transform.Position;
        _way += gone;
        _rest = gone > 0 ? 0 : _rest + GameTime.Delta;
        for (var i = 0; i < _legs.Count; i++)
            _legs[i].LocalRotation = Angles.FromEuler(_rest > 0 ? 0 : Swing * MathF.Sin(_way / Stride * MathF.PI + i * MathF.PI), 0, 0);
        // Twice, then it looks up for a while.
        if (_head != null) _head.LocalRotation = Angles.FromEuler(Nod * Math.Max(0, MathF.Sin(_rest * Nods)) * (_rest % 4 < 2 * MathF.Tau / Nods ? 1 : 0), 0, 0);
    }
}
