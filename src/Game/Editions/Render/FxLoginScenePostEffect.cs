using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Image effect that draws a slowly moving light behind selected scenery objects.</summary>
public sealed class FxLoginScenePostEffect : ImageEffect
{
    public Color glowColor = Color.White;
    public Vector2 glowCenter;
    public float glowSize = 60;
    public int glowIteration = 2;
    public List<Renderer> glowers = [], blockers = [];

    /// <summary>Replace the default shaders.</summary>
    public Shader? outlineShader, blurShader, depthOnlyShader;

    private GlowMask? _glow;

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        var (sin, cos) = MathF.SinCos((float)(GameTime.Time % MathF.Tau));
        _glow ??= new GlowMask(glowers, blockers, outlineShader, blurShader, depthOnlyShader);
        var glow = _glow.Render(source.Width, source.Height, glowSize, glowCenter + new Vector2(sin * 0.1f, cos * 0.05f), glowIteration);
        _glow.BlurMaterial.SetTexture("_GlowTex", glow);
        _glow.BlurMaterial.Color = glowColor;
        Rendering.Blit(source, destination, _glow.BlurMaterial, 2);
        RenderTexture.ReleaseTemporary(glow);
    }

    protected override void OnDestroyed() => _glow?.Destroy();
}
