namespace Dawnmere.Realms.World;

/// <summary>What the realm knows of the lands and of those who live there, read from the file that is made of their sources.</summary>
internal sealed partial class GameData
{
    public Dictionary<int, MapData> Lands { get; } = [];

    public Dictionary<int, MonsterDefinition> Kinds { get; } = [];

    /// <summary>By the numbers that clients send.</summary>
    public Dictionary<int, Skill> Skills { get; } = [];

    /// <summary>No skill rests longer.</summary>
    public TimeSpan LongestRest => Skills.Values.Select(static skill => skill.CoolDown).DefaultIfEmpty().Max();

    public Dictionary<int, ItemDefinition> Things { get; } = [];

    public Dictionary<int, Quest> Quests { get; } = [];

    /// <summary>By the villager who lives on it.</summary>
    public Dictionary<int, NpcService> Trades { get; } = [];

    public Dictionary<int, ShopItem> Offers { get; } = [];

    public Dictionary<int, Dungeon> Dungeons { get; } = [];

    public Dictionary<int, Recipe> Recipes { get; } = [];

    /// <summary>The chapters of the story, by the quest that ends each.</summary>
    public Dictionary<int, int> Chapters { get; } = [];

    /// <summary>By the skill that one learns.</summary>
    public Dictionary<int, SkillRank> Lessons { get; } = [];

    /// <summary>Experience from each level to the next.</summary>
    public Dictionary<int, int> Levels { get; } = [];

    public Medals Medals { get; } = new();

    public GearAffixes Stars { get; } = new();

    /// <summary>None when no light burns in the evening.</summary>
    public EveningEventTimes? Evening { get; private set; }

    /// <summary>On which days of the week foes teach more; Monday is 1.</summary>
    public int[] FestiveDays { get; private set; } = [];

    /// <summary>Between which dates those days count.</summary>
    public (DateTime From, DateTime To) FestiveSpan { get; private set; }

    /// <summary>How many times as much foes teach then.</summary>
    public int FestiveTimes { get; private set; } = 1;

    /// <summary>At most as many as a number has bits.</summary>
    public List<Reward> Presents { get; } = [];

    /// <summary>The best last.</summary>
    public List<GearSet> Sets { get; } = [];

    /// <summary>In the order of the wheel.</summary>
    public List<Prize> Prizes { get; } = [];

    /// <summary>What it costs to turn the wheel, in coins.</summary>
    public int PriceOfTurn { get; private set; }

    /// <summary>From which level on roles may do what.</summary>
    public Dictionary<Function, int> Functions { get; } = [];

    public EnvelopeRules Envelopes { get; private set; } = new(0, 0, 0, 0, default);

    /// <summary>What it takes to wake where one fell, and up to which level it takes nothing.</summary>
    public (int Thing, int FreeLevel) Revival { get; private set; }

    /// <summary>Words that nobody may be called by.</summary>
    public IReadOnlyList<string> ForbiddenWords { get; private set; } = [];

    /// <summary>In each language.</summary>
    public HashSet<string> VillagerNames { get; } = [];

    /// <summary>0 for what was not learnt, or can be learnt from nobody.</summary>
    public int RankOf(SkillData? skill) => Lessons.GetValueOrDefault(skill?._SkillID ?? 0)?.Rank ?? 0;

    /// <summary>The dungeon that a map belongs to.</summary>
    public Dungeon? FindDungeon(int map) => Dungeons.Values.FirstOrDefault(dungeon => dungeon.Map == map);

    /// <summary>What a common foe teaches a role of a level.</summary>
    public int LessonOfAFoe(int level) => Kinds.Values.Where(kind => kind is { CanFight: true, IsGreat: false } && kind.Level <= level)
        .Select(static kind => kind.Experience).DefaultIfEmpty(1).Max();
}

/// <summary>A point of a map in centimetres from its south-west corner.</summary>
internal readonly record struct Position(int X, int Y)
{
    public (int X, int Y) Cell => (X / MapData.CellSize, Y / MapData.CellSize);

    public static Position Middle(int cellX, int cellY) => new(cellX * MapData.CellSize + MapData.CellSize / 2, cellY * MapData.CellSize + MapData.CellSize / 2);

    public double To(Position other)
    {
        var x = (double)other.X - X;
        var y = (double)other.Y - Y;
        return Math.Sqrt(x * x + y * y);
    }

    /// <summary>How near the straight way from one place to another comes.</summary>
    public double ToLine(Position from, Position to)
    {
        var x = (double)to.X - from.X;
        var y = (double)to.Y - from.Y;
        var part = from == to ? 0 : Math.Clamp(((X - from.X) * x + (Y - from.Y) * y) / (x * x + y * y), 0, 1);
        return To(new Position(from.X + (int)(x * part), from.Y + (int)(y * part)));
    }

    /// <summary>How far one stands behind the other on the picture: all players look to the north-east.</summary>
    public double Depth(Position other) => Math.Abs((double)other.X - X + other.Y - Y) / Math.Sqrt(2);

    /// <summary>Another place, or as far on the way there as one reaches.</summary>
    public Position Towards(Position other, double reach)
    {
        var far = To(other);
        var x = (double)other.X - X;
        var y = (double)other.Y - Y;
        return far <= reach ? other : new Position(X + (int)(x * reach / far), Y + (int)(y * reach / far));
    }

    /// <summary>0 to 7, clockwise from the north.</summary>
    public int DirectionTo(Position other) => (int)Math.Round(Angle(other) / 45 + 8) % 8;

    /// <summary>Degrees between the ways to two places.</summary>
    public double AngleBetween(Position one, Position other) => Math.Abs(Math.IEEERemainder(Angle(one) - Angle(other), 360));

    private double Angle(Position other) => Math.Atan2(other.X - X, other.Y - Y) * 180 / Math.PI;
}

/// <summary>A kind of monster.</summary>
internal sealed record MonsterDefinition(int ID, MonsterTypes Type, int Level, int MaxLife)
{
    /// <summary>Between its snout and whom it strikes, and how much farther it can strike.</summary>
    private const int Gap = 130, Arm = 100;

    public CombatStats Strength { get; init; }

    public int Experience { get; init; }

    /// <summary>From how far it notices a role; 0 when it waits until it is struck.</summary>
    public int Sight { get; init; }

    /// <summary>It enters with a film.</summary>
    public bool HasFilm { get; init; }

    public DropTableEntry[] Falls { get; init; } = [];

    /// <summary>How its body looks that stays, 0 for none, and what is found there.</summary>
    public int Body { get; init; }

    public DropTableEntry[] Finds { get; init; } = [];

    /// <summary>What it does beside its plain blows: the first alone until half of its life is gone, then one after the other.</summary>
    public int[] Tricks { get; init; } = [];

    /// <summary>From head to tail, in centimetres.</summary>
    public int Size { get; init; }

    /// <summary>How far from its prey it likes to stand, and from how far it strikes.</summary>
    public int Distance => Gap + Size / 2;

    public int Reach => Distance + Arm;

    /// <summary>Whether its like come when it is struck.</summary>
    public bool IsHelped => Level >= 4;

    public bool CanFight => Type != MonsterTypes.CaiJi;

    public bool IsGreat => Type.IsGreat();

    public bool IsBoss => Type == MonsterTypes.Boss;

    /// <summary>Until another one comes in the place of a dead one.</summary>
    public TimeSpan Rest => TimeSpan.FromSeconds(Type switch { MonsterTypes.Boss => 120, MonsterTypes.Rarity => 60, _ => 10 });
}

internal sealed record Npc(int ID, Position At, int Direction)
{
    public NPCRole ToSend(int map) => new() { NpcID = ID, PosX = At.X, PosY = At.Y, MapCode = map, Dir = Direction };
}

/// <summary>So many monsters of a kind around a place.</summary>
internal sealed record Spawn(int Kind, Position At, int Count, int Radius)
{
    /// <summary>Until the next one comes, where it is another time than that of its kind.</summary>
    public TimeSpan? Rest { get; init; }

    /// <summary>Only whoever is to gather it sees it.</summary>
    public bool IsForQuest { get; init; }
}

/// <param name="After">The quest of the story that opens it, 0 for none.</param>
internal sealed record Gate(Position At, int Radius, int To, Position Arrival, int Direction, int After)
{
    public bool IsOpenTo(Hero hero) => hero.Data.CompletedMainTaskID >= After;

    /// <summary>Its ring of light. Clients let it take only who steps farther in.</summary>
    public bool Covers((int X, int Y) cell) => Math.Max(Math.Abs(cell.X - At.Cell.X), Math.Abs(cell.Y - At.Cell.Y)) < Radius / MapData.CellSize;
}
