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
    /// <summary>Does not stand in the way; movers are told when they enter and leave it.</summary>
    public bool IsTrigger;

    static Collider() => Physics.Watch();
}

/// <summary>A box that turns with its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center;
    public Vector3 Size = Vector3.One;
}

/// <summary>The triangles of a mesh: the ground and what stands on it.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh;
}

/// <summary>Marks an object that is tested against triggers; the leader is one.</summary>
public sealed class TriggerMover : Behaviour;

public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance)
{
    public SceneObject Object => Collider.Host;
}
