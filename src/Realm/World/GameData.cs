namespace Dawnmere.Realms.World;

/// <summary>Static data of the world: maps, monsters, items, quests and so on. Read from the map file.</summary>
internal sealed partial class GameData
{
    public Dictionary<int, MapData> Maps { get; } = [];

    public Dictionary<int, MonsterDefinition> Monsters { get; } = [];

    public Dictionary<int, Skill> Skills { get; } = [];

    public TimeSpan LongestCooldown => Skills.Values.Select(static skill => skill.Cooldown).DefaultIfEmpty().Max();

    public Dictionary<int, ItemDefinition> Items { get; } = [];

    public Dictionary<int, Quest> Quests { get; } = [];

    /// <summary>By NPC ID.</summary>
    public Dictionary<int, NpcService> NpcServices { get; } = [];

    public Dictionary<int, ShopItem> ShopItems { get; } = [];

    public Dictionary<int, Dungeon> Dungeons { get; } = [];

    public Dictionary<int, Recipe> Recipes { get; } = [];

    /// <summary>Chapter number by the ID of the quest that ends it.</summary>
    public Dictionary<int, int> Chapters { get; } = [];

    /// <summary>By skill ID.</summary>
    public Dictionary<int, SkillRank> SkillRanks { get; } = [];

    /// <summary>Experience needed for the next level, by level.</summary>
    public Dictionary<int, int> LevelExperience { get; } = [];

    public Medals Medals { get; } = new();

    public GearAffixes GearAffixes { get; } = new();

    /// <summary>Null if the event is disabled.</summary>
    public EveningLightDefinition? EveningLight { get; private set; }

    /// <summary>Days of the week with more experience; Monday is 1.</summary>
    public int[] BonusDays { get; private set; } = [];

    /// <summary>The dates between which the bonus days count.</summary>
    public (DateTime From, DateTime To) BonusDates { get; private set; }

    public int BonusMultiplier { get; private set; } = 1;

    /// <summary>At most 32, because <see cref="Hero.SentRewards"/> has one bit for each.</summary>
    public List<Reward> Rewards { get; } = [];

    /// <summary>Sorted by quality, best last.</summary>
    public List<GearSet> GearSets { get; } = [];

    /// <summary>In the order on the wheel.</summary>
    public List<Prize> Prizes { get; } = [];

    /// <summary>In coins.</summary>
    public int WheelPrice { get; private set; }

    public Dictionary<Feature, int> FeatureLevels { get; } = [];

    public EnvelopeRules EnvelopeRules { get; private set; } = new(0, 0, 0, 0, default);

    /// <summary>The item needed to revive on the spot. Up to the free level none is needed.</summary>
    public (int ItemID, int FreeLevel) ReviveCost { get; private set; }

    /// <summary>Not allowed in the names of heroes.</summary>
    public IReadOnlyList<string> ForbiddenWords { get; private set; } = [];

    /// <summary>In all languages. Heroes cannot take these names.</summary>
    public HashSet<string> NpcNames { get; } = [];

    /// <summary>Returns 0 if the skill is unknown or has no ranks.</summary>
    public int RankOf(SkillData? skill) => SkillRanks.GetValueOrDefault(skill?._SkillID ?? 0)?.Rank ?? 0;

    public Dungeon? FindDungeon(int map) => Dungeons.Values.FirstOrDefault(dungeon => dungeon.MapCode == map);

    /// <summary>Returns the experience of the best common monster up to this level.</summary>
    public int ExperiencePerKill(int level) =>
        Monsters.Values.Where(definition => definition is { CanFight: true, IsEliteOrBoss: false } && definition.Level <= level)
        .Select(static definition => definition.Experience).DefaultIfEmpty(1).Max();
}

/// <summary>A position on a map, in cm from the south-west corner.</summary>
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

    /// <summary>Distance to the nearest point of a line segment.</summary>
    public double DistanceToLine(Position from, Position to)
    {
        var x = (double)to.X - from.X;
        var y = (double)to.Y - from.Y;
        var part = from == to ? 0 : Math.Clamp(((X - from.X) * x + (Y - from.Y) * y) / (x * x + y * y), 0, 1);
        return DistanceTo(new Position(from.X + (int)(x * part), from.Y + (int)(y * part)));
    }

    /// <summary>Returns how far one position is behind the other on the screen. Up on the screen is north-east.</summary>
    public double ScreenDepthTo(Position other) => Math.Abs((double)other.X - X + other.Y - Y) / Math.Sqrt(2);

    /// <summary>Returns the other position if it is within <paramref name="reach"/>, else the point at that distance on the way
    /// there.</summary>
    public Position MoveTowards(Position other, double reach)
    {
        var distance = DistanceTo(other);
        var x = (double)other.X - X;
        var y = (double)other.Y - Y;
        return distance <= reach ? other : new Position(X + (int)(x * reach / distance), Y + (int)(y * reach / distance));
    }

    /// <summary>0 to 7, clockwise from north.</summary>
    public int DirectionTo(Position other) => (int)Math.Round(AngleTo(other) / 45 + 8) % 8;

    /// <summary>Angle between the directions to two positions, in degrees.</summary>
    public double AngleBetween(Position one, Position other) => Math.Abs(Math.IEEERemainder(AngleTo(one) - AngleTo(other), 360));

    private double AngleTo(Position other) => Math.Atan2(other.X - X, other.Y - Y) * 180 / Math.PI;
}

internal sealed record MonsterDefinition(int ID, MonsterTypes Type, int Level, int MaxLife)
{
    /// <summary>In cm: from the monster's front to its target, and how much farther its attack reaches.</summary>
    private const int FrontGap = 130, ExtraReach = 100;

    public CombatStats Stats { get; init; }

    public int Experience { get; init; }

    /// <summary>In cm; 0 if the monster does not attack first.</summary>
    public int AggroRadius { get; init; }

    /// <summary>Whether a cutscene shows the monster's entrance.</summary>
    public bool HasCutscene { get; init; }

    public DropTableEntry[] Drops { get; init; } = [];

    /// <summary>The model of the body that players can loot; 0 if none.</summary>
    public int CorpseModel { get; init; }

    public DropTableEntry[] CorpseDrops { get; init; } = [];

    /// <summary>IDs of its special abilities. It uses only the first one until half of its life is gone, then all of them in
    /// turn.</summary>
    public int[] AbilityIDs { get; init; } = [];

    /// <summary>In cm.</summary>
    public int Length { get; init; }

    /// <summary>In cm, from the center of the monster to its target.</summary>
    public int PreferredDistance => FrontGap + Length / 2;

    public int AttackRange => PreferredDistance + ExtraReach;

    /// <summary>Whether another monster of its kind joins the fight.</summary>
    public bool CallsForHelp => Level >= 4;

    public bool CanFight => Type != MonsterTypes.CaiJi;

    public bool IsEliteOrBoss => Type.IsEliteOrBoss();

    public bool IsBoss => Type == MonsterTypes.Boss;

    public TimeSpan RespawnTime => TimeSpan.FromSeconds(Type switch { MonsterTypes.Boss => 120, MonsterTypes.Rarity => 60, _ => 10 });
}

internal sealed record Npc(int ID, Position Position, int Direction)
{
    public NPCRole ToMessage(int map) => new() { NpcID = ID, PosX = Position.X, PosY = Position.Y, MapCode = map, Dir = Direction };
}

/// <summary>A group of equal monsters around a position.</summary>
internal sealed record Spawn(int MonsterID, Position Position, int Count, int Radius)
{
    /// <summary>Null for the default of the monster.</summary>
    public TimeSpan? RespawnTime { get; init; }

    /// <summary>Visible only to heroes whose quest needs it.</summary>
    public bool IsQuestOnly { get; init; }
}

/// <param name="RequiredQuest">The story quest that opens the gate; 0 if none.</param>
internal sealed record Gate(Position Position, int Radius, int TargetMap, Position Arrival, int Direction, int RequiredQuest)
{
    public bool IsOpenTo(Hero hero) => hero.Data.CompletedMainTaskID >= RequiredQuest;

    /// <summary>Whether a cell is in the square around the gate. Clients start the transfer in a slightly smaller square.</summary>
    public bool Covers((int X, int Y) cell) =>
        Math.Max(Math.Abs(cell.X - Position.Cell.X), Math.Abs(cell.Y - Position.Cell.Y)) < Radius / MapData.CellSize;
}
