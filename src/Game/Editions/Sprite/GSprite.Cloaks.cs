namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Moves a cloak that scripts have loaded to the render layer of its wearer.</summary>
    public void OnCloakLoadCompleted(CloakLoaderData data, SceneObject? cloak)
    {
        if (data.parent.Exists()) EngineUtils.ReplaceLayerInChildren(cloak, data.parent.Layer);
    }
}
