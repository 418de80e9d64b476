using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Passes on what players say.</summary>
internal sealed class ChatHandler(WorldHandler world, GmCommandHandler masters, AccountStore registry, WorldSimulation simulation, ChatRateLimit rateLimit,
    RedEnvelopeHandler envelopes)
{
    private const int Nearby = 1, Whole = 2, Company = 4, Private = 5;
    private const int LongestText = 1000, LinesKept = 20;
    private const int NobodyThere = 3, Slower = 13; // texts of the client

    /// <summary>A line that comes back may be said anew at once.</summary>
    private static readonly TimeSpan BetweenLines = TimeSpan.FromSeconds(1);

    private readonly List<SpritChatData> _last = [];

    /// <summary>The last lines as they are sent: many ask for them between two lines.</summary>
    private byte[]? _packed;

    private readonly Dictionary<int, TimeSpan> _spoken = [];

    /// <summary>Who has whispered last to whom, until that one has refused it.</summary>
    private readonly Dictionary<int, int> _whispered = [];

    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_CHAT, SessionState.InWorld, Say);
        // Clients ask when they come into the world.
        commands.Add(CMD_SPR_QUERY_CHATLIST, SessionState.InWorld, (session, _) =>
        {
            session.SendBody(CMD_SPR_QUERY_CHATLIST, _packed ??= DataHelper.ObjectToBytes(new ChatCacheChateData { CacheListWorld = _last }));
            envelopes.Greet(session);
        });
    }

    /// <summary>Who speaks the realm knows by itself. He hears his own words too, or gets them back.</summary>
    private void Say(ClientSession session, PacketBody body)
    {
        var message = body.Record<SpritChatData>();
        if (world.Find(session) is not { } hero || message.textMsg is not { Length: > 0 and <= LongestText } text
            || ChatFormat.LengthOf(text) > ChatFormat.LongestLine || message.toRoleName?.Length > ChatFormat.LongestLine)
            return;
        if (message is { index: Private, status: ChatStatus.Refused })
        {
            RefuseTalk(hero, message.toRoleName);
            return;
        }
        var role = hero.Data;
        if (role.GMAuth > 0 && masters.Obey(hero, text) || _spoken.TryGetValue(hero.ID, out var before) && simulation.Now - before < BetweenLines)
            return;
        var hasName = message.index == Private || !string.IsNullOrEmpty(message.toRoleName);
        if (hasName && !rateLimit.MayTryName(session.Address))
        {
            hero.SendNotice(Slower);
            GiveBack(session, ChatStatus.Unheard);
            return;
        }
        // "/w Bert hello": only the speaker knows whether that is for Bert alone, and until he says so nobody reads it.
        if (message is { index: Whole or Company, toRoleName: { Length: > 0 } words } && registry.FindNamed(words, session.Role) is var (named, rest))
        {
            rateLimit.CountNameAsFound(session.Address);
            GiveBack(session, ChatStatus.Named, named.Data.RoleName, rest);
            return;
        }
        var partner = message.index == Private ? Find(message.toRoleName) : null;
        if (message.index == Private && partner == null)
        {
            hero.SendNotice(NobodyThere);
            GiveBack(session, ChatStatus.Unheard);
            return;
        }
        if (partner != null) rateLimit.CountNameAsFound(session.Address);
        // Those who go together have chosen to hear each other.
        if (message.index != Company && !rateLimit.MayBeHeard(session.Address, partner))
        {
            hero.SendNotice(Slower);
            GiveBack(session, ChatStatus.Unheard);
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
            DataString = Goods(role, text),
            ZoneID = role.ZoneID,
            ChatTicks = simulation.Clock,
        };
        switch (message.index)
        {
            case Nearby:
                hero.Map.Broadcast(hero, CMD_SPR_CHAT, said);
                break;
            case Whole:
                _last.Add(said);
                if (_last.Count > LinesKept) _last.RemoveAt(0);
                _packed = null;
                var told = DataHelper.ObjectToBytes(said);
                simulation.Messages.SendAll(CMD_SPR_CHAT, told);
                break;
            case Company:
                if (simulation.Teams.Find(hero.ID) is not { } team)
                {
                    hero.SendNotice(Teams.NoTeam);
                    GiveBack(session, ChatStatus.Unheard);
                    return;
                }
                foreach (var member in team.Members)
                    if (member.Hero is { } friend) simulation.Messages.Send(friend.Session.Role!, CMD_SPR_CHAT, said);
                break;
            case Private:
                said.ToRoleID = partner!.Data.RoleID;
                said.toRoleName = partner.Data.RoleName;
                _whispered[hero.ID] = said.ToRoleID;
                session.Send(CMD_SPR_CHAT, said);
                if (partner != session.Role) simulation.Messages.Send(partner, CMD_SPR_CHAT, said);
                break;
        }
        _spoken[hero.ID] = simulation.Now;
    }

    private static void GiveBack(ClientSession speaker, int reason, string? name = null, string? words = null) =>
        speaker.Send(CMD_SPR_CHAT, new SpritChatData { index = Private, status = reason, toRoleName = name, textMsg = words });

    /// <summary>The client of somebody who wants no private talks answers a whisper by itself: no line of hers, without words, and once for each whisper.</summary>
    private void RefuseTalk(Hero hero, string? speaker)
    {
        if (Find(speaker) is not { Data: var role } partner || _whispered.GetValueOrDefault(role.RoleID) != hero.ID)
            return;
        _whispered.Remove(role.RoleID);
        simulation.Messages.Send(partner, CMD_SPR_CHAT,
            new SpritChatData
            {
                roleID = hero.ID,
                roleName = hero.Data.RoleName,
                index = Private,
                status = ChatStatus.Refused,
                ToRoleID = role.RoleID,
                toRoleName = role.RoleName
            });
    }

    private Role? Find(string? name) => registry.FindRole(name ?? "") is { } role && simulation.Messages.Reaches(role) ? role : null;

    /// <summary>What the line points at goes along as it is, not as the speaker describes it; he shows only what he has.</summary>
    private static string? Goods(RoleData role, string text) =>
        ChatFormat.Attach([.. ChatFormat.Links().Matches(text).Take(ChatFormat.MostLinks)
            .Select(link => ChatFormat.Find(link, role.GoodsDataList)).OfType<GoodsData>().Distinct()]);
}
