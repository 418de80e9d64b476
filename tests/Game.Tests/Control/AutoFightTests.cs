using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whom he fights by himself, what he takes home, and how he goes on after what came between.</summary>
public sealed class AutoFightTests : FightStage
{
    [Fact]
    public void Whom_the_player_chooses_instead_is_fought_by_himself_too()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Monster(10, 1, 2);
        FightByItself(1);
        Assert.Equal(9, Scene.AttackingTargetID);
        Scene.SelectedTargetID = 10;
        FightByItself(3);
        Assert.Equal((10, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>What the automatic fight walks for is nothing that the player waits for.</summary>
    [Fact]
    public void A_blow_that_the_player_asks_for_comes_before_the_skill_of_the_automatic_fight()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Heavy, false);
        Assert.Equal(Heavy, Scene.AttackController.ApproachCast?.Skill.ID);
        Scene.AttackSelected();
        Assert.Equal(Plain, Scene.AttackController.ApproachCast?.Skill.ID);
    }

    /// <summary>He may have run home, behind others who are nearer.</summary>
    [Theory]
    [InlineData(Slime, 1, Slime)]
    [InlineData(Slime, 0, -1)]
    [InlineData(0, 1, -1)]
    public void Out_of_sight_his_foe_is_looked_for_until_none_is_left(int kind, int left, int expected)
    {
        Draw(1, 1, []);
        Scene.StartAutoFight(kind, true);
        Global.Data.AutoFightData!.Fighting = true;
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, left, kind, 0);
        Assert.Equal(expected, Scene.AutoFightTargetMonsterID);
    }

    [Theory]
    [InlineData(1, Heavy)]
    [InlineData(2, Cleave)]
    public void By_himself_he_strikes_many_at_once_and_one_the_harder(int foes, int expected)
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        for (var i = 0; i < foes; i++) Monster(9 + i, 2, 1 + i);
        FightByItself(0.5);
        Assert.Equal([expected], _casts);
    }

    [Fact]
    public void Without_potions_a_hurt_leader_rests_before_he_fights_on_unless_he_is_struck()
    {
        Draw(1, 1, []);
        var foe = Monster(9, 2, 1);
        Leader.LifeV = 4;
        Assert.Equal(0, Casts());
        (Scene.Targets.LastAttacker, Hero.FightState) = (foe, 1);
        Assert.NotEqual(0, Casts());
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        var next = Monster(10, 2, 1);
        Play(4);
        Assert.Equal((0, true), (Casts(), Scene.IsRecovering));
        // He would fall in the next fight if he had only just enough.
        Leader.LifeV = 8;
        Assert.Equal(0, Casts());
        // Nobody rests before whom he fights already.
        Scene.SelectedSprite = next;
        Assert.NotEqual(0, Casts());
        Assert.False(Scene.IsRecovering);
        Scene.SelectedSprite = Scene.AttackingSprite = null;
        Leader.LifeV = 9;
        Assert.NotEqual(0, Casts());
        Scene.AutoFight.StopRunning(0, true);
        Play(1);

        int Casts()
        {
            Scene.ProcessAutoDrugUse();
            _casts.Clear();
            FightByItself(2);
            return _casts.Count;
        }
    }

    /// <summary>His blessing lasts for a fight. Once it had run out he sat there with his wounds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_rests_heals_himself_blessed_or_not(bool isBlessed)
    {
        SetSystemParameters(("BuffMagic", isBlessed ? "" : "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!;
        var blessing = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        blessing.TargetType = Cast.ForFriends;
        (Leader.MagicV, Leader.LifeV, Hero.VLife, Hero.VLifeMax) = (100, 4, 4, 10);
        Monster(9, 2, 1);
        Scene.ProcessAutoDrugUse();
        FightByItself(2);
        Assert.Equal((true, Cleave), (Scene.IsRecovering, _casts.FirstOrDefault()));
    }

    /// <summary>He stopped on his way and healed himself, and nothing came of what the player wanted.</summary>
    [Fact]
    public void Who_rests_goes_to_the_friend_whom_the_player_wants_blessed()
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!;
        var blessing = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        blessing.TargetType = Cast.ForFriends;
        blessing.SearchDirection = 0;
        (Leader.MagicV, Leader.LifeV, Hero.VLife, Hero.VLifeMax) = (100, 4, 4, 10);
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 8, 1);
        Scene.ProcessAutoDrugUse();
        Scene.ExternalSkillAttack(Heavy, true);
        FightByItself(3);
        Assert.Equal([Heavy, Heavy, Cleave], _casts.Take(3));
    }

    /// <summary>His foe fled out of the range of the fight: he ran after it with his wounds, to strike it.</summary>
    [Theory]
    [InlineData(0, Cleave)]
    [InlineData(9, null)]
    public void Who_rests_heals_himself_if_he_can_and_follows_no_foe_that_the_player_has_not_chosen(double rest, int? expected)
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        (Leader.MagicV, Hero.VLife, Hero.VLifeMax) = (100, 10, 10);
        var foe = Monster(9, 12, 1);
        var settings = Global.Data.AutoFightData!;
        FightByItself(0.5);
        (Leader.LifeV, Hero.VLife, foe.Coordinate) = (4, 4, Cell(14, 14));
        settings.FightPoint = new Point(Hero.cx - (settings.GetFightRadius() - 1) * 100, Hero.cy);
        CooldownManager.AddToSkillDic(Cleave, rest);
        _casts.Clear();
        Scene.ProcessAutoDrugUse();
        FightByItself(4);
        Assert.Equal((true, expected), (Scene.IsRecovering, _casts.Count == 0 ? null : _casts[0]));
    }

    /// <summary>And what puts out the trick of his foe stays ready.</summary>
    [Fact]
    public void Who_watches_a_friend_keeps_him_in_sight_while_he_fights_by_himself()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Rush)!.MagicScripts = "Falter()";
        ConfigMonsters.MonsterXmlNode[Slime].SkillIDs = [Rush];
        Leader.MagicV = 100;
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        Monster(9, 2, 1);
        FightByItself(2);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Selected));
        Assert.Equal([Plain], _casts.Distinct());
    }

    /// <summary>What lies in reach comes to him. He ran there all the same, now and then, and stood in the body of a boss. For what fell across a river he
    /// ran over the bridge, into the pack: he waits until no foe is near.</summary>
    [Theory]
    [InlineData(9, -1, false, 9)]
    [InlineData(4, -1, false, 1)]
    [InlineData(9, 2, false, 9)]
    [InlineData(9, 15, true, 1)]
    [InlineData(9, 15, false, 9)]
    public void Who_watches_a_friend_picks_up_what_falls(int x, int bridge, bool isFoeThere, int expected)
    {
        Draw(1, 1, [.. Enumerable.Range(0, 16).Select(row => bridge < 0 || row == bridge ? "" : "......#")]);
        ConfigGoods.GoodsXmlNodeDict[Coin] = new GoodVO { ID = Coin, PickUpType = 3 };
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(x, 1).X, toY = Cell(x, 1).Y, goodsID = Coin });
        if (isFoeThere) Monster(9, 2, 1).Start();
        FightByItself(15);
        Assert.Equal(Cell(expected, 1), Hero.Coordinate);
    }

    [Fact]
    public void Who_blesses_by_himself_does_not_run_to_a_friend_for_it()
    {
        SetSystemParameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        skill.TargetType = Cast.ForFriends;
        Leader.MagicV = 100;
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 14, 14);
        Monster(9, 2, 1);
        FightByItself(4);
        Assert.Contains(Heavy, _casts);
        Assert.Equal(Cell(1, 1), Hero.Coordinate);
    }

    /// <summary>With it comes the whole pack. Who had nothing left to drink fell within seconds.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Who_fights_by_himself_calls_his_foes_while_he_has_enough_to_drink(int bottles, bool calls)
    {
        const int potion = 1001;
        SetSystemParameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"), ("AutoAddLifeVGoodsIDs", $"{potion}"));
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        skill.TargetType = Cast.ForFriends;
        skill.MagicScripts = "Buff(0.2,30,77)|Provoke(6)";
        Leader.MagicV = 100;
        Leader.GoodsDataList = [new GoodsData { GoodsID = potion, GCount = bottles }];
        Monster(9, 2, 1);
        FightByItself(4);
        Assert.Equal([calls ? Heavy : Plain], _casts.Distinct());
    }

    [Theory]
    [InlineData(true, 2, 1, true)]
    [InlineData(true, 7, 1, false)] // he wakes at the gate
    [InlineData(true, 2, 3, false)] // he wakes in another land
    [InlineData(false, 2, 1, false)]
    public void Who_falls_while_he_fights_by_himself_goes_on_if_he_rises_on_the_spot(bool byItself, int x, int map, bool goesOn)
    {
        Draw(1, 1, []);
        if (byItself)
        {
            Scene.StartAutoFight(Slime, false);
            FightByItself(0.5);
        }
        // Where none of the kind was left all others were looked for.
        Scene.AutoFightTargetMonsterID = -1;
        Scene.ProcessLeaderDead(Hero, EventArgs.Empty);
        Assert.False(Global.IsAutoFighting());
        Scene.ServerRealive(Leader.RoleID, Cell(x, 1).X, Cell(x, 1).Y, 0, map);
        Assert.Equal(goesOn, Scene.AutoFightTargetMonsterID == Slime);
    }

    /// <summary>Else he fights on his way, and stands in the town for ever.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("sent elsewhere", false)]
    [InlineData("put elsewhere", true)]
    [InlineData("done", false)] // by his last arrow
    public void A_fight_that_the_server_grants_late_begins_only_if_it_is_still_wanted(string meanwhile, bool begins)
    {
        Draw(1, 1, []);
        Scene.StartAutoFight(Slime, false);
        if (meanwhile == "sent elsewhere") Scene.AutoFindRoad(1, Cell(7, 1), ArrivalAction.None);
        if (meanwhile == "put elsewhere") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        if (meanwhile == "done") Scene.AutoFight.StopAfterLoot();
        Scene.AutoFight.OnServerReply(true);
        Assert.Equal(begins, Global.IsAutoFighting());
    }

    [Theory]
    [InlineData(true, 7, 1)]
    [InlineData(false, 7, 7)] // the server has put him elsewhere
    [InlineData(false, 2, 1)] // it has only put him right
    public void A_fight_that_was_interrupted_goes_on_against_the_same_kind(bool byFrost, int x, int begun)
    {
        Draw(1, 1, []);
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        if (byFrost)
        {
            Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
            Hero.Coordinate = Cell(x, x);
            Scene.IsMabiOver(Leader);
        }
        else Scene.ServerChangePos(Leader.RoleID, Cell(x, x).X, Cell(x, x).Y, 0);
        Assert.Equal((Cell(begun, begun), Slime), (Global.Data.AutoFightData!.FightPoint, Scene.AutoFightTargetMonsterID));
    }

    /// <summary>Else the boss of a film would count as the one before whom he was told to begin.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the server takes him elsewhere
    public void A_fight_that_waits_for_a_film_goes_on_where_it_began_or_not_at_all(bool isGone)
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        var boss = Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        boss.Start();
        Scene.ServerLinearMove(9, GActions.Walk, 750, 950, 0.2, 0, 0, [7, 1, 7, 9]);
        Assert.Equal((GActions.Run, GActions.Walk), (Hero.Action, boss.Action));
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.False(Global.IsAutoFighting());
        // Nobody runs through the film.
        Assert.Equal(GActions.Stand, Hero.Action);
        // Nor does its hero walk on, or turn away from who looks.
        Assert.Equal((0, null), (boss.Direction, StoryBoard.FindStoryBoard(9)));
        Global.Data.AutoFightData!.FightPoint = default;
        if (isGone) Scene.ClearScene();
        else ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(isGone ? default : Cell(1, 1), Global.Data.AutoFightData.FightPoint);
    }

    /// <summary>A film is seen from farther away than his way to a boss ends.</summary>
    [Fact]
    public void Who_is_sent_to_a_boss_stands_while_its_film_plays_and_then_fights_it()
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        Monster(9, 12, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(12, 1), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Slime)));
        Scene.ProcessAutoFindRoad();
        Play(0.2);
        Assert.Equal(GActions.Run, Hero.Action);
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.Equal((GActions.Stand, null), (Hero.Action, Scene.AutoFight.ActiveTargetKind));
        ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(Slime, Scene.AutoFight.ActiveTargetKind);
    }

    /// <summary>Whoever thaws while a film is shown does not fight behind it.</summary>
    [Fact]
    public void Of_two_things_that_come_between_a_fight_the_longer_one_counts()
    {
        Draw(1, 1, []);
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        Scene.AutoFight.Pause();
        Global.Data.AutoFightData!.FightPoint = default;
        for (var i = 0; i < 10; i++)
        {
            Play(0.1);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal(default, Global.Data.AutoFightData.FightPoint);
        Scene.AutoFight.Resume();
        Assert.Equal(Cell(1, 1), Global.Data.AutoFightData.FightPoint);
    }

    [Theory]
    [InlineData("frost", false)]
    [InlineData("frost", true)] // he thaws in another land
    [InlineData("frost before the end", false)] // his last arrow is on its way
    [InlineData("frost before the end and again", false)]
    [InlineData("film", false)]
    [InlineData("blow", false)]
    public void A_fight_that_was_over_or_left_behind_does_not_begin_again(string interruption, bool isElsewhere)
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        if (!isElsewhere && !interruption.StartsWith("frost before the end")) Scene.AutoFight.StopAfterLoot();
        Global.Data.AutoFightData!.FightPoint = default;
        if (interruption.StartsWith("frost")) Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        else if (interruption == "blow") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        else
        {
            Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
            ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        }
        if (interruption.StartsWith("frost before the end")) Scene.AutoFight.StopAfterLoot();
        if (interruption.EndsWith("again")) Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        if (isElsewhere)
        {
            Scene.ClearScene();
            Draw(3, 3, []);
            Scene.LoadScene(3);
        }
        for (var i = 0; i < 10; i++)
        {
            Play(0.1);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal(default, Global.Data.AutoFightData!.FightPoint);
    }

    [Fact]
    public void Frost_stops_whoever_runs_to_his_foe_by_himself()
    {
        Draw(1, 1, []);
        Monster(9, 9, 1);
        FightByItself(0.4);
        var place = Hero.Coordinate;
        Assert.NotEqual(Cell(1, 1), place);
        Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        Play(0.5);
        Assert.Equal(place, Hero.Coordinate);
    }

    /// <summary>What the last foe leaves falls a moment after him, and comes by itself once he is near.</summary>
    [Fact]
    public void A_fight_that_is_over_looks_for_nobody_else_and_ends_when_nothing_lies_out_of_reach()
    {
        Draw(1, 1, []);
        ConfigGoods.GoodsXmlNodeDict[Coin] = new GoodVO { ID = Coin, PickUpType = 3 };
        var foe = Monster(9, 2, 1);
        FightByItself(1);
        Monster(10, 1, 7);
        Fall(foe);
        Scene.AutoFight.StopAfterLoot();
        FightByItself(0.5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(12, 1).X, toY = Cell(12, 1).Y, goodsID = Coin });
        FightByItself(0.8);
        Assert.Equal((true, 0, true), (Hero.cx > Cell(2, 1).X, Scene.AttackingTargetID, Global.IsAutoFighting()));
        FightByItself(3);
        Assert.Equal((true, 0, false), (Global.InCircle(Hero.Coordinate, Cell(12, 1), GroundLoot.PickUpRange), Scene.AttackingTargetID, Global.IsAutoFighting()));
    }

    /// <summary>Each would run from one foe to the next, away from the other.</summary>
    [Theory]
    [InlineData("friend", 10)]
    [InlineData("stranger", 9)]
    [InlineData("friend far away", 9)]
    [InlineData("friend whose foe has fallen", 9)]
    [InlineData("friend who has let him go", 9)]
    [InlineData("friend, and he is struck himself", 10)] // else each blow would lead them apart
    [InlineData("stranger, and he is struck himself", 11)]
    public void Whoever_fights_by_himself_strikes_first_whom_his_friend_fights(string company, int expected)
    {
        const int Friend = 5;
        SetSystemParameters(("ZhuiJiFanWei_Monster", "15"), ("TongYongSkill", "100,200,300,100"), ("GuaJiDiTu", "200"), ("JiNengFanWei", "1200"));
        Draw(1, 1, []);
        Monster(9, 4, 1);
        var friend = Put(GSpriteTypes.Other, Friend, 7, 2);
        var foe = Monster(10, company == "friend far away" ? 14 : 7, 1);
        var attacker = Monster(11, 1, 9);
        Scene.ServerRunAction(Friend, Scene.MapCode, 0, (int)GActions.Magic, -1, -1, -1, -1, -1, foe.RoleID);
        if (company.EndsWith("go")) friend.LastAttackTicks -= 6000;
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = company.StartsWith("stranger") ? 6 : Friend }] };
        if (company.EndsWith("fallen")) Fall(foe);
        if (company.EndsWith("himself")) Scene.Targets.LastAttacker = attacker;
        FightByItself(0.3);
        Assert.Equal(expected, Scene.Targets.SelectedID);
    }

    /// <summary>Sent out for five slimes he fought one boar after another, because they stood before the slimes.</summary>
    [Theory]
    [InlineData(0, 0, 10)]
    [InlineData(0, WolvesHunted, 9)]
    [InlineData(9, 0, 9)] // who bites comes first
    public void Whoever_fights_by_himself_looks_first_for_whom_a_quest_wants(int biter, int felled, int expected)
    {
        HuntWolves(felled);
        Draw(1, 1, []);
        Monster(9, 4, 1);
        Monster(10, 14, 1).ExtensionID = Wolf;
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(biter);
        FightByItself(0.3);
        Assert.Equal(expected, Scene.Targets.SelectedID);
    }

    /// <summary>He would drink all his potions before it and fall.</summary>
    [Theory]
    [InlineData(13, -1, 10)]
    [InlineData(8, -1, 9)] // the player has let him begin before it
    [InlineData(13, Slime, 9)] // he was sent to it
    public void Whoever_fights_by_himself_goes_to_no_boss_whom_nobody_means(int x, int kind, int expected)
    {
        Draw(1, 1, []);
        Monster(9, x, 1).MonsterType = MonsterTypes.Boss;
        Monster(10, 14, 5);
        Global.Data.AutoFightData!.FightPoint = Hero.Coordinate;
        Global.Data.AutoFightData.DontAttackBigBoss = false;
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, kind)?.RoleID);
    }

    /// <summary>Those before him have run home and are left alone for a moment: he ran past them through the whole cave.</summary>
    [Theory]
    [InlineData(13, null)]
    [InlineData(8, 9)]
    public void Whoever_fights_by_himself_fights_an_elite_that_he_comes_across_and_runs_to_none(int x, int? expected)
    {
        Draw(1, 1, []);
        Monster(9, x, 1).MonsterType = MonsterTypes.Rarity;
        Scene.AttackController.GiveUp(Monster(10, 4, 1));
        Global.Data.AutoFightData!.FightPoint = Cell(1, 30);
        Global.Data.AutoFightData.DontAttackJingYing = false;
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }

    /// <summary>The settings spare elites. One that had noticed him struck him down while he fought others, and who was sent to one, or had chosen it, stood before it.</summary>
    [Theory]
    [InlineData("nothing", 10)]
    [InlineData("bites", 9)]
    [InlineData("is chosen", 9)]
    [InlineData("is wanted", 9)]
    [InlineData("has bitten and gone home", 10)]
    public void Who_leaves_elites_alone_strikes_back_and_fights_whom_he_is_sent_to(string what, int expected)
    {
        const int Elite = 102;
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Elite] = new MonsterVO { ID = Elite, MonsterType = (int)MonsterTypes.Rarity, Camp = 2, Select = 1 };
        var elite = Monster(9, 2, 1);
        (elite.ExtensionID, elite.MonsterType, elite.VLifeMax, Global.Data.AutoFightData!.DontAttackJingYing) = (Elite, MonsterTypes.Rarity, 20, true);
        if (what.Contains("bit")) (elite.AttackingSprite, elite.LastAttackTicks) = (Hero, Global.GetCorrectLocalTime());
        if (what == "is chosen") Scene.SelectedSprite = elite;
        if (what == "is wanted") Scene.StartAutoFight(Elite, false);
        FightByItself(1);
        Monster(10, 1, 3);
        if (what.EndsWith("home"))
        {
            elite.Coordinate = Cell(8, 1);
            elite.AddBuff(MonsterStates.Resting, StatusEffects.Endless);
            Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        }
        FightByItself(4);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    /// <summary>The other one finds the same.</summary>
    [Theory]
    [InlineData(false, 11, 9)]
    [InlineData(true, 11, 10)]
    [InlineData(true, 18, 9)] // he fights alone there
    public void Two_who_look_for_a_foe_at_the_same_time_choose_one_between_them(bool isFriend, int x, int expected)
    {
        SetSystemParameters(("JiNengFanWei", "1200"));
        Draw(5, 1, []);
        Monster(9, 3, 1);
        Monster(12, 6, 3);
        Monster(10, 8, 1);
        Monster(11, 10, 1);
        Put(GSpriteTypes.Other, 5, x, 1);
        if (isFriend) Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 5 }] };
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }
}
