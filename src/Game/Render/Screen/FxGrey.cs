namespace Dawnmere.Game;

/// <summary>The world of somebody who has fallen has no colours.</summary>
public sealed class FxGrey : ImageEffect
{
    private readonly Material _material = new("Hidden/Grey");

    /// <summary>How much of the colours is gone, up to 1.</summary>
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
