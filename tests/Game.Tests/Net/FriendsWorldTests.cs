using System.Net;
using System.Net.Sockets;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class FriendsWorldTests : PanelStage
{
    /// <summary>Who logged out in the second in which the world came back read that his network was broken.</summary>
    [Fact]
    public void What_has_failed_just_before_the_world_was_back_is_tried_again()
    {
        var line = GameInstance.Game.ConnectionMonitor;
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        var place = (IPEndPoint)free.LocalEndpoint;
        free.Stop();
        line.StartReconnecting();
        HostStatus.Enter($"http://{place}", static () => Task.FromResult(true));
        Until(static () => HostStatus.CanOpen);
        var heard = "";
        using (var world = new TcpListener(place))
        {
            world.Start();
            HostStatus.RunWhenAvailable(() => heard = "there", () => heard = "back");
            Until(() => heard.Length > 0);
        }
        Assert.Equal("back", heard);
        // The next test has a world of its own again.
        Until(static () => HostStatus.CanOpen);
        HostStatus.Open();
        Until(static () => HostStatus.Now == HostStatus.State.Own);
        line.OnReconnected();

        static void Until(Func<bool> isSo)
        {
            for (var i = 0; i < 5000 && !isSo(); i++)
            {
                Thread.Sleep(1);
                Step();
            }
            Assert.True(isSo());
        }
    }
}
