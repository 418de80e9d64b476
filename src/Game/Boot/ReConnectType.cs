namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Where the game starts again after it has left the world.</summary>
public enum ReConnectType
{
    LoginWindow = 0,

    /// <summary>The same, with the account to be typed.</summary>
    LoginWindowShowAccount = 6,
}

/// <summary>Kinds of games; there is one.</summary>
public enum GameTypes
{
    None = 0,
}
