using System.IO.Compression;
using Dawnmere.Protocol;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>Two players see each other ride, change their clothes, and call their pets.</summary>
public sealed class AppearanceTests() : RealmFixture(world: MakeWorld())
{
    private const int Wild = 6001, Horse = 6002, Stag = 6003, Crab = 6301, Sword = 2001, Herb = 8;

    [Fact]
    public void OthersSeeWhoRidesAndWhoGetsOff()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        MonsterData plant;
        do plant = bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>()!;
        while (plant.ExtensionID != Herb);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        foreach (var offer in new[] { 8, 9, 10 }) anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:{offer}:1");
        AddGoodsData stag;
        do stag = anna.Client.Wait((int)CMD_SPR_ADD_GOODS).GetObject<AddGoodsData>()!;
        while (stag.goodsID != Stag);

        // The first in the bag is too wild for her.
        Ride(anna, 1);
        Assert.Equal([$"{id}", "1", $"{Horse}", $"{Horse}", "0"], Seen(bert));
        anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = stag.id }.toBytes());
        Assert.Equal($"{Stag}", Seen(bert)[2]);
        Ride(anna, 2);
        Assert.Equal("0", Seen(bert)[1]);
        Ride(anna, 1);
        Assert.Equal($"{Stag}", Seen(bert)[2]);
        // Who picks what grows does so on foot, and hears it too.
        Settle(anna);
        anna.Client.Send((int)CMD_SPR_CAIJI_START, $"{id}:{plant.RoleID}");
        Assert.Equal(("0", "0"), (Seen(anna)[1], Seen(bert)[1]));
        Ride(anna, 1);
        Assert.Equal($"{Stag}", Seen(bert)[2]);
        // Nor does she go on with it from above.
        Time.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal("-13", anna.Ask(CMD_SPR_CAIJI_FINISH, $"{id}:{plant.RoleID}").SVFields![2]);

        // Who comes later sees it too; who fights does so on foot.
        var carl = Playing("carl", out _);
        RoleDataMini other;
        do other = carl.Client.Wait((int)CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        while (other.RoleID != id);
        Assert.Equal(Stag, other.HorseGoodsID);
        // The signs of her deeds are there to be seen; what else she has gathered is not.
        Assert.Equal([(int)RoleCommonUseIntParamsIndexs.TitleID, 57], other.RoleOtherCommonUseIntPamams.Keys);
        WorldTests.Strike(anna, id, 0, 32, 15, skill: 100);
        Assert.Equal("0", Seen(bert)[1]);
    }

    /// <summary>Else he would wake on its back. He is told where he lies, too: his client may have led him on.</summary>
    [Fact]
    public void WhoFallsLiesBesideHisMount()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        anna.Client.Send((int)CMD_SPR_NPC_SALEOUT, $"{id}:301:2:20");
        anna.Client.Send((int)CMD_SPR_NPC_BUY, $"{id}:301:9:1");
        foreach (var (player, role) in new[] { (bert, bertID), (anna, id) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(role, 10, 0, 0, 0, 0, 0));
            player.ReportMapLoaded(role);
        }
        Ride(anna, 1);
        var messages = new List<SVSocketConnectEventArgs>();
        for (var i = 0; !messages.Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id); i++)
        {
            Assert.True(i < 200);
            messages.AddRange(HearOn(bert));
        }
        Assert.Equal(["1", "0"], messages.Where(message => message.CmdID == (int)CMD_SPR_ZUOQI_RIDER && message.SVFields![0] == $"{id}").Select(static message => message.SVFields![1]));
        Assert.Contains(Settle(anna), static message => message.CmdID == (int)CMD_SPR_CHANGEPOS);
    }

    /// <summary>It was away when he fell. Where the realm had it, it would be thrown back to once he lives.</summary>
    [Fact]
    public void APetComesHomeToTheFallen()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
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
        for (var i = 0; !messages.Exists(message => message.objectData is SpriteInjuredData { injuredRoleLife: 0 } damage && damage.injuredRoleID == id); i++)
        {
            Assert.True(i < 200);
            messages.AddRange(HearOn(bert));
        }
        var pet = messages.Where(static message => message.CmdID == (int)CMD_SPR_NEWPET).Select(static message => message.GetObject<PetData>()!).Last(static pet => pet.State == 1);
        var x = pet.X / 100;
        var y = pet.Y / 100;
        anna.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(pet.PetId, 2, 1, 0, 0, 0, 0, 0, 0, [x, y, x - 1, y])));
        SpriteNotifyOtherMoveData move;
        do move = bert.Client.Wait((int)CMD_SPR_MOVE).GetObject<SpriteNotifyOtherMoveData>()!;
        while (move.roleID != pet.PetId);
        Assert.Equal(x - 1, move.toX);
    }

    [Fact]
    public void OthersSeeWhatIsPutOnAndTakenOff()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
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
    public void APetGoesWhereItsMasterCouldSendItAndNoFarther()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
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

        // Neither from far away nor at a stranger's word.
        Send(anna, x + 8, x + 9);
        Assert.Equal([$"{pet.PetId}", $"{pet.X}", $"{pet.Y}"], anna.Client.Wait((int)CMD_SPR_CHANGEPOS).SVFields![..3]);
        Send(bert, x, x + 2);
        Send(anna, x, x - 1);
        Assert.Equal((pet.PetId, x - 1), bert.Client.Wait((int)CMD_SPR_MOVE).GetObject<SpriteNotifyOtherMoveData>() is { } move ? (move.roleID, move.toX) : default);

        // Whoever parts with what calls it parts with the pet.
        anna.Client.Send((int)CMD_SPR_MOD_GOODS, $"{id}:{whistle.id}:1");
        Assert.Equal(0, bert.Client.Wait((int)CMD_SPR_NEWPET).GetObject<PetData>()!.State);

        void Use() => anna.Client.Send((int)CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = whistle.id }.toBytes());

        void Send(TestPlayer player, int from, int to) =>
            player.Client.Send((int)CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(pet.PetId, 1, 1, 0, 0, 0, 0, 0, 0, [from, y, to, y])));
    }

    private static void Ride(TestPlayer player, int action) => player.Client.Send((int)CMD_SPR_ZUOQI_RIDER, $"{action}");

    private static string[] Seen(TestPlayer player) => player.Client.Wait((int)CMD_SPR_ZUOQI_RIDER).SVFields!;

    /// <summary>The usual one, with mounts for sale.</summary>
    private static string MakeWorld()
    {
        var file = WorldTests.MakeWorld();
        using var archive = ZipFile.Open(file, ZipArchiveMode.Update);
        Change("tables/Goods.xml", "</G>", $"""<Goods ID="{Wild}" Categoriy="450" ToLevel="9" ToOccupation="-1" ToSex="-1"/><Goods ID="{Horse}" Categoriy="450" ToOccupation="-1" ToSex="-1"/><Goods ID="{Stag}" Categoriy="450" ToOccupation="-1" ToSex="-1"/><Goods ID="{Crab}" Categoriy="452" ToOccupation="-1" ToSex="-1" ExecMagic="Pet(7)"/></G>""");
        Change("ShangCheng/NewMall.xml", "</M>", $"""<Goods ID="8" TabID="1" GoodsID="{Wild},1,0" Price="1"/><Goods ID="9" TabID="1" GoodsID="{Horse},1,0" Price="1"/><Goods ID="10" TabID="1" GoodsID="{Stag},1,0" Price="1"/><Goods ID="11" TabID="1" GoodsID="{Crab},1,0" Price="1"/></M>""");
        Change("tables/Settings.xml", "<Map ", "<Map IsRide=\"1\" ");
        return file;

        void Change(string table, string old, string now)
        {
            var entry = archive.GetEntry(table)!;
            string text;
            using (var reader = new StreamReader(entry.Open())) text = reader.ReadToEnd();
            entry.Delete();
            using var writer = new StreamWriter(archive.CreateEntry(table).Open());
            writer.Write(text.Replace(old, now, StringComparison.Ordinal));
        }
    }
}
