using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Weapons, which are in the hands or, in safe zones, on the back.</remarks>
public partial class GSprite
{
    /// <summary>Scale of the weapon while its bearer is transformed by it.</summary>
    private static readonly Vector3 DivineWeaponScale = new(1.6f);

    public WeaponResLoader? WeaponLoader { get; private set; }

    /// <summary>Puts the weapons into the hands, or onto the back in a safe zone.</summary>
    public void ChangeWeaponsPosition(bool inSafeRegion)
    {
        IsInSafeRegion = inSafeRegion;
        for (var i = 0; i < (WeaponList?.Count ?? 0); i++)
            if (WeaponList![i] is { } weapon && weapon.Exists() && FindWeaponPlace(i) is { } place
                && weapon.Transform.Parent != place.Transform)
            {
                var size = weapon.Transform.LocalScale;
                AttachPart(weapon, place, keepsTransform: true);
                weapon.Transform.LocalScale = size;
            }
    }

    /// <summary>Shows the weapon effects of another player, if not too many are visible.</summary>
    public void ShowOtherRoleWeaponEffect()
    {
        if (!Visiblity || !HasWeaponGlow || !WeaponEffVisiblity && GScene.VisibleOtherWeaponEff >= QdQualityManager.MaxVisibleWeaponEff)
            return;
        SetWeaponGlow(true);
        if (!WeaponEffVisiblity) GScene.VisibleOtherWeaponEff++;
        WeaponEffVisiblity = true;
    }

    public void HideOtherRoleWeaponEffect()
    {
        if (HasWeaponGlow) SetWeaponGlow(false);
        ReleaseWeaponGlow();
    }

    private bool HasWeaponGlow => BodyObject.Exists() && WeaponEffectList.Count > 0;

    private void LoadWeapons(RoleLoaderData data)
    {
        var weapons = new List<GoodsData>();
        NotSafeEmptyNamesList = [];
        SafeEmptyNamesList = [];
        Global.ParseWeaponGoodsDataInfo(data.goodsDataList, weapons, NotSafeEmptyNamesList, SafeEmptyNamesList, Occupation);
        UIGlobal.ProcessNoWeapon(weapons, NotSafeEmptyNamesList, SafeEmptyNamesList, Occupation);
        WeaponState = Global.CalcWeaponState(weapons);
        WeaponLoader = new WeaponResLoader(new WeaponLoadData
        {
            dataList = weapons,
            hangPointList = NotSafeEmptyNamesList,
            occupation = Occupation,
            roleSex = RoleSex,
            roleEquipData = data.RoleEquipDir,
            parent = BodyObject,
            HideGameEffect = data.hideEffect,
            EffectCallBack = OnWeaponEffectLoadCompleted,
        }, OnWeaponLoadCompleted);
    }

    public void OnWeaponLoadCompleted(WeaponLoadData data, List<SceneObject?>? weapons)
    {
        if (weapons == null)
        {
            var failed = WeaponLoader;
            RetryLater(() =>
            {
                if (WeaponLoader == failed) WeaponLoader = new WeaponResLoader(data, OnWeaponLoadCompleted);
            });
            return;
        }
        WeaponList = [];
        for (var i = 0; i < weapons.Count; i++)
        {
            if (weapons[i] is not { } weapon || FindWeaponPlace(i) is not { } place)
            {
                ManagedObject.RemoveObject(weapons[i]);
                WeaponList.Add(null);
                continue;
            }
            WeaponList.Add(weapon);
            AttachPart(weapon, place, keepsTransform: true, scaled: true);
            if (CurrentTraState == TransformationState.ShenQiTra)
            {
                weapon.Transform.LocalScale = DivineWeaponScale;
                if (weapon.GetComponentInChildren<FxPlayController>(includeInactive: true) is { } glow) glow.Enabled = IsLeader;
            }
            else if (RoleSex == 1 && ConfigGoods.GetGoodsXmlNodeByID(data.dataList![i].GoodsID) is { ScaleRate: > 0 } row)
                weapon.Transform.LocalScale = new Vector3(row.ScaleRate);
            if (weapon.GetComponent<ManagedObject>() is { } pooled) pooled.IsClearColor = true;
            if (OnHorse && HidesWeaponsOnHorse) weapon.SetActive(false);
        }
        LoadReal3DWeaponOk = true;
        StatusEffects.ShowAll();
        if (NeedsHands(Action)) IsShowAllWeapon(false);
    }

    public void OnWeaponEffectLoadCompleted(ChildResLoaderData data, SceneObject? effect)
    {
        if (effect.OrNull()?.GetComponent<ManagedObject>() is not { } glow)
        {
            if (effect.Exists()) OBDebug.LogError("WeaponEffect is not Managed!");
            return;
        }
        if (mDestroyed)
        {
            glow.Release();
            return;
        }
        WeaponEffectList.Add(glow);
        if (SpriteType != GSpriteTypes.Other || WeaponEffVisiblity)
            return;
        SetWeaponGlow(false);
        ShowOtherRoleWeaponEffect();
    }

    /// <summary>Switches the weapon effects of another player on or off. Their particles stay off.</summary>
    private void SetWeaponGlow(bool on)
    {
        foreach (var effect in WeaponEffectList)
            if (effect.OrNull()?.fxCtl is { } player)
            {
                player.Enabled = on;
                if (on) player.DisableWeaponParticle();
            }
    }

    private void ReleaseWeaponGlow()
    {
        if (WeaponEffVisiblity) GScene.VisibleOtherWeaponEff--;
        WeaponEffVisiblity = false;
    }

    /// <summary>Returns where a weapon is attached now. If the body has no place on the back, the weapon stays in the hand.</summary>
    private SceneObject? FindWeaponPlace(int weapon) =>
        (IsInSafeRegion && SafeEmptyNamesList?.ElementAtOrDefault(weapon) is { } back
            ? EngineUtils.FindGameObjectByName(BodyObject, back) : null)
        ?? (NotSafeEmptyNamesList?.ElementAtOrDefault(weapon) is { } hand && BodyObject.Exists()
        ? EngineUtils.FindGameObjectByName(BodyObject, hand) : null);

    private void RemoveWeapons()
    {
        foreach (var effect in WeaponEffectList) effect.OrNull()?.Release();
        WeaponEffectList.Clear();
        ReleaseWeaponGlow();
        foreach (var weapon in WeaponList ?? []) ManagedObject.RemoveObject(weapon);
        WeaponList = null;
    }
}
