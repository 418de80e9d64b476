namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Connection to the game server. It logs in automatically and reports everything through three events. Most of them are raised on
/// the receiving thread, so handlers must pass their work to the main thread.</summary>
public partial class TCPGame
{
    public enum GameStates { CLIENT_READY, CLIENT_CONNECTING, CLIENT_CONNECTED, CLIENT_LOGON }

    private readonly CS_CMD_LOGIN_ON _login_on = new();

    public TCPGame() => (GameClient, ConnectionMonitor) = (NewClient(), new ConnectionMonitor(this));

    /// <summary>Raised after an error. Contains the text for the player.</summary>
    public event SocketConnectEventHandler? SocketFailed;

    /// <summary>Raised when the server has accepted the login.</summary>
    public event SocketConnectEventHandler? SocketSuccess;

    public event SocketConnectEventHandler? SocketCommand;

    public GameStates GameState { get; private set; }
    public Session CurrentSession { get; set; } = new();
    public TCPClient GameClient { get; private set; }
    public ConnectionMonitor ConnectionMonitor { get; }

    /// <summary>Whether the end of the connection is already known, so that it is not reported again.</summary>
    public bool ActiveDisconnect { get; set; }

    public bool ConnectedState => GameClient.Connected;

    public void Connect(string host, int port)
    {
        if (GameState != GameStates.CLIENT_READY)
            throw new InvalidOperationException(" Connect |TCPGame已经不是出于准备状态, 无法再次连接");
        ActiveDisconnect = false;
        GameState = GameStates.CLIENT_CONNECTING;
        GameClient.Connect(host, port);
    }

    public void Disconnect()
    {
        if (GameState == GameStates.CLIENT_READY)
        {
            OBDebug.LogError("　Disconnect　｜ TCPGame已经不是出于准备状态, 无法再次连接");
            return;
        }
        ActiveDisconnect = true;
        OBDebug.Log("TCPGame Disconnect");
        SpriteLogOut();
        GameClient.Disconnect();
        CurrentSession.PlayGame = false;
        GameState = GameStates.CLIENT_READY;
    }

    /// <summary>Prepares for another attempt, with the same session and the same handlers.</summary>
    public void ResetGameClient()
    {
        GameClient.Disconnect();
        GameClient = NewClient();
        GameState = GameStates.CLIENT_READY;
        ActiveDisconnect = true;
        CurrentSession.PlayGame = false;
        OBDebug.Log("TCPGame ResetGameClient");
    }

    /// <summary>Called when the server has been silent for too long.</summary>
    public void PingTimeOut()
    {
        ConnectionMonitor.SilentPings = 0;
        OBDebug.Log("TCPGame PingTimeOut");
        ActiveDisconnect = true;
        SocketFailed?.Invoke(this, new SVSocketConnectEventArgs { ErrorMsg = Global.GetLang(NoConnectionText), Client = GameClient });
    }

    private TCPClient NewClient()
    {
        var client = new TCPClient();
        client.SocketConnect += SocketConnect;
        return client;
    }
}
