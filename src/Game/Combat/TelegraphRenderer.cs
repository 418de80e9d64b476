using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Draws all telegraph circles as one area, so that safe ground and holes are easy to see. In the circles of each attack an
/// outline grows; the attack hits when it reaches the rim.</summary>
public sealed class TelegraphRenderer : Behaviour
{
    private const int CornerCount = 40;

    /// <summary>Above the ground, in m.</summary>
    private const float HeightOffset = 0.1f;

    /// <summary>Distance in m by which the mesh is moved towards the camera. Otherwise bumps of the ground would cut through it.</summary>
    private const float CameraOffset = 0.2f;

    /// <summary>Additional offset as a share of the radius, because larger circles cover more bumps.</summary>
    private const float CameraOffsetPerRadius = 0.14f;

    /// <summary>Cross-section of an outline from inside to outside: distance from the rim in m, and opacity.</summary>
    private static readonly (float Distance, float Alpha)[] RimProfile = [(-0.6f, 0), (-0.13f, 0.3f), (-0.1f, 1), (-0.02f, 1), (0.02f, 0)];

    private static readonly (float Distance, float Alpha)[] LineProfile = [(-0.1f, 0), (-0.07f, 1), (-0.02f, 1), (0.01f, 0)];

    private static readonly Vector2[] Directions = [.. Enumerable.Range(0, CornerCount + 1)
        .Select(static i => new Vector2(MathF.Cos(MathF.Tau * i / CornerCount), MathF.Sin(MathF.Tau * i / CornerCount)))];

    public MeshRenderer Renderer = null!;
    public Color GroundColor = new(1, 0.36f, 0.1f, 0.42f), EdgeColor = new(1, 0.32f, 0.12f), ProgressColor = new(1, 0.72f, 0.3f, 0.95f);

    private readonly List<Circle> _circles = [];
    private readonly List<Circle> _attackCircles = [];
    private readonly List<Vector2> _polygon = [];
    private readonly List<Vector2> _clipped = [];
    private readonly HashSet<(int OwnerID, long HitTime)> _drawnAttacks = [];
    private Vector3 _cameraPosition;

    /// <summary>Rebuilds the mesh. Called once per frame while there are telegraphs.</summary>
    public void Show(IReadOnlyCollection<TelegraphCircle> telegraphs, long now)
    {
        var mesh = Renderer.Mesh ??= new Mesh { Name = "dangers", IsDynamic = true, SubMeshes = { new List<int>() } };
        mesh.Positions.Clear();
        mesh.Colors.Clear();
        mesh.SubMeshes.ForEach(static triangles => triangles.Clear());
        _cameraPosition = Global.MainCamera.OrNull()?.Transform.Position ?? Vector3.UnitY * 100;
        _drawnAttacks.Clear();
        Collect(_circles, telegraphs, now, static (_, _) => true, default);
        foreach (var circle in _circles) Fill(mesh, circle);
        Outline(mesh, _circles, RimProfile, EdgeColor);
        foreach (var telegraph in telegraphs)
        {
            // Attacks with different hit times have outlines of their own.
            if (!_drawnAttacks.Add((telegraph.OwnerID, telegraph.HitTime)))
                continue;
            Collect(_attackCircles, telegraphs, now, IsSameAttack, telegraph, telegraph.Progress(now));
            Outline(mesh, _attackCircles, LineProfile, ProgressColor);
        }
        mesh.RecalculateBounds();
        mesh.MarkChanged();

        static bool IsSameAttack(TelegraphCircle one, TelegraphCircle other) =>
            one.OwnerID == other.OwnerID && one.HitTime == other.HitTime;
    }

    /// <summary>Collects the pending circles that pass the filter, without those that lie completely within another one.</summary>
    private static void Collect(List<Circle> circles, IReadOnlyCollection<TelegraphCircle> telegraphs, long now,
        Func<TelegraphCircle, TelegraphCircle, bool> filter, TelegraphCircle? sample, float progress = 1)
    {
        circles.Clear();
        foreach (var telegraph in telegraphs)
        {
            if (telegraph.HitTime <= now || !filter(telegraph, sample!))
                continue;
            var center = new Vector2(telegraph.Center.X, telegraph.Center.Y) / 100;
            circles.Add(new Circle(telegraph, center, telegraph.Radius * progress / 100));
        }
        for (var i = circles.Count - 1; i >= 0; i--)
            for (var j = 0; j < circles.Count; j++)
                if (j != i && Vector2.Distance(circles[i].Center, circles[j].Center) + circles[i].Radius <= circles[j].Radius)
                {
                    circles.RemoveAt(i);
                    break;
                }
    }

    /// <summary>Fills a circle. The area that two circles share is divided by a straight line, so that no ground is painted
    /// twice.</summary>
    private void Fill(Mesh mesh, Circle circle)
    {
        _polygon.Clear();
        for (var i = 0; i < CornerCount; i++) _polygon.Add(Directions[i] * circle.Radius);
        foreach (var other in _circles)
        {
            var direction = other.Center - circle.Center;
            var distance = direction.Length();
            if (other.Center == circle.Center || distance >= circle.Radius + other.Radius)
                continue;
            var border = (distance * distance + circle.Radius * circle.Radius - other.Radius * other.Radius) / (2 * distance);
            Clip(direction / distance, border);
        }
        if (_polygon.Count < 3)
            return;
        var first = mesh.Positions.Count;
        var center = Vector2.Zero;
        var rgba = GroundColor.ToRgba32();
        foreach (var corner in _polygon) center += corner / _polygon.Count;
        AddVertex(mesh, circle.Telegraph, center, HeightAt(circle.Center + center), rgba);
        foreach (var corner in _polygon) AddVertex(mesh, circle.Telegraph, corner, HeightAt(circle.Center + corner), rgba);
        for (var i = 0; i < _polygon.Count; i++) AddTriangle(mesh.Triangles, first, first + 1 + (i + 1) % _polygon.Count, first + 1 + i);
    }

    /// <summary>Averages the heights of all circles at this place. The deeper inside a circle the place lies, the more that circle counts.
    /// Otherwise a seam would show between circles on a slope.</summary>
    private float HeightAt(Vector2 position)
    {
        var height = 0f;
        var totalWeight = 0f;
        foreach (var (telegraph, center, radius) in _circles)
            if (radius - Vector2.Distance(center, position) + 0.05f is > 0 and var weight)
            {
                height += telegraph.HeightAt(position - center) * weight;
                totalWeight += weight;
            }
        return height / totalWeight;
    }

    /// <summary>Removes the part of the polygon beyond a distance in this direction.</summary>
    private void Clip(Vector2 direction, float distance)
    {
        _clipped.Clear();
        for (var i = 0; i < _polygon.Count; i++)
        {
            var corner = _polygon[i];
            var nextCorner = _polygon[(i + 1) % _polygon.Count];
            var before = Vector2.Dot(corner, direction) - distance;
            var after = Vector2.Dot(nextCorner, direction) - distance;
            if (before <= 0) _clipped.Add(corner);
            if (before < 0 != after < 0 && before != after) _clipped.Add(Vector2.Lerp(corner, nextCorner, before / (before - after)));
        }
        _polygon.Clear();
        _polygon.AddRange(_clipped);
    }

    /// <summary>Draws the rims of circles, except where they lie within another one.</summary>
    private void Outline(Mesh mesh, List<Circle> circles, (float Distance, float Alpha)[] profile, Color color)
    {
        foreach (var circle in circles)
        {
            var isEndInside = IsInsideAnother(circles, circle, Directions[0]);
            for (var i = 0; i < CornerCount; i++)
            {
                var from = Directions[i];
                var to = Directions[i + 1];
                var isStartInside = isEndInside;
                isEndInside = IsInsideAnother(circles, circle, to);
                if (isStartInside && isEndInside)
                    continue;
                if (isStartInside) from = FindIntersection(circles, circle, to, from);
                if (isEndInside) to = FindIntersection(circles, circle, from, to);
                AddRimSection(mesh, circle, from, to, profile, color);
            }
        }
    }

    private void AddRimSection(Mesh mesh, Circle circle, Vector2 from, Vector2 to, (float Distance, float Alpha)[] profile, Color color)
    {
        var first = mesh.Positions.Count;
        var startHeight = circle.Telegraph.HeightAt(from * circle.Radius);
        var endHeight = circle.Telegraph.HeightAt(to * circle.Radius);
        foreach (var (distance, alpha) in profile)
        {
            var rgba = (color with { A = color.A * alpha }).ToRgba32();
            var radius = Math.Max(0, circle.Radius + distance);
            AddVertex(mesh, circle.Telegraph, from * radius, startHeight, rgba);
            AddVertex(mesh, circle.Telegraph, to * radius, endHeight, rgba);
        }
        for (var strip = first; strip < mesh.Positions.Count - 2; strip += 2)
            foreach (var triangles in mesh.SubMeshes)
            {
                AddTriangle(triangles, strip, strip + 1, strip + 2);
                AddTriangle(triangles, strip + 2, strip + 1, strip + 3);
            }
    }

    /// <summary>Whether the rim of a circle lies within another one in this direction.</summary>
    private static bool IsInsideAnother(List<Circle> circles, Circle circle, Vector2 direction)
    {
        var border = circle.Center + direction * circle.Radius;
        foreach (var other in circles)
        {
            var radius = other.Radius - 0.001f;
            if (other.Center != circle.Center && Vector2.DistanceSquared(border, other.Center) < radius * radius)
                return true;
        }
        return false;
    }

    /// <summary>Returns where the rim of a circle enters another one, by bisection.</summary>
    private static Vector2 FindIntersection(List<Circle> circles, Circle circle, Vector2 outside, Vector2 inside)
    {
        for (var tries = 0; tries < 6; tries++)
        {
            var between = Vector2.Normalize(outside + inside);
            if (IsInsideAnother(circles, circle, between)) inside = between;
            else outside = between;
        }
        return outside;
    }

    /// <summary>Adds three corners. AddRange would allocate a list thousands of times per frame.</summary>
    private static void AddTriangle(List<int> triangles, int a, int b, int c)
    {
        triangles.Add(a);
        triangles.Add(b);
        triangles.Add(c);
    }

    private void AddVertex(Mesh mesh, TelegraphCircle telegraph, Vector2 position, float height, uint rgba)
    {
        var vertex = new Vector3(telegraph.Center.X / 100f + position.X, height + HeightOffset, telegraph.Center.Y / 100f + position.Y);
        var toCamera = Vector3.Normalize(_cameraPosition - vertex);
        mesh.Positions.Add(vertex + toCamera * (CameraOffset + telegraph.Radius / 100f * CameraOffsetPerRadius));
        mesh.Colors.Add(rgba);
    }

    /// <summary>A telegraph circle with its centre and current radius in m.</summary>
    private readonly record struct Circle(TelegraphCircle Telegraph, Vector2 Center, float Radius);
}
