namespace ZaVidaRideva.GameFramework.Logic;

// Reminders that the player has switched off until the game ends.
public static partial class Super
{
    public static readonly bool[] messageBoxIsHint = new bool[138];

    /// <summary>The kind of reminder that was asked for last.</summary>
    public static int CurrentMessBoxIsHintTypes = -1;

    /// <summary>Whether the player wants no more reminders of this kind; asked before the box is opened.</summary>
    public static bool MessageBoxIsHint(int type)
    {
        CurrentMessBoxIsHintTypes = type;
        return (uint)type < (uint)messageBoxIsHint.Length && messageBoxIsHint[type];
    }

    /// <summary>No more reminders of the kind that was asked for last.</summary>
    internal static void RememberNoHint()
    {
        if ((uint)CurrentMessBoxIsHintTypes < (uint)messageBoxIsHint.Length)
            messageBoxIsHint[CurrentMessBoxIsHintTypes] = true;
    }
}
