using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Effects for the landscape behind the login screen: bloom, glow of selected objects, and depth of field.</summary>
public sealed class LoginEffect : FxBloom
{
    public bool enableOutline = true;

    /// <summary>Glowing objects, and objects that cover the glow.</summary>
    public List<Renderer> render = [], blockers = [];
    public Color glowColor = Color.White;
    public float glowIntensity = 4;
    public Vector2 glowCenter;
    public float glowSize = 60;
    public int glowIteration = 2;

    public bool enableDOF = true;
    public bool visualize;
    public float focusDist = 2;
    public float aperture = 0.8f;

    private const int MaxFocusHeight = 720;

    private GlowMask? _glow;

    protected override void OnStarted() => Enabled &= QdQualityManager.GPULevel != KyDeviceLevel.Low;

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        FxDepthOfField.SetFocus(Merge, GetComponent<Camera>()!, focusDist, aperture);
        if (visualize)
        {
            Rendering.Blit(source, destination, Merge, FxDepthOfField.VisualizePass);
            return;
        }
        var withFocus = enableDOF && QdQualityManager.GPULevel != KyDeviceLevel.Low;
        var withGlow = enableOutline && QdQualityManager.GPULevel == KyDeviceLevel.High;
        RenderTexture? focus = null, blur = null, glow = null;
        if (withFocus)
        {
            var fraction = Math.Min(1, (float)MaxFocusHeight / source.Height);
            var width = (int)(source.Width * fraction);
            var height = (int)(source.Height * fraction);
            (focus, blur) = (RenderTexture.GetTemporary(width, height), RenderTexture.GetTemporary(width, height));
            Rendering.Blit(source, focus, Merge, FxDepthOfField.FocusPass);
            Rendering.Blit(focus, blur, Merge, FxDepthOfField.BlurPass);
            Merge.SetTexture("_FocusTexture", focus);
            Merge.SetTexture("_BlurTexture", blur);
        }
        var bloom = RenderBloom(source);
        Merge.SetTexture("_BloomTex", bloom);
        if (withGlow)
        {
            glow = (_glow ??= new GlowMask(render, blockers)).Render(source.Width / 4, source.Height / 4, glowSize, glowCenter,
                glowIteration);
            Merge.Color = glowColor;
            Merge.SetFloat("_GlowIntensity", glowIntensity);
            Merge.SetTexture("_GlowTex", glow);
        }
        Rendering.Blit(source, destination, Merge, withFocus ? withGlow ? 3 : 4 : withGlow ? 5 : 6);
        foreach (var used in (ReadOnlySpan<RenderTexture?>)[focus, blur, bloom, glow])
            RenderTexture.ReleaseTemporary(used);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _glow?.Destroy();
    }
}
