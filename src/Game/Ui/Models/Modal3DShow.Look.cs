namespace Dawnmere.Game;

// A model in a panel has materials of its own: they are drawn right after the panel's widgets, and fade in.
public partial class Modal3DShow
{
    private const string Gold = "Artist/GoldCharacter_2D";
    private const string GoldMark = "_G_";
    private const string Particle = "Tint Particle";
    private const int FirstQueue = 3000;

    // How a material is faded: by its tint, or by its colour; one that is solid is mixed with what lies behind it meanwhile.
    private const int Tinted = 0;
    private const int Solid = 1;
    private const int Mixed = 2;

    /// <summary>Parts of a second in which a new model becomes visible.</summary>
    private const float FadeSpeed = 1.2f;

    /// <summary>What fades in, and the alpha that it gets back.</summary>
    public readonly record struct FadingMaterial(Material mat, int matType, float targetAlpha);

    [NotSerialized] public readonly List<FadingMaterial> fadingMaterials = [];

    /// <summary>The panel after whose widgets it is drawn; the one above it, if its template names none.</summary>
    public UIPanel? mPanel;

    /// <summary>For templates, which may ask for it: the model follows its panel in any case.</summary>
    public bool Fxrendercalculate;

    /// <summary>The display's own copies, and what each thing had before.</summary>
    [NotSerialized] public readonly List<Material> allMaterialInstances = [];
    [NotSerialized] public readonly Dictionary<Renderer, List<Material?>> originMatDict = [];

    /// <summary>How much of a new model is seen, to 1.</summary>
    private float _fadingAlpha = 1;

    private readonly List<Shader?> _shaders = []; // of the copies
    private int _queue = -1;

    protected override void OnUpdate()
    {
        if (_fadingAlpha >= 1)
            return;
        _fadingAlpha = Math.Min(1, _fadingAlpha + GameTime.RealDelta * FadeSpeed);
        foreach (var fading in fadingMaterials)
            SetAlpha(fading, fading.targetAlpha * _fadingAlpha);
        if (_fadingAlpha >= 1)
            EndFading();
    }

    /// <summary>Panels get their place in the picture's order anew in every frame.</summary>
    protected override void OnLateUpdate()
    {
        OnPanelDrawcallUpdate();
        if (originMatDict.Count > 0 && mPanel.Exists()) Global.UICamera.OrNull()?.BodiesAt = GameTime.Frame;
    }

    private void Dress(SceneObject thing)
    {
        foreach (var renderer in thing.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!originMatDict.TryAdd(renderer, renderer.SharedMaterials))
                continue;
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(Copy)];
            // Nothing in a panel throws its shadow into the world.
            renderer.CastsShadows = false;
            if (_fadingAlpha < 1 && renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(Fade);
        }
        EngineUtils.ReplaceLayerInChildren(thing, Host.Layer);
        _queue = -1;
        OnPanelDrawcallUpdate();
    }

    private Material? Copy(Material? source)
    {
        if (!source.Exists())
            return null;
        var copy = new Material(source);
        if (is2DRoleModal && source.Name.Contains(GoldMark, StringComparison.Ordinal))
            copy.Shader = Shader.Find(Gold) ?? copy.Shader;
        allMaterialInstances.Add(copy);
        _shaders.Add(copy.Shader);
        return copy;
    }

    /// <summary>Gives everything its own materials back.</summary>
    private void Undress()
    {
        foreach (var (renderer, materials) in originMatDict)
            if (renderer.Exists())
                renderer.SharedMaterials = materials;
        originMatDict.Clear();
        allMaterialInstances.ForEach(DestroyNow);
        allMaterialInstances.Clear();
        _shaders.Clear();
    }

    /// <summary>The place in the picture's order right after the last widget of a panel.</summary>
    internal static int QueueAfter(UIPanel? panel) =>
        1 + (panel?.drawCalls is [.., var last] ? Math.Max(FirstQueue, last.renderQueue) : FirstQueue);

    /// <summary>Right after the last widget of the panel; particles a step later. All end where the panel ends.</summary>
    public void OnPanelDrawcallUpdate()
    {
        if (allMaterialInstances.Count == 0)
            return;
        mPanel = mPanel.OrNull() ?? GetComponentInParent<UIPanel>();
        for (var i = 0; i < _shaders.Count; i++)
            mPanel?.Clip(allMaterialInstances[i], _shaders[i]);
        if (QueueAfter(mPanel) is var queue && queue == _queue)
            return;
        _queue = queue;
        foreach (var material in allMaterialInstances)
            material.RenderQueue = queue + (IsParticle(material) ? 1 + (int)material.GetFloat("_QueueOffset") : 0);
    }

    private void BeginFading()
    {
        if (!IsActiveAndEnabled)
            return;
        _fadingAlpha = 0;
        foreach (var renderer in originMatDict.Keys)
            if (renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(Fade);
    }

    private void Fade(Material? material)
    {
        if (material == null)
            return;
        var type = IsParticle(material) ? Tinted : material.GetFloat("_DstBlend") == 0 ? Solid : Mixed;
        var fading = new FadingMaterial(material, type, material.GetColor(ColorOf(type)).A);
        if (fading.targetAlpha <= 0.0001f)
            return;
        if (type == Solid)
            material.SetBlend(Blend.Alpha);
        fadingMaterials.Add(fading);
        SetAlpha(fading, fading.targetAlpha * _fadingAlpha);
    }

    private void EndFading()
    {
        _fadingAlpha = 1;
        foreach (var fading in fadingMaterials)
        {
            SetAlpha(fading, fading.targetAlpha);
            if (fading.matType == Solid)
                fading.mat.SetBlend(Blend.Opaque);
        }
        fadingMaterials.Clear();
    }

    private static bool IsParticle(Material material) => material.Shader?.Name.Contains(Particle, StringComparison.Ordinal) == true;

    private static string ColorOf(int type) => type == Tinted ? "_TintColor" : "_Color";

    private static void SetAlpha(FadingMaterial fading, float alpha) =>
        fading.mat.SetColor(ColorOf(fading.matType), fading.mat.GetColor(ColorOf(fading.matType)).WithAlpha(alpha));
}
