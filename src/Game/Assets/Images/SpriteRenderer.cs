using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a picture in the world, in the middle of its object: a hundred pixels are one unit.</summary>
public sealed class SpriteRenderer : MeshRenderer
{
    private const float PixelsPerUnit = 100;

    private Material? _look;

    public Texture? sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Mesh ??= new Mesh();
            Mesh.Clear();
            if (value != null)
                Draw(Mesh, new Vector2(value.Width, value.Height) / PixelsPerUnit / 2);
            Mesh.RecalculateBounds();
            Mesh.MarkChanged();
            SharedMaterial = _look ??= new Material(UIAtlas.SpriteShader);
            _look.MainTexture = value;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_look);
        Destroy(Mesh);
    }

    private static void Draw(Mesh mesh, Vector2 half)
    {
        mesh.Positions.AddRange([new(-half.X, -half.Y, 0), new(-half.X, half.Y, 0), new(half.X, half.Y, 0), new(half.X, -half.Y, 0)]);
        mesh.Uv.AddRange([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        mesh.Colors.AddRange([uint.MaxValue, uint.MaxValue, uint.MaxValue, uint.MaxValue]);
        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
    }
}
