using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

namespace Dawnmere.Bench;

/// <summary>Lets each class fight every boss of the story, with the level, equipment and potions that the story has given by then. A
/// dodging player must win, and the auto-fight alone must lose against most bosses. `KEEP=1` reuses the saved characters of the last run,
/// `DIARY=1` prints every fight, `ONLY="Old Pincer,The Thirst"` selects bosses.</summary>
public static class BossBench
{
    /// <summary>Argument for a worker process, followed by the package. It reads a task from each line: play the story, or fight a
    /// boss.</summary>
    public const string Argument = "--bosses";

    private const int Seeds = 3;

    /// <summary>Largest fraction of dodged special attacks that may still hit, and of fights that may end unexpectedly.</summary>
    private const double MaxHitsAfterDodge = 0.1, MaxUnexpectedResults = 0.12;

    private static readonly string[] Occupations = ["warrior", "mage", "ranger"];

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

    private static string Folder => Path.Combine(ColdTableBench.FindRoot(), "build", "heroes");

    public static void Run(BenchTable table)
    {
        var package = PackedGame.OpenTested();
        Directory.CreateDirectory(Folder);
        if (Environment.GetEnvironmentVariable("KEEP") == null) RunInParallel(package, Occupations);
        var results = RunInParallel(package, from boss in Bosses
                                             from playStyle in Enum.GetValues<PlayStyle>()
                                             from occupation in OccupationsFor(boss, playStyle)
                                             from seed in Enumerable.Range(1, Seeds)
                                             select $"{occupation} {boss.Kind} {playStyle} {seed}");
        foreach (var boss in Bosses)
            foreach (var playStyle in Enum.GetValues<PlayStyle>().Where(style => OccupationsFor(boss, style).Length > 0))
                Report(table, boss, playStyle, [.. results.Where(result => result.Line.Contains($" {boss.Kind} {playStyle} "))
                    .Select(static result => JsonSerializer.Deserialize<Outcome>(result.Answer)!)]);
    }

    /// <summary>Runs the tasks of a worker process. Each needs its own process, because the game's state is static.</summary>
    public static void RunWorker(string package)
    {
        PackedGame.Open(package);
        while (Console.ReadLine() is { Length: > 0 } line)
            try
            {
                Console.WriteLine(AnswerPrefix + (line.Contains(' ') ? Fight(line.Split(' ')) : PlayStory(line)));
            }
            catch (Exception error)
            {
                Console.Error.WriteLine($"{line}: {error}");
                Console.WriteLine(AnswerPrefix);
            }
    }

    /// <summary>Prefix of an answer, because the game may also print lines.</summary>
    private const string AnswerPrefix = "> ";

    private static string HeroFile(string occupation, string boss) => Path.Combine(Folder, $"{occupation}-{boss}.json");

    private static string Fight(string[] task)
    {
        var outcome = BossFight.Play(HeroFile(task[0], task[1]), int.Parse(task[1]), Enum.Parse<PlayStyle>(task[2]), int.Parse(task[3]));
        return JsonSerializer.Serialize(outcome);
    }

    /// <summary>Plays the story and saves the character before each boss.</summary>
    private static string PlayStory(string occupation)
    {
        // In seconds. The server saves more often than that.
        const double timeToSave = 10, maxStoryTime = 3 * 3600;
        using var bot = new StoryBot(Array.IndexOf(Occupations, occupation));
        foreach (var boss in Bosses)
        {
            bot.Play(maxStoryTime, () => bot.Quest >= ConfigTasks.GetTaskXmlNodeByID(boss.Quest)!.PrevTask);
            bot.Play(timeToSave);
            bot.Save(HeroFile(occupation, $"{boss.Kind}"));
        }
        return $"{bot}";
    }

    /// <summary>Distributes tasks to one process for each CPU core. Tasks that have failed are missing in the result.</summary>
    private static List<(string Line, string Answer)> RunInParallel(string package, IEnumerable<string> lines)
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
                var answer = worker.StandardOutput.ReadLine();
                while (answer?.StartsWith(AnswerPrefix) == false) answer = worker.StandardOutput.ReadLine();
                if (answer == null)
                    return;
                if (answer.Length > AnswerPrefix.Length) results.Add((line, answer[AnswerPrefix.Length..]));
                if (Environment.GetEnvironmentVariable("DIARY") != null) Console.Error.WriteLine($"{line} {answer}");
            }
            worker.StandardInput.Close();
            worker.WaitForExit();
        })).ToList();
        threads.ForEach(static thread => thread.Start());
        threads.ForEach(static thread => thread.Join());
        return [.. results];
    }

    private static void Report(BenchTable table, Boss boss, PlayStyle playStyle, List<Outcome> fights)
    {
        var won = fights.Count(static fight => fight.IsWon);
        var dodges = fights.Sum(static fight => fight.Dodges);
        var hitsAfterDodge = fights.Sum(static fight => fight.HitsAfterDodge);
        var resets = fights.Sum(static fight => fight.Resets);
        var shouldLose = playStyle == PlayStyle.FromEdge || playStyle == PlayStyle.AutoFight && !boss.IsEasy;
        var all = OccupationsFor(boss, playStyle).Length * Seeds;
        var unexpected = shouldLose ? won : all - won;
        var result = $"level {Range(static fight => fight.Level)}: won {won} of {fights.Count} in {Range(static fight => fight.Seconds)} s "
            + $"with {Range(static fight => fight.Potions)} potions, hit by {hitsAfterDodge} of {dodges} dodged attacks, {resets} resets";
        table.Row($"{boss.Name}, {Describe(playStyle)}", result,
            $"{(shouldLose ? "loses" : "wins")}, hit by at most {MaxHitsAfterDodge:P0}, no resets",
            fights.Count == all && unexpected <= all * MaxUnexpectedResults && hitsAfterDodge <= dodges * MaxHitsAfterDodge
                && (resets == 0 || playStyle == PlayStyle.FromEdge));

        string Range(Func<Outcome, double> what) =>
            $"{fights.Select(what).DefaultIfEmpty().Min()} to {fights.Select(what).DefaultIfEmpty().Max()}";
    }

    private static string Describe(PlayStyle playStyle) => playStyle switch
    {
        PlayStyle.AutoFight => "auto-fight only",
        PlayStyle.Dodging => "auto-fight with dodging",
        PlayStyle.FromEdge => "from the edge of the leash area",
        _ => "by hand",
    };

    /// <summary>Only rangers attack from outside the leash area, and only bosses that are not in a dungeon.</summary>
    private static string[] OccupationsFor(Boss boss, PlayStyle playStyle)
    {
        if (playStyle != PlayStyle.FromEdge)
            return Occupations;
        return boss.IsInDungeon ? [] : ["ranger"];
    }

    /// <param name="Quest">ID of the quest to kill this boss.</param>
    private sealed record Boss(string Name, int Kind, int Quest)
    {
        /// <summary>Whether the auto-fight can win, although it needs many potions.</summary>
        public bool IsEasy { get; init; }

        public bool IsInDungeon { get; init; }
    }
}
