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

/// <summary>Control hints and tutorial steps for new players.</summary>
public sealed class TutorialTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>Regression: a mage hardly heard the warning, because he keeps his distance.</summary>
    [Fact]
    public void Warning_sound_of_a_boss_attack_is_loud_at_any_distance()
    {
        const int HarbourMaster = 122, Stamp = 906, Far = 9;
        LogIn("anna");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        KyAudioManager.Instance.InitializeConfigSettings();
        var boss = PlaceMonster(9001, HarbourMaster, Far);
        Global.Data.GameScene!.ServerMagicCode(boss.RoleID, Global.Data.GameScene.MapCode, Stamp);
        Until(static () => KyAudioManager.Instance.IsPlaying("skeleton", 0.8f));
    }

    [Fact]
    public void Control_hint_stays_until_the_player_has_done_it()
    {
        LogIn("bert");
        // An earlier test may have used the same role ID.
        var role = Global.Data.roleData!.RoleID;
        foreach (var key in new[] { $"Lessons_{role}", $"Guide_{role}_1" }) LocalStorage.SetInt(key, 0);
        ReturnToCharacterList("bert").EnterGameBtn.Press();
        var language = Global.Language;
        var steps = "点击地面行走，或使用 W A S D。";
        Until(() => GetHint() == Global.GetLang(steps));
        Global.Language = "zh";
        Until(() => GetHint() == steps);
        Global.Language = language;
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Input.FeedKey(Key.W, true);
        Until(static () => GetHint() == null);
        Input.FeedKey(Key.W, false);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Until(static () => Wait<GuidePart>().Content.alpha == 1);
        // No step while the hero is already on his way, unless the player stops him.
        Press(Key.L);
        Wait<QuestPart>().GoBtn.Press();
        Until(static () => Global.Data.AutoTravel.Legs != null && !WindowDock.AnyOpen);
        Step();
        Assert.Equal(0, Wait<GuidePart>().Content.alpha);
        Global.Data.GameScene!.CancelAutoFindRoad(true);
        Until(static () => Wait<GuidePart>().Content.alpha == 1);
        // A telegraph that does not cover the hero.
        AddTelegraph(400);
        Step(60);
        Assert.Null(GetHint());
        // No hint during auto-fight, only when the player takes over.
        Global.Data.GameScene!.StartAutoFight(-1, true);
        Until(Global.IsAutoFighting);
        AddTelegraph(100);
        Step(60);
        Assert.Equal((true, null), (Global.IsAutoFighting(), GetHint()));
        // Auto-fight is only paused, and its status is still shown in this place.
        Global.Data.GameScene.AutoFight.Pause();
        Step(60);
        Assert.Equal((true, null), (UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint), GetHint()));
        Global.Data.GameScene.AutoFight.Stop();
        Until(static () => GetHint() == Global.GetLang("地面发亮了：走到圈外！"));
        // No hint for a dead hero.
        var health = Global.Data.GameScene!.Leader!.VLife;
        Global.Data.GameScene.Leader.VLife = 0;
        Step(10);
        Assert.Null(GetHint());
        Global.Data.GameScene.Leader.VLife = health;
        Until(static () => GetHint() != null);
        // The player has left a telegraph once, so the hint does not come again.
        Input.FeedKey(Key.W, true);
        Until(static () => GetHint() == null);
        Input.FeedKey(Key.W, false);
        AddTelegraph(0);
        Step(60);
        Assert.Null(GetHint());
        // Summoned only now, because its attacks also have telegraphs.
        SendGmCommand("summon 101 1");
        Until(static () => GetHint() == Global.GetLang("右键点击或按空格键攻击。"));
        // The hint disappears when the player leaves the enemy, and comes again when he returns.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Until(static () => GetHint() == null);
        Global.Data.GameScene.CancelAutoFindRoad(true);
        Until(static () => GetHint() != null);
        Until(static () =>
        {
            Press(Key.Space);
            return GetHint() == null;
        });
        Until(static () =>
        {
            Press(Key.Space);
            return !ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 });
        });

        static void AddTelegraph(int distance) => Global.Data.GameScene!.Telegraphs.Add(new DecorationData
        {
            AutoID = distance,
            DecoID = 9200,
            MapCode = 1,
            PosX = Global.Data.GameScene.Leader!.cx + distance,
            PosY = Global.Data.GameScene.Leader.cy,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60000
        });

        static string? GetHint() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj()?.GetComponentInChildren<ControlHints>()
            is { Panel.ActiveSelf: true } steps ? steps.Text.text : null;
    }

    [Fact]
    public void Click_on_a_locked_quest_names_the_level_and_how_to_reach_it()
    {
        LogIn("bert");
        SendGmCommand($"quest {Global.Data.RoleName} 1048");
        Until(static () => QuestLog.CurrentQuests().Any(static quest => quest.Row.ID == 1048));
        Global.Data.roleData!.Level = 10;
        // Call this directly: on the way to the quest other messages would push this one out.
        QuestLog.Follow(1048);
        Assert.Contains("From level 11. Foes and other quests bring experience.", Super.goodsHintDict.Keys);
    }

    [Fact]
    public void New_level_opens_the_tutorial_step_for_skills()
    {
        LogIn("bert");
        // An earlier test may have used the same role ID.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        // An offer leaves space for the tutorial step and does not delay it.
        SendGmCommand($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer));
        SendGmCommand($"setlev {Global.Data.RoleName} 2");
        Until(static () => Global.Data.roleData!.Level == 2);
        // The hint about walking comes first.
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
        Until(static () => GetEdge(Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!.Background,
            -1) > GetEdge(Wait<GuidePart>().Background, 1));
        Assert.Equal(1, Wait<GuidePart>().Content.alpha);
        // The step is hidden until the boss fight is over, even if the hero attacks another monster meanwhile.
        const int Tusker = 111, Slime = 105;
        SendGmCommand($"summon {Tusker} 1");
        SendGmCommand($"summon {Slime} 1");
        GSprite? boss = null, slime = null;
        Until(() => (boss = FindMonster(Tusker)) != null && (slime = FindMonster(Slime)) != null);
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

        static GSprite? FindMonster(int monsterID) =>
            ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == monsterID);
    }

    [Fact]
    public void Map_change_keeps_the_tutorial_step_and_closes_the_chat_tooltip()
    {
        LogIn("bert");
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        SendGmCommand($"setlev {Global.Data.RoleName} 2");
        Input.FeedKey(Key.W, true);
        Until(static () => Global.Data.roleData!.Level == 2 && !ControlHints.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(IsShown);
        ChatGoodsTooltip.Current!.Show(new GoodsData { GoodsID = 3011, GCount = 1 });
        Assert.True(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf);
        SendGmCommand("moveto 2 4100 4400");
        Until(static () => Global.Data.GameScene is { MapCode: 2 } && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf);
        Until(IsShown);

        static bool IsShown() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Text.text == Global.GetLang("你可以学习新的技能了。");
    }

    [Theory]
    [InlineData(3, 17, 442, 1, "setlev {0} 2", "你可以学习新的技能了。", false)]
    [InlineData(3, 17, 442, 1, "setlev {0} 2", "你可以学习新的技能了。", true)]
    [InlineData(4, 8, 1022, 6, "additem {0} 5003 50", "塞琳娜：“大家都在谈论你。下井之前，先把勋章升一升。”", false)]
    public void Tutorial_step_waits_until_it_can_be_followed(int hint, int trigger, int argument, int level, string command, string text,
        bool logsOut)
    {
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} {level}");
        for (var step = 1; step <= 4; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == hint ? 0 : 1);
        Input.FeedKey(Key.W, true);
        Until(() => !ControlHints.IsOpen && !BannerQueue.IsBusy && Global.Data.roleData!.Level == level);
        Input.FeedKey(Key.W, false);
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, trigger, argument);
        Step(180);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        if (logsOut) LogOutAndIn("bert");
        SendGmCommand(string.Format(command, Global.Data.RoleName));
        Until(() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Text.text == Global.GetLang(text));
        Step(2);
        // The minimap stays visible and clickable beside the tutorial step.
        const int mapWidth = 170;
        var background = Wait<GuidePart>().Background;
        var map = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<Minimap>()!;
        Assert.True(background.Transform.TransformPoint(new Vector3(background.width / 2f, 0,
            0)).X < map.Transform.TransformPoint(new Vector3(-mapWidth, 0, 0)).X);
        // Banners make room for the tutorial step.
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Lv. 7");
        Until(static () => BannerQueue.Alpha == 1);
        var banner = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<BannerQueue>()!.Background;
        Assert.True(GetEdge(banner, 1) <= GetEdge(background, -1) || GetEdge(banner, -1) >= GetEdge(background, 1));
    }

    [Fact]
    public void Control_hint_interrupted_by_a_logout_comes_again()
    {
        LogIn("bert");
        Until(static () => ControlHints.IsOpen);
        var text = GetHintText();
        LogOutAndIn("bert");
        Until(static () => ControlHints.IsOpen);
        Assert.Equal(text, GetHintText());

        static string GetHintText() => World.FindAll<ControlHints>().Single().Text.text;
    }

    /// <summary>The step that leads to Rowan is not shown if the player has already talked to him.</summary>
    [Fact]
    public void Tutorial_step_already_done_is_not_shown()
    {
        LogIn("bert");
        var hint = $"Guide_{Global.Data.roleData!.RoleID}_1";
        LocalStorage.SetInt(hint, 0);
        LogOutAndIn("bert");
        UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, 201);
        Until(() => LocalStorage.GetIntValue(hint) == 1);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    /// <summary>The text would cover the NPC that it leads to.</summary>
    [Fact]
    public void Tutorial_step_is_hidden_in_front_of_its_NPC()
    {
        LogIn("bert");
        LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_1", 0);
        SendGmCommand("moveto 1 2850 3750");
        Until(static () => Global.Data.GameScene!.Targets.InteractionTarget != null);
        ReturnToCharacterList("bert").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && Global.Data.GameScene?.Targets.InteractionTarget != null && !ControlHints.IsOpen
            && !BannerQueue.IsBusy);
        Step(120);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        SendGmCommand("moveto 1 3200 1400");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    /// <summary>Regression: auto-fight that the player had started stopped as soon as a quest was complete, and left the hero among
    /// respawning monsters.</summary>
    [Theory]
    [InlineData(-1, true)]
    [InlineData(103, false)]
    public void Completed_quest_ends_only_the_auto_fight_for_its_monsters(int targetID, bool continues)
    {
        const int boarQuest = 1011;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        role.TaskDataList = [new TaskData { DoingTaskID = boarQuest }];
        scene.StartAutoFight(targetID, true);
        Assert.Equal(targetID, scene.AutoFight.ActiveTargetKind);
        var progress = new SVSocketConnectEventArgs { SVFields = [$"{role.RoleID}", $"{boarQuest}", "99", "0"] };
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_MODTASK, progress);
        Assert.Equal(continues, scene.AutoFight.ActiveTargetKind != null);
    }

    private static float GetEdge(UIWidget widget, int side) =>
        Global.UICamera!.WorldToScreen(widget.Transform.TransformPoint(new Vector3(0, side * widget.height / 2f, 0))).Y;
}
