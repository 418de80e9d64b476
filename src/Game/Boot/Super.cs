namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What stands over every screen: the hint lines and the overlay that waits for the server.</summary>
[Pending]
public static partial class Super
{
    /// <summary>Queues a line for the player: at most so many different texts, and so many copies of each.</summary>
    public static void HintMainText(string text, int maxCount = 10, int singleMax = 3, int msgID = 0)
    {
    }

    public static void ShowNetWaiting(string? hint = null)
    {
    }

    public static void HideNetWaiting()
    {
    }
}
