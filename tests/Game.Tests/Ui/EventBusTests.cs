/*
 * Checks that both event buses keep working when their listeners change the subscriptions or
 * throw, and that a MsgComponent gets messages only while it lives. The buses are singletons, so a
 * listener left behind would be called in later tests. Listeners write to a list, and its order
 * shows the order of the calls.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Listeners that subscribe, unsubscribe or throw during an event.</summary>
public sealed class EventBusTests : IDisposable
{
    private const int Event = 1000001, Command = 9;

    private readonly List<string> _calls = [];

    /// <summary>
    /// xUnit creates a new instance for each test and disposes it afterwards, so this runs between
    /// any two tests of the class.
    /// </summary>
    public void Dispose()
    {
        UIEventCenter.Instance.ClearObservers();
        NotificationCenter.Instance.ClearObservers();
        World.Clear(survivorsToo: true);
    }

    [Fact]
    public void Listeners_may_change_during_a_command()
    {
        var bus = NotificationCenter.Instance;
        bus.RegisterObserver(Command, Leave);
        bus.RegisterObserver(Command, Second);
        // Registering the same listener twice has no effect: "second" appears once per command.
        bus.RegisterObserver(Command, Second);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        // Leave removes itself while the bus is running, yet Second is not skipped. The listener
        // it adds is called at the end of the same run.
        Assert.Equal(["leaves", "second", "joined"], _calls);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        Assert.Equal(["leaves", "second", "joined", "second", "joined"], _calls);

        void Leave(SVSocketConnectEventArgs args)
        {
            _calls.Add("leaves");
            bus.UnRegisterObserver(Command, Leave);
            bus.RegisterObserver(Command, _ => _calls.Add("joined"));
        }

        void Second(SVSocketConnectEventArgs args) => _calls.Add("second");
    }

    [Fact]
    public void Permanent_listener_stays_registered_after_a_logout()
    {
        var bus = NotificationCenter.Instance;
        // Kept in a variable because the same delegate is needed to unregister it.
        Action<SVSocketConnectEventArgs> permanent = _ => _calls.Add("permanent");
        bus.RegisterObserver(Command, _ => _calls.Add("cleared"));
        bus.RegisterObserverByUnclear(Command, permanent);
        // Removes the ordinary listener only. The permanent one goes with UnRegisterObserver,
        // after which the second command reaches nobody.
        bus.ClearObservers();
        bus.Execute(Command, new SVSocketConnectEventArgs());
        bus.UnRegisterObserver(Command, permanent);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        Assert.Equal(["permanent"], _calls);
    }

    [Fact]
    public void Failing_listener_does_not_stop_the_others()
    {
        var bus = UIEventCenter.Instance;
        // Registered first, so its exception comes before the other listener's turn. It must not
        // leave Execute either.
        bus.RegisterObserver(Event, _ => throw new InvalidOperationException("the listener fails"));
        bus.RegisterObserver(Event, args => _calls.Add(((DefaultEventObject)args).Read<string>(1) ?? ""));
        bus.Execute(Event, [1, "called"]);
        Assert.Equal(["called"], _calls);
    }

    private sealed class Listener : MsgComponent
    {
        public readonly List<string> Messages = [];

        public override void OnMsg(int msgId, object?[] param) => Messages.Add($"{msgId}:{param[0]}");
    }

    [Theory]
    [InlineData(5, "3:x")]
    [InlineData(-1, "")]
    public void Component_receives_messages_of_its_function_until_destroyed(int function, string expected)
    {
        var listener = new SceneObject().AddComponent(new Listener { ID = function });
        // The first number selects the function, the second is the message id: a listener with ID
        // 5 records "3:x", one with ID -1 nothing.
        UIEventCenter.Instance.Execute(5, 3, ["x"]);
        EngineObject.DestroyNow(listener);
        UIEventCenter.Instance.Execute(5, 4, ["y"]);
        Assert.Equal(expected, string.Join(',', listener.Messages));
    }
}
