using System.Numerics;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Other players, the chat and teams.</summary>
public sealed class SocialTests(GamePackage package) : TownTestBase(package)
{
    [Fact]
    public void Login_after_another_player_works_and_shows_recent_messages()
    {
        LogIn("anna");
        GameInstance.Game.SpriteSendChat((int)ChatTypeIndexes.World, "", "", "the boat leaves at ten", "", 0, 0);
        Until(static () => IsHeard("at ten"));
        Super.BackToLogin();
        LogIn("bert");
        // Players who log in later get the latest messages.
        Until(static () => IsHeard("at ten"));
        Press(Key.C);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
        Assert.False(HUDRootPanelMgr.Instance!.Host.ActiveSelf);
        Assert.Empty(_problems);
    }

    /// <summary>A text of a game master scrolls by once. A killed boss has a banner, which waits while a window is open, and less important
    /// texts wait for it.</summary>
    [Fact]
    public void Server_announcements_are_shown_one_at_a_time()
    {
        LogIn("bert");
        SendGmCommand("say The lamps burn");
        Until(static () => SystemBroadCast.instance?.tipsContent!.text == "The lamps burn");
        var hero = Global.Data.GameScene!.Leader!;
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_ROLEPARAMSCHANGE,
            new SVSocketConnectEventArgs { SVFields = [$"{hero.RoleID}", "30", "2"] });
        Until(() => ((HUDRoleInfo)Nameplates.Instance!.Find(hero)!).textTitle!.text == "Well-Listener");
        Until(static () => !BannerQueue.IsBusy);
        BannerQueue.ShowText(BannerQueue.Rank.Story, "lamps");
        Tell("Mira:0:1:120");
        Until(static () => BattleBroadCast.instance != null);
        Assert.Null(Words());
        Assert.Equal(["Mira", "The Thirst"], BattleBroadCast.instance!.Host.GetComponentsInChildren<UILabel>()
            .Select(static label => label.text).Take(2));
        Assert.All(BattleBroadCast.instance.Host.GetComponentsInChildren<ShowNetImage>(),
            static face => Assert.NotNull(face.Texture?.mainTexture));
        Until(static () => Words() == "lamps");
        Assert.Null(BattleBroadCast.instance);
        // The last text of the story is shown for longer.
        BannerQueue.ShowText(BannerQueue.Rank.StoryEnd, "home");
        Until(static () => Words() == "home");
        var later = GameTime.RealTime + 2;
        Until(() => GameTime.RealTime > later);
        Press(Key.C);
        Until(static () => Words() == null);
        Press(Key.C);
        Until(static () => Words() == "home");
        Press(Key.C);
        Tell("Mira:0:1:120");
        Step(5);
        Assert.Null(BattleBroadCast.instance);
        Assert.Empty(_problems);

        static string? Words() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<BannerQueue>()
            is { Content.Host.ActiveSelf: true } line ? line.Text.text : null;
    }

    /// <summary>Regression: the banner waited until the result of a dungeon covered it, and then overlapped the message about the
    /// quest.</summary>
    [Fact]
    public void Death_of_a_boss_shows_banner_quest_and_level_one_after_another()
    {
        LogIn("bert");
        Until(static () => !BannerQueue.IsBusy);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart) && BannerQueue.Alpha == 1);
        Super.HintMainText("Done");
        // The boss has given another level.
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        Tell("Mira:0:1:120");
        Until(static () => BattleBroadCast.instance != null);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart));
        var line = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>()
            .Single(static label => label.text == "Done").Transform;
        var place = line.Position;
        var banner = BattleBroadCast.instance!.Host.GetComponentInChildren<UISprite>()!;
        Step(5);
        Assert.Equal(place, line.Position);
        Assert.True(Math.Abs(banner.Transform.InverseTransformPoint(place).Y) > banner.height / 2,
            $"{banner.Transform.InverseTransformPoint(place)}");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart));
        Assert.Null(BattleBroadCast.instance);
        Until(static () => BannerQueue.Alpha == 1);
        Until(static () => BannerQueue.Alpha == 0);
        Assert.False(BannerQueue.IsBusy);
    }

    private static void Tell(string text) => NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NOTIFYMSGWITHGOODS,
        new SVSocketConnectEventArgs { objectData = new NotifyMsgWithGoodsData { type = (int)MsgWithGoodsType.KillKuaFuBoss,
            param1 = text } });

    /// <summary>Servers with companions and lasting decorations remove them in one message with other objects.</summary>
    [Fact]
    public void Objects_removed_by_the_server_disappear()
    {
        const int hero = 77, mark = 88, circle = 9300;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var at = Global.Data.GameScene!.Leader!.Coordinate;
        Global.Data.Heros[hero] = new HeroDataMini { RoleID = hero };
        scene.ServerNewDeco(new DecorationData
        {
            AutoID = mark,
            DecoID = circle,
            PosX = at.X,
            PosY = at.Y,
            MapCode = scene.MapCode,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60_000
        });
        Assert.Single(scene.Telegraphs.Circles);
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OBJECTS_LEAVE,
            new SVSocketConnectEventArgs { objectData = new SC_RemoveCreature { heroIds = [hero], decoIds = [mark] } });
        Assert.Empty(Global.Data.Heros);
        Assert.Empty(scene.Telegraphs.Circles);
    }

    /// <summary>Two clients on one server: this one and a simulated player.</summary>
    [Fact]
    public void Other_player_is_seen_moving_riding_and_changing_gear()
    {
        const int horse = 6002, wings = 6101, warCry = 104;
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.EnterWithNewRole("Bert").RoleID;
        GSprite? other = null;
        Until(() => (other = ObjectsManager.FindSprite(id))?.WeaponList is { Count: 1 });

        var place = other!.Coordinate;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData
        { roleID = id, mapCode = 1, action = 2, pathString = [place.X / 100, place.Y / 100, place.X / 100, place.Y / 100 + 4] }));
        Until(() => other.Action == GActions.Run);
        Until(() => other.cy / 100 == place.Y / 100 + 4 && other.Action == GActions.Stand);

        SendGmCommand("setlev Bert 15");
        Until(() => other.VLevel == 15);
        SendGmCommand("addmoney Bert 5000");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{id}:{warCry}");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ACTTION, DataHelper.ObjectToBytes(new SpriteActionData
        { roleID = id, mapCode = 1, action = (int)GActions.Magic, toX = place.X / 100, toY = place.Y / 100 + 4, magicCode = warCry,
            enemyID = -1, isAttack = 1 }));
        Until(() => Global.FindRoleDataByID(id)!.BufferDataList is { Count: > 0 });

        SendGmCommand($"additem Bert {wings} 1");
        var worn = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{worn.id}:0");
        Until(() => other!.Wings.Exists());
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{worn.id}");
        Until(() => !other!.Wings.Exists());

        // He mounts during an emote, and has his sword in his hand again afterwards.
        SendGmCommand($"additem Bert {horse} 1");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ACTTION,
            DataHelper.ObjectToBytes(new SpriteActionData { roleID = id, mapCode = 1, action = (int)GActions.Xingli, enemyID = -1 }));
        Until(() => other!.WeaponList is [{ ActiveSelf: false }]);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "1");
        Until(() => other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent!.Host.Name == "zuoqi"
            && other.WeaponList is [{ ActiveSelf: true }]);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "2");
        Until(() => !other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent == other.CurrTrans);

        // The player's own hero does the same with a key, and the other client is told.
        var hero = Global.Data.GameScene!.Leader!;
        SendGmCommand($"setlev {hero.VSName} 15");
        SendGmCommand($"additem {hero.VSName} {horse} 1");
        Until(static () => Global.Data.roleData!.GoodsDataList!.Exists(static item => item.GoodsID == horse));
        Press(Key.H);
        Until(() => hero.mHorseObject.Exists());
        Press(Key.H);
        Until(() => !hero.mHorseObject.Exists());
        bert.Dispose();
        Until(() => ObjectsManager.FindSprite(id) == null);
        Assert.Empty(Global.Data.OtherRoles);
        Assert.Empty(_problems);

        void SendGmCommand(string what) =>
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { roleID = id, textMsg = "-" + what }));
    }

    [Fact]
    public void Linked_item_opens_its_tooltip_for_the_other_player()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var role = bert.EnterWithNewRole("Bert");
        var sword = role.GoodsDataList!.Find(static item => item.Using > 0)!;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData
        { index = 2, textMsg = $"<b>look</b> ｛{sword.GoodsID}_{sword.Id}_-1000｝{{FF0000}}【Excalibur】{{-}}｛-｝" }));
        var name = $"[{Global.GetGoodsNameByGoodsData(sword, false)}]";
        UILabel? link = null;
        Until(() => (link = Labels().FirstOrDefault(label => label.text == name)) != null);
        Assert.Contains(Labels(), static label => label.text.Contains("<b>look</b>"));
        // A tap on a touchpad can begin and end in one frame.
        var linkPixel = Global.UICamera!.WorldToScreen(link!.Transform.TransformPoint(link.GetComponent<BoxCollider>()!.Center));
        Input.FeedPointer(new Vector2(linkPixel.X, linkPixel.Y));
        Step();
        Input.FeedButton(0, true);
        Input.FeedButton(0, false);
        Step(2);
        Assert.Equal(Global.GetGoodsNameByGoodsData(sword, false), ChatGoodsTooltip.Current!.Tooltip.Title.text);
        Assert.True(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf && ChatGoodsTooltip.Current.Slot.Actions.Count == 0);
        // The tooltip compares the other player's item with the own equipped one.
        Assert.Contains(string.Format(Global.GetLang("当前装备：{0}"), Global.GetGoodsNameByGoodsData(sword, false)),
            ChatGoodsTooltip.Current.Tooltip.Description.text);
        Press(Key.Escape);
        Assert.False(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));

        // The answer is private: click his name, link the own sword, press Enter.
        ((IPointerTarget)Labels().First(static label => label.text == "Bert").GetComponent<UIButtonMessage>()!).OnClick();
        // Beside the bag the chat is collapsed until it is needed.
        UITextInput.selection!.isSelected = false;
        Press(Key.B);
        Step(2);
        var own = Global.Data.roleData!.GoodsDataList!.Find(static item => item.Using > 0)!;
        ChatInput.InsertGoodsLink(own);
        var line = (TextBox)UITextInput.selection!;
        Assert.Equal($"[{Global.GetGoodsNameByGoodsData(own, false)}] ", line.Text);
        line.Submit();
        var heard = Hear();
        Assert.Equal((5, own.Id), (heard.index, new ChatTextItem { DataString = heard.DataString }.ShowGoods!.Single().Id));

        // An item of a shop is only named, not linked, because she does not own it.
        Step(80);
        AdvanceServerClock(1.1); // the realm drops what comes faster
        ChatInput.InsertGoodsLink(new GoodsData { GoodsID = own.GoodsID });
        ((TextBox)UITextInput.selection!).Submit();
        heard = Hear();
        Assert.Equal(($"[{Global.GetGoodsNameByGoodsData(own, false)}]", 0),
            (heard.textMsg, new ChatTextItem { DataString = heard.DataString }.ShowGoods?.Count ?? 0));
        Assert.Empty(_problems);

        SpritChatData Hear()
        {
            SpritChatData heard;
            do heard = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (heard.roleID == role.RoleID);
            return heard;
        }

        static IEnumerable<UILabel> Labels() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    [Fact]
    public void Banned_words_are_masked_and_private_chat_can_be_refused()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        bert.EnterWithNewRole("Bert");
        ChatInput.SelectChannelAt(1);
        Assert.NotNull(UITextInput.selection);
        // The longest message allowed. The mask is longer than the masked word.
        ChatInput.FocusAndInsert("what a 傻瓜".PadRight(200, '!'));
        ((TextBox)UITextInput.selection!).Submit();
        Assert.Equal("what a ***".PadRight(200, '!'), Hear().textMsg);
        Say(2, "you m.o.r.o.n");
        Until(() => Labels().Any(static label => label.text.Contains("you ***")));
        // The default text of a red envelope is translated.
        foreach (var (wish, read) in new[] { ("luck, m.o.r.o.n", "luck, ***"),
            (ConfigRedEnvelop.RedPacketsMessage, "Good fortune to all!") })
        {
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_SHOWHONGBAO,
                new SVSocketConnectEventArgs { objectData = new ShowHongBaoData { sender = "Bert", message = wish } });
            Until(() => Labels().Any(label => label.text.Contains(read)));
        }

        // This includes the last private partner.
        ChatInput.StartPrivateChat("Bert");
        Global.Data.SysSetting!.RefusePrivateChat = true;
        Say(5, "psst");
        Until(() => bert.Client.TakeReceived()
            .Any(static e => e.CmdID == (int)TCPGameServerCmds.CMD_SPR_CHAT && e.GetObject<SpritChatData>() is { status: 1 }));
        AdvanceServerClock(1.3);
        Step(80);
        ChatInput.FocusAndInsert("yes?");
        ((TextBox)UITextInput.selection!).Submit();
        while (Hear().textMsg != "yes?") { }
        Say(5, "at last");
        Until(() => Labels().Any(static label => label.text.Contains("at last")));
        Assert.DoesNotContain(Labels(), static label => label.text.Contains("psst"));

        // He refuses private chat too. The notice appears below her message.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 5, status = 1, textMsg = "…",
                toRoleName = Global.Data.roleData!.RoleName }));
        Until(static () =>
        {
            var read = ChatLog.Count - 1;
            return ChatLog.ReadNext(ref read)!.Markup.Contains("Bert is not open to private talks");
        });
        Assert.Empty(_problems);

        SpritChatData Hear() => bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        void Say(int channel, string text)
        {
            AdvanceServerClock(1.1); // the realm lets nobody speak faster
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = channel, textMsg = text, toRoleName = channel == 5
                    ? Global.Data.roleData!.RoleName : "" }));
        }
        static IEnumerable<UILabel> Labels() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    /// <summary>The label before the input always names the actual recipient.</summary>
    [Fact]
    public void Chat_label_names_the_recipient()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        bert.EnterWithNewRole("Bert");
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var box = chat.GetComponentInChildren<ChatBox>()!;
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        var words = chat.GetComponentInChildren<RecipientLabel>()!.Label;
        ChatInput.StartPrivateChat("Bert");
        Say("To Bert", 5);
        GameLoop.Step(90);
        Press(Key.Enter);
        Say("To Bert", 5);
        tabs[0].Button.Press();
        Press(Key.Enter);
        Say("", 1);
        tabs[3].Button.Press();
        Press(Key.Enter);
        Say("To Bert", 5);
        Press(Key.Enter);
        Press(Key.Escape);
        Press(Key.Enter);
        Say("", 1);
        Assert.Equal(ChatTypeIndexes.Map, ChatInput.Recipient.Channel);

        // A message that nobody can receive stays in the input or comes back to it.
        foreach (var (lost, back) in new[] { ("/t hello", "/t hello"), ("/Carl hello", "hello") })
        {
            AdvanceServerClock(1.1);
            Step(80);
            box.Input.Text = lost;
            box.Input.Submit();
            Step();
            Until(() => box.Input.Text == back);
        }
        Assert.True(IsHeard("There is nobody of that name online."));
        // While a question is open Enter belongs to it.
        UIManager.Instance.OpenUI(UIDefine.Die);
        Until(() => box.Input.placeholder == "Click to write");
        UIManager.Close(UIDefine.Die);
        Until(() => box.Input.placeholder == "Enter to write");
        Assert.Empty(_problems);

        void Say(string target, int channel)
        {
            AdvanceServerClock(1.1);
            Step(80);
            Assert.Equal(target, words.text);
            ChatInput.FocusAndInsert("hello");
            ((TextBox)UITextInput.selection!).Submit();
            SpritChatData heard;
            do heard = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (heard.textMsg != "hello");
            Assert.Equal(channel, heard.index);
        }
    }

    /// <summary>"/w Bert hello" is held back until the player has chosen between Bert and the world.</summary>
    [Fact]
    public void World_message_that_begins_with_a_name_may_be_private()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.EnterWithNewRole("Bert").RoleID;
        Until(() => ObjectsManager.FindSprite(id) != null);
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var line = chat.GetComponentInChildren<ChatBox>()!.Input;
        var words = chat.GetComponentInChildren<RecipientLabel>()!.Label;
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        Say("/w hello Bert", "World");
        Hear(2, "hello Bert");

        Say("/w bert, hello", "World");
        Until(() => line.Text == "hello");
        Say(line.Text, "To Bert");
        Hear(5, "hello");

        Say("/w bert", "World");
        Until(() => line.Text == "bert");
        tabs[2].Button.Press();
        Say("bert", "World");
        Hear(2, "bert");

        Say("/w Bert is my friend", "World");
        Until(() => line.Text.Length > 0);
        tabs[2].Button.Press();
        Say("Bert is my friend", "World");
        Hear(2, "Bert is my friend");

        // The returned message does not replace new text, and text that is sent too early stays in the input.
        Say("/w Bert meet me", "World");
        line.Text = "the next one";
        line.Submit();
        Assert.Equal("the next one", line.Text);
        line.isSelected = true;
        // The new text is now addressed to Bert too.
        Until(() => words.text == "To Bert");
        Step(80);
        AdvanceServerClock(0.2); // the realm lets nobody answer faster
        Assert.Equal("the next one", line.Text);
        line.Submit();
        Hear(5, "the next one");
        Until(() => line.Text == "meet me");
        // Nor does it appear in an input that the player has just opened.
        Press(Key.Enter);
        Assert.Equal("", line.Text);
        UITextInput.selection!.isSelected = false;
        Until(() => line.Text == "meet me");

        // The recipient has logged out while she writes.
        bert.Client.Send((int)TCPGameServerCmds.CMD_LOG_OUT, "0");
        Until(() => ObjectsManager.FindSprite(id) == null);
        Say(line.Text, "To Bert");
        Until(() => line.Text == "meet me");
        Assert.Equal("To Bert", words.text);
        // With another recipient selected, the message comes back with its command.
        line.Text = "";
        Say("psst", "To Bert");
        tabs[1].Button.Press();
        Until(() => line.Text == "/Bert psst");
        Assert.Empty(_problems);

        void Say(string text, string target)
        {
            AdvanceServerClock(1.1);
            Step(80);
            // Otherwise Bert would be the last partner, and his name alone would address him.
            ChatInput.OnPrivateMessage("Mira");
            line.Text = text;
            Step();
            Assert.Equal((text, target), (line.Text, words.text));
            line.Submit();
        }

        void Hear(int channel, string text)
        {
            SpritChatData heard;
            do heard = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (heard.textMsg != text);
            Assert.Equal(channel, heard.index);
        }
    }

    /// <summary>If the player selects another recipient before the message comes back, or while it is in the input, it comes back as it was
    /// typed. When it is sent again, it is held back again.</summary>
    [Fact]
    public void Held_back_message_returns_as_typed_after_a_change_of_recipient()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        bert.EnterWithNewRole("Bert");
        var line = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        foreach (var turn in new Action[]
        {
            static () => ChatInput.SelectChannel(ChatTypeIndexes.Team),
            static () => ChatInput.SelectChannel(ChatTypeIndexes.Map),
            static () => ChatInput.StartPrivateChat("Mira"),
            static () => ChatInput.SelectChannelAt(0),
        })
            foreach (var isLate in new[] { false, true })
            {
                Send("/w Bert hello");
                if (isLate) Until(() => line.Text == "hello");
                turn();
                var listener = ChatInput.Recipient;
                if (line.isSelected)
                {
                    Step(20);
                    Assert.Equal("", line.Text);
                    line.isSelected = false;
                }
                Until(() => line.Text.Length > 0);
                Assert.Equal(("/w Bert hello", listener), (line.Text, ChatInput.Recipient));
            }
        Send(line.Text);
        Until(() => line.Text == "hello");
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        Send(line.Text);
        Assert.Equal((5, "hello"), bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>() is { } heard
            ? (heard.index, heard.textMsg) : default);
        // That question is answered now. The same text typed as a private message is not sent to the world.
        line.Text = "hello";
        ChatInput.SelectChannel(ChatTypeIndexes.World);
        Assert.Equal("", line.Text);
        Assert.Empty(_problems);

        void Send(string text)
        {
            AdvanceServerClock(0.2); // the realm lets nobody answer faster
            Step();
            ChatInput.OnPrivateMessage("Mira");
            line.Text = text;
            line.Submit();
            Assert.Equal("", line.Text);
        }
    }

    /// <summary>The names of team mates and of the last partner address them directly. For other names the player has to choose.</summary>
    [Fact]
    public void Name_of_a_team_mate_makes_a_group_message_private()
    {
        using var bert = GoWithBert();
        using var carl = new TestPlayer(_realm.Address);
        carl.LogIn("carl", "secret");
        carl.EnterWithNewRole("Carl");
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        var line = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        Say("/t Carl hello", "Team");
        Until(() => line.Text == "hello");
        ChatInput.SelectChannel(ChatTypeIndexes.Team);
        Say(line.Text, "Team");
        Assert.Equal((4, "Carl hello"), Hear(bert));
        Say("/t bert, psst", "To Bert");
        Assert.Equal((5, "psst"), Hear(bert));
        Say("/w Bert", "To Bert");
        Say("again", "To Bert");
        Assert.Equal((5, "again"), Hear(bert));
        carl.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 5, textMsg = "and I?", toRoleName = Global.Data.roleData!.RoleName }));
        Until(static () => IsHeard("and I?"));
        Assert.Equal((5, "and I?"), Hear(carl));
        Say("/r you too", "To Carl");
        Assert.Equal((5, "you too"), Hear(carl));
        Say("/w carl: bye", "To Carl");
        Assert.Equal((5, "bye"), Hear(carl));
        Assert.Empty(_problems);

        void Say(string text, string target)
        {
            AdvanceServerClock(1.1);
            Step(80);
            line.Text = text;
            Assert.Equal(target, ChatInput.RecipientOf(text).Label);
            line.Submit();
        }

        static (int, string?) Hear(TestPlayer player) =>
            player.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>() is { } heard
            ? (heard.index, heard.textMsg) : default;
    }

    [Fact]
    public void Private_message_appears_in_every_tab_and_unread_tabs_have_a_dot()
    {
        LogIn("anna");
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        Hear(2, "seen");
        Assert.Equal("", Dots());
        tabs[2].Button.Press();
        Hear(1, "nearby");
        Hear(5, "psst");
        Assert.Equal("13", Dots());
        Assert.Contains(chat.GetComponentsInChildren<UILabel>(), static label => label.text.Contains("psst"));
        Assert.DoesNotContain(chat.GetComponentsInChildren<UILabel>(), static label => label.text.Contains("nearby"));
        tabs[3].Button.Press();
        Step();
        Assert.Equal("1", Dots());
        tabs[0].Button.Press();
        Step();
        Assert.Equal("", Dots());

        string Dots() => string.Concat(Enumerable.Range(0, tabs.Count).Where(i => tabs[i].UnreadDot.Host.ActiveSelf));

        void Hear(int channel, string text)
        {
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = channel, textMsg = text });
            Step(5);
        }
    }

    [Fact]
    public void Answer_without_a_partner_waits_for_a_recipient()
    {
        LogIn("anna");
        var line = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        line.Text = "/ hello";
        line.Submit();
        ChatInput.StartPrivateChat("Bert");
        line.Submit();
        Assert.Equal("Bert", ChatInput.Recipient.Name);
    }

    /// <summary>Regression: "/dance" selected a player called "dance" as recipient of the next message.</summary>
    [Fact]
    public void Unknown_command_does_not_change_the_recipient()
    {
        LogIn("anna");
        var line = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = 2, textMsg = "hello" });
        foreach (var (word, listener, isTold) in new[] { ("/mira", "mira", false), ("/dance", "mira", true) })
        {
            line.Text = word;
            line.Submit();
            Step();
            Assert.Equal((listener, "", isTold), (ChatInput.Recipient.Name, line.Text, IsHeard("/cheer")));
        }
        // She is offline. The message comes back and is selected, so that typing replaces it.
        line.Text = "psst";
        line.Submit();
        Until(() => line.Text.Length > 0);
        Step(60);
        Press(Key.Enter);
        Assert.Equal(("psst", "psst"), (line.Text, line.selectedText));
    }

    [Fact]
    public void Backspace_in_an_empty_line_ends_a_private_chat()
    {
        LogIn("anna");
        ChatInput.StartPrivateChat("Bert");
        Until(static () => UITextInput.selection != null);
        UITextInput.selection!.Insert("a");
        Press(Key.Backspace);
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        Press(Key.Backspace);
        Assert.Equal(ChatRecipient.Nearby, ChatInput.Recipient);
    }

    /// <summary>A private draft stays with its recipient, whatever the player selects and whoever writes to him.</summary>
    [Fact]
    public void Private_draft_is_never_sent_to_another_recipient()
    {
        LogIn("anna");
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var line = chat.GetComponentInChildren<ChatBox>()!.Input;
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        tabs[3].Button.Press();
        line.Text = "for one";
        foreach (var (turn, listener, words) in new (Action, string, string)[]
        {
            (() => tabs[2].Button.Press(), "", ""),
            (() => tabs[3].Button.Press(), "", "for one"),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one"),
            (static () => ChatInput.StartPrivateChat("Carl"), "Carl", ""),
            (() => tabs[0].Button.Press(), "", ""),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one"),
            // New text for the same player is appended to his draft.
            (() => tabs[2].Button.Press(), "", ""),
            (ComeWithMore, "Bert", "and more"),
            (() => tabs[0].Button.Press(), "", ""),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one and more"),
        })
        {
            turn();
            Assert.Equal((listener, words), (ChatInput.Recipient.Name, line.Text));
        }
        ChatInput.OnPrivateMessage("Mira");
        line.Text = "/ hello";
        ChatInput.OnPrivateMessage("Carl");
        line.Submit();
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        // She is offline. The message comes back and is still addressed to her.
        Until(() => line.Text.Length > 0);
        line.Submit();
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        ChatInput.StartPrivateChat("mira");
        ChatInput.OnPrivateMessage("Mira");
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        // The text moves to the large chat window and back.
        line.Text = "begun here";
        Step();
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        var large = Wait<ChatPart>().Input;
        Assert.Equal(("begun here", ""), (large.Text, line.Text));
        large.Text = "and there";
        Step();
        UIManager.Close(UIDefine.eChatBox);
        Step(2);
        Assert.Equal("and there", line.Text);
        Assert.Empty(_problems);

        void ComeWithMore()
        {
            line.Text = "and more";
            ChatInput.StartPrivateChat("Bert");
        }
    }

    /// <summary>Anna invites Bert from his unit frame, and he invites her after she has left the team.</summary>
    [Fact]
    public void Team_can_be_formed_and_left()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var own = Global.Data.roleData!.RoleID;
        var id = bert.EnterWithNewRole("Bert").RoleID;
        GSprite? other = null;
        Until(() => (other = ObjectsManager.FindSprite(id)) != null);
        Global.Data.GameScene!.SelectedSprite = other;
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Until(() => face.InviteBtn.IsActiveAndEnabled);
        // The button follows a change of language.
        var language = Global.Language;
        Global.Language = "zh";
        Until(() => face.InviteBtn.Text == "邀请组队");
        Global.Language = language;
        face.InviteBtn.Press();
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        Wish(TeamCmds.Accept);
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 });
        Assert.Equal((UITools.ParseColor("5AAC46"), FlagsTypes.TeamMember), (other!.NameColor, other.TeamIcon));
        Assert.Equal(FlagsTypes.TeamLeader, Global.Data.GameScene.Leader!.TeamIcon);
        Until(() => !face.InviteBtn.IsActiveAndEnabled);

        Press(Key.P);
        var window = Wait<TeamPart>();
        Until(() => window.RemoveBtn.isEnabled);
        window.TalkBtn.Press();
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        // The first time the player cancels.
        foreach (var answer in new[] { Key.Escape, Key.Enter })
        {
            window.RemoveBtn.Press();
            Wait<MyMessageBoxPart>();
            Step(65);
            Assert.Equal(2, TeamState.Team!.TeamRoles!.Count);
            Press(answer);
            Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        }
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 1 });
        Assert.Equal((Color.White, FlagsTypes.TeamNone), (other.NameColor, other.TeamIcon));
        Assert.Equal(FlagsTypes.TeamNone, Global.Data.GameScene.Leader.TeamIcon);
        var line = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        line.Text = "/t hello";
        line.Submit();
        Assert.Equal("/t hello", line.Text);
        line.Text = "";
        window.LeaveBtn.Press();
        Wait<MyMessageBoxPart>();
        Step(65);
        Press(Key.Enter);
        Until(static () => Global.Data.CurrentTeamData == null);
        Press(Key.Escape);
        Press(Key.Escape);

        // The first of several quick clicks may come before he could read the invitation. The second one accepts it, and a third changes
        // nothing.
        Wish(TeamCmds.Invite);
        var yes = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TeamInvitePrompt>()!.YesBtn;
        Until(() => yes.IsActiveAndEnabled);
        Input.FeedPointer(PixelOf(yes));
        var clicks = 0;
        foreach (var pause in new[] { 14, 14, 0 })
        {
            Step(pause);
            Input.FeedButton(0, true);
            Step();
            Input.FeedButton(0, false);
            Step();
            Assert.Equal(clicks++ == 0, TeamState.FirstQuestion != null);
        }
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == id);
        TeamState.SendOnce(TeamCmds.Leave);
        Until(static () =>
        {
            Assert.DoesNotContain(Global.GetLang("太晚了，再问一次吧。"), Super.goodsHintDict.Keys);
            return Global.Data.CurrentTeamData == null;
        });

        Wish(TeamCmds.Invite);
        Until(static () => TeamState.FirstQuestion != null);
        Step(40); // he reads it first
        Press(Key.Y);
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == id);
        bert.Client.Dispose();
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == own);
        Assert.Equal([1, 0], Global.Data.CurrentTeamData!.TeamRoles!.Select(static member => member.OnlineState));
        Assert.Empty(_problems);

        void Wish(TeamCmds wish) => bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)wish}:{own}");
    }

    [Fact]
    public void Former_team_mate_is_listed_as_a_player_at_once()
    {
        using var bert = GoWithBert();
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        TeamPart.Open(bert.RoleID);
        var window = Wait<TeamPart>();
        Step(240);
        TeamState.SendOnce(TeamCmds.Leave);
        Until(() =>
        {
            Assert.False(window.NoPlayersLabel.IsActiveAndEnabled);
            return window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>()
                .Exists(static row => row.IsActiveAndEnabled && row.PlayerName.text == "Bert");
        });
    }

    /// <summary>His team mates have left, or nobody has joined yet.</summary>
    [Fact]
    public void Player_alone_in_his_team_can_be_invited()
    {
        using var bert = GoWithBert();
        using TestPlayer carl = new(_realm.Address), dora = new(_realm.Address);
        foreach (var (player, name) in new[] { (carl, "Carl"), (dora, "Dora") })
        {
            player.LogIn(name, "secret");
            player.EnterWithNewRole(name);
        }
        Wish(carl, TeamCmds.CreateTeam);
        Until(() => Global.Data.OtherRoles.GetValueOrDefault(carl.RoleID) is { TeamID: > 0 } && TeamState.Team is { TeamRoles.Count: 2 });
        Global.Data.GameScene!.SelectedSprite = ObjectsManager.FindSprite(carl.RoleID);
        var ask = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!.InviteBtn;
        Until(() => ask is { IsActiveAndEnabled: true, Text: "Invite" });
        TeamPart.Open(bert.RoleID);
        var window = Wait<TeamPart>();
        TeamRow? row = null;
        Until(() => (row = window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>().Find(static row => row.IsActiveAndEnabled
            && row.PlayerName.text == "Carl")) != null);
        Assert.DoesNotContain("In a team", row!.Note.text);
        Wish(carl, TeamCmds.Invite, dora.RoleID);
        dora.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        Wish(dora, TeamCmds.Accept, carl.RoleID);
        Until(() => !ask.IsActiveAndEnabled);
        Assert.Empty(_problems);

        static void Wish(TestPlayer player, TeamCmds wish, int about = 0) =>
            player.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{player.RoleID}:{(int)wish}:{about}");
    }

    /// <summary>The team window lists players on the same map. From the chat a player can be invited on any map.</summary>
    [Fact]
    public void Player_out_of_sight_can_be_invited()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var id = bert.EnterWithNewRole("Bert").RoleID;
        Until(() => ObjectsManager.FindSprite(id) != null);
        Say("-moveto 1 3250 5850");
        Until(() => ObjectsManager.FindSprite(id) == null);
        Press(Key.P);
        var window = Wait<TeamPart>();
        Until(() => window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>()
            .Exists(static row => row.IsActiveAndEnabled && row.PlayerName.text == "Bert"));
        // Enter opens the chat and does not create a team.
        Press(Key.Enter);
        Assert.NotNull(UITextInput.selection);
        Press(Key.Escape);
        Press(Key.Escape);

        Say("-moveto 2 3850 4450");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        var target = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RecipientLabel>()!;
        Step(2);
        Assert.False(target.InviteBtn.IsActiveAndEnabled);
        // Beside a window the chat collapses as soon as the player stops typing.
        Press(Key.B);
        ChatInput.StartPrivateChat("Bert");
        Until(() => target.InviteBtn.IsActiveAndEnabled);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(target.InviteBtn.Transform.Position) is var at ? new(at.X, at.Y) : default);
        // A double click must not cause the message that he was already invited.
        var isTold = false;
        UIEventCenter.Instance.RegisterObserver(EventType.GoodsHint, news => isTold |= news is DefaultEventObject { Param: [_, 8, ..] });
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step(3);
        }
        Assert.Equal([$"{(int)TeamCmds.Invite}", $"{Global.Data.RoleID}"],
            bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM).SVFields![..2]);
        Assert.Null(TeamState.Team);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        Step(60);
        Assert.False(isTold);
        Until(() => !target.InviteBtn.IsActiveAndEnabled);
        Assert.Empty(_problems);

        void Say(string words) => bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = id, textMsg = words }));
    }

    /// <summary>A key press that was meant for one invitation does not answer the next. Players who ask again wait behind others.</summary>
    [Fact]
    public void First_invitation_comes_before_repeated_ones()
    {
        LogIn("anna");
        Ask(11, "Nag", 60);
        Until(static () => TeamState.FirstQuestion?.OtherRoleID == 11);
        Step(40);
        Ask(12, "Bert", 0);
        Step(7);
        Press(Key.X);
        Assert.Equal(12, TeamState.FirstQuestion!.OtherRoleID);
        // The keys also work while the hero is dead.
        UIManager.Instance.OpenUI(UIDefine.Die);
        Wait<RevivePart>();
        Step(40);
        Press(Key.X);
        Assert.Equal(11, TeamState.FirstQuestion!.OtherRoleID);
        Assert.Empty(_problems);

        static void Ask(int id, string name, int waited) =>
            TeamState.OnTeamEvent(new TeamUIItem { TeamCmd = (int)TeamCmds.Invite, OtherRoleID = id, OtherRoleName = name }, waited);
    }

    /// <summary>The invitation was settled in another way, or the server was restarted and no longer knows it.</summary>
    [Fact]
    public void Settled_invitation_disappears_from_prompt_and_chat()
    {
        LogIn("bert");
        using var anna = new TestPlayer(_realm.Address);
        anna.LogIn("anna", "secret");
        var own = Global.Data.roleData!.RoleID;
        var id = anna.EnterWithNewRole("Anna").RoleID;
        TeamState.SendOnce(TeamCmds.CreateTeam);
        Until(static () => TeamState.Team != null);
        Assert.False(IsHeard("You lead a team."));
        Wish(TeamCmds.Join, own);
        Until(static () => TeamState.FirstQuestion != null && Answers() == 2);
        // Inviting the player who has asked to join accepts his request.
        TeamState.SendOnce(TeamCmds.Invite, id);
        Until(static () => TeamState.FirstQuestion == null && Answers() == 0);

        TeamState.OnTeamEvent(new TeamUIItem { TeamCmd = (int)TeamCmds.Join, OtherRoleID = 99, OtherRoleName = "Carl" }, 0);
        Until(static () => Answers() == 2);
        // An answer cannot be sent while a map loads, even with a double click.
        Step(40);
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        Input.FeedPointer(PixelOf(home.GetComponentInChildren<TeamInvitePrompt>()!.YesBtn));
        GameInstance.Game.CurrentSession.PlayGame = false;
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step(3);
        }
        GameInstance.Game.CurrentSession.PlayGame = true;
        Assert.Equal(99, TeamState.FirstQuestion?.OtherRoleID);
        SendGmCommand("moveto 2 3850 4450");
        Until(static () => Global.Data.GameScene?.MapCode == 2 && TeamState.FirstQuestion == null && Answers() == 0);
        Assert.Empty(_problems);

        void Wish(TeamCmds wish, int about) => anna.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)wish}:{about}");
        static int Answers() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj().GetComponentsInChildren<UILabel>()
            .Count(static label => label.text is "[Accept]" or "[No]") ?? 0;
    }

    /// <summary>The frame shows each hit on a team mate in sight. It is grey if he is dead, on another map or offline. A click then opens
    /// the team window.</summary>
    [Fact]
    public void Team_mate_frame_shows_health_and_selects_the_player()
    {
        const int meadow = 2;
        using var bert = GoWithBert();
        var id = bert.RoleID;
        var scene = Global.Data.GameScene!;
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        Until(() => Face() is { StatusText.text: "100%", Portrait.GrayScale: false } && ObjectsManager.FindSprite(id) != null);
        scene.ServerRealife(id, 0, 0, 0, (long)ObjectsManager.FindSprite(id)!.VLifeMax / 2, 0, 0);
        Until(() => Face()!.StatusText.text == "50%");
        Face()!.Button.Press();
        Assert.Equal(id, scene.Targets.SelectedID);

        // Outside the screen, but still loaded.
        scene.SelectedSprite = null;
        Go(bert, "1 3250 2850");
        Until(() => ObjectsManager.FindSprite(id) is { cy: > 2700 });
        Face()!.Button.Press();
        Assert.NotEqual(id, scene.Targets.SelectedID);
        Wait<TeamPart>();
        UIManager.Close(UIDefine.eTeamPart);

        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = id, textMsg = $"-moveto {meadow} 3850 4450" }));
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(() => Face() is { StatusText.text: "Goldwheat Meadow", Portrait.GrayScale: true });
        var villager = ObjectsManager.SpriteList.Values.First(static sprite => sprite.SpriteType == GSpriteTypes.NPC);
        scene.SelectedSprite = villager;
        Face()!.Button.Press();
        Assert.Equal(villager.RoleID, scene.Targets.SelectedID);
        var window = Wait<TeamPart>();
        Until(() => window.GoBtn.isEnabled);
        window.GoBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eTeamPart));
        Assert.Equal(meadow, Global.Data.AutoTravel.Goal!.MapID);
        scene.CancelAutoFindRoad(true);

        var team = TeamState.Team!;
        Hear(online: 1);
        Assert.True(IsHeard("Bert has fallen."));
        Until(() => Face()!.StatusText.text == "Fallen");
        Hear(online: -1);
        Hear(online: 0);
        // The player's own connection was lost for a moment, and the server sends the old state again.
        Hear(online: 0, own: 0);
        // After a server restart the other players are still logging in.
        Hear(online: 1);
        TeamState.OnReconnected();
        Hear(online: 0);
        Assert.Equal((true, false), (IsHeard("Bert has left the game."), IsHeard("has lost the connection.")));
        bert.Client.Dispose();
        Until(() => Face()!.StatusText.text == "Offline");
        Global.Data.SysSetting!.HideTeamMembersFace = true;
        Until(() => Face() == null);
        Assert.Empty(_problems);

        TeamMemberFrame? Face() => home.GetComponentsInChildren<TeamMemberFrame>().SingleOrDefault(static face => face.IsActiveAndEnabled);
        void Hear(int online, int own = 1) =>
            TeamState.OnTeamData(new TeamData
            {
                TeamID = team.TeamID,
                LeaderRoleID = team.LeaderRoleID,
                TeamRoles = [new() { RoleID = Global.Data.roleData!.RoleID, RoleName = Global.Data.roleData.RoleName, OnlineState = own },
            new() { RoleID = id, RoleName = "Bert", OnlineState = online, MapCode = meadow, MaxLifeV = 100 }]
            });
    }

    /// <summary>The other player goes on to another map and to an NPC there. She stops beside them, not inside.</summary>
    [Fact]
    public void Following_a_team_mate_continues_over_map_changes()
    {
        const int John = 208;
        using var bert = GoWithBert();
        var id = bert.RoleID;
        var scene = Global.Data.GameScene!;
        Go(bert, "1 4950 3350");
        TeamPart.Open(id);
        var window = Wait<TeamPart>();
        Until(() => window.GoBtn.isEnabled && TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!.PosX == 4950);
        window.GoBtn.Press();
        Until(() => scene.Leader!.Action == GActions.Run);
        Go(bert, "2 1250 3150");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && StoryBot.IsInWorld);
        Until(() => ObjectsManager.FindSprite(id) != null);
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        // East of John, whom she has to pass.
        Go(bert, "2 4450 4650");
        Until(static () => Global.Data.AutoTravel.Legs == null);
        var own = Global.Data.GameScene!.Leader!;
        var friend = ObjectsManager.FindSprite(id)!;
        var john = ObjectsManager.FindSpriteByExtensionID(John)!;
        Assert.Equal(new Point(4450, 4650), friend.Coordinate);
        Assert.InRange(Global.GetTwoPointDistance(own.Coordinate, friend.Coordinate), 90, 300);
        Assert.InRange(Global.GetTwoPointDistance(own.Coordinate, john.Coordinate), 90, 500);
        Assert.Empty(_problems);
    }

    /// <summary>The hero never enters or leaves a dungeon automatically.</summary>
    [Fact]
    public void Following_a_team_mate_ends_at_a_dungeon()
    {
        const int Well = 7;
        using var bert = GoWithBert();
        var id = bert.RoleID;
        foreach (var name in new[] { "Bert", Global.Data.roleData!.RoleName }) SendGmCommand(bert, $"setlev {name} 8");
        Go(bert, "1 4950 3350");
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == id)?.PosX == 4950 && Global.Data.roleData.Level == 8);
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!));
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(static () => IsHeard("Bert has gone into a dungeon"));
        Assert.False(Global.Data.AutoTravel.ArrivalAction.IsFollowing);
        // She enters after him, and he leaves before she has reached him.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        Until(static () => Global.Data.GameScene is { MapCode: Well, Leader: not null } && StoryBot.IsInWorld);
        Go(bert, "2 4450 4650");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == id)?.MapCode == 2 && ObjectsManager.FindSprite(id) == null);
        Global.Data.GameScene!.StartFollowTarget(id, Well, 2250, 1350);
        Assert.True(Global.Data.AutoTravel.ArrivalAction.IsFollowing);
        Until(static () => IsHeard("Bert has left the dungeon"));
        Assert.Null(Global.Data.AutoTravel.Legs);
        // She leaves to follow him, and he enters again.
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!));
        Step(2);
        Assert.Equal(2, Global.Data.AutoTravel.Goal?.MapID);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{id}:{Well}:0");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(() => ObjectsManager.FindSprite(id) != null);
        Step(30);
        Assert.Equal((Well, Well), (Global.Data.GameScene.MapCode, Global.Data.AutoTravel.Goal?.MapID ?? Well));
        Assert.Empty(_problems);
    }

    /// <summary>The boat only takes players who have finished the main story.</summary>
    [Fact]
    public void Following_a_team_mate_ends_at_a_locked_gate()
    {
        using var bert = GoWithBert();
        var id = bert.RoleID;
        SendGmCommand(bert, $"setlev {Global.Data.roleData!.RoleName} 15");
        Go(bert, "1 4950 3350");
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == id)?.PosX == 4950 && Global.Data.roleData.Level == 15);
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!));
        Go(bert, "6 6450 10800");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(id);
        Until(static () => IsHeard("You cannot get there."));
        Assert.Null(Global.Data.AutoTravel.Legs);
        Assert.Empty(_problems);
    }

    /// <summary>The hero waits at the last known position and has arrived when the other player is back.</summary>
    [Fact]
    public void Following_a_team_mate_survives_his_reconnect()
    {
        using var bert = GoWithBert();
        var id = bert.RoleID;
        Go(bert, "1 4950 3350");
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == id)?.PosX == 4950);
        Assert.True(TeamState.TryFollow(Friend()));
        bert.Client.Dispose();
        Until(() => Friend().OnlineState == 0);
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Stand);
        Assert.InRange(Global.GetTwoPointDistance(Global.Data.GameScene!.Leader!.Coordinate, new Point(4950, 3350)), 0, 300);
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        bert.JoinGameServer();
        bert.ListRoles();
        bert.Enter(id);
        bert.ReportMapLoaded(id);
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Assert.InRange(Global.GetTwoPointDistance(Global.Data.GameScene!.Leader!.Coordinate, new Point(4950, 3350)), 90, 300);
        Assert.Empty(_problems);

        TeamMemberData Friend() => TeamState.Team!.TeamRoles!.Find(member => member.RoleID == id)!;
    }

    [Fact]
    public void Flood_of_hostile_messages_does_not_slow_down_the_chat()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        var hostile = new[]
        {
            string.Concat(Enumerable.Repeat("<font size=200><a href='OpenUI_52'>", 9)), new string('W', 900),
                string.Concat(Enumerable.Repeat("［:D］", 60)),
                "\u202E" + string.Concat(Enumerable.Repeat("e\u0301\u0301\u0301\u0301", 40)),
        };
        for (var i = 0; i < 1000; i++)
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = hostile[i % 4], index = i % 6, textMsg = hostile[i % 4] });
        Step(60);
        var view = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChatBox)!.GetObj().GetComponentInChildren<ChatView>()!;
        var lines = view.Host.GetComponentsInChildren<RichTextHost>().ToList();
        Assert.InRange(lines.Count, 1, view.MaxEntries);
        Assert.All(lines.SelectMany(static line => line.Host.GetComponentsInChildren<UILabel>()),
            static label => Assert.InRange(label.height, 1, 30));
    }

    [Fact]
    public void Emoji_does_not_change_the_row_height()
    {
        LogIn("anna");
        foreach (var words in new[] { "hello", "hello ［:D］" })
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Bert", index = (int)ChatTypeIndexes.World, textMsg = words });
        Step(10);
        Assert.True(UIManager.Instance.TryGetUI<HomeUIPart>(out var home));
        var view = home.GetComponentInChildren<ChatView>()!;
        var lines = view.Host.GetComponentsInChildren<RichTextHost>().Where(static line => line.html!.Contains("hello")).ToList();
        Assert.Equal([view.RowHeight, view.RowHeight], lines.ConvertAll(static line => line.Height));
    }

    [Fact]
    public void Scrolled_back_chat_stays_until_the_player_writes()
    {
        LogIn("anna");
        Assert.True(UIManager.Instance.TryGetUI<HomeUIPart>(out var home));
        var view = home.GetComponentInChildren<ChatView>()!;
        var line = home.GetComponentInChildren<ChatBox>()!.Input;
        for (var i = 0; i < 12; i++) Hear();
        Assert.True(view.IsAtEnd);
        view.Scroll.MoveRelative(new Vector3(0, -3 * view.RowHeight, 0));
        Step();
        var place = view.Scroll.Transform.LocalPosition;
        Hear();
        Assert.Equal(place, view.Scroll.Transform.LocalPosition);
        // A dot marks the new message.
        var world = home.GetComponentInChildren<ChatTabs>()!.Tabs[2];
        Assert.True(world.UnreadDot.Host.ActiveSelf);
        // An open window collapses the chat, which then expands again.
        foreach (var isOpen in new[] { true, false })
        {
            if (isOpen) UIManager.Instance.OpenUI(UIDefine.eBackPack);
            else UIManager.Close(UIDefine.eBackPack);
            Step(30);
        }
        Assert.Equal(place, view.Scroll.Transform.LocalPosition);
        ChatInput.FocusAndInsert("what?");
        line.Submit();
        Step(2);
        Assert.True(view.IsAtEnd);
        Hear();
        Assert.True(view.IsAtEnd);
        Assert.False(world.UnreadDot.Host.ActiveSelf);
        // Scrolled to the oldest messages beside a window: when the chat expands, newer ones fill the space.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Step(30);
        view.Scroll.MoveRelative(new Vector3(0, -99 * view.RowHeight, 0));
        view.Scroll.RestrictWithinBounds(instant: true);
        Step();
        UIManager.Close(UIDefine.eBackPack);
        Step(30);
        Assert.False(view.IsAtEnd || view.Scroll.RestrictWithinBounds(instant: true));

        static void Hear()
        {
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = (int)ChatTypeIndexes.World, textMsg = "hello" });
            Step(2);
        }
    }

    private static bool IsHeard(string words)
    {
        for (var read = 0; ChatLog.ReadNext(ref read) is { } line;)
            if (line.Markup.Contains(words, StringComparison.Ordinal)) return true;
        return false;
    }

    private static void Go(TestPlayer bert, string place) => SendGmCommand(bert, "moveto " + place);

    private static void SendGmCommand(TestPlayer bert, string what) =>
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = bert.RoleID, textMsg = "-" + what }));

    /// <summary>Anna invites Bert to her team, and he accepts.</summary>
    private TestPlayer GoWithBert()
    {
        LogIn("anna");
        var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        TeamState.SendOnce(TeamCmds.Invite, bert.EnterWithNewRole("Bert").RoleID);
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{bert.RoleID}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        return bert;
    }
}
