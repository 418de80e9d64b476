using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Sends chat messages, announcements and red envelopes to players. A player who is loading a map, or has lost his connection a
/// moment ago, gets them when he arrives.</summary>
internal sealed class MessageQueue(TimeProvider time)
{
    /// <summary>Maximum number of messages kept for one player.</summary>
    private const int MaxMessages = 50;

    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3);

    /// <summary>After this time a sent message counts as delivered.</summary>
    private static readonly TimeSpan DeliveryTime = TimeSpan.FromSeconds(30);

    private readonly Dictionary<Role, Mailbox> _mailboxes = [];

    /// <summary>Whether a player is connected or may still reconnect.</summary>
    public bool CanReach(Role role) => _mailboxes.TryGetValue(role, out var mailbox) && IsReachable(mailbox);

    /// <summary>Called when a player begins to enter the world.</summary>
    public void OnEntering(ClientSession session)
    {
        var role = session.Role!;
        if (!_mailboxes.TryGetValue(role, out var mailbox))
        {
            mailbox = new Mailbox(session);
            _mailboxes.Add(role, mailbox);
        }
        // Messages that may have been lost with the last connection are sent again.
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
        foreach (var message in mailbox.Messages.Where(static message => message.SentAt == null)) Deliver(mailbox, message);
    }

    public void Send<T>(Role role, TCPGameServerCmds command, T record) => Send(role, command, DataHelper.ObjectToBytes(record));

    public void Send(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_mailboxes.TryGetValue(role, out var mailbox)) Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to a player after his arrival, unless he has it already or gets it from the queue.</summary>
    public void SendOnce(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (!_mailboxes.TryGetValue(role, out var mailbox)) return;
        var isAlreadySent = mailbox.Messages.Exists(message =>
            message.Body == body && (message.SentAt == null || message.SentTo == mailbox.Session));
        if (!isAlreadySent) Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to all players, except to those without a loaded map: their clients then ask for the latest
    /// messages.</summary>
    public void SendAll(TCPGameServerCmds command, byte[] body)
    {
        foreach (var (role, mailbox) in _mailboxes)
            if (!IsReachable(mailbox)) _mailboxes.Remove(role);
            else if (mailbox.HasLoadedMap) Send(mailbox, new QueuedMessage(command, body));
    }

    private void Send(Mailbox mailbox, QueuedMessage message)
    {
        mailbox.Messages.RemoveAll(other => other.SentAt is { } sentAt && time.GetElapsedTime(sentAt) > DeliveryTime);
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

    /// <summary>Whether the player is connected or may still reconnect. The time begins with the first call after he has
    /// disconnected.</summary>
    private bool IsReachable(Mailbox mailbox)
    {
        if (mailbox.Session.State != SessionState.Disconnected) return true;
        if (mailbox.Session.HasQuit) return false;
        mailbox.DisconnectedAt ??= time.GetTimestamp();
        return time.GetElapsedTime(mailbox.DisconnectedAt.Value) <= ReconnectWindow;
    }

    private sealed class Mailbox(ClientSession session)
    {
        /// <summary>The player's latest session.</summary>
        public ClientSession Session { get; set; } = session;

        public long? DisconnectedAt { get; set; }

        /// <summary>Whether the player's client has loaded a map, also over an earlier connection.</summary>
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
