using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Mounts, equipment and pets, as other players see them.</summary>
public sealed class AppearanceTests() : RealmFixture(mapFile: CreateMapFile())
{
    private const int WildHorse = 6001, Horse = 6002, Stag = 6003, Crab = 6301, Sword = 2001;

    [Fact]
    public void Mounting_and_dismounting_are_shown_to_others()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        MonsterData plant;
        do plant = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != Herb);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        foreach (var shopItemID in new[] { 8, 9, 10 }) anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:{shopItemID}:1");
        AddGoodsData stag;
        do stag = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (stag.goodsID != Stag);

        // Her level is too low for the first mount in the bag.
        ToggleMount(anna, 1);
        Assert.Equal([$"{id}", "1", $"{Horse}", $"{Horse}", "0"], WaitForMountChange(bert));
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = stag.id }.toBytes());
        Assert.Equal($"{Stag}", WaitForMountChange(bert)[2]);
        ToggleMount(anna, 2);
        Assert.Equal("0", WaitForMountChange(bert)[1]);
        ToggleMount(anna, 1);
        Assert.Equal($"{Stag}", WaitForMountChange(bert)[2]);
        // Gathering dismounts the hero, and her client is told.
        ReceiveAll(anna);
        anna.Client.Send((int)CMD_SPR_CAIJI_START, $"{id}:{plant.RoleID}");
        Assert.Equal(("0", "0"), (WaitForMountChange(anna)[1], WaitForMountChange(bert)[1]));
        ToggleMount(anna, 1);
        Assert.Equal($"{Stag}", WaitForMountChange(bert)[2]);
        // Mounting has interrupted the gathering.
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal("-13", anna.Ask(CMD_SPR_CAIJI_FINISH, $"{id}:{plant.RoleID}").SVFields![2]);

        // Players who arrive later see the mount, too. An attack dismounts the hero.
        var carl = EnterWorld("carl", out _);
        RoleDataMini other;
        do other = carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        while (other.RoleID != id);
        Assert.Equal(Stag, other.HorseGoodsID);
        // Others see only the hero's title and its decoration, but no other parameters.
        Assert.Equal([(int)RoleCommonUseIntParamsIndexs.TitleID, 57], other.RoleOtherCommonUseIntPamams.Keys);
        WorldTests.Attack(anna, id, 0, 32, 15, skill: 100);
        Assert.Equal("0", WaitForMountChange(bert)[1]);
    }

    [Fact]
    public void Hero_on_a_mount_is_faster_until_he_dismounts()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:9:1");
        foreach (var (action, speed) in new[] { (1, 1200), (2, 1000) })
        {
            ToggleMount(anna, action);
            WorldTests.Walk(anna, id, 32, 14, 33, 14);
            Assert.Equal(speed, bert.Client.Wait((int)CMD_SPR_MOVE).GetObject<SpriteNotifyOtherMoveData>()!.moveCost);
            WorldTests.Walk(anna, id, 33, 14, 32, 14);
            bert.Client.Wait((int)CMD_SPR_MOVE);
        }
    }

    /// <summary>A hero must not be revived on his mount. His client also gets his position, because it may have moved him on.</summary>
    [Fact]
    public void Defeated_hero_is_dismounted()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:9:1");
        foreach (var (player, role) in new[] { (bert, bertID), (anna, id) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(role, 10, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(role);
        }
        ToggleMount(anna, 1);
        var messages = new List<SVSocketConnectEventArgs>();
        for (var i = 0; !messages.Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == id); i++)
        {
            Assert.True(i < 200);
            messages.AddRange(AdvanceAndReceive(bert));
        }
        Assert.Equal(["1", "0"], messages.Where(message => message.CmdID == (int)CMD_SPR_ZUOQI_RIDER && message.SVFields![0] == $"{id}")
            .Select(static message => message.SVFields![1]));
        Assert.Contains(ReceiveAll(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>If the server still had the pet at a distance after the revival, it would correct the pet's next move.</summary>
    [Fact]
    public void Pet_returns_to_its_defeated_owner()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:11:1");
        AddGoodsData whistle;
        do whistle = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (whistle.goodsID != Crab);
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = whistle.id }.toBytes());
        foreach (var (player, role) in new[] { (bert, bertID), (anna, id) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(role, 10, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(role);
        }
        var messages = new List<SVSocketConnectEventArgs>();
        for (var i = 0; !messages.Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage
            && damage.injuredRoleID == id); i++)
        {
            Assert.True(i < 200);
            messages.AddRange(AdvanceAndReceive(bert));
        }
        var pet = messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWPET)
            .Select(static message => message.GetObject<PetData>()!).Last(static pet => pet.State == 1);
        var x = pet.X / 100;
        var y = pet.Y / 100;
        anna.Client.Send((int)CMD_SPR_MOVE,
            DataHelper.ObjectToBytes(new SpriteMoveData(pet.PetId, 2, 1, 0, 0, 0, 0, 0, 0, [x, y, x - 1, y])));
        SpriteNotifyOtherMoveData move;
        do move = bert.Client.Wait((int)CMD_SPR_MOVE).GetObject<SpriteNotifyOtherMoveData>()!;
        while (move.roleID != pet.PetId);
        Assert.Equal(x - 1, move.toX);
    }

    [Fact]
    public void Equipment_changes_are_shown_to_others()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out _);
        anna.Client.Send((int)CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:1");
        Assert.Equal((id, Sword, 0), Change());
        anna.Client.Send((int)CMD_SPR_LOAD_EQUIP_NEW, $"{id}:1:0");
        Assert.Equal((id, Sword, 1), Change());

        (int, int, int) Change()
        {
            var change = bert.Client.Wait((int)CMD_SPR_CHGCODE).GetObject<ChangeEquipData>()!;
            return (change.RoleID, change.EquipGoodsData!.GoodsID, change.EquipGoodsData.Using);
        }
    }

    [Fact]
    public void Pet_moves_only_on_reachable_paths_and_only_for_its_owner()
    {
        var anna = EnterWorld("anna", out var id);
        var bert = EnterWorld("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:11:1");
        AddGoodsData whistle;
        do whistle = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (whistle.goodsID != Crab);
        Use();
        var pet = bert.Client.Wait((int)CMD_SPR_NEWPET).GetObject<PetData>()!;
        Assert.Equal((id, 7, 1), (pet.OwnerRoleID, pet.ExtensionId, pet.State));
        var x = pet.X / 100;
        var y = pet.Y / 100;

        // The server refuses a move that begins far away, and one that another player sends.
        Send(anna, x + 8, x + 9);
        Assert.Equal([$"{pet.PetId}", $"{pet.X}", $"{pet.Y}"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![..3]);
        Send(bert, x, x + 2);
        Send(anna, x, x - 1);
        Assert.Equal((pet.PetId, x - 1), bert.Client.Wait((int)CMD_SPR_MOVE).GetObject<SpriteNotifyOtherMoveData>() is { } move
            ? (move.roleID, move.toX) : default);

        // The pet disappears together with its item.
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{whistle.id}:1");
        Assert.Equal(0, bert.Client.Wait((int)CMD_SPR_NEWPET).GetObject<PetData>()!.State);

        void Use() => anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = whistle.id }.toBytes());

        void Send(TestPlayer player, int from, int to) =>
            player.Client.Send((int)CMD_SPR_MOVE,
                DataHelper.ObjectToBytes(new SpriteMoveData(pet.PetId, 1, 1, 0, 0, 0, 0, 0, 0, [from, y, to, y])));
    }

    private static void ToggleMount(TestPlayer player, int action) => player.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{action}");

    private static string[] WaitForMountChange(TestPlayer player) => player.Client.Wait((int)CMD_SPR_ZUOQI_RIDER).SVFields!;

    /// <summary>Creates the usual map file, with mounts and a pet for sale.</summary>
    private static string CreateMapFile()
    {
        var file = TestMapFile.Create();
        TestMapFile.Change(file, "tables/Goods.xml", "</G>", $"""
            <Goods ID="{WildHorse}" Categoriy="450" ToLevel="9" ToOccupation="-1" ToSex="-1"/>
            <Goods ID="{Horse}" Categoriy="450" ToOccupation="-1" ToSex="-1" EquipProps="0,0,0.2"/>
            <Goods ID="{Stag}" Categoriy="450" ToOccupation="-1" ToSex="-1"/>
            <Goods ID="{Crab}" Categoriy="452" ToOccupation="-1" ToSex="-1" ExecMagic="Pet(7)"/>
            </G>
            """);
        TestMapFile.Change(file, "ShangCheng/NewMall.xml", "</M>", $"""
            <Goods ID="8" TabID="1" GoodsID="{WildHorse},1,0" Price="1"/>
            <Goods ID="9" TabID="1" GoodsID="{Horse},1,0" Price="1"/>
            <Goods ID="10" TabID="1" GoodsID="{Stag},1,0" Price="1"/>
            <Goods ID="11" TabID="1" GoodsID="{Crab},1,0" Price="1"/>
            </M>
            """);
        TestMapFile.Change(file, "tables/Settings.xml", "<Map ", "<Map IsRide=\"1\" ");
        return file;
    }
}
