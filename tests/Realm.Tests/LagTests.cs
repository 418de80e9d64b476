using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Lag: a connection pauses, and then delivers at once what the player has done meanwhile. Cells are 1 m wide, and a hero runs 6
/// m/s.</summary>
public sealed class LagTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    private const int StartX = 32, StartY = 14;

    /// <summary>The server's time in ms.</summary>
    private long Clock => Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>With the keyboard a hero moves two cells at a time, with the mouse farther. He may attack or stop between two
    /// moves.</summary>
    [Theory]
    [InlineData(2, "")]
    [InlineData(6, "")]
    [InlineData(2, "attacks")]
    [InlineData(3, "stops")]
    public void Hero_who_has_run_during_a_lag_is_not_moved_back(int stride, string action)
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        AdvanceSeconds(1);
        var lagStart = Clock;
        Time.Advance(TimeSpan.FromSeconds(2));
        for (var x = StartX; x < StartX + 12; x += stride)
        {
            var startedAt = lagStart + (x - StartX) * 1000 / 6;
            var end = lagStart + (x + stride - StartX) * 1000 / 6;
            Walk(anna, startedAt, x, StartY, x + stride, StartY);
            if (action == "attacks")
                anna.Cast(1, (x + stride, StartY), (x + stride + 1, StartY), 100, -1, end);
            if (action == "stops")
                anna.Client.Send((int)CMD_SPR_MOVEEND,
                    new SCMoveEnd(id, 1, 0, x * 100 + stride * 100 + 50, StartY * 100 + 50, 2, 0, end).toBytes());
        }
        Assert.DoesNotContain(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
        Assert.InRange(StopPositionOf(anna, bert).X, 4440, 4450);
    }

    /// <summary>The connection is good, but the server waits two seconds for its log, where it reports a bad packet of Bert's
    /// client.</summary>
    [Fact]
    public void Hero_is_not_moved_back_after_the_server_was_blocked()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        var log = OBDebug.EngineLog;
        var release = new ManualResetEventSlim();
        OBDebug.EngineLog = (_, _, _) => release.Wait();
        for (var x = StartX; x < StartX + 18; x += 2)
        {
            if (x == StartX + 4) bert.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
            if (x == StartX + 16) release.Set();
            Walk(anna, Clock, x, StartY, x + 2, StartY);
            // The latency of the connection.
            Thread.Sleep(20);
            Time.Advance(TimeSpan.FromSeconds(1 / 3.0));
        }
        var messages = ReceiveAll(anna);
        OBDebug.EngineLog = log;
        Assert.DoesNotContain(messages, static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>An attack takes 0.8 s. A long silence does not allow more attacks.</summary>
    [Theory]
    [InlineData(2, 2, 2)]
    [InlineData(10, 11, 3)]
    public void Attacks_during_a_lag_count_up_to_a_limit(int lagSeconds, int attackCount, int maxCount)
    {
        var anna = EnterWorld("anna", out var id);
        AdvanceSeconds(1);
        var lagStart = Clock;
        Time.Advance(TimeSpan.FromSeconds(lagSeconds));
        for (var i = 0; i < attackCount; i++)
            anna.Cast(1, (StartX, StartY), (StartX + 1, StartY), 100, -1, lagStart + 500 + i * 850);
        Assert.Equal(maxCount, ReceiveAll(anna).Count(static message => message.CmdID == (int)CMD_SPR_MAGICCODE));
    }

    /// <summary>The hero never gets farther than he can have run, whether his client sends messages all the time or has been
    /// silent.</summary>
    [Theory]
    [InlineData(0.1, -60_000)]
    [InlineData(0.1, 60_000)]
    [InlineData(0.1, long.MinValue)]
    [InlineData(0.1, long.MaxValue)]
    [InlineData(1.5, -60_000)]
    public void Forged_timestamps_do_not_make_a_hero_faster(double interval, long clockOffset)
    {
        var anna = EnterWorld("anna", out _);
        var bert = EnterWorld("bert", out _);
        AdvanceSeconds(20);
        var startedAt = Time.GetUtcNow();
        var maxDistance = 0.0;
        for (var round = 0; maxDistance < 1100; round++)
        {
            // Every third timestamp is correct.
            var clock = round % 3 == 2 ? Clock : clockOffset is long.MinValue or long.MaxValue ? clockOffset : Clock + clockOffset;
            var at = StopPositionOf(anna, bert).X;
            Assert.InRange(at, 0, StartX * 100 + 50 + maxDistance + 300);
            Walk(anna, clock, at / 100, StartY, 62, StartY);
            Time.Advance(TimeSpan.FromSeconds(interval));
            maxDistance = (Time.GetUtcNow() - startedAt).TotalSeconds * 600;
        }
    }

    /// <summary>Coins lie 20 m to the west and 20 m to the east. After five seconds without a message the client claims that the hero has
    /// run to both.</summary>
    [Fact]
    public void Hero_cannot_pick_up_items_at_two_distant_places_at_once()
    {
        var olga = EnterWorld(GameMaster, out var id);
        var dropIDs = new List<int>();
        foreach (var x in new[] { StartX - 20, StartX + 20 })
        {
            SendGmCommands(olga, $"-moveto 1 {x * 100 + 50} {StartY * 100 + 50}");
            AdvanceAndUpdate();
            ReceiveAll(olga);
            SendGmCommands(olga, $"-summon {WeakMonster} 1");
            MonsterData monster;
            do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
            while (monster.ExtensionID != WeakMonster);
            Kill(olga, id, monster, map: 1);
            dropIDs.Add(olga.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!.autoID);
        }
        SendGmCommands(olga, $"-moveto 1 {StartX * 100 + 50} {StartY * 100 + 50}");
        AdvanceAndUpdate();
        ReceiveAll(olga);
        var lagStart = Clock;
        Time.Advance(TimeSpan.FromSeconds(5));
        foreach (var (distance, dropID) in new[] { (-20, dropIDs[0]), (20, dropIDs[1]) })
        {
            Walk(olga, lagStart, StartX, StartY, StartX + distance, StartY);
            olga.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{id}:{dropID}");
        }
        Assert.Single(ReceiveAll(olga), static message => message.CmdID == (int)CMD_SPR_PROPERTY_CHANGE);
    }

    /// <summary>The client sent these messages before it knew of the teleport, or pretends so.</summary>
    [Fact]
    public void Teleported_hero_is_not_moved_back_by_earlier_messages()
    {
        var olga = EnterWorld(GameMaster, out _);
        var bert = EnterWorld("bert", out _);
        AdvanceSeconds(1);
        var lagStart = Clock;
        Time.Advance(TimeSpan.FromSeconds(0.5));
        SendGmCommands(olga, "-moveto 1 2050 2050");
        olga.WaitUntilHandled();
        Time.Advance(TimeSpan.FromSeconds(1.5));
        for (var x = StartX; x < StartX + 12; x += 2) Walk(olga, lagStart + (x - StartX) * 1000 / 6, x, StartY, x + 2, StartY);
        Assert.Equal((2050, 2050), StopPositionOf(olga, bert));
    }

    /// <summary>The last monster in front of the barrier dies one second after the attack.</summary>
    [Fact]
    public void Late_message_cannot_move_a_hero_through_a_barrier_that_was_closed()
    {
        const int BarrierDungeon = 8, Map = 5;
        var anna = EnterWorld("anna", out var id);
        var monster = TravelTests.EnterDungeon(anna, id, BarrierDungeon, Map);
        AdvanceSeconds(1);
        while (monster != null)
        {
            var lagStart = Clock;
            if (Attack(anna, id, monster, Map) > 0) continue;
            monster = null;
            Time.Advance(TimeSpan.FromSeconds(1));
            anna.Walk(Map, [StartX, StartY, StartX, StartY + 20], lagStart);
        }
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, Map, 0, 0, 0, 0, 0, 0).toBytes());
        Assert.InRange(int.Parse(anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![2]), StartY * 100, StartY * 100 + 50 + 600);
    }

    /// <summary>The telegraph lasts 0.9 s, and the hero needs 0.6 s to leave it. A lag or the client itself delays the message about his
    /// move.</summary>
    /// <param name="leftAt">When he began to run, in seconds after the start of the telegraph.</param>
    /// <param name="heartbeatAt">When the server gets a heartbeat, 0 for never.</param>
    /// <param name="reportedAt">When the server gets the message about the move.</param>
    [Theory]
    [InlineData(0.1, 0, 0.2, false)]
    [InlineData(0.1, 0, 2, false)]
    [InlineData(0.7, 0, 2, true)]
    [InlineData(0.1, 0, 4, true)]
    [InlineData(0.1, 0.7, 1.5, true)]
    [InlineData(0.1, 1.2, 1.5, true)]
    [InlineData(-60, 0.7, 1.5, true)]
    public void Hero_is_hit_unless_he_has_left_the_telegraph_and_reported_it_in_time(double leftAt, double heartbeatAt,
        double reportedAt, bool isHit)
    {
        var (olga, bert) = StartBossFight();
        var lagStart = Clock;
        var wasHit = false;
        for (var tenth = 1; tenth < 50; tenth++)
        {
            if (tenth == (int)(heartbeatAt * 10)) SendHeartbeat(olga);
            if (tenth == (int)(reportedAt * 10))
                olga.Walk(4, [5, 5, 14, 14], lagStart + (long)(leftAt * 1000));
            if (tenth >= (int)(reportedAt * 10)) SendHeartbeat(olga);
            if (tenth == (int)(reportedAt * 10)) olga.WaitUntilHandled();
            wasHit |= IsHit(olga, AdvanceAndWatch(bert));
        }
        Assert.Equal(isHit, wasHit);
    }

    /// <summary>The hero leaves after the ability has landed, before his client reports where he was.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Hero_cannot_avoid_a_hit_by_leaving_the_map(bool isDisconnected)
    {
        var (olga, bert) = StartBossFight();
        for (var tenth = 0; tenth < 11; tenth++) Assert.False(IsHit(olga, AdvanceAndWatch(bert)));
        if (isDisconnected) olga.Dispose();
        else SendGmCommands(olga, "-moveto 1 2050 2050");
        var wasHit = false;
        for (var tenth = 0; tenth < 5; tenth++) wasHit |= IsHit(olga, AdvanceAndWatch(bert));
        Assert.True(wasHit);
    }

    /// <summary>The ability still waits for the position of Olga, whose connection lags.</summary>
    [Fact]
    public void Hero_who_was_loading_when_an_ability_landed_is_not_hit()
    {
        var carl = EnterWorld("carl", out var id);
        var (olga, bert) = StartBossFight();
        carl.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 14, 0, 0, 0, 0, 0));
        carl.Ask(CMD_PLAY_GAME, $"{id}");
        var struck = new List<int>();
        for (var tenth = 1; tenth < 35; tenth++)
        {
            if (tenth == 12) carl.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
            if (tenth >= 12) SendHeartbeat(carl);
            carl.WaitUntilHandled();
            var messages = AdvanceAndWatch(bert);
            foreach (var player in new[] { olga, carl })
                if (IsHit(player, messages)) struck.Add(player.RoleID);
        }
        Assert.Equal([olga.RoleID], struck);
    }

    /// <summary>Lets Olga fight a boss until its telegraph appears around her. Bert watches from far away.</summary>
    private (TestPlayer Olga, TestPlayer Bert) StartBossFight()
    {
        var olga = EnterWorld(GameMaster, out _);
        var bert = EnterWorld("bert", out _);
        foreach (var player in new[] { olga, bert })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(player.RoleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(player.RoleID);
        }
        bert.Walk(4, [5, 5, 14, 14]);
        MonsterData boss;
        do boss = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != DrainingBoss);
        olga.Cast(4, (5, 5), (5, 6), 100, boss.RoleID);
        olga.WaitUntilHandled();
        for (var i = 0; !AdvanceAndWatch(bert)
            .Exists(static message => message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9300); i++)
            Assert.True(i < 100);
        return (olga, bert);
    }

    /// <summary>Returns what the observer receives in the next 0.1 s. Other clients stay silent.</summary>
    private List<SVSocketConnectEventArgs> AdvanceAndWatch(TestPlayer observer)
    {
        SendHeartbeat(observer);
        var messages = ReceiveAll(observer);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        messages.AddRange(ReceiveAll(observer));
        return messages;
    }

    private static bool IsHit(TestPlayer player, List<SVSocketConnectEventArgs> messages) =>
        messages.Exists(message => message.objectData is SpriteHitedData { magicCode: 901 } hit && hit.enemy == player.RoleID);

    private static void Walk(TestPlayer player, long clock, params int[] path) =>
        player.Walk(1, [.. path], clock);

    /// <summary>Returns where the observer sees the player stop.</summary>
    private static (int X, int Y) StopPositionOf(TestPlayer player, TestPlayer observer)
    {
        ReceiveAll(observer);
        player.Client.Send((int)CMD_SPR_STOPMOVE,
            DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = player.RoleID }));
        player.WaitUntilHandled();
        return ReceiveAll(observer).FindLast(static message => message.CmdID == (int)CMD_SPR_MOVEEND)!.objectData is SCMoveEnd end
            ? (end.ToMapX, end.ToMapY) : default;
    }
}
