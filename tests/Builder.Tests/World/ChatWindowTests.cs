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
        if (isLarge) UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        Step(2);
        ChatInput.FocusAndInsert("hello");
        Assert.NotNull(UITextInput.selection);
        Step();
        Input.FeedPointer(new(1000, 250));
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step();
        }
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
        const string Words = "wait for me at the old lamp beside the gate I come as soon as it lets me through";
        LogIn("bert");
        ChatInput.FocusAndInsert("");
        SendGmCommand("moveto 2 3050 3050");
        var written = 0;
        var unseen = 0;
        Until(() =>
        {
            var isThere = Global.Data.GameScene!.MapCode == 2 && StoryBot.IsInWorld;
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

    [Fact]
    public void Message_begun_on_the_loading_screen_does_not_control_the_hero()
    {
        LogIn("bert");
        // A finished message does not keep the focus.
        Travel(2);
        Press(Key.Enter);
        Input.FeedText("/bow");
        Press(Key.Enter);
        Press(Key.B);
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        Travel(1);
        Press(Key.Enter);
        Input.FeedText("I am herr");
        Press(Key.Backspace);
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Equal("I am her", UITextInput.selection?.value);
        Press(Key.Escape);
        // Enter and movement keys before the map appears: an impatient player, no message.
        Travel(2);
        Press(Key.Enter);
        Input.FeedKey(Key.W, true);
        Input.FeedText("w");
        Input.FeedKey(Key.W, true, repeated: true);
        Input.FeedText("w");
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);
        Input.FeedKey(Key.W, false);
        Travel(1);
        Press(Key.Enter);
        for (var i = 0; i < 3; i++)
        {
            Input.FeedKey(Key.W, true);
            Input.FeedText("w");
            Input.FeedKey(Key.W, false);
        }
        Until(static () => StoryBot.IsInWorld);
        Step(2);
        Assert.Null(UITextInput.selection);

        static void Travel(int map)
        {
            SendGmCommand($"moveto {map} 3050 3050");
            Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        }
    }

    [Fact]
    public void Locked_or_scrolled_back_chat_does_not_move_with_new_messages()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        var said = 0;
        Say(50);
        Lock();
        // The emoji page pushes the messages up and lets them down again.
        var read = Seen();
        chat.EmojiBtn.Press();
        Step(2);
        Assert.Equal(read[^1], Seen()[^1]);
        chat.EmojiBtn.Press();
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
        chat.Input.Text = "my own words";
        chat.Input.Submit();
        Until(() => Seen()[^1].Contains("my own words", StringComparison.Ordinal));
        Lock();
        // The messages of another channel are new to him, so the view begins at the newest.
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
                ChatLog.AddSystemMessage(() => $"line {number}");
            }
            Step(60);
        }

        List<string> Seen() => [.. chat.View.Host.GetComponentsInChildren<RichTextHost>()
            .OrderByDescending(static line => line.Transform.LocalPosition.Y)
            .Select(static line => line.html!)];
    }

    [Fact]
    public void Chat_window_shows_whole_rows_only()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        Whole();
        chat.EmojiBtn.Press();
        Whole();
        chat.EmojiBtn.Press();
        Whole();

        void Whole() => Assert.Equal(0, chat.View.Scroll.panel!.baseClipRegion.W % chat.View.RowHeight);
    }

    /// <summary>Also with many players the last one can be reached, and the buttons below stay free.</summary>
    [Fact]
    public void Long_player_list_scrolls_inside_its_page()
    {
        LogIn("anna");
        UIManager.Instance.RunForPlayer(static () => UIManager.Instance.OpenUI(UIDefine.eChatBox));
        var chat = Wait<ChatPart>();
        Global.Data.FriendDataList = [.. Enumerable.Range(1, 15)
            .Select(static number => new FriendData { OtherRoleName = $"Friend {number}" })];
        Step(30);
        chat.PlayersBtn.Press();
        Step(5);
        Assert.Same(chat.PlayersBtn.Host, Under(chat.PlayersBtn));
        var names = chat.Players.Host.GetComponentsInChildren<FunctionItem>();
        Assert.Same(names[0].Host, Under(names[0]));
        chat.PlayersScroll.MoveRelative(new(0, 5000, 0));
        chat.PlayersScroll.RestrictWithinBounds(instant: true);
        Step();
        Assert.Same(names[14].Host, Under(names[14]));

        static SceneObject? Under(Component thing) =>
            Global.UICamera!.WorldToScreen(thing.Transform.Position) is var at ? UIPointer.ObjectAt(new(at.X, at.Y)) : null;
    }
}
