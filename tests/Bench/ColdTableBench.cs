using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Dawnmere.Builder;
using Dawnmere.Engine;
using Dawnmere.Game;
using Server.Data;
using Server.Tools;

namespace Dawnmere.Bench;

/// <summary>Measures the first loading of all tables, and looking up a row in a table that does not exist.</summary>
public static class ColdTableBench
{
    /// <summary>Argument for a process that only runs <see cref="Load"/>.</summary>
    public const string Argument = "--cold-tables";

    private static readonly string Root = FindRoot();

    private static readonly string Data = Path.Combine(Root, "build", "tested");

    public static void Run(BenchTable table)
    {
        MeasureAll(table);
        MeasureMissing(table);
    }

    /// <summary>Measures in new processes, because the JIT compiler has already compiled the table code in this one.</summary>
    private static void MeasureAll(BenchTable table)
    {
        new PackageBuilder(Path.Combine(Root, "content"), Path.Combine(Data, "StreamingAssets")).BuildIfNeeded();
        var time = double.MaxValue;
        var memory = 0.0;
        var count = 0.0;
        for (var round = 0; round < 5; round++)
        {
            using var reader = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
                [typeof(ColdTableBench).Assembly.Location, Argument])
            { RedirectStandardOutput = true })!;
            var values = reader.StandardOutput.ReadToEnd().TrimEnd().Split('\n')[^1].Split(' ')
                .Select(static part => double.Parse(part, CultureInfo.InvariantCulture)).ToArray();
            time = Math.Min(time, values[0]);
            memory = values[1];
            count = values[2];
        }
        table.Row($"first load of all {count} tables", $"{time:F0} ms, {memory:F1} MB", "at most 100 ms, 10 MB",
            time <= 100 && memory <= 10);
    }

    /// <summary>Loads all tables of the package. Prints the time in ms, the memory that they occupy in MB, and their number. Before that,
    /// opens the bundles and decodes a packet, as the game does.</summary>
    public static void Load()
    {
        Device.DataPath = Data;
        PackageTables.Open();
        var hello = DataHelper.ObjectToBytes(new RoleData { RoleName = new string('a', DataHelper.MinZipBytesSize + 1) });
        DataHelper.BytesToObject<RoleData>(hello, 0, hello.Length);
        var declared = typeof(TableAttribute).Assembly.GetTypes()
            .SelectMany(static row => row.GetCustomAttributes<TableAttribute>(), static (row, table) => (Row: row, Table: table))
            .Where(static table => TableAttribute.EncodingOf(table.Row) != TableEncoding.Masked
                && File.Exists(Path.Combine(Root, "content", "tables", table.Table.File + ".xml"))).ToList();
        var tables = new List<object>();
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var time = new Stopwatch();
        time.Start();
        ConfigMonsters.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigTasks.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        foreach (var (row, table) in declared)
        {
            var key = RowColumns.Of(row).All.FirstOrDefault(column => column.Name == table.Key)?.Field.FieldType ?? typeof(int);
            var type = typeof(Table<,>).MakeGenericType(row, key);
            tables.Add(Activator.CreateInstance(type, table.File, null)!);
            // The search for the method does not count, because the game calls it directly.
            time.Stop();
            var load = type.GetMethod("Load")!.CreateDelegate<Action>(tables[^1]);
            time.Start();
            load();
        }
        time.Stop();
        var memory = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1048576.0;
        Console.WriteLine(FormattableString.Invariant($"{time.Elapsed.TotalMilliseconds} {memory} {tables.Count + 2}"));
    }

    /// <summary>Some optional tables are looked up for every NPC and every drop.</summary>
    private static void MeasureMissing(BenchTable table)
    {
        const int questions = 1_000_000;
        // Do not log that the table is missing.
        OBDebug.IsOpenDebug = false;
        var before = Device.DataPath;
        Device.DataPath = Data;
        PackageTables.Open();
        Device.DataPath = before;
        var missing = new Table<Nothing>();
        var there = new Table<LevelUpVO>();
        var ofMissing = double.MaxValue;
        var ofThere = double.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            ofMissing = Math.Min(ofMissing, TableBench.Measure(() => Ask(missing)));
            ofThere = Math.Min(ofThere, TableBench.Measure(() => Ask(there)));
        }
        OBDebug.IsOpenDebug = true;
        table.Row("access to a missing table",
            $"{ofMissing / questions * 1e6:F1} ns, to an existing one {ofThere / questions * 1e6:F1}",
            "at most 20% more", ofMissing <= ofThere * 1.2);

        static void Ask<T>(Table<T> asked) where T : class, new()
        {
            for (var i = 0; i < questions; i++)
                asked.Find(1);
        }
    }

    [Table("Nothing", "Nothing")]
    private sealed class Nothing : XmlRow
    {
        [Column] public int ID;
    }

    internal static string FindRoot()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Dawnmere.slnx")))
            root = root.Parent!;
        return root.FullName;
    }
}
