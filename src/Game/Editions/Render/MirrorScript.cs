namespace Dawnmere.Game;

/// <summary>A mirror.</summary>
public sealed class MirrorScript : MirrorSurface
{
    /// <summary>By default the scene's camera.</summary>
    [NotSerialized] public Camera? mainCamera;

    /// <summary>
    /// The camera found is stored and only searched for again once it no longer exists; an assigned
    /// camera takes precedence.
    /// </summary>
    protected override Camera? ViewCamera => mainCamera = mainCamera.OrNull() ?? Camera.Main ?? Global.MainCamera;

    protected override string ShaderName => "MobileMirrorStandard";
}
