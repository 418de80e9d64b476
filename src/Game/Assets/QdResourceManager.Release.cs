namespace ZaVidaRideva.GameEngine.AssetManagement;

// Frees what a template brought along, except what others share.
public sealed partial class QdResourceManager
{
    /// <summary>Never released.</summary>
    public readonly HashSet<EngineObject> PermenentSharedAssets = [Texture2D.White, Texture2D.Missing];

    /// <summary>Meshes and pictures by the number of loads that share them.</summary>
    public readonly Dictionary<EngineObject, int> SharedAssets = [];

    public void AddPermenentSharedAssets(IEnumerable<EngineObject> assets) => PermenentSharedAssets.UnionWith(assets);

    public void AddSharedAssets(IEnumerable<EngineObject> assets)
    {
        foreach (var asset in assets)
            if (asset is Mesh or Texture)
                SharedAssets[asset] = SharedAssets.GetValueOrDefault(asset) + 1;
    }

    /// <summary>Frees a template with its meshes, pictures and materials.</summary>
    public void ReleaseResource(EngineObject obj)
    {
        if (obj is SceneObject template)
            foreach (var renderer in template.GetComponentsInChildren<Renderer>(includeInactive: true))
            {
                if (renderer is MeshRenderer { Mesh: { } mesh })
                    ReleaseAssets(mesh);
                ReleaseMaterial(renderer.SharedMaterials);
            }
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
        UnLoadAsset(asset);
    }

    /// <summary>Frees one asset at once, whoever uses it.</summary>
    public void UnLoadAsset(EngineObject asset) => DestroyNow(asset);

    public void ReleaseMaterial(IEnumerable<Material?>? materials)
    {
        foreach (var material in materials ?? [])
        {
            if (!material.Exists())
                continue;
            foreach (var texture in material.Textures.Values)
                ReleaseAssets(texture);
            ReleaseAssets(material);
        }
    }
}
