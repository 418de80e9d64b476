using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Hangs a copy of something before the scene's camera: rain on the lens, a flash.</summary>
public sealed class FxCameraEffectLoader : Behaviour
{
    public SceneObject? prefab;

    /// <summary>Seen from the camera.</summary>
    public Vector3 relativePostition;

    public Vector3 worldEuler;

    protected override void OnStarted()
    {
        if (SpawnManager.Instantiate(prefab) is not { } copy)
            return;
        copy.Transform.EulerAngles = worldEuler;
        copy.Transform.SetParent(UIGlobal.MainCamera?.Transform);
        copy.Transform.LocalPosition = relativePostition;
    }
}
