using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The grass in one cell of a map.</summary>
public sealed class PlantGrid(int x, int y)
{
    private const int Row = 1000;

    public int x = x, y = y;
    public List<PlantQuad> plants = [];

    public int HashCode => x * Row + y;
}

/// <summary>An upright quad with a grass texture.</summary>
public sealed class PlantQuad
{
    /// <summary>Position on the ground, and size.</summary>
    public Vector2 pos2D, size;

    /// <summary>In degrees.</summary>
    public float yRotation;

    /// <summary>Phase and amplitude of the swaying.</summary>
    public float swingOffset, moveScale;

    /// <summary>Index of its sprite in the grass texture.</summary>
    public int atlasIndex;
}

/// <summary>Marks a map that has such grass.</summary>
public sealed class PlantManager : Behaviour;

/// <summary>For tools that paint vertex colours.</summary>
public static class Tovu_VTXPainter_Utils
{
    public static Mesh? GetMesh(SceneObject sceneObject) => sceneObject.GetComponent<MeshRenderer>()?.Mesh;

    public static Color VtxLerpColor(Color first, Color second, float falloff) =>
        new(first.R * second.R * falloff, first.G * second.G * falloff, first.B * second.B * falloff, first.A * second.A * falloff);

    /// <summary>Returns the brush strength at a distance from its centre: 1 in the centre, 0 at the edge.</summary>
    public static float LinerFalloff(float distance, float brushSize) => brushSize > 0 ? Math.Clamp(1 - distance / brushSize, 0, 1) : 0;
}
