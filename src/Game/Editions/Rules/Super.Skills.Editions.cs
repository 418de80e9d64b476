/*
 * Supplies quick-key items by occupation. The basic attack is null unless its parameter has at
 * least three numbers and a skill is found.
 */
namespace ZaVidaRideva.GameFramework.Logic;

public static partial class Super
{
    public static QuickKeyItem? GetLowNormalSkillItem(int occupation) =>
        ConfigSystemParam.GetSystemParamIntArrayByName(BasicAttackParameter) is { Length: >= 3 } && FindBasicAttack(occupation) is { } skill
            ? new QuickKeyItem(skill, 0)
            : null;

    /// <summary>
    /// A slot without an entry gives null.
    /// </summary>
    public static QuickKeyItem? GetMainQuickKey(int occupation, int slot) => GetMainQuickKeys(occupation).GetValueOrDefault(slot);
}
