/*
 * Checks how MaterialManager turns a plain material and a look number into a forged copy, and how
 * a pooled object loses that copy when it is released. The constructor registers a bundle with a
 * two-entry look table under the game's resource name. That registry and the material cache are
 * static, so Dispose puts the earlier bundle back and empties the cache. Body makes the plain
 * materials, and Forged asks for a look, with null meaning that no copy was made.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The looks that forging gives to materials.</summary>
public sealed class ForgedLookTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so this holds the bundle from before the
    /// test table is added, or null if there was none.
    /// </summary>
    private readonly Bundle? _before = AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME);

    public ForgedLookTests() => AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, Bundle.Open(BundleWriter.Write([("shaders.xml",
        "<Looks><MaterialConfig ID='1' reflStrength='0.5' rimPow1='1'/><MaterialConfig ID='11' rimPow1='0.5' rimColor1='255 0 51'/></Looks>"u8.ToArray())]), "GameRes")!);

    public void Dispose()
    {
        AssetBundleManager.RemoveAssetBundle(Consts.GAME_RES_NAME);
        if (_before != null)
            AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, _before);
        GeneralCacheManager.ClearSpecialMaterialCache();
    }

    /// <summary>The pictures of many models have the same name.</summary>
    [Fact]
    public void Who_wears_the_same_shares_a_copy_and_nobody_else()
    {
        var wolf = Body("palette");
        var boar = Body("palette");
        var forged = Forged(wolf, 1);
        var other = Forged(boar, 1);
        // A second material copied from wolf is another object with equal content, and must still
        // lead to the same forged copy.
        Assert.Same(forged, Forged(new Material(wolf), 1));
        Assert.Equal((wolf.MainTexture, boar.MainTexture), (forged!.MainTexture, other!.MainTexture));
        Assert.True(forged.IsKeywordEnabled("_REF_SPEC") && !forged.IsKeywordEnabled("_SINGLE_RIM"));
        Assert.NotSame(Forged(Body("palette1"), 1), Forged(wolf, 11));
        // The table's 255 0 51 is divided by 255, giving 1, 0 and 0.2. It has no fourth number,
        // and alpha is expected to be 0.
        Assert.Equal(new Color(1, 0, 0.2f, 0), Forged(wolf, 11)!.GetColor("_RimColor"));
        // The table has no entry with ID 2.
        Assert.Null(Forged(wolf, 2));
    }

    /// <summary>The next one who gets it from the pool has forged nothing.</summary>
    [Fact]
    public void What_was_shown_forged_is_plain_when_it_comes_again()
    {
        var sword = new SceneObject("sword");
        var plain = Body("steel");
        sword.AddComponent(new SkinnedMeshRenderer { SharedMaterials = [plain] });
        var managed = ManagedObject.Prepare(sword);
        managed.onDisabled = static _ => { };
        EngineUtils.ReplaceMaterials(sword, 1, false);
        Assert.NotSame(plain, sword.GetComponent<SkinnedMeshRenderer>()!.SharedMaterials[0]);
        managed.Release();
        Assert.Same(plain, sword.GetComponent<SkinnedMeshRenderer>()!.SharedMaterials[0]);
        EngineObject.DestroyNow(sword);
    }

    private static Material Body(string picture) => new("Artist/NPCCharacter") { MainTexture = new Texture2D(1, 1) { Name = picture } };

    private static Material? Forged(Material plain, int look)
    {
        MaterialManager.GetReplacedMaterial(plain, look, out var forged);
        return forged;
    }
}
