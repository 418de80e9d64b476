namespace ZaVidaRideva.GameFramework.Logic;

// Reminders that the player has switched off until the game ends.
public static partial class Super
{
    public static readonly bool[] messageBoxIsHint = new bool[(int)MessBoxIsHintTypes.Max];

    /// <summary>The kind of reminder that was asked for last.</summary>
    public static MessBoxIsHintTypes CurrentMessBoxIsHintTypes { get => Global.Data.CurrentMessBoxIsHintTypes; set => Global.Data.CurrentMessBoxIsHintTypes = value; }

    /// <summary>Whether the player wants no more reminders of this kind; asked before the box is opened.</summary>
    public static bool MessageBoxIsHint(MessBoxIsHintTypes type)
    {
        CurrentMessBoxIsHintTypes = type;
        return (uint)type < (uint)messageBoxIsHint.Length && messageBoxIsHint[(int)type];
    }

    /// <summary>No more reminders of this kind.</summary>
    internal static void DisableReminder(MessBoxIsHintTypes type)
    {
        if ((uint)type < (uint)messageBoxIsHint.Length) messageBoxIsHint[(int)type] = true;
    }
}
