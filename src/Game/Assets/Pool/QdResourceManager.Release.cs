namespace ZaVidaRideva.GameEngine.AssetManagement;

// Destroys the assets of a template that no other template uses.
public sealed partial class QdResourceManager
{
    /// <summary>Assets that are never released.</summary>
    public readonly HashSet<EngineObject> PermenentSharedAssets = [Texture2D.White, Texture2D.Missing];

    /// <summary>Assets from shared bundles, with the number of templates that use them.</summary>
    public readonly Dictionary<EngineObject, int> SharedAssets = [];

    public void AddPermenentSharedAssets(IEnumerable<EngineObject> assets) => PermenentSharedAssets.UnionWith(assets);

    public void AddSharedAssets(IEnumerable<EngineObject> assets)
    {
        foreach (var asset in assets)
            SharedAssets[asset] = SharedAssets.GetValueOrDefault(asset) + 1;
    }

    /// <summary>Returns the meshes, materials and textures of a template, each once.</summary>
    public static IReadOnlyCollection<EngineObject> GetAssets(SceneObject template)
    {
        var renderers = template.GetComponentsInChildren<Renderer>(includeInactive: true);
        var parts = AddTextures(renderers.SelectMany(static renderer => renderer.SharedMaterials));
        parts.UnionWith(renderers.OfType<MeshRenderer>().Select(static renderer => renderer.Mesh).OfType<Mesh>());
        return parts;
    }

    /// <summary>Releases a template and its assets.</summary>
    public void ReleaseResource(EngineObject obj)
    {
        if (obj is SceneObject template)
            foreach (var part in GetAssets(template))
                ReleaseAssets(part);
        ReleaseAssets(obj);
    }

    public void ReleaseAssets(EngineObject? asset)
    {
        if (!asset.Exists() || PermenentSharedAssets.Contains(asset))
            return;
        if (SharedAssets.TryGetValue(asset, out var users))
        {
            SharedAssets[asset] = users - 1;
            if (users > 1)
                return;
            SharedAssets.Remove(asset);
        }
        DestroyNow(asset);
    }

    /// <summary>Destroys an asset at once, even if it is in use. Does nothing to components, scene objects and bundles.</summary>
    public void UnLoadAsset(EngineObject asset)
    {
        if (asset is not (Component or SceneObject or Bundle)) DestroyNow(asset);
    }

    /// <summary>Releases materials and their textures.</summary>
    public void ReleaseMaterial(IEnumerable<Material?>? materials)
    {
        foreach (var part in AddTextures(materials ?? []))
            ReleaseAssets(part);
    }

    private static HashSet<EngineObject> AddTextures(IEnumerable<Material?> materials)
    {
        var parts = new HashSet<EngineObject>();
        foreach (var material in materials.Where(static material => material.Exists()))
        {
            parts.Add(material!);
            parts.UnionWith(material!.Textures.Values.OfType<Texture>());
        }
        return parts;
    }
}
