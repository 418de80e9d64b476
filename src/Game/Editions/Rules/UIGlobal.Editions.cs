/*
 * Small helpers for the interface; a month card counts as held while its role parameter is above
 * 0.
 */
using System.Diagnostics.CodeAnalysis;

namespace Dawnmere.Game;

public static partial class UIGlobal
{
    /// <summary>
    /// Swaps the last extension or adds one: "ui/a.png" becomes "ui/a.awb", and null stays null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(path))]
    public static string? ReplaceBundleExtension(string? path) => Path.ChangeExtension(path, ".awb");

    public static bool IsHomeUI(int id) => id == (int)UIDefine.eHomeUI;

    public static bool CheckIsHaveMonthCard() => Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.MonthCard) > 0;

    public static bool CheckIsHaveMonthSeniorCard() => Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.MonthSeniorCard) > 0;
}
