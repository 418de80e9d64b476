using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

namespace Dawnmere.Bench;

/// <summary>Every boss of the story against each calling, with the level, the gear and the potions that the story has given by then. Who steps aside
/// wins, and who leaves it to the automatic fight loses. `KEEP=1` takes the heroes of the last time, `DIARY=1` tells of every fight, `ONLY="Old Pincer,The
/// Thirst"` leaves out all others.</summary>
public static class BossBench
{
    /// <summary>With this argument and the package the benchmarks do what each line tells them: live, or fight.</summary>
    public const string Argument = "--bosses";

    private const int Seeds = 3;

    /// <summary>Of the great blows that he has stepped out of, those that may get him all the same; and of all fights those that may end the other way.</summary>
    private const double MostBetrayals = 0.1, MostSurprises = 0.12;

    private static readonly string[] Callings = ["warrior", "mage", "ranger"];

    private static readonly Boss[] Bosses = Array.FindAll<Boss>(
    [
        new("Old Tusker", 111, 1013),
        new("Lamp-Gulper", 113, 1025) { IsInDungeon = true },
        new("Pack Leader", 107, 1031) { IsEasy = true },
        new("Spider Queen", 109, 1038) { IsEasy = true },
        new("Crystal Golem", 110, 1040),
        new("Old Pincer", 119, 1051),
        new("Harbour Master", 122, 1056) { IsInDungeon = true },
        new("The Thirst", 120, 1066),
    ], static boss => Environment.GetEnvironmentVariable("ONLY") is not { Length: > 0 } only || only.Split(',').Contains(boss.Name));

    private static string Folder => Path.Combine(ColdTables.FindRoot(), "build", "heroes");

    public static void Run(BenchTable table)
    {
        var package = PackedGame.OpenTested();
        Directory.CreateDirectory(Folder);
        if (Environment.GetEnvironmentVariable("KEEP") == null) Share(package, Callings);
        var results = Share(package, from boss in Bosses
                                     from manner in Enum.GetValues<PlayStyle>()
                                     from calling in CallingsFor(boss, manner)
                                     from seed in Enumerable.Range(1, Seeds)
                                     select $"{calling} {boss.Kind} {manner} {seed}");
        foreach (var boss in Bosses)
            foreach (var manner in Enum.GetValues<PlayStyle>().Where(manner => CallingsFor(boss, manner).Length > 0))
                Tell(table, boss, manner, [.. results.Where(result => result.Line.Contains($" {boss.Kind} {manner} "))
                    .Select(static result => JsonSerializer.Deserialize<Outcome>(result.Answer)!)]);
    }

    /// <summary>What a process of its own does: the game's state is there once.</summary>
    public static void Work(string package)
    {
        PackedGame.Open(package);
        while (Console.ReadLine() is { Length: > 0 } line)
            try
            {
                Console.WriteLine(Mark + (line.Split(' ') is [var calling, var boss, var manner, var seed]
                    ? JsonSerializer.Serialize(BossFight.Play(Hero(calling, boss), int.Parse(boss), Enum.Parse<PlayStyle>(manner), int.Parse(seed))) : Live(line)));
            }
            catch (Exception problem)
            {
                Console.Error.WriteLine($"{line}: {problem}");
                Console.WriteLine(Mark);
            }
    }

    /// <summary>Begins an answer: the game may write lines of its own.</summary>
    private const string Mark = "> ";

    private static string Hero(string calling, string boss) => Path.Combine(Folder, $"{calling}-{boss}.json");

    /// <summary>Follows the story, and keeps the hero as he is when a boss comes next.</summary>
    private static string Live(string calling)
    {
        // The realm writes every few seconds.
        const double Written = 10, Longest = 3 * 3600;
        using var life = new StoryBot(Array.IndexOf(Callings, calling));
        foreach (var boss in Bosses)
        {
            life.Play(Longest, () => life.Quest >= ConfigTasks.GetTaskXmlNodeByID(boss.Quest)!.PrevTask);
            life.Play(Written);
            life.Save(Hero(calling, $"{boss.Kind}"));
        }
        return $"{life}";
    }

    /// <summary>As many processes as the machine has cores take one line after another. What fell has no answer.</summary>
    private static List<(string Line, string Answer)> Share(string package, IEnumerable<string> lines)
    {
        var open = new ConcurrentQueue<string>(lines);
        var results = new ConcurrentBag<(string, string)>();
        var threads = Enumerable.Range(0, Math.Min(Environment.ProcessorCount, open.Count)).Select(_ => new Thread(() =>
        {
            using var worker = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
                [typeof(BossBench).Assembly.Location, Argument, package])
            { RedirectStandardInput = true, RedirectStandardOutput = true })!;
            while (open.TryDequeue(out var line))
            {
                worker.StandardInput.WriteLine(line);
                var said = worker.StandardOutput.ReadLine();
                while (said?.StartsWith(Mark) == false) said = worker.StandardOutput.ReadLine();
                if (said == null)
                    return;
                if (said.Length > Mark.Length) results.Add((line, said[Mark.Length..]));
                if (Environment.GetEnvironmentVariable("DIARY") != null) Console.Error.WriteLine($"{line} {said}");
            }
            worker.StandardInput.Close();
            worker.WaitForExit();
        })).ToList();
        threads.ForEach(static thread => thread.Start());
        threads.ForEach(static thread => thread.Join());
        return [.. results];
    }

    private static void Tell(BenchTable table, Boss boss, PlayStyle manner, List<Outcome> fights)
    {
        var won = fights.Count(static fight => fight.IsWon);
        var escapes = fights.Sum(static fight => fight.Escapes);
        var betrayals = fights.Sum(static fight => fight.Betrayals);
        var returns = fights.Sum(static fight => fight.Returns);
        var loses = manner == PlayStyle.Edge || manner == PlayStyle.Alone && !boss.IsEasy;
        var all = CallingsFor(boss, manner).Length * Seeds;
        var surprises = loses ? won : all - won;
        table.Row($"{boss.Name}, {manner switch { PlayStyle.Alone => "the automatic fight alone", PlayStyle.Steps => "and steps aside", PlayStyle.Edge => "from the end of its country", _ => "by hand" }}",
            $"level {Range(static fight => fight.Level)}: won {won} of {fights.Count} in {Range(static fight => fight.Seconds)} s with {Range(static fight => fight.Potions)} potions, struck by {betrayals} of {escapes} blows after a step, whole again {returns} times",
            $"{(loses ? "loses" : "wins")}; at most {MostBetrayals:P0}, never",
                fights.Count == all && surprises <= all * MostSurprises && betrayals <= escapes * MostBetrayals && (returns == 0 || manner == PlayStyle.Edge));

        string Range(Func<Outcome, double> what) => $"{fights.Select(what).DefaultIfEmpty().Min()} to {fights.Select(what).DefaultIfEmpty().Max()}";
    }

    /// <summary>Who wants to win from outside has a bow. No dungeon has an outside.</summary>
    private static string[] CallingsFor(Boss boss, PlayStyle manner) => manner != PlayStyle.Edge ? Callings : boss.IsInDungeon ? [] : ["ranger"];

    /// <param name="Quest">The one that asks for it.</param>
    private sealed record Boss(string Name, int Kind, int Quest)
    {
        /// <summary>It only costs the automatic fight its potions.</summary>
        public bool IsEasy { get; init; }

        public bool IsInDungeon { get; init; }
    }
}
