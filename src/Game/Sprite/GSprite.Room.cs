using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>A great monster may come to stand where a hero is, or he within it. His model then steps out to its edge: the player sees himself.</remarks>
public partial class GSprite
{
    /// <summary>In metres: whose body reaches less far hides nobody. A hero needs so much room himself, and steps aside so fast.</summary>
    private const float GreatReach = 0.8f, HerosReach = 0.35f, SidestepSpeed = 6;

    /// <summary>Down the screen, where nothing hides him: for whoever stands in the very middle.</summary>
    private static readonly Vector3 TowardEye = Vector3.Normalize(new Vector3(-1, 0, -1));

    /// <summary>How far the model stands from its place.</summary>
    private Vector3 _aside;

    /// <summary>How far the body of a great monster reaches from its middle; 0 for all others.</summary>
    private float _reach;

    internal void MeasureReach(Vector3 size) => _reach = (size.X + size.Z) / 4 is >= GreatReach and var reach ? reach : 0;

    /// <summary>Once a frame, for heroes.</summary>
    private void StepAside()
    {
        if (CurrTrans is not { } place || LockSpriteChangePosition)
            return;
        foreach (var other in ObjectsManager.SpriteList.Values)
        {
            if (other is not { _reach: > 0, CurrTrans: { } body })
                continue;
            var way = (place.LocalPosition - body.LocalPosition) with { Y = 0 };
            var (far, room) = (way.Length(), other._reach + HerosReach);
            if (far >= room)
                continue;
            var step = (far > 0.01f ? way / far : TowardEye) * Math.Min(room - far, SidestepSpeed * GameTime.Delta);
            _aside += step;
            Move3D(step);
        }
    }

    /// <summary>Whoever goes on comes back to his place on the way, never by himself.</summary>
    private void StepBack(Vector3 moved)
    {
        var (left, far) = (_aside.Length(), (moved with { Y = 0 }).Length());
        _aside = far < left ? _aside * (1 - far / left) : Vector3.Zero;
    }
}
