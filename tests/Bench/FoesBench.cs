using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms.World;

namespace Dawnmere.Bench;

/// <summary>What each common foe takes from heroes of its own level: from the automatic fight alone, and from who also steps out of what glows and puts out
/// what a skill puts out. `ONLY=104,112` leaves out all others.</summary>
public static class FoesBench
{
    /// <summary>In seconds: how long he is among a kind, and how long each of them may stand, as all callings have it.</summary>
    private const double Span = 200, Shortest = 4, Longest = 14;

    /// <summary>Of the life that is lost otherwise, what the hand saves at least.</summary>
    private const double Saved = 0.33;

    /// <summary>So far within its bars a foe stays there in another life. So many lives tell for all others: one alone may show half of what is saved.</summary>
    private const double Chance = 0.12;
    private const int MostLives = 5;

    /// <summary>In a dungeon one is never alone with a kind: its like are called here.</summary>
    private static readonly (int Land, Position At) Clearing = (2, new Position(3450, 5050));

    private static readonly string[] Callings = ["warrior", "mage", "ranger"];

    /// <summary>With which keys all callings strike by a skill, if they have learnt it: the second is for when the first rests.</summary>
    private static readonly Key[] Skills = [Key.Digit1, Key.Digit3];

    public static void Run(BenchTable table)
    {
        var atlas = GameData.Load(Path.Combine(PackedGame.OpenTested(), "realm.awb"));
        var only = Environment.GetEnvironmentVariable("ONLY")?.Split(',');
        var homes = (from land in atlas.Maps.Values
                     from spawn in land.Spawns
                     let kind = atlas.Monsters[spawn.MonsterID]
                     where kind is { CanFight: true, IsEliteOrBoss: false } && only?.Contains($"{kind.ID}") != false
                     orderby kind.Level
                     select (Kind: kind, Home: atlas.FindDungeon(land.Code) == null ? (land.Code, spawn.Position) : Clearing)).DistinctBy(static one => one.Kind).ToList();
        var results = homes.ToDictionary(static one => one.Kind, static _ => new Result());
        // Chance decides on which side of its bar a foe falls that is near it: there one looks again, in another life.
        for (var seed = 1; seed <= MostLives && homes.Count > 0; seed++, homes = homes.FindAll(one => results[one.Kind].IsNear))
            foreach (var occupation in Enumerable.Range(0, Callings.Length))
                foreach (var level in homes.GroupBy(static one => one.Kind.Level))
                {
                    using var life = new StoryBot(occupation, seed, StoryBot.Account) { DodgesBosses = false };
                    life.GrowToLevel(occupation, level.Key);
                    foreach (var (kind, home) in level)
                        results[kind].Add(occupation, new Encounter(life, kind, home, hasHands: false), new Encounter(life, kind, home, hasHands: true));
                }
        foreach (var (kind, result) in results)
            table.Row($"{kind.ID}, level {kind.Level}", $"{result}", $"{Shortest} to {Longest} s, {Saved:P0} saved", result.IsGood);
    }

    /// <summary>What all lives have shown of one kind.</summary>
    private sealed class Result
    {
        private readonly List<(int Calling, Encounter Alone, Encounter Hand)> _all = [];

        private double Time => _all.Average(static one => one.Alone.Time);

        private double SavedByHand => 1 - _all.Average(static one => one.Hand.Loss) / _all.Average(static one => one.Alone.Loss);

        public bool IsGood => Time is >= Shortest and <= Longest && SavedByHand >= Saved;

        public bool IsNear => !IsGood || Math.Abs(SavedByHand - Saved) < Chance || Math.Abs(Time / Longest - 1) < Chance || Math.Abs(Time / Shortest - 1) < Chance;

        public void Add(int calling, Encounter alone, Encounter hand) => _all.Add((calling, alone, hand));

        public override string ToString() =>
            $"{Time:0.0} s; {string.Join("; ", _all.GroupBy(static one => one.Calling).Select(static one => $"{Callings[one.Key]} {Describe(one.Select(static two => two.Alone))}, by hand {Describe(one.Select(static two => two.Hand))}"))}; saved {SavedByHand:P0} in {_all.Count / Callings.Length} lives";

        private static string Describe(IEnumerable<Encounter> all) =>
            $"{all.Average(static one => one.Loss):P0} in {all.Average(static one => one.Time):0.0} s, first sign after {all.Average(static one => one.Wait):0.0} s";
    }

    /// <summary>A while among one kind.</summary>
    private sealed class Encounter
    {
        private const int Near = 300, Few = 2, Called = 3;

        /// <summary>Seconds until he sees that a skill has not helped.</summary>
        private const double Doubt = 1;

        private readonly StoryBot _life;
        private readonly MonsterDefinition _kind;
        private readonly int _whole = Global.Data.roleData!.MaxLifeV;

        /// <summary>When each was first struck, and who has shown a sign.</summary>
        private readonly Dictionary<int, double> _since = [];
        private readonly HashSet<int> _signs = [];
        private int _fallen, _lost;
        private double _stood, _waited;

        /// <summary>Whom a skill puts out now, when he has understood that, and what he has tried.</summary>
        private (int Foe, double Due, int Tries) _answer = (0, double.PositiveInfinity, 0);

        public Encounter(StoryBot life, MonsterDefinition kind, (int Land, Position At) home, bool hasHands)
        {
            _life = life;
            _kind = kind;
            var place = new Point(home.At.X, home.At.Y);
            Recover();
            StoryBot.SendGmCommand($"-moveto {home.Land} {place.X} {place.Y}");
            life.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == home.Land
                && Global.GetTwoPointDistance(Global.Data.GameScene.Leader!.Coordinate, place) < Near, $"land {home.Land} at {place}");
            var scene = Global.Data.GameScene!;
            scene.AutoFight.StopRunning(0, true);
            GameInstance.Game.SocketCommand += Hear;
            for (var (end, nextLook) = (life.Seconds + Span, 0.0); life.Seconds < end; life.Step())
            {
                if (life.Seconds > nextLook)
                {
                    nextLook = life.Seconds + 1;
                    if (ObjectsManager.SpriteList.Values.Count(sprite => sprite.ExtensionID == kind.ID && sprite.VLife > 0) < Few) StoryBot.SendGmCommand($"-summon {kind.ID} {Called}");
                    if (Global.Data.roleData!.LifeV * 2 < _whole) Recover();
                }
                if (hasHands)
                {
                    life.Dodging.Update(life.Seconds, scene.SelectedSprite?.Coordinate);
                    PutOut(scene);
                }
                if (!Global.IsAutoFighting() && !(hasHands && (life.Dodging.IsWalking || life.Dodging.HasWarning))) scene.StartAutoFight(kind.ID, true);
            }
            life.Dodging.ReleaseKeys();
            GameInstance.Game.SocketCommand -= Hear;
        }

        /// <summary>The share of his life that each of them has cost.</summary>
        public double Loss => (double)_lost / _whole / Math.Max(1, _fallen);

        public double Time => _stood / Math.Max(1, _fallen);

        /// <summary>Seconds until each showed its first sign.</summary>
        public double Wait => _waited / Math.Max(1, _signs.Count);

        private static void Recover() => StoryBot.SendGmCommand($"-recover {Global.Data.roleData!.RoleName}");

        private void PutOut(GScene scene)
        {
            if (_life.Seconds < _answer.Due || _answer.Tries == Skills.Length || ObjectsManager.FindSprite(_answer.Foe) is not { VLife: > 0, IsInterruptible: true } foe)
                return;
            var key = Skills[_answer.Tries];
            _answer = (foe.RoleID, _life.Seconds + Doubt, _answer.Tries + 1);
            scene.SelectSprite(foe);
            Input.FeedKey(key, true);
            _life.Step();
            Input.FeedKey(key, false);
        }

        private void Hear(object? sender, SVSocketConnectEventArgs e)
        {
            switch (e.objectData)
            {
                case SpriteMagicCodeData trick when _kind.AbilityIDs.Contains(trick.magicCode):
                    if (AbilityKeyword.Interruptible.IsUsedBy(ConfigMagicInfos.GetMaigcInfoVOByCode(trick.magicCode)!.MagicScripts)) _answer = (trick.roleID, _life.Seconds + DodgeInput.ReactionTime, 0);
                    if (_since.TryGetValue(trick.roleID, out var begin) && _signs.Add(trick.roleID)) _waited += _life.Seconds - begin;
                    break;
                case SpriteInjuredData blow when blow.injuredRoleID == Global.Data.roleData!.RoleID:
                    _lost += blow.injure;
                    break;
                case SpriteInjuredData blow when Global.Data.SystemMonsters.TryGetValue(blow.injuredRoleID, out var monster) && monster.ExtensionID == _kind.ID:
                    _since.TryAdd(blow.injuredRoleID, _life.Seconds);
                    if (blow.injuredRoleLife > 0)
                        break;
                    _fallen++;
                    _stood += _life.Seconds - _since[blow.injuredRoleID];
                    break;
            }
        }
    }
}
