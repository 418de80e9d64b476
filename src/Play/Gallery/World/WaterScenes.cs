using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Characters in front of a mirror.</summary>
public sealed class MirrorScene : TerrainScene
{
    private static readonly Vector3 MirrorOffset = new(0.4f, 0, 2.2f);

    public override string Name => "mirror";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        PlaceModel("characters/woman", "W_T_ActStand", 0.1f, 0.2f, 8);
        PlaceModel("characters/man", "M_D_Walk", 1.6f, 0.4f, 330);
        PlaceModel("creatures/boar", "Stand", -1.5f, 0.3f, 30);
        var at = Center + MirrorOffset;
        Physics.GroundHeight(at.X, at.Z, out var ground);
        var frame = AddUprightQuad("frame", new Vector3(at.X, ground, at.Z + 0.03f), 4.2f, 2.9f,
            new Material("Artist/Mobile Specular Standard") { Color = new Color(0.42f, 0.26f, 0.15f) });
        AddUprightQuad("glass", frame.Transform.Position + new Vector3(0, 0.1f, -0.06f), 4, 2.7f,
            new Material("Artist/Scene/MobileMirrorStandard"))
            .AddComponent(new MirrorScript { MirrorLayer = ~Layers.Mask("Water") });
        Camera.FieldOfView = 42;
        PointCamera(14, 12, 5.6f);
        Camera.Transform.Position += Vector3.UnitY * 0.9f;
    }

    /// <summary>Adds a vertical quad that faces south.</summary>
    /// <param name="foot">The middle of its lower edge.</param>
    private static SceneObject AddUprightQuad(string name, Vector3 foot, float width, float height, Material material)
    {
        var plate = new SceneObject(name) { Layer = Layers.ByName("Water") };
        plate.Transform.Position = foot;
        plate.Transform.LocalEulerAngles = new Vector3(-90, 0, 0);
        var mesh = new Mesh().SetQuad(new Vector3(-width / 2, 0, 0), Vector3.UnitX * width, Vector3.UnitZ * height);
        mesh.Normals.AddRange(Enumerable.Repeat(Vector3.UnitY, 4));
        plate.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = material });
        return plate;
    }
}

/// <summary>The effect of a camera under water, switched on and off every three seconds.</summary>
public sealed class UnderwaterScene : TerrainScene
{
    private const float CycleTime = 6;

    private SceneObject _cameraTrigger = null!;

    public override string Name => "underwater";

    protected override string Terrain => "meadow";

    public override void Update() =>
        _cameraTrigger.Transform.Position = Vector3.UnitY * (GameTime.Time % CycleTime < CycleTime / 2 ? 0 : 50);

    protected override void BuildContent()
    {
        base.BuildContent();
        var water = new SceneObject("water");
        water.AddComponent(new BoxCollider { Size = Vector3.One * 10, IsTrigger = true });
        water.AddComponent<UnderWaterEffect>();
        _cameraTrigger = new SceneObject("diver") { Tag = "WaterColler" };
        _cameraTrigger.AddComponent<BoxCollider>();
        _cameraTrigger.AddComponent<TriggerActivator>();
    }
}
