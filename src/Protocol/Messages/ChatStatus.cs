namespace Dawnmere.Protocol;

/// <summary>The status of a line of chat, where it is 0 when somebody speaks.</summary>
public static class ChatStatus
{
    /// <summary>Whoever it was for wants no private talks.</summary>
    public const int PrivateChatRefused = 1;

    /// <summary>The speaker's last line comes back: nobody is there to hear it.</summary>
    public const int NotDelivered = 2;

    /// <summary>His line for the world comes back: it begins with a name. The record tells whose it is, and the words behind it.</summary>
    public const int MayBePrivate = 3;
}
