using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.World;
using Xunit;
using Quest = Dawnmere.Realms.World.Quest;

namespace Dawnmere.Builder.Tests;

/// <summary>Calculates from the built tables how a new player gets through the whole story.</summary>
public sealed class StoryTests
{
    private readonly GameData _gameData;

    public StoryTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _gameData = GameData.Load(Path.Combine(Device.DataPath, "StreamingAssets", "realm.awb"));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)]
    [InlineData(2, 0)]
    // Without the side quests players have to fight a little between the main quests.
    [InlineData(0, 8)]
    public void Story_leads_to_level_15_in_about_two_hours(int occupation, int maxExtraKills)
    {
        var player = new NewPlayer(_gameData, occupation);
        foreach (var quest in GetQuestsInOrder().Where(quest => quest.QuestLine == 0 || maxExtraKills == 0))
        {
            Assert.True(player.FightUntilLevel(quest.MinLevel) <= maxExtraKills,
                $"{player.ExtraKills} monsters must be killed before quest {quest.ID}");
            player.CompleteQuest(quest);
        }
        Assert.InRange(player.Level, 15, 16);
        Assert.InRange(player.HoursAt[15], 1.7, 2.5);
    }

    [Fact]
    public void Skills_and_shop_items_are_affordable_at_their_level()
    {
        var player = new NewPlayer(_gameData, 0);
        foreach (var quest in GetQuestsInOrder())
            player.CompleteQuest(quest);
        var totalPrice = 0;
        foreach (var rank in _gameData.SkillRanks.Values.Where(static rank => (rank.Occupations & 1) != 0)
            .OrderBy(static rank => rank.RequiredLevel))
            Assert.True((totalPrice += rank.Coins) <= player.CoinsEarnedBy(rank.RequiredLevel),
                $"skills up to {rank.SkillID} cost {totalPrice} coins, more than the player has earned");
        Assert.All(_gameData.ShopItems.Values,
            offer => Assert.InRange(offer.Price, 1, player.CoinsEarnedBy(_gameData.Items[offer.Stack.ItemID].RequiredLevel)));
    }

    [Fact]
    public void Gear_from_quests_is_not_available_elsewhere()
    {
        var questGear = _gameData.Quests.Values.SelectMany(static quest => quest.Items).Select(static stack => stack.ItemID)
            .Where(id => _gameData.Items[id].IsGear);
        var otherItems = _gameData.ShopItems.Values
            .Select(static offer => offer.Stack.ItemID).Concat(_gameData.Recipes.Values.Select(static recipe => recipe.Result.ItemID))
            .Concat(_gameData.Monsters.Values.SelectMany(static definition => definition.Drops).SelectMany(static drop => drop.ItemIDs));
        Assert.Empty(questGear.Intersect(otherItems));
    }

    /// <summary>The player hears of the place from the NPC at the end of the previous quest. If he stood inside the goal already, the quest
    /// would be over at once.</summary>
    [Fact]
    public void Place_to_find_is_away_from_the_NPC_who_sends_there()
    {
        foreach (var quest in _gameData.Quests.Values.Where(quest => _gameData.Quests.ContainsKey(quest.PreviousQuest)))
            foreach (var goal in new[] { quest.FirstGoal, quest.SecondGoal }.Where(static goal => goal.Kind == Goal.Find))
                if (_gameData.Maps[goal.MapCode].Npcs.Find(one => one.ID == _gameData.Quests[quest.PreviousQuest].EnderNpc) is { } npc)
                    Assert.True(npc.Position.DistanceTo(goal.Position) - ArrivalAction.InteractionRange >= goal.Radius,
                        $"the goal of quest {quest.ID} is beside the NPC who gives it");
    }

    /// <summary>Players do not expect a fight when they are only sent to look at something.</summary>
    [Fact]
    public void Place_to_find_is_outside_the_aggro_radius_of_elites_and_bosses()
    {
        const int SafetyMargin = 100;
        foreach (var quest in _gameData.Quests.Values)
            foreach (var goal in new[] { quest.FirstGoal, quest.SecondGoal }.Where(static goal => goal.Kind == Goal.Find))
                foreach (var spawn in _gameData.Maps[goal.MapCode].Spawns)
                    if (_gameData.Monsters[spawn.MonsterID] is { IsEliteOrBoss: true } enemy && enemy.ID != quest.FirstGoal.TargetID)
                        Assert.True(spawn.Position.DistanceTo(goal.Position) > enemy.AggroRadius + SafetyMargin,
                            $"quest {quest.ID} leads into the aggro radius of {enemy.ID}");
    }

    /// <summary>In an older version these side quests were part of the main story, one after another, and characters were saved before and
    /// during each of them.</summary>
    [Theory]
    [InlineData(1014, 1025)]
    [InlineData(1053, 1057)]
    public void Character_saved_in_an_older_story_gets_each_reward_once(int first, int last)
    {
        var simulation = new WorldSimulation(_gameData, TimeProvider.System, new Random(1));
        for (var completedQuest = first - 1; completedQuest < last; completedQuest++)
            foreach (var progress in new int?[] { null, 0, 1, 99 })
            {
                List<TaskData> currentQuests =
                    progress is { } count ? [new TaskData { DoingTaskID = completedQuest + 1, DoingTaskVal1 = count }] : [];
                var role = new Role
                {
                    Data = new RoleData { CompletedMainTaskID = completedQuest, TaskDataList = currentQuests },
                };
                for (var i = 0; i < 2; i++) simulation.PrepareRole(role);
                var tasks = role.Data.TaskDataList;
                var now = role.Data.CompletedMainTaskID;
                Assert.Equal(progress, tasks.SingleOrDefault()?.DoingTaskVal1);
                Assert.Equal(Enumerable.Range(completedQuest + 1, last - completedQuest), Enumerable.Range(first, last - first + 1)
                    .Where(quest => tasks.Exists(task => task.DoingTaskID == quest)
                        || (_gameData.Quests[quest].QuestLine == 0 ? quest > now : !role.SideQuests.Contains(quest))));
                var next = _gameData.Quests.Values.Single(quest => quest.QuestLine == 0 && quest.PreviousQuest == now).ID;
                Assert.All(tasks.Where(task => _gameData.Quests[task.DoingTaskID].QuestLine == 0),
                    task => Assert.Equal(next, task.DoingTaskID));
            }
    }

    /// <summary>Two plants at one place would look like one with its name written twice, and driftwood is longer than a cell.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Plants_do_not_overlap(int seed)
    {
        var simulation = new WorldSimulation(_gameData, TimeProvider.System, new Random(seed));
        foreach (var map in _gameData.Maps.Keys.Select(simulation.FindMap).Where(static map => map != null))
        {
            var plants = map!.Monsters.Where(static monster => monster is { Definition.CanFight: false, Spawn.Radius: > 0 }).ToList();
            Assert.DoesNotContain(plants, plant => plants
                .Exists(other => other != plant && other.PositionAt(default).DistanceTo(plant.PositionAt(default)) < 140));
        }
    }

    /// <summary>Returns the main quests in order, with the side quests that have IDs in between. Fails if a main quest is not connected to
    /// the others.</summary>
    private IEnumerable<Quest> GetQuestsInOrder()
    {
        var before = 0;
        while (_gameData.Quests.Values
            .FirstOrDefault(quest => quest.QuestLine == 0 && Math.Max(0, quest.PreviousQuest) == before) is { } quest)
        {
            foreach (var sideQuest in _gameData.Quests.Values.Where(sideQuest => sideQuest.ID > before && sideQuest.ID < quest.ID))
                yield return sideQuest;
            yield return quest;
            before = quest.ID;
        }
        Assert.Equal(_gameData.Quests.Values.Where(static quest => quest.QuestLine == 0).Max(static quest => quest.ID), before);
    }

    /// <summary>Estimates the time that a new player needs. He reads the texts and looks around, so he takes 1.5 times as long as an
    /// experienced one.</summary>
    private sealed class NewPlayer(GameData gameData, int occupation)
    {
        private const double TimeFactor = 1.5, RunSpeed = 6, DetourFactor = 4 / 3.0, GateTime = 4, TalkTime = 11, GatherTime = 3,
            SearchTime = 5.5, AttackTime = 1, EquipTime = 40;

        /// <summary>How much more damage skills deal than basic attacks.</summary>
        private const double SkillFactor = 1.15;

        private static readonly int[] AttackAttributes = [7, 9, 47];

        private readonly Dictionary<int, double> _earned = [];
        private int _map = 1, _experience;
        private Position _position = new(3250, 1450);
        private double _seconds, _coins, _weapon = 10.5;

        public int Level { get; private set; } = 1;

        /// <summary>Monsters that had to be killed because no quest was available.</summary>
        public int ExtraKills { get; private set; }

        public Dictionary<int, double> HoursAt { get; } = [];

        /// <summary>Returns all coins earned until the end of a level.</summary>
        public int CoinsEarnedBy(int level) => (int)_earned.GetValueOrDefault(Math.Max(1, level), _coins);

        public int FightUntilLevel(int level)
        {
            for (ExtraKills = 0; Level < level; ExtraKills++)
                Fight(gameData.Monsters.Values
                    .Where(definition => definition.CanFight && definition.RespawnTime.TotalSeconds < 60 && definition.Level <= Level)
                        .MaxBy(static definition => definition.Level)!);
            return ExtraKills;
        }

        public void CompleteQuest(Quest quest)
        {
            FightUntilLevel(quest.MinLevel);
            VisitNpc(quest.GiverNpc);
            foreach (var goal in (Goal[])[quest.FirstGoal, quest.SecondGoal])
                CompleteGoal(goal);
            VisitNpc(quest.EnderNpc);
            _coins += quest.Coins;
            foreach (var item in quest.Items.Select(stack => gameData.Items[stack.ItemID])
                .Where(item => item.Occupation == occupation && item.IsGear))
                _weapon = Math.Max(_weapon,
                    (item.Attributes[AttackAttributes[occupation]] + item.Attributes[AttackAttributes[occupation] + 1]) / 2);
            AddExperience(quest.Experience);
        }

        private void CompleteGoal(Goal goal)
        {
            switch (goal.Kind)
            {
                case Goal.Talk when goal.Count > 0:
                    VisitNpc(goal.TargetID);
                    break;
                case Goal.Find:
                    TravelTo(goal.MapCode, goal.Position);
                    break;
                case Goal.Light:
                    VisitNpc(goal.TargetID);
                    _seconds += GatherTime;
                    break;
                case Goal.Defeat or Goal.Bring when goal.Count > 0:
                    var definition = gameData.Monsters[goal.TargetID];
                    TravelTo(goal.MapCode, gameData.Maps[goal.MapCode].Spawns.Find(spawn => spawn.MonsterID == goal.TargetID)!.Position);
                    for (var i = goal.Kind == Goal.Bring && definition.CanFight ? 2 * goal.Count : goal.Count; i > 0; i--)
                        if (definition.CanFight) Fight(definition);
                        else _seconds += GatherTime + SearchTime / 2;
                    break;
            }
        }

        private void Fight(MonsterDefinition definition)
        {
            var damage = Math.Max(1, 6 + 2 * Level + _weapon - definition.Stats.Defence.Min) * SkillFactor;
            _seconds += Math.Ceiling(definition.MaxLife / damage) * AttackTime + SearchTime;
            _coins += definition.Drops.Where(static drop => drop.ItemIDs.Contains(ItemDefinition.Coins))
                .Sum(static drop => drop.Count * drop.Chance / 1000.0);
            AddExperience(definition.Experience);
        }

        private void AddExperience(int experience)
        {
            _experience += experience;
            while (_experience >= gameData.LevelExperience[Level])
            {
                _earned[Level] = _coins;
                _experience -= gameData.LevelExperience[Level++];
                _seconds += EquipTime;
                HoursAt[Level] = _seconds * TimeFactor / 3600;
            }
        }

        private void VisitNpc(int npc)
        {
            var map = gameData.Maps.Values.First(map => map.Npcs.Exists(one => one.ID == npc));
            TravelTo(map.Code, map.Npcs.Find(one => one.ID == npc)!.Position);
            _seconds += TalkTime / 2;
        }

        /// <summary>Uses as few gates as possible, and only those to maps that are open at this level.</summary>
        private void TravelTo(int map, Position position)
        {
            foreach (var gate in FindGates(map))
            {
                WalkTo(gate.Position);
                _seconds += GateTime;
                (_map, _position) = (gate.TargetMap, gate.Arrival);
            }
            WalkTo(position);
        }

        private void WalkTo(Position position)
        {
            _seconds += _position.DistanceTo(position) / 100 * DetourFactor / RunSpeed;
            _position = position;
        }

        private List<Gate> FindGates(int map)
        {
            var routes = new Queue<(int Map, List<Gate> Gates)>([(_map, [])]);
            var visited = new HashSet<int> { _map };
            while (routes.TryDequeue(out var route))
            {
                if (route.Map == map)
                    return route.Gates;
                foreach (var gate in gameData.Maps[route.Map].Gates.Values
                    .Where(gate => gameData.Maps[gate.TargetMap].MinLevel <= Level && visited.Add(gate.TargetMap)))
                    routes.Enqueue((gate.TargetMap, [.. route.Gates, gate]));
            }
            throw new InvalidOperationException($"at level {Level} there is no route from map {_map} to map {map}");
        }
    }
}
