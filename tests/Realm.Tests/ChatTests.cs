using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Players talk, and one shows his sword.</summary>
public sealed class ChatTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    /// <summary>Her client refuses private talks by itself: once a whisper, without words, and she can speak all the same.</summary>
    [Fact]
    public void WhoRefusesPrivateTalksIsHeard()
    {
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out _);
        Pass(2);
        Refuse("I need no whisper");
        Say(bert, new SpritChatData { index = 5, textMsg = "psst", toRoleName = "anna", status = 1 });
        Say(bert, new SpritChatData { index = 5, textMsg = "psst", toRoleName = "anna" });
        Assert.Equal(("psst", 0), anna.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>() is { } heard ? (heard.textMsg, heard.status) : default);
        Refuse("…");
        Refuse("and again");
        Say(anna, new SpritChatData { index = 2, textMsg = "hello" });
        Assert.Equal([(null, 1), ("hello", 0)], Settle(bert).Where(static message => message.CmdID == (int)CMD_SPR_CHAT).Select(static message => message.GetObject<SpritChatData>()!)
            .Select(static line => (line.textMsg, line.status)));

        void Refuse(string text) => Say(anna, new SpritChatData { index = 5, textMsg = text, toRoleName = "bert", status = 1 });

        static void Say(TestPlayer player, SpritChatData line)
        {
            player.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(line));
            Settle(player);
        }
    }

    /// <summary>"/w Bert hello" may be for Bert alone: it comes back to its speaker, also when Bert is not there. Whoever has chosen the world speaks to it.</summary>
    [Fact]
    public void NobodyReadsWhatBeginsWithANameUntilTheSpeakerSaysThatAllMayHearIt()
    {
        foreach (var name in new[] { "Party", "Hi", "Emma", "小明", "大家", "~Bo~", "Ann", "Annie" }) Choosing($"of{(int)name[0]}{name.Length}").CreateRole(name);
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out _);
        Settle(bert);
        foreach (var (text, name, rest) in new[]
        {
            ("Party full?", "Party", "full?"), ("party, full?", "Party", "full?"), ("PАRTY: full?", "Party", "full?"), ("@party full?", "Party", "full?"), ("Party", "Party", ""),
            ("hi all", "Hi", "all"), ("Ernma psst", "Emma", "psst"), ("小明你好", "小明", "你好"), ("大家，你好", "大家", "你好"),
                ("~Bo~ psst", "~Bo~", "psst"), ("Annie psst", "Annie", "psst"), ("ann psst", "Ann", "psst"),
            ("Parties?", null, null), ("hiking", null, null), ("anna sells apples", null, null), ("full party", null, null),
                ("小 明", null, null), ("~~~~~~~~~~~~~~~~~~~~ party", null, null),
        })
        {
            Pass(2);
            Say(text, text);
            var answer = Settle(anna).Single(static message => message.CmdID == (int)CMD_SPR_CHAT).GetObject<SpritChatData>()!;
            Assert.Equal((text, name != null ? ChatStatus.MayBePrivate : 0, name, rest ?? text), (text, answer.status, answer.toRoleName, answer.textMsg));
            Assert.Equal(name == null, Settle(bert).Exists(static message => message.CmdID == (int)CMD_SPR_CHAT));
        }
        Pass(2);
        Say("Party full?", "");
        Assert.Equal("Party full?", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);

        void Say(string text, string behindSign) => anna.Client.Send((int)CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = text, toRoleName = behindSign }));
    }

    /// <summary>However many speak there. What is too much comes back.</summary>
    [Fact]
    public void OneHouseLeavesRoomForTheWordsOfOthers()
    {
        var speakers = Enumerable.Range(0, 4).Select(i => Playing($"of{i}", out _)).ToList();
        for (var i = 0; i < 4; i++)
        {
            Pass(2);
            foreach (var speaker in speakers) Say(speaker);
        }
        Assert.Equal((ChatStatus.NotDelivered, 15), (Hear(speakers[3]).Last(), Hear(speakers[0]).Count(static status => status == 0)));
        Assert.Equal(15, speakers[0].Ask(CMD_SPR_QUERY_CHATLIST, "").GetObject<ChatCacheChateData>()!.CacheListWorld!.Count);
        // A whisper takes nobody else's room.
        speakers[3].Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 5, textMsg = "psst", toRoleName = "of0" }));
        Assert.Equal("psst", speakers[0].Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);
        Assert.Equal([0], Hear(speakers[3]));
        // An envelope is a line, too, and is given when there is room for it.
        var olga = Playing(Master, out var id);
        Order(olga, "-adddj olga 50");
        Settle(olga);
        Give();
        Assert.Equal(-13, olga.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        Pass(10);
        Give();
        olga.Client.Wait((int)CMD_SPR_SHOWHONGBAO);
        Say(speakers[3]);
        Assert.Equal([0], Hear(speakers[3]));
        Assert.Equal(16, speakers[0].Ask(CMD_SPR_QUERY_CHATLIST, "").GetObject<ChatCacheChateData>()!.CacheListWorld!.Count);

        void Give() => olga.Client.Send((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(new FaHongBaoData { roleID = id, count = 2, diamondNum = 8 }));

        static void Say(TestPlayer speaker)
        {
            speaker.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "hello" }));
            speaker.WaitUntilHandled();
        }

        static List<int> Hear(TestPlayer speaker) =>
            [.. Settle(speaker).Where(static message => message.CmdID == (int)CMD_SPR_CHAT).Select(static message => message.GetObject<SpritChatData>()!.status)];
    }

    /// <summary>His client would not have heard it: it loads a land, or has no line.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsOnHisWayHearsWhenHeArrivesWhatWasSaidMeanwhile(bool isLineLost)
    {
        const int Gate = 10;
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out var id);
        if (isLineLost) bert.Client.Dispose();
        else bert.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, Gate, 0, 0, 0, 0, 0));
        Say("psst", 5);
        Say("hello", 2);
        Assert.Equal(["psst", "hello"], Hear(anna));
        if (isLineLost)
        {
            bert.JoinGameServer();
            bert.Enter(id);
        }
        bert.ReportMapLoaded(id);
        Assert.Equal(["psst", "hello"], Hear(bert));
        // Once is enough.
        bert.ReportMapLoaded(id);
        Assert.Empty(Hear(bert));

        void Say(string text, int channel)
        {
            Pass(2);
            anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = channel, textMsg = text, toRoleName = channel == 5 ? "bert" : "" }));
            anna.WaitUntilHandled();
        }

        static List<string?> Hear(TestPlayer player) =>
            [.. Settle(player).Where(static message => message.CmdID == (int)CMD_SPR_CHAT).Select(static message => message.GetObject<SpritChatData>()!.textMsg)];
    }

    [Fact]
    public void WhoShowsGoodsShowsHisOwn()
    {
        var anna = Choosing("anna");
        var id = anna.CreateRole("anna").RoleID;
        var sword = anna.Enter(id).GoodsDataList!.Find(static goods => goods.Using > 0)!;
        anna.ReportMapLoaded(id);
        var bert = Playing("bert", out _);
        var line = $"look: ｛{sword.GoodsID}_{sword.Id}_-1000｝{{FFFFFF}}【Excalibur】{{-}}｛-｝ and ｛{sword.GoodsID}_999_-1000｝x｛-｝";
        Say(2, line, data: "goodsdata:AAAA");
        var heard = bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!;
        Assert.Equal((id, "anna", line), (heard.roleID, heard.roleName, heard.textMsg));
        var shown = Convert.FromBase64String(heard.DataString!["goodsdata:".Length..]);
        Assert.Equal(sword.Id, DataHelper.BytesToObject<GoodsData>(shown, 0, shown.Length)!.Id);

        Say(2, new string('w', 201));
        Say(5, "psst", to: "nobody");
        Assert.Equal(3, anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode);
        Say(5, "psst", to: "Bert");
        Assert.Equal("psst", bert.Client.Wait((int)CMD_SPR_CHAT).GetObject<SpritChatData>()!.textMsg);

        void Say(int channel, string text, string? data = null, string? to = null)
        {
            Pass(2);
            anna.Client.Send((int)CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = channel, textMsg = text, DataString = data, toRoleName = to, roleName = "somebody else" }));
        }
    }
}
