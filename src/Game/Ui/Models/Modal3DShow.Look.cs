namespace Dawnmere.Game;

// Gives a model in a panel its own copies of all materials, so that it can be drawn between widgets and fade in.
public partial class Modal3DShow
{
    private const string GoldShader = "Artist/GoldCharacter_2D";
    private const string GoldMaterialMark = "_G_";
    private const string ParticleShader = "Tint Particle";
    private const int MinRenderQueue = 3000;

    // Material types. Particles fade by their tint, others by their colour. An opaque material needs alpha blending while it fades.
    private const int ParticleType = 0;
    private const int OpaqueType = 1;
    private const int TransparentType = 2;

    /// <summary>Fade-in speed of a new model: opacity per second.</summary>
    private const float FadeSpeed = 1.2f;

    /// <summary>A material that fades in, with its final alpha.</summary>
    public readonly record struct FadingMaterial(Material mat, int matType, float targetAlpha);

    [NotSerialized] public readonly List<FadingMaterial> fadingMaterials = [];

    /// <summary>The model is drawn after the widgets of this panel. If the template names none, the nearest parent panel is used.</summary>
    public UIPanel? mPanel;

    /// <summary>Has no effect: the model always follows its panel. Templates may set it.</summary>
    public bool Fxrendercalculate;

    /// <summary>The copied materials, and the original materials of each renderer.</summary>
    [NotSerialized] public readonly List<Material> allMaterialInstances = [];
    [NotSerialized] public readonly Dictionary<Renderer, List<Material?>> originMatDict = [];

    /// <summary>Opacity of a new model, from 0 to 1.</summary>
    private float _opacity = 1;

    private readonly List<Shader?> _shaders = []; // of the copied materials
    private int _renderQueue = -1;

    protected override void OnUpdate()
    {
        if (_opacity >= 1)
            return;
        _opacity = Math.Min(1, _opacity + GameTime.RealDelta * FadeSpeed);
        foreach (var fadingMaterial in fadingMaterials)
            SetAlpha(fadingMaterial, fadingMaterial.targetAlpha * _opacity);
        if (_opacity >= 1)
            EndFading();
    }

    // Panels may change their drawing order in every frame.
    protected override void OnLateUpdate()
    {
        OnPanelDrawcallUpdate();
        if (originMatDict.Count > 0 && mPanel.Exists()) Global.UICamera.OrNull()?.ModelsDrawnInFrame = GameTime.Frame;
    }

    private void CopyMaterials(SceneObject sceneObject)
    {
        foreach (var renderer in sceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!originMatDict.TryAdd(renderer, renderer.SharedMaterials))
                continue;
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(CopyMaterial)];
            // A model in a panel must not throw a shadow into the game world.
            renderer.CastsShadows = false;
            if (_opacity < 1 && renderer is not ParticleRenderer)
                renderer.SharedMaterials.ForEach(AddFading);
        }
        EngineUtils.ReplaceLayerInChildren(sceneObject, Host.Layer);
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

    /// <summary>Gives all renderers their original materials again.</summary>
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

    /// <summary>Returns the render queue right after the last widget of a panel.</summary>
    internal static int GetQueueAfter(UIPanel? panel) =>
        1 + (panel?.drawCalls is [.., var last] ? Math.Max(MinRenderQueue, last.renderQueue) : MinRenderQueue);

    /// <summary>Draws the model right after the last widget of its panel, and particles after the model. Both are clipped to the
    /// panel.</summary>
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
        var fadingMaterial = new FadingMaterial(material, type, material.GetColor(GetColorProperty(type)).A);
        if (fadingMaterial.targetAlpha <= 0.0001f)
            return;
        if (type == OpaqueType)
            material.SetBlend(Blend.Alpha);
        fadingMaterials.Add(fadingMaterial);
        SetAlpha(fadingMaterial, fadingMaterial.targetAlpha * _opacity);
    }

    private void EndFading()
    {
        _opacity = 1;
        foreach (var fadingMaterial in fadingMaterials)
        {
            SetAlpha(fadingMaterial, fadingMaterial.targetAlpha);
            if (fadingMaterial.matType == OpaqueType)
                fadingMaterial.mat.SetBlend(Blend.Opaque);
        }
        fadingMaterials.Clear();
    }

    private static bool IsParticle(Material material) => material.Shader?.Name.Contains(ParticleShader, StringComparison.Ordinal) == true;

    private static string GetColorProperty(int type) => type == ParticleType ? "_TintColor" : "_Color";

    private static void SetAlpha(FadingMaterial fadingMaterial, float alpha) =>
        fadingMaterial.mat.SetColor(GetColorProperty(fadingMaterial.matType),
            fadingMaterial.mat.GetColor(GetColorProperty(fadingMaterial.matType)).WithAlpha(alpha));
}
