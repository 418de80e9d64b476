namespace Dawnmere.Game;

/// <summary>A looking-glass.</summary>
public sealed class MirrorScript : MirrorSurface
{
    /// <summary>Without one the scene's.</summary>
    [NotSerialized] public Camera? mainCamera;

    protected override Camera? ViewCamera => mainCamera = mainCamera.OrNull() ?? Camera.Main ?? Global.MainCamera;

    protected override string ShaderName => "MobileMirrorStandard";
}
