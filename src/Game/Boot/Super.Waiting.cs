namespace ZaVidaRideva.GameFramework.Logic;

// The overlay over a panel that is on its way.
public static partial class Super
{
    [Pending]
    public static void ShowUINetWaiting(string? hint = null)
    {
    }

    [Pending]
    public static void HideUINetWaiting()
    {
    }
}
