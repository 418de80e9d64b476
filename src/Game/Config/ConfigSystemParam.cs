namespace Dawnmere.Game;

/// <summary>The system parameters: single values that a table sets for the whole game.</summary>
[Pending]
public static partial class ConfigSystemParam
{
    /// <summary>-1 when the table does not set it.</summary>
    public static long GetSystemParamIntByName(string name) => -1;

    public static int[] GetSystemParamIntArrayByName(string name, char separator) => [];

    public static Dictionary<int, int[]> GetSystemParamIntDict1ByName(string name, char outer, char inner) => [];
}
