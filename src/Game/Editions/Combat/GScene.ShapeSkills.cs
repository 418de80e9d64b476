namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int HalfACell = 50;

    /// <summary>Range of a skill of the transformed character. Below 0: the next skill.</summary>
    public int GetBianShenSkill(int forceUseSkillID) =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(forceUseSkillID < 0 ? GetBianShenUseSkillID() : forceUseSkillID)?.AttackDistance - HalfACell
            ?? 1;
}
