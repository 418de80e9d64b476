using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class of light trails. The ribbon mesh is rebuilt in every frame.</summary>
public abstract class FxRibbon : Behaviour
{
    /// <summary>The right edge of its texture is the new end of the ribbon.</summary>
    public Material? _material;

    /// <summary>From the new end to the old one.</summary>
    public List<Color> _colors = [.. DefaultColors];

    private static readonly Color[] DefaultColors = [Color.White, Color.Clear];

    private readonly Mesh _mesh = new() { Name = "ribbon", IsDynamic = true };
    private MeshRenderer? _renderer;

    protected override void OnDisabled() => Show(false);

    protected override void OnDestroyed() => DestroyNow(_mesh);

    protected void Begin() => _mesh.Clear();

    /// <summary>Adds a pair of edge points. Start at the old end.</summary>
    /// <param name="age">1 at the old end, 0 at the new one.</param>
    protected void Add(Vector3 inner, Vector3 outer, float age, float alpha)
    {
        IReadOnlyList<Color> colors = _colors.Count > 0 ? _colors : DefaultColors;
        var position = age * (colors.Count - 1);
        var first = Math.Min((int)position, colors.Count - 1);
        var color = Color.Lerp(colors[first], colors[Math.Min(first + 1, colors.Count - 1)], position - first);
        var rgba = color.WithAlpha(color.A * alpha).ToRgba32();
        Append(_mesh.Positions, inner, outer);
        Append(_mesh.Uv, new Vector2(1 - age, 0), new Vector2(1 - age, 1));
        Append(_mesh.Colors, rgba, rgba);
        var last = _mesh.Positions.Count;
        if (last > 2)
            Append(_mesh.Triangles, last - 4, last - 3, last - 2, last - 2, last - 3, last - 1);
    }

    protected void End()
    {
        var isSeen = _mesh.Triangles.Count > 0;
        if (isSeen)
        {
            _mesh.RecalculateBounds();
            _mesh.MarkChanged();
        }
        Show(isSeen);
    }

    /// <summary>Appends without allocating memory.</summary>
    private static void Append<T>(List<T> to, params ReadOnlySpan<T> corners) => to.AddRange(corners);

    private void Show(bool on)
    {
        if (on && !_renderer.Exists())
            _renderer = new SceneObject("ribbon", Host).AddComponent(new MeshRenderer { Mesh = _mesh, SharedMaterial = _material });
        if (_renderer.Exists())
            _renderer.Enabled = on;
    }
}
