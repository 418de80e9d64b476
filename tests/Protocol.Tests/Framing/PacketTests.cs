/*
 * Checks that packets survive being written, cut into pieces and read back in both directions, and
 * that damaged ones are refused. ClientPacket and ServerPacket build the bytes with a SessionData
 * for the sender, and the splitting tests give the receiver a SessionData of its own that must
 * start in a matching state. KeyChanges holds the commands that move a session to new keys.
 * AssertReadsAllSplits feeds a stream to a ServerInPacket or TCPInPacket and compares what the
 * handler received. The other tests cover header bytes, size limits, derived keys and mutated
 * packets.
 */
using System.Buffers.Binary;
using Dawnmere.Base;
using Server.Tools;
using Xunit;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Protocol.Tests.Framing;

/// <summary>Packets as byte streams, without a socket: complete, split, joined and damaged.</summary>
public class PacketTests
{
    /// <summary>
    /// Includes an empty body and command 30767, which the test of keys and offsets takes as the
    /// largest.
    /// </summary>
    private static readonly (int Command, byte[] Body)[] Packets =
        [(100, [1, 2, 3]), (101, []), (30767, [.. Enumerable.Range(0, 70).Select(i => (byte)i)]), (22, [9])];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Server_reads_the_packets_of_a_client(bool usesConnectionKeys)
    {
        var session = CreateSession(usesConnectionKeys);
        // Incremented before use, so the first packet has number 1. ToArray runs the lambda once
        // and in stream order.
        ushort sequence = 0;
        var stream = Packets.SelectMany(packet => ClientPacket(packet.Command, packet.Body, session, ++sequence)).ToArray();
        // A new receiver and a new session for each split keep one split from depending on what
        // another left behind.
        AssertReadsAllSplits(stream, take => new ServerInPacket(CreateSession(usesConnectionKeys), take), Packets);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Client_reads_the_packets_of_a_server(bool usesConnectionKeys)
    {
        var session = new SessionData();
        List<byte> stream = [.. ServerPacket(100, [5], session)];
        if (usesConnectionKeys)
        {
            foreach (var (command, body) in KeyChanges)
            {
                // Written with the session as it was before the change, in the order in which the
                // receiver meets the two.
                stream.AddRange(ServerPacket(command, body, session));
                session.Change(command, body);
            }
            // Shows that the changes took effect. Otherwise the second case would not test changed
            // keys at all.
            Assert.NotEqual(0, session.CmdOffset);
        }
        foreach (var (command, body) in Packets) stream.AddRange(ServerPacket(command, body, session));

        // The two commands that change the keys are handled by the receiver itself.
        AssertReadsAllSplits([.. stream], take => new TCPInPacket(new SessionData(), take), [(100, [5]), .. Packets]);
    }

    [Fact]
    public void Packet_headers_have_the_expected_bytes()
    {
        var packet = ClientPacket(100, [], CreateSession(usesConnectionKeys: true), 258);
        // Sorting with equal keys turns the sent bytes back into plain ones. The size 9 counts
        // what follows its own four bytes: command 2, sequence 2, checksum 1 and time 4. Sequence
        // 258 is 0x0102 and has its low byte first.
        CreateSession(usesConnectionKeys: true).SortBytes(packet);
        Assert.Equal("09000000" + "6400" + "0201", Convert.ToHexString(packet[..8]));
        var seconds = BinaryPrimitives.ReadInt32LittleEndian(packet.AsSpan(9));
        // The time counts seconds from 08:00 on 1 January 1970. The range allows for a lost
        // fraction of a second and for a slow run.
        Assert.InRange((DateTime.Now - new DateTime(1970, 1, 1, 8, 0, 0).AddSeconds(seconds)).TotalSeconds, -1, 10);
        // Server packets have only size and command before the body, so the size is 2 + 2 = 4.
        Assert.Equal("04000000" + "6400" + "0102", Convert.ToHexString(ServerPacket(100, [1, 2], CreateSession(usesConnectionKeys: true))));
    }

    /// <summary>
    /// The first column is true for packets to the server. Sizes 1 and 8 are below the 2 and 9
    /// bytes that an empty body needs. 131,072 and -1 are out of range, and so is 0x1FFFC: with its
    /// own four bytes it makes 131,072, one more than the largest packet that can be built.
    /// Commands 24 and 21 have bodies of 1 and 3 bytes, where KeyChanges has 2 and 4.
    /// </summary>
    public static TheoryData<bool, string> InvalidPackets => new()
    {
        { false, "010000006400" },
        { false, "000002006400" },
        { false, "FFFFFFFF6400" },
        { false, "0300000018000000" },
        { false, "050000001500000000" },
        { true, "08000000640001000000000000" },
        { true, "FCFF0100640001000000000000" },
        { true, "FFFFFFFF640001000000000000" },
    };

    [Theory, MemberData(nameof(InvalidPackets))]
    public void Invalid_packet_closes_the_stream(bool toServer, string bytes)
    {
        var session = new SessionData();
        var data = Convert.FromHexString(bytes);
        var next = toServer ? ClientPacket(100, [], session, 1) : ServerPacket(100, [], session);
        // The hex text is plain, so it is first brought into the form in which a client sends it.
        if (toServer) session.SortBytes(data);
        PacketAssembler receiver = toServer ? new ServerInPacket(session, FailIfCalled) : new TCPInPacket(session, FailIfCalled);
        Assert.False(receiver.WriteData(data));
        // The stream stays closed: even a valid packet is refused after a bad one.
        Assert.False(receiver.WriteData(next));

        static bool FailIfCalled(int command, byte[] body) => throw new InvalidOperationException($"took {command}");
    }

    [Fact]
    public void Server_rejects_modified_packets()
    {
        var sent = ClientPacket(104, [1, 2, 3, 4], new SessionData(), 1);
        // The packet has 17 bytes. The positions are the first byte of the size, both of the
        // command, the checksum, and the first and last of the time and of the body. The sequence
        // at 6 and 7 is left out.
        foreach (var at in new[] { 0, 4, 5, 8, 9, 12, 13, 16 })
        {
            var received = 0;
            for (var change = 1; change <= 16; change++)
            {
                var changed = (byte[])sent.Clone();
                // The byte always changes: 1 to 15 give 0x11 to 0xFF, and 16 gives 0x110, which is
                // cut to 0x10.
                changed[at] ^= (byte)(0x11 * change);
                // The intact copy supplies bytes if the changed size asks for more, and it would
                // be counted if reading went on after a rejection.
                new ServerInPacket(new SessionData(), (_, _) => ++received > 0).WriteData([.. changed, .. sent]);
            }
            Assert.InRange(received, 0, 4); // the checksum has one byte, so that one change in 256 passes
        }
    }

    [Fact]
    public void Body_above_the_size_limit_creates_no_packet()
    {
        // 13 bytes come before the body, and 131,058 + 13 = 131,071. With one byte more,
        // PacketBytes is null and nothing is thrown.
        Assert.Equal(131_071, TCPOutPacket.MakeTCPOutPacket(new byte[131_058], 0, 131_058, 107).PacketDataSize);
        Assert.Null(TCPOutPacket.MakeTCPOutPacket(new byte[131_059], 0, 131_059, 107).PacketBytes);
        Assert.Null(TCPOutPacket.MakeTCPOutPacket(new string('a', 131_059), 107).PacketBytes);
    }

    [Fact]
    public void Every_number_gives_a_valid_key_and_offset()
    {
        const int LargestCommand = 30767;
        var keys = new HashSet<byte>();
        var offsets = new HashSet<ushort>();
        for (var number = 0; number <= ushort.MaxValue; number++)
        {
            keys.Add(DataHelper.GenerateEncpyptKey((ushort)number));
            var offset = DataHelper.GenerateOffsetKey((ushort)number, DataHelper.MaxOffsetBase);
            // Command plus offset must fit into 16 bits, so the offset may be at most 65,535 -
            // 30,767 = 34,768.
            Assert.InRange(offset + LargestCommand, LargestCommand + DataHelper.MaxOffsetBase, ushort.MaxValue);
            offsets.Add(offset);
        }
        Assert.DoesNotContain((byte)0, keys);
        Assert.Equal(255, keys.Count);
        Assert.True(offsets.Count > 10_000);
        Assert.NotEqual(0, DataHelper.SortKey);
    }

    [Fact]
    public void Damaged_packets_cause_neither_exceptions_nor_large_allocations()
    {
        // The switch is static, so the finally block must turn it on again whatever happens here.
        OBDebug.IsOpenDebug = false;
        try
        {
            // The first run creates the serializers, whose memory does not belong to the packets.
            new MutatedPackets(20).Run(20_000);
            var packets = new MutatedPackets(20);
            packets.Run(20_000);
            // Both counts must be high, or the memory limits would say little about one of the two
            // outcomes.
            Assert.True(packets.AcceptedCount > 5_000 && packets.RejectedCount > 5_000,
                $"{packets.AcceptedCount}, {packets.RejectedCount}");
            Assert.InRange(packets.MaxReceiveMemory, 0, MutatedPackets.MemoryLimit);
            Assert.InRange(packets.MaxReadMemory, 0, MutatedPackets.MemoryLimit);
        }
        finally
        {
            OBDebug.IsOpenDebug = true;
        }
    }

    private static (int, byte[])[] KeyChanges => [(24, [7, 1]), (21, [0x10, 0x20, 0x30, 0x40])];

    private static SessionData CreateSession(bool usesConnectionKeys)
    {
        var session = new SessionData();
        if (usesConnectionKeys)
            foreach (var (command, body) in KeyChanges) session.Change(command, body);
        return session;
    }

    private static byte[] ClientPacket(int command, byte[] body, SessionData session, ushort sequence)
    {
        var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command);
        var bytes = new byte[packet.PacketDataSize];
        packet.Write(bytes, session, sequence);
        return bytes;
    }

    private static byte[] ServerPacket(int command, byte[] body, SessionData session)
    {
        var bytes = new byte[TCPInPacket.PacketHeaderSize + body.Length];
        TCPInPacket.Write(bytes, command, body, session);
        return bytes;
    }

    private static void AssertReadsAllSplits(
        byte[] stream, Func<TCPCmdPacketEventHandler, PacketAssembler> receiver, (int Command, byte[] Body)[] expected)
    {
        // Cuts at 0 and at the full length give an empty piece, which WriteData must accept too.
        for (var cut = 0; cut <= stream.Length; cut++) Check(stream[..cut], stream[cut..]);
        Check([.. stream.Select(part => new[] { part })]);

        void Check(params byte[][] pieces)
        {
            List<(int Command, byte[] Body)> received = [];
            var assembler = receiver((command, body) =>
            {
                received.Add((command, body));
                return true;
            });
            foreach (var piece in pieces) Assert.True(assembler.WriteData(piece));
            Assert.Equal(expected.Select(packet => packet.Command), received.Select(packet => packet.Command));
            Assert.Equal(expected.Select(packet => packet.Body), received.Select(packet => packet.Body));
        }
    }
}
