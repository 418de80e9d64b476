using System.Globalization;
using System.Xml.Linq;
using static Dawnmere.Realms.World.WorldFileReader;

namespace Dawnmere.Realms.World;

internal sealed partial class GameData
{
    /// <summary>The value of the column "Type" for gates that a quest opens.</summary>
    private const int QuestCondition = 1;

    /// <summary>Reads the world file. Without a file the data is empty: players can create heroes, but not enter a map.</summary>
    /// <exception cref="IOException">A row is invalid; the message names it.</exception>
    public static GameData Load(string? file)
    {
        var gameData = new GameData();
        if (file == null) return gameData;
        using var tables = new WorldFileReader(file);
        try
        {
            foreach (var read in (Action<WorldFileReader>[])
                [gameData.ReadMonsters, gameData.ReadSkills, gameData.ReadItems, gameData.ReadGearAffixes, gameData.ReadQuests,
                    gameData.ReadNpcs, gameData.ReadShops,
                gameData.ReadEvents, gameData.ReadRewards, gameData.ReadDungeons, gameData.ReadLevelsAndMedals, gameData.ReadFeatures,
                    gameData.ReadMaps]) read(tables);
            return gameData;
        }
        catch (Exception error) when (tables.CurrentRow is var (table, row) && error is not IOException)
        {
            throw new IOException($"{table}: {row.Name} {row.FirstAttribute}: {error.Message}", error);
        }
    }

    private void ReadMonsters(WorldFileReader tables)
    {
        var star = Numbers(tables.Parameter("BossFilm")).FirstOrDefault();
        var remains = tables.Rows("tables/Boss_YiLuo.xml")
            .ToDictionary(static row => Number(row, "BOSSid"),
                static row => (Looks: Number(row, "HotExtended"), Finds: DropTableEntry.Parse(Text(row, "Goods_Show"))));
        foreach (var row in tables.Rows("tables/Monsters.xml"))
            Monsters.Add(Number(row, "ID"),
                new MonsterDefinition(Number(row, "ID"), (MonsterTypes)Number(row, "MonsterType"), Number(row, "Level"),
                    Math.Max(1, Number(row, "MaxLife")))
            {
                Stats = new CombatStats(new ValueRange(Number(row, "MinAttackPercent"), Number(row, "MaxAttackPercent")),
                    new ValueRange(Number(row, "DefensePercent"), Number(row, "DefensePercent"))),
                Experience = Number(row, "Experience"),
                HasCutscene = Number(row, "ID") == star,
                AggroRadius = Number(row, "SeedRange") * MapData.CellSize,
                AbilityIDs = [.. Numbers(Text(row, "SkillIDs")).Where(static id => id > 0)],
                Length = (int)(Text(row, "CollideSize").Split(',') is [_, _, var length]
                    ? double.Parse(length, CultureInfo.InvariantCulture) * MapData.CellSize : 0),
                Drops = DropTableEntry.Parse(Text(row, "FallAward")),
                CorpseLook = remains.TryGetValue(Number(row, "ID"), out var body) ? body.Looks : 0,
                CorpseDrops = body.Finds ?? [],
            });
    }

    private void ReadSkills(WorldFileReader tables)
    {
        var charges = Numbers(tables.Parameter("WeiYiSkill"));
        foreach (var row in tables.Rows("tables/Magics.xml"))
            Skills.Add(Number(row, "ID"),
                new Skill(Number(row, "ID"), Number(row, "SkillType"), Number(row, "AttackDistance"), Time(row, "CDTime"),
                Time(row, "PubCDTime"), Number(row, "BaseMagic"), Time(row, "DamageDelay"), Number(row, "TargetPos") == 1,
                    Math.Max(1, Number(row, "MaxNum")))
                .WithScript(Text(row, "ScanType"), Text(row, "MagicScripts")) with
            { IsCharge = charges.Contains(Number(row, "ID")) });
        foreach (var row in tables.Rows("tables/MagicsLevel.xml"))
            SkillRanks.Add(Number(row, "SkillID"),
                new SkillRank(Number(row, "SkillID"), Number(row, "SkillType"), Number(row, "Level"), Number(row, "ToOcuupation"),
                Numbers(Text(row, "XinFaLevel")).LastOrDefault(), Number(row, "NeedJinBi")));
    }

    private void ReadItems(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/Goods.xml"))
            Items.Add(Number(row, "ID"), new ItemDefinition(Number(row, "ID"), Number(row, "Categoriy"))
            {
                StackSize = Math.Max(1, Number(row, "GridNum")),
                RequiredLevel = Number(row, "ToLevel"),
                Quality = Number(row, "GoodsQuality"),
                Occupation = Number(row, "ToOccupation"),
                Sex = Number(row, "ToSex"),
                Price = Number(row, "PriceOne"),
                CanBeSold = Number(row, "SaleStatus") == 1,
                Attributes = Array.ConvertAll(Text(row, "EquipProps").Split(',', StringSplitOptions.RemoveEmptyEntries),
                    static value => double.Parse(value, CultureInfo.InvariantCulture)),
                Effects = [.. Effect.Parse(Text(row, "ExecMagic"))],
                Cooldown = TimeSpan.FromSeconds(Number(row, "CDTime")),
            });
        foreach (var row in tables.Rows("tables/TaoZhuang.xml"))
            foreach (var step in Text(row, "TaoZhuangProps").Split('|'))
                if (Numbers(step) is [var pieces, var attribute, var value])
                    GearSets.Add(new GearSet(Number(row, "ID"), Number(row, "Effect"), pieces, attribute, value));
    }

    private void ReadGearAffixes(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/StarRand.xml"))
            GearAffixes.Counts.Add(Number(row, "ID"), Pairs(Text(row, "Star")));
        foreach (var row in tables.Rows("tables/StarProperty.xml"))
            GearAffixes.Choices.Add(Number(row, "StarNum"), Pairs(Text(row, "Max")));
        foreach (var row in tables.Rows("tables/ExcellencePorpID.xml"))
            GearAffixes.Attributes.Add(Number(row, "ID"),
                new ExAttrData { AttrID = Number(row, "PorpID"), AttrValue = (double)row.Attribute("Value")! });
    }

    private void ReadQuests(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/SystemTasks.xml"))
            Quests.Add(Number(row, "ID"),
                new Quest(Number(row, "ID"), Number(row, "TaskClass"), Number(row, "PrevTask"), Number(row, "MinLevel"),
                Number(row, "SourceNPC"), Number(row, "DestNPC"), ParseGoal(row, 1), ParseGoal(row, 2))
            {
                Experience = Number(row, "Experienceaward"),
                Coins = Number(row, "Moneyaward"),
                Goods = ItemStack.Parse(Text(row, "Taskaward")),
            });
        foreach (var row in tables.Rows("tables/TaskZhangJie.xml"))
            Chapters.Add(Number(row, "EndTaskID"), Number(row, "ID"));
    }

    private void ReadNpcs(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/npcs.xml"))
        {
            NpcServices.Add(Number(row, "ID"), new NpcService(NumberOrZero(row, "SaleID"), NumberOrZero(row, "FunID")));
            if (Text(row, "SName") is { Length: > 0 } name) NpcNames.Add(name);
        }
        NpcNames.UnionWith(tables.Rows("tables/Language.xml").Where(row => NpcNames.Contains(Text(row, "ChineseText")))
            .Select(static row => Text(row, "OtherLangText")).ToList());
        ForbiddenWords = tables.SplitText("tables/filterwords.txt", '；');
    }

    private void ReadShops(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("ShangCheng/NewMall.xml"))
            ShopItems.Add(Number(row, "ID"),
                new ShopItem(Number(row, "ID"), Number(row, "TabID"), ItemStack.Parse(Text(row, "GoodsID"))[0], Number(row, "Price")));
        foreach (var row in tables.Rows("tables/GoodsMergeItems.xml"))
            Recipes.Add(Number(row, "ID"),
                new Recipe(Number(row, "ID"), new ItemStack(Number(row, "NewGoodsID"), 1, 1), ItemStack.Parse(Text(row, "OrigGoodsIDs")),
                    Number(row, "Money"),
                Numbers(Text(row, "Level")).LastOrDefault()));
        foreach (var row in tables.Rows("tables/GoodsMergeItems2.xml"))
            Recipes.Add(Number(row, "ID"), new Recipe(Number(row, "ID"), new ItemStack(Numbers(Text(row, "NewGoodsID"))[0], 1, 1),
                ItemStack.Parse(Text(row, "GoodsMain")), Numbers(Text(row, "Money"))[1],
                Numbers(Text(row, "Level").Split('|')[0])[1], Numbers(Text(row, "GoodsBasic"))[0]));
        Prizes.AddRange(tables.Rows("tables/ChouJiang.xml")
            .Select(static row => new Prize(new ItemStack(Number(row, "GoodsID"), Number(row, "Count"), 1), Number(row, "Chance"))));
        WheelPrice = Numbers(tables.Parameter("ChouJiangMoney")).FirstOrDefault();
    }

    private void ReadEvents(WorldFileReader tables)
    {
        if (tables.Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "Activities") is { } span)
            BonusDates = ((DateTime)span.Attribute("FromDate")!, (DateTime)span.Attribute("ToDate")!);
        // Only the multiplier for kill experience (type 1) is supported.
        if (tables.Rows("JieRiGifts/JieRiDuoBei.xml")
            .FirstOrDefault(static row => row.Name == "JieRiDuoBei" && Number(row, "TypeID") == 1) is { } festival
            && Number(festival, "Effective") == 1)
            (BonusDays, BonusMultiplier) = (Numbers(Text(festival, "Days")), Number(festival, "Multiplying"));
        if (tables.Rows("tables/MoBaiChengZhu.xml").FirstOrDefault() is { } hours && Numbers(Text(hours, "CP")) is [var x, var y]
            && Numbers(Text(hours, "xy")) is [var reachX, var reachY])
        {
            var times = Array.ConvertAll(Text(hours, "EventTime").Split('-'),
                static time => TimeSpan.Parse(time, CultureInfo.InvariantCulture));
            EveningEvent = new EveningEventTimes(Number(hours, "MapID"), (x, y), (reachX, reachY), times[0], times[1]);
        }
    }

    private void ReadRewards(WorldFileReader tables)
    {
        Load("QianDaoGift", RewardTrigger.SignIn, "Day", "Day", "GoodsOne");
        Load("UpLevelGift", RewardTrigger.Level, "ID", "ToLevel", "GoodsIDs");
        Load("ZhanLiGift", RewardTrigger.CombatPower, "ID", "NeedZhanLi", "GoodsIDs");
        Load("OBLoginNumGift", RewardTrigger.SignInCount, "ID", "LoginTime", "ShowGoods");
        Load("NewHuoDongLoginNumGift", RewardTrigger.LoginDays, "ID", "TimeOl", "GoodsID1", "GoodsID2");

        void Load(string table, RewardTrigger trigger, string id, string needs, params string[] goods) =>
            Rewards.AddRange(tables.Rows($"Gifts/{table}.xml")
            .Select(row => new Reward(trigger, Number(row, id), Number(row, needs),
                [.. goods.SelectMany(column => ItemStack.Parse(Text(row, column)))])));
    }

    private void ReadDungeons(WorldFileReader tables)
    {
        var awards = tables.Rows("tables/FuBenMap.xml").ToDictionary(static row => Number(row, "CopyID"), static row => (
            First: new Award(Number(row, "FirstGold"), Number(row, "FirstExp"), ItemStack.Parse(Text(row, "FirstGoodsID"))),
            Later: new Award(Number(row, "Moneyaward"), Number(row, "Experienceaward"), ItemStack.Parse(Text(row, "GoodsIDs")))));
        var grades = tables.Rows("tables/FuBenPingFen.xml").ToLookup(static row => Number(row, "ID"),
            static row => (Number(row, "MinFen"), (double)row.Attribute("JinBiXiShu")!));
        foreach (var row in tables.Rows("tables/FuBen.xml"))
        {
            var dungeon = new Dungeon(Number(row, "ID"), Number(row, "MapCode"), Number(row, "MinLevel"), Number(row, "EnterNumber"),
                Number(row, "BossID"), TimeSpan.FromMinutes(Number(row, "MaxTime")));
            Dungeons.Add(dungeon.ID, !awards.TryGetValue(dungeon.ID, out var award) ? dungeon : dungeon with
            {
                FirstAward = award.First,
                CoinGrades = [.. grades[dungeon.ID].OrderByDescending(static grade => grade.Item1)],
                RepeatAward = award.Later,
            });
        }
    }

    private void ReadLevelsAndMedals(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/LevelUp.xml"))
            LevelExperience.Add(Number(row, "Level"), Number(row, "Value"));
        foreach (var row in tables.Rows("tables/ShengWangXunZhang.xml"))
        {
            // "type,life,attack,defence,hit|renown,diamonds" for one step.
            var parts = Text(row, "QiangHua").Split('|');
            var price = Numbers(parts[1]);
            Medals.All.Add(new Medal(Number(row, "ID"),
                [Number(row, "LifeV"), Number(row, "AddAttack"), Number(row, "AddDefense"), Number(row, "HitV")],
                Numbers(parts[0])[1..], price[0], price[1]));
        }
        Medals.FullMedalCritical.AddRange(tables.Rows("tables/ShengWangSpecialAttribute.xml")
            .Select(static row => ((double)row.Attribute("ZhiMingYiJi")!, (double)row.Attribute("DiKangZhiMingYiJi")!)));
    }

    private void ReadFeatures(WorldFileReader tables)
    {
        foreach (var row in tables.Rows("tables/SystemOpen.xml"))
            FeatureLevels.TryAdd((Feature)Number(row, "UIID"), Numbers(Text(row, "TimeParameters")).LastOrDefault());
        if (tables.Rows("tables/SettingsSon.xml").FirstOrDefault(static row => row.Name == "Alive") is { } revival)
            ReviveCost = (Number(revival, "GoodsID"), Number(revival, "MaxLevel"));
        if (tables.Rows("tables/RedPacket.xml").FirstOrDefault() is { } rules
            && Numbers(Text(rules, "RedPacketsLimit")) is [var minCount, var maxCount, var minEach, var maxDiamonds])
            EnvelopeRules = new EnvelopeRules(minCount, maxCount, minEach, maxDiamonds,
                TimeSpan.FromSeconds(Number(rules, "RedPacketsTime")));
    }

    private void ReadMaps(WorldFileReader tables)
    {
        var gateQuests = tables.Rows("QiYuInFo/ChuanSongMen.xml").Where(static row => Number(row, "Type") == QuestCondition)
            .ToDictionary(static row => (Number(row, "MapID"), Number(row, "Key")), static row => Number(row, "TiaoJian"));
        foreach (var row in tables.Rows("tables/Settings.xml"))
        {
            var code = Number(row, "Code");
            if (tables.Open($"maps/{code}.xml") is not { } map
                || tables.SplitText($"land/{Path.GetFileNameWithoutExtension((string?)row.Attribute("ResName"))}.txt",
                '\n') is not { Length: > 0 } rows)
                continue;
            Maps.Add(code, new MapData(code, rows)
            {
                CanRide = Number(row, "IsRide") == 1,
                MinLevel = map.Element("Limits") is { } limits ? Number(limits, "MinLevel") : 0,
                Npcs = [.. map.Descendants("NPC")
                    .Select(static npc => new Npc(Number(npc, "Code"), ParsePosition(npc), Number(npc, "Dir")))],
                Spawns = [.. map.Descendants("Monster").Select(ParseSpawn)],
                BossBarriers = [.. map.Descendants("Item").Select(static barrier => Numbers(Text(barrier, "ZuDang").Replace('_', ',')))
                    .Select(static ends => new BossBarrier(new Position(ends[0], ends[1]), new Position(ends[2], ends[3])))],
                Gates = map.Descendants("Teleport").ToDictionary(static gate => Number(gate, "Key"), gate =>
                    new Gate(ParsePosition(gate), Number(gate, "Radius"), Number(gate, "To"),
                        new Position(Number(gate, "ToX"), Number(gate, "ToY")),
                        Number(gate, "ToDirection"), gateQuests.GetValueOrDefault((code, Number(gate, "Key"))))),
            });
        }
        // Heroes respawn where a gate from another map arrives; of several gates, the one from the map with the lowest code.
        foreach (var mapData in Maps.Values)
            mapData.RespawnPosition = Maps.OrderBy(static other => other.Key).SelectMany(static other => other.Value.Gates.Values)
                .FirstOrDefault(gate => gate.TargetMap == mapData.Code)?.Arrival ?? new Position(3250, 1450);
    }

    private static Goal ParseGoal(XElement row, int number) =>
        row.Attribute($"TargetNPC{number}") == null && row.Attribute($"TargetPos{number}") == null
        ? default
        : new Goal(Number(row, $"TargetType{number}"), Number(row, $"TargetNPC{number}"),
        Math.Max(1, Number(row, $"TargetNum{number}")), Number(row, $"TargetMapCode{number}"),
            Text(row, $"TargetPos{number}").Split(',') is [var x, var y]
                ? new Position(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)) : default,
            Number(row, $"TargetFrom{number}") is > 0 and var from ? from : TaskData.FoundFrom);

    private static Spawn ParseSpawn(XElement element) =>
        new(Number(element, "Code"), ParsePosition(element), Number(element, "Num"), Number(element, "Radius"))
    {
        RespawnTime = Number(element, "Rest") is > 0 and var rest ? TimeSpan.FromSeconds(rest) : null,
        IsQuestOnly = Number(element, "ForQuest") == 1,
    };

    private static Position ParsePosition(XElement element) => new(Number(element, "X"), Number(element, "Y"));
}
