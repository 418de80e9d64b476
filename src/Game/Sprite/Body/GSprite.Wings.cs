namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What a role has on its back: wings, or a cloak.</remarks>
public partial class GSprite
{
    public WingsResLoader? WingLoader { get; private set; }

    /// <summary>Kept while they are hidden.</summary>
    public WingsLoadData? WingsData { get; private set; }

    /// <summary>Another player's wings, as long as not too many are shown.</summary>
    public void ShowWings()
    {
        if (WingsData == null || WingVisiblity || GScene.VisibleOtherWings >= QdQualityManager.MaxVisibleWings)
            return;
        if (!Visiblity || HidesEffects || !BodyObject.Exists())
            return;
        GiveBack(ref Wings);
        WingVisiblity = true;
        GScene.VisibleOtherWings++;
        WingLoader = new WingsResLoader(WingsData, OnWingsLoadCompleted);
    }

    public void HideWings()
    {
        if (!SharesSplendour)
            return;
        WingLoader?.Stop();
        GiveBack(ref Wings);
        LoseWings();
    }

    public void OnWingsLoadCompleted(WingsLoadData data, SceneObject? wings)
    {
        if (wings == null)
        {
            // Until then they keep their place.
            var failed = WingLoader;
            AskLater(() =>
            {
                if (WingLoader != failed)
                    return;
                LoseWings();
                if (SharesSplendour) ShowWings();
                else WingLoader = new WingsResLoader(data, OnWingsLoadCompleted);
            });
            return;
        }
        GiveBack(ref Wings);
        if (!BodyObject.Exists() || EngineUtils.FindGameObjectByName(data.parent, data.hangPointName) is not { } back || SharesSplendour && HidesEffects)
        {
            ManagedObject.RemoveObject(wings);
            LoseWings();
            return;
        }
        Wings = wings;
        Hang(wings, back, asMade: true);
        if (wings.GetComponent<ManagedObject>() is { } pooled)
        {
            pooled.IsClearColor = true;
            if (SpriteType != GSpriteTypes.Leader) pooled.fxCtl?.DisableWingsEffect();
        }
        StatusEffects.Dress();
        WingAnimController = wings.GetOrAddComponent<RoleWingAnimationController>();
        WingAnimController.Init(this);
        // He may be on his way when they come.
        var runs = Action is GActions.Walk or GActions.Run;
        WingAnimController.PlayAnimation(runs ? "Run" : "Stand", Action);
        if (OnHorse) WingAnimController.PlayAnim(runs ? roleRideRunActionName : roleRideStandActionName, Action);
        IsFlying = false;
    }

    private void WearWings(RoleLoaderData data)
    {
        GoodsData? goods;
        string place;
        if (IsShowcase) (goods, place) = (Global.GetTopLevelWingsHuGoodsData(Occupation), "wing");
        else Global.ParseWingsGoodsDataInfo(data.wingData, out goods, out place, Occupation);
        WingsData = data.wingData == null && goods == null ? null
            : new WingsLoadData { data = goods, hangPointName = place, parent = BodyObject, WingResName = data.wingData?.WingResouce };
        if (SharesSplendour) ShowWings();
        else if (WingsData != null) WingLoader = new WingsResLoader(WingsData, OnWingsLoadCompleted);
    }

    /// <summary>Others have only so much splendour together.</summary>
    private bool SharesSplendour => SpriteType is GSpriteTypes.Other or GSpriteTypes.Hero && !BelongsToLeader;

    /// <summary>A beginner is shown the best there is.</summary>
    private bool IsShowcase => SpriteType == GSpriteTypes.Leader && Global.CanGiveFakeEquips && Global.Data.roleData is { IsFlashPlayer: > 0 };

    private void TakeOffWings()
    {
        GiveBack(ref Wings);
        WingsData = null;
        WingAnimController = null;
        LoseWings();
    }

    private void LoseWings()
    {
        if (WingVisiblity) GScene.VisibleOtherWings--;
        WingVisiblity = false;
    }
}
