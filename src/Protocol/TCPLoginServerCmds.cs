namespace ZaVidaRideva.GameEngine.Network;

/// <summary>What a packet to the login server is about.</summary>
public enum TCPLoginServerCmds
{
    CMD_LOGIN_ON1 = 1,
    CMD_LOGIN_ON2 = 20,
}

/// <summary>The version of the protocol; a server refuses a client that speaks another one.</summary>
public static class TCPCmdProtocolVer
{
    public const int VerSign = 20140624;

    /// <summary>Raise it after a change that older clients or servers cannot play with, such as a new command that the client needs. It is part of the
    /// world version, so players of both read whose game is older.</summary>
    public const int Revision = 1;
}
