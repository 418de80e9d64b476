using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Distributes chat messages.</summary>
internal sealed class ChatHandler(WorldHandler world, GmCommandHandler gmCommands, AccountStore accounts, WorldSimulation simulation,
    ChatRateLimit rateLimit, RedEnvelopeHandler envelopes)
{
    /// <summary>Chat channels, as clients number them.</summary>
    private const int NearbyChannel = 1, WorldChannel = 2, TeamChannel = 4, PrivateChannel = 5;

    /// <summary>In characters, including links.</summary>
    private const int MaxRawLength = 1000;

    /// <summary>How many messages of the world channel players see when they enter the world.</summary>
    private const int HistoryLength = 20;

    /// <summary>IDs of texts that clients show.</summary>
    private const int RecipientOfflineNotice = 3, SlowDownNotice = 13;

    /// <summary>The minimum time between two messages of a player. Messages that were not delivered do not count.</summary>
    private static readonly TimeSpan MessageInterval = TimeSpan.FromSeconds(1);

    private readonly List<SpritChatData> _history = [];

    /// <summary>The serialized history; null after a new message.</summary>
    private byte[]? _serializedHistory;

    /// <summary>When each hero sent his last message.</summary>
    private readonly Dictionary<int, TimeSpan> _lastMessageAt = [];

    /// <summary>The recipient of each player's last private message, by the sender's ID. Removed when the recipient has refused the
    /// message.</summary>
    private readonly Dictionary<int, int> _lastPrivateRecipient = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_CHAT, SessionState.InWorld, OnMessage);
        // Clients ask for the history when they enter the world.
        commands.Add(CMD_SPR_QUERY_CHATLIST, SessionState.InWorld, (session, _) =>
        {
            _serializedHistory ??= DataHelper.ObjectToBytes(new ChatCacheChateData { CacheListWorld = _history });
            session.SendBody(CMD_SPR_QUERY_CHATLIST, _serializedHistory);
            envelopes.SendOpenEnvelopes(session);
        });
    }

    private void OnMessage(ClientSession session, PacketBody body)
    {
        var message = body.Read<SpritChatData>();
        if (world.Find(session) is not { } hero || !IsValid(message))
            return;
        if (message is { index: PrivateChannel, status: ChatStatus.PrivateChatRefused })
        {
            ForwardRefusal(hero, message.toRoleName);
            return;
        }
        if (hero.Data.GMAuth > 0 && gmCommands.TryExecute(hero, message.textMsg!))
            return;
        if (IsTooSoon(hero))
            return;
        var hasName = message.index == PrivateChannel || !string.IsNullOrEmpty(message.toRoleName);
        if (hasName && !rateLimit.TryLookUpName(session.Address))
        {
            hero.SendNotice(SlowDownNotice);
            ReturnToSender(session, ChatStatus.NotDelivered);
            return;
        }
        if (ReturnIfMaybePrivate(session, message))
            return;
        var recipient = message.index == PrivateChannel ? FindRecipient(message.toRoleName) : null;
        if (recipient != null) rateLimit.RefundNameLookup(session.Address);
        var problem = FindProblem(hero, message.index, recipient);
        // Team messages need no limit per IP address, because the members have chosen to hear each other.
        if (problem == 0 && message.index != TeamChannel && !rateLimit.TrySend(session.Address, recipient)) problem = SlowDownNotice;
        if (problem != 0)
        {
            hero.SendNotice(problem);
            ReturnToSender(session, ChatStatus.NotDelivered);
            return;
        }
        Deliver(hero, CreateMessage(hero, message), recipient);
        _lastMessageAt[hero.ID] = simulation.Now;
    }

    private static bool IsValid(SpritChatData message) =>
        message.textMsg is { Length: > 0 and <= MaxRawLength } text
            && ChatFormat.VisibleLength(text) <= ChatFormat.MaxLength
            && (message.toRoleName ?? "").Length <= ChatFormat.MaxLength;

    private bool IsTooSoon(Hero hero) =>
        _lastMessageAt.TryGetValue(hero.ID, out var last) && simulation.Now - last < MessageInterval;

    /// <summary>Returns a message to its sender if it begins with a player's name, as in "/w Bert hello". Only the sender knows whether it
    /// is private, so other players may not read it before he has confirmed it.</summary>
    /// <returns>Whether the message was returned.</returns>
    private bool ReturnIfMaybePrivate(ClientSession session, SpritChatData message)
    {
        if (message is not { index: WorldChannel or TeamChannel, toRoleName: { Length: > 0 } words }
            || accounts.FindNamed(words, session.Role) is not var (named, text))
            return false;
        rateLimit.RefundNameLookup(session.Address);
        ReturnToSender(session, ChatStatus.MayBePrivate, named.Data.RoleName, text);
        return true;
    }

    /// <summary>Returns the client text that explains why a message cannot be delivered; 0 if it can.</summary>
    private int FindProblem(Hero hero, int channel, Role? recipient) => channel switch
    {
        PrivateChannel when recipient == null => RecipientOfflineNotice,
        TeamChannel when simulation.Teams.Find(hero.ID) == null => Teams.NoTeam,
        _ => 0,
    };

    /// <summary>Creates the message for the recipients. Only the text and the channel are taken from the client; the server knows the
    /// sender.</summary>
    private SpritChatData CreateMessage(Hero sender, SpritChatData message)
    {
        var role = sender.Data;
        return new SpritChatData
        {
            roleID = role.RoleID,
            roleName = role.RoleName,
            index = message.index,
            textMsg = message.textMsg,
            Occupation = role.Occupation,
            Sex = role.RoleSex,
            GMAuth = role.GMAuth,
            DataString = AttachLinkedItems(role, message.textMsg!),
            ZoneID = role.ZoneID,
            ChatTicks = simulation.Clock,
        };
    }

    private void Deliver(Hero sender, SpritChatData message, Role? recipient)
    {
        switch (message.index)
        {
            case NearbyChannel:
                sender.Map.Broadcast(sender, CMD_SPR_CHAT, message);
                break;
            case WorldChannel:
                _history.Add(message);
                if (_history.Count > HistoryLength) _history.RemoveAt(0);
                _serializedHistory = null;
                simulation.Messages.SendAll(CMD_SPR_CHAT, DataHelper.ObjectToBytes(message));
                break;
            case TeamChannel:
                foreach (var member in simulation.Teams.Find(sender.ID)!.Members)
                    if (member.Hero is { } hero) simulation.Messages.Send(hero.Session.Role!, CMD_SPR_CHAT, message);
                break;
            case PrivateChannel:
                DeliverPrivate(sender, message, recipient!);
                break;
        }
    }

    private void DeliverPrivate(Hero sender, SpritChatData message, Role recipient)
    {
        message.ToRoleID = recipient.Data.RoleID;
        message.toRoleName = recipient.Data.RoleName;
        _lastPrivateRecipient[sender.ID] = message.ToRoleID;
        sender.Session.Send(CMD_SPR_CHAT, message);
        if (recipient != sender.Session.Role) simulation.Messages.Send(recipient, CMD_SPR_CHAT, message);
    }

    private static void ReturnToSender(ClientSession sender, int status, string? name = null, string? text = null) =>
        sender.Send(CMD_SPR_CHAT, new SpritChatData { index = PrivateChannel, status = status, toRoleName = name, textMsg = text });

    /// <summary>Tells the sender of a private message that the recipient does not accept any. The recipient's client sends the refusal by
    /// itself. Each message can be refused only once, so that clients cannot send refusals to any player they like.</summary>
    private void ForwardRefusal(Hero recipient, string? senderName)
    {
        if (FindRecipient(senderName) is not { Data: var role } sender
            || _lastPrivateRecipient.GetValueOrDefault(role.RoleID) != recipient.ID)
            return;
        _lastPrivateRecipient.Remove(role.RoleID);
        simulation.Messages.Send(sender, CMD_SPR_CHAT,
            new SpritChatData
            {
                roleID = recipient.ID,
                roleName = recipient.Data.RoleName,
                index = PrivateChannel,
                status = ChatStatus.PrivateChatRefused,
                ToRoleID = role.RoleID,
                toRoleName = role.RoleName,
            });
    }

    /// <summary>Finds a player who is online or may still reconnect.</summary>
    private Role? FindRecipient(string? name) =>
        accounts.FindRole(name ?? "") is { } role && simulation.Messages.CanReach(role) ? role : null;

    /// <summary>Serializes the items to which a message links. They are taken from the sender's bag, so that he can show only his
    /// own.</summary>
    private static string? AttachLinkedItems(RoleData role, string text) =>
        ChatFormat.WriteAttachedItems([.. ChatFormat.LinkPattern().Matches(text).Take(ChatFormat.MaxLinks)
            .Select(link => ChatFormat.FindLinkedItem(link, role.GoodsDataList)).OfType<GoodsData>().Distinct()]);
}
