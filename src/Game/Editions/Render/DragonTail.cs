using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Draws a ribbon through the recent positions of its object, with the object's renderer.</summary>
public sealed class DragonTail : Behaviour
{
    /// <summary>A cross-section of the ribbon: its lower end, its up direction, and the time it was recorded.</summary>
    public readonly record struct TrailSection(Vector3 point, Vector3 upDir, double time);

    /// <summary>Height of the ribbon.</summary>
    public float height = 2;

    /// <summary>In seconds; how long a section stays visible.</summary>
    public float time = 2;

    /// <summary>Keeps the ribbon vertical even if the object is tilted.</summary>
    public bool alwaysUp;

    /// <summary>In metres; minimum distance between two sections.</summary>
    public float minDistance = 0.1f;

    public Color startColor = Color.White, endColor = Color.White.WithAlpha(0);

    private readonly Mesh _mesh = new() { Name = "tail", IsDynamic = true };

    /// <summary>Sections, the newest last.</summary>
    [NotSerialized] public readonly List<TrailSection> sections = [];

    protected override void OnStarted()
    {
        if (GetComponent<MeshRenderer>() is { } renderer)
            renderer.Mesh = _mesh;
    }

    protected override void OnLateUpdate()
    {
        sections.RemoveAll(section => GameTime.Time - section.time > time);
        var position = Transform.Position;
        if (sections.Count == 0 || Vector3.Distance(sections[^1].point, position) > minDistance)
            sections.Add(new TrailSection(position, alwaysUp ? Vector3.UnitY : Transform.Up, GameTime.Time));
        Rebuild();
    }

    protected override void OnDisabled()
    {
        sections.Clear();
        _mesh.Clear();
        _mesh.MarkChanged();
    }

    protected override void OnDestroyed() => DestroyNow(_mesh);

    private void Rebuild()
    {
        _mesh.Clear();
        var toLocal = Transform.ToLocal;
        for (var i = sections.Count - 1; i >= 0 && sections.Count > 1; i--)
        {
            var (point, up, made) = sections[i];
            var age = i == sections.Count - 1 ? 0 : Math.Clamp((float)(GameTime.Time - made) / time, 0, 1);
            var color = Color.Lerp(startColor, endColor, age).ToRgba32();
            _mesh.Positions.AddRange([Vector3.Transform(point, toLocal), Vector3.Transform(point + up * height, toLocal)]);
            _mesh.Uv.AddRange([new Vector2(age, 0), new Vector2(age, 1)]);
            _mesh.Colors.AddRange([color, color]);
            var last = _mesh.Positions.Count;
            if (last > 2)
                _mesh.Triangles.AddRange([last - 4, last - 3, last - 2, last - 2, last - 3, last - 1]);
        }
        _mesh.RecalculateBounds();
        _mesh.MarkChanged();
    }
}
