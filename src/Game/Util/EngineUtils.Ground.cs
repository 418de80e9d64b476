using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Height of the ground in m.
public static partial class EngineUtils
{
    private const float RayStartHeight = 100;

    /// <summary>Returns the ground at (x, z). Without ground, y is used.</summary>
    public static Vector3 GetGroundPosition2(float x, float z, float y) =>
        new(x, Physics.GroundHeight(x, z, out var height) ? height : y, z);

    /// <summary>Returns the ground at (x, z) on these layers. Without ground, y is used.</summary>
    public static Vector3 GetGroundPosition3(float x, float z, float y, int layerMask) =>
        Physics.Linecast(new Vector3(x, RayStartHeight, z), new Vector3(x, 0, z), layerMask, out var hit)
            ? hit.Point : new Vector3(x, y, z);
}
