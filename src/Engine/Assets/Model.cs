namespace Dawnmere.Engine;

/// <summary>A loaded model file: a prototype to instantiate, and its clips.</summary>
public sealed class Model(string name, SceneObject prototype, IReadOnlyList<AnimationClip> clips, IReadOnlyList<EngineObject> parts)
    : EngineObject
{
    public override string Name { get; set; } = name;

    /// <summary>An animated model has its <see cref="Skeleton"/> on this object, and its attachment points below it.</summary>
    public SceneObject Prototype { get; } = prototype;

    /// <summary>The controller that lists the clips decides which of them loop.</summary>
    public IReadOnlyList<AnimationClip> Clips { get; } = clips;

    /// <summary>Reads a .glb file. Returns null, and logs an error, if that fails.</summary>
    public static Model? Read(byte[] file, string name)
    {
        try
        {
            return new GltfReader(file, name).Read();
        }
        catch (Exception error)
        {
            EngineLog.Error($"{name}: the model cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Creates a visible placeholder for a model that cannot be read: a box half a metre high.</summary>
    public static SceneObject CreatePlaceholder(string name)
    {
        var sceneObject = new SceneObject(name, prototype: true);
        var mesh = new Mesh { Name = "stand-in" };
        for (var i = 0; i < 8; i++)
        {
            mesh.Positions.Add(new((i & 1) - 0.5f, (i >> 1 & 1) * 0.5f, (i >> 2) - 0.5f));
            mesh.Normals.Add(System.Numerics.Vector3.UnitY);
            mesh.Uv.Add(default);
        }
        mesh.Triangles.AddRange(
        [
            0, 2, 1, 1, 2, 3, 5, 7, 4, 4, 7, 6, 2, 6, 3, 3, 6, 7,
            0, 1, 4, 1, 5, 4, 1, 3, 5, 3, 7, 5, 0, 4, 2, 2, 4, 6,
        ]);
        mesh.RecalculateBounds();
        var material = new Material("Unlit/Texture") { MainTexture = Texture2D.Missing };
        sceneObject.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = material });
        return sceneObject;
    }

    /// <summary>Also destroys the meshes and textures of the model.</summary>
    protected internal override void FreeAsset()
    {
        foreach (var part in parts)
            if (part != Texture2D.Missing)
                DestroyNow(part);
    }
}
