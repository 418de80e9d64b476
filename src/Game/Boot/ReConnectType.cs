namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Where the game continues after it has left the world.</summary>
public enum ReConnectType
{
    LoginWindow = 0,

    /// <summary>The login, with the page for the account.</summary>
    LoginWindowShowAccount = 6,
}

/// <summary>Kinds of games. There is only one.</summary>
public enum GameTypes
{
    None = 0,
}
