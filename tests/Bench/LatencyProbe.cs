using System.Diagnostics;
using System.Globalization;
using System.Net;
using Dawnmere.Realms.TestClients;
using ZaVidaRideva.GameEngine.Network;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>Somebody who plays while others do their worst, and another one who logs in again and again.</summary>
internal static class LatencyProbe
{
    private const string Password = "secret";

    /// <summary>Both live in one house, which pays by the clock for what it has. On a busy machine all takes longer, and whoever asks more would wait for himself.</summary>
    private static readonly TimeSpan BetweenQuestions = TimeSpan.FromSeconds(0.05), BetweenLogins = TimeSpan.FromSeconds(2);

    /// <summary>Answers to wait for, and logins.</summary>
    private static readonly MaxLatency Waits = new(), Logins = new();

    private static int _lost, _lines, _heard;

    /// <summary>Says for every line that it reads what has been worst since the last one: the longest wait for an answer and for a login in seconds, how often a line
    /// was lost, how many lines of chat there were to read, and how many packets came in all.</summary>
    public static void Run(IPEndPoint server)
    {
        foreach (var work in (Action<IPEndPoint>[])[Play, LogIn]) new Thread(() => work(server)) { IsBackground = true }.Start();
        while (Console.ReadLine() != null)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{Waits.Take()} {Logins.Take()} {Interlocked.Exchange(ref _lost, 0)} {Interlocked.Exchange(ref _lines, 0)} {Interlocked.Exchange(ref _heard, 0)}"));
    }

    private static void Play(IPEndPoint server)
    {
        var player = new TestPlayer(server);
        player.LogIn("friend", Password);
        var id = player.EnterWithNewRole("Fred").RoleID;
        while (true)
        {
            Waits.Measure(() =>
            {
                var news = new List<SVSocketConnectEventArgs>();
                player.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
                player.Client.Wait((int)CMD_SYNC_TIME, news);
                Interlocked.Add(ref _heard, news.Count);
                Interlocked.Add(ref _lines, news.Count(static one => one.CmdID == (int)CMD_SPR_CHAT));
            }, () =>
            {
                player.JoinGameServer();
                player.ListRoles();
                player.Enter(id);
                player.ReportMapLoaded(id);
            });
            Thread.Sleep(BetweenQuestions);
        }
    }

    /// <summary>From name and password to the list of heroes.</summary>
    private static void LogIn(IPEndPoint server)
    {
        using var player = new TestPlayer(server);
        while (true)
        {
            Logins.Measure(() =>
            {
                player.LogIn("guest", Password);
                player.JoinGameServer();
                player.ListRoles();
                player.Client.Dispose();
            }, static () => { });
            Thread.Sleep(BetweenLogins);
        }
    }

    /// <summary>The longest of many waits, also of the one that is still going on.</summary>
    private sealed class MaxLatency
    {
        private readonly Lock _gate = new();
        private double _most;
        private long? _since;

        public void Measure(Action work, Action mend)
        {
            lock (_gate) _since = Stopwatch.GetTimestamp();
            try
            {
                work();
            }
            catch (Exception problem) when (problem is IOException or TimeoutException)
            {
                Interlocked.Increment(ref _lost);
                mend();
            }
            lock (_gate) (_most, _since) = (Math.Max(_most, Now), null);
        }

        public double Take()
        {
            lock (_gate)
            {
                var longest = Math.Max(_most, Now);
                _most = 0;
                return longest;
            }
        }

        private double Now => _since is { } start ? Stopwatch.GetElapsedTime(start).TotalSeconds : 0;
    }
}
