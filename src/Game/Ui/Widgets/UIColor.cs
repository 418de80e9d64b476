using System.Numerics;

namespace UI;

/// <summary>A rectangle in one colour, for example the backdrop of a window.</summary>
public sealed class UIColor : UIWidget
{
    private Material? _material;

    public override Material? material { get => _material ??= new Material(Shader.Find("Unlit/Transparent Gray")); set { } }

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols) =>
        Quads.Add(verts, uvs, cols, drawingDimensions, Vector4.Zero, drawingColor);

    protected override void OnDestroyed()
    {
        Destroy(_material);
        base.OnDestroyed();
    }
}
