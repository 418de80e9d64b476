namespace Dawnmere.Game;

/// <summary>A full-screen effect that can be faded in and out. At strength 0 it is disabled.</summary>
public abstract class FadingEffect(string shader) : ImageEffect
{
    private readonly Material _material = new(shader);

    /// <summary>From 0 to 1. Other values are clamped.</summary>
    public float Strength
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Enabled = field > 0;
        }
    }

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        _material.SetFloat("_Strength", Strength);
        Rendering.Blit(source, destination, _material);
    }

    protected override void OnDestroyed() => Destroy(_material);
}
