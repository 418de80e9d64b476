/*
 * Measures what it costs to read two inputs that are small when packed and large when unpacked,
 * then hands the table to the flood bench. Run builds each input once, outside the measurement,
 * and Row reads it 20 times and compares time and allocation with the limits.
 */
using System.Diagnostics;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Logic;
using ZaVidaRideva.GameEngine.Network;

namespace Dawnmere.Bench;

/// <summary>Measures the worst packets that an attacker can send: small ones that become large when unpacked, and more than the server can
/// answer.</summary>
public static class HostilePacketBench
{
    /// <summary>
    /// In milliseconds, and in units of 1,048,576 bytes.
    /// </summary>
    private const double MaxTime = 50, MaxMemory = 64;

    public static void Run(BenchTable table)
    {
        var coded = Convert.ToBase64String(DataHelper.Compress(new byte[700_000]));
        // The 500 entries share one packed block of 700,000 bytes; unpacking them all would yield
        // 350,000,000 bytes.
        var worst = string.Join('|', Enumerable.Repeat("goodsdata:" + coded, 500));
        Row(table, "the worst line of chat", () => new ChatTextItem { DataString = worst });

        byte[] item = [0xBA, 0x01, 0x00]; // an empty item in the bag of a character
        // As many whole items as fit into the largest record before packing, hence the division by
        // the length of one.
        var role = DataHelper.Compress([.. Enumerable.Repeat(item, SVSocketConnectEventArgs.MaxRecordSize / item.Length)
            .SelectMany(part => part)]);
        Row(table, "the worst packet for a client", () => new SVSocketConnectEventArgs { bytesData = role }.GetObject<RoleData>()!);
        FloodBench.Run(table);
    }

    private static void Row(BenchTable table, string name, Func<object> read)
    {
        var time = double.MaxValue;
        var memory = 0.0;
        for (var i = 0; i < 20; i++)
        {
            GC.Collect();
            var start = Stopwatch.GetTimestamp();
            var before = GC.GetAllocatedBytesForCurrentThread();
            var kept = read();
            time = Math.Min(time, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Overwritten in each round, so the last one counts, while the time is the best of 20.
            // It is the sum of what this thread allocates, not the peak in use.
            memory = (GC.GetAllocatedBytesForCurrentThread() - before) / 1048576.0;
            GC.KeepAlive(kept);
        }
        table.Row(name, $"{time:F1} ms, {memory:F1} MB", $"at most {MaxTime} ms, {MaxMemory} MB",
            time <= MaxTime && memory <= MaxMemory);
    }
}
