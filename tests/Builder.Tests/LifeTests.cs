using System.Numerics;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>The first minutes of a new player. `./bench life` plays on for three hours.</summary>
public sealed class LifeTests
{
    private const int Warrior = 0, Mage = 1, Ranger = 2;

    public LifeTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void A_newcomer_wins_his_first_fights_and_defeats_Old_Tusker()
    {
        using var life = new StoryBot(Mage);
        life.Play(20 * 60, () => life.Quest >= 1013);
        Assert.True(life.Quest >= 1013, life.ToString());
        Assert.InRange(life.Defeats, 0, 1);
        Assert.Empty(life.Problems);
    }

    [Fact]
    public void Old_Tusker_defeats_whoever_leaves_him_to_the_automatic_fight()
    {
        // One in thirty is lucky.
        Assert.True(IsDefeated() || IsDefeated());

        static bool IsDefeated()
        {
            using var life = new StoryBot(Mage) { DodgesBosses = false };
            life.Play(20 * 60, () => life.Quest >= 1013 || life.Defeats > 0);
            Assert.True(life.Quest >= 1012, life.ToString());
            return life.Defeats > 0;
        }
    }

    /// <summary>Well equipped, with all skills and more potions than he can drink in the time: what strikes him gives a boss back more than he takes.</summary>
    [Theory]
    [InlineData(Mage, 110, 10, new[] { 2042, 3003, 3013, 3024, 3034, 3041, 3052, 3061, 3081 })]
    [InlineData(Ranger, 119, 12, new[] { 2043, 3004, 3014, 3024, 3033, 3042, 3053, 3062, 3082 })]
    public void No_boss_of_his_own_level_falls_to_the_automatic_fight_and_potions(int occupation, int boss, int level, int[] gear)
    {
        const int BigPotion = 1005, Minutes = 2;
        using var life = new StoryBot(occupation, StoryBot.Account) { DodgesBosses = false };
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} {level}");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {BigPotion} 50");
        foreach (var piece in gear) StoryBot.SendGmCommand($"-additem {role.RoleName} {piece} 1");
        life.Play(60, () => gear.All(piece => role.GoodsDataList!.Exists(item => item.GoodsID == piece && item.Using > 0)) && role.SkillDataListNew!.Count >= 4);
        StoryBot.SendGmCommand($"-summon {boss} 1");
        life.PlayUntil(() => Boss() != null, "the boss");
        scene.StartAutoFight(boss, true);
        for (var end = life.Seconds + Minutes * 60; life.Seconds < end && role.LifeV > 0; life.Step()) Assert.True(Boss() != null, life.ToString());

        GSprite? Boss() => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == boss && sprite.VLife > 0);
    }

    /// <summary>He leaves the well when the curtain of light has lifted, and finds it there again. Then he looks only for its boss.</summary>
    [Fact]
    public void The_quest_leads_through_the_curtain_before_a_boss()
    {
        // Now and then he has to go and buy potions.
        const int Meadow = 2, Well = 7, DownTheWell = 1025, patience = 30 * 60;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 12");
        // Without a coin he left the well again and again, until it was closed to him for the day.
        StoryBot.SendGmCommand($"-addmoney {name} 5000");
        StoryBot.SendGmCommand($"-quest {name} {DownTheWell}");
        life.Play(patience, static () => IsBarred);
        Assert.False(Global.Data.GameScene!.LeaderIsCanGo(Global.GetMonsterPointByID(Well, 113, default)), life.ToString());
        life.Play(patience, static () => StoryBot.IsInWorld && !IsBarred);
        // The news of the last slime comes after that of the curtain.
        life.PlayUntil(static () => QuestLog.CurrentQuests().First().GoalNumber == 2, "the quest for the boss");
        life.TeleportTo(Meadow);
        life.Play(patience, static () => IsBarred);
        life.Play(patience, () => life.Quest >= DownTheWell);
        Assert.True(life.Quest >= DownTheWell, life.ToString());
        Assert.Empty(life.Problems);
    }

    /// <summary>Over a real line the answer of a gate comes some frames later, and the way must not begin again meanwhile.</summary>
    [Fact]
    public void The_way_leads_on_into_a_dungeon_over_a_slow_line()
    {
        const int Meadow = 2, Well = 7;
        using var life = new StoryBot(Warrior, StoryBot.Account) { Latency = 0.3 };
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Meadow, "the meadow");
        Assert.True(Global.Data.GameScene!.AutoFindRoad(Well, new Point(2450, 1650), ArrivalAction.None));
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well, "the well");
        // He walks on. What his arrival has begun ends meanwhile, or it would be counted by a later test.
        for (var end = life.Seconds + 5; life.Seconds < end;) life.Step();
        Assert.InRange(Global.Data.GameScene!.Leader!.cy, 1300, 1700);
    }

    [Fact]
    public void What_a_boss_leaves_lies_within_reach_of_whoever_has_fought_him()
    {
        // He steps out of a boss who comes to stand over him, and tells where he is at the end. Meanwhile things fall where he was.
        const int Thirst = 120, Sidestep = 7, HalfACell = 71;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 100");
        StoryBot.SendGmCommand($"-summon {Thirst} 1");
        GSprite? boss = null;
        life.PlayUntil(() => (boss = ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite is { ExtensionID: Thirst, VLife: > 0 })) != null, "the boss");
        scene.AttackSelected();
        life.PlayUntil(() => boss!.VLife < boss.VLifeMax / 2, "half of the fight");
        var places = new List<Point>();
        life.PlayUntil(() =>
        {
            places.Add(scene.Leader!.Coordinate);
            return scene.Goods.All.Count > 0;
        }, "what he leaves");
        Assert.Contains(places.TakeLast(Sidestep), place => Global.GetTwoPointDistance(scene.Goods.All[0].Coordinate, place) <= HalfACell);
        Assert.All(scene.Goods.All, pack => Assert.InRange(Global.GetTwoPointDistance(pack.Coordinate, scene.Leader!.Coordinate), 0, GroundLoot.PickUpRange));
    }

    /// <summary>The body of a boss lies there for a minute, once, also for whoever runs off before or after it is seen and comes back.</summary>
    [Fact]
    public void What_is_left_of_a_boss_is_there_for_whoever_comes_back_in_time()
    {
        const int Meadow = 2, Golem = 110;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        life.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 100");
        foreach (var (leaves, stays, isInTime) in new[] { (0.5, 2.0, true), (0.5, 4.5, true), (15, 20, true), (0.5, 80, false) })
        {
            StoryBot.SendGmCommand($"-summon {Golem} 1");
            life.PlayUntil(static () => IsAlive(), "the boss");
            Global.Data.GameScene!.AttackSelected();
            life.PlayUntil(static () => !IsAlive(), "his fall");
            Wait(leaves);
            StoryBot.SendGmCommand($"-moveto {Meadow} 900 4000");
            Wait(stays);
            Assert.False(IsLeft());
            StoryBot.SendGmCommand($"-moveto {Meadow} 4000 4000");
            if (isInTime) life.PlayUntil(static () => IsLeft(), "what is left of him");
            Wait(5);
            Assert.Equal(isInTime, IsLeft());
            Assert.Equal(ObjectsManager.SpriteList.Values.Count(static sprite => sprite.The3DGameObject.Exists()), GSprite.ActiveRoleRoots.Count);
            life.PlayUntil(static () => !IsLeft(), "the end of its time");
        }

        void Wait(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }

        static bool IsAlive() => ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { ExtensionID: Golem, VLife: > 0 });

        static bool IsLeft() => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.FakeRoleType == FakeRoleTypes.DeadBody);
    }

    /// <summary>The player walks out of what glows and lets the key go there; the hero fights on by himself, but not back into it.</summary>
    [Theory]
    [InlineData(Key.Z, false)]
    [InlineData(Key.Space, false)]
    [InlineData(Key.Space, true)]
    public void Who_has_stepped_out_of_what_glows_stays_out_until_the_blow_has_fallen(Key fights, bool holds)
    {
        const int Meadow = 2, Golem = 110, Blows = 2, Most = 60;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        life.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-summon {Golem} 1");
        life.PlayUntil(static () => Boss() != null, "the boss");
        Press();
        var blows = 0;
        var glowed = false;
        var isOut = false;
        var pulled = (Key?)null;
        var before = role.LifeV;
        for (var end = life.Seconds + Most; blows < Blows; life.Step())
        {
            Assert.True(life.Seconds < end && role.LifeV > 0, life.ToString());
            Assert.True(before - role.LifeV < role.MaxLifeV * 0.3, $"struck at {life}");
            before = role.LifeV;
            var glows = scene.Telegraphs.Covers(Boss()!.Coordinate);
            if (glowed && !glows) blows++;
            glowed = glows;
            isOut = isOut && glows;
            var isInside = scene.Telegraphs.Covers(scene.Leader!.Coordinate);
            if (isInside && pulled == null && !isOut) Input.FeedKey((pulled = AwayFrom(scene.Leader, Boss()!)).Value, true);
            else if (!isInside && pulled is { } key)
            {
                Input.FeedKey(key, false);
                pulled = null;
                isOut = true;
                // The automatic fight goes on by itself.
                if (fights == Key.Space) Press();
            }
        }
        Input.FeedKey(fights, false);

        void Press()
        {
            Input.FeedKey(fights, false);
            life.Step();
            Input.FeedKey(fights, true);
            life.Step();
            if (!holds) Input.FeedKey(fights, false);
            if (fights == Key.Z) life.PlayUntil(Global.IsAutoFighting, "the automatic fight");
        }

        // Up on the screen is north-east.
        static Key AwayFrom(GSprite hero, GSprite boss) =>
            (hero.cx >= boss.cx, hero.cy >= boss.cy) switch { (true, true) => Key.W, (false, false) => Key.S, (false, true) => Key.A, _ => Key.D };

        static GSprite? Boss() => ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite is { ExtensionID: Golem, VLife: > 0 });
    }

    [Fact]
    public void Nobody_fights_on_by_himself_in_a_dungeon_that_is_won()
    {
        const int Well = 7, Boss = 113;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 60");
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{role.RoleID}:{Well}:0", inWorld: true);
        life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well, "the well");
        Global.Data.GameScene!.StartAutoFight(-1, true);
        for (var end = life.Seconds + 10 * 60; !UIManager.Instance.UIIsOpen(UIDefine.CommonFuBenBattleResult); life.Step()) Assert.True(life.Seconds < end, life.ToString());
        Assert.DoesNotContain(ObjectsManager.SpriteList.Values, static sprite => sprite is { ExtensionID: Boss, VLife: > 0 });
        life.PlayUntil(static () => !Global.IsAutoFighting(), "the end of the fight");
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint));
    }

    /// <summary>What a great foe leaves comes into the bag of whoever has won, if he does not take it. Not so the shields and potions of which his player
    /// has said that he wants none.</summary>
    [Fact]
    public void What_he_leaves_lying_on_purpose_does_not_follow_him()
    {
        const int Meadow = 2, Tusker = 111, Tusks = 4002, Shield = 3071;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        life.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        var settings = Global.Data.AutoFightData!;
        settings.ZhuangBei = false;
        settings.YaoPin = false;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 40");
        StoryBot.SendGmCommand($"-summon {Tusker} 1");
        life.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Tusker), "Old Tusker");
        var bottles = Bottles();
        scene.StartAutoFight(Tusker, true);
        life.PlayUntil(() => scene.Goods.All.Any(static pack => pack.GoodsID == Shield) && Count(Tusks) > 0, "what he leaves");
        scene.AutoFight.StopRunning(0, true);
        for (var end = life.Seconds + 100; life.Seconds < end;) life.Step();
        Assert.DoesNotContain(scene.Goods.All, static pack => pack.GoodsID == Shield);
        Assert.Equal((0, bottles), (Count(Shield), Bottles()));

        int Bottles() => Enumerable.Range(1001, 6).Sum(Count);

        int Count(int goods) => role.GoodsDataList!.Where(item => item.GoodsID == goods).Sum(static item => item.GCount);
    }

    /// <summary>He jumps where the hero stands, and again: one walks on until he has landed twice. On a slow line one is elsewhere by the time that one
    /// hears of the second jump.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.8)]
    public void After_a_step_that_takes_as_long_as_two_jumps_the_fight_goes_on(double late)
    {
        const int Meadow = 2, LampGulper = 113;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        life.TeleportTo(Meadow);
        if (late > 0) life.Latency = late;
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-summon {LampGulper} 1");
        life.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { ExtensionID: LampGulper, VLife: > 0 }), "the boss");
        scene.StartAutoFight(LampGulper, true);
        var place = new Point(0, 0);
        foreach (var key in new[] { Key.D, Key.A })
        {
            life.PlayUntil(() => scene.Telegraphs.Circles.Any(jump => jump.Middle != place), "a jump");
            place = scene.Telegraphs.Circles.First(jump => jump.Middle != place).Middle;
            Input.FeedKey(key, true);
            Input.FeedKey(key == Key.A ? Key.D : Key.A, false);
            life.PlayUntil(() => !scene.Telegraphs.Covers(scene.Leader!.Coordinate), "a step aside");
        }
        life.PlayUntil(() => !scene.Telegraphs.HasAny, "the end of the second jump");
        Assert.False(Global.IsAutoFighting());
        Input.FeedKey(Key.A, false);
        for (var end = life.Seconds + 2; life.Seconds < end;) life.Step();
        Assert.True(Global.IsAutoFighting(), life.ToString());
    }

    /// <summary>He sees that his hero would fight on, and a key that he holds in the web begins nothing anew. Sent after a friend from there he reads that.</summary>
    [Fact]
    public void Z_ends_the_fight_of_whoever_hangs_in_a_web()
    {
        const int Slime = 101;
        using var life = new StoryBot(Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-summon {Slime} 2");
        life.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Slime), "foes");
        scene.StartAutoFight(-1, true);
        life.PlayUntil(() => IsShown() && scene.SelectedSprite != null, "a fight");
        Hold();
        Input.FeedKey(Key.W, true);
        for (var end = life.Seconds + 0.5; life.Seconds < end;) life.Step();
        Assert.Equal((false, true), (Global.IsAutoFighting(), IsShown()));
        Press();
        Assert.False(IsShown());
        Input.FeedKey(Key.W, false);
        for (var end = life.Seconds + 4; life.Seconds < end; life.Step()) Assert.False(IsShown() || Global.IsAutoFighting());
        Press();
        life.PlayUntil(static () => Reads() == PotionSupply.AutoFightStatus && Global.IsAutoFighting(), "another fight");
        Hold();
        scene.StartFollowTarget(1, scene.MapCode, scene.Leader!.cx + 900, scene.Leader.cy);
        Assert.Equal(Global.GetLang("正在赶路"), Reads());

        void Hold() => scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);

        void Press()
        {
            Input.FeedKey(Key.Z, true);
            life.Step();
            Input.FeedKey(Key.Z, false);
            life.Step();
        }

        static bool IsShown() => UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint);

        static string? Reads() => UIManager.Instance.TryGetUI(out RouteHintPart? strip) ? strip.GoalText.text : null;
    }

    /// <summary>Whoever chooses another foe while he steps aside wants something else; a blow may find another one.</summary>
    [Theory]
    [InlineData("", false, 0)]
    [InlineData("", false, 0.4)] // his last stride is longer than the key was held
    [InlineData("chosen", false, 0)]
    [InlineData("struck", false, 0)]
    [InlineData("", true, 0)]
    [InlineData("frost", false, 0)] // he had to wait for it
    [InlineData("tapped", false, 0.8)] // he goes back by himself for the blow that he was asked for on his way
    [InlineData("sent", false, 0)]
    [InlineData("finger", false, 0)] // on the stick, which pulls before the frame in which the fight ends
    public void After_a_step_aside_the_fight_goes_on(string another, bool isOver, double held)
    {
        const int Slime = 101;
        using var life = new StoryBot(another == "tapped" ? Warrior : Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-summon {Slime} 2");
        life.PlayUntil(static () => Slimes().Count() == 2, "foes");
        Preferences.ShowJoystick = another == "finger";
        scene.StartAutoFight(Slime, true);
        life.PlayUntil(() => Global.IsAutoFighting() && scene.SelectedSprite != null, "a fight");
        if (isOver) scene.AutoFight.StopAfterLoot();
        if (another == "frost") scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 1, 0);
        if (another == "finger") PullStick();
        else Input.FeedKey(Key.W, true);
        life.PlayUntil(() => !Global.IsAutoFighting() && !Global.IsDongJieSprite(scene.Leader) && scene.Leader!.Action == GActions.Run, "a step aside");
        for (var end = life.Seconds + held; life.Seconds < end;) life.Step();
        if (another == "tapped") Strike();
        Input.FeedKey(Key.W, false);
        Input.FeedButton(0, false);
        var other = Slimes().First(slime => slime != scene.SelectedSprite);
        if (another == "chosen") scene.SelectedSprite = other;
        if (another == "struck") scene.Targets.SetTarget(other);
        if (another == "sent")
        {
            life.Step();
            Assert.True(scene.AutoFindRoad(2, new Point(3050, 3050), ArrivalAction.None));
            Strike();
        }
        Global.Data.AutoFightData!.FightPoint = default;
        for (var end = life.Seconds + 2; life.Seconds < end;) life.Step();
        Assert.Equal(another is "chosen" or "sent" || isOver, Global.Data.AutoFightData.FightPoint == default);

        void PullStick()
        {
            Input.FeedPointer(Global.UICamera!.WorldToScreen(Global.Joystick!.target!.Position).AsVector2() + new Vector2(0, 50));
            life.Step();
            Input.FeedButton(0, true);
        }

        void Strike()
        {
            Input.FeedKey(Key.Space, true);
            life.Step();
            Input.FeedKey(Key.Space, false);
            life.Step();
        }

        static IEnumerable<GSprite> Slimes() => ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { ExtensionID: Slime, VLife: > 0 });
    }

    /// <summary>His quest leads him to them, and he is asked to strike. Who does nothing is helped.</summary>
    [Theory]
    [InlineData(1, true, false)]
    [InlineData(1, false, true)]
    [InlineData(5, false, true)]
    public void The_first_hunts_are_the_player_s(int level, bool strikes, bool byHimself)
    {
        const int Meadow = 2, Jelly = 1005, Slime = 101;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        life.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} {level}");
        StoryBot.SendGmCommand($"-quest {Global.Data.roleData!.RoleName} {Jelly}");
        life.Play(300, static () => Global.IsQuestTarget(Slime));
        var scene = Global.Data.GameScene!;
        QuestLog.Follow(Jelly);
        life.PlayUntil(static () => Global.Data.GameScene!.SelectedSprite is { VLife: > 0 }, "a foe");
        Assert.Equal(level > 4, Global.IsAutoFighting() || Global.Data.GameScene!.AutoFight.ActiveTargetKind != null);
        if (strikes) Press(Key.Space);
        life.PlayUntil(static () => Global.Data.GameScene!.SelectedSprite is { VLife: var left, VLifeMax: var whole } && left < whole, "a blow");
        Assert.Equal(byHimself, Global.IsAutoFighting());

        void Press(Key key)
        {
            Input.FeedKey(key, true);
            life.Step();
            Input.FeedKey(key, false);
        }
    }

    [Fact]
    public void Who_comes_too_late_for_a_herb_goes_on_to_the_next()
    {
        const int Herb = 501, Herbs = 1006;
        using var life = new StoryBot(Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-quest {Global.Data.roleData!.RoleName} {Herbs}");
        life.Play(60, static () => Global.IsQuestTarget(Herb));
        using var bert = new TestPlayer(life.Realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.EnterWithNewRole("Bert").RoleID;
        // To where he stands.
        StoryBot.SendGmCommand("-moveto 1 3250 1450");
        Pass(1);
        StoryBot.SendGmCommand($"-summon {Herb} 4");
        life.PlayUntil(static () => Grown().Count() == 4, "herbs");
        var first = Grown().MinBy(herb => Global.GetTwoPointDistance(herb.Coordinate, scene.Leader!.Coordinate))!;
        Assert.Equal("0", Ask(TCPGameServerCmds.CMD_SPR_CAIJI_START));
        Pass(1);
        // A second click, before the first is answered, changes nothing.
        const int Picks = 42;
        life.Latency = 0.3;
        foreach (var wait in new[] { 0.1, 1 })
        {
            QuestLog.GatherNext(Herb);
            Pass(wait);
        }
        life.Latency = 0;
        Assert.True(Gathering.IsBusy);
        Assert.Single(bert.Client.TakeReceived(), static news => news.objectData is SpriteActionData { action: Picks } deed && deed.roleID == Global.Data.RoleID);
        Assert.Equal("0", Ask(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH));
        life.PlayUntil(static () => Global.Data.roleData!.TaskDataList!.Exists(static task => task is { DoingTaskID: Herbs, DoingTaskVal1: 3 }), "the others");

        void Pass(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }

        string Ask(TCPGameServerCmds command)
        {
            bert.Client.Send((int)command, $"{id}:{first.RoleID}");
            return bert.Client.Wait((int)command).SVFields![2];
        }

        static IEnumerable<GSprite> Grown() => ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { ExtensionID: Herb, VLife: > 0 });
    }

    private static bool IsBarred => StoryBot.IsInWorld && Global.CurrentMapData?.GuangMuDict.Values.Any(static curtain => curtain.Show == 1) == true;
}
