using System.Reflection;
using Dawnmere.Engine;
using Dawnmere.Game;
using Framework.Hotfix;

namespace Dawnmere.Builder;

/// <summary>Reads the package as the game will, and reports what does not fit: every template, material and clip list, for
/// they name each other, and the pictures that are new.</summary>
internal static class PackageChecker
{
    /// <summary>Their component classes must be known before a template is read.</summary>
    private static readonly string[] Rooms = ["Dawnmere.Widgets", "Dawnmere.Game"];

    public static void Check(string package, IReadOnlyList<BuildItem> items, IReadOnlySet<string> made, BuildReport report)
    {
        foreach (var room in Rooms)
            Assembly.Load(room);
        if (items.FirstOrDefault(static item => item.Target == ScriptModuleLoader.ModuleName) is { } module)
            new HotfixApp().InitApp(File.ReadAllBytes(module.Sources[0]));
        var opened = new List<(BuildItem Item, Bundle Bundle)>();
        foreach (var item in items)
            if (item.Target.EndsWith(".awb", StringComparison.Ordinal) && item.Target is not (ScriptModuleLoader.ModuleName or ScriptModuleLoader.PatchModuleName)
                && Bundle.Open(Path.Combine(package, item.Target)) is { } bundle)
                opened.Add((item, bundle));
        Parallel.ForEach(opened.Where(file => made.Contains(file.Item.Target)), file =>
        {
            foreach (var name in file.Bundle.AssetNames)
                if (Path.GetExtension(name) is ".png" or ".jpg")
                    Listen(Source(file.Item, name), report, () => Texture2D.Decode(file.Bundle.LoadBytes(name), Path.GetFileName(name)));
        });
        foreach (var (item, bundle) in opened)
            // Templates last: what is wrong with a material or clip would else be told of the one that names it.
            foreach (var name in bundle.AssetNames.OrderBy(static name => Path.GetExtension(name) is ".prefab" or ".scene"))
            {
                var source = Source(item, name);
                switch (Path.GetExtension(name))
                {
                    case ".prefab" or ".scene":
                        Listen(source, report, () => report.Add(Template.Check(bundle.LoadBytes(name)!, source, bundle)));
                        break;
                    case ".controller":
                        Listen(source, report, () => bundle.Load<AnimatorController>(name));
                        break;
                    case ".clip":
                        Listen(source, report, () => bundle.Load<AnimationClip>(name));
                        break;
                    case ".material":
                        Listen(source, report, () => bundle.Load<Material>(name));
                        break;
                }
            }
        foreach (var (_, bundle) in opened)
            bundle.Unload(withLoadedAssets: true);
    }

    private static string Source(BuildItem item, string name) =>
        item.Sources.FirstOrDefault(path => path.Replace('\\', '/').EndsWith("/" + Path.GetFileName(name), StringComparison.Ordinal)) ??
        $"{item.Target}/{name}";

    /// <summary>Whatever the engine has to complain of while this thread reads the source belongs into the report.</summary>
    private static void Listen(string source, BuildReport report, Action read)
    {
        var reader = Environment.CurrentManagedThreadId;

        void Hear(string message, string stack, LogLevel level)
        {
            if (Environment.CurrentManagedThreadId == reader && level is LogLevel.Error or LogLevel.Exception)
                report.Add([message.StartsWith(Path.GetFileName(source) + "(", StringComparison.Ordinal)
                    ? source + message[Path.GetFileName(source).Length..] : $"{source}: {message}"]);
        }

        EngineLog.Written += Hear;
        try
        {
            read();
        }
        finally
        {
            EngineLog.Written -= Hear;
        }
    }
}
