namespace Dawnmere.Game;

/// <summary>Fades scenery between opaque and invisible. Opaque objects use their own materials, others use copies.</summary>
internal sealed class SceneryFader
{
    private const string Opaque = "_Color", Tint = "_TintColor", Cutoff = "_Cutoff";

    // After all opaque objects, which may be behind.
    private const int Queue = 3100;

    private readonly List<(Renderer Renderer, Material?[] Own, Material?[] Copies)> _materialSets = [];
    private readonly List<FxInvisibleBuilding.FadingMaterial> _fading = [];

    public SceneryFader(IEnumerable<SceneObject> things)
    {
        foreach (var renderer in things.SelectMany(static sceneObject => sceneObject.GetComponentsInChildren<Renderer>()))
            _materialSets.Add((renderer, [.. renderer.SharedMaterials], [.. renderer.SharedMaterials.Select(Copy)]));
    }

    public float Alpha { get; private set; } = 1;

    public float Target { get; set; } = 1;

    /// <summary>Advances the fade by one frame. A full fade takes one second.</summary>
    public void Step()
    {
        if (Alpha == Target)
            return;
        if (Alpha == 1)
            SetMaterials(static set => set.Copies);
        var wasGone = Alpha == 0;
        Alpha += Math.Clamp(Target - Alpha, -GameTime.Delta, GameTime.Delta);
        foreach (var fading in _fading)
        {
            var color = fading.isParticle ? Tint : Opaque;
            fading.material.SetColor(color, fading.material.GetColor(color).WithAlpha(fading.originAlpha * Alpha));
            // Leaves keep their shape while they fade.
            if (fading.isAlphaCut)
                fading.material.SetFloat(Cutoff, fading.originCut * Alpha);
        }
        if (wasGone != (Alpha == 0))
            Show(wasGone);
        if (Alpha == 1)
            SetMaterials(static set => set.Own);
    }

    /// <summary>Restores the original materials.</summary>
    public void RestoreMaterials()
    {
        if (Alpha == 0)
            Show(true);
        if (Alpha < 1)
            SetMaterials(static set => set.Own);
        foreach (var fading in _fading)
            EngineObject.Destroy(fading.material);
    }

    /// <summary>Copies a material so that it can fade. Materials that are neither scenery nor particles stay as they are.</summary>
    private Material? Copy(Material? own)
    {
        var name = own.OrNull()?.Shader?.Name;
        if (name is not ("Artist/Mobile Specular Standard" or "Artist/Scene/Tree" or "Artist/Tint Particle"))
            return own;
        var copy = new Material(own!);
        var isParticle = name == "Artist/Tint Particle";
        if (!isParticle)
        {
            copy.SetBlend(Blend.Alpha);
            copy.SetFloat("_ZWrite", 0);
            copy.RenderQueue = Queue;
        }
        var cut = copy.GetFloat(Cutoff);
        _fading.Add(new FxInvisibleBuilding.FadingMaterial
        {
            material = copy,
            originAlpha = copy.GetColor(isParticle ? Tint : Opaque).A,
            isParticle = isParticle,
            isAlphaCut = cut > 0,
            originCut = cut,
        });
        return copy;
    }

    private void Show(bool on)
    {
        foreach (var (renderer, _, _) in _materialSets)
            if (renderer.Exists())
                renderer.Enabled = on;
    }

    private void SetMaterials(Func<(Renderer Renderer, Material?[] Own, Material?[] Copies), Material?[]> choose)
    {
        foreach (var set in _materialSets)
            if (set.Renderer.Exists())
                set.Renderer.SharedMaterials = [.. choose(set)];
    }
}
