namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Whether the server is there. A lost line is looked for again by itself, whatever windows are open: they only show how that
/// goes. Until the server tells how the role is now, the world stands still.</summary>
public sealed class ConnectionMonitor(TCPGame game)
{
    /// <summary>After so many the player hears that it was in vain. It may be back at any time, so it is still tried.</summary>
    public const int Tries = 3;

    /// <summary>Seconds: before the first try, twice as long before each further one, and how long an answer may take.</summary>
    private const double FirstPause = 2, LongestPause = 8, LongestAnswer = 10;

    /// <summary>Seconds from one sign of life to the next. After ten without any the server takes the window for a hung one, and the player may come in by another.</summary>
    private const double SignSpan = 3;

    /// <summary>Seconds from one question about the server's time to the next: no two clocks go alike.</summary>
    private const double ClockSpan = 240;

    /// <summary>How often the ping clock may turn without a word of the server.</summary>
    private const int LongestSilence = 5;

    private double _since, _until, _nextSign, _nextQuestion;
    private bool _isAsking;

    public bool IsLost { get; private set; }

    /// <summary>Which try is next or under way, from 1; one more than <see cref="Tries"/> for all that follow, and 0 while the server is there.</summary>
    public int Attempt { get; private set; }

    /// <summary>Which part of the pause before the next try is over.</summary>
    public double Paused => _isAsking ? 1 : Math.Clamp((GameTime.RealTime - _since) / (_until - _since), 0, 1);

    /// <summary>For how many turns of the ping clock the server has been silent.</summary>
    public int SilentPings { get; internal set; }

    /// <summary>Nothing counts that a line still says after it was given up.</summary>
    /// <param name="from">Null for what came over no line.</param>
    public bool AcceptsFrom(TCPClient? from) => from == null ? !IsLost : from == game.GameClient;

    /// <summary>A turn of the ping clock. The server has something to say every few seconds, also to a role that is still on its way.</summary>
    public void Listen()
    {
        if (game.GameState != TCPGame.GameStates.CLIENT_LOGON || game.ActiveDisconnect || IsLost || ++SilentPings <= LongestSilence)
            return;
        game.PingTimeOut();
    }

    /// <summary>The server is silent, has closed the line, or did not answer to a try.</summary>
    public void Lose()
    {
        if (IsLost) Wait();
        else Seek();
    }

    /// <summary>Begins to look for the server, also in the middle of a try.</summary>
    public void Seek()
    {
        IsLost = true;
        Attempt = 0;
        Wait();
    }

    /// <summary>Once a frame.</summary>
    public void Step()
    {
        if (game is { GameState: TCPGame.GameStates.CLIENT_LOGON, ActiveDisconnect: false } && GameTime.RealTime >= _nextSign)
        {
            _nextSign = GameTime.RealTime + SignSpan;
            game.ShowLife();
        }
        // The entrance to the world tells the time, too.
        if (!game.CurrentSession.PlayGame)
            _nextQuestion = GameTime.RealTime + ClockSpan;
        else if (GameTime.RealTime >= _nextQuestion)
        {
            _nextQuestion = GameTime.RealTime + ClockSpan;
            game.TimeSynchronizationByClient();
        }
        if (Attempt == 0 || GameTime.RealTime < _until)
            return;
        if (_isAsking)
        {
            Lose();
            return;
        }
        _isAsking = true;
        _until = GameTime.RealTime + LongestAnswer;
        if (KuaFuLoginManager.LoginKuaFuServer(out var ip, out var port)) game.Connect(ip, port);
        else game.Connect(Global.CurrentListData!.GameServerIP, Global.CurrentListData.GameServerPort);
    }

    /// <summary>The server has let the role in again.</summary>
    public void Regain() => (IsLost, Attempt) = (false, 0);

    private void Wait()
    {
        // Without a farewell: he is coming back.
        game.ResetGameClient();
        _isAsking = false;
        _since = GameTime.RealTime;
        _until = _since + Math.Min(LongestPause, FirstPause * Math.Pow(2, Attempt));
        Attempt = Math.Min(Tries + 1, Attempt + 1);
    }
}
