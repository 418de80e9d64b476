using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Flies to a target in a fixed time, straight or in an arc. Follows the target if it moves.</summary>
public sealed class FxMoveTowardsTarget : Behaviour
{
    public Transform? target;

    /// <summary>In seconds.</summary>
    public float duration;

    /// <summary>Height of the arc above the straight line.</summary>
    public float maxHeight;

    private Vector3 _from, _to;
    private double _start;

    protected override void OnEnabled()
    {
        if (target.Exists())
            (_from, _to, _start) = (Transform.Position, target.Position, GameTime.Time);
        else
            Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (target.Exists())
            _to = target.Position;
        var part = duration > 0 ? Math.Min(1, (float)(GameTime.Time - _start) / duration) : 1;
        Transform.Position = Vector3.Lerp(_from, _to, part) + Vector3.UnitY * (4 * Math.Max(0, maxHeight) * part * (1 - part));
        if (part == 1)
            Enabled = false;
    }
}
