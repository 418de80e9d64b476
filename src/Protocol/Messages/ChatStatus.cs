namespace Dawnmere.Protocol;

/// <summary>Values of <see cref="SpritChatData.status"/>. 0 is a normal chat message.</summary>
public static class ChatStatus
{
    /// <summary>The recipient does not accept private messages. His client reports it, and the server forwards it to the sender.</summary>
    public const int PrivateChatRefused = 1;

    /// <summary>The sender's last message was not delivered.</summary>
    public const int NotDelivered = 2;

    /// <summary>The sender's last message begins with a player's name and was not sent, because it may be private. toRoleName contains the
    /// name and textMsg the rest.</summary>
    public const int MayBePrivate = 3;
}
