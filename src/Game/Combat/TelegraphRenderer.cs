using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// Draws all places that are about to be struck as one shape: outside its edge, and in a hole in its middle, one is safe. In it a line grows out of
/// the circles of each trick. When it meets the edge the blow falls.
/// </summary>
public sealed class TelegraphRenderer : Behaviour
{
    /// <summary>Corners of a circle.</summary>
    private const int Corners = 40;

    /// <summary>Metres: above the ground, and how much nearer to the eye it is drawn, with a part of its radius: bumps must not cut it in two.</summary>
    private const float Above = 0.1f, Nearer = 0.2f, NearerPart = 0.14f;

    /// <summary>Across a line, from the inside: metres from the rim, and how much of it shows.</summary>
    private static readonly (float Place, float Alpha)[] Rim = [(-0.6f, 0), (-0.13f, 0.3f), (-0.1f, 1), (-0.02f, 1), (0.02f, 0)],
        Line = [(-0.1f, 0), (-0.07f, 1), (-0.02f, 1), (0.01f, 0)];

    private static readonly Vector2[] Ways = [.. Enumerable.Range(0, Corners + 1)
        .Select(static i => new Vector2(MathF.Cos(MathF.Tau * i / Corners), MathF.Sin(MathF.Tau * i / Corners)))];

    public MeshRenderer Renderer = null!;
    public Color Ground = new(1, 0.36f, 0.1f, 0.42f), Edge = new(1, 0.32f, 0.12f), Growing = new(1, 0.72f, 0.3f, 0.95f);

    private readonly List<(TelegraphCircle Danger, Vector2 Middle, float Radius)> _circles = [], _trick = [];
    private readonly List<Vector2> _piece = [], _cut = [];
    private readonly HashSet<(int Owner, long Falls)> _tricks = [];
    private Vector3 _eye;

    /// <summary>Once a frame.</summary>
    public void Show(IReadOnlyCollection<TelegraphCircle> dangers, long now)
    {
        var mesh = Renderer.Mesh ??= new Mesh { Name = "dangers", IsDynamic = true, SubMeshes = { new List<int>() } };
        mesh.Positions.Clear();
        mesh.Colors.Clear();
        mesh.SubMeshes.ForEach(static triangles => triangles.Clear());
        _eye = Global.MainCamera.OrNull()?.Transform.Position ?? Vector3.UnitY * 100;
        _tricks.Clear();
        Gather(_circles, dangers, now, static (_, _) => true, default);
        foreach (var circle in _circles) Fill(mesh, circle);
        Outline(mesh, _circles, Rim, Edge);
        foreach (var danger in dangers)
        {
            // Each trick has its own moment.
            if (!_tricks.Add((danger.Owner, danger.Falls)))
                continue;
            Gather(_trick, dangers, now, static (danger, trick) => danger.Owner == trick.Owner && danger.Falls == trick.Falls, danger, danger.Part(now));
            Outline(mesh, _trick, Line, Growing);
        }
        mesh.RecalculateBounds();
        mesh.MarkChanged();
    }

    /// <summary>Those that are still to be struck, without what lies whole in another one.</summary>
    private static void Gather(List<(TelegraphCircle Danger, Vector2 Middle, float Radius)> circles, IReadOnlyCollection<TelegraphCircle> dangers,
        long now, Func<TelegraphCircle, TelegraphCircle, bool> isMeant, TelegraphCircle? like, float part = 1)
    {
        circles.Clear();
        foreach (var danger in dangers)
            if (danger.Falls > now && isMeant(danger, like!)) circles.Add((danger, new Vector2(danger.Middle.X, danger.Middle.Y) / 100, danger.Radius * part / 100));
        for (var i = circles.Count - 1; i >= 0; i--)
            for (var j = 0; j < circles.Count; j++)
                if (j != i && Vector2.Distance(circles[i].Middle, circles[j].Middle) + circles[i].Radius <= circles[j].Radius)
                {
                    circles.RemoveAt(i);
                    break;
                }
    }

    /// <summary>Its own part of the whole: where two circles meet, a straight line between them says whose ground it is, so none is painted twice.</summary>
    private void Fill(Mesh mesh, (TelegraphCircle Danger, Vector2 Middle, float Radius) circle)
    {
        _piece.Clear();
        for (var i = 0; i < Corners; i++) _piece.Add(Ways[i] * circle.Radius);
        foreach (var other in _circles)
        {
            var way = other.Middle - circle.Middle;
            var far = way.Length();
            if (other.Middle != circle.Middle && far < circle.Radius + other.Radius)
                Cut(way / far, (far * far + circle.Radius * circle.Radius - other.Radius * other.Radius) / (2 * far));
        }
        if (_piece.Count < 3)
            return;
        var first = mesh.Positions.Count;
        var middle = Vector2.Zero;
        var paint = Ground.ToRgba32();
        foreach (var corner in _piece) middle += corner / _piece.Count;
        Add(mesh, circle.Danger, middle, HeightAt(circle.Middle + middle), paint);
        foreach (var corner in _piece) Add(mesh, circle.Danger, corner, HeightAt(circle.Middle + corner), paint);
        for (var i = 0; i < _piece.Count; i++) Join(mesh.Triangles, first, first + 1 + (i + 1) % _piece.Count, first + 1 + i);
    }

    /// <summary>By all circles that reach there, the more the deeper it lies in them: where two meet they agree, or a seam would show on a slope.</summary>
    private float HeightAt(Vector2 place)
    {
        var height = 0f;
        var whole = 0f;
        foreach (var (danger, middle, radius) in _circles)
            if (radius - Vector2.Distance(middle, place) + 0.05f is > 0 and var depth) (height, whole) = (height + danger.HeightAt(place - middle) * depth, whole + depth);
        return height / whole;
    }

    /// <summary>Takes away what lies farther that way.</summary>
    private void Cut(Vector2 way, float far)
    {
        _cut.Clear();
        for (var i = 0; i < _piece.Count; i++)
        {
            var here = _piece[i];
            var next = _piece[(i + 1) % _piece.Count];
            var before = Vector2.Dot(here, way) - far;
            var after = Vector2.Dot(next, way) - far;
            if (before <= 0) _cut.Add(here);
            if (before < 0 != after < 0 && before != after) _cut.Add(Vector2.Lerp(here, next, before / (before - after)));
        }
        _piece.Clear();
        _piece.AddRange(_cut);
    }

    /// <summary>The rims of some circles, where they are not inside another one.</summary>
    private void Outline(Mesh mesh, List<(TelegraphCircle Danger, Vector2 Middle, float Radius)> circles, (float Place, float Alpha)[] across, Color color)
    {
        foreach (var circle in circles)
        {
            var isToIn = IsInside(Ways[0]);
            for (var i = 0; i < Corners; i++)
            {
                var from = Ways[i];
                var to = Ways[i + 1];
                var isFromIn = isToIn;
                isToIn = IsInside(to);
                if (isFromIn && isToIn)
                    continue;
                if (isFromIn) from = Meet(to, from);
                if (isToIn) to = Meet(from, to);
                var first = mesh.Positions.Count;
                var before = circle.Danger.HeightAt(from * circle.Radius);
                var after = circle.Danger.HeightAt(to * circle.Radius);
                foreach (var (place, alpha) in across)
                {
                    var paint = (color with { A = color.A * alpha }).ToRgba32();
                    var radius = Math.Max(0, circle.Radius + place);
                    Add(mesh, circle.Danger, from * radius, before, paint);
                    Add(mesh, circle.Danger, to * radius, after, paint);
                }
                for (var strip = first; strip < mesh.Positions.Count - 2; strip += 2)
                    foreach (var triangles in mesh.SubMeshes)
                    {
                        Join(triangles, strip, strip + 1, strip + 2);
                        Join(triangles, strip + 2, strip + 1, strip + 3);
                    }
            }

            bool IsInside(Vector2 way)
            {
                foreach (var other in circles)
                    if (other.Middle != circle.Middle && Vector2.DistanceSquared(circle.Middle + way * circle.Radius, other.Middle) < (other.Radius - 0.001f)
                        * (other.Radius - 0.001f)) return true;
                return false;
            }

            // Where the rim goes into the other circle.
            Vector2 Meet(Vector2 outside, Vector2 inside)
            {
                for (var tries = 0; tries < 6; tries++)
                    if (Vector2.Normalize(outside + inside) is var between && IsInside(between)) inside = between;
                    else outside = between;
                return outside;
            }
        }
    }

    /// <summary>No list is made for it: this comes a thousand times a frame.</summary>
    private static void Join(List<int> triangles, int one, int two, int three)
    {
        triangles.Add(one);
        triangles.Add(two);
        triangles.Add(three);
    }

    private void Add(Mesh mesh, TelegraphCircle danger, Vector2 place, float height, uint paint)
    {
        var at = new Vector3(danger.Middle.X / 100f + place.X, height + Above, danger.Middle.Y / 100f + place.Y);
        mesh.Positions.Add(at + Vector3.Normalize(_eye - at) * (Nearer + danger.Radius / 100f * NearerPart));
        mesh.Colors.Add(paint);
    }
}
