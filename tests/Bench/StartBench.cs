using System.Diagnostics;
using System.Globalization;
using Dawnmere.Engine;
using Dawnmere.Play;
using UI;

namespace Dawnmere.Bench;

/// <summary>Measures the time from the start of the process to the first frame with the login screen, for a player who has played
/// before.</summary>
public static class StartBench
{
    /// <summary>Argument for a process that only runs <see cref="Start"/>.</summary>
    public const string Argument = "--start";

    private const int Rounds = 5, Goal = 1000;

    public static void Run(BenchTable table)
    {
        var best = new Dictionary<string, double>();
        // The first run only builds the package.
        for (var round = 0; round <= Rounds; round++)
        {
            using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
                [typeof(StartBench).Assembly.Location, Argument])
            { RedirectStandardOutput = true })!;
            var said = game.StandardOutput.ReadToEnd().TrimEnd().Split('\n')[^1].Split(' ').Select(static part => part.Split('='))
                .ToDictionary(static part => part[0], static part => double.Parse(part[1], CultureInfo.InvariantCulture));
            if (round > 0 && (best.Count == 0 || said["login"] < best["login"])) best = said;
        }
        table.Row("warm start to the login", string.Join(", ", best.Select(static part => $"{part.Key} {part.Value:F0}")) + " ms",
            $"login at most {Goal} ms", best["login"] <= Goal);
    }

    /// <summary>Starts the game up to the login screen. Prints when each stage was reached, in ms since the process was started.</summary>
    public static int Start()
    {
        var marks = new List<(string Name, long At)>();
        Mark("program");
        var package = ContentBuild.StartBuild();
        // Other folders, so that a running game is not affected.
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(Device.DataPath, "../bench/files"),
            Path.Combine(Device.DataPath, "../bench/settings.json"));
        using var game = new ServerStartup(Options.Parse([]), package);
        using var window = new Window("Dawnmere", 1280, 720);
        Mark("window");
        if (!package.Result) return 1;
        Mark("package");
        var wasChecked = false;
        var wasLoading = false;
        var isThere = false;
        var code = game.Run(window, () =>
        {
            // This frame shows what was opened in the previous one.
            if (isThere)
            {
                Mark("login");
                return false;
            }
            Once(ref wasChecked, UIDefine.eCheckingUpdateGame, "first-screen");
            Once(ref wasLoading, UIDefine.eLoadingGame, "loading");
            isThere = UIManager.Instance.GetIPanelByUIDefine(UIDefine.UserLogin) != null;
            return true;
        });
        // Reading the start time is slow, so do it last.
        var now = Stopwatch.GetTimestamp();
        var age = DateTime.Now - Process.GetCurrentProcess().StartTime;
        Console.WriteLine(string.Join(' ', marks.Select(mark =>
            FormattableString.Invariant($"{mark.Name}={(age - Stopwatch.GetElapsedTime(mark.At, now)).TotalMilliseconds:F0}"))));
        return code;

        void Once(ref bool was, UIDefine panel, string name)
        {
            if (was || UIManager.Instance.GetIPanelByUIDefine(panel) == null) return;
            was = true;
            Mark(name);
        }

        void Mark(string name) => marks.Add((name, Stopwatch.GetTimestamp()));
    }
}
