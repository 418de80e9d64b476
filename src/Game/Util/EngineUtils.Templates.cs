using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Creates parts of the interface from their templates.
public static partial class EngineUtils
{
    public static UIAtlas? LoadAtlas(string path) => Resources.LoadAll<UIAtlas>(path).FirstOrDefault();

    /// <summary>Returns the template for a part of the interface. Does not create the part itself.</summary>
    public static SceneObject? UIResources(string name, bool forceLocal) =>
        GameLoader.Instance.LoadAssetSync(StrExt.Format("UIResources/Prefabs/UI/{0}.prefab", name), false, forceLocal) as SceneObject;

    /// <summary>Creates the part whose template has the name of its class.</summary>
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

    /// <summary>Loads an object as a child of its owner.</summary>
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
