using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Loads the terrain of large maps piece by piece around the leader.</summary>
[Pending]
public partial class ZoneLoader : VoZadaRezavidiv
{
    /// <summary>Maps with one whole terrain.</summary>
    public static bool DisableSliceTerrain { get; set; } = true;

    public static ZoneLoader singleton { get; set; } = null!;

    /// <summary>Whether the piece below a point is there to stand on.</summary>
    public bool CanMoveByGravity(float x, float z) => false;

    /// <summary>The point on the terrain above or below; zero where there is none.</summary>
    public Vector3 GetTerrainHeight(Vector3 point) => Vector3.Zero;
}
