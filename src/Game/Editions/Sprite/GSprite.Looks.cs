namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Puts the model on a render layer, for a camera that shows nothing else. Parts that come later go there too.</summary>
    public void ModifyLayers(string layerName, string[]? ignoreList)
    {
        _DefaultLayerName = layerName;
        if (The3DGameObject.Exists()) EngineUtils.ReplaceLayerInChildren(The3DGameObject, Layers.ByName(layerName));
    }
}
