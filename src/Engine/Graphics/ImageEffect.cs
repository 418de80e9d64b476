namespace Dawnmere.Engine;

/// <summary>Post-processing of a camera's image. Enabled effects run in the order of the components.</summary>
public abstract class ImageEffect : Behaviour
{
    /// <summary>Must draw into `destination`, at least by <see cref="Rendering.Blit"/>.</summary>
    public abstract void Apply(RenderTexture source, RenderTexture destination);
}
