using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Chat channels, limits and item links.</summary>
public sealed class ChatTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    /// <summary>The client of this player answers each private message with a refusal. The server delivers one refusal for each message,
    /// without its text, and does not count it as a chat message.</summary>
    [Fact]
    public void Player_who_refuses_private_messages_can_still_chat()
    {
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out _);
        AdvanceSeconds(2);
        RefusePrivateMessages("I need no whisper");
        Say(bert, new SpritChatData { index = 5, textMsg = "psst", toRoleName = "anna", status = 1 });
        Say(bert, new SpritChatData { index = 5, textMsg = "psst", toRoleName = "anna" });
        Assert.Equal(("psst", 0), anna.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>() is { } chat
            ? (chat.textMsg, chat.status) : default);
        RefusePrivateMessages("…");
        RefusePrivateMessages("and again");
        Say(anna, new SpritChatData { index = 2, textMsg = "hello" });
        Assert.Equal([(null, 1), ("hello", 0)], ReceiveAll(bert).Where(static message => message.CmdID == (int)CMD_SPR_CHAT)
            .Select(static message => message.GetObject<SpritChatData>()!)
            .Select(static line => (line.textMsg, line.status)));

        void RefusePrivateMessages(string text) =>
            Say(anna, new SpritChatData { index = 5, textMsg = text, toRoleName = "bert", status = 1 });

        static void Say(TestPlayer player, SpritChatData line)
        {
            player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(line));
            ReceiveAll(player);
        }
    }

    /// <summary>The message may be meant for the named player alone, so it is returned even if he is offline. If the sender has chosen the
    /// world channel for it, it is delivered.</summary>
    [Fact]
    public void Message_that_begins_with_a_name_is_returned_for_confirmation()
    {
        foreach (var name in new[] { "Party", "Hi", "Emma", "小明", "大家", "~Bo~", "Ann", "Annie" })
            OpenCharacterList($"of{(int)name[0]}{name.Length}").CreateRole(name);
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out _);
        ReceiveAll(bert);
        foreach (var (text, name, rest) in new[]
        {
            ("Party full?", "Party", "full?"), ("party, full?", "Party", "full?"), ("PАRTY: full?", "Party", "full?"),
                ("@party full?", "Party", "full?"), ("Party", "Party", ""),
            ("hi all", "Hi", "all"), ("Ernma psst", "Emma", "psst"),
            ("小明你好", "小明", "你好"), ("大家，你好", "大家", "你好"),
                ("~Bo~ psst", "~Bo~", "psst"), ("Annie psst", "Annie", "psst"), ("ann psst", "Ann", "psst"),
            ("Parties?", null, null), ("hiking", null, null), ("anna sells apples", null, null), ("full party", null, null),
                ("小 明", null, null), ("~~~~~~~~~~~~~~~~~~~~ party", null, null),
        })
        {
            AdvanceSeconds(2);
            Say(text, text);
            var answer = ReceiveAll(anna).Single(static message => message.CmdID == (int)CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            Assert.Equal((text, name != null ? ChatStatus.MayBePrivate : 0, name, rest ?? text),
                (text, answer.status, answer.toRoleName, answer.textMsg));
            Assert.Equal(name == null, ReceiveAll(bert).Exists(static message => message.CmdID == (int)CMD_SPR_CHAT));
        }
        AdvanceSeconds(2);
        Say("Party full?", "");
        Assert.Equal("Party full?", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);

        void Say(string text, string unconfirmedText) => anna.Client.Send((int)CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = text, toRoleName = unconfirmedText }));
    }

    /// <summary>Regression: an attacker could test 250 names per second.</summary>
    [Fact]
    public void Private_messages_to_unknown_names_are_limited_per_IP_address()
    {
        const int playerOffline = 3, slowDown = 13;
        var anna = EnterWorld("anna", out _);
        EnterWorld("bert", out _);
        AdvanceSeconds(2);
        for (var i = 0; i < 15; i++) Assert.Equal(playerOffline, Whisper($"guess{i}"));
        // The answer must not reveal whether the name exists.
        Assert.Equal((slowDown, slowDown), (Whisper("guess"), Whisper("bert")));
        AdvanceSeconds(10);
        Assert.Equal(0, Whisper("bert"));

        int Whisper(string name)
        {
            var whisper = new SpritChatData { index = 5, textMsg = "psst", toRoleName = name };
            anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(whisper));
            var notice = ReceiveAll(anna).Find(static message => message.CmdID == (int)CMD_SPR_NOTIFYMSGNEW);
            return notice?.GetObject<NotityInfo>()!.InfoCode ?? 0;
        }
    }

    /// <summary>Messages above the limit are returned to their sender.</summary>
    [Fact]
    public void Players_at_one_IP_address_share_a_chat_limit()
    {
        var speakers = Enumerable.Range(0, 4).Select(i => EnterWorld($"of{i}", out _)).ToList();
        for (var i = 0; i < 4; i++)
        {
            AdvanceSeconds(2);
            foreach (var speaker in speakers) Say(speaker);
        }
        Assert.Equal((ChatStatus.NotDelivered, 15),
            (ReceiveChat(speakers[3]).Last(), ReceiveChat(speakers[0]).Count(static status => status == 0)));
        Assert.Equal(15, speakers[0].Ask(CMD_SPR_QUERY_CHATLIST, "").GetObject<ChatCacheChateData>()!.CacheListWorld!.Count);
        // Private messages are counted separately for each recipient.
        speakers[3].Client.Send((int)CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 5, textMsg = "psst", toRoleName = "of0" }));
        Assert.Equal("psst", speakers[0].Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);
        Assert.Equal([0], ReceiveChat(speakers[3]));
        // A red envelope counts as a chat message.
        var olga = EnterWorld(GameMaster, out var id);
        SendGmCommands(olga, "-adddj olga 50");
        ReceiveAll(olga);
        SendEnvelope();
        Assert.Equal(-13, olga.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        AdvanceSeconds(10);
        SendEnvelope();
        olga.Client.Wait((int)CMD_SPR_SHOWHONGBAO);
        Say(speakers[3]);
        Assert.Equal([0], ReceiveChat(speakers[3]));
        Assert.Equal(16, speakers[0].Ask(CMD_SPR_QUERY_CHATLIST, "").GetObject<ChatCacheChateData>()!.CacheListWorld!.Count);

        void SendEnvelope() => olga.Client.Send((int)CMD_SPR_FAHONGBAO,
            DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));

        static void Say(TestPlayer speaker)
        {
            speaker.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "hello" }));
            speaker.WaitUntilHandled();
        }

        static List<int> ReceiveChat(TestPlayer speaker) =>
            [.. ReceiveAll(speaker).Where(static message => message.CmdID == (int)CMD_SPR_CHAT)
                .Select(static message => message.GetObject<SpritChatData>()!.status)];
    }

    /// <summary>A client cannot show chat messages while it loads a map or is disconnected, so the server keeps them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Chat_messages_arrive_after_a_map_change_or_a_reconnect(bool isDisconnected)
    {
        const int Gate = 10;
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out var id);
        if (isDisconnected) bert.Client.Dispose();
        else bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, Gate, 0, 0, 0, 0, 0));
        Say("psst", 5);
        Say("hello", 2);
        Assert.Equal(["psst", "hello"], ReceiveChat(anna));
        if (isDisconnected)
        {
            bert.JoinGameServer();
            bert.Enter(id);
        }
        bert.ReportMapLoaded(id);
        Assert.Equal(["psst", "hello"], ReceiveChat(bert));
        // They are sent only once.
        bert.ReportMapLoaded(id);
        Assert.Empty(ReceiveChat(bert));

        void Say(string text, int channel)
        {
            AdvanceSeconds(2);
            anna.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = channel, textMsg = text, toRoleName = channel == 5 ? "bert" : "" }));
            anna.WaitUntilHandled();
        }

        static List<string?> ReceiveChat(TestPlayer player) =>
            [.. ReceiveAll(player).Where(static message => message.CmdID == (int)CMD_SPR_CHAT)
                .Select(static message => message.GetObject<SpritChatData>()!.textMsg)];
    }

    [Fact]
    public void Item_link_in_the_chat_shows_only_items_of_the_sender()
    {
        var anna = OpenCharacterList("anna");
        var id = anna.CreateRole("anna").RoleID;
        var sword = anna.Enter(id).GoodsDataList!.Find(static goods => goods.Using > 0)!;
        anna.ReportMapLoaded(id);
        var bert = EnterWorld("bert", out _);
        var line = $"look: ｛{sword.GoodsID}_{sword.Id}_-1000｝{{FFFFFF}}【Excalibur】{{-}}｛-｝ and ｛{sword.GoodsID}_999_-1000｝x｛-｝";
        Say(2, line, data: "goodsdata:AAAA");
        var chat = bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        Assert.Equal((id, "anna", line), (chat.roleID, chat.roleName, chat.textMsg));
        var linkedItem = Convert.FromBase64String(chat.DataString!["goodsdata:".Length..]);
        Assert.Equal(sword.Id, DataHelper.BytesToObject<GoodsData>(linkedItem, 0, linkedItem.Length)!.Id);

        Say(2, new string('w', 201));
        Say(5, "psst", to: "nobody");
        Assert.Equal(3, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        Say(5, "psst", to: "Bert");
        Assert.Equal("psst", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);

        void Say(int channel, string text, string? data = null, string? to = null)
        {
            AdvanceSeconds(2);
            anna.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData
                {
                    index = channel,
                    textMsg = text,
                    DataString = data,
                    toRoleName = to,
                    roleName = "somebody else"
                }));
        }
    }
}
