/*
 * Checks lookups in the configuration tables, for IDs that exist and for IDs that do not. A test
 * fills its tables from XML text or from a bundle built in memory, calls the lookups and compares
 * several results at once as a tuple. Tables, bundles and the session are shared static state, so
 * the constructor and Dispose both clear them. The constructor also puts a leader into the
 * session, whose level, rebirths, quests and guild are set by the tests of dungeons and gates
 * before they ask whether a condition is met.
 */
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Queries on the tables, with results for IDs that are not in them.</summary>
public sealed class LookupTests : IDisposable
{
    /// <summary>
    /// The session holds this same object, so a test changes the player by setting fields here.
    /// xUnit creates a new instance of the class for each test case, which restores level 20 and
    /// map 2.
    /// </summary>
    private readonly RoleData _leader = new() { Level = 20, MapCode = 2 };

    /// <summary>
    /// Clears before the test as well as after it, because rows left by another test class would
    /// otherwise be found by these lookups.
    /// </summary>
    public LookupTests()
    {
        ClearTables();
        GameInstance.Game.CurrentSession.roleData = _leader;
    }

    /// <summary>
    /// The session outlives this instance, so the leader is taken out again and cannot influence a
    /// later test.
    /// </summary>
    public void Dispose()
    {
        ClearTables();
        GameInstance.Game.CurrentSession.roleData = null;
    }

    private static void ClearTables()
    {
        // The keys are copied first, so the loop does not run over the dictionary that
        // RemoveAssetBundle works on.
        foreach (var name in AssetBundleManager.AssetBundleDict.Keys.ToArray())
            AssetBundleManager.RemoveAssetBundle(name);
        XmlManager.ClearPartXml();
        ConfigManager.ClearData(ClearType.ClearOnLondConfig);
        Tables.InvalidateAll();
        AssetBundleManager.CurrentMapSettingsLoader = null;
    }

    /// <summary>Adds a binary table in the format of the builder.</summary>
    private static void AddBinaryTable<T>(ProtBufList<T> list, string file, string rows) =>
        AssetBundleManager.AddAssetBundle(Consts.GAME_PROTORES_NAME, Bundle.Open(BundleWriter.Write(
            [(XmlVOPathManager.Instance.GetWholeProtoPath(file), list.ToBytes(XElement.Parse($"<Rows>{rows}</Rows>")))]), file)!);

    /// <summary>Roles are written as "rebirths:level".</summary>
    [Theory]
    [InlineData("0,50|0,-1", "0,-1", "0:50 3:500", "0:49 9:1")]
    [InlineData("0,50|0,-1", "", "0:50", "0:49")]                   // Levels are limited without a limit for rebirths.
    [InlineData("0,10|0,30", "0,-1", "0:10 0:30", "0:9 0:31")]
    [InlineData("0,-1|0,-1", "2,5", "2:1 5:900", "1:900 6:1")]      // only rebirths limited
    [InlineData("0,50", "0,-1", "0:1", "")]                         // invalid text, therefore no limit
    public void Map_admits_levels_and_rebirths_within_its_limits(string levels, string rebirths, string allowedRoles, string refusedRoles)
    {
        // The second number in each half of LevelLimit is the lowest and the highest level, and
        // SVZhuanSheng is the range of rebirths. A value of -1 leaves that side open: with
        // "0,50|0,-1", level 500 is admitted and level 49 is refused.
        var map = new SettingMapVO();
        map.CopyFrom(XElement.Parse($"<Map LevelLimit='{levels}' SVZhuanSheng='{rebirths}'/>"));
        // Assert.All passes on an empty sequence, so a case with an empty list of roles checks
        // nothing in that direction.
        Assert.All(ParseRoles(allowedRoles), role => Assert.True(map.IsAllowByLevelLimit(role[0], role[1])));
        Assert.All(ParseRoles(refusedRoles), role => Assert.False(map.IsAllowByLevelLimit(role[0], role[1])));

        // Turns "0:50 3:500" into [0, 50] and [3, 500]. Without RemoveEmptyEntries, an empty text
        // would yield one empty entry, and int.Parse would throw on it.
        static IEnumerable<int[]> ParseRoles(string text) =>
            text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static role => Array.ConvertAll(role.Split(':'), int.Parse));
    }

    [Fact]
    public void Maps_have_a_group_a_package_and_default_values()
    {
        // Maps 2 and 3 share one resource file and are marked with FenBao, map 4 has no resource
        // at all, and maps 3 and 4 both have group 0.
        ConfigSettings.ParseSettingsXMLToVO("""
            <Maps>
              <Map Code="1" Name="镇" GroupID="7" PicCode="11" MapType="3" ResName="town.awb" loadingImage="3" SkillLimit="101, 102" />
              <Map Code="2" GroupID="7" ResName="far.awb" FenBao="1" loadingImage="-1" SkillLimit="-1" />
              <Map Code="3" GroupID="0" ResName="far.awb" FenBao="1" />
              <Map Code="4" GroupID="0" />
            </Maps>
            """, "Settings", "");
        // For the unknown map 99 the name is empty, while the picture code falls back to the map
        // code itself.
        Assert.Equal(("镇", "", 11, 99, 3), (ConfigSettings.GetMapNameByCode(1), ConfigSettings.GetMapNameByCode(99),
            ConfigSettings.GetMapPicCodeByCode(1), ConfigSettings.GetMapPicCodeByCode(99), ConfigSettings.GetMapTypeByCode(1)));
        // Group 0 means that a map has no group: maps 3 and 4 both have it and still do not belong
        // together. Group 7 contains maps 1 and 2, hence the count of 2.
        Assert.Equal((true, false, 2),
            (ConfigSettings.IsOneGroupByMapCode(1, 2), ConfigSettings.IsOneGroupByMapCode(3, 4),
                ConfigSettings.GetGroupSettinsByMapCode(1)!.Count));
        Assert.Equal(("town", null), (ConfigSettings.GetMap3DResNameByCodeWithoutExt(1),
            ConfigSettings.GetMap3DResNameByCodeWithoutExt(99)));
        // A loadingImage of -1 and an unknown map lead to the same default picture.
        Assert.Equal(["NetImages/Map/3.jpg", "LoadGame/11.jpg", "LoadGame/11.jpg"], new[] { 1, 2, 99 }
            .Select(ConfigSettings.GetLoadingImage));
        Assert.Equal([101, 102], ConfigSettings.GetSettingMapVOByCode(1)!.SkillLimit!);
        // The text "-1" stands for no list and gives null, not an array that contains -1.
        Assert.Null(ConfigSettings.GetSettingMapVOByCode(2)!.SkillLimit);

        // Maps 2 and 3 need the same file, so it is listed once, with the first of them.
        Assert.Equal(2, Assert.Single(ConfigSettings.GetAllNeedLoadMapInfo()).Value.Code);
        ConfigSettings.ResetMapDownloadedInfo();
        // Map 1 has no FenBao and counts as downloaded from the start, whereas map 2 has to wait
        // for its file.
        Assert.Equal((true, false), (ConfigSettings.IsMapDownloaded(1), ConfigSettings.IsMapDownloaded(2)));
        // Downloads are recorded by file name, so this one call also completes map 3. Rewards are
        // recorded by map code, which is why map 2 stays without one although it shares the file.
        ConfigSettings.RecordMapDownloadedInfo("far.awb");
        ConfigSettings.SetMapDownloadRewardInfo([3]);
        Assert.Equal((true, false, true),
            (ConfigSettings.IsMapDownloaded(3), ConfigSettings.IsMapDownloadRewarded(2), ConfigSettings.IsMapDownloadRewarded(3)));
    }

    [Fact]
    public void Missing_sections_and_columns_have_default_values()
    {
        // GoodsPack lacks one of its two attributes, and the section with the brush colors is
        // missing altogether.
        ConfigSettings.ParseSettingSonXMLToVO("<Settings><SpeedConfig Tick='1,2'/><Task MaxFocusNum='7'/>" +
            "<GoodsPack MaxOvertimeTick='30'/><KeyPoints Show='1'/></Settings>",
            "SettingsSon", "");
        // The given 30 is taken over, and the absent PackDestroyTimeTick is 90 by default.
        Assert.Equal((30, 90, 7, 1), (ConfigSettings.settingsGoodsPack.MaxOvertimeTick,
            ConfigSettings.settingsGoodsPack.PackDestroyTimeTick,
            ConfigSettings.settingsTask.MaxFocusNum, ConfigSettings.KeyPointsShow));
        // Checks the number of default color names, not the names themselves.
        Assert.Equal(4, ConfigSettings.settingsSpriteBrushes.SnameBrushColor.Split(',').Length);
    }

    [Theory]
    [InlineData("SV_SCAN_SIGNLE_X2(3)", ScanType.SV_SCAN_SIGNLE_X2, new[] { 3 })]
    [InlineData("SV_SCAN_SIGNLE_X(3)", ScanType.SV_SCAN_SIGNLE_X, new[] { 3 })]
    [InlineData("SV_SCAN_SQUARE(2,3)", ScanType.SV_SCAN_SQUARE, new[] { 2, 3 })]
    [InlineData("SCAN_SQUARE(2)", ScanType.Error, new[] { 2 })]
    [InlineData("ROUNDSCAN()", ScanType.ROUNDSCAN, null)]
    [InlineData("", ScanType.Error, null)]
    public void Target_area_of_a_skill_is_parsed(string text, ScanType type, int[]? numbers)
    {
        // The name must match as a whole: SV_SCAN_SIGNLE_X is the beginning of SV_SCAN_SIGNLE_X2,
        // and the two must not be confused. An unknown name gives Error but keeps its numbers, and
        // empty parentheses give null instead of an empty array.
        var row = new MagicInfoVO();
        row.CopyFrom(XElement.Parse($"<Magic ScanType='{text}'/>"));
        Assert.Equal(type, row.ScanType);
        Assert.Equal(numbers, row.ScanPara);
    }

    [Fact]
    public void Skills_are_found_by_class()
    {
        // Skill 1 is for all classes (-1), skill 2 for class 2, and skill 3 for class 4, which has
        // no list.
        ConfigMagicInfos.ParseXMLToVO("""
            <Magics>
              <Magic ID="1" ToOcuupation="-1" Name="斩" Queue="2" ManyTimeDmage="300,1||900"
                MagicCode="1001;1002" FlyDecoration="7" MusicWeapon="a|b" />
              <Magic ID="2" ToOcuupation="2" ActionType="-5" PubCDTime="1000" />
              <Magic ID="3" ToOcuupation="4" />
            </Magics>
            """, "Magics", "");
        // Skill 1 is in each of the lists 0 to 3, and skill 2 is added to list 2, which therefore
        // has two entries.
        Assert.Equal([1, 1, 2, 1], Enumerable.Range(0, 4).Select(static occ => ConfigMagicInfos.GetOccMagicList(occ)!.Count));
        Assert.Null(ConfigMagicInfos.GetOccMagicList(4));
        var row = ConfigMagicInfos.GetMaigcInfoVOByCode(1)!;
        // The text "300,1||900" is split at the bars. The first number of each part counts, and
        // the empty part in the middle becomes 0, so that later hits keep their position.
        Assert.Equal([300, 0, 900], row.DamageTime!);
        // A single number in FlyDecoration fills both halves of the pair.
        Assert.Equal(((1001, 1002), (7, 7), 2), (row.MagicCodeVec, row.FlyDecorationVec, row.SoundEffects!.Length));
        // Queue 2 becomes 2000 ticks, and the negative action type -5 is returned as -1. The last
        // two values are the defaults for the unknown skill 9.
        Assert.Equal((2000, -1, 1000, "", -1), (ConfigMagicInfos.GetSkillQueueTicks(1), ConfigMagicInfos.GetSkillActionType(2),
            ConfigMagicInfos.GetSkillPubCDByID(2), ConfigMagicInfos.GetSkillNameByID(9), ConfigMagicInfos.GetSkillIconIDByID(9)));
        // An empty file does not delete the existing rows.
        ConfigMagicInfos.ParseXMLToVO("<Magics/>", "Magics", "");
        // The dictionary also contains skill 3, which none of the class lists from 0 to 3 holds.
        Assert.Equal((3, 2), (ConfigMagicInfos.GetMaigcInfoVODict().Count, ConfigMagicInfos.GetOccMagicList(2)!.Count));
    }

    [Fact]
    public void Next_skill_level_belongs_to_the_same_skill()
    {
        // ToOcuupation is a set of bits here: 2 is class 1, 4 is class 2, and 6 is both. The rows
        // are deliberately not in the order of their levels.
        AddBinaryTable(new ListMagicsLevelVO(), "MagicsLevel.xml", """
            <MagicsLevel SkillID="11" SkillType="7" ToOcuupation="6" SkillStar="1" Level="1" SSGoods="5" XinFaLevel="2,60" JiNengOpen="1" />
            <MagicsLevel SkillID="13" SkillType="7" ToOcuupation="2" SkillStar="2" Level="1" SSGoods="5" XinFaLevel="0,1" />
            <MagicsLevel SkillID="12" SkillType="7" ToOcuupation="4" SkillStar="1" Level="9" SSGoods="5" XinFaLevel="0,1" />
            <MagicsLevel SkillID="99" SkillType="7" ToOcuupation="8" SkillStar="1" Level="2" SSGoods="6" XinFaLevel="0,1" />
            """);
        // The order is by star and then by level: 11 (1, 1), 12 (1, 9), 13 (2, 1). Skill 99 (1, 2)
        // would come directly after 11, but its SSGoods is 6 instead of 5, so it is a different
        // skill. The last level and an unknown ID have no successor.
        Assert.Equal([12, 13, null, null], new[] { 11, 12, 13, 50 }.Select(static skill => ConfigMagicsLevel.GetNext(skill)?.SkillID));
        // Rebirths and level are combined into one number: "2,60" gives 2 * 10000 + 60.
        Assert.Equal(20060, ConfigMagicsLevel.GetMagicsLevelVOBySkillId(11)!.NeedRoleLevel);
        // A skill for several classes is listed only under the first one.
        Assert.Equal([0, 2, 1], new[] { 0, 1, 2 }.Select(static occ => ConfigMagicsLevel.GetGetMagicsLevelListByOcc(occ)!.Count));
        // With the second argument 1, skill 13 drops out of the list of class 1. Of the two, only
        // skill 11 has JiNengOpen set to 1.
        Assert.Equal(11, Assert.Single(ConfigMagicsLevel.GetGetMagicsLevelListByOcc(1, 1)!).SkillID);
        // If no skill of the type is learned, the first one is returned.
        Assert.Equal((11, -1), (ConfigMagicsLevel.GetMagicsIdListByType(7), ConfigMagicsLevel.GetMagicsIdListByType(8)));
    }

    /// <summary>The dungeon requires level 50 and one rebirth, and has no upper limits.</summary>
    [Theory]
    [InlineData(3, 49, false, true)]
    [InlineData(1, 50, true, true)]
    [InlineData(1, 10, false, false)]
    [InlineData(0, 60, false, false)]
    [InlineData(2, 10, false, true)] // After a further rebirth, the level does not matter for the download.
    public void Dungeon_requires_a_level_and_rebirths(int rebirths, int level, bool canEnter, bool canDownload)
    {
        // A maximum of 0 means no upper limit. Two dungeons share map 8, so that the search by map
        // has to choose one.
        ConfigFuBen.ParseXMLToVO("<A><Copy ID='5' MapCode='8' MinLevel='50' MaxLevel='0' MinZhuanSheng='1' MaxZhuanSheng='0'/>" +
            "<Copy ID='6' MapCode='8'/></A>", "FuBen", "");
        _leader.ChangeLifeCount = rebirths;
        _leader.Level = level;
        // The requirements 50 and 1 are returned even when entry is refused. Tuple elements are
        // evaluated from left to right, so the call has set both variables before they are read.
        Assert.Equal((canEnter, 50, 1), (ConfigFuBen.CanEnterFBByFBID(5, out var minLevel, out var minRebirths), minLevel, minRebirths));
        // Entry needs both minimums, but the download compares rebirths first and the level only
        // if the rebirths are equal. Three rebirths at level 49 therefore allow the download but
        // not the entry.
        Assert.Equal(canDownload, ConfigFuBen.CanDwonloadFBByFBID(5, out _, out _));
        // An unknown dungeon is refused, and minLevel is set to 0 instead of keeping the 50 from
        // the call before.
        Assert.Equal((false, 0), (ConfigFuBen.CanEnterFBByFBID(9, out minLevel, out _), minLevel));
        // The first dungeon of a map is returned. Unknown keys give 0 for the dungeon, 1 for the
        // level and an empty name.
        Assert.Equal((5, 0, 1, ""), (ConfigFuBen.GetFuBenIdByMapCode(8), ConfigFuBen.GetFuBenIdByMapCode(9), ConfigFuBen.GetFuBenLvByID(9),
            ConfigFuBen.GetFuBenNameByID(9)));
    }

    [Fact]
    public void NPCs_are_found_by_function_destination_and_position()
    {
        ConfigNPCs.ParseXMLToVO("""
            <NPCs>
              <NPC ID="1" SName="铁匠" MapCode="1" FunID="7,9" GoToMap="3" TaskShow="12|x" Scale="-1" Collide="0,1,0;1,2,1" />
              <NPC ID="2" SName="铁匠" MapCode="2" FunID="7" GoToMap="-1" TaskShow="-1" Scale="0.5" GatherCondition="-1,0" />
              <NPC ID="3" MapCode="3" FunID="8" GoToMap="3" Collide="1,2;3" />
            </NPCs>
            """, "npcs", "");
        // NPC 2 is the result for function 7, although NPC 1 comes first and also lists it.
        // Function 9 is the second number of NPC 1 and finds nothing.
        Assert.Equal((2, 3, null), (ConfigNPCs.GetNPCInfoVOByUIID(7)!.ID, ConfigNPCs.GetNPCInfoVOByUIID(8)!.ID,
            ConfigNPCs.GetNPCInfoVOByUIID(9)));
        Assert.Equal((3, null), (ConfigNPCs.GetNpcInfoByGotoMap(3)!.ID, ConfigNPCs.GetNpcInfoByGotoMap(4)));
        // A scale of -1 and an unknown NPC both give the normal size 1. The picture code of an
        // unknown NPC is its own ID as text.
        Assert.Equal((1, 0.5, 1, "99"), (ConfigNPCs.GetNPC3DResScaleByID(1), ConfigNPCs.GetNPC3DResScaleByID(2),
            ConfigNPCs.GetNPC3DResScaleByID(99), ConfigNPCs.GetNPCPicCodeByID(99)));
        var blacksmith = ConfigNPCs.GetNPCVOByID(1)!;
        // Collide needs two complete triples, of which the second is the size: "0,1,0;1,2,1" has
        // the height 2. The incomplete "1,2;3" of NPC 3 gives no collision. In TaskShow, the
        // invalid "x" is read as 0.
        Assert.Equal((true, 2f, 12, 0), (blacksmith.IsCollide, blacksmith.CollideSize.Y, blacksmith.TaskList![0], blacksmith.TaskList[1]));
        Assert.Equal((true, null, false),
            (ConfigNPCs.GetNPCVOByID(2)!.IsZhuoZiCaiJiNPC, ConfigNPCs.GetNPCVOByID(2)!.TaskList, ConfigNPCs.GetNPCVOByID(3)!.IsCollide));

        // Positions come from the bundle of the current map, in a file whose name starts with the
        // map code.
        AssetBundleManager.CurrentMapSettingsLoader = Bundle.Open(BundleWriter.Write(
            [("2npcs.xml", Encoding.UTF8.GetBytes("<Root><NPCs><NPC Code='2' X='500' Y='900'/></NPCs></Root>"))]), "map");
        // At (599, 801) both distances from (500, 900) are 99 and the NPC is found. At (600, 800)
        // both are 100, and the result is 0.
        Assert.Equal((2, 0), (ConfigNPCs.GetNpcIDByMapCodeXY(2, 599, 801), ConfigNPCs.GetNpcIDByMapCodeXY(2, 600, 800)));
    }

    [Fact]
    public void Items_are_found_by_name_and_by_category()
    {
        // Creates seven items whose names differ only in their number. Odd IDs have AutoUse 1,
        // which makes four of them.
        ConfigGoods.ParseXMLToVO("<A>" + string.Concat(Enumerable.Range(1, 7).Select(static id =>
            $"<Item ID='{id}' Title='剑{id}' Categoriy='19' SuitID='{id}' ToSex='-1' ToOccupation='0' AutoUse='{id % 2}'/>")) + "</A>",
                "Goods", "");
        // All seven names contain the first text, but the result ends after five IDs.
        Assert.Equal(("1,2,3,4,5", "7", ""),
            (ConfigGoods.FindGoodsFilterByName("剑"), ConfigGoods.FindGoodsFilterByName("7"), ConfigGoods.FindGoodsFilterByName("弓")));
        // The sex is compared as it is written: a row with -1 is found with -1, but not with 1.
        Assert.Equal((3, null, 4), (ConfigGoods.GetGoodsXmlNodeByCatSuitID(19, 3, -1, 0)?.ID,
            ConfigGoods.GetGoodsXmlNodeByCatSuitID(19, 3, 1, 0),
            ConfigGoods.GetAllAutoUserGoods().Count));
        // This search uses an index of its own, which is empty until LoadGoodsNamesDict has filled
        // it from the item table.
        Assert.Equal(-1, ConfigGoods.FindGoodsIDByName("剑2"));
        ConfigGoods.LoadGoodsNamesDict();
        Assert.Equal(2, ConfigGoods.FindGoodsIDByName("剑2"));
        // Properties 3 and 4 are the minimum and maximum defense, 20 is a single value.
        var item = ConfigGoods.CreateDummy(5, 807, 2, "符", "", "3,10|4,20|20,0.5", 0, 1, 3, -1);
        // Each pair in the text is an index and a value. The array has 201 places, however few
        // properties are given.
        Assert.Equal((10, 20, 0.5, 201), (item.EquipProps[3], item.EquipProps[4], item.EquipProps[20], item.EquipProps.Length));
    }

    [Fact]
    public void First_recycling_row_of_an_item_is_used()
    {
        ConfigGoods.ParseHuiShouXMLToVO("<A><HuiShou ID='1' Type='0' HuiShouGoods='5,6'/>" +
            "<HuiShou ID='2' Type='2' HuiShouGoods='0,-5,300'/><HuiShou ID='3' Type='0' HuiShouGoods='6'/></A>", "HuiShou", "");
        // An empty document must leave the rows that are already loaded in place.
        ConfigGoods.ParseHuiShouXMLToVO("<A/>", "HuiShou", "");
        // Item 6 is in rows 1 and 3, and the first of them is kept.
        Assert.Equal((1, 2, null), (ConfigGoods.GetHuiShouVOByID(6)!.ID, ConfigGoods.GetHuiShouVOByID(300)!.ID,
            ConfigGoods.GetHuiShouVOByID(7)));
        // The two rows of type 0 are left out here, and of the numbers in row 2, 0 and -5 are
        // dropped as item IDs.
        Assert.Equal([300], ConfigGoods.GetDicByType(1).Keys);
    }

    [Fact]
    public void Gates_can_be_closed_or_have_conditions()
    {
        AddBinaryTable(new ListDynamicTeleportsVO(), "DynamicTeleports.xml",
            "<DynamicTeleports ID='1' MapID='2' Key='10' IsNotShow='1'/><DynamicTeleports ID='2' MapID='2' Key='11' IsNotShow='0'/>");
        var gates = ConfigDynamicTeleports.Instance;
        // A gate is closed by IsNotShow 1. A gate without a row, such as (3, 10), can be used.
        Assert.Equal((false, true, true),
            (gates.CanUseThisTeleprot(2, 10), gates.CanUseThisTeleprot(2, 11), gates.CanUseThisTeleprot(3, 10)));
        // The row also holds state from the running game, and an active teleport overrides
        // IsNotShow.
        gates.GetDynamicTeleport(2, 10)!.TeleportActive = true;
        Assert.True(gates.CanUseThisTeleprot(2, 10));
        ConfigManager.ClearData(ClearType.ClearOnChangeScene);
        // The change of scene has discarded TeleportActive, so the gate is closed again. Instance
        // is read anew, so that the check does not depend on the object obtained before.
        Assert.False(ConfigDynamicTeleports.Instance.CanUseThisTeleprot(2, 10));

        // Both rows have the same map and key. The checks below follow the quest number of the
        // first one, so that row is the one returned.
        AddBinaryTable(new ListChuanSongMenVO(), "QiYuInFo/ChuanSongMen.xml",
            "<ChuanSongMen ID='1' MapID='2' Key='10' Type='1' TiaoJian='1000'/><ChuanSongMen ID='2' MapID='2' Key='10' Type='9'/>");
        Assert.True(ConfigChuanSongMen.Instance.ContainChuanSongMen(2, 10, out var gate));
        // The required quest itself is enough: 999 is refused and 1000 is accepted.
        _leader.CompletedMainTaskID = 999;
        Assert.False(ConfigChuanSongMen.Instance.ConditionIsEnough(gate!));
        _leader.CompletedMainTaskID = 1000;
        Assert.True(ConfigChuanSongMen.Instance.ConditionIsEnough(gate!));
        Assert.False(ConfigChuanSongMen.Instance.ContainChuanSongMen(2, 11, out _));

        // Type 2 looks up TiaoJian as a key in the adventure quests, and type 3 compares the guild
        // that owns the city with the player's own.
        var adventureGate = new ChuanSongMenVO { Type = 2, TiaoJian = 5 };
        var cityGate = new ChuanSongMenVO { Type = 3 };
        Assert.False(ConfigChuanSongMen.Instance.ConditionIsEnough(adventureGate)
            || ConfigChuanSongMen.Instance.ConditionIsEnough(cityGate));
        _leader.QiYuTaskDic[5] = new QiYuTaskData { CompletedTaskID = 7 };
        _leader.WangDuGongHuiID = 3;
        _leader.HangHuiID = 3;
        Assert.True(ConfigChuanSongMen.Instance.ConditionIsEnough(adventureGate)
            && ConfigChuanSongMen.Instance.ConditionIsEnough(cityGate));
    }

    /// <summary>
    /// Entries are separated by bars. Missing and invalid numbers become 0, a bar at the end adds
    /// an entry of zeros, and an empty text gives null. Numbers after the fourth are not compared
    /// here.
    /// </summary>
    [Theory]
    [InlineData("1001,3,1|1002,1", "1001 3 1 0|1002 1 0 0")]
    [InlineData("1001,x,1,2,3,4,5,6|", "1001 0 1 2|0 0 0 0")]
    [InlineData("", null)]
    public void Invalid_numbers_in_a_reward_are_read_as_zero(string text, string? expected) =>
        Assert.Equal(expected, GiftGoodData.ParseArray(text) is { } gifts
        ? string.Join('|', gifts.Select(static entry => $"{entry.goodID} {entry.count} {entry.isBind} {entry.forgeLevel}"))
        : null);

    [Fact]
    public void Missing_attributes_of_an_effect_have_default_values()
    {
        var completeRow = new DecorationVO();
        var emptyRow = new DecorationVO();
        completeRow.CopyFrom(XElement.Parse("<Deco Limit='1' Times='1.5' AddDeco='5,x,7' NewSounds='a|b' Sound_Sex='m|w' " +
            "SoundDelay='0.5'/>"));
        emptyRow.CopyFrom(XElement.Parse("<Deco Limit='2'/>"));
        // Limit is true for 1 and false for 2, so it is not simply a test for a value other than
        // 0.
        Assert.Equal((true, 1.5f, 0.5f, 2, 2),
            (completeRow.Limit, completeRow.Duration, completeRow.SoundDelay, completeRow.SoundEffects!.Length,
                completeRow.SoundSex.Length));
        Assert.Equal([5, 0, 7], completeRow.AddDecos!);
        // Without its attribute, SoundSex still has one element, while the other two arrays are
        // null.
        Assert.Equal((false, -1f, 0f, null, null, 1),
            (emptyRow.Limit, emptyRow.Duration, emptyRow.SoundDelay, emptyRow.SoundEffects, emptyRow.AddDecos, emptyRow.SoundSex.Length));
    }
}
