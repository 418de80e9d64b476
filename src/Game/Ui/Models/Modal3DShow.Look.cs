namespace Dawnmere.Game;

// A model in a panel has materials of its own: they are drawn right after the panel's widgets, and fade in.
public partial class Modal3DShow
{
    private const string GoldShader = "Artist/GoldCharacter_2D";
    private const string GoldMaterialMark = "_G_";
    private const string ParticleShader = "Tint Particle";
    private const int MinRenderQueue = 3000;

    // How a material is faded: by its tint, or by its colour; one that is solid is mixed with what lies behind it meanwhile.
    private const int ParticleType = 0;
    private const int OpaqueType = 1;
    private const int TransparentType = 2;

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
    private float _opacity = 1;

    private readonly List<Shader?> _shaders = []; // of the copies
    private int _renderQueue = -1;

    protected override void OnUpdate()
    {
        if (_opacity >= 1)
            return;
        _opacity = Math.Min(1, _opacity + GameTime.RealDelta * FadeSpeed);
        foreach (var fading in fadingMaterials)
            SetAlpha(fading, fading.targetAlpha * _opacity);
        if (_opacity >= 1)
            EndFading();
    }

    /// <summary>Panels get their place in the picture's order anew in every frame.</summary>
    protected override void OnLateUpdate()
    {
        OnPanelDrawcallUpdate();
        if (originMatDict.Count > 0 && mPanel.Exists()) Global.UICamera.OrNull()?.ModelsDrawnInFrame = GameTime.Frame;
    }

    private void CopyMaterials(SceneObject thing)
    {
        foreach (var renderer in thing.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!originMatDict.TryAdd(renderer, renderer.SharedMaterials))
                continue;
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(CopyMaterial)];
            // Nothing in a panel throws its shadow into the world.
            renderer.CastsShadows = false;
            if (_opacity < 1 && renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(AddFading);
        }
        EngineUtils.ReplaceLayerInChildren(thing, Host.Layer);
        _renderQueue = -1;
        OnPanelDrawcallUpdate();
    }

    private Material? CopyMaterial(Material? source)
    {
        if (!source.Exists())
            return null;
        var copy = new Material(source);
        if (is2DRoleModal && source.Name.Contains(GoldMaterialMark, StringComparison.Ordinal))
            copy.Shader = Shader.Find(GoldShader) ?? copy.Shader;
        allMaterialInstances.Add(copy);
        _shaders.Add(copy.Shader);
        return copy;
    }

    /// <summary>Gives everything its own materials back.</summary>
    private void RestoreMaterials()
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
    internal static int GetQueueAfter(UIPanel? panel) =>
        1 + (panel?.drawCalls is [.., var last] ? Math.Max(MinRenderQueue, last.renderQueue) : MinRenderQueue);

    /// <summary>Right after the last widget of the panel; particles a step later. All end where the panel ends.</summary>
    public void OnPanelDrawcallUpdate()
    {
        if (allMaterialInstances.Count == 0)
            return;
        mPanel = mPanel.OrNull() ?? GetComponentInParent<UIPanel>();
        for (var i = 0; i < _shaders.Count; i++)
            mPanel?.Clip(allMaterialInstances[i], _shaders[i]);
        if (GetQueueAfter(mPanel) is var queue && queue == _renderQueue)
            return;
        _renderQueue = queue;
        foreach (var material in allMaterialInstances)
            material.RenderQueue = queue + (IsParticle(material) ? 1 + (int)material.GetFloat("_QueueOffset") : 0);
    }

    private void BeginFading()
    {
        if (!IsActiveAndEnabled)
            return;
        _opacity = 0;
        foreach (var renderer in originMatDict.Keys)
            if (renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(AddFading);
    }

    private void AddFading(Material? material)
    {
        if (material == null)
            return;
        var type = IsParticle(material) ? ParticleType : material.GetFloat("_DstBlend") == 0 ? OpaqueType : TransparentType;
        var fading = new FadingMaterial(material, type, material.GetColor(GetColorProperty(type)).A);
        if (fading.targetAlpha <= 0.0001f)
            return;
        if (type == OpaqueType)
            material.SetBlend(Blend.Alpha);
        fadingMaterials.Add(fading);
        SetAlpha(fading, fading.targetAlpha * _opacity);
    }

    private void EndFading()
    {
        _opacity = 1;
        foreach (var fading in fadingMaterials)
        {
            SetAlpha(fading, fading.targetAlpha);
            if (fading.matType == OpaqueType)
                fading.mat.SetBlend(Blend.Opaque);
        }
        fadingMaterials.Clear();
    }

    private static bool IsParticle(Material material) => material.Shader?.Name.Contains(ParticleShader, StringComparison.Ordinal) == true;

    private static string GetColorProperty(int type) => type == ParticleType ? "_TintColor" : "_Color";

    private static void SetAlpha(FadingMaterial fading, float alpha) =>
        fading.mat.SetColor(GetColorProperty(fading.matType), fading.mat.GetColor(GetColorProperty(fading.matType)).WithAlpha(alpha));
}
