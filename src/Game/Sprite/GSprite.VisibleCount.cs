namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The number of visible other players, companions and pets is limited. Each visible one counts once.</remarks>
public partial class GSprite
{
    private bool _countsAsVisible;

    public bool OtherRoleVisiable => Visiblity;

    /// <summary>Whether the sprite is the player's own companion or pet, or another model of his character. These are visible regardless of
    /// the limit.</summary>
    public bool BelongsToLeader => SpriteType switch
    {
        GSpriteTypes.Other => RoleID == Global.Data.RoleID,
        GSpriteTypes.Hero => RoleID == Global.Data.roleData?.HeroData?.RoleID,
        GSpriteTypes.Pet => MasterRoleID == Global.Data.RoleID,
        _ => false,
    };

    private void UpdateVisibleCount()
    {
        var counts = Visiblity && SpriteType is GSpriteTypes.Other or GSpriteTypes.Hero or GSpriteTypes.Pet && !BelongsToLeader;
        if (counts == _countsAsVisible)
            return;
        _countsAsVisible = counts;
        GScene.mVisibleOtherRoleCount += counts ? 1 : -1;
        GScene.mUpdateRoleVisible = true;
    }
}
