/*
 * Checks how tables are loaded, from XML, from the packed item format, from binary records and
 * from protobuf lists, and how each reader reacts to missing or damaged data. Most tests write
 * their input with the matching writer, put it into a bundle in memory and read it back through
 * the public lookups. Small private row classes cover the column types and attributes without
 * depending on a real table. The last tests check the parsers for times, periods, days and
 * experience steps, and the field numbers of the row classes.
 */
using System.Reflection;
using System.Text;
using ProtoBuf;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Tables in XML and binary form, complete and damaged.</summary>
public sealed class TableTests : IDisposable
{
    /// <summary>
    /// The rows differ in which attributes they have, so that both values and defaults are
    /// compared: row 8 has an empty title and no occupation, and row 9 has occupation 0.
    /// </summary>
    private const string ItemsXml = """
        <Goods>
          <Item ID="7" Title="剑" Categoriy="19" EquipProps="0,0,0,5,9" ScaleRate="1.5" ExecMagic="Heal(10,20)"
            AutoLevel="1,9,3" ResName="man|woman" />
          <Item ID="8" Title="" Categoriy="19" EquipProps="0" ToLevel="4" />
          <Item ID="9" Title="盾" Categoriy="-1" ToOccupation="0" EquipWuXing="2,3" />
        </Goods>
        """;

    public TableTests() => ClearTables();

    public void Dispose() => ClearTables();

    /// <summary>
    /// Monsters, quests and damage types are kept outside the common tables and need their own
    /// calls. Without them, rows from one test would be found in the next.
    /// </summary>
    private static void ClearTables()
    {
        foreach (var name in AssetBundleManager.AssetBundleDict.Keys.ToArray())
            AssetBundleManager.RemoveAssetBundle(name);
        XmlManager.ClearPartXml();
        Tables.InvalidateAll();
        ConfigMonsters.MonsterXmlNode.Clear();
        ConfigTasks.TaskXmlNodeDict.Clear();
        ConfigDamageTypeInfo.ClearInstance();
    }

    /// <summary>
    /// Adding a bundle under a name that is already used replaces its files, which some tests rely
    /// on to exchange a damaged file.
    /// </summary>
    private static void AddBundle(string bundle, params (string, byte[])[] files) =>
        AssetBundleManager.AddAssetBundle(bundle, Bundle.Open(BundleWriter.Write(files), bundle)!);

    private static byte[] GetBytes(string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Reads the rows directly from XML and returns new objects on each call, as the reference for
    /// what the binary form must reproduce.
    /// </summary>
    private static List<GoodVO> CreateRows() => XElement.Parse(ItemsXml).ElementsList("Item").ConvertAll(static element =>
    {
        var row = new GoodVO();
        row.CopyFrom(element);
        return row;
    });

    [Fact]
    public void Binary_item_table_equals_its_source()
    {
        var rows = CreateRows();
        AddBundle(Consts.GAME_RES_NAME_VO, ("GoodsBin.bytes", VOBinOperator.Write(rows)));
        ConfigGoods.PreCacheGoodsXmlNodes();
        Assert.Equal([7, 8, 9], ConfigGoods.GoodsXmlNodeDict.Keys);
        // Compares complete rows, so a column that is lost in the binary format is noticed even if
        // no line below names it.
        foreach (var row in rows)
            Assert.True(row.Equals(ConfigGoods.GetGoodsXmlNodeByID(row.ID)));
        var sword = ConfigGoods.GetGoodsXmlNodeByID(7)!;
        // ExecMagic is split into a name and its numbers, and the highest automatic level is the
        // second number of "1,9,3".
        Assert.Equal((9, "Heal", 20f, 9, "woman"),
            (sword.EquipProps[4], sword.ExectMagicType, sword.ExecMagicNumbers![1], sword.MaxAutoLevel, sword.ResNameList![1]));
        // A missing occupation is -1 and an explicit 0 stays 0, so the two remain distinguishable
        // after reading.
        Assert.Equal((-1, 0, 3), (ConfigGoods.GetToOccupation(8), ConfigGoods.GetToOccupation(9),
            ConfigGoods.GetGoodsXmlNodeByID(9)!.WuXingDengJi));
        Assert.Null(ConfigGoods.GetGoodsXmlNodeByID(0));
    }

    /// <summary>The length and the indexes are written as characters, and some of them equal the separator.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(25)]
    [InlineData(177)]
    public void Packed_values_are_unpacked(int length)
    {
        var values = new double[length];
        // Setting the last element makes sure that the highest index, length - 1, is written and
        // read back.
        values[length - 1] = 0.5;
        Assert.Equal(values, VOBinOperator.UnPackArrayDouble(VOBinOperator.PackArray(values)));
    }

    [Theory]
    [InlineData("Deals {0} and {1} more.", 1, "Deals 7% and 12.5 more.")]
    [InlineData("Deals {0} and {1} more.", 2, "Deals 14% and 25 more.")]
    [InlineData("Just a blow.", 2, "Just a blow.")]
    public void Skill_description_contains_formatted_numbers(string description, double scale, string text)
    {
        // The placeholders are filled in order with the numbers from the scripts, multiplied by
        // the scale: 0.07 is shown as 7%, or 14% for scale 2, and 12.5 as it is. The 3 has no
        // placeholder and is not shown.
        var row = new MagicInfoVO();
        row.CopyFrom(XElement.Parse($"<Magic Description='{description}' MagicScripts='Hit(0.07,12.5)|Push(3)'/>"));
        Assert.Equal(text, row.GetDescription(scale));
    }

    [Fact]
    public void Items_are_read_from_XML_if_there_is_no_binary_table()
    {
        // The bundle contains Goods.xml but no GoodsBin.bytes, so the loader has to fall back to
        // XML.
        AddBundle(Consts.GAME_RES_NAME_VO, ("Goods.xml", GetBytes(ItemsXml)));
        ConfigGoods.PreCacheGoodsXmlNodes();
        Assert.Equal(3, ConfigGoods.GoodsXmlNodeDict.Count);
    }

    [Fact]
    public void Rows_before_the_damage_in_a_binary_table_are_kept()
    {
        var table = VOBinOperator.Write(CreateRows());
        // The length of a table with just the first row is the position at which the second row
        // starts in the full table.
        var firstRowLength = VOBinOperator.Write(CreateRows().Take(1)).Length;
        byte[] invalidRecord = [.. table], invalidColumn = [.. table];
        invalidRecord[firstRowLength] = 0x77;
        (invalidColumn[firstRowLength], invalidColumn[firstRowLength + 1]) = (0, 255);
        // The three variants damage the start of the second row, the column after it, and the
        // length of the table, which ends one byte into that row.
        foreach (var bytes in new[] { invalidRecord, invalidColumn, table[..(firstRowLength + 1)] })
        {
            // Without this, the rows from the previous variant would still be loaded and the new
            // bytes would not be read.
            Tables.InvalidateAll();
            AddBundle(Consts.GAME_RES_NAME_VO, ("GoodsBin.bytes", bytes));
            ConfigGoods.PreCacheGoodsXmlNodes();
            // Row 9 is intact in the first two variants, but after the damage its start is no
            // longer known, so reading stops with row 7.
            Assert.Equal([7], ConfigGoods.GoodsXmlNodeDict.Keys);
        }
    }

    [Fact]
    public void Monsters_and_quests_are_read_from_binary_records()
    {
        var stream = new MemoryStream();
        // Records are written one after another into the same stream, which is also how
        // LoadRecords expects them.
        MonsterVO.Reader.Write(new MonsterVO
        {
            ID = 1,
            SName = "狼",
            Scale = 1.5f,
            ConstDir = -1,
            CollideSize = new(1, 2, 3),
            SkillIDs = [4, 5],
            HitSounds = ["a", "b"]
        }, stream);
        MonsterVO.Reader.Write(new MonsterVO { ID = 2 }, stream);
        var bytes = stream.ToArray();
        ConfigMonsters.LoadRecords([.. bytes, .. bytes[..20]]); // The last record is incomplete.
        var wolf = ConfigMonsters.GetMonsterXmlNodeByID(1)!;
        Assert.Equal(("狼", 1.5f, -1, true, 5, "b"),
            (wolf.SName, wolf.Scale, wolf.ConstDir, wolf.IsCollide, wolf.SkillIDs![1], wolf.HitSounds![1]));
        // The incomplete third record is not counted. Monster 2 was written without a type and has
        // the default 101.
        Assert.Equal((2, 101), (ConfigMonsters.MonsterXmlNode.Count, ConfigMonsters.GetMonsterXmlNodeByID(2)!.MonsterType));

        stream = new MemoryStream();
        foreach (var (id, taskClass) in new[] { (10, 0), (11, 0), (12, 8), (13, 0) })
            TaskVO.Reader.Write(new TaskVO { ID = id, Title = "q" + id, TaskClass = taskClass, GuaJiMonsters = "1,2" }, stream);
        // The chapters are added before the quests are loaded, because each quest gets its chapter
        // from them.
        AddBundle(Consts.ISOLATE_RES_NAME_VO,
            ("TaskZhangJie.xml", GetBytes("<A><ZhangJie ID='1' EndTaskID='11'/><ZhangJie ID='2' EndTaskID='13'/></A>")));
        ConfigTasks.LoadRecords(stream.ToArray());
        // A chapter reaches up to its EndTaskID, so quests 10 and 11 are in chapter 1 and quest 13
        // is in chapter 2. Quest 12 has class 8 and belongs to no chapter.
        Assert.Equal([1, 1, 0, 2], ConfigTasks.TaskXmlNodeDict.Values.Select(static row => row.TaskZhangJieID));
        Assert.Equal(13, ConfigTasks.GetTaskEndIDByXml());
        Assert.Equal([10, 11, 13], ConfigTasks.FindTaskVOByClass(0).Select(static row => row.ID)); // No quest has a maximum level.
        Assert.Equal([1, 2], ConfigTasks.GetTaskXmlNodeByID(10)!.GuaJiMonstersValue!);
        Assert.Null(ConfigTasks.GetTaskNextXmlNodeByID(13));
    }

    [Fact]
    public void Missing_table_is_loaded_after_its_file_has_arrived()
    {
        Assert.Null(ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(5));
        // The instance was created without a file. It has to be discarded so that the next access
        // to Instance loads the table.
        ConfigDamageTypeInfo.ClearInstance();
        var table = new ListDamageTypeInfoVO();
        AddBundle(Consts.GAME_PROTORES_NAME, (XmlVOPathManager.Instance.GetWholeProtoPath("DamageTypeInfo.xml"),
            table.ToBytes(XElement.Parse("<A><Item DamageType='5' labPos='3,4' Name='暴击'/><Item DamageType='0'/></A>"))));
        var row = ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(5)!;
        Assert.Equal(("暴击", 4f, -1), (row.Name, row.Pos.Y, row.UIFontIndex));
        var twoRows = table.ToBytes(XElement.Parse("<A><Item DamageType='5'/><Item DamageType='0'/></A>"));
        // A row whose key is 0 must still be counted as a row.
        Assert.Equal(2, XmlVOManager.Load<ListDamageTypeInfoVO>(twoRows)!.ListContent.Count);
    }

    /// <summary>
    /// Has one field for each column type that the binary format supports here, numbered from 1
    /// without gaps.
    /// </summary>
    [ProtoContract, Table("Nets", "Net")]
    private sealed class Net : XmlRow
    {
        [ProtoMember(1)] public int ID;
        [ProtoMember(2)] public string Name = "";
        [ProtoMember(3)] public double Weight;
        [ProtoMember(4)] public float Mesh;
        [ProtoMember(5)] public int[] Knots = [];
        [ProtoMember(6)] public HashSet<int> Lakes = [];
        [ProtoMember(7)] public string[] Owners = [];
    }

    [Fact]
    public void Binary_table_contains_all_column_types_and_is_rejected_if_incomplete()
    {
        var bytes = new ProtBufList<Net>().ToBytes(XElement.Parse("<A><Net ID='-7' Name='拖网' Weight='1.5' Mesh='0.25' Knots='3,400' " +
            "Lakes='5,6' Owners='a|b'/><Net ID='0'/></A>"));
        var list = new ProtBufList<Net>();
        Assert.True(list.Read(bytes));
        var net = list.ListContent[0];
        // The bytes are unpacked first, so that the cut below hits the records themselves and not
        // the compressed data.
        var uncompressed = DataHelper.Unpack(bytes, 0, bytes.Length, DataHelper.MaxTableSize).ToArray();
        Assert.Equal((-7, "拖网", 1.5, 0.25f, "3 400", "5 6", "a b"),
            (net.ID, net.Name, net.Weight, net.Mesh, string.Join(' ', net.Knots), string.Join(' ', net.Lakes),
                string.Join(' ', net.Owners)));
        Assert.Equal((2, 0), (list.ListContent.Count, list.ListContent[1].ID));
        // A single missing byte is enough to reject the table as a whole, unlike the item table,
        // which keeps the rows before the damage.
        Assert.False(list.Read(uncompressed[..^1]));
        // No bytes at all are a valid table without rows, and reading them also removes the rows
        // from the earlier call.
        Assert.True(list.Read([]));
        Assert.Empty(list.ListContent);
    }

    /// <summary>
    /// The extension is removed regardless of case. A dot in a folder name, as in "A.B/name", does
    /// not count as one.
    /// </summary>
    [Theory]
    [InlineData("Config/Goods.Xml", "Goods")]
    [InlineData("npcs.xml", "npcs")]
    [InlineData("A.B/name", "name")]
    [InlineData("", null)]
    public void Document_name_has_no_folder_and_no_extension(string file, string? name) =>
        Assert.Equal(name, XmlManager.GetOnlyFileName(file));

    [Fact]
    public void Invalid_document_is_loaded_again_later()
    {
        AddBundle(Consts.GAME_RES_NAME, ("Example.xml", GetBytes("<A x></A>")));
        // The attribute has no value, so the document cannot be parsed. The failure must not be
        // remembered, or the corrected file below would never be read.
        Assert.Null(XmlManager.GetResXml(Consts.GAME_RES_NAME, "Config/Example.xml"));
        AddBundle(Consts.GAME_RES_NAME, ("Example.xml", GetBytes("<A x='1.5'><B/></A>")));
        var root = XmlManager.GetResXml(Consts.GAME_RES_NAME, "Config/Example.xml");
        // The fraction 1.5 is not a valid integer and gives -1, the same as a missing number.
        Assert.Equal((1.5, -1, "root/A/B"),
            (XmlManager.GetXElementAttributeDouble(root, "x"), XmlManager.GetXElementAttributeInt(root, "x"),
            XmlManager.GetXElementNodePath(XmlManager.GetXElement(root, "B"))));
    }

    /// <summary>A row class with default values, a dictionary, a column that it reads itself, and two files.</summary>
    [Table("Fish", "Fish", Key = "Name"), Table("Lake/Eels", "Fish", Key = "", MayBeEmpty = true)]
    private sealed class Fish : XmlRow
    {
        [Column] public string Name = "";
        [Column] public double Weight;
        [Column] public int Bones = 7;
        /// <summary>
        /// DefaultNumber takes precedence over the initial value: without the attribute, Fins is 0
        /// and not 5. Bones has no such setting and keeps its 7.
        /// </summary>
        [Column(DefaultNumber = 0)] public int Fins = 5;
        [Column] public string Water = "sweet";
        [Column] public Dictionary<int, int> Bait = [];
        [Column(IsReadByRow = true)] public int Length;

        /// <summary>
        /// Runs for the column marked as read by the row. int.Parse throws on invalid text, which
        /// makes the whole row fail.
        /// </summary>
        protected override void Complete(XElement element) => Length = int.Parse(element.GetAttributeStr("Length"));
    }

    [Fact]
    public void Table_is_read_by_the_attributes_of_its_row_class()
    {
        var fish = new Table<Fish, string>();
        var eels = new Table<Fish>("Lake/Eels");
        // The file does not exist yet. This early search must not prevent the table from loading
        // later.
        Assert.Null(fish.Find("carp"));
        AddBundle(Consts.GAME_RES_NAME, ("Fish.xml", GetBytes("""
            <Fishes>
              <Fish Name="carp" Weight="0.1" Length="3" Bait="5,1|6|5,9|7,2" />
              <Fish Name="pike" Length="long" />
              <Fish Name="carp" Length="4" />
              <Fish Name="perch" Bones="0" Water="" Weight="x" Length="5" />
            </Fishes>
            """)), ("Lake/Eels.xml", GetBytes("<Eels/>")));
        var carp = fish.Find("carp")!;
        var perch = fish.Find("perch")!;
        // The key "carp" occurs twice, and the first row is kept, hence the length 3.
        Assert.Equal((0.1, 7, 0, "sweet", 3), (carp.Weight, carp.Bones, carp.Fins, carp.Water, carp.Length));
        // In "5,1|6|5,9|7,2", the entry without a value is skipped and the first value for key 5
        // is kept.
        Assert.Equal([(5, 1), (7, 2)], carp.Bait.Select(static pair => (pair.Key, pair.Value)));
        // Attributes that are present override the initial values even if they are 0 or empty. The
        // invalid weight becomes -1.
        Assert.Equal((-1.0, 0, ""), (perch.Weight, perch.Bones, perch.Water));
        // The length of this row cannot be parsed. The row is left out, but the rows after it are
        // still read.
        Assert.Null(fish.Find("pike"));
        // The table is allowed to be empty, so a file without rows counts as loaded.
        Assert.True(eels.IsLoaded);
        Assert.Empty(eels.Rows);
    }

    /// <summary>
    /// Minutes are required and must be below 60. The end of the day, 24:00, is the latest time
    /// accepted.
    /// </summary>
    [Theory]
    [InlineData("20:00", 20.0)]
    [InlineData(" 8:30:00", 8.5)]
    [InlineData("24:00", 24.0)]
    [InlineData("24:01", null)]
    [InlineData("8", null)]
    [InlineData("8:60", null)]
    public void Invalid_time_of_day_is_null(string text, double? hours) => Assert.Equal(hours, CellParser.ParseTimeOfDay(text)?.TotalHours);

    /// <summary>
    /// The date belongs to the first time only. The second has none and therefore refers to the
    /// current day of the server.
    /// </summary>
    [Fact]
    public void Period_can_contain_a_date() =>
        Assert.Equal((new DateTime(2026, 3, 5, 12, 0, 0), Global.GetCorrectDateTime().Date.AddHours(14)),
            CellParser.ParsePeriod("2026/3/5 12:00-14:00", "test"));

    /// <summary>
    /// The steps are amounts to be added up, so the second is completed at 100 + 3,000,000,000.
    /// Reaching a total exactly completes the step. After the last step, the next total is the same
    /// as the completed one. The sum exceeds the range of int.
    /// </summary>
    [Theory]
    [InlineData(99, 0, 0, 100)]
    [InlineData(100, 1, 100, 3_000_000_100)]
    [InlineData(3_000_000_100, 2, 3_000_000_100, 3_000_000_100)]
    public void Experience_completes_steps_in_order(long experience, int completedSteps, long completedExperience, long nextExperience) =>
        Assert.Equal((completedSteps, completedExperience, nextExperience), CellParser.CountFilledSteps([100, 3_000_000_000], experience));

    /// <summary>The server time is a Wednesday, 8:30.</summary>
    [Fact]
    public void Days_and_hours_are_in_server_time()
    {
        // The tick count is frozen before Init sets the time, so the clock stays at 8:30 during
        // the test.
        MyDateTime.TickCount = static () => 0;
        SuperFacade.GetWeekChineseNum = static day => "D" + day;
        MyDateTime.Init(new DateTime(2026, 3, 4, 8, 30, 0));
        // The end of the day is the start of the next date. Unreadable text gives null.
        Assert.Equal((new DateTime(2026, 3, 5), null), (CellParser.TimeToday("24:00", "Test 1"), CellParser.TimeToday("soon", "Test 1")));
        // Days are numbered from 1 for Monday to 7 for Sunday, whereas DayOfWeek.Sunday is 0. An
        // empty list contains no day, and the invalid 9 is left out of the names.
        Assert.Equal((true, true, false, "D1、 D7"),
            (CellParser.ContainsDay("1, 7", DayOfWeek.Sunday), CellParser.ContainsDay("1,7", DayOfWeek.Monday),
            CellParser.ContainsDay("", DayOfWeek.Monday), CellParser.DayNames("1, 7,9")));
        SuperFacade.GetWeekChineseNum = null;
        // The real tick count is restored before Init, so that the clock of later tests starts
        // from a running counter.
        MyDateTime.TickCount = static () => Environment.TickCount64;
        MyDateTime.Init();
    }

    /// <summary>A duplicate number damages the binary table without an error.</summary>
    [Fact]
    public void Binary_fields_of_every_row_class_are_numbered_without_gaps()
    {
        // Finds the classes by reflection, so a new row class with this encoding is checked
        // without a change here.
        foreach (var row in typeof(XmlRow).Assembly.GetTypes()
            .Where(static type => type.IsDefined(typeof(TableAttribute)) && TableAttribute.EncodingOf(type) == TableEncoding.List))
        {
            // Fields without a number give null, which OfType removes. GetFields returns public
            // fields.
            var numbers = row.GetFields()
                .Select(static field => field.GetCustomAttribute<ProtoMemberAttribute>()?.Tag).OfType<int>().Order().ToList();
            // The sorted numbers must equal 1 to n. A duplicate such as 1, 2, 2 fails against 1,
            // 2, 3, and a gap such as 1, 3 fails against 1, 2.
            Assert.True(numbers.SequenceEqual(Enumerable.Range(1, numbers.Count)), $"{row.Name}: {string.Join(' ', numbers)}");
        }
    }
}
