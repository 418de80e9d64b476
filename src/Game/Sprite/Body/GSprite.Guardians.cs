using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The companion that follows a role by itself: some walk, some hover at its shoulder.</remarks>
public partial class GSprite
{
    /// <summary>In metres above its owner's feet.</summary>
    private const float HoveringHeight = 2;

    public ShouHuChongResLoader? PetLoader { get; private set; }
    public ShouHuChongController? shouHuChongController { get; private set; }

    public void DestroyShouHuChong()
    {
        var pet = shouHuChongController.OrNull()?.GameObjectInstance;
        ShouHuChongController.Remove(pet);
        ManagedObject.RemoveObject(pet);
        shouHuChongController = null;
    }

    public void OnShouHuChongLoadCompleted(ShouHuChongLoadData data, SceneObject? pet)
    {
        var last = shouHuChongController.OrNull()?.GameObjectInstance.OrNull();
        var hovered = last?.GetComponent<PetFollow>() is { offsetY: > 0 };
        var place = last == null ? null
            : ((Vector3, Quaternion)?)(last.Transform.LocalPosition, last.Transform.LocalRotation);
        DestroyShouHuChong();
        if (pet == null)
        {
            if (PetLoader is { } failed) AskLater(() =>
            {
                if (PetLoader == failed) PetLoader = new ShouHuChongResLoader(data, OnShouHuChongLoadCompleted);
            });
            return;
        }
        // It may come late. It leaves who has died, and comes back when he lives again.
        if (_isTold || CurrTrans is not { } owner)
        {
            ManagedObject.RemoveObject(pet);
            return;
        }
        pet.Transform.SetParent(owner.Parent, keepWorld: false);
        EngineUtils.ReplaceLayerInChildren(pet, owner.Host.Layer);
        pet.GetComponent<UIModelDestroyEffect>()?.DestroyEffect();
        var hovers = Global.GetCategoriyByGoodsID(data.data!.GoodsID) == (int)ItemCategories.ShouHuChong;
        shouHuChongController = ShouHuChongController.AddTo(pet);
        shouHuChongController.InitController(pet, owner);
        EngineUtils.LoadChildRes("yingzi", "Decoration/yingzi", pet, new Vector3(0, hovers ? -1.95f : 0.05f, 0), CacheType.CacheAutoRelease, 1, -1, null, isSetLocalPos: true);
        ShowGuardian();
        if (pet.GetComponent<PetFollow>() is not { } follow)
            return;
        (follow.offsetY, follow.PetItemEvent) = (hovers ? HoveringHeight : 0, shouHuChongController.HandlePetItemEvent);
        PlaceGuardian();
        // Below one that hovered its owner stands. It begins behind his shoulder, where a walk leaves it: beside him it covers his face, or his name covers it.
        (pet.Transform.LocalPosition, pet.Transform.LocalRotation) = (hovered == hovers ? place : null)
            ?? (owner.LocalPosition + Vector3.Transform(hovers ? new Vector3(-0.5f, HoveringHeight, -0.8f)
                : new Vector3(-0.7f, 0, -0.7f), owner.LocalRotation), owner.LocalRotation);
        follow.Land();
    }

    /// <summary>Whoever walks stays beside its owner: behind him nobody would see it when he comes towards the player. Of a mount it keeps to the hind
    /// legs: elsewhere it would stand in it.</summary>
    private void PlaceGuardian()
    {
        if (shouHuChongController.OrNull()?.GameObjectInstance.OrNull()?.GetComponent<PetFollow>() is not { } follow)
            return;
        (follow.offsetX, follow.offsetZ, follow.stopRange) = follow.offsetY > 0 ? (0, -0.5f, 1) : mHorseObject.Exists() ? (-1.2f, -0.9f, 0.3f) : (-0.2f, -0.9f, 0.3f);
        follow.TurnsAlong = follow.offsetY > 0 || mHorseObject.Exists();
        follow.ActionRange = follow.stopRange;
    }

    /// <summary>Whoever changes his clothes keeps it beside him until it comes anew, and then it stands where it stood.</summary>
    private void WearGuardian(RoleLoaderData data)
    {
        GoodsData? pet;
        if (IsShowcase) pet = Global.GetTopLevelShouHuGoodsData(Occupation);
        else
        {
            Global.ParseShouHuChongGoodsDataInfo(SpriteType == GSpriteTypes.Leader ? Global.Data.equipPet : data.goodsDataList, out pet, out _);
            if (pet == null && SpriteType == GSpriteTypes.Leader) Global.ParseShouHuChongGoodsDataInfo(data.goodsDataList, out pet, out _);
        }
        if (pet == null) DestroyShouHuChong();
        else PetLoader = new ShouHuChongResLoader(new ShouHuChongLoadData { data = pet, parent = BodyObject, HideGameEffect = data.hideEffect }, OnShouHuChongLoadCompleted);
    }

    /// <summary>It is seen with its owner, unless the player wants to see no companions of others.</summary>
    internal void ShowGuardian() =>
        EngineUtils.SetActive(shouHuChongController.OrNull()?.GameObjectInstance, !IsHidden && (SpriteType != GSpriteTypes.Other || BelongsToLeader || GScene.CanShowOthersPet()));
}
