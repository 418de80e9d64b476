using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Builds packages from small folders of sources, and checks the errors that wrong sources cause.</summary>
public sealed class PackageTests : IDisposable
{
    private const string Gate = "<Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>";
    private const string GateToMap2 = "<Teleport Code='1' Key='10' X='50' Y='50' To='2' ToX='450' ToY='50' Radius='100'/>";
    private const string TwoMaps =
        "<Settings><Map Code='1' PicCode='1' ResName='isle.awb'/><Map Code='2' PicCode='2' ResName='isle.awb'/></Settings>";

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Write(string path, string text)
    {
        path = Path.Combine(_folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    [Fact]
    public void Monster_model_without_combat_clips_is_an_error()
    {
        const string list = """{"asset":{"version":"2.0"},"animations":[{"name":"Stand"},{"name":"Walk"},{"name":"Die"}]}""";
        Write("models/stag.glb", Model(list));
        Write("models/bodies.xml", "<Bodies><Body bundle='Monster/stag' model='stag.glb'/></Bodies>");
        Write("tables/Monsters.xml", "<Monsters>\n<Monster ID='1' ResName='stag' MonsterType='1101'/>\n"
            + "<Monster ID='2' ResName='stag' MonsterType='101'/></Monsters>");
        Build(out var report);
        Assert.Contains(report.Errors, static error => error.Contains("Monsters.xml(3): ResName: stag.glb has no clip Attack01, Hit01"));
    }

    /// <summary>Returns a binary glTF file that contains only its JSON part. The lengths are written as characters, so the JSON must be
    /// short.</summary>
    private static string Model(string json) => $"glTF\u0002\0\0\0{(char)(20 + json.Length)}\0\0\0{(char)json.Length}\0\0\0JSON{json}";

    [Theory]
    [InlineData("")]
    [InlineData("{\"animations\":[{\"name\":")]
    [InlineData("{}", 10)] // the end of the file is missing
    public void Damaged_model_is_reported_for_the_row_that_uses_it(string list, int cut = 0)
    {
        Write("models/stag.glb", Model(list)[..^cut]);
        Write("models/bodies.xml", "<Bodies>\n<Body bundle='Monster/stag' model='stag.glb' loops='Stand'/></Bodies>");
        Build(out var report);
        Assert.Matches(@"bodies\.xml\(2\): model: "".*stag\.glb"" is damaged", Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("<RisingWater Part='raft' Quest='5'/>", "Part: no object of the model has a name that begins with \"raft\"")]
    [InlineData("<RisingWater Part='boat' Quest='6'/>", "Quest: SystemTasks has no 6")]
    [InlineData("<AmbientSound Sound='rian'/>", "Sound: Sound has no rian")]
    [InlineData("<Object tag='MainLigth'/>", "tag: unknown tag \"MainLigth\"")]
    [InlineData("<FxLeaderAnimationTrigger triggerAnimation='#gate' enterClip='opne'/>",
        "enterClip: the animated object has no clip \"opne\"")]
    public void Scene_with_an_unknown_name_is_an_error(string element, string expected)
    {
        Write("tables/SystemTasks.xml", "<Tasks><Task ID='5'/></Tasks>");
        Write("models/land/isle.glb", Model("{\"nodes\":[{\"name\":\"boat_01\",\"mesh\":0}]}"));
        Write("maps/isle.scene",
            "<Object name='isle'><Object model='isle.glb'/><Object id='gate'><ClipPlayer Clips='open.clip'/></Object>\n"
            + $"{element}</Object>");
        Build(out var report);
        Assert.Contains(report.Errors, error => error.Contains("isle.scene(2): " + expected, StringComparison.Ordinal));
    }

    private PackageBuilder Build(out BuildReport report)
    {
        var builder = new PackageBuilder(_folder + "/content", _folder + "/package");
        report = builder.Build();
        return builder;
    }

    [Fact]
    public void Second_build_only_builds_changed_files()
    {
        Write("package/main.txt", "plain");
        Write("package/Monster/Boar.awb/Boar.prefab", "<Object name='Boar'/>");
        Write("package/Audio.awb.xml",
            "<Bundle><File source='sounds/click.txt' as='Click.txt'/><Folder source='sounds' as='all/'/></Bundle>");
        Write("sounds/click.txt", "click");
        Assert.Equal((3, 0), (Build(out var report).BuiltCount, report.Errors.Count));
        var bundle = Bundle.Open(_folder + "/package/Audio.awb")!;
        Assert.Equal(["Click.txt", "all/click.txt"], bundle.AssetNames);
        bundle.Unload(withLoadedAssets: true);
        Write("sounds/click.txt", "louder");
        Assert.Equal((1, 2), (Build(out _) is var second ? (second.BuiltCount, second.UnchangedCount) : default));
        File.Delete(_folder + "/content/package/main.txt");
        Build(out _);
        Assert.False(File.Exists(_folder + "/package/main.txt"));
    }

    [Theory]
    [InlineData("content/package/main.txt")]
    [InlineData("content/package/new.txt")]
    [InlineData("far/away.txt")]
    [InlineData("package/main.txt")]
    public void Next_start_builds_again_after_any_change(string changed)
    {
        Write("package/main.txt", "plain");
        // Some sources, such as the scripts, are outside the folder.
        Write("../far/away.txt", "plain");
        Write("package/Far.awb.xml", "<Bundle><File source='../far/away.txt' as='Away.txt'/></Bundle>");
        Build(out _);
        Assert.Equal((true, 0), BuildAgain());
        if (changed.StartsWith("package", StringComparison.Ordinal))
            File.Delete(Path.Combine(_folder, changed));
        else
            File.WriteAllText(Path.Combine(_folder, changed), "something else");
        Assert.Equal((true, 1), BuildAgain());

        (bool, int) BuildAgain()
        {
            var builder = new PackageBuilder(_folder + "/content", _folder + "/package");
            return (builder.BuildIfNeeded(), builder.BuiltCount);
        }
    }

    [Fact]
    public void Apostrophes_in_texts_reach_the_client()
    {
        Write("tables/Language.xml",
            "<Language>\n<!-- the author's -->\n<Text ChineseText=\"a\" OtherLangText=\"It's the smith's &amp; mine\"/>"
            + "<Text ChineseText='b'/></Language>");
        // The first screen reads its own copy from the resources.
        Write("package/Resources.awb.xml", "<Bundle><File source='tables/Language.xml' as='Language.xml'/></Bundle>");
        Build(out _);
        foreach (var name in (string[])["GameSite/local/GameRes.awb", "Resources.awb"])
        {
            var bundle = Bundle.Open($"{_folder}/package/{name}")!;
            var table = Vrel.Xml.XElement.Parse(bundle.LoadBytes("Language.xml")!)!;
            Assert.Equal(["It's the smith's & mine", null], table.Elements().Select(static text => text.Attribute("OtherLangText")?.Value));
            bundle.Unload(withLoadedAssets: true);
        }
    }

    [Fact]
    public void Error_names_its_source_and_is_repeated_until_it_is_fixed()
    {
        Write("package/main.txt", "plain");
        Build(out _);
        Write("package/A.awb/A.prefab", "<Object name='A'>\n<Nothing/></Object>");
        for (var i = 0; i < 2; i++)
        {
            var builder = Build(out var report);
            Assert.Contains("A.prefab(2): there is no component \"Nothing\"", Assert.Single(report.Errors));
            Assert.Equal((1, 1), (builder.BuiltCount, builder.UnchangedCount));
        }
        File.Delete(_folder + "/content/package/A.awb/A.prefab");
        Directory.Delete(_folder + "/content/package/A.awb");
        Build(out var fixedReport);
        Assert.Empty(fixedReport.Errors);
        Assert.False(File.Exists(_folder + "/package/A.awb"));
    }

    [Fact]
    public void Unknown_sprite_and_oversized_atlas_are_errors()
    {
        Write("pictures/common/atlas.xml", "<Atlas><Sprite Name='ring'/></Atlas>");
        Write("pictures/common/ring.png", "");
        File.WriteAllBytes(_folder + "/content/pictures/common/ring.png", ImageCodec.EncodePng(4090, 1, new byte[4090 * 4]));
        Write("ui/Test/Test.prefab", "<Object name='Test'><UISprite atlas=\"common\" spriteName='ring'/>\n"
            + "<UISprite atlas=\"common\" spriteName='rign'/></Object>");
        Build(out var report);
        Assert.Contains(report.Errors,
            static error => error.EndsWith("Test.prefab(2): spriteName: there is no sprite \"rign\" in the atlas common",
                StringComparison.Ordinal));
        Assert.Contains(report.Errors,
            static error => error.Contains("atlas common: larger than 4096 x 4096 pixels", StringComparison.Ordinal));
    }

    /// <summary>The row is in line 3 of its table.</summary>
    [Theory]
    [InlineData("Monsters", "<Monster ID='1' MapCode='9'/>", "MapCode: Settings has no 9")]
    [InlineData("Monsters", "<Monster ID='1' ResName='bear'/>", "ResName: there is no Monster/bear.awb")]
    [InlineData("Monsters", "<Monster ID='1' DieSounds='squeak|boom'/>", "DieSounds: Sound has no boom")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/>", "NextTask: SystemTasks has no 6")]
    [InlineData("SystemTasks", "<Task ID='5' Taskaward='7,2,1|8,1'/>", "Taskaward: Goods has no 8")]
    [InlineData("ChengJiu", "<Tab ID='5' ChengJiuID='5' NextID='6'/>", "NextID: ChengJiu has no 6")]
    [InlineData("Decorations", "<Deco Code='1' Code='2'/>", "duplicate attribute")]
    [InlineData("MapTeleports", "<Teleport ID='1'/><Teleport ID='1'/>", "ID 1 is already used in line 3")]
    [InlineData("SystemParams", "<Param Name='SaleRange' Value='1'/><Param Name='SaleRange' Value='2'/>",
        "Name SaleRange is already used in line 3")]
    [InlineData("MapTeleports", "<Teleport ID='1' MapCod='1'/>", "Teleport has no column \"MapCod\"")]
    [InlineData("MapTeleports", "<Teleport ID='1'/><Teleprot ID='2'/>", "unknown element \"Teleprot\", expected \"Teleport\"")]
    [InlineData("MapTeleports", "<Teleport ID='1' X='ten'/>", "X: \"ten\" is not a whole number")]
    [InlineData("QiYuInFo/ChuanSongMen", "<ChuanSongMen ID='1' MapID='1' Type='1' TiaoJian='5' Key='31'/>", "Key: map 1 has no gate 31")]
    [InlineData("ChongWu/CWInFo", "<ChongWu ID='1' ShiQuGoods='1,'/>", "ShiQuGoods: \"1,\" is not a list of whole numbers")]
    [InlineData("GoodsUseLimit", "<GoodsUseLimit GoodsID='7' DenialMapTypes='1,'/>", "DenialMapTypes: \"1,\" must only contain numbers")]
    [InlineData("BroadcastInfos", "<BroadcastInfos ID='1' Times='8:30,20:00-19:00'/>",
        "Times: \"8:30,20:00-19:00\" cannot be parsed as times of day")]
    [InlineData("BroadcastInfos", "<BroadcastInfos ID='1' WeekDays='0'/>", "WeekDays: \"0\" cannot be parsed as days of the week")]
    [InlineData("LevelUp", "<Experience Level='2'/><Experience Level='1'/>", "Level must not decrease from row to row")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='-1'/>", "MagicsLevel has no row for the skill 5")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Hold(1)|Trow(2)'/>", "MagicScripts: unknown keyword \"Trow\"")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Again(1)|Then(6)'/>",
        "MagicScripts: Then: Magics has no monster ability 6")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Rush|Hit(1)'/>",
        "MagicScripts: \"Rush|Hit(1)\" is not a list \"Keyword(number)|Keyword(number)\"")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Crush(0,5)'/>", "MagicScripts: Crush has 2 parameters, expected 1")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='8' TouchType='2' TargetPos='2'/>",
        "TargetPos must be 1, because the aim is a circle around the hero")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='8' TouchType='3' SkillHandleInfo='aim_point,3' ScanType='ROUNDSCAN(350)'/>",
        "ScanType: the skill has a radius of 350, but its aim shows 300")]
    [InlineData("Monsters", "<Monster ID='1' SkillIDs='5'/>", "SkillIDs: Magics has no 5")]
    [InlineData("Sound", "<Clip Name='squeak' Player='Rolle'/>", "Player: there is no player \"Rolle\"")]
    [InlineData("Sound", "<Player Name='Role'/><Clip Name='squeak' Player='Role' ZuoQiGood='7;8'/>",
        "ZuoQiGood: \"7;8\" is not a list of whole numbers")]
    [InlineData("BianShenGoods", "<BianShenOne ID='7' weapon='7|8'/>", "weapon: Goods has no 8")]
    [InlineData("Monsters", "<Monster ID='1' FallAward='7,1,50|7/8,1,50'/>", "FallAward: Goods has no 8")]
    [InlineData("Monsters", "<Monster ID='1' FallAward='7,4'/>", "FallAward: \"7,4\" is not \"goods,count,chance\" joined by |")]
    [InlineData("Monsters", "<Monster ID='1' CollideSize='1,1,1' SkillIDs='0,9'/>", "SkillIDs: AttackDistance of 9 must be at least 180")]
    [InlineData("Monsters", "<Monster ID='1' SkillIDs='11'/>", "SkillIDs: 11 hits nothing")]
    [InlineData("Monsters",
        "<Monster ID='1' SName='a' Level='1' MaxLife='1' MonsterType='101' CollideCenter='0,0,0' CollideSize='1,1,1' Height='1'"
        + " MinAttackPercent='1' MaxAttackPercent='1'/>",
        "ResName is missing")]
    [InlineData("Boss_YiLuo", "<Boss_Yiluo BOSSid='0' Goods_Show='7,2'/>", "Goods_Show: \"7,2\" is not \"goods,count,chance\" joined by |")]
    [InlineData("MoBaiChengZhu", "<MoBaiChengZhu EventTime='18:00'/>", "EventTime: \"18:00\" cannot be parsed as a period")]
    [InlineData("KaoHuo", "<KaoHuo EventTime='18:00-19:00'/>", "EventTime is \"18:00-19:00\", expected \"\" as in MoBaiChengZhu")]
    [InlineData("SystemParams", "<Param Name='WeiYiSkill' Value='9'/>", "WeiYiSkill: 10 is missing")]
    [InlineData("SystemParams", "<Param Name='StarQuality' Value='7'/>", "StarQuality: no item in Goods has the quality 7")]
    [InlineData("ShengWangXunZhang", "<ShengWangXunZhang ID='1' QiangHua='0,100,10,10,5,400,4'/>",
        "is not \"kind,life,attack,defence,hit|coins,renown\"")]
    [InlineData("StarRand", "<StarRand ID='1' Star='1;70'/>", "Star: \"1;70\" is not \"stars,weight\" joined by |")]
    [InlineData("Gifts/QianDaoGift", "<QianDaoGift Day='1' GoodsOne='7'/>", "GoodsOne: \"7\" is not \"goods,count,?bound")]
    [InlineData("TaoZhuang", "<TaoZhuang ID='1' TaoZhuangProps='3,46,1|5,x,1'/>", "is not \"pieces,attribute,value\" joined by |")]
    [InlineData("RedPacket", "<RedPacket RedPacketsLimit='a,100,1,2000'/>", "RedPacketsLimit: \"a,100,1,2000\" is not")]
    [InlineData("FuBenMap", "<Copy MapCode='0' CopyID='0'/><Copy MapCode='-1' CopyID='0'/>", "CopyID 0 is already used in line 3")]
    [InlineData("LingDiBoss", "<LingDiBoss ID='1' OtherCallCost='5'/>", "OtherCallCost: \"5\" is not \"kind,cost\"")]
    [InlineData("CoupleBattle/CoupleBattle", "<CoupleBattle ID='1' StartTime='1,20:00-21:00|1,22:00-23:00'/>", "joined by |, each once")]
    [InlineData("WoXuan/WoXuanTask", "<WoXuanTask Award1='7|7,1'/>", "Award1: \"7|7,1\" is not \"goods,count,bound")]
    [InlineData("ShiZhuang", "<ShiZhuang ID='1'/>", "See is missing")]
    [InlineData("NvShenTap", "<NvShenTap ID='2'/><NvShenTap ID='4'/>", "ID is 4, expected 3")]
    [InlineData("ShenLing/ShenLingShengXing",
        "<ShenLingShengXing Level='1' Star='0'/><ShenLingShengXing Level='1' Star='1'/>"
        + "<ShenLingShengXing Level='2' Star='0'/><ShenLingShengXing Level='3' Star='0'/>",
        "Star is 0, expected 1")]
    [InlineData("FaShen/FaShenStarInfo", "<FaShenStarInfo ID='1' Level='1' StarLevel='1'/><FaShenStarInfo ID='2' Level='1' StarLevel='1'/>",
        "Level StarLevel 1 1 is already used in line 3")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/><Task ID='6' PrevTask='-1'/>", "NextTask is 6, but PrevTask of 6 is -1")]
    [InlineData("SystemOpen", "<System ID='900512' Order='1' UIID='512'/>", "UIID: there is no panel 512")]
    [InlineData("SystemOpen", "<System Order='5'/>", "ID is missing")]
    [InlineData("SystemOpen", "<System ID='900052' Order='1' ImageOne='sys_bagg'/>",
        "ImageOne: there is no sprite \"sys_bagg\" in any atlas")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='9'/>", "TargetType1 is 9, expected one of")]
    [InlineData("SystemTasks", "<Task ID='5' Description='击败6只' TargetNum1='7'/>", "TargetNum1 is 7, but the description says 6")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='1'/>", "TargetNPC1 is missing")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='1' TargetNPC1='208'/>",
        "TargetNPC1 is 208, but TargetType1 1 needs a monster that fights")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/><Task ID='6' PrevTask='5'/><Task ID='7' PrevTask='5' TaskClass='0'/>",
        "PrevTask is 5, but NextTask of 5 is 6")]
    [InlineData("SystemTasks", "<Task ID='5' Description='击败6只'/>", "TargetNum1 is 1, but the description says 6")]
    [InlineData("FuBen", "<Copy ID='1' MaxTime='x'/>", "MaxTime: \"x\" is not a whole number")]
    [InlineData("Monsters", "<Monster ID='1' MinAttackPercent='9' MaxAttackPercent='5'/>",
        "MaxAttackPercent 5 is less than MinAttackPercent 9")]
    [InlineData("SystemTasks", "<Task ID='5' MinLevel='200'/>", "MinLevel: LevelUp has no 200")]
    [InlineData("ShangCheng/NewMall", "<Goods ID='1' TabID='1' GoodsID='7,1'/>", "Price is missing")]
    [InlineData("npcs", "<NPC ID='208' SaleID='7'/>", "SaleID: NewMall has no row with TabID 7")]
    [InlineData("TaskZhangJie", "<ZhangJie ID='1' ZhangJieName='a' EndTaskID='0'/><ZhangJie ID='2' ZhangJieName='b' EndTaskID='-1'/>",
        "EndTaskID must not decrease from row to row")]
    [InlineData("Goods", "<Item ID='7' Title='a' GoodsColor='FFFFFF' GoodsQuality='0' GridNum='1'/>", "IconCode is missing")]
    public void Wrong_table_row_is_reported_with_file_and_line(string table, string row, string expected)
    {
        Write("tables/Goods.xml", "<Goods><Item ID='7'/></Goods>");
        Write("tables/Sound.xml", "<Sounds><Player Name='Role'/><Clip Name='squeak' Folder='Battle' Player='Role'/></Sounds>");
        Write("sounds/squeak.ogg", "squeak");
        Write("tables/npcs.xml", "<NPCs><NPC ID='208'/></NPCs>");
        if (table != "Magics")
            Write("tables/Magics.xml", "<Magics><Magic ID='9' SkillType='9' ToOcuupation='9' AttackDistance='100'/>"
                + "<Magic ID='10' SkillType='9' ToOcuupation='9'/><Magic ID='11' SkillType='11' ToOcuupation='9'/></Magics>");
        Write($"tables/{table}.xml", $"<Rows>\n<!-- some -->\n{row}\n</Rows>");
        Build(out var report);
        var error = Assert.Single(report.Errors);
        Assert.Contains($"{table}.xml(3): ", error);
        Assert.Contains(expected, error);
    }

    [Theory]
    [InlineData(1, "7|5", "SystemParams.xml(1): SheZhiMagic: skill 5 is missing for occupation 0")]
    [InlineData(1, "7,5", null)]
    [InlineData(4, "7", null)]
    public void Skill_for_auto_fight_must_be_in_the_list_of_its_occupation(int use, string list, string? expected)
    {
        Write("tables/Magics.xml", $"<Magics><Magic ID='5' SkillType='5' ToOcuupation='0' AutouUseType='{use}'/>"
            + "<Magic ID='7' SkillType='7' ToOcuupation='9'/></Magics>");
        Write("tables/MagicsLevel.xml",
            "<Rows><MagicsLevel ID='1' ToOcuupation='1' SkillType='5' SkillID='5' Level='1' XinFaLevel='0,1'/></Rows>");
        Write("tables/SystemParams.xml", $"<Params><Param Name='SheZhiMagic' Value='{list}'/></Params>");
        Build(out var report);
        Assert.Equal(expected != null, report.Errors.Any(error => error.Contains("SheZhiMagic", StringComparison.Ordinal)));
        if (expected != null) Assert.Contains(expected, Assert.Single(report.Errors));
    }

    /// <summary>Two exceptions to the rules: levels may be inside a group, and a time of day in the description is not a number of
    /// monsters.</summary>
    [Theory]
    [InlineData("StarCore/StarLvUP", "<Group GroupID='1' SuitID='5'><Item ID='1' Exp='100'/><Item ID='2' Exp='100'/></Group>")]
    [InlineData("SystemTasks", "<Task ID='5' Description='7点前去找他' TargetType1='0' TargetNPC1='208'/>")]
    public void Valid_table_is_accepted(string table, string row)
    {
        Write("tables/npcs.xml", "<NPCs><NPC ID='208'/></NPCs>");
        Write($"tables/{table}.xml", $"<Rows>{row}</Rows>");
        Build(out var report);
        Assert.Empty(report.Errors);
    }

    [Theory]
    [InlineData("models/bodies.xml", "<Bodies>\n<Bdoy bundle='Pet/a' model='a.glb'/></Bodies>", "(2): unknown element \"Bdoy\"")]
    [InlineData("models/bodies.xml", "<Bodies><Body bundle='Pet/a' model='a.glb'/>\n<Body bundle='pet/a' model='a.glb'/></Bodies>",
        "(2): bundle: \"pet/a\" is already used by another row")]
    [InlineData("pictures/skills.xml",
        "<Atlases><Atlas Name='a'><Sprite Name='1' Source='a.png'/>\n<Sprite Name='1' Source='a.png'/></Atlas></Atlases>",
        "(2): Name 1 is already used in line 1")]
    [InlineData("pictures/common/atlas.xml", "<Atlas>\n<Sprite Name='a' Left='x'/></Atlas>", "(2): Left: \"x\" is not a whole number")]
    [InlineData("package/Lines.xml", "<Lines>\n<Line", "(2): Unexpected end of file")]
    public void Lists_outside_the_tables_are_checked_too(string file, string text, string expected)
    {
        Write("models/a.glb", "");
        Write(file, text);
        Build(out var report);
        Assert.Contains(report.Errors, error => error.Contains(Path.GetFileName(file) + expected, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Level='ten'", "Level: \"ten\" is not a whole number")]
    [InlineData("CollideSize='1,2'", "CollideSize: \"1,2\" is not three numbers")]
    [InlineData("Levle='10'", "Monster has no column \"Levle\"")]
    public void Monster_with_an_invalid_cell_is_an_error(string cell, string expected)
    {
        Write("tables/Monsters.xml", $"<Monsters><Monster ID='7' {cell}/></Monsters>");
        Build(out var report);
        Assert.EndsWith("Monsters.xml(1): " + expected, Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("<NPC Code='5' X='150' Y='50'/>", "150, 50 on map 1 is not walkable")] // a wall
    [InlineData("<NPC Code='5' X='50' Y='-90'/>", "Y: \"-90\" is less than -1, which means none")]
    [InlineData("<NPC Code='5' X='50'/>", "X and Y must be whole numbers, in cm")]
    [InlineData("<NPC Code='6' X='50' Y='50'/>", "Code: npcs has no 6")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='x'/>", "Num: \"x\" is not a whole number")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='150' ToY='50' Radius='100'/>", "150, 50 on map 1 is not walkable")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='2' Radius='100'/>", "To: Settings has no 2")]
    [InlineData("<Teleport Code='1' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>",
        "Key must be a number from 10 to 99 that no other gate of the map has")]
    [InlineData("<Teleport Code='1' Key='300' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>",
        "Key must be a number from 10 to 99 that no other gate of the map has")]
    [InlineData(Gate + Gate, "Key must be a number from 10 to 99 that no other gate of the map has")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='1'/>" + Gate,
        "elite or boss is 0 cm from a gate, expected at least 2500")]
    [InlineData("<Item Path='isle' ZuDang='50,50'/>", "ZuDang must be \"x_y,x_y\", the two ends of the barrier")]
    [InlineData("<Item Path='isle/light' ZuDang='50_50,50_50'/>", "Path: the scene has no object \"light\"")]
    [InlineData("<Item Path='isle' ZuDang='50_50,50_50'/>", "a boss barrier needs a dungeon, but the map has no row in FuBen")]
    public void Misplaced_object_on_a_map_is_an_error(string element, string expected)
    {
        Write("tables/Settings.xml", "<Settings><Map Code='1' PicCode='1' ResName='isle.awb'/></Settings>");
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/></NPCs>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7' MonsterType='301'/></Monsters>");
        Write("tables/Decorations.xml", "<Decorations><Deco Code='1'/></Decorations>");
        Write("models/land/isle.txt", "..\n.#\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", $"<Map>\n{element}\n</Map>");
        Build(out var report);
        Assert.EndsWith("1.xml(2): " + expected, Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("BossID='7' MaxTime='30' MinLevel='6'", null)]
    [InlineData("BossID='8' MaxTime='30' MinLevel='6'", "BossID: map 1 must have exactly one monster 8")]
    [InlineData("BossID='7' MinLevel='6'", "MaxTime must be at least 1 minute")]
    [InlineData("BossID='7' MaxTime='20' MinLevel='6'", "MaxTime is 20, but 30 in FuBenMap")]
    [InlineData("BossID='7' MaxTime='30' MinLevel='10'", "MinLevel is 10, but 6 in the Limits of maps/1.xml")]
    public void Dungeon_that_cannot_be_entered_or_won_is_an_error(string cells, string? expected)
    {
        Write("tables/Settings.xml",
            "<Settings><Map Code='1' PicCode='1' MapType='1' ResName='isle.awb' LevelLimit='0,6|0,-1'/></Settings>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7'/><Monster ID='8'/></Monsters>");
        Write("tables/LevelUp.xml", "<Levels><Experience Level='6'/><Experience Level='10'/></Levels>");
        Write("tables/FuBen.xml", $"<Copies><Copy ID='1' MapCode='1' {cells}/></Copies>");
        Write("tables/FuBenMap.xml", "<Copies><Copy MapCode='1' CopyID='1' MaxTime='30'/></Copies>");
        Write("tables/FuBenPingFen.xml", "<Copies><Copy ID='1' PingFenName='S' JinBiXiShu='1'/></Copies>");
        Write("models/land/isle.txt", "..\n.#\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", "<Map><Limits MinLevel='6'/><Monster Code='7' X='50' Y='50' Num='1' Radius='100'/></Map>");
        Build(out var report);
        if (expected == null) Assert.Empty(report.Errors);
        else Assert.Contains("FuBen.xml(1): " + expected, Assert.Single(report.Errors));
    }

    /// <summary>The client reads the level from the table, the server from the map.</summary>
    [Theory]
    [InlineData("LevelLimit='0,6|0,-1'", true)]
    [InlineData("LevelLimit='0,5|0,-1'", false)]
    [InlineData("", false)]
    public void Map_with_different_levels_for_client_and_server_is_an_error(string limit, bool isValid)
    {
        Write("tables/Settings.xml", $"<Settings><Map Code='1' PicCode='1' ResName='isle.awb' {limit}/></Settings>");
        Write("tables/LevelUp.xml", "<Levels><Experience Level='6'/></Levels>");
        Write("models/land/isle.txt", "..\n.#\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", "<Map><Limits MinLevel='6'/></Map>");
        Build(out var report);
        if (isValid) Assert.Empty(report.Errors);
        else Assert.Contains("but MinLevel is 6 in the Limits of maps/1.xml", Assert.Single(report.Errors));
    }

    /// <summary>7 is a lamp. NPC 5 ends the quest.</summary>
    [Theory]
    [InlineData("TargetType1='0' TargetNPC1='5'", null)]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetNPC2='0' TargetMapCode2='1' TargetPos2='50,50'",
        null)]
    [InlineData("TargetType1='11' TargetMapCode1='1' TargetPos1='50,50' TargetType2='0' TargetNPC2='6'", null)]
    [InlineData("TargetType1='0' TargetNPC1='6'", "TargetNPC1: the route would lead to 5, because that NPC ends the quest")]
    [InlineData("TargetType1='0' TargetNPC1='5' TargetType2='8' TargetNPC2='7'",
        "TargetType2: a quest cannot have a second goal after a talk")]
    [InlineData("TargetType1='11' TargetMapCode1='1' TargetPos1='50,50' TargetType2='11' TargetNPC2='0' TargetMapCode2='1' " +
        "TargetPos2='50,150'",
        "TargetType2: a quest can have only one place to find")]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetNPC2='0' TargetMapCode2='2' TargetPos2='50,50'",
        "TargetMapCode2 must be the map of the first goal")]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetMapCode2='1' TargetPos2='50,50'",
        "TargetNPC2 is missing")]
    public void Quest_goal_that_its_route_misses_is_an_error(string cells, string? expected)
    {
        Write("tables/Settings.xml", TwoMaps);
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/><NPC ID='6'/><NPC ID='7' GatherCondition='1,2,lamp_lit,0'/></NPCs>");
        Write("models/land/isle.txt", "..\n..\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", "<Map><NPC Code='5' X='50' Y='50'/><NPC Code='6' X='50' Y='50'/><NPC Code='7' X='50' Y='50'/></Map>");
        Write("maps/2.xml", "<Map/>");
        Write("tables/SystemTasks.xml", $"<Tasks>\n<Task ID='1' SourceNPC='5' DestNPC='5' {cells}/></Tasks>");
        Build(out var report);
        if (expected == null) Assert.Empty(report.Errors);
        else Assert.EndsWith("SystemTasks.xml(2): " + expected, Assert.Single(report.Errors));
    }

    /// <summary>Two maps with the same grid: a wall divides it, and the cells on its right cannot be reached. The element is in line 3 of
    /// its map.</summary>
    [Theory]
    [InlineData("<NPC Code='5' X='950' Y='50'/>", "", "950, 50 on map 1 cannot be reached")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='4' Radius='100'/>", "", "Num: 4 monsters need 8 cells, but Radius covers 3")]
    [InlineData(GateToMap2, "", "map 2 has no gate back to map 1 near 450, 50")]
    [InlineData(GateToMap2,
        "<Teleport Code='1' Key='10' X='550' Y='50' Radius='200' To='1' ToX='450' ToY='150'/>",
            "arrival at 450, 50 on map 2 is inside the gate back")]
    [InlineData(GateToMap2,
        "<Teleport Code='1' Key='10' X='50' Y='50' Radius='200' To='1' ToX='450' ToY='150'/>", null)]
    public void Unreachable_place_or_one_way_gate_is_an_error(string element, string other, string? expected)
    {
        Write("tables/Settings.xml", TwoMaps);
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/></NPCs>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7'/></Monsters>");
        Write("tables/Decorations.xml", "<Decorations><Deco Code='1'/></Decorations>");
        Write("models/land/isle.txt", string.Concat(Enumerable.Repeat("##########\n", 8)) + "......#...\n......#...\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", $"<Map>\n\n{element}\n</Map>");
        Write("maps/2.xml", $"<Map>\n\n{other}\n</Map>");
        Build(out var report);
        if (expected == null) Assert.Empty(report.Errors);
        else Assert.EndsWith("1.xml(3): " + expected, Assert.Single(report.Errors));
    }
}
