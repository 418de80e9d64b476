using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The models of all kinds of beings: roots, bodies, and what they hold.</remarks>
public partial class GSprite
{
    private const string HandBone = "youshou", WeaponGroup = "Equip";

    private readonly List<(string Bundle, OnInstantiateLoadComplete Loaded)> _loading = [];

    /// <summary>The kinds of goods that a role wears and shows.</summary>
    public List<int> Wears = [];

    /// <summary>Puts a role's root on the map.</summary>
    public void LoadRoleRoot() => LoadRoot();

    /// <summary>Puts a monster's root on the map.</summary>
    public void LoadMonsterRoot()
    {
        LoadRoot();
        LoadMonsterBody();
    }

    /// <summary>Puts a villager on the map.</summary>
    public void ComposeNPC()
    {
        LoadRoot();
        Load(QdResourceManager.GetBundleID("NPC", ConfigNPCs.GetNPC3DResNameByID(ExtensionID)), OnBodyLoaded);
    }

    /// <summary>Dresses a role anew: the old body goes at once.</summary>
    public void LoadRoleRes() => Load(QdResourceManager.GetBundleID(WeaponGroup, Worn(static item => item.Categoriy == 1) ?? (RoleSex == 0 ? "man" : "woman")), OnBodyLoaded);

    public void LoadMonsterBody() => Load(QdResourceManager.GetBundleID("Monster", ConfigMonsters.GetMonster3DResNameByID(ExtensionID)), OnBodyLoaded);

    [Pending]
    public void LoadPetRoot()
    {
    }

    [Pending]
    public void LoadPetRes()
    {
    }

    /// <summary>Mounts the role, if it has a mount in use.</summary>
    [Pending]
    public void LoadHorseResource(bool playAdmin, bool force)
    {
    }

    // Tools for work: rod, hoe and pick.
    [Pending]
    public void ShowFishingPole()
    {
    }

    [Pending]
    public void HideFishingPole()
    {
    }

    [Pending]
    public void ShowChuTouPole()
    {
    }

    [Pending]
    public void HideChuTouPole()
    {
    }

    [Pending]
    public void ShowHYDPole()
    {
    }

    [Pending]
    public void HideHYDPole()
    {
    }

    /// <summary>The glow of another player's weapons, as long as not too many are shown.</summary>
    [Pending]
    public void ShowOtherRoleWeaponEffect()
    {
    }

    [Pending]
    public void HideOtherRoleWeaponEffect()
    {
    }

    [Pending]
    public void ShowWings()
    {
    }

    [Pending]
    public void HideWings()
    {
    }

    [Pending]
    public void DestroyShouHuChong()
    {
    }

    /// <summary>Shows or hides the pet that hovers at its shoulder.</summary>
    [Pending]
    private void ShowShouHuChong(bool visible)
    {
    }

    /// <summary>Stops whatever still loads, and gives back wings, weapons, tools and their places among those of other players.
    /// The body stays.</summary>
    private void ReleaseOutfit()
    {
        foreach (var (bundle, loaded) in _loading) QdResourceManager.Instance.RemoveLoader(bundle, loaded);
        _loading.Clear();
        foreach (var thing in WeaponList ?? []) ManagedObject.RemoveObject(thing);
        WeaponList = null;
    }

    private void LoadRoot()
    {
        mRoleRoot = GetRoleRoot();
        mRoleRoot.rootObj.Name = Name;
        mRoleRoot.rootObj.Tag = SpriteType == GSpriteTypes.Leader ? "Leader" : "Untagged";
        (mRoleRoot.typeManager.OwnerObject, mRoleRoot.collider.Enabled) = (this, true);
        SetThe3DGameObjectValue(mRoleRoot.rootObj);
        (CurrTrans!.LocalPosition, CurrTrans.Rotation) = (GetGroundPos(cx / 100f, cy / 100f, SkyHeight), Rotation);
    }

    /// <summary>The model of the first thing of a kind that it wears, in the form made for its sex.</summary>
    private string? Worn(Func<GoodVO, bool> isWanted) => Wears.Select(ConfigGoods.GetGoodsXmlNodeByID)
        .FirstOrDefault(item => item is { ResName.Length: > 0 } && isWanted(item))?.ResName.Split('|') is { } forms ? forms[Math.Min(RoleSex, forms.Length - 1)] : null;

    private void Load(string bundle, Action<ManagedObject> take)
    {
        OnInstantiateLoadComplete loaded = null!;
        loaded = (_, instance) =>
        {
            _loading.RemoveAll(one => one.Loaded == loaded);
            if (instance.OrNull()?.GetComponent<ManagedObject>() is not { } thing)
                return;
            if (mDestroyed) thing.Release();
            else take(thing);
        };
        _loading.Add((bundle, loaded));
        QdResourceManager.Instance.GameObjectInstantiate(bundle, loaded);
    }

    private void OnBodyLoaded(ManagedObject body)
    {
        ReleaseOutfit();
        mManagedBody.OrNull()?.Release();
        (mManagedBody, BodyObject) = (body, body.Host);
        body.ManualEnable();
        body.Transform.SetParent(CurrTrans, keepWorld: false);
        var scale = (float)(SpriteType == GSpriteTypes.Monster ? ConfigMonsters.GetMonster3DResScaleByID(ExtensionID)
            : SpriteType == GSpriteTypes.NPC ? ConfigNPCs.GetNPC3DResScaleByID(ExtensionID) : 1);
        body.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, body.InitScale * scale);
        EngineUtils.ReplaceLayerInChildren(body.Host, The3DGameObject!.Layer);
        AnimatorComponent = body.Host.GetComponentInChildren<Animator>();
        if (IsRole && AnimatorComponent != null) AnimatorComponent.Controller = Resources.Load<AnimatorController>($"Skeleton/Anim/{RoleSex}/0/Controller");
        Load3DResOK = true;
        if (IsRole)
        {
            AnimationMgr = body.Host.GetOrAddComponent<AnimationManager>();
            body.AnimaManager = AnimationMgr;
            RefreshAnimationMgr();
        }
        else if (SpriteType == GSpriteTypes.NPC)
            (NpcStateMgr = new NpcStateController(this)).SetState(NPCAnimState.Stand);
        ChangeAction(Action);
        if (IsRole && Worn(static item => item.Categoriy is >= 11 and <= 21 and not (int)ItemCategories.WuQi_Dun) is { } weapon)
            Load(QdResourceManager.GetBundleID(WeaponGroup, weapon), Hold);
    }

    private void Hold(ManagedObject weapon)
    {
        if (BodyObject.OrNull()?.Transform.Find(HandBone) is not { } hand)
        {
            weapon.Release();
            return;
        }
        weapon.ManualEnable();
        weapon.Transform.SetParent(hand, keepWorld: false);
        weapon.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        EngineUtils.ReplaceLayerInChildren(weapon.Host, The3DGameObject!.Layer);
        (WeaponList ??= []).Add(weapon.Host);
    }

    [Pending]
    public PlayerCamera? GetPlayerCameraCS() => null;

    private bool IsRole => SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other;
}
