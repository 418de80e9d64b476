using System.Numerics;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Shows a model in the window's 3D scene.</summary>
    public static UIModelLoader Load3DModelResource(SceneObject parent, string bundleID, UIScenePivot pivot, float scale, string name = "",
        bool useOldTransform = false,
        bool move = false, bool softClip = false, DPSelectedItemEventHandler? back = null)
    {
        var data = CreateRequest(parent, bundleID, scale, name, useOldTransform, move, softClip, back);
        data.ScenePivot = pivot;
        return new UIModelLoader(data, Load3DModelComplete);
    }

    /// <summary>Does nothing, because the drawing order does not depend on the model's z position. Scripts still call it.</summary>
    public static void SetModalPosZ(Transform model)
    {
    }

    /// <summary>Attaches an artifact to the hand that holds it.</summary>
    public static void LoadShenQiRes(Modal3DShow display, int id, int occupation, float scale, Quaternion rotation, Transform hand)
    {
        if (UIGlobal.GetShenQiXElement(id, occupation) is not [var first, ..])
        {
            OBDebug.Log("加载神器资源 报错");
            return;
        }
        var goods = first.GetAttributeInt("GLGoods", -1);
        if (ConfigGoods.GetGoodsXmlNodeByID(goods) is not { ResName.Length: > 0 } row)
            return;
        LoadModelResource(display, QdResourceManager.GetBundleID("Equip", row.ResName), scale, useOldTransform: true, back: (sender, _) =>
        {
            var model = (SceneObject)sender!;
            if (!hand.Exists())
                return;
            model.Transform.SetParent(hand, keepWorld: true);
            model.Transform.LocalRotation = rotation;
            EngineUtils.ReplaceMaterials(model, Global.GetGoodsShaderIDsByID(goods, 0), isWeaponLoader: false);
            Global.AddSpecialGameObjects4Goods(model, goods, display.Host.Layer, scale, 0, OnWeaponEffectFinish);
        });
    }

    /// <summary>Shows an effect in a window, in front of a widget or behind it.</summary>
    /// <param name="handler">Receives the effect, or null if it could not be loaded.</param>
    public static void LoadEffect(string effectName, Transform? parent, EventCallBack? handler, UIWidget? widget, KyUIRendererQueue queue)
    {
        if (!parent.Exists())
        {
            handler?.Invoke(null);
            return;
        }
        _ = new FxResLoader(new FxResLoaderData { assetName = effectName, parent = parent, BundleFile = "UIEffect" }, (_, effect) =>
        {
            if (effect.Exists() && parent.Exists())
            {
                EngineUtils.ReplaceLayerInChildren(effect, parent.Host.Layer);
                EngineUtils.AddChild(parent.Host, effect, takeOldTransform: false);
                if (widget.Exists()) UIDengTaiEffect.AddRenderWidget(effect, widget, queue);
            }
            handler?.Invoke(effect.OrNull());
        });
    }

    private static void Load3DModelComplete(UIModelLoaderData data, SceneObject? model)
    {
        if (model == null || !data.parent.Exists())
        {
            ManagedObject.RemoveObject(model);
            return;
        }
        var size = model.Transform.LocalScale;
        EngineUtils.AddChild(data.parent, model, takeOldTransform: false);
        EngineUtils.ReplaceLayerInChildren(model, model.Layer);
        UISceneManager.Instance?.Show(data.ScenePivot);
        model.Transform.LocalScale = data is { useOldTransform: true, scale: 1 } ? size : new Vector3(data.scale);
        SetModelTweenAnimation(model);
        data.Back?.Invoke(model, new DPSelectedItemEventArgs());
    }
}
