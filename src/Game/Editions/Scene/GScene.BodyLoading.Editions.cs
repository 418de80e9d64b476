namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public bool RemoveWaitingLoadMonster(int monsterID) => Forget(MonsterItemList, monsterID);

    public bool RemoveWaitingLoadOtherRole(int otherRoleID) => Forget(RoleItemList, otherRoleID);
}
