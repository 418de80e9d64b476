/*
 * A panel rents a call for each run of matching widgets in its draw order and fills it from a
 * Geometry buffer, or by copying from the call that held the widget before. Old calls go back to
 * the pool only after that copying, because returning one clears its mesh. When a single widget
 * changes, its vertices are replaced in place. Finish comes last in each pass and brings
 * triangles, material, queue and transform up to date. Each widget stores its call, index and
 * vertex range, and these must agree with the mesh lists.
 */
using System.Runtime.InteropServices;

namespace Dawnmere.Widgets;

/// <summary>Neighbouring widgets with the same material and texture, drawn as one mesh.</summary>
public sealed class UIDrawCall
{
    private static readonly List<UIDrawCall> Pool = [];
    private static SceneObject? _root;

    /// <summary>
    /// A fixed box, so the bounds need no update when vertices change.
    /// </summary>
    private static readonly Bounds Everywhere = new(new Vector3(-1e6f), new Vector3(1e6f));

    private readonly SceneObject _host;
    private readonly MeshRenderer _renderer;
    private readonly Mesh _mesh = new() { IsDynamic = true, Bounds = Everywhere };
    private Material? _source;
    private Texture? _texture;
    private Shader? _shader;
    /// <summary>
    /// Version of the source material when it was copied. Finish makes a new copy once it differs.
    /// </summary>
    private int _sourceVersion;
    /// <summary>
    /// Set when widgets were added or a vertex count changed, so that Finish adjusts the triangles
    /// and marks the whole mesh.
    /// </summary>
    private bool _isRebuilt;

    private UIDrawCall()
    {
        if (!_root.Exists())
            _root = new SceneObject("UI draw calls") { SurvivesSceneChange = true };
        _host = new SceneObject("UI draw call", _root);
        _renderer = _host.AddComponent(new MeshRenderer { Mesh = _mesh });
    }

    /// <summary>Render queue at which it is drawn.</summary>
    public int renderQueue { get; private set; }

    /// <summary>A copy of the widgets' material.</summary>
    public Material material { get; private set; } = null!;

    internal List<UIWidget> Widgets { get; } = [];

    internal int VertexCount => _mesh.Positions.Count;

    internal Mesh Mesh => _mesh;

    /// <summary>Takes a draw call from the pool, preferably one with the same material, or creates one.</summary>
    internal static UIDrawCall Rent(UIWidget widget)
    {
        var found = -1;
        // Runs backwards, so that removing a call with a destroyed host does not shift the entries
        // still to be checked.
        for (var i = Pool.Count - 1; i >= 0; i--)
            if (!Pool[i]._host.Exists())
                Pool.RemoveAt(i);
            else if (Pool[i].Matches(widget))
            {
                found = i;
                break;
            }
        // Without a match the last call is taken and gets a new material below. An empty pool
        // gives -1, so a call is created.
        found = found < 0 ? Pool.Count - 1 : found;
        UIDrawCall call;
        if (found < 0)
            call = new UIDrawCall();
        else
        {
            call = Pool[found];
            Pool.RemoveAt(found);
        }
        if (call.material == null || !call.Matches(widget))
            call.SetMaterial(widget.material, widget.mainTexture, widget.shader);
        call._renderer.Enabled = true;
        return call;
    }

    /// <summary>
    /// Keeps the material, so that Rent can match it later. The widgets' DrawCall is left alone, as
    /// it may already point to their new call.
    /// </summary>
    internal void Return()
    {
        Widgets.Clear();
        _mesh.Clear();
        _renderer.Enabled = false;
        Pool.Add(this);
    }

    /// <summary>
    /// Compares with the source, because the material itself is a copy and would not be equal.
    /// </summary>
    internal bool Matches(UIWidget widget) =>
        material != null && widget.material == _source && widget.mainTexture == _texture && widget.shader == _shader;

    internal void Append(UIWidget widget, Geometry from)
    {
        AddWidget(widget, from.Vertices.Count);
        _mesh.Positions.AddRange(CollectionsMarshal.AsSpan(from.Vertices));
        _mesh.Uv.AddRange(CollectionsMarshal.AsSpan(from.Uvs));
        _mesh.Colors.AddRange(CollectionsMarshal.AsSpan(from.Colors));
    }

    /// <summary>Adds a widget with the vertices that it has in another draw call.</summary>
    internal void AppendFrom(UIWidget widget, UIDrawCall other, int first, int count)
    {
        // This overwrites the widget's vertex range, so the caller has to read the old one first
        // and pass it in.
        AddWidget(widget, count);
        _mesh.Positions.AddRange(CollectionsMarshal.AsSpan(other._mesh.Positions).Slice(first, count));
        _mesh.Uv.AddRange(CollectionsMarshal.AsSpan(other._mesh.Uv).Slice(first, count));
        _mesh.Colors.AddRange(CollectionsMarshal.AsSpan(other._mesh.Colors).Slice(first, count));
    }

    /// <summary>Replaces the vertices of a widget. Those of later widgets only move if the number has changed.</summary>
    internal void Replace(UIWidget widget, Geometry with)
    {
        // Example: if a widget at vertex 4 grows from 4 to 8 vertices, more is 4 and the next
        // widget moves from 8 to 12.
        var more = with.Vertices.Count - widget.VertexCount;
        if (more != 0)
        {
            Open(_mesh.Positions, widget, more);
            Open(_mesh.Uv, widget, more);
            Open(_mesh.Colors, widget, more);
            // Only now, because Open finds the old end of the widget with the old count.
            widget.VertexCount += more;
            for (var i = widget.CallIndex + 1; i < Widgets.Count; i++)
                Widgets[i].FirstVertex += more;
        }
        CollectionsMarshal.AsSpan(with.Vertices).CopyTo(CollectionsMarshal.AsSpan(_mesh.Positions)[widget.FirstVertex..]);
        CollectionsMarshal.AsSpan(with.Uvs).CopyTo(CollectionsMarshal.AsSpan(_mesh.Uv)[widget.FirstVertex..]);
        CollectionsMarshal.AsSpan(with.Colors).CopyTo(CollectionsMarshal.AsSpan(_mesh.Colors)[widget.FirstVertex..]);
        if (more == 0)
            _mesh.MarkChanged(widget.FirstVertex, widget.VertexCount);
        else
            _isRebuilt = true;

        // Moves everything behind the widget by the difference. The list grows before the move and
        // shrinks after it, so the moved part always fits. With 12 entries, end 8 and more -4,
        // entries 8 to 11 move to 4 and the list is cut to 8.
        static void Open<T>(List<T> list, UIWidget widget, int more)
        {
            var end = widget.FirstVertex + widget.VertexCount;
            var count = list.Count;
            if (more > 0)
                CollectionsMarshal.SetCount(list, count + more);
            var all = CollectionsMarshal.AsSpan(list);
            all[end..count].CopyTo(all[(end + more)..]);
            if (more < 0)
                CollectionsMarshal.SetCount(list, count + more);
        }
    }

    /// <summary>Passes the changes of this pass to the renderer.</summary>
    internal void Finish(UIPanel panel, in Vector3 position, int queue)
    {
        if (_isRebuilt)
        {
            _isRebuilt = false;
            SetQuads(_mesh.Triangles, _mesh.Positions.Count / 4);
            _mesh.MarkChanged();
        }
        // Has to come before the clipping, keyword and queue below, which are set on the copy and
        // would be lost with it.
        if (_source != null && _source.Version != _sourceVersion)
            SetMaterial(_source, _texture, _shader);
        panel.Clip(material, _shader ?? _source?.Shader);
        var stretches = panel.IsClipped && panel.stretchScale > 0;
        material.SetKeyword("_STRETCH_VERT", stretches);
        if (stretches)
            material.SetFloat("_StretchScale", panel.stretchScale);
        renderQueue = queue;
        if (material.RenderQueue != queue)
            material.RenderQueue = queue;
        _host.Layer = panel.Host.Layer;
        var current = panel.Transform;
        // The vertices are in panel space but the host is not a child of the panel, so it follows
        // the panel here. Moving the panel needs no new vertices.
        if (_host.Transform.LocalPosition != position || _host.Transform.LocalRotation != current.Rotation ||
            _host.Transform.LocalScale != current.WorldScale)
            _host.Transform.SetLocal(position, current.Rotation, current.WorldScale);
    }

    /// <summary>
    /// Has to run before the vertices are added, because the current vertex count becomes the
    /// widget's first vertex.
    /// </summary>
    private void AddWidget(UIWidget widget, int count)
    {
        widget.DrawCall = this;
        widget.CallIndex = Widgets.Count;
        widget.FirstVertex = VertexCount;
        widget.VertexCount = count;
        Widgets.Add(widget);
        _isRebuilt = true;
    }

    private void SetMaterial(Material? source, Texture? texture, Shader? shader)
    {
        _source = source;
        _texture = texture;
        _shader = shader;
        _sourceVersion = source?.Version ?? 0;
        // Copied because clipping and render queue differ by panel and must not reach the shared
        // source.
        material = source == null ? new Material(shader) : new Material(source) { Shader = shader };
        if (texture != null)
            material.MainTexture = texture;
        _renderer.SharedMaterial = material;
    }

    /// <summary>Writes two triangles for each quad of four vertices.</summary>
    private static void SetQuads(List<int> triangles, int quads)
    {
        // The indices depend only on the quad's number, so existing ones stay valid and only new
        // quads are written. Quad 1 gets 4, 5, 6 and 4, 6, 7.
        var had = triangles.Count / 6;
        CollectionsMarshal.SetCount(triangles, quads * 6);
        var all = CollectionsMarshal.AsSpan(triangles);
        for (var i = had; i < quads; i++)
        {
            var at = all.Slice(i * 6, 6);
            var corner = i * 4;
            at[0] = corner;
            at[1] = corner + 1;
            at[2] = corner + 2;
            at[3] = corner;
            at[4] = corner + 2;
            at[5] = corner + 3;
        }
    }
}

/// <summary>Buffer in which a widget creates its vertices before they are copied to the draw call.</summary>
internal sealed class Geometry
{
    /// <summary>
    /// Filled in the widget's own space, then transformed to panel space before copying. Four
    /// successive vertices form a quad.
    /// </summary>
    public readonly List<Vector3> Vertices = [];
    public readonly List<Vector2> Uvs = [];
    public readonly List<uint> Colors = [];

    public void Clear()
    {
        Vertices.Clear();
        Uvs.Clear();
        Colors.Clear();
    }
}
