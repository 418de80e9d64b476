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

/// <summary>Builds the package that the client reads from the folder of sources. Only files whose sources have changed are built
/// again.</summary>
public sealed class PackageBuilder(string content, string package)
{
    private const string StampFile = ".made";
    private const string LockFile = ".building";

    /// <summary>Part of every stamp, because a new version of the builder may create other files from the same sources.</summary>
    private static readonly string BuilderVersion = string.Concat(
        new[] { typeof(PackageBuilder), typeof(AtlasPacker), typeof(BundleWriter) }.Select(static type => type.Module.ModuleVersionId));

    private readonly HashSet<string> _builtFiles = [];
    private readonly UpToDateCheck _upToDateCheck =
        new(Path.GetFullPath(content), package, BuilderVersion + TablePlan.RowClassVersion);

    public int BuiltCount => _builtFiles.Count;

    public int UnchangedCount { get; private set; }

    /// <summary>Builds all changed files and deletes those that have no source any more.</summary>
    /// <exception cref="IOException">The disk is full.</exception>
    /// <exception cref="UnauthorizedAccessException">The folder of the package is read-only.</exception>
    public BuildReport Build()
    {
        var report = new BuildReport();
        if (PlanItems(report) is not { } items)
            return report;
        _builtFiles.Clear();
        // Two games that are started at the same time would build the same files.
        using var folderLock = FileLock.Acquire(Path.Combine(package, LockFile));
        var oldStamps = ReadStamps();
        var stamps = new SortedDictionary<string, string>(StringComparer.Ordinal);
        try
        {
            Parallel.ForEach(items, item => BuildFile(item, oldStamps, stamps, report));
        }
        catch (AggregateException errors)
        {
            // On a full disk many files fail at once. One exception is enough.
            ExceptionDispatchInfo.Throw(errors.InnerExceptions[0]);
        }
        if (BuiltCount > 0)
            PackageChecker.Check(package, items, _builtFiles, report);
        foreach (var obsolete in oldStamps.Keys.Except(items.Select(static item => item.Target)))
            File.Delete(Path.Combine(package, obsolete));
        if (report.Errors.Count == 0)
        {
            var world = WorldVersion.Of(content);
            if (BuiltCount > 0 || oldStamps.Count != stamps.Count || !VersionFile.HasWorld(package, world))
                PackageIndexes.Write(package, items, world, Path.Combine(content, ModulePlan.KeyFile));
        }
        SaveStamps(items, stamps, hasErrors: report.Errors.Count > 0);
        return report;
    }

    /// <summary>Builds the package if a source may have changed, and writes errors and missing translations to the console.</summary>
    /// <returns>False if a source has an error.</returns>
    public bool BuildIfNeeded()
    {
        if (_upToDateCheck.IsUpToDate())
            return true;
        var watch = Stopwatch.StartNew();
        if (!File.Exists(Path.Combine(package, StampFile)))
            Console.WriteLine("building maps, models and sounds ...");
        var report = Build();
        foreach (var error in report.Errors.Distinct().Order())
            Console.Error.WriteLine(error);
        if (report.Errors.Count > 0)
            return false;
        foreach (var warning in MissingTranslations.Find(content))
            Console.WriteLine(warning);
        if (BuiltCount > 0)
            Console.WriteLine($"package: {BuiltCount} files built in {watch.Elapsed.TotalSeconds:0.0} s");
        return true;
    }

    /// <summary>Returns null if the tables have errors or a source cannot be parsed.</summary>
    private List<BuildItem>? PlanItems(BuildReport report)
    {
        try
        {
            var plan = new PackagePlan(content);
            return plan.CheckTables(report) ? plan.GetItems(report) : null;
        }
        catch (XmlException error)
        {
            report.Error(new Uri(error.SourceUri!).LocalPath, Math.Max(1, error.LineNumber), error.Message);
            return null;
        }
    }

    /// <summary>Builds one file unless it is up to date. Runs on several threads at once.</summary>
    private void BuildFile(BuildItem item, Dictionary<string, string> oldStamps, SortedDictionary<string, string> stamps,
        BuildReport report)
    {
        var stamp = ComputeStamp(item);
        var target = Path.Combine(package, item.Target);
        // The stamp contains the size, because a crash may have cut the file off.
        if (new FileInfo(target) is { Exists: true } file && oldStamps.GetValueOrDefault(item.Target) == $"{stamp} {file.Length}")
        {
            lock (stamps)
            {
                stamps[item.Target] = oldStamps[item.Target];
                UnchangedCount++;
            }
            return;
        }
        var itemReport = new BuildReport();
        var bytes = BuildBytes(item, itemReport);
        report.Add(itemReport.Errors);
        if (itemReport.Errors.Count > 0)
            return;
        AtomicFile.Write(target, bytes);
        lock (stamps)
        {
            stamps[item.Target] = $"{stamp} {bytes.Length}";
            _builtFiles.Add(item.Target);
        }
    }

    private static byte[] BuildBytes(BuildItem item, BuildReport report)
    {
        try
        {
            return item.Build(report);
        }
        catch (Exception error)
            when (error is IOException or FormatException or InvalidDataException or InvalidOperationException or XmlException)
        {
            var source = item.Sources.Count > 0 ? item.Sources[0] : item.Target;
            report.Error(source, error is XmlException document ? Math.Max(1, document.LineNumber) : 0, error.Message);
            return [];
        }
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

    private void SaveStamps(List<BuildItem> items, SortedDictionary<string, string> stamps, bool hasErrors)
    {
        // After an error, the new files are built and checked again next time. Otherwise their stamps would hide the error.
        if (hasErrors)
            foreach (var target in _builtFiles)
                stamps[target] = "";
        File.WriteAllText(Path.Combine(package, StampFile), JsonSerializer.Serialize(stamps));
        if (hasErrors)
            _upToDateCheck.Reset();
        else
            _upToDateCheck.Save(items);
    }

    /// <summary>Returns a hash of everything that the content of the file depends on. For the sources, size and time are enough.</summary>
    private static string ComputeStamp(BuildItem item)
    {
        var text = new StringBuilder(BuilderVersion).Append(item.CodeVersion);
        foreach (var source in item.Sources)
        {
            var file = new FileInfo(source);
            text.Append('|').Append(source).Append(':').Append(file.Exists ? file.Length : -1)
                .Append(':').Append(file.LastWriteTimeUtc.Ticks);
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())), 0, 12);
    }
}
