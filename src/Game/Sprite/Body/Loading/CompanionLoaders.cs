namespace Dawnmere.Game;

// Loaders for pets. Each pet is a single model.

public delegate void OnShouHuChongLoadComplete(ShouHuChongLoadData data, SceneObject? pet);

/// <summary>The guardian pet of a character.</summary>
public sealed class ShouHuChongLoadData
{
    public SceneObject? parent;
    public GoodsData? data;
    public float scale = 1;
    public bool HideGameEffect;
}

public sealed class ShouHuChongResLoader(ShouHuChongLoadData data, OnShouHuChongLoadComplete? onComplete)
    : PartLoader("Equip", Global.GetGoods3DResNameByID(data.data?.GoodsID ?? 0))
{
    protected override void Finish(SceneObject? pet) => onComplete?.Invoke(data, pet);
}

/// <summary>A pet that walks on the map, possibly in an outfit.</summary>
public sealed class PetResLoadData
{
    public int PetCode { get; set; }
    public int Scale { get; set; }
    public int PetFashionCode { get; set; }
}

public sealed class PetResLoader(PetResLoadData data, Action<PetResLoadData, SceneObject?>? onComplete)
    : PartLoader("Pet", data.PetFashionCode >= 1 ? Global.GetGoods3DResNameByID(data.PetFashionCode)
    : ConfigCWZongBiao.Instance.GetCWZongBiaoVODataById(data.PetCode)?.MoXing)
{
    protected override void Finish(SceneObject? pet) => onComplete?.Invoke(data, pet);
}
