using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Once the story has got so far, the lake comes up to a part of the land, which floats from then on.</summary>
public sealed class RisingWater : Behaviour
{
    private const int Corners = 32;

    /// <summary>In metres: how high the water stands over the grass, and how far the part swings.</summary>
    private const float Level = 0.07f, Swell = 0.015f;

    /// <summary>In metres, and metres a second: the water comes from so far below, so fast.</summary>
    private const float Below = 0.75f, Pace = 0.1f;

    /// <summary>From the middle to the shore: how far, and how clear the water is.</summary>
    private static readonly (float Way, byte Depth)[] Rings = [(0, 230), (0.55f, 200), (0.85f, 110), (1, 0)];

    /// <summary>Nothing floats where it is empty, and the water rises when it is first seen.</summary>
    public string Part = "";

    /// <summary>The quest of the main story that brings the water.</summary>
    [ForeignKey("SystemTasks")] public int Quest;

    /// <summary>What moves with the part.</summary>
    public Transform? With;

    /// <summary>How far the water comes from where this stands, to the sides and to the north and south.</summary>
    public Vector2 Reach = new(4);

    /// <summary>How far above the ground its keel has stood until then.</summary>
    public float Keel;

    private Transform? _part;
    private MeshRenderer? _pool;
    private float _sunk, _missing;

    protected override void OnUpdate()
    {
        if (_pool == null && !Rise())
            return;
        if (_missing > 0 && _pool!.IsVisible)
        {
            var come = Math.Min(_missing, Pace * GameTime.Delta);
            (_missing, Transform.Position) = (_missing - come, Transform.Position + Vector3.UnitY * come);
        }
        if (!_part.Exists())
            return;
        var sunk = Keel + Swell * (1 + MathF.Sin((float)(GameTime.Time % (MathF.Tau * 10)) * 1.1f));
        var step = new Vector3(0, _sunk - sunk, 0);
        _sunk = sunk;
        _part!.Position += step;
        if (With.Exists()) With.Position += step;
    }

    private bool Rise()
    {
        if (!(Global.Data.roleData?.CompletedMainTaskID >= Quest) || Transform.Parent is not { } scene)
            return false;
        var parts = scene.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        if (Part != "" && (_part = parts.Find(part => part.Name.StartsWith(Part, StringComparison.Ordinal))?.Transform) == null)
            return false;
        var water = parts.Find(static part => part.Name == "water")?.SharedMaterial ?? new Material("Artist/Scene/Water");
        _pool = Host.AddComponent(new MeshRenderer { Mesh = MakePool(), SharedMaterial = water, CastsShadows = false });
        Host.Layer = Layers.ByName("Water");
        if (_part != null) Transform.Position = Transform.Position with { Y = _part.Position.Y + Level };
        else if (Global.Data.roleData.CompletedMainTaskID == Quest) Transform.Position -= Vector3.UnitY * (_missing = Below);
        return true;
    }

    private Mesh MakePool()
    {
        var pool = new Mesh { Name = "high water" };
        foreach (var (way, depth) in Rings)
            for (var i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
                // No pool is a circle.
                var at = new Vector2(sin, cos) * Reach * way * (1 + 0.12f * MathF.Sin(i * MathF.Tau / Corners * 3) + 0.07f * cos);
                pool.Positions.Add(new Vector3(at.X, 0, at.Y));
                pool.Normals.Add(Vector3.UnitY);
                pool.Uv.Add(at / 4);
                pool.Colors.Add(new Color(0.36f, 0.62f, 0.66f, depth / 255f).ToRgba32());
            }
        for (var ring = 1; ring < Rings.Length; ring++)
            for (var i = 0; i < Corners; i++)
            {
                var a = i + (ring - 1) * Corners;
                var b = (i + 1) % Corners + (ring - 1) * Corners;
                pool.Triangles.AddRange([a, a + Corners, b + Corners, a, b + Corners, b]);
            }
        pool.RecalculateBounds();
        return pool;
    }
}
