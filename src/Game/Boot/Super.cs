namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What stands over every screen: the hint lines and the overlay that waits for the server.</summary>
[Pending]
public static partial class Super
{
    public static void ShowNetWaiting(string? hint = null)
    {
    }

    public static void HideNetWaiting()
    {
    }
}
