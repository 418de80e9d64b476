using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms.World;

namespace Dawnmere.Bench;

/// <summary>Measures how much health each normal monster costs a player of its level: on auto-fight, and if the player also dodges and
/// interrupts special attacks. `ONLY=104,112` selects monsters.</summary>
public static class MonsterBench
{
    /// <summary>In seconds: how long to fight each type of monster, and the shortest and longest average time to kill one.</summary>
    private const double FightTime = 200, MinKillTime = 4, MaxKillTime = 14;

    /// <summary>Minimum fraction of the lost health that dodging and interrupting must save.</summary>
    private const double MinSaving = 0.33;

    /// <summary>Results that miss a limit, or are closer to it than this fraction, are measured again with another random seed, in at most
    /// <see cref="MaxRuns"/> runs.</summary>
    private const double NearLimit = 0.12;
    private const int MaxRuns = 5;

    /// <summary>Place for fights against monsters of dungeons, because in a dungeon other monsters would join.</summary>
    private static readonly (int Land, Position At) OpenGround = (2, new Position(3450, 5050));

    private static readonly string[] Occupations = ["warrior", "mage", "ranger"];

    /// <summary>Keys of the skills that can interrupt, for all classes. The second is tried if the first has not interrupted the
    /// attack.</summary>
    private static readonly Key[] Skills = [Key.Digit1, Key.Digit3];

    public static void Run(BenchTable table)
    {
        var gameData = GameData.Load(Path.Combine(PackedGame.OpenTested(), "realm.awb"));
        var only = Environment.GetEnvironmentVariable("ONLY")?.Split(',');
        var homes = (from map in gameData.Maps.Values
                     from spawn in map.Spawns
                     let kind = gameData.Monsters[spawn.MonsterID]
                     where kind is { CanFight: true, IsEliteOrBoss: false } && only?.Contains($"{kind.ID}") != false
                     orderby kind.Level
                     select (Kind: kind, Home: gameData.FindDungeon(map.Code) == null
                         ? (map.Code, spawn.Position) : OpenGround)).DistinctBy(static one => one.Kind).ToList();
        var results = homes.ToDictionary(static one => one.Kind, static _ => new Result());
        // Near a limit the result is random, so measure again.
        for (var seed = 1; seed <= MaxRuns && homes.Count > 0; seed++, homes = homes.FindAll(one => results[one.Kind].IsNearLimit))
            foreach (var occupation in Enumerable.Range(0, Occupations.Length))
                foreach (var level in homes.GroupBy(static one => one.Kind.Level))
                {
                    using var bot = new StoryBot(occupation, seed, StoryBot.Account) { DodgesBosses = false };
                    bot.GrowToLevel(occupation, level.Key);
                    foreach (var (kind, home) in level)
                        results[kind].Add(occupation, new Encounter(bot, kind, home, isManual: false),
                            new Encounter(bot, kind, home, isManual: true));
                }
        foreach (var (kind, result) in results)
            table.Row($"{kind.ID}, level {kind.Level}", $"{result}", $"{MinKillTime} to {MaxKillTime} s, {MinSaving:P0} saved",
                result.IsGood);
    }

    /// <summary>Results of all runs for one type of monster.</summary>
    private sealed class Result
    {
        private readonly List<(int Occupation, Encounter AutoFight, Encounter Manual)> _all = [];

        private double Time => _all.Average(static one => one.AutoFight.Time);

        private double Saving => 1 - _all.Average(static one => one.Manual.Loss) / _all.Average(static one => one.AutoFight.Loss);

        public bool IsGood => Time is >= MinKillTime and <= MaxKillTime && Saving >= MinSaving;

        public bool IsNearLimit => !IsGood || Math.Abs(Saving - MinSaving) < NearLimit || Math.Abs(Time / MaxKillTime - 1) < NearLimit
            || Math.Abs(Time / MinKillTime - 1) < NearLimit;

        public void Add(int occupation, Encounter autoFight, Encounter manual) => _all.Add((occupation, autoFight, manual));

        public override string ToString()
        {
            var occupations = _all.GroupBy(static one => one.Occupation).Select(static fights => $"{Occupations[fights.Key]} "
                + $"{Describe(fights.Select(static fight => fight.AutoFight))}, "
                + $"dodging {Describe(fights.Select(static fight => fight.Manual))}");
            return $"{Time:0.0} s; {string.Join("; ", occupations)}; saved {Saving:P0} in {_all.Count / Occupations.Length} runs";
        }

        private static string Describe(IEnumerable<Encounter> all) =>
            $"{all.Average(static one => one.Loss):P0} in {all.Average(static one => one.Time):0.0} s, "
                + $"first special attack after {all.Average(static one => one.SecondsToFirstSpecialAttack):0.0} s";
    }

    /// <summary>A fight against one type of monster for some minutes.</summary>
    private sealed class Encounter
    {
        private const int NearDistance = 300, MinMonsters = 2, SummonedCount = 3;

        /// <summary>Seconds until the player notices that a skill has not interrupted the attack.</summary>
        private const double SkillCheckTime = 1;

        private readonly StoryBot _bot;
        private readonly MonsterDefinition _kind;
        private readonly int _maxHealth = Global.Data.roleData!.MaxLifeV;

        /// <summary>When each monster was first hit, and which ones have used a special attack.</summary>
        private readonly Dictionary<int, double> _firstHitAt = [];
        private readonly HashSet<int> _announced = [];
        private int _killed, _lostHealth;
        private double _killTime, _announceTime;

        /// <summary>The attack to interrupt: its monster, when the player reacts, and the number of skills tried.</summary>
        private (int Monster, double Due, int Tries) _interruption = (0, double.PositiveInfinity, 0);

        public Encounter(StoryBot bot, MonsterDefinition kind, (int Land, Position At) home, bool isManual)
        {
            _bot = bot;
            _kind = kind;
            var place = new Point(home.At.X, home.At.Y);
            Recover();
            StoryBot.SendGmCommand($"-moveto {home.Land} {place.X} {place.Y}");
            bot.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == home.Land
                && Global.GetTwoPointDistance(Global.Data.GameScene.Leader!.Coordinate, place) < NearDistance,
                $"to stand on map {home.Land} at {place}");
            var scene = Global.Data.GameScene!;
            scene.AutoFight.StopRunning(0, true);
            GameInstance.Game.SocketCommand += OnPacket;
            for (var (end, nextLook) = (bot.Seconds + FightTime, 0.0); bot.Seconds < end; bot.Step())
            {
                if (bot.Seconds > nextLook)
                {
                    nextLook = bot.Seconds + 1;
                    if (ObjectsManager.SpriteList.Values.Count(sprite => sprite.ExtensionID == kind.ID && sprite.VLife > 0) < MinMonsters)
                        StoryBot.SendGmCommand($"-summon {kind.ID} {SummonedCount}");
                    if (Global.Data.roleData!.LifeV * 2 < _maxHealth) Recover();
                }
                if (isManual)
                {
                    bot.Dodging.Update(bot.Seconds, scene.SelectedSprite?.Coordinate);
                    Interrupt(scene);
                }
                if (!Global.IsAutoFighting() && !(isManual && (bot.Dodging.IsWalking || bot.Dodging.HasWarning)))
                    scene.StartAutoFight(kind.ID, true);
            }
            bot.Dodging.ReleaseKeys();
            GameInstance.Game.SocketCommand -= OnPacket;
        }

        /// <summary>Lost health for each killed monster, as a fraction of the maximum.</summary>
        public double Loss => (double)_lostHealth / _maxHealth / Math.Max(1, _killed);

        public double Time => _killTime / Math.Max(1, _killed);

        /// <summary>Average time in seconds until a monster uses its first special attack.</summary>
        public double SecondsToFirstSpecialAttack => _announceTime / Math.Max(1, _announced.Count);

        private static void Recover() => StoryBot.SendGmCommand($"-recover {Global.Data.roleData!.RoleName}");

        private void Interrupt(GScene scene)
        {
            if (_bot.Seconds < _interruption.Due || _interruption.Tries == Skills.Length
                || ObjectsManager.FindSprite(_interruption.Monster) is not { VLife: > 0, IsInterruptible: true } monster)
                return;
            var key = Skills[_interruption.Tries];
            _interruption = (monster.RoleID, _bot.Seconds + SkillCheckTime, _interruption.Tries + 1);
            scene.SelectSprite(monster);
            Input.FeedKey(key, true);
            _bot.Step();
            Input.FeedKey(key, false);
        }

        private void OnPacket(object? sender, SVSocketConnectEventArgs e)
        {
            switch (e.objectData)
            {
                case SpriteMagicCodeData cast when _kind.AbilityIDs.Contains(cast.magicCode):
                    if (AbilityKeyword.Interruptible.IsUsedBy(ConfigMagicInfos.GetMaigcInfoVOByCode(cast.magicCode)!.MagicScripts))
                        _interruption = (cast.roleID, _bot.Seconds + DodgeInput.ReactionTime, 0);
                    if (_firstHitAt.TryGetValue(cast.roleID, out var begin) && _announced.Add(cast.roleID))
                        _announceTime += _bot.Seconds - begin;
                    break;
                case SpriteInjuredData hit when hit.injuredRoleID == Global.Data.roleData!.RoleID:
                    _lostHealth += hit.injure;
                    break;
                case SpriteInjuredData hit when Global.Data.SystemMonsters.TryGetValue(hit.injuredRoleID, out var monster)
                    && monster.ExtensionID == _kind.ID:
                    _firstHitAt.TryAdd(hit.injuredRoleID, _bot.Seconds);
                    if (hit.injuredRoleLife > 0)
                        break;
                    _killed++;
                    _killTime += _bot.Seconds - _firstHitAt[hit.injuredRoleID];
                    break;
            }
        }
    }
}
