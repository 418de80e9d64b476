using System.Collections.Concurrent;
using System.Net.Sockets;
using Korvel;
using Xunit;

namespace Dawnmere.Game.Tests.Net;

/// <summary>ICMP packets, and the two tools that use them.</summary>
public sealed class DiagnosisTests
{
    public static TheoryData<ICMPMessage, string> Packets => new()
    {
        { new ICMPEcho { Identifier = 1, SequenceNumber = 2, Data = "ab" }, "0800 939D 01000200 6162" },
        { new ICMPEcho { Data = "a" }, "0800 96FF 00000000 61" }, // odd number of bytes
        { new ICMPTimestampReply { Identifier = 1, TransmitTimestamp = 5 }, "0E00 EBFF 01000000 00000000 00000000 05000000" },
        { new ICMPInformationReply { SequenceNumber = 3 }, "1000 ECFF 00000300" },
    };

    [Theory]
    [MemberData(nameof(Packets))]
    public void ICMP_packet_is_the_same_after_writing_and_reading(ICMPMessage message, string hex)
    {
        var bytes = new ICMPPacket(message).GetBytes();
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(bytes));
        Assert.Equal(0, ICMPPacket.GetChecksum(bytes, 0, bytes.Length - 1));
        var read = new ICMPPacket(bytes);
        Assert.IsType(message.GetType(), read.Message);
        Assert.Equal(message.GetBytes(), read.Message.GetBytes());
    }

    [Fact]
    public void Router_error_contains_the_dropped_packet()
    {
        // An answer from 10.0.0.1. It contains the header and eight bytes of an echo request to 10.1.2.3.
        var answer = new IPPacket(Convert.FromHexString(
            "4500003800000000400100000A0000010A000009" + "0B00000000000000" +
            "4500003C0000000001010000" + "0A000009" + "0A010203" + "0800000001000200"));
        var quoted = Assert.IsType<ICMPTimeExceeded>(answer.ICMP!.Message).IP!;
        Assert.Equal(("10.0.0.1", "10.1.2.3", 64),
            (answer.SourceAddress.ToString(), quoted.DestinationAddress.ToString(), answer.TimeToLive));
        Assert.Equal(2, Assert.IsType<ICMPEcho>(quoted.ICMP!.Message).SequenceNumber);
    }

    [Theory]
    [InlineData("127.0.0.1", 0, "ping 127.0.0.1 with 32 bytes of data: False")]
    [InlineData("no host has this name", 2,
        "ping no host has this name with 32 bytes of data: Request timed out Request timed out False")]
    public void Ping_reports_a_host_that_does_not_answer(string host, int count, string expected) =>
        Assert.Equal(expected, Report((report, over) => PingUtils.Ping(host, report, over, count, 0)));

    [Fact]
    public void Ping_and_trace_reach_this_machine()
    {
        Assert.SkipUnless(CanOpenRawSockets(), "this account may not open raw sockets");
        Assert.Matches(@"data: Reply from 127\.0\.0\.1:0: bytes=32 time=\d+ms TTL=\d+ True$",
            Report(static (report, over) => PingUtils.Ping("127.0.0.1", report, over, 1, 0)));
        Assert.Matches(@"^Tracing route to 127\.0\.0\.1, maximum of ttl:5   1 ( +\d+ msok ){2}.*127\.0\.0\.1.* Trace complete\. True$",
            Report(static (report, over) => TraceUtils.TraceRoute("127.0.0.1", report, over, 5, 2, 0)));
    }

    [Fact]
    public void Failing_ping_callback_ends_only_its_run()
    {
        using var ended = new BlockingCollection<bool>();
        PingUtils.Ping("127.0.0.1", static _ => throw new InvalidOperationException("the window is gone"), ended.Add, 0, 0);
        Assert.False(ended.Take());
    }

    private static string Report(Action<ICMP_CALLBACK, ICMP_OVER_CALLBACK> run)
    {
        var pieces = new BlockingCollection<string>();
        run(pieces.Add, ok =>
        {
            pieces.Add(ok.ToString());
            pieces.CompleteAdding();
        });
        return string.Concat(pieces.GetConsumingEnumerable()).Replace(" \r\n", " ").Replace("\r\n", " ");
    }

    private static bool CanOpenRawSockets()
    {
        try
        {
            new Socket(AddressFamily.InterNetwork, SocketType.Raw, ProtocolType.Icmp).Dispose();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}
