/*
 * Drives a live client session through StoryBot and checks the panels, console and other tools for
 * game masters. A test typically opens a tool, triggers a button, key or command, then steps
 * frames with PlayUntil until the server's answer or a change on screen arrives, and finally
 * asserts on the client's state and on an empty bot.Problems. UIManager, Global.Data, TestGUIData,
 * OBDebug and Input are static and shared by the tests, so lists and switches are cleared or
 * restored around their use. StoryBot.Account logs in with the permission of a game master; the
 * last test leaves it out to check the refusal.
 */
using Dawnmere.Engine;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.GameMaster;
using Dawnmere.Scripts.Npcs;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Panels and tools of game masters.</summary>
public sealed class GmPanelTests
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so errors in the package's report fail a
    /// test before its body starts.
    /// </summary>
    public GmPanelTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void Test_panel_shows_the_sources_of_the_hero_s_stats()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        TestGUIData.Props_Titles.Clear(); // static, and may be filled by another test
        PlayZone.GlobalPlayZone!.OpenTestCodePartWindow();
        // The panel alone is not enough, because its titles come from the server. They were
        // cleared above, so a count above zero can only come from this request.
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<TestCodePart>(out _)
            && TestGUIData.Props_Titles.Count > 0, "the server's answer");
        UIManager.Instance.TryGetUI<TestCodePart>(out var panel);
        for (panel!.m_IntPage = 0; panel.m_IntPage < panel.m_ListBtns.Count; panel.m_IntPage++)
        {
            panel.NowPosition();
            // FindIndex returns the first lit tab, or -1 if none is lit, so both a missing
            // highlight and one left on an earlier tab fail.
            Assert.Equal(panel.m_IntPage, panel.m_ListBtns.FindIndex(static tab => tab.target!.spriteName == "tab_on"));
        }
        panel.AddLab3();
        var columns = panel.m_listShuXing.ConvertAll(static column => column.Text.Split(Environment.NewLine));
        // Line n of each column belongs to the same stat: column 0 holds the names and column 1
        // the share that comes from the level. The line of "Max. life" in column 0 therefore finds
        // 196 in column 1. A missing name gives index -1 and an exception.
        Assert.Equal(("Level", "196"), (columns[1][0], columns[1][Array.IndexOf(columns[0], "Max. life")]));

        // Commands that the server does not know are disabled.
        bot.PlayUntil(() => !FindButton("Server version").isEnabled, "the supported commands");
        Assert.True(FindButton("Coins").isEnabled && FindButton("Set quest").isEnabled && FindButton("Memory").isEnabled);
        Assert.Empty(bot.Problems);

        // Inactive children are included, so buttons on pages that are not open are found as well.
        // The label is checked before its text is compared, and First throws if no button has this
        // name.
        GButton FindButton(string name) => panel.Host.GetComponentsInChildren<GButton>(includeInactive: true).First(button => button.Label
            .Exists() && button.Text == name);
    }

    [Fact]
    public void Test_panel_rows_run_their_actions()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        Press("显示隐藏-FPSCounter|213");
        Press("临时开启ping显示测试|314");
        bot.PlayUntil(static () => IsTextShown(" FPS") && IsTextShown(" ms"), "the frame rate and the ping");
        // The same row switches the ping off again. The next wait also demands that the frame rate
        // is still shown, so the two displays must not depend on each other.
        Press("临时开启ping显示测试|314");
        bot.PlayUntil(static () => IsTextShown(" FPS") && !IsTextShown(" ms"), "the frame rate alone");
        Press("功能开启窗口|403|900227");
        bot.PlayUntil(static () => IsTextShown("Wheel of fortune"), "the unlocked function");
        Press("本职业套装ID|204|1004");
        // Both items must be in the hero's list; one of them alone keeps the bot waiting.
        bot.PlayUntil(static () => Array.TrueForAll([2051, 3083], static goods => Global.Data.roleData!.GoodsDataList!
            .Exists(item => item.GoodsID == goods)),
            "the gear of a warrior");
        Press("激活引导|402|2");
        bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide), "the tutorial step");
        Press("点击NPC|412|201");
        bot.PlayUntil(static () => NpcDialog.IsOpen, "the dialog");
        Press("升级到等级|408|100");
        // The row asks for level 100, but the level stops at 31 and the experience is 0.
        bot.PlayUntil(static () => Global.Data.roleData is { Level: 31, Experience: 0 }, "the highest level");
        Assert.Empty(bot.Problems);

        // Running a row closes the panel, which the assertion checks, so the panel is opened again
        // for each row. The row is passed as its fields: "升级到等级|408|100" becomes an array of three
        // strings.
        void Press(string row)
        {
            PlayZone.GlobalPlayZone!.OpenTestCodePartWindow();
            TestCodePart? panel = null;
            bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel), "the panel");
            panel!.AddOnClick(row.Split('|'));
            Assert.False(UIManager.Instance.UIIsOpen(UIDefine.TestCodePart));
        }

        // Only the end of the text is compared, because the number in front of the unit changes
        // all the time.
        static bool IsTextShown(string text) =>
            World.FindAll<UILabel>().Exists(label => label.text.EndsWith(text, StringComparison.Ordinal));
    }

    [Fact]
    public void Test_panel_names_the_monster_on_a_cell()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        bot.TeleportTo(2);
        PlayZone.GlobalPlayZone!.OpenTestCodePartWindow();
        TestCodePart? panel = null;
        // The handler is called directly below, so the wait lasts until it is attached and not
        // just until the panel exists.
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel) && panel.m_IsYR.OnClick != null, "the panel");
        Global.CurrentMapData!.HoldMonster = 1;
        // Takes a monster whose position lies in the cell that it is registered in. Cells are 100
        // units wide, so an x of 2650 belongs to column 26. A monster that has just crossed a
        // border would be looked up in the wrong cell.
        var monster = ObjectsManager.SpriteList.Values.First(static one => one.SpriteType == GSpriteTypes.Monster
            && (one.cx / 100, one.cy / 100) == (one.OldGridX, one.OldGridY));
        var messages = new List<string>();
        OBDebug.IsOpenDebug = true;
        // The callback is attached only around the click, so the list contains just the messages
        // logged meanwhile. No frame is stepped in between: the handler must log before it
        // returns. Since the event is static, a callback left attached would outlive this test.
        OBDebug.LogCallBack += OnMessage;
        (panel!.m_GridX.Text, panel.m_GridY.Text) = ($"{monster.OldGridX}", $"{monster.OldGridY}");
        panel.m_IsYR.OnClick!(panel.m_IsYR.Host);
        OBDebug.LogCallBack -= OnMessage;
        OBDebug.IsOpenDebug = false;
        Assert.Contains(messages, text => text.EndsWith("不可以行走 | name  | " + monster.ShowName, StringComparison.Ordinal));

        void OnMessage(string text, string stack, LogType type) => messages.Add(text);
    }

    /// <summary>Messages that the client creates itself. None appears twice in the chat.</summary>
    [Theory]
    [InlineData(ShowGameInfoTypes.OnlyErr, true, 0)]
    [InlineData(ShowGameInfoTypes.OnlyBox, false, 1)]
    [InlineData(ShowGameInfoTypes.HintAndBox, true, 1)]
    [InlineData(null, true, 1)]
    public void Client_message_goes_to_hint_or_chat_by_its_type(ShowGameInfoTypes? messageType, bool isHint, int chatLines)
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        // The log may already contain lines, so only the difference counts. The hints are cleared
        // instead, which makes a count of 1 mean this message.
        var before = ChatLog.Count;
        Super.goodsHintDict.Clear();
        // A null type stands for the other route, a system broadcast. It expects the same as
        // HintAndBox: one hint and one line in the chat.
        if (messageType is { } type) GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, type, "a bell rings");
        else ISystemBroadCast.instance.AddMsgInof(MsgWithGoodsType.JingJiChangConWin, "Bert:5");
        Assert.Equal((isHint, chatLines), (Super.goodsHintDict.Count == 1, ChatLog.Count - before));
    }

    [Fact]
    public void GM_console_sends_commands_and_shows_their_results()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        var role = Global.Data.roleData!;
        Press(bot, Key.F2);
        Assert.True(UIManager.Instance.TryGetUI<GmConsolePart>(out var window));
        bot.PlayUntil(() => GetRows(window!.KnownCommands).Contains(("addmoney", "Hero · Gold Coins")), "the list of commands");
        // Parameter names must be readable words. "Gold Coins" passes and "GOLD" would fail, while
        // a single letter such as "X" is allowed.
        Assert.DoesNotContain(GetRows(window!.KnownCommands), static row => row.Item2.Split(" · ")
            .Any(static parameter => parameter.Length > 1 && parameter == parameter.ToUpperInvariant()));
        window!.KnownCommands.Host.GetComponentsInChildren<GmCommandRow>()
            .First(static row => row.CommandText.text == "addmoney").Button.Press();
        // A click on a known command fills in the hero's name and ends with a space, so that the
        // amount can be typed directly behind it.
        Assert.Equal($"-addmoney {role.RoleName} ", window.Input.Text);

        var coins = role.Money1;
        window.Input.Insert("70");
        window.Input.Submit();
        // SequenceEqual also demands that this is the only row, so a command that was sent or
        // listed twice fails here.
        bot.PlayUntil(() => GetRows(window.SentCommands).SequenceEqual([($"-addmoney {role.RoleName} 70", "Done")]), "the answer");
        Assert.Equal(coins + 70, role.Money1);
        // A click on a sent command runs it again without Submit, so the hero gains 70 twice, 140
        // in all.
        window.SentCommands.Host.GetComponentInChildren<GmCommandRow>()!.Button.Press();
        bot.PlayUntil(() => role.Money1 == coins + 140, "the same amount again");
        window.Input.Text = "additem nobody 1001 1";
        window.Input.Submit();
        // The newest command is at index 0, above the earlier ones.
        bot.PlayUntil(() => GetRows(window.SentCommands)[0] == ("-additem nobody 1001 1", "Wrong: Hero"), "the error message");

        Press(bot, Key.F2);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.GMCommand));

        // F4 takes the hero to the end of his route at once.
        (Global.Data.AutoRoadItemsList,
            Global.Data.CurrentAutoRoadIndex) = ([new RoadItem { MapID = role.MapCode, ToPos = new Point(2650, 3350) }], 0);
        // The route has a single point on the hero's present map, so its end is known exactly.
        Press(bot, Key.F4);
        bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.Coordinate is { X: 2650, Y: 3350 }, "the end of the route");
        Assert.Empty(bot.Problems);
    }

    [Fact]
    public void GM_tools_disappear_with_the_permission_or_the_map()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponent<UIPanel>()!;
        // The switch for the markers is static. The finally block turns it off even after a failed
        // assertion, or later tests would run with markers.
        try
        {
            TestGUIData.ShowZuDang = true;
            ShowTools();
            bot.TeleportTo(2);
            Assert.True(IsGone<Matrix.GameHierarchy>());
            ShowTools();
            // Only the client's copy of the permission is changed. A single frame must be enough
            // to remove the tools.
            Global.Data.roleData!.GMAuth = 0;
            bot.Step();
            Assert.True(IsGone<Matrix.GameHierarchy>());
            Assert.Empty(TestGUIData.ZuDangPoints);
            Assert.Empty(bot.Problems);
        }
        finally
        {
            TestGUIData.ShowZuDang = false;
        }

        // Called twice, because the teleport removes the tools and the second check needs them
        // again. The low alpha proves that the home window was really hidden, so that IsGone has
        // something to see restored.
        void ShowTools()
        {
            GmTools.GetOrCreate<Matrix.GameHierarchy>("tree");
            HideInfoManager.Instance.ShowUI_Proxy();
            bot.PlayUntil(static () => TestGUIData.ZuDangPoints.Count > 0, "the markers");
            Assert.True(home.alpha < 0.5f);
        }

        // Inactive objects count too, so a tool that is merely hidden is not gone. The home window
        // must be fully opaque again.
        bool IsGone<T>() where T : class => World.FindAll<T>(includeInactive: true).Count == 0 && home.alpha == 1;
    }

    /// <summary>Game masters hide names for screenshots. A nameplate that appears later, for example after a hit, must be hidden
    /// too.</summary>
    [Fact]
    public void Hidden_nameplates_stay_hidden_when_new_ones_appear()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        bot.TeleportTo(2);
        // ShowHUD is a toggle: this call hides the nameplates and the one below shows them again.
        HideInfoManager.Instance.ShowHUD();
        var enemies = ObjectsManager.SpriteList.Values
            .Where(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.Normal }).ToList();
        // Half of the life is taken after the names were hidden, so that new nameplates appear in
        // the hidden state.
        foreach (var enemy in enemies) enemy.VLife = enemy.VLifeMax / 2;
        for (var i = 0; i < 3; i++) bot.Step();
        // Without at least one nameplate, the next check would pass on an empty list.
        Assert.Contains(enemies, static enemy => Nameplates.Instance!.Find(enemy) != null);
        Assert.DoesNotContain(Nameplates.Instance!.Shown, static plate => plate.Owner is GSprite && !plate.lookAtCamera!.IsHidden);
        HideInfoManager.Instance.ShowHUD();
        Assert.DoesNotContain(Nameplates.Instance.Shown, static plate => plate.Owner is GSprite && plate.lookAtCamera!.IsHidden);
        Assert.Empty(bot.Problems);
    }

    [Fact]
    public void Test_characters_can_be_removed_after_reopening_the_tool()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        Click("5", static tool => tool.buttonAddCharacter);
        // A copy, so that the IDs are still known after the tool has removed its characters.
        var heroes = QualityControlGUI.characterIDs.ToList();
        bot.PlayUntil(() => heroes.TrueForAll(static id => ObjectsManager.FindSprite(id) != null), "the heroes");
        Assert.All(heroes, static id => Assert.NotEmpty(Global.Data.OtherRoles[id].GoodsDataList!));
        Click("5", static tool => tool.buttonRemoveCharacter);
        Assert.Equal((5, 0), (heroes.Count, heroes.Count(static id => ObjectsManager.FindSprite(id) != null)));
        Assert.Empty(bot.Problems);

        // Opens the tool, clicks and closes it again. Adding and removing thus happen in two
        // separate openings, and the removal works only if the IDs survive the closing.
        void Click(string count, Func<QualityControlGUI, SceneObject> button)
        {
            GmToolWindow.Toggle(nameof(QualityControlGUI));
            var tool = World.FindAll<QualityControlGUI>(includeInactive: true)[0];
            tool.characterCount.value = count;
            button(tool).GetComponent<GButton>()!.OnClick!(button(tool));
            GmToolWindow.Toggle(nameof(QualityControlGUI));
            bot.Step();
        }
    }

    [Fact]
    public void Debug_settings_list_log_messages_and_system_data()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        SettingsStore.SetInt("RemberLog", 1);
        UIManager.Instance.OpenUIByAction<AndroidMobileSettingPart>((int)UIDefine.AndroidMobileSetting,
            static panel => panel?.InitDebugHandler());
        AndroidMobileSettingPart? panel = null;
        bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel), "the tool");
        // Logged after the tool is open, so the list must also take in new messages.
        OBDebug.Log("a bell rings");
        bot.PlayUntil(() => Lists("a bell rings"), "the message");
        panel!.btnGrid[7].Press();
        bot.PlayUntil(() => Lists("systemMemorySize="), "the system information");
        Assert.Empty(bot.Problems);

        bool Lists(string text) => panel!.Host.GetComponentsInChildren<LogCell>()
            .Any(cell => cell.LblLog.text.Contains(text, StringComparison.Ordinal));
    }

    [Fact]
    public void GM_console_stays_closed_without_permission()
    {
        using var bot = new StoryBot(0);
        Press(bot, Key.F2);
        // Tries the direct way in addition to the key, since a check on the key alone would still
        // let other callers open the console.
        UIManager.Instance.OpenUI(UIDefine.GMCommand);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.GMCommand));
        Assert.Empty(bot.Problems);
    }

    private static List<(string, string)> GetRows(Component list) =>
        list.Host.GetComponentsInChildren<GmCommandRow>().Select(static row => (row.CommandText.text, row.ResultText.text)).ToList();

    /// <summary>
    /// The key is held for one frame and then released, because a press and release within one
    /// frame is a different case.
    /// </summary>
    private static void Press(StoryBot bot, Key key)
    {
        Input.FeedKey(key, true);
        bot.Step();
        Input.FeedKey(key, false);
        // These keys are ignored for a moment after each press.
        for (var i = 0; i < 6; i++) bot.Step();
    }
}
