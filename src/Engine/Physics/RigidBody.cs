namespace Dawnmere.Engine;

/// <summary>Marks an object as one that moves. No forces act here: code moves everything.</summary>
public sealed class RigidBody : Component
{
    public bool IsKinematic;
}
