namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int HalfACell = 50;

    /// <summary>Returns the range of a transformed character's skill, in cm. Below 0: of the next skill.</summary>
    public int GetBianShenSkill(int forceUseSkillID) =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(forceUseSkillID < 0 ? GetBianShenUseSkillID() : forceUseSkillID)?.AttackDistance - HalfACell
            ?? 1;
}
