using System.Numerics;

namespace UI;

/// <summary>One plain quad in its colour: the ground behind opened windows.</summary>
public sealed class UIColor : UIWidget
{
    private Material? _material;

    public override Material? material { get => _material ??= new Material(Shader.Find("Unlit/Transparent Gray")); set { } }

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        var (at, tint) = (drawingDimensions, drawingColor);
        verts.Add(new Vector3(at.X, at.Y, 0));
        verts.Add(new Vector3(at.X, at.W, 0));
        verts.Add(new Vector3(at.Z, at.W, 0));
        verts.Add(new Vector3(at.Z, at.Y, 0));
        for (var i = 0; i < 4; i++)
        {
            uvs.Add(Vector2.Zero);
            cols.Add(tint);
        }
    }

    protected override void OnDestroyed()
    {
        Destroy(_material);
        base.OnDestroyed();
    }
}
