using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Whatever happens on the way, the player ends up in the world, where he was or where he was sent.</summary>
public sealed class JourneyTests : IDisposable
{
    private const int Ranger = 2;

    private readonly PlayedLife _life;

    public JourneyTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new PlayedLife(Ranger, PlayedLife.Account);
    }

    private static bool IsLoading => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    [Fact]
    public void Whoever_is_sent_on_while_he_arrives_gets_there()
    {
        SendOn(2);
        _life.Watch(static () => IsLoading, "the next land");
        // The server thinks better of it before the land is there.
        SendOn(4);
        _life.Watch(static () => IsLoading && Global.Data is { WaitingForMapChange: false, GameScene.MapCode: 4 }, "another land");
        // And once more when it is, behind the picture that still covers it.
        SendOn(3);
        _life.Watch(static () => PlayedLife.IsInWorld && Global.Data.GameScene is { MapCode: 3, Leader: not null }, "the last land");
        Assert.Empty(_life.Complaints);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_connection_that_breaks_while_a_land_appears_is_mended(bool isEarly)
    {
        PlayedLife.Order("-moveto 3 4000 4000");
        _life.Watch(() => IsLoading && Global.Data.WaitingForMapChange == isEarly, "the next land");
        GameInstance.Game.PingTimeOut();
        _life.Watch(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the box that tells of it");
        _life.Watch(static () => PlayedLife.IsInWorld, "the world again");
        Assert.Equal(3, Global.Data.GameScene!.MapCode);
        _life.Watch(static () => ObjectsManager.SpriteList.Count > 1, "others");
    }

    [Fact]
    public void A_realm_that_was_killed_has_the_hero_where_he_was()
    {
        _life.GoTo(2);
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        for (var saved = _life.Seconds + 31; _life.Seconds < saved;) _life.Step();
        _life.KillRealm(3);
        _life.Watch(static () => PlayedLife.IsInWorld, "the world again");
        Assert.Equal((2, place), (Global.Data.GameScene.MapCode, Global.Data.GameScene.Leader!.Coordinate));
    }

    [Fact]
    public void Ten_minutes_without_a_look_at_the_window_change_nothing()
    {
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        // The window may be minimised, or the whole machine asleep.
        for (var i = 0; i < 600; i++) _life.Step(1);
        Assert.True(PlayedLife.IsInWorld);
        _life.Step(600);
        _life.Watch(static () => PlayedLife.IsInWorld, "the world again");
        Assert.Equal(place, Global.Data.GameScene.Leader!.Coordinate);
    }

    public void Dispose() => _life.Dispose();

    private static void SendOn(int land) => NotificationCenter.Instance.Post(
        new SVSocketConnectEventArgs { CmdID = (int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, objectData = new SCMapChange(Global.Data.RoleID, -1, land, 4050, 4050, 0, 0) });
}
