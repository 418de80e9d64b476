namespace Dawnmere.Game;

/// <summary>Settings of the bloom that an effect requests from the main camera.</summary>
[SerializableRecord]
public sealed class PostEffectSettings
{
    public bool enableBloom;
    public float diffusion = 7f;
    public float threshold = 0.9f;
    public float exposure = 1.8f;
    public float innerFade = 0.4f;
}
