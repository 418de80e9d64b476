using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Objects that move in swarms or along paths: light dragons, gulls, moths and sparks.</summary>
public sealed class SwarmScene : TerrainScene
{
    private const double RestartInterval = 7;

    private DragonSmashSkill _dragons = null!;
    private double _nextDragons;

    public override string Name => "swarms";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _nextDragons)
            return;
        _nextDragons = GameTime.Time + RestartInterval;
        _dragons.play = true;
    }

    protected override void BuildContent()
    {
        FrameArea(17, 9);
        PlaceModel("characters/woman_robe", "W_T_ActStand", 0, 0, 180);
        _dragons = CreateAt("dragons", 0, 0.9f,
            0).AddComponent(new DragonSmashSkill { dragonPrefab = CreateDragon(), skillRange = 5, lifeTime = 5, fadeoutLength = 1.5f });
        for (var i = 0; i < 3; i++)
        {
            var gull = CreateAt("gull", -4.5f + i, 3, 2.5f);
            gull.AddComponent(new FxKeepMoving { speedMin = 2, speedMax = 4, maxTurnRate = 1.5f, rangeRadius = 3.5f });
            AddWings(gull, 0.7f, Color.White);
        }
        var moths = CreateAt("moths", 5, 1.2f, -1);
        for (var i = 0; i < 5; i++)
            AddWings(new SceneObject("moth", moths), 0.22f, new Color(1, 0.86f, 0.6f));
        AddSparkPaths();
        moths.AddComponent(new FxRandomMove { RangeWidth = 0.9f, RangeHigh = 0.5f, UpDownSpeed = 3, Speed = 1.1f });
    }

    /// <summary>Adds a spark that spirals up a post, and one that follows a closed path through four points.</summary>
    private void AddSparkPaths()
    {
        var post = CreateAt("post", 4.5f, 0, 3);
        AddGlow(new SceneObject("climber", post)).AddComponent(new PathEffects { m_Radius = 0.8f, m_Height = 3 });
        var path = CreateAt("path", -5, 0.5f, -2);
        foreach (var (name, x, z) in new[] { ("1", -1.5f, -1f), ("2", 1.5f, -1f), ("3", 1.5f, 1f), ("4", -1.5f, 1f) })
            new SceneObject(name, path).Transform.LocalPosition = new Vector3(x, 0, z);
        var runner = AddGlow(new SceneObject("runner"));
        runner.AddComponent<FxSplineInterpolator>();
        runner.AddComponent(new FxSplineController
        {
            SplineRoot = path,
            Duration = 5,
            WrapMode = eWrapMode.LOOP,
            OrientationMode = eOrientationMode.TANGENT
        });
    }

    private static SceneObject AddGlow(SceneObject spark)
    {
        spark.AddComponent(new ParticleSystem
        {
            Rate = 40,
            ShapeSize = default,
            StartLife = new Vector2(0.8f),
            StartSpeed = new Vector2(0.05f),
            StartSize = new Vector2(0.3f),
            Colors = [new Color(1, 0.9f, 0.5f), new Color(1, 0.5f, 0.1f, 0)]
        });
        spark.AddComponent(new ParticleRenderer { SharedMaterial = CreateMaterial("dot", Blend.Add) });
        return spark;
    }

    private SceneObject CreateAt(string name, float x, float height, float z)
    {
        var host = new SceneObject(name);
        host.Transform.Position = OnGround(Center + new Vector3(x, 0, z)) + Vector3.UnitY * height;
        return host;
    }

    private static Material CreateMaterial(string name, Blend blend)
    {
        var material = new Material("Artist/Tint Particle") { MainTexture = LoadEffectTexture(name) };
        material.SetBlend(blend);
        return material;
    }

    /// <summary>Adds flapping wings, seen from above, that move with their object.</summary>
    private static void AddWings(SceneObject body, float size, Color color)
    {
        var wings = new SceneObject("wings", body);
        wings.AddComponent(new ParticleSystem
        {
            Rate = 30,
            MaxParticles = 1,
            IsLocal = true,
            ShapeSize = default,
            StartLife = new Vector2(9),
            StartSpeed = new Vector2(0.001f),
            StartSize = new Vector2(size),
            Facing = ParticleFacing.Stretched,
            Stretch = 0,
            Columns = 4,
            Cycles = 30,
            Colors = [color]
        });
        wings.AddComponent(new ParticleRenderer { SharedMaterial = CreateMaterial("bird", Blend.Alpha) });
        wings.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
    }

    /// <summary>Creates an inactive template: a bright head with a trail of light.</summary>
    private static SceneObject CreateDragon()
    {
        var dragon = new SceneObject("dragon");
        dragon.AddComponent(new FlyDragon { speed = 4, maxTurnRate = 2.5f });
        dragon.AddComponent(new MeshRenderer
        {
            Mesh = CreateHeadMesh(),
            SharedMaterial = new Material("Artist/NPCCharacter_SV") { Color = new Color(0.6f, 0.95f, 1) },
            CastsShadows = false
        });
        var tail = new SceneObject("tail", dragon);
        // Rotated, because the trail's width is vertical and should be horizontal.
        tail.Transform.LocalPosition = new Vector3(0.2f, 0, 0);
        tail.Transform.LocalEulerAngles = new Vector3(0, 0, 90);
        tail.AddComponent(new MeshRenderer { SharedMaterial = CreateMaterial("trail", Blend.Add), CastsShadows = false });
        tail.AddComponent(new DragonTail
        {
            height = 0.4f,
            time = 1.2f,
            startColor = new Color(0.6f, 0.95f, 1),
            endColor = new Color(0.4f, 0.5f, 1, 0)
        });
        dragon.SetActive(false);
        return dragon;
    }

    private static Mesh CreateHeadMesh()
    {
        var mesh = new Mesh { Name = "head" };
        Vector3[] ring = [new(0, 0.16f, 0), new(0.2f, 0, 0), new(0, -0.12f, 0), new(-0.2f, 0, 0)];
        for (var i = 0; i < ring.Length; i++)
            foreach (var (tip, isBack) in new[] { (new Vector3(0, 0, 0.5f), false), (new Vector3(0, 0.1f, -0.25f), true) })
            {
                var (a, b) = isBack ? (ring[(i + 1) % 4], ring[i]) : (ring[i], ring[(i + 1) % 4]);
                var normal = Vector3.Normalize(Vector3.Cross(a - tip, b - tip));
                mesh.Triangles.AddRange([mesh.Positions.Count, mesh.Positions.Count + 1, mesh.Positions.Count + 2]);
                mesh.Positions.AddRange([tip, a, b]);
                mesh.Normals.AddRange([normal, normal, normal]);
            }
        mesh.RecalculateBounds();
        mesh.MarkChanged();
        return mesh;
    }
}
