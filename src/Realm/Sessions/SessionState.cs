namespace Dawnmere.Realms.Sessions;

/// <summary>The progress of a client since it connected. It determines which commands the client may send.</summary>
[Flags]
internal enum SessionState
{
    /// <summary>The client has not logged in.</summary>
    Connected = 1,

    /// <summary>The client has to wait for an answer, or in the login queue.</summary>
    AwaitingAnswer = 2,

    ChoosingRole = 4,

    /// <summary>The client is loading a map, and its hero is on none.</summary>
    LoadingMap = 8,

    Playing = 16,

    Disconnected = 32,

    InWorld = LoadingMap | Playing,
}
