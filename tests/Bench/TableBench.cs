using System.Diagnostics;
using System.Text;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Bench;

/// <summary>Measures tables: the binary format compared with XML, the first loading of all tables, and instantiating from an object
/// pool.</summary>
public static class TableBench
{
    private const int Rows = 20_000;

    public static void Run(BenchTable table)
    {
        CompareForms(table);
        ColdTableBench.Run(table);
        ComparePool(table);
    }

    private static void CompareForms(BenchTable table)
    {
        var source = new StringBuilder("<Goods>");
        var random = new Random(7);
        for (var id = 1; id <= Rows; id++)
            source.Append($"<Item ID=\"{id}\" Title=\"Blade {id}\" Description=\"A blade that has seen the {id % 40}th dawn.\" ")
                .Append($"Categoriy=\"{11 + id / 2000}\" IconCode=\"sword_{id % 4}\" GoodsQuality=\"{id / 500 % 5}\" ")
                .Append($"ToLevel=\"{id / 200}\" ToOccupation=\"{id / 5000}\" PriceOne=\"{random.Next(9000)}\" ")
                .Append($"ResName=\"sword\" EquipProps=\"0,0,0,{id % 9},{id % 9 + 4},0,0,{random.Next(90)},{random.Next(200)}\" ")
                .Append("GridNum=\"1\" PickUp=\"2\" />");
        var text = source.Append("</Goods>").ToString();
        // Not the game's own table, because later benchmarks use it.
        var goods = new Table<GoodVO>();
        goods.Fill(text);
        var binary = VOBinOperator.Write(goods.Rows);
        var xmlTime = double.MaxValue;
        var binaryTime = double.MaxValue;
        for (var round = 0; round < 12; round++)
        {
            xmlTime = Math.Min(xmlTime, Measure(() => goods.Fill(text)));
            binaryTime = Math.Min(binaryTime, Measure(() => VOBinOperator.Read(binary, static () => new GoodVO())));
        }
        table.Row($"read {Rows} items, binary", $"{binaryTime:F1} ms, XML {xmlTime:F1}: {xmlTime / binaryTime:F1} times as fast",
            "at least 4 times", xmlTime >= 4 * binaryTime);
    }

    private static void ComparePool(BenchTable table)
    {
        var template = Template.Read(Encoding.UTF8.GetBytes(
            "<Object name='wolf'><Object name='body'><MeshRenderer/></Object><Object name='buff'/><Object name='mingzhong'/>"
                + "<Object name='fur'><ParticleSystem/></Object></Object>"), "wolf", null)!;
        var pool = new QdObjectPool(new CachedRes(template, "wolf", CacheType.CacheNotRelease), CacheType.CacheNotRelease);
        const int count = 500;
        var instances = new SceneObject[count];
        var fresh = double.MaxValue;
        var pooled = double.MaxValue;
        for (var round = 0; round < 10; round++)
        {
            fresh = Math.Min(fresh, Measure(() => Fill(InstanceType.ForceNew)));
            Release();
            pooled = Math.Min(pooled, Measure(() => Fill(InstanceType.Default)));
            Release();
        }
        World.Clear(survivorsToo: true);
        table.Row("an object from its pool", $"{pooled / count * 1000:F1} µs, a new one {fresh / count * 1000:F1}", "at most half",
            pooled <= fresh / 2);

        void Fill(InstanceType type)
        {
            for (var i = 0; i < count; i++)
                instances[i] = pool.Instantiate(type)!;
        }

        void Release()
        {
            foreach (var instance in instances)
                ManagedObject.RemoveObject(instance);
            GameLoop.Step(1 / 60.0);
        }
    }

    internal static double Measure(Action work)
    {
        GC.Collect();
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
