using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.News;
using Dawnmere.Scripts.Occasions;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Talks;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Windows, keys and what stands on the screen.</summary>
public sealed class WindowTests(GamePackage package) : HomeScreen(package)
{
    /// <summary>In other colours he would take them for lucky blows of his own.</summary>
    [Fact]
    public void Heavy_wounds_have_the_colour_of_common_ones()
    {
        const long common = 1, caught = 1 << 5, held = 1 << 6;
        LogIn("anna");
        foreach (var blow in new[] { common, caught, held }) Global.Data.GameScene!.OnLeaderInjured(blow, 7, 50, 0);
        Assert.Single(DamageInfoManager.Instance!.Host.GetComponentsInChildren<DmgInfo>().Select(static number => number.lab_Value!.gradientBottom).Distinct());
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
        // Whom he leaves behind, and sees no more, he does not mean any more.
        PutAt(near, 640, 1100);
        Until(() => scene.SelectedSprite == null);
        Assert.Equal(near, ObjectsManager.FindSprite(near.RoleID));
        // Who is close by but beyond the picture comes when there is nobody else: the next blow would be for him.
        foreach (var gone in new[] { far, covered }) PutAt(gone, 640, 1100);
        PutAt(below, 640, -40);
        scene.SelectMonsterSprite(false);
        Assert.Equal(below, scene.SelectedSprite);
        // Farther away he would be let go a moment later. A blow does not find him either: the hero ran out of the picture to somebody of whom this key told nothing.
        PutAt(below, 640, -400);
        Until(() => scene.SelectedSprite == null);
        scene.SelectMonsterSprite(false);
        Assert.Equal((null, null), (scene.SelectedSprite, Cast.Choose(scene, ConfigMagicInfos.GetMaigcInfoVOByCode(Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc()))!, Wants.Now).At));

        static List<GSprite> Slimes() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == slime && sprite.CurrTrans != null)];

        void PutAt(GSprite monster, int x, int y)
        {
            var ray = Global.MainCamera!.ScreenRay(new(x, y));
            var place = ray.Origin + ray.Direction * ((scene.Leader!.CurrTrans!.Position.Y + 0.5f - ray.Origin.Y) / ray.Direction.Y);
            monster.Coordinate = new Point((int)(place.X * 100), (int)(place.Z * 100));
        }
    }

    /// <summary>Whatever comes up later, his next key is a step and no letter.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_clicks_away_from_the_chat_is_done_with_it(bool isLarge)
    {
        LogIn("bert");
        if (isLarge) UIManager.Instance.ForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        Step(2);
        ChatWriter.Write("hello");
        Assert.NotNull(UITextInput.selection);
        Step();
        Input.FeedPointer(new(1000, 250));
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step();
        }
        UIManager.Instance.OpenUI(UIDefine.Die);
        Wait<DefeatedPart>();
        UIManager.Close(UIDefine.Die);
        Step(2);
        Assert.Null(UITextInput.selection);
        Order("moveto 2 3050 3050");
        Until(static () => Global.Data.GameScene!.MapCode == 2 && PlayedLife.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
    }

    [Fact]
    public void Whoever_has_scrolled_to_the_end_of_a_list_sees_the_beginning_of_another_one()
    {
        const int Smith = 203, Recipes = 0, Potions = 1;
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        var window = Wait<MergePart>();
        var view = window.Recipes.GetComponentInParent<UIScrollView>()!;
        window.Kinds[Recipes].Press();
        ScrollDown();
        Assert.False(IsFirstSeen());
        window.Kinds[Potions].Press();
        Step(2);
        Assert.True(IsFirstSeen());
        // One that becomes shorter does not slip away.
        window.Kinds[Recipes].Press();
        ScrollDown();
        window.Recipes.Show<TalkLine>(2);
        Step(2);
        Assert.True(IsFirstSeen());

        bool IsFirstSeen() => view.panel!.IsVisible(window.Recipes.First.Transform.Position);

        void ScrollDown()
        {
            Step(2);
            Input.FeedPointer(Global.UICamera!.WorldToScreen(window.Recipes.First.Transform.Position).AsVector2());
            for (var notch = 0; notch < 20; notch++)
            {
                Input.FeedWheel(-1);
                Step(2);
            }
            Step(60);
        }
    }

    [Fact]
    public void The_options_open_also_while_the_hero_fights_by_himself()
    {
        LogIn("bert");
        Order("summon 101 2");
        Press(Key.Z);
        Until(static () => Global.Data.GameScene!.SelectedSprite != null);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
    }

    [Fact]
    public void Whoever_writes_while_the_next_land_loads_finds_all_of_it_in_his_line()
    {
        const string Words = "wait for me at the old lamp beside the gate I come as soon as it lets me through";
        LogIn("bert");
        ChatWriter.Write("");
        Order("moveto 2 3050 3050");
        var (written, unseen) = (0, 0);
        Until(() =>
        {
            var isThere = Global.Data.GameScene!.MapCode == 2 && PlayedLife.IsInWorld;
            if (written < Words.Length && (isThere || written < Words.Length / 2))
            {
                Input.FeedText(Words[written++].ToString());
                if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap)) unseen++;
            }
            return isThere && written == Words.Length;
        });
        Step(2);
        Assert.True(unseen > 0);
        Assert.Equal(Words, UITextInput.selection?.value);
    }

    /// <summary>What villagers call after the hero came and went over the picture of the next land.</summary>
    [Fact]
    public void What_is_called_after_the_hero_is_read_in_the_next_land()
    {
        LogIn("bert");
        var lines = UIRoot.list[0].Host.GetComponentInChildren<HintLines>()!.Host;
        Super.HintMainText("step aside");
        Until(() => Reads("step aside"));
        Step(65);
        DamageInfoManager.Instance!.AddDmgInfo(Global.Data.GameScene!.Leader!.CurrTrans!.Position, 0, 7, 0, 0);
        Order("moveto 2 3050 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Step();
        // There it would float over nobody.
        Assert.Empty(DamageInfoManager.Instance.Host.GetComponentsInChildren<DmgInfo>());
        Super.HintMainText("the cat knows");
        Until(() => Reads("the cat knows"));
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        // What he has read already stays behind.
        Assert.False(Reads("step aside"));

        bool Reads(string words) => lines.GetComponentsInChildren<UILabel>().Any(line => line.text == words);
    }

    [Fact]
    public void Whoever_begins_to_write_before_he_sees_the_next_land_does_not_steer_by_his_words()
    {
        LogIn("bert");
        // One who has said it walks on.
        Travel(2);
        Press(Key.Enter);
        Input.FeedText("/bow");
        Press(Key.Enter);
        Press(Key.B);
        Until(static () => PlayedLife.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        Travel(1);
        Press(Key.Enter);
        Input.FeedText("I am herr");
        Press(Key.Backspace);
        Until(static () => PlayedLife.IsInWorld);
        Step(2);
        Assert.Equal("I am her", UITextInput.selection?.value);
        Press(Key.Escape);
        // Nobody has begun to write who was only impatient.
        Travel(2);
        Press(Key.Enter);
        Input.FeedKey(Key.W, true);
        Input.FeedText("w");
        Input.FeedKey(Key.W, true, repeated: true);
        Input.FeedText("w");
        Until(static () => PlayedLife.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Input.FeedKey(Key.W, false);

        static void Travel(int map)
        {
            Order($"moveto {map} 3050 3050");
            Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        }
    }

    [Fact]
    public void Whoever_locks_the_chat_or_scrolls_back_reads_on_however_much_is_said()
    {
        LogIn("anna");
        UIManager.Instance.ForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var (chat, said) = (Wait<ChatPart>(), 0);
        Say(50);
        Lock();
        // The faces push the lines up, and let them down again.
        var read = Seen();
        chat.FacesBtn.Press();
        Step(2);
        Assert.Equal(read[^1], Seen()[^1]);
        chat.FacesBtn.Press();
        Step(2);
        Assert.Equal(read, Seen());
        Assert.Equal(1, chat.View.Scroll.verticalScrollBar!.value);
        Say(5);
        Assert.Equal(read[0], Seen()[0]);
        Assert.InRange(chat.View.Scroll.verticalScrollBar.value, 0.5, 0.95);
        Scroll(back: true);
        read = Seen();
        Assert.True(read.Count > 5);
        Say(95);
        Assert.Equal(read, Seen());
        Lock();
        Step(60);
        Assert.Contains("line 149<", Seen()[^1]);
        Scroll(back: true);
        read = Seen();
        Say(10);
        Assert.Equal(read, Seen());
        Scroll(back: false);
        Say(1);
        Assert.Contains("line 160<", Seen()[^1]);
        Scroll(back: true);
        chat.Line.Text = "my own words";
        chat.Line.Submit();
        Until(() => Seen()[^1].Contains("my own words", StringComparison.Ordinal));
        Lock();
        // Of others he has read nothing yet.
        chat.GetComponentInChildren<ChatTabs>()!.Tabs[^1].Button.Press();
        Step(120);
        Assert.Contains("line 160<", Seen()[^1]);

        void Scroll(bool back)
        {
            chat.View.Scroll.MoveRelative(new(0, back ? -5000 : 5000, 0));
            chat.View.Scroll.RestrictWithinBounds(instant: true);
            Step(2);
        }

        void Lock() => UIEventListener.Get(chat.Lock.LockBak.Host).onClick!(chat.Lock.LockBak.Host);

        void Say(int lines)
        {
            for (var end = said + lines; said < end; said++)
            {
                var number = said;
                ChatLog.Tell(() => $"line {number}");
            }
            Step(60);
        }

        List<string> Seen() => [.. chat.View.Host.GetComponentsInChildren<RichTextHost>().OrderByDescending(static line => line.Transform.LocalPosition.Y).Select(static line => line.html!)];
    }

    /// <summary>Only of a foe whose great blow has hit him and heals it: at once, and again where he has fallen.</summary>
    [Fact]
    public void Whoever_is_struck_hears_that_the_blow_heals_his_foe()
    {
        const int Tusker = 111, Claw = 904, Rush = 902;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Order($"summon {Tusker} 1");
        GSprite? boss = null;
        Until(() => (boss = ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Tusker)) != null);
        Assert.Equal([false, true], new[] { Claw, Rush }.Select(blow =>
        {
            Super.goodsHintDict.Clear();
            scene.ServerHited(boss!.RoleID, scene.Leader!.RoleID, 0, 0, blow);
            Assert.Equal(blow == Rush, Super.goodsHintDict.Keys.Any(static hint => hint.Contains("heals it", StringComparison.Ordinal)));
            Global.Data.nAttackRoleID = boss.RoleID;
            UIManager.Instance.OpenUI(UIDefine.Die);
            var heals = Wait<DefeatedPart>().Advice.text.Contains("heals it", StringComparison.Ordinal);
            UIManager.Close(UIDefine.Die);
            return heals;
        }));
    }

    /// <summary>A great foe's body stands in for a role, but has no calling, and its life is over.</summary>
    [Theory]
    [InlineData(GSpriteTypes.Other, true)]
    [InlineData(GSpriteTypes.FakeRole, false)]
    public void Whoever_is_chosen_shows_his_life_while_he_has_one(GSpriteTypes type, bool lives)
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        scene.SelectedSprite = ObjectsManager.SpriteList[99] = new GSprite { RoleID = 99, SpriteType = type, FakeRoleType = FakeRoleTypes.DeadBody, VSName = "Golem", VLife = 1, VLifeMax = 1 };
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFace>()!;
        Until(() => face.Plate.ActiveSelf && face.TargetName.text == "Golem");
        Assert.Equal((lives, lives), (face.Calling.text.Length > 0, face.Life.Host.ActiveSelf));
    }

    /// <summary>For one picture the name of whoever had been chosen before the gate stood there, and with it the old land's.</summary>
    [Fact]
    public void The_first_picture_of_a_land_shows_nothing_of_the_last_one()
    {
        LogIn("bert");
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFace>()!;
        Global.Data.GameScene!.SelectedSprite = ObjectsManager.SpriteList.Values.First(static sprite => sprite.SpriteType == GSpriteTypes.NPC);
        Until(() => face.Plate.ActiveSelf);
        Order("moveto 2 3000 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(face.Plate.ActiveSelf);
    }

    /// <summary>The line came one picture later than its panel.</summary>
    [Fact]
    public void The_first_picture_of_a_dungeon_says_what_is_to_do_there()
    {
        LogIn("bert");
        Order("moveto 7 2250 1350");
        DungeonStatePart? state = null;
        Until(() => UIManager.Instance.TryGetUI(out state));
        Assert.Equal("Defeat all to open the light wall", state!.Goal.text);
    }

    /// <summary>The window lay over the lower edge of the line.</summary>
    [Fact]
    public void What_is_said_after_his_fall_stands_above_the_question_where_he_wakes()
    {
        LogIn("anna");
        Global.Data.GameScene!.Leader!.VLife = 0;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<DefeatedPart>().Piece.GetComponentsInChildren<UISprite>().First(static sprite => sprite.spriteName == "modal");
        Super.HintMainText("Mira has fallen.");
        UISprite? line = null;
        Until(() => (line = UIRoot.list[0].Host.GetComponentInChildren<HintLines>()!.Host.GetComponentInChildren<UISprite>()) is { alpha: 1 });
        Assert.InRange(PixelOf(window).Y + window.height / 2f, 0, PixelOf(line!).Y - line!.height / 2f);
    }

    /// <summary>Who loses all his foes rests, until he is dead; strangers keep him busy only in a dungeon, and there a friend out of sight does, too. That its boss has fallen says nothing of another foe.</summary>
    [Fact]
    public void Whoever_falls_hears_whether_his_foe_recovers()
    {
        LogIn("anna");
        var stranger = ObjectsManager.SpriteList[99] = new GSprite { RoleID = 99, SpriteType = GSpriteTypes.Other, VLife = 10, VLifeMax = 100 };
        var foe = ObjectsManager.SpriteList[98] = new GSprite { RoleID = 98, SpriteType = GSpriteTypes.Monster, VLife = 10, VLifeMax = 100 };
        var role = Global.Data.roleData!;
        Global.Data.nAttackRoleID = 98;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<DefeatedPart>();
        Assert.Equal([true, false, true, false], new[] { (1, 10, 10), (7, 10, 10), (7, 0, 10), (7, 0, 0) }.Select(now =>
        {
            (role.MapCode, stranger.VLife, foe.VLife) = now;
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        Assert.EndsWith("your foe has fallen", window.Price.text);
        // A friend who only stands there does not keep it busy.
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 99 }] };
        stranger.TeamIcon = FlagsTypes.TeamMember;
        Assert.Equal([true, false], new[] { 0, 1 }.Select(fights =>
        {
            (role.MapCode, stranger.VLife, foe.VLife, stranger.FightState) = (1, 10, 10, fights);
            Step(10);
            return window.Price.text.Contains("recovers", StringComparison.Ordinal);
        }));
        (role.MapCode, stranger.VLife) = (7, 0);
        // Who cannot read it opens the settings now.
        var language = Global.Language;
        Global.Language = "zh";
        var words = window.Words.text;
        Global.Language = language;
        Assert.StartsWith("你", words, StringComparison.Ordinal);
        // They lay behind it, half covered.
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.False(window.Piece.ActiveSelf);
        UIManager.Close(UIDefine.eSystemSettingPart);
        Step(2);
        Assert.True(window.Piece.ActiveSelf);
        foe.VLife = 10;
        var friend = new TeamMemberData { RoleID = 97, OnlineState = 1, MapCode = 7, MaxLifeV = 100 };
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [friend] };
        Assert.Equal(["Free", "Free, but your foe recovers too", "Free, but your foe recovers too"], new[] { (50, false), (0, false), (0, true) }.Select(now =>
        {
            (friend.CurrentLifeV, DungeonStatePart.IsDone) = now;
            Step(10);
            return window.Price.text;
        }));
        Global.Data.CurrentTeamData = null;
        UIManager.Close(UIDefine.Die);
        // Who lies there when the game starts knows of no foe.
        (Global.Data.nAttackRoleID, DungeonStatePart.IsDone) = (0, false);
        UIManager.Instance.OpenUI(UIDefine.Die);
        Assert.Equal("Free", Wait<DefeatedPart>().Price.text);
        UIManager.Close(UIDefine.Die);
        role.MapCode = 1;
        ObjectsManager.SpriteList.Remove(99);
        ObjectsManager.SpriteList.Remove(98);
    }

    /// <summary>The land closed them; and who woke elsewhere saw the place where he had fallen behind them.</summary>
    [Fact]
    public void Who_looks_at_the_options_goes_on_with_them_wherever_his_hero_comes()
    {
        LogIn("bert");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var first = Wait<SystemSettingPart>();
        Order("moveto 2 3850 4450");
        var second = Next(first);
        var (scene, role) = (Global.Data.GameScene!, Global.Data.roleData!);
        Assert.Equal(2, scene.MapCode);
        scene.ServerRealive(role.RoleID, 3850, 4450, 0, 2);
        Step(5);
        Assert.Same(second, Wait<SystemSettingPart>());
        second.LogOutBtn.Press();
        Wait<MyMessageBoxPart>();
        scene.ServerRealive(role.RoleID, 3050, 3050, 0, 2);
        Assert.True(Next(second).Tabs[1].Pressed);
        Assert.False(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        UIManager.Close(UIDefine.eSystemSettingPart);

        // Nor does he write his wish twice.
        role.UserMoney = 50;
        UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart);
        var envelopes = Wait<RedEnvelopePart>();
        envelopes.OnChangeIptHongBaoCount(null, new() { MyID = 3 });
        envelopes.OnChangeIptHongBaoNumber(null, new() { ID = 7 });
        envelopes.IptDesc.Text = "for lamps";
        // A film began them anew.
        UIManager.Instance.Cover.Take(this, Hold.Film);
        Step(2);
        UIManager.Instance.Cover.GiveBack(this);
        Order("moveto 1 3050 3050");
        envelopes = Next(envelopes);
        Assert.Equal((1, "3", "7", "21", "for lamps"), (Global.Data.GameScene!.MapCode, envelopes.LblHongBaoCountNum.text, envelopes.LblHongBaoNumber.text, envelopes.LblHongBaoZonge.text, envelopes.IptDesc.Text));
        role.UserMoney = 9;
        Order("moveto 2 3050 3050");
        envelopes = Next(envelopes);
        Assert.Equal((true, true, "for lamps"), (envelopes.BtnGet.isEnabled, envelopes.CountBtn.isEnabled, envelopes.IptDesc.Text));

        static T Next<T>(T before) where T : class
        {
            T? next = null;
            Until(() => UIManager.Instance.TryGetUI(out next) && next != before);
            return next!;
        }
    }

    [Fact]
    public void The_result_of_a_dungeon_names_only_what_the_bag_has_no_room_for()
    {
        const int dungeon = 7, treasure = 3034;
        LogIn("bert");
        DungeonResultPart.Last = new FuBenTongGuanData { GoodsIDList = [treasure] };
        UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, dungeon, true);
        var window = Wait<DungeonResultPart>();
        Assert.Equal([true, false], window.Goods.Where(static slot => slot.Row != null).Select(slot => window.Late.text.Contains(Global.GetLang(slot.Row!.Title), StringComparison.Ordinal)));
        // Whoever was on his way out reads on behind the gate, before a picture of the land there, until he has done.
        Order("moveto 2 3850 4450");
        Until(() => UIManager.Instance.TryGetUI<DungeonResultPart>(out var next) && next != window);
        Assert.Equal(2, Global.Data.GameScene!.MapCode);
        Step(60);
        Wait<DungeonResultPart>().DoneBtn.Press();
        Order("moveto 1 2650 2750");
        Until(static () => Global.Data.GameScene!.MapCode == 1 && !UIManager.Instance.HidesWords);
        Step(60);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.CommonFuBenBattleResult));
    }

    /// <summary>His hero ran off by the letters.</summary>
    [Fact]
    public void Whoever_greets_his_friends_before_he_sees_the_first_land_finds_his_words_in_the_line()
    {
        LogIn("anna");
        GoBackToHeroes("anna").EnterGameBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Press(Key.Enter);
        Input.FeedText("was");
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Step(2);
        Assert.Equal("was", UITextInput.selection?.value);
    }

    /// <summary>What was written there were keys of the game.</summary>
    [Fact]
    public void Enter_means_the_chat_beside_a_skill_that_is_learnt_to_the_end_and_beside_quests_for_later()
    {
        const int Cleave = 101, Best = 1014;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.SkillDataListNew!.RemoveAll(static skill => skill.SkillType == Cleave);
        role.SkillDataListNew.Add(new SkillData { SkillID = Best, SkillType = Cleave });
        role.Level = 0;
        Assert.Equal([true, true], new[] { UIDefine.eSkillPart, UIDefine.eTaskPart }.Select(static window =>
        {
            UIManager.Instance.ForPlayer(() => UIManager.Instance.OpenUI(window, Cleave));
            Step(20);
            Press(Key.Enter);
            var isWriting = UITextInput.selection != null;
            if (isWriting) UITextInput.selection!.isSelected = false;
            UIManager.Close(window);
            return isWriting;
        }));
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
        foreach (var order in new[] { "setlev {0} 4", "addmoney {0} 500", "adddj {0} 50", "additem {0} 5003 650 1" })
            GameInstance.Game.SpriteSendChat(1, role.RoleName, "", "-" + string.Format(order, role.RoleName), "", 0, 0);
        Until(() => role is { Level: 4, UserMoney: 50, Money1: 500 } && Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang) == 650 && AreThere());
        Until(static () => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);

        var gifts = Open<GiftPart>(UIDefine.eSevenDayActivity);
        // The one for the day and the one for the level are told one after the other.
        Until(() => gifts.GetObj().GetComponentsInChildren<GiftRow>().Count(static row => row.Glow.ActiveSelf) == 2);
        gifts.TakeBtn.Press();
        Until(() => !gifts.TakeBtn.isEnabled);

        var wheel = Open<WheelPart>(UIDefine.eChouJiangPart);
        wheel.TurnBtn.Press();
        var (light, pointer) = (wheel.Wheel.SelectEffect!, wheel.Wheel.LookAtEffect!);
        Until(() =>
        {
            // Eight boxes: none is further than an eighth of a half turn from where the pointer points.
            Assert.True(!light.Host.ActiveSelf || Vector3.Dot(Vector3.Normalize(light.LocalPosition), Vector3.Transform(Vector3.UnitY, pointer.LocalRotation)) > 0.92f);
            return wheel.Won.text.Length > 0;
        });
        Assert.Equal(450, role.Money1);
        Assert.True(wheel.TurnBtn.isEnabled && UIManager.Instance.UIIsOpen(UIDefine.eGetGoodsHintPart));
        // What lies in the bag before the wheel stands is no news yet.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        var bag = Wait<BagPart>();
        Step(20);
        var (shown, had) = (Shown(), Count());
        wheel.TurnBtn.Press();
        Until(() => Count() > had);
        Step(20);
        Assert.Equal((shown, ""), (Shown(), wheel.Won.text));
        Until(() => wheel.Won.text.Length > 0);
        Step(20);
        Assert.NotEqual(shown, Shown());
        UIManager.Close(UIDefine.eBackPack);

        int Count() => role.GoodsDataList!.Sum(static item => item.GCount);
        string Shown() => string.Join(' ', bag.Slots.Host.GetComponentsInChildren<GoodsSlot>().Select(static slot => $"{slot.Row?.ID}:{slot.Count.text}")) + home.GetComponentInChildren<ActionBar>()!.Life.Count.text;

        var medal = Open<MedalPart>(UIDefine.SvXunZhang);
        Until(() => medal.RaiseBtn.isEnabled);
        // A click takes what it says, and ends where the medal is full.
        Assert.Equal("500", medal.Medal.prestigeLabel.text);
        medal.RaiseBtn.Press();
        Until(() => Global.Data.adendaData is { MedalID: 2, LifeAdd: 0, PrestigeLeft: 150 } && medal.RaiseBtn.isEnabled);
        Assert.Contains("+200", medal.All.text);
        var stage = medal.Look.GetComponent<Figure>()!.Stage;
        Until(() => stage.Target?.Name == "medal_2(Clone)");
        var model = stage.Target;
        medal.RaiseBtn.Press();
        Until(static () => Global.Data.adendaData is { LifeAdd: 40, PrestigeLeft: 50 });
        // A new one would have to fade in again.
        Assert.Equal(model, stage.Target);
        // A tenth is a tenth on the bar, too.
        Until(() => medal.Medal.progressPercent.text == "10%");
        Assert.False(medal.RaiseBtn.isEnabled);
        Until(static () => !ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);
        Step(65); // a key that comes too soon was meant for something else
        // With nothing to raise Enter means the chat: what was written then were keys of the game.
        Press(Key.Enter);
        Assert.NotNull(UITextInput.selection);
        UITextInput.selection.isSelected = false;
        medal.MoreBtn.Press();
        Assert.True(medal.Together.Host.ActiveSelf);
        Press(Key.Escape);
        Assert.False(medal.Together.Host.ActiveSelf);

        role.UserMoney = 1;
        Assert.False(Open<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart).BtnGet.isEnabled);
        role.UserMoney = 50;
        UIManager.Close(UIDefine.eSendRedEnvelopPart);
        var envelopes = Open<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart);
        var wish = envelopes.IptDesc;
        Step(2);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(wish.Transform.Position).AsVector2());
        Step();
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step(2);
        }
        Assert.Equal((true, wish.Text), (wish.isSelected, wish.selectedText));
        envelopes.BtnGet.Press();
        Until(() => role.UserMoney == 48);
        UILabel? word = null;
        Until(() => (word = home.GetComponentsInChildren<UILabel>().FirstOrDefault(static label => label.GetComponent<RichTextLinkText>()?.linkText.StartsWith("HongBao_", StringComparison.Ordinal) == true)) != null);
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, word!.Host, new List<GoodsData>());
        Until(() => role.UserMoney == 49);
        Assert.Empty(_said);

        // They make room for every window.
        T Open<T>(UIDefine window) where T : class
        {
            Step(65); // a key that comes too soon was meant for something else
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

    /// <summary>The second click closed what the first one had opened.</summary>
    [Fact]
    public void A_double_click_switches_a_work_window_once()
    {
        LogIn("anna");
        Input.FeedPointer(PixelOf(Wait<HomeUIPart>().Host.GetComponentsInChildren<Menu>().First(static menu => menu.Has(UIDefine.eBackPack)).ButtonOf(UIDefine.eBackPack).GetComponent<MenuButton>()!));
        foreach (var isOpen in new[] { true, false })
        {
            Step(65);
            for (var i = 0; i < 4; i++)
            {
                Input.FeedButton(0, i % 2 == 0);
                Step(3);
            }
            Assert.Equal(isOpen, UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        }
        // Where its key has undone the first click, the second one found the button dead.
        Step(65);
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step();
            if (isHeld) continue;
            Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
            Press(Key.B);
        }
    }

    /// <summary>Then it is his own: he has opened it before, or looks at his hero beside it.</summary>
    [Theory]
    [InlineData(Key.None, Key.None, false)]
    [InlineData(Key.B, Key.None, true)]
    [InlineData(Key.None, Key.C, true)]
    [InlineData(Key.None, Key.Escape, false)]
    public void A_bag_that_comes_with_a_shop_goes_with_it_unless_the_player_wants_it(Key before, Key then, bool stays)
    {
        LogIn("anna");
        if (before != Key.None) Press(before);
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        Wait<ShopPart>();
        Wait<BagPart>();
        Step(65); // a key that comes too soon was meant for something else
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        if (then != Key.None) Press(then);
        else UIManager.Close(UIDefine.eNPCSalePart);
        Step(5);
        Assert.Equal((false, stays), (UIManager.Instance.UIIsOpen(UIDefine.eNPCSalePart), UIManager.Instance.UIIsOpen(UIDefine.eBackPack)));
    }

    [Fact]
    public void Whoever_is_struck_sees_it_instead_of_the_map()
    {
        LogIn("anna");
        Press(Key.M);
        Step(5);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        Input.FeedPointer(new(640, 360));
        Step();
        // What his hero saw to by himself is over with that fight.
        (Global.Data.AutoFightData!.Fighting, Global.Data.AutoFightData.FightStartTicks) = (true, Global.GetCorrectLocalTime());
        Global.Data.GameScene!.Leader!.LastInjuredTicks = Global.GetCorrectLocalTime();
        // The realm's clock may be set back a little meanwhile.
        while (Global.GetCorrectLocalTime() < Global.Data.GameScene.Leader.LastInjuredTicks + 200) Step();
        Step();
        Global.Data.AutoFightData.Fighting = false;
        Step();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        Global.Data.GameScene.Leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
        Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        // A click that was meant for the map does not send him into the fight.
        Input.FeedButton(0, true);
        Step();
        Assert.Null(UIPointer.hoveredObject);
        Assert.False(UIPointer.isOverScene);
    }

    /// <summary>Where foes come again and again, the key did nothing that he could see.</summary>
    [Fact]
    public void Who_opens_the_map_in_a_fight_may_read_it_until_the_next_one()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        leader.FightState = 1;
        Press(Key.M);
        Step(5);
        Strike();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        leader.FightState = 0;
        Step();
        Strike();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        // Behind the question how he wakes he sees where he lies.
        leader.FightState = 1;
        Press(Key.M);
        Step();
        leader.VLife = 0;
        Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));

        void Strike()
        {
            leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
            Step();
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
        // Whoever writes goes on beside a window that opens by itself, though nothing stands in the line yet.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Step(60);
        Assert.NotNull(UITextInput.selection);
        Press(Key.Escape);
        Assert.Equal((true, null), (WorkWindows.AnyOpen, UITextInput.selection));
        Press(Key.Escape);
        Step(30);
        Assert.False(WorkWindows.AnyOpen);
        // Who is impatient in a slow frame has the options once.
        foreach (var isHeld in new[] { true, false, true, false }) Input.FeedKey(Key.Escape, isHeld);
        Wait<SystemSettingPart>();
        Step(2);
        Assert.Single(UIManager.Instance.AllPanels, static panel => panel is SystemSettingPart);
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        foreach (var key in new[] { Key.B, Key.C, Key.M }) Press(key);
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

    /// <summary>A click on the name meant the grass behind it.</summary>
    [Fact]
    public void Names_on_the_map_mean_who_is_called_so()
    {
        const int Rowan = 201;
        LogIn("anna");
        Press(Key.M);
        var mark = Wait<MapPart>().GetObj().GetComponentsInChildren<MapMark>().First(static mark => mark.Plate.Exists() && mark.Place is { Kind: MapPlaceKind.Villager, ID: Rowan });
        var at = Global.UICamera!.WorldToScreen(mark.Plate!.Transform.Position);
        var under = UIPointer.ObjectAt(new(at.X, at.Y));
        Assert.Same(mark.Plate.Host, under);
        UIEventListener.Get(under!).onClick!(under!);
        Wait<PlacePart>();
    }

    /// <summary>At the lake a click on one dot always led to the other: the button of each covers both.</summary>
    [Fact]
    public void Of_two_who_stand_together_the_map_means_the_nearer()
    {
        const int Rowan = 201;
        LogIn("anna");
        var (people, rowan) = (Global.CurrentMapData!.CurrMapNpcs, Global.CurrentMapData!.CurrMapNpcs[Rowan]);
        var other = people.Values.First(static npc => npc.NpcID != Rowan && ConfigNPCs.GetNPCVOByID(npc.NpcID) is { MapShow: 1 });
        (other.PosX, other.PosY) = (rowan.PosX + 60, rowan.PosY);
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        foreach (var id in new[] { Rowan, other.NpcID })
        {
            var mark = map.GetComponentsInChildren<MapMark>().First(mark => mark.Plate.Exists() && mark.Place is { Kind: MapPlaceKind.Villager } place && place.ID == id);
            var at = Global.UICamera!.WorldToScreen(mark.Transform.Position);
            Input.FeedPointer(new(at.X, at.Y));
            Step(2);
            UIPointer.hoveredObject!.GetComponent<GButton>()!.Press();
            Assert.Equal(mark.Place.Name, Wait<PlacePart>().Title.text);
            UIManager.Close(UIDefine.eWorldNavigationInfoPart);
            Step(2);
        }
    }

    /// <summary>The realm tells it a little after the arrival.</summary>
    [Fact]
    public void An_open_map_names_those_who_are_told_of_later()
    {
        const int Rowan = 201;
        LogIn("anna");
        var (land, rowan) = (Global.CurrentMapData!, Global.CurrentMapData!.CurrMapNpcs[Rowan]);
        land.RemoveNPC(Rowan);
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.Equal(0, Named());
        land.AddNPC(rowan);
        Step(30);
        // On the land and in the list.
        Assert.Equal(2, Named());

        int Named() => map.GetComponentsInChildren<MapMark>().Count(static mark => mark.Place is { Kind: MapPlaceKind.Villager, ID: Rowan });
    }

    [Fact]
    public void An_open_map_hears_of_a_new_level()
    {
        LogIn("anna");
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.True(IsAnyGateShut());
        Global.Data.roleData!.Level = 15;
        Step(30);
        Assert.False(IsAnyGateShut());

        bool IsAnyGateShut() => map.GetComponentsInChildren<MapMark>().Exists(static mark => mark.Place is { Kind: MapPlaceKind.Gate } gate && gate.Note.StartsWith("From level"));
    }

    /// <summary>As on the small one. Nothing came of it, though the country around a land looks as if one could go there.</summary>
    [Fact]
    public void A_click_on_the_map_beyond_the_land_leads_to_its_edge()
    {
        LogIn("anna");
        Press(Key.M);
        var view = Wait<MapPart>().GetObj().GetComponentInChildren<MapView>()!;
        Step(30);
        var corner = Global.UICamera!.WorldToScreen(view.Transform.TransformPoint(new(view.Width / 2 - 20, view.Height / 2 - 20, 0)));
        Input.FeedPointer(new(corner.X, corner.Y));
        Step(2);
        Assert.Same(view.Click, UIPointer.hoveredObject);
        UIEventListener.Get(view.Click).onClick!(view.Click);
        Assert.NotNull(Global.Data.AutoRoadItemsList);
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
            Follow($"OpenUI_{link}");
            Assert.Equal((opens, !opens), (UIManager.Instance.UIIsOpen((UIDefine)link), Super.goodsHintDict.Count == 1));
            UIManager.Close((UIDefine)link);
        }
        // For a land that is too high one reason is enough.
        Follow("Map_6|4000|4000_End");
        Assert.Contains("15", Assert.Single(Super.goodsHintDict).Key);
        // Whoever has fallen hears that, and not that there is no way.
        Global.Data.roleData.LifeV = 0;
        Follow("Map_1|3250|2650_End");
        Assert.Contains(Global.GetLang("你倒下了。"), Assert.Single(Super.goodsHintDict).Key);

        static void Follow(string link)
        {
            Super.goodsHintDict.Clear();
            var word = new SceneObject("word");
            word.AddComponent(new RichTextLinkText()).linkText = link;
            ChatLinks.Follow(DefaultEventObject.Create(word, new List<GoodsData>()));
        }
    }

    [Fact]
    public void The_large_chat_cuts_no_row_at_its_top()
    {
        LogIn("anna");
        UIManager.Instance.ForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        Whole();
        chat.FacesBtn.Press();
        Whole();
        chat.FacesBtn.Press();
        Whole();

        void Whole() => Assert.Equal(0, chat.View.Scroll.panel!.baseClipRegion.W % chat.View.RowHeight);
    }

    /// <summary>However many there are: the last one can be reached, and the buttons below stay free.</summary>
    [Fact]
    public void The_people_of_the_chat_stay_on_their_page()
    {
        LogIn("anna");
        UIManager.Instance.ForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        Global.Data.FriendDataList = [.. Enumerable.Range(1, 15).Select(static number => new FriendData { OtherRoleName = $"Friend {number}" })];
        Step(30);
        chat.PeopleBtn.Press();
        Step(5);
        Assert.Same(chat.PeopleBtn.Host, Under(chat.PeopleBtn));
        var names = chat.People.Host.GetComponentsInChildren<FunctionItem>();
        Assert.Same(names[0].Host, Under(names[0]));
        chat.Names.MoveRelative(new(0, 5000, 0));
        chat.Names.RestrictWithinBounds(instant: true);
        Step();
        Assert.Same(names[14].Host, Under(names[14]));

        static SceneObject? Under(Component thing) => Global.UICamera!.WorldToScreen(thing.Transform.Position) is var at ? UIPointer.ObjectAt(new(at.X, at.Y)) : null;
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
        // Who taps the key while a frame takes long does not aim: nobody is here to be struck.
        Input.FeedKey(Key.Digit1, true);
        Step();
        Input.FeedKey(Key.Digit1, false);
        GameLoop.Step(0.5);
        Step(5);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        // Nor does a hand that slips on the button's rim.
        var button = PixelOf(Engine.World.FindAll<ActionBar>().Single().Skills[0].Aim!) + new Vector2(16, 0);
        Input.FeedPointer(button);
        Step(2);
        Input.FeedButton(0, true);
        Step(2);
        Input.FeedPointer(button + new Vector2(12, 0));
        Step(2);
        Input.FeedButton(0, false);
        Step(5);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        // While the pointer rests there, a key that is held a little long means whom the skill finds.
        Input.FeedKey(Key.Digit1, true);
        Step(20);
        Assert.False(scene.IsAiming);
        // What the fallen has aimed before, or presses until he is asked, is not cast when he is up again. The bar may go within one frame.
        Input.FeedPointer(new(700, 400));
        Step(20);
        Assert.True(scene.IsAiming);
        var life = scene.Leader.VLife;
        scene.Leader.VLife = 0;
        GameLoop.Step(0.5);
        Assert.False(scene.IsAiming || range.ActiveSelf || Keys.ArePlayed);
        Input.FeedKey(Key.Digit1, false);
        Step(2);
        scene.Leader.VLife = life;
        Step(30);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        Assert.Empty(_said);
    }

    /// <summary>He ran on under them, out of the town and among foes.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("stick")]
    public void Nobody_runs_on_behind_the_options(string by)
    {
        LogIn("anna");
        Preferences.ShowStick = by == "stick";
        Step(5);
        Input.FeedPointer(by == "stick" ? PixelOf(Global.Joystick!) + new Vector2(0, 50) : new(640, 600));
        Step(2);
        Input.FeedButton(0, true);
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
        Step(60);
        Assert.Equal(GActions.Stand, Global.Data.GameScene!.Leader!.Action);
        Input.FeedButton(0, false);
        Preferences.ShowStick = false;
    }

    /// <summary>Uphill it was below the grass, and a button that is held still kept its height while the hero walked.</summary>
    [Fact]
    public void What_shows_an_aim_lies_on_the_ground_wherever_the_hero_goes()
    {
        LogIn("bert");
        Order("moveto 2 3950 3850");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && PlayZone.Passage.IsOver);
        foreach (var (skill, name) in new[] { (102, "aim_way(Clone)"), (201, "aim_point(Clone)") })
        {
            var aims = SkillJoystickManager.instance;
            Super.GData.MainQuickKeyItems[0] = new() { [0] = new QuickKeyItem(skill, 0) };
            Until(() =>
            {
                aims.LoadSkillEffect();
                return aims.MainSkillTouchObj.Transform.Find(name) != null;
            });
            aims.ShowSkillEffect(true, skill);
            aims.SetSkillPointVector(skill, Vector2.UnitY);
            foreach (var x in new[] { 37.5f, 39.5f, 41.5f })
            {
                aims.SetParentPositonFollowingLeader(EngineUtils.GetGroundPosition2(x, 38.5f, 0));
                foreach (var light in aims.MainSkillTouchObj.Transform.Find(name)!.Host.GetComponentsInChildren<ParticleRenderer>())
                    Assert.InRange(light.Transform.Position.Y - EngineUtils.GetGroundPosition2(light.Transform.Position.X, light.Transform.Position.Z, 0).Y, 0.05f, 0.8f);
            }
            aims.HideAllSkillEffect();
        }
    }

    [Fact]
    public void What_works_on_the_hero_is_explained_as_the_table_of_states_has_it()
    {
        LogIn("anna");
        foreach (var row in ConfigBuffer.Instance.ListBufferVOCfg!)
        {
            Global.Data.roleData!.BufferDataList = [new BufferData { BufferID = row.ID, StartTime = Global.GetCorrectLocalTime(), BufferSecs = 30, BufferVal = 20 }];
            UIManager.Instance.OpenUI(UIDefine.eBuffMiniAttribPart, row.ID);
            var tip = Wait<GBuffTips>();
            Assert.Equal((Global.GetLang(row.Name), Global.GetLang(row.Desc)), (tip.txtTitle.Text, tip.txtResult.Text));
            UIManager.Instance.CloseUIById(UIDefine.eBuffMiniAttribPart);
            Step(3);
        }
    }

    /// <summary>Both stand one below the other.</summary>
    [Fact]
    public void A_state_and_what_explains_it_tell_the_same_time_and_end_with_the_hero()
    {
        const int WarCry = 1;
        LogIn("anna");
        var state = new BufferData { BufferID = WarCry, StartTime = Global.GetCorrectLocalTime(), BufferSecs = 30 };
        Global.Data.roleData!.BufferDataList = [state];
        StateIcon? icon = null;
        Until(() => (icon = World.FindAll<StateIcon>().FirstOrDefault(static one => one.State == WarCry)) != null);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(icon!.Icon.Transform.Position).AsVector2());
        var tip = Wait<GBuffTips>();
        for (var i = 0; i < 4; i++)
        {
            state.StartTime -= 2300;
            Step(10);
            Assert.Equal(icon.Left.text.TrimEnd('s'), Regex.Matches(tip.txtShengyuTime.Text, "[0-9]+")[^1].Value);
        }
        // The icons go with the hero, and what explains them.
        Global.Data.GameScene!.Leader!.VLife = 0;
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eBuffMiniAttribPart));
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

    /// <summary>At level 5 the charge can be learnt for 100 coins; at 6 the cleave can rise, too, for 60. The trainer shows the same as the key.</summary>
    [Theory]
    [InlineData(4, 999, "顺劈斩")]
    [InlineData(5, 0, "冲锋")]
    [InlineData(6, 70, "顺劈斩")]
    [InlineData(6, 999, "冲锋")]
    public void The_window_of_skills_opens_on_what_can_be_learnt_now(int level, int coins, string skill)
    {
        const int Selena = 207;
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.Money1, role.SkillDataListNew) = (level, coins, [new SkillData { SkillID = 101, SkillType = 101 }]);
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        Assert.Equal(Global.GetLang(skill), Chosen());
        UIManager.Close(UIDefine.eSkillPart);
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, Selena);
        Wait<NPCDialogPart>().OnConfirm();
        Assert.Equal(Global.GetLang(skill), Chosen());

        static string? Chosen() => Wait<SkillPart>().Host.GetComponentsInChildren<SkillRow>().FirstOrDefault(static row => row.Button.Pressed)?.SkillName.text;
    }

    /// <summary>"You have learned Cleave" and "Cleave has risen a level" lay over each other, and neither could be read.</summary>
    [Fact]
    public void Above_the_window_of_skills_stands_one_notice_at_a_time()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order($"setlev {role.RoleName} 12");
        Order($"addmoney {role.RoleName} 5000");
        Until(() => role is { Level: 12, Money1: >= 5000 });
        var screen = UIRoot.list[0].Host;
        Step(1200); // what is new with the level is told first
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        Step(30);
        panel.LearnBtn.Press();
        Until(() => Lines() == 1);
        // A double click pays for one lesson.
        var coins = role.Money1;
        panel.LearnBtn.Press();
        Step(30);
        Assert.Equal(coins, role.Money1);
        panel.LearnBtn.Press();
        Until(() => Signs() == 1);
        Assert.Equal(0, Lines());
        Assert.True(HintLines.IsAboveWindow);
        Super.HintMainText("no coins");
        Until(() => Lines() == 1);
        Assert.Equal(0, Signs());

        int Lines() => screen.GetComponentInChildren<HintLines>()!.Host.GetComponentsInChildren<UILabel>().Count(static label => label.Exists());

        int Signs() => screen.GetComponentsInChildren<SkillUpHintIcon>().Count(static sign => sign.Exists());
    }

    /// <summary>Only a second click on the same lesson is taken for a double click.</summary>
    [Fact]
    public void Who_goes_on_to_another_skill_at_once_learns_both()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order($"setlev {role.RoleName} 8");
        Order($"addmoney {role.RoleName} 5000");
        Until(() => role is { Level: 8, Money1: >= 5000 });
        UIManager.Instance.OpenUI(UIDefine.eSkillPart);
        var panel = Wait<SkillPart>();
        foreach (var row in panel.Host.GetComponentsInChildren<SkillRow>().Take(2))
        {
            row.Button.Press();
            panel.LearnBtn.Press();
        }
        Until(static () => SkillBook.Types().Take(2).All(static type => SkillBook.Known(type) != null));
    }

    /// <summary>What strikes around the hero was said to reach half a metre less than the circle that its key shows.</summary>
    [Fact]
    public void The_words_on_a_skill_tell_how_far_it_strikes()
    {
        LogIn("anna");
        Assert.Equal(["3.5", "4.5", "8", "9"], new[] { 103, 202, 104, 206 }.Select(static skill => Regex.Match(SkillBook.Describe(ConfigMagicInfos.GetMaigcInfoVOByCode(skill)!).Values, "Reach ([0-9.]+) m").Groups[1].Value));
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
        Assert.Equal(1, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Experience>()!.Bar.Percent);
    }

    [Fact]
    public void The_sheet_of_the_evening_light_waits_while_a_window_or_the_options_are_open_or_the_player_is_away()
    {
        LogIn("anna");
        Global.Data.roleData!.CompletedMainTaskID = 1001;
        Press(Key.C);
        Wait<HeroPart>();
        Step(2);
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        BonfirePart? light = null;
        Until(() => UIManager.Instance.TryGetUI(out light));
        Assert.False(light!.Sheet.Host.ActiveInHierarchy);
        Step(11 * 60);
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        WorkWindows.CloseAll();
        Step(2);
        Assert.False(light.Sheet.Host.ActiveInHierarchy || light.SignBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eSystemSettingPart);
        // Nobody is there to read it.
        UIManager.Instance.OpenUI(UIDefine.eLowPowerPart);
        Wait<IdlePart>();
        Step(11 * 60);
        Assert.False(light.Sheet.Host.ActiveInHierarchy || light.SignBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eLowPowerPart);
        Step(2);
        Assert.True(light.Sheet.Host.ActiveInHierarchy);
        // Half of what he finds was covered by it.
        Headline.Say(Headline.Rank.Story, "Found");
        Step(2);
        Assert.False(light.Sheet.Host.ActiveInHierarchy);
        Step(6 * 60);
        Assert.True(light.Sheet.Host.ActiveInHierarchy);
        Step(11 * 60);
        Assert.False(light.Sheet.Host.ActiveInHierarchy);

        // Another evening. Who clicks the sign while it waits wants to read it now, not never.
        UIManager.Close(UIDefine.eMoBaiKaoHuo);
        LocalStorage.SetInt($"EveningLight_{Global.Data.RoleID}", 0);
        Headline.Say(Headline.Rank.Story, "Found");
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        Until(() => UIManager.Instance.TryGetUI(out light));
        Step(2);
        Assert.False(light!.Sheet.Host.ActiveInHierarchy);
        light.SignBtn.Press();
        Step(2);
        Assert.True(light.Sheet.Host.ActiveInHierarchy);
    }

    /// <summary>Both have the same place: one was read through the other. And a hero who runs up to a great foe begins to fight within its film.</summary>
    [Fact]
    public void What_the_player_is_told_above_a_window_hides_for_a_while_where_he_goes()
    {
        LogIn("anna");
        UIManager.Instance.Cover.Take(this, UI.Hold.Film);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint);
        var way = Wait<RouteHintPart>();
        Step();
        Assert.False(way.Piece.ActiveSelf);
        UIManager.Instance.Cover.GiveBack(this);
        Press(Key.B);
        Wait<BagPart>();
        Step(30);
        Assert.True(way.Piece.ActiveSelf);
        Super.HintMainText("Your life is full.");
        Step(30);
        Assert.False(way.Piece.ActiveSelf);
        Step(200);
        Assert.True(way.Piece.ActiveSelf);
    }

    /// <summary>"Go there" closes its window. For one picture the word of the way stood where it makes room for windows, and jumped down from there.</summary>
    [Fact]
    public void Where_he_goes_is_told_in_its_place_from_the_first_picture()
    {
        LogIn("anna");
        Press(Key.L);
        var window = Wait<QuestPart>();
        Until(() => window.GoBtn.isEnabled);
        RouteHintPart? way = null;
        Input.FeedKey(Key.Enter, true);
        Until(() => UIManager.Instance.TryGetUI(out way));
        Input.FeedKey(Key.Enter, false);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eTaskPart));
        Assert.InRange(PixelOf(way!.Goal).Y / Screen.WindowHeight, 0, 0.4);
    }

    /// <summary>The foe of the film is upon him: the options would lie before it, or he would let go of it.</summary>
    [Fact]
    public void Who_skips_a_film_in_a_hurry_opens_nothing_after_it()
    {
        LogIn("anna");
        UIManager.Instance.Cover.Take(this, UI.Hold.Film);
        Step(2);
        UIManager.Instance.Cover.GiveBack(this);
        foreach (var (later, opens) in new[] { (10, false), (60, true) })
        {
            Step(later);
            Press(Key.Escape);
            Assert.Equal(opens, UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        }
    }

    /// <summary>His friends read a line of his as he runs up to the great foe. The film goes on then, though its button names the key.</summary>
    [Fact]
    public void Who_writes_as_a_film_begins_skips_it_by_one_press_and_fights()
    {
        LogIn("anna");
        Step(2);
        ChatWriter.Write("wait for me");
        var line = UITextInput.selection!;
        UIManager.Instance.OpenUI(UIDefine.SkipPart);
        Wait<SkipPart>();
        UIManager.Instance.Cover.Take(this, UI.Hold.Film, UIDefine.SkipPart);
        Step(90);
        Press(Key.Escape);
        Assert.Equal((false, null, "wait for me"), (UIManager.Instance.UIIsOpen(UIDefine.SkipPart), UITextInput.selection, line.value));
        UIManager.Instance.Cover.GiveBack(this);
    }

    /// <summary>A blow ends the talk, or one press was too many: what saves the hero must not be written into the chat. Whoever has closed the window himself, or has
    /// walked away from it, wants to write.</summary>
    [Fact]
    public void Enter_for_a_window_that_has_gone_opens_no_chat()
    {
        const int Rowan = 301;
        LogIn("anna");
        foreach (var (key, later, looksFirst) in new[] { (Key.None, 50, false), (Key.Enter, 40, false), (Key.Enter, 40, true), (Key.Enter, 55, false), (Key.W, 1, false), (Key.Escape, 1, false) })
        {
            UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, Rowan);
            var talk = Wait<NPCDoingTaskPart>();
            Step(65);
            if (looksFirst)
            {
                Input.FeedPointer(PixelOf(talk));
                Step(2);
                Input.FeedButton(1, true);
                Step();
                Input.FeedButton(1, false);
            }
            if (key != Key.None) Press(key);
            if (key != Key.Escape) UIManager.Close(UIDefine.eNPCDoingTaskPart);
            Step(later);
            Press(Key.Enter);
            Assert.Equal((key, later) is not ((Key.None, _) or (_, 40)), UITextInput.selection != null);
            UITextInput.selection?.isSelected = false;
            Step(100);
        }
        Assert.Empty(_said);
    }
}
