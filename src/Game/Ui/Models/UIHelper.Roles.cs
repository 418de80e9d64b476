using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Whose mount a character is shown on.</summary>
public enum HorseShowType
{
    None = 0,
    DisplayLeader = 1,
    DisplayOther = 2,
}

// Shows whole characters in panels, with equipment, wings, pets and mounts.
public static partial class UIHelper
{
    /// <summary>Loads a character and shows it between the widgets of a panel. The body appears first; equipment is attached as it is
    /// loaded.</summary>
    /// <param name="display">The player can rotate the character in it.</param>
    /// <param name="callback">Called with the body when it is shown.</param>
    /// <param name="fashions">Costumes worn over the equipment, if no other data of the character is known.</param>
    public static RoleResLoader LoadRoleRes(Modal3DShow display, int occupation, int sex, ModelType modelType, List<GoodsData>? goods,
        List<GoodsData>? pets = null, WingData? wing = null, ShieldData? shield = null, Dictionary<int, RoleEquipData>? equipment = null,
        float scale = 1, int fashionWing = 0, OnLoadRoleComplete? callback = null, Dictionary<int, byte>? sets = null,
        PlayRoleActionsType actions = PlayRoleActionsType.None, HorseShowType mount = HorseShowType.None, List<int>? fashions = null)
    {
        var request = CreateRequest(display, occupation, sex, modelType, goods, pets, wing, shield, equipment, scale, fashionWing,
            callback, sets, actions, mount, fashions);
        return new RoleResLoader(SetPendingRequest(display, request), OnRoleLoadCompleted);
    }

    /// <summary>Sets the idle and attack animations of a displayed character.</summary>
    public static void SetPlayRoleActions(int occupation, int sex, List<GoodsData>? weapons, SceneObject body, PlayRoleActionsType type)
    {
        var player = body.GetOrAddComponent<PlayRoleActions>();
        player.Occupation = occupation;
        player.roleSex = sex;
        player.AttackName = "";
        if (type is PlayRoleActionsType.None or PlayRoleActionsType.Stop) player.StandName = GetStandClip(body, occupation, sex, weapons);
        else if (type == PlayRoleActionsType.ShenQi) (player.StandName, player.AttackName) = ("Stand", "Stand");
    }

    /// <summary>Returns the animation name of a rider.</summary>
    public static string GetHorseActionName(int occupation, int sex, string name) => (sex == 1 ? "W_T_" : "M_T_") + name;

    /// <summary>Called when the glow effect of a displayed weapon is loaded. If the weapon is not in a display yet, the effect is added
    /// together with it later.</summary>
    public static void OnWeaponEffectFinish(ChildResLoaderData data, SceneObject? effect)
    {
        if (!effect.Exists())
            return;
        UpdateFxLookAtUICamera(effect);
        Modal3DShow.AddChildToList(effect, effect);
    }

    private static RoleLoaderData CreateRequest(Modal3DShow display, int occupation, int sex, ModelType modelType,
        List<GoodsData>? goods, List<GoodsData>? pets, WingData? wing, ShieldData? shield,
        Dictionary<int, RoleEquipData>? equipment, float scale, int fashionWing, OnLoadRoleComplete? callback,
            Dictionary<int, byte>? sets, PlayRoleActionsType actions, HorseShowType mount, List<int>? fashions)
    {
        var (role, kind) = FindCostumeOwner(modelType, sex, occupation, fashions);
        if (role != null)
        {
            goods = Global.GetLastFasionList(goods, kind, role);
            wing ??= Global.GetFashionWings(role, sex, occupation);
        }
        wing ??= Global.GetWornWings(goods);
        var mountItem = FindMount(mount, goods);
        return new RoleLoaderData
        {
            parent = display.Host,
            goodsDataList = goods?.ConvertAll(static item =>
                new GoodsData
                {
                    GoodsID = item.GoodsID,
                    Using = item.Using,
                    BagIndex = item.BagIndex,
                    ExcellenceList = item.ExcellenceList
                }),
            petDataList = pets,
            wingData = wing,
            MyShieldData = shield,
            RoleEquipDir = equipment,
            skeletonName = Global.GetSkeletonNameByOccupation(occupation, sex),
            scale = scale,
            occupation = occupation,
            roleSex = sex,
            roleName = role?.RoleName ?? "",
            fashionWingGoodsID = fashionWing,
            CallBack = callback,
            TaoZhuangIDs = sets,
            modelType = modelType,
            UIModelType = UIModelType.UIHigh,
            PlayRoleActionsType = mountItem == null ? actions : PlayRoleActionsType.Stop,
            horseGoodsData = mountItem,
        };
    }

    /// <summary>Returns the character whose costumes are shown: the player's own, the one whose panel is open, or one made from the given
    /// costumes. Null if there are none.</summary>
    private static (RoleData?, GSpriteTypes) FindCostumeOwner(ModelType modelType, int sex, int occupation, List<int>? fashions) =>
        modelType switch
        {
            ModelType.Leader => (Global.Data.roleData, GSpriteTypes.Leader),
            ModelType.Other when Super.GData.OtherRoleData is { } viewed
                && (viewed.FashionDataList != null || viewed.OtherFashionList != null) => (viewed, GSpriteTypes.Other),
            _ when fashions is { Count: > 0 } =>
                (new RoleData { OtherFashionList = fashions, RoleSex = sex, Occupation = occupation }, GSpriteTypes.Other),
            _ => (null, GSpriteTypes.Other),
        };

    private static GoodsData? FindMount(HorseShowType type, List<GoodsData>? goods)
    {
        if (type == HorseShowType.DisplayOther)
        {
            var worn = Last(static row => row.Categoriy == (int)ItemCategories.ShiZhuang_Horse) ?? Last(Global.IsItemCategoriesForHorse);
            return worn == null ? null : new GoodsData { GoodsID = worn.GoodsID };
        }
        if (type != HorseShowType.DisplayLeader || Global.Data.roleData is not { HorseDbID: > 0 } leader)
            return null;
        var fashion = ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.Horse_Land)
            ?? ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.Horse_Fly);
        return new GoodsData { GoodsID = fashion?.GoodsID ?? (int)leader.HorseDbID, Forge_level = 1 };

        GoodsData? Last(Func<GoodVO, bool> isWanted) =>
            goods?.FindLast(item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && isWanted(row));
    }

    /// <summary>Returns the idle animation for a displayed character with these weapons. Characters without a special one use the
    /// default.</summary>
    internal static string GetStandClip(SceneObject body, int occupation, int sex, List<GoodsData>? weapons)
    {
        var state = Global.CalcWeaponState(weapons);
        if (state != WeaponStates.D && AnimationManager.GetOccupation(occupation, sex, "UIStand", state) is var own
            && body.GetComponentInChildren<Animator>()?.Controller?.Find(own) != null)
            return own;
        // The default pose of a woman, with a hand at the chin, does not work with a weapon in the hand.
        return AnimationManager.GetOccupation(occupation, sex, sex == 1 && weapons is { Count: > 0 } ? "Stand" : "UIStand", WeaponStates.D);
    }

    private static void OnRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        // The panel may be closed by now, or show another model.
        if (body == null || Modal3DShow.FindWaitingDisplay(data, data.parent) is not { } display)
        {
            ManagedObject.RemoveObject(body);
            return;
        }
        display.is2DRoleModal = true;
        display.Add(body, keepTransform: false);
        SetUpBody(data, body, display, new Vector3(data.scale));
    }

    /// <summary>Places the body so that it faces the viewer, and loads everything that is attached to it.</summary>
    /// <param name="display">Null in the 3D scene behind panels, where materials stay as in the game world.</param>
    private static void SetUpBody(RoleLoaderData data, SceneObject body, Modal3DShow? display, Vector3 size)
    {
        body.SetActive(true);
        EngineUtils.ReplaceLayerInChildren(body, body.Layer);
        body.Transform.SetLocal(Vector3.Zero, Angles.FromEuler(0, 180, 0), size);
        AttachWings(data, body, display);
        AddGuardian(data, body, display);
        AttachWeapons(data, body, display);
        if (data.horseGoodsData != null) LoadHorseResource(data, body, display);
        else AddTaoZhuangEffect(data.TaoZhuangIDs, body);
        data.CallBack?.Invoke(data, body);
    }

    private static void AttachWings(RoleLoaderData data, SceneObject body, Modal3DShow? display)
    {
        Global.ParseWingsGoodsDataInfo(data.wingData, out var wings, out var back, data.occupation);
        if (data is { fashionWingGoodsID: > 0, wingData: not null }) wings = new GoodsData { GoodsID = data.fashionWingGoodsID, Using = 1 };
        if (data.wingData != null)
            _ = new WingsResLoader(new WingsLoadData
            {
                data = wings,
                hangPointName = back.Length > 0 ? back : "wing",
                parent = body,
                WingResName = data.wingData.WingResouce,
                UIModelType = data.UIModelType
            },
                (asked, part) =>
                {
                    if (AttachPart(body, part, asked.hangPointName, display) is not { } worn)
                        return;
                    var wingAnimation = worn.GetOrAddComponent<RoleWingAnimationController>();
                    wingAnimation.Init(null);
                    wingAnimation.PlayAnim(GetStandClip(body, data.occupation, data.roleSex, data.goodsDataList), GActions.Stand);
                });
    }

    private static void AddGuardian(RoleLoaderData data, SceneObject body, Modal3DShow? display)
    {
        Global.ParseShouHuChongGoodsDataInfo(data.petDataList ?? data.goodsDataList, out var guardian, out _);
        // Read the parent now: by the time the guardian is loaded, the body may sit on a mount.
        if (guardian == null || body.Transform.Parent?.Host is not { } mountParent)
            return;
        _ = new ShouHuChongResLoader(new ShouHuChongLoadData { data = guardian, parent = body, scale = data.scale }, (_, pet) =>
        {
            if (pet == null || !body.Exists() || !mountParent.Exists())
            {
                ManagedObject.RemoveObject(pet);
                return;
            }
            EngineUtils.AddChild(mountParent, pet, takeOldTransform: false);
            EngineUtils.ReplaceLayerInChildren(pet, body.Layer);
            // The guardian stands or floats beside the character. A floating one changes sides for a rider, because the mount's head is in
            // the way.
            var hovers = Global.GetCategoriyByGoodsID(guardian.GoodsID) == (int)ItemCategories.ShouHuChong;
            var offset = hovers && data.horseGoodsData != null ? -0.85f : 0.75f;
            pet.Transform.SetLocal(new Vector3(offset, hovers ? 1.5f : 0, -0.4f) * data.scale, Angles.FromEuler(0, 190, 0),
                new Vector3(data.scale));
            var controller = ShouHuChongController.AddTo(pet);
            controller.UseType = 1;
            controller.InitController(pet, body.Transform);
            display.OrNull()?.AddChild(pet);
        });
    }

    private static void AttachWeapons(RoleLoaderData data, SceneObject body, Modal3DShow? display)
    {
        var weapons = new List<GoodsData>();
        var hands = new List<string>();
        var backs = new List<string>();
        Global.ParseWeaponGoodsDataInfo(data.goodsDataList, weapons, hands, backs, data.occupation);
        UIGlobal.ProcessNoWeapon(weapons, hands, backs, data.occupation);
        // In the 3D scene even a still character gets an idle animation. A rider keeps the one for his mount.
        var standsInScene = display == null && data.horseGoodsData == null;
        if (data.PlayRoleActionsType != PlayRoleActionsType.Stop || standsInScene)
            SetPlayRoleActions(data.occupation, data.roleSex, weapons, body, data.PlayRoleActionsType);
        if (weapons.Count == 0)
        {
            NotifyDisplay();
            return;
        }
        data.WeaponLoadData = new WeaponLoadData
        {
            dataList = weapons,
            hangPointList = hands,
            occupation = data.occupation,
            roleSex = data.roleSex,
            parent = body,
            roleEquipData = data.RoleEquipDir,
            scale = data.scale,
            UIModelType = data.UIModelType,
            mModal3DShow = display,
            EffectCallBack = OnWeaponEffectFinish,
        };
        _ = new WeaponResLoader(data.WeaponLoadData, (asked, held) =>
        {
            for (var i = 0; i < (held?.Count ?? 0); i++)
                if (AttachPart(body, held![i], hands.ElementAtOrDefault(i) ?? "", display) is { } weapon && data.roleSex == 1
                    && ConfigGoods.GetGoodsXmlNodeByID(weapons[i].GoodsID) is { ScaleRate: > 0 } row)
                    weapon.Transform.LocalScale = new Vector3(row.ScaleRate);
            asked.WeaponObjs = held;
            // If the display shows another character by now, only his weapons count.
            if (body.Exists()) NotifyDisplay();
        });

        void NotifyDisplay()
        {
            if (data.parent.OrNull()?.GetComponent<Modal3DShow>() is { } owner)
                owner.LoadCompleteCallBack?.Invoke(owner.Host, new DPSelectedItemEventArgs());
        }
    }

    /// <summary>Attaches a part to the body. Returns the part to its pool if the body is gone or has no such attachment point.</summary>
    private static SceneObject? AttachPart(SceneObject body, SceneObject? part, string attachPoint, Modal3DShow? display)
    {
        if (part == null)
            return null;
        if (!body.Exists() || EngineUtils.FindGameObjectByName(body, attachPoint) is not { } point)
        {
            ManagedObject.RemoveObject(part);
            return null;
        }
        EngineUtils.AddChild(point, part, takeOldTransform: true, scale: true);
        EngineUtils.ReplaceLayerInChildren(part, body.Layer);
        display.OrNull()?.AddChild(part);
        return part;
    }

    /// <summary>Loads the mount of a displayed character and seats the character on it. If the mount has no saddle, the character remains
    /// standing.</summary>
    public static void LoadHorseResource(RoleLoaderData data, SceneObject body, Modal3DShow? display) =>
        _ = new HorseResLoader(new HorseLoadData
        {
            horseGoodsData = data.horseGoodsData,
            leader = body,
            leaderParent = data.parent,
            roleSex = data.roleSex,
            roleOcc = data.occupation,
        }, (asked, mount) =>
        {
            if (mount == null || !body.Exists() || body.Transform.Parent is not { } mountParent
                || EngineUtils.FindGameObjectByName(mount, asked.guadian) is not { } saddle)
            {
                ManagedObject.RemoveObject(mount);
                AddTaoZhuangEffect(data.TaoZhuangIDs, body);
                return;
            }
            var size = body.Transform.LocalScale;
            EngineUtils.AddChild(mountParent.Host, mount, takeOldTransform: false);
            EngineUtils.AddChild(saddle, body, takeOldTransform: false);
            EngineUtils.ReplaceLayerInChildren(mount, mountParent.Host.Layer);
            mount.Transform.SetLocal(Vector3.Zero, Angles.FromEuler(0, 135, 0), size);
            if (display.Exists()) display.ReplaceByCarrier(mount);
            else data.parent.OrNull()?.GetComponent<Modal3DShow>()?.SceneModel = mount;
            PlayOnly(mount, "Stand");
            PlayOnly(body, GetHorseActionName(data.occupation, data.roleSex,
                ConfigHorse.GetRideWayVObyGoodsID(data.horseGoodsData!.GoodsID)?.RideStand ?? "RideStand"));
            // The effect is on the ground, so it belongs to the mount.
            AddTaoZhuangEffect(data.TaoZhuangIDs, mount);
        });

    /// <summary>Plays one animation and stops all others.</summary>
    private static void PlayOnly(SceneObject model, string clip)
    {
        if (model.GetComponentInChildren<Animator>() is not { } animator)
            return;
        foreach (var other in animator.Parameters) animator.SetBool(other, false);
        animator.SetBool(clip, true);
    }
}
