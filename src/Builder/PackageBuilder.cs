using System.Diagnostics;
using System.Runtime.ExceptionServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Xml;
using Dawnmere.Base;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Builder;

/// <summary>Turns the folder of sources into the package that the client reads, making only what changed.</summary>
public sealed class PackageBuilder(string content, string package)
{
    private const string StampFile = ".made", TurnFile = ".building";

    /// <summary>A new program may make other files from the same sources.</summary>
    private static readonly string Program = string.Concat(new[] { typeof(PackageBuilder), typeof(AtlasPacker), typeof(BundleWriter) }
        .Select(static maker => maker.Module.ModuleVersionId));

    private readonly HashSet<string> _made = [];
    private readonly UpToDateCheck _glance = new(Path.GetFullPath(content), package, Program + TablePlan.Rows);

    public int Made => _made.Count;

    public int Kept { get; private set; }

    /// <summary>Builds everything; files that no source stands for any more are removed.</summary>
    /// <exception cref="IOException">There is no room for the package.</exception>
    /// <exception cref="UnauthorizedAccessException">Nothing may be written there.</exception>
    public BuildReport Build()
    {
        var report = new BuildReport();
        List<BuildItem> items;
        try
        {
            var plan = new PackagePlan(content);
            if (!plan.IsReadable(report))
                return report;
            items = plan.Items(report);
        }
        catch (XmlException error)
        {
            report.Error(new Uri(error.SourceUri!).LocalPath, Math.Max(1, error.LineNumber), error.Message);
            return report;
        }
        _made.Clear();
        // Two games may be started together.
        using var turn = FileLock.Acquire(Path.Combine(package, TurnFile));
        var before = ReadStamps();
        var now = new SortedDictionary<string, string>(StringComparer.Ordinal);
        try
        {
            Parallel.ForEach(items, MakeOne);
        }
        catch (AggregateException many)
        {
            // On a full disk many files fail at once: one of them tells.
            ExceptionDispatchInfo.Throw(many.InnerExceptions[0]);
        }
        if (Made > 0)
            PackageChecker.Check(package, items, _made, report);
        foreach (var gone in before.Keys.Except(items.Select(static item => item.Target)))
            File.Delete(Path.Combine(package, gone));
        var world = WorldVersion.Of(content);
        if (report.Errors.Count == 0 && (Made > 0 || before.Count != now.Count || !VersionFile.HasWorld(package, world)))
            PackageIndexes.Write(package, items, world, Path.Combine(content, ModulePlan.Key));
        // After an error what is new is made and checked again next time: its stamps would hide it.
        if (report.Errors.Count > 0)
            foreach (var target in _made) now[target] = "";
        File.WriteAllText(Path.Combine(package, StampFile), JsonSerializer.Serialize(now));
        if (report.Errors.Count == 0)
            _glance.Keep(items);
        else
            _glance.Forget();
        return report;

        void MakeOne(BuildItem item)
        {
            var stamp = Stamp(item);
            var target = Path.Combine(package, item.Target);
            // A disk may have lost the end of it.
            if (new FileInfo(target) is { Exists: true } kept && before.GetValueOrDefault(item.Target) == $"{stamp} {kept.Length}")
            {
                lock (now)
                    (now[item.Target], Kept) = (before[item.Target], Kept + 1);
                return;
            }
            var own = new BuildReport();
            byte[] bytes;
            try
            {
                bytes = item.Make(own);
            }
            catch (Exception error) when (error is IOException or FormatException or InvalidDataException or InvalidOperationException or XmlException)
            {
                own.Error(item.Sources.Count > 0 ? item.Sources[0] : item.Target, error is XmlException document ? Math.Max(1, document.LineNumber) : 0, error.Message);
                bytes = [];
            }
            report.Add(own.Errors);
            if (own.Errors.Count > 0)
                return;
            AtomicFile.Write(target, bytes);
            lock (now)
            {
                now[item.Target] = $"{stamp} {bytes.Length}";
                _made.Add(item.Target);
            }
        }
    }

    /// <summary>Builds if there may be something new, and tells on the console; answers whether all is well.</summary>
    public bool BuildAndTell()
    {
        if (_glance.IsCurrent())
            return true;
        var watch = Stopwatch.StartNew();
        if (!File.Exists(Path.Combine(package, StampFile))) Console.WriteLine("making lands, figures and sounds ...");
        var report = Build();
        foreach (var error in report.Errors.Distinct().Order())
            Console.Error.WriteLine(error);
        if (report.Errors.Count == 0)
            foreach (var remark in MissingTranslations.Find(content))
                Console.WriteLine(remark);
        if (Made > 0 && report.Errors.Count == 0)
            Console.WriteLine($"package: {Made} files made in {watch.Elapsed.TotalSeconds:0.0} s");
        return report.Errors.Count == 0;
    }

    private Dictionary<string, string> ReadStamps()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path.Combine(package, StampFile))) ?? [];
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            return [];
        }
    }

    private static string Stamp(BuildItem item)
    {
        var text = new StringBuilder(Program).Append(item.Code);
        foreach (var source in item.Sources)
        {
            var file = new FileInfo(source);
            text.Append('|').Append(source).Append(':').Append(file.Exists ? file.Length : -1).Append(':').Append(file.LastWriteTimeUtc.Ticks);
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())), 0, 12);
    }
}
