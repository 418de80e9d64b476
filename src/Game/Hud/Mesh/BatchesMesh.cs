using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class for the parts of nameplates. Each part is a mesh that is only rebuilt after a real change, so callers can set all
/// properties in every frame.</summary>
public abstract class BatchesMesh : ManualUpdateBehaviour
{
    private MeshRenderer? _renderer;
    private Mesh? _mesh;
    private bool _isDirty = true;

    /// <summary>Parts with a higher number are drawn on top.</summary>
    [field: Serialized] public int sortingOrder { get; set => SetProperty(ref field, value); }

    [field: Serialized] public Color color { get; set => SetProperty(ref field, value); } = Color.White;

    /// <summary>Rebuilds the mesh now if it has changed, instead of at the end of the frame.</summary>
    public void Refresh()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        var mesh = _mesh ??= new Mesh { IsDynamic = true };
        mesh.Clear();
        var texture = UpdateMesh(mesh);
        for (var i = 0; i < mesh.Positions.Count; i += 4)
        {
            ReadOnlySpan<int> quad = [i, i + 1, i + 2, i, i + 2, i + 3];
            mesh.Triangles.AddRange(quad);
        }
        mesh.RecalculateBounds();
        mesh.MarkChanged();
        _renderer ??= Host.GetOrAddComponent<MeshRenderer>();
        (_renderer.Mesh, _renderer.SortingOrder, _renderer.CastsShadows) = (mesh, sortingOrder, false);
        _renderer.SharedMaterial = texture == null ? null : GetMaterial(texture);
    }

    // Late, when everything that may change the mesh has run.
    public override void ManualLateUpdate() => Refresh();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_renderer.Exists()) _renderer.Enabled = true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (_renderer.Exists()) _renderer.Enabled = false;
    }

    private protected abstract Material? GetMaterial(Texture texture);

    /// <summary>Fills the empty mesh with quads of four vertices and returns their texture. Returns null if nothing is to be
    /// drawn.</summary>
    private protected abstract Texture? UpdateMesh(Mesh mesh);

    private protected void MarkChanged() => _isDirty = true;

    private protected bool SetProperty<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return _isDirty = true;
    }

    protected override void OnDestroyed() => Destroy(_mesh);
}
