using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Visitors;

/// <summary>Brings players what is said and given to them. Whoever loads a land, or has lost his line a moment ago, counts as there: he hears it when he arrives,
/// for until then his client hears nothing.</summary>
internal sealed class MessageQueue(TimeProvider time)
{
    /// <summary>Nobody reads more when he comes back.</summary>
    private const int MostLetters = 50;

    /// <summary>For so long somebody is expected back, and a letter may still be on its way.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3), OnItsWay = TimeSpan.FromSeconds(30);

    private readonly Dictionary<Role, Mailbox> _boxes = [];

    public bool Reaches(Role role) => _boxes.TryGetValue(role, out var box) && IsExpected(box);

    /// <summary>Somebody enters the world.</summary>
    public void Expect(ClientSession visitor)
    {
        if (!_boxes.TryGetValue(visitor.Role!, out var box)) _boxes.Add(visitor.Role!, box = new Mailbox(visitor));
        // What his last line may have swallowed comes again.
        foreach (var letter in box.Letters)
            if (box.Owner != visitor && !box.Owner.WasHeardSince(letter.Sent)) letter.Sent = null;
        box.Owner = visitor;
        box.Left = null;
    }

    /// <summary>His client has loaded the land.</summary>
    public void Arrive(ClientSession visitor)
    {
        var box = _boxes[visitor.Role!];
        box.HasBeenHere = true;
        foreach (var letter in box.Letters.Where(static letter => letter.Sent == null)) Deliver(box, letter);
    }

    public void Send<T>(Role role, TCPGameServerCmds command, T record) => Send(role, command, DataHelper.ObjectToBytes(record));

    public void Send(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_boxes.TryGetValue(role, out var box)) Send(box, new QueuedMessage(command, body));
    }

    /// <summary>For who has just come, unless it was among what waited for him.</summary>
    public void SendOnce(Role role, TCPGameServerCmds command, byte[] body)
    {
        if (_boxes.TryGetValue(role, out var box) && !box.Letters.Exists(letter => letter.Body == body && (letter.Sent == null || letter.Reader == box.Owner)))
            Send(box, new QueuedMessage(command, body));
    }

    /// <summary>For everybody but those who come for the first time: they ask for the last lines by themselves.</summary>
    public void SendAll(TCPGameServerCmds command, byte[] body)
    {
        foreach (var (role, box) in _boxes)
            if (!IsExpected(box)) _boxes.Remove(role);
            else if (box.HasBeenHere) Send(box, new QueuedMessage(command, body));
    }

    private void Send(Mailbox box, QueuedMessage letter)
    {
        box.Letters.RemoveAll(other => other.Sent is { } sent && time.GetElapsedTime(sent) > OnItsWay);
        if (box.Letters.Count >= MostLetters) box.Letters.RemoveAt(0);
        box.Letters.Add(letter);
        if (box.Owner.Stage == SessionState.Playing) Deliver(box, letter);
    }

    private void Deliver(Mailbox box, QueuedMessage letter)
    {
        letter.Sent = time.GetTimestamp();
        letter.Reader = box.Owner;
        box.Owner.SendBody(letter.Command, letter.Body);
    }

    private bool IsExpected(Mailbox box) => box.Owner.Stage != SessionState.Gone || !box.Owner.HasQuit && time.GetElapsedTime(box.Left ??= time.GetTimestamp()) <= Patience;

    private sealed class Mailbox(ClientSession owner)
    {
        public ClientSession Owner { get; set; } = owner;

        /// <summary>When he was missed first.</summary>
        public long? Left { get; set; }

        public bool HasBeenHere { get; set; }

        public List<QueuedMessage> Letters { get; } = [];
    }

    private sealed class QueuedMessage(TCPGameServerCmds command, byte[] body)
    {
        public TCPGameServerCmds Command => command;

        public byte[] Body => body;

        /// <summary>Null while he has not heard it.</summary>
        public long? Sent { get; set; }

        /// <summary>Over which line he was told last.</summary>
        public ClientSession? Reader { get; set; }
    }
}
