using System.Reflection;
using Dawnmere.Engine;
using Dawnmere.Game;
using Framework.Hotfix;

namespace Dawnmere.Builder;

/// <summary>Loads the finished package as the client does and reports errors. Images are only checked when they are new. Templates,
/// materials and clips are always checked, because they refer to each other.</summary>
internal static class PackageChecker
{
    /// <summary>Assemblies with component classes. They must be loaded before a template is parsed.</summary>
    private static readonly string[] ComponentAssemblies = ["Dawnmere.Widgets", "Dawnmere.Game"];

    public static void Check(string package, IReadOnlyList<BuildItem> items, IReadOnlySet<string> builtFiles, BuildReport report)
    {
        foreach (var assembly in ComponentAssemblies)
            Assembly.Load(assembly);
        if (items.FirstOrDefault(static item => item.Target == ScriptModuleLoader.ModuleName) is { } module)
            new HotfixApp().InitApp(File.ReadAllBytes(module.Sources[0]));
        var bundles = OpenBundles(package, items);
        Parallel.ForEach(bundles.Where(bundle => builtFiles.Contains(bundle.Item.Target)), bundle => CheckImages(bundle, report));
        foreach (var bundle in bundles)
            CheckAssets(bundle, report);
        foreach (var (_, bundle) in bundles)
            bundle.Unload(withLoadedAssets: true);
    }

    private static List<(BuildItem Item, Bundle Bundle)> OpenBundles(string package, IReadOnlyList<BuildItem> items)
    {
        var bundles = new List<(BuildItem, Bundle)>();
        foreach (var item in items.Where(static item => item.Target.EndsWith(".awb", StringComparison.Ordinal)))
            if (item.Target is not (ScriptModuleLoader.ModuleName or ScriptModuleLoader.PatchModuleName)
                && Bundle.Open(Path.Combine(package, item.Target)) is { } bundle)
                bundles.Add((item, bundle));
        return bundles;
    }

    private static void CheckImages((BuildItem Item, Bundle Bundle) file, BuildReport report)
    {
        foreach (var name in file.Bundle.AssetNames.Where(static name => Path.GetExtension(name) is ".png" or ".jpg"))
            ReportErrors(FindSource(file.Item, name), report, () => Texture2D.Decode(file.Bundle.LoadBytes(name), Path.GetFileName(name)));
    }

    private static void CheckAssets((BuildItem Item, Bundle Bundle) file, BuildReport report)
    {
        var (item, bundle) = file;
        // Templates come last. Otherwise an error in a material or clip would be reported for the template that uses it.
        foreach (var name in bundle.AssetNames.OrderBy(static name => Path.GetExtension(name) is ".prefab" or ".scene"))
        {
            var source = FindSource(item, name);
            switch (Path.GetExtension(name))
            {
                case ".prefab" or ".scene":
                    ReportErrors(source, report, () => report.Add(Template.Check(bundle.LoadBytes(name)!, source, bundle)));
                    break;
                case ".controller":
                    ReportErrors(source, report, () => bundle.Load<AnimatorController>(name));
                    break;
                case ".clip":
                    ReportErrors(source, report, () => bundle.Load<AnimationClip>(name));
                    break;
                case ".material":
                    ReportErrors(source, report, () => bundle.Load<Material>(name));
                    break;
            }
        }
    }

    /// <summary>Returns the source of an asset, or its place in the package if it was generated.</summary>
    private static string FindSource(BuildItem item, string name) =>
        item.Sources.FirstOrDefault(path => path.Replace('\\', '/').EndsWith("/" + Path.GetFileName(name), StringComparison.Ordinal))
        ?? $"{item.Target}/{name}";

    /// <summary>Adds the errors to the report that the engine logs on this thread while it loads the source.</summary>
    private static void ReportErrors(string source, BuildReport report, Action load)
    {
        var thread = Environment.CurrentManagedThreadId;

        void OnWritten(string message, string stack, LogLevel level)
        {
            if (Environment.CurrentManagedThreadId != thread || level is not (LogLevel.Error or LogLevel.Exception))
                return;
            // The engine only knows the file name.
            var file = Path.GetFileName(source);
            var hasFileName = message.StartsWith(file + "(", StringComparison.Ordinal);
            report.Add([hasFileName ? source + message[file.Length..] : $"{source}: {message}"]);
        }

        EngineLog.Written += OnWritten;
        try
        {
            load();
        }
        finally
        {
            EngineLog.Written -= OnWritten;
        }
    }
}
