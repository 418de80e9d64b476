using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The grass of one cell of a land.</summary>
public sealed class PlantGrid(int x, int y)
{
    private const int Row = 1000;

    public int x = x, y = y;
    public List<PlantQuad> plants = [];

    public int HashCode => x * Row + y;
}

/// <summary>One upright picture of grass.</summary>
public sealed class PlantQuad
{
    /// <summary>Its place on the ground, and how large it is.</summary>
    public Vector2 pos2D, size;

    /// <summary>Degrees.</summary>
    public float yRotation;

    /// <summary>When it sways, and how far.</summary>
    public float swingOffset, moveScale;

    /// <summary>Which picture of the grass it shows.</summary>
    public int atlasIndex;
}

/// <summary>Marks a land with such grass.</summary>
public sealed class PlantManager : Behaviour;

/// <summary>For tools that paint the corners of a mesh.</summary>
public static class Tovu_VTXPainter_Utils
{
    public static Mesh? GetMesh(SceneObject thing) => thing.GetComponent<MeshRenderer>()?.Mesh;

    public static Color VtxLerpColor(Color first, Color second, float falloff) =>
        new(first.R * second.R * falloff, first.G * second.G * falloff, first.B * second.B * falloff, first.A * second.A * falloff);

    /// <summary>How strong the brush is so far from its middle: all of it there, nothing at its edge.</summary>
    public static float LinerFalloff(float distance, float brushSize) => brushSize > 0 ? Math.Clamp(1 - distance / brushSize, 0, 1) : 0;
}
