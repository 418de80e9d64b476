/*
 * Groups renderers by outline colour and draws their glow over the camera's image in several
 * passes. AddRenderer and RemoveRenderer only change the lists and mark the recorded draw commands
 * as outdated; the next Apply rebuilds them before it runs them. Apply disables the effect when no
 * outline is left, and AddRenderer enables it again if the quality setting permits.
 */
namespace Dawnmere.Game;

/// <summary>Image effect on the scene's camera that draws a coloured glow around objects. Objects in front of them hide the glow.</summary>
public sealed class BlurOutlineManager : ImageEffect
{
    private static BlurOutlineManager? _instance;

    private readonly Dictionary<Color, OutlineDrawcall> _outlines = [];
    private readonly DrawCommands _silhouettes = new();
    private bool _isOutdated;

    public Material OutlineMaterial { get; } = new("Hidden/BlurOutline");

    /// <summary>The instance on the scene's camera; null while there is no scene.</summary>
    public static BlurOutlineManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                _instance = Camera.Main?.Host.GetOrAddComponent<BlurOutlineManager>();
            return _instance;
        }
    }

    public void AddRenderer(Renderer renderer, Color color)
    {
        if (!_outlines.TryGetValue(color, out var outline))
            _outlines[color] = outline = new OutlineDrawcall(color);
        outline.renderers.Add(renderer);
        _isOutdated = true;
        Enabled = QdQualityManager.PostEffectEnabled;
    }

    /// <summary>
    /// An unknown colour gives null and leaves the flag as it is; the |= keeps an earlier change
    /// pending.
    /// </summary>
    public void RemoveRenderer(Renderer renderer, Color color) =>
        _isOutdated |= _outlines.GetValueOrDefault(color)?.renderers.Remove(renderer) == true;

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        if (_isOutdated)
            RebuildSilhouettes();
        if (_outlines.Count == 0)
        {
            // The image must be copied even without outlines, because the destination gets its
            // content only from here.
            Rendering.Blit(source, destination);
            Enabled = false;
            return;
        }
        var solid = RenderTexture.GetTemporary(source.Width, source.Height);
        // A quarter of each side, so 1920 x 1080 becomes 480 x 270 and the blur passes handle far
        // fewer pixels.
        var blurred = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        var half = RenderTexture.GetTemporary(source.Width / 4, source.Height / 4);
        _silhouettes.Run(solid, source);
        Rendering.Blit(solid, blurred, OutlineMaterial, 0);
        // The two passes alternate between textures, so that neither reads the one it writes. The
        // result ends in blurred, which the last pass gets as a global.
        Rendering.Blit(blurred, half, OutlineMaterial, 1);
        Rendering.Blit(half, blurred, OutlineMaterial, 2);
        Rendering.SetGlobal("g_SolidSilhouette", solid);
        Rendering.SetGlobal("g_BlurSilhouette", blurred);
        Rendering.Blit(source, destination, OutlineMaterial, 3);
        RenderTexture.ReleaseTemporary(solid);
        RenderTexture.ReleaseTemporary(blurred);
        RenderTexture.ReleaseTemporary(half);
    }

    protected override void OnCreated() => QdQualityManager.OnPostEffectSettingChanged += ApplyQualitySetting;

    protected override void OnDestroyed()
    {
        QdQualityManager.OnPostEffectSettingChanged -= ApplyQualitySetting;
        foreach (var outline in _outlines.Values)
            Destroy(outline.mat);
        Destroy(OutlineMaterial);
    }

    private void ApplyQualitySetting() => Enabled = QdQualityManager.PostEffectEnabled;

    private void RebuildSilhouettes()
    {
        _isOutdated = false;
        _silhouettes.Reset();
        _silhouettes.Clear(Color.Clear, depth: false);
        // Loops over a copy, because colours without renderers are removed on the way.
        foreach (var (color, outline) in _outlines.ToArray())
        {
            outline.renderers.RemoveAll(static renderer => !renderer.Exists());
            foreach (var renderer in outline.renderers)
                _silhouettes.Draw(renderer, 0, outline.mat);
            if (outline.renderers.Count > 0)
                continue;
            // Each colour has its own material; adding the colour again later creates a new one.
            Destroy(outline.mat);
            _outlines.Remove(color);
        }
    }
}
