using Dawnmere.Realms.TestClients;

namespace Dawnmere.Realms.Tests;

/// <summary>The way from the login into the world.</summary>
public sealed class LoginFlowTests() : RealmFixture(usesConnectionKeys: true)
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_player_enters_the_world_and_stays_connected(bool byPlatform)
    {
        using var player = new TestPlayer(Realm.Address);
        var ticket = Realm.IssueTicket("guest77", "Anna");
        Assert.Equal(0, byPlatform ? player.LogIn(ticket) : player.LogIn("anna", "secret"));
        Assert.True(player.JoinGameServer() > 0);
        Assert.Empty(player.ListRoles());
        var created = player.CreateRole("安娜", sex: 1, occupation: 2);
        Assert.Equal((1, "安娜", 1, 2, -1), (created.Err, created.Rolename, created.Sex, created.Occup, created.LeftTime));
        var role = player.Enter(created.RoleID);
        Assert.Equal(created.RoleID, role.RoleID);

        // Clients send heartbeats while they load a map.
        var heartbeat = new SCClientHeart(role.RoleID, player.SessionToken, 5);
        player.Client.Send((int)CMD_SPR_CLIENTHEART, heartbeat.toBytes());
        Assert.Equal(5, player.Client.Wait((int)CMD_SPR_CLIENTHEART).GetObject<SCClientHeart>()!.Ticks);
        player.ReportMapLoaded(role.RoleID);
        for (var i = 0; i < 5; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(3));
            var time = player.Client.Wait((int)CMD_SYNC_TIME_BY_SERVER).SVFields![0];
            Assert.Equal($"{Time.GetLocalNow().Ticks}", time);
        }
        Assert.Equal([$"{role.RoleID}", "77", $"{Time.GetLocalNow().Ticks}"],
            player.Ask(CMD_SYNC_TIME_BY_CLIENT, $"{role.RoleID}:77").SVFields!);
    }

    [Fact]
    public void New_character_has_all_values_that_clients_need()
    {
        var player = OpenCharacterList();
        for (var occupation = 0; occupation < 3; occupation++)
        {
            var role = player.Enter(player.CreateRole($"role{occupation}", occupation: occupation).RoleID);
            Assert.Equal((50, 50), (role.PosX % 100, role.PosY % 100));
            Assert.True(role is { MapCode: > 0, BagNum: > 0, ZoneID: 1 });
            Assert.True(role is { PKMode: 0, SpecialTitleID: 0, DongJieStart: 0 });
            Assert.True(role is { LifeV: > 0, MagicV: > 0 });
            Assert.Equal((role.MaxLifeV, role.MaxMagicV), (role.LifeV, role.MagicV));
            Assert.Equal("2026-05-01 10:00:00", role.KaiFuStartDay);
            Assert.Equal(0, role.RoleCommonUseIntPamams[72]);
            Assert.Equal([-1, -1], role.listDivine);
            Assert.NotNull(role.MoneyData);
            Assert.Distinct(role.GoodsDataList!.Select(item => item.Id));
            Assert.Equal(1, role.SkillDataListNew!.Single(skill => skill._SkillID == role.DefaultSkillID).AutoUse);

            player.JoinGameServer(); // a connection can enter the world only once
            var row = player.ListRoles()[occupation];
            Assert.Equal((role.RoleID, $"role{occupation}", occupation, -1),
                (row.RoleID, row.RoleName, row.Occupation, row.PreDelLeftSeconds));
            Assert.Single(row.GoodsDataList!);
        }
    }
}
