using System.Numerics;

namespace Dawnmere.Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>A shape that rays can hit.</summary>
public abstract class Collider : Behaviour
{
    /// <summary>Whether trigger events are raised when an object with a <see cref="TriggerActivator"/> enters, stays or leaves. Rays hit
    /// triggers like other colliders.</summary>
    public bool IsTrigger;

    private Bounds _localBounds = Bounds.Empty, _worldBounds = Bounds.Empty;
    private int _boundsVersion = -1;

    static Collider() => Physics.Initialize();

    /// <summary>Bounding box in world space.</summary>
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

    /// <summary>Index in the list of all enabled colliders.</summary>
    internal int Index { get; set; }

    /// <summary>Bounding box in local space.</summary>
    internal abstract Bounds LocalBounds { get; }

    /// <summary>Tests a ray in local space. If it hits before `distance`, reduces `distance` to the hit and returns its normal.</summary>
    internal abstract bool Hits(in Ray local, ref float distance, out Vector3 normal);
}

/// <summary>A box that rotates with its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center;
    public Vector3 Size = Vector3.One;

    internal override Bounds LocalBounds => new(Center - Vector3.Abs(Size) / 2, Center + Vector3.Abs(Size) / 2);

    /// <summary>A ray that starts inside the box does not hit it, so that characters inside can see out.</summary>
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

/// <summary>A collider with the triangles of a mesh, for terrain and buildings. Rays hit both sides.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>Null uses the mesh that the object draws.</summary>
    public Mesh? Mesh;

    internal override Bounds LocalBounds => Mesh.Exists() ? Mesh.Bounds : Bounds.Empty;

    protected internal override void OnCreated() => Mesh ??= GetComponent<MeshRenderer>()?.Mesh;

    internal override bool Hits(in Ray local, ref float distance, out Vector3 normal)
    {
        normal = default;
        return Mesh.Exists() && Mesh.Bvh.Hits(local, ref distance, out normal);
    }
}

/// <summary>Marks an object that triggers react to, such as the player's own character. It needs a collider.</summary>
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
