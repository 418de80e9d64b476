namespace Dawnmere.Realms.Sessions;

/// <summary>How far a client has come since it connected. The state decides which commands it may send.</summary>
[Flags]
internal enum SessionState
{
    /// <summary>Nobody knows yet who it is, nor which server it wants.</summary>
    Connected = 1,

    /// <summary>It has to wait for an answer.</summary>
    AwaitingAnswer = 2,

    /// <summary>An account that chooses a role.</summary>
    ChoosingRole = 4,

    /// <summary>It has a role and loads the map; the client loses what is sent to it now.</summary>
    LoadingMap = 8,

    Playing = 16,

    Disconnected = 32,

    InWorld = LoadingMap | Playing,
}
