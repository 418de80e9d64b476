using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Ground to walk on. The names of the sounds of steps on it begin with <see cref="StepSound"/>.</summary>
public sealed class WalkSurface : Behaviour
{
    public string StepSound = "grass";

    /// <summary>Returns the sound of steps at a place, in m; empty if there is none.</summary>
    public static string StepSoundAt(float x, float z) =>
        Physics.Raycast(new Ray(new Vector3(x, 100, z), -Vector3.UnitY), 100, Layers.GroundMask, out var hit)
            ? hit.Object.GetComponent<WalkSurface>()?.StepSound ?? "" : "";
}
