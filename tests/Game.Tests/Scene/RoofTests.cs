using Xunit;

namespace Dawnmere.Game.Tests.Scene;

public sealed class RoofTests : IDisposable
{
    public void Dispose() => World.Clear(survivorsToo: true);

    [Fact]
    public void Roof_is_hidden_while_a_character_is_below_it()
    {
        var house = new SceneObject("house");
        var roof = new SceneObject("roof_hide", house);
        var door = new SceneObject("door", house);
        var hero = new SceneObject("hero").AddComponent<BoxCollider>();
        var trigger = new SceneObject("room", house).AddComponent<TriggerToHideRoof>();
        Tell("OnTriggerEnter");
        Tell("OnTriggerEnter");
        Assert.Equal((false, true), (roof.ActiveSelf, door.ActiveSelf));
        Tell("OnTriggerExit");
        Assert.True(roof.ActiveSelf);

        void Tell(string moment) => typeof(TriggerToHideRoof)
            .GetMethod(moment, System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic)!.Invoke(trigger, [hero]);
    }
}
