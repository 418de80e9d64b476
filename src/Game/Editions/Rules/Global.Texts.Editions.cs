using System.Text.RegularExpressions;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Maximum number of guild members with this rank, or -1 for any number.</summary>
    public static int GetBHZhiWuMax(int bhZhiWu) => bhZhiWu switch
    {
        1 => 1,
        2 => 2,
        3 => XueMengInfoConfig.GetZhanglaoMax(),
        _ => -1,
    };

    /// <summary>Returns the name of the character's scene object.</summary>
    public static string FormatRoleID(int nRoleTargetID) => nRoleTargetID == Data.RoleID ? "Leader" : "Role_" + nRoleTargetID;

    /// <summary>Returns all digits of a text as one number, or -1 if there are none.</summary>
    public static int StringMarchNumber(string str) =>
        Regex.Replace(str, "[^0-9]+", "") is { Length: > 0 } digits ? SafeConvertToInt32(digits) : -1;

    public static string StringTrim(string? source) => source?.Trim() ?? "";
}
