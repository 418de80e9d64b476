using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Sends chat messages, announcements and gifts to players. A player who is loading a map, or has lost his connection a moment
/// ago, gets them when he arrives.</summary>
internal sealed class MessageQueue(TimeProvider time)
{
    /// <summary>Maximum number of messages that are kept for one player.</summary>
    private const int MostLetters = 50;

    /// <summary>How long a disconnected player is expected back, and how long a sent message may still be on its way.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3), OnItsWay = TimeSpan.FromSeconds(30);

    private readonly Dictionary<Role, Mailbox> _boxes = [];

    public bool Reaches(Role role) => _boxes.TryGetValue(role, out var mailbox) && IsExpected(mailbox);

    /// <summary>Called when a player begins to enter the world.</summary>
    public void Expect(ClientSession session)
    {
        if (!_boxes.TryGetValue(session.Role!, out var mailbox)) _boxes.Add(session.Role!, mailbox = new Mailbox(session));
        // Messages that the last connection may have lost are sent again.
        foreach (var message in mailbox.Letters)
            if (mailbox.Owner != session && !mailbox.Owner.WasHeardSince(message.Sent)) message.Sent = null;
        mailbox.Owner = session;
        mailbox.Left = null;
    }

    /// <summary>Called when the player's client has loaded the map.</summary>
    public void Arrive(ClientSession session)
    {
        var mailbox = _boxes[session.Role!];
        mailbox.HasBeenHere = true;
        foreach (var message in mailbox.Letters.Where(static letter => letter.Sent == null)) Deliver(mailbox, message);
    }

    public void Send<T>(Role role, TCPGameServerCmds command, T record) => Send(role, command, DataHelper.ObjectToBytes(record));

    public void Send(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_boxes.TryGetValue(role, out var mailbox)) Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to a player who has just arrived, unless it was already among the kept ones.</summary>
    public void SendOnce(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_boxes.TryGetValue(role, out var mailbox) && !mailbox.Letters.Exists(message => message.Body == body && (message.Sent == null || message.Reader == mailbox.Owner)))
            Send(mailbox, new QueuedMessage(command, body));
    }

    /// <summary>Sends a message to all players, except to those who enter for the first time: their clients ask for the latest
    /// messages.</summary>
    public void SendAll(TCPGameServerCmds command, byte[] body)
    {
        foreach (var (role, mailbox) in _boxes)
            if (!IsExpected(mailbox)) _boxes.Remove(role);
            else if (mailbox.HasBeenHere) Send(mailbox, new QueuedMessage(command, body));
    }

    private void Send(Mailbox mailbox, QueuedMessage message)
    {
        mailbox.Letters.RemoveAll(other => other.Sent is { } sent && time.GetElapsedTime(sent) > OnItsWay);
        if (mailbox.Letters.Count >= MostLetters) mailbox.Letters.RemoveAt(0);
        mailbox.Letters.Add(message);
        if (mailbox.Owner.Stage == SessionState.Playing) Deliver(mailbox, message);
    }

    private void Deliver(Mailbox mailbox, QueuedMessage message)
    {
        message.Sent = time.GetTimestamp();
        message.Reader = mailbox.Owner;
        mailbox.Owner.SendBody(message.Command, message.Body);
    }

    private bool IsExpected(Mailbox mailbox) =>
        mailbox.Owner.Stage != SessionState.Gone || !mailbox.Owner.HasQuit && time.GetElapsedTime(mailbox.Left ??= time.GetTimestamp()) <= Patience;

    private sealed class Mailbox(ClientSession owner)
    {
        public ClientSession Owner { get; set; } = owner;

        /// <summary>When the player was missed first.</summary>
        public long? Left { get; set; }

        public bool HasBeenHere { get; set; }

        public List<QueuedMessage> Letters { get; } = [];
    }

    private sealed class QueuedMessage(TCPGameServerCmds command, byte[] body)
    {
        public TCPGameServerCmds Command => command;

        public byte[] Body => body;

        /// <summary>When the message was last sent; null if it still has to be.</summary>
        public long? Sent { get; set; }

        /// <summary>The connection over which the message was last sent.</summary>
        public ClientSession? Reader { get; set; }
    }
}
