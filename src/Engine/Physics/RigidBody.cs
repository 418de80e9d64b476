namespace Dawnmere.Engine;

/// <summary>Marks an object as movable. There are no physical forces: only code moves it.</summary>
public sealed class RigidBody : Component
{
    public bool IsKinematic;
}
