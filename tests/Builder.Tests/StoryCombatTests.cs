/*
 * Lets a StoryBot play against a realm and checks fights, quests, loot, corpses and gathering from
 * what the client then knows. A typical test starts a bot, prepares the hero and the enemies with
 * GM commands, waits for their effect, and then feeds keys or starts auto-fight. Commands take
 * effect only while the bot plays, so each setup is followed by a wait before its result is used.
 * Time is the bot's own, read from Seconds and moved on by Step, Play and PlayUntil. The scene,
 * the sprites, the windows and the input are reached through static members, which is why some
 * tests wait for effects to end or release keys before they finish.
 */
using System.Numerics;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Fights and quests in the real world of the game. `./bench life` lets the bot play the story for three hours.</summary>
public sealed class StoryCombatTests
{
    /// <summary>
    /// Passed to StoryBot as the occupation of the hero.
    /// </summary>
    private const int Warrior = 0, Mage = 1, Ranger = 2;

    public StoryCombatTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void New_player_defeats_Old_Tusker_within_20_minutes()
    {
        using var bot = new StoryBot(Mage);
        // Play has a limit of 20 * 60 = 1200 seconds besides the condition, so the quest is
        // checked again afterwards. A single defeat on the way is accepted.
        bot.Play(20 * 60, () => bot.Quest >= 1013);
        Assert.True(bot.Quest >= 1013, bot.ToString());
        Assert.InRange(bot.Defeats, 0, 1);
        Assert.Empty(bot.Problems);
    }

    [Fact]
    public void Auto_fight_without_dodging_loses_against_Old_Tusker()
    {
        // One fight in thirty is won by luck.
        Assert.True(IsDefeated() || IsDefeated());

        // The second fight runs only if the first was won, and starts from the beginning with a
        // new bot. The test fails only after two wins in a row, at one in thirty about once in 30
        // * 30 = 900 runs.
        static bool IsDefeated()
        {
            using var bot = new StoryBot(Mage) { DodgesBosses = false };
            bot.Play(20 * 60, () => bot.Quest >= 1013 || bot.Defeats > 0);
            // A defeat before quest 1012 fails here, so that losing to some earlier enemy is not
            // taken for a defeat by the boss.
            Assert.True(bot.Quest >= 1012, bot.ToString());
            return bot.Defeats > 0;
        }
    }

    /// <summary>Good gear, all skills and plenty of potions are not enough without dodging, because each special attack that hits heals
    /// the boss.</summary>
    [Theory]
    [InlineData(Mage, 110, 10, new[] { 2042, 3003, 3013, 3024, 3034, 3041, 3052, 3061, 3081 })]
    [InlineData(Ranger, 119, 12, new[] { 2043, 3004, 3014, 3024, 3033, 3042, 3053, 3062, 3082 })]
    public void Auto_fight_without_dodging_cannot_defeat_a_boss_of_the_same_level(int occupation, int boss, int level, int[] gear)
    {
        const int BigPotion = 1005, Minutes = 2;
        using var bot = new StoryBot(occupation, StoryBot.Account) { DodgesBosses = false };
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} {level}");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {BigPotion} 50");
        foreach (var piece in gear) StoryBot.SendGmCommand($"-additem {role.RoleName} {piece} 1");
        // The summons comes only after this wait for each piece to be worn and four skills to be
        // known. Otherwise the hero could meet the boss half equipped, and his failure would prove
        // nothing about dodging.
        bot.Play(60, () => gear.All(piece => role.GoodsDataList!.Exists(item => item.GoodsID == piece && item.Using > 0))
            && role.SkillDataListNew!.Count >= 4);
        StoryBot.SendGmCommand($"-summon {boss} 1");
        bot.PlayUntil(() => FindBoss() != null, "the boss");
        scene.StartAutoFight(boss, true);
        // Ends after 2 * 60 = 120 seconds or with the death of the hero, and both outcomes pass.
        // What counts is that the boss is alive at each step on the way.
        for (var end = bot.Seconds + Minutes * 60; bot.Seconds < end && role.LifeV > 0; bot.Step())
            Assert.True(FindBoss() != null, bot.ToString());

        // A boss without life counts as gone, even if his sprite is still in the list.
        GSprite? FindBoss() => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == boss && sprite.VLife > 0);
    }

    /// <summary>The hero leaves the dungeon after the barrier before the boss has opened, and finds it closed again when he
    /// returns.</summary>
    [Fact]
    public void Quest_leads_through_the_boss_barrier()
    {
        // The timeout is long because the bot leaves now and then to buy potions.
        const int Meadow = 2, Well = 7, DownTheWell = 1025, Timeout = 30 * 60;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 12");
        // Regression: without money the bot left the dungeon again and again, until it was closed for the day.
        StoryBot.SendGmCommand($"-addmoney {name} 5000");
        StoryBot.SendGmCommand($"-quest {name} {DownTheWell}");
        bot.Play(Timeout, static () => HasClosedBarrier);
        // The closed barrier must also block the way: the place of the boss behind it cannot be
        // reached yet.
        Assert.False(Global.Data.GameScene!.LeaderIsCanGo(Global.GetMonsterPointByID(Well, 113, default)), bot.ToString());
        // IsInWorld is needed because HasClosedBarrier is also false outside the world. Without
        // it, a change of maps would look like an open barrier.
        bot.Play(Timeout, static () => StoryBot.IsInWorld && !HasClosedBarrier);
        // The death of the last slime is reported after the open barrier.
        bot.PlayUntil(static () => QuestLog.CurrentQuests().First().GoalNumber == 2, "the quest for the boss");
        // Leaves while the barrier is open. The next wait ends when the hero is back and finds it
        // closed, so he has to get through a second time to finish the quest.
        bot.TeleportTo(Meadow);
        bot.Play(Timeout, static () => HasClosedBarrier);
        bot.Play(Timeout, () => bot.Quest >= DownTheWell);
        Assert.True(bot.Quest >= DownTheWell, bot.ToString());
        Assert.Empty(bot.Problems);
    }

    /// <summary>Over a real connection, the answer of a gate arrives some frames later. The route must not start again meanwhile.</summary>
    [Fact]
    public void Route_continues_into_a_dungeon_over_a_slow_connection()
    {
        const int Meadow = 2, Well = 7;
        // The initializer sets the latency after the constructor has finished, so the start of the
        // bot is not slowed down.
        using var bot = new StoryBot(Warrior, StoryBot.Account) { Latency = 0.3 };
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Meadow, "the meadow");
        // The route starts on the meadow and its goal is in the well, so it has to survive the
        // change of maps. The result only tells that the route was accepted.
        Assert.True(Global.Data.GameScene!.AutoFindRoad(Well, new Point(2450, 1650), ArrivalAction.None));
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well, "the well");
        // Let the effects of the arrival end, or a later test would count them.
        for (var end = bot.Seconds + 5; bot.Seconds < end;) bot.Step();
        // The goal has y = 1650. The range reaches 350 below and 50 above it, so the hero need not
        // stand exactly on the goal.
        Assert.InRange(Global.Data.GameScene!.Leader!.cy, 1300, 1700);
    }

    [Fact]
    public void Loot_of_a_boss_drops_within_reach_of_the_hero()
    {
        // The hero steps aside when the boss stands on him, and reports his position only at the end of the step. Until then, loot drops at
        // his old position.
        const int Thirst = 120, SidestepFrames = 7, HalfCellDiagonal = 71;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 100");
        StoryBot.SendGmCommand($"-summon {Thirst} 1");
        GSprite? boss = null;
        // The condition also stores the boss, so the same sprite is used for the rest of the test,
        // even after his life has reached 0.
        bot.PlayUntil(() => (boss = ObjectsManager.SpriteList.Values
            .FirstOrDefault(static sprite => sprite is { ExtensionID: Thirst, VLife: > 0 })) != null, "the boss");
        scene.AttackSelected();
        bot.PlayUntil(() => boss!.VLife < boss.VLifeMax / 2, "half of the fight");
        var positions = new List<Point>();
        // Adds the hero's position at each check, including the one that first sees loot. The last
        // entries are therefore the places where he stood just before the drop.
        bot.PlayUntil(() =>
        {
            positions.Add(scene.Leader!.Coordinate);
            return scene.Goods.All.Count > 0;
        }, "the loot");
        // One match among the last seven positions is enough, because the server may still have
        // used an older one. The check after it is stricter in another way: each pack must be
        // within reach of where the hero stands now.
        Assert.Contains(positions.TakeLast(SidestepFrames),
            position => Global.GetTwoPointDistance(scene.Goods.All[0].Coordinate, position) <= HalfCellDiagonal);
        Assert.All(scene.Goods.All, pack => Assert.InRange(Global.GetTwoPointDistance(pack.Coordinate, scene.Leader!.Coordinate), 0,
            GroundLoot.PickUpRange));
    }

    /// <summary>The corpse of a boss stays for a minute. It is shown once, also if the hero leaves before or after it appears and comes
    /// back.</summary>
    [Fact]
    public void Corpse_of_a_boss_is_still_there_for_a_hero_who_returns_in_time()
    {
        const int Meadow = 2, Golem = 110;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        bot.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 100");
        // Both times count from the death of the boss. With (0.5, 2.0) the hero is back after 2.5
        // seconds, with (15, 20) after 35, both within the minute. With (0.5, 80) he returns after
        // 80.5 seconds and must find nothing.
        foreach (var (timeBeforeLeaving, timeAway, isInTime) in new[] { (0.5, 2.0, true), (0.5, 4.5, true), (15, 20, true),
            (0.5, 80, false) })
        {
            StoryBot.SendGmCommand($"-summon {Golem} 1");
            bot.PlayUntil(static () => IsAlive(), "the boss");
            Global.Data.GameScene!.AttackSelected();
            bot.PlayUntil(static () => !IsAlive(), "the boss's death");
            WaitFor(timeBeforeLeaving);
            // The hero stays on the same map and only moves 3100 away from the place to which he
            // returns. The corpse has to vanish by distance, without a change of maps.
            StoryBot.SendGmCommand($"-moveto {Meadow} 900 4000");
            WaitFor(timeAway);
            Assert.False(HasCorpse());
            StoryBot.SendGmCommand($"-moveto {Meadow} 4000 4000");
            if (isInTime) bot.PlayUntil(static () => HasCorpse(), "the corpse");
            // Waits also when the corpse is already shown, so that a second one or an early
            // removal would be noticed by the checks below.
            WaitFor(5);
            Assert.Equal(isInTime, HasCorpse());
            // Each sprite with a 3D object should have one active root. A corpse that was built
            // twice for one sprite would leave one root too many.
            Assert.Equal(ObjectsManager.SpriteList.Values.Count(static sprite => sprite.The3DGameObject.Exists()),
                GSprite.ActiveRoleRoots.Count);
            // The next round needs a world without a corpse, since HasCorpse accepts any dead body
            // and would find the old one. In the last round this is true at once.
            bot.PlayUntil(static () => !HasCorpse(), "the end of its time");
        }

        void WaitFor(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }

        static bool IsAlive() => ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { ExtensionID: Golem, VLife: > 0 });

        static bool HasCorpse() => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.FakeRoleType == FakeRoleTypes.DeadBody);
    }

    /// <summary>The player leaves a telegraph and releases the key. The hero goes on fighting, but must not run back into the
    /// telegraph.</summary>
    [Theory]
    [InlineData(Key.Z, false)]
    [InlineData(Key.Space, false)]
    [InlineData(Key.Space, true)]
    public void Hero_who_has_left_a_telegraph_stays_out_until_the_attack_is_over(Key fightKey, bool isHeld)
    {
        const int Meadow = 2, Golem = 110, AttackCount = 2, Timeout = 60;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        bot.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-summon {Golem} 1");
        bot.PlayUntil(static () => FindBoss() != null, "the boss");
        Press();
        var attacks = 0;
        var wasAnnounced = false;
        // Set when the hero has left the telegraph and cleared when the attack is over. Meanwhile
        // the test does not steer him out a second time, so a hero who runs back in stays there
        // and is hit.
        var hasEvaded = false;
        // The key that is held down for the evasion, or null while the test does not steer the
        // hero.
        var movementKey = (Key?)null;
        var lastLife = role.LifeV;
        for (var end = bot.Seconds + Timeout; attacks < AttackCount; bot.Step())
        {
            Assert.True(bot.Seconds < end && role.LifeV > 0, bot.ToString());
            // Compares the life with that of the previous step, so small hits may add up over the
            // fight. Of 1000 life, a loss of 299 in one step passes and 300 fails.
            Assert.True(lastLife - role.LifeV < role.MaxLifeV * 0.3, $"hit by an announced attack: {bot}");
            lastLife = role.LifeV;
            // A telegraph that covers the boss himself stands for an announced attack. The attack
            // is counted when the cover ends, so the loop runs until the second attack is over and
            // not only announced.
            var isAnnounced = scene.Telegraphs.Covers(FindBoss()!.Coordinate);
            if (wasAnnounced && !isAnnounced) attacks++;
            wasAnnounced = isAnnounced;
            hasEvaded = hasEvaded && isAnnounced;
            // FindEvasionKey chooses a key that leads away from the boss. A hero at (500, 500) and
            // a boss at (400, 400) give (true, true) and therefore W. Equal coordinates count as
            // greater, so there is a direction even if both stand on the same spot.
            var isInTelegraph = scene.Telegraphs.Covers(scene.Leader!.Coordinate);
            if (isInTelegraph && movementKey == null && !hasEvaded)
                Input.FeedKey((movementKey = FindEvasionKey(scene.Leader, FindBoss()!)).Value, true);
            else if (!isInTelegraph && movementKey is { } key)
            {
                // Only the movement key is released here. With Space the fight key must be pressed
                // again, as a new press after the evasion.
                Input.FeedKey(key, false);
                movementKey = null;
                hasEvaded = true;
                // Auto-fight continues by itself.
                if (fightKey == Key.Space) Press();
            }
        }
        Input.FeedKey(fightKey, false);

        // Releases the key first and lets a step pass, so that a key which is still held counts as
        // pressed anew. With isHeld it stays down after that, until the next call or the end of
        // the test.
        void Press()
        {
            Input.FeedKey(fightKey, false);
            bot.Step();
            Input.FeedKey(fightKey, true);
            bot.Step();
            if (!isHeld) Input.FeedKey(fightKey, false);
            if (fightKey == Key.Z) bot.PlayUntil(Global.IsAutoFighting, "auto-fight");
        }

        // The top of the screen is north-east.
        static Key FindEvasionKey(GSprite hero, GSprite boss) =>
            (hero.cx >= boss.cx, hero.cy >= boss.cy) switch
            {
                (true, true) => Key.W,
                (false, false) => Key.S,
                (false, true) => Key.A,
                _ => Key.D
            };

        static GSprite? FindBoss() =>
            ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite is { ExtensionID: Golem, VLife: > 0 });
    }

    [Fact]
    public void Auto_fight_ends_when_the_dungeon_is_cleared()
    {
        const int Well = 7, BossID = 113;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 60");
        // Enters the dungeon by a direct request instead of walking to its gate.
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{role.RoleID}:{Well}:0", inWorld: true);
        bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Well, "the well");
        Global.Data.GameScene!.StartAutoFight(-1, true);
        // Waits for the window with the result, and fails with the state of the bot if it has not
        // opened after 600 seconds.
        for (var end = bot.Seconds + 10 * 60; !UIManager.Instance.UIIsOpen(UIDefine.CommonFuBenBattleResult); bot.Step())
            Assert.True(bot.Seconds < end, bot.ToString());
        Assert.DoesNotContain(ObjectsManager.SpriteList.Values, static sprite => sprite is { ExtensionID: BossID, VLife: > 0 });
        bot.PlayUntil(static () => !Global.IsAutoFighting(), "the end of the fight");
        // Checked besides IsAutoFighting because the status line can stay open while the fight is
        // only interrupted.
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint));
    }

    /// <summary>Elites and bosses deliver loot that the winner has not picked up, but not items that the loot filter rejects.</summary>
    [Fact]
    public void Loot_rejected_by_the_filter_is_not_delivered_later()
    {
        const int Meadow = 2, Tusker = 111, Tusks = 4002, Shield = 3071;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        bot.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        var settings = Global.Data.AutoFightData!;
        // Both settings are switched off before the fight, so the shield and the potions have to
        // stay on the ground while the tusks are still picked up.
        settings.ZhuangBei = false;
        settings.YaoPin = false;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 40");
        StoryBot.SendGmCommand($"-summon {Tusker} 1");
        bot.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Tusker), "Old Tusker");
        // The hero may already own potions, so the final number is compared with this one and not
        // with 0.
        var potionCount = CountPotions();
        scene.StartAutoFight(Tusker, true);
        // Needs both at once: the shield on the ground and tusks in the bag. Tusks alone would not
        // show that the shield had dropped and was rejected.
        bot.PlayUntil(() => scene.Goods.All.Any(static pack => pack.GoodsID == Shield) && CountItems(Tusks) > 0, "the loot");
        scene.AutoFight.StopRunning(0, true);
        // Gives the loot on the ground time to disappear and a late delivery time to arrive. The
        // shield must then be neither on the ground nor in the bag.
        for (var end = bot.Seconds + 100; bot.Seconds < end;) bot.Step();
        Assert.DoesNotContain(scene.Goods.All, static pack => pack.GoodsID == Shield);
        Assert.Equal((0, potionCount), (CountItems(Shield), CountPotions()));

        // The second argument of Range is a count, so this adds up the goods 1001 to 1006.
        int CountPotions() => Enumerable.Range(1001, 6).Sum(CountItems);

        // Adds the counts of all entries, because the same goods can lie in several stacks.
        // Without an entry the sum is 0.
        int CountItems(int goods) => role.GoodsDataList!.Where(item => item.GoodsID == goods).Sum(static item => item.GCount);
    }

    /// <summary>The boss jumps to the hero twice, and the player keeps walking until the second landing. With high latency the hero has
    /// already left the place of the second jump when it is announced.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.8)]
    public void Auto_fight_continues_after_evading_two_jumps(double latency)
    {
        const int Meadow = 2, LampGulper = 113;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        bot.TeleportTo(Meadow);
        // Set only after the teleport, so the journey to the meadow is not delayed.
        if (latency > 0) bot.Latency = latency;
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-summon {LampGulper} 1");
        bot.PlayUntil(static () => ObjectsManager.SpriteList.Values
            .Any(static sprite => sprite is { ExtensionID: LampGulper, VLife: > 0 }), "the boss");
        scene.StartAutoFight(LampGulper, true);
        // Stands for no jump so far, so that any circle in another place is taken as the first
        // one.
        var position = new Point(0, 0);
        foreach (var key in new[] { Key.D, Key.A })
        {
            // A jump counts as new only if its middle differs from the last one. Otherwise the
            // second round could begin with the telegraph of the first jump.
            bot.PlayUntil(() => scene.Telegraphs.Circles.Any(jump => jump.Middle != position), "a jump");
            position = scene.Telegraphs.Circles.First(jump => jump.Middle != position).Middle;
            Input.FeedKey(key, true);
            // The new key goes down before the old one is released, so the player never stops
            // walking between the jumps. In the first round A is not down yet, and the release has
            // no key to end.
            Input.FeedKey(key == Key.A ? Key.D : Key.A, false);
            bot.PlayUntil(() => !scene.Telegraphs.Covers(scene.Leader!.Coordinate), "an evasion");
        }
        bot.PlayUntil(() => !scene.Telegraphs.HasAny, "the end of the second jump");
        // A is still held here, and auto-fight must wait for its release. Then it has two seconds
        // to begin again.
        Assert.False(Global.IsAutoFighting());
        Input.FeedKey(Key.A, false);
        for (var end = bot.Seconds + 2; bot.Seconds < end;) bot.Step();
        Assert.True(Global.IsAutoFighting(), bot.ToString());
    }

    /// <summary>The status line shows that auto-fight will continue, so the key must end it. Following a team mate replaces the
    /// status.</summary>
    [Fact]
    public void Auto_fight_key_ends_the_fight_of_a_rooted_hero()
    {
        const int Slime = 101;
        using var bot = new StoryBot(Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-summon {Slime} 2");
        bot.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Slime), "enemies");
        scene.StartAutoFight(-1, true);
        bot.PlayUntil(() => IsStatusShown() && scene.SelectedSprite != null, "a fight");
        RootHero();
        // The rooted hero cannot walk, but the key still interrupts auto-fight. The pair expected
        // below means that the fight is paused and the status line is still shown.
        Input.FeedKey(Key.W, true);
        for (var end = bot.Seconds + 0.5; bot.Seconds < end;) bot.Step();
        Assert.Equal((false, true), (Global.IsAutoFighting(), IsStatusShown()));
        Press();
        Assert.False(IsStatusShown());
        Input.FeedKey(Key.W, false);
        // W has been released, which would let a paused fight continue. Watching each step for
        // four seconds shows that the key has ended it for good.
        for (var end = bot.Seconds + 4; bot.Seconds < end; bot.Step()) Assert.False(IsStatusShown() || Global.IsAutoFighting());
        Press();
        bot.PlayUntil(static () => GetStatusText() == PotionSupply.AutoFightStatus && Global.IsAutoFighting(), "another fight");
        RootHero();
        scene.StartFollowTarget(1, scene.MapCode, scene.Leader!.cx + 900, scene.Leader.cy);
        Assert.Equal(Global.GetLang("正在赶路"), GetStatusText());

        // Calls the handler of the scene directly, so the hero is rooted without an attack by an
        // enemy.
        void RootHero() => scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2,
            0);

        void Press()
        {
            Input.FeedKey(Key.Z, true);
            bot.Step();
            Input.FeedKey(Key.Z, false);
            bot.Step();
        }

        static bool IsStatusShown() => UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint);

        // Null while the strip is closed, so a comparison with a text is simply false.
        static string? GetStatusText() => UIManager.Instance.TryGetUI(out RouteHintPart? strip) ? strip.GoalText.text : null;
    }

    /// <summary>If the player selects another enemy or goes elsewhere during the evasion, auto-fight does not continue. An attack on
    /// another enemy does not matter.</summary>
    [Theory]
    [InlineData("", false, 0)]
    [InlineData("", false, 0.4)] // the last step takes longer than the key press
    [InlineData("another enemy selected", false, 0)]
    [InlineData("another enemy attacked", false, 0)]
    [InlineData("", true, 0)]
    [InlineData("frozen", false, 0)] // the evasion begins late
    [InlineData("attack while running", false, 0.8)] // the hero goes back to execute it
    [InlineData("sent elsewhere", false, 0)]
    [InlineData("joystick", false, 0)] // it moves the hero one frame before auto-fight ends
    public void Auto_fight_continues_after_an_evasion(string interruption, bool isOver, double heldSeconds)
    {
        const int Slime = 101;
        using var bot = new StoryBot(interruption == "attack while running" ? Warrior : Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-summon {Slime} 2");
        // Both slimes must be there before the fight, because one of them is needed later as the
        // other enemy.
        bot.PlayUntil(static () => FindSlimes().Count() == 2, "enemies");
        // Written in each case, so the joystick of one case does not stay on in the next.
        Preferences.ShowJoystick = interruption == "joystick";
        scene.StartAutoFight(Slime, true);
        bot.PlayUntil(() => Global.IsAutoFighting() && scene.SelectedSprite != null, "a fight");
        if (isOver) scene.AutoFight.StopAfterLoot();
        if (interruption == "frozen")
            scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 1, 0);
        if (interruption == "joystick") PullJoystick();
        else Input.FeedKey(Key.W, true);
        // All three conditions are needed: auto-fight is interrupted, the hero is no longer frozen
        // and he really runs. A frozen hero stands still although the key is down, and the evasion
        // begins only afterwards.
        bot.PlayUntil(() => !Global.IsAutoFighting() && !Global.IsDongJieSprite(scene.Leader)
            && scene.Leader!.Action == GActions.Run, "an evasion");
        // With 0 seconds the loop does not run, and the key is released as soon as the hero runs.
        for (var end = bot.Seconds + heldSeconds; bot.Seconds < end;) bot.Step();
        if (interruption == "attack while running") PressAttack();
        // Releases the key and the button whichever was used, so one path serves the keyboard and
        // the joystick.
        Input.FeedKey(Key.W, false);
        Input.FeedButton(0, false);
        // First throws if no second slime is alive, so the fight must not have killed it by now.
        var other = FindSlimes().First(slime => slime != scene.SelectedSprite);
        if (interruption == "another enemy selected") scene.SelectedSprite = other;
        if (interruption == "another enemy attacked") scene.Targets.SetTarget(other);
        if (interruption == "sent elsewhere")
        {
            bot.Step();
            Assert.True(scene.AutoFindRoad(2, new Point(3050, 3050), ArrivalAction.None));
            PressAttack();
        }
        // Cleared as a marker: if auto-fight continues within the next two seconds, it sets the
        // point again.
        Global.Data.AutoFightData!.FightPoint = default;
        for (var end = bot.Seconds + 2; bot.Seconds < end;) bot.Step();
        // True is expected where the fight must not continue. For "another enemy selected" the
        // point has to stay at default, while for "another enemy attacked" it must have been set
        // again.
        Assert.Equal(interruption is "another enemy selected" or "sent elsewhere"
            || isOver, Global.Data.AutoFightData.FightPoint == default);

        void PullJoystick()
        {
            // Moves the pointer 50 pixels away from the joystick's target one step before the
            // button goes down.
            Input.FeedPointer(Global.UICamera!.WorldToScreen(Global.Joystick!.target!.Position).AsVector2() + new Vector2(0, 50));
            bot.Step();
            Input.FeedButton(0, true);
        }

        void PressAttack()
        {
            Input.FeedKey(Key.Space, true);
            bot.Step();
            Input.FeedKey(Key.Space, false);
            bot.Step();
        }

        static IEnumerable<GSprite> FindSlimes() =>
            ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { ExtensionID: Slime, VLife: > 0 });
    }

    /// <summary>The first hunting quests lead the hero to an enemy and ask the player to attack. Auto-fight only begins when the player
    /// follows the quest again.</summary>
    [Fact]
    public void First_hunts_wait_for_the_player()
    {
        const int Jelly = 1005, Slime = 101;
        using var bot = StartHunt(1, Jelly, Slime);
        bot.PlayUntil(static () => Global.Data.GameScene!.SelectedSprite is { VLife: > 0 }, "an enemy");
        Input.FeedKey(Key.Space, true);
        bot.Step();
        Input.FeedKey(Key.Space, false);
        // Waits for the progress of the quest and not for the death of the sprite, so the kill has
        // been counted when the minute of watching begins.
        bot.PlayUntil(static () => Global.Data.roleData!.TaskDataList!.Exists(static task => task.DoingTaskVal1 > 0), "the first kill");
        for (var end = bot.Seconds + 60; bot.Seconds < end; bot.Step())
        {
            Assert.False(Global.IsAutoFighting());
            // Only the lower bound matters: while he waits for the player, the hero must keep at
            // least half of his life.
            Assert.InRange(Global.Data.roleData!.LifeV, Global.Data.roleData.MaxLifeV / 2, int.MaxValue);
        }
        QuestLog.Follow(Jelly);
        bot.PlayUntil(Global.IsAutoFighting, "the auto-fight");
    }

    [Fact]
    public void Later_hunts_begin_with_auto_fight()
    {
        const int Jelly = 1005, Slime = 101;
        // Uses the same quest and monster as the test of the first hunts. Only the level differs,
        // 5 instead of 1, and here the fight begins without another call or key.
        using var bot = StartHunt(5, Jelly, Slime);
        bot.PlayUntil(Global.IsAutoFighting, "the auto-fight");
    }

    /// <summary>
    /// Brings a hero of the given level to the point where the quest asks for the monster, and then
    /// follows the quest. The bot is returned while it is running, so the caller has to dispose it.
    /// </summary>
    private static StoryBot StartHunt(int level, int quest, int monster)
    {
        const int Meadow = 2;
        var bot = new StoryBot(Warrior, StoryBot.Account);
        bot.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} {level}");
        StoryBot.SendGmCommand($"-quest {Global.Data.roleData!.RoleName} {quest}");
        bot.Play(300, () => Global.IsQuestTarget(monster));
        QuestLog.Follow(quest);
        return bot;
    }

    [Fact]
    public void Hero_goes_to_the_next_herb_if_another_player_was_faster()
    {
        const int Herb = 501, Herbs = 1006;
        using var bot = new StoryBot(Mage, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        StoryBot.SendGmCommand($"-quest {Global.Data.roleData!.RoleName} {Herbs}");
        // Long enough for a side quest on the way.
        bot.Play(180, static () => Global.IsQuestTarget(Herb));
        // A second player on the realm of the bot, so both compete for the same herbs.
        using var bert = new TestPlayer(bot.Realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.EnterWithNewRole("Bert").RoleID;
        // Move the hero to the position of the other player.
        StoryBot.SendGmCommand("-moveto 1 3250 1450");
        WaitFor(1);
        StoryBot.SendGmCommand($"-summon {Herb} 4");
        // Four herbs are just enough: one goes to Bert and three remain for the quest of the hero.
        bot.PlayUntil(static () => FindHerbs().Count() == 4, "herbs");
        // The herb nearest to the hero is the one he is expected to choose too. Bert has to start
        // on it first, or there would be no competition.
        var first = FindHerbs().MinBy(herb => Global.GetTwoPointDistance(herb.Coordinate, scene.Leader!.Coordinate))!;
        Assert.Equal("0", SendAndWait(TCPGameServerCmds.CMD_SPR_CAIJI_START));
        WaitFor(1);
        // A second click before the server's answer changes nothing.
        const int GatherAction = 42;
        // The second click follows after 0.1 seconds, before an answer that takes 0.3. The wait of
        // one second after it leaves time for the answer, and then the delay is removed.
        bot.Latency = 0.3;
        foreach (var seconds in new[] { 0.1, 1 })
        {
            QuestLog.GatherNext(Herb);
            WaitFor(seconds);
        }
        bot.Latency = 0;
        Assert.True(Gathering.IsBusy);
        bert.WaitUntilHandled();
        // Bert's client is told about the actions of the hero nearby. Exactly one start of
        // gathering may arrive, since a second would come from the second click.
        Assert.Single(bert.Client.TakeReceived(), static packet => packet.objectData is SpriteActionData { action: GatherAction } action
            && action.roleID == Global.Data.RoleID);
        // Bert finishes while the hero is still busy, so the herb is lost for the hero. He has to
        // go on to the other three without another click.
        Assert.Equal("0", SendAndWait(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH));
        bot.PlayUntil(static () => Global.Data.roleData!.TaskDataList!
            .Exists(static task => task is { DoingTaskID: Herbs, DoingTaskVal1: 3 }), "the others");

        void WaitFor(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }

        // Sends a command of Bert for the chosen herb and waits for the reply with the same
        // number. The result is the third field of that reply.
        string SendAndWait(TCPGameServerCmds command)
        {
            bert.Client.Send((int)command, $"{id}:{first.RoleID}");
            return bert.Client.Wait((int)command).SVFields![2];
        }

        static IEnumerable<GSprite> FindHerbs() =>
            ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { ExtensionID: Herb, VLife: > 0 });
    }

    /// <summary>
    /// False also outside the world and without map data, so a negated use must check IsInWorld
    /// itself. A single barrier with Show at 1 is enough.
    /// </summary>
    private static bool HasClosedBarrier =>
        StoryBot.IsInWorld && Global.CurrentMapData?.GuangMuDict.Values.Any(static barrier => barrier.Show == 1) == true;
}
