using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One piece of what hangs over heads, as a mesh of its own. It is made anew when something has really changed, so callers may
/// set everything again and again.</summary>
public abstract class BatchesMesh : ManualUpdateBehaviour
{
    private MeshRenderer? _renderer;
    private Mesh? _mesh;
    private bool _isDirty = true;

    /// <summary>Higher ones lie over lower ones.</summary>
    [field: Serialized] public int sortingOrder { get; set => SetProperty(ref field, value); }

    [field: Serialized] public Color color { get; set => SetProperty(ref field, value); } = Color.White;

    /// <summary>Brings the mesh up to date now, without waiting for the end of the frame.</summary>
    public void Refresh()
    {
        if (!_isDirty)
            return;
        _isDirty = false;
        var mesh = _mesh ??= new Mesh { IsDynamic = true };
        mesh.Clear();
        var picture = UpdateMesh(mesh);
        for (var i = 0; i < mesh.Positions.Count; i += 4)
        {
            ReadOnlySpan<int> quad = [i, i + 1, i + 2, i, i + 2, i + 3];
            mesh.Triangles.AddRange(quad);
        }
        mesh.RecalculateBounds();
        mesh.MarkChanged();
        _renderer ??= Host.GetOrAddComponent<MeshRenderer>();
        (_renderer.Mesh, _renderer.SortingOrder, _renderer.CastsShadows) = (mesh, sortingOrder, false);
        _renderer.SharedMaterial = picture == null ? null : GetMaterial(picture);
    }

    /// <summary>Everything that moves or changes it has had its turn.</summary>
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

    private protected abstract Material? GetMaterial(Texture picture);

    /// <summary>Fills the empty mesh, four corners a quad, and returns the picture that they show; null for nothing.</summary>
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
