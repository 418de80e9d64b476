using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Walking and auto-travel: clicks, keys and quests bring the hero to the right place.</summary>
public sealed class NavigationTests : IDisposable
{
    private const int Ranger = 2, Town = 1, Meadow = 2, Mere = 6, Well = 7, OldJohn = 208;

    private readonly StoryBot _bot;
    private readonly string _name;

    public NavigationTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _bot = new StoryBot(Ranger, StoryBot.Account);
        _name = Global.Data.roleData!.RoleName;
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static bool IsIn(int map) => StoryBot.IsInWorld && Scene.MapCode == map;

    public void Dispose() => _bot.Dispose();

    [Fact]
    public void Dungeon_gate_is_only_entered_and_left_on_purpose()
    {
        StoryBot.SendGmCommand($"-quest {_name} 1025");
        TakeQuest(1025);
        MoveToWell();
        var gate = WellGate;
        Assert.True(Scene.LinearMove(Scene.Leader!, new Point(gate.cx, gate.cy + 50), GActions.Run));
        _bot.PlayUntil(() => Scene.GateAtLeader == gate && Scene.Leader!.Action == GActions.Stand, "the hero in the gate");
        Wait(3);
        Assert.True(IsIn(Meadow));
        Scene.EnterGateAtLeader();
        DungeonStatePart? state = null;
        _bot.PlayUntil(() => IsIn(Well) && Global.Data.roleData!.FuBenDataDict?.GetValueOrDefault(Well) is { EnterNum: 1 }
            && UIManager.Instance.TryGetUI(out state), "the dungeon");
        // The hero runs away from the boss.
        var exit = Scene.CurrentMapData!.CurretMapTeleport.Values.Single();
        Assert.True(Scene.LinearMove(Scene.Leader!, new Point(exit.cx, exit.cy + 50), GActions.Run));
        _bot.PlayUntil(() => Scene.GateAtLeader == exit && Scene.Leader!.Action == GActions.Stand, "the hero in the exit");
        Wait(1);
        Assert.False(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        // Loot that does not fit into the bag must not replace the prompt of the gate.
        var role = Global.Data.roleData!;
        var bagSize = Global.Data.roleData!.BagNum;
        role.BagNum = 0;
        Scene.Goods.Add(new GGoodsPack { GoodsID = 3012, Coordinate = exit.Coordinate });
        Wait(1);
        Input.FeedKey(Key.F, true);
        MyMessageBoxPart? question = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
        Input.FeedKey(Key.F, false);
        question!.CancelBtn.Press();
        role.BagNum = bagSize;
        // When the quest is done and the boss dead, the button leads to the NPC who takes the quest back, whatever lies on the ground.
        var quest = Global.GetTaskDataByID(1025)!;
        quest.DoingTaskVal1 = 6;
        quest.DoingTaskVal2 = 1;
        DungeonStatePart.IsCleared = true;
        state!.GoBtn.Press();
        Scene.Goods.Clear();
        _bot.PlayUntil(static () => NpcDialog.IsOpen
            && UIManager.Instance.AllPanels.OfType<NpcWindow>().Single().Npc.ID == OldJohn, "Old John");
    }

    /// <summary>Regression: when team mates had already killed the quest's monsters and the boss, the hero ran to the empty room and waited
    /// there.</summary>
    [Fact]
    public void Quest_whose_monsters_are_dead_leads_back_to_the_dungeon_gate()
    {
        StoryBot.SendGmCommand($"-quest {_name} 1025");
        TakeQuest(1025);
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        DungeonStatePart? state = null;
        _bot.PlayUntil(() => IsIn(Well) && UIManager.Instance.TryGetUI(out state), "the dungeon");
        Wait(1);
        foreach (var enemy in ObjectsManager.SpriteList.Values.Where(static one => one.SpriteType == GSpriteTypes.Monster)) enemy.VLife = 0;
        DungeonStatePart.IsCleared = true;
        state!.GoBtn.Press();
        _bot.PlayUntil(static () => IsIn(Meadow) && Scene.GateAtLeader?.To == Well
            && Scene.Leader!.Action == GActions.Stand, "the hero before the gate");
        Wait(2);
        Assert.True(IsIn(Meadow));
    }

    /// <summary>Regression: riders keep a distance from NPCs. Between the wall and the edge of the map there was no room for that beside
    /// the ferryman, so they rode 80 metres through the town.</summary>
    [Fact]
    public void Rider_finds_the_short_way_past_the_ferryman()
    {
        const int Boar = 6001;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-additem {_name} {Boar} 1");
        StoryBot.SendGmCommand("-moveto 1 4250 350");
        _bot.PlayUntil(static () => GoodsInfo.FindInBag(Boar) != null && Scene.Leader!.cx == 4250, "the boar at the ferryman");
        var boar = GoodsInfo.FindInBag(Boar)!;
        GoodsInfo.UseOrEquip(boar, ConfigGoods.GetGoodsXmlNodeByID(Boar)!);
        _bot.PlayUntil(static () => Scene.Leader!.mHorseObject.Exists(), "the mount");
        Assert.InRange(PathLength(new Point(42, 3), new Point(52, 1)), 10, 14);
    }

    /// <summary>Regression: where the cells of a fence only touch at their corners, the path led through it.</summary>
    [Theory]
    [InlineData(55, 54, 56, 59, 20)] // behind Old John's cottage
    [InlineData(15, 8, 11, 5, 10)] // out of his wheat
    public void Path_does_not_lead_through_a_fence(int x, int y, int toX, int toY, int minLength)
    {
        StoryBot.SendGmCommand($"-moveto {Meadow} {x * 100 + 50} {y * 100 + 50}");
        _bot.PlayUntil(static () => IsIn(Meadow), "the meadow");
        Assert.InRange(PathLength(new Point(x, y), new Point(toX, toY)), minLength, 60);
    }

    private static double PathLength(Point start, Point to)
    {
        var length = 0.0;
        var at = start;
        foreach (var corner in Scene.FindPath(Scene.Leader!, start, to)!)
        {
            var next = new Point(corner.x, corner.y);
            length += Global.GetTwoPointDistance(at, next);
            at = next;
        }
        Assert.Equal(to, at);
        return length;
    }

    /// <summary>From some start positions, a step of key movement ends exactly at the centre of the gate, like the route after a click on
    /// it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void Dungeon_gate_is_passed_with_keys_and_entered_with_a_click(int back)
    {
        MoveToWell();
        var gate = WellGate;
        StoryBot.SendGmCommand($"-moveto {Meadow} {gate.cx - 600 - back} {gate.cy}");
        _bot.PlayUntil(() => Scene.Leader!.cx < gate.cx - 500, "the hero beside the well");
        Hold(true);
        _bot.PlayUntil(() => Scene.GateAtLeader == gate, "the gate");
        _bot.PlayUntil(() => Scene.GateAtLeader == null || Scene.MapCode != Meadow, "the hero behind the gate");
        Assert.True(IsIn(Meadow));
        Hold(false);
        // The click comes during the last step.
        _bot.Step();
        _bot.Step();
        Scene.LinearMove(Scene.Leader!, gate.Coordinate, GActions.Run);
        _bot.PlayUntil(static () => IsIn(Well), "the dungeon");

        static void Hold(bool isDown)
        {
            foreach (var key in new[] { Key.W, Key.D }) Input.FeedKey(key, isDown);
        }
    }

    /// <summary>Regression: two gates are close to the place of arrival. The hero ran on into one of them, and went back and forth for as
    /// long as the keys were held.</summary>
    [Fact]
    public void Keys_held_during_arrival_do_not_lead_into_the_next_gate()
    {
        const int town = 1;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-quest {_name} 1067");
        (Key[] Keys, int X, int Y)[] starts =
            [([Key.W, Key.A], 6450, 11050), ([Key.W], 5850, 11050), ([Key.W, Key.D], 5850, 11650), ([Key.S, Key.A], 7050, 11650)];
        foreach (var (keys, x, y) in starts)
        {
            StoryBot.SendGmCommand($"-moveto {Mere} {x} {y}");
            _bot.PlayUntil(static () => IsIn(Mere), "the lake");
            Hold(keys, true);
            _bot.PlayUntil(static () => IsIn(town), "the town");
            for (var end = _bot.Seconds + 4; _bot.Seconds < end; _bot.Step()) Assert.Equal(town, Scene.MapCode);
            Hold(keys, false);
        }
        // Running towards the gate on purpose still enters it.
        StoryBot.SendGmCommand($"-moveto {town} 4850 150");
        Wait(1);
        Hold([Key.W, Key.D], true);
        _bot.PlayUntil(static () => IsIn(Mere), "the lake again");
        Hold([Key.W, Key.D], false);

        static void Hold(Key[] keys, bool isDown)
        {
            foreach (var key in keys) Input.FeedKey(key, isDown);
        }
    }

    /// <summary>Rides the fastest mount in random directions, along fences, stalls and NPCs.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4)]
    public void Server_does_not_correct_the_position_of_a_rider_steered_by_keys(double delay)
    {
        const int stag = 6003, leap = 150, lastSteps = 350;
        var random = new Random(1);
        var last = Scene.Leader!.Coordinate;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-additem {_name} {stag} 1");
        _bot.PlayUntil(static () => GoodsInfo.FindInBag(stag) != null, "the stag");
        Press(0, Key.H);
        _bot.PlayUntil(static () => Scene.Leader!.mHorseObject.Exists(), "the mount");
        _bot.Latency = delay;
        for (var i = 0; i < 60; i++)
        {
            // Begins at another point of the square each time, or the hero would end up at a gate.
            StoryBot.SendGmCommand($"-moveto 1 {2250 + i % 8 * 300} {2550 + i / 8 * 250}");
            Wait(0.5 + delay);
            last = Scene.Leader!.Coordinate;
            Key[] directions = [Key.W, Key.D, Key.S, Key.A, Key.W];
            var direction = random.Next(4);
            Press(1.5, directions[direction], directions[direction + random.Next(2)]);
        }

        void Press(double seconds, params Key[] keys)
        {
            foreach (var key in keys) Input.FeedKey(key, true);
            for (var end = _bot.Seconds + seconds; _bot.Seconds <= end;)
            {
                _bot.Step();
                var position = Scene.Leader!.Coordinate;
                Assert.True(seconds == 0 || Global.GetTwoPointDistance(last, position) < leap,
                    $"from {last} the server moved him to {position}");
                last = position;
            }
            foreach (var key in keys) Input.FeedKey(key, false);
            Wait(0.5 + delay);
            if (seconds > 0)
                Assert.True(Global.GetTwoPointDistance(last, Scene.Leader!.Coordinate) < lastSteps,
                    $"from {last} the server moved him to {Scene.Leader.Coordinate}");
        }
    }

    /// <summary>A button that is pressed during the loading screen does not steer.</summary>
    [Theory]
    [InlineData("held", true)]
    [InlineData("released", false)]
    [InlineData("pressed again", false)]
    public void Mouse_button_held_through_a_gate_keeps_steering_behind_it(string button, bool continues)
    {
        StoryBot.SendGmCommand("-moveto 1 5650 3350");
        _bot.PlayUntil(static () => Scene.Leader!.cx == 5650, "the gate");
        Wait(1);
        Input.FeedPointer(new Vector2(850, 490));
        _bot.Step();
        Input.FeedButton(0, true);
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap), "the loading screen");
        _bot.Step();
        if (button != "held") Input.FeedButton(0, false);
        _bot.Step();
        if (button == "pressed again") Input.FeedButton(0, true);
        _bot.PlayUntil(static () => IsIn(Meadow), "the meadow");
        var start = Scene.Leader!.Coordinate;
        Wait(1);
        Assert.Equal(continues, Global.GetTwoPointDistance(start, Scene.Leader.Coordinate) > 200);
        // Turning back towards the gate enters it again.
        if (continues) _bot.PlayUntil(static () => IsIn(Town) || PointAt(new Point(150, 3150)), "the town");
        Input.FeedButton(0, false);

        static bool PointAt(Point gate)
        {
            if (!IsIn(Meadow) || Scene.Leader is not { The3DGameObject: { } body } leader) return false;
            var direction = Vector3.Normalize(new Vector3(gate.X - leader.cx, 0, gate.Y - leader.cy));
            Input.FeedPointer(Global.MainCamera!.WorldToScreen(body.Transform.Position + 4 * direction).AsVector2());
            return false;
        }
    }

    /// <summary>Regression: the dots were beside the hero's real route around the houses, and stayed after he had passed.</summary>
    [Fact]
    public void Route_dots_on_the_map_disappear_when_the_hero_passes_them()
    {
        const float threeMetres = 14;
        StoryBot.SendGmCommand("-moveto 1 2150 1850");
        _bot.PlayUntil(static () => Scene.Leader!.cx == 2150, "the north of the town");
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        Wait(0.5);
        MapPlace.WalkTo(new Point(1650, 4050));
        var view = UIManager.Instance.AllPanels.OfType<MapPart>().Single().View;
        var passedDots = 0;
        Dictionary<UISprite, Vector3> lastDots = [];
        _bot.PlayUntil(() =>
        {
            var dots = view.RouteDot.Transform.Parent!.Host.GetComponentsInChildren<UISprite>()
                .ToDictionary(static dot => dot, static dot => dot.Transform.LocalPosition);
            foreach (var (_, at) in lastDots.Where(dot => !dots.ContainsKey(dot.Key)))
            {
                Assert.InRange(Vector3.Distance(at, view.Arrow.Transform.LocalPosition), 0, threeMetres);
                passedDots++;
            }
            lastDots = dots;
            return Global.Data.AutoTravel.Legs == null;
        }, "the end of the route");
        Assert.InRange(passedDots, 10, 20);
    }

    /// <summary>Regression: on the server the hero walked on to the clicked point, and his next step moved him there.</summary>
    [Fact]
    public void Walk_interrupted_by_keys_leaves_the_hero_where_he_is()
    {
        StoryBot.SendGmCommand("-moveto 1 6350 6350");
        _bot.PlayUntil(static () => Scene.Leader!.cx == 6350, "the corner of the map");
        Input.FeedKey(Key.W, true);
        Wait(0.5);
        Assert.True(Scene.LinearMove(Scene.Leader!, new Point(5350, 6350), GActions.Run));
        Wait(3);
        Input.FeedKey(Key.W, false);
        Input.FeedKey(Key.S, true);
        Wait(0.5);
        Input.FeedKey(Key.S, false);
        Wait(1);
        Assert.InRange(Global.GetTwoPointDistance(Scene.Leader!.Coordinate, new Point(6350, 6350)), 0, 600);
    }

    [Theory]
    [InlineData(1010)]
    [InlineData(1020)]
    public void Following_a_quest_continues_with_its_second_goal(int number)
    {
        StoryBot.SendGmCommand($"-setlev {_name} 12");
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        for (var end = _bot.Seconds + 240; Global.GetTaskDataByID(number) is not { DoingTaskVal2: > 1 }; _bot.Step())
            Assert.True(_bot.Seconds < end, $"the hero stops after the first goal: {_bot}");
    }

    /// <summary>Regression: auto-fight does not avoid telegraphed attacks, so the hero was beaten while the player still read how to
    /// attack.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    public void Auto_fight_does_not_start_by_itself_against_a_boss_or_elite(int level)
    {
        const int number = 1013, oldTusker = 111;
        StoryBot.SendGmCommand($"-setlev {_name} {level}");
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        _bot.PlayUntil(static () => Scene.SelectedSprite is { ExtensionID: oldTusker }
            && Global.Data.AutoTravel.Legs == null, "Old Tusker");
        Wait(10);
        Assert.Null(Scene.AutoFight.PendingTargetKind);
        // Following the quest again does not start it either.
        QuestLog.Follow(number);
        Wait(10);
        Assert.Null(Scene.AutoFight.PendingTargetKind);
    }

    /// <summary>Coming from the farm, the hero has the scarecrow below him on the screen, where the visible area ends soonest.</summary>
    [Fact]
    public void Quest_object_is_on_the_screen_when_it_is_found()
    {
        const int number = 1026;
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        _bot.PlayUntil(static () => Global.GetTaskDataByID(number) is { DoingTaskVal1: > 0 }, "the scarecrow");
        // The server checks once per second whether the hero is near, so he may still be walking.
        _bot.PlayUntil(static () => Scene.Leader!.Action == GActions.Stand, "the hero to stop");
        var pixel = Global.MainCamera!.WorldToScreen(new Vector3(19.7f, Scene.Leader!.CurrTrans!.Position.Y + 1, 14.5f));
        Assert.InRange(pixel.X, 0, 1280);
        Assert.InRange(pixel.Y, 100, 720); // above the skills
        _bot.PlayUntil(static () => SceneObject.FindAll<FxPlayController>()
            .Exists(static effect => effect.Host.Name.StartsWith("xiaodeng")), "the lamp");
    }

    [Fact]
    public void New_level_offers_gear_in_the_bag_that_needs_it()
    {
        const int Boots = 3042;
        var boots = ConfigGoods.GetGoodsXmlNodeByID(Boots)!;
        StoryBot.SendGmCommand($"-setlev {_name} {boots.ToLevel - 1}");
        StoryBot.SendGmCommand($"-additem {_name} {Boots} 1");
        _bot.PlayUntil(static () => GoodsInfo.FindInBag(Boots) != null, "the boots");
        Wait(6);
        Assert.DoesNotContain(GetNotifications(), static row => row is { IsOffer: true, Row.ID: Boots });
        StoryBot.SendGmCommand($"-setlev {_name} {boots.ToLevel}");
        _bot.PlayUntil(static () => Array.Exists(GetNotifications(), static row => row is { IsOffer: true, Row.ID: Boots }), "the offer");

        static LootNotification[] GetNotifications() =>
            UIManager.Instance.TryGetUI<LootNotificationsPart>(out var notifications) ? notifications.Rows : [];
    }

    [Fact]
    public void Item_that_lowers_the_attack_is_no_upgrade()
    {
        const int Charm = 3081, Better = 3082, Attack = 45;
        StoryBot.SendGmCommand($"-setlev {_name} 8");
        StoryBot.SendGmCommand($"-additem {_name} {Charm} 1");
        StoryBot.SendGmCommand($"-additem {_name} {Better} 1");
        _bot.PlayUntil(static () => Global.Data.roleData!.Level == 8 && GoodsInfo.FindInBag(Charm) != null
            && GoodsInfo.FindInBag(Better) != null, "the two items");
        var worn = GoodsInfo.FindInBag(Charm)!;
        var other = GoodsInfo.FindInBag(Better)!;
        worn.Using = 1;
        Assert.True(GearScore.IsUpgrade(ConfigGoods.GetGoodsXmlNodeByID(Better)!, other));
        worn.ExcellenceList = [new ExAttrData { AttrID = Attack, AttrValue = 2 }];
        Assert.False(GearScore.IsUpgrade(ConfigGoods.GetGoodsXmlNodeByID(Better)!, other));
    }

    /// <summary>The player is asked because the best grade is no longer possible after six minutes.</summary>
    [Fact]
    public void Player_who_enters_a_dungeon_late_is_asked_first()
    {
        MoveToWell();
        using var friend = new TestPlayer(_bot.Realm.Address);
        var id = AddFriendInDungeon(friend);
        for (var minutes = 0; minutes < 12; minutes++)
        {
            // The server drops clients that are silent for long.
            friend.Client.Send((int)CMD_SYNC_TIME, $"{id}:{minutes}");
            Wait(30);
        }
        // The hero arrives at the gate while the options are open.
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        var goal = new Point(2450, 1650);
        // He is pushed away from the gate before the server has answered.
        _bot.Latency = 1;
        Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
        _bot.PlayUntil(static () => Global.Data.AutoTravel.Pause == TravelPause.DungeonInfo, "the gate");
        Scene.ServerChangePos(Global.Data.RoleID, Scene.Leader!.cx, Scene.Leader.cy - 600, 0);
        MyMessageBoxPart? first = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out first), "the question");
        _bot.Latency = 0;
        first!.CancelBtn.Press();
        // The player says no at once, and tries again with high latency.
        Ask().CancelBtn.Press();
        Wait(0.5);
        _bot.Latency = 1.7;
        Ask().CancelBtn.Press();
        _bot.Latency = 0;
        Wait(3);
        // The connection is lost while the question is open. Auto-travel continues afterwards, and the question comes again.
        first = Ask();
        GameInstance.Game.PingTimeOut();
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "connection lost");
        _bot.PlayUntil(() => StoryBot.IsInWorld && UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var again)
            && again != first, "the question again");
        UIManager.Instance.TryGetUI(out first);
        first!.CancelBtn.Press();
        Wait(3);
        foreach (var continues in new[] { false, true })
        {
            var question = Ask();
            Assert.Contains("Minutes left: 23", question.HintText_Label.Text);
            Wait(3);
            (continues ? question.OkBtn : question.CancelBtn).Press();
            Wait(3);
            Assert.Equal((continues ? Well : Meadow, continues), (Scene.MapCode, Scene.MapCode == Well));
            if (!continues) Assert.Null(Global.Data.AutoTravel.Legs);
        }
        _bot.PlayUntil(() => IsIn(Well) && ObjectsManager.FindSprite(id) != null, "the friend");
        _bot.PlayUntil(() => Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the route");

        MyMessageBoxPart Ask()
        {
            Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
            MyMessageBoxPart? question = null;
            _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
            return question!;
        }
    }

    /// <summary>After standby the time of day has jumped, but no time has passed in the game.</summary>
    [Fact]
    public void Dungeon_time_does_not_run_during_standby()
    {
        MoveToWell();
        Assert.True(Scene.AutoFindRoad(Well, new Point(2450, 1650), ArrivalAction.None));
        _bot.PlayUntil(static () => IsIn(Well) && DungeonStatePart.OpenedAt > 0, "the well");
        var left = DungeonStatePart.TimeLeft;
        _bot.Time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("later", TimeSpan.FromHours(8), null, null));
        Wait(5);
        Assert.InRange(DungeonStatePart.TimeLeft, left - 6, left - 4);
    }

    [Fact]
    public void Dungeon_clock_shows_every_second()
    {
        MoveToWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        DungeonStatePart? state = null;
        _bot.PlayUntil(() => IsIn(Well) && DungeonStatePart.OpenedAt > 0 && UIManager.Instance.TryGetUI(out state), "the well");
        var times = new List<int>();
        for (var end = _bot.Seconds + 30; _bot.Seconds < end; _bot.Step(0.07))
            if (ReadTime() is var now && times.LastOrDefault(-1) != now) times.Add(now);
        Assert.Equal(Enumerable.Range(0, times.Count).Select(passed => times[0] - passed), times);

        int ReadTime()
        {
            var numbers = Regex.Matches(state!.TimeBar.TextLine1!.Text, "[0-9]+");
            return int.Parse(numbers[0].Value) * 60 + int.Parse(numbers[1].Value);
        }
    }

    /// <summary>The question is whether the player wants to tidy the bag first. If it closes without his answer, the hero does not
    /// enter.</summary>
    [Theory]
    [InlineData("answered")]
    [InlineData("teleported")]
    [InlineData("connection lost")]
    [InlineData("killed")]
    public void Hero_with_a_full_bag_enters_a_dungeon_only_after_the_answer(string interruption)
    {
        MoveToWell();
        StoryBot.SendGmCommand($"-additem {_name} 3012 56");
        _bot.PlayUntil(static () => Global.GetBaoGuoSpaceCount() < 5, "a full bag");
        var goal = new Point(2450, 1650);
        Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
        MyMessageBoxPart? question = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
        Wait(3);
        if (interruption == "answered")
        {
            question!.CancelBtn.Press();
            _bot.PlayUntil(() => IsIn(Well) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the route");
            return;
        }
        if (interruption == "connection lost")
        {
            GameInstance.Game.PingTimeOut();
            _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "connection lost");
        }
        else StoryBot.SendGmCommand(interruption == "killed" ? "-summon 115 9" : "-moveto 1 4000 4000");
        _bot.PlayUntil(() => !question.Exists() && StoryBot.IsInWorld, "the world again");
        Wait(5);
        // After a lost connection auto-travel continues, and the question comes again.
        Assert.Equal((interruption == "teleported" ? 1 : Meadow, false, interruption == "connection lost"),
            (Scene.MapCode, Super.IsWaiting, UIManager.Instance.TryGetUI(out question)));
    }

    /// <summary>Regression: with high latency the hero stopped before a barrier that had opened long ago, and the player was told that
    /// there is no way to his friend.</summary>
    [Fact]
    public void Route_leads_through_an_open_boss_barrier()
    {
        const int Boss = 113;
        MoveToWell();
        using var friend = new TestPlayer(_bot.Realm.Address);
        AddFriendInDungeon(friend);
        StoryBot.SendGmCommand($"-setlev {_name} 60");
        TravelInDungeon(new Point(2450, 1650));
        Scene.StartAutoFight(-1, false);
        _bot.PlayUntil(static () => Global.CurrentMapData!.GuangMuDict.Values.All(static barrier => barrier.Show == 0),
            "the barrier to open");
        Scene.AutoFight.StopRunning(0, false);
        _bot.TeleportTo(Meadow);
        _bot.Latency = 0.3;
        TravelInDungeon(Global.GetMonsterPointByID(Well, Boss, default));
        _bot.Latency = 0;

        void TravelInDungeon(Point goal)
        {
            Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
            _bot.PlayUntil(() => IsIn(Well) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the route");
        }
    }

    [Theory]
    [InlineData("Map_1|3250|2650_End")]
    [InlineData("TargetUI_1")]
    public void Chat_link_that_leads_out_of_a_dungeon_asks_first(string link)
    {
        MoveToWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        _bot.PlayUntil(static () => IsIn(Well) && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart), "the dungeon");
        // The link to the evening light only works during that event.
        _bot.AdvanceClock(TimeSpan.FromHours(6.5).TotalSeconds);
        var linkObject = new SceneObject("word");
        linkObject.AddComponent<RichTextLinkText>().linkText = link;
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, linkObject, new List<GoodsData>());
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eMessageBox), "the question");
        Assert.True(IsIn(Well));
    }

    /// <summary>Regression: a click on the lake sent the hero to the farthest corner of its shore.</summary>
    [Theory]
    [InlineData(90, 17, 50)]
    [InlineData(45, 120, 2)]
    public void Click_on_an_unreachable_place_on_the_map_leads_close_to_it(int x, int y, int maxDistance)
    {
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-moveto {Mere} 9050 10450");
        _bot.PlayUntil(static () => IsIn(Mere), "the lake");
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        MapPart? part = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out part) && part.View.MapImage.Texture.Exists(), "the map");
        Wait(1);
        var map = Global.CurrentMapData!;
        var ground = part!.View.MapImage;
        var at = Global.UICamera!.WorldToScreen(ground.Transform.TransformPoint(
            new Vector3(x - map.MapWidth / 200f, y - map.MapHeight / 200f, 0) * (ground.Texture!.width * 100f / map.MapWidth)));
        Input.FeedPointer(new Vector2(at.X, at.Y));
        _bot.Step();
        Input.FeedButton(0, true);
        _bot.Step();
        Input.FeedButton(0, false);
        Wait(1);
        _bot.PlayUntil(static () => Global.Data.AutoTravel.Legs == null && Scene.Leader!.Action == GActions.Stand, "the end of the route");
        Assert.InRange(Global.GetTwoPointDistance(Scene.Leader!.Coordinate, new Point(x * 100, y * 100)) / 100, 0, maxDistance);
    }

    /// <summary>Regression: the ground under a resting pointer moves on with the hero. When it was behind the fence, he ran back to get
    /// around it, and so to and fro for as long as the button was held.</summary>
    [Theory]
    [InlineData(4050, 4050, 700, 590)]
    [InlineData(2150, 1750, 875, 320)]
    public void Held_mouse_button_stops_the_hero_at_a_fence(int x, int y, int pointerX, int pointerY)
    {
        const double walkTime = 4, checkTime = 2;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-moveto {Meadow} {x} {y}");
        _bot.PlayUntil(() => IsIn(Meadow) && Global.InCircle(Scene.Leader!.Coordinate, new Point(x, y), 50), "the start position");
        Wait(1);
        Input.FeedPointer(new Vector2(pointerX, pointerY));
        _bot.Step();
        Input.FeedButton(0, true);
        Wait(walkTime);
        var end = Scene.Leader!.Coordinate;
        var maxMovement = 0.0;
        for (var until = _bot.Seconds + checkTime; _bot.Seconds < until; _bot.Step())
            maxMovement = Math.Max(maxMovement, Global.GetTwoPointDistance(end, Scene.Leader.Coordinate));
        Input.FeedButton(0, false);
        Assert.True(Global.GetTwoPointDistance(end, new Point(x, y)) > 400, "the hero has not moved");
        Assert.Equal(0, maxMovement);
    }

    /// <summary>The second click of a double click still belongs to the window that the first one has closed.</summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(2, true)]
    public void Button_held_where_a_window_was_closed_moves_the_hero(double seconds, bool isMoved)
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        BagPart? bag = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out bag), "the bag");
        Wait(1);
        var start = Scene.Leader!.Coordinate;
        Input.FeedPointer(Global.UICamera!.WorldToScreen(bag!.CloseBtn.Transform.Position).AsVector2());
        _bot.Step();
        foreach (var held in new[] { 0, seconds })
        {
            Input.FeedButton(0, true);
            Wait(held);
            Input.FeedButton(0, false);
            _bot.Step();
        }
        Wait(1);
        Assert.False(UIManager.Instance.TryGetUI<BagPart>(out _));
        Assert.Equal(isMoved, Scene.Leader.Coordinate != start);
    }

    /// <summary>The player may not want to leave: a click on the map may miss the marker of the gate, and a hero continues a walk by
    /// himself after a push.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Route_that_ends_in_the_exit_of_a_dungeon_asks_first(bool isPushed)
    {
        MoveToWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        _bot.PlayUntil(static () => IsIn(Well) && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart), "the dungeon");
        foreach (var leaves in new[] { false, true })
        {
            Assert.True(Scene.AutoFindRoad(Well, new Point(2450, 1050), ArrivalAction.None));
            _bot.PlayUntil(static () => Global.Data.AutoTravel.Legs == null && Scene.Leader!.cy > 850, "a few steps");
            var gate = Global.CurrentMapData!.CurretMapTeleport.Values.Single().Coordinate;
            if (!isPushed) Assert.True(Scene.AutoFindRoad(Well, new Point(gate.X + 50, gate.Y), ArrivalAction.None));
            else
            {
                Assert.True(Scene.LinearMove(Scene.Leader!, gate, GActions.Run));
                Wait(0.2);
                Scene.ServerChangePos(Global.Data.RoleID, Scene.Leader!.cx, Scene.Leader.cy + 100, 0);
                Assert.NotNull(Global.Data.AutoTravel.Legs);
            }
            MyMessageBoxPart? question = null;
            _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
            Wait(1);
            Assert.True(IsIn(Well));
            (leaves ? question!.OkBtn : question!.CancelBtn).Press();
            if (leaves) _bot.PlayUntil(static () => IsIn(Meadow), "the meadow");
            else Wait(2);
            Assert.Equal(leaves, IsIn(Meadow));
        }
    }

    /// <summary>Adds a friend to the team and sends him into the dungeon. Returns his role ID.</summary>
    private int AddFriendInDungeon(TestPlayer friend)
    {
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        StoryBot.SendGmCommand("-setlev Bert 8");
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        _bot.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "the friend to join the team");
        friend.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        friend.Client.Wait((int)CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        return id;
    }

    private static GTeleport WellGate => Global.CurrentMapData!.CurretMapTeleport.Values.Single(static gate => gate.To == Well);

    private void MoveToWell()
    {
        StoryBot.SendGmCommand($"-setlev {_name} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        _bot.PlayUntil(static () => IsIn(Meadow)
            && Scene.Leader!.Coordinate is { X: > 3700 and < 4000, Y: > 4300 and < 4600 }, "the well");
    }

    private void TakeQuest(int number)
    {
        var row = ConfigTasks.GetTaskXmlNodeByID(number)!;
        var map = ConfigNPCs.GetNPCVOByID(row.SourceNPC)!.MapCode;
        var at = Global.GetNPCPointByID(map, row.SourceNPC);
        StoryBot.SendGmCommand($"-moveto {map} {at.X} {at.Y - 200}");
        _bot.PlayUntil(() => IsIn(map) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, at) < 400, "the NPC who gives the quest");
        GameInstance.Game.Send(CMD_SPR_NEWTASK, $"{Global.Data.RoleID}:{row.SourceNPC}:{number}", inWorld: true);
        _bot.PlayUntil(() => Global.GetTaskDataByID(number) != null, "the quest");
    }

    private void Wait(double seconds)
    {
        for (var end = _bot.Seconds + seconds; _bot.Seconds < end;) _bot.Step();
    }
}
