using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The guardian pet that follows a character. Some guardian pets walk, others hover at the character's shoulder.</remarks>
public partial class GSprite
{
    /// <summary>In m above the feet of the owner.</summary>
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
            if (PetLoader is { } failed) RetryLater(() =>
            {
                if (PetLoader == failed) PetLoader = new ShouHuChongResLoader(data, OnShouHuChongLoadCompleted);
            });
            return;
        }
        // The pet leaves a dead owner, and returns when he is revived.
        if (_isDeathNotified || CurrTrans is not { } owner)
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
        EngineUtils.LoadChildRes("yingzi", "Decoration/yingzi", pet, new Vector3(0, hovers ? -1.95f : 0.05f, 0),
            CacheType.CacheAutoRelease, 1, -1, null, isSetLocalPos: true);
        UpdateGuardianVisibility();
        if (pet.GetComponent<PetFollow>() is not { } follow)
            return;
        follow.offsetY = hovers ? HoveringHeight : 0;
        follow.PetItemEvent = shouHuChongController.HandlePetItemEvent;
        PlaceGuardian();
        // A pet appears where the previous one was, or behind the shoulder of its owner, where it stays while he walks. At his side it
        // would hide his face, or be hidden by his name.
        (pet.Transform.LocalPosition, pet.Transform.LocalRotation) = (hovered == hovers ? place : null)
            ?? (owner.LocalPosition + Vector3.Transform(hovers ? new Vector3(-0.5f, HoveringHeight, -0.8f)
                : new Vector3(-0.7f, 0, -0.7f), owner.LocalRotation), owner.LocalRotation);
        follow.PutOnGround();
    }

    /// <summary>Sets the pet's place. A walking pet stays at its owner's side, because it would be hidden behind him. Next to a mount it
    /// stays at the hind legs, otherwise it would stand inside the mount.</summary>
    private void PlaceGuardian()
    {
        if (shouHuChongController.OrNull()?.GameObjectInstance.OrNull()?.GetComponent<PetFollow>() is not { } follow)
            return;
        (follow.offsetX, follow.offsetZ, follow.stopRange) = follow.offsetY > 0 ? (0, -0.5f, 1)
            : mHorseObject.Exists() ? (-1.2f, -0.9f, 0.3f) : (-0.2f, -0.9f, 0.3f);
        follow.TurnsWithOwner = follow.offsetY > 0 || mHorseObject.Exists();
        follow.ActionRange = follow.stopRange;
    }

    /// <summary>Loads the guardian pet of a character. The previous one stays until then, and the new one takes its place.</summary>
    private void LoadGuardian(RoleLoaderData data)
    {
        GoodsData? pet;
        if (IsShowcase) pet = Global.GetTopLevelShouHuGoodsData(Occupation);
        else
        {
            Global.ParseShouHuChongGoodsDataInfo(SpriteType == GSpriteTypes.Leader
                ? Global.Data.equipPet : data.goodsDataList, out pet, out _);
            if (pet == null && SpriteType == GSpriteTypes.Leader) Global.ParseShouHuChongGoodsDataInfo(data.goodsDataList, out pet, out _);
        }
        if (pet == null) DestroyShouHuChong();
        else PetLoader = new ShouHuChongResLoader(new ShouHuChongLoadData
        {
            data = pet,
            parent = BodyObject,
            HideGameEffect = data.hideEffect
        }, OnShouHuChongLoadCompleted);
    }

    /// <summary>Shows the guardian pet together with its owner, unless the settings hide the pets of other players.</summary>
    internal void UpdateGuardianVisibility() =>
        EngineUtils.SetActive(shouHuChongController.OrNull()?.GameObjectInstance, !IsHidden
            && (SpriteType != GSpriteTypes.Other || BelongsToLeader || GScene.CanShowOthersPet()));
}
