using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Attaches a copy of a template to the scene's camera, such as rain on the lens or a flash.</summary>
public sealed class FxCameraEffectLoader : Behaviour
{
    public SceneObject? prefab;

    /// <summary>Position relative to the camera.</summary>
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
