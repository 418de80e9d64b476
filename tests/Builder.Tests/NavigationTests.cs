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

/// <summary>Where a click, a key or a quest sends the hero he arrives, and nobody else does.</summary>
public sealed class NavigationTests : IDisposable
{
    private const int Ranger = 2, Town = 1, Meadow = 2, Mere = 6, Well = 7, OldJohn = 208;

    private readonly StoryBot _life;
    private readonly string _name;

    public NavigationTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new StoryBot(Ranger, StoryBot.Account);
        _name = Global.Data.roleData!.RoleName;
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static bool IsIn(int land) => StoryBot.IsInWorld && Scene.MapCode == land;

    public void Dispose() => _life.Dispose();

    [Fact]
    public void Into_a_dungeon_and_out_of_it_goes_only_who_means_it()
    {
        StoryBot.SendGmCommand($"-quest {_name} 1025");
        TakeQuest(1025);
        StandBeforeWell();
        var ring = Ring;
        Assert.True(Scene.LinearMove(Scene.Leader!, new Point(ring.cx, ring.cy + 50), GActions.Run));
        _life.PlayUntil(() => Scene.GateAtLeader == ring && Scene.Leader!.Action == GActions.Stand, "he stands in the ring");
        Wait(3);
        Assert.True(IsIn(Meadow));
        Scene.EnterGateAtLeader();
        DungeonStatePart? state = null;
        _life.PlayUntil(() => IsIn(Well) && Global.Data.roleData!.FuBenDataDict?.GetValueOrDefault(Well) is { EnterNum: 1 }
            && UIManager.Instance.TryGetUI(out state), "he climbs down");
        // He runs from its boss.
        var exit = Scene.CurrentMapData!.CurretMapTeleport.Values.Single();
        Assert.True(Scene.LinearMove(Scene.Leader!, new Point(exit.cx, exit.cy + 50), GActions.Run));
        _life.PlayUntil(() => Scene.GateAtLeader == exit && Scene.Leader!.Action == GActions.Stand, "he stands in the way out");
        Wait(1);
        Assert.False(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        // Something lies there that he has no room for.
        var role = Global.Data.roleData!;
        var room = Global.Data.roleData!.BagNum;
        role.BagNum = 0;
        Scene.Goods.Add(new GGoodsPack { GoodsID = 3012, Coordinate = exit.Coordinate });
        Wait(1);
        Input.FeedKey(Key.F, true);
        MyMessageBoxPart? question = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
        Input.FeedKey(Key.F, false);
        question!.CancelBtn.Press();
        role.BagNum = room;
        // What is done there is told to who waits for it, and what lies on the ground holds nobody back.
        var quest = Global.GetTaskDataByID(1025)!;
        quest.DoingTaskVal1 = 6;
        quest.DoingTaskVal2 = 1;
        DungeonStatePart.IsCleared = true;
        state!.GoBtn.Press();
        Scene.Goods.Clear();
        _life.PlayUntil(static () => NpcDialog.IsOpen && UIManager.Instance.AllPanels.OfType<NpcWindow>().Single().Npc.ID == OldJohn, "Old John");
    }

    /// <summary>He has come when they had beaten those whom his quest counts, and their boss has fallen. He ran to the empty room and waited there for a fight.</summary>
    [Fact]
    public void Who_has_come_too_late_for_his_quest_is_led_out_to_begin_anew()
    {
        StoryBot.SendGmCommand($"-quest {_name} 1025");
        TakeQuest(1025);
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        DungeonStatePart? state = null;
        _life.PlayUntil(() => IsIn(Well) && UIManager.Instance.TryGetUI(out state), "he climbs down");
        Wait(1);
        foreach (var foe in ObjectsManager.SpriteList.Values.Where(static one => one.SpriteType == GSpriteTypes.Monster)) foe.VLife = 0;
        DungeonStatePart.IsCleared = true;
        state!.GoBtn.Press();
        _life.PlayUntil(static () => IsIn(Meadow) && Scene.GateAtLeader?.To == Well && Scene.Leader!.Action == GActions.Stand, "he stands before the gate");
        Wait(2);
        Assert.True(IsIn(Meadow));
    }

    /// <summary>Riders leave room for villagers. Between the wall and the end of the land there was none beside the ferryman: they rode back through the
    /// town, eighty metres.</summary>
    [Fact]
    public void A_rider_passes_the_ferryman_to_his_boat()
    {
        const int Boar = 6001;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-additem {_name} {Boar} 1");
        StoryBot.SendGmCommand("-moveto 1 4250 350");
        _life.PlayUntil(static () => GoodsInfo.FindInBag(Boar) != null && Scene.Leader!.cx == 4250, "a boar beside the ferryman");
        var boar = GoodsInfo.FindInBag(Boar)!;
        GoodsInfo.UseOrEquip(boar, ConfigGoods.GetGoodsXmlNodeByID(Boar)!);
        _life.PlayUntil(static () => Scene.Leader!.mHorseObject.Exists(), "that he rides");
        Assert.InRange(LengthOfWay(new Point(42, 3), new Point(52, 1)), 10, 14);
    }

    /// <summary>Where its cells touched only at their corners, the way led straight through it.</summary>
    [Theory]
    [InlineData(55, 54, 56, 59, 20)] // behind Old John's cottage
    [InlineData(15, 8, 11, 5, 10)] // out of his wheat
    public void Nobody_steps_through_a_fence(int x, int y, int toX, int toY, int least)
    {
        StoryBot.SendGmCommand($"-moveto {Meadow} {x * 100 + 50} {y * 100 + 50}");
        _life.PlayUntil(static () => IsIn(Meadow), "the meadow");
        Assert.InRange(LengthOfWay(new Point(x, y), new Point(toX, toY)), least, 60);
    }

    private static double LengthOfWay(Point from, Point to)
    {
        var length = 0.0;
        var at = from;
        foreach (var corner in Scene.FindPath(Scene.Leader!, from, to)!)
        {
            var next = new Point(corner.x, corner.y);
            length = length + Global.GetTwoPointDistance(at, next);
            at = next;
        }
        Assert.Equal(to, at);
        return length;
    }

    /// <summary>Some of the steps by a key end in the very middle of the ring, where a click into it leads.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void A_key_leads_past_a_dungeon_and_a_click_into_it(int back)
    {
        StandBeforeWell();
        var ring = Ring;
        StoryBot.SendGmCommand($"-moveto {Meadow} {ring.cx - 600 - back} {ring.cy}");
        _life.PlayUntil(() => Scene.Leader!.cx < ring.cx - 500, "he stands beside the well");
        Hold(true);
        _life.PlayUntil(() => Scene.GateAtLeader == ring, "the ring");
        _life.PlayUntil(() => Scene.GateAtLeader == null || Scene.MapCode != Meadow, "he has run through");
        Assert.True(IsIn(Meadow));
        Hold(false);
        // In the midst of his last step.
        _life.Step();
        _life.Step();
        Scene.LinearMove(Scene.Leader!, ring.Coordinate, GActions.Run);
        _life.PlayUntil(static () => IsIn(Well), "he climbs down");

        static void Hold(bool isDown)
        {
            foreach (var key in new[] { Key.W, Key.D }) Input.FeedKey(key, isDown);
        }
    }

    /// <summary>The boat lies under the wall of the town, and the way to the dry lake ends beside it: he slid or ran on into one of the gates, and went
    /// back and forth for as long as he held his keys.</summary>
    [Fact]
    public void Who_comes_by_boat_and_holds_his_keys_stays_ashore()
    {
        const int town = 1;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-quest {_name} 1067");
        foreach (var (keys, x, y) in new (Key[], int,
            int)[] { ([Key.W, Key.A], 6450, 11050), ([Key.W], 5850, 11050), ([Key.W, Key.D], 5850, 11650), ([Key.S, Key.A], 7050, 11650) })
        {
            StoryBot.SendGmCommand($"-moveto {Mere} {x} {y}");
            _life.PlayUntil(static () => IsIn(Mere), "the lake");
            Hold(keys, true);
            _life.PlayUntil(static () => IsIn(town), "the town");
            for (var end = _life.Seconds + 4; _life.Seconds < end; _life.Step()) Assert.Equal(town, Scene.MapCode);
            Hold(keys, false);
        }
        // Whoever runs towards it means it.
        StoryBot.SendGmCommand($"-moveto {town} 4850 150");
        Wait(1);
        Hold([Key.W, Key.D], true);
        _life.PlayUntil(static () => IsIn(Mere), "the lake again");
        Hold([Key.W, Key.D], false);

        static void Hold(Key[] keys, bool isDown)
        {
            foreach (var key in keys) Input.FeedKey(key, isDown);
        }
    }

    /// <summary>Along fences, stalls and villagers, as chance will have it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4)]
    public void The_realm_puts_nobody_back_who_rides_by_keys(double delay)
    {
        const int boar = 6001, leap = 150;
        var chance = new Random(1);
        var last = Scene.Leader!.Coordinate;
        StoryBot.SendGmCommand($"-setlev {_name} 8");
        StoryBot.SendGmCommand($"-additem {_name} {boar} 1");
        _life.PlayUntil(static () => GoodsInfo.FindInBag(boar) != null, "the boar");
        Press(0, Key.H);
        _life.PlayUntil(static () => Scene.Leader!.mHorseObject.Exists(), "he rides");
        _life.Latency = delay;
        for (var i = 0; i < 60; i++)
        {
            // From one end of the square to the other, for he would end at a gate.
            StoryBot.SendGmCommand($"-moveto 1 {2250 + i % 8 * 300} {2550 + i / 8 * 250}");
            Wait(0.5 + delay);
            last = Scene.Leader!.Coordinate;
            Key[] ways = [Key.W, Key.D, Key.S, Key.A, Key.W];
            var way = chance.Next(4);
            Press(1.5, ways[way], ways[way + chance.Next(2)]);
        }

        void Press(double seconds, params Key[] keys)
        {
            foreach (var key in keys) Input.FeedKey(key, true);
            for (var end = _life.Seconds + seconds; _life.Seconds <= end;)
            {
                _life.Step();
                var here = Scene.Leader!.Coordinate;
                Assert.True(seconds == 0 || Global.GetTwoPointDistance(last, here) < leap, $"from {last} he was put to {here}");
                last = here;
            }
            foreach (var key in keys) Input.FeedKey(key, false);
            Wait(0.5 + delay);
            if (seconds > 0) Assert.True(Global.GetTwoPointDistance(last, Scene.Leader!.Coordinate) < leap * 2, $"from {last} he was put to {Scene.Leader.Coordinate}");
        }
    }

    /// <summary>The picture of the next land takes what is pressed on it.</summary>
    [Theory]
    [InlineData("held", true)]
    [InlineData("let go", false)]
    [InlineData("pressed anew", false)]
    public void Who_runs_through_a_gate_by_the_mouse_goes_on_behind_it(string button, bool goesOn)
    {
        StoryBot.SendGmCommand("-moveto 1 5650 3350");
        _life.PlayUntil(static () => Scene.Leader!.cx == 5650, "the gate");
        Wait(1);
        Input.FeedPointer(new Vector2(850, 490));
        _life.Step();
        Input.FeedButton(0, true);
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap), "the picture of the meadow");
        _life.Step();
        if (button != "held") Input.FeedButton(0, false);
        _life.Step();
        if (button == "pressed anew") Input.FeedButton(0, true);
        _life.PlayUntil(static () => IsIn(Meadow), "the meadow");
        var from = Scene.Leader!.Coordinate;
        Wait(1);
        Assert.Equal(goesOn, Global.GetTwoPointDistance(from, Scene.Leader.Coordinate) > 200);
        // Who turns round there means the gate.
        if (goesOn) _life.PlayUntil(static () => IsIn(Town) || PointAt(new Point(150, 3150)), "the town");
        Input.FeedButton(0, false);

        static bool PointAt(Point gate)
        {
            if (!IsIn(Meadow) || Scene.Leader is not { The3DGameObject: { } body } leader) return false;
            var way = Vector3.Normalize(new Vector3(gate.X - leader.cx, 0, gate.Y - leader.cy));
            Input.FeedPointer(Global.MainCamera!.WorldToScreen(body.Transform.Position + 4 * way).AsVector2());
            return false;
        }
    }

    /// <summary>They lay beside his way round the houses, and stayed there when he had passed.</summary>
    [Fact]
    public void He_runs_along_the_dots_on_the_map_and_takes_them_with_him()
    {
        const float threeMetres = 14;
        StoryBot.SendGmCommand("-moveto 1 2150 1850");
        _life.PlayUntil(static () => Scene.Leader!.cx == 2150, "the north of the town");
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        Wait(0.5);
        MapPlace.WalkTo(new Point(1650, 4050));
        var view = UIManager.Instance.AllPanels.OfType<MapPart>().Single().View;
        var taken = 0;
        Dictionary<UISprite, Vector3> before = [];
        _life.PlayUntil(() =>
        {
            var dots = view.RouteDot.Transform.Parent!.Host.GetComponentsInChildren<UISprite>().ToDictionary(static dot => dot, static dot => dot.Transform.LocalPosition);
            foreach (var (_, at) in before.Where(dot => !dots.ContainsKey(dot.Key)))
            {
                Assert.InRange(Vector3.Distance(at, view.Arrow.Transform.LocalPosition), 0, threeMetres);
                taken++;
            }
            before = dots;
            return Global.Data.AutoTravel.Legs == null;
        }, "the end of his way");
        Assert.InRange(taken, 10, 20);
    }

    /// <summary>The realm let him go on to where he had clicked, and with his next step he was put there.</summary>
    [Fact]
    public void Whose_keys_end_a_way_in_a_corner_stays_there()
    {
        StoryBot.SendGmCommand("-moveto 1 6350 6350");
        _life.PlayUntil(static () => Scene.Leader!.cx == 6350, "the corner of the land");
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
    public void One_click_leads_through_both_parts_of_a_quest(int number)
    {
        StoryBot.SendGmCommand($"-setlev {_name} 12");
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        for (var end = _life.Seconds + 240; Global.GetTaskDataByID(number) is not { DoingTaskVal2: > 1 }; _life.Step())
            Assert.True(_life.Seconds < end, $"he stops after the first part: {_life}");
    }

    /// <summary>He steps out of nothing that is about to be struck: he was beaten while the player still read what to press.</summary>
    [Fact]
    public void Against_a_great_foe_no_newcomer_begins_by_himself()
    {
        const int number = 1013, oldTusker = 111;
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        _life.PlayUntil(static () => Scene.SelectedSprite is { ExtensionID: oldTusker } && Global.Data.AutoTravel.Legs == null, "Old Tusker");
        Wait(10);
        Assert.False(Global.IsAutoFighting());
        // Who is sent once more goes.
        QuestLog.Follow(number);
        _life.PlayUntil(Global.IsAutoFighting, "the fight");
    }

    /// <summary>Whoever comes from the farm has the scarecrow before his feet, where the picture ends soonest.</summary>
    [Fact]
    public void What_is_to_be_found_is_seen_when_it_is()
    {
        const int number = 1026;
        StoryBot.SendGmCommand($"-quest {_name} {number}");
        TakeQuest(number);
        QuestLog.Follow(number);
        _life.PlayUntil(static () => Global.GetTaskDataByID(number) is { DoingTaskVal1: > 0 }, "the scarecrow");
        // The realm looks once a second who is near: by then he has up to three metres to go, or none.
        _life.PlayUntil(static () => Scene.Leader!.Action == GActions.Stand, "he is there");
        var seen = Global.MainCamera!.WorldToScreen(new Vector3(19.7f, Scene.Leader!.CurrTrans!.Position.Y + 1, 14.5f));
        Assert.InRange(seen.X, 0, 1280);
        Assert.InRange(seen.Y, 100, 720); // above the skills
        _life.PlayUntil(static () => SceneObject.FindAll<FxPlayController>().Exists(static effect => effect.Host.Name.StartsWith("xiaodeng")), "the lamp");
    }

    [Fact]
    public void A_new_level_offers_what_has_lain_in_the_bag_for_it()
    {
        const int Boots = 3042;
        var boots = ConfigGoods.GetGoodsXmlNodeByID(Boots)!;
        StoryBot.SendGmCommand($"-setlev {_name} {boots.ToLevel - 1}");
        StoryBot.SendGmCommand($"-additem {_name} {Boots} 1");
        _life.PlayUntil(static () => GoodsInfo.FindInBag(Boots) != null, "the boots");
        Wait(6);
        Assert.DoesNotContain(Rows(), static row => row is { IsOffer: true, Row.ID: Boots });
        StoryBot.SendGmCommand($"-setlev {_name} {boots.ToLevel}");
        _life.PlayUntil(static () => Array.Exists(Rows(), static row => row is { IsOffer: true, Row.ID: Boots }), "the offer");

        static LootNotification[] Rows() => UIManager.Instance.TryGetUI<LootNotificationsPart>(out var gains) ? gains.Rows : [];
    }

    [Fact]
    public void Nothing_is_better_that_weakens_the_blow()
    {
        const int Charm = 3081, Better = 3082, Attack = 45;
        StoryBot.SendGmCommand($"-setlev {_name} 8");
        StoryBot.SendGmCommand($"-additem {_name} {Charm} 1");
        StoryBot.SendGmCommand($"-additem {_name} {Better} 1");
        _life.PlayUntil(static () => Global.Data.roleData!.Level == 8 && GoodsInfo.FindInBag(Charm) != null && GoodsInfo.FindInBag(Better) != null, "both");
        var worn = GoodsInfo.FindInBag(Charm)!;
        var other = GoodsInfo.FindInBag(Better)!;
        worn.Using = 1;
        Assert.True(GearScore.IsUpgrade(ConfigGoods.GetGoodsXmlNodeByID(Better)!, other));
        worn.ExcellenceList = [new ExAttrData { AttrID = Attack, AttrValue = 2 }];
        Assert.False(GearScore.IsUpgrade(ConfigGoods.GetGoodsXmlNodeByID(Better)!, other));
    }

    /// <summary>Six minutes have cost the best grade.</summary>
    [Fact]
    public void Who_comes_late_to_friends_in_a_dungeon_is_told_so_and_asked()
    {
        StandBeforeWell();
        using var friend = new TestPlayer(_life.Realm.Address);
        var id = SendAhead(friend);
        for (var minutes = 0; minutes < 12; minutes++)
        {
            // Whoever is silent for long counts as gone.
            friend.Client.Send((int)CMD_SYNC_TIME, $"{id}:{minutes}");
            Wait(30);
        }
        // He arrives there while the player looks at something else.
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        var goal = new Point(2450, 1650);
        // Before he knows how it stands there he is pushed out of the ring.
        _life.Latency = 1;
        Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
        _life.PlayUntil(static () => Global.Data.AutoTravel.Pause == TravelPause.DungeonInfo, "the gate");
        Scene.ServerChangePos(Global.Data.RoleID, Scene.Leader!.cx, Scene.Leader.cy - 600, 0);
        MyMessageBoxPart? first = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out first), "the question after all");
        _life.Latency = 0;
        first!.CancelBtn.Press();
        // He says no at once, and comes again over a line that has become slow.
        Ask().CancelBtn.Press();
        Wait(0.5);
        _life.Latency = 1.7;
        Ask().CancelBtn.Press();
        _life.Latency = 0;
        Wait(3);
        // While he thinks about it the line is lost: he is still on his way, and asked anew.
        first = Ask();
        GameInstance.Game.PingTimeOut();
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "a lost line");
        _life.PlayUntil(() => StoryBot.IsInWorld && UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var again) && again != first, "the question again");
        UIManager.Instance.TryGetUI(out first);
        first!.CancelBtn.Press();
        Wait(3);
        foreach (var goesOn in new[] { false, true })
        {
            var question = Ask();
            Assert.Contains("Minutes left: 23", question.HintText_Label.Text);
            Wait(3);
            (goesOn ? question.OkBtn : question.CancelBtn).Press();
            Wait(3);
            Assert.Equal((goesOn ? Well : Meadow, goesOn), (Scene.MapCode, Scene.MapCode == Well));
            if (!goesOn) Assert.Null(Global.Data.AutoTravel.Legs);
        }
        _life.PlayUntil(() => IsIn(Well) && ObjectsManager.FindSprite(id) != null, "his friend");
        _life.PlayUntil(() => Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the way");

        MyMessageBoxPart Ask()
        {
            Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
            MyMessageBoxPart? question = null;
            _life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
            return question!;
        }
    }

    /// <summary>The lid was closed on it: the time of day has gone on, and nothing else.</summary>
    [Fact]
    public void A_dungeon_waits_for_a_machine_that_sleeps()
    {
        StandBeforeWell();
        Assert.True(Scene.AutoFindRoad(Well, new Point(2450, 1650), ArrivalAction.None));
        _life.PlayUntil(static () => IsIn(Well) && DungeonStatePart.OpenedAt > 0, "the well");
        var left = DungeonStatePart.TimeLeft;
        _life.Time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("later", TimeSpan.FromHours(8), null, null));
        Wait(5);
        Assert.InRange(DungeonStatePart.TimeLeft, left - 6, left - 4);
    }

    [Fact]
    public void The_clock_of_a_dungeon_leaves_out_no_second()
    {
        StandBeforeWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        DungeonStatePart? state = null;
        _life.PlayUntil(() => IsIn(Well) && DungeonStatePart.OpenedAt > 0 && UIManager.Instance.TryGetUI(out state), "the well");
        var read = new List<int>();
        for (var end = _life.Seconds + 30; _life.Seconds < end; _life.Step(0.07))
            if (Read() is var now && read.LastOrDefault(-1) != now) read.Add(now);
        Assert.Equal(Enumerable.Range(0, read.Count).Select(passed => read[0] - passed), read);

        int Read()
        {
            var numbers = Regex.Matches(state!.TimeBar.TextLine1!.Text, "[0-9]+");
            return int.Parse(numbers[0].Value) * 60 + int.Parse(numbers[1].Value);
        }
    }

    /// <summary>He is asked whether he wants to tidy it first. Whatever else ends that question, he has not said that he goes in.</summary>
    [Theory]
    [InlineData("no need")]
    [InlineData("taken elsewhere")]
    [InlineData("a lost line")]
    [InlineData("a fall")]
    public void With_a_full_bag_he_enters_a_dungeon_by_his_word_alone_and_goes_on_there(string end)
    {
        StandBeforeWell();
        StoryBot.SendGmCommand($"-additem {_name} 3012 56");
        _life.PlayUntil(static () => Global.GetBaoGuoSpaceCount() < 5, "a full bag");
        var goal = new Point(2450, 1650);
        Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
        MyMessageBoxPart? question = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
        Wait(3);
        if (end == "no need")
        {
            question!.CancelBtn.Press();
            _life.PlayUntil(() => IsIn(Well) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the way");
            return;
        }
        if (end == "a lost line")
        {
            GameInstance.Game.PingTimeOut();
            _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "a lost line");
        }
        else StoryBot.SendGmCommand(end == "a fall" ? "-summon 115 9" : "-moveto 1 4000 4000");
        _life.PlayUntil(() => !question.Exists() && StoryBot.IsInWorld, "the world again");
        Wait(5);
        // Behind a lost line he is still on his way, and asked anew.
        Assert.Equal((end == "taken elsewhere" ? 1 : Meadow, false, end == "a lost line"), (Scene.MapCode, Super.IsWaiting, UIManager.Instance.TryGetUI(out question)));
    }

    /// <summary>Over a slow line he stood before a curtain that had lifted long ago, and was told that no way leads to his friend.</summary>
    [Fact]
    public void Behind_a_lifted_curtain_he_comes_to_his_friends()
    {
        const int Boss = 113;
        StandBeforeWell();
        using var friend = new TestPlayer(_life.Realm.Address);
        SendAhead(friend);
        StoryBot.SendGmCommand($"-setlev {_name} 60");
        GoDownTo(new Point(2450, 1650));
        Scene.StartAutoFight(-1, false);
        _life.PlayUntil(static () => Global.CurrentMapData!.GuangMuDict.Values.All(static curtain => curtain.Show == 0), "the curtain lifts");
        Scene.AutoFight.StopRunning(0, false);
        _life.TeleportTo(Meadow);
        _life.Latency = 0.3;
        GoDownTo(Global.GetMonsterPointByID(Well, Boss, default));
        _life.Latency = 0;

        void GoDownTo(Point goal)
        {
            Assert.True(Scene.AutoFindRoad(Well, goal, ArrivalAction.None));
            _life.PlayUntil(() => IsIn(Well) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, goal) < 300, "the end of the way");
        }
    }

    [Theory]
    [InlineData("Map_1|3250|2650_End")]
    [InlineData("TargetUI_1")]
    public void No_word_of_the_chat_leads_out_of_the_well_without_a_question(string link)
    {
        StandBeforeWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        _life.PlayUntil(static () => IsIn(Well) && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart), "he climbs down");
        // To the evening light one is led only while it burns.
        _life.AdvanceClock(TimeSpan.FromHours(6.5).TotalSeconds);
        var word = new SceneObject("word");
        word.AddComponent<RichTextLinkText>().linkText = link;
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, word, new List<GoodsData>());
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eMessageBox), "the question");
        Assert.True(IsIn(Well));
    }

    /// <summary>A click on the lake sent him to the farthest corner of its shore.</summary>
    [Theory]
    [InlineData(90, 17, 50)]
    [InlineData(45, 120, 2)]
    public void A_click_on_the_map_leads_as_near_as_one_can_get(int x, int y, int metres)
    {
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-moveto {Mere} 9050 10450");
        _life.PlayUntil(static () => IsIn(Mere), "the lake");
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        MapPart? part = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out part) && part.View.MapImage.Texture.Exists(), "the map");
        Wait(1);
        var map = Global.CurrentMapData!;
        var ground = part!.View.MapImage;
        var at = Global.UICamera!.WorldToScreen(ground.Transform.TransformPoint(new Vector3(x - map.MapWidth / 200f, y - map.MapHeight / 200f, 0)
            * (ground.Texture!.width * 100f / map.MapWidth)));
        Input.FeedPointer(new Vector2(at.X, at.Y));
        _life.Step();
        Input.FeedButton(0, true);
        _life.Step();
        Input.FeedButton(0, false);
        Wait(1);
        _life.PlayUntil(static () => Global.Data.AutoTravel.Legs == null && Scene.Leader!.Action == GActions.Stand, "the end of the way");
        Assert.InRange(Global.GetTwoPointDistance(Scene.Leader!.Coordinate, new Point(x * 100, y * 100)) / 100, 0, metres);
    }

    /// <summary>The ground under the pointer goes on with him. As soon as it lay behind the fence he ran back to get around it, and so to and fro for as
    /// long as the button was held.</summary>
    [Theory]
    [InlineData(4050, 4050, 700, 590)]
    [InlineData(2150, 1750, 875, 320)]
    public void A_held_button_leads_to_a_fence_and_not_back(int x, int y, int pointerX, int pointerY)
    {
        const double way = 4, look = 2;
        StoryBot.SendGmCommand($"-setlev {_name} 15");
        StoryBot.SendGmCommand($"-moveto {Meadow} {x} {y}");
        _life.PlayUntil(() => IsIn(Meadow) && Global.InCircle(Scene.Leader!.Coordinate, new Point(x, y), 50), "his place");
        Wait(1);
        Input.FeedPointer(new Vector2(pointerX, pointerY));
        _life.Step();
        Input.FeedButton(0, true);
        Wait(way);
        var end = Scene.Leader!.Coordinate;
        var gone = 0.0;
        for (var until = _life.Seconds + look; _life.Seconds < until; _life.Step()) gone = Math.Max(gone, Global.GetTwoPointDistance(end, Scene.Leader.Coordinate));
        Input.FeedButton(0, false);
        Assert.True(Global.GetTwoPointDistance(end, new Point(x, y)) > 400, "he has not set out");
        Assert.Equal(0, gone);
    }

    /// <summary>The second of two quick clicks belongs to the window that the first has closed.</summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(2, true)]
    public void Who_closes_a_window_and_holds_the_button_there_walks(double seconds, bool goes)
    {
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        BagPart? bag = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out bag), "the bag");
        Wait(1);
        var from = Scene.Leader!.Coordinate;
        Input.FeedPointer(Global.UICamera!.WorldToScreen(bag!.CloseBtn.Transform.Position).AsVector2());
        _life.Step();
        foreach (var held in new[] { 0, seconds })
        {
            Input.FeedButton(0, true);
            Wait(held);
            Input.FeedButton(0, false);
            _life.Step();
        }
        Wait(1);
        Assert.False(UIManager.Instance.TryGetUI<BagPart>(out _));
        Assert.Equal(goes, Scene.Leader.Coordinate != from);
    }

    /// <summary>A click on a map may fall beside the mark of the gate, and whoever is pushed on a walk goes on by himself.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_way_that_ends_in_its_gate_leads_out_of_the_well_without_a_question(bool isPushed)
    {
        StandBeforeWell();
        GameInstance.Game.Send(CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        _life.PlayUntil(static () => IsIn(Well) && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart), "he climbs down");
        foreach (var leaves in new[] { false, true })
        {
            Assert.True(Scene.AutoFindRoad(Well, new Point(2450, 1050), ArrivalAction.None));
            _life.PlayUntil(static () => Global.Data.AutoTravel.Legs == null && Scene.Leader!.cy > 850, "a few steps");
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
            _life.PlayUntil(() => UIManager.Instance.TryGetUI(out question), "the question");
            Wait(1);
            Assert.True(IsIn(Well));
            (leaves ? question!.OkBtn : question!.CancelBtn).Press();
            if (leaves) _life.PlayUntil(static () => IsIn(Meadow), "the meadow");
            else Wait(2);
            Assert.Equal(leaves, IsIn(Meadow));
        }
    }

    /// <summary>A friend goes along, and is the first in the well.</summary>
    private int SendAhead(TestPlayer friend)
    {
        Assert.Equal(0, friend.LogIn("friend", "secret"));
        var id = friend.EnterWithNewRole("Bert").RoleID;
        StoryBot.SendGmCommand("-setlev Bert 8");
        TeamState.SendOnce(TeamCmds.Invite, id);
        friend.Client.Wait((int)CMD_SPR_TEAM);
        friend.Client.Send((int)CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        _life.PlayUntil(static () => TeamState.Team?.TeamRoles?.Count == 2, "his friend goes along");
        friend.Client.Send((int)CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        friend.Client.Wait((int)CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        return id;
    }

    private static GTeleport Ring => Global.CurrentMapData!.CurretMapTeleport.Values.Single(static gate => gate.To == Well);

    private void StandBeforeWell()
    {
        StoryBot.SendGmCommand($"-setlev {_name} 8");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3850 4450");
        _life.PlayUntil(static () => IsIn(Meadow) && Scene.Leader!.Coordinate is { X: > 3700 and < 4000, Y: > 4300 and < 4600 }, "the well");
    }

    private void TakeQuest(int number)
    {
        var row = ConfigTasks.GetTaskXmlNodeByID(number)!;
        var land = ConfigNPCs.GetNPCVOByID(row.SourceNPC)!.MapCode;
        var at = Global.GetNPCPointByID(land, row.SourceNPC);
        StoryBot.SendGmCommand($"-moveto {land} {at.X} {at.Y - 200}");
        _life.PlayUntil(() => IsIn(land) && Global.GetTwoPointDistance(Scene.Leader!.Coordinate, at) < 400, "whoever gives the quest");
        GameInstance.Game.Send(CMD_SPR_NEWTASK, $"{Global.Data.RoleID}:{row.SourceNPC}:{number}", inWorld: true);
        _life.PlayUntil(() => Global.GetTaskDataByID(number) != null, "the quest");
    }

    private void Wait(double seconds)
    {
        for (var end = _life.Seconds + seconds; _life.Seconds < end;) _life.Step();
    }
}
