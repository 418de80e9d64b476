namespace ZaVidaRideva.GameEngine.Network;

/// <summary>
/// The connection to the game server: it logs in by itself, and turns all that happens into three events. They come on
/// the thread that reads, so listeners hand their work to the main thread.
/// </summary>
public partial class TCPGame
{
    public enum GameStates { CLIENT_READY, CLIENT_CONNECTING, CLIENT_CONNECTED, CLIENT_LOGON }

    private readonly CS_CMD_LOGIN_ON _login_on = new();

    public TCPGame() => (GameClient, ConnectionMonitor) = (NewClient(), new ConnectionMonitor(this));

    /// <summary>Something went wrong; the event tells what to say to the player.</summary>
    public event SocketConnectEventHandler? SocketFailed;

    /// <summary>The server has let the player in.</summary>
    public event SocketConnectEventHandler? SocketSuccess;

    public event SocketConnectEventHandler? SocketCommand;

    public GameStates GameState { get; private set; }
    public Session CurrentSession { get; set; } = new();
    public TCPClient GameClient { get; private set; }
    public ConnectionMonitor ConnectionMonitor { get; }

    /// <summary>The end of the connection is known already and is not reported again.</summary>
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

    /// <summary>Makes another attempt possible, with the same session and the same listeners.</summary>
    public void ResetGameClient()
    {
        GameClient.Disconnect();
        GameClient = NewClient();
        GameState = GameStates.CLIENT_READY;
        ActiveDisconnect = true;
        CurrentSession.PlayGame = false;
        OBDebug.Log("TCPGame ResetGameClient");
    }

    /// <summary>The server has been silent for too long.</summary>
    public void PingTimeOut()
    {
        ConnectionMonitor.SilentPings = 0;
        OBDebug.Log("TCPGame PingTimeOut");
        ActiveDisconnect = true;
        SocketFailed?.Invoke(this, new SVSocketConnectEventArgs { ErrorMsg = Global.GetLang(NoConnection), Client = GameClient });
    }

    private TCPClient NewClient()
    {
        var client = new TCPClient();
        client.SocketConnect += SocketConnect;
        return client;
    }
}
