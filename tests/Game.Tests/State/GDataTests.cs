using Xunit;

namespace Dawnmere.Game.Tests.State;

public sealed class GDataTests : IDisposable
{
    private readonly GameFolders _folders = new();

    public void Dispose()
    {
        _folders.Dispose();
        Global.RootParams.Remove("login");
        GameInstance.Game = new TCPGame();
        LocalUserData.OnDestory();
    }

    [Theory]
    [InlineData(null, 1)]
    [InlineData("", 1)]
    [InlineData("x|12", 1)]
    [InlineData("12|name", 12)]
    public void Game_server_is_the_last_selected_one(string? stored, int server)
    {
        Global.RootParams["login"] = "1";
        if (stored != null) SettingsStore.SetString("NewLastServerInfoID", stored);
        Assert.Equal(server, new GData().GameServerID);
    }

    [Fact]
    public void Local_user_data_are_separate_for_each_character()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = 5 };
        var first = LocalUserData.Instance.GetUserData();
        Assert.Equal((5, 37001, 0), (first.UserId, first.XingHeTabId, first.ZhanLiLimit));
        first.XingHeTabId = 37002;
        Assert.Same(first, LocalUserData.Instance.GetUserData());

        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = 6 };
        Assert.Equal(37001, LocalUserData.Instance.GetUserData().XingHeTabId);
    }

    [Fact]
    public void Players_after_the_first_1000_on_a_map_are_ignored_except_team_mates()
    {
        const int Mate = 5000;
        var data = new GData { CurrentTeamData = new TeamData { TeamRoles = [new TeamMemberData { RoleID = Mate }] } };
        Assert.Equal(1000, Enumerable.Range(1, 1002).Count(Add));
        Assert.True(Add(Mate));
        Assert.True(Add(1)); // new data of a player on the map
        data.RemoveSprite(1);
        data.RemoveSprite(2);
        Assert.True(Add(1002));

        bool Add(int id) => data.TryAddOtherRole(new RoleData { RoleID = id, RoleName = $"{id}" });
    }

    /// <summary>They would stop the game of a guest on a hostile server.</summary>
    [Fact]
    public void Long_lists_of_the_leaders_data_are_cut_off()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData
        {
            GoodsDataList = CreateList<GoodsData>(),
            TaskDataList = CreateList<TaskData>(),
            BufferDataList = CreateList<BufferData>(),
        };
        var role = Global.Data.roleData!;
        Assert.Equal((1000, 1000, 1000), (role.GoodsDataList!.Count, role.TaskDataList!.Count, role.BufferDataList!.Count));

        static List<T> CreateList<T>() where T : new() => [.. Enumerable.Range(0, 1001).Select(static _ => new T())];
    }
}
