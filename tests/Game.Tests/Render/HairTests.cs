using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>A crowd whose heads differ, and differ alike on every screen.</summary>
public sealed class HairTests : IDisposable
{
    public void Dispose() => GameHost.End();

    [Fact]
    public void Everybody_has_one_cut_and_keeps_it()
    {
        var material = new Material("Artist/NPCCharacter");
        var looks = Enumerable.Range(200001, 40).Select(role => (Look(role), Look(role))).ToArray();
        Assert.All(looks, static look => Assert.Equal(look.Item1, look.Item2));
        Assert.True(looks.Select(static look => look.Item1).Distinct().Count() > 12);

        string Look(int role)
        {
            var body = new SceneObject("body");
            var cuts = Enumerable.Range(0, 3).Select(i => new SceneObject("cut_" + i, body).AddComponent(new SkinnedMeshRenderer { SharedMaterial = material })).ToArray();
            Hair.Choose(body, role);
            var shown = Assert.Single(cuts, static cut => cut.Host.ActiveSelf);
            return shown.Host.Name + shown.SharedMaterial!.GetVector("_MainTex_ST").X + shown.SharedMaterial.GetVector("_MainTex_ST").Z;
        }
    }
}
