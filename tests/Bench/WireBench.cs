/*
 * Compares the hand-written encoding of a movement message with protobuf-net on a record of the
 * same fields, in time and in allocated memory. MovementMessage fills both from the same values,
 * measures encoding and decoding in turn over 12 rounds, and measures two bare allocations as the
 * limit for memory. Compare then writes a row for time and one for memory. A Cost gathers the
 * results of all rounds for one action.
 */
using System.Buffers;
using System.Diagnostics;
using ProtoBuf;
using Server.Data;

namespace Dawnmere.Bench;

/// <summary>What the packets between client and server cost.</summary>
public static class WireBench
{
    public static void Run(BenchTable table)
    {
        MovementMessage(table);
    }

    /// <summary>The same fields, once as our message and once as an attribute-described record.</summary>
    private static void MovementMessage(BenchTable table)
    {
        List<int> path = [101, 88, 102, 89, 103, 90, 104, 91, 105, 92, 106, 93, 107, 94, 108, 95];
        var message = new SpriteMoveData(200_017, 1001, 2, 108, 95, 0, 101, 88, 63_838_000_000_000, path);
        var record = new MoveRecord
        {
            roleID = message.roleID, mapCode = message.mapCode, action = message.action,
            toX = message.toX, toY = message.toY, fromX = message.fromX, fromY = message.fromY,
            startMoveTicks = message.startMoveTicks, pathString = path,
        };
        var buffer = new ArrayBufferWriter<byte>(256);
        var bytes = message.toBytes();
        Serializer.Serialize(buffer, record);
        // This has to be a copy, because the encoding rounds reset the buffer and write into it
        // again.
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
                // Goes back to the start but keeps the array. Without this the buffer would grow
                // with each of the 200,000 calls of a round.
                buffer.ResetWrittenCount();
                Serializer.Serialize(buffer, record);
                return buffer;
            });
            oursBack.Measure(() => new SpriteMoveData().fromBytes(bytes, 0, bytes.Length));
            theirsBack.Measure(() => Serializer.Deserialize<MoveRecord>(recordBytes.AsSpan()));
        }
        // An encoder that returns a new array must allocate at least this much, so anything above
        // it is waste.
        var body = new Cost();
        body.Measure(() => new byte[bytes.Length]);
        var itself = new Cost();
        // The least that a decoded message needs: the object and a list that has room for the path
        // from the start.
        itself.Measure(() => new SpriteMoveData { pathString = new List<int>(path.Count) });
        Compare(table, "encode a movement", ours, theirs, body.Memory);
        Compare(table, "decode a movement", oursBack, theirsBack, itself.Memory);
    }

    private static void Compare(BenchTable table, string name, Cost ours, Cost theirs, long own)
    {
        // Multiplying avoids a division in the check: 100 ns against 330 ns passes, as 300 <= 330,
        // and is shown as 30%.
        table.Row(name, $"{ours.Time:F0} ns, {ours.Time / theirs.Time:P0} of {theirs.Time:F0}", "at most 33%",
            ours.Time * 3 <= theirs.Time);
        table.Row(name + ", memory", $"{ours.Memory} bytes", $"the message's own {own}", ours.Memory <= own);
    }

    /// <summary>The best round of many, for the machine does other things too.</summary>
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
            // Unlike the time, this keeps the last round and not the best. The integer division
            // hides stray allocations of less than one byte per call.
            Memory = (GC.GetAllocatedBytesForCurrentThread() - memory) / Times;
        }
    }

    /// <summary>
    /// The field names match those of the message, but extAction is not set by the benchmark and
    /// stays 0.
    /// </summary>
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
