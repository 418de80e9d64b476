namespace Dawnmere.Game;

// Effects that add bloom to the whole image while they play.
public sealed partial class FxPlayController
{
    public PostEffectSettings? bloomSetting;

    partial void AskForBloom()
    {
        if (bloomSetting is { enableBloom: true } bloom)
            PostEffectManager.Instance?.InvokeBloom(bloom.diffusion, bloom.threshold, bloom.exposure, bloom.innerFade, duration);
    }
}
