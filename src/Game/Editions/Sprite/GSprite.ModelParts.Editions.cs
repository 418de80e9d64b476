using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    public Vector3 GetOrigMeshSize() => MeshSize;

    public SceneObject? Find3DObject(string name) => EngineUtils.FindChildInHierarchy(CurrTrans, name)?.Host;

    /// <summary>Moves the model to a render layer, for a camera that shows nothing else. Parts that are loaded later follow.</summary>
    public void ModifyLayers(string layerName, string[]? ignoreList)
    {
        _DefaultLayerName = layerName;
        if (The3DGameObject.Exists()) EngineUtils.ReplaceLayerInChildren(The3DGameObject, Layers.ByName(layerName));
    }

    /// <summary>Moves a cloak that scripts have loaded to the render layer of its wearer.</summary>
    public void OnCloakLoadCompleted(CloakLoaderData data, SceneObject? cloak)
    {
        if (data.parent.Exists()) EngineUtils.ReplaceLayerInChildren(cloak, data.parent.Layer);
    }
}
