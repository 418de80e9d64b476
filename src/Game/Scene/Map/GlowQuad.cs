using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Creates an upright mesh for the renderer of this object: flat, or bent to a ring. Its lower edge is at the position of the
/// object.</summary>
public sealed class GlowQuad : Behaviour
{
    public float Width = 4, Height = 3;

    /// <summary>Number of flat pieces. One piece is a plane; more form a ring whose circumference is the width.</summary>
    public int Sides = 1;

    protected override void OnCreated()
    {
        if (GetComponent<MeshRenderer>() is not { } renderer)
            return;
        var mesh = new Mesh { Name = "sheet" };
        for (var i = 0; i <= Sides; i++)
        {
            var part = (float)i / Sides;
            var (sin, cos) = MathF.SinCos(part * MathF.Tau);
            var bottom = Sides == 1 ? new Vector3((part - 0.5f) * Width, 0, 0) : new Vector3(cos, 0, sin) * (Width / MathF.Tau);
            mesh.Positions.AddRange([bottom, bottom + Vector3.UnitY * Height]);
            mesh.Uv.AddRange([new Vector2(part, 0), new Vector2(part, 1)]);
            mesh.Colors.AddRange([uint.MaxValue, uint.MaxValue]);
            if (i < Sides) mesh.Triangles.AddRange([i * 2, i * 2 + 1, i * 2 + 2, i * 2 + 2, i * 2 + 1, i * 2 + 3]);
        }
        mesh.RecalculateBounds();
        renderer.Mesh = mesh;
    }
}
