namespace ZaVidaRideva.GameEngine.Scene;

// Who has something written over his head, and whose words keep their place in a crowd.
public partial class GScene
{
    private const int Common = 0, Wounded = 1, Own = 2, Chosen = 3;

    private void FollowNames()
    {
        if (HeadPlates.Instance is not { } plates)
            return;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (!HasName(sprite) || sprite.CurrTrans == null)
            {
                plates.Release(sprite);
                continue;
            }
            if (plates.Find(sprite) is not { } plate)
                Name(sprite);
            else
            {
                if (sprite.SpriteType == GSpriteTypes.Monster) MonsterInfoManager.Instance.UpdateLife(sprite);
                else if (sprite.SpriteType != GSpriteTypes.NPC) RoleInfoManager.Instance.UpdateRoleHpAndFangHu(sprite);
                plate.lookAtCamera!.Weight = sprite.RoleID == SelectedTargetID || sprite == _hovered ? Chosen : sprite == Leader ? Own : IsWounded(sprite) ? Wounded : Common;
            }
        }
        RoleInfoManager.Instance.Refresh();
    }

    private bool HasName(GSprite sprite) => sprite.SpriteType != GSpriteTypes.Monster ? !RoleInfoManager.Instance.IsHideAll(sprite) : Preferences.ShowNames
        || sprite.RoleID == SelectedTargetID || sprite == _hovered || IsWounded(sprite) || MonsterInfoManager.IsMustShowBar(sprite.MonsterType);

    private static bool IsWounded(GSprite sprite) => sprite.VLife > 0 && sprite.VLife < sprite.VLifeMax;

    private static void Name(GSprite sprite)
    {
        switch (sprite.SpriteType)
        {
            case GSpriteTypes.NPC:
                HUDTextManager.Instance.ShowNPCInfo(sprite);
                break;
            case GSpriteTypes.Monster:
                MonsterInfoManager.Instance.ShowMonsterInfo(sprite);
                break;
            default:
                RoleInfoManager.Instance.ShowRoleInfo(sprite);
                break;
        }
    }
}
