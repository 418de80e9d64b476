using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Animates a small animal. Parts called "leg" swing while it walks, and the part called "head" nods while it stands.</summary>
public sealed class LegSwing : Behaviour
{
    /// <summary>Length of a step in m, and the angles of legs and head in degrees.</summary>
    public float Stride = 0.25f, Swing = 32, Nod = 45;

    private const float NodSpeed = 5;

    private readonly List<Transform> _legs = [];
    private Transform? _head;
    private Vector3 _lastPosition;
    private float _distance, _restTime;

    protected override void OnCreated()
    {
        foreach (var part in Host.GetComponentsInChildren<Transform>(includeInactive: true))
            if (part.Name.StartsWith("leg", StringComparison.Ordinal)) _legs.Add(part);
            else if (part.Name == "head") _head = part;
    }

    protected override void OnLateUpdate()
    {
        var distance = Vector3.Distance(Transform.Position, _lastPosition);
        _lastPosition = Transform.Position;
        _distance += distance;
        _restTime = distance > 0 ? 0 : _restTime + GameTime.Delta;
        for (var i = 0; i < _legs.Count; i++)
            _legs[i].LocalRotation = Angles.FromEuler(_restTime > 0
                ? 0 : Swing * MathF.Sin(_distance / Stride * MathF.PI + i * MathF.PI), 0, 0);
        // The head goes down twice, and then stays up for a while.
        if (_head != null)
            _head.LocalRotation = Angles.FromEuler(Nod * Math.Max(0,
                MathF.Sin(_restTime * NodSpeed)) * (_restTime % 4 < 2 * MathF.Tau / NodSpeed ? 1 : 0), 0, 0);
    }
}
