using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>What falls, what is bought and sold, and where it lies: nothing comes from nowhere, and nothing is lost.</summary>
public sealed class ItemTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    private const int Coins = 5001, Apple = 1021;

    [Fact]
    public void WhatFallsIsFirstForWhoFought()
    {
        var bert = Playing("bert", out var bertID);
        var anna = Playing("anna", out var id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != 5);
        do
        {
            WorldTests.Strike(anna, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        while (((SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleLife > 0);

        // The third thing is for mages, and there is none.
        var coins = Fallen(anna);
        var bow = Fallen(anna);
        Assert.Equal((Coins, 2001, id), (coins.goodsID, bow.goodsID, bow.ownerRoleID));
        Assert.NotEqual((coins.toX, coins.toY), (bow.toX, bow.toY));
        Assert.Equal((50, 50), (coins.toX % 100, coins.toY % 100));

        Take(bert, bertID, coins.autoID);
        Take(anna, id, coins.autoID);
        Assert.Equal((1, 3L), Money(anna));
        Assert.Equal([$"{coins.autoID}", $"{id}"], bert.Client.Wait((int)CMD_SPR_DELGOODSPACK).SVFields!);
        Take(anna, id, coins.autoID);
        anna.Client.Wait((int)CMD_SPR_DELGOODSPACK);
        Assert.Equal([$"{coins.autoID}", "0"], anna.Client.Wait((int)CMD_SPR_DELGOODSPACK).SVFields!);

        Pass(61);
        Take(bert, bertID, bow.autoID);
        var taken = bert.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((2001, 13, 30), (taken.goodsID, taken.ExcellenceList![0].AttrID, taken.ExcellenceList[0].AttrValue));

        // Its star gives him life, tomorrow too.
        bert.Ask(CMD_SPR_LOAD_EQUIP_NEW, $"{bertID}:{taken.id}:0");
        Assert.True(bert.LogOn() > 0);
        Assert.Equal(196 + 30, bert.Enter(bertID).MaxLifeV);
    }

    [Fact]
    public void AVillagerSellsWhatHeHasAndBuysWhatOneHas()
    {
        var anna = Playing("anna", out var id);
        // Only masters order by chat, and she is none.
        anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-addmoney anna 100" }));
        anna.Client.Wait((int)CMD_SPR_CHAT);
        // Twenty potions for two coins each; then apples for three.
        Assert.Equal(-6, Refused(CMD_SPR_NPC_SALEOUT, $"{id}:301:2:21"));
        Assert.Equal(-13, Refused(CMD_SPR_NPC_SALEOUT, $"{id}:301:2:-5"));
        Assert.Equal(-6, Refused(CMD_SPR_NPC_SALEOUT, $"{id}:301:1:1")); // worn
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        Assert.Equal((1, 40L), Money(anna));
        Assert.Equal(-9, Refused(CMD_SPR_NPC_BUY, $"{id}:301:1:14"));
        Assert.Equal(-13, Refused(CMD_SPR_NPC_BUY, $"{id}:301:2:1"));
        Assert.Equal(-13, Refused(CMD_SPR_NPC_BUY, $"{id}:301:1:2000000000"));
        Assert.Equal(-301, Refused(CMD_SPR_NPC_BUY, $"{id}:302:1:1"));
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:1:13");
        Assert.Equal((1, 1L), Money(anna));
        var apples = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((Apple, 13), (apples.goodsID, apples.goodsNum));

        int Refused(TCPGameServerCmds command, string wish)
        {
            anna.Client.Send((int)command, wish);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    /// <summary>Twelve sales of one potion each and one of the rest: each can be had back.</summary>
    [Fact]
    public void WhatWasSoldComesBackForItsPrice()
    {
        var anna = Playing("anna", out var id);
        var sold = new List<long>();
        for (var i = 0; i < 12; i++)
        {
            anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:1");
            sold.Add(anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id);
            Assert.Equal((1, 2L * (i + 1)), Money(anna));
        }
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:8");
        Assert.Equal((1, 40L), Money(anna));
        Back(2);
        Assert.Equal((1, 24L), Money(anna));
        Assert.Equal((0, 2, 0), Moved());
        Back(sold[^1]);
        Assert.Equal((1, 22L), Money(anna));
        Assert.Equal((0, (int)sold[^1], 0), Moved());
        Back(sold[0]);
        Assert.Equal((0, (int)sold[0], 0), Moved());

        void Back(long item) => anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{item}:0:-1");

        (int, int, int) Moved()
        {
            var news = anna.Client.Wait((int)CMD_SPR_MOVE_GOODS).GetObject<Protocal_MoveGoods>()!;
            return (news.ErrorCode, (int)news.ID, news.ToSite);
        }
    }

    [Fact]
    public void ACraftsmanTakesWhatHeNeedsAndNoMore()
    {
        var anna = Playing("anna", out var id);
        Assert.Equal([-301, -13, -13, -9, -19], new[] { "302:1", "301:1", "303:99", "303:2", "303:3" }.Select(Refused));
        // Of twenty potions eight become an apple, twice.
        for (var left = 12; left > 0; left -= 8)
        {
            Make("303:1");
            Assert.Equal(left, anna.Client.Wait((int)CMD_SPR_MOD_GOODS).GetObject<SCModGoods>()!.Count);
            anna.Client.Wait(left == 12 ? (int)CMD_SPR_ADD_GOODS : (int)CMD_SPR_MOD_GOODS);
        }
        Assert.Equal(-6, Refused("303:1"));

        // Better gear comes out of what is worn, and takes its place, however full the bag is; like it in the bag stays there.
        var olga = Playing(Master, out var master);
        var dora = Playing("dora", out id);
        Order(olga, "-additem dora 2003 58");
        var like = 0L;
        for (var i = 0; i < 58; i++) like = dora.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        dora.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{id}:303:4");
        Assert.Equal((like + 1, 1), dora.Client.Wait((int)CMD_SPR_LOAD_EQUIP_NEW).GetObject<WearEquipData>() is { } worn ? (worn.ID, worn.UnLoadID) : default);

        // A full bag has room for what is made of the last of a pile.
        Order(olga, "-additem olga 2001 58");
        olga.Client.Send((int)CMD_SPR_MOD_GOODS, $"{master}:2:12");
        olga.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{master}:303:1");
        while (olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID != Apple)
        {
        }

        void Make(string wish) => anna.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{id}:{wish}");

        int Refused(string wish)
        {
            Make(wish);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    /// <summary>Whoever has just drunk by himself is not told off: -12 has no words.</summary>
    [Fact]
    public void ABottleThatRestsIsRefusedInSilence()
    {
        var anna = Playing("anna", out var id);
        Assert.Equal([0, -12], new[] { 1, 2 }.Select(_ =>
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = 2, GoodsId = 1001, UseNum = 1 }.toBytes());
            return anna.Client.Wait((int)CMD_SPR_USEGOODS).GetObject<SC_SprUseGoods>()!.Error;
        }));
    }

    [Fact]
    public void GoodsAreMovedPartedStoredAndTidiedWithoutGrowing()
    {
        var anna = Playing("anna", out var id);
        Move(3, 0, 0, error: 0); // two piles change places
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:5");
        var part = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal(5, part.goodsNum);
        Move(part.id, 1, -1, error: 0);
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = part.id }.toBytes());
        Move(part.id, 1, 60, error: -13);
        Move(part.id, 2, 0, error: -13);
        Move(1, 1, 0, error: null); // worn
        Move(part.id, 0, 9, error: 0);
        // What comes after it has another number: its player may still have a wish about the old one.
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:1");
        var last = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{last}:1");
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:1");
        Assert.Equal(last + 1, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:2:1");
        anna.Client.Send((int)CMD_SPR_RESETBAG, $"{id}");
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");

        anna.LogOn();
        var goods = anna.Enter(id).GoodsDataList!;
        Assert.Equal([(1L, 2001, 1, 0), (2, 1001, 18, 0), (3, 1002, 20, 1)], goods.OrderBy(static item => item.Id)
            .Select(static item => (item.Id, item.GoodsID, item.GCount, item.BagIndex)));

        void Move(long item, int site, int slot, int? error)
        {
            anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{item}:{site}:{slot}");
            if (error != null) Assert.Equal(error, anna.Client.Wait((int)CMD_SPR_MOVE_GOODS).GetObject<Protocal_MoveGoods>()!.ErrorCode);
        }
    }

    /// <summary>Bought back, out of the store, or put there by hand.</summary>
    [Theory]
    [InlineData(CMD_SPR_NPC_SALEOUT, "301:{0}:5", -1)]
    [InlineData(CMD_SPR_MOVE_GOODS, "{0}:1:-1", -1)]
    [InlineData(CMD_SPR_MOVE_GOODS, "{0}:0:9", 0)]
    public void APileJoinsItsLike(TCPGameServerCmds away, string wish, int slot)
    {
        var anna = Playing("anna", out var id);
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:5");
        var part = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        anna.Client.Send((int)away, $"{id}:{string.Format(wish, part)}");
        anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{part}:0:{slot}");
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        anna.LogOn();
        Assert.Equal([20], anna.Enter(id).GoodsDataList!.Where(static item => item.GoodsID == 1001).Select(static item => item.GCount));
    }

    private static NewGoodsPackData Fallen(TestPlayer player) => (NewGoodsPackData)player.Client.Wait((int)CMD_SPR_NEWGOODSPACK).objectData!;

    private static void Take(TestPlayer player, int id, int pack) => player.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{id}:{pack}");

    private static (int, long) Money(TestPlayer player)
    {
        var change = player.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!;
        return (change.MoneyType, change.Value);
    }
}
