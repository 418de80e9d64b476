using System.Web;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Reports about characters to the services of a shop.</summary>
public sealed class ReportTests : RuleStage
{
    private readonly LocalSite _site = new();

    public override void Dispose()
    {
        World.Clear(survivorsToo: true);
        _site.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Level_is_reported_once_and_only_with_a_character()
    {
        SetSystemParameters((PlatSDKMgr.PlatName + "LevelCDKey", _site.Address));
        foreach (var (kind, level) in new[] { ("login", 3), ("level", 3), ("level", 4) })
        {
            Leader.Level = level;
            PlatSDKMgr.LevelCDKey(kind);
        }
        GameInstance.Game.CurrentSession.roleData = null;
        PlatSDKMgr.LevelCDKey("level");
        GameInstance.Game.CurrentSession.roleData = Leader;
        PlatSDKMgr.LevelCDKey("level");
        for (var i = 0; i < 500 && (i < 10 || HttpHelper.ActiveHttpRequests.Count > 0); i++)
        {
            GameLoop.Step(0.001);
            Thread.Sleep(2);
        }
        Assert.Equal(["3", "4"],
            _site.Requests.Select(static request => HttpUtility.ParseQueryString(request.Split(' ', 3)[2])["level"]).Order());
    }
}
