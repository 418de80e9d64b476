using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Once a quest is done, the lake reaches a part of the map, which floats from then on.</summary>
public sealed class RisingWater : Behaviour
{
    private const int Corners = 32;

    /// <summary>In m: height of the water above the grass, and how far the floating part moves up and down.</summary>
    private const float WaterHeight = 0.07f, SwayHeight = 0.015f;

    /// <summary>In m and m/s: how far and how fast the water rises.</summary>
    private const float RiseHeight = 0.75f, RiseSpeed = 0.1f;

    /// <summary>Rings of the water mesh from the centre to the shore: distance as a share of the radius, and opacity.</summary>
    private static readonly (float Distance, byte Depth)[] Rings = [(0, 230), (0.55f, 200), (0.85f, 110), (1, 0)];

    /// <summary>Beginning of the name of the floating part. If it is empty, nothing floats, and the player sees the water rise.</summary>
    public string Part = "";

    /// <summary>The main quest after which the water is there.</summary>
    [ForeignKey("SystemTasks")] public int Quest;

    /// <summary>An object that moves along with the floating part.</summary>
    public Transform? AttachedObject;

    /// <summary>Radius of the water in m, to the sides and to the north and south.</summary>
    public Vector2 Size = new(4);

    /// <summary>Height of the keel above the ground before the water came, in m.</summary>
    public float Keel;

    private Transform? _part;
    private MeshRenderer? _pool;
    private float _depth, _remainingRise;

    protected override void OnUpdate()
    {
        if (_pool == null && !TryCreateWater())
            return;
        if (_remainingRise > 0 && _pool!.IsVisible)
        {
            var rise = Math.Min(_remainingRise, RiseSpeed * GameTime.Delta);
            _remainingRise -= rise;
            Transform.Position += Vector3.UnitY * rise;
        }
        if (!_part.Exists())
            return;
        var depth = Keel + SwayHeight * (1 + MathF.Sin((float)(GameTime.Time % (MathF.Tau * 10)) * 1.1f));
        var step = new Vector3(0, _depth - depth, 0);
        _depth = depth;
        _part!.Position += step;
        if (AttachedObject.Exists()) AttachedObject.Position += step;
    }

    private bool TryCreateWater()
    {
        if (!(Global.Data.roleData?.CompletedMainTaskID >= Quest) || Transform.Parent is not { } scene)
            return false;
        var parts = scene.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        if (Part != "" && (_part = parts.Find(part => part.Name.StartsWith(Part, StringComparison.Ordinal))?.Transform) == null)
            return false;
        var water = parts.Find(static part => part.Name == "water")?.SharedMaterial ?? new Material("Artist/Scene/Water");
        _pool = Host.AddComponent(new MeshRenderer { Mesh = CreatePoolMesh(), SharedMaterial = water, CastsShadows = false });
        Host.Layer = Layers.ByName("Water");
        if (_part != null) Transform.Position = Transform.Position with { Y = _part.Position.Y + WaterHeight };
        else if (Global.Data.roleData.CompletedMainTaskID == Quest) Transform.Position -= Vector3.UnitY * (_remainingRise = RiseHeight);
        return true;
    }

    private Mesh CreatePoolMesh()
    {
        var mesh = new Mesh { Name = "high water" };
        foreach (var (distance, depth) in Rings)
            for (var i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
                // An exact ellipse would not look like a shore.
                var at = new Vector2(sin, cos) * Size * distance * (1 + 0.12f * MathF.Sin(i * MathF.Tau / Corners * 3) + 0.07f * cos);
                mesh.Positions.Add(new Vector3(at.X, 0, at.Y));
                mesh.Normals.Add(Vector3.UnitY);
                mesh.Uv.Add(at / 4);
                mesh.Colors.Add(new Color(0.36f, 0.62f, 0.66f, depth / 255f).ToRgba32());
            }
        for (var ring = 1; ring < Rings.Length; ring++)
            for (var i = 0; i < Corners; i++)
            {
                var a = i + (ring - 1) * Corners;
                var b = (i + 1) % Corners + (ring - 1) * Corners;
                mesh.Triangles.AddRange([a, a + Corners, b + Corners, a, b + Corners, b]);
            }
        mesh.RecalculateBounds();
        return mesh;
    }
}
