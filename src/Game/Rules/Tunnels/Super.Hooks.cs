namespace ZaVidaRideva.GameFramework.Logic;

// Texts that the scripts know.
public static partial class Super
{
    /// <summary>The name of a day of the week, from 1 for Monday.</summary>
    public static string GetWeekChineseNum_Proxy(int day) => SuperFacade.GetWeekChineseNum?.Invoke(day) ?? "";
}
