using System.Diagnostics;
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Protocol;
using Dawnmere.Realms;
using Dawnmere.Realms.Trial;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Guides;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.News;
using Dawnmere.Scripts.Occasions;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Talks;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The screen of the world, for players who come there from the login, with a realm of their own.</summary>
public sealed class HomeScreenTests : IDisposable
{
    private readonly List<string> _said = [];
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _settings = DeviceStore.FilePath;
    private Realm _realm;

    public HomeScreenTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        // What a player has chosen in an earlier run is not his any more.
        DeviceStore.FilePath = Path.Combine(_folder, "settings.json");
        PlayedLife.StartGame();
        _realm = StartRealm(0);
        Global.RootParams["serverip"] = "127.0.0.1";
        Global.RootParams["loginport"] = Global.RootParams["gameport"] = $"{_realm.Address.Port}";
        EngineLog.Written += Listen;
        Super.ShowUserLogin();
    }

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        Super.BackToLogin();
        GameHost.End();
        _realm.Dispose();
        DeviceStore.FilePath = _settings;
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Who_comes_after_another_player_finds_everything_working()
    {
        LogIn("anna");
        GameInstance.Game.SpriteSendChat((int)ChatTypeIndexes.World, "", "", "the boat leaves at ten", "", 0, 0);
        Until(static () => IsHeard("at ten"));
        Super.BackToLogin();
        LogIn("bert");
        // What was said last is told to whoever comes later.
        Until(static () => IsHeard("at ten"));
        Press(Key.C);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
        Assert.False(HUDRootPanelMgr.Instance!.Host.ActiveSelf);
        Assert.Empty(_said);

        static bool IsHeard(string words)
        {
            for (var read = 0; ChatLog.Next(ref read) is { } line;)
                if (line.Markup.Contains(words, StringComparison.Ordinal)) return true;
            return false;
        }
    }

    [Fact]
    public void The_hero_s_picture_rides_when_he_does_and_is_nobody_who_stands_in_the_land()
    {
        LogIn("anna");
        var (role, others) = (Global.Data.roleData!, SpritesThere());
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 6201, GCount = 1, Using = 1 });
        Press(Key.C);
        var stage = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<Figure>()!.Stage;
        Until(() => stage.Target != null);
        var walker = stage.Target!;
        role.HorseDbID = 6001;
        Until(() => stage.Target is { } target && target != walker && EngineUtils.FindGameObjectByName(target, "zuoqi") != null);
        // His companion walks beside the mount, whichever of them comes first.
        Until(() => stage.Host.GetComponentInChildren<ShouHuChongController>() != null);
        Assert.Equal(stage.Transform, stage.Host.GetComponentInChildren<ShouHuChongController>()!.Transform.Parent);
        Assert.Equal(others, SpritesThere());
        Assert.Empty(_said);

        static int SpritesThere()
        {
            var count = 0;
            for (var all = ObjectsManager.GetSpriteEnumerator(); all.MoveNext();)
                if (all.Current.Value.SpriteType == GSpriteTypes.Other) count++;
            return count;
        }
    }

    [Fact]
    public void A_window_shows_whom_it_was_asked_for_last()
    {
        var (stage, other) = (Display(), Display());
        UIHelper.LoadMonsterRes(stage, 101, 1);
        Until(() => stage.Target != null);
        // This one has yet to be loaded, and the last is there already.
        UIHelper.LoadMonsterRes(stage, 107, 1);
        UIHelper.LoadMonsterRes(stage, 101, 1);
        UIHelper.LoadMonsterRes(other, 107, 1);
        Until(() => other.Target != null);
        Step(5);
        Assert.Equal("UI_Boss_Monster_101", stage.Target!.Name);
        UIHelper.LoadMonsterRes(stage, 107, 1);
        stage.Clear();
        Step(5);
        Assert.Null(stage.Target);

        static Modal3DShow Display() => new SceneObject("display").AddComponent<Modal3DShow>();
    }

    [Fact]
    public void However_much_there_is_to_do_the_story_stands_first_and_the_newest_below_it()
    {
        LogIn("anna");
        (Global.Data.roleData!.TaskDataList ??= []).AddRange(new[] { 1101, 1116, 1106 }.Select(static (id, day) => new TaskData { DoingTaskID = id, AddDateTime = day }));
        var list = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!;
        Until(() => list.Rows.TrueForAll(static row => row.Host.ActiveSelf));
        Assert.Equal(["Help Wanted", "A Bet", "Found"], list.Rows.Select(static row => row.Title.text));
    }

    [Fact]
    public void A_click_on_a_quest_follows_its_next_step_though_the_row_shows_the_last_one()
    {
        LogIn("anna");
        var row = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!.Rows[0];
        Until(() => row.Host.ActiveSelf);
        (Global.Data.roleData!.TaskDataList ??= []).Add(new TaskData { DoingTaskID = 1001 });
        row.Button.Press();
        Assert.Equal(202, Global.Data.Errand.Whom);
    }

    [Fact]
    public void Who_comes_back_finds_his_hero_and_can_part_with_it_and_change_his_mind()
    {
        LogIn("anna");
        var name = Global.Data.RoleName;
        var roles = GoBackToHeroes("anna");
        Assert.Equal(name, roles.RoleNameTextBlock.text);
        roles.DeleteBtn.Press();
        var dialog = Wait<DeleteRolePart>();
        dialog.m_InPut.Text = dialog.m_LblYanZhengMa.text.ToLowerInvariant();
        dialog.m_BtnSure.Press();
        Until(() => roles.CancleDelBtn.IsActiveAndEnabled);
        Assert.False(roles.EnterGameBtn.IsActiveAndEnabled);
        roles.CancleDelBtn.Press();
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        roles.EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame);
        Assert.Equal(name, Global.Data.RoleName);
        Assert.Empty(_said);
    }

    [Fact]
    public void A_hero_who_greets_is_seen_to_do_it_once()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        Assert.False(Greetings.DoByWord("/w hello"));
        Assert.True(Greetings.DoByWord("/Bow"));
        Step();
        Assert.True(BodyOf(leader)!.IsPlaying(leader.RoleSex == 0 ? "M_T_xingli" : "W_T_xingli"));
        Step(300);
        Assert.Equal(GActions.Stand, leader.Action);
    }

    /// <summary>The dark lamp has gone when the answer comes; a quest for a place is about nobody, too.</summary>
    [Fact]
    public void Whoever_has_lit_a_lamp_stays_there()
    {
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = 1116 }];
        QuestBook.GoOnGathering(0);
        Assert.Null(Global.Data.Route);
    }

    /// <summary>Whoever needs no herbs, or has enough, would only take them from others.</summary>
    [Fact]
    public void Only_what_a_quest_asks_for_is_gathered()
    {
        LogIn("anna");
        const int Herb = 501, Herbs = 1006;
        Global.Data.roleData!.TaskDataList = [];
        Assert.False(QuestBook.IsWanted(Herb));
        var quest = new TaskData { DoingTaskID = Herbs, DoingTaskVal1 = 2 };
        Global.Data.roleData.TaskDataList.Add(quest);
        Assert.True(QuestBook.IsWanted(Herb));
        quest.DoingTaskVal1 = 3;
        Assert.False(QuestBook.IsWanted(Herb));
    }

    [Fact]
    public void In_another_language_everything_in_the_land_has_another_name_and_a_lamp_has_none()
    {
        LogIn("anna");
        var (language, map) = (Global.Language, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RadarMap>()!);
        try
        {
            var (scene, lamp) = (Global.Data.GameScene!, ConfigNPCs.GetNPCVOByID(301)!);
            scene.AddNewNPC(lamp, scene.Leader!.cx + 200, scene.Leader.cy, scene.MapCode, 0, lamp.SName);
            Step();
            var before = Read();
            Assert.Contains("", before);
            Global.Language = "zh";
            Step(2);
            Assert.Empty(Read().Intersect(before).Except([""]));
        }
        finally
        {
            Global.Language = language;
        }

        List<string> Read() => [.. HeadPlates.Instance!.Shown.Where(static plate => plate is HUDNpcInfo).Select(static plate => plate.textName!.text), map.MapName.text];
    }

    [Fact]
    public void A_title_that_glows_goes_up_with_the_name_and_chests_end_with_life()
    {
        LogIn("cora");
        var hero = Global.Data.GameScene!.Leader!;
        var plate = (HUDRoleInfo)HeadPlates.Instance!.Find(hero)!;
        plate.Display.ChengHaoEffect(new ShiZhuangVO(), 72);
        Until(() => Height() > 2);
        var before = Height();
        (hero.RoleInfoDisplayPostion, hero.GangName) = (hero.RoleInfoDisplayPostion + 2, "Lamplighters");
        Until(() => plate.textHangHuiName!.text.Length > 0);
        Step();
        Assert.Equal(2.3f, Height() - before, 0.01f);
        plate.Display.RefreshDuoBaoBoxHead([new HeadBoxData { type = 1, count = 2 }]);
        var life = hero.VLife;
        hero.VLife = 0;
        HeadPlates.Instance.Follow();
        Assert.Null(plate.tempObject!.GetComponentInChildren<ActivityHead>());
        hero.VLife = life;

        float Height() => hero.CurrTrans!.Host.GetComponentsInChildren<ManagedObject>().Where(one => one.Transform.Parent == hero.CurrTrans).Select(static one => one.Transform.LocalPosition.Y).Append(0).Max();
    }

    /// <summary>What a master has written passes by once; a boss that has fallen has a banner, but not before a window.</summary>
    [Fact]
    public void What_the_realm_tells_everybody_is_seen_and_makes_way()
    {
        LogIn("bert");
        Order("say The lamps burn");
        Until(static () => SystemBroadCast.instance?.tipsContent!.text == "The lamps burn");
        var hero = Global.Data.GameScene!.Leader!;
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_ROLEPARAMSCHANGE, new SVSocketConnectEventArgs { SVFields = [$"{hero.RoleID}", "30", "2"] });
        Until(() => ((HUDRoleInfo)HeadPlates.Instance!.Find(hero)!).textTitle!.text == "Well-Listener");
        Tell("Mira:0:1:120");
        Assert.Equal(["Mira", "The Thirst"], BattleBroadCast.instance!.Host.GetComponentsInChildren<UILabel>().Select(static label => label.text).Take(2));
        Step(250);
        Assert.Null(BattleBroadCast.instance);
        Press(Key.C);
        Tell("Mira:0:1:120");
        Assert.Null(BattleBroadCast.instance);
        Assert.Empty(_said);

        static void Tell(string text) => NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NOTIFYMSGWITHGOODS,
            new SVSocketConnectEventArgs { objectData = new NotifyMsgWithGoodsData { type = (int)MsgWithGoodsType.KillKuaFuBoss, param1 = text } });
    }

    /// <summary>The hero of somebody who is away for an hour rests, and then meditates; a key brings the player back.</summary>
    [Fact]
    public void Who_leaves_the_game_alone_finds_it_resting_and_wakes_it_with_any_key()
    {
        LogIn("anna");
        var (panels, rate) = (UIManager.Instance, GameTime.TargetFrameRate);
        (Global.Data.MeditateState, Global.Data.MeditateSecs1) = (1, 600);
        Press(Key.Tab);
        Away(200);
        // Who attacks with the right button plays, too.
        Input.FeedButton(1, true);
        Step();
        Input.FeedButton(1, false);
        Away(200);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart));
        Away(200);
        Assert.True(panels.TryGetUI<IdlePart>(out var idle) && GameTime.TargetFrameRate == 20 && !panels.UIIsOpen(UIDefine.eMingXiangAward));
        Global.Data.roleData!.Money1 += 70;
        Away(1);
        Assert.Equal("70", idle.GetComponentInChildren<CText>()!.Text);
        Away(3600);
        Assert.True(panels.TryGetUI<MeditationPart>(out var meditation));
        Assert.Equal("10:00", meditation.Sheet.Time.text);
        meditation.DoneBtn.Press();
        Press(Key.Tab);
        Step(2);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart) || panels.UIIsOpen(UIDefine.eMingXiangAward));
        Assert.Equal(rate, GameTime.TargetFrameRate);
        Assert.Empty(_said);

        static void Away(double seconds)
        {
            GameLoop.Step(seconds);
            Step(2);
        }
    }

    [Fact]
    public void Newcomers_read_what_to_do_until_they_have_done_it()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        var role = Global.Data.roleData!.RoleID;
        foreach (var key in new[] { $"FirstSteps_{role}", $"Guide_{role}_1" }) LocalStorage.SetInt(key, 0);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        Until(static () => Line() == Global.GetLang("点击地面行走，或使用 W A S D。"));
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Input.FeedKey(Key.W, true);
        Until(static () => Line() == null);
        Input.FeedKey(Key.W, false);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Order("summon 101 1");
        Until(static () => Line() == Global.GetLang("右键点击或按空格键攻击。"));

        static string? Line() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj()?.GetComponentInChildren<FirstSteps>() is { Plate.ActiveSelf: true } steps ? steps.Words.text : null;
    }

    [Fact]
    public void A_new_level_leads_the_finger_to_the_skills()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        Order($"setlev {Global.Data.RoleName} 2");
        Until(static () => Global.Data.roleData!.Level == 2);
        // As long as he does not know how to walk, he is told that.
        Input.FeedKey(Key.W, true);
        Until(static () => !FirstSteps.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(static () =>
        {
            if (!UIManager.Instance.TryGetUI<GuidePart>(out var guide))
                return false;
            if (guide.Words.text == Global.GetLang("你可以学习新的技能了。"))
                return true;
            UIManager.Close(UIDefine.ePlayGameGuide);
            return false;
        });
        // New goods stand above its words.
        Order($"additem {Global.Data.RoleName} 1021 1");
        Until(static () => GainsPart.AnyShown);
        Until(static () => EdgeOf(Wait<GainsPart>().Rows[0].Ground, -1) > EdgeOf(Wait<GuidePart>().Ground, 1));

        static float EdgeOf(UIWidget box, int side) => Global.UICamera!.WorldToScreen(box.Transform.TransformPoint(new Vector3(0, side * box.height / 2f, 0))).Y;
    }

    [Fact]
    public void The_key_for_the_next_enemy_finds_the_nearest_whom_the_player_sees()
    {
        const int slime = 101;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Order($"summon {slime} 4");
        Until(static () => Slimes().Count == 4);
        var (far, near, covered, below) = Slimes() is [var a, var b, var c, var d] ? (a, b, c, d) : default;
        PutAt(far, 640, 560);
        PutAt(near, 640, 440);
        PutAt(covered, 885, 28); // behind the last button of the action bar
        PutAt(below, 640, -40);
        Assert.All([covered, below], monster => Assert.True(Global.GetTwoPointDistance(monster.Coordinate, scene.Leader!.Coordinate) < scene.selectRadius));
        Assert.Equal([near, far, near], Enumerable.Range(0, 3).Select(_ =>
        {
            scene.SelectMonsterSprite(false);
            return scene.SelectedSprite;
        }));

        static List<GSprite> Slimes() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == slime && sprite.CurrTrans != null)];

        void PutAt(GSprite monster, int x, int y)
        {
            var ray = Global.MainCamera!.ScreenRay(new(x, y));
            var place = ray.Origin + ray.Direction * ((scene.Leader!.CurrTrans!.Position.Y + 0.5f - ray.Origin.Y) / ray.Direction.Y);
            monster.Coordinate = new Point((int)(place.X * 100), (int)(place.Z * 100));
        }
    }

    [Fact]
    public void Two_quick_clicks_hand_a_quest_in_and_take_no_other()
    {
        const int rowan = 201, bella = 202, first = 1001, next = 1002;
        LogIn("bert");
        Order("moveto 1 3250 3750");
        Talk.Begin(rowan);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCDoingTaskPart));
        Page().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(first) != null);
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700);
        Talk.Begin(bella);
        Until(static () => QuestBook.Of(bella).Count == 1);
        Talk.Begin(bella);
        Step(2);
        Page().AnswerBtn.Press();
        for (var begin = Stopwatch.StartNew(); Page().AnswerBtn.Text != Global.GetLang("接受"); GameLoop.Step(0.00001))
            Assert.True(begin.Elapsed < TimeSpan.FromMinutes(1), "the next page does not come");
        Page().AnswerBtn.Press();
        Step(60);
        Assert.Null(Global.GetTaskDataByID(next));
        Page().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(next) != null);

        static NPCDoingTaskPart Page() => (NPCDoingTaskPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eNPCDoingTaskPart)!;
    }

    [Fact]
    public void The_camera_looks_at_whoever_is_spoken_to_and_comes_back()
    {
        const int apothecary = 204, bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700 && FaceOf(apothecary) != null && FaceOf(bella) != null);
        var (afar, home) = (Far(apothecary), FaceOf(bella)!.Rotation);
        foreach (var (villager, frames) in new[] { (apothecary, 120), (bella, 150), (apothecary, 20), (bella, 150) })
        {
            Talk.Begin(villager);
            Step(frames);
            if (frames < 100)
                continue;
            Assert.InRange(Far(villager), 4, 7.5f);
            Assert.InRange(Angles.Between(FaceOf(villager)!.Forward, Global.MainCamera!.Transform.Position - FaceOf(villager)!.Position), 0, 40);
        }
        // Whoever turns to something else wants to see it, though the window is still open.
        var leader = Global.Data.GameScene!.Leader!;
        Assert.True(Global.Data.GameScene.LinearMove(leader, new Point(leader.cx, leader.cy + 200), GActions.Run));
        Step(150);
        Assert.True(Talk.IsOpen);
        Assert.Equal(afar, Far(apothecary), 2f);
        Talk.End();
        Step(5);
        Talk.Begin(bella);
        Step(150);
        Assert.InRange(Far(bella), 4, 7.5f);
        // And whoever is struck, by whom.
        leader.LastInjuredTicks = Global.GetCorrectLocalTime();
        Step(30);
        Assert.False(Talk.IsOpen);
        Step(150);
        Assert.Equal(afar, Far(apothecary), 1f);
        Assert.Equal(home, FaceOf(bella)!.Rotation);

        static Transform? FaceOf(int villager) => ObjectsManager.FindSpriteByExtensionID(villager)?.CurrTrans;

        static float Far(int villager) => Vector3.Distance(Global.MainCamera!.Transform.Position, FaceOf(villager)!.Position);
    }

    /// <summary>Two clients in one realm: this one and another player's.</summary>
    [Fact]
    public void Heroes_see_each_other_walk_grow_ride_change_their_clothes_and_leave()
    {
        const int horse = 6002, wings = 6101, warCry = 104;
        LogIn("anna");
        using var bert = new TrialPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.Begin("Bert").RoleID;
        GSprite? other = null;
        Until(() => (other = ObjectsManager.FindSprite(id))?.WeaponList is { Count: 1 });

        var place = other!.Coordinate;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData
        { roleID = id, mapCode = 1, action = 2, pathString = [place.X / 100, place.Y / 100, place.X / 100, place.Y / 100 + 4] }));
        Until(() => other.Action == GActions.Run);
        Until(() => other.cy / 100 == place.Y / 100 + 4 && other.Action == GActions.Stand);

        Order("setlev Bert 15");
        Until(() => other.VLevel == 15);
        Order("addmoney Bert 5000");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{id}:{warCry}");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ACTTION, DataHelper.ObjectToBytes(new SpriteActionData
        { roleID = id, mapCode = 1, action = (int)GActions.Magic, toX = place.X / 100, toY = place.Y / 100 + 4, magicCode = warCry, enemyID = -1, isAttack = 1 }));
        Until(() => Global.FindRoleDataByID(id)!.BufferDataList is { Count: > 0 });

        Order($"additem Bert {wings} 1");
        var worn = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{worn.id}:0");
        Until(() => other!.Wings.Exists());
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{worn.id}");
        Until(() => !other!.Wings.Exists());

        Order($"additem Bert {horse} 1");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "1");
        Until(() => other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent!.Host.Name == "zuoqi");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "2");
        Until(() => !other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent == other.CurrTrans);

        // The own hero does the same with a key, and the other one is told.
        var hero = Global.Data.GameScene!.Leader!;
        Order($"setlev {hero.VSName} 15");
        Order($"additem {hero.VSName} {horse} 1");
        Until(static () => Global.Data.roleData!.GoodsDataList!.Exists(static item => item.GoodsID == horse));
        Press(Key.H);
        Until(() => hero.mHorseObject.Exists());
        Press(Key.H);
        Until(() => !hero.mHorseObject.Exists());
        bert.Dispose();
        Until(() => ObjectsManager.FindSprite(id) == null);
        Assert.Empty(Global.Data.OtherRoles);
        Assert.Empty(_said);

        void Order(string what) => bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { roleID = id, textMsg = "-" + what }));
    }

    [Fact]
    public void Two_players_talk_and_show_each_other_their_swords()
    {
        LogIn("anna");
        using var bert = new TrialPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var role = bert.Begin("Bert");
        var sword = role.GoodsDataList!.Find(static item => item.Using > 0)!;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData
        { index = 2, textMsg = $"<b>look</b> ｛{sword.GoodsID}_{sword.Id}_-1000｝{{FF0000}}【Excalibur】{{-}}｛-｝" }));
        var name = $"[{Global.GetGoodsNameByGoodsData(sword, false)}]";
        UILabel? link = null;
        Until(() => (link = Labels().FirstOrDefault(label => label.text == name)) != null);
        Assert.Contains(Labels(), static label => label.text.Contains("<b>look</b>"));
        ((IPointerTarget)link!.GetComponent<UIButtonMessage>()!).OnClick();
        Step(2);
        Assert.Equal(Global.GetGoodsNameByGoodsData(sword, false), LinkTip.Current!.Tip.Title.text);
        Assert.True(LinkTip.Current.Tip.Card.ActiveSelf && LinkTip.Current.Slot.Deeds.Count == 0);
        Press(Key.Escape);
        Assert.False(LinkTip.Current.Tip.Card.ActiveSelf || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));

        // The answer goes to him alone: a click on his name, a click on the own sword, Enter.
        ((IPointerTarget)Labels().First(static label => label.text == "Bert").GetComponent<UIButtonMessage>()!).OnClick();
        // Beside the bag the line is put away until it is needed.
        Press(Key.Escape);
        Press(Key.B);
        Step(2);
        var own = Global.Data.roleData!.GoodsDataList!.Find(static item => item.Using > 0)!;
        ChatWriter.Show(own);
        var line = (TextBox)UITextInput.selection!;
        Assert.Equal($"[{Global.GetGoodsNameByGoodsData(own, false)}] ", line.Text);
        line.Submit();
        SpritChatData heard;
        do heard = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        while (heard.roleID == role.RoleID);
        Assert.Equal((5, own.Id), (heard.index, new ChatTextItem { DataString = heard.DataString }.ShowGoods!.Single().Id));
        Assert.Empty(_said);

        static IEnumerable<UILabel> Labels() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    [Fact]
    public void What_nobody_may_say_is_masked_both_ways_and_private_talks_can_be_refused()
    {
        LogIn("anna");
        using var bert = new TrialPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        bert.Begin("Bert");
        ChatWriter.Choose(1);
        Assert.NotNull(UITextInput.selection);
        ChatWriter.Write("what a moron");
        ((TextBox)UITextInput.selection!).Submit();
        Assert.Equal("what a ***", Hear().textMsg);
        Say(2, "you m.o.r.o.n");
        Until(() => Labels().Any(static label => label.text.Contains("you ***")));

        // Not even to whom he has spoken last.
        ChatWriter.TalkTo("Bert");
        Global.Data.SysSetting!.RefusePrivateChat = true;
        Say(5, "psst");
        Until(() => bert.Client.TakeAll().Any(static e => e.CmdID == (int)TCPGameServerCmds.CMD_SPR_CHAT && e.GetObject<SpritChatData>() is { status: 1 }));
        Thread.Sleep(1100);
        ChatWriter.Write("yes?");
        ((TextBox)UITextInput.selection!).Submit();
        while (Hear().textMsg != "yes?") { }
        Say(5, "at last");
        Until(() => Labels().Any(static label => label.text.Contains("at last")));
        Assert.DoesNotContain(Labels(), static label => label.text.Contains("psst"));
        Assert.Empty(_said);

        SpritChatData Hear() => bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        void Say(int channel, string text)
        {
            Thread.Sleep(1100); // the realm lets nobody speak faster
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = channel, textMsg = text, toRoleName = Global.Data.roleData!.RoleName }));
        }
        static IEnumerable<UILabel> Labels() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    /// <summary>He is asked where he is chosen, and asks her in his turn, once he goes alone again.</summary>
    [Fact]
    public void Two_players_go_together_and_part()
    {
        LogIn("anna");
        using var bert = new TrialPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var (own, id) = (Global.Data.roleData!.RoleID, bert.Begin("Bert").RoleID);
        GSprite? other = null;
        Until(() => (other = ObjectsManager.FindSprite(id)) != null);
        Global.Data.GameScene!.SelectedSprite = other;
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFace>()!;
        Until(() => face.AskBtn.IsActiveAndEnabled);
        face.AskBtn.Press();
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        Wish(TeamCmds.Accept);
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 });
        Assert.Equal((UITools.ParseColor("5AAC46"), FlagsTypes.TeamMember), (other!.NameColor, other.TeamIcon));
        Until(() => !face.AskBtn.IsActiveAndEnabled);

        Press(Key.P);
        var window = Wait<TeamPart>();
        Until(() => window.RemoveBtn.isEnabled);
        window.TalkBtn.Press();
        Assert.Equal("Bert", ChatWriter.Partner);
        window.RemoveBtn.Press();
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 1 });
        Assert.Equal((Color.White, FlagsTypes.TeamNone), (other.NameColor, other.TeamIcon));
        window.LeaveBtn.Press();
        Until(static () => Global.Data.CurrentTeamData == null);
        Press(Key.Escape);
        Press(Key.Escape);

        Wish(TeamCmds.Invite);
        Until(static () => TeamBook.Question != null);
        Press(Key.Y);
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == id);
        bert.Client.Dispose();
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == own);
        Assert.Equal([1, 0], Global.Data.CurrentTeamData!.TeamRoles!.Select(static member => member.OnlineState));
        Assert.Empty(_said);

        void Wish(TeamCmds wish) => bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)wish}:{own}");
    }

    [Fact]
    public void A_flood_of_hostile_lines_costs_no_more_than_a_few()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        var hostile = new[]
        {
            string.Concat(Enumerable.Repeat("<font size=200><a href='OpenUI_52'>", 9)), new string('W', 900), string.Concat(Enumerable.Repeat("［:D］", 60)), "\u202E" + string.Concat(Enumerable.Repeat("e\u0301\u0301\u0301\u0301", 40)),
        };
        for (var i = 0; i < 1000; i++) ChatLog.Hear(new SpritChatData { roleID = 9, roleName = hostile[i % 4], index = i % 6, textMsg = hostile[i % 4] });
        Step(60);
        var view = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChatBox)!.GetObj().GetComponentInChildren<ChatView>()!;
        var lines = view.Host.GetComponentsInChildren<RichTextHost>().ToList();
        Assert.InRange(lines.Count, 1, view.MostLines);
        Assert.All(lines.SelectMany(static line => line.Host.GetComponentsInChildren<UILabel>()), static label => Assert.InRange(label.height, 1, 30));
    }

    /// <summary>Bert is a master of this realm: he makes himself rich first.</summary>
    [Fact]
    public void What_opens_beside_the_map_is_answered_by_the_realm()
    {
        LogIn("bert");
        var (role, home) = (Global.Data.roleData!, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj());
        var occasions = home.GetComponentsInChildren<Menu>(includeInactive: true).Single(static row => row.PosType == 2);
        Until(AreThere);
        // A key opens no more than its button.
        Press(Key.K);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eSkillPart));
        foreach (var order in new[] { "setlev {0} 4", "addmoney {0} 500", "adddj {0} 50", "additem {0} 5003 60 1" })
            GameInstance.Game.SpriteSendChat(1, role.RoleName, "", "-" + string.Format(order, role.RoleName), "", 0, 0);
        Until(() => role is { Level: 4, UserMoney: 50, Money1: 500 } && Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang) == 60 && AreThere());
        Until(static () => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);

        var gifts = Open<GiftPart>(UIDefine.eSevenDayActivity);
        // The one for the day and the one for the level are told one after the other.
        Until(() => gifts.GetObj().GetComponentsInChildren<GiftRow>().Count(static row => row.Glow.ActiveSelf) == 2);
        gifts.TakeBtn.Press();
        Until(() => !gifts.TakeBtn.isEnabled);

        var wheel = Open<WheelPart>(UIDefine.eChouJiangPart);
        wheel.TurnBtn.Press();
        Until(() => wheel.Won.text.Length > 0);
        Assert.Equal(450, role.Money1);
        Assert.True(wheel.TurnBtn.isEnabled && UIManager.Instance.UIIsOpen(UIDefine.eGetGoodsHintPart));

        var medal = Open<MedalPart>(UIDefine.SvXunZhang);
        Until(() => medal.RaiseBtn.isEnabled);
        medal.RaiseBtn.Press();
        Until(static () => Global.Data.adendaData is { LifeAdd: 20, PrestigeLeft: 10 });
        Assert.False(medal.RaiseBtn.isEnabled);
        Until(static () => !ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);
        Step(30); // a key that comes too soon was meant for something else
        medal.MoreBtn.Press();
        Assert.True(medal.Together.Host.ActiveSelf);
        Press(Key.Escape);
        Assert.False(medal.Together.Host.ActiveSelf);

        Open<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart).BtnGet.Press();
        Until(() => role.UserMoney == 45);
        UILabel? word = null;
        Until(() => (word = home.GetComponentsInChildren<UILabel>().FirstOrDefault(static label => label.GetComponent<RichTextLinkText>()?.linkText.StartsWith("HongBao_", StringComparison.Ordinal) == true)) != null);
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, word!.Host, new List<GoodsData>());
        Until(() => role.UserMoney == 46);
        Assert.Empty(_said);

        // They make room for every window.
        T Open<T>(UIDefine window) where T : class
        {
            Step(30); // a key that comes too soon was meant for something else
            if (WorkWindows.AnyOpen) Press(Key.Escape);
            Until(AreThere);
            occasions.ButtonOf(window).Host.GetComponent<MenuButton>()!.Button.Press();
            return Wait<T>();
        }

        // All that the table opens at his level, and no others.
        bool AreThere() => occasions.Host.GetComponentsInChildren<MenuButton>().Count(static button => button.Button.isEnabled) ==
            ConfigSystemOpen.GetSystemOpenVOList().Count(row => row.PosType == occasions.PosType && row.TimeParameters2 <= role.Level);
    }

    [Fact]
    public void A_realm_that_ends_and_begins_again_finds_the_hero_where_he_was()
    {
        LogIn("anna");
        var (hero, port) = (Global.Data.GameScene!.Leader!, _realm.Address.Port);
        Global.Data.GameScene.AutoFindRoad(1, 3250, 2000, 0, ExtActionTypes.EXTACTION_NONE, 0);
        // The realm counts real seconds: a hero who is faster there has not gone far.
        while (Global.Data.AutoRoadItemsList != null)
        {
            Thread.Sleep(17);
            Step();
        }
        var place = hero.Coordinate;
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) != null);
        // The last word of the lost line sends him on.
        var change = DataHelper.ObjectToBytes(new SCMapChange(Global.Data.roleData!.RoleID, -1, 2, 850, 3050, 0, 0));
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, change));
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        _realm = StartRealm(port);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        Assert.InRange(Global.GetTwoPointDistance(place, Global.Data.GameScene.Leader!.Coordinate), 0, 150);
        Assert.False(Global.Data.WaitingForMapChange);
        Press(Key.B);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    [Fact]
    public void After_three_tries_the_player_decides()
    {
        LogIn("anna");
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) is ReconnectionPart { AgainBtn.Host.ActiveSelf: true }, pause: 1);
        ((ReconnectionPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection)!).LogOutBtn.Press();
        Wait<UserLogin>();
    }

    /// <summary>The server sends the hero on while his map is still loading.</summary>
    [Fact]
    public void A_map_change_during_another_ends_on_the_last_map()
    {
        LogIn("anna");
        foreach (var map in new[] { 2, 3 })
        {
            var change = DataHelper.ObjectToBytes(new SCMapChange(Global.Data.roleData!.RoleID, -1, map, 3250, 3250, 0, 0));
            NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, change));
            Step(5);
        }
        Until(static () => Global.Data.GameScene!.MapCode == 3 && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(Global.Data.WaitingForMapChange);
    }

    [Fact]
    public void Work_windows_stand_beside_each_other_but_not_in_the_same_place()
    {
        LogIn("anna");
        foreach (var (key, open) in new (Key, UIDefine[])[]
        {
            (Key.C, [UIDefine.eCharactor]),
            (Key.B, [UIDefine.eCharactor, UIDefine.eBackPack]),
            (Key.M, [UIDefine.eWorldNavigationPart]),
            (Key.C, [UIDefine.eCharactor]),
            (Key.C, []),
        })
        {
            Press(key);
            Assert.Equal(open, new[] { UIDefine.eCharactor, UIDefine.eBackPack, UIDefine.eWorldNavigationPart }.Where(UIManager.Instance.UIIsOpen));
        }
    }

    [Fact]
    public void What_the_player_chooses_for_fights_is_there_the_next_time()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var options = Wait<SystemSettingPart>();
        Assert.True(options.Pages[1].ActiveSelf);
        var wasOn = Global.Data.AutoFightData!.DontAttackBigBoss;
        options.SpareBosses.OnClick();
        options.LifeShare.value = 0.4f;
        UIManager.Close(UIDefine.eSystemSettingPart);
        Global.SVLoadAutoFightSettings();
        Assert.Equal((!wasOn, 40), (Global.Data.AutoFightData.DontAttackBigBoss, Global.Data.AutoFightData.LifeLessThanX));
    }

    [Fact]
    public void The_hero_leaves_lying_what_the_player_has_not_chosen()
    {
        const int oldSword = 2001, steelSword = 2021, lifePotion = 1001, magicPotion = 1002;
        LogIn("anna");
        Assert.Equal([oldSword, steelSword, lifePotion, magicPotion], Taken());
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        Wait<SystemSettingPart>().ChooseBtn.Press();
        var filters = Wait<PickUpPart>();
        Clear(filters.Grades, "普通");
        Clear(filters.Potions, "小生命药水");
        filters.DoneBtn.Press();
        UIManager.Close(UIDefine.eSystemSettingPart);
        Assert.Equal([steelSword, magicPotion], Taken());
        Global.SVLoadAutoFightSettings();
        Assert.Equal([steelSword, magicPotion], Taken());

        // The window may be there before it is seen.
        static void Clear(Copies boxes, string name)
        {
            GCheckBox? box = null;
            Until(() => (box = boxes.Host.GetComponentsInChildren<GCheckBox>().SingleOrDefault(box => box._Lable!.text == Global.GetLang(name))) != null);
            box!.OnClick();
        }

        static IEnumerable<int> Taken() => new[] { oldSword, steelSword, lifePotion, magicPotion }.Where(static goods =>
        {
            var pack = new GGoodsPack { GoodsID = goods };
            Global.Data.GameScene!.CheckGoodsPackable(ref pack);
            return pack.Pickable;
        });
    }

    [Fact]
    public void Talk_and_route_show_whom_the_player_has_chosen_last()
    {
        LogIn("anna");
        foreach (var villager in new[] { 201, 202 })
        {
            var name = Global.GetLang(ConfigNPCs.GetNPCNameByID(villager));
            PlayZoneFacade.LeftButtonClickOnSprite!(this, new SpriteNotifyEventArgs { ShowDlg = true, ExtensionID = villager });
            Assert.Equal(name, UIManager.Instance.AllPanels.OfType<VillagerWindow>().Single().GetObj().GetComponentInChildren<VillagerHead>()!.VillagerName.text);
            Global.Data.TargetNpcID = villager;
            Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, villager), 150, ExtActionTypes.EXTACTION_NPCDLG, 0);
            Assert.Contains(name, ((RouteHintPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eAutoFindRoadHint)!).Goal.text);
        }
        UIManager.Instance.OpenUI(UIDefine.Die);
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    [Fact]
    public void The_arrow_to_a_chest_turns_with_it_and_the_picture_of_a_skill_goes_by_itself()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        Assert.Equal(90, Turn(-60), 45f);
        Assert.Equal(270, Turn(60), 45f);
        Assert.Equal(180, Turn(0), 1f);

        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(100)!;
        (skill.UIDecoration, skill.UIDecorationPos, leader.CurrentMagic) = (1104, "120,-40", 100);
        leader.DoMagicDecoration(-1);
        skill.UIDecoration = 0;
        var picture = Wait<SkillPicturePart>();
        Assert.Equal((120, -40), (picture.Effect.Transform.LocalPosition.X, picture.Effect.Transform.LocalPosition.Y));
        Until(() => picture.Effect.Transform.ChildCount > 0);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.SkillDecorationPart));
        Assert.Empty(_said);

        float Turn(int east)
        {
            var chest = new Protocol_DuoBao_BestBox { Point_X = leader.cx + east * 100, Point_Y = leader.cy };
            RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(new SocketConnectEventArgs { objectData = chest });
            return (Wait<ArrowPart>().Arrow.Transform.LocalEulerAngles.Z + 360) % 360;
        }
    }

    [Theory]
    [InlineData(Key.Enter, "yes")]
    [InlineData(Key.Escape, "no")]
    [InlineData(null, "no")]
    public void A_question_in_five_lines_is_answered_once(Key? key, string expected)
    {
        List<string> answers = [];
        UIMessageBoxMgr.ShowMessageBoxToVipRecycleTips("1", "2", "3", "4", "5", () => answers.Add("yes"), () => answers.Add("no"));
        var question = Wait<RecyclePart>();
        Assert.Equal(("1", "2\n3\n4\n5"), (question.Title.text, question.Words.text));
        Step(30);
        if (key is { } pressed) Press(pressed);
        else UIManager.Close(UIDefine.VipRecycleTips);
        question.OkBtn.Press();
        Step(30);
        Assert.Equal([expected], answers);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.VipRecycleTips));
    }

    [Theory]
    [InlineData(50, true, 1001)]
    [InlineData(5, true, 30801201)]
    [InlineData(5, false, 1001)]
    public void Who_is_hurt_drinks_and_leaves_only_if_the_player_wants_it(int life, bool goesHome, int expected)
    {
        LogIn("anna");
        var (role, settings, used, use) = (Global.Data.roleData!, Global.Data.AutoFightData!, new List<int>(), GlobalFacade.UsingGoodsByID);
        Assert.False(settings.LifeLessThanXDoHC || settings.LifeLessThanXDoSJ);
        settings.LifeLessThanXDoHC = goesHome;
        role.GoodsDataList!.Add(new GoodsData { Id = 99, GoodsID = 30801201, GCount = 1 });
        role.LifeV = role.MaxLifeV * life / 100;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Until(() =>
        {
            Global.Data.GameScene!.ProcessAutoDrugUse();
            return used.Count > 0;
        });
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal([expected], used);
    }

    /// <summary>The strongest potion is kept for when it is needed.</summary>
    [Fact]
    public void Nobody_drinks_what_he_does_not_need()
    {
        LogIn("anna");
        var (role, potion) = (Global.Data.roleData!, Global.Data.roleData!.GoodsDataList!.First(static item => item.GoodsID == 1001));
        var count = potion.GCount;
        Press(Key.Q);
        Step(30);
        Assert.Equal(count, potion.GCount);
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 1005, GCount = 3, BagIndex = 40 });
        (role.Level, role.LifeV) = (8, role.MaxLifeV - 50);
        Press(Key.Q);
        Until(() => potion.GCount < count);
    }

    /// <summary>What comes in one slow frame, too; and nothing behind a window that asks.</summary>
    [Fact]
    public void Each_stroke_reaches_who_has_the_keys_by_then()
    {
        LogIn("anna");
        Input.FeedKey(Key.Enter, true);
        foreach (var (key, sign) in new[] { (Key.B, "b"), (Key.M, "m"), (Key.C, "c") })
        {
            Input.FeedKey(key, true);
            Input.FeedText(sign);
            Input.FeedKey(key, false);
        }
        Input.FeedKey(Key.Enter, false);
        Step(2);
        Assert.Equal("bmc", UITextInput.selection?.value);
        UITextInput.selection!.value = "";
        // An empty line does not wait for the end of a window.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Step(40);
        Press(Key.Escape);
        Step(30);
        Assert.Null(UITextInput.selection);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        foreach (var key in new[] { Key.B, Key.C, Key.M, Key.Enter }) Press(key);
        Input.FeedKey(Key.W, true);
        Step(20);
        Input.FeedKey(Key.W, false);
        Step(20);
        Assert.False(WorkWindows.AnyOpen);
        Assert.Equal((null, place), (UITextInput.selection, Global.Data.GameScene.Leader.Coordinate));
    }

    [Fact]
    public void The_button_on_the_small_map_is_under_the_pointer()
    {
        LogIn("anna");
        var map = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RadarMap>()!;
        var at = Global.UICamera!.WorldToScreen(map.MapBtn.Transform.Position);
        Assert.Same(map.MapBtn.Host, UIPointer.ObjectAt(new(at.X, at.Y)));
        at = Global.UICamera.WorldToScreen(map.Click.Transform.Position);
        Assert.Same(map.Click, UIPointer.ObjectAt(new(at.X, at.Y)));
    }

    [Fact]
    public void What_is_worn_by_now_is_offered_no_longer_though_the_pointer_rests_on_it()
    {
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => GainsPart.AnyShown);
        var row = Array.Find(Wait<GainsPart>().Rows, static row => row.IsOffer)!;
        var at = Global.UICamera!.WorldToScreen(row.WearBtn.Transform.Position);
        Input.FeedPointer(new(at.X, at.Y));
        Until(() => UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform));
        row.WearBtn.Press();
        Step(2);
        Assert.False(row.Host.ActiveSelf);
    }

    [Fact]
    public void A_little_more_life_is_not_worth_a_set()
    {
        const int Helmet = 3013, Armour = 3003, Boots = 3034, GreenBoots = 3032;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 9;
        role.GoodsDataList = [.. new[] { Helmet, Armour, Boots }.Select(static id => new GoodsData { Id = -id, GoodsID = id, GCount = 1, Using = 1 })];
        var other = new GoodsData { Id = -1, GoodsID = GreenBoots, GCount = 1, ExcellenceList = [new() { AttrID = ExtPropIndexes.MaxLifeV, AttrValue = 80 }] };
        Assert.False(RedDots.IsBetter(other));
        role.GoodsDataList.RemoveAt(0);
        Assert.True(RedDots.IsBetter(other));
    }

    [Fact]
    public void Whoever_has_ridden_before_mounts_by_himself_on_a_long_way()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order("moveto 1 3250 2450");
        Order($"setlev {role.RoleName} 5");
        Order($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsKind.Find(6001) != null);
        Press(Key.H);
        Until(() => role.HorseDbID > 0);
        Press(Key.H);
        Until(() => role.HorseDbID <= 0);
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), Errand.None);
        Until(() => role.HorseDbID > 0);
    }

    [Fact]
    public void Whoever_looks_at_the_options_on_his_way_hears_nobody()
    {
        const int bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 2750");
        Until(static () => Global.Data.GameScene!.Leader!.cy < 2800);
        Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, bella), Errand.Meet(bella));
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Until(static () => Global.Data.AutoRoadItemsList == null);
        Step(5);
        Assert.False(Talk.IsOpen);
    }

    [Fact]
    public void Whoever_has_closed_the_bag_has_seen_what_lies_in_it()
    {
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} 4010 1");
        Until(static () => IsLit);
        Press(Key.B);
        Wait<BagPart>();
        Assert.True(IsLit);
        Press(Key.B);
        Until(static () => !IsLit);
    }

    private static bool IsLit => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag)!.IsActive;

    /// <summary>One click sells a trifle; a whole pile only after a question.</summary>
    [Fact]
    public void What_may_be_missed_is_sold_after_a_question_and_bought_back()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var shop = Wait<ShopPart>();
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        Assert.False(shop.SpareBtn.Host.ActiveSelf);
        // A second weapon like the one that he wears.
        var worn = GoodsKind.WornAt(GoodsKind.Weapon)!;
        Global.Data.roleData.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = worn.GoodsID, GCount = 1, BagIndex = 40 });
        // Of companions, too.
        const int Cub = 6201;
        Global.Data.roleData.GoodsDataList.AddRange([new GoodsData { Id = -2, GoodsID = Cub, GCount = 1, Using = 1 }, new GoodsData { Id = -3, GoodsID = Cub, GCount = 1, BagIndex = 41 }]);
        Assert.Equal([-1], GoodsKind.Spare().Select(static item => item.Id));
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        shop.SpareBtn.Press();
        Wait<MyMessageBoxPart>().CancelBtn.Press();
        Step(30);
        GoodsDeed.Of(potion, ConfigGoods.GetGoodsXmlNodeByID(potion.GoodsID)!)[0].Do();
        Wait<MyMessageBoxPart>();
        Assert.Equal(GoodsKind.Carried, potion.Site);
        // The realm has a say in it only beside the villager.
        (potion.Site, potion.BagIndex) = (GoodsKind.Sold, 0);
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        Assert.True(shop.SoldBtn.Host.ActiveSelf);
        shop.SoldBtn.Press();
        Assert.Same(potion, shop.Cards.Show<ShopCard>(1)[0].Goods.Item);
    }

    [Fact]
    public void What_is_open_the_table_of_functions_says_also_where_a_link_leads()
    {
        const int Pet = 40000, Wheel = 900227, War = 3500;
        LogIn("anna");
        Assert.True(GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ZuoQi) && GongnengYugaoMgr.IsGongNengOpened(Pet) && GongnengYugaoMgr.IsGongNengOpened(Wheel, out _, out _) == false);
        Assert.False(GongnengYugaoMgr.IsGongNengOpened(War) || Global.CanUseGoodsByOcc(OccType.Magician, hint: false));
        Global.Data.roleData!.Level = 3;
        Assert.True(GongnengYugaoMgr.IsGongNengOpened(Wheel));
        foreach (var (link, opens) in new[] { (15, true), (112, true), (290, false), (312, true), (710, false) })
        {
            Super.goodsHintDict.Clear();
            var word = new SceneObject("word");
            word.AddComponent(new RichTextLinkText()).linkText = $"OpenUI_{link}";
            ChatLinks.Follow(DefaultEventObject.Create(word, new List<GoodsData>()));
            Assert.Equal((opens, !opens), (UIManager.Instance.UIIsOpen((UIDefine)link), Super.goodsHintDict.Count == 1));
            UIManager.Close((UIDefine)link);
        }
    }

    /// <summary>A dot tells of it first. Bert is a master of this realm.</summary>
    [Fact]
    public void The_smith_makes_a_better_blade_of_the_one_that_is_worn()
    {
        const int Smith = 203, Short = 2011, TwinEdged = 2031, Ore = 4008;
        LogIn("bert");
        var role = Global.Data.roleData!;
        foreach (var order in new[] { "setlev {0} 6", "addmoney {0} 100", $"additem {{0}} {Short} 1", $"additem {{0}} {Ore} 4", "moveto 1 4450 3450" }) Order(string.Format(order, role.RoleName));
        Until(() => Item(Ore) != null && Math.Abs(Global.Data.GameScene!.Leader!.cx - 4450) < 300);
        Assert.False(Dot().IsActive);
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role.RoleID}:{Item(Short)!.Id}:0", inWorld: true);
        Until(() => Dot().IsActive);
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        var window = Wait<MergePart>();
        window.Kinds[2].Press();
        Assert.Equal(TwinEdged, window.Result.Item!.GoodsID);
        window.MakeBtn.Press();
        Until(() => Item(TwinEdged) is { Using: > 0 } && Item(Short) == null);
        Assert.Equal((null, 60L, false), (Item(Ore), role.Money1, Dot().IsActive));
        Assert.Empty(_said);

        GoodsData? Item(int goods) => role.GoodsDataList!.Find(item => item.GoodsID == goods);
        static ActivityTipItem Dot() => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.EquipHeCheng)!;
    }

    [Fact]
    public void A_dungeon_s_clock_begins_anew_with_each_visit()
    {
        LogIn("anna");
        var dungeon = ConfigFuBenMap.GetFuBenMapVOByMapCode(7)!;
        Global.Data.roleData!.MapCode = 7;
        Step(60);
        // Friends have opened it, a minute and a half ago.
        DungeonStatePart.Opened = Global.GetCorrectLocalTime() - 90_000;
        Assert.InRange(Wait<DungeonStatePart>().Time.LeftSecs, dungeon.MaxTime * 60 - 91, dungeon.MaxTime * 60 - 89);
        var goal = Wait<DungeonStatePart>().Goal.text;
        DungeonStatePart.IsDone = true;
        // With a lost line the panel goes, and comes again.
        UIManager.Close(UIDefine.DungeonStatePart);
        Step(60);
        Assert.NotEqual(goal, Wait<DungeonStatePart>().Goal.text);
        UIManager.Close(UIDefine.DungeonStatePart);
        Global.Data.roleData.MapCode = 1;
        Step(60);
        Assert.False(DungeonStatePart.IsDone);
        Global.Data.roleData.MapCode = 7;
        Assert.InRange(DungeonStatePart.TimeLeft, dungeon.MaxTime * 60 - 0.5, dungeon.MaxTime * 60);
        Global.Data.roleData.MapCode = 1;
    }

    [Fact]
    public void Goods_are_parted_and_thrown_away_by_the_buttons_of_their_tip()
    {
        LogIn("anna");
        Press(Key.B);
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        var (row, count) = (ConfigGoods.GetGoodsXmlNodeByID(potion.GoodsID)!, potion.GCount);
        GoodsDeed.Of(potion, row)[1].Do();
        Wait<CommonEditBox>().txt_input.Text = "3";
        Wait<CommonEditBox>().btn_confirm.Press();
        GoodsData? part = null;
        Until(() => (part = Global.Data.roleData.GoodsDataList!.Find(item => item.GoodsID == row.ID && item != potion)) != null);
        Assert.Equal(count - 3, potion.GCount);
        Assert.Equal(3, part!.GCount);
        GoodsDeed.Of(part, row)[^1].Do();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        Until(() => !Global.Data.roleData.GoodsDataList!.Contains(part));
        Assert.Equal(count - 3, potion.GCount);
    }

    [Fact]
    public void A_skill_that_is_put_on_another_key_changes_places_with_the_one_there()
    {
        LogIn("anna");
        SkillBar.Put(103, 0);
        Assert.Equal([103, 102, 101, 104], SkillBar.Types);
        // Nothing that a server or an older game may have written there can hide a skill.
        foreach (var (text, expected) in new (string?, int[])[]
        {
            (null, [101, 102, 103, 104]),
            ("104", [104, 101, 102, 103]),
            ("102,x,102,999,,101", [102, 101, 103, 104]),
        })
            Assert.Equal(expected, SkillBar.Read(text, [101, 102, 103, 104]));
    }

    [Fact]
    public void Keys_walk_and_aim_and_each_can_be_taken_back()
    {
        LogIn("anna");
        var (scene, from) = (Global.Data.GameScene!, Global.Data.GameScene!.Leader!.Coordinate);
        Input.FeedKey(Key.W, true);
        Step(30);
        Input.FeedKey(Key.W, false);
        Step(30);
        Assert.True(scene.Leader!.cx - from.X >= 200 && scene.Leader.cy - from.Y >= 200, $"{from} to {scene.Leader.Coordinate}");
        Assert.Equal((50, 50, GActions.Stand), (scene.Leader.cx % 100, scene.Leader.cy % 100, scene.Leader.Action));

        Global.Data.roleData!.SkillDataListNew!.Add(new SkillData { SkillID = 101, SkillType = 101 });
        Step(10);
        Until(static () => SkillJoystickManager.instance.MainSkillTouchObj.Transform.Find("aim_range(Clone)") != null);
        Input.FeedPointer(new(700, 400));
        Input.FeedKey(Key.Digit1, true);
        Step(20);
        var range = SkillJoystickManager.instance.MainSkillTouchObj.Transform.Find("aim_range(Clone)")!.Host;
        Assert.True(scene.IsAiming && range.ActiveSelf);
        Press(Key.Escape);
        Assert.False(scene.IsAiming || range.ActiveSelf || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        Input.FeedKey(Key.Digit1, false);
        Step(5);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        Assert.Empty(_said);
    }

    [Theory]
    [InlineData("7", 7)]
    [InlineData("70", 20)]
    [InlineData("-3", 0)]
    [InlineData("", 0)]
    [InlineData("99999999999", 0)]
    public void An_amount_is_a_number_and_never_more_than_there_is(string text, int count) => Assert.Equal(count, Amount.Read(text, 20));

    [Fact]
    public void A_map_that_is_left_leaves_no_bundle_open()
    {
        LogIn("anna");
        var before = Bundle.AllOpen.ToHashSet();
        for (var change = 0; change < 6; change++)
        {
            Global.Data.roleData!.MapCode = change % 2 == 0 ? 2 : 1;
            PlayZone.GlobalPlayZone!.ClearScene();
            Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
            Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null);
            Step(30);
        }
        // Each way back would open those of the map once more.
        Assert.Empty(Bundle.AllOpen.Except(before).GroupBy(static bundle => bundle.Name).Where(static same => same.Count() > 2).Select(static same => same.Key));
    }

    /// <summary>Two ranks of the cry ask for level 15: one comes after the other.</summary>
    [Fact]
    public void A_new_level_tells_which_skills_can_rise()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.SkillDataListNew) = (15, [new SkillData { SkillID = 1042, SkillType = 104 }]);
        UIManager.Instance.OpenUI(UIDefine.ShowLvUpEffectPart);
        Assert.Equal(string.Format(Global.GetLang("现在可以提升{0}。"), Global.GetLang("战吼")), Wait<LevelPart>().Words.text);
    }

    /// <summary>Foes may fall while it is open.</summary>
    [Fact]
    public void The_window_of_skills_follows_the_level()
    {
        LogIn("anna");
        Global.Data.roleData!.Level = 1;
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        Assert.False(panel.LearnBtn.isEnabled);
        Global.Data.GameScene!.ServerExpChange(Global.Data.RoleID, 0, 2, 0, 0, 0, null);
        Assert.True(panel.LearnBtn.isEnabled);
    }

    [Fact]
    public void The_highest_level_has_no_next_one()
    {
        LogIn("anna");
        Press(Key.C);
        (Global.Data.roleData!.Level, Global.Data.roleData.Experience) = (1000, 5);
        Step(2);
        Assert.Equal("5", ((HeroPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!).ExperienceText.text);
    }

    private Realm StartRealm(int port) =>
        Realm.Start(new RealmOptions { Port = port, RolesFile = Path.Combine(_folder, "roles"), WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"), Masters = ["bert"] });

    /// <summary>Makes a warrior: his sword has a life of its own.</summary>
    private static void LogIn(string name)
    {
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (name, "secret");
        login.LoginBtn.Press();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        var creator = Wait<RoleCreator>();
        // The first to come to the front is a warrior.
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        creator.CreateRoleBtn.Press();
        Until(static () => Global.Data.PlayGame && UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null
            && BodyOf(Global.Data.GameScene!.Leader!) != null);
        Step(30);
    }

    private static RoleSelector GoBackToHeroes(string name)
    {
        Super.BackToLogin();
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (name, "secret");
        login.LoginBtn.Press();
        var roles = Wait<RoleSelector>();
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        return roles;
    }

    /// <summary>It comes from another thread.</summary>
    private static Animator? BodyOf(GSprite hero) => hero.The3DGameObject?.GetComponentInChildren<Animator>();

    private static T Wait<T>() where T : class
    {
        T? panel = null;
        Until(() => UIManager.Instance.TryGetUI(out panel));
        Step(2);
        return panel!;
    }

    /// <summary>The realm answers in real time. On a busy machine the game must not run ahead of it until it gives up; without a realm it may.</summary>
    private static void Until(Func<bool> isThere, int pause = 16)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            Assert.True(tries < 5000, $"it does not come; open are {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}");
            Thread.Sleep(tries < 200 ? 1 : pause);
            Step();
        }
    }

    /// <summary>Bert may order things.</summary>
    private static void Order(string what) => GameInstance.Game.SpriteSendChat(1, "", "", "-" + what, "", 0, 0);

    private static void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step(2);
    }

    private static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }

    private void Listen(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _said.Add(message);
    }
}
