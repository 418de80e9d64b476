namespace Dawnmere.Game;

/// <summary>Page for which the login scene is used.</summary>
public enum RoleSceneStatus
{
    None,
    Login,
    Select,
    Create,

    /// <summary>The player enters the world, or is in it.</summary>
    Main,
}
