using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// How high the ground lies, in metres.
public static partial class EngineUtils
{
    private const float Sky = 100;

    /// <summary>The ground at (x, z), or the given height where there is none.</summary>
    public static Vector3 GetGroundPosition2(float x, float z, float y) =>
        new(x, Physics.GroundHeight(x, z, out var height) ? height : y, z);

    /// <summary>The same on chosen layers, and never below the terrain. Where that is still being loaded the given height holds.</summary>
    public static Vector3 GetGroundPosition3(float x, float z, float y, int layerMask)
    {
        var target = new Vector3(x, 0, z);
        if (!ZoneLoader.DisableSliceTerrain)
        {
            if (!ZoneLoader.singleton.CanMoveByGravity(x, z))
                return new Vector3(x, y, z);
            target = ZoneLoader.singleton.GetTerrainHeight(new Vector3(x, y, z));
        }
        if (Physics.Linecast(new Vector3(x, Sky, z), target, layerMask, out var hit))
            return new Vector3(hit.Point.X, Math.Max(target.Y, hit.Point.Y), hit.Point.Z);
        return target.Y != 0 ? target : new Vector3(x, y, z);
    }
}
