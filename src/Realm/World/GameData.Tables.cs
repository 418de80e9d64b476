using System.Globalization;
using System.Xml.Linq;
using static Dawnmere.Realms.World.MapFileReader;

namespace Dawnmere.Realms.World;

internal sealed partial class GameData
{
    /// <summary>The value of the column "Type" for gates that a quest opens.</summary>
    private const int QuestCondition = 1;

    /// <summary>Reads the map file. Without a file the data is empty: players can create heroes, but not enter a map.</summary>
    /// <exception cref="IOException">The file cannot be read, or a row is invalid.</exception>
    public static GameData Load(string? file)
    {
        var gameData = new GameData();
        if (file == null)
            return gameData;
        using var tables = new MapFileReader(file);
        try
        {
            gameData.ReadMonsters(tables);
            gameData.ReadSkills(tables);
            gameData.ReadItems(tables);
            gameData.ReadGearAffixes(tables);
            gameData.ReadQuests(tables);
            gameData.ReadNpcs(tables);
            gameData.ReadShops(tables);
            gameData.ReadEvents(tables);
            gameData.ReadRewards(tables);
            gameData.ReadDungeons(tables);
            gameData.ReadLevelsAndMedals(tables);
            gameData.ReadFeatures(tables);
            gameData.ReadMaps(tables);
            return gameData;
        }
        catch (Exception error) when (tables.CurrentRow is var (table, row) && error is not IOException)
        {
            throw new IOException($"{table}: {row.Name} {row.FirstAttribute}: {error.Message}", error);
        }
    }

    private void ReadMonsters(MapFileReader tables)
    {
        var cutsceneBoss = Numbers(tables.Parameter("BossFilm")).FirstOrDefault();
        var corpses = tables.Rows("tables/Boss_YiLuo.xml").ToDictionary(static row => Number(row, "BOSSid"),
            static row => (Look: Number(row, "HotExtended"), Drops: DropTableEntry.Parse(Text(row, "Goods_Show"))));
        foreach (var row in tables.Rows("tables/Monsters.xml"))
        {
            var id = Number(row, "ID");
            var type = (MonsterTypes)Number(row, "MonsterType");
            var defence = Number(row, "DefensePercent");
            var corpse = corpses.GetValueOrDefault(id);
            Monsters.Add(id, new MonsterDefinition(id, type, Number(row, "Level"), Math.Max(1, Number(row, "MaxLife")))
            {
                Stats = new CombatStats(new ValueRange(Number(row, "MinAttackPercent"), Number(row, "MaxAttackPercent")),
                    new ValueRange(defence, defence)),
                Experience = Number(row, "Experience"),
                HasCutscene = id == cutsceneBoss,
                AggroRadius = Number(row, "SeedRange") * MapData.CellSize,
                AbilityIDs = [.. Numbers(Text(row, "SkillIDs")).Where(static ability => ability > 0)],
                Length = ParseLength(Text(row, "CollideSize")),
                Drops = DropTableEntry.Parse(Text(row, "FallAward")),
                CorpseModel = corpse.Look,
                CorpseDrops = corpse.Drops ?? [],
            });
        }
    }

    /// <summary>Reads the length in cm from "width,height,length" in cells; 0 if there is none.</summary>
    private static int ParseLength(string size) =>
        size.Split(',') is [_, _, var length] ? (int)(double.Parse(length, CultureInfo.InvariantCulture) * MapData.CellSize) : 0;

    private void ReadSkills(MapFileReader tables)
    {
        var charges = Numbers(tables.Parameter("WeiYiSkill"));
        foreach (var row in tables.Rows("tables/Magics.xml"))
        {
            var id = Number(row, "ID");
            var skill = new Skill(id, Number(row, "SkillType"), Number(row, "AttackDistance"), Time(row, "CDTime"), Time(row, "PubCDTime"),
                Number(row, "BaseMagic"), Time(row, "DamageDelay"), Number(row, "TargetPos") == 1, Math.Max(1, Number(row, "MaxNum")))
            {
                IsCharge = charges.Contains(id),
            };
            Skills.Add(id, skill.WithScript(Text(row, "ScanType"), Text(row, "MagicScripts")));
        }
        foreach (var row in tables.Rows("tables/MagicsLevel.xml"))
        {
            var id = Number(row, "SkillID");
            var requiredLevel = Numbers(Text(row, "XinFaLevel")).LastOrDefault();
            SkillRanks.Add(id, new SkillRank(id, Number(row, "SkillType"), Number(row, "Level"), Number(row, "ToOcuupation"), requiredLevel,
                Number(row, "NeedJinBi")));
        }
    }

    private void ReadItems(MapFileReader tables)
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

    private void ReadGearAffixes(MapFileReader tables)
    {
        foreach (var row in tables.Rows("tables/StarRand.xml"))
            GearAffixes.Counts.Add(Number(row, "ID"), Pairs(Text(row, "Star")));
        foreach (var row in tables.Rows("tables/StarProperty.xml"))
            GearAffixes.Choices.Add(Number(row, "StarNum"), Pairs(Text(row, "Max")));
        foreach (var row in tables.Rows("tables/ExcellencePorpID.xml"))
        {
            var attribute = new ExAttrData { AttrID = Number(row, "PorpID"), AttrValue = (double)row.Attribute("Value")! };
            GearAffixes.Attributes.Add(Number(row, "ID"), attribute);
        }
    }

    private void ReadQuests(MapFileReader tables)
    {
        foreach (var row in tables.Rows("tables/SystemTasks.xml"))
        {
            var id = Number(row, "ID");
            Quests.Add(id, new Quest(id, Number(row, "TaskClass"), Number(row, "PrevTask"), Number(row, "MinLevel"),
                Number(row, "SourceNPC"), Number(row, "DestNPC"), ParseGoal(row, 1), ParseGoal(row, 2))
            {
                Experience = Number(row, "Experienceaward"),
                Coins = Number(row, "Moneyaward"),
                Items = ItemStack.Parse(Text(row, "Taskaward")),
            });
        }
        foreach (var row in tables.Rows("tables/TaskZhangJie.xml"))
            Chapters.Add(Number(row, "EndTaskID"), Number(row, "ID"));
    }

    private void ReadNpcs(MapFileReader tables)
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

    private void ReadShops(MapFileReader tables)
    {
        foreach (var row in tables.Rows("ShangCheng/NewMall.xml"))
        {
            var id = Number(row, "ID");
            ShopItems.Add(id, new ShopItem(id, Number(row, "TabID"), ItemStack.Parse(Text(row, "GoodsID"))[0], Number(row, "Price")));
        }
        foreach (var row in tables.Rows("tables/GoodsMergeItems.xml"))
        {
            var id = Number(row, "ID");
            var result = new ItemStack(Number(row, "NewGoodsID"), 1, 1);
            var minLevel = Numbers(Text(row, "Level")).LastOrDefault();
            Recipes.Add(id, new Recipe(id, result, ItemStack.Parse(Text(row, "OrigGoodsIDs")), Number(row, "Money"), minLevel));
        }
        foreach (var row in tables.Rows("tables/GoodsMergeItems2.xml"))
        {
            var id = Number(row, "ID");
            var result = new ItemStack(Numbers(Text(row, "NewGoodsID"))[0], 1, 1);
            var coins = Numbers(Text(row, "Money"))[1];
            var minLevel = Numbers(Text(row, "Level").Split('|')[0])[1];
            var replacedGear = Numbers(Text(row, "GoodsBasic"))[0];
            Recipes.Add(id, new Recipe(id, result, ItemStack.Parse(Text(row, "GoodsMain")), coins, minLevel, replacedGear));
        }
        foreach (var row in tables.Rows("tables/ChouJiang.xml"))
            Prizes.Add(new Prize(new ItemStack(Number(row, "GoodsID"), Number(row, "Count"), 1), Number(row, "Chance")));
        WheelPrice = Numbers(tables.Parameter("ChouJiangMoney")).FirstOrDefault();
    }

    private void ReadEvents(MapFileReader tables)
    {
        if (tables.Rows("JieRiGifts/JieRiDuoBei.xml").FirstOrDefault(static row => row.Name == "Activities") is { } span)
            BonusDates = ((DateTime)span.Attribute("FromDate")!, (DateTime)span.Attribute("ToDate")!);
        // Only the multiplier for kill experience (type 1) is supported.
        var festival = tables.Rows("JieRiGifts/JieRiDuoBei.xml")
            .FirstOrDefault(static row => row.Name == "JieRiDuoBei" && Number(row, "TypeID") == 1);
        if (festival != null && Number(festival, "Effective") == 1)
        {
            BonusDays = Numbers(Text(festival, "Days"));
            BonusMultiplier = Number(festival, "Multiplying");
        }
        if (tables.Rows("tables/MoBaiChengZhu.xml").FirstOrDefault() is { } evening && Numbers(Text(evening, "CP")) is [var x, var y]
            && Numbers(Text(evening, "xy")) is [var halfWidth, var halfHeight])
        {
            var times = Array.ConvertAll(Text(evening, "EventTime").Split('-'),
                static time => TimeSpan.Parse(time, CultureInfo.InvariantCulture));
            EveningLight = new EveningLightDefinition(Number(evening, "MapID"), (x, y), (halfWidth, halfHeight), times[0], times[1]);
        }
    }

    private void ReadRewards(MapFileReader tables)
    {
        Load("QianDaoGift", RewardTrigger.SignIn, "Day", "Day", "GoodsOne");
        Load("UpLevelGift", RewardTrigger.Level, "ID", "ToLevel", "GoodsIDs");
        Load("ZhanLiGift", RewardTrigger.CombatPower, "ID", "NeedZhanLi", "GoodsIDs");
        Load("OBLoginNumGift", RewardTrigger.SignInCount, "ID", "LoginTime", "ShowGoods");
        Load("NewHuoDongLoginNumGift", RewardTrigger.LoginDays, "ID", "TimeOl", "GoodsID1", "GoodsID2");

        void Load(string table, RewardTrigger trigger, string id, string required, params string[] items)
        {
            foreach (var row in tables.Rows($"Gifts/{table}.xml"))
            {
                var stacks = items.SelectMany(column => ItemStack.Parse(Text(row, column))).ToList();
                Rewards.Add(new Reward(trigger, Number(row, id), Number(row, required), stacks));
            }
        }
    }

    private void ReadDungeons(MapFileReader tables)
    {
        var rewards = tables.Rows("tables/FuBenMap.xml").ToDictionary(static row => Number(row, "CopyID"), static row => (
            First: new DungeonReward(Number(row, "FirstGold"), Number(row, "FirstExp"), ItemStack.Parse(Text(row, "FirstGoodsID"))),
            Repeat: new DungeonReward(Number(row, "Moneyaward"), Number(row, "Experienceaward"), ItemStack.Parse(Text(row, "GoodsIDs")))));
        var coinGrades = tables.Rows("tables/FuBenPingFen.xml").ToLookup(static row => Number(row, "ID"),
            static row => (MinScore: Number(row, "MinFen"), Multiplier: (double)row.Attribute("JinBiXiShu")!));
        foreach (var row in tables.Rows("tables/FuBen.xml"))
        {
            var dungeon = new Dungeon(Number(row, "ID"), Number(row, "MapCode"), Number(row, "MinLevel"), Number(row, "EnterNumber"),
                Number(row, "BossID"), TimeSpan.FromMinutes(Number(row, "MaxTime")));
            if (rewards.TryGetValue(dungeon.ID, out var reward))
                dungeon = dungeon with
                {
                    FirstReward = reward.First,
                    RepeatReward = reward.Repeat,
                    CoinGrades = [.. coinGrades[dungeon.ID].OrderByDescending(static grade => grade.MinScore)],
                };
            Dungeons.Add(dungeon.ID, dungeon);
        }
    }

    private void ReadLevelsAndMedals(MapFileReader tables)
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

    private void ReadFeatures(MapFileReader tables)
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

    private void ReadMaps(MapFileReader tables)
    {
        var gateQuests = tables.Rows("QiYuInFo/ChuanSongMen.xml").Where(static row => Number(row, "Type") == QuestCondition)
            .ToDictionary(static row => (Number(row, "MapID"), Number(row, "Key")), static row => Number(row, "TiaoJian"));
        foreach (var row in tables.Rows("tables/Settings.xml"))
        {
            var code = Number(row, "Code");
            var terrainFile = $"land/{Path.GetFileNameWithoutExtension((string?)row.Attribute("ResName"))}.txt";
            if (tables.Open($"maps/{code}.xml") is not { } map || tables.SplitText(terrainFile, '\n') is not { Length: > 0 } rows)
                continue;
            Maps.Add(code, new MapData(code, rows)
            {
                CanRide = Number(row, "IsRide") == 1,
                MinLevel = map.Element("Limits") is { } limits ? Number(limits, "MinLevel") : 0,
                Npcs = [.. map.Descendants("NPC").Select(ParseNpc)],
                Spawns = [.. map.Descendants("Monster").Select(ParseSpawn)],
                BossBarriers = [.. map.Descendants("Item").Select(ParseBarrier)],
                Gates = map.Descendants("Teleport").ToDictionary(static gate => Number(gate, "Key"),
                    gate => ParseGate(gate, gateQuests.GetValueOrDefault((code, Number(gate, "Key"))))),
            });
        }
        // Heroes respawn where a gate from another map arrives; of several gates, the one from the map with the lowest code.
        foreach (var mapData in Maps.Values)
            mapData.RespawnPosition = Maps.OrderBy(static other => other.Key).SelectMany(static other => other.Value.Gates.Values)
                .FirstOrDefault(gate => gate.TargetMap == mapData.Code)?.Arrival ?? new Position(3250, 1450);
    }

    private static Goal ParseGoal(XElement row, int number)
    {
        if (row.Attribute($"TargetNPC{number}") == null && row.Attribute($"TargetPos{number}") == null)
            return default;
        var position = Text(row, $"TargetPos{number}").Split(',') is [var x, var y]
            ? new Position(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture)) : default;
        var radius = Number(row, $"TargetFrom{number}");
        var count = Math.Max(1, Number(row, $"TargetNum{number}"));
        return new Goal(Number(row, $"TargetType{number}"), Number(row, $"TargetNPC{number}"), count,
            Number(row, $"TargetMapCode{number}"), position, radius > 0 ? radius : TaskData.DefaultFindRadius);
    }

    private static Npc ParseNpc(XElement element) => new(Number(element, "Code"), ParsePosition(element), Number(element, "Dir"));

    private static BossBarrier ParseBarrier(XElement element)
    {
        var ends = Numbers(Text(element, "ZuDang").Replace('_', ','));
        return new BossBarrier(new Position(ends[0], ends[1]), new Position(ends[2], ends[3]));
    }

    private static Gate ParseGate(XElement element, int requiredQuest)
    {
        var arrival = new Position(Number(element, "ToX"), Number(element, "ToY"));
        return new Gate(ParsePosition(element), Number(element, "Radius"), Number(element, "To"), arrival,
            Number(element, "ToDirection"), requiredQuest);
    }

    private static Spawn ParseSpawn(XElement element) =>
        new(Number(element, "Code"), ParsePosition(element), Number(element, "Num"), Number(element, "Radius"))
        {
            RespawnTime = Number(element, "Rest") is > 0 and var rest ? TimeSpan.FromSeconds(rest) : null,
            IsQuestOnly = Number(element, "ForQuest") == 1,
        };

    private static Position ParsePosition(XElement element) => new(Number(element, "X"), Number(element, "Y"));
}
