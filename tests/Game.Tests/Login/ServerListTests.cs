using Xunit;

namespace Dawnmere.Game.Tests;

public class ServerListTests
{
    /// <summary>Regression: a server name of 900 KB took 1.9 GB of memory on the login screen.</summary>
    [Theory]
    [InlineData(100, true)]
    [InlineData(900_000, false)]
    public void Server_list_with_a_huge_name_is_refused(int length, bool isAccepted)
    {
        var name = new string('a', length);
        var list = PlatformUserLogin.ParseServerList<BuffServerListDataEx>(
            $$"""{"ListServerData": [], "RecommendListServerData": [{"strServerName": "{{name}}"}]}""");
        Assert.Equal(isAccepted ? name : null, list?.RecommendListServerData[0].strServerName);
    }

    [Fact]
    public void Server_list_skips_empty_entries_and_ends_after_400_servers()
    {
        var servers = string.Concat(Enumerable.Range(0, 500).Select(static id => $$"""null, {"nServerID": {{id}}}, """));
        var list = PlatformUserLogin.ParseServerList<BuffServerListData>($$"""{"ListServerData": [{{servers}} null]}""");
        Assert.Equal(Enumerable.Range(0, 400), list!.ListServerData.Select(static server => server.nServerID));
    }
}
