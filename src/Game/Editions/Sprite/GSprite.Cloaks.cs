namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Attaches a cloak that scripts have loaded. It is drawn together with its wearer.</summary>
    public void OnCloakLoadCompleted(CloakLoaderData data, SceneObject? cloak)
    {
        if (data.parent.Exists()) EngineUtils.ReplaceLayerInChildren(cloak, data.parent.Layer);
    }
}
