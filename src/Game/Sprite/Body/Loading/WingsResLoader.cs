namespace Dawnmere.Game;

public delegate void OnWingsLoadComplete(WingsLoadData data, SceneObject? wings);

/// <summary>Wings, or a cloak in their place.</summary>
public sealed class WingsLoadData
{
    public SceneObject? parent;
    public GoodsData? data;
    public string? WingResName; // model to use without an item
    public string hangPointName = "";
    public float scale = 1;
    public Modal3DShow? mModal3DShow;
    public string UIAnimClipName = "UIStand";
    public UIModelType UIModelType;
}

/// <summary>Loads wings. Without a model the callback is never called.</summary>
public sealed class WingsResLoader : PartLoader
{
    private readonly WingsLoadData _data;
    private readonly OnWingsLoadComplete? _onComplete;

    public WingsResLoader(WingsLoadData data, OnWingsLoadComplete? onComplete)
    {
        _data = data;
        _onComplete = onComplete;
        var model = data.data == null ? data.WingResName : Global.GetGoods3DResNameByID(data.data.GoodsID);
        if (!string.IsNullOrEmpty(model)) Load("Equip", model, data.UIModelType);
    }

    protected override void Finish(SceneObject? wings)
    {
        if (wings?.GetComponent<ClipPlayer>() is { } clips && clips["Stand"] is { } stand)
        {
            stand.Wrap = ClipWrapMode.Loop;
            clips.CrossFade(stand.Name, 0);
        }
        _onComplete?.Invoke(_data, wings);
    }
}
