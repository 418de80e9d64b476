using Dawnmere.Game;
using Dawnmere.Realms.World;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Bench;

/// <summary>Whether a ranger who fights by himself earns wherever monsters live: in their midst, and from behind whatever wall they have.</summary>
public static class AutoFightIncomeBench
{
    private const int Ranger = 2, Many = 5;

    /// <summary>In cells: how far he shoots, and the longest way round that is looked for.</summary>
    private const int Range = 9, Longest = 80;

    private const double Span = 120, Minute = 60;

    /// <summary>What he earns from behind a wall, in parts of what he earns in their midst.</summary>
    private const double Least = 0.6;

    public static void Run(BenchTable table)
    {
        var world = Path.Combine(PackedGame.OpenTested(), "realm.awb");
        var atlas = GameData.Load(world);
        var grounds = from land in atlas.Maps.Values
                      where atlas.FindDungeon(land.Code) == null
                      from spawn in land.Spawns
                      let kind = atlas.Monsters[spawn.MonsterID]
                      where kind.CanFight && spawn.Count >= Many
                      orderby kind.Level
                      group (land, spawn, kind) by kind.Level;
        foreach (var level in grounds)
        {
            using var life = new StoryBot(Ranger, StoryBot.Account) { DodgesBosses = false };
            life.GrowToLevel(Ranger, level.Key);
            foreach (var (land, spawn, kind) in level) Hunt(table, life, land, spawn, kind);
            foreach (var complaint in life.Problems.Take(5)) Console.Error.WriteLine(complaint);
        }
    }

    private static void Hunt(BenchTable table, StoryBot life, MapData land, Spawn spawn, MonsterDefinition kind)
    {
        var usual = Fight(life, land.Code, spawn.Position.Cell);
        var others = Behind(land, spawn).Select(stand => (stand.Cell, stand.Way, Gain: FromAfar(life, land.Code, stand.Cell, usual * Least))).ToList();
        table.Row($"land {land.Code}: {kind.ID} at {spawn.Position.Cell}",
            $"{usual:0} experience a minute{string.Concat(others.Select(static stand => $", {stand.Gain:0} from {stand.Cell}, {stand.Way} steps away"))}",
            $"at least {Least:P0} from afar", usual > 0 && others.TrueForAll(stand => stand.Gain >= usual * Least));
    }

    /// <summary>Where he still reaches one of them from behind a wall: with the shortest way round it, a middle one and the longest.</summary>
    private static IEnumerable<((int X, int Y) Cell, int Way)> Behind(MapData land, Spawn spawn)
    {
        var (stands, (homeX, homeY), radius) = (new Dictionary<(int, int), int>(), spawn.Position.Cell, spawn.Radius / MapData.CellSize);
        var reached = land.ReachableCells(land.RespawnPosition.Cell);
        for (var x = homeX - radius; x <= homeX + radius; x += 2)
            for (var y = homeY - radius; y <= homeY + radius; y += 2)
                for (var turn = 0; turn < 16 && reached.Contains((x, y)); turn++)
                    if ((x + (int)(Math.Sin(turn * Math.Tau / 16) * Range), y + (int)(Math.Cos(turn * Math.Tau / 16) * Range)) is var cell && reached.Contains(cell)
                        && land.FindPath((x, y), cell, Longest).Count is > Range * 3 / 2 and var way)
                        stands[cell] = Math.Max(way, stands.GetValueOrDefault(cell));
        var sorted = stands.OrderBy(static stand => stand.Value).Select(static stand => (stand.Key, stand.Value)).ToList();
        return sorted.Count == 0 ? [] : new[] { sorted[0], sorted[sorted.Count / 2], sorted[^1] }.Distinct();
    }

    /// <summary>Two minutes hold few fights where he meets stronger foes and rests between them. Who earns too little is watched for longer.</summary>
    private static double FromAfar(StoryBot life, int land, (int X, int Y) stand, double least)
    {
        var gain = Fight(life, land, stand);
        return gain >= least ? gain : (gain + Fight(life, land, stand) + Fight(life, land, stand)) / 3;
    }

    /// <returns>The experience that his foes are worth, for a minute. On a long way round he meets others than those he was sent to, and stays with them:
    /// fewer and stronger ones.</returns>
    private static double Fight(StoryBot life, int land, (int X, int Y) stand)
    {
        var gain = 0;
        var place = new Point(stand.X * MapData.CellSize + 50, stand.Y * MapData.CellSize + 50);
        StoryBot.SendGmCommand($"-moveto {land} {place.X} {place.Y}");
        life.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == land
            && Global.GetTwoPointDistance(Global.Data.GameScene.Leader!.Coordinate, place) < MapData.CellSize, $"land {land} at {stand}");
        var scene = Global.Data.GameScene!;
        var settings = Global.Data.AutoFightData!;
        // Great foes are no hunting ground.
        settings.DontAttackBigBoss = settings.DontAttackJingYing = true;
        scene.KillSpriteNotify += Count;
        for (var end = life.Seconds + Span; life.Seconds < end; life.Step())
        {
            if (Global.Data.roleData!.LifeV <= 0)
            {
                StoryBot.SendGmCommand($"-recover {Global.Data.roleData.RoleName}");
                life.PlayUntil(static () => Global.Data.roleData.LifeV > 0, "life");
            }
            if (!Global.IsAutoFighting()) scene.StartAutoFight(-1, true);
        }
        scene.KillSpriteNotify -= Count;
        return gain * Minute / Span;

        void Count(object? sender, SpriteNotifyEventArgs e) =>
            gain += e.SpriteType == GSpriteTypes.Monster ? ConfigMonsters.GetMonsterXmlNodeByID(e.ExtensionID)?.Experience ?? 0 : 0;
    }
}
