namespace Dawnmere.Game;

/// <summary>One pass over the picture that comes and goes, with "_Strength" for how much of it shows. At 0 it costs nothing.</summary>
public abstract class FadingEffect(string shader) : ImageEffect
{
    private readonly Material _material = new(shader);

    /// <summary>Up to 1.</summary>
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
