using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <remarks>What the rules ask of the map.</remarks>
public partial class GScene
{
    /// <summary>Hangs an effect on a being; the callback gets it once it is there.</summary>
    [Pending]
    public void AddRoleDeco(GSprite sprite, int code, bool isDestroy, Vector3 offset, Action<SceneObject>? callback)
    {
    }
}
