/*
 * Tests which hair a character shows, based on a body whose child objects are named after cuts and
 * equipment models. Hair.Apply picks a cut and its texture placement from the role name, and
 * Gear.Apply shows the worn goods. The hat test writes to the static ConfigGoods table, which is
 * why Dispose invalidates the tables as well as ending the host.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The hair of characters, which is the same on every client.</summary>
public sealed class HairTests : IDisposable
{
    public void Dispose()
    {
        GameHost.End();
        Tables.InvalidateAll();
    }

    [Fact]
    public void Hair_depends_only_on_the_name()
    {
        var material = new Material("Artist/NPCCharacter");
        // Applies each name twice, on a new body each time, so equal pairs show that no state or
        // randomness takes part.
        var styles = Enumerable.Range(200001, 40).Select(static number => $"Anna{number}")
            .Select(role => (ApplyHair(role), ApplyHair(role))).ToArray();
        Assert.All(styles, static style => Assert.Equal(style.Item1, style.Item2));
        // Three cuts alone could give only 3 different results, so more than 12 requires that the
        // texture placement varies with the name too.
        Assert.True(styles.Select(static style => style.Item1).Distinct().Count() > 12);

        string ApplyHair(string role)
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
    public void Hat_replaces_the_hair_until_it_is_taken_off()
    {
        foreach (var (id, model) in new[] { (3011, "helmet_1"), (3022, "gloves_2") })
            ConfigGoods.GoodsXmlNodeDict[id] = new GoodVO { ID = id, ResName = model };
        var body = new SceneObject("body");
        foreach (var name in new[] { "cut_0", "cut_1", "cut_2", "cut_hat", "helmet_1", "helmet_2", "gloves_2", "skin" })
            new SceneObject(name, body).AddComponent<SkinnedMeshRenderer>();
        // Names are sorted before joining. The helmet hides the three normal cuts, helmet_2 is not
        // worn, and skin is no equipment, so it stays.
        Assert.Equal("cut_hat gloves_2 helmet_1 skin",
            ShowEquipment(new GoodsData { GoodsID = 3011, Using = 1 }, new GoodsData { GoodsID = 3022, Using = 1 }));
        // The helmet is still in the list but lacks Using = 1, so it counts as taken off.
        Assert.StartsWith("cut_", ShowEquipment(new GoodsData { GoodsID = 3011 }));
        Assert.DoesNotContain("hat", ShowEquipment());

        string ShowEquipment(params List<GoodsData> goods)
        {
            Gear.Apply(body, goods);
            // Hair.Apply is not given the goods, so a helmet can affect it only through what
            // Gear.Apply has done to the body before.
            Hair.Apply(body, "Anna");
            var renderers = body.GetComponentsInChildren<SkinnedMeshRenderer>();
            return string.Join(' ', renderers.Select(static renderer => renderer.Host.Name).Order());
        }
    }
}
