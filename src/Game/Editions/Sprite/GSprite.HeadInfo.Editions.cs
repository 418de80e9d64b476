namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Shows or hides the image of the character's title.</summary>
    public void SetRoleInfoChengHaoVisble(bool visible)
    {
        if (Nameplates.Instance?.Find(this) is { } plate) plate.ShowsTitleImages = visible;
        The3DGameObject.OrNull()?.GetComponent<RoleInfoDisplay>()?.SetImgVisibility(visible);
    }

    /// <summary>Creates the attachment point for a title model above the body.</summary>
    public void CreateBodyTitle()
    {
        if (The3DGameObject.Exists()) BodyTitle = new SceneObject("_BodyTitle", The3DGameObject) { Layer = The3DGameObject.Layer };
    }

    public void SetLDGongShouStateChanged() => RoleInfoUpdated = true;
}
