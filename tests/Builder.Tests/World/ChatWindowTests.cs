/*
 * Feeds text, keys and clicks to the chat and checks who receives them: the input field, the hero
 * or a window behind. UITextInput.selection is the measure of focus, null meaning that keys go to
 * the game. Several tests do this while a map is loading, which StartMapChange arranges. The
 * remaining ones fill the large chat window and read its rows back by their position on the
 * screen, to see what scrolling, locking and page changes do to the view.
 */
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Skills;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Chat input and chat window.</summary>
public sealed class ChatWindowTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>Keys pressed afterwards control the hero, also after a panel has opened and closed or the map has changed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Click_beside_the_chat_ends_typing(bool isLarge)
    {
        LogIn("bert");
        // Both ways of typing are covered: with the chat window open and without it.
        if (isLarge) UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        Step(2);
        ChatInput.FocusAndInsert("hello");
        Assert.NotNull(UITextInput.selection);
        Step();
        Input.FeedPointer(new(1000, 250));
        // Press and release get a frame each, so the client sees a complete click.
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step();
        }
        // Opening and closing another panel could hand the focus back to the chat. The map change
        // below is the second such occasion.
        UIManager.Instance.OpenUI(UIDefine.Die);
        Wait<RevivePart>();
        UIManager.Close(UIDefine.Die);
        Step(2);
        Assert.Null(UITextInput.selection);
        SendGmCommand("moveto 2 3050 3050");
        Until(static () => Global.Data.GameScene!.MapCode == 2 && StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
    }

    [Fact]
    public void Text_typed_during_a_map_change_stays_complete()
    {
        const string Message = "wait for me at the old lamp beside the gate I come as soon as it lets me through";
        LogIn("bert");
        ChatInput.FocusAndInsert("");
        SendGmCommand("moveto 2 3050 3050");
        var typedCount = 0;
        var typedWhileLoading = 0;
        // The condition does the typing as well, one character per check. The message has 80
        // characters: the first 40 go in whatever the client is doing, the other 40 only after the
        // arrival, so the text spans the change.
        Until(() =>
        {
            var isThere = Global.Data.GameScene!.MapCode == 2 && StoryBot.IsInWorld;
            if (typedCount < Message.Length && (isThere || typedCount < Message.Length / 2))
            {
                Input.FeedText(Message[typedCount++].ToString());
                if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap)) typedWhileLoading++;
            }
            return isThere && typedCount == Message.Length;
        });
        Step(2);
        // Without this the test could pass although no character met the loading screen.
        Assert.True(typedWhileLoading > 0);
        Assert.Equal(Message, UITextInput.selection?.value);
    }

    [Fact]
    public void Message_begun_on_the_loading_screen_does_not_control_the_hero()
    {
        LogIn("bert");
        // A finished message does not keep the focus.
        StartMapChange(2);
        // StartMapChange has returned with the loading screen open, so this Enter begins a message
        // there and the second one finishes it.
        Press(Key.Enter);
        Input.FeedText("/bow");
        Press(Key.Enter);
        // Typed after the message was finished. It must neither begin a new text nor open the
        // backpack after the arrival.
        Press(Key.B);
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        StartMapChange(1);
        Press(Key.Enter);
        Input.FeedText("I am herr");
        Press(Key.Backspace);
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Equal("I am her", UITextInput.selection?.value);
        // Ends typing, so that the next case starts without focus.
        Press(Key.Escape);
        // Enter and movement keys before the map appears: an impatient player, no message.
        StartMapChange(2);
        Press(Key.Enter);
        Input.FeedKey(Key.W, true);
        Input.FeedText("w");
        // A held key sends repeats, each with its own text. Both letters must count as movement,
        // so no input field may be open after the arrival.
        Input.FeedKey(Key.W, true, repeated: true);
        Input.FeedText("w");
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Input.FeedKey(Key.W, false);
        StartMapChange(1);
        Press(Key.Enter);
        // The same impatience with three separate taps instead of one held key.
        for (var i = 0; i < 3; i++)
        {
            Input.FeedKey(Key.W, true);
            Input.FeedText("w");
            Input.FeedKey(Key.W, false);
        }
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
    }

    /// <summary>Regression: an Enter that began a chat message on the loading screen confirmed the question behind it.</summary>
    [Fact]
    public void Enter_on_the_loading_screen_does_not_answer_the_question_behind_it()
    {
        LogIn("bert");
        StartMapChange(2);
        // Stays null until the callback of the question has run, so it tells "not answered" from
        // every button.
        int? answer = null;
        UIMessageBoxMgr.ShowMessageBox(1, "", "Leave?", (button, _) => answer = button);
        // Longer than a new question ignores keys.
        GameLoop.Step(InputGrace.SurpriseTime * 1.2);
        Press(Key.Enter);
        Input.FeedText("hello");
        Until(static () => StoryBot.IsInWorld);
        Step(65);
        Assert.Null(answer);
        // Now the same key must confirm the question. This shows that it was still open and able
        // to take Enter, and that null above was no accident.
        Press(Key.Enter);
        Until(() => answer == MyMessageBoxPart.Ok);
    }

    [Fact]
    public void Locked_or_scrolled_back_chat_does_not_move_with_new_messages()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        var messageCount = 0;
        AddMessages(50);
        // The "<" begins the markup behind the text, so a longer number such as 490 would not
        // match.
        WaitForLastLine("line 49<");
        ToggleLock();
        // The emoji page pushes the messages up and lets them down again.
        var lines = GetLines();
        // The page takes room from the view, so fewer rows are shown, but the newest stays at the
        // bottom. The second press must bring back exactly the same rows and leave the bar at its
        // end.
        chat.EmojiBtn.Press();
        Step(2);
        Assert.Equal(lines[^1], GetLines()[^1]);
        chat.EmojiBtn.Press();
        Step(2);
        Assert.Equal(lines, GetLines());
        Assert.Equal(1, chat.View.Scroll.verticalScrollBar!.value);
        AddMessages(5);
        // While locked, the top row stays where it is. The new messages lie below the view, which
        // is why the bar is no longer at its end.
        Assert.Equal(lines[0], GetLines()[0]);
        Assert.InRange(chat.View.Scroll.verticalScrollBar.value, 0.5, 0.95);
        Scroll(isBack: true);
        lines = GetLines();
        Assert.True(lines.Count > 5);
        AddMessages(95);
        Assert.Equal(lines, GetLines());
        // Unlocking alone must bring the view to the newest message.
        ToggleLock();
        WaitForLastLine("line 149<");
        // From here the chat is not locked: having scrolled back is enough to hold the view still.
        Scroll(isBack: true);
        lines = GetLines();
        AddMessages(10);
        Assert.Equal(lines, GetLines());
        Scroll(isBack: false);
        AddMessages(1);
        WaitForLastLine("line 160<");
        Scroll(isBack: true);
        chat.Input.Text = "my own words";
        // An own message brings the view to the end even though the player had scrolled back.
        chat.Input.Submit();
        WaitForLastLine("my own words");
        ToggleLock();
        // After a change of the tab the view begins at the newest message.
        chat.GetComponentInChildren<ChatTabs>()!.Tabs[^1].Button.Press();
        Step(120);
        WaitForLastLine("line 160<");

        // The window adds only as many lines per frame as the machine can draw.
        void WaitForLastLine(string text) => Until(() => GetLines()[^1].Contains(text, StringComparison.Ordinal));

        void Scroll(bool isBack)
        {
            // 5000 is farther than the content reaches, and RestrictWithinBounds pulls the view
            // back to the first or last row.
            chat.View.Scroll.MoveRelative(new(0, isBack ? -5000 : 5000, 0));
            chat.View.Scroll.RestrictWithinBounds(instant: true);
            Step(2);
        }

        void ToggleLock() => UIEventListener.Get(chat.Lock.LockBak.Host).onClick!(chat.Lock.LockBak.Host);

        void AddMessages(int count)
        {
            for (var end = messageCount + count; messageCount < end; messageCount++)
            {
                // The text is made later by the lambda. It needs its own copy, because
                // messageCount goes on counting and all lines would show its later value.
                var number = messageCount;
                ChatLog.AddSystemMessage(() => $"line {number}");
            }
            Step(60);
        }

        // Sorted from top to bottom by position, not by creation, so [0] is the highest row and
        // [^1] the lowest.
        List<string> GetLines() => [.. chat.View.Host.GetComponentsInChildren<RichTextHost>()
            .OrderByDescending(static line => line.Transform.LocalPosition.Y)
            .Select(static line => line.html!)];
    }

    [Fact]
    public void Chat_window_shows_whole_rows_only()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        AssertWholeRows();
        chat.EmojiBtn.Press();
        AssertWholeRows();
        chat.EmojiBtn.Press();
        AssertWholeRows();

        // W is the height of the clip region. A remainder would mean that a row is cut off at the
        // edge.
        void AssertWholeRows() => Assert.Equal(0, chat.View.Scroll.panel!.baseClipRegion.W % chat.View.RowHeight);
    }

    /// <summary>The last of many players can be reached, and the buttons below the page are not covered.</summary>
    [Fact]
    public void Long_player_list_scrolls_inside_its_page()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        // With 15 friends the last has index 14, which is the one looked for after scrolling.
        Global.Data.FriendDataList = [.. Enumerable.Range(1, 15)
            .Select(static number => new FriendData { OtherRoleName = $"Friend {number}" })];
        Step(30);
        chat.PlayersBtn.Press();
        Step(5);
        // The topmost object at the button's place must be the button itself; a list reaching over
        // the page would be found instead.
        Assert.Same(chat.PlayersBtn.Host, ObjectAt(chat.PlayersBtn));
        var names = chat.Players.Host.GetComponentsInChildren<FunctionItem>();
        Assert.Same(names[0].Host, ObjectAt(names[0]));
        chat.PlayersScroll.MoveRelative(new(0, 5000, 0));
        chat.PlayersScroll.RestrictWithinBounds(instant: true);
        Step();
        Assert.Same(names[14].Host, ObjectAt(names[14]));

        // Asks the pointer code what lies at the centre of the component, as a real click would.
        // The var pattern only gives the position a name.
        static SceneObject? ObjectAt(Component component) =>
            Global.UICamera!.WorldToScreen(component.Transform.Position) is var at ? UIPointer.ObjectAt(new(at.X, at.Y)) : null;
    }

    private static void StartMapChange(int map)
    {
        // Returns while the loading screen is open, so that the caller's next keys fall on it. The
        // caller must wait for the arrival itself.
        SendGmCommand($"moveto {map} 3050 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
    }
}
