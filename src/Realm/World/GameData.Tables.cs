using System.Globalization;
using System.Xml.Linq;
using static Dawnmere.Realms.World.WorldFileReader;

namespace Dawnmere.Realms.World;

internal sealed partial class GameData
{
    /// <summary>The kind of condition of a gate that a quest opens.</summary>
    private const int AfterQuest = 1;

    /// <summary>An empty one without a file: roles can be made then, but there is nowhere to go.</summary>
    /// <exception cref="IOException">It names the row that makes no sense.</exception>
    public static GameData Read(string? file)
    {
        var atlas = new GameData();
        if (file == null) return atlas;
        using var tables = new WorldFileReader(file);
        try
        {
            foreach (var read in (Action<WorldFileReader>[])
                [atlas.ReadKinds, atlas.ReadSkills, atlas.ReadThings, atlas.ReadStars, atlas.ReadQuests, atlas.ReadVillagers, atlas.ReadShops,
                atlas.ReadOccasions, atlas.ReadPresents, atlas.ReadDungeons, atlas.ReadGrowth, atlas.ReadFunctions, atlas.ReadLands]) read(tables);
            return atlas;
        }
        catch (Exception error) when (tables.Last is var (table, row) && error is not IOException)
        {
            throw new IOException($"{table}: {row.Name} {row.FirstAttribute}: {error.Message}", error);
        }
    }

    private void ReadKinds(WorldFileReader tables)
    {
        var star = Numbers(tables.Parameter("BossFilm")).FirstOrDefault();
        var remains = tables.Rows("tables/Boss_YiLuo.xml")
            .ToDictionary(static row => Number(row, "BOSSid"), static row => (Looks: Number(row, "HotExtended"), Finds: DropTableEntry.Read(Text(row, "Goods_Show"))));
        foreach (var row in tables.Rows("tables/Monsters.xml"))
            Kinds.Add(Number(row, "ID"), new MonsterDefinition(Number(row, "ID"), (MonsterTypes)Number(row, "MonsterType"), Number(row, "Level"), Math.Max(1, Number(row, "MaxLife")))
            {
                Strength = new CombatStats(new ValueRange(Number(row, "MinAttackPercent"), Number(row, "MaxAttackPercent")),
                    new ValueRange(Number(row, "DefensePercent"), Number(row, "DefensePercent"))),
                Experience = Number(row, "Experience"),
                HasFilm = Number(row, "ID") == star,
                Sight = Number(row, "SeedRange") * MapData.CellSize,
                Tricks = [.. Numbers(Text(row, "SkillIDs")).Where(static trick => trick > 0)],
                Size = (int)(Text(row, "CollideSize").Split(',') is [_, _, var length] ? double.Parse(length, CultureInfo.InvariantCulture) * MapData.CellSize : 0),
                Falls = DropTableEntry.Read(Text(row, "FallAward")),
                Body = remains.TryGetValue(Number(row, "ID"), out var body) ? body.Looks : 0,
                Finds = body.Finds ?? [],
            });
    }

    private void ReadSkills(WorldFileReader tables)
    {
        var charges = Numbers(tables.Parameter("WeiYiSkill"));
        foreach (var row in tables.Rows("tables/Magics.xml"))
            Skills.Add(Number(row, "ID"), new Skill(Number(row, "ID"), Number(row, "SkillType"), Number(row, "AttackDistance"), Time(row, "CDTime"),
                Time(row, "PubCDTime"), Number(row, "BaseMagic"), Time(row, "DamageDelay"), Number(row, "TargetPos") == 1, Math.Max(1, Number(row, "MaxNum")))
                .With(Text(row, "ScanType"), Text(row, "MagicScripts")) with
            { IsCharge = charges.Contains(Number(row, "ID")) });
        foreach (var row in tables.Rows("tables/MagicsLevel.xml"))
            Lessons.Add(Number(row, "SkillID"), new SkillRank(Number(row, "SkillID"), Number(row, "SkillType"), Number(row, "Level"), Number(row, "ToOcuupation"),
                Numbers(Text(row, "XinFaLevel")).LastOrDefault(), Number(row, "NeedJinBi")));
    }

    private void ReadThings(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/Goods.xml"))
            Things.Add(Number(row, "ID"), new ItemDefinition(Number(row, "ID"), Number(row, "Categoriy"))
            {
                PileSize = Math.Max(1, Number(row, "GridNum")),
                Level = Number(row, "ToLevel"),
                Grade = Number(row, "GoodsQuality"),
                Occupation = Number(row, "ToOccupation"),
                Sex = Number(row, "ToSex"),
                Price = Number(row, "PriceOne"),
                CanBeSold = Number(row, "SaleStatus") == 1,
                Attributes = Array.ConvertAll(Text(row, "EquipProps").Split(',', StringSplitOptions.RemoveEmptyEntries),
                    static value => double.Parse(value, CultureInfo.InvariantCulture)),
                Effects = [.. Effect.Read(Text(row, "ExecMagic"))],
                CoolDown = TimeSpan.FromSeconds(Number(row, "CDTime")),
            });
        foreach (var row in tables.Rows("tables/TaoZhuang.xml"))
            foreach (var step in Text(row, "TaoZhuangProps").Split('|'))
                if (Numbers(step) is [var pieces, var attribute, var value])
                    Sets.Add(new GearSet(Number(row, "ID"), Number(row, "Effect"), pieces, attribute, value));
    }

    private void ReadStars(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/StarRand.xml"))
            Stars.Counts.Add(Number(row, "ID"), Pairs(Text(row, "Star")));
        foreach (var row in tables.Rows("tables/StarProperty.xml"))
            Stars.Choices.Add(Number(row, "StarNum"), Pairs(Text(row, "Max")));
        foreach (var row in tables.Rows("tables/ExcellencePorpID.xml"))
            Stars.Attributes.Add(Number(row, "ID"), new ExAttrData { AttrID = Number(row, "PorpID"), AttrValue = (double)row.Attribute("Value")! });
    }

    private void ReadQuests(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/SystemTasks.xml"))
            Quests.Add(Number(row, "ID"), new Quest(Number(row, "ID"), Number(row, "TaskClass"), Number(row, "PrevTask"), Number(row, "MinLevel"),
                Number(row, "SourceNPC"), Number(row, "DestNPC"), GoalOf(row, 1), GoalOf(row, 2))
            {
                Experience = Number(row, "Experienceaward"),
                Coins = Number(row, "Moneyaward"),
                Goods = ItemStack.Read(Text(row, "Taskaward")),
            });
        foreach (var row in tables.Rows("tables/TaskZhangJie.xml"))
            Chapters.Add(Number(row, "EndTaskID"), Number(row, "ID"));
    }

    private void ReadVillagers(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/npcs.xml"))
        {
            Trades.Add(Number(row, "ID"), new NpcService(NumberIn(row, "SaleID"), NumberIn(row, "FunID")));
            if (Text(row, "SName") is { Length: > 0 } name) VillagerNames.Add(name);
        }
        VillagerNames.UnionWith(tables.Rows("tables/Language.xml").Where(row => VillagerNames.Contains(Text(row, "ChineseText")))
            .Select(static row => Text(row, "OtherLangText")).ToList());
        ForbiddenWords = tables.Parts("tables/filterwords.txt", '；');
    }

    private void ReadShops(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("ShangCheng/NewMall.xml"))
            Offers.Add(Number(row, "ID"), new ShopItem(Number(row, "ID"), Number(row, "TabID"), ItemStack.Read(Text(row, "GoodsID"))[0], Number(row, "Price")));
        foreach (var row in tables.Rows("tables/GoodsMergeItems.xml"))
            Recipes.Add(Number(row, "ID"), new Recipe(Number(row, "ID"), new ItemStack(Number(row, "NewGoodsID"), 1, 1), ItemStack.Read(Text(row, "OrigGoodsIDs")), Number(row, "Money"),
                Numbers(Text(row, "Level")).LastOrDefault()));
        foreach (var row in tables.Rows("tables/GoodsMergeItems2.xml"))
            Recipes.Add(Number(row, "ID"), new Recipe(Number(row, "ID"), new ItemStack(Numbers(Text(row, "NewGoodsID"))[0], 1, 1),
                ItemStack.Read(Text(row, "GoodsMain")), Numbers(Text(row, "Money"))[1],
                Numbers(Text(row, "Level").Split('|')[0])[1], Numbers(Text(row, "GoodsBasic"))[0]));
        Prizes.AddRange(tables.Rows("tables/ChouJiang.xml").Select(static row => new Prize(new ItemStack(Number(row, "GoodsID"), Number(row, "Count"), 1), Number(row, "Chance"))));
        PriceOfTurn = Numbers(tables.Parameter("ChouJiangMoney")).FirstOrDefault();
    }

    private void ReadOccasions(WorldFileReader tables)
    {
        if (tables.Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "Activities") is { } span)
            FestiveSpan = ((DateTime)span.Attribute("FromDate")!, (DateTime)span.Attribute("ToDate")!);
        // Of all that a festival multiplies, the realm knows what foes teach.
        if (tables.Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "JieRiDuoBei" && Number(row, "TypeID") == 1) is { } festival
            && Number(festival, "Effective") == 1)
            (FestiveDays, FestiveTimes) = (Numbers(Text(festival, "Days")), Number(festival, "Multiplying"));
        if (tables.Rows("tables/MoBaiChengZhu.xml").FirstOrDefault() is { } hours && Numbers(Text(hours, "CP")) is [var x, var y]
            && Numbers(Text(hours, "xy")) is [var reachX, var reachY])
        {
            var times = Array.ConvertAll(Text(hours, "EventTime").Split('-'), static time => TimeSpan.Parse(time, CultureInfo.InvariantCulture));
            Evening = new EveningEventTimes(Number(hours, "MapID"), (x, y), (reachX, reachY), times[0], times[1]);
        }
    }

    private void ReadPresents(WorldFileReader tables)
    {
        Read("QianDaoGift", RewardTrigger.Day, "Day", "Day", "GoodsOne");
        Read("UpLevelGift", RewardTrigger.Level, "ID", "ToLevel", "GoodsIDs");
        Read("ZhanLiGift", RewardTrigger.Strength, "ID", "NeedZhanLi", "GoodsIDs");
        Read("OBLoginNumGift", RewardTrigger.Days, "ID", "LoginTime", "ShowGoods");
        Read("NewHuoDongLoginNumGift", RewardTrigger.Visits, "ID", "TimeOl", "GoodsID1", "GoodsID2");

        void Read(string table, RewardTrigger occasion, string id, string needs, params string[] goods) => Presents.AddRange(tables.Rows($"Gifts/{table}.xml")
            .Select(row => new Reward(occasion, Number(row, id), Number(row, needs), [.. goods.SelectMany(column => ItemStack.Read(Text(row, column)))])));
    }

    private void ReadDungeons(WorldFileReader tables)
    {
        var awards = tables.Rows("tables/FuBenMap.xml").ToDictionary(static row => Number(row, "CopyID"), static row => (
            First: new Award(Number(row, "FirstGold"), Number(row, "FirstExp"), ItemStack.Read(Text(row, "FirstGoodsID"))),
            Later: new Award(Number(row, "Moneyaward"), Number(row, "Experienceaward"), ItemStack.Read(Text(row, "GoodsIDs")))));
        var grades = tables.Rows("tables/FuBenPingFen.xml").ToLookup(static row => Number(row, "ID"), static row => (Number(row, "MinFen"), (double)row.Attribute("JinBiXiShu")!));
        foreach (var row in tables.Rows("tables/FuBen.xml"))
        {
            var dungeon = new Dungeon(Number(row, "ID"), Number(row, "MapCode"), Number(row, "MinLevel"), Number(row, "EnterNumber"),
                Number(row, "BossID"), TimeSpan.FromMinutes(Number(row, "MaxTime")));
            Dungeons.Add(dungeon.ID, !awards.TryGetValue(dungeon.ID, out var award) ? dungeon : dungeon with
            {
                First = award.First,
                Grades = [.. grades[dungeon.ID].OrderByDescending(static grade => grade.Item1)],
                Later = award.Later,
            });
        }
    }

    private void ReadGrowth(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/LevelUp.xml"))
            Levels.Add(Number(row, "Level"), Number(row, "Value"));
        foreach (var row in tables.Rows("tables/ShengWangXunZhang.xml"))
        {
            // A step adds what stands behind its kind; behind the stroke is its price.
            var parts = Text(row, "QiangHua").Split('|');
            var price = Numbers(parts[1]);
            Medals.All.Add(new Medal(Number(row, "ID"), [Number(row, "LifeV"), Number(row, "AddAttack"), Number(row, "AddDefense"), Number(row, "HitV")],
                Numbers(parts[0])[1..], price[0], price[1]));
        }
        Medals.Together.AddRange(tables.Rows("tables/ShengWangSpecialAttribute.xml")
            .Select(static row => ((double)row.Attribute("ZhiMingYiJi")!, (double)row.Attribute("DiKangZhiMingYiJi")!)));
    }

    private void ReadFunctions(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/SystemOpen.xml"))
            Functions.TryAdd((Function)Number(row, "UIID"), Numbers(Text(row, "TimeParameters")).LastOrDefault());
        if (tables.Rows("tables/SettingsSon.xml").FirstOrDefault(static row => row.Name == "Alive") is { } revival)
            Revival = (Number(revival, "GoodsID"), Number(revival, "MaxLevel"));
        if (tables.Rows("tables/RedPacket.xml").FirstOrDefault() is { } rules && Numbers(Text(rules, "RedPacketsLimit")) is [var fewest, var most, var least, var all])
            Envelopes = new EnvelopeRules(fewest, most, least, all, TimeSpan.FromSeconds(Number(rules, "RedPacketsTime")));
    }

    private void ReadLands(WorldFileReader tables)
    {
        var deeds = tables.Rows("QiYuInFo/ChuanSongMen.xml").Where(static row => Number(row, "Type") == AfterQuest)
            .ToDictionary(static row => (Number(row, "MapID"), Number(row, "Key")), static row => Number(row, "TiaoJian"));
        foreach (var row in tables.Rows("tables/Settings.xml"))
        {
            var code = Number(row, "Code");
            if (tables.Open($"maps/{code}.xml") is not { } map
                || tables.Parts($"land/{Path.GetFileNameWithoutExtension((string?)row.Attribute("ResName"))}.txt", '\n') is not { Length: > 0 } drawing)
                continue;
            Lands.Add(code, new MapData(code, drawing)
            {
                CanRide = Number(row, "IsRide") == 1,
                Level = map.Element("Limits") is { } limits ? Number(limits, "MinLevel") : 0,
                Villagers = [.. map.Descendants("NPC").Select(static npc => new Npc(Number(npc, "Code"), PlaceOf(npc), Number(npc, "Dir")))],
                Spawns = [.. map.Descendants("Monster").Select(SpawnOf)],
                Curtains = [.. map.Descendants("Item").Select(static curtain => Numbers(Text(curtain, "ZuDang").Replace('_', ',')))
                    .Select(static ends => new BossBarrier(new Position(ends[0], ends[1]), new Position(ends[2], ends[3])))],
                Gates = map.Descendants("Teleport").ToDictionary(static gate => Number(gate, "Key"), gate =>
                    new Gate(PlaceOf(gate), Number(gate, "Radius"), Number(gate, "To"), new Position(Number(gate, "ToX"), Number(gate, "ToY")),
                        Number(gate, "ToDirection"), deeds.GetValueOrDefault((code, Number(gate, "Key"))))),
            });
        }
        // Who falls wakes where the way from the first land arrives.
        foreach (var land in Lands.Values)
            land.Awakening = Lands.OrderBy(static other => other.Key).SelectMany(static other => other.Value.Gates.Values)
                .FirstOrDefault(gate => gate.To == land.Code)?.Arrival ?? new Position(3250, 1450);
    }

    private static Goal GoalOf(XElement row, int number) => row.Attribute($"TargetNPC{number}") == null && row.Attribute($"TargetPos{number}") == null
        ? default
        : new Goal(Number(row, $"TargetType{number}"), Number(row, $"TargetNPC{number}"), Math.Max(1, Number(row, $"TargetNum{number}")), Number(row, $"TargetMapCode{number}"),
            Text(row, $"TargetPos{number}").Split(',') is [var x, var y]
                ? new Position(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)) : default,
            Number(row, $"TargetFrom{number}") is > 0 and var from ? from : TaskData.FoundFrom);

    private static Spawn SpawnOf(XElement camp) => new(Number(camp, "Code"), PlaceOf(camp), Number(camp, "Num"), Number(camp, "Radius"))
    {
        Rest = Number(camp, "Rest") is > 0 and var rest ? TimeSpan.FromSeconds(rest) : null,
        IsForQuest = Number(camp, "ForQuest") == 1,
    };

    private static Position PlaceOf(XElement element) => new(Number(element, "X"), Number(element, "Y"));
}
