namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    [Obsolete]
    public void ServerChangeHeroIndex(int roleID, int heroIndex) => Change(roleID, role => role.HeroIndex = heroIndex);

    /// <summary>Changes a character's side in a battle. Each side has its own clothes.</summary>
    public void ChangeBattleSide(int roleID, int sideID) => Change(roleID, role =>
    {
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        if (sideID != role.BattleWhichSide)
        {
            role.BattleWhichSide = sprite.BattleWhichSide = sideID;
            ChangeBodyCode(sprite);
        }
        Refresh(sprite, role);
        if (sprite != Leader)
            return;
        foreach (var (other, record) in VisiblePlayers()) Refresh(other, record);
        foreach (var monster in ObjectsManager.SpriteList.Values)
            if (monster is { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.FakePlayer }) monster.UpdateMonsterName();

        void Refresh(GSprite player, RoleData record)
        {
            UpdateBattleSideImage(player, record);
            UpdateNameColor(player, record);
        }
    });

    /// <summary>Updates the name colours when the city siege starts or ends.</summary>
    public void UpDtateWangDuRoleNameColor()
    {
        UpdateNameColor(Leader, Global.Data.roleData);
        foreach (var (sprite, role) in VisiblePlayers()) UpdateNameColor(sprite, role);
    }
}
