namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Wings, or a cloak.</remarks>
public partial class GSprite
{
    public WingsResLoader? WingLoader { get; private set; }

    /// <summary>Kept while the wings are hidden.</summary>
    public WingsLoadData? WingsData { get; private set; }

    /// <summary>Shows the wings of another player, if not too many are visible.</summary>
    public void ShowWings()
    {
        if (WingsData == null || WingVisiblity || GScene.VisibleOtherWings >= QdQualityManager.MaxVisibleWings)
            return;
        if (!Visiblity || HidesEffects || !BodyObject.Exists())
            return;
        ReturnToPool(ref Wings);
        WingVisiblity = true;
        GScene.VisibleOtherWings++;
        WingLoader = new WingsResLoader(WingsData, OnWingsLoadCompleted);
    }

    public void HideWings()
    {
        if (!HasEffectLimit)
            return;
        WingLoader?.Stop();
        ReturnToPool(ref Wings);
        ReleaseWingSlot();
    }

    public void OnWingsLoadCompleted(WingsLoadData data, SceneObject? wings)
    {
        if (wings == null)
        {
            // Until the next attempt, these wings count as visible, although they could not be loaded.
            var failed = WingLoader;
            RetryLater(() =>
            {
                if (WingLoader != failed)
                    return;
                ReleaseWingSlot();
                if (HasEffectLimit) ShowWings();
                else WingLoader = new WingsResLoader(data, OnWingsLoadCompleted);
            });
            return;
        }
        ReturnToPool(ref Wings);
        if (!BodyObject.Exists() || EngineUtils.FindGameObjectByName(data.parent, data.hangPointName) is not { } back
            || HasEffectLimit && HidesEffects)
        {
            ManagedObject.RemoveObject(wings);
            ReleaseWingSlot();
            return;
        }
        Wings = wings;
        AttachPart(wings, back, keepsTransform: true);
        if (wings.GetComponent<ManagedObject>() is { } pooled)
        {
            pooled.IsClearColor = true;
            if (SpriteType != GSpriteTypes.Leader) pooled.fxCtl?.DisableWingsEffect();
        }
        StatusEffects.ShowAll();
        WingAnimController = wings.GetOrAddComponent<RoleWingAnimationController>();
        WingAnimController.Init(this);
        // The character may be running already.
        var runs = Action is GActions.Walk or GActions.Run;
        WingAnimController.PlayAnimation(runs ? "Run" : "Stand", Action);
        if (OnHorse) WingAnimController.PlayAnim(runs ? roleRideRunActionName : roleRideStandActionName, Action);
        IsFlying = false;
    }

    private void LoadWings(RoleLoaderData data)
    {
        GoodsData? goods;
        string place;
        if (IsShowcase)
        {
            goods = Global.GetTopLevelWingsHuGoodsData(Occupation);
            place = "wing";
        }
        else Global.ParseWingsGoodsDataInfo(data.wingData, out goods, out place, Occupation);
        WingsData = data.wingData == null && goods == null ? null
            : new WingsLoadData { data = goods, hangPointName = place, parent = BodyObject, WingResName = data.wingData?.WingResouce };
        if (HasEffectLimit) ShowWings();
        else if (WingsData != null) WingLoader = new WingsResLoader(WingsData, OnWingsLoadCompleted);
    }

    /// <summary>Whether wings and weapon effects of this sprite are limited, because it belongs to another player.</summary>
    private bool HasEffectLimit => SpriteType is GSpriteTypes.Other or GSpriteTypes.Hero && !BelongsToLeader;

    /// <summary>Whether the leader shows the best equipment, because the player only previews the game.</summary>
    private bool IsShowcase => SpriteType == GSpriteTypes.Leader && Global.CanGiveFakeEquips
        && Global.Data.roleData is { IsFlashPlayer: > 0 };

    private void RemoveWings()
    {
        ReturnToPool(ref Wings);
        WingsData = null;
        WingAnimController = null;
        ReleaseWingSlot();
    }

    private void ReleaseWingSlot()
    {
        if (WingVisiblity) GScene.VisibleOtherWings--;
        WingVisiblity = false;
    }
}
