using System.Runtime.CompilerServices;

namespace Dawnmere.Engine;

/// <summary>Creates assets from files, by file extension. The widget toolkit adds its own types.</summary>
public static class AssetImporters
{
    /// <summary>Creates an asset from a file. Other files that it refers to are found through the bundle.</summary>
    public delegate EngineObject? Reader(byte[] file, string path, Bundle bundle);

    private static readonly Dictionary<string, List<(Type Kind, Reader Read)>> Readers = new(StringComparer.OrdinalIgnoreCase);

    static AssetImporters()
    {
        foreach (var extension in new[] { ".png", ".jpg", ".jpeg", ".webp" })
            Add<Texture2D>(extension, static (file, path, _) => ImageCodec.Decode(file, path, inBackground: true));
        foreach (var extension in new[] { ".wav", ".ogg" })
            Add<AudioClip>(extension, static (file, path, _) => AudioDecoder.Decode(file, path));
        Add<Model>(".glb", static (file, path, _) => Model.Read(file, path));
        Add<SceneObject>(".glb", static (_, path, bundle) => bundle.Load<Model>(path)?.Prototype);
        Add<SceneObject>(".prefab", static (file, path, bundle) => Template.Read(file, path, bundle));
        Add<SceneObject>(".scene", static (file, path, bundle) => Template.Read(file, path, bundle));
        Add<AnimatorController>(".controller", static (file, path, bundle) => ControllerReader.Read(file, path, bundle));
        Add<AnimationClip>(".clip", static (file, path, _) => ClipReader.Read(file, path));
        Add<Material>(".material", static (file, path, bundle) => MaterialReader.Read(file, path, bundle));
    }

    public static void Add<T>(string extension, Reader read) where T : EngineObject
    {
        if (!Readers.TryGetValue(extension, out var kinds))
            Readers[extension] = kinds = [];
        kinds.Add((typeof(T), read));
    }

    /// <summary>Returns a placeholder for a texture, object or material that cannot be read, or null for other assets.</summary>
    internal static EngineObject? CreatePlaceholder(Type kind, string path) =>
        typeof(Texture).IsAssignableFrom(kind) ? Texture2D.Missing
        : kind == typeof(SceneObject) ? Model.CreatePlaceholder(Path.GetFileNameWithoutExtension(path))
        : kind == typeof(Material) ? new Material((Shader?)null)
        : null;

    /// <summary>Returns the reader for a file and asset type, or null. Every file can be read as a <see cref="TextAsset"/>.</summary>
    internal static Reader? Find(string path, Type wanted)
    {
        // Other assemblies register their types in a module initializer, which may not have run yet.
        RuntimeHelpers.RunModuleConstructor(wanted.Module.ModuleHandle);
        if (Readers.TryGetValue(Path.GetExtension(path), out var kinds))
            foreach (var (kind, read) in kinds)
                if (wanted.IsAssignableFrom(kind))
                    return read;
        return wanted.IsAssignableFrom(typeof(TextAsset))
            ? static (file, path, _) => new TextAsset(Path.GetFileNameWithoutExtension(path), file)
            : null;
    }
}
