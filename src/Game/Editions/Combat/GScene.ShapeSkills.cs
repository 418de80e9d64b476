namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int HalfACell = 50;

    /// <summary>How far a skill of the shape reaches; below 0 asks for the next one.</summary>
    public int GetBianShenSkill(int forceUseSkillID) =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(forceUseSkillID < 0 ? GetBianShenUseSkillID() : forceUseSkillID)?.AttackDistance - HalfACell ?? 1;
}
