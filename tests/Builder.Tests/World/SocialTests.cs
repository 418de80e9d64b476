/*
 * Plays the game client of the test process against a server and checks what its player sees of
 * other players, chat, announcements and teams. The second player is usually a TestPlayer, which
 * has no screen: it sends raw commands through its Client and waits for the server's answers. A
 * typical test lets one side send, then uses Until to run the game until the effect shows on the
 * other side. Some tests skip the server and hand a message directly to NotificationCenter,
 * ChatLog or TeamState. Those classes, ChatInput and Global.Data hold shared static state, so the
 * steps of a test build on each other. Before sending chat, tests advance the server clock and
 * often the game too, because messages may not follow each other too quickly.
 */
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
    /// <summary>
    /// Anna's message has to be in the log before she leaves, which proves that the server has it.
    /// Bert then logs in within the same process, so what the first login left behind must not
    /// disturb the second.
    /// </summary>
    [Fact]
    public void Login_after_another_player_works_and_shows_recent_messages()
    {
        LogIn("anna");
        GameInstance.Game.SpriteSendChat((int)ChatTypeIndexes.World, "", "", "the boat leaves at ten", "", 0, 0);
        Until(static () => IsInChat("at ten"));
        Super.BackToLogin();
        LogIn("bert");
        // Players who log in later get the latest messages.
        Until(static () => IsInChat("at ten"));
        Press(Key.C);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));
        // The event comes after the second login and has to reach the HUD that is current now.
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
        // This message is handed over as if the server had sent it. The name plate has to turn the
        // changed parameter into a title without being created anew.
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_ROLEPARAMSCHANGE,
            new SVSocketConnectEventArgs { SVFields = [$"{hero.RoleID}", "30", "2"] });
        Until(() => ((HUDRoleInfo)Nameplates.Instance!.Find(hero)!).textTitle!.text == "Well-Listener");
        // Texts from the login are allowed to finish first. Otherwise they would occupy the queue
        // and the order tested below would depend on them.
        Until(static () => !BannerQueue.IsBusy);
        BannerQueue.ShowText(BannerQueue.Rank.Story, "lamps");
        // The story text was queued first, yet the killed boss overtakes it. While his banner is
        // visible the queue shows nothing, and "lamps" follows only when the banner is gone.
        AnnounceBossKill("Mira:0:1:120");
        Until(static () => BattleBroadCast.instance != null);
        Assert.Null(GetBannerText());
        // "Mira" is the first field of the announcement. "The Thirst" does not occur in it, so the
        // client has to find that name itself.
        Assert.Equal(["Mira", "The Thirst"], BattleBroadCast.instance!.Host.GetComponentsInChildren<UILabel>()
            .Select(static label => label.text).Take(2));
        Assert.All(BattleBroadCast.instance.Host.GetComponentsInChildren<ShowNetImage>(),
            static frame => Assert.NotNull(frame.Texture?.mainTexture));
        Until(static () => GetBannerText() == "lamps");
        Assert.Null(BattleBroadCast.instance);
        // The last text of the story is shown for longer.
        BannerQueue.ShowText(BannerQueue.Rank.StoryEnd, "home");
        Until(static () => GetBannerText() == "home");
        // Two seconds of real time pass, and the text has to outlast them: after the window has
        // been opened and closed, "home" is expected back.
        var later = GameTime.RealTime + 2;
        Until(() => GameTime.RealTime > later);
        Press(Key.C);
        Until(static () => GetBannerText() == null);
        Press(Key.C);
        Until(static () => GetBannerText() == "home");
        // C switches the character window: the first press opened it, the second closed it, and
        // this one opens it again. The boss announced now has to wait behind the open window.
        Press(Key.C);
        AnnounceBossKill("Mira:0:1:120");
        Step(5);
        Assert.Null(BattleBroadCast.instance);
        Assert.Empty(_problems);

        // Returns null if the home screen has no queue or if its content is inactive, so null
        // means that no text is visible.
        static string? GetBannerText() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<BannerQueue>()
            is { Content.Host.ActiveSelf: true } line ? line.Text.text : null;
    }

    /// <summary>Regression: the banner waited until the result of a dungeon covered it, and then overlapped the message about the
    /// quest.</summary>
    [Fact]
    public void Banner_of_a_killed_boss_comes_before_the_new_level_and_covers_no_message()
    {
        LogIn("bert");
        Until(static () => !BannerQueue.IsBusy);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        // Alpha 1 means that the level message has faded in completely. The boss therefore
        // interrupts a message that is already on the screen.
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart) && BannerQueue.Alpha == 1);
        Super.HintMainText("Done");
        // The boss has given another level.
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        // Three things compete here: the level message on the screen, a second one that waits, and
        // the boss. He has to come first, so the level window closes and opens again only after
        // his banner.
        AnnounceBossKill("Mira:0:1:120");
        Until(static () => BattleBroadCast.instance != null);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart));
        var line = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>()
            .Single(static label => label.text == "Done").Transform;
        // The position is taken while the banner is visible and compared five steps later, so a
        // line that is still being pushed aside would be noticed.
        var position = line.Position;
        var banner = BattleBroadCast.instance!.Host.GetComponentInChildren<UISprite>()!;
        Step(5);
        Assert.Equal(position, line.Position);
        // The position of the line is converted to the banner's own coordinates, where 0 is the
        // banner's origin. With a height of 120, a line at 70 or -70 is clear of it, while one at
        // 50 lies on it.
        Assert.True(Math.Abs(banner.Transform.InverseTransformPoint(position).Y) > banner.height / 2,
            $"{banner.Transform.InverseTransformPoint(position)}");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart));
        Assert.Null(BattleBroadCast.instance);
        // Full visibility is awaited before zero. Waiting only for zero could succeed at once,
        // before the message has begun to fade in, and IsBusy would then be read too early.
        Until(static () => BannerQueue.Alpha == 1);
        Until(static () => BannerQueue.Alpha == 0);
        Assert.False(BannerQueue.IsBusy);
    }

    /// <summary>
    /// Builds the message of a killed boss and passes it to the client's own notification centre,
    /// so no server and no real fight are needed. The details travel in one text, separated by
    /// colons.
    /// </summary>
    private static void AnnounceBossKill(string text) =>
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NOTIFYMSGWITHGOODS,
        new SVSocketConnectEventArgs
        {
            objectData = new NotifyMsgWithGoodsData
            {
                type = (int)MsgWithGoodsType.KillKuaFuBoss,
                param1 = text
            }
        });

    /// <summary>Servers with companions and lasting decorations remove them in one message with other objects.</summary>
    [Fact]
    public void Objects_removed_by_the_server_disappear()
    {
        const int hero = 77, decorationID = 88, circle = 9300;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var at = Global.Data.GameScene!.Leader!.Coordinate;
        Global.Data.Heros[hero] = new HeroDataMini { RoleID = hero };
        // The decoration starts now and may live for 60,000 ticks. If it disappears during the
        // test, the cause is the message from the server and not its age.
        scene.ServerNewDeco(new DecorationData
        {
            AutoID = decorationID,
            DecoID = circle,
            PosX = at.X,
            PosY = at.Y,
            MapCode = scene.MapCode,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60_000
        });
        // Without this check the empty list at the end would prove nothing, because the circle
        // might never have been drawn.
        Assert.Single(scene.Telegraphs.Circles);
        // Both kinds of objects are in the same message. A handler that stopped after the first
        // list would leave the circle on the ground.
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OBJECTS_LEAVE,
            new SVSocketConnectEventArgs { objectData = new SC_RemoveCreature { heroIds = [hero], decoIds = [decorationID] } });
        Assert.Empty(Global.Data.Heros);
        Assert.Empty(scene.Telegraphs.Circles);
    }

    /// <summary>Two clients on one server: this one and a simulated player.</summary>
    [Fact]
    public void Other_player_is_seen_moving_riding_and_changing_gear()
    {
        const int horse = 6002, wings = 6101, warCry = 104;
        LogIn("anna");
        // The player is disposed by hand near the end, to let him disappear, and once more when
        // the method returns. TestPlayer therefore has to accept a second Dispose.
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var roleID = bert.EnterWithNewRole("Bert").RoleID;
        GSprite? other = null;
        // The sprite appears before its gear is complete. Later steps expect exactly one weapon in
        // the list, so the test goes on only when it is there.
        Until(() => (other = ObjectsManager.FindSprite(roleID))?.WeaponList is { Count: 1 });

        var position = other!.Coordinate;
        // The path consists of cells of 100 units, as pairs of x and y. From 3250, 2850 it would
        // lead from cell 32, 28 to cell 32, 32.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData
        {
            roleID = roleID,
            mapCode = 1,
            action = 2,
            pathString = [position.X / 100, position.Y / 100, position.X / 100, position.Y / 100 + 4]
        }));
        // Running has to be seen first. Bert also stands before he sets off, so waiting for Stand
        // alone could be satisfied by the old state.
        Until(() => other.Action == GActions.Run);
        Until(() => other.cy / 100 == position.Y / 100 + 4 && other.Action == GActions.Stand);

        // Level and coins come before the request to learn, because the war cry requires level 15
        // and a price. The commands go through Bert's connection in this order.
        SendGmCommand("setlev Bert 15");
        Until(() => other.VLevel == 15);
        SendGmCommand("addmoney Bert 5000");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, $"{roleID}:{warCry}");
        // The server has to confirm the skill before it is used, or it could refuse the action
        // that follows.
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL);
        // The war cry is used without a target, hence enemyID -1. Its effect is checked through
        // the buffs in Bert's role data as Anna's client knows them.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ACTTION, DataHelper.ObjectToBytes(new SpriteActionData
        {
            roleID = roleID,
            mapCode = 1,
            action = (int)GActions.Magic,
            toX = position.X / 100,
            toY = position.Y / 100 + 4,
            magicCode = warCry,
            enemyID = -1,
            isAttack = 1
        }));
        Until(() => Global.FindRoleDataByID(roleID)!.BufferDataList is { Count: > 0 });

        SendGmCommand($"additem Bert {wings} 1");
        // The server gives the new item its own id, which differs from the kind of item in the
        // command. Putting it on and taking it off both need this id, so it is read from the
        // answer.
        var worn = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{roleID}:{worn.id}:0");
        Until(() => other!.Wings.Exists());
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{roleID}:{worn.id}");
        Until(() => !other!.Wings.Exists());

        // Bert mounts during an emote, and has his sword in his hand again afterwards.
        SendGmCommand($"additem Bert {horse} 1");
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ACTTION,
            DataHelper.ObjectToBytes(new SpriteActionData { roleID = roleID, mapCode = 1, action = (int)GActions.Xingli, enemyID = -1 }));
        // The emote hides the weapon but keeps it in the list. Waiting for that makes sure that
        // Bert mounts in the middle of the emote, which is the case where the sword could stay
        // hidden.
        Until(() => other!.WeaponList is [{ ActiveSelf: false }]);
        // "1" mounts and "2" dismounts. While riding, the body hangs below the object "zuoqi", and
        // afterwards it has to be back below the sprite's own transform.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "1");
        Until(() => other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent!.Host.Name == "zuoqi"
            && other.WeaponList is [{ ActiveSelf: true }]);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ZUOQI_RIDER, "2");
        Until(() => !other!.mHorseObject.Exists() && other.BodyObject!.Transform.Parent == other.CurrTrans);

        // A key lets the player's own hero mount and dismount.
        var hero = Global.Data.GameScene!.Leader!;
        // The commands for Anna's hero also go through Bert's connection, since a command names
        // the role that it changes.
        SendGmCommand($"setlev {hero.VSName} 15");
        SendGmCommand($"additem {hero.VSName} {horse} 1");
        // The horse has to be in the bag of this client before the key is pressed, because the key
        // acts on what the client knows.
        Until(static () => Global.Data.roleData!.GoodsDataList!.Exists(static item => item.GoodsID == horse));
        Press(Key.H);
        Until(() => hero.mHorseObject.Exists());
        Press(Key.H);
        Until(() => !hero.mHorseObject.Exists());
        bert.Dispose();
        Until(() => ObjectsManager.FindSprite(roleID) == null);
        // Removing the sprite is not enough. The role data of a player who has left must go too,
        // or it would pile up.
        Assert.Empty(Global.Data.OtherRoles);
        Assert.Empty(_problems);

        // Takes the place of the inherited method of the same name within this test: the command
        // is sent by Bert, as a chat text that begins with "-".
        void SendGmCommand(string command) =>
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { roleID = roleID, textMsg = "-" + command }));
    }

    /// <summary>
    /// Covers both directions of an item link: Bert's link has to open in Anna's chat, and then
    /// Anna's link has to reach Bert with the right item.
    /// </summary>
    [Fact]
    public void Linked_item_opens_its_tooltip_for_the_other_player()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var role = bert.EnterWithNewRole("Bert");
        var sword = role.GoodsDataList!.Find(static item => item.Using > 0)!;
        // The link carries the kind and the id of the item, and Bert adds a name of his own,
        // "Excalibur". Anna's label is looked up by the real name of the item, so the invented one
        // must not be shown.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData
        { index = 2, textMsg = $"<b>look</b> ｛{sword.GoodsID}_{sword.Id}_-1000｝{{FF0000}}【Excalibur】{{-}}｛-｝" }));
        var name = $"[{Global.GetGoodsNameByGoodsData(sword, false)}]";
        UILabel? link = null;
        // The label is stored in the same step that looks for it, because its position is needed
        // for the click. The other text of the message must appear literally, with its angle
        // brackets.
        Until(() => (link = Labels().FirstOrDefault(label => label.text == name)) != null);
        Assert.Contains(Labels(), static label => label.text.Contains("<b>look</b>"));
        // A tap on a touchpad can begin and end in one frame.
        var linkPixel = Global.UICamera!.WorldToScreen(link!.Transform.TransformPoint(link.GetComponent<BoxCollider>()!.Center));
        // The pointer gets a frame of its own over the link before the button is used. Press and
        // release are then fed without a step between them, so neither may be lost.
        Input.FeedPointer(new Vector2(linkPixel.X, linkPixel.Y));
        Step();
        Input.FeedButton(0, true);
        Input.FeedButton(0, false);
        Step(2);
        Assert.Equal(Global.GetGoodsNameByGoodsData(sword, false), ChatGoodsTooltip.Current!.Tooltip.Title.text);
        // The item belongs to another player, so its tooltip must not offer any actions such as
        // wearing it.
        Assert.True(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf && ChatGoodsTooltip.Current.Slot.Actions.Count == 0);
        // The tooltip compares the other player's item with the own equipped one.
        Assert.Contains(string.Format(Global.GetLang("当前装备：{0}"), Global.GetGoodsNameByGoodsData(sword, false)),
            ChatGoodsTooltip.Current.Tooltip.Description.text);
        Press(Key.Escape);
        // Escape has to close only the tooltip. If the key went further, it would open the system
        // menu as well.
        Assert.False(ChatGoodsTooltip.Current.Tooltip.Panel.ActiveSelf || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));

        // Anna answers privately: she clicks his name, links her own sword and presses Enter.
        ((IPointerTarget)Labels().First(static label => label.text == "Bert").GetComponent<UIButtonMessage>()!).OnClick();
        // Beside the bag the chat is collapsed until it is needed.
        UITextInput.selection!.isSelected = false;
        // The input gave up the selection just before, so that this key opens the bag and is not
        // taken as text.
        Press(Key.B);
        Step(2);
        var ownSword = Global.Data.roleData!.GoodsDataList!.Find(static item => item.Using > 0)!;
        // InsertGoodsLink has to select the input itself, because the selection is read directly
        // afterwards, without a step. It adds a space after the name, so that the player can go on
        // typing.
        ChatInput.InsertGoodsLink(ownSword);
        var line = (TextBox)UITextInput.selection!;
        Assert.Equal($"[{Global.GetGoodsNameByGoodsData(ownSword, false)}] ", line.Text);
        line.Submit();
        var received = ReceiveMessage();
        // Channel 5 is the private chat. The id is compared, not just the kind of item, because
        // Bert's and Anna's swords may be of the same kind.
        Assert.Equal((5, ownSword.Id), (received.index, new ChatTextItem { DataString = received.DataString }.ShowGoods!.Single().Id));

        // An item of a shop is only named, not linked, because Anna does not own it.
        Step(80);
        AdvanceServerClock(1.1); // The server limits the rate of messages.
        // This item has a kind but no id, like goods offered in a shop. The text still names it,
        // while the list of linked goods has to be empty or absent.
        ChatInput.InsertGoodsLink(new GoodsData { GoodsID = ownSword.GoodsID });
        ((TextBox)UITextInput.selection!).Submit();
        received = ReceiveMessage();
        // The space that was inserted after the name is gone, so the text has been trimmed on its
        // way.
        Assert.Equal(($"[{Global.GetGoodsNameByGoodsData(ownSword, false)}]", 0),
            (received.textMsg, new ChatTextItem { DataString = received.DataString }.ShowGoods?.Count ?? 0));
        Assert.Empty(_problems);

        // Messages that Bert sent himself also arrive at his client. They are skipped, so that the
        // first message from someone else is returned.
        SpritChatData ReceiveMessage()
        {
            SpritChatData received;
            do received = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (received.roleID == role.RoleID);
            return received;
        }

        // The labels are collected anew for each check, since the chat creates and removes lines
        // while the game runs.
        static IEnumerable<UILabel> Labels() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    /// <summary>
    /// Follows texts through the word filter in both directions, then checks how a refused private
    /// chat opens once the refusing player has written first.
    /// </summary>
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
        // "what a 傻瓜" has 9 characters and is filled up with 191 exclamation marks to 200. With
        // the mask it has 10, so only 190 marks fit, and the end of the text is cut to keep the
        // limit.
        Assert.Equal("what a ***".PadRight(200, '!'), ReceiveMessage().textMsg);
        // The dots between the letters must not hide the word from the filter.
        SendMessage(2, "you m.o.r.o.n");
        Until(() => Labels().Any(static label => label.text.Contains("you ***")));
        // The default text of a red envelope is translated.
        foreach (var (greeting, expected) in new[] { ("luck, m.o.r.o.n", "luck, ***"),
            (ConfigRedEnvelop.RedPacketsMessage, "Good fortune to all!") })
        {
            // The envelope does not pass through the server here, so the client itself has to mask
            // the greeting and translate the default one.
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_SHOWHONGBAO,
                new SVSocketConnectEventArgs { objectData = new ShowHongBaoData { sender = "Bert", message = greeting } });
            Until(() => Labels().Any(label => label.text.Contains(expected)));
        }

        // Anna refuses private messages. Bert can answer only after she has written to him.
        ChatInput.StartPrivateChat("Bert");
        Global.Data.SysSetting!.RefusePrivateChat = true;
        SendMessage(5, "psst");
        // The refusal comes back to Bert as a chat message with status 1. Waiting for it proves
        // that "psst" has been handled before Anna writes to him.
        Until(() => bert.Client.TakeReceived()
            .Any(static e => e.CmdID == (int)TCPGameServerCmds.CMD_SPR_CHAT && e.GetObject<SpritChatData>() is { status: 1 }));
        AdvanceServerClock(1.3);
        Step(80);
        ChatInput.FocusAndInsert("yes?");
        ((TextBox)UITextInput.selection!).Submit();
        // Other messages may still be waiting in Bert's queue, so they are read and dropped until
        // Anna's arrives.
        while (ReceiveMessage().textMsg != "yes?") { }
        SendMessage(5, "at last");
        Until(() => Labels().Any(static label => label.text.Contains("at last")));
        // This is checked only after a later message has appeared. By then "psst" would have been
        // shown too if it had been let through.
        Assert.DoesNotContain(Labels(), static label => label.text.Contains("psst"));

        // Bert refuses private chat too. The notice appears below Anna's message.
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData
            {
                index = 5,
                status = 1,
                textMsg = "…",
                toRoleName = Global.Data.roleData!.RoleName
            }));
        Until(static () =>
        {
            // Reading starts at the newest line: with 12 lines in the log, read is 11. The notice
            // is therefore accepted only if it is the last line, below Anna's message.
            var read = ChatLog.Count - 1;
            return ChatLog.ReadNext(ref read)!.Markup.Contains("Bert is not open to private talks");
        });
        Assert.Empty(_problems);

        SpritChatData ReceiveMessage() => bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        // Sends as Bert. Only the private channel, 5, gets a recipient; for the others the name
        // stays empty.
        void SendMessage(int channel, string text)
        {
            AdvanceServerClock(1.1); // The server limits the rate of messages.
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData
                {
                    index = channel,
                    textMsg = text,
                    toRoleName = channel == 5
                    ? Global.Data.roleData!.RoleName
                    : ""
                }));
        }
        static IEnumerable<UILabel> Labels() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentsInChildren<UILabel>();
    }

    /// <summary>Regression: the player wrote his next message before the server had rejected the last one, and the text
    /// disappeared.</summary>
    [Fact]
    public void Text_stays_in_the_input_when_the_last_message_had_an_unknown_recipient()
    {
        LogIn("anna");
        var box = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!;
        AdvanceServerClock(1.1);
        // Since there is no command "trade", the text is treated as a message to a player of that
        // name. Only the server can tell that he does not exist, and its answer takes a moment.
        box.Input.Text = "/trade Carl";
        box.Input.Submit();
        // This is typed before the rejection has arrived. The rejected text wants to return to the
        // same input, where it must not replace the new one.
        ChatInput.FocusAndInsert("wait");
        Until(static () => IsInChat("No player called trade is online, and there is no command /trade."));
        // A few more frames give the returned text the chance to overwrite "wait", so that such an
        // error would not go unnoticed.
        Step(5);
        Assert.Equal("wait", box.Input.Text);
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
        var recipientLabel = chat.GetComponentInChildren<RecipientLabel>()!.Label;
        ChatInput.StartPrivateChat("Bert");
        SendMessage("To Bert", 5);
        // The private chat is left alone for 90 steps and then opened again with Enter. Bert has
        // to remain the recipient, in the label and in what is sent.
        GameLoop.Step(90);
        Press(Key.Enter);
        SendMessage("To Bert", 5);
        // The first tab speaks to players nearby, on channel 1, with an empty label. The fourth
        // one returns to the last private partner, so Bert is the recipient again without being
        // named.
        tabs[0].Button.Press();
        Press(Key.Enter);
        SendMessage("", 1);
        tabs[3].Button.Press();
        Press(Key.Enter);
        SendMessage("To Bert", 5);
        Press(Key.Enter);
        // Escape ends the private chat and not only the typing: when Enter opens the input again,
        // the recipient is the nearby channel.
        Press(Key.Escape);
        Press(Key.Enter);
        SendMessage("", 1);
        Assert.Equal(ChatTypeIndexes.Map, ChatInput.Recipient.Channel);

        // A message without a recipient stays in the input or comes back to it.
        foreach (var (sentText, returnedText) in new[] { ("/t hello", "/t hello"), ("/trade Carl", "/trade Carl") })
        {
            // The two texts take different ways. "/t hello" cannot be sent without a team and
            // stays, while "/trade Carl" goes to the server and comes back after the rejection.
            // Both must end up exactly as typed.
            AdvanceServerClock(1.1);
            Step(80);
            box.Input.Text = sentText;
            box.Input.Submit();
            Step();
            Until(() => box.Input.Text == returnedText);
        }
        Assert.True(IsInChat("No player called trade is online, and there is no command /trade."));
        // A rejected text must not leave the unknown name behind as recipient, so the next message
        // is for players nearby again.
        Assert.Equal((ChatRecipient.Nearby, ""), (ChatInput.Recipient, recipientLabel.text));
        // While a question is open Enter belongs to it.
        UIManager.Instance.OpenUI(UIDefine.Die);
        // The placeholder tells what Enter would do. While the hero is dead it offers only the
        // mouse, and after the window has closed the key is offered again.
        Until(() => box.Input.placeholder == "Click to write");
        UIManager.Close(UIDefine.Die);
        Until(() => box.Input.placeholder == "Enter to write");
        Assert.Empty(_problems);

        // The label is checked before the text is entered, and then the channel on which Bert
        // receives it. This compares what the player was told with what was really sent.
        void SendMessage(string target, int channel)
        {
            AdvanceServerClock(1.1);
            Step(80);
            Assert.Equal(target, recipientLabel.text);
            ChatInput.FocusAndInsert("hello");
            ((TextBox)UITextInput.selection!).Submit();
            SpritChatData received;
            do received = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (received.textMsg != "hello");
            Assert.Equal(channel, received.index);
        }
    }

    /// <summary>"/w Bert hello" is held back until the player has chosen between Bert and the world.</summary>
    [Fact]
    public void World_message_that_begins_with_a_name_may_be_private()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var roleID = bert.EnterWithNewRole("Bert").RoleID;
        // Bert has to be visible to this client first, so that his name at the beginning of a text
        // can be recognized.
        Until(() => ObjectsManager.FindSprite(roleID) != null);
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var input = chat.GetComponentInChildren<ChatBox>()!.Input;
        var recipientLabel = chat.GetComponentInChildren<RecipientLabel>()!.Label;
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        // The name is not at the beginning, so nothing is held back and the world gets the
        // complete text.
        SendMessage("/w hello Bert", "World");
        ReceiveMessage(2, "hello Bert");

        // Case and the comma do not matter when the name is recognized. What returns is only
        // "hello", now addressed to Bert, and sending it again makes it private.
        SendMessage("/w bert, hello", "World");
        Until(() => input.Text == "hello");
        SendMessage(input.Text, "To Bert");
        ReceiveMessage(5, "hello");

        SendMessage("/w bert", "World");
        // If the name is the whole message, nothing would be left without it, so it stays in the
        // input.
        Until(() => input.Text == "bert");
        tabs[2].Button.Press();
        SendMessage("bert", "World");
        ReceiveMessage(2, "bert");

        SendMessage("/w Bert is my friend", "World");
        Until(() => input.Text.Length > 0);
        // Choosing the world tab answers the question. The message is then sent with the name at
        // its beginning and is not held back a second time.
        tabs[2].Button.Press();
        SendMessage("Bert is my friend", "World");
        ReceiveMessage(2, "Bert is my friend");

        // The returned message does not replace new text, and text that is sent too early stays in the input.
        SendMessage("/w Bert meet me", "World");
        // The answer to the held-back message is still open. Submitting must keep this text, and
        // neither send it nor lose it.
        input.Text = "the next one";
        input.Submit();
        Assert.Equal("the next one", input.Text);
        input.isSelected = true;
        // The new text is now addressed to Bert too.
        Until(() => recipientLabel.text == "To Bert");
        Step(80);
        AdvanceServerClock(0.2); // The server limits the rate of messages.
        Assert.Equal("the next one", input.Text);
        input.Submit();
        // The new text goes out first, and only the emptied input takes the held-back "meet me".
        ReceiveMessage(5, "the next one");
        Until(() => input.Text == "meet me");
        // The returned message waits while the input is open, even if it is empty.
        Press(Key.Enter);
        Assert.Equal("", input.Text);
        UITextInput.selection!.isSelected = false;
        Until(() => input.Text == "meet me");

        // Bert logs out while Anna writes to him.
        bert.Client.Send((int)TCPGameServerCmds.CMD_LOG_OUT, "0");
        // Anna still has Bert as recipient, but he is gone. The message fails and returns, and he
        // stays selected, so that she can try again later.
        Until(() => ObjectsManager.FindSprite(roleID) == null);
        SendMessage(input.Text, "To Bert");
        Until(() => input.Text == "meet me");
        Assert.Equal("To Bert", recipientLabel.text);
        // With another recipient selected, the message comes back with its command.
        input.Text = "";
        SendMessage("psst", "To Bert");
        // The recipient changes before the rejection arrives. Plain "psst" would then go to the
        // new channel, so it returns as "/Bert psst" and remains a message for him.
        tabs[1].Button.Press();
        Until(() => input.Text == "/Bert psst");
        Assert.Empty(_problems);

        void SendMessage(string text, string target)
        {
            AdvanceServerClock(1.1);
            Step(80);
            // Otherwise Bert would be the last partner, and his name alone would address him.
            ChatInput.OnPrivateMessage("Mira");
            input.Text = text;
            // The label is updated once per frame, so it can be compared only after a step.
            Step();
            Assert.Equal((text, target), (input.Text, recipientLabel.text));
            input.Submit();
        }

        // Reads Bert's messages until the expected text comes, then checks its channel: 2 for the
        // world, 5 for private. A text on the wrong channel is found but fails the check.
        void ReceiveMessage(int channel, string text)
        {
            SpritChatData received;
            do received = bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            while (received.textMsg != text);
            Assert.Equal(channel, received.index);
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
        var input = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        // Four ways to choose a recipient are combined with two moments, which gives eight runs.
        // Each run ends with the input as typed, so the next can begin with the same text.
        foreach (var selectRecipient in new Action[]
        {
            static () => ChatInput.SelectChannel(ChatTypeIndexes.Team),
            static () => ChatInput.SelectChannel(ChatTypeIndexes.Map),
            static () => ChatInput.StartPrivateChat("Mira"),
            static () => ChatInput.SelectChannelAt(0),
        })
            foreach (var isLate in new[] { false, true })
            {
                Send("/w Bert hello");
                // In the late case the message is already back in the input as "hello", without
                // its command. A change of recipient has to restore the part that was removed.
                if (isLate) Until(() => input.Text == "hello");
                selectRecipient();
                // The choice of the player is remembered here, because the returning message must
                // not change it.
                var recipient = ChatInput.Recipient;
                // Some of these choices also open the input. Then the message has to keep waiting
                // for 20 steps and may return only after the input has been left.
                if (input.isSelected)
                {
                    Step(20);
                    Assert.Equal("", input.Text);
                    input.isSelected = false;
                }
                Until(() => input.Text.Length > 0);
                Assert.Equal(("/w Bert hello", recipient), (input.Text, ChatInput.Recipient));
            }
        // The restored text behaves like a new one: it is held back once more, and this time Bert
        // is kept as the recipient.
        Send(input.Text);
        Until(() => input.Text == "hello");
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        Send(input.Text);
        // If no chat message can be read, the default value is compared, which fails in the same
        // assertion.
        Assert.Equal((5, "hello"), bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>() is { } received
            ? (received.index, received.textMsg)
            : default);
        // The held-back message is settled. The same text, typed as a private message, does not move to the world channel.
        input.Text = "hello";
        // "hello" belongs to the private chat with Bert. Changing the channel puts it aside, so
        // the world channel begins with an empty input.
        ChatInput.SelectChannel(ChatTypeIndexes.World);
        Assert.Equal("", input.Text);
        Assert.Empty(_problems);

        // Mira is made the last partner each time, because the name of the last partner would
        // address him directly and Bert's message would not be held back. The input has to be
        // empty right after sending.
        void Send(string text)
        {
            AdvanceServerClock(0.2); // The server limits the rate of messages.
            Step();
            ChatInput.OnPrivateMessage("Mira");
            input.Text = text;
            input.Submit();
            Assert.Equal("", input.Text);
        }
    }

    /// <summary>The names of team mates and of the last partner address them directly. For other names the player has to choose.</summary>
    [Fact]
    public void Name_of_a_team_mate_makes_a_group_message_private()
    {
        using var bert = FormTeamWithBert();
        using var carl = new TestPlayer(_realm.Address);
        carl.LogIn("carl", "secret");
        carl.EnterWithNewRole("Carl");
        // The team data has to reach the client before the first message. Until then Bert would
        // not count as a team mate.
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        var input = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        SendMessage("/t Carl hello", "Team");
        Until(() => input.Text == "hello");
        // Carl is in sight but not in the team, so his name was held back and removed. Choosing
        // the team puts it back, and the team reads "Carl hello" on channel 4.
        ChatInput.SelectChannel(ChatTypeIndexes.Team);
        SendMessage(input.Text, "Team");
        Assert.Equal((4, "Carl hello"), ReceiveMessage(bert));
        // Bert is a team mate, so his name is enough: the message becomes private at once, and the
        // name and the comma are removed.
        SendMessage("/t bert, psst", "To Bert");
        Assert.Equal((5, "psst"), ReceiveMessage(bert));
        // A name without a text sends nothing and only selects Bert. The next message that he
        // receives is "again".
        SendMessage("/w Bert", "To Bert");
        SendMessage("again", "To Bert");
        Assert.Equal((5, "again"), ReceiveMessage(bert));
        carl.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 5, textMsg = "and I?", toRoleName = Global.Data.roleData!.RoleName }));
        Until(static () => IsInChat("and I?"));
        // Carl receives his own message too. It is taken out of his queue here, because the next
        // read would otherwise return it instead of Anna's answer.
        Assert.Equal((5, "and I?"), ReceiveMessage(carl));
        // After Carl has written he is the last partner. "/r" therefore answers him, and his name
        // now addresses him directly although he is not in the team.
        SendMessage("/r you too", "To Carl");
        Assert.Equal((5, "you too"), ReceiveMessage(carl));
        SendMessage("/w carl: bye", "To Carl");
        Assert.Equal((5, "bye"), ReceiveMessage(carl));
        Assert.Empty(_problems);

        void SendMessage(string text, string target)
        {
            AdvanceServerClock(1.1);
            Step(80);
            input.Text = text;
            // RecipientOf is asked before the text is submitted, since submitting may change the
            // recipient.
            Assert.Equal(target, ChatInput.RecipientOf(text).Label);
            input.Submit();
        }

        // Returns the next chat message, whatever it is. Unlike a search for a certain text, this
        // also notices a message that should not have been sent.
        static (int, string?) ReceiveMessage(TestPlayer player) =>
            player.Client.Wait((int)TCPGameServerCmds.CMD_SPR_CHAT).GetObject<SpritChatData>() is { } received
            ? (received.index, received.textMsg)
            : default;
    }

    /// <summary>
    /// Messages are put directly into the chat log, under the name of Mira, so that the dots of the
    /// tabs can be followed one message at a time.
    /// </summary>
    [Fact]
    public void Private_message_appears_in_the_open_tab_and_unread_tabs_have_a_dot()
    {
        LogIn("anna");
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        ReceiveMessage(2, "seen");
        Assert.Equal("", GetUnreadTabs());
        tabs[2].Button.Press();
        ReceiveMessage(1, "nearby");
        ReceiveMessage(5, "psst");
        // The private message is visible in the open world tab, yet its own tab is still marked.
        // The nearby message is only marked, not shown.
        Assert.Equal("13", GetUnreadTabs());
        Assert.Contains(chat.GetComponentsInChildren<UILabel>(), static label => label.text.Contains("psst"));
        Assert.DoesNotContain(chat.GetComponentsInChildren<UILabel>(), static label => label.text.Contains("nearby"));
        tabs[3].Button.Press();
        Step();
        Assert.Equal("1", GetUnreadTabs());
        // The first tab also shows what was said nearby, so opening it removes the dot from the
        // second tab, which was never opened.
        tabs[0].Button.Press();
        Step();
        Assert.Equal("", GetUnreadTabs());

        // Joins the numbers of the marked tabs, counted from 0: dots on the second and the fourth
        // tab give "13", and no dots give an empty text.
        string GetUnreadTabs() => string.Concat(Enumerable.Range(0, tabs.Count).Where(i => tabs[i].UnreadDot.Host.ActiveSelf));

        void ReceiveMessage(int channel, string text)
        {
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = channel, textMsg = text });
            Step(5);
        }
    }

    [Fact]
    public void Answer_without_a_partner_waits_for_a_recipient()
    {
        LogIn("anna");
        var input = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        input.Text = "/ hello";
        // "/" answers the last partner, but there is none yet, so the text cannot be sent and
        // stays. It is submitted again after Bert has been chosen.
        input.Submit();
        ChatInput.StartPrivateChat("Bert");
        input.Submit();
        Assert.Equal("Bert", ChatInput.Recipient.Name);
    }

    /// <summary>Regression: "/dance" selected a player called "dance" as recipient of the next message.</summary>
    [Fact]
    public void Unknown_command_does_not_change_the_recipient()
    {
        LogIn("anna");
        var input = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        // Mira has to be known from the chat, because that is what makes "/mira" a name and
        // "/dance" an unknown command.
        ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = 2, textMsg = "hello" });
        // The order matters. The list of commands stays in the log once it has been shown, so the
        // case in which it must not appear comes first. "/dance" then has to leave "mira"
        // selected.
        foreach (var (word, recipient, isMessageShown) in new[] { ("/mira", "mira", false), ("/dance", "mira", true) })
        {
            input.Text = word;
            input.Submit();
            Step();
            Assert.Equal((recipient, "", isMessageShown), (ChatInput.Recipient.Name, input.Text, IsInChat("/cheer")));
        }
        // Mira is offline. The message comes back and is selected, so that typing replaces it.
        input.Text = "psst";
        input.Submit();
        Until(() => input.Text.Length > 0);
        Step(60);
        Press(Key.Enter);
        // The whole returned text is selected, so the next typed character would replace it.
        Assert.Equal(("psst", "psst"), (input.Text, input.selectedText));
    }

    /// <summary>
    /// The first Backspace removes the letter "a" and must not do more. Only the second one finds
    /// an empty line and turns the recipient back to players nearby.
    /// </summary>
    [Fact]
    public void Backspace_in_an_empty_line_ends_a_private_chat()
    {
        LogIn("anna");
        ChatInput.StartPrivateChat("Bert");
        // The input is not necessarily open right after StartPrivateChat, so the test waits before
        // it types.
        Until(static () => UITextInput.selection != null);
        UITextInput.selection!.Insert("a");
        Press(Key.Backspace);
        Assert.Equal("Bert", ChatInput.Recipient.Name);
        Press(Key.Backspace);
        Assert.Equal(ChatRecipient.Nearby, ChatInput.Recipient);
    }

    /// <summary>A private draft stays with its recipient, whatever the player selects and whichever player writes to him.</summary>
    [Fact]
    public void Private_draft_is_never_sent_to_another_recipient()
    {
        LogIn("anna");
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var input = chat.GetComponentInChildren<ChatBox>()!.Input;
        var tabs = chat.GetComponentInChildren<ChatTabs>()!.Tabs;
        // The private tab is opened before there is any partner, so this draft has no recipient at
        // first.
        tabs[3].Button.Press();
        input.Text = "for one";
        // Each row has an action, the expected recipient and the expected text, and begins where
        // the previous one ended. The draft without a recipient goes to Bert, the first partner
        // chosen, so Carl finds an empty input. Text added for Bert is shown alone at first, and
        // joined to his old draft when he is selected again.
        foreach (var (selectRecipient, recipient, text) in new (Action, string, string)[]
        {
            (() => tabs[2].Button.Press(), "", ""),
            (() => tabs[3].Button.Press(), "", "for one"),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one"),
            (static () => ChatInput.StartPrivateChat("Carl"), "Carl", ""),
            (() => tabs[0].Button.Press(), "", ""),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one"),
            // New text for the same player is appended to his draft.
            (() => tabs[2].Button.Press(), "", ""),
            (AppendText, "Bert", "and more"),
            (() => tabs[0].Button.Press(), "", ""),
            (static () => ChatInput.StartPrivateChat("Bert"), "Bert", "for one and more"),
        })
        {
            selectRecipient();
            Assert.Equal((recipient, text), (ChatInput.Recipient.Name, input.Text));
        }
        ChatInput.OnPrivateMessage("Mira");
        input.Text = "/ hello";
        // Carl writes between typing and sending. The answer was begun while Mira was the last
        // partner, so it still has to go to her.
        ChatInput.OnPrivateMessage("Carl");
        input.Submit();
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        // Mira is offline. The message comes back and is still addressed to her.
        Until(() => input.Text.Length > 0);
        // The returned text is sent again although Carl was the last to write, and it must not
        // move to him.
        input.Submit();
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        ChatInput.StartPrivateChat("mira");
        // The recipient was chosen in lower case. A message from the player herself corrects the
        // spelling, and she must not be treated as a second person.
        ChatInput.OnPrivateMessage("Mira");
        Assert.Equal("Mira", ChatInput.Recipient.Name);
        // The text moves to the large chat window and back.
        input.Text = "begun here";
        // The small input gets a frame with the new text before the large window opens. The text
        // then has to be in only one of the two, or it could be sent twice.
        Step();
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        var large = Wait<ChatPart>().Input;
        Assert.Equal(("begun here", ""), (large.Text, input.Text));
        large.Text = "and there";
        Step();
        UIManager.Close(UIDefine.eChatBox);
        Step(2);
        Assert.Equal("and there", input.Text);
        Assert.Empty(_problems);

        // Writes while another channel is selected and then turns to Bert, which takes this text
        // along to him.
        void AppendText()
        {
            input.Text = "and more";
            ChatInput.StartPrivateChat("Bert");
        }
    }

    /// <summary>Anna invites Bert with the button of the target frame, and he invites her after she has left the team.</summary>
    [Fact]
    public void Team_can_be_formed_and_left()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var ownRoleID = Global.Data.roleData!.RoleID;
        var roleID = bert.EnterWithNewRole("Bert").RoleID;
        GSprite? other = null;
        Until(() => (other = ObjectsManager.FindSprite(roleID)) != null);
        // The target frame shows the selected sprite, and its invite button is the one that is
        // tested.
        Global.Data.GameScene!.SelectedSprite = other;
        var targetFrame = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Until(() => targetFrame.InviteBtn.IsActiveAndEnabled);
        // The button follows a change of language.
        var language = Global.Language;
        Global.Language = "zh";
        Until(() => targetFrame.InviteBtn.Text == "邀请组队");
        // The language is restored at once, because it is a global setting and later checks depend
        // on it.
        Global.Language = language;
        targetFrame.InviteBtn.Press();
        // Bert may accept only after the invitation has arrived, as the server would not know of
        // one before.
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        SendTeamCommand(TeamCmds.Accept);
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 });
        // A team mate gets a coloured name and an icon, and the leader another icon. These values
        // are compared again after the removal, when the marks have to disappear.
        Assert.Equal((UITools.ParseColor("5AAC46"), FlagsTypes.TeamMember), (other!.NameColor, other.TeamIcon));
        Assert.Equal(FlagsTypes.TeamLeader, Global.Data.GameScene.Leader!.TeamIcon);
        Until(() => !targetFrame.InviteBtn.IsActiveAndEnabled);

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
            // The question stays open for 65 steps and the team has to be unchanged, so nothing is
            // removed before the answer. Escape keeps Bert, and Enter removes him.
            Step(65);
            Assert.Equal(2, TeamState.Team!.TeamRoles!.Count);
            Press(answer);
            Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        }
        // The team survives with Anna alone in it, which is why she can be asked to leave it
        // further down.
        Until(static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 1 });
        Assert.Equal((Color.White, FlagsTypes.TeamNone), (other.NameColor, other.TeamIcon));
        Assert.Equal(FlagsTypes.TeamNone, Global.Data.GameScene.Leader.TeamIcon);
        var input = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        input.Text = "/t hello";
        input.Submit();
        // Nobody would receive a team message in a team of one, so it is not sent and stays in the
        // input.
        Assert.Equal("/t hello", input.Text);
        input.Text = "";
        window.LeaveBtn.Press();
        Wait<MyMessageBoxPart>();
        Step(65);
        Press(Key.Enter);
        Until(static () => Global.Data.CurrentTeamData == null);
        Press(Key.Escape);
        Press(Key.Escape);

        // The first of several quick clicks may come before the player has read the invitation. The second one accepts it, and a third
        // changes nothing.
        SendTeamCommand(TeamCmds.Invite);
        var acceptButton = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TeamInvitePrompt>()!
            .YesBtn;
        Until(() => acceptButton.IsActiveAndEnabled);
        Input.FeedPointer(ToPixel(acceptButton));
        var clicks = 0;
        // The clicks follow pauses of 14, 14 and 0 steps. After the first the question must still
        // be there, and after the second it is answered.
        foreach (var pause in new[] { 14, 14, 0 })
        {
            Step(pause);
            Input.FeedButton(0, true);
            Step();
            Input.FeedButton(0, false);
            Step();
            Assert.Equal(clicks++ == 0, TeamState.FirstQuestion != null);
        }
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == roleID);
        TeamState.SendOnce(TeamCmds.Leave);
        Until(static () =>
        {
            // This is checked on each try while the test waits, because the hint that it is too
            // late may be visible only for a short time. The third click would cause it if it sent
            // another answer.
            Assert.DoesNotContain(Global.GetLang("太晚了，再问一次吧。"), Super.goodsHintDict.Keys);
            return Global.Data.CurrentTeamData == null;
        });

        SendTeamCommand(TeamCmds.Invite);
        Until(static () => TeamState.FirstQuestion != null);
        Step(40); // The prompt ignores keys at first.
        Press(Key.Y);
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == roleID);
        bert.Client.Dispose();
        // When the leader loses his connection, the leadership goes to Anna. Bert stays in the
        // list as offline, hence the states 1 and 0 in this order.
        Until(() => Global.Data.CurrentTeamData?.LeaderRoleID == ownRoleID);
        Assert.Equal([1, 0], Global.Data.CurrentTeamData!.TeamRoles!.Select(static member => member.OnlineState));
        Assert.Empty(_problems);

        // A team command consists of the sender, the number of the command and the other player,
        // separated by colons.
        void SendTeamCommand(TeamCmds teamCommand) =>
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{roleID}:{(int)teamCommand}:{ownRoleID}");
    }

    [Fact]
    public void Former_team_mate_is_listed_as_a_player_at_once()
    {
        using var bert = FormTeamWithBert();
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        TeamPart.Open(bert.RoleID);
        var window = Wait<TeamPart>();
        // The window stays open for a while before the team changes, so Bert's appearance cannot
        // come from the first filling of the list.
        Step(240);
        TeamState.SendOnce(TeamCmds.Leave);
        Until(() =>
        {
            // Checked on each try: between leaving the team and listing Bert, the window must not
            // claim for even a moment that there are no players.
            Assert.False(window.NoPlayersLabel.IsActiveAndEnabled);
            return window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>()
                .Exists(static row => row.IsActiveAndEnabled && row.PlayerName.text == "Bert");
        });
    }

    /// <summary>His team mates have left, or no player has joined yet.</summary>
    [Fact]
    public void Player_alone_in_his_team_can_be_invited()
    {
        using var bert = FormTeamWithBert();
        using TestPlayer carl = new(_realm.Address), dora = new(_realm.Address);
        foreach (var (player, name) in new[] { (carl, "Carl"), (dora, "Dora") })
        {
            player.LogIn(name, "secret");
            player.EnterWithNewRole(name);
        }
        // Carl's team has a leader and nobody else. He has a team id, but he can still be invited.
        SendTeamCommand(carl, TeamCmds.CreateTeam);
        // Both facts come in separate messages: the client has to know that Carl has a team, and
        // that its own team is complete.
        Until(() => Global.Data.OtherRoles.GetValueOrDefault(carl.RoleID) is { TeamID: > 0 } && TeamState.Team is { TeamRoles.Count: 2 });
        Global.Data.GameScene!.SelectedSprite = ObjectsManager.FindSprite(carl.RoleID);
        var inviteButton = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!
            .InviteBtn;
        Until(() => inviteButton is { IsActiveAndEnabled: true, Text: "Invite" });
        TeamPart.Open(bert.RoleID);
        var window = Wait<TeamPart>();
        TeamRow? row = null;
        // The row is stored while it is searched for, because its note is read afterwards. The
        // note must not say that he is in a team.
        Until(() => (row = window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>().Find(static row => row.IsActiveAndEnabled
            && row.PlayerName.text == "Carl")) != null);
        Assert.DoesNotContain("In a team", row!.Note.text);
        SendTeamCommand(carl, TeamCmds.Invite, dora.RoleID);
        dora.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        SendTeamCommand(dora, TeamCmds.Accept, carl.RoleID);
        // With Dora, Carl's team has two members. From then on the button of the target frame must
        // disappear while he is still selected.
        Until(() => !inviteButton.IsActiveAndEnabled);
        Assert.Empty(_problems);

        // Commands without another player, such as founding a team, send 0 as the other role.
        static void SendTeamCommand(TestPlayer player, TeamCmds teamCommand, int otherRoleID = 0) =>
            player.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{player.RoleID}:{(int)teamCommand}:{otherRoleID}");
    }

    /// <summary>The team window lists players on the same map. From the chat a player can be invited on any map.</summary>
    [Fact]
    public void Player_out_of_sight_can_be_invited()
    {
        LogIn("anna");
        using var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        var roleID = bert.EnterWithNewRole("Bert").RoleID;
        Until(() => ObjectsManager.FindSprite(roleID) != null);
        // Bert stays on the map but moves so far away that his sprite is removed. The team window
        // has to find him without it.
        SendMessage("-moveto 1 3250 5850");
        Until(() => ObjectsManager.FindSprite(roleID) == null);
        Press(Key.P);
        var window = Wait<TeamPart>();
        Until(() => window.NearbyPlayers.Host.GetComponentsInChildren<TeamRow>()
            .Exists(static row => row.IsActiveAndEnabled && row.PlayerName.text == "Bert"));
        // Enter opens the chat and does not create a team.
        Press(Key.Enter);
        Assert.NotNull(UITextInput.selection);
        Press(Key.Escape);
        Press(Key.Escape);

        SendMessage("-moveto 2 3850 4450");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        // The simulated player has no map to load. The test reports it for him, so that the server
        // can complete the change.
        bert.ReportMapLoaded(roleID);
        var target = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RecipientLabel>()!;
        Step(2);
        // The chat has no private recipient yet, so there is nobody whom this button could invite.
        Assert.False(target.InviteBtn.IsActiveAndEnabled);
        // Beside a window the chat collapses as soon as the player stops typing.
        Press(Key.B);
        ChatInput.StartPrivateChat("Bert");
        Until(() => target.InviteBtn.IsActiveAndEnabled);
        // The pattern "is var at" always matches and only gives the projected point a name, so the
        // default value is not used.
        Input.FeedPointer(Global.UICamera!.WorldToScreen(target.InviteBtn.Transform.Position) is var at ? new(at.X, at.Y) : default);
        // A double click must not cause the message that he was already invited.
        var isMessageShown = false;
        // The observer remembers a hint of this kind at any time during the test. Looking only at
        // the end could overlook one that has already vanished.
        UIEventCenter.Instance.RegisterObserver(EventType.GoodsHint,
            eventData => isMessageShown |= eventData is DefaultEventObject { Param: [_, 8, ..] });
        // The button goes down, up, down and up again, each for three steps, which makes two
        // clicks.
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step(3);
        }
        Assert.Equal([$"{(int)TeamCmds.Invite}", $"{Global.Data.RoleID}"],
            bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM).SVFields![..2]);
        // An invitation alone does not create a team on this client. It exists only after Bert has
        // accepted.
        Assert.Null(TeamState.Team);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{roleID}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        Until(static () => TeamState.Team is { TeamRoles.Count: 2 });
        // A late hint gets 60 more steps to appear before its absence is checked.
        Step(60);
        Assert.False(isMessageShown);
        Until(() => !target.InviteBtn.IsActiveAndEnabled);
        Assert.Empty(_problems);

        void SendMessage(string text) => bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = roleID, textMsg = text }));
    }

    /// <summary>A key press that was meant for one invitation does not answer the next. Players who ask again wait behind others.</summary>
    [Fact]
    public void First_invitation_comes_before_repeated_ones()
    {
        LogIn("anna");
        Invite(11, "Nag", 60);
        Until(static () => TeamState.FirstQuestion?.OtherRoleID == 11);
        Step(40);
        // Nag has been here first, but his invitation carries 60 seconds and Bert's 0. Bert
        // therefore moves to the front.
        Invite(12, "Bert", 0);
        Step(7);
        // Only seven steps have passed since the question changed, so this key still belongs to
        // the one before and must be ignored. After 40 more steps the same key refuses Bert, and
        // Nag is next.
        Press(Key.X);
        Assert.Equal(12, TeamState.FirstQuestion!.OtherRoleID);
        // The keys also work while the hero is dead.
        UIManager.Instance.OpenUI(UIDefine.Die);
        Wait<RevivePart>();
        Step(40);
        Press(Key.X);
        Assert.Equal(11, TeamState.FirstQuestion!.OtherRoleID);
        Assert.Empty(_problems);

        // Hands the invitation to TeamState without a server, so the waiting time can be chosen
        // freely.
        static void Invite(int roleID, string name, int secondsWaited) =>
            TeamState.OnTeamEvent(new TeamUIItem { TeamCmd = (int)TeamCmds.Invite, OtherRoleID = roleID, OtherRoleName = name },
                secondsWaited);
    }

    /// <summary>The request was settled in another way, or the server no longer knows it.</summary>
    [Fact]
    public void Settled_request_to_join_disappears_from_prompt_and_chat()
    {
        LogIn("bert");
        using var anna = new TestPlayer(_realm.Address);
        anna.LogIn("anna", "secret");
        var ownRoleID = Global.Data.roleData!.RoleID;
        var roleID = anna.EnterWithNewRole("Anna").RoleID;
        TeamState.SendOnce(TeamCmds.CreateTeam);
        Until(static () => TeamState.Team != null);
        // The founder did this himself, so the chat does not need to tell him.
        Assert.False(IsInChat("You lead a team."));
        SendTeamCommand(TeamCmds.Join, ownRoleID);
        // A request is shown in two places, as a prompt and as a chat line with the links
        // "[Accept]" and "[No]". Both have to vanish together when it is settled.
        Until(static () => TeamState.FirstQuestion != null && CountAnswerLinks() == 2);
        // Inviting the player who has asked to join accepts his request.
        TeamState.SendOnce(TeamCmds.Invite, roleID);
        Until(static () => TeamState.FirstQuestion == null && CountAnswerLinks() == 0);

        // This request is made up on the client. The server has no player 99 who asked, so it is a
        // request that only the client still believes in.
        TeamState.OnTeamEvent(new TeamUIItem { TeamCmd = (int)TeamCmds.Join, OtherRoleID = 99, OtherRoleName = "Carl" }, 0);
        Until(static () => CountAnswerLinks() == 2);
        // An answer cannot be sent while a map loads, even with a double click.
        Step(40);
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        Input.FeedPointer(ToPixel(home.GetComponentInChildren<TeamInvitePrompt>()!.YesBtn));
        // While this is false the client behaves as during the loading of a map. Clicks on the
        // button must not use up the question, since the answer could not be sent.
        GameInstance.Game.CurrentSession.PlayGame = false;
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step(3);
        }
        GameInstance.Game.CurrentSession.PlayGame = true;
        Assert.Equal(99, TeamState.FirstQuestion?.OtherRoleID);
        SendGmCommand("moveto 2 3850 4450");
        // After the change of map the request must be gone, with its prompt and both links.
        Until(static () => Global.Data.GameScene?.MapCode == 2 && TeamState.FirstQuestion == null && CountAnswerLinks() == 0);
        Assert.Empty(_problems);

        void SendTeamCommand(TeamCmds teamCommand, int otherRoleID) =>
            anna.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{roleID}:{(int)teamCommand}:{otherRoleID}");
        // The home screen may not exist while the map changes. In that case no links are counted,
        // and the wait can go on.
        static int CountAnswerLinks() =>
            UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj().GetComponentsInChildren<UILabel>()
            .Count(static label => label.text is "[Accept]" or "[No]") ?? 0;
    }

    /// <summary>The frame shows each hit on a team mate in sight. It is grey if he is dead, on another map or offline. A click then opens
    /// the team window.</summary>
    [Fact]
    public void Team_mate_frame_shows_health_and_selects_the_player()
    {
        const int Meadow = 2;
        using var bert = FormTeamWithBert();
        var roleID = bert.RoleID;
        var scene = Global.Data.GameScene!;
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        Until(() => FindFrame() is { StatusText.text: "100%", Portrait.GrayScale: false } && ObjectsManager.FindSprite(roleID) != null);
        // Half of the life is given directly to the scene, while the server still has the full
        // value. The frame has to follow the sprite that is in sight, not the slower team data.
        scene.ServerRealife(roleID, 0, 0, 0, (long)ObjectsManager.FindSprite(roleID)!.VLifeMax / 2, 0, 0);
        Until(() => FindFrame()!.StatusText.text == "50%");
        FindFrame()!.Button.Press();
        Assert.Equal(roleID, scene.Targets.SelectedID);

        // Outside the screen, but still loaded.
        scene.SelectedSprite = null;
        MoveTo(bert, "1 3250 2850");
        Until(() => ObjectsManager.FindSprite(roleID) is { cy: > 2700 });
        // Bert's sprite still exists but cannot be seen, so selecting him would confuse the
        // player. The click opens the team window instead.
        FindFrame()!.Button.Press();
        Assert.NotEqual(roleID, scene.Targets.SelectedID);
        Wait<TeamPart>();
        UIManager.Close(UIDefine.eTeamPart);

        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = roleID, textMsg = $"-moveto {Meadow} 3850 4450" }));
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        Until(() => FindFrame() is { StatusText.text: "Goldwheat Meadow", Portrait.GrayScale: true });
        var npc = ObjectsManager.SpriteList.Values.First(static sprite => sprite.SpriteType == GSpriteTypes.NPC);
        // Another target is selected first, to show that a click on the grey frame opens the
        // window and leaves the target as it is.
        scene.SelectedSprite = npc;
        FindFrame()!.Button.Press();
        Assert.Equal(npc.RoleID, scene.Targets.SelectedID);
        var window = Wait<TeamPart>();
        Until(() => window.GoBtn.isEnabled);
        window.GoBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eTeamPart));
        Assert.Equal(Meadow, Global.Data.AutoTravel.Goal!.MapID);
        // The journey is stopped once its goal has been checked. Otherwise the hero would walk to
        // another map during the remaining steps.
        scene.CancelAutoFindRoad(true);

        var team = TeamState.Team!;
        // Bert's data has a maximum life of 100 and no current life, so he counts as fallen
        // although he is online.
        ReceiveTeamData(online: 1);
        Assert.True(IsInChat("Bert has fallen."));
        Until(() => FindFrame()!.StatusText.text == "Fallen");
        ReceiveTeamData(online: -1);
        ReceiveTeamData(online: 0);
        // The player's own connection was lost for a moment, and the server sends the old state again.
        ReceiveTeamData(online: 0, ownState: 0);
        // After a server restart the other players are still logging in.
        ReceiveTeamData(online: 1);
        TeamState.OnReconnected();
        ReceiveTeamData(online: 0);
        // All changes are judged together: the chat has to say that Bert has left the game. The
        // later change from 1 to 0 came after a reconnect and must not be reported as a lost
        // connection.
        Assert.Equal((true, false), (IsInChat("Bert has left the game."), IsInChat("has lost the connection.")));
        bert.Client.Dispose();
        Until(() => FindFrame()!.StatusText.text == "Offline");
        Global.Data.SysSetting!.HideTeamMembersFace = true;
        Until(() => FindFrame() == null);
        Assert.Empty(_problems);

        // Returns null if no frame is visible. With two visible frames SingleOrDefault throws, so
        // a duplicate frame for Bert also fails the test.
        TeamMemberFrame? FindFrame() =>
            home.GetComponentsInChildren<TeamMemberFrame>().SingleOrDefault(static frame => frame.IsActiveAndEnabled);
        // Builds the complete team as the server would send it, with this player first and Bert
        // second. Only the two online states vary.
        void ReceiveTeamData(int online, int ownState = 1) =>
            TeamState.OnTeamData(new TeamData
            {
                TeamID = team.TeamID,
                LeaderRoleID = team.LeaderRoleID,
                TeamRoles = [new() { RoleID = Global.Data.roleData!.RoleID, RoleName = Global.Data.roleData.RoleName,
                    OnlineState = ownState },
            new() { RoleID = roleID, RoleName = "Bert", OnlineState = online, MapCode = Meadow, MaxLifeV = 100 }]
            });
    }

    /// <summary>Bert goes on to another map and to an NPC there. Anna stops beside them, not inside.</summary>
    [Fact]
    public void Following_a_team_mate_continues_over_map_changes()
    {
        const int John = 208;
        using var bert = FormTeamWithBert();
        var roleID = bert.RoleID;
        var scene = Global.Data.GameScene!;
        MoveTo(bert, "1 4950 3350");
        TeamPart.Open(roleID);
        var window = Wait<TeamPart>();
        // The team data has to contain Bert's new position first. Following would otherwise begin
        // with a walk to the old one.
        Until(() => window.GoBtn.isEnabled && TeamState.Team!.TeamRoles!.Find(member => member.RoleID == roleID)!.PosX == 4950);
        window.GoBtn.Press();
        // Bert changes the map only when Anna is already running, so her journey has to be
        // extended while it is under way.
        Until(() => scene.Leader!.Action == GActions.Run);
        MoveTo(bert, "2 1250 3150");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && StoryBot.IsInWorld);
        Until(() => ObjectsManager.FindSprite(roleID) != null);
        // Being on the same map and seeing Bert does not end the journey. It ends only beside him.
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        // Bert goes to the east of John, so that Anna has to pass John.
        MoveTo(bert, "2 4450 4650");
        Until(static () => Global.Data.AutoTravel.Legs == null);
        // The hero is read from the current scene again, because the one taken at the beginning
        // belongs to the first map.
        var leader = Global.Data.GameScene!.Leader!;
        var friend = ObjectsManager.FindSprite(roleID)!;
        var john = ObjectsManager.FindSpriteByExtensionID(John)!;
        Assert.Equal(new Point(4450, 4650), friend.Coordinate);
        // Less than 90 units would put the two heroes into each other, and more than 300 would not
        // be a meeting. John has the same lower limit.
        Assert.InRange(Global.GetTwoPointDistance(leader.Coordinate, friend.Coordinate), 90, 300);
        Assert.InRange(Global.GetTwoPointDistance(leader.Coordinate, john.Coordinate), 90, 500);
        Assert.Empty(_problems);
    }

    /// <summary>The hero never enters or leaves a dungeon automatically.</summary>
    [Fact]
    public void Following_a_team_mate_ends_at_a_dungeon()
    {
        const int Well = 7;
        using var bert = FormTeamWithBert();
        var roleID = bert.RoleID;
        foreach (var name in new[] { "Bert", Global.Data.roleData!.RoleName }) SendGmCommand(bert, $"setlev {name} 8");
        MoveTo(bert, "1 4950 3350");
        // Both the position of the team mate and Anna's new level have to arrive before she sets
        // off, because they come independently of each other.
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == roleID)?.PosX == 4950 && Global.Data.roleData.Level == 8);
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == roleID)!));
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{roleID}:{Well}:0");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        Until(static () => IsInChat("Bert has gone into a dungeon"));
        // The chat explains why the hero stops, and the action at the end of the journey must no
        // longer be to follow him.
        Assert.False(Global.Data.AutoTravel.ArrivalAction.IsFollowing);
        // Anna enters after Bert, and he leaves before she has reached him.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{Global.Data.RoleID}:{Well}:0", inWorld: true);
        Until(static () => Global.Data.GameScene is { MapCode: Well, Leader: not null } && StoryBot.IsInWorld);
        MoveTo(bert, "2 4450 4650");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        // Bert has to be gone from the dungeon, both in the team data and as a sprite, before
        // following is started with his old position in it.
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == roleID)?.MapCode == 2
            && ObjectsManager.FindSprite(roleID) == null);
        Global.Data.GameScene!.StartFollowTarget(roleID, Well, 2250, 1350);
        Assert.True(Global.Data.AutoTravel.ArrivalAction.IsFollowing);
        Until(static () => IsInChat("Bert has left the dungeon"));
        Assert.Null(Global.Data.AutoTravel.Legs);
        // Anna leaves to follow Bert, and he enters again.
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == roleID)!));
        Step(2);
        // Anna started this journey herself, so it may lead out of the dungeon. Bert enters again
        // before she has reached the exit.
        Assert.Equal(2, Global.Data.AutoTravel.Goal?.MapID);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_ENTERFUBEN, $"{roleID}:{Well}:0");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        Until(() => ObjectsManager.FindSprite(roleID) != null);
        Step(30);
        // Without a goal the journey has ended, which is as good as a goal inside the dungeon, so
        // null is replaced by the dungeon's number. She must not go on to map 2.
        Assert.Equal((Well, Well), (Global.Data.GameScene.MapCode, Global.Data.AutoTravel.Goal?.MapID ?? Well));
        Assert.Empty(_problems);
    }

    /// <summary>The boat is only for heroes far into the main story. Anna's hero has just begun it.</summary>
    [Fact]
    public void Following_a_team_mate_ends_at_a_locked_gate()
    {
        using var bert = FormTeamWithBert();
        var roleID = bert.RoleID;
        SendGmCommand(bert, $"setlev {Global.Data.roleData!.RoleName} 15");
        MoveTo(bert, "1 4950 3350");
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == roleID)?.PosX == 4950 && Global.Data.roleData.Level == 15);
        Assert.True(TeamState.TryFollow(TeamState.Team!.TeamRoles!.Find(member => member.RoleID == roleID)!));
        // Bert jumps to a map that Anna's hero cannot reach yet. The journey towards him has to be
        // given up with a message, and not wait at the gate.
        MoveTo(bert, "6 6450 10800");
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        bert.ReportMapLoaded(roleID);
        Until(static () => IsInChat("You cannot get there."));
        Assert.Null(Global.Data.AutoTravel.Legs);
        Assert.Empty(_problems);
    }

    /// <summary>The hero waits at the last known position and has arrived when the other player is back.</summary>
    [Fact]
    public void Following_a_team_mate_survives_his_reconnect()
    {
        using var bert = FormTeamWithBert();
        var roleID = bert.RoleID;
        MoveTo(bert, "1 4950 3350");
        Until(() => TeamState.Team?.TeamRoles?.Find(member => member.RoleID == roleID)?.PosX == 4950);
        Assert.True(TeamState.TryFollow(GetTeamMate()));
        bert.Client.Dispose();
        Until(() => GetTeamMate().OnlineState == 0);
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Stand);
        // Nobody stands at the last known position, so the lower limit is 0 here. After Bert's
        // return it is 90, because the hero must not stand inside him.
        Assert.InRange(Global.GetTwoPointDistance(Global.Data.GameScene!.Leader!.Coordinate, new Point(4950, 3350)), 0, 300);
        // Standing still is not the end: the legs of the journey remain, which shows that she is
        // still waiting for him.
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        // Bert returns with the role he had before. He joins the game server, lists his roles,
        // enters and reports the map, in this order.
        bert.JoinGameServer();
        bert.ListRoles();
        bert.Enter(roleID);
        bert.ReportMapLoaded(roleID);
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Assert.InRange(Global.GetTwoPointDistance(Global.Data.GameScene!.Leader!.Coordinate, new Point(4950, 3350)), 90, 300);
        Assert.Empty(_problems);

        // Looks the member up anew each time, because each message about the team may bring new
        // objects.
        TeamMemberData GetTeamMate() => TeamState.Team!.TeamRoles!.Find(member => member.RoleID == roleID)!;
    }

    [Fact]
    public void Flood_of_hostile_messages_does_not_stretch_the_chat()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        // The four texts attack the layout in different ways: nested tags with a huge font, 900
        // letters without a break, 60 emojis, and a right-to-left mark followed by letters with
        // four accents each.
        var texts = new[]
        {
            string.Concat(Enumerable.Repeat("<font size=200><a href='OpenUI_52'>", 9)), new string('W', 900),
                string.Concat(Enumerable.Repeat("［:D］", 60)),
                "\u202E" + string.Concat(Enumerable.Repeat("e\u0301\u0301\u0301\u0301", 40)),
        };
        // Each text also serves as the name of the sender, and the messages are spread over the
        // channels 0 to 5.
        for (var i = 0; i < 1000; i++)
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = texts[i % 4], index = i % 6, textMsg = texts[i % 4] });
        Step(60);
        var view = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChatBox)!.GetObj().GetComponentInChildren<ChatView>()!;
        var lines = view.Host.GetComponentsInChildren<RichTextHost>().ToList();
        // Of 1,000 messages only as many rows may exist as the view allows. At least one is
        // required, since the check of the heights would pass with an empty list.
        Assert.InRange(lines.Count, 1, view.MaxEntries);
        Assert.All(lines.SelectMany(static line => line.Host.GetComponentsInChildren<UILabel>()),
            static label => Assert.InRange(label.height, 1, 30));
    }

    [Fact]
    public void Emoji_does_not_change_the_row_height()
    {
        LogIn("anna");
        foreach (var text in new[] { "hello", "hello ［:D］" })
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Bert", index = (int)ChatTypeIndexes.World, textMsg = text });
        Step(10);
        Assert.True(UIManager.Instance.TryGetUI<HomeUIPart>(out var home));
        var view = home.GetComponentInChildren<ChatView>()!;
        var lines = view.Host.GetComponentsInChildren<RichTextHost>().Where(static line => line.html!.Contains("hello")).ToList();
        // Both rows have to be exactly one row high, so the emoji neither makes its line taller
        // nor wraps it. A third or absent row fails too.
        Assert.Equal([view.RowHeight, view.RowHeight], lines.ConvertAll(static line => line.Height));
    }

    [Fact]
    public void Scrolled_back_chat_stays_until_the_player_writes()
    {
        LogIn("anna");
        Assert.True(UIManager.Instance.TryGetUI<HomeUIPart>(out var home));
        var view = home.GetComponentInChildren<ChatView>()!;
        var input = home.GetComponentInChildren<ChatBox>()!.Input;
        // Twelve messages fill more than the visible part, so that there is something to scroll
        // back to.
        for (var i = 0; i < 12; i++) ReceiveMessage();
        Assert.True(view.IsAtEnd);
        view.Scroll.MoveRelative(new Vector3(0, -3 * view.RowHeight, 0));
        Step();
        var position = view.Scroll.Transform.LocalPosition;
        ReceiveMessage();
        // A new message arrives below. It must not move the lines that the player is reading, so
        // the position is compared exactly.
        Assert.Equal(position, view.Scroll.Transform.LocalPosition);
        // A dot marks the new message.
        var world = home.GetComponentInChildren<ChatTabs>()!.Tabs[2];
        Assert.True(world.UnreadDot.Host.ActiveSelf);
        // An open window collapses the chat, which then expands again.
        foreach (var isOpen in new[] { true, false })
        {
            if (isOpen) UIManager.Instance.OpenUI(UIDefine.eBackPack);
            else UIManager.Close(UIDefine.eBackPack);
            // The chat needs some frames to collapse or to expand, and the position is compared
            // only after both.
            Step(30);
        }
        Assert.Equal(position, view.Scroll.Transform.LocalPosition);
        ChatInput.FocusAndInsert("what?");
        input.Submit();
        Step(2);
        // Writing a message is taken as the wish to see the present: the view jumps to the end and
        // follows new messages again.
        Assert.True(view.IsAtEnd);
        ReceiveMessage();
        Assert.True(view.IsAtEnd);
        Assert.False(world.UnreadDot.Host.ActiveSelf);
        // Scrolled to the oldest messages beside a window: when the chat expands, newer ones fill the space.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Step(30);
        view.Scroll.MoveRelative(new Vector3(0, -99 * view.RowHeight, 0));
        // Ninety-nine rows are more than there are, so the view is first pulled back to its oldest
        // message.
        view.Scroll.RestrictWithinBounds(instant: true);
        Step();
        UIManager.Close(UIDefine.eBackPack);
        Step(30);
        // After the expansion there must be nothing left to correct, which means no empty space in
        // the view. It must not have jumped to the end either.
        Assert.False(view.IsAtEnd || view.Scroll.RestrictWithinBounds(instant: true));

        static void ReceiveMessage()
        {
            ChatLog.OnMessage(new SpritChatData { roleID = 9, roleName = "Mira", index = (int)ChatTypeIndexes.World, textMsg = "hello" });
            Step(2);
        }
    }

    /// <summary>
    /// Goes through the log from the oldest line, with ReadNext moving the index on until it
    /// returns null. The search is case-sensitive and looks at the markup, so a text that is
    /// divided by a tag is not found.
    /// </summary>
    private static bool IsInChat(string text)
    {
        for (var read = 0; ChatLog.ReadNext(ref read) is { } line;)
            if (line.Markup.Contains(text, StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>
    /// The position is a map number followed by x and y: "1 4950 3350" becomes the chat text
    /// "-moveto 1 4950 3350".
    /// </summary>
    private static void MoveTo(TestPlayer bert, string position) => SendGmCommand(bert, "moveto " + position);

    /// <summary>
    /// Sends a command in the name of the simulated player. Without a role name in the command, as
    /// with "moveto", it is he who is affected.
    /// </summary>
    private static void SendGmCommand(TestPlayer bert, string command) =>
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { roleID = bert.RoleID, textMsg = "-" + command }));

    /// <summary>Anna invites Bert to her team, and he accepts.</summary>
    private TestPlayer FormTeamWithBert()
    {
        LogIn("anna");
        var bert = new TestPlayer(_realm.Address);
        bert.LogIn("bert", "secret");
        // Bert has to enter the game before he can be invited, and his role id is known only then.
        TeamState.SendOnce(TeamCmds.Invite, bert.EnterWithNewRole("Bert").RoleID);
        bert.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{bert.RoleID}:{(int)TeamCmds.Accept}:{Global.Data.RoleID}");
        // The acceptance has been sent but perhaps not handled yet, so a caller who needs the
        // complete team waits for two members. The caller also has to dispose the player.
        return bert;
    }
}
