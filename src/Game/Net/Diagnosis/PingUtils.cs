using System.Net.Sockets;

namespace Korvel;

/// <summary>Receives parts of a report, whose lines end with "\r\n". Called on the thread that sends.</summary>
public delegate void ICMP_CALLBACK(string text);

/// <summary>Receives the result. Called on the thread that sends.</summary>
public delegate void ICMP_OVER_CALLBACK(bool ok);

/// <summary>Checks whether a host answers, and how fast.</summary>
public static class PingUtils
{
    internal const int DataSize = 32;
    private const int Ttl = 128;

    /// <summary>Sends the requests on a new thread.</summary>
    public static void Ping(string host, ICMP_CALLBACK? callback, ICMP_OVER_CALLBACK? over, int count, int interval) =>
        Start("Ping", () => Run(host, callback, count, interval), over);

    /// <summary>Runs a function on a new thread. An error, also one in a callback, ends the thread and not the game.</summary>
    internal static void Start(string name, Func<bool> run, ICMP_OVER_CALLBACK? over) => new Thread(() =>
    {
        var ok = false;
        RunSafely(() => ok = run());
        RunSafely(() => over?.Invoke(ok));
    })
    { IsBackground = true, Name = name }.Start();

    private static void RunSafely(Action part)
    {
        try
        {
            part();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    private static bool Run(string host, ICMP_CALLBACK? report, int count, int interval)
    {
        using var socket = new ICMPSocket();
        var isAnswered = false;
        report?.Invoke($"ping {host} with {DataSize} bytes of data:\r\n");
        for (var i = 1; i <= count; i++)
        {
            if (interval > 0)
                Thread.Sleep(interval);
            try
            {
                var answer = socket.Send(host, MakeEcho(Random.Shared.Next(ushort.MaxValue), i), Ttl);
                var line = $"Reply from {socket.RemoteEndPoint}: " + answer.ICMP!.Message switch
                {
                    ICMPEchoReply reply => $"bytes={reply.Data.Length} time={socket.TimeElapsed}ms TTL={answer.TimeToLive}",
                    ICMPTimeExceeded => "Time Exceeded",
                    ICMPDestinationUnreachable => "Destination Unreachable",
                    var other => other!.GetType().FullName,
                };
                if (answer.ICMP.Message is ICMPEchoReply)
                {
                    isAnswered = true;
                    Console.WriteLine(line);
                }
                report?.Invoke(line + "\r\n");
            }
            catch (Exception e) when (e is SocketException or ArgumentException)
            {
                report?.Invoke("Request timed out\r\n");
            }
        }
        return isAnswered;
    }

    internal static ICMPPacket MakeEcho(int identifier, int sequence) => new(new ICMPEcho
    {
        Identifier = (ushort)identifier,
        SequenceNumber = (ushort)sequence,
        Data = new string('*', DataSize),
    });
}
