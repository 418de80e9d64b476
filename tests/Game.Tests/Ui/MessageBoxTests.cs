/*
 * Drives message boxes through simulated clicks, key presses and frame steps, then checks which
 * answers came back and which panels are still open. The constructor first packs the UI bundles
 * and loads a small manifest, because opening a box depends on both. Most tests open a box with
 * OpenBox, whose callback appends "result:state" to _answers, reach the newest panel through Box,
 * and step frames so that opening and closing can finish. xUnit builds a new instance for each
 * test case, so _answers starts empty, but the manager, settings and log hooks are static, and
 * several tests put back what they changed there.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>A message box reports exactly one answer, however it is closed.</summary>
public sealed class MessageBoxTests : PanelTestBase
{
    /// <summary>
    /// Kept as a list in order of arrival, so that a second answer from the same box shows up as an
    /// extra entry.
    /// </summary>
    private readonly List<string> _answers = [];

    public MessageBoxTests()
    {
        // Each directory becomes one bundle, so files under "MessageBox" end up in messagebox.awb.
        // The lower-cased directory names have to match the bundle names in the manifest below.
        foreach (var folder in Content("ui").GroupBy(static file => Path.GetDirectoryName(file.Path)!))
            Pack($"UI/uiresources/prefabs/ui/{folder.Key.ToLowerInvariant()}.awb",
                folder.Select(static file => ("Assets/UIResources/Prefabs/UI/" + file.Path, file.Text)));
        // DepIndex is a zero-based position in this list: messagebox.awb at 0 depends on
        // controls.awb at 1. Reordering the items would break that link.
        UIAssetManifest.LocalInstance.ParseMainConfig("""
            <Config><UIAssetBundleTotalCount Count="2"/>
            <UIAssetBundleItem Name="uiresources/prefabs/ui/messagebox.awb" IsLocal="True" DepNum="1" DepIndex="1"/>
            <UIAssetBundleItem Name="uiresources/prefabs/ui/controls.awb" IsLocal="True" DepNum="0"/></Config>
            """);
    }

    /// <summary>
    /// Looked up anew on each use, so after another box opens it means the newer one. It throws if
    /// no panel is open or the last one is not a message box.
    /// </summary>
    private static MyMessageBoxPart Box => (MyMessageBoxPart)Manager.AllPanels[^1];

    private void OpenBox(int type, params string[] texts)
    {
        // The delegate needs its own typed variable, since a lambda with untyped parameters has no
        // type inside a list of mixed arguments.
        Action<int, int> answer = (result, state) => _answers.Add($"{result}:{state}");
        // The arguments are positional: type, title, text, callback, then the extra texts, such as
        // the countdown and button captions for type 11.
        Manager.OpenUI(UIDefine.eMessageBox, [type, "title", "text", answer, .. texts]);
        Step(30);
    }

    /// <summary>
    /// Result 0 is OK or Enter, 1 is Cancel, and 2 is the close button, Escape or a click outside.
    /// The state is -1 unless type 3 has its second check box chosen, which gives 2. Rows with
    /// further input after the first answer expect that input to add nothing.
    /// </summary>
    [Theory]
    [InlineData(1, "ok", "0:-1")]
    [InlineData(1, "ok ok cancel close", "0:-1")]
    [InlineData(1, "cancel", "1:-1")]
    [InlineData(1, "close", "2:-1")]
    [InlineData(1, "outside", "2:-1")]
    [InlineData(1, "Enter", "0:-1")]
    [InlineData(1, "Escape Enter", "2:-1")]
    [InlineData(3, "second ok", "0:2")]
    [InlineData(3, "first ok", "0:-1")]
    public void Box_reports_one_answer(int type, string clicks, string answer)
    {
        OpenBox(type);
        var box = Box;
        // "outside" is tested first, then key names. TryParse is case-sensitive here, so "Enter"
        // becomes a key while the lower-case words fall through to the buttons. The loop does not
        // step frames itself, so later words reach a box that has not had its 30 frames to close.
        foreach (var click in clicks.Split(' '))
            if (click == "outside")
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
        Assert.Equal((answer, ""), (string.Join(' ', _answers), OpenPanels));
    }

    [Fact]
    public void Box_opened_while_typing_is_not_answered_by_the_typed_keys()
    {
        // The input has the focus before the box opens, which makes the box hold back its keys.
        // The second Enter comes at least 90 frames after opening and is still ignored, while the
        // last one, after some 60 frames without typing, answers. The wait therefore runs from the
        // latest typing and not from the opening.
        var input = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
        input.isSelected = true;
        Step();
        Action<int, int> answer = (result, state) => _answers.Add($"{result}:{state}");
        Manager.OpenUI(UIDefine.eMessageBox, 1, "title", "text", answer);
        Step(5);
        Input.FeedText("hello");
        Keys(Key.Enter);
        Step(55);
        // The player finishes the sentence.
        Input.FeedText("you");
        Step(30);
        Keys(Key.Enter);
        Step();
        Assert.Equal(("", "", null), (string.Join(' ', _answers), input.value, UITextInput.selection));
        Step(60);
        Keys(Key.Enter);
        Step(30);
        Assert.Equal(("0:-1", input), (string.Join(' ', _answers), UITextInput.selection));
    }

    /// <summary>The numbers say in which order the boxes close; "12" closes both in the same frame.</summary>
    [Theory]
    [InlineData("2 1")]
    [InlineData("1 2")]
    [InlineData("12")]
    public void Text_input_regains_focus_after_both_boxes_close(string order)
    {
        var input = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
        input.isSelected = true;
        Step();
        OpenBox(1);
        OpenBox(1);
        // A copy is needed because closing a box changes AllPanels. With "1 2", the second box
        // would otherwise no longer be at index 1.
        var boxes = Manager.AllPanels.ToArray();
        foreach (var closedTogether in order.Split(' '))
        {
            // Checked before each group closes, so for "2 1" it also proves that the focus stays
            // away while one box remains.
            Assert.Null(UITextInput.selection);
            foreach (var number in closedTogether) Manager.CloseUIByObj(boxes[number - '1'].GetObj());
            Step(30);
        }
        Assert.Equal(("", input), (OpenPanels, UITextInput.selection));
    }

    /// <summary>
    /// Key.None means that no key is pressed between the click and the second box.
    /// </summary>
    [Theory]
    [InlineData(Key.None, true)]
    [InlineData(Key.X, false)] // the player has done something else since
    public void Text_input_regains_focus_after_a_box_opened_by_a_click(Key keyBefore, bool isFocused)
    {
        OpenBox(1);
        var input = new SceneObject("line", Box.Host).AddComponent<UITextInput>();
        input.isSelected = true;
        Step();
        // The click itself takes the focus from the input.
        Click(0, 60);
        Assert.Null(UITextInput.selection);
        if (keyBefore != Key.None) Keys(keyBefore);
        OpenBox(1);
        Keys(Key.Escape);
        Step(30);
        // Only the second box is answered, by Escape. The first stays open, because it contains
        // the input whose focus is checked.
        Assert.Equal(("2:-1", isFocused), (string.Join(' ', _answers), UITextInput.selection == input));
    }

    [Fact]
    public void Repeated_Enter_answers_only_one_box()
    {
        OpenBox(1);
        OpenBox(1);
        Step(60);
        // Each frame count is the pause after that press. The third Enter comes 30 frames after
        // the first but only 15 after the second, and is ignored; the fourth follows a pause of 30
        // and answers the second box. Ignored presses thus extend the wait.
        foreach (var (frames, answers) in new[] { (15, "0:-1"), (15, "0:-1"), (30, "0:-1"), (30, "0:-1 0:-1") })
        {
            Keys(Key.Enter);
            Step(frames);
            Assert.Equal(answers, string.Join(' ', _answers));
        }
    }

    [Fact]
    public void Escape_leaves_the_text_input_before_it_closes_the_box()
    {
        OpenBox(1);
        var input = new SceneObject("line", Box.Host).AddComponent<UITextInput>();
        input.isSelected = true;
        Step();
        Keys(Key.Escape);
        Step(30);
        Assert.Equal((null, "MessageBox"), (UITextInput.selection, OpenPanels));
        Keys(Key.Escape);
        Step(30);
        Assert.Equal(("2:-1", ""), (string.Join(' ', _answers), OpenPanels));
    }

    /// <summary>Typed text is not logged, not even its length.</summary>
    [Fact]
    public void Log_names_the_control_that_handled_a_key_or_click()
    {
        // The hook is static, so the previous one is kept and put back in the finally block even
        // if an assertion throws.
        var log = OBDebug.EngineLog;
        var entries = new List<string>();
        try
        {
            Point(400, 250);
            var input = new SceneObject("line", Root.Host).AddComponent<UITextInput>();
            input.isSelected = true;
            Manager.WorldKeyHandler = static _ => { };
            // Keeps the text after the full-width colon. Without one, IndexOf gives -1 and the
            // slice starts at 0, which keeps the whole message.
            OBDebug.EngineLog = (message, _, _) => entries.Add(message[(message.IndexOf('：') + 1)..]);
            OBDebug.IsOpenDebug = true;
            Input.FeedText("secret");
            Keys(Key.Enter);
            input.isSelected = false;
            OpenBox(1);
            Step(60);
            // Only what was logged so far is filtered. Messages from the Enter and the click below
            // are compared as they come, so an extra one fails the test.
            entries.RemoveAll(static text => !text.Contains(": ") || text.StartsWith("Assets"));
            Keys(Key.Enter);
            Step(30);
            Keys(Key.Enter);
            Click(400, 250);
            Assert.Equal(["Enter: UITextInput", "Enter: MyMessageBoxPart", "Enter: still MyMessageBoxPart", "click: still BackGround"],
                entries);
        }
        finally
        {
            (OBDebug.EngineLog, Manager.WorldKeyHandler) = (log, null);
        }
    }

    [Fact]
    public void Box_that_cannot_open_reports_that_it_was_closed()
    {
        Manager.Setting.Add((int)UIDefine.eMessageBox, new UIData("MissingFolder", "MissingPanel"));
        // A caller waiting for an answer must get one even without a box, and it is the same
        // result 2 as for closing.
        UIMessageBoxMgr.ShowMessageBox(1, "title", "text", (result, state) => _answers.Add($"{result}:{state}"));
        Step(3);
        Assert.Equal("2:-1", string.Join(' ', _answers));
    }

    /// <summary>Regression: a text of more than ten lines was drawn at size 4, and cut.</summary>
    [Fact]
    public void Long_text_fills_its_area()
    {
        const int longTextType = 5;
        Manager.OpenUI(UIDefine.eMessageBox, longTextType, "title", string.Join('\n', Enumerable.Range(1, 12)), null);
        Step();
        // Twelve lines at size 4 would be only about 48 high. The range allows roughly 8 to 12 per
        // line.
        Assert.InRange(Box.HintText_Label.Label!.printedSize.Y, 100, 140);
    }

    [Fact]
    public void Countdown_ends_with_cancel()
    {
        OpenBox(11, "3", "No", "Yes");
        // The count started at 3 and has dropped to 2 during the 30 frames in OpenBox.
        Assert.Equal("No[FF882D](2)[-]", Box.CancelBtn.Text);
        Step(200);
        Assert.Equal(("1:-1", ""), (string.Join(' ', _answers), OpenPanels));
    }

    [Fact]
    public void Countdown_continues_behind_a_fullscreen_panel()
    {
        OpenBox(11, "3");
        Register(First, UIData.UI_MASK_FULLSCREEN);
        Manager.OpenUI(First);
        // If the covered box stopped counting, no answer would arrive in these frames.
        Step(200);
        Assert.Equal(("1:-1", "BackPack"), (string.Join(' ', _answers), OpenPanels));
    }

    [Fact]
    public void Two_boxes_report_their_own_answers()
    {
        OpenBox(1);
        OpenBox(1);
        Assert.Equal(2, Manager.AllPanels.Count);
        // One call by panel id closes both boxes, and each reports 1 (Cancel), not the 2 of its
        // close button.
        UIManager.Close(UIDefine.eMessageBox);
        Step(2);
        Assert.Equal(["1:-1", "1:-1"], _answers);
    }

    /// <summary>Changing the map or logging out closes all panels, also a box in its closing animation.</summary>
    [Fact]
    public void Answer_is_reported_once_if_all_panels_close_during_the_animation()
    {
        OpenBox(1);
        Click(Box.OkBtn);
        // Two frames are too few for the closing animation, so DestroyAll meets a box that has
        // already answered.
        Step(2);
        Manager.DestroyAll();
        Step(2);
        Assert.Equal("0:-1", string.Join(' ', _answers));
    }

    /// <summary>"Do not remind me" counts only with the answer that continues: OK when diamonds are spent, Cancel when the bag is
    /// full.</summary>
    [Theory]
    [InlineData(MessBoxIsHintTypes.ShowDiamondCostHint, "cancel", false)]
    [InlineData(MessBoxIsHintTypes.ShowDiamondCostHint, "ok", true)]
    [InlineData(MessBoxIsHintTypes.CheckBagFullOnChangeMap, "cancel", true)]
    [InlineData(MessBoxIsHintTypes.CheckBagFullOnChangeMap, "close", false)]
    public void Reminder_is_disabled_only_by_the_answer_that_continues(MessBoxIsHintTypes reminder, string button, bool isDisabled)
    {
        // This query also ties the reminder to the next box, as OpenBox(2) passes no reminder
        // itself. It has to come first.
        Assert.False(Super.MessageBoxIsHint(reminder));
        OpenBox(2);
        // A query for another reminder must not change which one the box belongs to.
        Assert.False(Super.MessageBoxIsHint(MessBoxIsHintTypes.DownloadBy4G));
        var box = Box;
        box.CheckBox.Check = true;
        Click(button switch { "ok" => box.OkBtn, "cancel" => box.CancelBtn, _ => box.CloseBtn });
        Step(30);
        Assert.Equal(isDisabled, Super.MessageBoxIsHint(reminder));
        // The array is static, and the next case begins by asserting that its reminder is not
        // disabled.
        Super.messageBoxIsHint[(int)reminder] = false;
    }

    /// <summary>The second box replaces the first one, whose automatic answer does not count.</summary>
    [Fact]
    public void Replaced_full_bag_box_does_not_answer()
    {
        const int map = 77;
        ConfigSettings.GetSettingsMapVODict()[map] = new SettingMapVO { Code = map, CheckBagFull = 1000 };
        // The second pass opens its box while the first still waits. Had the replaced one
        // answered, _answers would not be empty and the pause might be over.
        for (var i = 0; i < 2; i++)
        {
            Assert.True(Super.ShowBagFullTip(map, button => _answers.Add($"{button}")));
            Step(30);
        }
        Assert.Equal((TravelPause.PlayerAnswer, ""), (Global.Data.AutoTravel.Pause, string.Join(' ', _answers)));
        Click(Box.CancelBtn);
        Step(30);
        Assert.Equal((TravelPause.None, "1"), (Global.Data.AutoTravel.Pause, string.Join(' ', _answers)));
        ConfigSettings.GetSettingsMapVODict().Remove(map);
    }

    [Fact]
    public void Answer_handler_may_open_another_box()
    {
        UIMessageBoxMgr.ShowMessageBox(1, "title", "text", (first, _) =>
        {
            _answers.Add("first " + first);
            UIMessageBoxMgr.ShowMessageBox(1, "title", "really?", (second, _) => _answers.Add("second " + second));
        });
        Step(30);
        Click(Box.OkBtn);
        Step(30);
        Assert.Equal(("first 0", "MessageBox"), (string.Join(' ', _answers), OpenPanels));
        // Box now resolves to the box opened inside the handler, since the first has closed.
        Click(Box.OkBtn);
        Step(30);
        Assert.Equal(("first 0 second 0", ""), (string.Join(' ', _answers), OpenPanels));
    }
}
