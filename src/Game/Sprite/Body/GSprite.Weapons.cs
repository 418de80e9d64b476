using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What a role has in its hands, or on its back in towns.</remarks>
public partial class GSprite
{
    /// <summary>The weapon of one who has become its bearer is larger than others.</summary>
    private static readonly Vector3 DivineWeaponScale = new(1.6f);

    public WeaponResLoader? WeaponLoader { get; private set; }

    /// <summary>In towns weapons go to the back, where the body has a place for them.</summary>
    public void ChangeWeaponsPosition(bool inSafeRegion)
    {
        IsInSafeRegion = inSafeRegion;
        for (var i = 0; i < (WeaponList?.Count ?? 0); i++)
            if (WeaponList![i] is { } weapon && weapon.Exists() && FindWeaponPlace(i) is { } place && weapon.Transform.Parent != place.Transform)
            {
                var size = weapon.Transform.LocalScale;
                Hang(weapon, place, asMade: true);
                weapon.Transform.LocalScale = size;
            }
    }

    /// <summary>The glow of another player's weapons, as long as not too many are shown.</summary>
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
            Hang(weapon, place, asMade: true, scaled: true);
            if (CurrentTraState == TransformationState.ShenQiTra)
            {
                weapon.Transform.LocalScale = DivineWeaponScale;
                if (weapon.GetComponentInChildren<FxPlayController>(includeInactive: true) is { } glow) glow.Enabled = IsLeader;
            }
            else if (RoleSex == 1 && ConfigGoods.GetGoodsXmlNodeByID(data.dataList![i].GoodsID) is { ScaleRate: > 0 } row) weapon.Transform.LocalScale = new Vector3(row.ScaleRate);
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

    /// <summary>Others' weapons shine, but do not glitter.</summary>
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

    /// <summary>Where a weapon hangs now; bodies without places on their back keep it in the hand.</summary>
    private SceneObject? FindWeaponPlace(int weapon) =>
        (IsInSafeRegion && SafeEmptyNamesList?.ElementAtOrDefault(weapon) is { } back ? EngineUtils.FindGameObjectByName(BodyObject, back) : null)
        ?? (NotSafeEmptyNamesList?.ElementAtOrDefault(weapon) is { } hand && BodyObject.Exists() ? EngineUtils.FindGameObjectByName(BodyObject, hand) : null);

    private void RemoveWeapons()
    {
        foreach (var effect in WeaponEffectList) effect.OrNull()?.Release();
        WeaponEffectList.Clear();
        ReleaseWeaponGlow();
        foreach (var weapon in WeaponList ?? []) ManagedObject.RemoveObject(weapon);
        WeaponList = null;
    }
}
