namespace Dawnmere.Game;

public delegate void OnLoadUIModelComplete(UIModelLoaderData data, SceneObject? model);

/// <summary>Any model for a panel, by its bundle.</summary>
public class UIModelLoaderData
{
    public string bundleID = "", name = "";
    public SceneObject? parent;
    public float scale = 1;

    /// <summary>It stays as it was made, and is not put to the middle.</summary>
    public bool useOldTransform;

    // For whoever hears of it.
    public bool useSoftClipShader, Move;

    public DPSelectedItemEventHandler? Back; // gets the model when it stands there
    public UIScenePivot ScenePivot;
}

/// <summary>Wings that are goods.</summary>
public class UIWingLoaderData : UIModelLoaderData
{
    public GoodsData? wingData;
    public float particleScale;
}

/// <summary>Brings one model, which stands if it can.</summary>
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
