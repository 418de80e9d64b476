namespace ZaVidaRideva.GameFramework.Logic;

// The plain attack of each occupation, and the skills on the quick keys.
public static partial class Super
{
    private const string BasicAttackParameter = "TongYongSkill";

    public static int mBaseSkillID = -1;

    /// <summary>The plain attack of the occupation that the leader plays, -1 while the parameters do not name one.</summary>
    public static int GetRoleCommonSkillID() => FindBasicAttack(ViceOccUtils.GetRoleOcc()) ?? -1;

    /// <summary>The same, looked up at each reading.</summary>
    public static int BaseSkillID
    {
        get => mBaseSkillID = GetRoleCommonSkillID();
        set => mBaseSkillID = value;
    }

    public static Dictionary<int, QuickKeyItem> GetMainQuickKeys(int occupation) => GData.MainQuickKeyItems.GetValueOrDefault(occupation) ?? [];

    private static int? FindBasicAttack(int occupation) =>
        ConfigSystemParam.GetSystemParamIntArrayByName(BasicAttackParameter) is { } skills && (uint)occupation < (uint)skills.Length ? skills[occupation] : null;
}
