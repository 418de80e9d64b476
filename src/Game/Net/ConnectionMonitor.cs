namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Monitors the connection to the game server and reconnects automatically. Windows only show the progress. The world stands still
/// until the server has sent the character again.</summary>
public sealed class ConnectionMonitor(TCPGame game)
{
    /// <summary>After this many attempts the player reads that they have failed. The client still continues, because the server may come
    /// back at any time.</summary>
    public const int AttemptsUntilNotice = 3;

    /// <summary>In seconds. The delay doubles after each failed attempt, up to <see cref="MaxRetryDelay"/>.</summary>
    private const double FirstRetryDelay = 2;

    /// <summary>In seconds.</summary>
    private const double MaxRetryDelay = 8;

    /// <summary>In seconds.</summary>
    private const double ConnectTimeout = 10;

    /// <summary>In seconds. Without heartbeats the server soon allows the player to log in from another window.</summary>
    private const double HeartbeatInterval = 3;

    /// <summary>In seconds. The time is synchronised again and again, because no two clocks run alike.</summary>
    private const double TimeSyncInterval = 240;

    /// <summary>Ticks of the ping timer without any message, after which the connection counts as lost.</summary>
    private const int MaxSilentPings = 5;

    private double _retryDelayStart, _deadline, _nextHeartbeat, _nextTimeSync;
    private bool _isConnecting;

    public bool IsLost { get; private set; }

    /// <summary>Number of the current or next attempt, from 1; 0 while connected. It does not grow beyond <see cref="AttemptsUntilNotice"/>
    /// plus one.</summary>
    public int Attempt { get; private set; }

    /// <summary>How much of the delay before the next attempt is over, from 0 to 1.</summary>
    public double RetryDelayProgress =>
        _isConnecting ? 1 : Math.Clamp((GameTime.RealTime - _retryDelayStart) / (_deadline - _retryDelayStart), 0, 1);

    /// <summary>For how many ticks of the ping timer the server has been silent.</summary>
    public int SilentPings { get; internal set; }

    /// <summary>Whether to handle an event of a connection. Events of a connection that was given up are ignored.</summary>
    /// <param name="client">Null for an event without a connection.</param>
    public bool AcceptsFrom(TCPClient? client) => client == null ? !IsLost : client == game.GameClient;

    /// <summary>Called by the ping timer. The server sends something every few seconds, also while the character is loading.</summary>
    public void OnPingTimer()
    {
        if (game.GameState != TCPGame.GameStates.CLIENT_LOGON || game.ActiveDisconnect || IsLost || ++SilentPings <= MaxSilentPings)
            return;
        game.PingTimeOut();
    }

    /// <summary>Called when the server is silent, has closed the connection, or has not answered an attempt.</summary>
    public void OnConnectionLost()
    {
        if (IsLost) ScheduleRetry();
        else StartReconnecting();
    }

    /// <summary>Begins with the first attempt again, even if an attempt is running.</summary>
    public void StartReconnecting()
    {
        IsLost = true;
        Attempt = 0;
        ScheduleRetry();
    }

    /// <summary>Called once per frame.</summary>
    public void Update()
    {
        if (game is { GameState: TCPGame.GameStates.CLIENT_LOGON, ActiveDisconnect: false } && GameTime.RealTime >= _nextHeartbeat)
        {
            _nextHeartbeat = GameTime.RealTime + HeartbeatInterval;
            game.SendHeartbeat();
        }
        // Outside the world, begin the interval again: entering the world also synchronises the time.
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

    /// <summary>Called when the server has accepted the character again and the clocks are synchronised.</summary>
    public void OnReconnected() => (IsLost, Attempt) = (false, 0);

    private void ScheduleRetry()
    {
        // Does not log out, because the player is coming back.
        game.ResetGameClient();
        _isConnecting = false;
        _retryDelayStart = GameTime.RealTime;
        _deadline = _retryDelayStart + Math.Min(MaxRetryDelay, FirstRetryDelay * Math.Pow(2, Attempt));
        Attempt = Math.Min(AttemptsUntilNotice + 1, Attempt + 1);
    }
}
