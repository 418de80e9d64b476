namespace Dawnmere.Game;

/// <summary>Links a model to its object on the map, so that a click can find it.</summary>
public class OwnerTypeManager : Component
{
    public IObject? OwnerObject;
}

/// <summary>Holds the arrow of a bow.</summary>
public class GongJianManager : Component
{
    public SceneObject? JianObj;
}
