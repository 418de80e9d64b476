using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>From a folder of sources to a package, and again after a change.</summary>
public sealed class PackageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private void Write(string path, string text)
    {
        path = Path.Combine(_folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    [Fact]
    public void A_monster_needs_a_body_that_can_fight()
    {
        const string list = """{"asset":{"version":"2.0"},"animations":[{"name":"Stand"},{"name":"Walk"},{"name":"Die"}]}""";
        Write("models/stag.glb", Model(list));
        Write("models/bodies.xml", "<Bodies><Body bundle='Monster/stag' model='stag.glb'/></Bodies>");
        Write("tables/Monsters.xml", "<Monsters>\n<Monster ID='1' ResName='stag' MonsterType='1101'/>\n<Monster ID='2' ResName='stag' MonsterType='101'/></Monsters>");
        Build(out var report);
        Assert.Contains(report.Errors, static error => error.Contains("Monsters.xml(3): ResName: stag.glb has no Attack01, Hit01"));
    }

    /// <summary>A model that has nothing but its list, which must be short.</summary>
    private static string Model(string list) => $"glTF\u0002\0\0\0{(char)(20 + list.Length)}\0\0\0{(char)list.Length}\0\0\0JSON{list}";

    [Theory]
    [InlineData("")]
    [InlineData("{\"animations\":[{\"name\":")]
    [InlineData("{}", 10)] // the end is missing
    public void A_damaged_model_is_told_with_the_row_that_needs_it(string list, int cut = 0)
    {
        Write("models/stag.glb", Model(list)[..^cut]);
        Write("models/bodies.xml", "<Bodies>\n<Body bundle='Monster/stag' model='stag.glb' loops='Stand'/></Bodies>");
        Build(out var report);
        Assert.Matches(@"bodies\.xml\(2\): the model "".*stag\.glb"" is damaged", Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("<RisingWater Part='raft' Quest='5'/>", "Part: no part of the land has a name that begins with \"raft\"")]
    [InlineData("<RisingWater Part='boat' Quest='6'/>", "Quest: SystemTasks has no 6")]
    [InlineData("<AmbientSound Sound='rian'/>", "Sound: Sound has no rian")]
    [InlineData("<Object tag='MainLigth'/>", "tag: nobody looks for \"MainLigth\"")]
    [InlineData("<FxLeaderAnimationTrigger triggerAnimation='#gate' enterClip='opne'/>", "enterClip: what it moves has no clip \"opne\"")]
    public void What_a_scenery_names_is_there(string thing, string complaint)
    {
        Write("tables/SystemTasks.xml", "<Tasks><Task ID='5'/></Tasks>");
        Write("models/land/isle.glb", Model("{\"nodes\":[{\"name\":\"boat_01\",\"mesh\":0}]}"));
        Write("maps/isle.scene", $"<Object name='isle'><Object model='isle.glb'/><Object id='gate'><ClipPlayer Clips='open.clip'/></Object>\n{thing}</Object>");
        Build(out var report);
        Assert.Contains(report.Errors, error => error.Contains("isle.scene(2): " + complaint, StringComparison.Ordinal));
    }

    private PackageBuilder Build(out BuildReport report)
    {
        var builder = new PackageBuilder(_folder + "/content", _folder + "/package");
        report = builder.Build();
        return builder;
    }

    [Fact]
    public void Folders_lists_and_plain_files_become_the_package_and_only_changes_are_made_again()
    {
        Write("package/main.txt", "plain");
        Write("package/Monster/Boar.awb/Boar.prefab", "<Object name='Boar'/>");
        Write("package/Audio.awb.xml", "<Bundle><File source='sounds/click.txt' as='Click.txt'/><Folder source='sounds' as='all/'/></Bundle>");
        Write("sounds/click.txt", "click");
        Assert.Equal((3, 0), (Build(out var report).Made, report.Errors.Count));
        var bundle = Bundle.Open(_folder + "/package/Audio.awb")!;
        Assert.Equal(["Click.txt", "all/click.txt"], bundle.AssetNames);
        bundle.Unload(withLoadedAssets: true);
        Write("sounds/click.txt", "louder");
        Assert.Equal((1, 2), (Build(out _) is var second ? (second.Made, second.Kept) : default));
        File.Delete(_folder + "/content/package/main.txt");
        Build(out _);
        Assert.False(File.Exists(_folder + "/package/main.txt"));
    }

    [Theory]
    [InlineData("content/package/main.txt")]
    [InlineData("content/package/new.txt")]
    [InlineData("far/away.txt")]
    [InlineData("package/main.txt")]
    public void Whatever_changes_is_seen_before_the_game_starts(string changed)
    {
        Write("package/main.txt", "plain");
        // The scripts, too, are built beside the folder of sources.
        Write("../far/away.txt", "plain");
        Write("package/Far.awb.xml", "<Bundle><File source='../far/away.txt' as='Away.txt'/></Bundle>");
        Build(out _);
        Assert.Equal((true, 0), BuildAndTell());
        if (changed.StartsWith("package", StringComparison.Ordinal))
            File.Delete(Path.Combine(_folder, changed));
        else
            File.WriteAllText(Path.Combine(_folder, changed), "something else");
        Assert.Equal((true, 1), BuildAndTell());

        (bool, int) BuildAndTell()
        {
            var builder = new PackageBuilder(_folder + "/content", _folder + "/package");
            return (builder.BuildAndTell(), builder.Made);
        }
    }

    [Fact]
    public void Authors_may_write_apostrophes()
    {
        Write("tables/Language.xml",
            "<Language>\n<!-- the author's -->\n<Text ChineseText=\"a\" OtherLangText=\"It's the smith's &amp; mine\"/><Text ChineseText='b'/></Language>");
        // The first screen reads a copy that is built into the program.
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
    public void Errors_name_the_source_and_come_again_until_they_are_mended()
    {
        Write("package/main.txt", "plain");
        Build(out _);
        Write("package/A.awb/A.prefab", "<Object name='A'>\n<Nothing/></Object>");
        for (var i = 0; i < 2; i++)
        {
            var builder = Build(out var report);
            Assert.Contains("A.prefab(2): there is no component \"Nothing\"", Assert.Single(report.Errors));
            Assert.Equal((1, 1), (builder.Made, builder.Kept));
        }
        File.Delete(_folder + "/content/package/A.awb/A.prefab");
        Directory.Delete(_folder + "/content/package/A.awb");
        Build(out var mended);
        Assert.Empty(mended.Errors);
        Assert.False(File.Exists(_folder + "/package/A.awb"));
    }

    [Fact]
    public void Panels_name_sprites_that_are_there_and_an_atlas_fits_every_card()
    {
        Write("pictures/common/atlas.xml", "<Atlas><Sprite Name='ring'/></Atlas>");
        Write("pictures/common/ring.png", "");
        File.WriteAllBytes(_folder + "/content/pictures/common/ring.png", ImageCodec.EncodePng(4090, 1, new byte[4090 * 4]));
        Write("ui/Test/Test.prefab", "<Object name='Test'><UISprite atlas=\"common\" spriteName='ring'/>\n<UISprite atlas=\"common\" spriteName='rign'/></Object>");
        Build(out var report);
        Assert.Contains(report.Errors, static error => error.EndsWith("Test.prefab(2): spriteName: there is no sprite \"rign\" in the atlas common", StringComparison.Ordinal));
        Assert.Contains(report.Errors, static error => error.Contains("atlas common: larger than 4096 x 4096 pixels", StringComparison.Ordinal));
    }

    /// <summary>Each row: a table, what stands in its third line, and what is said of it.</summary>
    [Theory]
    [InlineData("Monsters", "<Monster ID='1' MapCode='9'/>", "MapCode: Settings has no 9")]
    [InlineData("Monsters", "<Monster ID='1' ResName='bear'/>", "ResName: there is no Monster/bear.awb")]
    [InlineData("Monsters", "<Monster ID='1' DieSounds='squeak|boom'/>", "DieSounds: Sound has no boom")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/>", "NextTask: SystemTasks has no 6")]
    [InlineData("SystemTasks", "<Task ID='5' Taskaward='7,2,1|8,1'/>", "Taskaward: Goods has no 8")]
    [InlineData("ChengJiu", "<Tab ID='5' ChengJiuID='5' NextID='6'/>", "NextID: ChengJiu has no 6")]
    [InlineData("Decorations", "<Deco Code='1' Code='2'/>", "duplicate attribute")]
    [InlineData("MapTeleports", "<Teleport ID='1'/><Teleport ID='1'/>", "ID 1 stands already in line 3")]
    [InlineData("SystemParams", "<Param Name='SaleRange' Value='1'/><Param Name='SaleRange' Value='2'/>", "Name SaleRange stands already in line 3")]
    [InlineData("MapTeleports", "<Teleport ID='1' MapCod='1'/>", "Teleport has no column \"MapCod\"")]
    [InlineData("MapTeleports", "<Teleport ID='1'/><Teleprot ID='2'/>", "nobody reads \"Teleprot\": the rows are called \"Teleport\"")]
    [InlineData("MapTeleports", "<Teleport ID='1' X='ten'/>", "X: \"ten\" is no whole number")]
    [InlineData("QiYuInFo/ChuanSongMen", "<ChuanSongMen ID='1' MapID='1' Type='1' TiaoJian='5' Key='31'/>", "Key: the map 1 has no gate 31")]
    [InlineData("ChongWu/CWInFo", "<ChongWu ID='1' ShiQuGoods='1,'/>", "ShiQuGoods: \"1,\" is no list of numbers")]
    [InlineData("GoodsUseLimit", "<GoodsUseLimit GoodsID='7' DenialMapTypes='1,'/>", "DenialMapTypes: \"1,\" holds something else than numbers")]
    [InlineData("BroadcastInfos", "<BroadcastInfos ID='1' Times='8:30,20:00-19:00'/>", "Times: \"8:30,20:00-19:00\" cannot be read as times of day")]
    [InlineData("BroadcastInfos", "<BroadcastInfos ID='1' WeekDays='0'/>", "WeekDays: \"0\" cannot be read as days of the week")]
    [InlineData("LevelUp", "<Experience Level='2'/><Experience Level='1'/>", "Level must not fall from row to row")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='-1'/>", "players can learn the skill 5, but no row of MagicsLevel says when")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Hold(1)|Trow(2)'/>", "MagicScripts: a monster cannot \"Trow\"")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Again(1)|Then(6)'/>", "MagicScripts: Then: Magics has no trick 6")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Rush|Hit(1)'/>", "MagicScripts: \"Rush|Hit(1)\" is not \"Word(number)\" joined by |")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='9' MagicScripts='Crush(0,5)'/>", "MagicScripts: Crush has 2 numbers in its brackets instead of 1")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='8' TouchType='2' TargetPos='2'/>", "TargetPos: its key shows a circle around the hero")]
    [InlineData("Magics", "<Magic ID='5' ToOcuupation='8' TouchType='3' SkillHandleInfo='aim_point,3' ScanType='ROUNDSCAN(350)'/>",
        "ScanType: it strikes 350 around, but its key shows 300")]
    [InlineData("Monsters", "<Monster ID='1' SkillIDs='5'/>", "SkillIDs: Magics has no 5")]
    [InlineData("Sound", "<Clip Name='squeak' Player='Rolle'/>", "Player: there is no player \"Rolle\"")]
    [InlineData("Sound", "<Player Name='Role'/><Clip Name='squeak' Player='Role' ZuoQiGood='7;8'/>", "ZuoQiGood: \"7;8\" is no list of numbers")]
    [InlineData("BianShenGoods", "<BianShenOne ID='7' weapon='7|8'/>", "weapon: Goods has no 8")]
    [InlineData("Monsters", "<Monster ID='1' FallAward='7,1,50|7/8,1,50'/>", "FallAward: Goods has no 8")]
    [InlineData("Monsters", "<Monster ID='1' FallAward='7,4'/>", "FallAward: \"7,4\" is not \"goods,count,chance\" joined by |")]
    [InlineData("Monsters", "<Monster ID='1' CollideSize='1,1,1' SkillIDs='0,9'/>", "SkillIDs: 9 never begins: its AttackDistance is less than the 180")]
    [InlineData("Monsters", "<Monster ID='1' SkillIDs='11'/>", "SkillIDs: 11 strikes nobody")]
    [InlineData("Monsters",
        "<Monster ID='1' SName='a' Level='1' MaxLife='1' MonsterType='101' CollideCenter='0,0,0' CollideSize='1,1,1' Height='1' MinAttackPercent='1' MaxAttackPercent='1'/>",
        "ResName is missing")]
    [InlineData("Boss_YiLuo", "<Boss_Yiluo BOSSid='0' Goods_Show='7,2'/>", "Goods_Show: \"7,2\" is not \"goods,count,chance\" joined by |")]
    [InlineData("MoBaiChengZhu", "<MoBaiChengZhu EventTime='18:00'/>", "EventTime: \"18:00\" cannot be read as a time from and to")]
    [InlineData("KaoHuo", "<KaoHuo EventTime='18:00-19:00'/>", "EventTime: \"18:00-19:00\" is not \"\" as in MoBaiChengZhu")]
    [InlineData("SystemParams", "<Param Name='WeiYiSkill' Value='9'/>", "WeiYiSkill: 10 is missing")]
    [InlineData("SystemParams", "<Param Name='StarQuality' Value='7'/>", "StarQuality: no goods have the grade 7")]
    [InlineData("ShengWangXunZhang", "<ShengWangXunZhang ID='1' QiangHua='0,100,10,10,5,400,4'/>", "is not \"kind,life,attack,defence,hit|coins,renown\"")]
    [InlineData("StarRand", "<StarRand ID='1' Star='1;70'/>", "Star: \"1;70\" is not \"stars,weight\" joined by |")]
    [InlineData("Gifts/QianDaoGift", "<QianDaoGift Day='1' GoodsOne='7'/>", "GoodsOne: \"7\" is not \"goods,count,?bound")]
    [InlineData("TaoZhuang", "<TaoZhuang ID='1' TaoZhuangProps='3,46,1|5,x,1'/>", "is not \"pieces,attribute,value\" joined by |")]
    [InlineData("RedPacket", "<RedPacket RedPacketsLimit='a,100,1,2000'/>", "RedPacketsLimit: \"a,100,1,2000\" is not")]
    [InlineData("FuBenMap", "<Copy MapCode='0' CopyID='0'/><Copy MapCode='-1' CopyID='0'/>", "CopyID 0 stands already in line 3")]
    [InlineData("LingDiBoss", "<LingDiBoss ID='1' OtherCallCost='5'/>", "OtherCallCost: \"5\" is not \"kind,cost\"")]
    [InlineData("CoupleBattle/CoupleBattle", "<CoupleBattle ID='1' StartTime='1,20:00-21:00|1,22:00-23:00'/>", "joined by |, each once")]
    [InlineData("WoXuan/WoXuanTask", "<WoXuanTask Award1='7|7,1'/>", "Award1: \"7|7,1\" is not \"goods,count,bound")]
    [InlineData("ShiZhuang", "<ShiZhuang ID='1'/>", "See is missing")]
    [InlineData("NvShenTap", "<NvShenTap ID='2'/><NvShenTap ID='4'/>", "ID is 4, but 3 comes next")]
    [InlineData("ShenLing/ShenLingShengXing",
        "<ShenLingShengXing Level='1' Star='0'/><ShenLingShengXing Level='1' Star='1'/><ShenLingShengXing Level='2' Star='0'/><ShenLingShengXing Level='3' Star='0'/>",
        "Star is 0, but 1 comes next")]
    [InlineData("FaShen/FaShenStarInfo", "<FaShenStarInfo ID='1' Level='1' StarLevel='1'/><FaShenStarInfo ID='2' Level='1' StarLevel='1'/>",
        "Level StarLevel 1 1 stands already in line 3")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/><Task ID='6' PrevTask='-1'/>", "NextTask is 6, but 6 comes after -1")]
    [InlineData("SystemOpen", "<System ID='900512' Order='1' UIID='512'/>", "UIID: there is no panel 512")]
    [InlineData("SystemOpen", "<System Order='5'/>", "ID is missing")]
    [InlineData("SystemOpen", "<System ID='900052' Order='1' ImageOne='sys_bagg'/>", "ImageOne: there is no sprite \"sys_bagg\" in any atlas")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='9'/>", "TargetType1: a quest cannot ask for 9")]
    [InlineData("SystemTasks", "<Task ID='5' Description='击败6只' TargetNum1='7'/>", "TargetNum1 is 7, but the text says 6")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='1'/>", "TargetNPC1 is missing")]
    [InlineData("SystemTasks", "<Task ID='5' TargetType1='1' TargetNPC1='208'/>", "TargetNPC1: 208 is not a monster that fights")]
    [InlineData("SystemTasks", "<Task ID='5' NextTask='6'/><Task ID='6' PrevTask='5'/><Task ID='7' PrevTask='5' TaskClass='0'/>", "nobody gives 7, for the NextTask of 5 is 6")]
    [InlineData("SystemTasks", "<Task ID='5' Description='击败6只'/>", "TargetNum1 is 1, but the text says 6")]
    [InlineData("FuBen", "<Copy ID='1' MaxTime='x'/>", "MaxTime: \"x\" is no whole number")]
    [InlineData("Monsters", "<Monster ID='1' MinAttackPercent='9' MaxAttackPercent='5'/>", "MaxAttackPercent 5 is less than MinAttackPercent 9")]
    [InlineData("SystemTasks", "<Task ID='5' MinLevel='200'/>", "MinLevel: LevelUp has no 200")]
    [InlineData("ShangCheng/NewMall", "<Goods ID='1' TabID='1' GoodsID='7,1'/>", "Price is missing")]
    [InlineData("npcs", "<NPC ID='208' SaleID='7'/>", "SaleID: NewMall has nothing for the counter 7")]
    [InlineData("TaskZhangJie", "<ZhangJie ID='1' ZhangJieName='a' EndTaskID='0'/><ZhangJie ID='2' ZhangJieName='b' EndTaskID='-1'/>", "EndTaskID must not fall from row to row")]
    [InlineData("Goods", "<Item ID='7' Title='a' GoodsColor='FFFFFF' GoodsQuality='0' GridNum='1'/>", "IconCode is missing")]
    public void Tables_that_point_into_the_void_are_refused_with_file_and_line(string table, string row, string complaint)
    {
        Write("tables/Goods.xml", "<Goods><Item ID='7'/></Goods>");
        Write("tables/Sound.xml", "<Sounds><Player Name='Role'/><Clip Name='squeak' Folder='Battle' Player='Role'/></Sounds>");
        Write("sounds/squeak.ogg", "squeak");
        Write("tables/npcs.xml", "<NPCs><NPC ID='208'/></NPCs>");
        if (table != "Magics") Write("tables/Magics.xml", "<Magics><Magic ID='9' SkillType='9' ToOcuupation='9' AttackDistance='100'/><Magic ID='10' SkillType='9' ToOcuupation='9'/><Magic ID='11' SkillType='11' ToOcuupation='9'/></Magics>");
        Write($"tables/{table}.xml", $"<Rows>\n<!-- some -->\n{row}\n</Rows>");
        Build(out var report);
        var error = Assert.Single(report.Errors);
        Assert.Contains($"{table}.xml(3): ", error);
        Assert.Contains(complaint, error);
    }

    [Theory]
    [InlineData(1, "7|5", "SystemParams.xml(1): SheZhiMagic: the class 0 never casts 5 by itself")]
    [InlineData(1, "7,5", null)]
    [InlineData(4, "7", null)]
    public void What_heroes_cast_by_themselves_is_in_the_list_of_their_class(int use, string list, string? complaint)
    {
        Write("tables/Magics.xml", $"<Magics><Magic ID='5' SkillType='5' ToOcuupation='0' AutouUseType='{use}'/><Magic ID='7' SkillType='7' ToOcuupation='9'/></Magics>");
        Write("tables/MagicsLevel.xml", "<Rows><MagicsLevel ID='1' ToOcuupation='1' SkillType='5' SkillID='5' Level='1' XinFaLevel='0,1'/></Rows>");
        Write("tables/SystemParams.xml", $"<Params><Param Name='SheZhiMagic' Value='{list}'/></Params>");
        Build(out var report);
        Assert.Equal(complaint != null, report.Errors.Any(error => error.Contains("SheZhiMagic", StringComparison.Ordinal)));
        if (complaint != null) Assert.Contains(complaint, Assert.Single(report.Errors));
    }

    /// <summary>Levels stand inside their group, and an hour is no number of foes.</summary>
    [Theory]
    [InlineData("StarCore/StarLvUP", "<Group GroupID='1' SuitID='5'><Item ID='1' Exp='100'/><Item ID='2' Exp='100'/></Group>")]
    [InlineData("SystemTasks", "<Task ID='5' Description='7点前去找他' TargetType1='0' TargetNPC1='208'/>")]
    public void What_the_game_reads_is_not_refused(string table, string row)
    {
        Write("tables/npcs.xml", "<NPCs><NPC ID='208'/></NPCs>");
        Write($"tables/{table}.xml", $"<Rows>{row}</Rows>");
        Build(out var report);
        Assert.Empty(report.Errors);
    }

    [Theory]
    [InlineData("models/bodies.xml", "<Bodies>\n<Bdoy bundle='Pet/a' model='a.glb'/></Bodies>", "(2): nobody reads \"Bdoy\"")]
    [InlineData("models/bodies.xml", "<Bodies><Body bundle='Pet/a' model='a.glb'/>\n<Body bundle='pet/a' model='a.glb'/></Bodies>",
        "(2): bundle: another row makes \"pet/a\" already")]
    [InlineData("pictures/skills.xml", "<Atlases><Atlas Name='a'><Sprite Name='1' Source='a.png'/>\n<Sprite Name='1' Source='a.png'/></Atlas></Atlases>",
        "(2): Name 1 stands already in line 1")]
    [InlineData("pictures/common/atlas.xml", "<Atlas>\n<Sprite Name='a' Left='x'/></Atlas>", "(2): Left: \"x\" is no whole number")]
    [InlineData("package/Lines.xml", "<Lines>\n<Line", "(2): Unexpected end of file")]
    public void Lists_beside_the_tables_are_read_as_closely(string file, string text, string complaint)
    {
        Write("models/a.glb", "");
        Write(file, text);
        Build(out var report);
        Assert.Contains(report.Errors, error => error.Contains(Path.GetFileName(file) + complaint, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Level='ten'", "Level: \"ten\" is no whole number")]
    [InlineData("CollideSize='1,2'", "CollideSize: \"1,2\" are no three numbers")]
    [InlineData("Levle='10'", "Monster has no column \"Levle\"")]
    public void A_monster_says_only_what_the_game_understands(string cell, string complaint)
    {
        Write("tables/Monsters.xml", $"<Monsters><Monster ID='7' {cell}/></Monsters>");
        Build(out var report);
        Assert.EndsWith("Monsters.xml(1): " + complaint, Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("<NPC Code='5' X='150' Y='50'/>", "nobody can stand at 150, 50 of the map 1")] // a wall
    [InlineData("<NPC Code='5' X='50' Y='-90'/>", "Y: \"-90\" is less than -1, which stands for none")]
    [InlineData("<NPC Code='5' X='50'/>", "X and Y are centimetres")]
    [InlineData("<NPC Code='6' X='50' Y='50'/>", "Code: npcs has no 6")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='x'/>", "Num: \"x\" is no whole number")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='150' ToY='50' Radius='100'/>", "nobody can stand at 150, 50 of the map 1")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='2' Radius='100'/>", "To: Settings has no 2")]
    [InlineData("<Teleport Code='1' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>", "Key: a gate has a number from 10 to 99 that no other gate of its map has")]
    [InlineData("<Teleport Code='1' Key='300' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>", "Key: a gate has a number from 10 to 99 that no other gate of its map has")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/><Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>", "Key: a gate has a number from 10 to 99 that no other gate of its map has")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='1'/><Teleport Code='1' Key='10' X='50' Y='50' To='1' ToX='50' ToY='50' Radius='100'/>",
        "a great foe lives 0 from a gate: whoever backs off from it needs 2500")]
    [InlineData("<Item Path='isle' ZuDang='50,50'/>", "ZuDang: the ends of what it bars are \"x_y,x_y\"")]
    [InlineData("<Item Path='isle/light' ZuDang='50_50,50_50'/>", "Path: there is no \"light\" in the scenery")]
    [InlineData("<Item Path='isle' ZuDang='50_50,50_50'/>", "only in a dungeon a curtain lifts")]
    public void A_map_puts_people_and_gates_only_where_one_can_stand(string thing, string complaint)
    {
        Write("tables/Settings.xml", "<Settings><Map Code='1' PicCode='1' ResName='isle.awb'/></Settings>");
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/></NPCs>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7' MonsterType='301'/></Monsters>");
        Write("tables/Decorations.xml", "<Decorations><Deco Code='1'/></Decorations>");
        Write("models/land/isle.txt", "..\n.#\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", $"<Map>\n{thing}\n</Map>");
        Build(out var report);
        Assert.EndsWith("1.xml(2): " + complaint, Assert.Single(report.Errors));
    }

    [Theory]
    [InlineData("BossID='7' MaxTime='30' MinLevel='6'", null)]
    [InlineData("BossID='8' MaxTime='30' MinLevel='6'", "BossID: nobody can win")]
    [InlineData("BossID='7' MinLevel='6'", "MaxTime: a dungeon has minutes")]
    [InlineData("BossID='7' MaxTime='20' MinLevel='6'", "MaxTime is 20, but 30 in FuBenMap")]
    [InlineData("BossID='7' MaxTime='30' MinLevel='10'", "MinLevel is 10, but 6 in the Limits of maps/1.xml")]
    public void A_dungeon_can_be_entered_and_won(string cells, string? complaint)
    {
        Write("tables/Settings.xml", "<Settings><Map Code='1' PicCode='1' MapType='1' ResName='isle.awb' LevelLimit='0,6|0,-1'/></Settings>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7'/><Monster ID='8'/></Monsters>");
        Write("tables/LevelUp.xml", "<Levels><Experience Level='6'/><Experience Level='10'/></Levels>");
        Write("tables/FuBen.xml", $"<Copies><Copy ID='1' MapCode='1' {cells}/></Copies>");
        Write("tables/FuBenMap.xml", "<Copies><Copy MapCode='1' CopyID='1' MaxTime='30'/></Copies>");
        Write("tables/FuBenPingFen.xml", "<Copies><Copy ID='1' PingFenName='S' JinBiXiShu='1'/></Copies>");
        Write("models/land/isle.txt", "..\n.#\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", "<Map><Limits MinLevel='6'/><Monster Code='7' X='50' Y='50' Num='1' Radius='100'/></Map>");
        Build(out var report);
        if (complaint == null) Assert.Empty(report.Errors);
        else Assert.Contains("FuBen.xml(1): " + complaint, Assert.Single(report.Errors));
    }

    /// <summary>A lamp is 7, and Rowan, 5, takes every quest back.</summary>
    [Theory]
    [InlineData("TargetType1='0' TargetNPC1='5'", null)]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetNPC2='0' TargetMapCode2='1' TargetPos2='50,50'", null)]
    [InlineData("TargetType1='11' TargetMapCode1='1' TargetPos1='50,50' TargetType2='0' TargetNPC2='6'", null)]
    [InlineData("TargetType1='0' TargetNPC1='6'", "TargetNPC1: the way leads to 5, who takes the quest back")]
    [InlineData("TargetType1='0' TargetNPC1='5' TargetType2='8' TargetNPC2='7'", "TargetType2: nobody is sent on after a talk")]
    [InlineData("TargetType1='11' TargetMapCode1='1' TargetPos1='50,50' TargetType2='11' TargetNPC2='0' TargetMapCode2='1' TargetPos2='50,150'",
        "TargetType2: the way leads to the first place, and a quest has only one")]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetNPC2='0' TargetMapCode2='2' TargetPos2='50,50'",
        "TargetMapCode2: the way leads to the map of the first goal")]
    [InlineData("TargetType1='8' TargetNPC1='7' TargetMapCode1='1' TargetType2='11' TargetMapCode2='1' TargetPos2='50,50'", "TargetNPC2 is missing")]
    public void Both_goals_of_a_quest_are_where_the_way_leads(string cells, string? complaint)
    {
        Write("tables/Settings.xml", "<Settings><Map Code='1' PicCode='1' ResName='isle.awb'/><Map Code='2' PicCode='2' ResName='isle.awb'/></Settings>");
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/><NPC ID='6'/><NPC ID='7' GatherCondition='1,2,lamp_lit,0'/></NPCs>");
        Write("models/land/isle.txt", "..\n..\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", "<Map><NPC Code='5' X='50' Y='50'/><NPC Code='6' X='50' Y='50'/><NPC Code='7' X='50' Y='50'/></Map>");
        Write("maps/2.xml", "<Map/>");
        Write("tables/SystemTasks.xml", $"<Tasks>\n<Task ID='1' SourceNPC='5' DestNPC='5' {cells}/></Tasks>");
        Build(out var report);
        if (complaint == null) Assert.Empty(report.Errors);
        else Assert.EndsWith("SystemTasks.xml(2): " + complaint, Assert.Single(report.Errors));
    }

    /// <summary>Two lands: a wall parts the first one, and the gates between them stand in the third line of each.</summary>
    [Theory]
    [InlineData("<NPC Code='5' X='950' Y='50'/>", "", "no way leads to 950, 50 of the map 1")]
    [InlineData("<Monster Code='7' X='50' Y='50' Num='4' Radius='100'/>", "", "4 monsters have no room on 3 cells")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='2' ToX='450' ToY='50' Radius='100'/>", "", "the map 2 has no gate back to 1 near 450, 50")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='2' ToX='450' ToY='50' Radius='100'/>",
        "<Teleport Code='1' Key='10' X='550' Y='50' Radius='200' To='1' ToX='450' ToY='150'/>", "whoever arrives at 450, 50 of the map 2 stands in the gate back")]
    [InlineData("<Teleport Code='1' Key='10' X='50' Y='50' To='2' ToX='450' ToY='50' Radius='100'/>",
        "<Teleport Code='1' Key='10' X='50' Y='50' Radius='200' To='1' ToX='450' ToY='150'/>", null)]
    public void Every_place_can_be_reached_and_every_gate_leads_back(string thing, string other, string? complaint)
    {
        Write("tables/Settings.xml", "<Settings><Map Code='1' PicCode='1' ResName='isle.awb'/><Map Code='2' PicCode='2' ResName='isle.awb'/></Settings>");
        Write("tables/npcs.xml", "<NPCs><NPC ID='5'/></NPCs>");
        Write("tables/Monsters.xml", "<Monsters><Monster ID='7'/></Monsters>");
        Write("tables/Decorations.xml", "<Decorations><Deco Code='1'/></Decorations>");
        Write("models/land/isle.txt", string.Concat(Enumerable.Repeat("##########\n", 8)) + "......#...\n......#...\n");
        Write("maps/isle.scene", "<Object name='isle'/>");
        Write("maps/1.xml", $"<Map>\n\n{thing}\n</Map>");
        Write("maps/2.xml", $"<Map>\n\n{other}\n</Map>");
        Build(out var report);
        if (complaint == null) Assert.Empty(report.Errors);
        else Assert.EndsWith("1.xml(3): " + complaint, Assert.Single(report.Errors));
    }
}
