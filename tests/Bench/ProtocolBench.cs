using System.Buffers;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Dawnmere.Base;
using Dawnmere.Protocol.Tests.Framing;
using ProtoBuf;
using Server.Data;
using ZaVidaRideva.GameEngine.Network;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Bench;

/// <summary>Measures encoding, decoding and sending packets.</summary>
public static class ProtocolBench
{
    public static void Run(BenchTable table)
    {
        MovementMessage(table);
        DamagedPackets(table);
        Loopback(table);
    }

    /// <summary>Compares our message format with a serializer that uses attributes, for the same fields.</summary>
    private static void MovementMessage(BenchTable table)
    {
        List<int> path = [101, 88, 102, 89, 103, 90, 104, 91, 105, 92, 106, 93, 107, 94, 108, 95];
        var message = new SpriteMoveData(200_017, 1001, 2, 108, 95, 0, 101, 88, 63_838_000_000_000, path);
        var record = new MoveRecord
        {
            roleID = message.roleID,
            mapCode = message.mapCode,
            action = message.action,
            toX = message.toX,
            toY = message.toY,
            fromX = message.fromX,
            fromY = message.fromY,
            startMoveTicks = message.startMoveTicks,
            pathString = path,
        };
        var buffer = new ArrayBufferWriter<byte>(256);
        var bytes = message.toBytes();
        Serializer.Serialize(buffer, record);
        var recordBytes = buffer.WrittenSpan.ToArray();

        var ours = new Cost();
        var theirs = new Cost();
        var oursBack = new Cost();
        var theirsBack = new Cost();
        for (var round = 0; round < 12; round++)
        {
            ours.Measure(() => message.toBytes());
            theirs.Measure(() =>
            {
                buffer.ResetWrittenCount();
                Serializer.Serialize(buffer, record);
                return buffer;
            });
            oursBack.Measure(() => new SpriteMoveData().fromBytes(bytes, 0, bytes.Length));
            theirsBack.Measure(() => Serializer.Deserialize<MoveRecord>(recordBytes.AsSpan()));
        }
        var body = new Cost();
        body.Measure(() => new byte[bytes.Length]);
        var itself = new Cost();
        itself.Measure(() => new SpriteMoveData { pathString = new List<int>(path.Count) });
        Compare(table, "encode a movement", ours, theirs, body.Memory);
        Compare(table, "decode a movement", oursBack, theirsBack, itself.Memory);
    }

    private static void DamagedPackets(BenchTable table)
    {
        const int Count = 1_000_000;
        OBDebug.IsOpenDebug = false;
        // Run once before measuring, because deserializers are created when first used.
        new MutatedPackets(2).Run(Count);
        var packets = new MutatedPackets(2);
        var start = Stopwatch.GetTimestamp();
        packets.Run(Count);
        var time = Stopwatch.GetElapsedTime(start);
        OBDebug.IsOpenDebug = true;
        table.Row("a million damaged packets", $"{time.TotalSeconds:F1} s, at most {packets.MaxReceiveMemory:N0} bytes each",
            "the largest packet", packets.MaxReceiveMemory < MutatedPackets.MemoryLimit);
        table.Row("reading them", $"at most {packets.MaxReadMemory:N0} bytes each",
            "the largest packet", packets.MaxReadMemory < MutatedPackets.MemoryLimit);
    }

    /// <summary>A client sends movements, and the server sends each one back.</summary>
    private static void Loopback(BenchTable table)
    {
        const int Count = 100_000;
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var ready = new ManualResetEventSlim();
        using var done = new ManualResetEventSlim();
        var arrived = 0;
        var client = new TCPClient();
        client.SocketConnect += (_, e) =>
        {
            if (e.NetSocketType == NetSocketTypes.SOCKET_CONN) ready.Set();
            else if (e.objectData is SpriteNotifyOtherMoveData && ++arrived == Count) done.Set();
        };
        client.Connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        ServerConnection? server = null;
        server = new ServerConnection(listener.AcceptSocket(), (command, body) =>
        {
            var request = (SpriteMoveData)ProtoHelper.Unmarshal<SpriteMoveData>(body, 0, body.Length);
            var answer = new SpriteNotifyOtherMoveData { roleID = request.roleID, pathString = request.pathString };
            server!.Send(command, answer.toBytes());
            return true;
        });
        _ = server.Run();
        ready.Wait();

        var move = new SpriteMoveData(200_017, 1001, 2, 108, 95, 0, 101, 88, 63_838_000_000_000, [101, 88, 102, 89]);
        var processor = Environment.CpuUsage.TotalTime;
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Count; i++)
        {
            var bytes = move.toBytes();
            client.SendData(TCPOutPacket.MakeTCPOutPacket(bytes, 0, bytes.Length, (int)TCPGameServerCmds.CMD_SPR_MOVE));
        }
        var all = done.Wait(TimeSpan.FromSeconds(30));
        var time = Stopwatch.GetElapsedTime(start);
        processor = Environment.CpuUsage.TotalTime - processor;
        client.Disconnect();
        var each = processor.TotalMicroseconds / Count;
        table.Row("100,000 packets there and back", $"{arrived:N0}, {time.TotalSeconds:F2} s", "all of them", all);
        table.Row("CPU time of both ends", $"{each:F1} µs per packet", "at most 100 µs", each <= 100);
    }

    private static void Compare(BenchTable table, string name, Cost ours, Cost theirs, long own)
    {
        table.Row(name, $"{ours.Time:F0} ns, {ours.Time / theirs.Time:P0} of {theirs.Time:F0}", "at most 33%",
            ours.Time * 3 <= theirs.Time);
        table.Row(name + ", memory", $"{ours.Memory} bytes", $"the message's own {own}", ours.Memory <= own);
    }

    /// <summary>The lowest cost of several rounds, because other programs may disturb a round.</summary>
    private sealed class Cost
    {
        private const int Times = 200_000;

        public double Time { get; private set; } = double.MaxValue;
        public long Memory { get; private set; }

        public void Measure<T>(Func<T> action)
        {
            var memory = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Times; i++) action();
            Time = Math.Min(Time, Stopwatch.GetElapsedTime(start).TotalNanoseconds / Times);
            Memory = (GC.GetAllocatedBytesForCurrentThread() - memory) / Times;
        }
    }

    [ProtoContract]
    private sealed class MoveRecord
    {
        [ProtoMember(1)] public int roleID;
        [ProtoMember(2)] public int mapCode;
        [ProtoMember(3)] public int action;
        [ProtoMember(4)] public int toX;
        [ProtoMember(5)] public int toY;
        [ProtoMember(6)] public int extAction;
        [ProtoMember(7)] public int fromX;
        [ProtoMember(8)] public int fromY;
        [ProtoMember(9)] public long startMoveTicks;
        [ProtoMember(10, IsPacked = true)] public List<int>? pathString;
    }
}
