namespace ZaVidaRideva.GameFramework.Logic;

// Basic attacks of the occupations, and skills on the quick keys.
public static partial class Super
{
    private const string BasicAttackParameter = "TongYongSkill";

    public static int mBaseSkillID = -1;

    /// <summary>Returns the basic attack of the leader's current occupation; -1 if the parameters name none.</summary>
    public static int GetRoleCommonSkillID() => FindBasicAttack(ViceOccUtils.GetRoleOcc()) ?? -1;

    /// <summary>The leader's basic attack. It is looked up again at each access.</summary>
    public static int BaseSkillID
    {
        get => mBaseSkillID = GetRoleCommonSkillID();
        set => mBaseSkillID = value;
    }

    public static Dictionary<int, QuickKeyItem> GetMainQuickKeys(int occupation) =>
        GData.MainQuickKeyItems.GetValueOrDefault(occupation) ?? [];

    private static int? FindBasicAttack(int occupation) =>
        ConfigSystemParam.GetSystemParamIntArrayByName(BasicAttackParameter) is { } skills && (uint)occupation < (uint)skills.Length
            ? skills[occupation] : null;
}
