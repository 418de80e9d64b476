using Dawnmere.Game;
using Dawnmere.Realms.World;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Bench;

/// <summary>Checks that a ranger on auto-fight earns enough experience at every larger spawn point, also when he starts behind a
/// wall.</summary>
public static class AutoFightIncomeBench
{
    private const int Ranger = 2, MinSpawnCount = 5;

    /// <summary>In cells: the ranger's attack range, and the longest detour that is tested.</summary>
    private const int AttackRange = 9, MaxDetour = 80;

    private const double FightTime = 120, Minute = 60;

    /// <summary>Minimum experience from behind a wall, as a fraction of that next to the monsters.</summary>
    private const double MinIncomeShare = 0.6;

    public static void Run(BenchTable table)
    {
        var world = Path.Combine(PackedGame.OpenTested(), "realm.awb");
        var gameData = GameData.Load(world);
        var grounds = from map in gameData.Maps.Values
                      where gameData.FindDungeon(map.Code) == null
                      from spawn in map.Spawns
                      let kind = gameData.Monsters[spawn.MonsterID]
                      where kind.CanFight && spawn.Count >= MinSpawnCount
                      orderby kind.Level
                      group (map, spawn, kind) by kind.Level;
        foreach (var level in grounds)
        {
            using var bot = new StoryBot(Ranger, StoryBot.Account) { DodgesBosses = false };
            bot.GrowToLevel(Ranger, level.Key);
            foreach (var (map, spawn, kind) in level) MeasureSpawn(table, bot, map, spawn, kind);
            foreach (var complaint in bot.Problems.Take(5)) Console.Error.WriteLine(complaint);
        }
    }

    private static void MeasureSpawn(BenchTable table, StoryBot bot, MapData map, Spawn spawn, MonsterDefinition kind)
    {
        var usual = MeasureIncome(bot, map.Code, spawn.Position.Cell);
        var others = CellsBehindWalls(map, spawn)
            .Select(start => (start.Cell, start.Way, Income: MeasureFromAfar(bot, map.Code, start.Cell, usual * MinIncomeShare))).ToList();
        var otherTexts = others.Select(static start => $", {start.Income:0} from {start.Cell}, {start.Way} steps away");
        table.Row($"map {map.Code}: {kind.ID} at {spawn.Position.Cell}",
            $"{usual:0} experience a minute{string.Concat(otherTexts)}",
            $"at least {MinIncomeShare:P0} from behind a wall",
            usual > 0 && others.TrueForAll(start => start.Income >= usual * MinIncomeShare));
    }

    /// <summary>Returns cells behind a wall that are within range of the monsters: with the shortest, a medium and the longest way around
    /// the wall.</summary>
    private static IEnumerable<((int X, int Y) Cell, int Way)> CellsBehindWalls(MapData map, Spawn spawn)
    {
        var (stands, (homeX, homeY), radius) = (new Dictionary<(int, int), int>(), spawn.Position.Cell, spawn.Radius / MapData.CellSize);
        var reached = map.ReachableCells(map.RespawnPosition.Cell);
        for (var x = homeX - radius; x <= homeX + radius; x += 2)
            for (var y = homeY - radius; y <= homeY + radius; y += 2)
                for (var turn = 0; turn < 16 && reached.Contains((x, y)); turn++)
                {
                    var (sin, cos) = Math.SinCos(turn * Math.Tau / 16);
                    var cell = (x + (int)(sin * AttackRange), y + (int)(cos * AttackRange));
                    if (reached.Contains(cell) && map.FindPath((x, y), cell, MaxDetour).Count is > AttackRange * 3 / 2 and var way)
                        stands[cell] = Math.Max(way, stands.GetValueOrDefault(cell));
                }
        var sorted = stands.OrderBy(static stand => stand.Value).Select(static stand => (stand.Key, stand.Value)).ToList();
        return sorted.Count == 0 ? [] : new[] { sorted[0], sorted[sorted.Count / 2], sorted[^1] }.Distinct();
    }

    /// <summary>Measures for longer if the result is too low, because two minutes contain few fights against strong monsters.</summary>
    private static double MeasureFromAfar(StoryBot bot, int mapCode, (int X, int Y) stand, double least)
    {
        var gain = MeasureIncome(bot, mapCode, stand);
        return gain >= least ? gain : (gain + MeasureIncome(bot, mapCode, stand) + MeasureIncome(bot, mapCode, stand)) / 3;
    }

    /// <returns>Experience per minute. Every kind of monster counts, because on a long detour the auto-fight stays with monsters that it
    /// meets.</returns>
    private static double MeasureIncome(StoryBot bot, int mapCode, (int X, int Y) stand)
    {
        var gain = 0;
        var place = new Point(stand.X * MapData.CellSize + 50, stand.Y * MapData.CellSize + 50);
        StoryBot.SendGmCommand($"-moveto {mapCode} {place.X} {place.Y}");
        bot.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == mapCode
            && Global.GetTwoPointDistance(Global.Data.GameScene.Leader!.Coordinate, place) < MapData.CellSize, $"map {mapCode} at {stand}");
        var scene = Global.Data.GameScene!;
        var settings = Global.Data.AutoFightData!;
        // Bosses and elites are no source of regular experience.
        settings.DontAttackBigBoss = settings.DontAttackJingYing = true;
        scene.KillSpriteNotify += Count;
        for (var end = bot.Seconds + FightTime; bot.Seconds < end; bot.Step())
        {
            if (Global.Data.roleData!.LifeV <= 0)
            {
                StoryBot.SendGmCommand($"-recover {Global.Data.roleData.RoleName}");
                bot.PlayUntil(static () => Global.Data.roleData.LifeV > 0, "life");
            }
            if (!Global.IsAutoFighting()) scene.StartAutoFight(-1, true);
        }
        scene.KillSpriteNotify -= Count;
        return gain * Minute / FightTime;

        void Count(object? sender, SpriteNotifyEventArgs e) =>
            gain += e.SpriteType == GSpriteTypes.Monster ? ConfigMonsters.GetMonsterXmlNodeByID(e.ExtensionID)?.Experience ?? 0 : 0;
    }
}
