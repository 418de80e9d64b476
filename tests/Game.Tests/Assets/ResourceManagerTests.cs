using System.Diagnostics;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Objects from bundles: requests, sharing, pools and unloading.</summary>
public sealed class ResourceManagerTests : IDisposable
{
    private readonly GameFolders _folders = new();

    public ResourceManagerTests()
    {
        World.Clear(survivorsToo: true);
        QdResourceManager.CachedPools.Clear();
        QdResourceManager.CachedResources.Clear();
    }

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _folders.Dispose();
    }

    private void PackTemplate(string name, string template) => _folders.Write($"package/StreamingAssets/Test/{name}.awb",
        BundleWriter.Write([(name + ".prefab", Encoding.UTF8.GetBytes(template))]));

    private static void StepFrames(int frames, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Step(seconds);
    }

    /// <summary>Runs frames until a condition is true. Files are read on other threads, so the game's clock hardly moves
    /// meanwhile.</summary>
    private static void StepUntil(Func<bool> done)
    {
        for (var begin = Stopwatch.StartNew(); !done();)
        {
            Assert.True(begin.Elapsed < TimeSpan.FromMinutes(1), "the condition was not met within a minute");
            StepFrames(1, 0.0001);
            Thread.Sleep(1);
        }
    }

    [Fact]
    public void Resource_manager_unloads_everything_after_many_requests()
    {
        for (var i = 0; i < 50; i++)
            PackTemplate("t" + i, $"<Object name='t{i}'><Object name='part'/></Object>");
        var instances = new List<SceneObject>();
        for (var i = 0; i < 500; i++)
        {
            QdResourceManager.Instance.GameObjectInstantiate("Test/t" + i % 50, (_, instance) => instances.Add(instance!));
            if (i % 5 == 0)
                StepFrames(1);
        }
        StepUntil(() => instances.Count == 500);
        Assert.Equal(500, instances.Distinct().Count());
        Assert.Equal(50, QdResourceManager.CachedPools.Count);

        foreach (var instance in instances)
            ManagedObject.RemoveObject(instance);
        StepFrames(1);
        // An idle instance is used before a new one is created.
        SceneObject? again = null;
        QdResourceManager.Instance.GameObjectInstantiate("Test/t7", (_, instance) => again = instance);
        Assert.Contains(again, instances);
        ManagedObject.RemoveObject(again);

        // A frame adds at most 1/3 s of game time. Every 10 s unused objects are unloaded: a pool after 15 s, its template 4 s later.
        StepFrames(150, 0.5);
        Assert.Empty(QdResourceManager.CachedPools);
        Assert.Empty(QdResourceManager.CachedResources);
    }

    /// <summary>A boss may use an attack for the first time after an hour, and its telegraph must still be loaded then.</summary>
    [Fact]
    public void Preloaded_template_stays_until_the_map_changes()
    {
        const string warning = "Decoration/yujing";
        _folders.Write($"package/StreamingAssets/{warning}.awb",
            BundleWriter.Write([("yujing.prefab", "<Object name='yujing'/>"u8.ToArray())]));
        var wait = new WaitForEndOfPreload(null, 1);
        StepUntil(() => wait.progress == 1);
        StepFrames(200, 0.5);
        Assert.True(QdResourceManager.HasCachedResource(warning));
        PreLoadManage.UnLoad();
        StepFrames(60, 0.5);
        Assert.False(QdResourceManager.HasCachedResource(warning));
    }

    [Fact]
    public void Load_callbacks_run_once_and_in_order_despite_an_exception()
    {
        PackTemplate("boar", "<Object name='boar'/>");
        var events = new List<string>();
        void OnWithdrawn(string id, SceneObject? instance) => events.Add("withdrawn");
        var manager = QdResourceManager.Instance;
        manager.GameObjectInstantiate("Test/boar", (_, _) => events.Add("first"));
        manager.GameObjectInstantiate("Test/boar", (_, _) => throw new InvalidOperationException("a caller's own fault"));
        manager.GameObjectInstantiate("Test/boar", OnWithdrawn);
        manager.GameObjectInstantiate("Test/boar", (_, _) => events.Add("last"));
        manager.GameObjectInstantiate("Test/missing", (_, instance) => events.Add(instance == null ? "nothing" : "?"));
        manager.GameObjectInstantiate("", (_, _) => events.Add("?"));
        manager.RemoveLoader("Test/boar", OnWithdrawn);
        StepUntil(() => events.Count == 3);
        StepFrames(5);
        Assert.Equal(["first", "last"], events.Where(static word => word != "nothing"));
        Assert.Contains("nothing", events);
    }

    [Fact]
    public void Released_instance_gets_its_original_transform()
    {
        PackTemplate("wolf", "<Object name='wolf' scale='2'><MeshRenderer/></Object>");
        SceneObject? wolf = null, rider = null;
        QdResourceManager.Instance.GameObjectInstantiate("Test/wolf", (_, instance) => wolf = instance);
        QdResourceManager.Instance.GameObjectInstantiate("Test/wolf", (_, instance) => rider = instance);
        StepUntil(() => rider != null);
        rider!.Transform.SetParent(wolf!.Transform);
        wolf.Transform.LocalScale = new(5);
        wolf.SetActive(false);
        wolf.GetComponent<ManagedObject>()!.Release();
        wolf.GetComponent<ManagedObject>()!.Release(); // a second release does nothing
        Assert.False(wolf.GetComponent<MeshRenderer>()!.Enabled);
        Assert.Equal((0, false), (wolf.Transform.ChildCount, rider.GetComponent<ManagedObject>()!.IsActive));
        StepFrames(1);
        SceneObject? again = null;
        QdResourceManager.Instance.GameObjectInstantiate("Test/wolf", (_, instance) => again = instance);
        Assert.Same(wolf, again);
        Assert.True(wolf.GetComponent<MeshRenderer>()!.IsActiveAndEnabled);
        Assert.Equal(2, wolf.Transform.LocalScale.X);
    }

    [Theory]
    [InlineData(CacheType.CacheNotRelease)]
    [InlineData(CacheType.NotCache)]
    public void Template_in_use_is_removed_after_its_last_use(CacheType cache)
    {
        PackTemplate("crab", "<Object name='crab'/>");
        var manager = QdResourceManager.Instance;
        SceneObject? crab = null;
        manager.GameObjectInstantiate("Test/crab", (_, instance) => crab = instance, cache, CacheType.CacheNotRelease);
        StepUntil(() => crab != null);
        manager.ForceRemoveCache("Test/crab");
        StepFrames(30, 0.5);
        Assert.True(QdResourceManager.HasCachedResource("Test/crab"));

        ManagedObject.RemoveObject(crab);
        StepFrames(30, 0.5);
        Assert.False(QdResourceManager.HasCachedResource("Test/crab"));
        Assert.False(crab.Exists());
    }

    [Fact]
    public void Shared_asset_is_destroyed_with_its_last_template()
    {
        var before = AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME);
        var dependencies = ConfigBundleDependencies.DependenciesDict;
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, Bundle.Open(BundleWriter.Write([("BundleDependencies.xml",
            "<A><B><Dependency Res='oak' Depd='bark'/></B><Dependency Res='elm' Depd='bark'/></A>"u8.ToArray())]), "GameRes")!);
        ConfigBundleDependencies.DependenciesDict = null;
        _folders.Write("package/StreamingAssets/Test/bark.awb", BundleWriter.Write([("bark.png", ImageCodec.EncodePng(2, 2, new byte[16])),
            ("bark.material", "<Material shader='Unlit/Texture'><Texture source='bark.png'/></Material>"u8.ToArray())]));
        PackTemplate("oak",
            "<Object name='oak'><MeshRenderer SharedMaterials='bark.material'/><MeshRenderer SharedMaterials='bark.material'/></Object>");
        PackTemplate("elm", "<Object name='elm'><MeshRenderer SharedMaterials='bark.material'/></Object>");
        // Both trees use the material in bark.awb, and either tree can be loaded first.
        var trees = new Dictionary<string, SceneObject>();
        foreach (var name in new[] { "Test/oak", "Test/elm" })
            QdResourceManager.Instance.GameObjectInstantiate(name, (id, tree) => trees.Add(id, tree!));
        StepUntil(() => trees.Count == 2);
        Assert.DoesNotContain(Bundle.AllOpen, static bundle => bundle.Name == "bark.awb");

        var material = trees["Test/elm"].GetComponent<MeshRenderer>()!.SharedMaterial!;
        var picture = material.MainTexture!;
        ManagedObject.RemoveObject(trees["Test/oak"]);
        QdResourceManager.Instance.ForceRemoveCache("Test/oak");
        Assert.Equal((true, true), (material.Exists(), picture.Exists()));
        ManagedObject.RemoveObject(trees["Test/elm"]);
        QdResourceManager.Instance.ForceRemoveCache("Test/elm");
        Assert.Equal((false, false), (material.Exists(), picture.Exists()));
        Assert.Empty(QdResourceManager.Instance.SharedAssets);

        AssetBundleManager.RemoveAssetBundle(Consts.GAME_RES_NAME);
        if (before != null)
            AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, before);
        ConfigBundleDependencies.DependenciesDict = dependencies;
    }

    [Theory]
    [InlineData(0.5f, false, "Artist/NPCCharacter_SV", "Artist/NPCCharacter_SV", "_MainColor")]
    [InlineData(1f, false, "Artist/GoldCharacter", "Artist/Wine", "_Color")]
    [InlineData(1f, true, "Artist/GrayDissolve", "Artist/GrayDissolve", "")]
    public void Tint_applies_to_every_part_and_can_be_removed(float alpha, bool gray, string gold, string wine, string property)
    {
        var host = new SceneObject("guard");
        var renderer = host.AddComponent(new MeshRenderer
        {
            SharedMaterials =
            [
                new Material("Artist/NPCCharacter") { Name = "cup_G_1" },
                new Material("Artist/NPCCharacter") { Name = "cup_B_alpha" },
                new Material("Artist/Tint Particle"),
            ],
        });
        var shared = renderer.SharedMaterial!;
        var managed = host.AddComponent<ManagedObject>();
        managed.SetColor(-1, 0.5f, -1, alpha, gray);
        Assert.Equal([gold, wine, "Artist/Tint Particle"], renderer.SharedMaterials.Select(static material => material!.Shader!.Name));
        if (property.Length > 0)
            Assert.All(renderer.SharedMaterials, material => Assert.Equal(new Color(0, 0.5f, 0, alpha), material!.GetColor(property)));
        managed.SetFlash(true);
        managed.ClearColor();
        Assert.Equal(gold, renderer.SharedMaterial!.Shader!.Name); // IsClearColor is not set
        managed.IsClearColor = true;
        managed.ClearColor();
        Assert.Equal(["Artist/GoldCharacter", "Artist/Wine", "Artist/Tint Particle"],
            renderer.SharedMaterials.Select(static material => material!.Shader!.Name));
        Assert.All(renderer.SharedMaterials, static material =>
            Assert.Equal((Color.White, Color.White, false),
                (material!.GetColor("_Color"), material.GetColor("_MainColor"), material.IsKeywordEnabled("_SINGLE_RIM"))));
        Assert.Equal("Artist/NPCCharacter", shared.Shader!.Name);
    }

    /// <summary>Regression: the mark of the last click appeared again with the next one, as a second ring under the new enemy.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Released_effect_has_no_particles_at_its_next_use(bool isPlayed)
    {
        var sparks = new SceneObject("sparks").AddComponent(new ParticleSystem { Rate = 100, StartLife = new(9) });
        if (isPlayed) sparks.Host.AddComponent(new FxPlayController { mParticleLst = [sparks] });
        var managed = ManagedObject.Prepare(sparks.Host);
        managed.onDisabled = static _ => { };
        StepFrames(30);
        Assert.NotEqual(0, sparks.Count);
        managed.Release();
        managed.ManualEnable();
        Assert.Equal(0, sparks.Count);
    }

    /// <summary>Regression: a pet that was released while it walked slid over the ground at its next use.</summary>
    [Fact]
    public void Body_released_while_walking_can_walk_at_its_next_use()
    {
        var body = new SceneObject("pet")
            .AddComponent(new Animator { Controller = new("moves", [new("Stand", 1, true, []), new("Walk", 1, true, [])]) });
        var managed = ManagedObject.Prepare(body.Host);
        managed.onDisabled = static _ => { };
        body.Speed = 3;
        managed.isNewInstantiate = false;
        Play("Walk");
        managed.Release();
        managed.ManualEnable();
        Play("Stand");
        body.SetBool("Stand", false);
        Play("Walk");
        Assert.Equal(1, body.Speed);

        void Play(string move)
        {
            body.SetBool(move, true);
            StepFrames(1);
            Assert.True(body.IsPlaying(move));
        }
    }

    [Fact]
    public void Limited_effect_is_refused_at_the_maximum_number()
    {
        PackTemplate("glow", "<Object name='glow'/>");
        QdQualityManager.MaxSkillEffectCount = 2;
        FxResLoader.PlayerMagicCount = 0;
        var effects = new List<SceneObject>();
        var place = new SceneObject("hand").Transform;

        FxResLoader RequestEffect(bool isLimited) =>
            new(new FxResLoaderData { BundleFile = "Test", assetName = "glow", parent = place, isLimited = isLimited },
            (_, effect) => effects.Add(effect!));

        RequestEffect(true);
        StepUntil(() => effects.Count == 1);
        // The template is loaded, so the callbacks run within the call.
        Assert.Equal((true, false, true), (RequestEffect(true).Stopped, RequestEffect(true).Stopped, RequestEffect(false).Stopped));
        Assert.Equal((3, 2), (effects.Count, FxResLoader.PlayerMagicCount));
        Assert.All(effects, effect => Assert.Same(place, effect.Transform.Parent));
        ManagedObject.RemoveObject(effects[0]);
        Assert.True(RequestEffect(true).Stopped);
        Assert.Equal(2, FxResLoader.PlayerMagicCount);
        QdQualityManager.MaxSkillEffectCount = 1000;
    }

    /// <param name="parentState">What happens to the parent or to the loader while the object is loading.</param>
    [Theory]
    [InlineData("", true)]
    [InlineData("hidden", false)]
    [InlineData("gone", false)]
    [InlineData("stopped", null)]
    public void Child_object_is_added_only_to_an_existing_visible_parent(string parentState, bool? isAdded)
    {
        PackTemplate("shadow", "<Object name='shadow'/>");
        var owner = new SceneObject("owner") { Layer = 5 };
        bool? came = null;
        var loader = EngineUtils.LoadChildRes("shadow", "Test/shadow", owner, new(0, 0.05f, 0), CacheType.CacheAutoRelease, 1, -1,
            (_, thing) => came = thing?.Layer == 5, true);
        if (parentState == "hidden") owner.SetActive(false);
        else if (parentState == "gone") EngineObject.Destroy(owner);
        else if (parentState == "stopped") loader.Stop();
        StepUntil(() => came != null || parentState == "stopped" && QdResourceManager.HasCachedResource("Test/shadow"));
        Assert.Equal(isAdded, came);
    }
}
