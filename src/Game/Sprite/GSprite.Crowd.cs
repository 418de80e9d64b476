namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Other players, their heroes and their pets are shown up to a number. Whoever is shown counts, once.</remarks>
public partial class GSprite
{
    private bool _counts;

    public bool OtherRoleVisiable => Visiblity;

    /// <summary>The player's own hero and pet, and his portrait, show however many others there are.</summary>
    public bool BelongsToLeader => SpriteType switch
    {
        GSpriteTypes.Other => RoleID == Global.Data.RoleID,
        GSpriteTypes.Hero => RoleID == Global.Data.roleData?.HeroData?.RoleID,
        GSpriteTypes.Pet => MasterRoleID == Global.Data.RoleID,
        _ => false,
    };

    private void TakePlaceInCrowd()
    {
        var counts = Visiblity && SpriteType is GSpriteTypes.Other or GSpriteTypes.Hero or GSpriteTypes.Pet && !BelongsToLeader;
        if (counts == _counts)
            return;
        _counts = counts;
        GScene.mVisibleOtherRoleCount += counts ? 1 : -1;
        GScene.mUpdateRoleVisible = true;
    }
}
