using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The auto-fight: which enemies it attacks, what it picks up, and how it resumes after an interruption.</summary>
public sealed class AutoFightTests : CombatTestBase
{
    [Fact]
    public void Auto_fight_with_a_newly_selected_enemy_attacks_it()
    {
        LoadMap(1, 1, []);
        Scene.SelectedSprite = AddMonster(9, 2, 1);
        AddMonster(10, 1, 2);
        PlayAutoFight(1);
        Assert.Equal(9, Scene.AttackingTargetID);
        Scene.SelectedTargetID = 10;
        PlayAutoFight(3);
        Assert.Equal((10, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>The player's attack replaces the cast for which the auto-fight is walking into range.</summary>
    [Fact]
    public void Attack_key_during_auto_fight_replaces_its_cast()
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddMonster(9, 9, 1);
        Scene.ExternalSkillAttack(StrongSkill, false);
        Assert.Equal(StrongSkill, Scene.AttackController.ApproachCast?.Skill.ID);
        Scene.AttackSelected();
        Assert.Equal(BasicAttack, Scene.AttackController.ApproachCast?.Skill.ID);
    }

    /// <summary>The last visible enemy may have reset. While more of its kind are left, the auto-fight must not switch to other kinds that
    /// stand closer.</summary>
    [Theory]
    [InlineData(Slime, 1, Slime)]
    [InlineData(Slime, 0, -1)]
    [InlineData(0, 1, -1)]
    public void Auto_fight_without_visible_targets_searches_its_kind_until_none_is_left(int kind, int left, int expected)
    {
        LoadMap(1, 1, []);
        Scene.StartAutoFight(kind, true);
        Global.Data.AutoFightData!.Fighting = true;
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, left, kind, 0);
        Assert.Equal(expected, Scene.AutoFightTargetMonsterID);
    }

    [Theory]
    [InlineData(1, StrongSkill)]
    [InlineData(2, AreaSkill)]
    public void Auto_fight_uses_area_skills_only_against_several_enemies(int enemyCount, int expected)
    {
        LoadMap(1, 1, []);
        Leader.MagicV = 100;
        for (var i = 0; i < enemyCount; i++) AddMonster(9 + i, 2, 1 + i);
        PlayAutoFight(0.5);
        Assert.Equal([expected], _casts);
    }

    [Fact]
    public void Wounded_leader_without_potions_rests_unless_attacked()
    {
        LoadMap(1, 1, []);
        var enemy = AddMonster(9, 2, 1);
        Leader.LifeV = 4;
        Assert.Equal(0, Casts());
        (Scene.Targets.LastAttacker, LeaderSprite.FightState) = (enemy, 1);
        Assert.NotEqual(0, Casts());
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        var next = AddMonster(10, 2, 1);
        Play(4);
        Assert.Equal((0, true), (Casts(), Scene.IsRecovering));
        // With so little life the leader would die in the next fight, so he continues to rest.
        Leader.LifeV = 8;
        Assert.Equal(0, Casts());
        // The leader does not rest while an enemy is selected.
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
            PlayAutoFight(2);
            return _casts.Count;
        }
    }

    /// <summary>The buff lasts for one fight. Regression: when it had run out, the leader rested without healing himself.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Resting_leader_with_or_without_buff_heals_himself(bool isBlessed)
    {
        SetSystemParameters(("BuffMagic", isBlessed ? "" : "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(AreaSkill)!;
        var blessing = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        blessing.TargetType = Cast.ForFriends;
        (Leader.MagicV, Leader.LifeV, LeaderSprite.VLife, LeaderSprite.VLifeMax) = (100, 4, 4, 10);
        AddMonster(9, 2, 1);
        Scene.ProcessAutoDrugUse();
        PlayAutoFight(2);
        Assert.Equal((true, AreaSkill), (Scene.IsRecovering, _casts.FirstOrDefault()));
    }

    /// <summary>Regression: the leader stopped on his way and healed himself, and the player's skill was never cast.</summary>
    [Fact]
    public void Resting_leader_with_a_requested_buff_walks_to_the_friend()
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(AreaSkill)!;
        var blessing = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        blessing.TargetType = Cast.ForFriends;
        blessing.SearchDirection = 0;
        (Leader.MagicV, Leader.LifeV, LeaderSprite.VLife, LeaderSprite.VLifeMax) = (100, 4, 4, 10);
        Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 8, 1);
        Scene.ProcessAutoDrugUse();
        Scene.ExternalSkillAttack(StrongSkill, true);
        PlayAutoFight(3);
        Assert.Equal([StrongSkill, StrongSkill, AreaSkill], _casts.Take(3));
    }

    /// <summary>Regression: the enemy fled out of the range of the fight, and the wounded leader ran after it.</summary>
    [Theory]
    [InlineData(0, AreaSkill)]
    [InlineData(9, null)]
    public void Resting_leader_heals_himself_and_pursues_no_enemy(double cooldown, int? expected)
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(AreaSkill)!;
        healing.TargetType = Cast.ForFriends;
        healing.SkillType = Cast.HealSkillType;
        (Leader.MagicV, LeaderSprite.VLife, LeaderSprite.VLifeMax) = (100, 10, 10);
        var enemy = AddMonster(9, 12, 1);
        var settings = Global.Data.AutoFightData!;
        PlayAutoFight(0.5);
        (Leader.LifeV, LeaderSprite.VLife, enemy.Coordinate) = (4, 4, Cell(14, 14));
        settings.FightPoint = new Point(LeaderSprite.cx - (settings.GetFightRadius() - 1) * 100, LeaderSprite.cy);
        CooldownManager.AddToSkillDic(AreaSkill, cooldown);
        _casts.Clear();
        Scene.ProcessAutoDrugUse();
        PlayAutoFight(4);
        Assert.Equal((true, expected), (Scene.IsRecovering, _casts.Count == 0 ? null : _casts[0]));
    }

    /// <summary>The auto-fight only uses the basic attack here, because it leaves the skill that can interrupt the enemy to the
    /// player.</summary>
    [Fact]
    public void Auto_fight_with_a_selected_friend_keeps_him_selected()
    {
        LoadMap(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(MonsterCharge)!.MagicScripts = "Falter()";
        ConfigMonsters.MonsterXmlNode[Slime].SkillIDs = [MonsterCharge];
        Leader.MagicV = 100;
        var friend = Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 4, 5);
        AddMonster(9, 2, 1);
        PlayAutoFight(2);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Selected));
        Assert.Equal([BasicAttack], _casts.Distinct());
    }

    /// <summary>Loot in reach needs no walk. For other loot the leader waits until no enemy is near. Regression: for loot across the river
    /// he crossed the bridge, into a group of monsters.</summary>
    [Theory]
    [InlineData(9, -1, false, 9)]
    [InlineData(4, -1, false, 1)]
    [InlineData(9, 2, false, 9)]
    [InlineData(9, 15, true, 1)]
    [InlineData(9, 15, false, 9)]
    public void Auto_fight_with_a_selected_friend_picks_up_loot(int x, int bridgeRow, bool isEnemyNear, int expected)
    {
        LoadMap(1, 1, [.. Enumerable.Range(0, 16).Select(row => bridgeRow < 0 || row == bridgeRow ? "" : "......#")]);
        ConfigGoods.GoodsXmlNodeDict[Coins] = new GoodVO { ID = Coins, PickUpType = 3 };
        Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 4, 5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(x, 1).X, toY = Cell(x, 1).Y, goodsID = Coins });
        if (isEnemyNear) AddMonster(9, 2, 1).Start();
        PlayAutoFight(15);
        Assert.Equal(Cell(expected, 1), LeaderSprite.Coordinate);
    }

    [Fact]
    public void Auto_fight_buff_with_a_distant_friend_is_cast_in_place()
    {
        SetSystemParameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        LoadMap(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        skill.TargetType = Cast.ForFriends;
        Leader.MagicV = 100;
        Scene.SelectedSprite = AddSprite(GSpriteTypes.Other, 12, 14, 14);
        AddMonster(9, 2, 1);
        PlayAutoFight(4);
        Assert.Contains(StrongSkill, _casts);
        Assert.Equal(Cell(1, 1), LeaderSprite.Coordinate);
    }

    /// <summary>The buff provokes the whole group. Regression: a leader without potions died within seconds.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Auto_fight_provokes_monsters_only_with_spare_potions(int potions, bool isProvoking)
    {
        const int potion = 1001;
        SetSystemParameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"),
            ("AutoAddLifeVGoodsIDs", $"{potion}"));
        LoadMap(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        skill.TargetType = Cast.ForFriends;
        skill.MagicScripts = "Buff(0.2,30,77)|Provoke(6)";
        Leader.MagicV = 100;
        Leader.GoodsDataList = [new GoodsData { GoodsID = potion, GCount = potions }];
        AddMonster(9, 2, 1);
        PlayAutoFight(4);
        Assert.Equal([isProvoking ? StrongSkill : BasicAttack], _casts.Distinct());
    }

    [Theory]
    [InlineData(true, 2, 1, true)]
    [InlineData(true, 7, 1, false)] // respawns at the gate
    [InlineData(true, 2, 3, false)] // respawns on another map
    [InlineData(false, 2, 1, false)]
    public void Auto_fight_after_death_resumes_only_in_place(bool isAutoFight, int x, int map, bool isResumed)
    {
        LoadMap(1, 1, []);
        if (isAutoFight)
        {
            Scene.StartAutoFight(Slime, false);
            PlayAutoFight(0.5);
        }
        // The auto-fight sets -1 when no monster of its kind is left. It must still resume against the original kind.
        Scene.AutoFightTargetMonsterID = -1;
        Scene.ProcessLeaderDead(LeaderSprite, EventArgs.Empty);
        Assert.False(Global.IsAutoFighting());
        Scene.ServerRealive(Leader.RoleID, Cell(x, 1).X, Cell(x, 1).Y, 0, map);
        Assert.Equal(isResumed, Scene.AutoFightTargetMonsterID == Slime);
    }

    /// <summary>If the server agrees late, the leader may have another destination by then. He must neither fight on his way nor stand in
    /// the town forever.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("sent elsewhere", false)]
    [InlineData("moved by the server", true)]
    [InlineData("stopped", false)] // the last required enemy dies
    public void Auto_fight_with_late_server_consent_starts_only_if_still_wanted(string meanwhile, bool isStarted)
    {
        LoadMap(1, 1, []);
        Scene.StartAutoFight(Slime, false);
        if (meanwhile == "sent elsewhere") Scene.AutoFindRoad(1, Cell(7, 1), ArrivalAction.None);
        if (meanwhile == "moved by the server") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        if (meanwhile == "stopped") Scene.AutoFight.StopAfterLoot();
        Scene.AutoFight.OnServerReply(true);
        Assert.Equal(isStarted, Global.IsAutoFighting());
    }

    [Theory]
    [InlineData(true, 7, 1)]
    [InlineData(false, 7, 7)] // moved far away by the server
    [InlineData(false, 2, 1)] // a small correction by the server
    public void Interrupted_auto_fight_resumes_against_the_same_kind(bool isFrozen, int x, int expected)
    {
        LoadMap(1, 1, []);
        AddMonster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        PlayAutoFight(0.2);
        if (isFrozen)
        {
            Scene.AddDongJieStatus(LeaderSprite, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
            LeaderSprite.Coordinate = Cell(x, x);
            Scene.IsMabiOver(Leader);
        }
        else Scene.ServerChangePos(Leader.RoleID, Cell(x, x).X, Cell(x, x).Y, 0);
        Assert.Equal((Cell(expected, expected), Slime), (Global.Data.AutoFightData!.FightPoint, Scene.AutoFightTargetMonsterID));
    }

    /// <summary>The starting point must be the one from before the cutscene. Otherwise it would be next to the boss, and the auto-fight
    /// would attack it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the leader leaves the map
    public void Auto_fight_paused_by_a_cutscene_resumes_at_its_starting_point_on_the_same_map(bool isGone)
    {
        LoadMap(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        var boss = AddMonster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        PlayAutoFight(0.2);
        boss.Start();
        Scene.ServerLinearMove(9, GActions.Walk, 750, 950, 0.2, 0, 0, [7, 1, 7, 9]);
        Assert.Equal((GActions.Run, GActions.Walk), (LeaderSprite.Action, boss.Action));
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.False(Global.IsAutoFighting());
        // The leader stands still during the cutscene.
        Assert.Equal(GActions.Stand, LeaderSprite.Action);
        // The boss does not walk on either, and it looks north.
        Assert.Equal((0, null), (boss.Direction, StoryBoard.FindStoryBoard(9)));
        Global.Data.AutoFightData!.FightPoint = default;
        if (isGone) Scene.ClearScene();
        else ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(isGone ? default : Cell(1, 1), Global.Data.AutoFightData.FightPoint);
    }

    /// <summary>The cutscene starts before the leader has reached the boss.</summary>
    [Fact]
    public void Route_to_a_boss_pauses_for_its_cutscene_and_then_starts_the_fight()
    {
        LoadMap(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        AddMonster(9, 12, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(12, 1), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Slime)));
        Scene.ProcessAutoFindRoad();
        Play(0.2);
        Assert.Equal(GActions.Run, LeaderSprite.Action);
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.Equal((GActions.Stand, null), (LeaderSprite.Action, Scene.AutoFight.ActiveTargetKind));
        ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(Slime, Scene.AutoFight.ActiveTargetKind);
    }

    /// <summary>The leader is frozen during a cutscene. When the frost ends first, the fight stays paused.</summary>
    [Fact]
    public void Auto_fight_with_two_pauses_resumes_after_the_longer_one()
    {
        LoadMap(1, 1, []);
        AddMonster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        PlayAutoFight(0.2);
        Scene.AddDongJieStatus(LeaderSprite, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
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
    [InlineData("frost", true)] // the frost ends on another map
    [InlineData("frost, then stopped", false)] // the last required enemy dies meanwhile
    [InlineData("frost, then stopped and again", false)]
    [InlineData("frost, then cancelled", false)] // by a script
    [InlineData("cutscene", false)]
    [InlineData("correction", false)]
    public void Auto_fight_stopped_or_left_behind_does_not_resume_after_an_interruption(string interruption, bool isElsewhere)
    {
        LoadMap(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        AddMonster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        PlayAutoFight(0.2);
        if (!isElsewhere && !interruption.StartsWith("frost, then")) Scene.AutoFight.StopAfterLoot();
        Global.Data.AutoFightData!.FightPoint = default;
        if (interruption.StartsWith("frost")) Scene.AddDongJieStatus(LeaderSprite, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        else if (interruption == "correction") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        else
        {
            Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
            ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        }
        if (interruption.StartsWith("frost, then stopped")) Scene.AutoFight.StopAfterLoot();
        if (interruption.EndsWith("cancelled")) Scene.CancelAutoFight(0, false);
        if (interruption.EndsWith("again")) Scene.AddDongJieStatus(LeaderSprite, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        if (isElsewhere)
        {
            Scene.ClearScene();
            LoadMap(3, 3, []);
            Scene.LoadScene(3);
        }
        for (var i = 0; i < 10; i++)
        {
            Play(0.1);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal((default, null), (Global.Data.AutoFightData!.FightPoint, Scene.AutoFight.PendingTargetKind));
    }

    [Fact]
    public void Auto_fight_approach_stops_while_frozen()
    {
        LoadMap(1, 1, []);
        AddMonster(9, 9, 1);
        PlayAutoFight(0.4);
        var place = LeaderSprite.Coordinate;
        Assert.NotEqual(Cell(1, 1), place);
        Scene.AddDongJieStatus(LeaderSprite, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        Play(0.5);
        Assert.Equal(place, LeaderSprite.Coordinate);
    }

    /// <summary>The loot of the last enemy drops a moment after its death. It is picked up once the leader is near.</summary>
    [Fact]
    public void Ending_auto_fight_ignores_enemies_and_picks_up_the_last_loot()
    {
        LoadMap(1, 1, []);
        ConfigGoods.GoodsXmlNodeDict[Coins] = new GoodVO { ID = Coins, PickUpType = 3 };
        var enemy = AddMonster(9, 2, 1);
        PlayAutoFight(1);
        AddMonster(10, 1, 7);
        Kill(enemy);
        Scene.AutoFight.StopAfterLoot();
        PlayAutoFight(0.5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(12, 1).X, toY = Cell(12, 1).Y, goodsID = Coins });
        PlayAutoFight(0.8);
        Assert.Equal((true, 0, true), (LeaderSprite.cx > Cell(2, 1).X, Scene.AttackingTargetID, Global.IsAutoFighting()));
        PlayAutoFight(3);
        Assert.Equal((true, 0, false),
            (Global.InCircle(LeaderSprite.Coordinate, Cell(12, 1), GroundLoot.PickUpRange), Scene.AttackingTargetID,
                Global.IsAutoFighting()));
    }

    /// <summary>Otherwise two teammates would run to different enemies, and move away from each other again and again.</summary>
    [Theory]
    [InlineData("teammate", 10)]
    [InlineData("other player", 9)]
    [InlineData("teammate far away", 9)]
    [InlineData("teammate whose enemy is dead", 9)]
    [InlineData("teammate who has stopped", 9)]
    [InlineData("teammate, and the leader is attacked", 10)] // otherwise each hit would separate the two
    [InlineData("other player, and the leader is attacked", 11)]
    public void Auto_fight_near_a_teammate_attacks_his_enemy(string company, int expected)
    {
        const int Friend = 5;
        SetSystemParameters(("ZhuiJiFanWei_Monster", "15"), ("TongYongSkill", "100,200,300,100"), ("GuaJiDiTu", "200"),
            ("JiNengFanWei", "1200"));
        LoadMap(1, 1, []);
        AddMonster(9, 4, 1);
        var friend = AddSprite(GSpriteTypes.Other, Friend, 7, 2);
        var enemy = AddMonster(10, company == "teammate far away" ? 14 : 7, 1);
        var attacker = AddMonster(11, 1, 9);
        Scene.ServerRunAction(Friend, Scene.MapCode, 0, (int)GActions.Magic, -1, -1, -1, -1, -1, enemy.RoleID);
        if (company.EndsWith("stopped")) friend.LastAttackTicks -= 6000;
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = company.StartsWith("other player") ? 6 : Friend }] };
        if (company.EndsWith("dead")) Kill(enemy);
        if (company.EndsWith("is attacked")) Scene.Targets.LastAttacker = attacker;
        PlayAutoFight(0.3);
        Assert.Equal(expected, Scene.Targets.SelectedID);
    }

    /// <summary>Regression: with a quest for five slimes the leader fought boars, because they stood in front.</summary>
    [Theory]
    [InlineData(0, 0, 10)]
    [InlineData(0, WolvesRequired, 9)]
    [InlineData(9, 0, 9)] // an attacker comes first
    public void Auto_fight_with_a_quest_prefers_its_monsters(int attacker, int killed, int expected)
    {
        StartWolfQuest(killed);
        LoadMap(1, 1, []);
        AddMonster(9, 4, 1);
        AddMonster(10, 14, 1).ExtensionID = Wolf;
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(attacker);
        PlayAutoFight(0.3);
        Assert.Equal(expected, Scene.Targets.SelectedID);
    }

    /// <summary>Otherwise the leader would use up all his potions on the boss and die.</summary>
    [Theory]
    [InlineData(13, -1, 10)]
    [InlineData(8, -1, 9)] // the player has started the fight next to it
    [InlineData(13, Slime, 9)] // the fight was started for this kind
    public void Auto_fight_avoids_bosses_unless_started_for_them(int x, int kind, int expected)
    {
        LoadMap(1, 1, []);
        AddMonster(9, x, 1).MonsterType = MonsterTypes.Boss;
        AddMonster(10, 14, 5);
        Global.Data.AutoFightData!.FightPoint = LeaderSprite.Coordinate;
        Global.Data.AutoFightData.DontAttackBigBoss = false;
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, kind)?.RoleID);
    }

    /// <summary>The common enemies have reset and are ignored for a moment. Regression: the leader ran past them to elites across the whole
    /// cave.</summary>
    [Theory]
    [InlineData(13, null)]
    [InlineData(8, 9)]
    public void Auto_fight_without_common_enemies_ignores_distant_elites(int x, int? expected)
    {
        LoadMap(1, 1, []);
        AddMonster(9, x, 1).MonsterType = MonsterTypes.Rarity;
        Scene.AttackController.GiveUp(AddMonster(10, 4, 1));
        Global.Data.AutoFightData!.FightPoint = Cell(1, 30);
        Global.Data.AutoFightData.DontAttackJingYing = false;
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }

    /// <summary>The settings spare elites. Regression: an elite that attacked the leader killed him without resistance, and an elite that
    /// the player had selected was not attacked.</summary>
    [Theory]
    [InlineData("nothing", 10)]
    [InlineData("attacks", 9)]
    [InlineData("is selected", 9)]
    [InlineData("is the target", 9)]
    [InlineData("has attacked and reset", 10)]
    public void Auto_fight_that_spares_elites_attacks_those_that_attack_or_are_selected(string what, int expected)
    {
        const int Elite = 102;
        LoadMap(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Elite] = new MonsterVO { ID = Elite, MonsterType = (int)MonsterTypes.Rarity, Camp = 2, Select = 1 };
        var elite = AddMonster(9, 2, 1);
        (elite.ExtensionID, elite.MonsterType, elite.VLifeMax, Global.Data.AutoFightData!.DontAttackJingYing) = (Elite,
            MonsterTypes.Rarity, 20, true);
        if (what.Contains("attack")) (elite.AttackingSprite, elite.LastAttackTicks) = (LeaderSprite, Global.GetCorrectLocalTime());
        if (what == "is selected") Scene.SelectedSprite = elite;
        if (what == "is the target") Scene.StartAutoFight(Elite, false);
        PlayAutoFight(1);
        AddMonster(10, 1, 3);
        if (what.EndsWith("reset"))
        {
            elite.Coordinate = Cell(8, 1);
            elite.AddBuff(MonsterBuffs.Resting, StatusEffects.Endless);
            Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        }
        PlayAutoFight(4);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    /// <summary>The teammate's client makes the same choice, so that both attack the same enemy.</summary>
    [Theory]
    [InlineData(false, 11, 9)]
    [InlineData(true, 11, 10)]
    [InlineData(true, 18, 9)] // he is too far away to help
    public void Auto_fight_of_two_teammates_chooses_an_enemy_between_them(bool isFriend, int x, int expected)
    {
        SetSystemParameters(("JiNengFanWei", "1200"));
        LoadMap(5, 1, []);
        AddMonster(9, 3, 1);
        AddMonster(12, 6, 3);
        AddMonster(10, 8, 1);
        AddMonster(11, 10, 1);
        AddSprite(GSpriteTypes.Other, 5, x, 1);
        if (isFriend) Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 5 }] };
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }
}
