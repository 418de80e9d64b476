using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>A crowd whose heads differ, and differ alike on every screen.</summary>
public sealed class HairTests : IDisposable
{
    public void Dispose()
    {
        GameHost.End();
        Tables.InvalidateAll();
    }

    [Fact]
    public void Everybody_has_one_cut_and_keeps_it()
    {
        var material = new Material("Artist/NPCCharacter");
        var looks = Enumerable.Range(200001, 40).Select(static number => $"Anna{number}")
            .Select(role => (Look(role), Look(role))).ToArray();
        Assert.All(looks, static look => Assert.Equal(look.Item1, look.Item2));
        Assert.True(looks.Select(static look => look.Item1).Distinct().Count() > 12);

        string Look(string role)
        {
            var body = new SceneObject("body");
            var cuts = Enumerable.Range(0, 3)
                .Select(i => new SceneObject("cut_" + i,
                    body).AddComponent(new SkinnedMeshRenderer { SharedMaterial = material })).ToArray();
            Hair.Apply(body, role);
            var shown = Assert.Single(cuts, static cut => cut.Host.ActiveSelf);
            return shown.Host.Name + shown.SharedMaterial!.GetVector("_MainTex_ST").X + shown.SharedMaterial.GetVector("_MainTex_ST").Z;
        }
    }

    [Fact]
    public void Hats_come_with_hair_that_fits_below_them_and_go_again()
    {
        foreach (var (id, piece) in new[] { (3011, "helmet_1"), (3022, "gloves_2") })
            ConfigGoods.GoodsXmlNodeDict[id] = new GoodVO { ID = id, ResName = piece };
        var body = new SceneObject("body");
        foreach (var name in new[] { "cut_0", "cut_1", "cut_2", "cut_hat", "helmet_1", "helmet_2", "gloves_2", "skin" })
            new SceneObject(name, body).AddComponent<SkinnedMeshRenderer>();
        Assert.Equal("cut_hat gloves_2 helmet_1 skin",
            Wear(new GoodsData { GoodsID = 3011, Using = 1 }, new GoodsData { GoodsID = 3022, Using = 1 }));
        Assert.StartsWith("cut_", Wear(new GoodsData { GoodsID = 3011 }));
        Assert.DoesNotContain("hat", Wear());

        string Wear(params List<GoodsData> goods)
        {
            Gear.Apply(body, goods);
            Hair.Apply(body, "Anna");
            return string.Join(' ', body.GetComponentsInChildren<SkinnedMeshRenderer>().Select(static piece => piece.Host.Name).Order());
        }
    }
}
