using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Whose mount a role is shown on.</summary>
public enum HorseShowType
{
    None = 0,
    DisplayLeader = 1,
    DisplayOther = 2,
}

// Whole roles in panels: in what they wear, with all that belongs to them.
public static partial class UIHelper
{
    /// <summary>Models of the window scene are as many times smaller than what panels ask for.</summary>
    private const float SceneScale = 0.4f;

    /// <summary>Shows a role between the widgets of a panel. Its body comes first, all else hangs on it as it arrives.</summary>
    /// <param name="display">Turns it under the pointer.</param>
    /// <param name="callback">Gets the body when it stands there.</param>
    /// <param name="fashions">What it wears over its gear, if nothing else is known of the role.</param>
    public static RoleResLoader LoadRoleRes(Modal3DShow display, int occupation, int sex, ModelType modelType, List<GoodsData>? goods,
        List<GoodsData>? pets = null,
        WingData? wing = null, ShieldData? shield = null, Dictionary<int, RoleEquipData>? equipment = null,
            float scale = 1, int fashionWing = 0, OnLoadRoleComplete? callback = null,
        Dictionary<int, byte>? sets = null, PlayRoleActionsType actions = PlayRoleActionsType.None,
            HorseShowType mount = HorseShowType.None, List<int>? fashions = null) =>
        new(SetPendingRequest(display, CreateRequest(display, occupation, sex, modelType, goods, pets, wing, shield, equipment,
            scale, fashionWing, callback, sets, actions, mount, fashions)), OnRoleLoadCompleted);

    /// <summary>Shows a role in the window scene, in full size behind the panels.</summary>
    public static RoleResLoader LoadUISceneRoleRes(Modal3DShow display, int occupation, int sex, ModelType modelType,
        List<GoodsData>? goods, List<GoodsData>? pets,
        ShieldData? shield, Dictionary<int, RoleEquipData>? equipment, float scale, int fashionWing, OnLoadRoleComplete? callback,
            Dictionary<int, byte>? sets,
        PlayRoleActionsType actions, HorseShowType mount, UIScenePivot pivot, List<int>? fashions = null)
    {
        var data = CreateRequest(display, occupation, sex, modelType, goods, pets, null, shield, equipment, scale * SceneScale, fashionWing, callback,
            sets, actions, mount, fashions);
        data.m_Pivot = pivot;
        return new RoleResLoader(SetPendingRequest(display, data), OnUISceneRoleLoadCompleted);
    }

    /// <summary>Lets a model that is only looked at stand, or strike first.</summary>
    public static void SetPlayRoleActions(int occupation, int sex, List<GoodsData>? weapons, SceneObject body, PlayRoleActionsType type)
    {
        var player = body.GetOrAddComponent<PlayRoleActions>();
        player.Occupation = occupation;
        player.roleSex = sex;
        player.AttackName = "";
        if (type is PlayRoleActionsType.None or PlayRoleActionsType.Stop) player.StandName = GetStandClip(body, occupation, sex, weapons);
        else if (type == PlayRoleActionsType.ShenQi) (player.StandName, player.AttackName) = ("Stand", "Stand");
    }

    /// <summary>The movement of a rider.</summary>
    public static string GetHorseActionName(int occupation, int sex, string name) => (sex == 1 ? "W_T_" : "M_T_") + name;

    /// <summary>The glow of something that is shown has come; what is not in its display yet takes it along later.</summary>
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
        var ridden = FindMount(mount, goods);
        return new RoleLoaderData
        {
            parent = display.Host,
            goodsDataList = goods?.ConvertAll(static item =>
                new GoodsData { GoodsID = item.GoodsID, Using = item.Using, BagIndex = item.BagIndex,
                    ExcellenceList = item.ExcellenceList }),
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
            PlayRoleActionsType = ridden == null ? actions : PlayRoleActionsType.Stop,
            horseGoodsData = ridden,
        };
    }

    /// <summary>Whose fashions count: the leader's, those of the role whose panel is open, or those that were given.</summary>
    private static (RoleData?, GSpriteTypes) FindCostumeOwner(ModelType modelType, int sex, int occupation, List<int>? fashions) => modelType switch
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
            return (Last(static row => row.Categoriy == (int)ItemCategories.ShiZhuang_Horse)
                ?? Last(Global.IsItemCategoriesForHorse)) is { } shown
                ? new GoodsData { GoodsID = shown.GoodsID } : null;
        if (type != HorseShowType.DisplayLeader || Global.Data.roleData is not { HorseDbID: > 0 } leader)
            return null;
        var fashion = ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.Horse_Land)
            ?? ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.Horse_Fly);
        return new GoodsData { GoodsID = fashion?.GoodsID ?? (int)leader.HorseDbID, Forge_level = 1 };

        GoodsData? Last(Func<GoodVO, bool> isWanted) =>
            goods?.FindLast(item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && isWanted(row));
    }

    /// <summary>How somebody with these weapons stands where he is only looked at; who has no such pose stands as all do.</summary>
    internal static string GetStandClip(SceneObject body, int occupation, int sex, List<GoodsData>? weapons)
    {
        var state = Global.CalcWeaponState(weapons);
        if (state != WeaponStates.D && AnimationManager.GetOccupation(occupation, sex, "UIStand", state) is var own
            && body.GetComponentInChildren<Animator>()?.Controller?.Find(own) != null)
            return own;
        // A woman lays her hand to her chin: not with a weapon in it.
        return AnimationManager.GetOccupation(occupation, sex, sex == 1 && weapons is { Count: > 0 } ? "Stand" : "UIStand", WeaponStates.D);
    }

    private static void OnRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        // The panel may be closed by now, or show somebody else.
        if (body == null || Modal3DShow.FindWaitingDisplay(data, data.parent) is not { } display)
        {
            ManagedObject.RemoveObject(body);
            return;
        }
        display.is2DRoleModal = true;
        display.Add(body, keepTransform: false);
        SetUpBody(data, body, display, new Vector3(data.scale));
    }

    private static void OnUISceneRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        var display = data.parent.OrNull()?.GetComponent<Modal3DShow>();
        if (display != null && display.PendingRequest != data)
        {
            ManagedObject.RemoveObject(body);
            return;
        }
        UISceneManager.Instance?.ClearModel();
        if (body == null || UISceneManager.Instance is not { } scene || display is not { Host.ActiveInHierarchy: true })
        {
            UISceneManager.Instance?.Hide();
            ManagedObject.RemoveObject(body);
            return;
        }
        display.is2DRoleModal = true;
        EngineUtils.AddChild(scene.ModelRoot, body, takeOldTransform: false);
        scene.Show(data.m_Pivot);
        SetUpBody(data, body, null, new Vector3(data.scale));
    }

    /// <summary>Puts up the body, which looks at the viewer, and asks for all that hangs on it.</summary>
    /// <param name="display">Null in the window scene, where things are drawn as in the world.</param>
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
                hangPointName = back.Length > 0 ? back
                : "wing",
                parent = body,
                WingResName = data.wingData.WingResouce,
                UIModelType = data.UIModelType
            },
                (asked, part) =>
                {
                    if (AttachPart(body, part, asked.hangPointName, display) is not { } worn)
                        return;
                    var beat = worn.GetOrAddComponent<RoleWingAnimationController>();
                    beat.Init(null);
                    beat.PlayAnim(GetStandClip(body, data.occupation, data.roleSex, data.goodsDataList), GActions.Stand);
                });
    }

    private static void AddGuardian(RoleLoaderData data, SceneObject body, Modal3DShow? display)
    {
        Global.ParseShouHuChongGoodsDataInfo(data.petDataList ?? data.goodsDataList, out var guardian, out _);
        // The body may sit in a saddle when it comes.
        if (guardian == null || body.Transform.Parent?.Host is not { } ground)
            return;
        _ = new ShouHuChongResLoader(new ShouHuChongLoadData { data = guardian, parent = body, scale = data.scale }, (_, pet) =>
        {
            if (pet == null || !body.Exists() || !ground.Exists())
            {
                ManagedObject.RemoveObject(pet);
                return;
            }
            EngineUtils.AddChild(ground, pet, takeOldTransform: false);
            EngineUtils.ReplaceLayerInChildren(pet, body.Layer);
            // It stays beside its master: a little before him, or at his shoulder. Before a rider is the head of his mount.
            var hovers = Global.GetCategoriyByGoodsID(guardian.GoodsID) == (int)ItemCategories.ShouHuChong;
            var aside = hovers && data.horseGoodsData != null ? -0.85f : 0.75f;
            pet.Transform.SetLocal(new Vector3(aside, hovers ? 1.5f : 0, -0.4f) * data.scale, Angles.FromEuler(0, 190, 0),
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
        if (data.PlayRoleActionsType != PlayRoleActionsType.Stop)
            SetPlayRoleActions(data.occupation, data.roleSex, weapons, body, data.PlayRoleActionsType);
        if (weapons.Count == 0)
        {
            Tell();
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
            Tell();
        });

        void Tell() => display.OrNull()?.LoadCompleteCallBack?.Invoke(display!.Host, new DPSelectedItemEventArgs());
    }

    /// <summary>Hangs a part on the body, or gives it back when there is no place for it any more.</summary>
    private static SceneObject? AttachPart(SceneObject body, SceneObject? part, string place, Modal3DShow? display)
    {
        if (part == null)
            return null;
        if (!body.Exists() || EngineUtils.FindGameObjectByName(body, place) is not { } point)
        {
            ManagedObject.RemoveObject(part);
            return null;
        }
        EngineUtils.AddChild(point, part, takeOldTransform: true, scale: true);
        EngineUtils.ReplaceLayerInChildren(part, body.Layer);
        display.OrNull()?.AddChild(part);
        return part;
    }

    /// <summary>Seats a role that is shown on its mount. Without a saddle it stays on its feet.</summary>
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
        if (mount == null || !body.Exists() || body.Transform.Parent is not { } ground
            || EngineUtils.FindGameObjectByName(mount, asked.guadian) is not { } saddle)
        {
            ManagedObject.RemoveObject(mount);
            AddTaoZhuangEffect(data.TaoZhuangIDs, body);
            return;
        }
        var size = body.Transform.LocalScale;
        EngineUtils.AddChild(ground.Host, mount, takeOldTransform: false);
        EngineUtils.AddChild(saddle, body, takeOldTransform: false);
        EngineUtils.ReplaceLayerInChildren(mount, ground.Host.Layer);
        mount.Transform.SetLocal(Vector3.Zero, Angles.FromEuler(0, 135, 0), size);
        display.OrNull()?.ReplaceByCarrier(mount);
        PlayOnly(mount, "Stand");
        PlayOnly(body, GetHorseActionName(data.occupation, data.roleSex,
            ConfigHorse.GetRideWayVObyGoodsID(data.horseGoodsData!.GoodsID)?.RideStand ?? "RideStand"));
        // It glows on the ground, and not in the saddle.
        AddTaoZhuangEffect(data.TaoZhuangIDs, mount);
    });

    /// <summary>Plays one clip and no other.</summary>
    private static void PlayOnly(SceneObject model, string clip)
    {
        if (model.GetComponentInChildren<Animator>() is not { } animator)
            return;
        foreach (var other in animator.Parameters) animator.SetBool(other, false);
        animator.SetBool(clip, true);
    }
}
