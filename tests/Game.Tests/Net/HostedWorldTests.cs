using System.Net;
using System.Net.Sockets;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class HostedWorldTests : PanelTestBase
{
    /// <summary>Regression: after a logout just when the world came back, the player saw the message that his network was broken.</summary>
    [Fact]
    public void Request_that_failed_before_the_world_returned_is_repeated()
    {
        var line = GameInstance.Game.ConnectionMonitor;
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        var place = (IPEndPoint)free.LocalEndpoint;
        free.Stop();
        line.StartReconnecting();
        HostStatus.Enter($"http://{place}", static () => Task.FromResult(true));
        StepUntil(static () => HostStatus.CanOpen);
        var messages = "";
        using (var world = new TcpListener(place))
        {
            world.Start();
            HostStatus.RunWhenAvailable(() => messages = "there", () => messages = "back");
            StepUntil(() => messages.Length > 0);
        }
        Assert.Equal("back", messages);
        // Hosts its own world again for the next test.
        StepUntil(static () => HostStatus.CanOpen);
        HostStatus.Open();
        StepUntil(static () => HostStatus.Now == HostStatus.State.Own);
        line.OnReconnected();
    }

    /// <summary>Regression: an update failed if its host left just after a check.</summary>
    [Fact]
    public void Check_that_began_before_a_request_failed_does_not_count()
    {
        using var world = new TcpListener(IPAddress.Loopback, 0);
        world.Start();
        HostStatus.Enter($"http://{world.LocalEndpoint}", static () => Task.FromResult(true), opensItself: true);
        // The first check begins at once. Its result counts only with the next frame.
        Assert.True(SpinWait.SpinUntil(world.Pending, TimeSpan.FromSeconds(30)));
        world.AcceptTcpClient().Dispose();
        world.Stop();
        HostStatus.State? found = null;
        HostStatus.RunWhenAvailable(SaveState, SaveState);
        StepUntil(() => found != null);
        Assert.Equal(HostStatus.State.Own, found);

        void SaveState() => found = HostStatus.Now;
    }

    private static void StepUntil(Func<bool> condition)
    {
        for (var i = 0; i < 5000 && !condition(); i++)
        {
            Thread.Sleep(1);
            Step();
        }
        Assert.True(condition());
    }
}
