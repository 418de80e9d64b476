using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The buttons that choose the next enemy, and single steps towards a place.</summary>
public sealed class TargetCyclingTests : MapStage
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
    public void Each_enemy_in_reach_comes_once_and_great_ones_first()
    {
        Draw(1, 1, []);
        Monster(11, Slime, 3);
        Monster(12, Slime, 2);
        Monster(13, Boss, 5);
        Monster(14, Herb, 2);
        Monster(15, Slime, 9);
        Assert.Equal([13, 12, 11, 13], Enumerable.Range(0, 4).Select(_ => Next()));
        // One that has fallen, or has gone, does not come again.
        ObjectsManager.FindSprite(12)!.VLife = 0;
        Scene.ServerRoleLeave(11);
        Assert.Equal([13, 13], Enumerable.Range(0, 2).Select(_ => Next()));
        Scene.ServerRoleLeave(13);
        Assert.Equal(0, Next());
    }

    /// <summary>The second part of the quest is done.</summary>
    [Fact]
    public void Whom_a_quest_asks_for_comes_first_and_then_who_strikes_him()
    {
        const int Quest = 7, Wolf = 104, Crab = 115;
        foreach (var kind in new[] { Wolf, Crab }) ConfigMonsters.MonsterXmlNode[kind] = new MonsterVO { ID = kind, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = Wolf, TargetNum1 = 3, TargetType2 = 1, TargetNPC2 = Crab, TargetNum2 = 1 };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal2 = 1 }];
        Draw(1, 1, []);
        Monster(11, Slime, 2);
        Monster(12, Crab, 3);
        Monster(13, Wolf, 5);
        Monster(14, Boss, 1);
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(12);
        Assert.Equal([13, 12, 14, 11], Enumerable.Range(0, 4).Select(_ => Next()));
    }

    [Fact]
    public void The_next_enemy_is_another_one_than_whoever_was_clicked_or_struck()
    {
        Draw(1, 1, []);
        Monster(11, Slime, 2);
        Monster(12, Slime, 3);
        Scene.SelectSprite(ObjectsManager.FindSprite(11));
        Assert.Equal([12, 11, 12], Enumerable.Range(0, 3).Select(_ => Next()));
        Scene.ServerRoleLeave(12);
        Assert.Equal([11, 11], Enumerable.Range(0, 2).Select(_ => Next()));
    }

    [Fact]
    public void Each_fight_begins_anew_with_the_nearest()
    {
        Draw(1, 1, []);
        Monster(11, Slime, 2);
        Monster(12, Slime, 3);
        Monster(13, Slime, 5);
        Assert.Equal([11, 12], Enumerable.Range(0, 2).Select(_ => Next()));
        Scene.SelectedSprite = null;
        Assert.Equal(11, Next());
        Scene.SelectSprite(ObjectsManager.FindSprite(12));
        Assert.Equal([11, 13], Enumerable.Range(0, 2).Select(_ => Next()));
        // Whoever has fallen finds him again who has beaten him.
        Scene.SelectedSprite = null;
        Assert.Equal(11, Next());
        Scene.Targets.ClearExceptBoss();
        Assert.Equal(11, Next());
    }

    [Theory]
    [InlineData(1, 1, 1, 1)] // there already
    [InlineData(6, 1, 3, 1)] // two cells of a longer way
    [InlineData(2, 1, 2, 1)]
    [InlineData(1, 6, 3, 3)] // past what is in the way
    public void A_step_leads_towards_a_place(int x, int y, int toX, int toY)
    {
        Draw(1, 1, ["", "", "##....", ".#...."]);
        Scene.MoveToPoint(Cell(x, y));
        Pass(1);
        Assert.Equal((Cell(toX, toY), GActions.Stand), (Hero.Coordinate, Hero.Action));
    }

    private int Next()
    {
        Scene.SelectMonsterSprite(false);
        return Scene.SelectedTargetID;
    }

    private void Monster(int id, int kind, int x)
    {
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = kind, LifeV = 10 };
        var monster = Put(GSpriteTypes.Monster, id, x, 1);
        (monster.ExtensionID, monster.MonsterType) = (kind, (MonsterTypes)ConfigMonsters.MonsterXmlNode[kind].MonsterType);
    }
}
