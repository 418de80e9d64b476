namespace Dawnmere.Game;

/// <summary>Shows models inside a scroll view: draws them after its widgets and clips them at its edges.</summary>
public sealed class UIModel3DShow : Behaviour
{
    /// <summary>The scroll view's panel. Null leaves the models unchanged.</summary>
    public UIPanel? mPanel;
    public List<SceneObject> targetList = [];

    /// <summary>Copies of the models' materials.</summary>
    [NotSerialized] public List<Material> Materials = [];

    private readonly List<Shader?> _shaders = [];

    protected override void OnStarted()
    {
        if (!mPanel.Exists())
            return;
        foreach (var renderer in targetList.Where(static model => model.Exists())
            .SelectMany(static model => model.GetComponentsInChildren<Renderer>(includeInactive: true)))
            Materials.AddRange(renderer.Materials.OfType<Material>());
        _shaders.AddRange(Materials.Select(static material => material.Shader));
    }

    protected override void OnEnabled()
    {
        if (mPanel.Exists())
            mPanel.onDrawcallUpdated += UpdateClipping;
    }

    protected override void OnDisabled()
    {
        if (mPanel is { } panel)
            panel.onDrawcallUpdated -= UpdateClipping;
    }

    private void UpdateClipping()
    {
        for (var i = 0; i < _shaders.Count; i++)
        {
            mPanel!.Clip(Materials[i], _shaders[i]);
            Materials[i].RenderQueue = Modal3DShow.GetQueueAfter(mPanel);
        }
    }
}
