namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>For cloaks that scripts put on somebody: they are drawn where their wearer is.</summary>
    public void OnCloakLoadCompleted(CloakLoaderData data, SceneObject? cloak)
    {
        if (data.parent.Exists()) EngineUtils.ReplaceLayerInChildren(cloak, data.parent.Layer);
    }
}
