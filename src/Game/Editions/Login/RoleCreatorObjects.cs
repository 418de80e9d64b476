namespace Dawnmere.Game;

/// <summary>Bodies and light effects that a scene has ready for the heroes.</summary>
public sealed class RoleCreatorObjects : Behaviour
{
    public SceneObject[] roles = [], effects = [];
}
