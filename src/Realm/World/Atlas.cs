using System.Globalization;
using System.IO.Compression;
using System.Xml.Linq;

namespace Dawnmere.Realms.World;

/// <summary>What the realm knows of the lands and of those who live there, read from the file that is made of their sources.</summary>
internal sealed class Atlas
{
    /// <summary>The kind of condition of a gate that a quest opens.</summary>
    private const int AfterQuest = 1;

    public Dictionary<int, Land> Lands { get; } = [];

    public Dictionary<int, Kind> Kinds { get; } = [];

    /// <summary>By the numbers that clients send.</summary>
    public Dictionary<int, Skill> Skills { get; } = [];

    /// <summary>No skill rests longer.</summary>
    public TimeSpan LongestRest => Skills.Values.Select(static skill => skill.CoolDown).DefaultIfEmpty().Max();

    public Dictionary<int, Thing> Things { get; } = [];

    public Dictionary<int, Quest> Quests { get; } = [];

    /// <summary>By the villager who lives on it.</summary>
    public Dictionary<int, Trade> Trades { get; } = [];

    public Dictionary<int, Offer> Offers { get; } = [];

    public Dictionary<int, Dungeon> Dungeons { get; } = [];

    public Dictionary<int, Recipe> Recipes { get; } = [];

    /// <summary>The chapters of the story, by the quest that ends each.</summary>
    public Dictionary<int, int> Chapters { get; } = [];

    /// <summary>By the skill that one learns.</summary>
    public Dictionary<int, Lesson> Lessons { get; } = [];

    /// <summary>Experience from each level to the next.</summary>
    public Dictionary<int, int> Levels { get; } = [];

    public Medals Medals { get; } = new();

    public Stars Stars { get; } = new();

    /// <summary>None when no light burns in the evening.</summary>
    public Evening? Evening { get; private set; }

    /// <summary>On which days of the week foes teach more; Monday is 1.</summary>
    public int[] FestiveDays { get; private set; } = [];

    /// <summary>Between which dates those days count.</summary>
    public (DateTime From, DateTime To) FestiveSpan { get; private set; }

    /// <summary>How many times as much foes teach then.</summary>
    public int FestiveTimes { get; private set; } = 1;

    /// <summary>At most as many as a number has bits.</summary>
    public List<Present> Presents { get; } = [];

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
    public int LessonOfAFoe(int level) => Kinds.Values.Where(kind => kind is { CanFight: true, IsGreat: false } && kind.Level <= level).Select(static kind => kind.Experience).DefaultIfEmpty(1).Max();

    /// <summary>An empty one without a file: roles can be made then, but there is nowhere to go.</summary>
    /// <exception cref="IOException">It names the row that makes no sense.</exception>
    public static Atlas Read(string? file)
    {
        var (table, last) = ("", (XElement?)null);
        try
        {
            return file == null ? new Atlas() : Read(file, (name, row) => (table, last) = (name, row));
        }
        catch (Exception error) when (last != null && error is not IOException)
        {
            throw new IOException($"{table}: {last.Name} {last.FirstAttribute}: {error.Message}", error);
        }
        catch (InvalidDataException error)
        {
            throw new IOException($"The lands in {file} are damaged. Delete the file, and the next start of the game makes it anew.", error);
        }
    }

    /// <param name="begin">Hears of each row before it is read.</param>
    private static Atlas Read(string file, Action<string, XElement> begin)
    {
        var atlas = new Atlas();
        using var archive = ZipFile.OpenRead(file);
        var star = Numbers(Parameter("BossFilm")).FirstOrDefault();
        var remains = Rows("tables/Boss_YiLuo.xml").ToDictionary(static row => Number(row, "BOSSid"), static row => (Looks: Number(row, "HotExtended"), Finds: Fall.Read(Text(row, "Goods_Show"))));
        foreach (var row in Rows("tables/Monsters.xml"))
            atlas.Kinds.Add(Number(row, "ID"), new Kind(Number(row, "ID"), (MonsterTypes)Number(row, "MonsterType"), Number(row, "Level"), Math.Max(1, Number(row, "MaxLife")))
            {
                Strength = new Strength(new Extent(Number(row, "MinAttackPercent"), Number(row, "MaxAttackPercent")),
                    new Extent(Number(row, "DefensePercent"), Number(row, "DefensePercent"))),
                Experience = Number(row, "Experience"),
                HasFilm = Number(row, "ID") == star,
                Sight = Number(row, "SeedRange") * Land.CellSize,
                Tricks = [.. Numbers(Text(row, "SkillIDs")).Where(static trick => trick > 0)],
                Size = (int)(Text(row, "CollideSize").Split(',') is [_, _, var length] ? double.Parse(length, CultureInfo.InvariantCulture) * Land.CellSize : 0),
                Falls = Fall.Read(Text(row, "FallAward")),
                Body = remains.TryGetValue(Number(row, "ID"), out var body) ? body.Looks : 0,
                Finds = body.Finds ?? [],
            });
        var charges = Numbers(Parameter("WeiYiSkill"));
        foreach (var row in Rows("tables/Magics.xml"))
            atlas.Skills.Add(Number(row, "ID"), new Skill(Number(row, "ID"), Number(row, "SkillType"), Number(row, "AttackDistance"), Time(row, "CDTime"),
                Time(row, "PubCDTime"), Number(row, "BaseMagic"), Time(row, "DamageDelay"), Number(row, "TargetPos") == 1, Math.Max(1, Number(row, "MaxNum")))
                .With(Text(row, "ScanType"), Text(row, "MagicScripts")) with
            { IsCharge = charges.Contains(Number(row, "ID")) });
        foreach (var row in Rows("tables/Goods.xml"))
            atlas.Things.Add(Number(row, "ID"), new Thing(Number(row, "ID"), Number(row, "Categoriy"))
            {
                PileSize = Math.Max(1, Number(row, "GridNum")),
                Level = Number(row, "ToLevel"),
                Grade = Number(row, "GoodsQuality"),
                Occupation = Number(row, "ToOccupation"),
                Sex = Number(row, "ToSex"),
                Price = Number(row, "PriceOne"),
                CanBeSold = Number(row, "SaleStatus") == 1,
                Attributes = Array.ConvertAll(Text(row, "EquipProps").Split(',', StringSplitOptions.RemoveEmptyEntries), static value => double.Parse(value, CultureInfo.InvariantCulture)),
                Effects = [.. Effect.Read(Text(row, "ExecMagic"))],
                CoolDown = TimeSpan.FromSeconds(Number(row, "CDTime")),
            });
        foreach (var row in Rows("tables/TaoZhuang.xml"))
            foreach (var step in Text(row, "TaoZhuangProps").Split('|'))
                if (Numbers(step) is [var pieces, var attribute, var value])
                    atlas.Sets.Add(new GearSet(Number(row, "ID"), Number(row, "Effect"), pieces, attribute, value));
        foreach (var row in Rows("tables/SystemTasks.xml"))
            atlas.Quests.Add(Number(row, "ID"), new Quest(Number(row, "ID"), Number(row, "TaskClass"), Number(row, "PrevTask"), Number(row, "MinLevel"),
                Number(row, "SourceNPC"), Number(row, "DestNPC"), GoalOf(row, 1), GoalOf(row, 2))
            {
                Experience = Number(row, "Experienceaward"),
                Coins = Number(row, "Moneyaward"),
                Goods = Pile.Read(Text(row, "Taskaward")),
            });
        foreach (var row in Rows("tables/TaskZhangJie.xml"))
            atlas.Chapters.Add(Number(row, "EndTaskID"), Number(row, "ID"));
        foreach (var row in Rows("tables/MagicsLevel.xml"))
            atlas.Lessons.Add(Number(row, "SkillID"), new Lesson(Number(row, "SkillID"), Number(row, "SkillType"), Number(row, "Level"), Number(row, "ToOcuupation"),
                Numbers(Text(row, "XinFaLevel")).LastOrDefault(), Number(row, "NeedJinBi")));
        foreach (var row in Rows("tables/npcs.xml"))
        {
            atlas.Trades.Add(Number(row, "ID"), new Trade(NumberIn(row, "SaleID"), NumberIn(row, "FunID")));
            if (Text(row, "SName") is { Length: > 0 } name) atlas.VillagerNames.Add(name);
        }
        atlas.VillagerNames.UnionWith(Rows("tables/Language.xml").Where(row => atlas.VillagerNames.Contains(Text(row, "ChineseText"))).Select(static row => Text(row, "OtherLangText")).ToList());
        foreach (var row in Rows("ShangCheng/NewMall.xml"))
            atlas.Offers.Add(Number(row, "ID"), new Offer(Number(row, "ID"), Number(row, "TabID"), Pile.Read(Text(row, "GoodsID"))[0], Number(row, "Price")));
        foreach (var row in Rows("tables/GoodsMergeItems.xml"))
            atlas.Recipes.Add(Number(row, "ID"), new Recipe(Number(row, "ID"), new Pile(Number(row, "NewGoodsID"), 1, 1), Pile.Read(Text(row, "OrigGoodsIDs")), Number(row, "Money"),
                Numbers(Text(row, "Level")).LastOrDefault()));
        foreach (var row in Rows("tables/GoodsMergeItems2.xml"))
            atlas.Recipes.Add(Number(row, "ID"), new Recipe(Number(row, "ID"), new Pile(Numbers(Text(row, "NewGoodsID"))[0], 1, 1), Pile.Read(Text(row, "GoodsMain")), Numbers(Text(row, "Money"))[1],
                Numbers(Text(row, "Level").Split('|')[0])[1], Numbers(Text(row, "GoodsBasic"))[0]));
        foreach (var row in Rows("tables/StarRand.xml"))
            atlas.Stars.Counts.Add(Number(row, "ID"), Pairs(Text(row, "Star")));
        foreach (var row in Rows("tables/StarProperty.xml"))
            atlas.Stars.Choices.Add(Number(row, "StarNum"), Pairs(Text(row, "Max")));
        foreach (var row in Rows("tables/ExcellencePorpID.xml"))
            atlas.Stars.Attributes.Add(Number(row, "ID"), new ExAttrData { AttrID = Number(row, "PorpID"), AttrValue = (double)row.Attribute("Value")! });
        if (Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "Activities") is { } span)
            atlas.FestiveSpan = ((DateTime)span.Attribute("FromDate")!, (DateTime)span.Attribute("ToDate")!);
        // Of all that a festival multiplies, the realm knows what foes teach.
        if (Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "JieRiDuoBei" && Number(row, "TypeID") == 1) is { } festival && Number(festival, "Effective") == 1)
            (atlas.FestiveDays, atlas.FestiveTimes) = (Numbers(Text(festival, "Days")), Number(festival, "Multiplying"));
        if (Rows("tables/MoBaiChengZhu.xml").FirstOrDefault() is { } hours && Numbers(Text(hours, "CP")) is [var x, var y] && Numbers(Text(hours, "xy")) is [var reachX, var reachY])
        {
            var times = Array.ConvertAll(Text(hours, "EventTime").Split('-'), static time => TimeSpan.Parse(time, CultureInfo.InvariantCulture));
            atlas.Evening = new Evening(Number(hours, "MapID"), (x, y), (reachX, reachY), times[0], times[1]);
        }
        foreach (var row in Rows("Gifts/QianDaoGift.xml"))
            atlas.Presents.Add(new Present(Occasion.Day, Number(row, "Day"), Number(row, "Day"), Pile.Read(Text(row, "GoodsOne"))));
        foreach (var row in Rows("Gifts/UpLevelGift.xml"))
            atlas.Presents.Add(new Present(Occasion.Level, Number(row, "ID"), Number(row, "ToLevel"), Pile.Read(Text(row, "GoodsIDs"))));
        foreach (var row in Rows("Gifts/ZhanLiGift.xml"))
            atlas.Presents.Add(new Present(Occasion.Strength, Number(row, "ID"), Number(row, "NeedZhanLi"), Pile.Read(Text(row, "GoodsIDs"))));
        foreach (var row in Rows("Gifts/OBLoginNumGift.xml"))
            atlas.Presents.Add(new Present(Occasion.Days, Number(row, "ID"), Number(row, "LoginTime"), Pile.Read(Text(row, "ShowGoods"))));
        foreach (var row in Rows("Gifts/NewHuoDongLoginNumGift.xml"))
            atlas.Presents.Add(new Present(Occasion.Visits, Number(row, "ID"), Number(row, "TimeOl"), [.. Pile.Read(Text(row, "GoodsID1")), .. Pile.Read(Text(row, "GoodsID2"))]));
        var awards = Rows("tables/FuBenMap.xml").ToDictionary(static row => Number(row, "CopyID"), static row => (
            First: new Award(Number(row, "FirstGold"), Number(row, "FirstExp"), Pile.Read(Text(row, "FirstGoodsID"))),
            Later: new Award(Number(row, "Moneyaward"), Number(row, "Experienceaward"), Pile.Read(Text(row, "GoodsIDs")))));
        var grades = Rows("tables/FuBenPingFen.xml").ToLookup(static row => Number(row, "ID"), static row => (Number(row, "MinFen"), (double)row.Attribute("JinBiXiShu")!));
        foreach (var row in Rows("tables/FuBen.xml"))
        {
            var dungeon = new Dungeon(Number(row, "ID"), Number(row, "MapCode"), Number(row, "MinLevel"), Number(row, "EnterNumber"), Number(row, "BossID"), TimeSpan.FromMinutes(Number(row, "MaxTime")));
            atlas.Dungeons.Add(dungeon.ID, !awards.TryGetValue(dungeon.ID, out var award) ? dungeon : dungeon with
            {
                First = award.First,
                Grades = [.. grades[dungeon.ID].OrderByDescending(static grade => grade.Item1)],
                Later = award.Later,
            });
        }
        foreach (var row in Rows("tables/LevelUp.xml"))
            atlas.Levels.Add(Number(row, "Level"), Number(row, "Value"));
        foreach (var row in Rows("tables/ShengWangXunZhang.xml"))
        {
            // A step adds what stands behind its kind; behind the stroke is its price.
            var parts = Text(row, "QiangHua").Split('|');
            var price = Numbers(parts[1]);
            atlas.Medals.All.Add(new Medal(Number(row, "ID"), [Number(row, "LifeV"), Number(row, "AddAttack"), Number(row, "AddDefense"), Number(row, "HitV")], Numbers(parts[0])[1..], price[0], price[1]));
        }
        atlas.Medals.Together.AddRange(Rows("tables/ShengWangSpecialAttribute.xml").Select(static row => ((double)row.Attribute("ZhiMingYiJi")!, (double)row.Attribute("DiKangZhiMingYiJi")!)));
        atlas.Prizes.AddRange(Rows("tables/ChouJiang.xml").Select(static row => new Prize(new Pile(Number(row, "GoodsID"), Number(row, "Count"), 1), Number(row, "Chance"))));
        atlas.PriceOfTurn = Numbers(Parameter("ChouJiangMoney")).FirstOrDefault();
        if (Rows("tables/RedPacket.xml").FirstOrDefault() is { } rules && Numbers(Text(rules, "RedPacketsLimit")) is [var fewest, var most, var least, var all])
            atlas.Envelopes = new EnvelopeRules(fewest, most, least, all, TimeSpan.FromSeconds(Number(rules, "RedPacketsTime")));
        foreach (var row in Rows("tables/SystemOpen.xml"))
            atlas.Functions.TryAdd((Function)Number(row, "UIID"), Numbers(Text(row, "TimeParameters")).LastOrDefault());
        if (Rows("tables/SettingsSon.xml").FirstOrDefault(static row => row.Name == "Alive") is { } revival)
            atlas.Revival = (Number(revival, "GoodsID"), Number(revival, "MaxLevel"));
        var deeds = Rows("QiYuInFo/ChuanSongMen.xml").Where(static row => Number(row, "Type") == AfterQuest).ToDictionary(static row => (Number(row, "MapID"), Number(row, "Key")), static row => Number(row, "TiaoJian"));
        foreach (var row in Rows("tables/Settings.xml"))
        {
            var code = Number(row, "Code");
            if (Open($"maps/{code}.xml") is not { } map || archive.GetEntry($"land/{Path.GetFileNameWithoutExtension((string?)row.Attribute("ResName"))}.txt") is not { } drawing)
                continue;
            atlas.Lands.Add(code, new Land(code, Parts(drawing, '\n'))
            {
                CanRide = Number(row, "IsRide") == 1,
                Level = map.Element("Limits") is { } limits ? Number(limits, "MinLevel") : 0,
                Villagers = [.. map.Descendants("NPC").Select(static npc => new Villager(Number(npc, "Code"), PlaceOf(npc), Number(npc, "Dir")))],
                Spawns = [.. map.Descendants("Monster").Select(static spawn => new Spawn(Number(spawn, "Code"), PlaceOf(spawn), Number(spawn, "Num"), Number(spawn, "Radius")) { Rest = Number(spawn, "Rest") is > 0 and var rest ? TimeSpan.FromSeconds(rest) : null, IsForQuest = Number(spawn, "ForQuest") == 1 })],
                Curtains = [.. map.Descendants("Item").Select(static curtain => Numbers(Text(curtain, "ZuDang").Replace('_', ','))).Select(static ends => new Curtain(new Place(ends[0], ends[1]), new Place(ends[2], ends[3])))],
                Gates = map.Descendants("Teleport").ToDictionary(static gate => Number(gate, "Key"), gate =>
                    new Gate(PlaceOf(gate), Number(gate, "Radius"), Number(gate, "To"), new Place(Number(gate, "ToX"), Number(gate, "ToY")), Number(gate, "ToDirection"), deeds.GetValueOrDefault((code, Number(gate, "Key"))))),
            });
        }
        if (archive.GetEntry("tables/filterwords.txt") is { } words)
            atlas.ForbiddenWords = Parts(words, '；');
        // Who falls wakes where the way from the first land arrives.
        foreach (var land in atlas.Lands.Values)
            land.Awakening = atlas.Lands.OrderBy(static other => other.Key).SelectMany(static other => other.Value.Gates.Values)
                .FirstOrDefault(gate => gate.To == land.Code)?.Arrival ?? new Place(3250, 1450);
        return atlas;

        XElement? Open(string name)
        {
            if (archive.GetEntry(name) is not { } entry)
                return null;
            using var stream = entry.Open();
            return XElement.Load(stream);
        }

        static string[] Parts(ZipArchiveEntry text, char end)
        {
            using var reader = new StreamReader(text.Open());
            return reader.ReadToEnd().Split(end, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        }

        IEnumerable<XElement> Rows(string name)
        {
            foreach (var row in Open(name)?.Elements() ?? [])
            {
                begin(name, row);
                yield return row;
            }
        }

        string Parameter(string name) => Rows("tables/SystemParams.xml").Where(row => Text(row, "Name") == name).Select(static row => Text(row, "Value")).FirstOrDefault("");
    }

    private static Goal GoalOf(XElement row, int number) => row.Attribute($"TargetNPC{number}") == null && row.Attribute($"TargetPos{number}") == null
        ? default
        : new Goal(Number(row, $"TargetType{number}"), Number(row, $"TargetNPC{number}"), Math.Max(1, Number(row, $"TargetNum{number}")), Number(row, $"TargetMapCode{number}"),
            Text(row, $"TargetPos{number}").Split(',') is [var x, var y] ? new Place(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)) : default,
            Number(row, $"TargetFrom{number}") is > 0 and var from ? from : TaskData.FoundFrom);

    private static int[] Numbers(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    /// <summary>Reads "value,weight|value,weight".</summary>
    private static (int, int)[] Pairs(string list) => Array.ConvertAll(list.Split('|', StringSplitOptions.RemoveEmptyEntries), static part => Numbers(part) is [var value, var weight] ? (value, weight) : default);

    private static Place PlaceOf(XElement element) => new(Number(element, "X"), Number(element, "Y"));

    /// <summary>An empty cell counts as one that is left out, as it does for clients.</summary>
    private static int Number(XElement element, string name) => Text(element, name) is { Length: > 0 } cell ? int.Parse(cell, CultureInfo.InvariantCulture) : 0;

    /// <summary>A number in a column of text, which may be empty.</summary>
    private static int NumberIn(XElement element, string name) => int.TryParse(Text(element, name), CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static string Text(XElement element, string name) => (string?)element.Attribute(name) ?? "";

    private static TimeSpan Time(XElement element, string name) => TimeSpan.FromMilliseconds(Number(element, name));
}

/// <summary>A point of a map in centimetres from its south-west corner.</summary>
internal readonly record struct Place(int X, int Y)
{
    public (int X, int Y) Cell => (X / Land.CellSize, Y / Land.CellSize);

    public static Place Middle(int cellX, int cellY) => new(cellX * Land.CellSize + Land.CellSize / 2, cellY * Land.CellSize + Land.CellSize / 2);

    public double To(Place other)
    {
        var (x, y) = ((double)other.X - X, (double)other.Y - Y);
        return Math.Sqrt(x * x + y * y);
    }

    /// <summary>How near the straight way from one place to another comes.</summary>
    public double ToLine(Place from, Place to)
    {
        var (x, y) = ((double)to.X - from.X, (double)to.Y - from.Y);
        var part = from == to ? 0 : Math.Clamp(((X - from.X) * x + (Y - from.Y) * y) / (x * x + y * y), 0, 1);
        return To(new Place(from.X + (int)(x * part), from.Y + (int)(y * part)));
    }

    /// <summary>How far one stands behind the other on the picture: all players look to the north-east.</summary>
    public double Depth(Place other) => Math.Abs((double)other.X - X + other.Y - Y) / Math.Sqrt(2);

    /// <summary>Another place, or as far on the way there as one reaches.</summary>
    public Place Towards(Place other, double reach)
    {
        var (far, x, y) = (To(other), (double)other.X - X, (double)other.Y - Y);
        return far <= reach ? other : new Place(X + (int)(x * reach / far), Y + (int)(y * reach / far));
    }

    /// <summary>0 to 7, clockwise from the north.</summary>
    public int DirectionTo(Place other) => (int)Math.Round(Angle(other) / 45 + 8) % 8;

    /// <summary>Degrees between the ways to two places.</summary>
    public double AngleBetween(Place one, Place other) => Math.Abs(Math.IEEERemainder(Angle(one) - Angle(other), 360));

    private double Angle(Place other) => Math.Atan2(other.X - X, other.Y - Y) * 180 / Math.PI;
}

/// <summary>A kind of monster.</summary>
internal sealed record Kind(int ID, MonsterTypes Type, int Level, int MaxLife)
{
    /// <summary>Between its snout and whom it strikes, and how much farther it can strike.</summary>
    private const int Gap = 130, Arm = 100;

    public Strength Strength { get; init; }

    public int Experience { get; init; }

    /// <summary>From how far it notices a role; 0 when it waits until it is struck.</summary>
    public int Sight { get; init; }

    /// <summary>It enters with a film.</summary>
    public bool HasFilm { get; init; }

    public Fall[] Falls { get; init; } = [];

    /// <summary>How its body looks that stays, 0 for none, and what is found there.</summary>
    public int Body { get; init; }

    public Fall[] Finds { get; init; } = [];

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

internal sealed record Villager(int ID, Place At, int Direction)
{
    public NPCRole ToSend(int map) => new() { NpcID = ID, PosX = At.X, PosY = At.Y, MapCode = map, Dir = Direction };
}

/// <summary>So many monsters of a kind around a place.</summary>
internal sealed record Spawn(int Kind, Place At, int Count, int Radius)
{
    /// <summary>Until the next one comes, where it is another time than that of its kind.</summary>
    public TimeSpan? Rest { get; init; }

    /// <summary>Only whoever is to gather it sees it.</summary>
    public bool IsForQuest { get; init; }
}

/// <param name="After">The quest of the story that opens it, 0 for none.</param>
internal sealed record Gate(Place At, int Radius, int To, Place Arrival, int Direction, int After)
{
    public bool IsOpenTo(Hero hero) => hero.Data.CompletedMainTaskID >= After;

    /// <summary>Its ring of light. Clients let it take only who steps farther in.</summary>
    public bool Covers((int X, int Y) cell) => Math.Max(Math.Abs(cell.X - At.Cell.X), Math.Abs(cell.Y - At.Cell.Y)) < Radius / Land.CellSize;
}
