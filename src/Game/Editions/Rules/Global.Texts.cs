using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>How many members may hold it, -1 for any number.</summary>
    public static int GetBHZhiWuMax(int bhZhiWu) => bhZhiWu switch
    {
        1 => 1,
        2 => 2,
        3 => XueMengInfoConfig.GetZhanglaoMax(),
        _ => -1,
    };

    /// <summary>The name under which a role stands in the scene.</summary>
    public static string FormatRoleID(int nRoleTargetID) => nRoleTargetID == Data.RoleID ? "Leader" : "Role_" + nRoleTargetID;

    /// <summary>All digits of a text as one number, -1 without any.</summary>
    public static int StringMarchNumber(string str) =>
        Regex.Replace(str, "[^0-9]+", "") is { Length: > 0 } digits ? SafeConvertToInt32(digits) : -1;

    public static string StringTrim(string? source) => source?.Trim() ?? "";
}
