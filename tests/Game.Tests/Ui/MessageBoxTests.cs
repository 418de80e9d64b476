using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whatever the player does with a message box, the opener hears of it once.</summary>
public sealed class MessageBoxTests : PanelStage
{
    private readonly List<string> _answers = [];

    public MessageBoxTests()
    {
        foreach (var folder in Content("ui").GroupBy(static file => Path.GetDirectoryName(file.Path)!))
            Pack($"UI/uiresources/prefabs/ui/{folder.Key.ToLowerInvariant()}.awb",
                folder.Select(static file => ("Assets/UIResources/Prefabs/UI/" + file.Path, file.Text)));
        UIAssetManifest.LocalInstance.ParseMainConfig("""
            <Config><UIAssetBundleTotalCount Count="2"/>
            <UIAssetBundleItem Name="uiresources/prefabs/ui/messagebox.awb" IsLocal="True" DepNum="1" DepIndex="1"/>
            <UIAssetBundleItem Name="uiresources/prefabs/ui/controls.awb" IsLocal="True" DepNum="0"/></Config>
            """);
    }

    private static MyMessageBoxPart Box => (MyMessageBoxPart)Manager.AllPanels[^1];

    private void Ask(int type, params string[] texts)
    {
        Action<int, int> answer = (result, state) => _answers.Add($"{result}:{state}");
        Manager.OpenUI(UIDefine.eMessageBox, [type, "title", "text", answer, .. texts]);
        Step(30);
    }

    [Theory]
    [InlineData(1, "ok", "0:-1")]
    [InlineData(1, "ok ok cancel close", "0:-1")]
    [InlineData(1, "cancel", "1:-1")]
    [InlineData(1, "close", "2:-1")]
    [InlineData(1, "beside", "2:-1")]
    [InlineData(1, "Enter", "0:-1")]
    [InlineData(1, "Escape Enter", "2:-1")]
    [InlineData(3, "second ok", "0:2")]
    [InlineData(3, "first ok", "0:-1")]
    public void One_answer_comes(int type, string clicks, string answer)
    {
        Ask(type);
        var box = Box;
        foreach (var click in clicks.Split(' '))
            if (click == "beside")
                Click(-400, 250);
            else if (Enum.TryParse<Key>(click, out var key))
                Keys(key);
            else
                Click(click switch
                {
                    "ok" => box.OkBtn,
                    "cancel" => box.CancelBtn,
                    "close" => box.CloseBtn,
                    "first" => box.ManyCheckBox_1,
                    _ => box.ManyCheckBox_2,
                });
        Step(30);
        Assert.Equal((answer, ""), (string.Join(' ', _answers), Open));
    }

    [Fact]
    public void A_question_that_comes_up_while_somebody_types_is_not_answered_by_what_he_types()
    {
        var line = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
        line.isSelected = true;
        Step();
        Action<int, int> answer = (result, state) => _answers.Add($"{result}:{state}");
        Manager.OpenUI(UIDefine.eMessageBox, 1, "title", "text", answer);
        Step(5);
        Input.FeedText("hello");
        Keys(Key.Enter);
        Step(55);
        // He writes his sentence to its end.
        Input.FeedText("you");
        Step(30);
        Keys(Key.Enter);
        Step();
        Assert.Equal(("", "", null), (string.Join(' ', _answers), line.value, UITextInput.selection));
        Step(60);
        Keys(Key.Enter);
        Step(30);
        Assert.Equal(("0:-1", line), (string.Join(' ', _answers), UITextInput.selection));
    }

    /// <summary>The numbers say in which order they go: what was asked last lies before the other.</summary>
    [Theory]
    [InlineData("2 1")]
    [InlineData("1 2")]
    [InlineData("12")]
    public void Whichever_of_two_questions_goes_first_the_line_has_its_keys_again_after_both(string order)
    {
        var line = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
        line.isSelected = true;
        Step();
        Ask(1);
        Ask(1);
        var asked = Manager.AllPanels.ToArray();
        foreach (var turn in order.Split(' '))
        {
            Assert.Null(UITextInput.selection);
            foreach (var number in turn) Manager.CloseUIByObj(asked[number - '1'].GetObj());
            Step(30);
        }
        Assert.Equal(("", line), (Open, UITextInput.selection));
    }

    [Theory]
    [InlineData(Key.None, true)]
    [InlineData(Key.X, false)] // he has gone on to something else
    public void A_window_that_a_click_has_opened_gives_the_keys_back(Key before, bool comesBack)
    {
        Ask(1);
        var line = new SceneObject("line", Box.Host).AddComponent<UITextInput>();
        line.isSelected = true;
        Step();
        // The click itself takes them from the line.
        Click(0, 60);
        Assert.Null(UITextInput.selection);
        if (before != Key.None) Keys(before);
        Ask(1);
        Keys(Key.Escape);
        Step(30);
        Assert.Equal(("2:-1", comesBack), (string.Join(' ', _answers), UITextInput.selection == line));
    }

    [Fact]
    public void Enter_pressed_again_and_again_answers_one_question()
    {
        Ask(1);
        Ask(1);
        Step(60);
        foreach (var (later, answers) in new[] { (15, "0:-1"), (15, "0:-1"), (30, "0:-1"), (30, "0:-1 0:-1") })
        {
            Keys(Key.Enter);
            Step(later);
            Assert.Equal(answers, string.Join(' ', _answers));
        }
    }

    [Fact]
    public void One_press_leaves_a_line_or_closes_its_window()
    {
        Ask(1);
        var line = new SceneObject("line", Box.Host).AddComponent<UITextInput>();
        line.isSelected = true;
        Step();
        Keys(Key.Escape);
        Step(30);
        Assert.Equal((null, "MessageBox"), (UITextInput.selection, Open));
        Keys(Key.Escape);
        Step(30);
        Assert.Equal(("2:-1", ""), (string.Join(' ', _answers), Open));
    }

    /// <summary>Of what somebody writes it says nothing, not even how much.</summary>
    [Fact]
    public void The_log_says_who_has_taken_a_press()
    {
        var log = OBDebug.EngineLog;
        var said = new List<string>();
        try
        {
            Point(400, 250);
            var line = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
            line.isSelected = true;
            Manager.WorldKeyHandler = static _ => { };
            OBDebug.EngineLog = (message, _, _) => said.Add(message[(message.IndexOf('：') + 1)..]);
            OBDebug.IsOpenDebug = true;
            Input.FeedText("secret");
            Keys(Key.Enter);
            line.isSelected = false;
            Ask(1);
            Step(60);
            said.RemoveAll(static text => !text.Contains(": ") || text.StartsWith("Assets"));
            Keys(Key.Enter);
            Step(30);
            Keys(Key.Enter);
            Click(400, 250);
            Assert.Equal(["Enter: UITextInput", "Enter: MyMessageBoxPart", "Enter: still MyMessageBoxPart", "click: still BackGround"],
                said);
        }
        finally
        {
            (OBDebug.EngineLog, Manager.WorldKeyHandler) = (log, null);
        }
    }

    [Fact]
    public void A_box_that_cannot_open_is_answered_all_the_same()
    {
        Manager.Setting.Add((int)UIDefine.eMessageBox, new UIData("Nowhere", "Nothing"));
        UIMessageBoxMgr.ShowMessageBox(1, "title", "text", (result, state) => _answers.Add($"{result}:{state}"));
        Step(3);
        Assert.Equal("2:-1", string.Join(' ', _answers));
    }

    [Fact]
    public void A_countdown_ends_as_cancelled()
    {
        Ask(11, "3", "No", "Yes");
        Assert.Equal("No[FF882D](2)[-]", Box.CancelBtn.Text);
        Step(200);
        Assert.Equal(("1:-1", ""), (string.Join(' ', _answers), Open));
    }

    [Fact]
    public void A_countdown_also_ends_behind_a_panel_that_fills_the_screen()
    {
        Ask(11, "3");
        Add(First, UIData.UI_MASK_FULLSCREEN);
        Manager.OpenUI(First);
        Step(200);
        Assert.Equal(("1:-1", "BackPack"), (string.Join(' ', _answers), Open));
    }

    [Fact]
    public void Two_boxes_stand_over_each_other_and_answer_for_themselves()
    {
        Ask(1);
        Ask(1);
        Assert.Equal(2, Manager.AllPanels.Count);
        UIManager.Close(UIDefine.eMessageBox);
        Step(2);
        Assert.Equal(["1:-1", "1:-1"], _answers);
    }

    /// <summary>It still shrinks when a new land, or the way back to the login, closes all there is.</summary>
    [Fact]
    public void An_answer_counts_though_the_box_is_closed_before_it_is_gone()
    {
        Ask(1);
        Click(Box.OkBtn);
        Step(2);
        Manager.DestroyAll();
        Step(2);
        Assert.Equal("0:-1", string.Join(' ', _answers));
    }

    /// <summary>Without the question nothing costs diamonds unasked, and with a full bag he goes on.</summary>
    [Theory]
    [InlineData(MessBoxIsHintTypes.ShowDiamondCostHint, "cancel", false)]
    [InlineData(MessBoxIsHintTypes.ShowDiamondCostHint, "ok", true)]
    [InlineData(MessBoxIsHintTypes.CheckBagFullOnChangeMap, "cancel", true)]
    [InlineData(MessBoxIsHintTypes.CheckBagFullOnChangeMap, "close", false)]
    public void A_reminder_stays_away_only_after_an_answer_that_holds_without_it(MessBoxIsHintTypes reminder, string button, bool stays)
    {
        Assert.False(Super.MessageBoxIsHint(reminder));
        Ask(2);
        // Something else asks whether it may remind him.
        Assert.False(Super.MessageBoxIsHint(MessBoxIsHintTypes.DownloadBy4G));
        var box = Box;
        box.CheckBox.Check = true;
        Click(button switch { "ok" => box.OkBtn, "cancel" => box.CancelBtn, _ => box.CloseBtn });
        Step(30);
        Assert.Equal(stays, Super.MessageBoxIsHint(reminder));
        Super.messageBoxIsHint[(int)reminder] = false;
    }

    /// <summary>The first box went when the second one came, and answered for it.</summary>
    [Fact]
    public void Who_is_asked_anew_about_his_full_bag_has_not_answered_yet()
    {
        const int cave = 77;
        ConfigSettings.GetSettingsMapVODict()[cave] = new SettingMapVO { Code = cave, CheckBagFull = 1000 };
        for (var i = 0; i < 2; i++)
        {
            Assert.True(Super.ShowBagFullTip(cave, button => _answers.Add($"{button}")));
            Step(30);
        }
        Assert.Equal((TravelPause.PlayerAnswer, ""), (Global.Data.AutoTravel.Pause, string.Join(' ', _answers)));
        Click(Box.CancelBtn);
        Step(30);
        Assert.Equal((TravelPause.None, "1"), (Global.Data.AutoTravel.Pause, string.Join(' ', _answers)));
        ConfigSettings.GetSettingsMapVODict().Remove(cave);
    }

    [Fact]
    public void A_question_may_follow_from_an_answer()
    {
        UIMessageBoxMgr.ShowMessageBox(1, "title", "text", (first, _) =>
        {
            _answers.Add("first " + first);
            UIMessageBoxMgr.ShowMessageBox(1, "title", "really?", (second, _) => _answers.Add("second " + second));
        });
        Step(30);
        Click(Box.OkBtn);
        Step(30);
        Assert.Equal(("first 0", "MessageBox"), (string.Join(' ', _answers), Open));
        Click(Box.OkBtn);
        Step(30);
        Assert.Equal(("first 0 second 0", ""), (string.Join(' ', _answers), Open));
    }
}
