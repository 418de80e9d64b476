using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <remarks>What the rules ask of the map.</remarks>
public partial class GScene
{
    /// <summary>Begins the automatic fight, against one kind of monster or with -1 against all.</summary>
    [Pending]
    public void StartAutoFight(int targetMonsterID, bool isForce)
    {
    }

    /// <summary>Ends the automatic fight and tells the server why.</summary>
    [Pending]
    public void CancelAutoFight(int endType, bool stand)
    {
    }

    /// <summary>Hangs an effect on a being; the callback gets it once it is there.</summary>
    [Pending]
    public void AddRoleDeco(GSprite sprite, int code, bool isDestroy, Vector3 offset, Action<SceneObject>? callback)
    {
    }
}
