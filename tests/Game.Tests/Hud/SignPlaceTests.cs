using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class SignPlaceTests : MapStage
{
    [Fact]
    public void Words_keep_free_where_the_hero_is_seen_after_a_close_look()
    {
        Draw(5, 5, []);
        Hero.SetThe3DGameObjectValue(new SceneObject("hero"));
        var eye = Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        (eye.Transform.Position, eye.Subject) = (Hero.CurrTrans!.Position + new Vector3(0, 1, -20), Hero.CurrTrans.Position);
        var words = new SceneObject("words").AddComponent(new SignPlace { Rank = SignPlace.Ranks.Hint });
        var aside = words.Aside(default, new(400, 50));
        Assert.NotEqual(Vector2.Zero, aside);
        (eye.Transform.Rotation, eye.Subject) = (Angles.FromEuler(0, 180, 0), null);
        for (var i = 0; i < 3; i++)
            GameLoop.Step(0.1);
        Assert.Equal(aside, words.Aside(default, new(400, 50)));
    }
}
