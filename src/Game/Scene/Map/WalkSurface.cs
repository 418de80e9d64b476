using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Something to walk on, and how steps sound there: its sounds begin with that word.</summary>
public sealed class WalkSurface : Behaviour
{
    public string Steps = "grass";

    /// <summary>The sound of steps at a place of the land, in metres.</summary>
    public static string StepsAt(float x, float z) =>
        Physics.Raycast(new Ray(new Vector3(x, 100, z), -Vector3.UnitY), 100, Layers.GroundMask, out var hit) ? hit.Object.GetComponent<WalkSurface>()?.Steps ?? "" : "";
}
