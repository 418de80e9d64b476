using System.Numerics;

namespace Dawnmere.Game;

// Loads single models for panels: wings, mounts, monsters, NPCs and other bundles.
public static partial class UIHelper
{
    private const int ActiveSetState = 1;

    /// <summary>Loads a model and shows it in a display. If the display is gone or has a newer request by then, the model is returned to
    /// its pool.</summary>
    public static UIModelLoader LoadModelResource(
        Modal3DShow display, string bundleID, float scale, string name = "", bool useOldTransform = false,
            bool move = false, bool softClip = false, DPSelectedItemEventHandler? back = null) =>
        new(SetPendingRequest(display, CreateRequest(display.Host, bundleID, scale, name, useOldTransform, move, softClip, back)),
            LoadModelComplete);

    /// <summary>Enables the animators of the direct children of a model.</summary>
    public static void SetModelTweenAnimation(SceneObject model)
    {
        for (var i = 0; i < model.Transform.ChildCount; i++)
            if (model.Transform.GetChild(i).Host.GetComponent<Animator>() is { } part) part.Enabled = true;
    }

    /// <summary>Loads the model of a wing item and plays its idle animation.</summary>
    public static void LoadWingsRes(Modal3DShow display, int goodsID, float scale, float particleScale = 1, int forgeLevel = 0)
    {
        if (Global.GetFakeEquipGoodsData(goodsID, forgeLevel, 0) is not { } wings
            || Global.GetGoods3DResNameByID(wings.GoodsID) is not { Length: > 0 } name)
            return;
        scale = scale > 0 ? scale : 1;
        _ = new UIModelLoader(SetPendingRequest(display, new UIWingLoaderData
        {
            parent = display.Host,
            bundleID = QdResourceManager.GetBundleID("Equip", name, UIModelType.UIHigh),
            scale = scale,
            name = name,
            wingData = wings,
            particleScale = scale * particleScale,
            Back = static (model, _) =>
            {
                var wingAnimation = ((SceneObject)model!).GetOrAddComponent<RoleWingAnimationController>();
                wingAnimation.Init(null);
                wingAnimation.PlayAnim("M_D_Stand", GActions.Stand);
            },
        }), LoadModelComplete);
    }

    /// <summary>Loads a mount and shows it diagonally from the front.</summary>
    public static void LoadHorseModal(Modal3DShow display, GoodsData mount, float scale, OnHorseModalLoaderComplete? callback = null,
        float height = 0) =>
        _ = new HorseModalLoader(SetPendingRequest(display,
            new HorseModalLoaderData { Data = mount, Parent = display.Host, Scale = scale, PosY = height }), (data, model) =>
        {
            if (!ShowLoadedModel(data, data.Parent, model, 130, scale))
                return;
            model!.Transform.LocalPosition = new Vector3(0, data.PosY, 0);
            callback?.Invoke(data, model);
        });

    public static void LoadMonsterRes(Modal3DShow display, int id, float scale, OnLoadMonsterNPCComplete? callback = null)
    {
        LoadMonsterOrNPC(display, GSpriteTypes.Monster, id, ConfigMonsters.GetMonster3DResNameByID(id), scale, callback);
        display.MonsterID = id;
    }

    public static void LoadNPCRes(Modal3DShow display, int id, float scale, OnLoadMonsterNPCComplete? callback = null)
    {
        if (ConfigNPCs.GetNPCVOByID(id) is { } row) LoadMonsterOrNPC(display, GSpriteTypes.NPC, id, row.ResName, scale, callback);
    }

    /// <summary>Turns billboards of a model towards the camera in its own hierarchy instead of the scene camera.</summary>
    public static void UpdateFxLookAtUICamera(SceneObject? model)
    {
        foreach (var part in model.OrNull()?.GetComponentsInChildren<FxLookAtCamera>(includeInactive: true) ?? []) part.local = true;
    }

    /// <summary>Loads a new monster or NPC for the display, instead of taking one from the pool.</summary>
    private static void LoadMonsterOrNPC(Modal3DShow display, GSpriteTypes type, int id, string model, float scale,
        OnLoadMonsterNPCComplete? callback)
    {
        var data = new MonsterNPCLoaderData
        {
            parent = display.Host,
            layer = display.Host.Layer,
            spriteType = type,
            resName = model,
            typeID = id,
            scale = scale > 0 ? scale : 1,
            forceNew = true,
            completeFinishCallback = callback,
        };
        Global.GetHandWeaponIDs(id, type, data);
        _ = new MonsterNPCResLoader(SetPendingRequest(display, data), (asked, body) =>
        {
            if (type == GSpriteTypes.Monster) Global.ReplaceMaterials4Monster(body, id);
            else Global.ReplaceMaterials4NPC(body, id);
            if (!ShowLoadedModel(asked, asked.parent, body, 180, asked.scale))
                return;
            body!.Name = "UI_Boss_Monster_" + id;
            asked.completeFinishCallback?.Invoke(asked, body);
        });
    }

    /// <summary>Makes this the pending request of the display.</summary>
    private static T SetPendingRequest<T>(Modal3DShow display, T request) where T : class
    {
        display.PendingRequest = request;
        return request;
    }

    private static UIModelLoaderData CreateRequest(SceneObject parent, string bundleID, float scale, string name,
        bool useOldTransform, bool move, bool softClip, DPSelectedItemEventHandler? back) => new()
        {
            parent = parent,
            bundleID = bundleID,
            scale = scale,
            name = name,
            useOldTransform = useOldTransform,
            Move = move,
            useSoftClipShader = softClip,
            Back = back,
        };

    private static void LoadModelComplete(UIModelLoaderData data, SceneObject? model)
    {
        if (model == null || Modal3DShow.FindWaitingDisplay(data, data.parent) is not { } display)
        {
            ManagedObject.RemoveObject(model);
            return;
        }
        UpdateFxLookAtUICamera(model);
        SetModelTweenAnimation(model);
        display.Add(model, data.useOldTransform);
        if (!data.useOldTransform || data.scale != 1) model.Transform.LocalScale = new Vector3(data.scale);
        data.Back?.Invoke(model, new DPSelectedItemEventArgs());
    }

    /// <summary>Shows a loaded model, rotated by this many degrees. Returns false if the display no longer waits for it.</summary>
    private static bool ShowLoadedModel(object request, SceneObject? parent, SceneObject? model, float angle, float scale)
    {
        if (model == null || Modal3DShow.FindWaitingDisplay(request, parent) is not { } display)
        {
            ManagedObject.RemoveObject(model);
            return false;
        }
        ChangeGoldModal(model);
        UpdateFxLookAtUICamera(model);
        display.Add(model, keepTransform: false);
        model.Transform.SetLocal(Vector3.Zero, Angles.FromEuler(0, angle, 0), new Vector3(scale));
        PlayOnly(model, "Stand");
        return true;
    }
}
