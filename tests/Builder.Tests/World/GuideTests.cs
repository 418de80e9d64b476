using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using KyAudio;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What newcomers are told, when, and until when.</summary>
public sealed class GuideTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>A mage, who stands as far away as he can, hardly heard it.</summary>
    [Fact]
    public void The_sign_of_a_trick_is_heard_wherever_one_fights()
    {
        const int HarbourMaster = 122, Stamp = 906, Far = 9;
        LogIn("anna");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        KyAudioManager.Instance.InitializeConfigSettings();
        var boss = Put(9001, HarbourMaster, Far);
        Global.Data.GameScene!.ServerMagicCode(boss.RoleID, Global.Data.GameScene.MapCode, Stamp);
        Until(static () => KyAudioManager.Instance.IsPlaying("skeleton", 0.8f));
    }

    [Fact]
    public void Newcomers_read_what_to_do_until_they_have_done_it()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        var role = Global.Data.roleData!.RoleID;
        foreach (var key in new[] { $"Lessons_{role}", $"Guide_{role}_1" }) LocalStorage.SetInt(key, 0);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        var language = Global.Language;
        var steps = "点击地面行走，或使用 W A S D。";
        Until(() => Line() == Global.GetLang(steps));
        Global.Language = "zh";
        Until(() => Line() == steps);
        Global.Language = language;
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Input.FeedKey(Key.W, true);
        Until(static () => Line() == null);
        Input.FeedKey(Key.W, false);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Until(static () => Wait<GuidePart>().Content.alpha == 1);
        // Whoever goes already is not told to go, unless he breaks off.
        Press(Key.L);
        Wait<QuestPart>().GoBtn.Press();
        Until(static () => Global.Data.AutoTravel.Legs != null && !WindowDock.AnyOpen);
        Step();
        Assert.Equal(0, Wait<GuidePart>().Content.alpha);
        Global.Data.GameScene!.CancelAutoFindRoad(true);
        Until(static () => Wait<GuidePart>().Content.alpha == 1);
        // Somebody else has to leave that one.
        Glow(400);
        Step(60);
        Assert.Null(Line());
        // Nor does a hero who fights by himself need to be told: the player is, when he takes over.
        Global.Data.GameScene!.StartAutoFight(-1, true);
        Until(Global.IsAutoFighting);
        Glow(100);
        Step(60);
        Assert.Equal((true, null), (Global.IsAutoFighting(), Line()));
        // What holds him lets his fight rest. "Auto-fight" still stands in the lesson's place.
        Global.Data.GameScene.AutoFight.Pause();
        Step(60);
        Assert.Equal((true, null), (UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint), Line()));
        Global.Data.GameScene.AutoFight.Stop();
        Until(static () => Line() == Global.GetLang("地面发亮了：走到圈外！"));
        // Whoever lies there can do nothing of it.
        var life = Global.Data.GameScene!.Leader!.VLife;
        Global.Data.GameScene.Leader.VLife = 0;
        Step(10);
        Assert.Null(Line());
        Global.Data.GameScene.Leader.VLife = life;
        Until(static () => Line() != null);
        // Whoever has stepped out once knows how.
        Input.FeedKey(Key.W, true);
        Until(static () => Line() == null);
        Input.FeedKey(Key.W, false);
        Glow(0);
        Step(60);
        Assert.Null(Line());
        // Only now, as it makes the ground glow, too.
        Order("summon 101 1");
        Until(static () => Line() == Global.GetLang("右键点击或按空格键攻击。"));
        // Whoever leaves the foe alone is told when he comes back.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Until(static () => Line() == null);
        Global.Data.GameScene.CancelAutoFindRoad(true);
        Until(static () => Line() != null);
        Until(static () =>
        {
            Press(Key.Space);
            return Line() == null;
        });
        Until(static () =>
        {
            Press(Key.Space);
            return !ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 });
        });

        static void Glow(int far) => Global.Data.GameScene!.Telegraphs.Add(new DecorationData
        {
            AutoID = far,
            DecoID = 9200,
            MapCode = 1,
            PosX = Global.Data.GameScene.Leader!.cx + far,
            PosY = Global.Data.GameScene.Leader.cy,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60000
        });

        static string? Line() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj()?.GetComponentInChildren<ControlHints>()
            is { Panel.ActiveSelf: true } steps ? steps.Text.text : null;
    }

    [Fact]
    public void A_click_on_a_quest_of_a_higher_level_tells_what_helps()
    {
        LogIn("bert");
        Order($"quest {Global.Data.RoleName} 1048");
        Until(static () => QuestLog.CurrentQuests().Any(static quest => quest.Row.ID == 1048));
        Global.Data.roleData!.Level = 10;
        QuestLog.Follow(1048);
        // All that the way to this quest brings at once would push it out before it is seen.
        Assert.Contains("From level 11. Foes and other quests bring experience.", Super.goodsHintDict.Keys);
    }

    [Fact]
    public void A_new_level_leads_the_finger_to_the_skills()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        // What is offered leaves its place free, and waits there without holding it back.
        Order($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer));
        Order($"setlev {Global.Data.RoleName} 2");
        Until(static () => Global.Data.roleData!.Level == 2);
        // As long as he does not know how to walk, he is told that.
        Input.FeedKey(Key.W, true);
        Until(static () => !ControlHints.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(static () =>
        {
            if (!UIManager.Instance.TryGetUI<GuidePart>(out var guide))
                return false;
            if (guide.Text.text == Global.GetLang("你可以学习新的技能了。"))
                return true;
            UIManager.Close(UIDefine.ePlayGameGuide);
            return false;
        });
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer));
        Until(static () => EdgeOf(Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!.Background, -1) > EdgeOf(Wait<GuidePart>().Background, 1));
        Assert.Equal(1, Wait<GuidePart>().Content.alpha);
        // It waits until a boss is no longer fought, whoever else is struck meanwhile.
        const int Tusker = 111, Slime = 105;
        Order($"summon {Tusker} 1");
        Order($"summon {Slime} 1");
        GSprite? boss = null, slime = null;
        Until(() => (boss = Find(Tusker)) != null && (slime = Find(Slime)) != null);
        Global.Data.GameScene!.Targets.SetAttacked(boss);
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().Content.alpha);
        boss!.VLife = boss.VLifeMax - 1;
        Global.Data.GameScene.Targets.SetAttacked(slime);
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().Content.alpha);
        boss.VLife = boss.VLifeMax;
        Global.Data.GameScene.Targets.SetAttacked(null);
        Step(2);
        Assert.Equal(1, Wait<GuidePart>().Content.alpha);
        Global.Data.GameScene.Leader!.VLife = 0;
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().Content.alpha);

        static GSprite? Find(int kind) => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == kind);
    }

    [Fact]
    public void Who_comes_to_another_land_finds_the_finger_again_and_no_tip_from_the_chat()
    {
        LogIn("bert");
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        Order($"setlev {Global.Data.RoleName} 2");
        Input.FeedKey(Key.W, true);
        Until(static () => Global.Data.roleData!.Level == 2 && !ControlHints.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(IsShown);
        ChatGoodsTooltip.Current!.Show(new GoodsData { GoodsID = 3011, GCount = 1 });
        Assert.True(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf);
        Order("moveto 2 4100 4400");
        Until(static () => Global.Data.GameScene is { MapCode: 2 } && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf);
        Until(IsShown);

        static bool IsShown() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Text.text == Global.GetLang("你可以学习新的技能了。");
    }

    [Theory]
    [InlineData(3, 17, 442, 1, "setlev {0} 2", "你可以学习新的技能了。", false)]
    [InlineData(3, 17, 442, 1, "setlev {0} 2", "你可以学习新的技能了。", true)]
    [InlineData(4, 8, 1022, 6, "additem {0} 5003 50", "塞琳娜：“大家都在谈论你。下井之前，先把勋章升一升。”", false)]
    public void What_cannot_be_followed_yet_is_shown_later(int hint, int trigger, int what, int level, string order, string words, bool leaves)
    {
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} {level}");
        for (var step = 1; step <= 4; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == hint ? 0 : 1);
        Input.FeedKey(Key.W, true);
        Until(() => !ControlHints.IsOpen && !BannerQueue.IsBusy && Global.Data.roleData!.Level == level);
        Input.FeedKey(Key.W, false);
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, trigger, what);
        Step(180);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        if (leaves) ComeBack("bert");
        Order(string.Format(order, Global.Data.RoleName));
        Until(() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Text.text == Global.GetLang(words));
        Step(2);
        // The map can be seen and clicked beside it.
        const int mapWidth = 170;
        var ground = Wait<GuidePart>().Background;
        var map = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<Minimap>()!;
        Assert.True(ground.Transform.TransformPoint(new Vector3(ground.width / 2f, 0, 0)).X < map.Transform.TransformPoint(new Vector3(-mapWidth, 0, 0)).X);
        // Great letters make way for it.
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Lv. 7");
        Until(static () => BannerQueue.Alpha == 1);
        var great = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<BannerQueue>()!.Background;
        Assert.True(EdgeOf(great, 1) <= EdgeOf(ground, -1) || EdgeOf(great, -1) >= EdgeOf(ground, 1));
    }

    [Fact]
    public void Who_logs_out_over_a_lesson_reads_it_again()
    {
        LogIn("bert");
        Until(static () => ControlHints.IsOpen);
        var words = Words();
        ComeBack("bert");
        Until(static () => ControlHints.IsOpen);
        Assert.Equal(words, Words());

        static string Words() => World.FindAll<ControlHints>().Single().Text.text;
    }

    /// <summary>Whoever has gone to Rowan by himself is not told that he waits.</summary>
    [Fact]
    public void What_the_player_has_found_by_himself_is_not_shown()
    {
        LogIn("bert");
        var hint = $"Guide_{Global.Data.roleData!.RoleID}_1";
        LocalStorage.SetInt(hint, 0);
        ComeBack("bert");
        UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, 201);
        Until(() => LocalStorage.GetIntValue(hint) == 1);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    /// <summary>Its words would lie on him to whom they send.</summary>
    [Fact]
    public void Before_Rowan_nobody_is_told_that_he_waits()
    {
        LogIn("bert");
        LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_1", 0);
        Order("moveto 1 2850 3750");
        Until(static () => Global.Data.GameScene!.Targets.InteractionTarget != null);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && Global.Data.GameScene?.Targets.InteractionTarget != null && !ControlHints.IsOpen && !BannerQueue.IsBusy);
        Step(120);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Order("moveto 1 3200 1400");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    /// <summary>With Z on, the hero stood among foes that come back as soon as he had felled enough of them for somebody.</summary>
    [Theory]
    [InlineData(-1, true)]
    [InlineData(103, false)]
    public void Only_a_fight_for_its_foes_ends_with_a_quest(int purpose, bool goesOn)
    {
        const int boars = 1011;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        role.TaskDataList = [new TaskData { DoingTaskID = boars }];
        scene.StartAutoFight(purpose, true);
        Assert.Equal(purpose, scene.AutoFight.ActiveTargetKind);
        var news = new SVSocketConnectEventArgs { SVFields = [$"{role.RoleID}", $"{boars}", "99", "0"] };
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_MODTASK, news);
        Assert.Equal(goesOn, scene.AutoFight.ActiveTargetKind != null);
    }

    private static float EdgeOf(UIWidget box, int side) => Global.UICamera!.WorldToScreen(box.Transform.TransformPoint(new Vector3(0, side * box.height / 2f, 0))).Y;
}
