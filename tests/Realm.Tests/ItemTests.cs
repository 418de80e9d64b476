using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Dropped items, shops, crafting and the bag.</summary>
public sealed class ItemTests() : RealmFixture(mapFile: TestMapFile.Create())
{
    private const int Coins = 5001, Apple = 1021;

    [Fact]
    public void Dropped_items_are_reserved_for_the_winner_at_first()
    {
        var bert = EnterWorld("bert", out var bertID);
        var anna = EnterWorld("anna", out var id);
        MonsterData monster;
        do monster = anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (monster.ExtensionID != WeakMonster);
        do
        {
            WorldTests.Attack(anna, id, monster.RoleID, monster.PosX / 100, monster.PosY / 100, skill: 100);
            anna.Client.Wait((int)CMD_SPR_MAGICCODE);
            Time.Advance(TimeSpan.FromSeconds(1));
        }
        while (((SpriteInjuredData)anna.Client.Wait((int)CMD_SPR_INJURE).objectData!).injuredRoleLife > 0);

        // The third item does not drop, because only mages can use it.
        var coins = WaitForDrop(anna);
        var sword = WaitForDrop(anna);
        Assert.Equal((Coins, 2001, id), (coins.goodsID, sword.goodsID, sword.ownerRoleID));
        Assert.NotEqual((coins.toX, coins.toY), (sword.toX, sword.toY));
        Assert.Equal((50, 50), (coins.toX % 100, coins.toY % 100));

        PickUp(bert, bertID, coins.autoID);
        PickUp(anna, id, coins.autoID);
        Assert.Equal((1, 3L), WaitForCurrency(anna));
        Assert.Equal([$"{coins.autoID}", $"{id}"], bert.Client.Wait((int)CMD_SPR_DELGOODSPACK).SVFields!);
        PickUp(anna, id, coins.autoID);
        anna.Client.Wait((int)CMD_SPR_DELGOODSPACK);
        Assert.Equal([$"{coins.autoID}", "0"], anna.Client.Wait((int)CMD_SPR_DELGOODSPACK).SVFields!);

        AdvanceSeconds(61);
        PickUp(bert, bertID, sword.autoID);
        var taken = bert.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((2001, 13, 30), (taken.goodsID, taken.ExcellenceList![0].AttrID, taken.ExcellenceList[0].AttrValue));

        // After a reconnect the affix still increases the hero's life.
        bert.Ask(CMD_SPR_LOAD_EQUIP_NEW, $"{bertID}:{taken.id}:0");
        Assert.True(bert.JoinGameServer() > 0);
        Assert.Equal(196 + 30, bert.Enter(bertID).MaxLifeV);
    }

    [Fact]
    public void Shop_sells_its_own_items_and_buys_those_of_the_hero()
    {
        var anna = EnterWorld("anna", out var id);
        // She is no game master, so this command has no effect.
        anna.Client.Send((int)CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "-addmoney anna 100" }));
        anna.Client.Wait((int)CMD_SPR_CHAT);
        // She sells twenty potions for two coins each, and then buys apples for three.
        Assert.Equal(-6, ErrorOf(CMD_SPR_NPC_SALEOUT, $"{id}:301:2:21"));
        Assert.Equal(-13, ErrorOf(CMD_SPR_NPC_SALEOUT, $"{id}:301:2:-5"));
        Assert.Equal(-6, ErrorOf(CMD_SPR_NPC_SALEOUT, $"{id}:301:1:1")); // equipped
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        Assert.Equal((1, 40L), WaitForCurrency(anna));
        Assert.Equal(-9, ErrorOf(CMD_SPR_NPC_BUY, $"{id}:301:1:14"));
        Assert.Equal(-13, ErrorOf(CMD_SPR_NPC_BUY, $"{id}:301:2:1"));
        Assert.Equal(-13, ErrorOf(CMD_SPR_NPC_BUY, $"{id}:301:1:2000000000"));
        Assert.Equal(-301, ErrorOf(CMD_SPR_NPC_BUY, $"{id}:302:1:1"));
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:1:13");
        Assert.Equal((1, 1L), WaitForCurrency(anna));
        var apples = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal((Apple, 13), (apples.goodsID, apples.goodsNum));

        int ErrorOf(TCPGameServerCmds command, string request)
        {
            anna.Client.Send((int)command, request);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    /// <summary>The hero sells twelve potions one by one, and then the other eight together.</summary>
    [Fact]
    public void Sold_items_can_be_bought_back_for_the_same_price()
    {
        var anna = EnterWorld("anna", out var id);
        var sold = new List<long>();
        for (var i = 0; i < 12; i++)
        {
            anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:1");
            sold.Add(anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id);
            Assert.Equal((1, 2L * (i + 1)), WaitForCurrency(anna));
        }
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:8");
        Assert.Equal((1, 40L), WaitForCurrency(anna));
        BuyBack(2);
        Assert.Equal((1, 24L), WaitForCurrency(anna));
        Assert.Equal((0, 2, 0), WaitForMove());
        BuyBack(sold[^1]);
        Assert.Equal((1, 22L), WaitForCurrency(anna));
        Assert.Equal((0, (int)sold[^1], 0), WaitForMove());
        BuyBack(sold[0]);
        Assert.Equal((0, (int)sold[0], 0), WaitForMove());

        void BuyBack(long item) => anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{item}:0:-1");

        (int, int, int) WaitForMove()
        {
            var reply = anna.Client.Wait((int)CMD_SPR_MOVE_GOODS).GetObject<Protocal_MoveGoods>()!;
            return (reply.ErrorCode, (int)reply.ID, reply.ToSite);
        }
    }

    [Fact]
    public void Crafting_removes_only_its_ingredients()
    {
        var anna = EnterWorld("anna", out var id);
        Assert.Equal([-301, -13, -13, -9, -19], new[] { "302:1", "301:1", "303:99", "303:2", "303:3" }.Select(ErrorOf));
        // Eight of the twenty potions become an apple, twice.
        for (var left = 12; left > 0; left -= 8)
        {
            Craft("303:1");
            Assert.Equal(left, anna.Client.Wait((int)CMD_SPR_MOD_GOODS).GetObject<SCModGoods>()!.Count);
            anna.Client.Wait(left == 12 ? (int)CMD_SPR_ADD_GOODS : (int)CMD_SPR_MOD_GOODS);
        }
        Assert.Equal(-6, ErrorOf("303:1"));

        // Upgraded gear replaces the equipped item, even if the bag is full of equal gear.
        var olga = EnterWorld(GameMaster, out var master);
        var dora = EnterWorld("dora", out id);
        SendGmCommands(olga, "-additem dora 2003 58");
        var otherItemID = 0L;
        for (var i = 0; i < 58; i++) otherItemID = dora.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        dora.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{id}:303:4");
        Assert.Equal((otherItemID + 1, 1), dora.Client.Wait((int)CMD_SPR_LOAD_EQUIP_NEW).GetObject<WearEquipData>() is { } worn
            ? (worn.ID, worn.UnLoadID) : default);

        // Crafting with the last items of a stack frees the slot for the result.
        SendGmCommands(olga, "-additem olga 2001 58");
        olga.Client.Send((int)CMD_SPR_MOD_GOODS, $"{master}:2:12");
        olga.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{master}:303:1");
        while (olga.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.goodsID != Apple)
        {
        }

        void Craft(string request) => anna.Client.Send((int)CMD_SPR_MERGE_GOODS, $"{id}:{request}");

        int ErrorOf(string request)
        {
            Craft(request);
            return anna.Client.Wait((int)CMD_SPR_NOTIFYMSGNEW).GetObject<NotityInfo>()!.InfoCode;
        }
    }

    /// <summary>Clients use potions automatically, so that a player may be a moment too late. They show nothing for error -12.</summary>
    [Fact]
    public void Potion_on_cooldown_is_refused_with_an_error_without_text()
    {
        var anna = EnterWorld("anna", out var id);
        Assert.Equal([0, -12], new[] { 1, 2 }.Select(_ =>
        {
            anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = 2, GoodsId = 1001, UseNum = 1 }.toBytes());
            return anna.Client.Wait((int)CMD_SPR_USEGOODS).GetObject<SC_SprUseGoods>()!.Error;
        }));
    }

    [Fact]
    public void Moving_splitting_and_sorting_creates_no_items()
    {
        var anna = EnterWorld("anna", out var id);
        Move(3, 0, 0, error: 0); // swaps two stacks
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:5");
        var part = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        Assert.Equal(5, part.goodsNum);
        Move(part.id, 1, -1, error: 0);
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = part.id }.toBytes());
        Move(part.id, 1, 60, error: -13);
        Move(part.id, 2, 0, error: -13);
        Move(1, 1, 0, error: null); // equipped
        Move(part.id, 0, 9, error: 0);
        // IDs are never used again, because the client may still send a request about the old item.
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:1");
        var last = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{last}:1");
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:1");
        Assert.Equal(last + 1, anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id);
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:2:1");
        anna.Client.Send((int)CMD_SPR_RESETBAG, $"{id}");
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");

        anna.JoinGameServer();
        var goods = anna.Enter(id).GoodsDataList!;
        Assert.Equal([(1L, 2001, 1, 0), (2, 1001, 18, 0), (3, 1002, 20, 1)], goods.OrderBy(static item => item.Id)
            .Select(static item => (item.Id, item.GoodsID, item.GCount, item.BagIndex)));

        void Move(long item, int site, int slot, int? error)
        {
            anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{item}:{site}:{slot}");
            if (error != null) Assert.Equal(error, anna.Client.Wait((int)CMD_SPR_MOVE_GOODS).GetObject<Protocal_MoveGoods>()!.ErrorCode);
        }
    }

    /// <summary>Stacks are merged after a buyback, when an item is taken from the storage, and when it is moved by hand.</summary>
    [Theory]
    [InlineData(CMD_SPR_NPC_SALEOUT, "301:{0}:5", -1)]
    [InlineData(CMD_SPR_MOVE_GOODS, "{0}:1:-1", -1)]
    [InlineData(CMD_SPR_MOVE_GOODS, "{0}:0:9", 0)]
    public void Item_stack_is_merged_with_an_equal_one(TCPGameServerCmds firstCommand, string request, int slot)
    {
        var anna = EnterWorld("anna", out var id);
        anna.Client.Send((int)CMD_SPR_SPLIT_GOODS, $"{id}:2:5");
        var part = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!.id;
        anna.Client.Send((int)firstCommand, $"{id}:{string.Format(request, part)}");
        anna.Client.Send((int)CMD_SPR_MOVE_GOODS, $"{id}:{part}:0:{slot}");
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        anna.JoinGameServer();
        Assert.Equal([20], anna.Enter(id).GoodsDataList!.Where(static item => item.GoodsID == 1001).Select(static item => item.GCount));
    }

    private static NewGoodsPackData WaitForDrop(TestPlayer player) =>
        (NewGoodsPackData)player.Client.Wait((int)CMD_SPR_NEWGOODSPACK).objectData!;

    private static void PickUp(TestPlayer player, int id, int pack) => player.Client.Send((int)CMD_SPR_NOTIFYGETGOODSPACK, $"{id}:{pack}");

    private static (int, long) WaitForCurrency(TestPlayer player)
    {
        var change = player.Client.Wait((int)CMD_SPR_PROPERTY_CHANGE).GetObject<SCPropertyChange>()!;
        return (change.MoneyType, change.Value);
    }
}
