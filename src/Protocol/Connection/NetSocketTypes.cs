namespace ZaVidaRideva.GameEngine.Network;

/// <summary>What a connection reports.</summary>
public enum NetSocketTypes
{
    SOCKET_CONN,
    SOCKET_SEND,
    SOCKET_RECV,
    SOCKET_CLOSE,
    SOCKT_CMD,
}
