using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Parts of the interface that are made from templates, and what is done to them.
public static partial class EngineUtils
{
    /// <summary>So far behind the camera that nothing of a panel is seen.</summary>
    private const float Hidden = -100000;

    public static UIAtlas? LoadAtlas(string path) => Resources.LoadAll<UIAtlas>(path).FirstOrDefault();

    /// <summary>The template of a part of the interface; nothing is made from it yet.</summary>
    public static SceneObject? UIResources(string name, bool forceLocal) =>
        GameLoader.Instance.LoadAssetSync(StrExt.Format("UIResources/Prefabs/UI/{0}.prefab", name), false, forceLocal) as SceneObject;

    /// <summary>Makes the part whose template is named like its class.</summary>
    public static T? NEW<T>() where T : class
    {
        var name = typeof(T).Name switch
        {
            "GGoodIcon" => "Icon/GGoodIcon",
            "LoveHeartIcon" => "Marriage/LoveHeartIcon",
            var other => other,
        };
        if (UIResources(name, false) is { } template)
            return SceneObject.Instantiate(template).GetComponent<T>();
        OBDebug.LogError("No UI Resource named " + name);
        return null;
    }

    public static T? NEW<T>(string name, bool forceLocal) where T : class =>
        AS<T>(SpawnManager.Instantiate(UIResources(name, forceLocal)));

    public static T? AS<T>(SceneObject? sceneObject) where T : class => sceneObject.OrNull()?.GetComponent<T>();

    /// <summary>Loads an object that will hang below its owner.</summary>
    public static ChildResLoader LoadChildRes(string name, string bundleID, SceneObject? owner, Vector3 localPosition,
        CacheType cacheObject, float scale, int layer, OnLoadChildResComplete? completeCallback, bool isSetLocalPos) => new(
        new ChildResLoaderData
        {
            assetName = name,
            bundleID = bundleID,
            parent = owner,
            localPosition = localPosition,
            cacheObject = cacheObject,
            scale = scale,
            layer = layer,
            isSetLocalPos = isSetLocalPos,
        }, completeCallback);
}
