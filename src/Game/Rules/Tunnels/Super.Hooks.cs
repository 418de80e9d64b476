namespace ZaVidaRideva.GameFramework.Logic;

// Texts that scripts can provide.
public static partial class Super
{
    /// <summary>Returns the name of a weekday; 1 is Monday.</summary>
    public static string GetWeekChineseNum_Proxy(int day) => SuperFacade.GetWeekChineseNum?.Invoke(day) ?? "";
}
