using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets bright things shine over their edges, at a quarter of the picture's size.</summary>
public class FxBloom : ImageEffect
{
    /// <summary>Which pair of passes blurs.</summary>
    public enum BlurType { Standard, Sgx }

    public float threshold = 0.25f;
    public float intensity = 0.75f;
    public float blurSize = 1;
    public int blurIterations = 1;
    public BlurType blurType;

    private const int BloomPass = 6;

    private readonly Material _blur = new("Hidden/FastBloom");

    /// <summary>Lays shine, glow and a soft background over the image, in passes for each mixture.</summary>
    protected Material Merge { get; } = new("Hidden/DepthOfField");

    /// <summary>Another one with the same passes.</summary>
    internal Shader? Shader { set => _blur.Shader = value; }

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        var shine = RenderBloom(source);
        Merge.SetTexture("_BloomTex", shine);
        Rendering.Blit(source, destination, Merge, BloomPass);
        RenderTexture.ReleaseTemporary(shine);
    }

    /// <summary>The blurred bright parts; the caller releases them.</summary>
    protected RenderTexture RenderBloom(RenderTexture source)
    {
        var shine = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        var half = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        SetBlurWidth(blurSize * 0.5f);
        Rendering.Blit(source, shine, _blur, 1);
        for (var i = 0; i < blurIterations; i++)
        {
            SetBlurWidth(blurSize * 0.5f + i);
            Rendering.Blit(shine, half, _blur, blurType == BlurType.Sgx ? 4 : 2);
            Rendering.Blit(half, shine, _blur, blurType == BlurType.Sgx ? 5 : 3);
        }
        RenderTexture.ReleaseTemporary(half);
        return shine;
    }

    protected override void OnDestroyed()
    {
        Destroy(_blur);
        Destroy(Merge);
    }

    private void SetBlurWidth(float width) => _blur.SetVector("_Parameter", new Vector4(width, 0, threshold, intensity));
}
