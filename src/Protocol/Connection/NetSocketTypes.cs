namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Kinds of connection events.</summary>
public enum NetSocketTypes
{
    SOCKET_CONN,
    SOCKET_SEND,
    SOCKET_RECV,
    SOCKET_CLOSE,
    SOCKT_CMD,
}
