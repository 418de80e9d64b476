namespace ZaVidaRideva.GameFramework.Logic;

// Questions that the player has switched off until the game ends.
public static partial class Super
{
    public static readonly bool[] messageBoxIsHint = new bool[(int)MessBoxIsHintTypes.Max];

    /// <summary>The question that was checked last.</summary>
    public static MessBoxIsHintTypes CurrentMessBoxIsHintTypes
    {
        get => Global.Data.CurrentMessBoxIsHintTypes;
        set => Global.Data.CurrentMessBoxIsHintTypes = value;
    }

    /// <summary>Returns whether the player has switched off a question. Also stores it as the current one, for the box that opens
    /// next.</summary>
    public static bool MessageBoxIsHint(MessBoxIsHintTypes type)
    {
        CurrentMessBoxIsHintTypes = type;
        return (uint)type < (uint)messageBoxIsHint.Length && messageBoxIsHint[(int)type];
    }

    /// <summary>Switches off a question until the game ends.</summary>
    internal static void DisableReminder(MessBoxIsHintTypes type)
    {
        if ((uint)type < (uint)messageBoxIsHint.Length) messageBoxIsHint[(int)type] = true;
    }
}
