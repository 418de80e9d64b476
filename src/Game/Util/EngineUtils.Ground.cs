using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// How high the ground lies, in metres.
public static partial class EngineUtils
{
    private const float RayStartHeight = 100;

    /// <summary>The ground at (x, z), or the given height where there is none.</summary>
    public static Vector3 GetGroundPosition2(float x, float z, float y) =>
        new(x, Physics.GroundHeight(x, z, out var height) ? height : y, z);

    /// <summary>The same on chosen layers.</summary>
    public static Vector3 GetGroundPosition3(float x, float z, float y, int layerMask) =>
        Physics.Linecast(new Vector3(x, RayStartHeight, z), new Vector3(x, 0, z), layerMask, out var hit) ? hit.Point : new Vector3(x, y, z);
}
