namespace Dawnmere.Game;

/// <summary>What the place before the town is used for.</summary>
public enum RoleSceneStatus
{
    None,
    Login,
    Select,
    Create,

    /// <summary>The game has been entered.</summary>
    Main,
}
