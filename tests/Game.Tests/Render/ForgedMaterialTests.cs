/*
 * Tests the forged copies that MaterialManager makes from the MaterialConfig entries of
 * shaders.xml, and their removal from a released object. Both the bundle registry and the cache of
 * copies are static and outlast a test, so the constructor swaps in a small table and Dispose
 * undoes this. Tests get plain materials from CreateMaterial; the sharing test reads copies
 * through Forge, while the pooling test goes through EngineUtils.ReplaceMaterials and looks at the
 * renderer.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Materials of forged equipment.</summary>
public sealed class ForgedMaterialTests : IDisposable
{
    private readonly Bundle? _previousBundle = AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME);

    public ForgedMaterialTests()
    {
        var table = """
            <Looks>
                <MaterialConfig ID='1' reflStrength='0.5' rimPow1='1'/>
                <MaterialConfig ID='11' rimPow1='0.5' rimColor1='255 0 51'/>
            </Looks>
            """u8.ToArray();
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, Bundle.Open(BundleWriter.Write([("shaders.xml", table)]), "GameRes")!);
    }

    public void Dispose()
    {
        AssetBundleManager.RemoveAssetBundle(Consts.GAME_RES_NAME);
        if (_previousBundle != null)
            AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, _previousBundle);
        // Cached copies were made from the test table, so they must not survive into a test that
        // uses other looks.
        GeneralCacheManager.ClearSpecialMaterialCache();
    }

    /// <summary>Textures of different models may have the same name, so the name must not decide whether materials are equal.</summary>
    [Fact]
    public void Equal_materials_share_a_forged_copy()
    {
        var wolf = CreateMaterial("palette");
        var boar = CreateMaterial("palette");
        var forged = Forge(wolf, 1);
        var boarForged = Forge(boar, 1);
        Assert.Same(forged, Forge(new Material(wolf), 1));
        // Both textures are named "palette", yet each copy must keep the texture object of its own
        // source. A cache keyed by texture name would give the boar the wolf's picture.
        Assert.Equal((wolf.MainTexture, boar.MainTexture), (forged!.MainTexture, boarForged!.MainTexture));
        // Config 1 has both reflStrength and rimPow1, but only the reflection keyword may be
        // switched on.
        Assert.True(forged.IsKeywordEnabled("_REF_SPEC") && !forged.IsKeywordEnabled("_SINGLE_RIM"));
        Assert.NotSame(Forge(CreateMaterial("palette1"), 1), Forge(wolf, 11));
        Assert.Equal(new Color(1, 0, 0.2f, 0), Forge(wolf, 11)!.GetColor("_RimColor"));
        Assert.Null(Forge(wolf, 2));
    }

    /// <summary>A pooled object may be used next for equipment that is not forged.</summary>
    [Fact]
    public void Released_object_gets_its_original_material_back()
    {
        var sword = new SceneObject("sword");
        var plain = CreateMaterial("steel");
        sword.AddComponent(new SkinnedMeshRenderer { SharedMaterials = [plain] });
        var managed = ManagedObject.Prepare(sword);
        // The handler does nothing, so the original material seen after Release cannot have come
        // from it.
        managed.onDisabled = static _ => { };
        EngineUtils.ReplaceMaterials(sword, 1, false);
        // Without this check the test would also pass if nothing had ever been replaced.
        Assert.NotSame(plain, sword.GetComponent<SkinnedMeshRenderer>()!.SharedMaterials[0]);
        managed.Release();
        Assert.Same(plain, sword.GetComponent<SkinnedMeshRenderer>()!.SharedMaterials[0]);
        EngineObject.DestroyNow(sword);
    }

    private static Material CreateMaterial(string texture) =>
        new("Artist/NPCCharacter") { MainTexture = new Texture2D(1, 1) { Name = texture } };

    private static Material? Forge(Material plain, int config)
    {
        MaterialManager.GetReplacedMaterial(plain, config, out var forged);
        return forged;
    }
}
