using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Bloom: bright areas glow. The glow is computed at a quarter of the image size.</summary>
public class FxBloom : ImageEffect
{
    /// <summary>Which pair of shader passes is used for the blur.</summary>
    public enum BlurType { Standard, Sgx }

    public float threshold = 0.25f;
    public float intensity = 0.75f;
    public float blurSize = 1;
    public int blurIterations = 1;
    public BlurType blurType;

    private const int BloomPass = 6;

    private readonly Material _blur = new("Hidden/FastBloom");

    /// <summary>Merges bloom, glow and background blur into the image. It has one shader pass per combination.</summary>
    protected Material Merge { get; } = new("Hidden/DepthOfField");

    /// <summary>Replaces the blur shader. The new one must have the same passes.</summary>
    internal Shader? Shader { set => _blur.Shader = value; }

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        var bloom = RenderBloom(source);
        Merge.SetTexture("_BloomTex", bloom);
        Rendering.Blit(source, destination, Merge, BloomPass);
        RenderTexture.ReleaseTemporary(bloom);
    }

    /// <summary>Returns the blurred bright areas. The caller has to release the texture.</summary>
    protected RenderTexture RenderBloom(RenderTexture source)
    {
        var bloom = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        var half = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        SetBlurWidth(blurSize * 0.5f);
        Rendering.Blit(source, bloom, _blur, 1);
        for (var i = 0; i < blurIterations; i++)
        {
            SetBlurWidth(blurSize * 0.5f + i);
            Rendering.Blit(bloom, half, _blur, blurType == BlurType.Sgx ? 4 : 2);
            Rendering.Blit(half, bloom, _blur, blurType == BlurType.Sgx ? 5 : 3);
        }
        RenderTexture.ReleaseTemporary(half);
        return bloom;
    }

    protected override void OnDestroyed()
    {
        Destroy(_blur);
        Destroy(Merge);
    }

    private void SetBlurWidth(float width) => _blur.SetVector("_Parameter", new Vector4(width, 0, threshold, intensity));
}
