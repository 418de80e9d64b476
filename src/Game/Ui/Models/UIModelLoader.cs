namespace Dawnmere.Game;

public delegate void OnLoadUIModelComplete(UIModelLoaderData data, SceneObject? model);

/// <summary>A request to load any model for a panel, by its bundle.</summary>
public class UIModelLoaderData
{
    public string bundleID = "", name = "";
    public SceneObject? parent;
    public float scale = 1;

    /// <summary>Whether the model keeps its own transform instead of being centred.</summary>
    public bool useOldTransform;

    // For the caller. The loader ignores these fields.
    public bool useSoftClipShader, Move;

    public DPSelectedItemEventHandler? Back; // called with the model when it is shown
    public UIScenePivot ScenePivot;
}

/// <summary>A request to load the model of a wing item.</summary>
public class UIWingLoaderData : UIModelLoaderData
{
    public GoodsData? wingData;
    public float particleScale;
}

/// <summary>Loads one model and loops its "Stand" clip, if it has one.</summary>
public sealed class UIModelLoader
{
    private readonly UIModelLoaderData _data;
    private readonly OnLoadUIModelComplete? _onLoadComplete;

    public UIModelLoader(UIModelLoaderData data, OnLoadUIModelComplete? onComplete)
    {
        _data = data;
        _onLoadComplete = onComplete;
        QdResourceManager.Instance.GameObjectInstantiate(data.bundleID, OnLoadComplete);
    }

    public void Stop() => QdResourceManager.Instance.RemoveLoader(_data.bundleID, OnLoadComplete);

    private void OnLoadComplete(string bundleID, SceneObject? model)
    {
        if (model.OrNull()?.GetComponent<ClipPlayer>() is { } clips && clips["Stand"] is { } stand)
        {
            stand.Wrap = ClipWrapMode.Loop;
            clips.CrossFade(stand.Name, 0.3f);
        }
        _onLoadComplete?.Invoke(_data, model.OrNull());
    }
}
