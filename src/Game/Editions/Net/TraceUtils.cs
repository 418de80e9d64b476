/*
 * Runs a route trace on a thread from PingUtils and reports it as text, piece by piece, through a
 * callback. For each hop limit, Run sends up to count echo requests: routers where the limit runs
 * out answer with a time-exceeded message, and the host itself with an echo reply. NameOf adds the
 * readable name of whoever answered.
 */
using System.Net;
using System.Net.Sockets;

namespace Korvel;

/// <summary>Finds the routers on the route to a host, by sending packets with an increasing hop limit.</summary>
public static class TraceUtils
{
    private const int Identifier = 1;
    /// <summary>
    /// Counts failures in a row across hops, and any answer resets it. The limit is tested only
    /// between hops: with 3 requests per hop and no answers, the trace ends after hop 7, at 21
    /// failures.
    /// </summary>
    private const int ToleratedFailures = 20;

    /// <summary>Starts a trace on its own thread.</summary>
    public static void TraceRoute(string host, ICMP_CALLBACK? callback, ICMP_OVER_CALLBACK? over, int maxTtl, int count, int interval) =>
        PingUtils.Start("TraceRoute", () => Run(host, callback, maxTtl, count, interval), over);

    private static bool Run(string host, ICMP_CALLBACK? report, int maxTtl, int count, int interval)
    {
        using var socket = new ICMPSocket();
        report?.Invoke($"Tracing route to {host}, maximum of ttl:{maxTtl} \r\n");
        var failures = 0;
        var isOver = false;
        for (var hop = 1; hop <= maxTtl && !isOver && failures <= ToleratedFailures; hop++)
        {
            report?.Invoke($"{hop,3} ");
            var name = "";
            var note = "";
            // A refusal ends the hop at once through its note, while an echo reply still lets the
            // remaining requests of this hop run.
            for (var i = 1; i <= count && note.Length == 0; i++)
            {
                if (interval > 0)
                    Thread.Sleep(interval);
                try
                {
                    var answer = socket.Send(host, PingUtils.MakeEcho(Identifier, i), hop);
                    failures = 0;
                    // Looks the name up only for the first answer of a hop, because a lookup can
                    // be slow.
                    if (name.Length == 0)
                        name = NameOf(((IPEndPoint)socket.RemoteEndPoint).Address);
                    switch (answer.ICMP!.Message)
                    {
                        case ICMPTimeExceeded:
                            report?.Invoke($"{socket.TimeElapsed,5} ms ");
                            break;
                        case ICMPEchoReply:
                            report?.Invoke($"{socket.TimeElapsed,5} msok ");
                            isOver = true;
                            break;
                        case var refusal:
                            note = " reports " + refusal!.GetType().FullName;
                            isOver = true;
                            break;
                    }
                }
                catch (Exception e) when (e is SocketException or ArgumentException)
                {
                    report?.Invoke($"{"*",5}   ");
                    failures++;
                }
            }
            report?.Invoke(name + note + "\r\n");
        }
        report?.Invoke("Trace complete.\r\n");
        // True after an echo reply or a refusal, false if the hops or the tolerated failures ran
        // out.
        return isOver;
    }

    private static string NameOf(IPAddress address)
    {
        try
        {
            var name = Dns.GetHostEntry(address).HostName;
            // The lookup can return the address itself as the name, which is then printed only
            // once.
            return name == address.ToString() ? name : $"{name} [{address}]";
        }
        catch (SocketException)
        {
            return $" [{address}]";
        }
    }
}
