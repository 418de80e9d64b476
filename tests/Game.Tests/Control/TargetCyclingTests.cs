using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The keys that select the next enemy, and single steps towards a place.</summary>
public sealed class TargetCyclingTests : MapTestBase
{
    private const int Slime = 101, Boss = 401, Herb = 1101;

    public TargetCyclingTests()
    {
        SetSystemParameters(("JiNengFanWei", "500"), ("JiNengTongXin", "0"));
        ConfigMonsters.MonsterXmlNode[Slime] = new MonsterVO { ID = Slime, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigMonsters.MonsterXmlNode[Boss] = new MonsterVO { ID = Boss, MonsterType = 401, Camp = 2, Select = 1 };
        ConfigMonsters.MonsterXmlNode[Herb] = new MonsterVO { ID = Herb, MonsterType = 1101, Camp = 2, Select = 1 };
    }

    [Fact]
    public void Next_enemy_key_selects_each_enemy_once_and_bosses_first()
    {
        LoadMap(1, 1, []);
        AddMonster(11, Slime, 3);
        AddMonster(12, Slime, 2);
        AddMonster(13, Boss, 5);
        AddMonster(14, Herb, 2);
        AddMonster(15, Slime, 9);
        Assert.Equal([13, 12, 11, 13], Enumerable.Range(0, 4).Select(_ => SelectNext()));
        // Dead enemies and those that have left are skipped.
        ObjectsManager.FindSprite(12)!.VLife = 0;
        Scene.ServerRoleLeave(11);
        Assert.Equal([13, 13], Enumerable.Range(0, 2).Select(_ => SelectNext()));
        Scene.ServerRoleLeave(13);
        Assert.Equal(0, SelectNext());
    }

    /// <summary>The quest needs wolves and crabs, and the player has already killed enough crabs.</summary>
    [Fact]
    public void Next_enemy_key_prefers_quest_monsters_and_then_the_attacker()
    {
        const int Quest = 7, Wolf = 104, Crab = 115;
        foreach (var kind in new[] { Wolf, Crab })
            ConfigMonsters.MonsterXmlNode[kind] = new MonsterVO { ID = kind, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO
        {
            ID = Quest,
            TargetType1 = 1,
            TargetNPC1 = Wolf,
            TargetNum1 = 3,
            TargetType2 = 1,
            TargetNPC2 = Crab,
            TargetNum2 = 1
        };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal2 = 1 }];
        LoadMap(1, 1, []);
        AddMonster(11, Slime, 2);
        AddMonster(12, Crab, 3);
        AddMonster(13, Wolf, 5);
        AddMonster(14, Boss, 1);
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(12);
        Assert.Equal([13, 12, 14, 11], Enumerable.Range(0, 4).Select(_ => SelectNext()));
    }

    [Fact]
    public void Next_enemy_key_skips_the_current_target()
    {
        LoadMap(1, 1, []);
        AddMonster(11, Slime, 2);
        AddMonster(12, Slime, 3);
        Scene.SelectSprite(ObjectsManager.FindSprite(11));
        Assert.Equal([12, 11, 12], Enumerable.Range(0, 3).Select(_ => SelectNext()));
        Scene.ServerRoleLeave(12);
        Assert.Equal([11, 11], Enumerable.Range(0, 2).Select(_ => SelectNext()));
    }

    [Fact]
    public void Next_enemy_key_after_a_deselection_restarts_with_the_nearest()
    {
        LoadMap(1, 1, []);
        AddMonster(11, Slime, 2);
        AddMonster(12, Slime, 3);
        AddMonster(13, Slime, 5);
        Assert.Equal([11, 12], Enumerable.Range(0, 2).Select(_ => SelectNext()));
        Scene.SelectedSprite = null;
        Assert.Equal(11, SelectNext());
        Scene.SelectSprite(ObjectsManager.FindSprite(12));
        Assert.Equal([11, 13], Enumerable.Range(0, 2).Select(_ => SelectNext()));
        // After the leader's death the cycle restarts with the nearest enemy.
        Scene.SelectedSprite = null;
        Assert.Equal(11, SelectNext());
        Scene.Targets.ClearExceptBoss();
        Assert.Equal(11, SelectNext());
    }

    [Theory]
    [InlineData(1, 1, 1, 1)] // already there
    [InlineData(6, 1, 3, 1)] // two cells of a longer path
    [InlineData(2, 1, 2, 1)]
    [InlineData(1, 6, 3, 3)] // around an obstacle
    public void Single_step_leads_towards_its_destination(int x, int y, int toX, int toY)
    {
        LoadMap(1, 1, ["", "", "##....", ".#...."]);
        Scene.MoveToPoint(Cell(x, y));
        RunMovements(1);
        Assert.Equal((Cell(toX, toY), GActions.Stand), (LeaderSprite.Coordinate, LeaderSprite.Action));
    }

    private int SelectNext()
    {
        Scene.SelectMonsterSprite(false);
        return Scene.SelectedTargetID;
    }

    private void AddMonster(int id, int kind, int x)
    {
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = kind, LifeV = 10 };
        var monster = AddSprite(GSpriteTypes.Monster, id, x, 1);
        (monster.ExtensionID, monster.MonsterType) = (kind, (MonsterTypes)ConfigMonsters.MonsterXmlNode[kind].MonsterType);
    }
}
