namespace Dawnmere.Realms.World;

/// <summary>What the realm knows of the lands and of those who live there, read from the file that is made of their sources.</summary>
internal sealed partial class GameData
{
    public Dictionary<int, MapData> Maps { get; } = [];

    public Dictionary<int, MonsterDefinition> Monsters { get; } = [];

    /// <summary>By the numbers that clients send.</summary>
    public Dictionary<int, Skill> Skills { get; } = [];

    /// <summary>No skill rests longer.</summary>
    public TimeSpan LongestCooldown => Skills.Values.Select(static skill => skill.Cooldown).DefaultIfEmpty().Max();

    public Dictionary<int, ItemDefinition> Items { get; } = [];

    public Dictionary<int, Quest> Quests { get; } = [];

    /// <summary>By the villager who lives on it.</summary>
    public Dictionary<int, NpcService> NpcServices { get; } = [];

    public Dictionary<int, ShopItem> ShopItems { get; } = [];

    public Dictionary<int, Dungeon> Dungeons { get; } = [];

    public Dictionary<int, Recipe> Recipes { get; } = [];

    /// <summary>The chapters of the story, by the quest that ends each.</summary>
    public Dictionary<int, int> Chapters { get; } = [];

    /// <summary>By the skill that one learns.</summary>
    public Dictionary<int, SkillRank> SkillRanks { get; } = [];

    /// <summary>Experience from each level to the next.</summary>
    public Dictionary<int, int> LevelExperience { get; } = [];

    public Medals Medals { get; } = new();

    public GearAffixes GearAffixes { get; } = new();

    /// <summary>None when no light burns in the evening.</summary>
    public EveningEventTimes? EveningEvent { get; private set; }

    /// <summary>On which days of the week foes teach more; Monday is 1.</summary>
    public int[] BonusDays { get; private set; } = [];

    /// <summary>Between which dates those days count.</summary>
    public (DateTime From, DateTime To) BonusDates { get; private set; }

    /// <summary>How many times as much foes teach then.</summary>
    public int BonusMultiplier { get; private set; } = 1;

    /// <summary>At most as many as a number has bits.</summary>
    public List<Reward> Rewards { get; } = [];

    /// <summary>The best last.</summary>
    public List<GearSet> GearSets { get; } = [];

    /// <summary>In the order of the wheel.</summary>
    public List<Prize> Prizes { get; } = [];

    /// <summary>What it costs to turn the wheel, in coins.</summary>
    public int WheelPrice { get; private set; }

    /// <summary>From which level on roles may do what.</summary>
    public Dictionary<Feature, int> FeatureLevels { get; } = [];

    public EnvelopeRules EnvelopeRules { get; private set; } = new(0, 0, 0, 0, default);

    /// <summary>What it takes to wake where one fell, and up to which level it takes nothing.</summary>
    public (int ItemID, int FreeLevel) ReviveCost { get; private set; }

    /// <summary>Words that nobody may be called by.</summary>
    public IReadOnlyList<string> ForbiddenWords { get; private set; } = [];

    /// <summary>In each language.</summary>
    public HashSet<string> NpcNames { get; } = [];

    /// <summary>0 for what was not learnt, or can be learnt from nobody.</summary>
    public int RankOf(SkillData? skill) => SkillRanks.GetValueOrDefault(skill?._SkillID ?? 0)?.Rank ?? 0;

    /// <summary>The dungeon that a map belongs to.</summary>
    public Dungeon? FindDungeon(int map) => Dungeons.Values.FirstOrDefault(dungeon => dungeon.MapCode == map);

    /// <summary>What a common foe teaches a role of a level.</summary>
    public int ExperiencePerKill(int level) =>
        Monsters.Values.Where(definition => definition is { CanFight: true, IsElite: false } && definition.Level <= level)
        .Select(static definition => definition.Experience).DefaultIfEmpty(1).Max();
}

/// <summary>A point of a map in centimetres from its south-west corner.</summary>
internal readonly record struct Position(int X, int Y)
{
    public (int X, int Y) Cell => (X / MapData.CellSize, Y / MapData.CellSize);

    public static Position CellCenter(int cellX, int cellY) =>
        new(cellX * MapData.CellSize + MapData.CellSize / 2, cellY * MapData.CellSize + MapData.CellSize / 2);

    public double DistanceTo(Position other)
    {
        var x = (double)other.X - X;
        var y = (double)other.Y - Y;
        return Math.Sqrt(x * x + y * y);
    }

    /// <summary>How near the straight way from one place to another comes.</summary>
    public double DistanceToLine(Position from, Position to)
    {
        var x = (double)to.X - from.X;
        var y = (double)to.Y - from.Y;
        var part = from == to ? 0 : Math.Clamp(((X - from.X) * x + (Y - from.Y) * y) / (x * x + y * y), 0, 1);
        return DistanceTo(new Position(from.X + (int)(x * part), from.Y + (int)(y * part)));
    }

    /// <summary>How far one stands behind the other on the picture: all players look to the north-east.</summary>
    public double ScreenDepthTo(Position other) => Math.Abs((double)other.X - X + other.Y - Y) / Math.Sqrt(2);

    /// <summary>Another place, or as far on the way there as one reaches.</summary>
    public Position MoveTowards(Position other, double reach)
    {
        var distance = DistanceTo(other);
        var x = (double)other.X - X;
        var y = (double)other.Y - Y;
        return distance <= reach ? other : new Position(X + (int)(x * reach / distance), Y + (int)(y * reach / distance));
    }

    /// <summary>0 to 7, clockwise from the north.</summary>
    public int DirectionTo(Position other) => (int)Math.Round(AngleTo(other) / 45 + 8) % 8;

    /// <summary>Degrees between the ways to two places.</summary>
    public double AngleBetween(Position one, Position other) => Math.Abs(Math.IEEERemainder(AngleTo(one) - AngleTo(other), 360));

    private double AngleTo(Position other) => Math.Atan2(other.X - X, other.Y - Y) * 180 / Math.PI;
}

/// <summary>A kind of monster.</summary>
internal sealed record MonsterDefinition(int ID, MonsterTypes Type, int Level, int MaxLife)
{
    /// <summary>Between its snout and whom it strikes, and how much farther it can strike.</summary>
    private const int FrontGap = 130, ExtraReach = 100;

    public CombatStats Stats { get; init; }

    public int Experience { get; init; }

    /// <summary>From how far it notices a role; 0 when it waits until it is struck.</summary>
    public int AggroRadius { get; init; }

    /// <summary>It enters with a film.</summary>
    public bool HasCutscene { get; init; }

    public DropTableEntry[] Drops { get; init; } = [];

    /// <summary>How its body looks that stays, 0 for none, and what is found there.</summary>
    public int CorpseLook { get; init; }

    public DropTableEntry[] CorpseDrops { get; init; } = [];

    /// <summary>What it does beside its plain blows: the first alone until half of its life is gone, then one after the other.</summary>
    public int[] AbilityIDs { get; init; } = [];

    /// <summary>From head to tail, in centimetres.</summary>
    public int Length { get; init; }

    /// <summary>How far from its prey it likes to stand, and from how far it strikes.</summary>
    public int PreferredDistance => FrontGap + Length / 2;

    public int AttackRange => PreferredDistance + ExtraReach;

    /// <summary>Whether its like come when it is struck.</summary>
    public bool CallsForHelp => Level >= 4;

    public bool CanFight => Type != MonsterTypes.CaiJi;

    public bool IsElite => Type.IsGreat();

    public bool IsBoss => Type == MonsterTypes.Boss;

    /// <summary>Until another one comes in the place of a dead one.</summary>
    public TimeSpan RespawnTime => TimeSpan.FromSeconds(Type switch { MonsterTypes.Boss => 120, MonsterTypes.Rarity => 60, _ => 10 });
}

internal sealed record Npc(int ID, Position Position, int Direction)
{
    public NPCRole ToMessage(int map) => new() { NpcID = ID, PosX = Position.X, PosY = Position.Y, MapCode = map, Dir = Direction };
}

/// <summary>So many monsters of a kind around a place.</summary>
internal sealed record Spawn(int MonsterID, Position Position, int Count, int Radius)
{
    /// <summary>Until the next one comes, where it is another time than that of its kind.</summary>
    public TimeSpan? RespawnTime { get; init; }

    /// <summary>Only whoever is to gather it sees it.</summary>
    public bool IsQuestOnly { get; init; }
}

/// <param name="RequiredQuest">The quest of the story that opens it, 0 for none.</param>
internal sealed record Gate(Position Position, int Radius, int TargetMap, Position Arrival, int Direction, int RequiredQuest)
{
    public bool IsOpenTo(Hero hero) => hero.Data.CompletedMainTaskID >= RequiredQuest;

    /// <summary>Its ring of light. Clients let it take only who steps farther in.</summary>
    public bool Covers((int X, int Y) cell) =>
        Math.Max(Math.Abs(cell.X - Position.Cell.X), Math.Abs(cell.Y - Position.Cell.Y)) < Radius / MapData.CellSize;
}
