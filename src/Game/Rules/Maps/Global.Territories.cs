namespace ZaVidaRideva.GameEngine.Logic;

// Maps that guilds fight for.
public static partial class Global
{
    public static int[]? LingDiIDs2MapCodes;

    /// <summary>Returns the number of a map among the territories, from 1; 0 if it is none.</summary>
    public static int GetLingDiIDByMapCode2(int mapCode) => Array.IndexOf(Territories, mapCode) + 1;

    /// <summary>Pets are not shown in the territories 2 to 5.</summary>
    public static bool CanShowRolePet(bool canShow) => canShow && GetLingDiIDByMapCode2(Data.roleData?.MapCode ?? 0) is not (>= 2 and <= 5);

    private static int[] Territories => LingDiIDs2MapCodes ??= ConfigSystemParam.GetSystemParamIntArrayByName("LingDiIDs2MapCodes") ?? [];
}
