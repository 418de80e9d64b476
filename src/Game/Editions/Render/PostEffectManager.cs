using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Bloom on the main camera while effects request it. The smaller the blurred copies of the image, the wider the bloom.</summary>
public sealed class PostEffectManager : ImageEffect
{
    /// <summary>Maximum number of times the image is halved.</summary>
    public const int maxIteration = 10;

    private static PostEffectManager? _instance;

    private readonly Material _bloom = new("Hidden/KyBloom");
    private readonly RenderTexture[] _smaller = new RenderTexture[maxIteration];
    private double _end;

    /// <summary>The instance on the scene's camera; null while there is no scene.</summary>
    public static PostEffectManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                _instance = UIGlobal.MainCamera?.Host.GetOrAddComponent<PostEffectManager>();
            return _instance;
        }
    }

    public PostEffectSettings mPreset { get; } = new();

    /// <summary>Whether an effect requests bloom. It is only shown if the quality settings allow it.</summary>
    public bool EnableBloom
    {
        get => field && mPreset.enableBloom;
        set
        {
            field = value;
            Enabled = EnableBloom && QdQualityManager.PostEffectEnabled;
        }
    }

    /// <summary>Starts bloom for a duration, replacing the previous request.</summary>
    public void InvokeBloom(float diffusion, float threshold, float exposure, float innerFade, float time)
    {
        _end = GameTime.Time + time;
        mPreset.diffusion = diffusion;
        mPreset.threshold = threshold;
        mPreset.exposure = exposure;
        mPreset.innerFade = innerFade;
        EnableBloom = mPreset.enableBloom = true;
    }

    /// <summary>Returns how often the image is halved, and the blur radius for enlarging the copies again.</summary>
    internal static (int Steps, float Reach) StepsFor(int width, int height, float diffusion)
    {
        var levels = MathF.Log2(Math.Max(width / 2, height / 2)) + Math.Min(diffusion, 10) - 10;
        return (Math.Clamp((int)MathF.Floor(levels), 1, maxIteration), levels + 1 - MathF.Floor(levels));
    }

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        var (steps, reach) = StepsFor(source.Width, source.Height, mPreset.diffusion);
        _bloom.SetFloat("_SampleScale", reach);
        // The shader expects the threshold in linear colour space.
        _bloom.SetVector("_BloomParams", new Vector4(MathF.Pow(mPreset.threshold, 2.2f), mPreset.exposure, mPreset.innerFade, 0));
        var last = source;
        for (var i = 0; i < steps; i++)
        {
            var next = _smaller[i] = RenderTexture.GetTemporary(Math.Max(1, source.Width >> i + 1), Math.Max(1, source.Height >> i + 1));
            Rendering.Blit(last, next, _bloom, i == 0 ? 0 : 1);
            last = next;
        }
        for (var i = steps - 2; i >= 0; i--)
        {
            var sum = RenderTexture.GetTemporary(_smaller[i].Width, _smaller[i].Height);
            _bloom.SetTexture("_BloomTex", _smaller[i]);
            Rendering.Blit(last, sum, _bloom, 2);
            RenderTexture.ReleaseTemporary(last);
            RenderTexture.ReleaseTemporary(_smaller[i]);
            last = sum;
        }
        _bloom.SetTexture("_BloomTex", last);
        Rendering.Blit(source, destination, _bloom, 3);
        RenderTexture.ReleaseTemporary(last);
    }

    protected override void OnCreated() => EnableBloom = false;

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _end)
            EnableBloom = false;
    }

    protected override void OnDestroyed() => Destroy(_bloom);
}
