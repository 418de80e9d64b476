using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A half-line in the world.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>Something that rays hit.</summary>
public abstract class Collider : Behaviour
{
    /// <summary>Does not stand in the way; movers are told when they enter and leave it. Rays hit it all the same.</summary>
    public bool IsTrigger;

    private Bounds _localBounds = Bounds.Empty, _worldBounds = Bounds.Empty;
    private int _boundsVersion = -1;

    static Collider() => Physics.Initialize();

    /// <summary>The box around it in the world.</summary>
    public Bounds WorldBounds
    {
        get
        {
            var local = LocalBounds;
            if (_boundsVersion != Transform.Version || _localBounds != local)
            {
                _localBounds = local;
                _worldBounds = local.Transform(Transform.ToWorld);
                _boundsVersion = Transform.Version;
            }
            return _worldBounds;
        }
    }

    /// <summary>Its number in the list of all colliders that are on.</summary>
    internal int Index { get; set; }

    /// <summary>The box around it in its object's space.</summary>
    internal abstract Bounds LocalBounds { get; }

    /// <summary>Finds the nearest hit before the distance, which shrinks to it. Ray and normal are in the object's space.</summary>
    internal abstract bool Hits(in Ray local, ref float distance, out Vector3 normal);
}

/// <summary>A box that turns with its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center;
    public Vector3 Size = Vector3.One;

    internal override Bounds LocalBounds => new(Center - Vector3.Abs(Size) / 2, Center + Vector3.Abs(Size) / 2);

    /// <summary>A ray that begins inside does not hit: whoever stands in the box looks out of it.</summary>
    internal override bool Hits(in Ray local, ref float distance, out Vector3 normal)
    {
        normal = default;
        var box = LocalBounds;
        var enter = 0f;
        var leave = distance;
        var axis = -1;
        for (var i = 0; i < 3; i++)
        {
            var origin = local.Origin[i];
            var way = local.Direction[i];
            if (MathF.Abs(way) < 1e-9f)
            {
                if (origin < box.Min[i] || origin > box.Max[i])
                    return false;
                continue;
            }
            var near = (box.Min[i] - origin) / way;
            var far = (box.Max[i] - origin) / way;
            if (near > far)
                (near, far) = (far, near);
            if (near > enter)
                (enter, axis) = (near, i);
            leave = MathF.Min(leave, far);
            if (enter > leave)
                return false;
        }
        if (axis < 0)
            return false;
        normal[axis] = -MathF.Sign(local.Direction[axis]);
        distance = enter;
        return true;
    }
}

/// <summary>The triangles of a mesh: the ground and what stands on it. They are hit from both sides.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>Without one: what the object shows.</summary>
    public Mesh? Mesh;

    internal override Bounds LocalBounds => Mesh.Exists() ? Mesh.Bounds : Bounds.Empty;

    protected internal override void OnCreated() => Mesh ??= GetComponent<MeshRenderer>()?.Mesh;

    internal override bool Hits(in Ray local, ref float distance, out Vector3 normal)
    {
        normal = default;
        return Mesh.Exists() && Mesh.Bvh.Hits(local, ref distance, out normal);
    }
}

/// <summary>Marks an object that is tested against triggers with its own collider; the leader is one.</summary>
public sealed class TriggerActivator : Behaviour
{
    internal Collider? Collider => _collider.Exists() ? _collider : _collider = Host.GetComponent<Collider>();

    private Collider? _collider;

    protected internal override void OnEnabled() => Triggers.Movers.Add(this);

    protected internal override void OnDisabled() => Triggers.Movers.Remove(this);
}

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Host;
}
