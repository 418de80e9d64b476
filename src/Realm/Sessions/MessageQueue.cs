using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Sends chat messages, announcements and gifts to players. A player who is loading a map, or has lost his connection a moment
/// ago, gets them when he arrives.</summary>
internal sealed class MessageQueue(TimeProvider time)
{
    /// <summary>Maximum number of messages that are kept for one player.</summary>
    private const int MaxMessages = 50;

    /// <summary>How long a disconnected player is expected back, and how long a sent message may still be on its way.</summary>
    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3), DeliveryTime = TimeSpan.FromSeconds(30);

    private readonly Dictionary<Role, Mailbox> _mailboxes = [];

    public bool CanReach(Role role) => _mailboxes.TryGetValue(role, out var mailbox) && IsExpected(mailbox);

    /// <summary>Called when a player begins to enter the world.</summary>
    public void OnEntering(ClientSession session)
    {
        if (!_mailboxes.TryGetValue(session.Role!, out var mailbox)) _mailboxes.Add(session.Role!, mailbox = new Mailbox(session));
        // Messages that the last connection may have lost are sent again.
        foreach (var message in mailbox.Messages)
            if (mailbox.Session != session && !mailbox.Session.HasSentSince(message.SentAt)) message.SentAt = null;
        mailbox.Session = session;
        mailbox.DisconnectedAt = null;
    }

    /// <summary>Called when the player's client has loaded the map.</summary>
    public void OnMapLoaded(ClientSession session)
    {
        var mailbox = _mailboxes[session.Role!];
        mailbox.HasLoadedMap = true;
        foreach (var message in mailbox.Messages.Where(static letter => letter.SentAt == null)) Deliver(mailbox, message);
    }

    public void Send<T>(Role role, TCPGameServerCmds command, T record) => Send(role, command, DataHelper.ObjectToBytes(record));

    public void Send(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_mailboxes.TryGetValue(role, out var mailbox)) Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to a player who has just arrived, unless it was already among the kept ones.</summary>
    public void SendOnce(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_mailboxes.TryGetValue(role, out var mailbox) && !mailbox.Messages.Exists(message => message.Body == body && (message.SentAt == null || message.SentTo == mailbox.Session)))
            Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to all players, except to those who enter for the first time: their clients ask for the latest
    /// messages.</summary>
    public void SendAll(TCPGameServerCmds command, byte[] body)
    {
        foreach (var (role, mailbox) in _mailboxes)
            if (!IsExpected(mailbox)) _mailboxes.Remove(role);
            else if (mailbox.HasLoadedMap) Send(mailbox, new QueuedMessage(command, body));
    }

    private void Send(Mailbox mailbox, QueuedMessage message)
    {
        mailbox.Messages.RemoveAll(other => other.SentAt is { } sent && time.GetElapsedTime(sent) > DeliveryTime);
        if (mailbox.Messages.Count >= MaxMessages) mailbox.Messages.RemoveAt(0);
        mailbox.Messages.Add(message);
        if (mailbox.Session.State == SessionState.Playing) Deliver(mailbox, message);
    }

    private void Deliver(Mailbox mailbox, QueuedMessage message)
    {
        message.SentAt = time.GetTimestamp();
        message.SentTo = mailbox.Session;
        mailbox.Session.SendBody(message.Command, message.Body);
    }

    private bool IsExpected(Mailbox mailbox) =>
        mailbox.Session.State != SessionState.Disconnected || !mailbox.Session.HasQuit && time.GetElapsedTime(mailbox.DisconnectedAt ??= time.GetTimestamp()) <= ReconnectWindow;

    private sealed class Mailbox(ClientSession owner)
    {
        public ClientSession Session { get; set; } = owner;

        /// <summary>When the player was missed first.</summary>
        public long? DisconnectedAt { get; set; }

        public bool HasLoadedMap { get; set; }

        public List<QueuedMessage> Messages { get; } = [];
    }

    private sealed class QueuedMessage(TCPGameServerCmds command, byte[] body)
    {
        public TCPGameServerCmds Command => command;

        public byte[] Body => body;

        /// <summary>When the message was last sent; null if it still has to be.</summary>
        public long? SentAt { get; set; }

        /// <summary>The connection over which the message was last sent.</summary>
        public ClientSession? SentTo { get; set; }
    }
}
