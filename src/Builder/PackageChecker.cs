using System.Reflection;
using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Reads every template, material and clip list of the package as the game will, and reports what does not fit.</summary>
internal static class PackageChecker
{
    /// <summary>Their component classes must be known before a template is read.</summary>
    private static readonly string[] Rooms = ["Dawnmere.Widgets", "Dawnmere.Game"];

    public static void Check(string package, IReadOnlyList<BuildItem> items, BuildReport report)
    {
        foreach (var room in Rooms)
            Assembly.Load(room);
        var opened = new List<(BuildItem Item, Bundle Bundle)>();
        foreach (var item in items)
            if (item.Target.EndsWith(".awb", StringComparison.Ordinal) && Bundle.Open(Path.Combine(package, item.Target)) is { } bundle)
                opened.Add((item, bundle));
        foreach (var (item, bundle) in opened)
            foreach (var name in bundle.AssetNames)
            {
                var source = item.Sources.FirstOrDefault(path => path.Replace('\\', '/').EndsWith("/" + Path.GetFileName(name), StringComparison.Ordinal)) ??
                    $"{item.Target}/{name}";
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

    /// <summary>Whatever the engine has to complain of while it reads the source belongs into the report.</summary>
    private static void Listen(string source, BuildReport report, Action read)
    {
        void Hear(string message, string stack, LogLevel level)
        {
            if (level is LogLevel.Error or LogLevel.Exception)
                report.Error(source, 0, message);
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
