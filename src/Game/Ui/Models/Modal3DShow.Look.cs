namespace Dawnmere.Game;

// A model in a panel has materials of its own: they are drawn right after the panel's widgets, and fade in.
public partial class Modal3DShow
{
    private const string Gold = "Artist/GoldCharacter_2D", GoldMark = "_G_", Particle = "Tint Particle", TintColor = "_TintColor";
    private const int FirstQueue = 3000;

    /// <summary>Parts of a second in which a new model becomes visible.</summary>
    private const float FadeSpeed = 1.2f;

    /// <summary>Whoever is faded gives back the alpha it had, and whether it was solid.</summary>
    private readonly record struct FadingMaterial(Material Material, string Color, float Alpha, bool WasSolid);

    private readonly List<FadingMaterial> _fading = [];
    private readonly List<(Material Material, Shader? Shader)> _own = [];
    private readonly Dictionary<Renderer, List<Material?>> _before = [];
    private UIPanel? _panel;
    private float _shown = 1;
    private int _queue = -1;

    protected override void OnUpdate()
    {
        if (_shown >= 1)
            return;
        _shown = Math.Min(1, _shown + GameTime.RealDelta * FadeSpeed);
        foreach (var fading in _fading)
            SetAlpha(fading.Material, fading.Color, fading.Alpha * _shown);
        if (_shown >= 1)
            EndFading();
    }

    /// <summary>Panels get their place in the picture's order anew in every frame.</summary>
    protected override void OnLateUpdate() => Follow();

    private void Dress(SceneObject thing)
    {
        foreach (var renderer in thing.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!_before.TryAdd(renderer, renderer.SharedMaterials))
                continue;
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(Copy)];
            // Nothing in a panel throws its shadow into the world.
            renderer.CastsShadows = false;
            if (_shown < 1 && renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(Fade);
        }
        EngineUtils.ReplaceLayerInChildren(thing, Host.Layer);
        _queue = -1;
        Follow();
    }

    private Material? Copy(Material? source)
    {
        if (!source.Exists())
            return null;
        var copy = new Material(source);
        if (is2DRoleModal && source.Name.Contains(GoldMark, StringComparison.Ordinal))
            copy.Shader = Shader.Find(Gold) ?? copy.Shader;
        _own.Add((copy, copy.Shader));
        return copy;
    }

    /// <summary>Gives everything its own materials back.</summary>
    private void Undress()
    {
        foreach (var (renderer, materials) in _before)
            if (renderer.Exists())
                renderer.SharedMaterials = materials;
        _before.Clear();
        _own.ForEach(static own => DestroyNow(own.Material));
        _own.Clear();
    }

    /// <summary>The place in the picture's order right after the last widget of a panel.</summary>
    internal static int QueueAfter(UIPanel? panel) => 1 + (panel?.drawCalls is [.., var last] ? Math.Max(FirstQueue, last.renderQueue) : FirstQueue);

    /// <summary>Right after the last widget of the panel; particles a step later. All end where the panel ends.</summary>
    private void Follow()
    {
        if (_own.Count == 0)
            return;
        _panel = _panel.OrNull() ?? GetComponentInParent<UIPanel>();
        foreach (var (material, shader) in _own)
            _panel?.Clip(material, shader);
        if (QueueAfter(_panel) is var queue && queue == _queue)
            return;
        _queue = queue;
        foreach (var (material, _) in _own)
            material.RenderQueue = queue + (IsParticle(material) ? 1 + (int)material.GetFloat("_QueueOffset") : 0);
    }

    private void BeginFading()
    {
        if (!IsActiveAndEnabled)
            return;
        _shown = 0;
        foreach (var renderer in _before.Keys)
            if (renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(Fade);
    }

    private void Fade(Material? material)
    {
        if (material == null)
            return;
        var color = IsParticle(material) ? TintColor : "_Color";
        var alpha = material.GetColor(color).A;
        if (alpha <= 0.0001f)
            return;
        var isSolid = !IsParticle(material) && material.GetFloat("_DstBlend") == 0;
        if (isSolid)
            material.SetBlend(Blend.Alpha);
        _fading.Add(new FadingMaterial(material, color, alpha, isSolid));
        SetAlpha(material, color, alpha * _shown);
    }

    private void EndFading()
    {
        _shown = 1;
        foreach (var fading in _fading)
        {
            SetAlpha(fading.Material, fading.Color, fading.Alpha);
            if (fading.WasSolid)
                fading.Material.SetBlend(Blend.Opaque);
        }
        _fading.Clear();
    }

    private static bool IsParticle(Material material) => material.Shader?.Name.Contains(Particle, StringComparison.Ordinal) == true;

    private static void SetAlpha(Material material, string color, float alpha) =>
        material.SetColor(color, material.GetColor(color).WithAlpha(alpha));
}
