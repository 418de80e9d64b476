using System.Diagnostics;
using System.Globalization;
using System.Net;
using Dawnmere.Realms.TestClients;
using ZaVidaRideva.GameEngine.Network;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>A player and a second client that logs in repeatedly. Measures the latency for both during an attack.</summary>
internal static class LatencyProbe
{
    private const string Password = "secret";

    /// <summary>Both clients share an IP address, for which the server limits the CPU time. With shorter intervals they would delay each
    /// other on a busy machine.</summary>
    private static readonly TimeSpan BetweenQuestions = TimeSpan.FromSeconds(0.05), BetweenLogins = TimeSpan.FromSeconds(2);

    /// <summary>Latency of answers and of logins.</summary>
    private static readonly MaxLatency AnswerLatency = new(), LoginLatency = new();

    private static int _lostConnections, _messages, _packets;

    /// <summary>For each line read, prints the worst values since the last one: the longest latency of an answer and of a login in seconds,
    /// and the numbers of lost connections, chat messages and packets.</summary>
    public static void Run(IPEndPoint server)
    {
        foreach (var work in (Action<IPEndPoint>[])[Play, LogIn]) new Thread(() => work(server)) { IsBackground = true }.Start();
        while (Console.ReadLine() != null)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{AnswerLatency.Take()} {LoginLatency.Take()} {Interlocked.Exchange(ref _lostConnections, 0)} "
                    + $"{Interlocked.Exchange(ref _messages, 0)} {Interlocked.Exchange(ref _packets, 0)}"));
    }

    private static void Play(IPEndPoint server)
    {
        var player = new TestPlayer(server);
        player.LogIn("friend", Password);
        var id = player.EnterWithNewRole("Fred").RoleID;
        while (true)
        {
            AnswerLatency.Measure(() =>
            {
                var news = new List<SVSocketConnectEventArgs>();
                player.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
                player.Client.Wait((int)CMD_SYNC_TIME, news);
                Interlocked.Add(ref _packets, news.Count);
                Interlocked.Add(ref _messages, news.Count(static one => one.CmdID == (int)CMD_SPR_CHAT));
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

    /// <summary>Measures from sending name and password to the list of characters.</summary>
    private static void LogIn(IPEndPoint server)
    {
        using var player = new TestPlayer(server);
        while (true)
        {
            LoginLatency.Measure(() =>
            {
                player.LogIn("guest", Password);
                player.JoinGameServer();
                player.ListRoles();
                player.Client.Dispose();
            }, static () => { });
            Thread.Sleep(BetweenLogins);
        }
    }

    /// <summary>The longest latency so far, including a request that is still waiting.</summary>
    private sealed class MaxLatency
    {
        private readonly Lock _gate = new();
        private double _longest;
        private long? _since;

        public void Measure(Action work, Action recover)
        {
            lock (_gate) _since = Stopwatch.GetTimestamp();
            try
            {
                work();
            }
            catch (Exception error) when (error is IOException or TimeoutException)
            {
                Interlocked.Increment(ref _lostConnections);
                recover();
            }
            lock (_gate) (_longest, _since) = (Math.Max(_longest, WaitingTime), null);
        }

        public double Take()
        {
            lock (_gate)
            {
                var longest = Math.Max(_longest, WaitingTime);
                _longest = 0;
                return longest;
            }
        }

        private double WaitingTime => _since is { } start ? Stopwatch.GetElapsedTime(start).TotalSeconds : 0;
    }
}
