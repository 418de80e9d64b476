using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Listeners that come, go and fail while they are told.</summary>
public sealed class BusTests : IDisposable
{
    private const int Event = 1000001, Command = 9;

    private readonly List<string> _said = [];

    public void Dispose()
    {
        UIEventCenter.Instance.ClearObservers();
        NotificationCenter.Instance.ClearObservers();
        World.Clear(survivorsToo: true);
    }

    [Fact]
    public void Who_leaves_or_joins_during_a_command_keeps_nobody_from_hearing_it()
    {
        var bus = NotificationCenter.Instance;
        bus.RegisterObserver(Command, Leave);
        bus.RegisterObserver(Command, Second);
        bus.RegisterObserver(Command, Second);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        Assert.Equal(["leaves", "second", "joined"], _said);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        Assert.Equal(["leaves", "second", "joined", "second", "joined"], _said);

        void Leave(SVSocketConnectEventArgs args)
        {
            _said.Add("leaves");
            bus.UnRegisterObserver(Command, Leave);
            bus.RegisterObserver(Command, _ => _said.Add("joined"));
        }

        void Second(SVSocketConnectEventArgs args) => _said.Add("second");
    }

    [Fact]
    public void Lasting_listeners_outlive_a_return_to_the_login()
    {
        var bus = NotificationCenter.Instance;
        Action<SVSocketConnectEventArgs> lasting = _ => _said.Add("lasting");
        bus.RegisterObserver(Command, _ => _said.Add("gone"));
        bus.RegisterObserverByUnclear(Command, lasting);
        bus.ClearObservers();
        bus.Execute(Command, new SVSocketConnectEventArgs());
        bus.UnRegisterObserver(Command, lasting);
        bus.Execute(Command, new SVSocketConnectEventArgs());
        Assert.Equal(["lasting"], _said);
    }

    [Fact]
    public void A_listener_that_fails_does_not_keep_an_event_from_the_others()
    {
        var bus = UIEventCenter.Instance;
        bus.RegisterObserver(Event, _ => throw new InvalidOperationException("the listener fails"));
        bus.RegisterObserver(Event, what => _said.Add(((DefaultEventObject)what).Read<string>(1) ?? ""));
        bus.Execute(Event, [1, "heard"]);
        Assert.Equal(["heard"], _said);
    }

    private sealed class Listener : MsgComponent
    {
        public readonly List<string> Said = [];

        public override void OnMsg(int msgId, object?[] param) => Said.Add($"{msgId}:{param[0]}");
    }

    [Theory]
    [InlineData(5, "3:x")]
    [InlineData(-1, "")]
    public void A_component_hears_the_messages_of_its_function_while_it_lives(int function, string said)
    {
        var listener = new SceneObject().AddComponent(new Listener { ID = function });
        UIEventCenter.Instance.Execute(5, 3, ["x"]);
        EngineObject.DestroyNow(listener);
        UIEventCenter.Instance.Execute(5, 4, ["y"]);
        Assert.Equal(said, string.Join(',', listener.Said));
    }
}
