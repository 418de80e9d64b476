using System.Reflection;
using System.Text;
using ProtoBuf;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Tables in each of the forms they are shipped in, whole and damaged.</summary>
public sealed class TableTests : IDisposable
{
    private const string Goods = """
        <Goods>
          <Item ID="7" Title="剑" Categoriy="19" EquipProps="0,0,0,5,9" ScaleRate="1.5" ExecMagic="Heal(10,20)" AutoLevel="1,9,3" ResName="man|woman" />
          <Item ID="8" Title="" Categoriy="19" EquipProps="0" ToLevel="4" />
          <Item ID="9" Title="盾" Categoriy="-1" ToOccupation="0" EquipWuXing="2,3" />
        </Goods>
        """;

    public TableTests() => Forget();

    public void Dispose() => Forget();

    private static void Forget()
    {
        foreach (var name in AssetBundleManager.AssetBundleDict.Keys.ToArray())
            AssetBundleManager.RemoveAssetBundle(name);
        XmlManager.ClearPartXml();
        Tables.InvalidateAll();
        ConfigMonsters.MonsterXmlNode.Clear();
        ConfigTasks.TaskXmlNodeDict.Clear();
        ConfigDamageTypeInfo.ClearInstance();
    }

    private static void Ship(string bundle, params (string, byte[])[] files) =>
        AssetBundleManager.AddAssetBundle(bundle, Bundle.Open(BundleWriter.Write(files), bundle)!);

    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    private static List<GoodVO> Rows() => XElement.Parse(Goods).ElementsList("Item").ConvertAll(static element =>
    {
        var row = new GoodVO();
        row.CopyFrom(element);
        return row;
    });

    [Fact]
    public void Goods_read_the_same_from_source_and_from_the_coded_form()
    {
        var rows = Rows();
        Ship(Consts.GAME_RES_NAME_VO, ("GoodsBin.bytes", VOBinOperator.Write(rows)));
        ConfigGoods.PreCacheGoodsXmlNodes();
        Assert.Equal([7, 8, 9], ConfigGoods.GoodsXmlNodeDict.Keys);
        foreach (var row in rows)
            Assert.True(row.Equals(ConfigGoods.GetGoodsXmlNodeByID(row.ID)));
        var sword = ConfigGoods.GetGoodsXmlNodeByID(7)!;
        Assert.Equal((9, "Heal", 20f, 9, "woman"), (sword.EquipProps[4], sword.ExectMagicType, sword.ExecMagicNumbers![1], sword.MaxAutoLevel, sword.ResNameList![1]));
        Assert.Equal((-1, 0, 3), (ConfigGoods.GetToOccupation(8), ConfigGoods.GetToOccupation(9), ConfigGoods.GetGoodsXmlNodeByID(9)!.WuXingDengJi));
        Assert.Null(ConfigGoods.GetGoodsXmlNodeByID(0));
    }

    /// <summary>Lengths and places are written as characters, among them the one that separates.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(25)]
    [InlineData(177)]
    public void Rows_of_values_come_back_from_their_packed_text(int length)
    {
        var values = new double[length];
        values[length - 1] = 0.5;
        Assert.Equal(values, VOBinOperator.UnPackArrayDouble(VOBinOperator.PackArray(values)));
    }

    [Theory]
    [InlineData("Deals {0} and {1} more.", 1, "Deals 7% and 12.5 more.")]
    [InlineData("Deals {0} and {1} more.", 2, "Deals 14% and 25 more.")]
    [InlineData("Just a blow.", 2, "Just a blow.")]
    public void A_skill_says_its_numbers_as_people_write_them(string description, double scale, string text)
    {
        var row = new MagicInfoVO();
        row.CopyFrom(XElement.Parse($"<Magic Description='{description}' MagicScripts='Hit(0.07,12.5)|Push(3)'/>"));
        Assert.Equal(text, row.GetDescription(scale));
    }

    [Fact]
    public void Without_the_coded_form_goods_come_from_their_source()
    {
        Ship(Consts.GAME_RES_NAME_VO, ("Goods.xml", Bytes(Goods)));
        ConfigGoods.PreCacheGoodsXmlNodes();
        Assert.Equal(3, ConfigGoods.GoodsXmlNodeDict.Count);
    }

    [Fact]
    public void A_damaged_coded_table_keeps_the_rows_before_the_damage()
    {
        var whole = VOBinOperator.Write(Rows());
        var first = VOBinOperator.Write(Rows().Take(1)).Length;
        byte[] noRecord = [.. whole], noColumn = [.. whole];
        noRecord[first] = 0x77;
        (noColumn[first], noColumn[first + 1]) = (0, 255);
        foreach (var bytes in new[] { noRecord, noColumn, whole[..(first + 1)] })
        {
            Tables.InvalidateAll();
            Ship(Consts.GAME_RES_NAME_VO, ("GoodsBin.bytes", bytes));
            ConfigGoods.PreCacheGoodsXmlNodes();
            Assert.Equal([7], ConfigGoods.GoodsXmlNodeDict.Keys);
        }
    }

    [Fact]
    public void Monsters_and_quests_come_back_from_records_with_everything_they_say()
    {
        var target = new MemoryStream();
        MonsterVO.Reader.Write(new MonsterVO { ID = 1, SName = "狼", Scale = 1.5f, ConstDir = -1, CollideSize = new(1, 2, 3), SkillIDs = [4, 5], HitSounds = ["a", "b"] }, target);
        MonsterVO.Reader.Write(new MonsterVO { ID = 2 }, target);
        var bytes = target.ToArray();
        ConfigMonsters.LoadRecords([.. bytes, .. bytes[..20]]); // a cut-off record at the end
        var wolf = ConfigMonsters.GetMonsterXmlNodeByID(1)!;
        Assert.Equal(("狼", 1.5f, -1, true, 5, "b"), (wolf.SName, wolf.Scale, wolf.ConstDir, wolf.IsCollide, wolf.SkillIDs![1], wolf.HitSounds![1]));
        Assert.Equal((2, 101), (ConfigMonsters.MonsterXmlNode.Count, ConfigMonsters.GetMonsterXmlNodeByID(2)!.MonsterType));

        target = new MemoryStream();
        foreach (var (id, kind) in new[] { (10, 0), (11, 0), (12, 8), (13, 0) })
            TaskVO.Reader.Write(new TaskVO { ID = id, Title = "q" + id, TaskClass = kind, GuaJiMonsters = "1,2" }, target);
        Ship(Consts.ISOLATE_RES_NAME_VO, ("TaskZhangJie.xml", Bytes("<A><ZhangJie ID='1' EndTaskID='11'/><ZhangJie ID='2' EndTaskID='13'/></A>")));
        ConfigTasks.LoadRecords(target.ToArray());
        Assert.Equal([1, 1, 0, 2], ConfigTasks.TaskXmlNodeDict.Values.Select(static row => row.TaskZhangJieID));
        Assert.Equal(13, ConfigTasks.GetTaskEndIDByXml());
        Assert.Equal([10, 11, 13], ConfigTasks.FindTaskVOByClass(0).Select(static row => row.ID)); // without an upper end it is never too late
        Assert.Equal([1, 2], ConfigTasks.GetTaskXmlNodeByID(10)!.GuaJiMonstersValue!);
        Assert.Null(ConfigTasks.GetTaskNextXmlNodeByID(13));
    }

    [Fact]
    public void A_list_is_found_by_the_name_of_its_rows_and_a_missing_one_is_looked_for_again()
    {
        Assert.Null(ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(5));
        ConfigDamageTypeInfo.ClearInstance();
        var table = new ListDamageTypeInfoVO();
        Ship(Consts.GAME_PROTORES_NAME, (XmlVOPathManager.Instance.GetWholeProtoPath("DamageTypeInfo.xml"),
            table.ToBytes(XElement.Parse("<A><Item DamageType='5' labPos='3,4' Name='暴击'/><Item DamageType='0'/></A>"))));
        var row = ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(5)!;
        Assert.Equal(("暴击", 4f, -1), (row.Name, row.Pos.Y, row.UIFontIndex));
        Assert.Equal(2, XmlVOManager.Load<ListDamageTypeInfoVO>(table.ToBytes(XElement.Parse("<A><Item DamageType='5'/><Item DamageType='0'/></A>")))!.ListContent.Count);
    }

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
    public void A_list_brings_every_kind_of_column_and_one_that_is_cut_off_brings_nothing()
    {
        var bytes = new ProtBufList<Net>().ToBytes(XElement.Parse("<A><Net ID='-7' Name='拖网' Weight='1.5' Mesh='0.25' Knots='3,400' Lakes='5,6' Owners='a|b'/><Net ID='0'/></A>"));
        var list = new ProtBufList<Net>();
        Assert.True(list.Read(bytes));
        var net = list.ListContent[0];
        var plain = DataHelper.Unpack(bytes, 0, bytes.Length, DataHelper.MaxTableSize).ToArray();
        Assert.Equal((-7, "拖网", 1.5, 0.25f, "3 400", "5 6", "a b"),
            (net.ID, net.Name, net.Weight, net.Mesh, string.Join(' ', net.Knots), string.Join(' ', net.Lakes), string.Join(' ', net.Owners)));
        Assert.Equal((2, 0), (list.ListContent.Count, list.ListContent[1].ID));
        Assert.False(list.Read(plain[..^1]));
        Assert.True(list.Read([]));
        Assert.Empty(list.ListContent);
    }

    [Theory]
    [InlineData("Config/Goods.Xml", "Goods")]
    [InlineData("npcs.xml", "npcs")]
    [InlineData("A.B/name", "name")]
    [InlineData("", null)]
    public void A_document_is_known_by_its_bare_name(string file, string? name) => Assert.Equal(name, XmlManager.GetOnlyFileName(file));

    [Fact]
    public void A_broken_document_gives_nothing_and_is_tried_again()
    {
        Ship(Consts.GAME_RES_NAME, ("Thing.xml", Bytes("<A x></A>")));
        Assert.Null(XmlManager.GetResXml(Consts.GAME_RES_NAME, "Config/Thing.xml"));
        Ship(Consts.GAME_RES_NAME, ("Thing.xml", Bytes("<A x='1.5'><B/></A>")));
        var root = XmlManager.GetResXml(Consts.GAME_RES_NAME, "Config/Thing.xml");
        Assert.Equal((1.5, -1, "root/A/B"), (XmlManager.GetXElementAttributeDouble(root, "x"), XmlManager.GetXElementAttributeInt(root, "x"),
            XmlManager.GetXElementNodePath(XmlManager.GetXElement(root, "B"))));
    }

    /// <summary>What the documentation promises of a declared table.</summary>
    [Table("Fish", "Fish", Key = "Name"), Table("Lake/Eels", "Fish", Key = "", MayBeEmpty = true)]
    private sealed class Fish : XmlRow
    {
        [Column] public string Name = "";
        [Column] public double Weight;
        [Column] public int Bones = 7;
        [Column] public string Water = "sweet";
        [Column] public Dictionary<int, int> Bait = [];
        [Column(IsReadByRow = true)] public int Length;

        protected override void Complete(XElement element) => Length = int.Parse(element.GetAttributeStr("Length"));
    }

    [Fact]
    public void A_table_is_read_as_its_row_class_declares_it()
    {
        var fish = new Table<Fish, string>();
        var eels = new Table<Fish>("Lake/Eels");
        Assert.Null(fish.Find("carp"));
        Ship(Consts.GAME_RES_NAME, ("Fish.xml", Bytes("""
            <Fishes>
              <Fish Name="carp" Weight="0.1" Length="3" Bait="5,1|6|5,9|7,2" />
              <Fish Name="pike" Length="long" />
              <Fish Name="carp" Length="4" />
              <Fish Name="perch" Bones="0" Water="" Weight="x" Length="5" />
            </Fishes>
            """)), ("Lake/Eels.xml", Bytes("<Eels/>")));
        var carp = fish.Find("carp")!;
        var perch = fish.Find("perch")!;
        Assert.Equal((0.1, 7, "sweet", 3), (carp.Weight, carp.Bones, carp.Water, carp.Length));
        Assert.Equal([(5, 1), (7, 2)], carp.Bait.Select(static pair => (pair.Key, pair.Value)));
        Assert.Equal((-1.0, 0, ""), (perch.Weight, perch.Bones, perch.Water));
        Assert.Null(fish.Find("pike"));
        Assert.True(eels.IsLoaded);
        Assert.Empty(eels.Rows);
    }

    [Theory]
    [InlineData("20:00", 20.0)]
    [InlineData(" 8:30:00", 8.5)]
    [InlineData("24:00", 24.0)]
    [InlineData("24:01", null)]
    [InlineData("8", null)]
    [InlineData("8:60", null)]
    public void A_time_of_day_is_read_or_it_is_none(string text, double? hours) => Assert.Equal(hours, CellParser.ParseTimeOfDay(text)?.TotalHours);

    [Fact]
    public void A_window_may_name_its_days() =>
        Assert.Equal((new DateTime(2026, 3, 5, 12, 0, 0), Global.GetCorrectDateTime().Date.AddHours(14)), CellParser.ParsePeriod("2026/3/5 12:00-14:00", "test"));

    [Theory]
    [InlineData(99, 0, 0, 100)]
    [InlineData(100, 1, 100, 3_000_000_100)]
    [InlineData(3_000_000_100, 2, 3_000_000_100, 3_000_000_100)]
    public void Experience_fills_one_step_after_the_other(long experience, int filled, long reached, long next) =>
        Assert.Equal((filled, reached, next), CellParser.CountFilledSteps([100, 3_000_000_000], experience));

    /// <summary>Half past eight on a Wednesday.</summary>
    [Fact]
    public void Days_and_hours_are_those_of_the_server()
    {
        MyDateTime.TickCount = static () => 0;
        SuperFacade.GetWeekChineseNum = static day => "D" + day;
        MyDateTime.Init(new DateTime(2026, 3, 4, 8, 30, 0));
        Assert.Equal((new DateTime(2026, 3, 5), null), (CellParser.TimeToday("24:00", "Test 1"), CellParser.TimeToday("soon", "Test 1")));
        Assert.Equal((true, true, false, "D1、 D7"), (CellParser.ContainsDay("1, 7", DayOfWeek.Sunday), CellParser.ContainsDay("1,7", DayOfWeek.Monday),
            CellParser.ContainsDay("", DayOfWeek.Monday), CellParser.DayNames("1, 7,9")));
        SuperFacade.GetWeekChineseNum = null;
        MyDateTime.TickCount = static () => Environment.TickCount64;
        MyDateTime.Init();
    }

    /// <summary>A number that stands twice corrupts a table without a word.</summary>
    [Fact]
    public void The_members_of_every_list_row_are_numbered_from_one_without_a_gap()
    {
        foreach (var row in typeof(XmlRow).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(TableAttribute)) && TableAttribute.EncodingOf(type) == TableEncoding.List))
        {
            var numbers = row.GetFields().Select(static field => field.GetCustomAttribute<ProtoMemberAttribute>()?.Tag).OfType<int>().Order().ToList();
            Assert.True(numbers.SequenceEqual(Enumerable.Range(1, numbers.Count)), $"{row.Name}: {string.Join(' ', numbers)}");
        }
    }
}
