namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Whether the server is there. A lost line is looked for again by itself, whatever windows are open: they only show how that
/// goes. Until the server tells how the role is now, the world stands still.</summary>
public sealed class ConnectionMonitor(TCPGame game)
{
    /// <summary>After so many the player hears that it was in vain. It may be back at any time, so it is still tried.</summary>
    public const int AttemptsUntilNotice = 3;

    /// <summary>Seconds: before the first try, twice as long before each further one, and how long an answer may take.</summary>
    private const double FirstRetryDelay = 2, MaxRetryDelay = 8, ConnectTimeout = 10;

    /// <summary>Seconds from one sign of life to the next. After ten without any the server takes the window for a hung one, and the player may come in by another.</summary>
    private const double HeartbeatInterval = 3;

    /// <summary>Seconds from one question about the server's time to the next: no two clocks go alike.</summary>
    private const double TimeSyncInterval = 240;

    /// <summary>How often the ping clock may turn without a word of the server.</summary>
    private const int MaxSilentPings = 5;

    private double _retryDelayStart, _deadline, _nextHeartbeat, _nextTimeSync;
    private bool _isConnecting;

    public bool IsLost { get; private set; }

    /// <summary>Which try is next or under way, from 1; one more than <see cref="AttemptsUntilNotice"/> for all that follow, and 0 while the server is there.</summary>
    public int Attempt { get; private set; }

    /// <summary>Which part of the pause before the next try is over.</summary>
    public double RetryDelayProgress => _isConnecting ? 1 : Math.Clamp((GameTime.RealTime - _retryDelayStart) / (_deadline - _retryDelayStart), 0, 1);

    /// <summary>For how many turns of the ping clock the server has been silent.</summary>
    public int SilentPings { get; internal set; }

    /// <summary>Nothing counts that a line still says after it was given up.</summary>
    /// <param name="client">Null for what came over no line.</param>
    public bool AcceptsFrom(TCPClient? client) => client == null ? !IsLost : client == game.GameClient;

    /// <summary>A turn of the ping clock. The server has something to say every few seconds, also to a role that is still on its way.</summary>
    public void OnPingTimer()
    {
        if (game.GameState != TCPGame.GameStates.CLIENT_LOGON || game.ActiveDisconnect || IsLost || ++SilentPings <= MaxSilentPings)
            return;
        game.PingTimeOut();
    }

    /// <summary>The server is silent, has closed the line, or did not answer to a try.</summary>
    public void OnConnectionLost()
    {
        if (IsLost) ScheduleRetry();
        else StartReconnecting();
    }

    /// <summary>Begins to look for the server, also in the middle of a try.</summary>
    public void StartReconnecting()
    {
        IsLost = true;
        Attempt = 0;
        ScheduleRetry();
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (game is { GameState: TCPGame.GameStates.CLIENT_LOGON, ActiveDisconnect: false } && GameTime.RealTime >= _nextHeartbeat)
        {
            _nextHeartbeat = GameTime.RealTime + HeartbeatInterval;
            game.SendHeartbeat();
        }
        // The entrance to the world tells the time, too.
        if (!game.CurrentSession.PlayGame)
            _nextTimeSync = GameTime.RealTime + TimeSyncInterval;
        else if (GameTime.RealTime >= _nextTimeSync)
        {
            _nextTimeSync = GameTime.RealTime + TimeSyncInterval;
            game.TimeSynchronizationByClient();
        }
        if (Attempt == 0 || GameTime.RealTime < _deadline)
            return;
        if (_isConnecting)
        {
            OnConnectionLost();
            return;
        }
        _isConnecting = true;
        _deadline = GameTime.RealTime + ConnectTimeout;
        if (KuaFuLoginManager.LoginKuaFuServer(out var ip, out var port)) game.Connect(ip, port);
        else game.Connect(Global.CurrentListData!.GameServerIP, Global.CurrentListData.GameServerPort);
    }

    /// <summary>The server has let the role in again.</summary>
    public void OnReconnected() => (IsLost, Attempt) = (false, 0);

    private void ScheduleRetry()
    {
        // Without a farewell: he is coming back.
        game.ResetGameClient();
        _isConnecting = false;
        _retryDelayStart = GameTime.RealTime;
        _deadline = _retryDelayStart + Math.Min(MaxRetryDelay, FirstRetryDelay * Math.Pow(2, Attempt));
        Attempt = Math.Min(AttemptsUntilNotice + 1, Attempt + 1);
    }
}
