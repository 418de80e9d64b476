using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>A line halts, and then brings at once all that a player has done meanwhile. Cells are metres; a second brings him over six of them.</summary>
public sealed class LagTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Start = 32, Row = 14;

    /// <summary>Milliseconds as clients know them.</summary>
    private long Clock => Time.GetLocalNow().DateTime.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>By keys he takes steps of two cells, by the mouse long ways, and strikes or stops in between.</summary>
    [Theory]
    [InlineData(2, "")]
    [InlineData(6, "")]
    [InlineData(2, "strikes")]
    [InlineData(3, "stops")]
    public void WhoeverRunsMeanwhileIsNotSetBack(int stride, string action)
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Pass(1);
        var since = Clock;
        Time.Advance(TimeSpan.FromSeconds(2));
        for (var x = Start; x < Start + 12; x += stride)
        {
            var begun = since + (x - Start) * 1000 / 6;
            var end = since + (x + stride - Start) * 1000 / 6;
            Walk(anna, begun, x, Row, x + stride, Row);
            if (action == "strikes")
                anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 2, 6, x + stride, Row, x + stride + 1, Row, 0, end, 100, -1, 1, 0, 0).toBytes());
            if (action == "stops") anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, 1, 0, x * 100 + stride * 100 + 50, Row * 100 + 50, 2, 0, end).toBytes());
        }
        Assert.DoesNotContain(Settle(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
        Assert.InRange(PlaceOf(anna, bert).X, 4440, 4450);
    }

    /// <summary>His line is good, but the realm waits two seconds for the disk to which it writes that bert lies.</summary>
    [Fact]
    public void NobodyIsSetBackByABusyRealm()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        var log = OBDebug.EngineLog;
        var isOver = new ManualResetEventSlim();
        OBDebug.EngineLog = (_, _, _) => isOver.Wait();
        for (var x = Start; x < Start + 18; x += 2)
        {
            if (x == Start + 4) bert.Client.Send((int)CMD_SYNC_TIME, $"{id}:1");
            if (x == Start + 16) isOver.Set();
            Walk(anna, Clock, x, Row, x + 2, Row);
            // So long the line needs.
            Thread.Sleep(20);
            Time.Advance(TimeSpan.FromSeconds(1 / 3.0));
        }
        var messages = Settle(anna);
        OBDebug.EngineLog = log;
        Assert.DoesNotContain(messages, static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>A blow takes 0.8 seconds. Whoever is silent for long has not saved up more of them.</summary>
    [Theory]
    [InlineData(2, 2, 2)]
    [InlineData(10, 11, 3)]
    public void WhoeverStrikesMeanwhileHasStruck(int lagSeconds, int attackCount, int maxCount)
    {
        var anna = Playing("anna", out var id);
        Pass(1);
        var since = Clock;
        Time.Advance(TimeSpan.FromSeconds(lagSeconds));
        for (var i = 0; i < attackCount; i++)
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 2, 6, Start, Row, Start + 1, Row, 0, since + 500 + i * 850, 100, -1, 1, 0, 0).toBytes());
        Assert.Equal(maxCount, Settle(anna).Count(static message => message.CmdID == (int)CMD_SPR_MAGICCODE));
    }

    /// <summary>Who is heard all the time gets no farther than he runs, whatever his clock says, and whoever was silent no farther than he can have run.</summary>
    [Theory]
    [InlineData(0.1, -60_000)]
    [InlineData(0.1, 60_000)]
    [InlineData(0.1, long.MinValue)]
    [InlineData(0.1, long.MaxValue)]
    [InlineData(1.5, -60_000)]
    public void NoForgedClockWinsALeap(double interval, long clockOffset)
    {
        var anna = Playing("anna", out _);
        var bert = Playing("bert", out _);
        Pass(20);
        var begun = Time.GetUtcNow();
        var maxDistance = 0.0;
        for (var round = 0; maxDistance < 1100; round++)
        {
            // Once in a while he tells the truth.
            var clock = round % 3 == 2 ? Clock : clockOffset is long.MinValue or long.MaxValue ? clockOffset : Clock + clockOffset;
            var at = PlaceOf(anna, bert).X;
            Assert.InRange(at, 0, Start * 100 + 50 + maxDistance + 300);
            Walk(anna, clock, at / 100, Row, 62, Row);
            Time.Advance(TimeSpan.FromSeconds(interval));
            maxDistance = (Time.GetUtcNow() - begun).TotalSeconds * 600;
        }
    }

    /// <summary>Coins lie twenty metres to the west, and to the east. He was silent for five seconds, and has run both ways in them.</summary>
    [Fact]
    public void NobodyIsInTwoPlacesAtOnce()
    {
        const int monsterID = 5;
        var olga = Playing(Master, out var id);
        var packs = new List<int>();
        foreach (var x in new[] { Start - 20, Start + 20 })
        {
            Order(olga, $"-moveto 1 {x * 100 + 50} {Row * 100 + 50}");
            Step();
            Settle(olga);
            Order(olga, $"-summon {monsterID} 1");
            MonsterData monster;
            do monster = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
            while (monster.ExtensionID != monsterID);
            Fell(olga, id, monster, map: 1);
            packs.Add(olga.Client.Wait((int)CMD_SPR_NEWGOODSPACK).GetObject<NewGoodsPackData>()!.autoID);
        }
        Order(olga, $"-moveto 1 {Start * 100 + 50} {Row * 100 + 50}");
        Step();
        Settle(olga);
        var since = Clock;
        Time.Advance(TimeSpan.FromSeconds(5));
        foreach (var (way, pack) in new[] { (-20, packs[0]), (20, packs[1]) })
        {
            Walk(olga, since, Start, Row, Start + way, Row);
            olga.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{id}:{pack}");
        }
        Assert.Single(Settle(olga), static message => message.CmdID == (int)CMD_SPR_PROPERTY_CHANGE);
    }

    /// <summary>He does not know of it yet, or says so.</summary>
    [Fact]
    public void NobodyComesBackFromWhereHeWasCarriedMeanwhile()
    {
        var olga = Playing(Master, out _);
        var bert = Playing("bert", out _);
        Pass(1);
        var since = Clock;
        Time.Advance(TimeSpan.FromSeconds(0.5));
        Order(olga, "-moveto 1 2050 2050");
        olga.WaitUntilHandled();
        Time.Advance(TimeSpan.FromSeconds(1.5));
        for (var x = Start; x < Start + 12; x += 2) Walk(olga, since + (x - Start) * 1000 / 6, x, Row, x + 2, Row);
        Assert.Equal((2050, 2050), PlaceOf(olga, bert));
    }

    /// <summary>The last one before it falls a second after the blow.</summary>
    [Fact]
    public void NobodyHasRunThroughACurtainThatStillHung()
    {
        const int Curtained = 8, Map = 5;
        var anna = Playing("anna", out var id);
        var monster = TravelTests.Enter(anna, id, Curtained, Map);
        Pass(1);
        while (monster != null)
        {
            var since = Clock;
            if (Strike(anna, id, monster, Map) > 0) continue;
            monster = null;
            Time.Advance(TimeSpan.FromSeconds(1));
            anna.Client.Send((int)CMD_SPR_MOVE, new SpriteMoveData(id, Map, 2, 0, 0, 0, 0, 0, since, [Start, Row, Start, Row + 20]).toBytes());
        }
        anna.Client.Send((int)CMD_SPR_MOVEEND, new SCMoveEnd(id, Map, 0, 0, 0, 0, 0, 0).toBytes());
        Assert.InRange(int.Parse(anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![2]), Row * 100, Row * 100 + 50 + 600);
    }

    /// <summary>The ground glows for 0.9 seconds, and it takes him 0.6 to leave it. He says when he has set out; his line, or he himself, keeps it back.</summary>
    /// <param name="leftAt">Seconds after it began to glow.</param>
    /// <param name="heartbeatAt">When something else is heard from him, 0 for never.</param>
    /// <param name="reportedAt">When the realm hears that he ran.</param>
    [Theory]
    [InlineData(0.1, 0, 0.2, false)]
    [InlineData(0.1, 0, 2, false)]
    [InlineData(0.7, 0, 2, true)]
    [InlineData(0.1, 0, 4, true)]
    [InlineData(0.1, 0.7, 1.5, true)]
    [InlineData(0.1, 1.2, 1.5, true)]
    [InlineData(-60, 0.7, 1.5, true)]
    public void WhoeverHasLeftWhatGlowsInTimeIsNotStruck(double leftAt, double heartbeatAt, double reportedAt, bool isHit)
    {
        var (olga, bert) = BeforeTheBoss();
        var since = Clock;
        var wasHit = false;
        for (var tenth = 1; tenth < 50; tenth++)
        {
            if (tenth == (int)(heartbeatAt * 10)) ShowLife(olga);
            if (tenth == (int)(reportedAt * 10))
                olga.Client.Send((int)CMD_SPR_MOVE, new SpriteMoveData(olga.RoleID, 4, 2, 0, 0, 0, 0, 0, since + (long)(leftAt * 1000), [5, 5, 14, 14]).toBytes());
            if (tenth >= (int)(reportedAt * 10)) ShowLife(olga);
            if (tenth == (int)(reportedAt * 10)) olga.WaitUntilHandled();
            wasHit |= IsStruck(olga, Watch(bert));
        }
        Assert.Equal(isHit, wasHit);
    }

    /// <summary>He sees that it has got him, and is gone before he says so.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyEscapesABlowByLeaving(bool isDisconnected)
    {
        var (olga, bert) = BeforeTheBoss();
        for (var tenth = 0; tenth < 11; tenth++) Assert.False(IsStruck(olga, Watch(bert)));
        if (isDisconnected) olga.Dispose();
        else Order(olga, "-moveto 1 2050 2050");
        var wasHit = false;
        for (var tenth = 0; tenth < 5; tenth++) wasHit |= IsStruck(olga, Watch(bert));
        Assert.True(wasHit);
    }

    /// <summary>It fell while he saw the picture of the land. That olga's line halts is nothing to him.</summary>
    [Fact]
    public void WhoeverSeesTheLandAfterABlowHasFallenIsNotStruck()
    {
        var carl = Playing("carl", out var id);
        var (olga, bert) = BeforeTheBoss();
        carl.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(id, 14, 0, 0, 0, 0, 0));
        carl.Ask(CMD_PLAY_GAME, $"{id}");
        var struck = new List<int>();
        for (var tenth = 1; tenth < 35; tenth++)
        {
            if (tenth == 12) carl.Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{id}:0:0:0:0:0:0:0:0");
            if (tenth >= 12) ShowLife(carl);
            carl.WaitUntilHandled();
            var messages = Watch(bert);
            foreach (var player in new[] { olga, carl })
                if (IsStruck(player, messages)) struck.Add(player.RoleID);
        }
        Assert.Equal([olga.RoleID], struck);
    }

    /// <summary>Olga fights a boss, and the ground about her has just begun to glow. Bert looks on from far away.</summary>
    private (TestPlayer Olga, TestPlayer Bert) BeforeTheBoss()
    {
        var olga = Playing(Master, out _);
        var bert = Playing("bert", out _);
        foreach (var player in new[] { olga, bert })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(player.RoleID, 14, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(player.RoleID);
        }
        bert.Client.Send((int)CMD_SPR_MOVE, new SpriteMoveData(bert.RoleID, 4, 2, 0, 0, 0, 0, 0, 0, [5, 5, 14, 14]).toBytes());
        MonsterData boss;
        do boss = olga.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (boss.ExtensionID != 10);
        olga.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(olga.RoleID, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, boss.RoleID, 1, 0, 0).toBytes());
        olga.WaitUntilHandled();
        for (var i = 0; !Watch(bert).Exists(static message => message.CmdID == (int)CMD_SPR_NEWDECO && message.GetObject<DecorationData>()!.DecoID == 9300); i++) Assert.True(i < 100);
        return (olga, bert);
    }

    /// <summary>What he sees in the next tenth of a second, while others may be silent.</summary>
    private List<SVSocketConnectEventArgs> Watch(TestPlayer observer)
    {
        ShowLife(observer);
        var messages = Settle(observer);
        Time.Advance(TimeSpan.FromSeconds(0.1));
        messages.AddRange(Settle(observer));
        return messages;
    }

    private static bool IsStruck(TestPlayer player, List<SVSocketConnectEventArgs> messages) =>
        messages.Exists(message => message.objectData is SpriteHitedData { magicCode: 901 } hit && hit.enemy == player.RoleID);

    private static void Walk(TestPlayer player, long clock, params int[] path) =>
        player.Client.Send((int)CMD_SPR_MOVE, new SpriteMoveData(player.RoleID, 1, 2, 0, 0, 0, 0, 0, clock, [.. path]).toBytes());

    /// <summary>Where others see him stop.</summary>
    private static (int X, int Y) PlaceOf(TestPlayer player, TestPlayer observer)
    {
        Settle(observer);
        player.Client.Send((int)CMD_SPR_STOPMOVE, DataHelper.ObjectToBytes(new Dawnmere.Protocol.SpriteStopMoveData { RoleID = player.RoleID }));
        player.WaitUntilHandled();
        return Settle(observer).FindLast(static message => message.CmdID == (int)CMD_SPR_MOVEEND)!.objectData is SCMoveEnd end ? (end.ToMapX, end.ToMapY) : default;
    }
}
