using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Buffs, meditation, maps, and data about other players.</summary>
public sealed class RoleRuleTests : RuleStage
{
    [Fact]
    public void Buff_ends_by_its_table_row_or_its_duration()
    {
        AddBinaryTable(new ListBufferVO(), "<Item ID='1' Duration='-1'/><Item ID='2' Duration='10' NotShowMap='1,2'/>");
        var now = Global.GetCorrectLocalTime();
        foreach (var (id, type, start, seconds, ignoreType, isOver) in new[]
        {
            (1, 0, now - 99999, 1, false, false), (9, 0, now, 99, false, true), // endless; unknown
            (2, 0, now - 10000, 10, false, true), (2, 0, now - 9999, 10, false, false), (2, 0, now, -1, false, true),
            (2, 1, now - 9999, 10, false, false), (2, 1, 0, 10, false, true), (2, 1, now, 0, false, true),
            (2, 1, now - 10000, 10, true, true),
        })
        {
            var state = new BufferData { BufferID = id, BufferType = type, StartTime = start, BufferSecs = seconds };
            Assert.Equal((id, type, seconds, isOver), (id, type, seconds, Global.IsBufferDataOver(state, 0, ignoreType)));
        }
        Assert.Equal((false, true), (Global.MapIsShowBuffer(new BufferData { BufferID = 2 }),
            Global.MapIsShowBuffer(new BufferData { BufferID = 1 })));
    }

    [Theory]
    [InlineData(0, 20, 100, 1)]
    [InlineData(0, 90, 0, 0)]
    [InlineData(1, 10, 300, 3)]
    [InlineData(5, 10, 900, 9)]
    [InlineData(7, 10, 0, 0)]
    public void Meditation_reward_depends_on_level_and_rebirths(int rebirths, int level, long experience, int gold)
    {
        AddDocument("MingXiang", """
            <A>
              <Row ID="1" MinZhuanSheng="-1" MaxZhuanSheng="-1" MinLevel="1" MaxLevel="9" Experience="50" BindJinBi="5" />
              <Row ID="2" MinZhuanSheng="0" MaxZhuanSheng="0" MinLevel="10" MaxLevel="80" Experience="100" BindJinBi="1" />
              <Row ID="3" MinZhuanSheng="1" MaxZhuanSheng="2" MinLevel="1" MaxLevel="80" Experience="300" BindJinBi="3" />
              <Row ID="4" MinZhuanSheng="3" MaxZhuanSheng="6" MinLevel="-1" MaxLevel="-1" Experience="900" BindJinBi="9" />
              <Row ID="5" MinZhuanSheng="7" MaxZhuanSheng="9" MinLevel="-1" MaxLevel="-1" Experience="-1" BindJinBi="9" />
            </A>
            """);
        Global.IsLoadMingXiangExprInfo = false;
        Leader.ChangeLifeCount = rebirths;
        Leader.Level = level;
        Assert.Equal((experience, gold, 0), (Global.GetMingXiangExpr(out var jinBi, out var neiGong), jinBi, Math.Max(0, neiGong)));
    }

    [Fact]
    public void NPCs_and_monsters_are_read_from_the_map_files()
    {
        AddDocument("Map1npcs", "<A><NPCs><NPC Code='5' X='300' Y='400'/><NPC Code='6' X='1' Y='2'/></NPCs></A>");
        AddDocument("Map1Monsters",
            "<A><Monsters><Monster Code='8' Area='3'/><Monster Code='9' Area='4'/><Monster Code='8' Area='5'/></Monsters></A>");
        Assert.Equal(([5, 6], [8, 9]), (Global.GetNPCListByMapCod(1)!, Global.GetMonsterListByMapCod(1)!), Lists);
        Assert.Equal((new Point(1, 2), new Point(-1, -1)), (Global.GetNPCPointByID(1, 6), Global.GetNPCPointByID(1, 99)));
        Assert.Equal((new Point(300, 400), 5), (Global.GetFirstNPCPointAndID(1, out var first), first));
        Assert.Equal((3, 0, 0), (Global.GetMonsterAreaByID(1, 8), Global.GetMonsterAreaByID(1, 99), Global.GetMonsterAreaByID(2, 8)));
        Assert.Null(Global.GetNPCListByMapCod(2));

        static bool Lists((List<int>, List<int>) a, (List<int>, List<int>) b) =>
            a.Item1.SequenceEqual(b.Item1) && a.Item2.SequenceEqual(b.Item2);
    }

    [Fact]
    public void Pets_are_hidden_in_contested_territories()
    {
        SetSystemParameters(("LingDiIDs2MapCodes", "1001,1002,1003"));
        Global.LingDiIDs2MapCodes = null;
        Assert.Equal((2, 0, 1003, 0),
            (Global.GetLingDiIDByMapCode2(1002), Global.GetLingDiIDByMapCode2(5), Global.GetMapCodeByLingDiID(3),
                Global.GetMapCodeByLingDiID(4)));
        foreach (var (map, shown) in new[] { (1001, true), (1002, false), (5, true) })
        {
            Leader.MapCode = map;
            Assert.Equal((map, shown), (map, Global.CanShowRolePet(true)));
        }
        Global.LingDiIDs2MapCodes = null;
    }

    [Fact]
    public void Frozen_state_is_known_for_the_leader_and_other_players()
    {
        Assert.True(Global.IsDongJieSprite(null));
        Assert.False(Global.IsDongJieSprite(new GSprite { RoleID = 99 }));
        Leader.DongJieStart = 5;
        Leader.DongJieMills = 3000;
        Assert.True(Global.IsDongJieSprite(new GSprite { RoleID = 7 }));
    }

    [Fact]
    public void Short_record_of_another_player_is_converted_to_a_full_one()
    {
        AddItemRows("ID='11' Categoriy='11' EquipCode='70'");
        var role = Global.ClientDataToRoleDataMini(new RoleDataMini
        {
            RoleID = 8,
            RoleName = "Ann",
            RoleSex = 1,
            VIPLevel = 3,
            DongJieSeconds = 3,
            Faction = 44,
            MyShieldLevel = 2,
            BattleNvShenID = 6,
            GoodsIDList = [new() { GoodsID = 11 }, new() { GoodsID = 12 }],
            BufferMiniInfo = [new() { BufferID = 4, BufferSecs = 5 }],
            RoleOtherCommonUseIntPamams = { [67] = 1 },
        });
        Assert.Equal((8, "Ann", 3, 3000, 44), (role.RoleID, role.RoleName, role.IsVIP, role.DongJieMills, role.HangHuiID));
        Assert.Equal((1, 11, 70, 1), (role.GoodsDataList!.Count, role.GoodsDataList[0].GoodsID, role.WeaponCode,
            role.RoleCommonUseIntPamams[67]));
        Assert.Equal((true, 2, 1, 4),
            (role.MyShieldData!.IsOpen, role.MyShieldData.Level, role.DicNvShenInfo[6].nBattleState, role.BufferDataList![0].BufferID));
    }

    [Fact]
    public void Character_uses_the_equipment_of_his_current_occupation()
    {
        Leader.Occupation = 2;
        Leader.GoodsDataList = [new() { GoodsID = 1 }];
        Assert.Equal((2, 2, true), (ViceOccUtils.GetRoleOcc(), ViceOccUtils.GetRoleOriginalOcc(), ViceOccUtils.CurrtOccIsOriginalOcc()));
        Leader.ViceOccData = new ViceOcc
        {
            OriginalOcc = 0,
            ViceOcc1 = 1,
            ViceOcc2 = -1,
            CurrentOcc = 1,
            ViceGoods = [new() { GoodsID = 2, BagIndex = 2 }, new() { GoodsID = 3, BagIndex = 1 }],
        };
        Assert.Equal(3, Assert.Single(ViceOccUtils.GetRoleCurrentGoodsList()!).GoodsID);
        Assert.Equal(("fzy_daoshi", "fzy_fashi", "fzy_zhanshi"),
            (ViceOccUtils.GetOccIconSpriteName(-1), ViceOccUtils.GetOccIconSpriteName(1), ViceOccUtils.GetOccIconSpriteName(9)));
        Assert.Null(ViceOccUtils.GetOtherRoleViceOccGoods(2, Leader));
    }

    [Fact]
    public void Heal_selects_the_friend_with_the_lowest_life()
    {
        Leader.LifeV = 50;
        Leader.MaxLifeV = 100;
        Leader.TeamID = 3;
        var leader = Add(7, GSpriteTypes.Leader, 50);
        Assert.Same(leader, UIGlobal.GetLeastBloodSpriteFromAround(0));
        var hero = Add(20, GSpriteTypes.Hero, 40);
        hero.MasterRoleID = 7;
        Assert.Same(hero, UIGlobal.GetLeastBloodSpriteFromAround(0));
        var friend = Add(8, GSpriteTypes.Other, 30);
        var otherPlayer = Add(9, GSpriteTypes.Other, 10);
        Global.Data.OtherRoles[8] = new RoleData { TeamID = 3 };
        Global.Data.OtherRoles[9] = new RoleData { TeamID = 4 };
        foreach (var (mode, healed) in new[] { (GPKModes.Normal, otherPlayer), (GPKModes.Team, friend), (GPKModes.Whole, hero) })
        {
            Leader.PKMode = (int)mode;
            Assert.Same(healed, UIGlobal.GetLeastBloodSpriteFromAround(0));
        }
        Assert.True(UIGlobal.NeedAddHP(0));

        static GSprite Add(int id, GSpriteTypes type, double life) =>
            ObjectsManager.SpriteList[id] = new GSprite { RoleID = id, SpriteType = type, VLife = life, VLifeMax = 100 };
    }
}
