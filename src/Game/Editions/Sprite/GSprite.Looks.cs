namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Moves the model to a render layer, for a camera that shows nothing else. Parts that are loaded later follow.</summary>
    public void ModifyLayers(string layerName, string[]? ignoreList)
    {
        _DefaultLayerName = layerName;
        if (The3DGameObject.Exists()) EngineUtils.ReplaceLayerInChildren(The3DGameObject, Layers.ByName(layerName));
    }
}
