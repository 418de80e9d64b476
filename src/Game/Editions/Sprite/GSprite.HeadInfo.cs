namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Shows or hides the picture of its title.</summary>
    public void SetRoleInfoChengHaoVisble(bool visible)
    {
        if (Nameplates.Instance?.Find(this) is { } plate) plate.ShowsTitleImages = visible;
    }

    /// <summary>Makes the place over its body where the model of a title hangs.</summary>
    public void CreateBodyTitle()
    {
        if (The3DGameObject.Exists()) BodyTitle = new SceneObject("_BodyTitle", The3DGameObject) { Layer = The3DGameObject.Layer };
    }

    public void SetLDGongShouStateChanged() => RoleInfoUpdated = true;
}
