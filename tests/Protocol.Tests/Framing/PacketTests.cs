using System.Buffers.Binary;
using Dawnmere.Base;
using Server.Tools;
using Xunit;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Protocol.Tests.Framing;

/// <summary>Packets between the two ends, without a socket: whole, cut, glued together and damaged.</summary>
public class PacketTests
{
    private static readonly (int Command, byte[] Body)[] Packets =
        [(100, [1, 2, 3]), (101, []), (30767, [.. Enumerable.Range(0, 70).Select(i => (byte)i)]), (22, [9])];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AServerGetsWhatAClientSends(bool ownKeys)
    {
        var session = Session(ownKeys);
        ushort sequence = 0;
        var stream = Packets.SelectMany(packet => Sent(packet.Command, packet.Body, session, ++sequence)).ToArray();
        CutEverywhere(stream, take => new ServerInPacket(Session(ownKeys), take), Packets);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClientGetsWhatAServerSends(bool announced)
    {
        var session = new SessionData();
        List<byte> stream = [.. Answer(100, [5], session)];
        if (announced)
        {
            foreach (var (command, body) in Announcements)
            {
                stream.AddRange(Answer(command, body, session));
                session.Change(command, body);
            }
            Assert.NotEqual(0, session.CmdOffset);
        }
        foreach (var (command, body) in Packets) stream.AddRange(Answer(command, body, session));

        // The two commands about the connection itself never come through.
        CutEverywhere([.. stream], take => new TCPInPacket(new SessionData(), take), [(100, [5]), .. Packets]);
    }

    [Fact]
    public void AnEmptyPacketLooksLikeThis()
    {
        var packet = Sent(100, [], Session(ownKeys: true), 258);
        Session(ownKeys: true).SortBytes(packet);
        Assert.Equal("09000000" + "6400" + "0201", Convert.ToHexString(packet[..8]));
        var seconds = BinaryPrimitives.ReadInt32LittleEndian(packet.AsSpan(9));
        Assert.InRange((DateTime.Now - new DateTime(1970, 1, 1, 8, 0, 0).AddSeconds(seconds)).TotalSeconds, -1, 10);
        Assert.Equal("04000000" + "6400" + "0102", Convert.ToHexString(Answer(100, [1, 2], Session(ownKeys: true))));
    }

    public static TheoryData<bool, string> NoPackets => new()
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

    [Theory, MemberData(nameof(NoPackets))]
    public void WhatIsNoPacketEndsTheStream(bool toServer, string bytes)
    {
        var session = new SessionData();
        var data = Convert.FromHexString(bytes);
        var next = toServer ? Sent(100, [], session, 1) : Answer(100, [], session);
        if (toServer) session.SortBytes(data);
        PacketAssembler receiver = toServer ? new ServerInPacket(session, Never) : new TCPInPacket(session, Never);
        Assert.False(receiver.WriteData(data));
        Assert.False(receiver.WriteData(next));

        static bool Never(int command, byte[] body) => throw new InvalidOperationException($"took {command}");
    }

    [Fact]
    public void AServerRefusesAChangedPacket()
    {
        var sent = Sent(104, [1, 2, 3, 4], new SessionData(), 1);
        foreach (var at in new[] { 0, 4, 5, 8, 9, 12, 13, 16 })
        {
            var taken = 0;
            for (var change = 1; change <= 16; change++)
            {
                var changed = (byte[])sent.Clone();
                changed[at] ^= (byte)(0x11 * change);
                new ServerInPacket(new SessionData(), (_, _) => ++taken > 0).WriteData([.. changed, .. sent]);
            }
            Assert.InRange(taken, 0, 4); // one byte of check lets one change in 256 pass
        }
    }

    [Fact]
    public void ABodyThatIsTooLongMakesNoPacket()
    {
        Assert.Equal(131_071, TCPOutPacket.MakeTCPOutPacket(new byte[131_058], 0, 131_058, 107).PacketDataSize);
        Assert.Null(TCPOutPacket.MakeTCPOutPacket(new byte[131_059], 0, 131_059, 107).PacketBytes);
        Assert.Null(TCPOutPacket.MakeTCPOutPacket(new string('a', 131_059), 107).PacketBytes);
    }

    [Fact]
    public void EveryNumberGivesAUsableKeyAndOffset()
    {
        const int LargestCommand = 30767;
        var keys = new HashSet<byte>();
        var offsets = new HashSet<ushort>();
        for (var number = 0; number <= ushort.MaxValue; number++)
        {
            keys.Add(DataHelper.GenerateEncpyptKey((ushort)number));
            var offset = DataHelper.GenerateOffsetKey((ushort)number, DataHelper.MaxOffsetBase);
            Assert.InRange(offset + LargestCommand, LargestCommand + DataHelper.MaxOffsetBase, ushort.MaxValue);
            offsets.Add(offset);
        }
        Assert.DoesNotContain((byte)0, keys);
        Assert.Equal(255, keys.Count);
        Assert.True(offsets.Count > 10_000);
        Assert.NotEqual(0, DataHelper.SortKey);
    }

    [Fact]
    public void DamagedPacketsAreTakenOrRefusedAndNothingElse()
    {
        OBDebug.IsOpenDebug = false;
        try
        {
            // Readers of records are built when they are first needed; that is no cost of the packet.
            new MutatedPackets(20).Run(20_000);
            var packets = new MutatedPackets(20);
            packets.Run(20_000);
            Assert.True(packets.Taken > 5_000 && packets.Refused > 5_000, $"{packets.Taken}, {packets.Refused}");
            Assert.InRange(packets.MostToReceive, 0, MutatedPackets.MemoryLimit);
            Assert.InRange(packets.MostToRead, 0, MutatedPackets.MemoryLimit);
        }
        finally
        {
            OBDebug.IsOpenDebug = true;
        }
    }

    private static (int, byte[])[] Announcements => [(24, [7, 1]), (21, [0x10, 0x20, 0x30, 0x40])];

    private static SessionData Session(bool ownKeys)
    {
        var session = new SessionData();
        if (ownKeys)
            foreach (var (command, body) in Announcements) session.Change(command, body);
        return session;
    }

    private static byte[] Sent(int command, byte[] body, SessionData session, ushort sequence)
    {
        var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command);
        var bytes = new byte[packet.PacketDataSize];
        packet.Write(bytes, session, sequence);
        return bytes;
    }

    private static byte[] Answer(int command, byte[] body, SessionData session)
    {
        var bytes = new byte[TCPInPacket.PacketHeaderSize + body.Length];
        TCPInPacket.Write(bytes, command, body, session);
        return bytes;
    }

    private static void CutEverywhere(
        byte[] stream, Func<TCPCmdPacketEventHandler, PacketAssembler> receiver, (int Command, byte[] Body)[] expected)
    {
        for (var cut = 0; cut <= stream.Length; cut++) Check(stream[..cut], stream[cut..]);
        Check([.. stream.Select(part => new[] { part })]);

        void Check(params byte[][] pieces)
        {
            List<(int Command, byte[] Body)> taken = [];
            var assembler = receiver((command, body) =>
            {
                taken.Add((command, body));
                return true;
            });
            foreach (var piece in pieces) Assert.True(assembler.WriteData(piece));
            Assert.Equal(expected.Select(packet => packet.Command), taken.Select(packet => packet.Command));
            Assert.Equal(expected.Select(packet => packet.Body), taken.Select(packet => packet.Body));
        }
    }
}
