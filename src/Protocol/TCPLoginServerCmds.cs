namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Commands of the login connection.</summary>
public enum TCPLoginServerCmds
{
    CMD_LOGIN_ON1 = 1,
    CMD_LOGIN_ON2 = 20,
}

/// <summary>Version of the protocol. The server rejects clients with another version.</summary>
public static class TCPCmdProtocolVer
{
    public const int VerSign = 20140624;

    /// <summary>Raise it after a change that makes older clients and servers incompatible, such as a new command that the client needs. It
    /// is part of the world version, so that players can see which game is older.</summary>
    public const int Revision = 2;
}
