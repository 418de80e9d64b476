namespace Dawnmere.Game;

/// <summary>Page for which the login scene is used.</summary>
public enum RoleSceneStatus
{
    None,
    Login,
    Select,
    Create,

    /// <summary>The player has entered the world.</summary>
    Main,
}
