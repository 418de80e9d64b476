using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Passes on what players say.</summary>
internal sealed class ChatHandler(WorldHandler world, GmCommandHandler masters, AccountStore registry, WorldSimulation simulation, ChatRateLimit rateLimit,
    RedEnvelopeHandler envelopes)
{
    private const int NearbyChannel = 1, WorldChannel = 2, TeamChannel = 4, PrivateChannel = 5;
    private const int MaxRawLength = 1000, HistoryLength = 20;
    private const int RecipientOfflineNotice = 3, SlowDownNotice = 13; // texts of the client

    /// <summary>A line that comes back may be said anew at once.</summary>
    private static readonly TimeSpan MessageInterval = TimeSpan.FromSeconds(1);

    private readonly List<SpritChatData> _history = [];

    /// <summary>The last lines as they are sent: many ask for them between two lines.</summary>
    private byte[]? _serializedHistory;

    private readonly Dictionary<int, TimeSpan> _lastMessageAt = [];

    /// <summary>Who has whispered last to whom, until that one has refused it.</summary>
    private readonly Dictionary<int, int> _lastPrivateRecipient = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_CHAT, SessionState.InWorld, OnMessage);
        // Clients ask when they come into the world.
        commands.Add(CMD_SPR_QUERY_CHATLIST, SessionState.InWorld, (session, _) =>
        {
            session.SendBody(CMD_SPR_QUERY_CHATLIST, _serializedHistory ??= DataHelper.ObjectToBytes(new ChatCacheChateData { CacheListWorld = _history }));
            envelopes.SendOpenEnvelopes(session);
        });
    }

    /// <summary>Who speaks the realm knows by itself. He hears his own words too, or gets them back.</summary>
    private void OnMessage(ClientSession session, PacketBody body)
    {
        var message = body.Read<SpritChatData>();
        if (world.Find(session) is not { } hero || message.textMsg is not { Length: > 0 and <= MaxRawLength } text
            || ChatFormat.VisibleLength(text) > ChatFormat.MaxLength || message.toRoleName?.Length > ChatFormat.MaxLength)
            return;
        if (message is { index: PrivateChannel, status: ChatStatus.PrivateChatRefused })
        {
            ForwardRefusal(hero, message.toRoleName);
            return;
        }
        var role = hero.Data;
        if (role.GMAuth > 0 && masters.TryExecute(hero, text) || _lastMessageAt.TryGetValue(hero.ID, out var before) && simulation.Now - before < MessageInterval)
            return;
        // "/w Bert hello": only the speaker knows whether that is for Bert alone, and until he says so nobody reads it.
        if (message is { index: WorldChannel or TeamChannel, toRoleName: { Length: > 0 } words } && registry.FindNamed(words, session.Role) is var (named, rest))
        {
            ReturnToSender(session, ChatStatus.MayBePrivate, named.Data.RoleName, rest);
            return;
        }
        var partner = message.index == PrivateChannel ? Find(message.toRoleName) : null;
        if (message.index == PrivateChannel && partner == null)
        {
            hero.SendNotice(RecipientOfflineNotice);
            ReturnToSender(session, ChatStatus.NotDelivered);
            return;
        }
        // Those who go together have chosen to hear each other.
        if (message.index != TeamChannel && !rateLimit.TrySend(session.Address, partner))
        {
            hero.SendNotice(SlowDownNotice);
            ReturnToSender(session, ChatStatus.NotDelivered);
            return;
        }
        var said = new SpritChatData
        {
            roleID = role.RoleID,
            roleName = role.RoleName,
            index = message.index,
            textMsg = text,
            Occupation = role.Occupation,
            Sex = role.RoleSex,
            GMAuth = role.GMAuth,
            DataString = AttachLinkedItems(role, text),
            ZoneID = role.ZoneID,
            ChatTicks = simulation.Clock,
        };
        switch (message.index)
        {
            case NearbyChannel:
                hero.Map.Broadcast(hero, CMD_SPR_CHAT, said);
                break;
            case WorldChannel:
                _history.Add(said);
                if (_history.Count > HistoryLength) _history.RemoveAt(0);
                _serializedHistory = null;
                var told = DataHelper.ObjectToBytes(said);
                simulation.Messages.SendAll(CMD_SPR_CHAT, told);
                break;
            case TeamChannel:
                if (simulation.Teams.Find(hero.ID) is not { } team)
                {
                    hero.SendNotice(Teams.NoTeam);
                    ReturnToSender(session, ChatStatus.NotDelivered);
                    return;
                }
                foreach (var member in team.Members)
                    if (member.Hero is { } friend) simulation.Messages.Send(friend.Session.Role!, CMD_SPR_CHAT, said);
                break;
            case PrivateChannel:
                said.ToRoleID = partner!.Data.RoleID;
                said.toRoleName = partner.Data.RoleName;
                _lastPrivateRecipient[hero.ID] = said.ToRoleID;
                session.Send(CMD_SPR_CHAT, said);
                if (partner != session.Role) simulation.Messages.Send(partner, CMD_SPR_CHAT, said);
                break;
        }
        _lastMessageAt[hero.ID] = simulation.Now;
    }

    private static void ReturnToSender(ClientSession speaker, int reason, string? name = null, string? words = null) =>
        speaker.Send(CMD_SPR_CHAT, new SpritChatData { index = PrivateChannel, status = reason, toRoleName = name, textMsg = words });

    /// <summary>The client of somebody who wants no private talks answers a whisper by itself: no line of hers, without words, and once for each whisper.</summary>
    private void ForwardRefusal(Hero hero, string? speaker)
    {
        if (Find(speaker) is not { Data: var role } partner || _lastPrivateRecipient.GetValueOrDefault(role.RoleID) != hero.ID)
            return;
        _lastPrivateRecipient.Remove(role.RoleID);
        simulation.Messages.Send(partner, CMD_SPR_CHAT,
            new SpritChatData
            {
                roleID = hero.ID,
                roleName = hero.Data.RoleName,
                index = PrivateChannel,
                status = ChatStatus.PrivateChatRefused,
                ToRoleID = role.RoleID,
                toRoleName = role.RoleName
            });
    }

    private Role? Find(string? name) => registry.FindRole(name ?? "") is { } role && simulation.Messages.CanReach(role) ? role : null;

    /// <summary>What the line points at goes along as it is, not as the speaker describes it; he shows only what he has.</summary>
    private static string? AttachLinkedItems(RoleData role, string text) =>
        ChatFormat.WriteAttachedItems([.. ChatFormat.LinkPattern().Matches(text).Take(ChatFormat.MaxLinks)
            .Select(link => ChatFormat.FindLinkedItem(link, role.GoodsDataList)).OfType<GoodsData>().Distinct()]);
}
