namespace Dawnmere.Engine;

/// <summary>Works on a camera's finished image. Effects on one camera run in component order while they are enabled.</summary>
public abstract class ImageEffect : Behaviour
{
    /// <summary>Must hand the image on into the destination, at least with <see cref="Rendering.Blit"/>.</summary>
    public abstract void Apply(RenderTexture source, RenderTexture destination);
}
