using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.World;
using Xunit;
using Quest = Dawnmere.Realms.World.Quest;

namespace Dawnmere.Builder.Tests;

/// <summary>Plays the whole story with a pencil, as the built tables tell it.</summary>
public sealed class StoryTests
{
    private readonly GameData _atlas;

    public StoryTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _atlas = GameData.Load(Path.Combine(Device.DataPath, "StreamingAssets", "realm.awb"));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(2, 0)]
    // Who leaves the errands alone has to fight a little by the way.
    [InlineData(0, 8)]
    public void The_story_leads_a_newcomer_to_level_15_in_two_hours_and_never_leaves_him_without_a_quest(int occupation, int most)
    {
        var newcomer = new Newcomer(_atlas, occupation);
        foreach (var quest in Line().Where(quest => quest.QuestLine == 0 || most == 0))
        {
            Assert.True(newcomer.FightUntil(quest.MinLevel) <= most, $"{newcomer.Idle} monsters must fall before the quest {quest.ID}");
            newcomer.Do(quest);
        }
        Assert.InRange(newcomer.Level, 15, 16);
        Assert.InRange(newcomer.HoursAt[15], 1.7, 2.5);
    }

    [Fact]
    public void Nothing_costs_more_than_one_has_earned_by_the_time_one_can_use_it()
    {
        var newcomer = new Newcomer(_atlas, 0);
        foreach (var quest in Line())
            newcomer.Do(quest);
        var taught = 0;
        foreach (var lesson in _atlas.SkillRanks.Values.Where(static lesson => (lesson.Occupations & 1) != 0).OrderBy(static lesson => lesson.RequiredLevel))
            Assert.True((taught += lesson.Coins) <= newcomer.EarnedBy(lesson.RequiredLevel),
                $"lessons up to the skill {lesson.SkillID} cost {taught} coins, and the story has paid {newcomer.EarnedBy(lesson.RequiredLevel)}");
        Assert.All(_atlas.ShopItems.Values, offer => Assert.InRange(offer.Price, 1, newcomer.EarnedBy(_atlas.Items[offer.Stack.ItemID].RequiredLevel)));
    }

    [Fact]
    public void Nobody_sells_makes_or_drops_what_the_story_gives()
    {
        var given = _atlas.Quests.Values.SelectMany(static quest => quest.Items).Select(static pile => pile.ItemID).Where(id => _atlas.Items[id].IsGear);
        var elsewhere = _atlas.ShopItems.Values.Select(static offer => offer.Stack.ItemID).Concat(_atlas.Recipes.Values.Select(static recipe => recipe.Result.ItemID))
            .Concat(_atlas.Monsters.Values.SelectMany(static kind => kind.Drops).SelectMany(static fall => fall.ItemIDs));
        Assert.Empty(given.Intersect(elsewhere));
    }

    /// <summary>Who hears of a place has to go there. He stands before the villager to whom he has brought the quest before it.</summary>
    [Fact]
    public void Nobody_has_found_a_place_before_he_sets_out()
    {
        foreach (var quest in _atlas.Quests.Values.Where(quest => _atlas.Quests.ContainsKey(quest.PreviousQuest)))
            foreach (var goal in new[] { quest.FirstGoal, quest.SecondGoal }.Where(static goal => goal.Kind == Goal.Find))
                if (_atlas.Maps[goal.MapCode].Npcs.Find(one => one.ID == _atlas.Quests[quest.PreviousQuest].EnderNpc) is { } villager)
                    Assert.True(villager.Position.DistanceTo(goal.Position) - ArrivalAction.InteractionRange >= goal.Radius, $"quest {quest.ID} is done where it is told");
    }

    /// <summary>Whoever is to listen at a door has not asked for a fight.</summary>
    [Fact]
    public void No_great_foe_notices_whom_a_quest_sends_to_a_place()
    {
        const int Aside = 100;
        foreach (var quest in _atlas.Quests.Values)
            foreach (var goal in new[] { quest.FirstGoal, quest.SecondGoal }.Where(static goal => goal.Kind == Goal.Find))
                foreach (var home in _atlas.Maps[goal.MapCode].Spawns)
                    if (_atlas.Monsters[home.MonsterID] is { IsEliteOrBoss: true } foe && foe.ID != quest.FirstGoal.TargetID)
                        Assert.True(home.Position.DistanceTo(goal.Position) > foe.AggroRadius + Aside, $"quest {quest.ID} leads to {foe.ID}");
    }

    /// <summary>Isa's errands and the bell were parts of the story once, one after another, and heroes were saved before and in each of them.</summary>
    [Theory]
    [InlineData(1014, 1025)]
    [InlineData(1053, 1057)]
    public void Whoever_was_saved_in_an_older_story_goes_on_and_is_paid_once_for_each_quest(int first, int last)
    {
        var life = new WorldSimulation(_atlas, TimeProvider.System, new Random(1));
        for (var done = first - 1; done < last; done++)
            foreach (var progress in new int?[] { null, 0, 1, 99 })
            {
                var role =
                    new Role
                    {
                        Data = new RoleData
                        {
                            CompletedMainTaskID = done,
                            TaskDataList = progress is { } count
                    ? [new TaskData { DoingTaskID = done + 1, DoingTaskVal1 = count }] : []
                        }
                    };
                for (var i = 0; i < 2; i++) life.PrepareRole(role);
                var tasks = role.Data.TaskDataList;
                var now = role.Data.CompletedMainTaskID;
                Assert.Equal(progress, tasks.SingleOrDefault()?.DoingTaskVal1);
                Assert.Equal(Enumerable.Range(done + 1, last - done), Enumerable.Range(first, last - first + 1)
                    .Where(quest => tasks.Exists(task => task.DoingTaskID == quest) || (_atlas.Quests[quest].QuestLine == 0 ? quest > now : !role.SideQuests.Contains(quest))));
                var next = _atlas.Quests.Values.Single(quest => quest.QuestLine == 0 && quest.PreviousQuest == now).ID;
                Assert.All(tasks.Where(task => _atlas.Quests[task.DoingTaskID].QuestLine == 0), task => Assert.Equal(next, task.DoingTaskID));
            }
    }

    /// <summary>What grows stays where it is: two drops in one place look like one whose name is written twice, and driftwood is longer than a cell.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_grows_in_something_else(int chance)
    {
        var life = new WorldSimulation(_atlas, TimeProvider.System, new Random(chance));
        foreach (var ground in _atlas.Maps.Keys.Select(life.FindMap).Where(static ground => ground != null))
        {
            var plants = ground!.Monsters.Where(static beast => beast is { Definition.CanFight: false, Spawn.Radius: > 0 }).ToList();
            Assert.DoesNotContain(plants, plant => plants.Exists(other => other != plant && other.PositionAt(default).DistanceTo(plant.PositionAt(default)) < 140));
        }
    }

    /// <summary>The main quests one after another. Each must name the next. Errands on the same way have the numbers between.</summary>
    private IEnumerable<Quest> Line()
    {
        var before = 0;
        while (_atlas.Quests.Values.FirstOrDefault(quest => quest.QuestLine == 0 && Math.Max(0, quest.PreviousQuest) == before) is { } quest)
        {
            foreach (var errand in _atlas.Quests.Values.Where(errand => errand.ID > before && errand.ID < quest.ID)) yield return errand;
            yield return quest;
            before = quest.ID;
        }
        Assert.Equal(_atlas.Quests.Values.Where(static quest => quest.QuestLine == 0).Max(static quest => quest.ID), before);
    }

    /// <summary>Reads, looks round, and is half as fast again as somebody who knows the way.</summary>
    private sealed class Newcomer(GameData atlas, int occupation)
    {
        private const double Slowness = 1.5, Speed = 6, Detour = 4 / 3.0, Gate = 4, Talk = 11, Work = 3, NextFoe = 5.5, Blow = 1, Dressing = 40;

        /// <summary>What skills add to plain blows.</summary>
        private const double Skills = 1.15;

        private static readonly int[] Attack = [7, 9, 47];

        private readonly Dictionary<int, double> _earned = [];
        private int _map = 1, _experience;
        private Position _place = new(3250, 1450);
        private double _seconds, _coins, _weapon = 10.5;

        public int Level { get; private set; } = 1;

        /// <summary>Monsters that had to fall while there was no quest to take.</summary>
        public int Idle { get; private set; }

        public Dictionary<int, double> HoursAt { get; } = [];

        /// <summary>All coins that have come in before one leaves a level.</summary>
        public int EarnedBy(int level) => (int)_earned.GetValueOrDefault(Math.Max(1, level), _coins);

        public int FightUntil(int level)
        {
            for (Idle = 0; Level < level; Idle++)
                Fight(atlas.Monsters.Values.Where(kind => kind.CanFight && kind.RespawnTime.TotalSeconds < 60 && kind.Level <= Level).MaxBy(static kind => kind.Level)!);
            return Idle;
        }

        public void Do(Quest quest)
        {
            FightUntil(quest.MinLevel);
            GoTo(quest.GiverNpc);
            foreach (var goal in (Goal[])[quest.FirstGoal, quest.SecondGoal])
                Reach(goal);
            GoTo(quest.EnderNpc);
            _coins += quest.Coins;
            foreach (var thing in quest.Items.Select(pile => atlas.Items[pile.ItemID]).Where(thing => thing.Occupation == occupation && thing.IsGear))
                _weapon = Math.Max(_weapon, (thing.Attributes[Attack[occupation]] + thing.Attributes[Attack[occupation] + 1]) / 2);
            Gain(quest.Experience);
        }

        private void Reach(Goal goal)
        {
            switch (goal.Kind)
            {
                case Goal.Talk when goal.Count > 0:
                    GoTo(goal.TargetID);
                    break;
                case Goal.Find:
                    Walk(goal.MapCode, goal.Position);
                    break;
                case Goal.Light:
                    GoTo(goal.TargetID);
                    _seconds += Work;
                    break;
                case Goal.Defeat or Goal.Bring when goal.Count > 0:
                    var kind = atlas.Monsters[goal.TargetID];
                    Walk(goal.MapCode, atlas.Maps[goal.MapCode].Spawns.Find(spawn => spawn.MonsterID == goal.TargetID)!.Position);
                    for (var i = goal.Kind == Goal.Bring && kind.CanFight ? 2 * goal.Count : goal.Count; i > 0; i--)
                        if (kind.CanFight) Fight(kind);
                        else _seconds += Work + NextFoe / 2;
                    break;
            }
        }

        private void Fight(MonsterDefinition kind)
        {
            var damage = Math.Max(1, 6 + 2 * Level + _weapon - kind.Stats.Defence.Min) * Skills;
            _seconds += Math.Ceiling(kind.MaxLife / damage) * Blow + NextFoe;
            _coins += kind.Drops.Where(static fall => fall.ItemIDs.Contains(ItemDefinition.Coins)).Sum(static fall => fall.Count * fall.Chance / 1000.0);
            Gain(kind.Experience);
        }

        private void Gain(int experience)
        {
            _experience += experience;
            while (_experience >= atlas.LevelExperience[Level])
            {
                _earned[Level] = _coins;
                _experience -= atlas.LevelExperience[Level++];
                _seconds += Dressing;
                HoursAt[Level] = _seconds * Slowness / 3600;
            }
        }

        private void GoTo(int villager)
        {
            var land = atlas.Maps.Values.First(land => land.Npcs.Exists(one => one.ID == villager));
            Walk(land.Code, land.Npcs.Find(one => one.ID == villager)!.Position);
            _seconds += Talk / 2;
        }

        /// <summary>Through as few gates as possible, and only through those that open at this level.</summary>
        private void Walk(int map, Position place)
        {
            foreach (var gate in Way(map))
            {
                Stroll(gate.Position);
                _seconds += Gate;
                (_map, _place) = (gate.TargetMap, gate.Arrival);
            }
            Stroll(place);
        }

        private void Stroll(Position place)
        {
            _seconds += _place.DistanceTo(place) / 100 * Detour / Speed;
            _place = place;
        }

        private List<Gate> Way(int map)
        {
            var ways = new Queue<(int Map, List<Gate> Gates)>([(_map, [])]);
            var seen = new HashSet<int> { _map };
            while (ways.TryDequeue(out var way))
            {
                if (way.Map == map)
                    return way.Gates;
                foreach (var gate in atlas.Maps[way.Map].Gates.Values.Where(gate => atlas.Maps[gate.TargetMap].MinLevel <= Level && seen.Add(gate.TargetMap)))
                    ways.Enqueue((gate.TargetMap, [.. way.Gates, gate]));
            }
            throw new InvalidOperationException($"at level {Level} no way leads from the map {_map} to {map}");
        }
    }
}
