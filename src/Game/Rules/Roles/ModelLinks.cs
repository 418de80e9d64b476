namespace Dawnmere.Game;

/// <summary>Leads from a model back to the thing on the map it belongs to, so that a click can find it.</summary>
public class OwnerTypeManager : Component
{
    public IObject? OwnerObject;
}

/// <summary>Holds the arrow of a bow.</summary>
public class GongJianManager : Component
{
    public SceneObject? JianObj;
}
